/** One sign for one action, in every list, menu and head. Those of commands stand in `monitoring/commands`. */
export const actionSigns = {
  edit: 'fa-solid fa-gear',
  changelog: 'fa-solid fa-timeline',
  usedBy: 'fa-solid fa-reply-all',
  copy: 'fa-solid fa-copy',
  enable: 'fa-solid fa-plug-circle-check',
  disable: 'fa-solid fa-plug',
  delete: 'fa-solid fa-trash',
  synchronize: 'fa-solid fa-rotate',
} as const;
