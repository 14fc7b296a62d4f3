/*
 * Builds the status record that screens show for a host or service, and offers the raw values and
 * counts that lists need. statusOf reads the state from the object's watch, the output from the
 * measuring functions and the acknowledgement and downtime from the maintenance book, all for one
 * moment, then formats them for the user's time zone. Objects that are disabled or not yet
 * exported get a fixed record instead.
 */
import { checks, type Check } from './checks';
import { duration, formatTime } from './clock';
import { hostOutput, perfdataText, serviceOutput } from './measure';
import type { Host, Service, User } from './records';
import type { World } from './world';

/**
 * The position is the state number, so 1 means down for a host but warning for a service.
 */
const hostStates = ['up', 'down', 'unreachable'];
const serviceStates = ['ok', 'warning', 'critical', 'unknown'];
const colours = { up: 'success', ok: 'success', warning: 'warning', down: 'danger', critical: 'danger' } as const;

/**
 * Only services have a host_id, which tells the two kinds apart. A number outside the list gives
 * "unknown".
 */
export const stateName = (object: Host | Service, state: number): string =>
  ('host_id' in object ? serviceStates : hostStates)[state] ?? 'unknown';

/**
 * Names without a colour of their own, such as "unreachable" and "unknown", become "secondary".
 */
export const colourOf = (name: string): string => colours[name as keyof typeof colours] ?? 'secondary';

/**
 * One pass over the text, so the ampersands of the inserted entities aren't escaped again: "<"
 * becomes "&lt;" and not "&amp;lt;".
 */
export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"]/g, (sign) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' })[sign] ?? sign);

/**
 * Escaping comes first; the other way round, the line breaks would be escaped too and show as
 * text.
 */
const toHtml = (text: string): string => escapeHtml(text).replaceAll('\n', '<br />');

/**
 * The same object is handed out for each such host or service, so callers must not change it.
 */
const notMonitored = {
  currentState: null,
  isInMonitoring: false,
  humanState: 'not monitored',
  cssClass: 'not-monitored',
  textClass: 'text-primary',
  isHardstate: true,
  isFlapping: false,
  problemHasBeenAcknowledged: false,
  scheduledDowntimeDepth: 0,
};

export const isMonitored = (object: Host | Service): boolean => object.monitored && !object.disabled;

/**
 * `Hoststatus` and `Servicestatus` records. Screens read some fields in the core's spelling and some in the
 * server's own, so both are there. Times are texts in the user's zone.
 */
export function statusOf(world: World, object: Host | Service, user: User) {
  // This record lacks the times, outputs and check settings of the full one, so readers must
  // expect them to be missing.
  if (!isMonitored(object)) return notMonitored;
  // Read once and passed on, so that state, output and durations agree even if the clock moves on
  // meanwhile.
  const now = world.clock.now();
  const watch = world.watch(object);
  const settings = world.settings(object);
  const change = watch.current(now);
  const since = watch.since(now);
  const name = stateName(object, change.state);
  const isService = 'host_id' in object;
  const output = isService ? serviceOutput(world, object, now) : hostOutput(world, object, now);
  const check: Check | undefined = isService ? checks[world.checkOf(object)] : undefined;
  // The change's own long text comes before the check's usual one; hosts have no check and end
  // with an empty text.
  const longOutput = change.longOutput ?? check?.long ?? '';
  const acknowledgement = world.maintenance.acknowledgement(object, now);
  const isActive = Boolean(settings.active_checks_enabled);
  const time = (seconds: number): string => formatTime(seconds, user.timezone);
  const lastCheck = watch.lastCheck(now);
  const nextCheck = watch.nextCheck(now);
  // The acknowledgement type is 0 for none, 1 for a normal and 2 for a sticky one. Without active
  // checks there is no next check, hence "n/a". The latency is made up from the id: 25 leaves 8
  // when divided by 17, which gives 0.8.
  return {
    currentState: change.state,
    isInMonitoring: true,
    humanState: name,
    cssClass: `bg-${name}`,
    textClass: `text-${colourOf(name)}`,
    isHardstate: change.hard,
    state_type: Number(change.hard),
    isFlapping: watch.isFlapping(now),
    flap_detection_enabled: watch.flapDetection,
    flapDetectionEnabled: watch.flapDetection,
    notifications_enabled: watch.notifications,
    active_checks_enabled: isActive,
    activeChecksEnabled: isActive,
    current_check_attempt: change.attempt,
    max_check_attempts: settings.max_check_attempts,
    problemHasBeenAcknowledged: acknowledgement !== undefined,
    acknowledgement_type: acknowledgement ? (acknowledgement.sticky ? 2 : 1) : 0,
    scheduledDowntimeDepth: world.maintenance.runningDowntime(object, now) ? 1 : 0,
    last_state_change: time(since),
    last_state_change_user: time(since),
    last_state_change_in_words: duration(now - since),
    lastHardStateChange: time(since),
    lastCheck: time(lastCheck),
    lastCheckUser: time(lastCheck),
    lastCheckInWords: duration(now - lastCheck),
    nextCheck: isActive ? time(nextCheck) : 'n/a',
    nextCheckUser: isActive ? time(nextCheck) : 'n/a',
    nextCheckInWords: isActive ? duration(nextCheck - now) : 'n/a',
    latency: Number(((object.id % 17) / 10).toFixed(2)),
    output,
    outputHtml: toHtml(output),
    long_output: longOutput,
    longOutputHtml: toHtml(longOutput),
    perfdata: isService ? perfdataText(world, object, now) : '',
  };
}

/** Values by which lists filter and sort states; shown texts would sort wrongly. */
export const statusFields = {
  // The pair serves both uses: the number for sorting and comparing, the name for filters that ask
  // by name.
  current_state: (world: World, object: Host | Service): unknown => {
    const state = world.watch(object).current(world.clock.now()).state;
    return [state, stateName(object, state)];
  },
  // The times stay plain seconds here, because formatted dates would be ordered by their letters.
  last_state_change: (world: World, object: Host | Service): unknown => world.watch(object).since(world.clock.now()),
  last_check: (world: World, object: Host | Service): unknown => world.watch(object).lastCheck(world.clock.now()),
  next_check: (world: World, object: Host | Service): unknown => world.watch(object).nextCheck(world.clock.now()),
  is_hardstate: (world: World, object: Host | Service): unknown => world.watch(object).current(world.clock.now()).hard,
};

/**
 * Counts the objects in each state, with the state number as index. The length sets how many zeros
 * there are at least: three hosts that are up, up and down give 2, 1, 0 for a length of 3.
 */
export function countStates(world: World, objects: (Host | Service)[], length: number): number[] {
  const counts = Array.from({ length }, () => 0);
  const now = world.clock.now();
  for (const object of objects) {
    // Skipped objects appear in no count, so the sum can be lower than the number of objects.
    if (!isMonitored(object)) continue;
    const state = world.watch(object).current(now).state;
    // A state beyond the given length adds its own place instead of turning into NaN.
    counts[state] = (counts[state] ?? 0) + 1;
  }
  return counts;
}
