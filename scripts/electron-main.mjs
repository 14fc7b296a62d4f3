// Runs the built host on the real runtime with a settings folder of its own, so that an installed client keeps its own.
import { pathToFileURL } from 'node:url';
import { app } from 'electron';

app.setName('Vantorix-Desktop');
app.setPath('userData', process.env.VANTORIX_USER_DATA);
await import(pathToFileURL(process.env.VANTORIX_HOST).href);
