import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import type { MenuGroup, MenuLink } from './menu';
import { NavbarGroupService } from './navbar-group.service';

@Component({
  selector: 'vtx-navbar-group',
  imports: [RouterLink],
  template: `
    <button
      type="button"
      class="entry"
      [class.holds-current]="holdsCurrent()"
      [attr.aria-expanded]="open()"
      [title]="item().alias"
      (click)="toggle()"
    >
      <i [class]="item().icon" aria-hidden="true"></i>
      <span class="vtx-cut">{{ item().alias }}</span>
      <i class="caret fa-solid fa-chevron-right" aria-hidden="true"></i>
    </button>
    @if (open()) {
      <ul>
        @for (link of item().items; track link.angularUrl) {
          <li>
            <a
              class="entry"
              [class.current]="link === current()"
              [attr.aria-current]="link === current() ? 'page' : null"
              [routerLink]="link.angularUrl"
              [title]="link.name"
            >
              <i [class]="link.icon" aria-hidden="true"></i>
              <span class="vtx-cut">{{ link.name }}</span>
            </a>
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './navbar-entries.scss',
  host: { '[class.open]': 'open()' },
})
export class NavbarGroupComponent {
  readonly item = input.required<MenuGroup>();
  /** The link of the shown page. */
  readonly current = input<MenuLink>();
  protected readonly open = signal(false);
  private readonly groups = inject(NavbarGroupService);

  constructor() {
    this.groups.sidebarNavGroupState$.pipe(takeUntilDestroyed()).subscribe((state) => {
      if (state.open && state.id !== this.item().alias && this.open()) this.setOpen(false);
    });
    // The user sees where they are, also when they came by another way than the menu
    effect(() => {
      if (this.holdsCurrent()) untracked(() => this.setOpen(true));
    });
  }

  protected holdsCurrent(): boolean {
    const current = this.current();
    return current !== undefined && this.item().items.includes(current);
  }

  protected toggle(): void {
    this.setOpen(!this.open());
  }

  private setOpen(open: boolean): void {
    this.open.set(open);
    this.groups.toggle({ open, id: this.item().alias });
  }
}
