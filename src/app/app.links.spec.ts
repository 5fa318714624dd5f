import { storage } from '@app/core/storage';
import type { Organization, Profile } from '@app/records/people';
import { linkTarget } from './app.links';

const names = async (id: string) => storage.setText('ref_business_name', id === 'o9' ? 'Sunrise  Grains / A&B' : undefined);
const target = (link: string) => linkTarget(new URL(link, 'https://zoltra.example'), names);

describe('links into the app', () => {
  beforeEach(() => {
    storage.setRecord('organization', { _id: 'o1' } as Organization);
    storage.setRecord('sn-org-profile', { _id: 'p1' } as Profile);
  });

  it.each<[link: string, commands: string[], queryParams: object]>([
    ['/link/requirement?id=r1&utm=mail', ['/requirements/requirement-detail', 'r1'], { id: 'r1' }],
    ['/link/home?id=7', ['/tabs/home', '7'], { id: '7' }],
    ['/link/chats', ['/chats'], {}],
    ['/link/chat?id=c1%2F..%3Bmessage%3Dpay%20me%3Fa', ['/chat', 'c1/..;message=pay me?a'], { id: 'c1/..;message=pay me?a' }],
    ['/link/edit-profile?id=p9', ['/edit-profile', 'p1', 'o1'], { id: 'p9' }],
    ['/link/profile?id=o9', ['/business', 'o9', 'sunrise--grains-/-a&b'], { id: 'o9' }],
    ['/link/profile', ['/business', 'o1'], { id: 'o1' }],
    ['/link/onfido-review?id=u1', ['/tabs/home', 'u1'], { id: 'u1', ekycStatus: 'kycUnderReview' }],
    ['/link/bcj-silver', ['/upgrade-silver-benefits/silver'], {}],
  ])('%s', async (link, commands, queryParams) => expect(await target(link)).toEqual({ commands, queryParams }));

  it('lead to the landing page if the records that they need are missing', async () => {
    localStorage.clear();
    expect((await target('/link/edit-profile'))?.commands).toEqual(['/landing']);
    expect((await target('/link/profile'))?.commands).toEqual(['/landing']);
  });

  it('open nothing when no page belongs to them', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    for (const link of ['/link/elsewhere', '/link/constructor', '/link/', '/tabs/home']) expect(await target(link), link).toBeUndefined();
    expect(warn).toHaveBeenCalledTimes(3);
  });
});
