import { autocompletion } from '@codemirror/autocomplete';
import { bracketMatching, HighlightStyle, syntaxHighlighting } from '@codemirror/language';
import type { Extension } from '@codemirror/state';
import { EditorView } from '@codemirror/view';
import { tags } from '@lezer/highlight';
import { PromQLExtension } from '@prometheus-io/codemirror-promql';

/** The page's theme decides which colour of a pair shows. */
const colours = HighlightStyle.define([
  { tag: [tags.function(tags.variableName), tags.operatorKeyword], color: 'var(--vtx-accent)', fontWeight: '600' },
  { tag: [tags.modifier, tags.logicOperator], color: 'light-dark(#a010d0, #d48af8)' },
  { tag: tags.labelName, color: 'light-dark(#1f62c9, #80affa)' },
  { tag: tags.string, color: 'light-dark(#8a5a10, #cca567)' },
  { tag: tags.number, color: 'light-dark(#0a6b6b, #6cc7c7)' },
  { tag: tags.comment, color: 'var(--vtx-ink-muted)', fontStyle: 'italic' },
]);

const look = EditorView.theme({
  '&.cm-focused .cm-matchingBracket': { background: 'var(--vtx-surface-active)' },
  '.cm-diagnostic': { borderInlineStart: '0', padding: '0.375rem 0.625rem' },
  '.cm-completionIcon': { display: 'none' },
  '.cm-tooltip.cm-completionInfo': { maxInlineSize: '24rem', padding: '0.375rem 0.625rem' },
});

/** Where the server passes questions on to the Prometheus API. */
const proxy = '/prometheus_module/prometheusQuery/proxy';

/** Fetched with the first editor. `ask` takes a question to the server; one with a body is posted. */
export function promqlLanguage(ask: (address: string, body?: string) => Promise<Response>): Extension {
  const promql = new PromQLExtension().setComplete({
    remote: {
      apiPrefix: proxy,
      httpMethod: 'POST',
      fetchFn: (address, init) => ask(String(address), (init?.body as URLSearchParams | null | undefined)?.toString()),
    },
  });
  return [promql.asExtension(), autocompletion(), bracketMatching(), syntaxHighlighting(colours), look];
}
