import { dialog, shell, type BrowserWindow } from 'electron';
import { spawn } from 'node:child_process';
import { join } from 'node:path';

/** Shows the folder with the means that each desktop reliably has. */
export async function showDownloadsFolder(folder: string, parent: BrowserWindow | undefined): Promise<void> {
  if (process.platform === 'win32') {
    const explorer = join(process.env['SystemRoot'] ?? 'C:\\Windows', 'explorer.exe');
    const child = spawn(explorer, [folder], { detached: true, stdio: 'ignore' });
    child.once('error', (error) => console.error(`The downloads folder can't be shown: ${error.message}`));
    child.unref();
  } else if (process.platform === 'darwin') {
    await shell.openPath(folder);
  } else {
    const options = { defaultPath: folder, properties: ['openFile' as const] };
    await (parent ? dialog.showOpenDialog(parent, options) : dialog.showOpenDialog(options));
  }
}
