import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { ServicesIndexComponent } from './services-index.component';

it('shows the problems that nobody takes care of, whatever was shown before, also at a second press', async () => {
  const path = '/services/index.json';
  const answer = { all_services: [], scroll: { page: 1 } };
  const screen = await openScreen(ServicesIndexComponent, {
    query: 'servicename=Ping&sort=servicename&direction=asc',
    answers: { [path]: answer },
  });
  for (let press = 0; press < 2; press++) {
    await screen.click('Unhandled only');
    const { request } = screen.page.expectRequest(path);
    expect(request.params.toString()).toContain('sort=Servicestatus.current_state&page=1&direction=desc');
    const { filter } = request.body as { filter: Record<string, unknown> };
    const restricting = Object.entries(filter).filter(([, value]) => (Array.isArray(value) ? value.length : value));
    expect(Object.fromEntries(restricting)).toEqual({
      'Servicestatus.current_state': ['warning', 'critical', 'unknown'],
      'Servicestatus.problem_has_been_acknowledged': 'false',
      'Servicestatus.scheduled_downtime_depth': 'false',
    });
  }
});
