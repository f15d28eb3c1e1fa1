import { facility } from './phone';

/** The phone's messages. With "INTENT" the messaging app opens with the text in it, and the user sends it. */
export interface Sms {
  send(message: { number: string; text: string; android: { intent: 'INTENT' } }): Promise<void>;
}

export const sms = facility<Sms>('Sms');
