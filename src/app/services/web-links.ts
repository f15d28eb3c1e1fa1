/*
 * Turns taps on links into addresses for the phone's browser. The fixed pages take a whole address
 * from `Consts`, while searches, articles and programmes append their own part to a prefix from
 * there. Both ways end in `goToAnyUrl`, which opens nothing when the address is missing and
 * answers false regardless. Programmes from the TV guide are first matched to their service by
 * name.
 */
import { Consts } from '../model/consts';
import { openInSystemBrowser } from '../native/browser';

/** Opens an address in the phone's browser. The answer keeps a link that was tapped from going anywhere itself. */
export function goToAnyUrl(url: string | undefined): false {
  // An empty string counts as no address too: `goToStore` passes one when the phone is neither
  // Android nor iOS.
  if (url) openInSystemBrowser(url);
  return false;
}

/**
 * The same function under a second name, so a change to `goToAnyUrl` applies here as well.
 */
export const goToDynamicLink = goToAnyUrl;

/**
 * `Consts` is read at the tap, not when the module loads. A page that the build has no address for
 * makes the tap do nothing.
 */
export const goToPrivacyPolicy = () => goToAnyUrl(Consts.privacy_policy_link);
export const goToTerms = () => goToAnyUrl(Consts.terms_conditions_link);
export const goToLegal = () => goToAnyUrl(Consts.legal_link);
export const goToQevoBuyNow = () => goToAnyUrl(Consts.qevo_buy_now_link);
export const goToRemoteAddingVideo = () => goToAnyUrl(Consts.remote_adding_video);
export const goTOTutorialsPage = () => goToAnyUrl(Consts.tutorials_link);

export const goToFbPage = () => goToAnyUrl(Consts.fb_page_link);
export const goToInstaPage = () => goToAnyUrl(Consts.insta_page_link);
export const goToYtubeChannel = () => goToAnyUrl(Consts.ytube_channel_link);
export const goToTwitterPage = () => goToAnyUrl(Consts.twitter_page_link);

/** The app's own page in the phone's store. */
export const goToStore = (phone: { isAndroid: boolean; isIos: boolean }) =>
  goToAnyUrl(phone.isAndroid ? Consts.store_links?.android : phone.isIos ? Consts.store_links?.ios : '');

/** Opens what stands behind one of the build's address prefixes; without the prefix nothing. */
const goBehind = (prefix: string | undefined, rest: string) => goToAnyUrl(prefix && prefix + rest);

/**
 * Free text has to be encoded, or its own signs would be read as part of the address: 'Tom &
 * Jerry' becomes 'Tom%20%26%20Jerry', where a bare & would end the search after 'Tom '.
 */
export const goToGoogleSearch = (text: string) =>
  goBehind(Consts.google_search_deep_link, encodeURIComponent(text));
export const goToYoutubeSearch = (text: string) =>
  goBehind(Consts.youtube_search_deep_link, encodeURIComponent(text));
export const goToImdbSearch = (text: string) => goBehind(Consts.imdb_search_link, encodeURIComponent(text));
export const goToWikiSearch = (text: string) => goBehind(Consts.wikipedia_link, encodeURIComponent(text));
/**
 * The id is appended as it stands, so it must already be fit for an address.
 */
export const goToImdbPage = (id: string) => goBehind(Consts.imdb_page_link, id);
/**
 * Shares its prefix with `goToWikiSearch` but doesn't encode: 'Tom_(cat)' goes in unchanged, and a
 * title that is already encoded isn't encoded twice.
 */
export const goToWikiPage = (title: string) => goBehind(Consts.wikipedia_link, title);

/**
 * These functions must stay above `STREAMING`, which reads them while the module loads; a `const`
 * declared further down would throw there.
 */
export const goToOzee = (programme: string) => goBehind(Consts.ozee_deep_link, programme);
export const goToZee5 = (programme: string) => goBehind(Consts.zee5_deep_link, programme);
export const goToHotstar = (programme: string) => goBehind(Consts.hotstar_deep_link, programme);
export const goToErosNow = (programme: string) => goBehind(Consts.eros_now_deep_link, programme);
/**
 * Receives 'a1' from the guide's link 'YouTube:a1:t=5'. A link without a colon gives an empty
 * programme, and then the bare prefix is opened.
 */
export const goToYouTube = (programme: string) => goBehind(Consts.youtube_deep_link, programme);
export const goToSonyLiv = (programme: string) => goBehind(Consts.sony_liv_deep_link, programme);
export const goToSunNxt = (programme: string) => goBehind(Consts.sun_nxt_deep_link, programme);
export const goToDittoTv = (programme: string) => goBehind(Consts.ditto_tv_deep_link, programme);
export const goToVoot = (programme: string) => goBehind(Consts.voot_deep_link, programme);
export const goToSpuul = (programme: string) => goBehind(Consts.spuul_deep_link, programme);
export const goToYuppTv = (programme: string) => goBehind(Consts.yupp_tv_deep_link, programme);
export const goToBoxTv = (programme: string) => goBehind(Consts.box_tv_deep_link, programme);

/** The streaming services by their ids in the TV guide. */
const STREAMING: Readonly<Partial<Record<string, (programme: string) => false>>> = {
  ozee: goToOzee,
  zee5: goToZee5,
  hotstar: goToHotstar,
  erosnow: goToErosNow,
  YouTube: goToYouTube,
  sonyliv: goToSonyLiv,
  sunnxt: goToSunNxt,
  dittotv: goToDittoTv,
  voot: goToVoot,
  spuul: goToSpuul,
  yupptv: goToYuppTv,
  boxtv: goToBoxTv,
};

/** Opens a programme at its streaming service. The guide's link is the service's name, a colon and the programme. */
export const goToStreamingApps = (service = '', link: string): false =>
  STREAMING[service]?.(link.split(':')[1] ?? '') ?? false;
