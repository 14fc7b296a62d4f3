import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { setUpPage } from '../testing/page-testing';
import { SatelliteNameComponent } from './satellite-name.component';

it('shows a satellite by its name, and says when the user may not see it', () => {
  const page = setUpPage();
  const fixture = TestBed.createComponent(SatelliteNameComponent);
  const shown = (satellite: number, body: object, status = 200): string => {
    fixture.componentRef.setInput('satelliteId', satellite);
    fixture.detectChanges();
    page.expectRequest('/distribute_module/satellites/name.json').flush(body, { status, statusText: 'Answer' });
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).textContent.replace(/\s+/g, ' ').trim();
  };
  expect(shown(3, { satellite: { Satellite: { name: 'Berlin', description: 'Rack 4' } } })).toBe('Berlin (Rack 4 )');
  expect(shown(4, { error: 'Forbidden' }, 403)).toBe('Restricted view');
  expect(shown(5, { satellite: { Satellite: { name: 'Rome', description: '' } } })).toBe('Rome');
  expect(shown(6, {}, 500)).toBe('');
});
