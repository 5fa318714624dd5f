import { writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';

// Generates the short video that is used for all hosted videos: `node platform/hosted/make-video.mjs`
const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] ?? '/usr/bin/chromium' });
const page = await browser.newPage();
const video = await page.evaluate(async () => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 270 });
  const context = canvas.getContext('2d');
  const draw = progress => {
    context.fillStyle = '#70A753';
    context.fillRect(0, 0, 480, 270);
    context.fillStyle = '#17351A';
    for (let x = 60; x <= 420; x += 12) {
      context.beginPath();
      context.arc(x, 150, x < 60 + 360 * progress ? 3.5 : 1.5, 0, 7);
      context.fill();
    }
    const x = 30 + 360 * progress;
    const y = 118 + 2 * Math.sin(progress * 25);
    context.fillRect(x + 6, y - 12, 9, 20);
    for (const [dx, dy] of [[18, -4], [29, -4], [40, -4], [18, -15], [29, -15]]) context.fillRect(x + dx, y + dy, 10, 10); // prettier-ignore
    context.beginPath();
    context.moveTo(x, y + 9);
    context.lineTo(x + 64, y + 9);
    context.lineTo(x + 54, y + 26);
    context.lineTo(x + 6, y + 26);
    context.fill();
  };
  draw(0);
  const recorder = new MediaRecorder(canvas.captureStream(15), { mimeType: 'video/webm;codecs=vp8', videoBitsPerSecond: 120_000 });
  const parts = [];
  recorder.ondataavailable = e => parts.push(e.data);
  const ended = new Promise(done => (recorder.onstop = done));
  recorder.start();
  const seconds = 5;
  const start = performance.now();
  for (let progress = 0; progress < 1; progress = (performance.now() - start) / 1000 / seconds) {
    draw(progress);
    await new Promise(done => setTimeout(done, 60));
  }
  recorder.stop();
  await ended;
  return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
});
writeFileSync(fileURLToPath(new URL('lane.webm', import.meta.url)), Buffer.from(video));
await browser.close();
