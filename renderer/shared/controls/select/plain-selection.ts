import { SELECTION_MODEL_FACTORY, SelectionModel, NgOption } from '@ng-select/ng-select';

/** Keeps the order of choosing and treats a group as a heading only: the kit's own model reorders and drops entries. */
class PlainSelection implements SelectionModel {
  value: NgOption[] = [];

  select(item: NgOption): void {
    if (item.children) return;
    item.selected = true;
    this.value = [...this.value, item];
  }

  unselect(item: NgOption): void {
    item.selected = false;
    this.value = this.value.filter((selected) => selected !== item);
  }

  clear(keepDisabled: boolean): void {
    this.value = keepDisabled ? this.value.filter((item) => item.disabled) : [];
  }
}

export const plainSelection = {
  provide: SELECTION_MODEL_FACTORY,
  useValue: (): SelectionModel => new PlainSelection(),
};
