import { writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';

// Draws the short film that stands for every hosted video: `node platform/hosted/make-video.mjs`
const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] ?? '/usr/bin/chromium' });
const page = await browser.newPage();
const film = await page.evaluate(async () => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 270 });
  const pen = canvas.getContext('2d');
  const draw = at => {
    pen.fillStyle = '#70A753';
    pen.fillRect(0, 0, 480, 270);
    pen.fillStyle = '#17351A';
    for (let x = 60; x <= 420; x += 12) {
      pen.beginPath();
      pen.arc(x, 150, x < 60 + 360 * at ? 3.5 : 1.5, 0, 7);
      pen.fill();
    }
    const x = 30 + 360 * at;
    const y = 118 + 2 * Math.sin(at * 25);
    pen.fillRect(x + 6, y - 12, 9, 20);
    for (const [dx, dy] of [[18, -4], [29, -4], [40, -4], [18, -15], [29, -15]]) pen.fillRect(x + dx, y + dy, 10, 10); // prettier-ignore
    pen.beginPath();
    pen.moveTo(x, y + 9);
    pen.lineTo(x + 64, y + 9);
    pen.lineTo(x + 54, y + 26);
    pen.lineTo(x + 6, y + 26);
    pen.fill();
  };
  draw(0);
  const recorder = new MediaRecorder(canvas.captureStream(15), { mimeType: 'video/webm;codecs=vp8', videoBitsPerSecond: 120_000 });
  const parts = [];
  recorder.ondataavailable = e => parts.push(e.data);
  const ended = new Promise(done => (recorder.onstop = done));
  recorder.start();
  const seconds = 5;
  const start = performance.now();
  for (let at = 0; at < 1; at = (performance.now() - start) / 1000 / seconds) {
    draw(at);
    await new Promise(done => setTimeout(done, 60));
  }
  recorder.stop();
  await ended;
  return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
});
writeFileSync(fileURLToPath(new URL('lane.webm', import.meta.url)), Buffer.from(film));
await browser.close();
