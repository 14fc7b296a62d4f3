import { marker } from '../../translation/marker';

/** What a select says that offers nothing yet, since another choice decides on its options. */
export const lacksContainer = marker('Please select a container.');
export const lacksHost = marker('Please select a host.');
export const lacksService = marker('Please select a service.');
