import { startPlatform } from './server';

const { origin } = await startPlatform({ port: Number(process.env['PORT'] ?? 4300) });
console.log(`Zoltra Global runs at ${origin}`);
