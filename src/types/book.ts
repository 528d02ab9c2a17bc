import type { Id, SentList, ValueOf } from './common'
import type { PaymentChoice } from './wallet'

/** The texts on a book's cover and pages. */
interface BookTexts {
  /** The header of its pages, which is also the name on the cover. */
  header: string
  volume?: string
  hall?: string
  editor?: string
  /** Free text. */
  editDate?: string
}

export const EditionStatus = { failed: -1, making: 0, made: 1, publishing: 2, published: 3 } as const
export type EditionStatus = ValueOf<typeof EditionStatus>

/** A book in a list. */
export interface BookRow extends BookTexts {
  id: number
  pageCount: number
  /** Name of the layout. */
  format?: string
}

export interface FavoriteBook extends BookRow {
  projectId: number
}

/** An edition of a family's book, made from its plan. */
export interface BookRecord extends BookRow {
  /** The id by which an edition is deleted, instead of `id`. */
  deleteId: number
  title: string
  planName: string
  formatId: number
  /** Sizes in tenths. */
  extData: { binding: BookBinding; width: number; height: number }
  memberCount: number
  createTime: string
  status: EditionStatus
  /** Why it failed. */
  description?: string
  /** A `FileStatus`, of the high-definition file. */
  pdfStatus: number
  /** Where it was made, such as "APP" or "Client". */
  type: string
}

/** 1 thread, 2 hardcover. */
export type BookBinding = 1 | 2

/** 0 the book opens on the left, 1 on the right. */
export type BookDirection = 0 | 1

/** An edition as readers get it, page by page. Lengths are pixels of a page's picture. */
export interface BookPreview extends Omit<BookRow, 'format'> {
  planName: string
  binding: BookBinding
  direction: BookDirection
  status: EditionStatus
  type: string
  isFavorite: boolean
  pdfPath?: string | null
  images: SentList<string>
  width: number
  height: number
  /** Margins to trim. */
  paddingLeft: number
  paddingRight: number
  /** Which pages, counted from 0, lose the left margin: 1 odd ones, 2 even ones. The others lose the right one. */
  cut: number
  /** Pages that are never trimmed, from 0. */
  fullSize: SentList<number>
  index: SentList<{ title: string; pageIndex: number }>
  /** Pages before those that `pageIndex` counts. */
  indexPageCount: number
}

export const PdfType = { watermarked: 1, highDefinition: 2 } as const
export type PdfType = ValueOf<typeof PdfType>

/** A file can be bought or is already unlocked; any other value says that it is not offered. */
export const FileStatus = { forSale: 0, unlocked: 1 } as const

/** The two files of an edition. Sizes in MB. */
export interface BookDownload {
  id: number
  planName: string
  pageCount: number
  fileType: string
  /** A `FileStatus`. */
  sampleStatus: number
  sampleUrl?: string | null
  sampleSize: number
  /** A `FileStatus`. */
  pdfStatus: number
  url?: string | null
  fileSize: number
  /** The user's coins, in hundredths. */
  balance: number
}

/** The price of unlocking a file, in cents. */
export interface BookQuote extends Pick<BookTexts, 'header' | 'volume' | 'hall'> {
  id: number
  format: string
  binding: BookBinding
  direction: BookDirection
  pageCount: number
  /** The price of one page. */
  price: number
  totalAmount: number
  /** The user's coins, in hundredths. */
  balance: number
}

/** Pays for a file; Apple's way takes coins here. */
export interface BookPayment extends Omit<PaymentChoice, 'couponId'> {
  id: Id
  pdfType?: PdfType
  /** The book shall be published too. */
  publish: boolean
}

/** The contents and looks of a family's book; saved whole. */
export interface BookPlan extends Required<BookTexts> {
  /** 0 or missing until the first edition is made. */
  id?: number
  projectId: number
  clanId: number
  planName: string
  /** One of the store's `formats`. */
  formatId: number
  config: {
    format: {
      formatId: number
      binding: BookBinding
      direction: BookDirection
      /** 0 for thread binding, 1 or 2 for the hardcover sizes. */
      pageSize: 0 | 1 | 2
    }
  }
  cover: BookCover
  details: SentList<BookChapter>
}

/** Cover and title page with their texts; `type` and `innerType` name one of the store's pictures. */
export interface BookCover {
  type?: number
  innerType?: number
  showCover: 0 | 1
  showInnerPage: 0 | 1
  title?: string
  volume?: string
  hall?: string
  editor?: string
  editDate?: string
  innerTitle?: string
  innerVolume?: string
  innerHall?: string
  mainEditor?: string
  innerEditDate?: string
}

export const ChapterType = { essay: 1, descendants: 2 } as const
export type ChapterType = ValueOf<typeof ChapterType>

