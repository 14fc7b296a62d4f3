import { Component, inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { openScreen } from '../../../testing/screen';
import { TagsComponent } from '../../controls';
import { ModalComponent, ModalService } from '../../overlays';
import type { WriteResult } from '../../requests';
import { KeptEntries } from './kept-entries';

@Component({
  imports: [ModalComponent, TagsComponent],
  template: `
    <vtx-modal modalId="tagsModal" [entries]="entries">
      <ng-template #body><vtx-tags aria-label="Tags" [value]="tags()" (valueChange)="tags.set($event)" /></ng-template>
    </vtx-modal>
  `,
})
class TagsScreen {
  readonly modals = inject(ModalService);
  readonly tags = signal<readonly string[]>([]);
  readonly answer = new Subject<WriteResult<unknown>>();
  readonly entries = new KeptEntries({
    entered: () => ({ tags: this.tags() }),
    resume: ({ tags }) => this.tags.set(tags),
  });
}

it('counts a tag that is still being typed as entered, at the answer to a save and after Escape', async () => {
  const screen = await openScreen(TagsScreen);
  const { answer, entries, modals, tags } = screen.component;
  const open = async (): Promise<void> => {
    modals.open('tagsModal');
    await screen.settle();
  };
  const field = (): HTMLInputElement => document.querySelector<HTMLInputElement>('.vtx-dialog vtx-tags input')!;
  await open();
  entries.save({ request: answer });
  field().value = 'urg';
  answer.next({ success: true, data: {} });
  await screen.settle();
  expect([field().value, tags()], 'in the middle of a word').toEqual(['urg', ['urg']]);
  field().value = 'urgent';
  await screen.use(document.body, new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect(field()).toBeNull();
  tags.set([]);
  await open();
  expect([tags(), entries.resumed()]).toEqual([['urgent'], true]);
});
