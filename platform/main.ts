import { FOUR_DIGITS, KNOWN_IEC, SIX_DIGITS } from './codes';
import { startPlatform } from './server';

const ACCOUNTS = {
  'meena@kaveriagro.test': 'exporter in India',
  'omar@qasralbarakah.test': 'importer in Dubai',
  'divya@palardryfruit.test': 'importer with credit and dues',
  'nurul@selatmaju.test': 'importer in Malaysia',
};

const now = process.env['NOW'] ? new Date(process.env['NOW']).getTime() : undefined;
const { origin } = await startPlatform({ port: Number(process.env['PORT'] ?? 4300), now });

console.log(`
  Zoltra Global runs at ${origin}

  Sign in as${Object.entries(ACCOUNTS)
    .map(([address, who]) => `\n    ${address.padEnd(28)}${who}`)
    .join('')}
  with the code ${SIX_DIGITS}, or ${FOUR_DIGITS} where the app asks for four digits. Any other address
  opens a new account; in India a new business has the import and export code ${KNOWN_IEC}.
`);
