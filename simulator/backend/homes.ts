import type { HomeRecord } from '../../src/app/model/home';
import type { Answers, Asking } from '../asking';
import type { Home } from '../home/home';
import type { World } from '../home/world';
import { idOf, newId } from '../ids';
import { own } from '../own';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';
import { notify, takeAnswer } from './notifications';

interface JoinRequest {
  _id: string;
  home: Home;
  user: string;
}

interface Router {
  _id: string;
  ssid?: string;
  password?: string;
}

/** The Wi-Fi that the home's devices can join. */
const routers = recordsOf<Router>('Router', ({ id, name }) => [{ _id: idOf('router', id), ssid: name }]);

const joinRequests = own((_: World): JoinRequest[] => []);

const userRecord = ({ world }: Asking, id: string) => {
  const { profile } = world.account(id)!;
  return { _id: id, name: profile.name, email: profile.email, phone: profile.phone };
};

const withMembers = (asking: Asking, home: Home): HomeRecord => ({
  ...home.record(),
  isDefault: asking.user.profile.default_home === home.id,
  prim_user: userRecord(asking, home.members[0]),
  other_users: home.members.slice(1).map((id) => userRecord(asking, id)),
  wifi_details: routers.of(home).map(({ _id, ssid }) => ({ _id, ssid })),
});

/** Homes and who belongs to them. */
export default {
  'GET homes/myhomes': (asking) => {
    const { world, user, query } = asking;
    if (query['id']) {
      const home = asking.home(query['id']);
      return { ...withMembers(asking, home), mqttPassword: home.mqttPassword };
    }
    const homes = world.homesOf(user.id);
    return query['only_ids'] ? homes.map(({ id }) => id) : homes.map((home) => withMembers(asking, home));
  },
  'POST homes/new': (asking) => {
    const { world, user, body } = asking;
    const home = world.addHome({ name: asking.text('display_name'), members: [user.id] }, newId());
    move(home, body);
    if (body['is_default'] || !user.profile.default_home) user.profile.default_home = home.id;
    return { home: withMembers(asking, home) };
  },
  'POST homes/myhomes': (asking) => {
    const { display_name } = asking.body;
    const home = asking.ownHome(asking.text('home'));
    if (display_name) home.name = String(display_name);
    move(home, asking.body);
    return withMembers(asking, home);
  },
  'POST homes/myhomes/delete': (asking) => {
    const { world } = asking;
    const home = asking.ownHome(asking.text('home'), 'You are not the Prime User to delete the home');
    forget(world, home, home.members);
    world.homes.splice(world.homes.indexOf(home), 1);
  },
  /** A home gets a router, a router gets other values, and one that gets none goes. */
  'POST homes/wifi': (asking) => {
    const { home, id, ...router } = asking.body;
    if (!id) return routers.add(asking, asking.text('home'), { ...router, ssid: asking.text('ssid') });
    if (Object.keys(router).length) return routers.edit(asking, String(id), router);
    return routers.remove(asking, String(id));
  },
  'POST homes/check_existing': (asking) => {
    const name = asking.text('name').trim().toLowerCase();
    const taken = asking.world.homesOf(asking.user.id).some((home) => home.name.toLowerCase() === name);
    return { availaible: taken ? 0 : 1 };
  },
  'GET homes/quit_home': (asking) => {
    const { world, user } = asking;
    const home = asking.home(asking.text('home_id'));
    if (home.members[0] === user.id)
      throw new Refusal(400, 'Please make another member the Prime User first');
    forget(world, home, [user.id]);
  },
  'POST homes/change_prim_user': (asking) => {
    const home = asking.ownHome(asking.text('home_id'));
    const next = asking.world.accountOf(asking.text('new_user'));
    if (!next || !home.members.includes(next.id))
      throw new Refusal(404, 'The user is not a member of this home');
    home.members = [next.id, ...home.members.filter((member) => member !== next.id)];
  },
  'POST homes/trigger_away_mode': (asking) => {
    const home = asking.home(asking.text('home_id'));
    home.isAway = [true, 1, '1', 'true'].includes(asking.value('mode') as string);
    return { away_mode: home.isAway };
  },

  'GET homes/search_home_for_join': (asking) => {
    const { world, user } = asking;
    const owner = world.accountOf(asking.text('searchstr'));
    if (!owner) throw new Refusal(404, 'No home found');
    const homes = world.homes.filter(({ members }) => members[0] === owner.id);
    return {
      home_data: homes.map((home) => withMembers(asking, home)),
      own_or_joined_home: world.homesOf(user.id).map(({ id }) => ({ _id: id })),
      joine_request_data: joinRequests(world)
        .filter((request) => request.user === user.id)
        .map(({ _id, home }) => ({ _id, home: home.id })),
    };
  },
  'POST homes/request_join': (asking) => {
    const { world, user } = asking;
    const home = world.home(asking.text('home'));
    if (!home) throw new Refusal(404, 'Home not found');
    const requests = joinRequests(world);
    if (
      home.members.includes(user.id) ||
      requests.some((each) => each.home === home && each.user === user.id)
    )
      throw new Refusal(409, 'You have already asked to join this home');
    const _id = newId();
    requests.push({ _id, home, user: user.id });
    const message = `${user.profile.name} wants to join ${home.name}`;
    notify(world, home.members[0], 'JOIN_HOME_REQUEST', 'Homes', 'Join request', message, {
      join_home_request: _id,
    });
  },
  'GET homes/my_home_join_requests': (asking) =>
    joinRequests(asking.world)
      .filter(({ home }) => home.members[0] === asking.user.id)
      .map(({ _id, home, user }) => ({
        _id,
        home: { _id: home.id, display_name: home.name },
        user: userRecord(asking, user),
        status: 'pending',
      })),
  'POST homes/my_home_join_requests': (asking) => {
    const requests = joinRequests(asking.world);
    const request = requests.find(({ _id }) => _id === asking.text('req_id'));
    if (!request) throw new Refusal(404, 'The request is gone');
    const home = asking.ownHome(request.home.id);
    if (asking.text('status') === 'confirm') admit(asking.world, home, request.user);
    requests.splice(requests.indexOf(request), 1);
    takeAnswer(asking);
  },
  'POST homes/add_user_to_home': (asking) => {
    const home = asking.ownHome(asking.text('home'));
    const account = asking.world.accountOf(asking.text('user'));
    if (!account) throw new Refusal(404, 'User not found');
    if (home.members.includes(account.id))
      throw new Refusal(409, 'The user is already a member of this home');
    admit(asking.world, home, account.id);
    return { user_data: userRecord(asking, account.id) };
  },
  'POST homes/remove_user': (asking) => {
    const home = asking.ownHome(asking.text('home'));
    const member = asking.text('user');
    if (!home.members.includes(member)) throw new Refusal(404, 'The user is not a member of this home');
    if (member === home.members[0]) throw new Refusal(400, 'The Prime User can not be removed');
    forget(asking.world, home, [member]);
  },
} satisfies Answers;

/** The app gives places as texts. What it doesn't give stays. */
function move(home: Home, { lati, longi }: Record<string, unknown>) {
  if (lati && longi) home.place = { lati: Number(lati), longi: Number(longi) };
}

function admit(world: World, home: Home, user: string) {
  home.members.push(user);
  world.account(user)!.profile.default_home ??= home.id;
}

function forget(world: World, home: Home, users: string[]) {
  home.members = home.members.filter((member) => !users.includes(member));
  for (const user of users) {
    const { profile } = world.account(user)!;
    if (profile.default_home === home.id) profile.default_home = world.homesOf(user)[0]?.id;
  }
}
