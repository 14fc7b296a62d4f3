/*
 * Turns a strip's content into lit markup and hands clicks to the callbacks it is given; it keeps
 * no state. The handle, close button and name stay in place whatever the view, and `cells` fills
 * the rest from it.
 */
import { html, nothing, type TemplateResult } from 'lit';
import type { Strip, Tile } from './strip';

export interface StripContent {
  name: string;
  fullName: string;
  icon: string;
  strip: Strip;
}

export interface StripActions {
  open: (tile: Tile, unhandled: boolean) => void;
  close: () => void;
}

/**
 * Ordinary spaces at the edge of a cell would collapse; this one keeps its width.
 */
const space = '\u00a0';

/**
 * Both buttons pass the same tile and differ only in the flag. With 0 unhandled the second stays
 * clickable and gains `data-none`.
 */
const tileTemplate = (tile: Tile, { open }: StripActions) => html`
  <div class="tile">
    <button class="count bg-${tile.look}" @click=${() => open(tile, false)}>
      <b>${tile.total}</b> ${tile.name} ${space}
    </button>
    <button
      class="unhandled-${tile.look}"
      title="Unhandled"
      ?data-none=${tile.unhandled === 0}
      @click=${() => open(tile, true)}
    >
      ⚠ ${tile.unhandled}
    </button>
  </div>
`;

function cells(strip: Strip, actions: StripActions): TemplateResult | TemplateResult[] | typeof nothing {
  switch (strip.view) {
    case 'waiting':
      return nothing;
    case 'ok':
      return html`<div class="whole bg-ok-dark">😎${space}OK${space}</div>`;
    case 'error':
      return html`<div class="whole error"><b>Request Error</b><br />Inspect in Devtools!</div>`;
    case 'problems':
      return strip.tiles.map((tile) => tileTemplate(tile, actions));
  }
}

/**
 * The outer div must stay the first element: `StatusWidget` measures it to size the window.
 */
export const stripTemplate = ({ name, fullName, icon, strip }: StripContent, actions: StripActions) => html`
  <div class="vtx-strip ${strip.view}">
    <div class="side">
      <div class="handle bg-dark">${icon ? html`<img src=${icon} alt="" draggable="false" />` : nothing}</div>
      <button class="close" title="Close" @click=${actions.close}>X</button>
    </div>
    <div class="main">
      <div class="name" title=${fullName}>${name}</div>
      <div class="cells">${cells(strip, actions)}</div>
    </div>
  </div>
`;
