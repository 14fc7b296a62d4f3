export * from './used-by-page.component';
export * from './using-objects';
