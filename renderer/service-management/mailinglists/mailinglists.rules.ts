import type { ListParameters } from '../../shared/lists';
import type { MailinglistRecord } from './mailinglists.records';

export const MailinglistListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Mailinglists.name',
  page: 1,
  direction: 'asc',
  'filter[Mailinglists.id][]': [],
  'filter[Mailinglists.name]': '',
  'filter[Mailinglists.description]': '',
});

export const freshMailinglist = (): MailinglistRecord => ({
  container_id: null,
  name: '',
  description: '',
  department: '',
  mailinglist_recipients: [],
});
