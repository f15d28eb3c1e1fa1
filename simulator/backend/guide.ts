import type { Answers, Asking } from '../asking';
import { codesets, PROVIDERS } from '../home/infrared';
import type { Account } from '../home/world';
import { idOf, newId } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';
import { takeAnswer } from './notifications';

const HOUR = 3_600_000;

const channel = (no: number, channelname: string, type: string, language: string) => ({
  id: `ch${no}`,
  channelname,
  source1_channel_id: `ch${no}`,
  source2_channel_id: [`s2-${no}`],
  type,
  language,
});

const KNOWN = [
  channel(101, 'Morning News', 'News', 'English'),
  channel(115, 'Star Cinema', 'Movie', 'Hindi'),
  channel(120, 'Telugu Talkies', 'Movie', 'Telugu'),
  channel(204, 'Match Point', 'Sports', 'English'),
  channel(310, 'Little Ones', 'Kids', 'English'),
  channel(402, 'Raga', 'Music', 'Tamil'),
];

const TITLES: Record<string, string[]> = {
  News: ['Headlines', 'World Report', 'The Debate'],
  Movie: ['The Lighthouse Keeper', 'Monsoon Letters', 'Two Tickets to Goa'],
  Sports: ['Cricket Live', 'Football Weekly', 'Court Side'],
  Kids: ['Captain Kite', 'The Mango Gang', 'Story Hour'],
  Music: ['Morning Ragas', 'Unplugged', 'Top Twenty'],
};

/** A provider has some 600 channels. Of most of them the guide knows only what is on now. */
const CHANNELS = [
  ...KNOWN,
  ...Array.from({ length: 600 }, (_, at) => {
    const type = Object.keys(TITLES)[at % 5];
    const language = ['English', 'Hindi', 'Telugu', 'Tamil'][Math.floor(at / 5) % 4];
    return channel(500 + at, `${language} ${type} ${Math.floor(at / 20) + 1}`, type, language);
  }),
];

/** A picture that tells the programmes apart. */
function poster(name: string) {
  const hue = [...name].reduce((sum, letter) => sum + letter.charCodeAt(0) * 7, 0) % 360;
  const drawing =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 154 231" preserveAspectRatio="xMidYMid slice">` +
    `<rect width="154" height="231" fill="hsl(${hue} 45% 28%)"/>` +
    `<circle cx="105" cy="85" r="38" fill="hsl(${(hue + 40) % 360} 70% 62%)"/>` +
    `<path d="M0 165 45 115 85 155 120 125 154 160V231H0z" fill="hsl(${hue} 50% 16%)"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`;
}

/** The programme that fills two hours of a channel: always the same one at the same time. */
function slot({ id, channelname, type, language }: (typeof CHANNELS)[number], at: number) {
  const starttime = Math.floor(at / (2 * HOUR)) * 2 * HOUR;
  const name = TITLES[type][(starttime / (2 * HOUR)) % TITLES[type].length];
  const programid = idOf('programme', name);
  return {
    _id: idOf('slot', id, String(starttime)),
    id: `${id}-${starttime}`,
    channelid: id,
    channelname,
    starttime,
    endtime: starttime + 2 * HOUR,
    programid,
    program: {
      name,
      mainprogramname: name,
      mainprogramid: programid,
      type,
      language,
      genre: type,
      posterw154: poster(name),
      releaseyear: 2019,
      mainrating: 700,
      summary: `${name} is on ${channelname}: good company for two hours.`,
      cast: [
        { role: 'Director', realname: 'Leela Nair' },
        { role: 'cast', realname: 'Arjun Rao' },
        { role: 'cast', realname: 'Meera Das' },
      ],
      sources: [{ type: 'full', source: `hotstar.com:${programid}` }],
    },
  };
}

type Slot = ReturnType<typeof slot>;

const week = () =>
  CHANNELS.flatMap((each) => {
    const length = KNOWN.includes(each) ? 84 : 1;
    return Array.from({ length }, (_, at) => slot(each, Date.now() + at * 2 * HOUR));
  });

