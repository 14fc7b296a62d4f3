import type { MessageBoxOptions, MessageBoxReturnValue, OpenDialogOptions, OpenDialogReturnValue } from 'electron';
import { isHeadless } from './browser';
import type { DesktopCommands, DialogView } from './desktop-view';
import { showMessageWindow } from './message-window';
import { strict } from './strict';

type Answer = Omit<DesktopCommands['answerDialog'], 'id'>;

interface WaitingDialog extends DialogView {
  answer(content: Answer): void;
}

const waiting: WaitingDialog[] = [];
let lastId = 0;
let testsAnswer = false;

/** From now on dialogs wait for a test to answer them. */
export function leaveDialogsToTests(): void {
  testsAnswer = true;
}

function askTest(kind: DialogView['kind'], options: DialogView['options']): Promise<Answer> {
  return new Promise((resolve) => waiting.push({ id: ++lastId, kind, options, answer: resolve }));
}

async function askUser(options: MessageBoxOptions): Promise<number> {
  if (testsAnswer) return (await askTest('message', options)).response ?? 0;
  if (!isHeadless()) return await showMessageWindow(options);
  console.log(
    `Without a display nobody can answer this, so it is cancelled: ${options.message}\n${options.detail ?? ''}`,
  );
  return options.cancelId ?? 0;
}

/** The parent window comes first, if there is one. */
const optionsOf = <Options>(parameters: unknown[]) => parameters.at(-1) as Options;

export const dialog = strict(
  {
    showMessageBox: async (...parameters: unknown[]): Promise<MessageBoxReturnValue> => ({
      response: await askUser(optionsOf<MessageBoxOptions>(parameters)),
      checkboxChecked: false,
    }),
    showOpenDialog: async (...parameters: unknown[]): Promise<OpenDialogReturnValue> => {
      if (!testsAnswer) throw new Error('The stand-in for the desktop runtime has no file dialogs');
      const { filePaths = [] } = await askTest('open', optionsOf<OpenDialogOptions>(parameters));
      return { canceled: filePaths.length === 0, filePaths };
    },
  },
  'dialog',
);

export const openDialogs = () => waiting.map(({ id, kind, options }) => ({ id, kind, options }));

export function answerDialog(id: number, answer: Answer): void {
  const position = waiting.findIndex((candidate) => candidate.id === id);
  const [found] = position < 0 ? [] : waiting.splice(position, 1);
  if (!found) throw new Error(`There is no open dialog ${id}`);
  found.answer(answer);
}
