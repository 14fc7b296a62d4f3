/** What one host or service has of its own, in place of the module's settings. */
export interface IncidentSettings {
  id?: number;
  host_uuid?: string;
  service_uuid?: string;
  /** "1" to "3"; nothing where nobody has chosen yet. */
  impact: string | number | null;
  urgency: string | number | null;
  assignment_group: string;
  assigned_to: string;
  business_service: string;
}

export interface ServicenowIncident {
  incident_id: string;
  state: string;
  sys_id: string;
  resolution_code?: string | null;
  resolution_notes?: string | null;
}

export interface IncidentAnswer {
  settings?: {
    ServicenowHostspecificSettings?: IncidentSettings | null;
    ServicenowServicespecificSettings?: IncidentSettings | null;
  };
  incident?: { ServicenowIncident?: ServicenowIncident } | null;
  globalsettings?: { ServicenowSettings?: { domain: string } };
}
