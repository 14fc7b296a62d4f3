import type { ListAnswer } from '../../shared/lists/lists.records';

export interface UserMacroRecord {
  id?: number;
  /** As it is written in a command line: "$USER1$" */
  name: string;
  value: string;
  description: string;
  /** 1: the value is a secret. */
  password: number | string;
}

export interface MacroListAnswer extends ListAnswer {
  all_macros: readonly UserMacroRecord[];
}
