import './platform/older'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { keepDragsOnPage } from './platform/drags'
import { hearKeys } from './platform/keys'
import { watchApp } from './platform/lifecycle'
import { dragWithMouse } from './platform/mouse'
import { tellShownPage } from './platform/pages'
import { hideTornPictures } from './platform/pictures'
import { watchLetters } from './platform/size'
import { dropStrayTaps } from './platform/taps'
import { keepPlaceWhileTyping, keepWritingKeys, showTappedLine } from './platform/typing'
import { leavePage, router } from './router'
import { useMessageStore } from './store/modules/message'
import { useUserStore } from './store/modules/user'
import './styles/tokens.css'
import './styles/base.css'
import './styles/vant.css'
import { events } from './utils/events'
import { tellPaid } from './utils/payments'
import { tellFailure } from './utils/request'
import { session } from './utils/session'
import { followDay } from './utils/today'

const app = createApp(App)

// Installing the router starts the first navigation, so all that its guard needs comes first.
app.use(createPinia())
// These follow every change of account, whichever page is open.
useUserStore()
const message = useMessageStore()
events.on('user-changed', () => void tellPaid())
app.config.errorHandler = error => {
  console.error('App Error', error)
  tellFailure(error)
}
watchApp({
  show() {
    console.log('App Show')
    followDay()
    tellShownPage('show')
    // The dots of the tab bar belong to no page.
    if (session.hasLogin) void message.setCount().catch(() => {})
  },
  hide() {
    console.log('App Hide')
    tellShownPage('hide')
  },
  back: leavePage,
  unhandledRejection(reason) {
    console.error('App UnhandledRejection', reason)
    tellFailure(reason)
  },
})
dragWithMouse()
dropStrayTaps()
hideTornPictures()
keepDragsOnPage()
keepPlaceWhileTyping()
showTappedLine()
keepWritingKeys()
hearKeys()
watchLetters()
setInterval(followDay, 1000)
app.use(router)
app.mount('#app')
