import type { ListAnswer } from '../../shared/lists/lists.records';

export interface MailinglistRecipient {
  name: string;
  email: string;
}

/** What a form edits and sends; members that no field shows go back as they came. */
export interface MailinglistRecord {
  id?: number;
  container_id: number | null;
  name: string;
  description: string;
  department: string;
  mailinglist_recipients: MailinglistRecipient[];
}

export interface MailinglistRow {
  id: number;
  name: string;
  description: string;
  department: string;
  allow_edit: boolean;
}

export interface MailinglistListAnswer extends ListAnswer {
  all_mailinglists: MailinglistRow[];
}