/** A chapter of a book: an essay, or a member's descendants. */
export interface BookChapter {
  type: ChapterType
  groupId: number
  /** Negative for chapters that the server does not know yet. */
  uniqueId: number
  title: string
  /** How many generations to take: "0" all, "5", "10", or the last one by its number. */
  takeGeneration?: string
  articleId?: number
  /** 0 horizontal, 1 vertical. */
  extData?: { layout: 0 | 1 | null }
  firstMemberId?: number
}

/** Essays of one catalog, to choose chapters from. */
export interface ChapterCatalog {
  name: string
  perfaces: SentList<{ id: number; title: string; isApp: boolean; appLayout?: string }>
}

/** The choices for a printed copy. Prices are in cents. */
export interface PrintOptions {
  clanName: string
  volume?: string
  editDate?: string
  pageCount: number
  sampleStatus: EditionStatus
  binding: SentList<PrintBinding>
  paperType: SentList<PrintPaper>
  /** Tiers by quantity. */
  price: SentList<PrintTier>
}

interface PrintOption {
  id: number
  name: string
  url: string
  price: number
  hot: boolean
  disabled: boolean
  selected?: boolean
}

export interface PrintBinding extends PrintOption {
  /** The file that must be unlocked first. */
  pdfType?: PdfType
}

/** `price` is for a page. */
export interface PrintPaper extends PrintOption {
  supported: boolean
  supportMessage?: string
  /** Bindings that cannot take it. */
  exclude: SentList<number>
}

export interface PrintTier {
  /** Name of the binding. */
  type: string
  minQuantity: number
  maxQuantity?: number | null
  price: number
}

/** An order for printed copies, priced by the app's calculator; amounts are in cents. */
export interface PrintOrderForm {
  sampleId: Id
  price: number
  /** The server spells it so. */
  totamAmount: number
  binding: string
  paperType: string
  quantity: number
  papers: { name: string; value: number }[]
}

/** An order for printed copies, priced by the server's tiers. */
export interface TieredOrderForm {
  sampleId: Id
  sampleType: 2
  binding: number
  quantity: number
  paperTypes: (Pick<PrintPaper, 'id' | 'name' | 'price'> & { pageCount: number })[]
}

/** An order for copies with the watermark, to proofread. */
export interface ProofOrderForm {
  orderType: 2
  sampleId: Id
  quantity: number
  addressId: Id
  binding: '校对稿'
}

export const PrintOrderStatus = { cancelled: -1, unpaid: 0, paid: 1, completed: 2 } as const
export type PrintOrderStatus = ValueOf<typeof PrintOrderStatus>

/** An order for printed copies. Amounts are in cents. */
export interface PrintOrder {
  id: number
  title: string
  clanName: string
  binding: string
  paperType: string
  paper: string
  color: string
  pageCount: number
  quantity: number
  /** Price of one set, and what is added to it. */
  baseAmount: number
  profitAmount: number
  /** Before and after the discount. */
  orderAmount: number
  totalAmount: number
  status: PrintOrderStatus
  /** 1 once shipped. */
  expressStatus: 0 | 1
  province: string
  /** Empty until there is an address. */
  city: string
  district: string
  address: string
  fullAddress: string
  receiver: string
  phone: string
  invoiceType: string
  invoiceTitle: string
  invoiceNumber: string
  remark: string
  createTime: string
}

export interface PrintPayment
  extends
    PaymentChoice,
    Partial<Pick<PrintOrder, 'invoiceType' | 'invoiceTitle' | 'invoiceNumber' | 'remark'>> {
  orderId: Id
  quantity: number
  addressId: Id
}

/** Settings of the print calculator are read by their place in the list. */
export interface PrintSetting {
  minValue: number
}

export interface FactoryAttribute {
  /** "Pictures" for the factory's pictures. */
  attributeType: string
  options: SentList<FactoryOption>
}

export interface FactoryOption {
  label: string
  minValue: number
  maxValue: number
  lineInt: number
  lineDec: number
  url: string
}

/** An essay is text alone, or has a picture. */
export const EssayType = { text: 1, picture: 2 } as const
export type EssayType = ValueOf<typeof EssayType>

/** A written chapter of a genealogy. */
export interface Essay {
  /** 0 for a new one. */
  id: number
  clanId: Id
  catalogName: string
  title: string
  type: EssayType
  src: string
  content: string
}

export interface EssayCatalog {
  id: number
  name: string
  /** Comes with every lineage and cannot be deleted. */
  isSystem: boolean
}

/** A catalog with its essays. */
export interface EssayGroup {
  name: string
  /** Only lineages for which the reader may not write have this catalog. */
  isFixed?: boolean
  children: SentList<EssayRow>
}

export interface EssayRow {
  id: number
  name: string
  /** Written in the app; others can only be looked at here. */
  isApp: boolean
  /** Place in the catalog, from 0. */
  sort: number
  /** It is for a lineage for which the reader may not write. */
  isFixed?: boolean
}

declare module '@/utils/events' {
  interface AppEvents {
    /** The editions of the family's book changed. */
    'change-project-print': void
    'get-pw-list': void
    /** Name of the essay catalog that was picked. */
    'select-category': string
  }
}
