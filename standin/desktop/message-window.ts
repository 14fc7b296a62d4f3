import type { MessageBoxOptions } from 'electron';
import { BrowserWindow } from './browser-window';
import type { PreventableEvent } from './strict';

const answerAddress = 'https://answer.invalid/';

const asText = (text: string) =>
  text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`).replaceAll('\n', '<br>');

const messagePage = ({ message, detail = '', buttons = ['OK'] }: MessageBoxOptions) => `<!doctype html>
<meta charset="utf-8">
<style>
  body { font: 14px system-ui, sans-serif; margin: 24px; overflow-wrap: anywhere; }
  nav { display: flex; gap: 8px; justify-content: flex-end; margin-top: 24px; }
  a { border: 1px solid #888; border-radius: 6px; color: inherit; padding: 8px 16px; text-decoration: none; }
</style>
<strong>${asText(message)}</strong>
<p>${asText(detail)}</p>
<nav>${buttons.map((label, index) => `<a href="${answerAddress}${index}">${asText(label)}</a>`).join('')}</nav>`;

/** A message box as a small window: each button is a link that the window takes for the answer. */
export function showMessageWindow(options: MessageBoxOptions): Promise<number> {
  const window = new BrowserWindow({ width: 560, height: 360, title: options.title ?? '', alwaysOnTop: true });
  return new Promise((resolve, reject) => {
    window.webContents.on('will-navigate', (event: PreventableEvent, address: string) => {
      event.preventDefault();
      resolve(Number(address.slice(answerAddress.length)));
      window.destroy();
    });
    window.on('closed', () => resolve(options.cancelId ?? 0));
    window.loadURL(`data:text/html;charset=utf-8,${encodeURIComponent(messagePage(options))}`).catch(reject);
  });
}
