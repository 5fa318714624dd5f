import { Injectable } from '@angular/core';

/** Records speech. The web view of a phone does it as a browser does, after asking for the microphone. */
@Injectable({ providedIn: 'root' })
export class Recorder {
  private recorder?: MediaRecorder;

  get isAvailable(): boolean {
    return typeof MediaRecorder !== 'undefined' && !!navigator.mediaDevices;
  }

  /** Fails when the user doesn't allow the microphone. */
  async start(): Promise<void> {
    await this.stop();
    const recorder = new MediaRecorder(await navigator.mediaDevices.getUserMedia({ audio: true }));
    recorder.start();
    this.recorder = recorder;
  }

  /** What was recorded, with its true type; nothing when no recording runs. */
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
