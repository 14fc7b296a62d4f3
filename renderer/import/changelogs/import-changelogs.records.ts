/** The import module's kinds of objects and runs, above those of the configuration. */
export enum ImportObjectTypesEnum {
  HOSTDEFAULT = 2 ** 22,
  IMPORTER = 2 ** 23,
  IMPORTEDHOST = 2 ** 24,
  EXTERNALSYSTEM = 2 ** 25,
  EXTERNALMONITORING = 2 ** 26,
  STARTIMPORTDATA = 2 ** 27,
  SYNCHRONIZEWITHMONITORING = 2 ** 28,
  IMPORTEDHOSTGROUP = 2 ** 30,
}
