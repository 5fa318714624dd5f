import { Component, input, type OnDestroy, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The voice note that is playing: only one plays at a time. */
let playing: HTMLAudioElement | undefined;

/** The player of a voice note, with its progress. */
@Component({
  selector: 'app-voice',
  imports: [IonIcon, NotTranslatePipe],
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 12px;
      min-width: 200px;
    }
    button {
      flex: none;
      display: grid;
      place-content: center;
      width: 44px;
      height: 44px;
      border-radius: 50%;
      background: var(--zg-action);
      color: #fff;
    }
    progress {
      flex: 1;
      min-width: 0;
      height: 6px;
      accent-color: var(--zg-action);
    }
    small {
      font: var(--zg-t-s);
      font-variant-numeric: tabular-nums;
    }
  `,
  template: `
    <button type="button" [attr.aria-label]="(isPlaying() ? 'pause' : 'play') | notTranslate" (click)="toggle()">
      <ion-icon [name]="isPlaying() ? 'pause' : 'play'" class="s" aria-hidden="true" />
    </button>
    <progress [value]="progress()" max="1"></progress>
    <small>{{ time() }}</small>
  `,
})
export class VoiceComponent implements OnDestroy {
  readonly address = input.required<string>();

  readonly isPlaying = signal(false);
  readonly progress = signal(0);
  readonly time = signal('');
  private audio?: HTMLAudioElement;

  ngOnDestroy(): void {
    this.audio?.pause();
  }

  toggle(): void {
    if (this.isPlaying()) return this.audio!.pause();
    if (playing !== this.audio) playing?.pause();
    playing = this.audio ??= this.open();
    this.audio.play().catch(() => {
      this.isPlaying.set(false);
      // An audio element that failed to load can't recover, so the next tap creates a new one.
      this.audio = undefined;
    });
  }
  private open(): HTMLAudioElement {
    const audio = new Audio(this.address());
    audio.addEventListener('play', () => this.isPlaying.set(true));
    for (const end of ['pause', 'ended']) audio.addEventListener(end, () => this.isPlaying.set(false));
    audio.addEventListener('timeupdate', () => {
      // The duration of a fresh recording may be unknown (`Infinity`).
      this.progress.set(Number.isFinite(audio.duration) ? audio.currentTime / audio.duration : 0);
      this.time.set(formatSeconds(audio.currentTime));
    });
    return audio;
  }
}

/** "0:24" */
export const formatSeconds = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
