import { Component, input } from '@angular/core';

/** A grey bar or block in the place of content that is on its way. */
@Component({
  selector: 'vtx-skeleton',
  template: '',
  styleUrl: './skeleton.component.scss',
  host: { 'aria-hidden': 'true', '[style.inline-size]': 'width()', '[style.block-size]': 'height()' },
})
export class SkeletonComponent {
  readonly width = input('100%');
  readonly height = input('1rem');
}
