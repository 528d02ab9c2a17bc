import { BuildConfig } from '@/config'
import { $prompt } from '@/utils'

/** The picture of something that a book can be printed with; the server's own ones come without their host. */
export const pictureOf = ({ url }: { url: string }) => (url.startsWith('/') ? BuildConfig.imgUrl + url : url)

/** Whether as many pages are ordered as the file has, or the user wants it so. */
export async function agreesOnPages(ordered: number, inFile: number) {
  if (ordered === inFile) return true
  const question = `输入总页数「${ordered}页」不等于电子档「${inFile}页」,确定要继续吗?`
  return (await $prompt.modal(question)).confirm
}
