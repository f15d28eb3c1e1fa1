import type { CustomRemoteRecord } from '../../../model/custom-remote';
import type { TestCodeset } from '../../../model/codeset-test';
import type { SetTopBoxProvider } from '../../../model/ir-appliances';
import { get, list, path, post } from '../call-table';

/** Infrared appliances, their remotes and the brands and providers they come from. */
export const remoteCalls = {
  postCreateIrApp: post('ir_appliances/new'),
  postEditIrApp: post('ir_appliances/myapps'),
  postDeleteIrApp: post('ir_appliances/myapps/delete'),
  getCustomRemote: list<unknown, [home: string]>((home) => path`ir_appliances/customirremote?home=${home}`, {
    loader: false,
  }),
  getCustomRemoteinDetail: get<CustomRemoteRecord, [home: string, remote: string]>(
    (home, remote) => path`ir_appliances/customirremote?home=${home}&id=${remote}`,
  ),
  postCreateCustomRemote: post('ir_appliances/customirremote/new', { loader: false }),
  postEditCustomRemote: post('ir_appliances/customirremote', { loader: false }),
  getBrands: list<{ brand_codeset: unknown }, [type: string]>((type) => path`appliances/type/${type}`),
  getTestCodeSets: list<TestCodeset, [type: string, source: { brand: string } | { provider: string }]>(
    (type, source) =>
      ('brand' in source
        ? path`appliances/test_codeset?brand=${source.brand}`
        : path`appliances/test_codeset?stb_provider=${source.provider}`) + path`&type=${type}`,
  ),
  /** Remotes that users have offered. */
  getSubmittedRemotes: list<unknown>(() => '_remote_sub'),
  postSubmitRemote: post('_remote_sub/create'),
  getLatestCodesetVersion: get<{ current_version: number }, [codeset: string]>(
    (codeset) => path`codesets/latest_version?id=${codeset}`,
    { loader: false, silent: true },
  ),
  getCableProviders: list<
    SetTopBoxProvider,
    [text: string, where: { city?: string; country?: string }, count: number, offset: number]
  >(
    (text, { city, country }, count, offset) =>
      path`epg/searchProviders?searchString=${text}` +
      (city ? path`&city=${city}` : '') +
      (country ? path`&country=${country}` : '') +
      path`&limit=${count}&offset=${offset}`,
    { loader: false },
  ),
  getMajorCableProviders: list<SetTopBoxProvider>(() => 'epg/major_providers', { loader: false }),
  getProviderCountries: list<unknown>(() => 'epg/get_country', { loader: false }),
  getProviderCities: list<unknown, [country: string]>((country) => path`epg/get_city?country=${country}`, {
    loader: false,
  }),
};
