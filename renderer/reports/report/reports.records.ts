/** The server's word for an evaluation, which is also the name of its colour: a warning has still passed. */
export type VerdictState = 'success' | 'warning' | 'danger';

/** The kinds of a report; the tables in CSV form come packed. */
export enum ReportDownloadFormats {
  REPORT_FORMAT_PDF = 'pdf',
  REPORT_FORMAT_HTML = 'html',
  REPORT_FORMAT_CSV = 'zip',
}

export enum SlasGenerateTabs {
  ReportConfig = 'reportConfig',
  ShowReport = 'showReport',
}

/** What is asked for, its days as the server takes them: "05.03.2026". */
export interface ReportChoice {
  id: number;
  format: ReportDownloadFormats;
  from_date: string;
  to_date: string;
}

/** Something that there are reports about. */
export interface ReportObject {
  id: number;
  name: string;
}

/** The answer to a wish for a file names it. */
export interface ReportAnswer {
  filename?: string;
}
