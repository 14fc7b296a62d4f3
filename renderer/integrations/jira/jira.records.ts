export enum JiraType {
  Cloud = 'cloud',
  DataCenter = 'datacenter',
}

/** What the server needs to ask a Jira server. */
export interface JiraConnection {
  jira_url: string;
  username: string;
  api_key: string;
  jira_type: JiraType;
  ignore_ssl_certificate: boolean;
  use_proxy: boolean;
}

export interface JiraProject {
  project_key: string;
  project_id: number | string;
  is_default: boolean | number;
  issue_type_id: string;
  issue_type_name: string;
  close_transition_id: number | string | null;
  close_transition_name: string;
}

export interface JiraSettings extends JiraConnection {
  enable_two_way: boolean;
  jira_projects: JiraProject[];
}

/** What the form edits. */
export interface EditedJiraSettings extends JiraSettings {
  /** The key of the one default project: marked at each of them, two people's choices would make two. */
  default_project: string;
}

export interface JiraProjectOption {
  key: string;
  value: string;
  id: number | string;
}

export interface JiraIssueType {
  key: string;
  value: string;
}

export interface JiraProjectsAnswer {
  projects: readonly JiraProjectOption[];
  /** Why Jira didn't answer the server. */
  error?: string | null;
}

export interface JiraProjectDetails {
  details: { issueTypes: readonly JiraIssueType[] };
}
