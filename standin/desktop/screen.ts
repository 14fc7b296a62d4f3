import type { Rectangle } from 'electron';
import type { Browser } from './browser';
import { strict } from './strict';

interface Display {
  bounds: Rectangle;
  workArea: Rectangle;
}

class Screen {
  private displays: Display[] = [];

  getAllDisplays = () => this.displays;

  centred(width: number, height: number): Rectangle {
    const [primary] = this.displays;
    if (!primary) throw new Error('Displays are known only after the application is ready');
    const { workArea } = primary;
    const x = workArea.x + Math.max(0, Math.round((workArea.width - width) / 2));
    const y = workArea.y + Math.max(0, Math.round((workArea.height - height) / 2));
    return { x, y, width, height };
  }

  async read(browser: Browser): Promise<void> {
    const { screenInfos } = await browser.seedSession.send('Emulation.getScreenInfos');
    const primaryFirst = screenInfos.toSorted((one, other) => Number(other.isPrimary) - Number(one.isPrimary));
    this.displays = primaryFirst.map((info) => ({
      bounds: { x: info.left, y: info.top, width: info.width, height: info.height },
      workArea: { x: info.availLeft, y: info.availTop, width: info.availWidth, height: info.availHeight },
    }));
  }
}

export const screen = strict(new Screen(), 'screen');
