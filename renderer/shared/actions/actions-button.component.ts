import { CdkConnectedOverlay, CdkOverlayOrigin } from '@angular/cdk/overlay';
import { Component, ElementRef, input, signal, viewChild } from '@angular/core';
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

  protected opened(): void {
    this.move(1);
  }

  protected close(): void {
    this.isOpen.set(false);
    this.toggle().nativeElement.focus();
  }

  protected onKey(event: KeyboardEvent): void {
    if (event.key === 'ArrowDown') this.move(1);
    else if (event.key === 'ArrowUp') this.move(-1);
    else if (event.key === 'Escape' || event.key === 'Tab') this.close();
    else return;
    event.preventDefault();
  }

  private move(step: number): void {
    const entries = [...(this.menu()?.nativeElement.querySelectorAll<HTMLElement>('[role=menuitem]') ?? [])];
    const current = entries.indexOf(document.activeElement as HTMLElement);
    entries.at((current + step) % entries.length)?.focus();
  }
}
