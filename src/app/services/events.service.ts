import { Injectable } from '@angular/core';

// Each topic has its own kind of payload; who subscribes knows which.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Handler = (...payload: any[]) => unknown;

/** The app's notice board: what is published on a topic reaches its handlers at once, in order of subscription. */
@Injectable({ providedIn: 'root' })
export class EventsService {
  private readonly topics = new Map<string, Handler[]>();

  subscribe(topic: string, ...handlers: Handler[]) {
    this.topics.set(topic, [...(this.topics.get(topic) ?? []), ...handlers]);
  }

  /** Without a handler the topic loses all of them, whoever they belong to. */
  unsubscribe(topic: string, handler?: Handler): boolean {
    if (!handler) return this.topics.delete(topic);
    const handlers = this.topics.get(topic);
    const place = handlers?.indexOf(handler) ?? -1;
    if (!handlers || place < 0) return false;
    if (handlers.length === 1) this.topics.delete(topic);
    else this.topics.set(topic, handlers.toSpliced(place, 1));
    return true;
  }

  publish(topic: string, ...payload: unknown[]): unknown[] | null {
    const handlers = this.topics.get(topic);
    if (!handlers) return null;
    return handlers.map((handler) => {
      try {
        return handler(...payload);
      } catch (error) {
        console.error(`A handler of ${topic} failed`, error);
        return null;
      }
    });
  }
}
