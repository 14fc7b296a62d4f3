/** By when the status of resources is due. */
export interface ResourceDeadline {
  key: string;
  exceeded: boolean;
  timerangeArrives?: boolean;
}

export interface MyResourcesAnswer {
  resources: {
    /** By the number of the status. */
    status_overview: readonly number[];
    deadlines: readonly ResourceDeadline[];
  };
}

export interface CronjobStatusAnswer {
  cronjobStatus: { total: number; pending: number; success: number; failed: number };
  deadlines: readonly ResourceDeadline[];
}
