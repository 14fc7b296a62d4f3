import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslocoPipe, TranslocoService } from '@jsverse/transloco';
import { expect, it } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { englishText, fillPlaceholders } from './fill-placeholders';
import { sentence } from './sentence.component';

it.each([
  ['en_US', '{0:host/hosts}', [1, 2, 0], 'host hosts hosts'],
  ['fr_FR', '{0:hôte/hôtes}', [0, 1, 1_000_000], 'hôte hôte hôtes'],
  ['pl_PL', '{0:host/hosty/hostów}', [1, 3, 5, 22, 21], 'host hosty hostów hosty hostów'],
  ['ru_RU', '{0:хост/хоста/хостов}', [1, 21, 2, 1.5, 11, 0], 'хост хост хоста хоста хостов хостов'],
])('%s puts %s beside %j', (language, text, counts, forms) =>
  expect(counts.map((count) => fillPlaceholders(text, { '0': count }, language)).join(' ')).toBe(forms),
);

it('shows English readers neither what a text means nor what a value says', () => {
  expect(englishText('Start // a widget')).toBe('Start');
  expect(englishText('{0} and {1}', { '0': '{1} // x', '1': 'b' })).toBe('{1} // x and b');
  expect(englishText('https://monitoring.test/a // b')).toBe('https://monitoring.test/a');
});

it('puts names into a sentence where the language wants them', async () => {
  @Component({
    imports: [sentence, TranslocoPipe],
    template: `<vtx-sentence text="Set by {0} at {1}." [values]="{ '1': '12:00' }"
        ><b *vtxPlace="0">Ada</b></vtx-sentence
      >{{ 'Start // a widget' | transloco }}{{ '{0} left' | transloco: { '0': 3 } }}`,
  })
  class Host {}
  const { expectRequest } = setUpPage();
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(element.innerHTML.replace(/<!--.*?-->/g, '')).toContain('Set by <b>Ada</b> at 12:00.');
  expect(element.textContent).toBe('Set by Ada at 12:00.Start3 left');
  TestBed.inject(TranslocoService).setActiveLang('ru_RU');
  expectRequest('./assets/i18n/ru_RU.json').flush({
    'Set by {0} at {1}.': '{1}: {0}',
    'Start // a widget': 'Запустить',
    '{0} left': '{0} {0:хост/хоста/хостов}',
  });
  await fixture.whenStable();
  expect(element.textContent).toBe('12:00: AdaЗапустить3 хоста');
});
