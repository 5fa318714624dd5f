import { TestBed } from '@angular/core/testing';
import { VideoComponent } from './video.component';

describe('VideoComponent', () => {
  const play = vi.fn(async () => undefined);
  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(play);
    vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
  });

  function open() {
    const fixture = TestBed.createComponent(VideoComponent);
    fixture.componentRef.setInput('src', 'https://films.test/lane.webm');
    fixture.detectChanges();
    fixture.componentInstance.loadstart();
    return fixture;
  }

  it('does not start after it was closed', () => {
    const film = open();
    vi.advanceTimersByTime(2499);
    film.destroy();
    vi.advanceTimersByTime(5000);
    expect(play).not.toHaveBeenCalled();
  });

  it('plays muted if the browser refuses sound', async () => {
    play.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'));
    const film = open().componentInstance;
    await vi.advanceTimersByTimeAsync(2500);
    expect([film.element.muted, film.loading(), play.mock.calls.length]).toEqual([true, false, 2]);
  });
});
