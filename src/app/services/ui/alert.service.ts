import { Injectable, inject } from '@angular/core';
import type { AlertButton, AlertInput, AlertOptions } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import type { TextKey } from '../texts';
import { Overlays } from './overlays';

type Values = Record<string, string>;

/** A key of the texts, or words that come from elsewhere. */
export type Words = TextKey | { text: string };

export interface Question {
  title: Words;
  message?: Words;
  /** What the button says that agrees. */
  ok: Words;
  cancel?: Words;
  /** The button that agrees comes before the other. */
  isOkFirst?: boolean;
  /** What the texts name. */
  values?: object;
}

export interface Choice<Value> {
  text: Words;
  value: Value;
  /** On a sheet. */
  icon?: string;
}

/** A list in place of a sheet: one choice is ticked, and counts with a tap on `ok`. */
export interface TickedList<Value> {
  ok: Words;
  chosen?: Value;
}

export interface Form extends Question {
  fields: AlertInput[];
  /** Told of a tap on "cancel", but of none beside the alert. */
  cancelled?: () => void;
}

interface Asked extends AlertOptions {
  buttons: AlertButton[];
}

interface OpenAlert {
  alert: HTMLIonAlertElement;
  /** Whoever is quick answers before the alert has fully opened. */
  answer: Promise<{ role?: string; data?: { values?: unknown } }>;
}

/** Questions and messages that wait for an answer. What is open already isn't opened again over itself. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  /** By their words. */
  private readonly open = new Map<string, Promise<OpenAlert>>();

  /** Whether the user agrees. */
  confirm = async (question: Question) => (await this.answerTo(question)) === 'okay';

  /** The same where it matters how else it was left: by "cancel", by a tap beside it, or because the session ended. */
  async answerTo(question: Question): Promise<string | undefined> {
    const open = await this.present(this.asked(question));
    // What follows may cover the screen as well. Before this is gone, that would hide the app from screen readers.
    return (await open?.alert.onDidDismiss())?.role;
  }

  /** Resolves once the user has read it. */
  async tell(title: Words, message: Words, values?: object, button = 'Okay'): Promise<void> {
    const words = { header: this.say(title, values), message: this.say(message, values) };
    const open = await this.present({ ...words, buttons: [{ text: button }] });
    await open?.alert.onDidDismiss();
  }

  tellUnreachable = () => this.tell('common.unableToCommunicate', 'common.unableToCommunicate2');

  /** Closes a question, so that it can be asked again on top of all else. One that is still opening stays. */
  async withdraw(question: Question): Promise<void> {
    const open = await Promise.race([this.open.get(wordsOf(this.asked(question))), undefined]);
    await open?.alert.dismiss();
  }

  /** What the user types, by the fields' names, or the values that are ticked; nothing when it was cancelled. */
  async ask<Answer = Values>({ fields, cancelled, ...question }: Form): Promise<Answer | undefined> {
    const open = await this.present({ ...this.asked(question), inputs: fields });
    const { role, data } = (await open?.answer) ?? {};
    if (role === 'cancel') cancelled?.();
    return role === 'okay' ? (data?.values as Answer) : undefined;
  }

  /** What the user picks; nothing when it was cancelled, null when a list was left without a tick. */
  async choose<Value>(choices: Choice<Value>[], title?: Words): Promise<Value | undefined>;
  async choose<Value>(
    choices: Choice<Value>[],
    title: Words | undefined,
    list: TickedList<Value>,
  ): Promise<Value | null | undefined>;
  async choose<Value>(choices: Choice<Value>[], title?: Words, list?: TickedList<Value>) {
    if (list) {
      const fields = choices.map(({ text, value }): AlertInput => {
        return { type: 'radio', label: this.say(text), value, checked: value === list.chosen };
      });
      const open = await this.present({ ...this.asked({ title, ok: list.ok }), inputs: fields });
      // The page takes taps again while the alert still fades.
      const { role, data } = (await open?.answer) ?? {};
      return role === 'okay' ? ((data?.values as Value) ?? null) : undefined;
    }
    const sheet = await this.overlays.sheet({
      header: title && this.say(title),
      buttons: [
        ...choices.map(({ text, value, icon }) => ({
          text: this.say(text),
          icon,
          role: 'chosen',
          data: { value },
        })),
        { text: this.say('common.cancel'), role: 'cancel' },
      ],
    });
    await sheet.present();
    const { data, role } = await sheet.onDidDismiss<{ value: Value }>();
    return role === 'chosen' ? data?.value : undefined;
  }

  /** For words that come from elsewhere, such as the backend's own. */
  showAlert = (header: string, message: string) => this.tell({ text: header }, { text: message });

  private asked(question: Partial<Question>): Asked {
    const { title, message, ok, cancel, isOkFirst, values } = question;
    const buttons = [
      { text: this.say(cancel ?? 'common.cancel', values), role: 'cancel' },
      { text: this.say(ok ?? 'common.okay', values), role: 'okay' },
    ];
    return {
      header: title && this.say(title, values),
      message: message && this.say(message, values),
      buttons: isOkFirst ? buttons.toReversed() : buttons,
    };
  }

  private say = (words: Words, values?: object): string =>
    typeof words === 'string' ? this.translate.instant(words, values) : words.text;

  /** Nothing when an alert with the same words is open: it speaks for both. */
  private async present(options: Asked): Promise<OpenAlert | undefined> {
    const words = wordsOf(options);
    if (this.open.has(words)) return void (await this.open.get(words));
    const forget = () => this.open.get(words) === opening && this.open.delete(words);
    // Once answered it is as good as gone: what was typed wrong is asked for again.
    const buttons = options.buttons.map((button) => ({ ...button, handler: () => void forget() }));
    const opening = this.overlays.alert({ ...options, buttons }).then(async (alert) => {
      const answer = alert.onWillDismiss<{ values?: string }>();
      void answer.then(forget);
      await alert.present();
      return { alert, answer };
    });
    this.open.set(words, opening);
    opening.catch(forget);
    return opening;
  }
}

const wordsOf = ({ header, message = '' }: Asked) => `${header}\n${message}`;
