import { Consts } from '../model/consts';
import { openInSystemBrowser } from '../native/browser';

/** Opens an address in the phone's browser. The answer keeps a link that was tapped from going anywhere itself. */
export function goToAnyUrl(url: string | undefined): false {
  if (url) openInSystemBrowser(url);
  return false;
}

export const goToDynamicLink = goToAnyUrl;

export const goToPrivacyPolicy = () => goToAnyUrl(Consts.privacy_policy_link);
export const goToTerms = () => goToAnyUrl(Consts.terms_conditions_link);
export const goToLegal = () => goToAnyUrl(Consts.legal_link);
export const goToQevoBuyNow = () => goToAnyUrl(Consts.qevo_buy_now_link);
export const goToRemoteAddingVideo = () => goToAnyUrl(Consts.remote_adding_video);

export const goToFbPage = () => goToAnyUrl(Consts.fb_page_link);
export const goToInstaPage = () => goToAnyUrl(Consts.insta_page_link);
export const goToYtubeChannel = () => goToAnyUrl(Consts.ytube_channel_link);
export const goToTwitterPage = () => goToAnyUrl(Consts.twitter_page_link);

/** The app's own page in the phone's store. */
export const goToStore = (phone: { isAndroid: boolean; isIos: boolean }) =>
  goToAnyUrl(phone.isAndroid ? Consts.store_links?.android : phone.isIos ? Consts.store_links?.ios : '');

/** Opens what stands behind one of the build's address prefixes; without the prefix nothing. */
const goBehind = (prefix: string | undefined, rest: string) => goToAnyUrl(prefix && prefix + rest);

export const goToGoogleSearch = (text: string) =>
  goBehind(Consts.google_search_deep_link, encodeURIComponent(text));
export const goToYoutubeSearch = (text: string) =>
  goBehind(Consts.youtube_search_deep_link, encodeURIComponent(text));
export const goToImdbPage = (id: string) => goBehind(Consts.imdb_page_link, id);
export const goToWikiPage = (title: string) => goBehind(Consts.wikipedia_link, title);

/** The streaming services by their ids in the TV guide. */
const STREAMING = {
  ozee: 'ozee_deep_link',
  zee5: 'zee5_deep_link',
  hotstar: 'hotstar_deep_link',
  erosnow: 'eros_now_deep_link',
  YouTube: 'youtube_deep_link',
  sonyliv: 'sony_liv_deep_link',
  sunnxt: 'sun_nxt_deep_link',
  dittotv: 'ditto_tv_deep_link',
  voot: 'voot_deep_link',
  spuul: 'spuul_deep_link',
  yupptv: 'yupp_tv_deep_link',
  boxtv: 'box_tv_deep_link',
} as const;

/** Opens a programme at its streaming service. The guide's link is the service's name, a colon and the programme. */
export function goToStreamingApps(service: string | undefined, link: string): false {
  const setting = STREAMING[service as keyof typeof STREAMING];
  return setting ? goBehind(Consts[setting], link.split(':')[1] ?? '') : false;
}
