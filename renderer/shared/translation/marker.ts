/** Marks a text that is held as data and translated where it is shown, so that the script for missing texts finds it. */
export const marker = <Text extends string>(text: Text): Text => text;
