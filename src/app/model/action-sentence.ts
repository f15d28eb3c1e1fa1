/** What the sentence reads of an automation's action, as editors and lists hold it. */
export interface SentenceAction {
  type?: string;
  room?: { room_name?: string } | null;
  scene?: { sceneName?: string } | null;
  app?: { name?: string; switch_type?: string } | null;
  switch_value?: number | boolean | null;
  /** The editor's toggle and level. */
  sw_action?: boolean | number | null;
  sw_level?: number | null;
  ir_action?: string;
  ir_action_value?: number | string | null;
  curtain?: { switch_type?: string; name?: string; device_name?: string } | null;
  /** "cart_up" opens. */
  curtain_action?: string;
  notification_heading?: string;
  isDelayedAction?: boolean;
  delayInSeconds?: number | string | null;
}

/**
 * An action as a sentence, with its key word marked up. `clear` is false while an action lacks what it should do.
 * A missing level or temperature is written into the action: editors send it as the sentence shows it.
 */
export function constructActionString<Action extends SentenceAction>(action: Action, isEditing = false) {
  const sentence = sentenceOf(action, isEditing);
  const delay = parseFloat(String(action.delayInSeconds));
  const suffix = action.isDelayedAction === true && !isNaN(delay) ? ` (delay: ${delay}s)` : '';
  return { action_str: (sentence ?? '') + suffix, clear: sentence !== undefined, action };
}

function sentenceOf(action: SentenceAction, isEditing: boolean): string | undefined {
  const room = action.room?.room_name ? ` in ${escapeMarkup(action.room.room_name)}` : '';
  const name = escapeMarkup(action.app?.name);
  switch (action.type) {
    case 'scene':
      return `Play the scene ${mark(action.scene?.sceneName)}`;
    case 'switch': {
      const isOn = isEditing ? action.sw_action : action.switch_value;
      return `Turn ${mark(isOn ? 'ON' : 'OFF')} ${name}${room}`;
    }
    case 'regulate':
      if (!action.sw_level && action.switch_value !== 0) action.sw_level = Number(action.switch_value || 1);
      return `Set speed to ${mark(action.sw_level ?? 0)} on ${name}${room}`;
    case 'ir':
      if (action.ir_action === 'POWER ON' || action.ir_action === 'POWER OFF')
        return `${mark(action.ir_action)} ${name}${room}`;
      if (action.ir_action !== 'temp') return undefined;
      action.ir_action_value ||= 22;
      return `Set Temperature to ${mark(action.ir_action_value)} on ${name}${room}`;
    case 'notification':
      return `Get a ${mark(' Notification ')} saying, "${escapeMarkup(action.notification_heading)}"`;
  }
  // Whoever changes an action's type may leave the switch chosen before in place.
  if (action.type !== 'curtainAction' && action.type !== 'curtain' && action.app?.switch_type !== 'curtain')
    return '';
  return `${mark(action.curtain_action === 'cart_up' ? ' OPEN ' : ' CLOSE ')} ${curtainName(action)}${room}`;
}

function curtainName({ curtain }: SentenceAction): string {
  const name = curtain?.switch_type === 'curtain' ? curtain.name : curtain?.device_name;
  return escapeMarkup(name?.toLowerCase() ?? 'curtain');
}

const mark = (text: unknown) => `<span class="txt-orange">${escapeMarkup(text)}</span>`;

/** Names are text, and the sentence is markup. */
const escapeMarkup = (text: unknown) =>
  String(text ?? '').replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
