import { Injectable, Pipe, type PipeTransform } from '@angular/core';

/** "&" first, or the others would be escaped twice. */
const characters: readonly [character: string, escaped: string][] = [
  ['&', '&amp;'],
  ['<', '&lt;'],
  ['>', '&gt;'],
  ["'", '&#039;'],
  ['"', '&quot;'],
];

/** A text as markup that shows it as it stands. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'htmlspecialchars' })
export class HtmlspecialcharsPipe implements PipeTransform {
  transform(text: string | null | undefined): string | null | undefined {
    return text && characters.reduce((escaped, [from, to]) => escaped.replaceAll(from, to), text);
  }
}
