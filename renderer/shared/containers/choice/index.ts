export * from './container-choice';
export * from './container-choice.component';
export * from './split-containers';
