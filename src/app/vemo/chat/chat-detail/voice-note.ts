import { inject, signal } from '@angular/core';
import { translate } from '@app/core/words';
import { Recorder } from '@app/device/recorder';
import { UtilService } from '@app/services/util.service';
import { clock } from '../voice.component';

/** What the user says into the phone, until it is sent or thrown away. */
export class VoiceNote {
  /** The seconds of the recording that runs. */
  readonly recorded = signal<number | undefined>(undefined);

  private readonly recorder = inject(Recorder);
  private readonly util = inject(UtilService);
  readonly canRecord = this.recorder.isAvailable;
  private ticking?: ReturnType<typeof setInterval>;
  private starting?: object;

  get recordingTime(): string {
    return clock(this.recorded() ?? 0);
  }

  async startRecord(): Promise<void> {
    if (this.starting) return;
    const start = (this.starting = {});
    try {
      await this.recorder.start();
    } catch {
      if (this.starting === start) this.starting = undefined;
      return void this.util.presentToast(translate('microphone-not-allowed'));
    }
    // The user has left while the phone asked for the microphone.
    if (this.starting !== start) return void this.recorder.stop();
    this.starting = undefined;
    this.recorded.set(0);
    this.ticking = setInterval(() => this.recorded.update((seconds = 0) => seconds + 1), 1000);
  }

  /** Ends the recording; nothing when none runs. */
  async endRecord(): Promise<File | undefined> {
    this.starting = undefined;
    clearInterval(this.ticking);
    if (this.recorded() === undefined) return undefined;
    this.recorded.set(undefined);
    const sound = await this.recorder.stop();
    if (!sound?.size) return undefined;
    const kind = /\/(\w+)/.exec(sound.type)?.[1] ?? 'webm';
    return new File([sound], `record${Date.now()}.${kind}`, { type: sound.type });
  }
}
