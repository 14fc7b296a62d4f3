/** The server's kinds of objects, one bit each: `objecttype_id` of change logs, custom variables and downtimes. */
export enum ObjectTypesEnum {
  TENANT = 1 << 0,
  USER = 1 << 1,
  NODE = 1 << 2,
  LOCATION = 1 << 3,
  DEVICEGROUP = 1 << 4,
  CONTACT = 1 << 5,
  CONTACTGROUP = 1 << 6,
  TIMEPERIOD = 1 << 7,
  HOST = 1 << 8,
  HOSTTEMPLATE = 1 << 9,
  HOSTGROUP = 1 << 10,
  SERVICE = 1 << 11,
  SERVICETEMPLATE = 1 << 12,
  SERVICEGROUP = 1 << 13,
  COMMAND = 1 << 14,
  SATELLITE = 1 << 15,
  SERVICETEMPLATEGROUP = 1 << 16,
  HOSTESCALATION = 1 << 17,
  SERVICEESCALATION = 1 << 18,
  HOSTDEPENDENCY = 1 << 19,
  SERVICEDEPENDENCY = 1 << 20,
  EXPORT = 1 << 21,
}

/** `containertype_id` of a container. */
export enum ContainerTypesEnum {
  CT_GLOBAL = 1,
  CT_TENANT,
  CT_LOCATION,
  CT_DEVICEGROUP,
  CT_NODE,
  CT_CONTACTGROUP,
  CT_HOSTGROUP,
  CT_SERVICEGROUP,
  CT_SERVICETEMPLATEGROUP,
  CT_RESOURCEGROUP,
}
