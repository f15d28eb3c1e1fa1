import { facility } from './phone';

/** Shows the stream of a camera. */
export interface StreamPlayer {
  /** Done as soon as the stream is open; rejects when it can't be had. */
  play(options: { url: string }): Promise<void>;
}

export const streamPlayer = facility<StreamPlayer>('StreamPlayer');
