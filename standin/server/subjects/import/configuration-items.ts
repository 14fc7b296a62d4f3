import type { Subject } from '../../router';
import { importChangelogAnswers } from './changelogs';

export const configurationItems: Subject = {
  answers: () => importChangelogAnswers,
};
