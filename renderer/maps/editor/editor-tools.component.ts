import { Component, inject, input, model, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { type ElementKind, kindOf } from '../elements/element-kinds';
import { type Mapeditor, MapItemTypes } from '../maps.records';
import { gridSizes } from './geometry';
import { MapEditor } from './map-editor';

const groups = [
  [MapItemTypes.ITEM, MapItemTypes.LINE, MapItemTypes.SUMMARYITEM, MapItemTypes.GADGET],
  [MapItemTypes.TEXT, MapItemTypes.ICON],
].map((types) => types.map((type) => kindOf(type)!));

/** The bar above the canvas: what can be placed, the layers, and the lines that help to draw. */
@Component({
  selector: 'vtx-editor-tools',
  imports: [TranslocoPipe],
  templateUrl: './editor-tools.component.html',
  styleUrl: './editor-tools.component.scss',
})
export class EditorToolsComponent {
  /** The kind that the next click on the canvas places. */
  readonly action = input<MapItemTypes>();
  readonly backgroundEditEnabled = model(false);
  readonly add = output<ElementKind>();
  readonly openBackground = output<void>();
  protected readonly editor = inject(MapEditor);
  protected readonly groups = groups;
  protected readonly sizes = gridSizes;

  /** Grid and help lines keep one size while they are tied to each other. */
  protected change(name: 'grid' | 'helplines', changes: Partial<Mapeditor['grid']>): void {
    const settings = this.editor.settings();
    const changed: Mapeditor = { ...settings, [name]: { ...settings[name], ...changes } };
    const { size } = changed[name];
    this.editor.saveMapeditorSettings(
      settings.synchronizeGridAndHelplinesSize
        ? { ...changed, grid: { ...changed.grid, size }, helplines: { ...changed.helplines, size } }
        : changed,
    );
  }

  protected synchronize(synchronizeGridAndHelplinesSize: boolean): void {
    const { grid, helplines, ...settings } = this.editor.settings();
    this.editor.saveMapeditorSettings({
      ...settings,
      synchronizeGridAndHelplinesSize,
      grid,
      helplines: synchronizeGridAndHelplinesSize ? { ...helplines, size: grid.size } : helplines,
    });
  }

  protected onMaintainBackgroundAspectRatio(maintainBackgroundAspectRatio: boolean): void {
    this.editor.saveMapeditorSettings({ ...this.editor.settings(), maintainBackgroundAspectRatio });
  }
}
