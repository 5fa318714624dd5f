import { partnerPage } from '../partner-pages/partner-page';
import type { PartnerText } from '../partner-pages/partner-words';

/** The content of a document's page, in the reader's language. */
export interface DocumentToRead {
  sum?: string;
  /** An amount in a foreign currency, converted into the reader's own. */
  sumInOwnCurrency?: string;
  partnerLine: string;
  facts: [label: string, value: string][];
  /** The label of the button that accepts the document. */
  acceptLabel?: string;
  /** The consent sends this back, so that it only counts for the version that was read. */
  version?: unknown;
  needsCode: boolean;
  /** What can be saved: the label of its button, and its address. */
  files: [label: PartnerText, address: string][];
  /** What a buyer agrees to when a lender guarantees the order. */
  loan?: string;
}

/** The page of one document of an order. It shows what is to be accepted, and takes the consent. */
export const documentPage = (title: PartnerText) =>
  partnerPage({
    title,
    body: t => `<style>
html body{padding-top:4px}
#sum{display:flex;flex-wrap:wrap;align-items:baseline;gap:0 8px;margin:0}#sum b{font:var(--zg-t-xl);color:var(--zg-ink)}
#partner{font-weight:600;color:var(--zg-ink)}
#code{display:flex;align-items:center;gap:12px;margin:0 0 8px}#code input{flex:none;width:112px;font:var(--zg-t-xl);text-align:center}
#facts li{display:flex;flex-wrap:wrap;justify-content:space-between;gap:0 12px;padding:6px 0}
#buttons{display:contents}#buttons button:not(.quiet){position:sticky;bottom:12px;box-shadow:0 0 0 12px var(--zg-page)}
</style>
<p id="sum"></p><p id="partner"></p>
<label id="code" hidden>${t('The code that we sent to your phone')}<input inputmode="numeric" autocomplete="one-time-code" maxlength="4"></label>
<p class="error-line" role="alert"></p>
<ul id="facts"></ul><p id="loan" hidden></p>
<label id="loan-yes" class="tick" hidden><input type="checkbox"> ${t('i-consent-to-the-loan')}</label>`,
    script: async ({ query, postToApp, byId, createElement, addButton, fetchResponse, readResponse, load }) => {
      const orderId = query.get('orderId') ?? JSON.parse(query.get('data') ?? '{}').orderId;
      const [code, tick] = document.querySelectorAll('input');
      const focusOn = (field: HTMLElement) => {
        field.focus();
        field.scrollIntoView({ block: 'center' });
      };
      const requestForOrder = async (path: string, more?: object) => {
        const response = await fetchResponse(path, { orderId, ...more });
        // The order has changed in the meantime.
        if (response?.status === 409) await show();
        return readResponse(response);
      };
      const show = async () => {
        byId('buttons').replaceChildren();
        const content: DocumentToRead | undefined = await load('/partner/transactions/document', { orderId, title: query.get('title') });
        if (!content) return;
        const { sum, sumInOwnCurrency, partnerLine, facts, acceptLabel, version, needsCode, loan, files } = content;
        byId('sum').replaceChildren(...(sum ? [createElement('b', sum), createElement('small', sumInOwnCurrency)] : []));
        byId('partner').textContent = partnerLine;
        byId('facts').replaceChildren(
          ...facts.map(([label, value]) => {
            const row = createElement('li');
            row.append(createElement('span', label), createElement('b', value));
            return row;
          }),
        );
        byId('loan').textContent = loan ?? '';
        byId('loan').hidden = byId('loan-yes').hidden = !loan;
        const agree = async () => {
          if (loan && !tick.checked) return focusOn(tick);
          if (needsCode && byId('code').hidden) byId('code').hidden = !(await requestForOrder('/partner/transactions/code'));
          if (needsCode && !code.value) return focusOn(code);
          const isDone = await requestForOrder('/partner/transactions/consent', { version, otp: code.value, isLoanAgreed: !!loan });
          if (isDone) postToApp({ close: true, isSubmit: true });
        };
        if (acceptLabel) {
          const acceptButton = addButton('Accept', agree);
          acceptButton.textContent = acceptLabel;
          // The last digit submits the code.
          code.oninput = () => code.value.length === 4 && acceptButton.click();
        }
        for (const [label, res] of files) addButton(label, () => postToApp({ uploadedDocDownload: { res } }), true);
      };
      await show();
    },
  });