function programmes(asking: Asking): Slot[] {
  const { upid, programid, channelid, queryType, languages, programTypes } = asking.query;
  if (upid) return week().filter(({ _id }) => _id === upid);
  if (programid) return week().filter((each) => each.programid === programid);
  if (channelid) return asking.page(week().filter((each) => each.channelid === channelid));
  const wanted = (list: string | undefined, value: string) => !list || list.split(',').includes(value);
  const fits = week().filter(
    ({ program }) => wanted(languages, program.language) && wanted(programTypes, program.type),
  );
  const isNow = ({ starttime }: Slot) => starttime <= Date.now();
  return asking.page(fits.filter((each) => (queryType === 'later' ? !isNow(each) : isNow(each))));
}

/** The reminder of what plays now on a channel, as the app sets one for the set-top box of the Living Room. */
export function reminder() {
  const now = slot(CHANNELS[3], Date.now());
  const channelno = now.channelid.replace('ch', '');
  const codeset = codesets.find(({ appliance }) => appliance === 'Set Top Box') as unknown as Record<
    'protocol' | 'len' | 'proto_name' | 'wave_gap' | 'mask' | 'type',
    string
  > & { keys: Record<string, string>[] };
  const { keys, type: stb_type, protocol, len, proto_name, wave_gap, mask } = codeset;
  const blaster = '5ccf7f000003';
  const ir_appliance_id = idOf('ir', idOf('home', 'Green Villa'), 'Set Top Box');
  return {
    upid: now._id,
    channelname: now.channelname,
    channelprogramid: now.id,
    programname: now.program.name,
    starttime: now.starttime,
    programid: now.programid,
    paired_ud: idOf('registration', blaster),
    device_id: blaster,
    qd_id: blaster,
    ir_appliance_id,
    ir_app: ir_appliance_id,
    ir_appliance_name: 'Set Top Box',
    codes: [...channelno].map((digit) => keys[0][digit]).join(','),
    ...{ protocol, len, proto_name, wave_gap, mask, stb_type, channelno },
  };
}

interface Offer {
  _id: string;
  provider_id?: string;
  channels?: Record<string, string>;
}

/** Those of the Green Villa begin with a few favourites. */
const FANS = ['owner@example.com', 'member@example.com'];

/** What a user marked: channels and programmes, reminders by programme, recordings by programme. */
const marks = own(({ profile }: Account) => ({
  channels: (FANS.includes(profile.email ?? '') ? { ch101: 1, ch204: 1 } : {}) as Record<string, 1>,
  programmes: new Set<string>(),
  reminders: new Map<string, Record<string, unknown>>(),
  recordings: new Map<string, string>(),
  ratings: new Map<string, object>(),
  /** Channel numbers that the user offered. */
  offers: [{ _id: idOf('offer'), provider_id: 'sky-hd', channels: { ch310: '7' } }] as Offer[],
}));

const provider = (asking: Asking) => {
  const one = PROVIDERS.find(({ id }) => id === asking.text('provider_id'));
  if (!one) throw new Refusal(404, 'Provider not found');
  return one;
};

