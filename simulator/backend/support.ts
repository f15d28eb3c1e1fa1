/*
 * Answers requests for help: support tickets with their conversations, a fixed list of questions
 * and answers, and surveys. Tickets belong to an account and are changed in place, so a comment or
 * rating shows up in later requests. Listings leave the messages out; the conversation request
 * fetches them. Of a survey answer just an id is kept, under user and survey, which is enough to
 * tell that the user has answered.
 */
import type { Answers, Asking } from '../asking';
import type { Account, World } from '../home/world';
import { idOf, newId } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';

interface Ticket {
  _id: string;
  ticket_number: number;
  title: string;
  ticket_type: string;
  status: 'pending' | 'in_process' | 'completed';
  createdAt: number;
  ratings?: number;
  messages: { message: string; from: 'customer' | 'qevo'; timestamp: number }[];
  /**
   * Lets a ticket carry further fields from the request body, such as `priority`, next to the
   * typed ones.
   */
  [field: string]: unknown;
}

/**
 * One account starts with two tickets, the others with none. Newer tickets come first, an order
 * that new ones keep. The times are relative to the moment the list is made: the first message is
 * 172,800,000 ms old, the same two days as its ticket, and the reply follows about 47 minutes
 * later.
 */
const tickets = own((user: Account): Ticket[] =>
  user.profile.email === 'owner@example.com'
    ? [
        {
          _id: idOf('ticket', user.id),
          ticket_number: 1042,
          title: 'Device is offline',
          ticket_type: 'hardware',
          priority: '1',
          customer_comments: 'The porch board drops out every evening.',
          status: 'in_process',
          createdAt: Date.now() - 2 * 86_400_000,
          deviceObj: {},
          messages: [
            {
              message: 'The porch board drops out every evening.',
              from: 'customer',
              timestamp: Date.now() - 172_800_000,
            },
            { message: 'We are looking into it.', from: 'qevo', timestamp: Date.now() - 170_000_000 },
          ],
        },
        {
          _id: idOf('ticket', user.id, 'done'),
          ticket_number: 1038,
          title: 'No Remote codeset',
          ticket_type: 'software',
          priority: '1',
          customer_comments: 'There are no codes for our old air conditioner.',
          status: 'completed',
          createdAt: Date.now() - 20 * 86_400_000,
          deviceObj: {},
          messages: [
            { message: 'The codes are there now.', from: 'qevo', timestamp: Date.now() - 18 * 86_400_000 },
          ],
        },
      ]
    : [],
);

/**
 * Searches only the tickets of the one who asks, so the id of another user's ticket is refused
 * like an unknown one.
 */
function ticket(asking: Asking, id: string): Ticket {
  const one = tickets(asking.user).find(({ _id }) => _id === id);
  if (!one) throw new Refusal(404, 'Ticket not found');
  return one;
}

/**
 * Takes the messages out of a copy; the ticket itself keeps them.
 */
const shown = ({ messages: _, ...rest }: Ticket) => rest;

/**
 * Each row is group, question and answer, in that order. The id is derived from the question, so
 * rewording a question changes its id. `{{IR_DOME}}` is sent as it stands.
 */
const FAQ = [
  [
    'Devices',
    'How do I add a device?',
    '<ol><li>Tap <b>+</b> on the Home tab.</li><li>Choose the kind of device.</li></ol>',
  ],
  ['Devices', 'Why is a switch shown as unreachable?', 'Its board has lost the Wi-Fi or its power.'],
  [
    'Homes',
    'How do I share my home?',
    'Open the home in Settings and add the member by e-mail address or phone number.',
  ],
  [
    '{{IR_DOME}}',
    'How do I reset the {{IR_DOME}}?',
    '<p>Hold the key of the {{IR_DOME}} for ten seconds, until its light blinks.</p>',
  ],
  ['Scenes', 'Can a scene switch off everything?', 'Yes: choose each appliance and set it to off.'],
].map(([group, question, answer]) => ({ _id: idOf('faq', question), group, question, answer }));

/**
 * Questions of the kinds multiplechoice, checkbox and dropdown carry `options`; the other kinds
 * have none.
 */
const SURVEYS = [
  {
    _id: idOf('survey', 'app'),
    title: 'How do you like the app?',
    description: 'A few short questions',
    survey_sections: [
      {
        title: 'Your home',
        questions: [
          { title: 'Your name', field_type: 'shortanswer', is_required: true },
          {
            title: 'What do you use most?',
            field_type: 'multiplechoice',
            is_required: true,
            options: [{ option: 'Switches' }, { option: 'Scenes' }, { option: 'Remotes' }],
          },
          { title: 'What do you miss?', field_type: 'longanswer', is_required: false },
        ],
      },
      {
        title: 'A call',
        description: 'May we call you about it?',
        questions: [
          {
            title: 'What about?',
            field_type: 'checkbox',
            options: [{ option: 'New devices' }, { option: 'My ideas' }, { option: 'My troubles' }],
          },
          {
            title: 'In which language?',
            field_type: 'dropdown',
            options: [{ option: 'English' }, { option: 'Hindi' }],
          },
          { title: 'On which day?', field_type: 'date' },
          { title: 'At what time?', field_type: 'time' },
        ],
      },
    ],
  },
];

