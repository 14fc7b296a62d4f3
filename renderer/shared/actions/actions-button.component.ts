import { FocusKeyManager } from '@angular/cdk/a11y';
import { CdkConnectedOverlay, CdkOverlayOrigin } from '@angular/cdk/overlay';
import { Component, computed, ElementRef, input, signal, viewChild } from '@angular/core';
import { Params, RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import type { PermissionPath } from '../permissions/check-permission';
import { PermissionDirective } from '../permissions/permission.directive';

/**
 * A split button: what is done most on its left, the rest in its menu (`vtx-actions-button-element`). For single objects;
 * the rows of a list share one menu, which they take as data (`rowActions` of `vtx-list-page`).
 */
@Component({
  selector: 'vtx-actions-button',
  imports: [CdkConnectedOverlay, CdkOverlayOrigin, PermissionDirective, RouterLink, TranslocoPipe],
  templateUrl: './actions-button.component.html',
})
export class ActionsButtonComponent {
  readonly allowEdit = input(true);
  /** An icon of the solid style. */
  readonly icon = input('gear');
  readonly url = input('');
  readonly permission = input<PermissionPath>('');
  readonly style = input('default');
  readonly click = input<(element: unknown) => void>(() => undefined);
  readonly element = input<unknown>();
  readonly queryParams = input<Params>();
  protected readonly isOpen = signal(false);
  private readonly menu = viewChild<ElementRef<HTMLElement>>('menu');
  private readonly toggle = viewChild.required<ElementRef<HTMLElement>>('toggle');

  /** As in the rows of a list, unless a colour is asked for. */
  protected readonly look = computed(() => `btn btn-${this.style() === 'default' ? 'ghost' : this.style()}`);
  private keys: FocusKeyManager<MenuEntry> | undefined;

  /** The entries stand in views of their own, where the kit's menu doesn't find them; the keys are the same. */
  protected opened(): void {
    const entries = this.menu()?.nativeElement.querySelectorAll<HTMLElement>('[role=menuitem]') ?? [];
    this.keys = new FocusKeyManager(
      Array.from(entries, (entry) => ({
        focus: () => entry.focus(),
        getLabel: () => entry.textContent.trim(),
      })),
    )
      .withWrap()
      .withTypeAhead()
      .withHomeAndEnd();
    this.keys.setFirstItemActive();
  }

  protected closed(): void {
    this.isOpen.set(false);
    this.keys?.destroy();
  }

  protected openByKey(event: Event): void {
    event.preventDefault();
    this.isOpen.set(true);
  }

  protected onKey(event: KeyboardEvent): void {
    if (event.key !== 'Escape' && event.key !== 'Tab') {
      this.keys?.onKeydown(event);
      return;
    }
    event.preventDefault();
    this.isOpen.set(false);
    this.toggle().nativeElement.focus();
  }
}

interface MenuEntry {
  focus(): void;
  getLabel(): string;
}
