// Tasks with proposals, quotations and enquiries.

import { nameOf } from '../businesses/organizations';
import { type MessageRow, messages } from '../chat/messages';
import { rooms } from '../chat/rooms';
import { isPast } from '../credit/lender';
import { answerPage, type AnswerRow } from '../market/answers';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { isAgreed, orderNumberOf, orders } from '../orders/orders';
import { fillSentence, type Text } from './notice-words';
import type { TaskGroup } from './task-groups';

/** Names one task for all answers to the same requirement, since they share a page. */
function answerTasks(answers: AnswerRow[], text: (values: { name: string; goods: string }, answer: AnswerRow) => Text) {
  const goodsOf = ({ source }: AnswerRow) => requirements.get(source)?.title ?? items.need(source).item_name;
  const all = answers.map(a => ({
    description: text({ name: nameOf(a.organization), goods: goodsOf(a) }, a),
    path: answerPage(a),
  }));
  return { open: all.filter((one, i) => all.findIndex(({ path }) => path === one.path) === i), count: all.length };
}
/** Whether both sides have agreed on an order that the seller sent later, so that the buyer needn't order any more. */
const hasLaterOrder = ({ organization, to, created_at }: AnswerRow): boolean =>
  !!orders.find(
    o => o.placedBy === 'seller' && o.seller === organization && o.buyer === to && !o.answer && isAgreed(o) && o.createdAt > created_at,
  );
/** Proposals that the buyer has accepted, but not ordered yet. */
export const toOrder = (answers: AnswerRow[]): TaskGroup => ({
  title: 'Place your order',
  ...answerTasks(
    answers.filter(a => a.status === 'Accepted' && !hasLaterOrder(a)),
    (values, { _id }) => {
      const last = orders.filter(o => o.answer?._id === _id).at(-1);
      return last?.state === 'rejected'
        ? fillSentence('{name} has rejected {order}. Their proposal for {goods} still holds.', { ...values, order: orderNumberOf(last) })
        : fillSentence('You have accepted the proposal of {name} for {goods}.', values);
    },
  ),
  many: '{count} proposals that you have accepted can be ordered.',
  list: 'MyRequirementsListPage',
});
/** Whether an answer is undecided and still valid. */
const isOpen = ({ status, valid_until }: AnswerRow): boolean => status === 'Open' && !isPast(valid_until ?? undefined);
/** Proposals for the business's own requirements, or quotations for its enquiries: each kind has a list of its own. */
export function toDecide(answers: AnswerRow[], kind: AnswerRow['kind']): TaskGroup {
  const isTaken = ({ source, source_kind }: AnswerRow) =>
    source_kind === 'requirement' && answers.some(a => a.source === source && ['Accepted', 'Ordered'].includes(a.status));
  return {
    title: 'Decide on a proposal',
    ...answerTasks(
      answers.filter(a => isOpen(a) && a.kind === kind && !isTaken(a)),
      values => fillSentence('{name} has sent you a proposal for {goods}.', values),
    ),
    many: '{count} proposals wait for your decision.',
    list: kind === 'proposal' ? 'MyRequirementsListPage' : 'MyProposalListPage',
  };
}
/** Whether an enquiry about a product was answered in the chat. After several from one business, an answer has to name the product. */
function isAnsweredInChat({ source, source_kind, organization, to, created_at }: AnswerRow, asked: AnswerRow[]): boolean {
  const room = source_kind === 'item' && rooms.find(r => [organization, to].every(one => r.organizations.includes(one)));
  const isAbout = ({ text, created_at: sent }: MessageRow) =>
    text?.includes(items.need(source).item_name) || asked.filter(a => a.organization === organization && a.created_at < sent).length === 1;
  return !!room && !!messages.find(m => m.room === room._id && m.organization === to && m.created_at > created_at && isAbout(m));
}
/** Enquiries to answer with a quotation, about requirements or about products. */
export function toQuote(answers: AnswerRow[], about: AnswerRow['source_kind']): TaskGroup {
  const asked = answers.filter(a => isOpen(a) && a.kind === 'enquiry' && a.source_kind === about);
  return {
    title: 'Answer an enquiry',
    ...answerTasks(
      asked.filter(a => !isAnsweredInChat(a, asked)),
      values => fillSentence('{name} asks about {goods}.', values),
    ),
    many: '{count} enquiries wait for your answer.',
    list: about === 'item' ? 'EnquiryReceivedProductsListPage' : 'MyRequirementsListPage',
  };
}