/** The answers to surveys, by user and survey. */
const answers = own((_: World) => new Map<string, string>());

/** Help: tickets, questions that others asked, and surveys. */
export default {
  'GET opsupport': ({ user }) => tickets(user).map(shown),
  'GET opsupport/ticket': (asking) => {
    // An unknown id gives an empty object here, whereas the conversation and comment requests
    // refuse it through `ticket`.
    const one = tickets(asking.user).find(({ _id }) => _id === asking.text('id'));
    return one ? shown(one) : {};
  },
  'POST opsupport/new': (asking) => {
    const all = tickets(asking.user);
    const { customer_comments } = asking.body;
    // The comment given with a new ticket also opens its conversation. Without one the
    // conversation starts empty.
    const first = {
      message: String(customer_comments ?? ''),
      from: 'customer' as const,
      timestamp: Date.now(),
    };
    // The body is spread first, so that it can't set the id, number, status or messages. The
    // number depends on how many tickets the user already has: 1043 for the first, 1045 for a user
    // with two.
    const one: Ticket = {
      ...asking.body,
      _id: newId(),
      ticket_number: 1043 + all.length,
      title: asking.text('title'),
      ticket_type: asking.text('ticket_type'),
      status: 'pending',
      createdAt: Date.now(),
      messages: first.message ? [first] : [],
    };
    // Added at the front only after the number was worked out, since the number uses the length of
    // the list.
    all.unshift(one);
    return shown(one);
  },
  'GET opsupport/conversation': (asking) =>
    ticket(asking, asking.text('ticket_id')).messages.map((conversation_log) => ({ conversation_log })),
  'POST opsupport/comment': (asking) => {
    const { world, user } = asking;
    // `messages` is the ticket's own array, so both pushes below change the stored ticket.
    const { _id, messages } = ticket(asking, asking.text('ticket_id'));
    messages.push({ message: asking.text('message'), from: 'customer', timestamp: Date.now() });
    // The answer to the request doesn't wait for this reply. The message is stored before the user
    // is told, so a client that reloads the conversation on the event finds it there.
    void world.after(2000).then(() => {
      messages.push({ message: 'Thank you, we will get back to you.', from: 'qevo', timestamp: Date.now() });
      world.tell(user.id, { ev: 'COMMENT_ON_TICKET', ticket_id: _id });
    });
    return { status: 1 };
  },
  'POST opsupport/feedback': (asking) => {
    const no = asking.text('ticket_no');
    // Accepts either the id or the number; the number is turned into text because `no` is text.
    const one = tickets(asking.user).find(({ _id, ticket_number }) =>
      [_id, String(ticket_number)].includes(no),
    );
    if (!one) throw new Refusal(404, 'Ticket not found');
    one.ratings = asking.number('rating');
  },

  'GET faq/get_categories': () => [...new Set(FAQ.map(({ group }) => group))],
  'GET faq/get_range': (asking) => {
    // Without a group all questions count. The group is applied before the cut: offset 2 and limit
    // 2 give the third and fourth of that group, and an offset past the end gives an empty list.
    const group = asking.query['group'];
    const offset = asking.number('offset');
    const all = FAQ.filter((each) => !group || each.group === group);
    return { faq: all.slice(offset, offset + asking.number('limit')) };
  },
  'POST faq/search': (asking) => {
    // Question and answer are searched as one text, ignoring case. Answers are searched with their
    // markup, so the name of a tag matches too.
    const text = asking.text('search_string').toLowerCase();
    const group = asking.value('group');
    return FAQ.filter(
      (each) =>
        (!group || each.group === group) && `${each.question} ${each.answer}`.toLowerCase().includes(text),
    );
  },
  'POST feedback/new': (asking) => void asking.text('user_comment'),

  'GET surveyforms': () => ({ surveys: SURVEYS }),
  'GET surveyanswer/search': (asking) => {
    // The key joins user and survey with a space and must be built the same way as in the request
    // that stores it. An empty object means not answered yet.
    const _id = answers(asking.world).get(`${asking.user.id} ${asking.text('survey_id')}`);
    return _id ? { _id } : {};
  },
  'POST surveyanswer/new': (asking) => {
    const _id = newId();
    // Answering the same survey again replaces the earlier id.
    answers(asking.world).set(`${asking.user.id} ${asking.text('survey_id')}`, _id);
    return { _id };
  },
} satisfies Answers;
