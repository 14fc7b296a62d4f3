import { dialog, type BrowserWindow, type MessageBoxOptions } from 'electron';

export type Ask = (question: MessageBoxOptions) => Promise<boolean>;

/** Asks the user over the window, as long as that can be seen; true stands for the first button. */
export const askInDialog =
  (parent: () => BrowserWindow | undefined): Ask =>
  async (question) => {
    const window = parent();
    const shown = window?.isVisible() ? dialog.showMessageBox(window, question) : dialog.showMessageBox(question);
    return (await shown).response === 0;
  };
