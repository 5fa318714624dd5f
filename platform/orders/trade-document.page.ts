import { type Here } from '../area';
import { SAMPLE_PDF } from '../files';
import { partnerPage } from '../partner-pages/partner-page';
import type { PartnerText } from '../partner-pages/partner-words';

export const certificateOf = ({ origin }: Here): string => `${origin}/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

/** What there is to read, in the reader's language. */
export interface ToRead {
  sum?: string;
  /** What a foreign sum comes to in the reader's own currency. */
  worth?: string;
  whom: string;
  facts: [label: string, value: string][];
  /** The button that agrees. */
  yes?: string;
  /** The consent sends this back, so that it counts for what was read. */
  asked?: unknown;
  needsCode: boolean;
  isAgreed: boolean;
  /** What the buyer agrees to whose lender stands in for them. */
  loan?: string;
}

/** One document of an order, which tells what is agreed to and takes the consent. */
export const documentPage = (title: PartnerText) =>
  partnerPage({
    title,
    body: t => `<style>
html body{padding-top:4px}
#sum{display:flex;flex-wrap:wrap;align-items:baseline;gap:0 8px;margin:0}#sum b{font:var(--zg-t-xl);color:var(--zg-ink)}
#whom{font-weight:600;color:var(--zg-ink)}
#code{display:flex;align-items:center;gap:12px;margin:0 0 8px}#code input{flex:none;width:112px;font:var(--zg-t-xl);text-align:center}
#facts li{display:flex;flex-wrap:wrap;justify-content:space-between;gap:0 12px;padding:6px 0}
#buttons{display:contents}#buttons button:not(.quiet){position:sticky;bottom:12px;box-shadow:0 0 0 12px var(--zg-page)}
</style>
<p id="sum"></p><p id="whom"></p>
<label id="code" hidden>${t('The code that we sent to your phone')}<input inputmode="numeric" autocomplete="one-time-code" maxlength="4"></label>
<p class="wrong" role="alert"></p>
<ul id="facts"></ul><p id="loan" hidden></p>
<label id="loan-yes" class="tick" hidden><input type="checkbox"> ${t('i-consent-to-the-loan')}</label>`,
    data: call => ({ certificate: certificateOf(call) }),
    script: async ({ query, tell, part, element, button, call, read, begin, file }, { certificate }) => {
      const orderId = query.get('orderId') ?? JSON.parse(query.get('data') ?? '{}').orderId;
      const [code, tick] = document.querySelectorAll('input');
      const lead = (field: HTMLElement) => {
        field.focus();
        field.scrollIntoView({ block: 'center' });
      };
      const ask = async (path: string, more?: object) => {
        const answer = await call(path, { orderId, ...more });
        // The order has changed meanwhile.
        if (answer?.status === 409) await show();
        return read(answer);
      };
      const show = async () => {
        part('buttons').replaceChildren();
        const document: ToRead | undefined = await begin('/partner/transactions/document', { orderId, title: query.get('title') });
        if (!document) return;
        const { sum, worth, whom, facts, yes, asked, needsCode, loan, isAgreed } = document;
        part('sum').replaceChildren(...(sum ? [element('b', sum), element('small', worth)] : []));
        part('whom').textContent = whom;
        part('facts').replaceChildren(
          ...facts.map(([label, value]) => {
            const row = element('li');
            row.append(element('span', label), element('b', value));
            return row;
          }),
        );
        part('loan').textContent = loan ?? '';
        part('loan').hidden = part('loan-yes').hidden = !loan;
        // Whatever binds is asked for with a code, as everywhere else.
        const agree = async () => {
          if (loan && !tick.checked) return lead(tick);
          if (needsCode && part('code').hidden) part('code').hidden = !(await ask('/partner/transactions/code'));
          if (needsCode && !code.value) return lead(code);
          const isDone = await ask('/partner/transactions/consent', { asked, otp: code.value, isLoanAgreed: !!loan });
          if (isDone) tell({ close: true, isSubmit: true });
        };
        if (yes) {
          const accept = button('Accept', agree);
          accept.textContent = yes;
          // The last digit sends it, as in the app.
          code.oninput = () => code.value.length === 4 && accept.click();
        }
        if (!isAgreed) return;
        button('Open the certificate of origin', () => tell({ uploadedDocDownload: { res: certificate } }), true);
        button('Save this document', () => tell({ res: file(`Order ${orderId}`, 'order.txt') }), true);
        button('Save the terms', () => tell({ fileBlob: file(`Terms of order ${orderId}`, 'terms.txt') }), true);
      };
      await show();
    },
  });
