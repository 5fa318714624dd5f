import { inject, signal } from '@angular/core';
import { translate } from '@app/core/words';
import { Recorder } from '@app/device/recorder';
import { UtilService } from '@app/services/util.service';
import { formatSeconds } from '../voice.component';

/** Records a voice note. */
export class VoiceNote {
  /** The length of the running recording in seconds; undefined when there is none. */
  readonly recordedSeconds = signal<number | undefined>(undefined);

  private readonly recorder = inject(Recorder);
  private readonly util = inject(UtilService);
  readonly canRecord = this.recorder.isAvailable;
  private ticker?: ReturnType<typeof setInterval>;
  /** Identifies the start that waits for the permission to use the microphone. `endRecord` removes it. */
  private starting?: object;

  get recordingTime(): string {
    return formatSeconds(this.recordedSeconds() ?? 0);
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
    // The user left the chat while the phone was asking for permission to use the microphone.
    if (this.starting !== start) return void this.recorder.stop();
    this.starting = undefined;
    this.recordedSeconds.set(0);
    this.ticker = setInterval(() => this.recordedSeconds.update((seconds = 0) => seconds + 1), 1000);
  }

  /** Stops the recording. Undefined if there was none. */
  async endRecord(): Promise<File | undefined> {
    this.starting = undefined;
    clearInterval(this.ticker);
    if (this.recordedSeconds() === undefined) return undefined;
    this.recordedSeconds.set(undefined);
    const sound = await this.recorder.stop();
    if (!sound?.size) return undefined;
    const kind = /\/(\w+)/.exec(sound.type)?.[1] ?? 'webm';
    return new File([sound], `record${Date.now()}.${kind}`, { type: sound.type });
  }
}
