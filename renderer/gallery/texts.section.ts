import { Component, computed, signal } from '@angular/core';
import { BbCodeEditorComponent } from '../shared/bb-code';
import { TrustAsHtmlPipe } from '../shared/markup';
import { bbCodeToMarkup } from '../shared/markup/bb-code';

@Component({
  selector: 'vtx-texts-section',
  imports: [BbCodeEditorComponent, TrustAsHtmlPipe],
  template: `
    <div class="card">
      <div class="card-body row g-3">
        <div class="col-6"><vtx-bb-code-editor [(bbcode)]="text" /></div>
        <div class="col-6"><vtx-bb-code-editor [isDisplayedAsModal]="false" [(bbcode)]="text" /></div>
        <div class="col-12" [innerHTML]="markup() | trustAsHtml"></div>
      </div>
    </div>
  `,
})
export class TextsSection {
  protected readonly text = signal("Call [b]the hotline[/b], then [color='#CC0000']restart[/color] the service.");
  protected readonly markup = computed(() => bbCodeToMarkup(this.text()));
}