/** The TV guide. */
export default {
  'GET epg/channelMeta': () => ({
    channelLangs: { languages: [...new Set(CHANNELS.map(({ language }) => language))] },
    channelTypes: { types: [...new Set(CHANNELS.map(({ type }) => type))] },
    channelGroups: [],
    channelVersion: 1,
    version: 1,
    channels: CHANNELS,
  }),
  'GET epg/channelMeta_latest_version': () => ({ channel_meta_version: 1 }),
  'GET epg/provider_channel_map': (asking) => {
    provider(asking);
    const numbers = CHANNELS.map(({ id, source2_channel_id: [name] }) => [name, id.replace('ch', '')]);
    return { data_channels_map: Object.fromEntries(numbers), channel_map_version: 1 };
  },
  'GET epg/provider_channel_map_latest_version': (asking) => {
    provider(asking);
    return { channel_map_version: 1 };
  },
  'GET epg/searchProviders': (asking) => {
    const text = (asking.query['searchString'] ?? '').toLowerCase();
    return asking.page(PROVIDERS.filter(({ name }) => name.toLowerCase().includes(text)));
  },
  'GET epg/major_providers': () => PROVIDERS,
  'GET epg/get_country': () => ['India'],
  'GET epg/get_city': (asking) => (asking.text('country') === 'India' ? ['Hyderabad', 'Kochi'] : []),

  'GET epg/programs': programmes,
  'GET epg/searchProgrammes': (asking) => {
    const text = asking.text('searchString').toLowerCase();
    return week()
      .filter(({ program }) => program.name.toLowerCase().includes(text))
      .filter((each, at, all) => all.findIndex(({ programid }) => programid === each.programid) === at)
      .slice(0, 20)
      .map((doc) => ({ doc }));
  },
  'GET epg/searchChannel': (asking) => {
    const text = asking.text('searchString').toLowerCase();
    return CHANNELS.filter(({ channelname }) => channelname.toLowerCase().includes(text));
  },
  'GET epg/programs_playing_favch': ({ user }) =>
    CHANNELS.filter(({ id }) => marks(user).channels[id]).map((each) => slot(each, Date.now())),

  'GET users/fav_channels': ({ user }) => ({ fav_channels: marks(user).channels }),
  'POST users/fav_channels': (asking) => {
    const { channels } = marks(asking.user);
    const id = asking.text('channel_id');
    if (asking.text('action') === 'add') channels[id] = 1;
    else delete channels[id];
    return { fav_channels: channels };
  },
  'GET epg/program_fav': (asking) => {
    const ids = [...marks(asking.user).programmes];
    if (asking.text('type') === 'basic') return ids;
    return ids.flatMap((id) => {
      const one = week().find(({ programid }) => programid === id);
      return one ? { doc: { ...one, fav_program_id: id } } : [];
    });
  },
  'POST epg/program_fav': (asking) => {
    const { programmes } = marks(asking.user);
    const id = String(asking.value<Slot>('program')?.programid ?? asking.text('programid'));
    if (asking.text('action') === 'add') programmes.add(id);
    else programmes.delete(id);
    return { status: 1 };
  },
  'GET epg/my_reminders': (asking) => {
    const appliance = asking.text('ir_appliance_id');
    return [...marks(asking.user).reminders.values()]
      .filter((each) => each['ir_appliance_id'] === appliance)
      .map(({ _id, upid }) => ({ _id, upid: week().find((slot) => slot._id === upid) }));
  },
  'POST epg/reminder': (asking) => {
    const { reminders } = marks(asking.user);
    const id = asking.text('programid');
    const isNew = asking.text('action') === 'add';
    if (isNew) reminders.set(id, { _id: newId(), ...asking.body });
    else reminders.delete(id);
    takeAnswer(asking);
    return { status: 1, message: isNew ? 'Reminder added' : 'Reminder removed' };
  },
  'POST epg/watch_now': (asking) => {
    asking.reach(asking.text('device'));
    takeAnswer(asking);
    return { status: 1 };
  },
  'GET epg/record_enabled': (asking) => {
    const record_id = marks(asking.user).recordings.get(asking.text('program_id'));
    return { exists: record_id ? 1 : 0, record_id };
  },
  'POST epg/record': (asking) => {
    const record_id = newId();
    marks(asking.user).recordings.set(asking.text('program_id'), record_id);
    return { record_id };
  },
  'POST epg/record_cancel': (asking) => void marks(asking.user).recordings.delete(asking.text('program_id')),
  'GET epg/user_rating': (asking) => marks(asking.user).ratings.get(asking.text('programid')) ?? {},
  'POST epg/user_rating': (asking) => {
    marks(asking.user).ratings.set(asking.text('programid'), asking.body);
    return { status: 1 };
  },
  'GET _channel_sub': ({ user }) => marks(user).offers,
  'POST _channel_sub/create': ({ user, body }) => {
    const offer = { ...body, _id: newId() };
    marks(user).offers.push(offer);
    return offer;
  },
  'POST _channel_sub/edit': (asking) => {
    const offer = marks(asking.user).offers.find(({ _id }) => _id === asking.text('_id'));
    if (!offer) throw new Refusal(404, 'There is no such offer');
    return Object.assign(offer, asking.body);
  },
  'POST requestchannel/new': (asking) => void asking.text('channel_no'),
  'POST analytics/epg': () => ({ status: 1 }),
} satisfies Answers;
