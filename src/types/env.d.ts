/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly VITE_BASE_URL?: string
  readonly VITE_IMG_URL?: string
  readonly VITE_SITE_URL?: string
  readonly VITE_H5_URL?: string
  readonly VITE_IS_OSG_VERSION?: string
  readonly VITE_EBOOK_URL?: string
  readonly VITE_TRUSTED_HOSTS?: string
  readonly VITE_VERSION_NAME?: string
  readonly VITE_VERSION_CODE?: string
  readonly VITE_MINI_PROGRAM_ID?: string
  readonly VITE_CORP_ID?: string
  readonly VITE_SERVICE_URL?: string
  readonly VITE_ONLINE_SERVICE_URL?: string
  readonly VITE_SERVICE_PHONE?: string
  readonly VITE_ICP_NUMBER?: string
  readonly VITE_ICP_URL?: string
  readonly VITE_COMPANY_NAME?: string
}

interface ImportMeta {
  readonly env: ImportMetaEnv
}
