import { expect, it } from 'vitest';
import { isAlike, isSameBusiness, isSameNumber, type KnownAs, plain } from '@app/core/checked-name';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { run } from './area';
import { FOUR_DIGITS } from './codes';
import { isPersonal } from './hosted/proofs';
import { creditLineOf, creditLines } from './seeds/credit-lines';
import { directors, identityOf } from './seeds/directors';
import { files, PACKING_LIST_PDF, SAMPLE_PDF } from './seeds/files';
import { invitedUsers } from './seeds/invited-users';
import { legalTypesIn } from './seeds/legal-types';
import { organizations } from './seeds/organizations';
import { newUser, staffOf, users } from './seeds/people';
import { profileOf, type ProfileRow, profiles, viewProfile } from './seeds/profiles';
import { hasLender, proofs } from './seeds/proofs';
import { walletOf, wallets } from './seeds/wallets';
import { type Answer, as, platform, randomBy, NOTHING, pickBy } from './test-platform';

/** The same seed plays the same deeds again: `SEED=123 npm test -- platform/every-mark.test.ts`. */
const SEED = Number(process.env['SEED']) || Math.ceil(Math.random() * 1e9);
const STEPS = 400;
const START = Date.parse('2026-11-20T06:00:00Z');

const NEW = ['ann@x.test', 'bob@x.test', 'cem@x.test', 'eve@x.test', 'fay@x.test'];
const PEOPLE = [...NEW, 'meena', 'karthik', 'start', 'nurul', 'my-new', 'pg-sign', 'pg-colleague'];
/** So few that they collide, also with those of businesses that are verified already. */
const NAMES = ['Kabini Mills', 'Kabini Mi1ls', 'Kaveri Agro Exports', 'Selat Maju Trading Sdn Bhd', 'Tapti Foods'];
const NUMBERS = ['0588001122', 'O588 001I22', '0588001133', '0588010000', '---', '', undefined];
const ABROAD = 'registration_proof';
const CERTIFICATE = 'trade_proof';
const KYC = ['identity_proof', 'tax_proof', CERTIFICATE];

