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
import { sessionProviders, storeMember, recordedNavigation } from '../../../test-session';
import { type SheetEntry, RequirementActions } from './requirement-actions';

const PAGE = 'Requirement List Page';
const demand = (more: Partial<RequirementRecord> = {}): RequirementRecord => ({
  _id: 'r1',
  title: 'Turmeric',
  requirement_type: 'Buy',
  created_at: '2026-12-01T00:00:00Z',
  description: '<p>Need <b>rice</b></p>',
  organization_id: { _id: 'o2', organization_name: 'Gulf Foods' },
  org_detail: { _id: 'p2' },
  ...more,
});
const offer = (more: Partial<RequirementRecord> = {}) => demand({ requirement_type: 'Sell', ...more });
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
  let navigation: string[];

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
    navigation = recordedNavigation();
    vi.spyOn(TestBed.inject(UtilService), 'getBucketDetails').mockReturnValue();
    vi.spyOn(TestBed.inject(UtilService), 'presentToast').mockResolvedValue();
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, rows: () => rows }));
  });

  const reported = () => events.triggerTraderEvent.mock.calls.map(([type]) => type as string);
  const opened = () => [...overlays.modal.mock.calls, ...overlays.dialog.mock.calls].map(([key]) => key as string);
  const login = ['forward /login'];

  // "Validate" in a name: the action first checks the allowance.
  type Action = 'processProposalValidate' | 'processProposal' | 'processEnquriyValidate' | 'processEnquriy' | 'myProposalDetail' | 'answer';
  it.each<[does: string, Action, RequirementRecord, results: string[]]>([
    ['a member sends a proposal', 'processProposalValidate', demand(), ['Tap_on_CTA_send_proposal', 'SendProposalCreatePage']],
    ['a member opens a sent proposal', 'processProposal', demand({ sended_proposal: true }), ['forward /my-proposals/view/r1']],
    ['a member opens a sent proposal', 'answer', demand({ sended_proposal: true }), ['See_proposals', 'forward /my-proposals/view/r1']],
    ['a member sends an enquiry', 'processEnquriyValidate', offer(), ['Tap_on_CTA_send_enquiry', 'SendEnquiryPage']],
    ['a member opens a sent enquiry', 'answer', offer({ sended_inquiry: true }), ['See_enquires', 'forward /my-enquiries/view/r1']],
    ['a member without allowance sees the limit', 'answer', demand(), ['YourLimitPopupComponent']],
    ['a member without allowance sees the limit', 'processEnquriyValidate', offer({ sended_inquiry: true }), ['YourLimitPopupComponent']],
    ['a member without allowance sends a proposal', 'processProposal', demand(), ['Tap_on_CTA_send_proposal', 'SendProposalCreatePage']],
    [
      'the owner opens the proposals',
      'answer',
      demand({ ...OWN, doc_status: 'Active' }),
      ['View_proposals', 'forward /my-requirements/detail/r1'],
    ],
    ['the owner opens nothing if it was deleted', 'answer', offer({ ...OWN, doc_status: 'Inactive' }), []],
    ['a guest is sent to the login, not to a proposal', 'answer', demand(), login],
    ['a guest is sent to the login, not to an enquiry', 'answer', offer(), login],
    ['a guest is sent to the login', 'myProposalDetail', demand(), login],
  ])('%s with `%s`', async (does, action, requirement, results) => {
    if (does.startsWith('a guest')) localStorage.clear();
    if (does.includes('without allowance')) usedUp('sending_a_proposal_enquiry');
    await actions[action](requirement);
    expect([...reported(), ...opened(), ...navigation]).toEqual(results);
  });

  it('marks the card only when the form has sent something', async () => {
    const requirement = demand();
    rows.set([requirement, demand({ _id: 'r2' })]);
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

  it('opens the page of the business that posted the requirement', () => {
    actions.profileDetail(demand());
    expect(navigation[0]).toContain('/p2');
  });

  describe('chat', () => {
    const room = (is_new: boolean) => chats.getChatRoom.mockReturnValue(of({ room_id: 'c1', is_new }));

    it('stays closed without allowance, even if an earlier tap has created the room', async () => {
      usedUp('init_chat');
      room(true);
      await actions.chatBtnValidate(demand());
      room(false);
      await actions.chatBtnValidate(demand());
      expect([opened(), navigation]).toEqual([['YourLimitPopupComponent', 'YourLimitPopupComponent'], []]);
      storage.remove('BucketDetails');
      await actions.chatBtnValidate(demand());
      expect(navigation).toHaveLength(1);
    });
    it('opens an existing room even if the allowance is used up', async () => {
      usedUp('init_chat');
      room(false);
      await actions.chatBtnValidate(demand());
      expect(navigation[0]).toMatch(/^forward \/chat\/c1\/.*"req_id":"r1"/);
    });
    it('sends guests to the login before it creates a room, shows an error, and sends one request for two taps', async () => {
      const answer = new Subject<never>();
      chats.getChatRoom.mockReturnValue(answer);
      const taps = [actions.chatBtnValidate(demand()), actions.chatBtnValidate(demand())];
      answer.error({ error: { message: 'This is your own business' } });
      await Promise.all(taps);
      expect(TestBed.inject(UtilService).presentToast).toHaveBeenCalledExactlyOnceWith('This is your own business');
      localStorage.clear();
      await actions.chatBtnValidate(demand());
      expect(navigation).toEqual(login);
      expect(chats.getChatRoom).toHaveBeenCalledOnce();
    });
  });

  const every: SheetEntry[] = ['share', 'invite', 'fit', 'copy', 'close', 'delete', 'report', 'block'];
  it.each<[whose: string, Partial<RequirementRecord>, entries: SheetEntry[] | undefined, texts: string[]]>([
    ['another business', {}, undefined, ['Share', 'Report', 'Block', 'Cancel']],
    ['another business, where all is offered', {}, every, ['Share', 'Copy requirement', 'Report', 'Block', 'Cancel']],
    ["the user's business", OWN, undefined, ['Share', 'Cancel']],
    [
      "the user's business, where all is offered",
      OWN,
      every,
      ['Share', 'Invite exporters', 'Businesses that fit', 'Copy requirement', 'Close requirement', 'Cancel'],
    ],
    ["the user's business, to sell", { ...OWN, requirement_type: 'Sell' }, ['invite'], ['Invite importers', 'Cancel']],
    ["the user's business, closed", { ...OWN, status: 'Closed' }, every, ['Share', 'Copy requirement', 'Delete', 'Cancel']],
    ["the user's business, inactive", { ...OWN, doc_status: 'Inactive' }, every, []],
  ])('offers the right entries for a requirement of %s', async (_, more, entries, texts) => {
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, sheetEntries: entries && (() => entries) }));
    await actions.postActionSheet(demand(more));
    const [{ buttons }] = (sheets.create.mock.calls[0] ?? [{ buttons: [] }]) as [{ buttons: { text: string }[] }];
    expect(buttons.map(b => b.text)).toEqual(texts);
  });
  it('blocks the business that posted the requirement', async () => {
    await actions.postActionSheet(demand());
    const [{ buttons }] = sheets.create.mock.calls[0] as [{ buttons: { handler(): void }[] }];
    buttons[2].handler();
    expect(reported()).toEqual(['Report']);
    expect(overlays.modal.mock.calls[0][1]).toMatchObject({ blockOrReport: 'Block', source_id: 'r1', owner_organization_id: 'o2' });
  });

  it('reports sharing on a business page only for own requirements', async () => {
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, isBusinessPage: true }));
    await actions.shareOption(demand());
    expect([reported(), share.send.mock.calls.length]).toEqual([[], 1]);
    await actions.shareOption(demand(OWN));
    expect(reported()).toEqual(['Share']);
  });
  it.each([
    ['<p>Need <b>rice</b></p>', 'Need rice'],
    ['5 <> 6, a<b and c>d, not <b', '5 <> 6, a<b and c>d, not <b'],
    [undefined, ''],
  ])('shares %s as plain text with the link', async (description, words) => {
    await actions.shareOption(demand({ description }));
    expect(share.send).toHaveBeenCalledWith({ text: `${words} https://zg.test/r1` });
  });

  it('closes a requirement only after a confirmation, and leaves it open if the request failed', async () => {
    const requirement = demand({ status: 'Open' });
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
    const onDeleted = vi.fn();
    actions = TestBed.runInInjectionContext(() => new RequirementActions({ page: PAGE, onDeleted }));
    overlays.ask.mockResolvedValue(true);
    requirements.deleteRequirement.mockReturnValue(throwError(() => ({ status: 0 })));
    await actions.deleteRequirement(demand());
    expect(onDeleted).not.toHaveBeenCalled();
    requirements.deleteRequirement.mockReturnValue(of({}));
    await actions.deleteRequirement(demand());
    expect(onDeleted).toHaveBeenCalledOnce();
  });
});
