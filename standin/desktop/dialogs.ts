import type { MessageBoxReturnValue, OpenDialogReturnValue } from 'electron';
import type { DialogView } from './desktop-view';
import { strict } from './strict';

interface OpenDialog extends DialogView {
  answer(content: { response?: number; filePaths?: string[] }): void;
}

const waiting: OpenDialog[] = [];
let lastId = 0;

function ask<Answer>(kind: OpenDialog['kind'], parameters: unknown[], complete: (content: object) => Answer) {
  // the parent window comes first, if there is one
  const options = parameters.at(-1) as OpenDialog['options'];
  return new Promise<Answer>((resolve) => {
    const dialog: OpenDialog = {
      id: ++lastId,
      kind,
      options,
      answer: (content) => {
        waiting.splice(waiting.indexOf(dialog), 1);
        resolve(complete(content));
      },
    };
    waiting.push(dialog);
    announce(dialog);
  });
}

/** Told of every new dialog; a person who has no test to answer for them must learn of it somewhere. */
let announce: (dialog: OpenDialog) => void = () => undefined;
export const onDialog = (listener: typeof announce) => void (announce = listener);

export const dialog = strict(
  {
    showMessageBox: (...parameters: unknown[]): Promise<MessageBoxReturnValue> =>
      ask('message', parameters, (content) => ({ response: 0, checkboxChecked: false, ...content })),
    showOpenDialog: (...parameters: unknown[]): Promise<OpenDialogReturnValue> =>
      ask('open', parameters, (content) => ({ canceled: !('filePaths' in content), filePaths: [], ...content })),
  },
  'dialog',
);

export const openDialogs = () => waiting.map(({ id, kind, options }) => ({ id, kind, options }));

export function answerDialog(id: number, content: { response?: number; filePaths?: string[] }): void {
  const found = waiting.find((dialog) => dialog.id === id);
  if (!found) throw new Error(`There is no open dialog ${id}`);
  found.answer(content);
}
