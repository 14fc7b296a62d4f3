/** The module's kinds of objects, above those of the configuration. No bit operators: these numbers need more than 32 bits. */
export enum ScmObjectTypesEnum {
  RESOURCE = 2 ** 31,
  RESOURCEGROUP = 2 ** 32,
}
