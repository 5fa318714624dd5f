import { Injectable } from '@angular/core';

/** Records speech. Phones and browsers do this in the same way, after asking for the microphone. */
@Injectable({ providedIn: 'root' })
export class Recorder {
  private recorder?: MediaRecorder;

  get isAvailable(): boolean {
    return typeof MediaRecorder !== 'undefined' && !!navigator.mediaDevices;
  }

  /** Fails if the user refuses access to the microphone. */
  async start(): Promise<void> {
    await this.stop();
    const recorder = new MediaRecorder(await navigator.mediaDevices.getUserMedia({ audio: true }));
    recorder.start();
    this.recorder = recorder;
  }

  /** The recording with its real media type. Undefined if nothing is being recorded. */
  async stop(): Promise<Blob | undefined> {
    const recorder = this.recorder;
    if (!recorder) return undefined;
    this.recorder = undefined;
    const recorded = new Promise<Blob>(done => (recorder.ondataavailable = event => done(event.data)));
    recorder.stop();
    for (const track of recorder.stream.getTracks()) track.stop();
    return recorded;
  }
}
