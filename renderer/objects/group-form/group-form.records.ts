/** What the records of all groups have. A group's name is the name of its container. */
export interface GroupRecord {
  id?: number;
  uuid?: string;
  container: { name: string; parent_id: number | null };
  description: string;
  /** With commas between them. */
  tags?: string;
}
