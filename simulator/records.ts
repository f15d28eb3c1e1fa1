import type { Asking } from './asking';
import type { Home } from './home/home';
import { newId } from './ids';
import { own } from './own';
import { Refusal } from './refusal';

interface Kept {
  _id: string;
}

const lists: ((home: Home) => unknown)[] = [];

/** Makes all lists of a home. Later, what they name may be called otherwise. */
export const startRecords = (home: Home) => lists.forEach((listOf) => listOf(home));

/** Records of one kind, a list for each home. `name` is what the refusals call one of them. */
export function recordsOf<T extends Kept>(name: string, start: (home: Home) => T[] = () => []) {
  const listOf = own(start);
  lists.push(listOf);

  /** One record among those of the asker's homes, with its list. */
  const find = (asking: Asking, id: string) => {
    for (const home of asking.world.homesOf(asking.user.id)) {
      const all = listOf(home);
      const one = all.find(({ _id }) => _id === id);
      if (one) return { one, all, home };
    }
    throw new Refusal(404, `${name} not found`);
  };

  return {
    of: listOf,
    in: (asking: Asking, home: string) => listOf(asking.home(home)),
    find,
    add(asking: Asking, home: string, fields: Omit<T, '_id'>): T {
      const record = { ...fields, _id: newId() } as T;
      listOf(asking.home(home)).push(record);
      return record;
    },
    /** Takes over the fields that were sent. */
    edit(asking: Asking, id: string, fields: object = asking.body): T {
      return Object.assign(find(asking, id).one, fields, { _id: id });
    },
    remove(asking: Asking, id: string) {
      const { one, all } = find(asking, id);
      all.splice(all.indexOf(one), 1);
    },
  };
}
