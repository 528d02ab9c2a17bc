import { prepareZXingModule, purgeZXingModule, readBarcodes } from 'zxing-wasm/reader'
import file from 'zxing-wasm/reader/zxing_reader.wasm?url'
import { tellMissingFile } from './web'

/** The library would fetch its file from a foreign host. */
const overrides = { locateFile: () => file }

/** Fetches what reads bar codes, unless it is there. Rejects without a connection. */
export async function barCodeReader() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    // The next call would get the same failure.
    purgeZXingModule()
    tellMissingFile()
    throw error
  }
  return async (image: ImageData) => {
    const [code] = await readBarcodes(image, { formats: ['EAN13', 'Code128'], maxNumberOfSymbols: 1 })
    return code?.text
  }
}
