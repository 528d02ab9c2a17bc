/*
 * Builds three sample essays for clan 1, which seed the essays table.
 */
import type { StoredEssay } from '.'

/**
 * `fields` is spread last and so overrides the defaults, as when essay 3 sets isApp to false. A
 * sort of 0 suits them all while each is alone in its catalog; the next one saved under 谱序 would
 * get sort 1.
 */
const essay = (
  id: number,
  catalogName: string,
  title: string,
  lines: string[],
  fields: Partial<StoredEssay> = {},
): StoredEssay => ({
  id,
  clanId: 1,
  catalogName,
  title,
  type: 1,
  src: '',
  content: lines.join('\n'),
  isApp: true,
  sort: 0,
  ...fields,
})

/** What the sample family has written for its book. */
export const sampleEssays: StoredEssay[] = [
  essay(1, '谱序', '重修族谱序', [
    '家之有谱，犹国之有史。国无史，则兴替无从考；家无谱，则世系无从明。',
    '我族自始祖迁居以来，子孙散居各地，旧谱或毁于水火，或藏而不传。今合各房所存，逐一核对，三年乃成。',
    '凡生卒有据者书之，无据者阙之，不敢以传闻为信。愿后之览者，知来处，念手足，续而修之。',
  ]),
  essay(2, '家训', '家训十则', [
    '一、孝父母，敬长辈，冬温夏凊，勿待其言。',
    '二、和兄弟，睦邻里，遇事先退一步。',
    '三、勤耕读，量力而行，不以贫富论人。',
    '四、守信用，借物必还，许诺必行。',
    '五、慎嫁娶，重品行，不较聘礼。',
    '六、戒赌博，远争讼，有事请族中长者调解。',
    '七、祭扫以诚，不尚铺张。',
    '八、爱惜字纸与粮食。',
    '九、扶助孤寡，同族有难，众力济之。',
    '十、添丁婚丧，及时告知修谱之人。',
  ]),
  essay(
    3,
    '源流',
    '颍川衍派述略',
    [
      '陈氏以国为姓，郡望颍川。唐初先人随军入闽，垦荒筑堰，遂家于漳江之畔。',
      '其后族人沿九龙江而下，或渡海谋生，逢清明仍归祖厝祭扫，至今不绝。',
    ],
    { isApp: false },
  ),
]
