/*
 * Checks the sentence that an automation's action turns into, and the defaults written into the
 * action on the way. A table pairs an action and the editing flag with the expected text, where
 * brackets replace the markup to keep rows readable. The last test looks at the returned action
 * itself.
 */
import { constructActionString } from './action-sentence';
import type { SentenceAction } from './action-sentence';

describe('constructActionString', () => {
  const room = { room_name: 'Hall' };
  const app = { name: 'Lamp' };
  const delayed = { isDelayedAction: true, delayInSeconds: 15 };
  // Its switch_type makes the sentence take `name`, in lower case: "Drape" becomes "drape". As the
  // app of a scene or a notification it must change nothing, since the action's type is matched
  // first.
  const drape = { name: 'Drape', switch_type: 'curtain' };

  // [ ] stands for the marked word.
  it.each<[SentenceAction, boolean, string]>([
    [{ type: 'switch', room, app, switch_value: 1 }, false, 'Turn [ON] Lamp in Hall'],
    [{ type: 'switch', room, app, switch_value: 1, sw_action: false }, true, 'Turn [OFF] Lamp in Hall'],
    [{ type: 'regulate', app, switch_value: 3 }, false, 'Set speed to [3] on Lamp'],
    [{ type: 'ir', app, ir_action: 'POWER OFF' }, true, '[POWER OFF] Lamp'],
    [{ type: 'ir', room: {}, app, ir_action: 'temp' }, true, 'Set Temperature to [22] on Lamp'],
    [{ type: 'ir', app, ir_action: '' }, true, ''],
    [
      { type: 'curtainAction', room, curtain_action: 'cart_up', curtain: drape },
      true,
      '[ OPEN ] drape in Hall',
    ],
    [{ type: 'curtain', curtain: { name: 'x', device_name: 'Big Drape' } }, false, '[ CLOSE ] big drape'],
    [{ type: 'curtain' }, false, '[ CLOSE ] curtain'],
    [
      { type: 'scene', app: drape, scene: { sceneName: 'Movie' }, ...delayed },
      false,
      'Play the scene [Movie] (delay: 15s)',
    ],
    [
      { type: 'scene', scene: { sceneName: 'Movie' }, isDelayedAction: true },
      false,
      'Play the scene [Movie]',
    ],
    [
      { type: 'notification', app: drape, notification_heading: 'Hi' },
      true,
      'Get a [ Notification ] saying, "Hi"',
    ],
    [
      { type: 'switch', app: { name: '<img src=x> & "co"' } },
      false,
      'Turn [OFF] &#60;img src=x&#62; &#38; &#34;co&#34;',
    ],
  ])('%j', (action, isEditing, expected) => {
    const { action_str, clear } = constructActionString(action, isEditing);
    // With a string as its pattern, replace changes only the first match, so a row can hold one
    // marked word.
    expect(action_str.replace('<span class="txt-orange">', '[').replace('</span>', ']')).toBe(expected);
    // In this table an empty text stands for an action that isn't clear, such as an infrared one
    // without a command.
    expect(clear).toBe(expected !== '');
  });

  it('writes the level and the temperature that it shows into the action, for the editors to send', () => {
    // Without a switch_value the level falls back to 1.
    expect(constructActionString({ type: 'regulate', app }).action).toMatchObject({ sw_level: 1 });
    expect(constructActionString({ type: 'ir', app, ir_action: 'temp' }).action).toMatchObject({
      ir_action_value: 22,
    });
  });
});
