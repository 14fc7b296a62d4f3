import type { Rectangle } from 'electron';
import type { Browser } from './browser';
import { strict } from './strict';

interface Display {
  id: number;
  label: string;
  bounds: Rectangle;
  workArea: Rectangle;
  scaleFactor: number;
}

class Screen {
  private displays: Display[] = [];

  getAllDisplays = () => this.displays;

  getPrimaryDisplay(): Display {
    const [first] = this.displays;
    if (!first) throw new Error('Displays are known only after the application is ready');
    return first;
  }

  centred(width: number, height: number): Rectangle {
    const { workArea } = this.getPrimaryDisplay();
    const x = workArea.x + Math.max(0, Math.round((workArea.width - width) / 2));
    const y = workArea.y + Math.max(0, Math.round((workArea.height - height) / 2));
    return { x, y, width, height };
  }

  async read(browser: Browser): Promise<void> {
    const { screenInfos } = await browser.seedSession.send('Emulation.getScreenInfos');
    const primaryFirst = screenInfos.toSorted((one, other) => Number(other.isPrimary) - Number(one.isPrimary));
    this.displays = primaryFirst.map((info) => ({
      id: Number(info.id),
      label: info.label,
      bounds: { x: info.left, y: info.top, width: info.width, height: info.height },
      workArea: { x: info.availLeft, y: info.availTop, width: info.availWidth, height: info.availHeight },
      scaleFactor: info.devicePixelRatio,
    }));
  }
}

export const screen = strict(new Screen(), 'screen');
