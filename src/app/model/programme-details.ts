import { Consts } from './consts';
import type { Programme, ProgrammeSlot } from './programmes';

export interface CastMember {
  /** "cast" or "Director". */
  role?: string;
  realname?: string;
  people?: { postersmall?: string; postermedium?: string; posterlarge?: string };
}

export interface ProgrammeDetails extends Programme {
  releaseyear?: number | string;
  tagline?: string;
  summary?: string;
  /** Of 1000. */
  mainrating?: number;
  imdbid?: string;
  wikiname?: string;
  cast?: CastMember[];
  /** Whole programmes ("full") and clips. `source` is a service's host, a colon and the programme there. */
  sources?: { type: string; source?: string }[];
}

export type DetailedSlot = ProgrammeSlot & { program: ProgrammeDetails };

export interface Stream {
  source: string;
  provider: string;
  picture: string;
  /** Its logo stands for itself. */
  isBare: boolean;
}

const BARE_LOGOS = ['YouTube', 'sunnxt', 'voot', 'erosnow', 'hotstar'];

export const streamsOf = ({ sources = [] }: ProgrammeDetails): Stream[] =>
  sources.flatMap(({ type, source }) => {
    const provider = type === 'full' && source?.split(':')[0].split('.')[0];
    if (!provider) return [];
    return { source, provider, picture: `assets/img/${provider}.png`, isBare: BARE_LOGOS.includes(provider) };
  });

/** The video ids of trailers and clips. */
export const clipsOf = ({ sources = [] }: ProgrammeDetails): string[] =>
  sources.flatMap(({ type, source }) => (type !== 'full' && source?.split(':')[1]) || []);

/** A picture out of a clip, as a style. */
export const stillOf = (clip: string) =>
  Consts.video_thumbs_base && `url("${Consts.video_thumbs_base}/vi/${encodeURIComponent(clip)}/0.jpg")`;

/** Five stars' icons for a rating of up to 1000; none without a rating. */
export function starsOf(rating: number | undefined): string[] {
  const stars = Math.min(Number(rating) || 0, 1000) / 200;
  if (stars <= 0) return [];
  const isRoundedUp = stars - Math.floor(stars) >= 0.7;
  const whole = Math.floor(stars) + (isRoundedUp ? 1 : 0);
  const hasHalf = !isRoundedUp && stars > whole;
  return Array.from({ length: 5 }, (_, at) =>
    at < whole ? 'star' : at === whole && hasHalf ? 'star-half' : 'star-outline',
  );
}

export const pictureOf = ({ people }: CastMember) =>
  people?.postersmall || people?.postermedium || people?.posterlarge || 'assets/img/noCast.png';
