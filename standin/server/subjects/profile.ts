import { randomBytes } from 'node:crypto';
import type { Subject } from '../router';
import { found, idOf, isRecord, recordIn, Refusal, textIn, type Call } from '../rules/call';
import { formatTime } from '../world/clock';
import type { User } from '../world/records';
import { isAdministrator } from './permissions';

interface ApiKey {
  id: number;
  user_id: number;
  apikey: string;
  description: string;
  last_use: string | null;
}

const empty = { _empty: 'This field cannot be left empty' };

function edit(call: Call): object {
  const { user } = call;
  if (call.method === 'GET') return { user, hasRootPrivileges: isAdministrator(user), isLdapUser: false };
  const record = recordIn(call.body, 'User');
  const missing = ['firstname', 'lastname', 'email'].filter((field) => field in record && textIn(record, field) === '');
  if (missing.length > 0) throw new Refusal(400, { error: Object.fromEntries(missing.map((field) => [field, empty])) });
  // rights and id are not the user's own to change
  Object.assign(user, record, { id: user.id, usergroup_id: user.usergroup_id, containers: user.containers });
  return { id: user.id };
}

function changePassword(call: Call): object {
  const record = recordIn(call.body, 'Password');
  if (textIn(record, 'current_password') === '') throw new Refusal(400, { error: { current_password: empty } });
  if (textIn(record, 'password') === '' || record['password'] !== record['confirm_password']) {
    throw new Refusal(400, { error: { confirm_password: { _match: 'The passwords differ' } } });
  }
  return { success: true };
}

/** The signed-in user's own data and API keys. */
export const profile: Subject = {
  answers: () => {
    const keys: ApiKey[] = [];
    let offered = '';
    const keysOf = (user: User): ApiKey[] => keys.filter((key) => key.user_id === user.id);
    const describe = (call: Call): string => {
      const description = textIn(recordIn(call.body, 'Apikey'), 'description').trim();
      if (description === '') throw new Refusal(400, { error: { description: empty } });
      return description;
    };
    return {
      'profile/edit': edit,
      'profile/changePassword': changePassword,
      'profile/deleteImage': ({ user }) => {
        user.image = '';
        return { success: true };
      },
      'profile/updateI18n': ({ user, body }) => {
        user.i18n = textIn(body, 'i18n');
        return { success: true };
      },
      'profile/apikey': (call) => {
        const record = isRecord(call.body['Apikey']) ? call.body['Apikey'] : undefined;
        const id = Number(record?.['id'] ?? idOf(call));
        if (call.method === 'GET' && !id) return { apikeys: keysOf(call.user) };
        const key = found(keysOf(call.user).find((candidate) => candidate.id === id));
        if (call.method === 'GET') return { apikey: key };
        key.description = describe(call);
        return { message: 'Saved' };
      },
      'profile/create_apikey': (call) => {
        if (call.method === 'GET') {
          offered = randomBytes(32).toString('hex');
          return { apikey: offered, last_use: formatTime(call.world.clock.now(), call.user.timezone) };
        }
        const id = Math.max(0, ...keys.map((key) => key.id)) + 1;
        keys.push({ id, user_id: call.user.id, apikey: offered, description: describe(call), last_use: null });
        return { id, message: 'Saved' };
      },
      'profile/delete_apikey': (call) => {
        const key = found(keysOf(call.user).find((candidate) => candidate.id === idOf(call)));
        keys.splice(keys.indexOf(key), 1);
        return { message: 'Deleted' };
      },
    };
  },
};
