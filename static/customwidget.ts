import type { DesktopApi } from '../src/bridge/operations';
import './customwidget.css';
import { StatusWidget } from './customwidget/status-widget';

declare global {
  interface Window {
    readonly desktopApi: DesktopApi;
  }
}

void new StatusWidget(window.desktopApi, document.body).start();
