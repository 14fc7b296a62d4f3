import { Component, computed, DestroyRef, inject, input, OnInit } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TrustAsHtmlPipe } from '../markup/trust-as-html.pipe';
import { isOnControl } from './controls-below';
import { NotyService } from './noty.service';
import { Toast, ToastKind } from './toast';

const icons: Record<ToastKind, string> = {
  success: 'fa-solid fa-circle-check',
  error: 'fa-solid fa-circle-exclamation',
  warning: 'fa-solid fa-triangle-exclamation',
  info: 'fa-solid fa-circle-info',
  plain: '',
};

/**
 * One toast. Its time stands still while the user points at it or has the focus in it; a pointer that rests where the toast
 * appears, as after a click on "Save", doesn't count, nor does one that goes for a control below.
 */
@Component({
  selector: 'vtx-toast',
  imports: [TranslocoPipe, TrustAsHtmlPipe],
  templateUrl: './toast.component.html',
  styleUrl: './toast.component.scss',
  host: {
    '[class]': 'toast().kind',
    '[class.paused]': 'paused',
    '[class.passing]': 'isHint()',
    '[attr.role]': "toast().kind === 'error' ? 'alert' : 'status'",
    '(mousemove)': 'follow($event)',
    '(mouseleave)': 'resume()',
    '(focusin)': 'pause()',
    '(focusout)': 'resume()',
  },
})
export class ToastComponent implements OnInit {
  readonly toast = input.required<Toast>();
  protected readonly noty = inject(NotyService);
  protected readonly icon = computed(() => icons[this.toast().kind]);
  protected readonly title = computed(() => asParts(this.toast().title));
  protected readonly message = computed(() => asParts(this.toast().message));
  /** It tells what to do with what it lies on, such as a map: a click goes there. */
  protected readonly isHint = computed(
    () => this.toast().position === 'toast-top-center' && this.toast().route.length === 0,
  );
  protected paused = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private endsAt = 0;
  private remaining = 0;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  ngOnInit(): void {
    this.remaining = this.toast().duration;
    this.start();
  }

  protected follow(event: MouseEvent): void {
    if (isOnControl(event)) this.resume();
    else this.pause();
  }

  protected pause(): void {
    if (this.paused) return;
    this.paused = true;
    clearTimeout(this.timer);
    this.remaining = this.endsAt - Date.now();
  }

  protected resume(): void {
    if (!this.paused) return;
    this.paused = false;
    this.start();
  }

  private start(): void {
    this.endsAt = Date.now() + this.remaining;
    this.timer = setTimeout(() => this.noty.remove(this.toast().id), this.remaining);
  }
}

const asParts = (text: Toast['title']) =>
  typeof text === 'string' ? { text, html: undefined } : { text: '', html: text.html };
