export * from './bb-code-editor.component';
export * from './dropdown-colorpicker.component';
