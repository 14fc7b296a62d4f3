import { inject, Pipe, PipeTransform } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';

const replacements: Record<string, string> = {
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#x27;',
  '`': '&#x60;',
  '&': '&amp;',
};

/** An ampersand that already starts an entity stays. */
export const escapeMarkup = (text: string): string =>
  text.replace(/&(?!\w+;)|[<>"'`]/g, (character) => replacements[character] ?? character);

const deepestPath = 4;

export function labelOf(item: unknown, path: string): string {
  const names = path.split('.');
  if (names.length > deepestPath) {
    console.warn(`WARNING: Path deep of ${names.length} is not supported`);
    return '';
  }
  let place: unknown = item;
  for (const name of names) place = (place as Record<string, unknown> | null | undefined)?.[name];
  return place == null ? '' : String(place);
}

/** The label as markup, each occurrence of the search text in a "mark-highlight"; the text is taken literally. */
export function highlight(label: string, search: string | null | undefined): string {
  if (!search) return escapeMarkup(label);
  const pattern = new RegExp(`(${search.replace(/[-[\]{}()*+?.,\\^$|#\s]/g, '\\$&')})`, 'gi');
  return label
    .split(pattern)
    .map((part, index) =>
      index % 2 === 1 ? `<span class="mark-highlight">${escapeMarkup(part)}</span>` : escapeMarkup(part),
    )
    .join('');
}

/** For option lists: `[innerHTML]="option | highlightSearch: searchText : 'value'"`. */
@Pipe({ name: 'highlightSearch' })
export class HighlightSearchPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(item: unknown, search: string | null | undefined, labelPath: string): SafeHtml {
    // Everything in it is escaped; sanitising thousands of options again would be felt
    return this.sanitizer.bypassSecurityTrustHtml(highlight(labelOf(item, labelPath), search));
  }
}
