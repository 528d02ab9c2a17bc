import { defineStore } from 'pinia'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { downloads, FOLDER, type DownloadTask, type SavedFile } from '@/platform/downloads'
import { safeFileName } from '@/platform/files'
import { pages, topPage } from '@/platform/pages'
import { $prompt } from '@/utils/prompt'

/** A file to download, as pages hand it over. Without a name it is called like the end of its link. */
export interface DownloadInfo {
  name?: string | null
  link: string
}

export interface Download {
  dtask: DownloadTask
  /** Where the file will lie. */
  url: string
  fileName: string
  /** In percent. */
  readonly proress: number
  pause: boolean
  /** It ended without the file; `retry` goes on. */
  failed: boolean
}

function nameInLink(link: string) {
  const name =
    link
      .replace(/[?#].*$/s, '')
      .split('/')
      .pop() ?? ''
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** "book.pdf", or "book(1).pdf" when there is such a file. */
function freeName(name: string, taken: string[]) {
  const [, base = name, ending = ''] = /^(.+?)(\.\w+)?$/s.exec(name) ?? []
  let free = name
  for (let i = 1; taken.includes(free); i++) free = `${base}(${i})${ending}`
  return free
}

/** Leaving the page without an answer means no. */
const ask = () =>
  new Promise<boolean>(resolve => {
    const page = topPage()
    const stop = watch(
      () => !!page && !pages.includes(page),
      () => answer(false),
      { flush: 'sync' },
    )
    function answer(confirm: boolean) {
      stop()
      resolve(confirm)
    }
    void $prompt.modal('是否确定删除当前下载？').then(({ confirm }) => answer(confirm))
  })

/** Downloads, one at a time, and the files that are there. They go on whatever page is shown. */
export const useDownloadStore = defineStore('download', () => {
  /** The download under way; it stays here when it fails. */
  const data = ref<Download | null>(null)
  const downloadList = ref<Download[]>([])
  const fileList = shallowRef<SavedFile[]>([])

  const downloadCount = computed(() => downloadList.value.length + (data.value ? 1 : 0))

  async function getList() {
    try {
      fileList.value = await downloads.list()
    } catch (error) {
      console.error('downloads', error)
    }
  }

  async function run(task: Download) {
    task.pause = task.failed = false
    try {
      if ((await task.dtask.start()) === 'stopped') return
    } catch (error) {
      console.error('下载失败：', error)
      task.failed = true
      return
    }
    next(task)
    await getList()
  }

  /** Takes the first waiting download, once the given one has left. */
  function next(left: Download) {
    if (data.value !== left) return
    data.value = downloadList.value.shift() ?? null
    if (data.value) void run(data.value)
  }

  async function createDownload({ name, link }: DownloadInfo) {
    await getList()
    const fileName = freeName(safeFileName(name || nameInLink(link)), [
      ...fileList.value.map(file => file.name),
      ...[data.value, ...downloadList.value].map(task => task?.fileName ?? ''),
    ])
    const dtask = downloads.create(link, fileName)
    const task = reactive<Download>({
      dtask,
      url: FOLDER + fileName,
      fileName,
      get proress() {
        const { downloadedSize, totalSize } = dtask
        return totalSize ? Math.min(100, Math.round((100 * downloadedSize) / totalSize)) : 0
      },
      pause: false,
      failed: false,
    })
    if (data.value) {
      downloadList.value.push(task)
    } else {
      data.value = task
      void run(task)
    }
  }

  /** Pauses the download under way, or lets it go on. */
  function pause() {
    const task = data.value
    if (!task || task.failed) return
    if (task.pause) return void run(task)
    task.pause = true
    task.dtask.pause()
  }

  function retry() {
    if (data.value?.failed) void run(data.value)
  }

  async function abort() {
    const task = data.value
    if (!task) return
    // Nothing more arrives while the user thinks it over.
    const running = !task.pause && !task.failed
    if (running) task.dtask.pause()
    if (!(await ask())) {
      if (running && data.value === task) void run(task)
      return
    }
    await task.dtask.abort()
    next(task)
    await getList()
  }

  async function deleteWait(id: number) {
    if (await ask()) downloadList.value = downloadList.value.filter(({ dtask }) => dtask.id !== id)
  }

  async function deleteFile(index: number) {
    const file = fileList.value[index]
    if (!file) return
    try {
      await downloads.remove(file.url)
      fileList.value = fileList.value.filter(({ url }) => url !== file.url)
    } catch (error) {
      console.error('文件删除失败:', error)
    }
  }

  return {
    data,
    downloadList,
    fileList,
    downloadCount,
    init: getList,
    createDownload,
    pause,
    retry,
    abort,
    getList,
    delete: deleteFile,
    deleteWait,
  }
})
