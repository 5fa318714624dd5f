/*
 * Serves the partner pages by handing a title and a body to partnerPage, with every route wrapped
 * in open. Most are fixed text, while the trades and funding pages bring browser script along.
 * Those two talk to the app around them by messages: the trades page sends what its buttons hold,
 * and the funding page waits for a message with a token before it shows any button. Nothing is
 * remembered here between two requests.
 */
import { type Area, open } from '../area';
import { TERMS } from '../hosted/legal';
import { partnerPage } from '../partner-page';
import { SAMPLE_PDF } from '../seeds/files';

/**
 * A path without a host. The trades page puts the origin of its request before it, because the app
 * receives this in a message and needs the full address to fetch the file.
 */
const certificate = `/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

/** Modules of the maker and its partners that the app shows in a frame or opens beside itself. */
const modules: Area = {
  'GET PARTNER/trades': open(({ origin }) =>
    partnerPage({
      title: 'Orders and chats',
      body: '<p id="who"></p>',
      buttons: [
        { label: 'Open the certificate of origin', message: { uploadedDocDownload: { res: origin + certificate } } },
        { label: 'Follow the shipment', message: { isShipmentTrackLive: `${origin}/partner/tracking` }, quiet: true },
        { label: 'To my loans', message: { loanClose: true }, quiet: true },
        { label: 'Finish the loan order', message: { loanOrderClose: true }, quiet: true },
        { label: 'Close', message: { close: true }, quiet: true },
      ],
      script: `
const { type, organizationName = 'your business', chatRedirection = {}, isLoanOrderApproval } = person;
const manager = chatRedirection.kamDetails?.first_name?.[0]?.description;
document.getElementById('who').textContent =
  type === 'kam' ? 'Chat of ' + organizationName + ' with ' + (manager ?? 'the account manager')
  : type === 'loan' ? (isLoanOrderApproval ? 'An order waits for the approval of ' : 'Loan chat of ') + organizationName
  : 'Orders, documents and chats of ' + organizationName;
document.querySelector('h1').textContent = { kam: 'Account manager', loan: 'Loans' }[type] ?? document.title;
// Logging out of the app ends the session of this module too.
addEventListener('message', e => { if (e.origin === app && e.data?.logout) document.body.textContent = 'You are logged out'; });
button('Save my list of trades', () => tell({ res: file('Trades of ' + organizationName, 'trades.txt') }), true);
button('Save this chat', () => tell({ fileBlob: file('Chat of ' + organizationName, 'chat.txt') }), true);`,
    }),
  ),
  'GET PARTNER/tracking': open(() =>
    partnerPage({
      title: 'Your shipment',
      body: '<ul><li><b>Left Chennai</b><span>Vessel Kaveri Star</span></li><li><b>On the way</b><span>Arrives in 6 days</span></li></ul>',
    }),
  ),
  'GET PARTNER/news': open(() =>
    partnerPage({
      title: 'News',
      body:
        '<ul><li><b>Turmeric prices rise after late rain</b><span>Erode, today</span></li>' +
        '<li><b>Jebel Ali opens a second gate for food containers</b><span>Dubai, yesterday</span></li>' +
        '<li><b>New residue limits for pepper from January</b><span>Hamburg, two days ago</span></li>' +
        '<li><b>Cashew harvest in Vietnam expected early</b><span>Đồng Xoài, last week</span></li></ul>',
    }),
  ),
  'GET PARTNER/funding': open(() =>
    partnerPage({
      title: 'Apply for funding',
      body: '<p id="who">Waiting for the app</p>',
      // This form learns who applies from a message, so its buttons come after it.
      script: `
addEventListener('message', e => {
  const origin = e.data?.data?.parentUrl;
  if (!e.data?.token || e.origin !== origin || document.querySelector('button')) return;
  document.getElementById('who').textContent = 'Your business data are filled in. Check them and send the application.';
  const headers = {
    authorization: 'Bearer ' + e.data.token,
    'x-realm-identifier': e.data.data.realmIdentifier ?? '',
    'content-type': 'application/json',
  };
  const end = async (isSent, message) => {
    const answer = await fetch('/partner/funding', { method: 'POST', headers, body: JSON.stringify({ isSent }) }).catch(() => null);
    if (answer?.ok) parent.postMessage({ close: true, ...message }, origin);
    else document.getElementById('who').textContent = (await answer?.json())?.message ?? 'The connection dropped. Please try again.';
  };
  button('Send application', () => end(true, { isSubmit: true }));
  button('Finish later', () => end(false, { render_URL: '/tabs/home' }), true);
});`,
    }),
  ),
  'GET PARTNER/terms': open(() => partnerPage({ title: TERMS.title, body: TERMS.description })),
  'GET PARTNER/web': open(() =>
    partnerPage({ title: 'Zoltra Global on the web', body: '<p>Sign in here with the same e-mail address.</p>' }),
  ),
  'GET PARTNER/calendar': open(() =>
    partnerPage({
      title: 'Book a call',
      body: '<p>Choose a time. We call the number of your business.</p><ul><li><b>Tomorrow, 10:00</b></li><li><b>Tomorrow, 15:30</b></li></ul>',
    }),
  ),
};
/**
 * The scripts above are template strings that the server evaluates, and they run only later in the
 * browser. They join their texts with plus signs for that reason: a dollar sign with braces would
 * be filled in here, where names such as person or organizationName don't exist. The funding
 * script accepts a message only if it carries a token and comes from the very origin that it names
 * as parentUrl. Once its buttons are there it ignores further messages, so a repeated one neither
 * doubles them nor changes the token that they send.
 */
export default modules;
