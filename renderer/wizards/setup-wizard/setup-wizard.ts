import type { RecordField } from '../../shared/forms';
import type { NetworkbasicWizardService, SetupWizardService } from '../wizards.service';
import type { WizardKind } from '../wizard-kinds';
import type { WizardGet, WizardPost } from '../wizards.records';
import { proposedServices } from './service-entries';

/** A paragraph with what belongs below it. */
export interface HelpPart {
  /** English. */
  text?: string;
  /** What stands for {0} in the text. */
  place?: string;
  link?: string;
  items?: readonly string[];
  /** To be typed on the server as it stands. */
  code?: string;
}

export interface WizardHelp {
  title: string;
  steps: readonly (readonly HelpPart[])[];
}

export interface WizardField extends RecordField {
  /** Unless said otherwise it always shows. */
  shows?: (post: WizardPost) => boolean;
  /** Explains what is chosen. */
  explains?: (post: WizardPost) => string;
}

/** What is special to one wizard; its texts are English. */
export interface SetupWizard extends WizardKind {
  service: SetupWizardService;
  title: string;
  step: string;
  settings: string;
  fields: readonly WizardField[];
  /** Its own members of what is sent, with what they start from. */
  start?: Readonly<Record<string, unknown>>;
  /** Those that the server fills with what it knows. */
  known?: readonly string[];
  services: string;
  /** With this member among the refusals, the heading of the services shows it. */
  titleErrorField?: string;
  help?: WizardHelp;
  /** Looks on the device for its interfaces. */
  discovery?: NetworkbasicWizardService;
}

/** What the wizard starts from. A member that the server doesn't know has no value, and isn't sent unless it is typed. */
export const postOf = ({ start = {}, known = [] }: SetupWizard, hostId: number, answer: WizardGet): WizardPost => ({
  ...start,
  ...Object.fromEntries(known.map((field) => [field, answer[field]])),
  host_id: hostId,
  services: proposedServices(hostId, answer),
});

export const shownFields = (fields: readonly WizardField[], post: WizardPost): RecordField[] =>
  fields
    .filter(({ shows }) => shows?.(post) ?? true)
    .map((field) => (field.explains ? { ...field, help: [field.explains(post)] } : field));
