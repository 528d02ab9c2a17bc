import type { Replies } from '@/api/project/projectBind'
import { CheckType, manages } from '@/types/project'
import { forgetRowsWithAccount } from '../../base/closing'
import { guess, ONE_OF_FEW } from '../../base/guesses'
import { table, type Row } from '../../base/records'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { familyOf, giveTicket, join, roleIn, standing } from '../../family/access'
import { plainName } from '../../family/forms'
import { hasChoice, isBornOn, namesakes, questionsFor, quizOf } from '../../family/kinship'
import { logOperation } from '../../family/log'
import {
  bindings,
  councilRoles,
  invitations,
  lineages,
  members,
  type Family,
  type Member,
} from '../../family/records'
import { forgetWithFamily } from '../../family/removal'
import { Tree } from '../../family/tree'
import { fullName } from '../../family/views'
import { placeWithFamily } from './collect/matching'
import { bind } from './projectBind'

const VERIFIED_DAYS = 30

/** The question that a user was last asked in a family. */
interface Quiz extends Row {
  userId: number
  projectId: number
  memberId: number
  /** Its place among the questions that the name allows. */
  place: number
  /** The name of the relative. Questions of older versions have none. */
  answer?: string
}
const quizzes = table<Quiz>('quizzes')
forgetRowsWithAccount(quizzes)
forgetWithFamily(({ db }, { id }) => db(quizzes).remove(({ projectId }) => projectId === id))

const asked = ({ db, user, projectId }: Call) =>
  db(quizzes).find(row => row.userId === user.id && row.projectId === projectId)

/** A family's settings for a way to prove who one is: whether it is open, and whether it makes users members. */
const wayOf = ({ appConfig }: Family, type: number) =>
  type === CheckType.birthday
    ? { isOn: appConfig.isVerifyByBirth, isJoining: appConfig.isAutoJoinForBirth }
    : { isOn: appConfig.isVerifyByRelative, isJoining: appConfig.isAutoJoinForRelative }

/** The member to whom a manager has invited the caller. */
const invitedTo = ({ db, text, projectId }: Call) =>
  db(invitations).find(row => row.projectId === projectId && row.key === text('key'))?.memberId

/**
 * The members whom the caller may prove to be: anybody, where the family has opened this way or already knows the caller, or else
 * the member of an invitation alone. To be allowed to look at a family is not enough. All others are turned away before they read
 * a name, since a question shows people of the tree.
 */
function provable(call: Call, type: number): (member: Member) => boolean {
  const { db, user, projectId } = call
  if (wayOf(familyOf(call, projectId), type).isOn || roleIn(db, user.id, projectId)) return () => true
  const memberId = invitedTo(call) ?? refuse('该家族未开放此验证方式，请申请加入或联系管理员')
  return ({ id }) => id === memberId
}

/**
 * The living whose name the user gave. An invitation with the name of its own member means that one, whatever lineage is chosen;
 * with another name it was passed on. The lineage of a closed family need not be open to the user.
 */
function named(call: Call, type: number) {
  const { db, int, text, projectId } = call
  const mayBe = provable(call, type)
  const find = (clanId: number, isMeant: (member: Member) => boolean) => {
    const lineage = db(lineages).get(clanId)
    if (lineage?.projectId !== projectId) refuse('谱系不存在或已删除')
    const all = db(members, 'read').where(row => row.clanId === clanId)
    const alike = namesakes(all, lineage, plainName(text('name')))
    return { all, alike, people: alike.filter(isMeant) }
  }
  const invited = db(members, 'read').get(invitedTo(call))
  const own = invited && find(invited.clanId, ({ id }) => id === invited.id)
  const found = own?.people.length ? own : find(int('clanId'), mayBe)
  return found.people.length ? found : refuse('没有找到名字相符的族员')
}

