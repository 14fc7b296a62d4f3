/** What a CMDB writes into one attribute: a text, or anything nested. */
export type CmdbValue = unknown;

/** The states of a contract. */
export enum IdoitStatus {
  ACTIVE = 'active',
  ARCHIVED = 'archived',
  DELETED = 'deleted',
}

/** A contract that covers a machine in i-doit. */
export interface IdoitContract {
  connected_contract_id: number | string;
  details: {
    contract?: {
      status?: string | number;
      image?: string | null;
      title?: string;
      type_title?: string;
      cmdb_status_title?: string;
    } | null;
    contract_details?: {
      start_date?: string | null;
      end_date?: string | null;
      product?: string;
      reaction_rate?: string;
      costs?: string;
      payment_period?: string;
      cost_calculation?: string;
    } | null;
    contact?: { contact?: string; website?: string } | null;
  };
}

export interface AdditionalHostInformation {
  response: {
    /** Whether the server has reached the CMDB. */
    status: boolean;
    /** As in an external system: "idoit" or "itop". */
    system_type?: string;
    /** The object's page in the CMDB. */
    externalLink?: string | null;
    /** The class isn't one of iTop's own, but one that the external system maps. */
    isCustomClass?: boolean;
    /** The attributes of the host's object, by their names. */
    general_information?: Readonly<Record<string, CmdbValue>>;
    /** From i-doit, which can also send the attributes and contracts of an object beside these members. */
    image?: string | null;
    contracts?: readonly IdoitContract[];
  };
}
