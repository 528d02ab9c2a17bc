import { expect, test } from 'vitest'
import { oldScript, scriptOf } from './script'

/** Phrases from tombs, lives and prefaces, and how books print them in traditional signs: old words beside modern ones. */
const phrases = `
葬本里后头山，坐丑向未兼艮坤　葬本里後頭山，坐丑向未兼艮坤
坐干向巽，亥巳分金　坐乾向巽，亥巳分金
殁于道光癸丑，时在丑末　歿於道光癸丑，時在丑末
世居安溪感化里，后徙仁里村　世居安溪感化里，後徙仁里村
由金丰里迁永丰里，葬石家冲，十里外　由金豐里遷永豐里，葬石家沖，十里外
归里课徒，距祖祠二里许　歸里課徒，距祖祠二里許
在生产队里任会计，村里人称善人　在生產隊裡任會計，村裡人稱善人
貌丑而心慈，家里贫　貌醜而心慈，家裡貧
岁大饥，公出谷三百石赈饥　歲大饑，公出穀三百石賑饑
公捐谷千石，置义谷，饥者食之　公捐穀千石，置義穀，飢者食之
始祖妣十五娘，娘家在古田　始祖妣十五娘，娘家在古田
配林二娘，生三子，一出嗣　配林二娘，生三子，一出嗣
余祖文远公，干隆间渡台　余祖文遠公，乾隆間渡臺
余年十五丧父，赖余母抚养　余年十五喪父，賴余母撫養
族长嘱余作序，余不敢辞　族長囑余作序，余不敢辭
余庆堂祀田百余亩，租谷三十余石　餘慶堂祀田百餘畝，租穀三十餘石
生五子，余俱早卒，族人20余家　生五子，餘俱早卒，族人20餘家
旧谱云，始迁祖自云霄来　舊譜云，始遷祖自雲霄來
墓碑云：“青云公”　墓碑云：“青雲公”
弱冠从征，随征金川　弱冠從征，隨征金川
征君公讳文，累征不就　徵君公諱文，累徵不就
奉旨准葬，外姓不准入祠，以此为准　奉旨准葬，外姓不准入祠，以此為準
族人咸称其贤，老少咸集　族人咸稱其賢，老少咸集
种田二斗，斗米千钱，土改时被斗　種田二斗，斗米千錢，土改時被鬥
占籍龙溪，占地三亩　占籍龍溪，佔地三畝
葬松口，别号松溪　葬松口，別號松溪
范姓始祖范公，足为世范　范姓始祖范公，足為世範
发逆陷城，公率团练御寇　髮逆陷城，公率團練禦寇
原配发妻林氏，束发受书，早岁游泮　原配髮妻林氏，束髮受書，早歲遊泮
公系文斗公之侄，系出颍川，世系可考　公係文斗公之姪，系出潁川，世系可考
公历任知县，公历1912年改用公历　公歷任知縣，公曆1912年改用公曆
是为序云。文献足征，以俟后之君子云。　是為序云。文獻足徵，以俟後之君子云。
灵几之前，几案俨然，未几卒　靈几之前，几案儼然，未幾卒
舍宅为寺，佳城郁郁　捨宅為寺，佳城鬱鬱
县志有传，府志亦载，墓志铭存焉　縣志有傳，府志亦載，墓誌銘存焉
周岁失怙，周恤贫乏，后复姓归宗　周歲失怙，周恤貧乏，後復姓歸宗
善制琴，自制一把，打得又快又准　善製琴，自製一把，打得又快又準
信里说饭在锅里，修谱多采用旧稿　信裡說飯在鍋裡，修譜多採用舊稿
启堂公为族众筑墙，吃斋念佛　啟堂公為族眾築牆，吃齋念佛
`

test('texts are written as genealogies mean them', () => {
  const { text } = scriptOf({ languageConvert: 1, languageConvertTarget: 1 })
  const lines = phrases.trim().split('\n')
  expect(lines.map(line => text(line.split('　')[0]!))).toEqual(lines.map(line => line.split('　')[1]))
})

test('names have the signs of today, and are counted by the old ones', () => {
  const names = ['晓峰', '建群', '启为', '二娘', '余庆', '孟准', '万里']
  const { given } = scriptOf({ languageConvert: 1, languageConvertTarget: 2 })
  expect(names.map(given)).toEqual(['曉峰', '建群', '啟為', '二娘', '餘慶', '孟準', '萬里'])
  expect(names.slice(0, 4).map(oldScript().given)).toEqual(['曉峯', '建羣', '啓爲', '二娘'])
})