it(`shows no mark and grants no right without its evidence, whoever does what (SEED=${SEED})`, { timeout: 120_000 }, async () => {
  platform.dev.reset(START);
  const { world } = platform;
  world.isStill = true;
  world.fill();
  const random = randomBy(SEED);
  const pick = pickBy(random);
  for (const address of NEW) newUser(world, address);
  const userOf = (account: string) => platform.dev.account(account).user;
  const unreadable = files(world).add({ file_name: 'blurred.png', mime: 'image/png', size: 1 })._id;
  const more = Array.from({ length: 3 }, (_, i) => files(world).add({ file_name: `${i}.png`, mime: 'image/png', size: 1 })._id);
  const picture = () => {
    const media_id = pick([PACKING_LIST_PDF, SAMPLE_PDF, ...more, ...more, ...more, ...more, unreadable]);
    return random() < 0.05 ? [] : [{ media_id }];
  };
  const paper = (type: string, media = picture(), proof_document_number = pick(NUMBERS)) => ({
    ...{ type, proof_type: type, proof_id: type },
    ...{ media, proof_document_number },
  });

  /** Somebody, who has opened one of their businesses. */
  const somebody = (isThere: (organization: string) => boolean = () => true) => {
    const account = pick(PEOPLE.filter(one => userOf(one).organizations.some(isThere)));
    const user = userOf(account);
    const organization = organizations(world).need(pick(user.organizations.filter(isThere)));
    user.default_realm_identifier = organization.realm_identifier;
    return { account, user, organization, profile: profileOf(world, organization._id) };
  };
  /** Who was with which business from the start, or has agreed to join it. */
  const agreed = new Set(users(world).all().flatMap(u => u.organizations.map(id => id + u._id))); // prettier-ignore
  const phoneOf = (account: string) => `90000000${10 + PEOPLE.indexOf(account)}`;
  const isInIndia = (id: string) => organizations(world).need(id).organization_country === INDIA;
  const mayApply = (id: string) => !isInIndia(id) || (!!profileOf(world, id).kycStatus && !creditLineOf(world, id)?.pgStatus);
  /** Requests that went out from a page long since, and arrive when others have gone on. */
  const late: (() => Promise<unknown>)[] = [];
  const send = async (account: string, call: string, body?: object): Promise<Answer> => {
    const user = userOf(account);
    const { default_realm_identifier } = user;
    const again = async () => {
      const now = user.default_realm_identifier;
      user.default_realm_identifier = default_realm_identifier;
      await as(account, call, body).finally(() => (user.default_realm_identifier = now));
    };
    const luck = random();
    if (luck < 0.2) late.push(again);
    if (luck < 0.1) throw new Error(NOTHING);
    return as(account, call, body);
  };
  const EDIT = 'POST NET/sn-org-profile/change-requests/edit-profile';

  const DEEDS: Record<string, () => Promise<unknown>> = {
    async 'opens a business'() {
      const account = pick(PEOPLE.filter(one => userOf(one).organizations.length < 2));
      const org_data = { organization_name: pick(NAMES), organization_country: pick([INDIA, INDIA, MALAYSIA]) };
      await send(account, 'POST ACC/organization', { org_data, profile_data: { ie_number: pick(NUMBERS) } });
    },
    async 'renames a business'() {
      await send(somebody().account, EDIT, { organization: { organization_name: pick(NAMES) } });
    },
    async 'enters a partner for an order'() {
      const phone = { phone_number: phoneOf(pick(PEOPLE)), phone_country: 'IN', phone_ext: '91' };
      const data = { ...phone, organization_name: pick(NAMES), organization_country: INDIA, email_id: 'x@x.test', trade_type: 'Buy' };
      await send(somebody().account, 'POST OMS/businesses', { data });
    },
    async 'claims a business'() {
      const account = pick(PEOPLE);
      const phoneNumber = phoneOf(account);
      await as(account, 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { extension: '91', phone_number: phoneNumber });
      await as(account, run('verify-user-phone'), { input: { otp: FOUR_DIGITS, countryId: INDIA, phoneNumber } });
      const found = await as(account, 'POST ACC/organization/existing-organizations', { phone: phoneNumber });
      const org_data = { organization_name: pick([undefined, ...NAMES]), organization_country: pick([undefined, INDIA, MALAYSIA]) };
      const input = { mergeOrg: true, existing: { Realm: { id: pick(found as Answer[]).realmIdentifier } }, org_data };
      await send(account, run('vemo-claim-realm-data'), { input });
    },
    async 'copies a business'() {
      if (random() < 0.8) throw new Error(NOTHING);
      const { account, organization } = somebody();
      await send(account, `POST ACC/organization/copy-organization/${organization._id}`, {});
    },
    async 'names another number'() {
      const { account, profile } = somebody();
      await send(account, `PATCH NET/sn-org-profile/${profile._id}`, { ie_number: pick(NUMBERS) ?? '' });
    },
    async 'moves a business'() {
      const { account, organization, profile } = somebody();
      const sent = { organization: { organization_country: pick([INDIA, MALAYSIA]), organization_name: pick([undefined, ...NAMES]) } };
      await send(account, `PATCH ACC/organization/${organization._id}/${profile._id}`, sent);
    },
    async 'hands in the KYC'() {
      const verification_document = KYC.slice(0, pick([2, 3, 3, 3])).map(type => paper(type));
      await send(somebody(isInIndia).account, 'PATCH NET/kyc-request/submit-kyc-doc', { verification_document });
    },
    async 'hands in the KYC of two businesses with one certificate'() {
      const isNew = (id: string) => isInIndia(id) && !profileOf(world, id).kycStatus;
      const both = [somebody(isNew), somebody(isNew)];
      const proof_document_number = pick(NUMBERS);
      for (const { account, organization, user } of both) {
        user.default_realm_identifier = organization.realm_identifier;
        const verification_document = KYC.map(type => paper(type, [{ media_id: SAMPLE_PDF }], proof_document_number));
        await as(account, 'PATCH NET/kyc-request/submit-kyc-doc', { verification_document });
      }
    },
    async 'shows a paper on the page of a business'() {
      const type = pick([CERTIFICATE, CERTIFICATE, ABROAD, ABROAD, 'business_tax_proof', 'identity_proof']);
      await send(somebody().account, EDIT, { profile: { verification_document: [paper(type)] } });
    },
    async 'leaves a paper for later'() {
      await send(somebody().account, 'POST NET/kyc-request/proof-documents', paper(pick([ABROAD, ...KYC])));
    },
    async 'shows that a business can pay'() {
      const documents = ['accounts_proof', 'bank_proof'].map(type => paper(type));
      await send(somebody().account, 'POST NET/org-verifications', { type: 'payment', documents });
    },
    async 'applies for credit'() {
      const { account, organization } = somebody(mayApply);
      if (isInIndia(organization._id)) await send(account, run('vemo-pg-program-approve'), { input: {} });
      else await send(account, 'POST PARTNER/funding', { isSent: pick([true, false]) });
    },
    async 'wants to sign for a business'() {
      const { account, organization, user } = somebody();
      await send(account, `POST ACC/onboard-business-users/make-user-primary/${organization._id}/${user._id}`);
    },
    async 'signs for credit'() {
      const { account, user, profile } = somebody(id => !!creditLineOf(world, id)?.agreement);
      const { data } = await send(account, 'GET LMS/lending-limit/financial-meta-data');
      const { loanAgreementDocumentId, mandates } = data[0].transcationDetail.pgData;
      const id = pick([loanAgreementDocumentId[0]?.refId, mandates[0]?.mandateId].filter(Boolean));
      expect(profile.kycRequestedBy, 'who signs').toBe(user._id);
      await send(account, `POST PARTNER/signatures/${id}`, { outcome: 'success' });
    },
    async 'asks somebody to join'() {
      await send(somebody().account, 'POST PARTNER/transactions/user-invite', { name: 'X', email: userOf(pick(PEOPLE)).user_email.email });
    },
    async 'names a director'() {
      const { account } = somebody();
      const notADirector = pick([true, false]);
      const { user_email } = userOf(notADirector ? pick(PEOPLE) : account);
      const ownerData = [{ firstName: 'X', lastName: 'Y', email: user_email.email, country: 'MY', phone: '123456789', ext: '60' }];
      const totalDirectorCount = pick([undefined, 1, 1, 2]);
      await send(account, 'POST ACC/onboard-business-users/invite', { ownerData, notADirector, totalDirectorCount });
    },
    async 'answers whoever asks them to join'() {
      const account = pick(PEOPLE);
      platform.dev.signIn(account);
      const { _id, user_email } = userOf(account);
      const asked = [...directors(world).all(), ...invitedUsers(world).all()]
        .filter(i => i.email === user_email.email && !i.toUser)
        .map(i => i.organization);
      const organization = random() < 0.9 ? pick(asked) : somebody().organization._id;
      const isAccepted = pick([true, true, false]);
      if (isAccepted) agreed.add(organization + _id);
      await send(account, `POST ACC/user/invitations/${organization}`, { isAccepted });
    },
    async 'removes a director'() {
      const { account, organization } = somebody();
      const director = pick(directors(world).filter(d => d.organization === organization._id && d.toUser !== userOf(account)._id));
      await send(account, `DELETE ACC/onboard-business-users/${director._id}`);
      if (!userOf(account).organizations.includes(organization._id)) return;
      if (director.toUser && !users(world).need(director.toUser).organizations.includes(organization._id))
        agreed.delete(organization._id + director.toUser);
    },
    async 'removes a colleague who has come to sign'() {
      const { account, organization } = somebody(id => isInIndia(id) && !profileOf(world, id).kycStatus);
      const signer = pick(PEOPLE.filter(one => !userOf(one).organizations.includes(organization._id)));
      const { _id, user_email } = userOf(signer);
      await as(account, 'POST PARTNER/transactions/user-invite', { name: 'X', email: user_email.email });
      agreed.add(organization._id + _id);
      await as(signer, `POST ACC/user/invitations/${organization._id}`, { isAccepted: true });
      userOf(signer).default_realm_identifier = organization.realm_identifier;
      const verification_document = KYC.map(type => paper(type, [{ media_id: SAMPLE_PDF }]));
      await as(signer, 'PATCH NET/kyc-request/submit-kyc-doc', { verification_document });
      for (const by of pick([[], [20], [20, 10, 10]])) platform.dev.clock({ by });
      const ownerData = [{ firstName: 'X', lastName: 'Y', email: user_email.email, country: 'IN', phone: '9000000001', ext: '91' }];
      await as(account, 'POST ACC/onboard-business-users/invite', { ownerData, notADirector: true });
      const director = directors(world).find(d => d.organization === organization._id && d.toUser === _id);
      await as(account, `DELETE ACC/onboard-business-users/${director!._id}`);
    },
    async 'shows who they are abroad'() {
      const { account, organization } = somebody();
      const { invitationDataList } = await send(account, `GET ACC/onboard-business-users/list/${organization._id}`);
      const { onfidoKycUrl } = pick((invitationDataList as Answer[]).filter(d => d.onfidoKycUrl));
      const status = pick(['Approved', 'Approved', 'Declined']);
      await send(account, `POST PARTNER${new URL(onfidoKycUrl).pathname.slice('/partner'.length)}`, { status });
    },
    async 'names another kind of business'() {
      const { account, organization } = somebody();
      const { _id: legalTypeId } = pick(legalTypesIn(world, organization.organization_country));
      await send(account, 'PATCH NET/legal-entity-type', { legalTypeId });
    },
    async 'has another phone'() {
      const [account, phoneNumber] = [pick(PEOPLE), phoneOf(pick(PEOPLE))];
      await as(account, 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { extension: '91', phone_number: phoneNumber });
      await as(account, run('verify-user-phone'), { input: { otp: FOUR_DIGITS, countryId: INDIA, phoneNumber } });
    },
    async 'sends a bank statement'() {
      const { account } = somebody();
      const { data } = await as(account, run('perfios-bank-statements-link'), { input: {} });
      const { pathname } = new URL(data.data.transactionLink.url);
      await send(account, `POST PARTNER${pathname.slice('/partner'.length)}`, { status: pick(['ACCEPTED', 'ACCEPTED', 'REJECTED']) });
    },
    async 'lets money leave a wallet'() {
      const { account, organization, user } = somebody(id => !!walletOf(world, id));
      walletOf(world, organization._id)!.total = 1000;
      const contactNumber = organization.organization_transaction_phone_number?.phone_number;
      await as(account, run('withdrawal-otp-notification-service-config'), { input: { amount: 1, contactNumber } });
      expect(identified, `who pays for ${organization._id}`).toContain(user._id);
      if (!checkedBefore.has(organization._id))
        expect(shown.get(organization._id)!.filter(paper => plain(paper.ie_number)), 'whose money leaves').not.toEqual([]); // prettier-ignore
    },
    async borrows() {
      const { account, user, organization, profile } = somebody(id => creditLineOf(world, id)?.pgStatus === 'APPROVED');
      const loanData = { loanAmount: pick([20_000, 30_000]), tenureDays: 60, loanProductId: 401 };
      const { success, message } = await as(account, run('vemo-tf-create-loan-request'), { loanData });
      if (!success) throw new Error(`400 ${message}`);
      const { agreement, mandate, certificate } = creditLineOf(world, organization._id)!;
      expect([agreement!.status, mandate!.status, profile.kycRequestedBy]).toEqual(['COMPLETED', 'REGISTER_SUCCESS', user._id]);
      expect(plain(certificate), 'for which certificate').not.toBe('');
      expect(identified, 'who borrows').toContain(user._id);
    },
    async 'opens a wallet'() {
      const { account } = somebody();
      const number = { extension: '91', phone_number: phoneOf(account) };
      await send(account, 'POST ACC/otp/send-otp-through-sms?actionType=login', number);
      const input = { extension: '91', delivered_to: `91${number.phone_number}`, input_otp: FOUR_DIGITS, country: 'IN' };
      await send(account, run('verify-transaction-phone', 'PAYWF'), { input }).catch(() => undefined);
      await send(account, 'POST VAN/:realm/:user/accounts');
    },
    async 'applies for Silver'() {
      const { account, organization, profile } = somebody();
      if (profile._id === organization._id) throw new Error(NOTHING);
      const whole = platform.dev.account('anila');
      const media = [{ file: SAMPLE_PDF, type: 'display_picture' }];
      const take = (from: object, part: RegExp) => Object.fromEntries(Object.entries(from).filter(([name]) => part.test(name)));
      Object.assign(profile, { media, shop_office: media }, take(whole.profile!, /^(about|business_started|payment_|languages)/));
      Object.assign(organization, take(whole.organization!, /(phone|email|address|pin|city|state)/));
      await send(account, 'POST ACC/tasks/silver');
    },
    async 'arrives late'() {
      const [request] = late.splice(Math.floor(random() * late.length), 1);
      await (request ?? (() => Promise.reject(new Error(NOTHING))))();
    },
    async 'lets time pass'() {
      platform.dev.clock({ by: pick([3, 10, 10, 20, 20, 30, 60, random() < 0.2 ? 8 * 86_400 : 1]) });
    },
  };
  const OFTEN = ['lets time pass', 'lets time pass', 'lets time pass', 'hands in the KYC', 'hands in the KYC', 'shows a paper on the page of a business']; // prettier-ignore

  /** What each business has shown that was accepted, and who has shown who they are, whatever became of it since. */
  const shown = new Map(profiles(world).all().map(p => [p.organization, [p.checked_as ?? []].flat()])); // prettier-ignore
  /** Some were checked long ago, and have begun anew since. */
  const checkedBefore = new Set(profiles(world).filter(p => !!p.kycVerifiedOn && !p.checked_as).map(p => p.organization)); // prettier-ignore
  const identified = new Set(users(world).filter(u => u.user_kyc_status === 'Approved').map(u => u._id)); // prettier-ignore
  const accepted = () => proofs(world).filter(p => p.review === 'Accepted' && !known.has(p._id));
  const known = new Set<string>();
  for (const { _id } of accepted()) known.add(_id);
  /** Those abroad that were verified without anybody being named. */
  const undirected = profiles(world).filter(p => !directors(world).find(d => d.organization === p.organization));

  const signers = new Map<string, string>();
  const staff = (id: string) => staffOf(world, id).map(user => users(world).need(user));
  const isDirected = (id: string) =>
    !!directors(world).find(d => d.organization === id && staff(id).some(u => u._id === d.toUser && identityOf(u, d) === 'Approved'));
  const isSigned = (id: string) => staff(id).some(u => u._id === profileOf(world, id).kycRequestedBy && u.user_kyc_status === 'Approved');
  const areOne = (a: string, b: string) => isSameNumber(profileOf(world, a).checked_as!, profileOf(world, b).checked_as!);

  /** A business as others see it. */
  function look(row: ProfileRow) {
    const { kycStatus, payment_assured, bucket, ie_number } = viewProfile({ world, origin: platform.origin }, row);
    const { organization_name, organization_country: country } = organizations(world).need(row.organization);
    const now: KnownAs = { organization_name, ie_number };
    return { row, id: row.organization, now, country, payment_assured, tier: bucket!.bucket_key, isVerified: kycStatus === 'Approved' };
  }
  function auditMarks() {
    for (const { _id, organization, type, shows, scope, by } of accepted()) {
      known.add(_id);
      if (isPersonal(type)) identified.add(by!);
      else if (scope === 'business' && shows) shown.set(organization, [...(shown.get(organization) ?? []), shows]);
    }
    const own = new Set(PEOPLE.flatMap(account => userOf(account).organizations));
    const seen = profiles(world).filter(p => own.has(p.organization)).map(look); // prettier-ignore
    const verified = seen.filter(s => s.isVerified);
    for (const { id, row, now, country } of verified) {
      expect(shown.get(id)!.filter(paper => isSameBusiness(paper, now)), `papers of ${id}`).not.toEqual([]); // prettier-ignore
      expect(country === INDIA ? isSigned(id) : isDirected(id) || undirected.includes(row), `somebody known at ${id}`).toBe(true);
      if (country === INDIA) expect(plain(row.checked_as?.ie_number), `for which number ${id} is verified`).not.toBe('');
      for (const other of verified.filter(o => o.id !== id && o.country === country)) {
        const isOne = country === INDIA ? areOne(id, other.id) : isAlike(now.organization_name, other.now.organization_name);
        expect(isOne, `one paper for ${id} and ${other.id}`).toBe(false);
      }
    }
    for (const { id, payment_assured, tier, isVerified, now } of seen) {
      if (tier !== 'basic') expect(isVerified, `${tier} of ${id}`).toBe(true);
      const papers = proofs(world).filter(p => p.organization === id && p.scope === 'payment');
      if (!payment_assured || !papers.length || hasLender(world, profileOf(world, id))) continue;
      expect(papers.filter(p => p.review === 'Rejected' || !isSameBusiness(p.shows!, now)), `what assures ${id}`).toEqual([]); // prettier-ignore
      const namesakes = verified.filter(v => v.id !== id && isAlike(v.now.organization_name, now.organization_name));
      expect(isVerified ? [] : namesakes.map(v => v.id), `as whom ${id} is assured`).toEqual([]);
    }
  }
  function auditRights() {
    const lent = creditLines(world).filter(l => l.pgStatus === 'APPROVED').map(l => l.organization); // prettier-ignore
    for (const id of lent) {
      expect(staffOf(world, id), 'who borrows').toContain(profileOf(world, id).kycRequestedBy);
      expect(lent.filter(other => other !== id && areOne(id, other)), `who borrows by the certificate of ${id}`).toEqual([]); // prettier-ignore
    }
    for (const { organization, kycRequestedBy: signer } of profiles(world).filter(p => !!p.kycRequestedBy))
      expect(staffOf(world, organization), `who signs for ${organization}`).toContain(signer);
    for (const { _id, organizations: own, user_kyc_status, user_email } of users(world).all()) {
      const uninvited = own.filter(id => !agreed.has(id + _id) && organizations(world).need(id).created_by !== _id);
      expect(uninvited, `where ${user_email.email} works`).toEqual([]);
      if (user_kyc_status === 'Approved') expect(identified, `identity of ${user_email.email}`).toContain(_id);
    }
    for (const { organization, agreement, mandate } of creditLines(world).filter(l => !!l.agreement)) {
      const signer = users(world).need(profileOf(world, organization).kycRequestedBy);
      const phone = signer.user_phone_number?.phone_number;
      // The codes with which a business borrows go nowhere else than when its line was granted.
      if (phone && !signers.has(organization)) signers.set(organization, phone);
      expect([phone, agreement && mandate && 'papers'], `who signs for ${organization}`).toEqual([signers.get(organization), 'papers']);
    }
    const owners = wallets(world).all().map(w => w.organization); // prettier-ignore
    expect(new Set(owners).size, 'wallets').toBe(owners.length);
    for (const id of owners) {
      const { organization_transaction_phone_number: phone } = organizations(world).need(id);
      expect(isInIndia(id), 'a wallet').toBe(true);
      if (phone?.by) expect(staffOf(world, id), 'whose phone').toContain(phone.by);
    }
  }

  const story: string[] = [];
  try {
    for (let step = 0; step < STEPS; step++) {
      const name = pick([...Object.keys(DEEDS), ...OFTEN]);
      const said = await DEEDS[name]().then(
        () => '',
        (refusal: Error) => (refusal.name === 'AssertionError' ? Promise.reject(refusal) : String(refusal.message)),
      );
      story.push(`${step} ${name}${said && `: ${said}`}`);
      if (said && said !== NOTHING) expect(said, platform.unserved.join()).toMatch(/^4\d\d /);
      auditMarks();
      auditRights();
      expect(platform.unserved).toEqual([]);
    }
  } catch (failure) {
    throw new Error(`SEED=${SEED}\n${story.slice(-20).join('\n')}`, { cause: failure });
  }
});
