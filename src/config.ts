const env = import.meta.env
const origin = globalThis.location?.origin ?? 'http://localhost'

/** Paths follow a host: "https://qarvel.com/" and "https://qarvel.com" are the same here. */
const host = (address: string | undefined, own: string) => (address || own).replace(/\/+$/, '')

/** Hosts and build settings. Empty hosts mean the address that the app itself was loaded from. */
export const BuildConfig = {
  /** The API host; operations lie under it at "/app/api". */
  baseUrl: host(env.VITE_BASE_URL, origin),
  /** Images and fonts. */
  imgUrl: host(env.VITE_IMG_URL, ''),
  /** The product's web site: agreements, tutorials. */
  siteUrl: host(env.VITE_SITE_URL, origin),
  /** Put in front of every shared page path. */
  h5Url: host(env.VITE_H5_URL, `${origin}/#`),
  /** 1 builds the library edition, whose home is the root-seeking page. */
  isOsgVersion: Number(env.VITE_IS_OSG_VERSION ?? 0),
  /** The web reader for e-books; its route follows the address. */
  ebookUrl: env.VITE_EBOOK_URL || `${origin}/reader/`,
  /** Further hosts, separated by commas, whose pages the web view may embed and whose links may carry the token. */
  trustedHosts: (env.VITE_TRUSTED_HOSTS ?? '').split(',').filter(Boolean) as string[],
  version: env.VITE_VERSION_NAME || '3.5.11',
  versionCode: Number(env.VITE_VERSION_CODE || 240327),
  miniProgramId: env.VITE_MINI_PROGRAM_ID ?? '',
  corpId: env.VITE_CORP_ID ?? '',
  serviceUrl: env.VITE_SERVICE_URL ?? '',
  /** A page of another company, which has to be among the trusted hosts. */
  onlineServiceUrl: env.VITE_ONLINE_SERVICE_URL ?? '',
  servicePhone: env.VITE_SERVICE_PHONE ?? '400-000-0000',
  icpNumber: env.VITE_ICP_NUMBER ?? '',
  /** Where the number can be looked up. */
  icpUrl: env.VITE_ICP_URL ?? 'https://beian.miit.gov.cn',
  companyName: env.VITE_COMPANY_NAME ?? 'Qarvel',
}

/** One limit for requests, sockets, uploads and downloads. */
export const NETWORK_TIMEOUT = 60_000

export type BuildConfig = typeof BuildConfig
