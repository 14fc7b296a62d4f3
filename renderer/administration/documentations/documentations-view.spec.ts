import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { LateSaves } from '../../shared/requests';
import { openScreen } from '../../testing/screen';
import { DocumentationsViewComponent } from './documentations-view.component';

it('shows the new text to whoever came here before it was stored', async () => {
  const uuid = '0c3f1f0e-6a55-4a0e-9d0e-5b1f5d0a7c11';
  const path = `/documentations/view/${uuid}/hostgroup.json`;
  const stored = (bbcode: string) => ({ objectId: 1, objectName: 'Berlin', docuExists: true, bbcode });
  const inputs = { uuid, type: 'hostgroup' };
  const screen = await openScreen(DocumentationsViewComponent, { inputs, answers: { [path]: stored('Old') } });
  TestBed.inject(LateSaves).tell();
  await screen.answer(path, stored('New'));
  expect(screen.text()).toContain('New');
});
