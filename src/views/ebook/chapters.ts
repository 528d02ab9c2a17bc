import type { EbookCatalogNode } from '@/types/ebook'

/** The chapters in their order, without the groups that hold them. */
export const chaptersOf = (nodes: EbookCatalogNode[]): EbookCatalogNode[] =>
  nodes.flatMap(node => (node.children?.length ? chaptersOf(node.children) : [node]))
