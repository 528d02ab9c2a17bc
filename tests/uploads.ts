/** Sends uploads by `fetch`, so that whatever answers a test's calls gets them, too. */
class Upload {
  upload = {}
  status = 0
  responseText = ''
  onload = () => {}
  onloadend = () => {}
  private address = ''
  private method = ''
  private headers: [string, string][] = []
  private type: string | null = null

  open(method: string, address: string) {
    this.method = method
    this.address = address
  }

  setRequestHeader(...header: [string, string]) {
    this.headers.push(header)
  }

  getResponseHeader = () => this.type

  async send(body: FormData) {
    const { method, headers } = this
    const answer = await fetch(this.address, { method, headers, body }).catch(() => null)
    if (answer) {
      this.status = answer.status
      this.type = answer.headers.get('Content-Type')
      this.responseText = await answer.text()
      this.onload()
    }
    this.onloadend()
  }
}

globalThis.XMLHttpRequest = Upload as unknown as typeof XMLHttpRequest
