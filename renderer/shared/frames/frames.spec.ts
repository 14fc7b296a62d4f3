import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { setUpPage, testServer } from '../../testing/page-testing';
import { IframeComponent } from './iframe.component';
import { frameAddress, frameHeight } from './frame-address';

describe('the address of a frame', () => {
  it.each([
    ['https://grafana.test/d/1?from=now-24h', 'https://grafana.test/d/1?from=now-24h'],
    ['/grafana/d/1', 'https://monitoring.test/grafana/d/1'],
    ['', ''],
    [null, ''],
    ['javascript:alert(1)', ''],
    [' javascript:alert(1)', ''],
    ['file:///etc/passwd', ''],
    ['data:text/html,x', ''],
    ['//other.test/', ''],
    ['grafana/d/1', ''],
  ])('%j', (url, address) => expect(frameAddress(url, 'https://monitoring.test')).toBe(address));

  it('takes a bare number as pixels', () => {
    expect([frameHeight(162), frameHeight('162'), frameHeight('30rem')]).toEqual(['162px', '162px', '30rem']);
  });
});

@Component({
  imports: [IframeComponent],
  template: ` <vtx-iframe [url]="url()" /> `,
})
class PageComponent {
  readonly url = signal('');
}

describe('a frame', () => {
  function start() {
    const page = setUpPage();
    const fixture = TestBed.createComponent(PageComponent);
    const find = <Found extends HTMLElement>(selector: string): Found => {
      fixture.detectChanges();
      return (fixture.nativeElement as HTMLElement).querySelector<Found>(selector)!;
    };
    find('vtx-iframe');
    return { page, component: fixture.componentInstance, find };
  }

  it('shows a page of the server without letting it lead the window elsewhere or open windows', () => {
    const { component, find } = start();
    expect(find<HTMLIFrameElement>('iframe').getAttribute('src')).toBe('');
    component.url.set('/grafana/d/1');
    expect(find<HTMLIFrameElement>('iframe').getAttribute('src')).toBe(`${testServer}/grafana/d/1`);
    expect(find<HTMLIFrameElement>('iframe').getAttribute('sandbox')).not.toMatch(/top-navigation|popups/);
    expect(find('iframe').style.blockSize || find('iframe').getAttribute('style')).toContain('100vh');
  });
});
