import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  numberAttribute,
  signal,
  viewChild,
} from '@angular/core';
import type { Extension } from '@codemirror/state';
import type { CodeCompletion, CodeMark } from './code-marks';
import type { CodeMirrorEditor } from './code-mirror';
import { enter, followValue } from './followed-value';

/**
 * Makes a code editor of the text area inside. The text area stays the form's control, with its binding, id and label,
 * and is all there is until the editor has been fetched.
 *
 *     <vtx-code-editor [marks]="marksOf" [completions]="macros()">
 *       <textarea class="form-control" id="commandLine" [formField]="form.fields.command_line"></textarea>
 *     </vtx-code-editor>
 */
@Component({
  selector: 'vtx-code-editor',
  template: `
    <div [class.visually-hidden]="isShown()"><ng-content /></div>
    <div
      #place
      class="form-control editor"
      [class.disabled]="isLocked()"
      [hidden]="!isShown()"
      [style.block-size.px]="rows() * rowHeight"
    ></div>
  `,
  styles: `
    :host {
      display: block;
      flex: 1;
      min-inline-size: 0;
      position: relative;
    }

    .editor:focus-within {
      border-color: var(--vtx-accent);
      box-shadow: 0 0 0 3px var(--cui-focus-ring-color);
    }
  `,
})
export class CodeEditorComponent {
  readonly rows = input(6, { transform: numberAttribute });
  /** Which parts of the text have a colour: a pure function, called after each change. */
  readonly marks = input<(text: string) => readonly CodeMark[]>();
  readonly completions = input<readonly CodeCompletion[]>([]);
  /** A language of its own, fetched with the editor. */
  readonly language = input<() => Promise<Extension>>();

  protected readonly rowHeight = 21.5;
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly editor = signal<CodeMirrorEditor | undefined>(undefined);
  protected readonly isShown = signal(false);
  protected readonly isLocked = signal(false);
  private isLeft = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      this.editor()?.destroy();
    });
    afterNextRender(() => void this.start());
    effect(() => this.editor()?.help(this.marks(), this.completions()));
  }

  /** Puts a text where the cursor is, as if it had been typed. */
  insert(text: string): void {
    const editor = this.editor();
    const area = this.area();
    if (editor) editor.insert(text);
    else if (area) {
      area.setRangeText(text, area.selectionStart, area.selectionEnd, 'end');
      area.dispatchEvent(new Event('input', { bubbles: true }));
      area.focus();
    }
  }

  private area(): HTMLTextAreaElement | null {
    return this.element.querySelector('textarea');
  }

  private async start(): Promise<void> {
    const area = this.area();
    if (!area) {
      console.warn('Could not find textarea');
      return;
    }
    const [{ CodeMirrorEditor }, language] = await Promise.all([import('./code-mirror'), this.language()?.() ?? []]);
    if (this.isLeft) return;
    this.isLocked.set(area.disabled || area.readOnly);
    const editor = new CodeMirrorEditor({
      place: this.place().nativeElement,
      text: area.value,
      label: area.labels[0]?.textContent.trim() ?? '',
      isEditable: !this.isLocked(),
      language,
      typed: (text) => enter(area, text),
      left: () => area.dispatchEvent(new Event('blur')),
    });
    followValue(area, (text) => editor.write(text));
    area.tabIndex = -1;
    // The label and the way to a refused field lead to the text area
    area.addEventListener('focus', () => editor.focus());
    const describe = (): void =>
      editor.describe(area.getAttribute('aria-describedby'), area.hasAttribute('aria-invalid'));
    new MutationObserver(describe).observe(area, { attributeFilter: ['aria-describedby', 'aria-invalid'] });
    describe();
    const hadFocus = document.activeElement === area;
    this.editor.set(editor);
    this.isShown.set(true);
    if (hadFocus) setTimeout(() => editor.goOn(area));
  }
}
