import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

@Component({
  selector: 'vtx-dropdown-colorpicker',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, TranslocoPipe],
  template: `
    <button
      type="button"
      class="btn btn-sm btn-default"
      [title]="'Color' | transloco"
      [attr.aria-label]="'Color' | transloco"
      [cdkMenuTriggerFor]="menu"
    >
      <i class="fa-solid fa-palette" aria-hidden="true"></i>
    </button>
    <ng-template #menu>
      <div class="vtx-menu colors" cdkMenu>
        @for (color of colors(); track color) {
          <button
            type="button"
            cdkMenuItem
            [style.background]="color"
            [attr.aria-label]="color"
            (cdkMenuItemTriggered)="selectedColor.emit(color)"
          ></button>
        }
      </div>
    </ng-template>
  `,
  styles: `
    .colors {
      display: grid;
      gap: 0.5rem;
      grid-template-columns: repeat(4, 2rem);
      inline-size: 10.7rem;
      min-inline-size: 0;
      padding: 0.6rem;

      > button {
        block-size: 2rem;
        border: 0;
        border-radius: var(--vtx-radius-sm);
        display: grid;
        padding: 0;
        place-items: center;

        &::after {
          background: rgb(0 0 0 / 35%);
          block-size: 0.75rem;
          border-radius: 50%;
          content: '';
          inline-size: 0.75rem;
          scale: 0;
          transition: scale var(--vtx-motion);
        }

        &:hover::after,
        &:focus-visible::after {
          scale: 1;
        }
      }
    }
  `,
})
export class DropdownColorpickerComponent {
  readonly colors = input<readonly string[]>([]);
  readonly selectedColor = output<string>();
}
