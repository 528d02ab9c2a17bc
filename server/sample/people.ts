const PASSWORD = 'qarvel123'

const person = (id: number, name: string, phone: string, picture: string) => ({
  id,
  name,
  phone,
  password: PASSWORD,
  photo: `/images/${picture}.png`,
})

/** The accounts of a new installation, and what they are in 颍川陈氏族谱, the sample family. All have the same password. */
export const people = {
  /** Administers the family. The README signs in as her. */
  chenXiaolan: person(2, '陈晓岚', '13800000001', 'app2/people/woman-1'),
  /** Co-manager, and whom she chats with. He creates families for others. */
  chenWenyuan: person(3, '陈文渊', '13900000006', 'app2/people/man-1'),
  /** Member, bound to somebody of the tree. */
  chenJianguo: person(4, '陈建国', '13900001001', 'sample/portrait-m-9'),
  /** Collaborator of one branch, the third. */
  chenZhiming: person(5, '陈志明', '13900001002', 'sample/portrait-m-10'),
  /** Member, bound to a spouse: she is married to 陈建国. */
  linXiuying: person(6, '林秀英', '13900001003', 'sample/portrait-f-9'),
  /** Collector. */
  chenXiaofeng: person(7, '陈晓峰', '13900001004', 'sample/portrait-m-7'),
  /** Member without a place in the tree; he has asked for his. */
  chenZixuan: person(8, '陈子轩', '13900001005', 'sample/portrait-m-6'),
  /** Member, bound to a spouse. */
  wuLihua: person(9, '吴丽华', '13900001006', 'sample/portrait-f-4'),
  /** Visitor, who administers 西河林氏族谱. */
  linGuohua: person(10, '林国华', '13900001007', 'sample/portrait-m-5'),
  /** Visitor, who administers 江夏黄氏宗谱. */
  huangChaoyang: person(11, '黄朝阳', '13900001008', 'sample/portrait-m-12'),
  /** Visitor, who has asked to become a member. */
  huangMeiling: person(12, '黄美玲', '13900001009', 'sample/portrait-f-7'),
  /** Stranger: has no place in any family. */
  liSiyuan: person(13, '李思源', '13900001010', 'sample/portrait-m-8'),
  /** Stranger, and muted: may read but not publish. */
  zhangWei: person(14, '张伟', '13900001011', 'sample/portrait-m-14'),
}
