export interface UsingObject {
  id: number;
  name?: string;
  [field: string]: unknown;
}

/** Objects that use another one, by their kind. */
export type UsingObjects = Readonly<Record<string, readonly UsingObject[] | null | undefined>>;
