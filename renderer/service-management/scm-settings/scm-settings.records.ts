/** What holds for all resources. Members that no field shows go back as they came. */
export interface ScmSettings {
  /** "hh:mm", in the server's zone: by then each resource has to have a status. */
  deadline: string;
  /** In minutes; a text once it was typed. */
  reminder_time: number | string;
  allow_overwriting: number;
  require_user_assigment: number;
}
