import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { of, Subject, throwError } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { Share } from '@app/device/share';
import type { RequirementRecord } from '@app/records/market';
import { ChatService } from '@app/services/chat.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { sessionProviders, storeMember, waysTaken } from '../../../test-session';
import { type Offer, RequirementActions } from './requirement-actions';

const PAGE = 'Requirement List Page';
const wanted = (more: Partial<RequirementRecord> = {}): RequirementRecord => ({
  _id: 'r1',
  title: 'Turmeric',
  requirement_type: 'Buy',
  created_at: '2026-12-01T00:00:00Z',
  description: '<p>Need <b>rice</b></p>',
  organization_id: { _id: 'o2', organization_name: 'Gulf Foods' },
  org_detail: { _id: 'p2' },
  ...more,
});
const sells = (more: Partial<RequirementRecord> = {}) => wanted({ requirement_type: 'Sell', ...more });
const usedUp = (...actions: string[]) =>
  storage.setRecord('BucketDetails', {
    buckets: [],
    addon_details: Object.fromEntries(actions.map(action => [action, { total_count: 5, remaining_count: 0 }])),
  });

const OWN = { organization_id: { _id: 'o1', organization_name: '' } };

describe('what can be done with a requirement', () => {
  const events = { triggerTraderEvent: vi.fn() };
  const overlays = { modal: vi.fn(), dialog: vi.fn(), ask: vi.fn() };
  const chats = { getChatRoom: vi.fn(), getMessagesByRoomID: () => of({ count: 0 }), closeSocketConnection: vi.fn() };
  const web = { getDeepLinkUrl: vi.fn(() => of({ url: 'https://zg.test/r1' })) };
  const share = { send: vi.fn(async () => 'shared') };
  const requirements = { closeRequirement: vi.fn(), deleteRequirement: vi.fn(), getRequirementDetail: vi.fn() };
  const sheets = { create: vi.fn() };
  const rows = signal<RequirementRecord[]>([]);
  let actions: RequirementActions;
  let ways: string[];

  beforeEach(() => {
    storeMember();
    overlays.modal.mockResolvedValue(undefined);
    overlays.dialog.mockResolvedValue(undefined);
    sheets.create.mockResolvedValue({ present: vi.fn() });
    TestBed.configureTestingModule({
      providers: [
        ...sessionProviders(),
        { provide: AwsEventService, useValue: events },
        { provide: Overlays, useValue: overlays },
        { provide: ChatService, useValue: chats },
        { provide: WebService, useValue: web },
        { provide: Share, useValue: share },
        { provide: RequirementsService, useValue: requirements },
        { provide: ActionSheetController, useValue: sheets },
      ],
    });
    ways = waysTaken();
    vi.spyOn(TestBed.inject(UtilService), 'getBucketDetails').mockReturnValue();
    vi.spyOn(TestBed.inject(UtilService), 'presentToast').mockResolvedValue();
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, rows: () => rows }));
  });

  const reported = () => events.triggerTraderEvent.mock.calls.map(([type]) => type as string);
  const opened = () => [...overlays.modal.mock.calls, ...overlays.dialog.mock.calls].map(([key]) => key as string);
  const login = ['forward /login'];

  type Answer = 'processProposalValidate' | 'processProposal' | 'processEnquriyValidate' | 'processEnquriy' | 'myProposalDetail' | 'answer';
  it.each<[situation: string, Answer, RequirementRecord, events: string[], opens: string[], ways: string[]]>([
    ['a member', 'processProposalValidate', wanted(), ['Tap_on_CTA_send_proposal'], ['SendProposalCreatePage'], []],
    ['a member', 'processProposal', wanted({ sended_proposal: true }), [], [], ['forward /my-proposals/view/r1']],
    ['a member', 'answer', wanted({ sended_proposal: true }), ['See_proposals'], [], ['forward /my-proposals/view/r1']],
    ['a member', 'processEnquriyValidate', sells(), ['Tap_on_CTA_send_enquiry'], ['SendEnquiryPage'], []],
    ['a member', 'answer', sells({ sended_inquiry: true }), ['See_enquires'], [], ['forward /my-enquiries/view/r1']],
    ['a member without allowance', 'answer', wanted(), [], ['YourLimitPopupComponent'], []],
    ['a member without allowance', 'processEnquriyValidate', sells({ sended_inquiry: true }), [], ['YourLimitPopupComponent'], []],
    ['a member without allowance', 'processProposal', wanted(), ['Tap_on_CTA_send_proposal'], ['SendProposalCreatePage'], []],
    ['the owner', 'answer', wanted({ ...OWN, doc_status: 'Active' }), ['View_proposals'], [], ['forward /my-requirements/detail/r1']],
    ['the owner', 'answer', sells({ ...OWN, doc_status: 'Inactive' }), [], [], []],
    ['a guest', 'answer', wanted(), [], [], login],
    ['a guest', 'answer', sells(), [], [], login],
    ['a guest', 'myProposalDetail', wanted(), [], [], login],
  ])('%s: %s', async (situation, action, requirement, reports, opens, taken) => {
    if (situation === 'a guest') localStorage.clear();
    if (situation.endsWith('allowance')) usedUp('sending_a_proposal_enquiry');
    await actions[action](requirement);
    expect([reported(), opened(), ways]).toEqual([reports, opens, taken]);
  });

  it('marks the card only when the form has sent something', async () => {
    const requirement = wanted();
    rows.set([requirement, wanted({ _id: 'r2' })]);
    for (const closed of [undefined, { sended_proposal: false }]) {
      overlays.modal.mockResolvedValue(closed);
      await actions.processProposal(requirement);
      expect(rows().some(row => row.sended_proposal)).toBe(false);
    }
    overlays.modal.mockResolvedValue({ sended_proposal: true });
    await actions.processProposal(requirement);
    expect(rows().map(row => row.sended_proposal)).toEqual([true, undefined]);
    expect(overlays.modal).toHaveBeenLastCalledWith(
      'SendProposalCreatePage',
      expect.objectContaining({ id: 'r1', createdBefore: '2026-12-01T00:00:00Z' }),
    );
    expect(events.triggerTraderEvent).toHaveBeenLastCalledWith('Tap_on_CTA_send_proposal', { sourcePage: PAGE });
  });

  it('leads to the page of the business that asks', () => {
    actions.profileDetail(wanted());
    expect(ways[0]).toContain('/p2');
  });

  describe('chat', () => {
    const room = (is_new: boolean) => chats.getChatRoom.mockReturnValue(of({ room_id: 'c1', is_new }));

    it('does not open because a refused tap has made the room', async () => {
      usedUp('init_chat');
      room(true);
      await actions.chatBtnValidate(wanted());
      room(false);
      await actions.chatBtnValidate(wanted());
      expect([opened(), ways]).toEqual([['YourLimitPopupComponent', 'YourLimitPopupComponent'], []]);
      storage.remove('BucketDetails');
      await actions.chatBtnValidate(wanted());
      expect(ways).toHaveLength(1);
    });
    it('goes on in a room that was there before, whatever is left', async () => {
      usedUp('init_chat');
      room(false);
      await actions.chatBtnValidate(wanted());
      expect(ways[0]).toMatch(/^forward \/chat\/c1\/.*"req_id":"r1"/);
    });
    it('asks guests to log in before it makes a room, says a failure, and asks once for two taps', async () => {
      const answer = new Subject<never>();
      chats.getChatRoom.mockReturnValue(answer);
      const taps = [actions.chatBtnValidate(wanted()), actions.chatBtnValidate(wanted())];
      answer.error({ error: { message: 'This is your own business' } });
      await Promise.all(taps);
      expect(TestBed.inject(UtilService).presentToast).toHaveBeenCalledExactlyOnceWith('This is your own business');
      localStorage.clear();
      await actions.chatBtnValidate(wanted());
      expect(ways).toEqual(login);
      expect(chats.getChatRoom).toHaveBeenCalledOnce();
    });
  });

  const every: Offer[] = ['share', 'invite', 'fit', 'copy', 'close', 'delete', 'report', 'block'];
  it.each<[whose: string, Partial<RequirementRecord>, offers: Offer[] | undefined, texts: string[]]>([
    ['another business', {}, undefined, ['Share', 'Report', 'Block', 'Cancel']],
    ['another business, where all is offered', {}, every, ['Share', 'Copy requirement', 'Report', 'Block', 'Cancel']],
    ['the own one', OWN, undefined, ['Share', 'Cancel']],
    [
      'the own one, where all is offered',
      OWN,
      every,
      ['Share', 'Invite exporters', 'Businesses that fit', 'Copy requirement', 'Close requirement', 'Cancel'],
    ],
    ['the own one, to sell', { ...OWN, requirement_type: 'Sell' }, ['invite'], ['Invite importers', 'Cancel']],
    ['the own one, closed', { ...OWN, status: 'Closed' }, every, ['Share', 'Copy requirement', 'Delete', 'Cancel']],
    ['the own one, inactive', { ...OWN, doc_status: 'Inactive' }, every, []],
  ])('offers the sheet for a requirement of %s', async (_, more, offers, texts) => {
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, sheet: offers && (() => offers) }));
    await actions.postActionSheet(wanted(more));
    const [{ buttons }] = (sheets.create.mock.calls[0] ?? [{ buttons: [] }]) as [{ buttons: { text: string }[] }];
    expect(buttons.map(b => b.text)).toEqual(texts);
  });
  it('blocks whoever has posted it', async () => {
    await actions.postActionSheet(wanted());
    const [{ buttons }] = sheets.create.mock.calls[0] as [{ buttons: { handler(): void }[] }];
    buttons[2].handler();
    expect(reported()).toEqual(['Report']);
    expect(overlays.modal.mock.calls[0][1]).toMatchObject({ blockOrReport: 'Block', source_id: 'r1', owner_organization_id: 'o2' });
  });

  it('counts on a business page only what one does with an own requirement', async () => {
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, isBusinessPage: true }));
    await actions.shareOption(wanted());
    expect([reported(), share.send.mock.calls.length]).toEqual([[], 1]);
    await actions.shareOption(wanted(OWN));
    expect(reported()).toEqual(['Share']);
  });
  it.each([
    ['<p>Need <b>rice</b></p>', 'Need rice'],
    ['5 <> 6, a<b and c>d, not <b', '5 <> 6, a<b and c>d, not <b'],
    [undefined, ''],
  ])('shares %s as plain words with the link', async (description, words) => {
    await actions.shareOption(wanted({ description }));
    expect(share.send).toHaveBeenCalledWith({ text: `${words} https://zg.test/r1` });
  });

  it('closes a requirement only after a yes, and never says so when it failed', async () => {
    const requirement = wanted({ status: 'Open' });
    rows.set([requirement]);
    overlays.ask.mockResolvedValue(false);
    await actions.closeRequirement(requirement);
    expect(requirements.closeRequirement).not.toHaveBeenCalled();

    overlays.ask.mockResolvedValue(true);
    requirements.closeRequirement.mockReturnValue(throwError(() => ({ error: { message: 'Only the owner can do this' } })));
    await actions.closeRequirement(requirement);
    expect(rows()[0].status).toBe('Open');
    expect(TestBed.inject(UtilService).presentToast).toHaveBeenLastCalledWith('Only the owner can do this');

    requirements.closeRequirement.mockReturnValue(of({}));
    await actions.closeRequirement(requirement);
    expect(rows()[0].status).toBe('Closed');
  });
  it('leaves a page only when its requirement was really deleted', async () => {
    const deleted = vi.fn();
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, deleted }));
    overlays.ask.mockResolvedValue(true);
    requirements.deleteRequirement.mockReturnValue(throwError(() => ({ status: 0 })));
    await actions.deleteRequirement(wanted());
    expect(deleted).not.toHaveBeenCalled();
    requirements.deleteRequirement.mockReturnValue(of({}));
    await actions.deleteRequirement(wanted());
    expect(deleted).toHaveBeenCalledOnce();
  });
});
