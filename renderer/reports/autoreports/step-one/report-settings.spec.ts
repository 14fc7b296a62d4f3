import { EmptyAutoreportPost } from '../autoreports.rules';
import { freshSettings, settingsOf, toStepOne } from './report-settings';

const stored = { ...EmptyAutoreportPost().Autoreport, id: 3, name: 'Weekly' };

it.each([
  ['2024-03-05', '2024-03-05', '05.03.2024'],
  ['2024-03-05T00:00:00+00:00', '2024-03-05', '05.03.2024'],
  ['05.03.2024', '2024-03-05', '05.03.2024'],
  [null, null, null],
])('keeps the day of the start date %s', (report_start_date, shown, sent) => {
  const settings = settingsOf({ ...stored, report_start_date });
  expect(settings.report_start_date).toBe(shown);
  expect(toStepOne(settings).Autoreport.report_start_date).toBe(sent);
});

it('takes no calendar, no availability and a maximum of no outages for what they are', () => {
  const settings = settingsOf({ ...stored, calendar_id: 0, min_availability: 0, max_number_of_outages: 0 });
  expect(settings).toMatchObject({ calendar_id: null, setMinAvailability: false, setMaxNumberOfOutages: true });
  const sent = toStepOne({
    ...settings,
    calendar_id: 0,
    setMaxNumberOfOutages: false,
    min_availability: 99,
  }).Autoreport;
  expect(sent).toEqual({ ...stored, max_number_of_outages: null, min_availability: null });
});

it('sends a new report as the server expects it', () => {
  expect(toStepOne(freshSettings())).toEqual(EmptyAutoreportPost());
  expect(EmptyAutoreportPost().Autoreport).toMatchObject({ show_time: '0', min_availability_percent: true });
});
