import { watch } from 'vue'
import { pages, topPage } from '@/platform/pages'
import { events, type AppEvents } from '@/utils/events'
import { $navigate } from '@/utils/navigate'

interface Question {
  name: keyof AppEvents
}

/** The questions that wait for an answer, the latest last. */
const waiting: Question[] = []

/**
 * Opens a page on which the user picks something and that tells what with an event before it goes back. Resolves when
 * the user is back: with the answer, or with nothing when there was none.
 *
 *     const member = await pickFrom(`/clan/member/select?projectId=${id}`, 'clan-member-selected')
 *     if (member) form.name = member.fullName
 */
export function pickFrom<K extends keyof AppEvents>(url: string, name: K): Promise<AppEvents[K] | undefined> {
  const opener = topPage()!
  const question: Question = { name }
  waiting.push(question)

  let answer: AppEvents[K] | undefined
  // A page above may ask for the same kind of thing; what it hears is not meant for this one.
  const stopHearing = events.on(name, given => {
    if (waiting.findLast(other => other.name === name) === question) answer = given
  })

  return new Promise(resolve => {
    function settle() {
      waiting.splice(waiting.indexOf(question), 1)
      stopHearing()
      stopWatching()
      resolve(pages.includes(opener) ? answer : undefined)
    }
    const stopWatching = watch(topPage, top => {
      if (top === opener || !pages.includes(opener)) settle()
    })
    $navigate.nav({ url, complete: () => topPage() === opener && settle() })
  })
}
