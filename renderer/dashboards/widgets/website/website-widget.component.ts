import { Component, inject, Injectable } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { TranslocoPipe } from '@jsverse/transloco';
import { IframeComponent } from '../../../shared/frames/iframe.component';
import { FieldComponent, TextInputDirective } from '../../../shared/forms';
import { marker } from '../../../shared/translation/marker';
import { BaseWidgetComponent, never, widgetFaces, WidgetSettingsService, WidgetState } from '../../base-widget';

interface WebsiteConfig {
  url: string;
}

@Injectable({ providedIn: 'root' })
export class WebsiteWidgetService extends WidgetSettingsService<Partial<WebsiteConfig>, WebsiteConfig> {
  readonly path = '/dashboards/websiteWidget.json';

  override configOf({ url }: Partial<WebsiteConfig>): WebsiteConfig {
    return { url: url ?? '' };
  }
}

/** Any shared tab can carry an address: only web pages are shown, and they can't leave their frame. */
const isWebPage = (url = ''): boolean => /^\s*https?:\/\//i.test(url) && URL.canParse(url);

@Component({
  selector: 'vtx-website-widget',
  imports: [FieldComponent, FormField, IframeComponent, TextInputDirective, TranslocoPipe, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="website" let-answer>
        @if (isWebPage(answer.url)) {
          <vtx-iframe height="100%" [url]="answer.url!" />
        } @else if (answer.url) {
          <vtx-widget-empty [isReadonly]="isReadonly()" [text]="refusal" />
        } @else {
          <vtx-widget-empty [isReadonly]="isReadonly()" />
        }
      </ng-template>
      <ng-template vtxSettings>
        <p class="alert alert-info m-0">
          {{ 'To embed a website the {0} HTML tag is used.' | transloco: { '0': 'iframe' } }}<br />
          {{
            'Most websites have restrictions for embedding and my not work. Depending on the security settings of the web browser mixing of http and https connections can cause issues.'
              | transloco
          }}
        </p>
        <vtx-field errorField="url" [for]="'url_' + widgetInput().id" [label]="'URL' | transloco">
          <input
            vtxText
            class="form-control"
            placeholder="https://www.example.org"
            [id]="'url_' + widgetInput().id"
            [formField]="website.fields.url"
          />
        </vtx-field>
      </ng-template>
    </vtx-widget-faces>
  `,
  styles: 'vtx-iframe { display: block; block-size: 100% }',
})
export class WebsiteWidgetComponent extends BaseWidgetComponent {
  protected readonly website = new WidgetState(this, {
    settings: inject(WebsiteWidgetService),
    refresh: never,
    loadsInside: true,
  });
  protected readonly isWebPage = isWebPage;
  protected readonly refusal = marker('Only addresses that begin with http:// or https:// are shown.');
}
