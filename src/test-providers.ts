import { provideZoneChangeDetection } from '@angular/core';
import { provideIonicAngular } from '@ionic/angular/provide';

export default [provideZoneChangeDetection(), provideIonicAngular({ mode: 'md', animated: false })];