function quiz(call: Call) {
  const { db, user, int, projectId } = call
  // A user who is bound already would answer the questions in vain.
  if (db(bindings).find(row => row.userId === user.id && row.projectId === projectId))
    refuse('您在该家族已绑定族员')
  const { all, alike, people } = named(call, CheckType.relative)
  const tree = new Tree(all)
  const invited = invitedTo(call)
  const isKnown = !!roleIn(db, user.id, projectId)
  // Who stands in two houses would take the other father for the right one, also where an invitation means one place alone.
  const questions = questionsFor(tree, alike).filter(
    question =>
      people.includes(question.member) &&
      (isKnown || question.member.id === invited || hasChoice(tree, question)),
  )
  if (!questions.length) refuse('该族员没有可供辨认的亲人，请联系管理员')
  const last = asked(call)
  const isAgain = people.some(({ id }) => id === last?.memberId)
  // Who finds the relative nowhere may see the next question. Whoever begins anew again and again may only look for names.
  const isNowhere = isAgain && !!int('memberId')
  if (last && !isNowhere) guess(call, `relatives in family ${projectId} by ${user.id}`, () => false)
  const place = last && isAgain ? (last.place + 1) % questions.length : 0
  const next = questions[place]!
  db(quizzes).remove(row => row === last)
  db(quizzes).add({
    userId: user.id,
    projectId,
    memberId: next.member.id,
    place,
    answer: fullName(next.right),
  })
  return ok({ ...quizOf(tree, next), isMulti: questions.length > 1 })
}

const isBound = ({ db }: Call, { id }: Member) => !!db(bindings).find(({ memberId }) => memberId === id)

/** The member whom the user has proved to be: by the question that was asked last, or by name and birthday. */
function proven(call: Call): Member {
  const { db, user, int, text, projectId } = call
  if (int('type') === CheckType.birthday) {
    const { people } = named(call, CheckType.birthday)
    const born = guess(call, `birthday in family ${projectId} by ${user.id}`, () => {
      const found = people.filter(member => isBornOn(member, text('birthday')))
      // Who stands in two houses is one person, and may have been bound in either.
      return found.find(member => isBound(call, member)) ?? found[0]
    })
    return born ?? refuse('名字与生日不相符')
  }
  const mayBe = provable(call, CheckType.relative)
  const last = asked(call)
  if (last?.memberId !== int('memberId')) refuse('请先指出您的亲人')
  const member = db(members).get(last.memberId) ?? refuse('族员不存在或已删除')
  if (!mayBe(member)) refuse('请先指出您的亲人')
  const isRight = () => last.answer === text('answer')
  const key = `answer in family ${projectId} by ${user.id}`
  return guess(call, key, isRight, ONE_OF_FEW) ? member : refuse('您的认证不通过', -1)
}

/**
 * Who was given to another house is bound where the own children stand. Often only one of the two places has a birthday, or
 * relatives to ask for.
 */
function ownPlace(call: Call, member: Member) {
  if (invitedTo(call) === member.id || isBound(call, member)) return member
  return placeWithFamily(member, new Tree(call.db(members).where(({ clanId }) => clanId === member.clanId)))
}

/** A user bound to a member of the council has the rights of that office, so a manager must have chosen them. */
function needTrust(call: Call, member: Member) {
  const { db, projectId } = call
  const isOfCouncil = db(councilRoles).find(
    row => row.projectId === projectId && row.memberIds.includes(member.id),
  )
  if (!isOfCouncil || invitedTo(call) === member.id) return
  if (!manages(standing(call, familyOf(call, projectId)).role))
    refuse('该族员在理事会任职，请联系管理员邀请绑定')
}

export default {
  'POST /project/bind/relative': forUsers(quiz),
  'POST /project/bind/verify-member': forUsers(call => {
    const { db, user, int, projectId } = call
    const { isOn, isJoining } = wayOf(familyOf(call, projectId), int('type'))
    if (!isOn) refuse('该家族未开放此验证方式')
    proven(call)
    if (isJoining) join(db, user.id, projectId)
    giveTicket(call, projectId, VERIFIED_DAYS, int('type') === CheckType.birthday ? 'birthday' : 'relative')
    return ok()
  }),
  'POST /project/bind/bind': forUsers(call => {
    const { user, projectId } = call
    const member = ownPlace(call, proven(call))
    needTrust(call, member)
    bind(call, user.id, member, projectId)
    logOperation(call, projectId, '绑定族员', fullName(member))
    return ok()
  }),
} satisfies Operations<Replies>
