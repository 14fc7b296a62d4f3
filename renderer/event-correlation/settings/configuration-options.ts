import { EvcConfigurationOptions, EvcOptionName, EventcorrelationSetting } from '../eventcorrelation-settings.records';

const binaryConfigOptions = Object.entries(EvcConfigurationOptions).filter(
  (entry): entry is [EvcOptionName, EvcConfigurationOptions] => typeof entry[1] === 'number',
);

/** The record with a flag for each switch, which the form edits. */
export type EditedSettings = EventcorrelationSetting & Record<EvcOptionName, boolean>;

export const withSwitches = (settings: EventcorrelationSetting): EditedSettings => ({
  ...settings,
  ...(Object.fromEntries(
    binaryConfigOptions.map(([name, bit]) => [name, (settings.configuration_option & bit) !== 0]),
  ) as Record<EvcOptionName, boolean>),
});

/** Only the known switches count; what else the number held is dropped. */
export const withOptionBits = (settings: EditedSettings): EditedSettings => ({
  ...settings,
  configuration_option: binaryConfigOptions.reduce((sum, [name, bit]) => sum + (settings[name] === true ? bit : 0), 0),
});
