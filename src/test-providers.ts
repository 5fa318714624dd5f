import { provideZoneChangeDetection } from '@angular/core';
import { provideIonicAngular } from '@ionic/angular/provide';
import { allWords } from '@app/core/words';

// All tests share a window, and some open pages, which bring their words: so every test has them.
beforeAll(allWords);

export default [provideZoneChangeDetection(), provideIonicAngular({ mode: 'md', animated: false })];
