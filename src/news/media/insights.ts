/*
 * Records what a viewer does with a film and condenses it into a payload. Calls from a player
 * append events, and some first take back the last event when the new call shows that it meant
 * nothing. Nothing is thinned out until take(), which needs a known duration to choose a milestone
 * size, compresses the list and empties it. The session id stays the same for the life of a
 * recorder, so several payloads can belong to one viewing.
 */
import { nanoid } from 'nanoid';
import type { VideoInsightsMetaData } from './PostVideo';

export interface VideoInsightsEvent {
  eventType: 'start' | 'playback' | 'pause' | 'resume' | 'seek' | 'end' | 'leave' | 'playback_rate_change';
  eventTimeInMillis: number;
  currentTimeInSeconds: number;
  playbackRate: number;
}

export interface VideoInsightsPayload extends VideoInsightsMetaData {
  milestoneSizeInPercent: number;
  durationInSeconds: number;
  events: VideoInsightsEvent[];
  sessionId: string;
  mediumType: 'video';
}

/**
 * Divisors of 100, so that a film is cut into a whole number of milestones.
 */
const MILESTONE_SIZES = [1, 2, 4, 5, 10, 25];
/** Seconds. Shorter films, and those that are hardly watched, say nothing. */
const SHORTEST_FILM = 10;
const SHORTEST_VIEW = 5;

/** Keeps what happens while a film is watched. Times are in seconds, positions in the film. */
export class InsightsRecorder {
  readonly #film: VideoInsightsMetaData;
  readonly #sessionId = nanoid();
  #events: VideoInsightsEvent[] = [];
  #duration = 0;
  #rate = 1;

  constructor(film: VideoInsightsMetaData) {
    this.#film = film;
  }

  start(): void {
    this.#add('start', 0);
  }

  progress(position: number): void {
    const last = this.#events.at(-1);
    // A pause stays the last event until play, seek or another action follows, which play() relies
    // on.
    if (last?.eventType === 'pause') return;
    // Players report old positions while they are still on their way to a new one.
    if (last?.eventType === 'seek' && position - last.currentTimeInSeconds < 0.8) return;
    this.#add('playback', position);
  }

  pause(): void {
    this.#repeatPosition('pause');
  }

  play(): void {
    const last = this.#events.at(-1);
    // A rate change during a pause hides that pause, so the resume is recorded here. The older
    // event is still in last, hence the next line returns and no second resume follows.
    if (last?.eventType === 'playback_rate_change') this.#repeatPosition('resume');
    if (last?.eventType !== 'pause') return;
    // A pause at 5100 ms with play at 5500 ms is 400 ms old and is removed without a trace.
    if (isYounger(last, 500)) this.#events.pop();
    else this.#repeatPosition('resume');
  }

  /** Dragging the slider reports many positions; the last one counts. */
  seek(target: number): void {
    const last = this.#events.at(-1);
    if (!last) return;
    // Three kinds of last event give way: a pause under 500 ms old, a progress report less than a
    // second from the target, and a seek under 200 ms old. Seeks to 20 and then 30 within 100 ms
    // leave only 30.
    const isReplaced =
      (last.eventType === 'pause' && isYounger(last, 500)) ||
      (last.eventType === 'playback' && Math.abs(target - last.currentTimeInSeconds) < 1) ||
      (last.eventType === 'seek' && isYounger(last, 200));
    if (isReplaced) this.#events.pop();
    this.#add('seek', target);
  }

  setDuration(duration: number): void {
    this.#duration = duration;
  }

  setRate(rate: number): void {
    if (rate === this.#rate) return;
    // Set before the event is added, so that the event carries the new rate. Without earlier
    // events only the rate is kept.
    this.#rate = rate;
    this.#repeatPosition('playback_rate_change');
  }

  end(): void {
    // Browsers fire pause just before ended, and that pause is not the viewer's.
    if (this.#events.at(-1)?.eventType === 'pause') this.#events.pop();
    this.#add('end', this.#duration);
  }

  leave(): void {
    const last = this.#events.at(-1)?.eventType;
    if (last !== 'end' && last !== 'leave') this.#repeatPosition('leave');
  }

  /** Hands over what is worth sending, and begins anew. */
  take(): VideoInsightsPayload | undefined {
    const isWatched = this.#events.some(({ currentTimeInSeconds }) => currentTimeInSeconds >= SHORTEST_VIEW);
    // A list that does not begin with start, as after an earlier take(), is sent even if no
    // position reaches five seconds.
    const isWorthSending = isWatched || (this.#events[0] && this.#events[0].eventType !== 'start');
    // The events stay in place here, so a later call can still send them. A duration of 0 also
    // ends here, before compress() divides by it.
    if (!isWorthSending || this.#duration < SHORTEST_FILM) return undefined;
    const milestoneSizeInPercent = milestoneSize(this.#duration);
    const events = compress(this.#events, this.#duration, milestoneSizeInPercent);
    this.#events = [];
    return {
      milestoneSizeInPercent,
      durationInSeconds: this.#duration,
      events,
      sessionId: this.#sessionId,
      mediumType: 'video',
      ...this.#film,
    };
  }

  /**
   * For calls that bring no position of their own; on an empty list they record nothing.
   */
  #repeatPosition(eventType: VideoInsightsEvent['eventType']): void {
    const last = this.#events.at(-1);
    if (last) this.#add(eventType, last.currentTimeInSeconds);
  }

  #add(eventType: VideoInsightsEvent['eventType'], currentTimeInSeconds: number): void {
    this.#events.push({
      eventType,
      eventTimeInMillis: Date.now(),
      currentTimeInSeconds,
      playbackRate: this.#rate,
    });
  }
}

const isYounger = ({ eventTimeInMillis }: VideoInsightsEvent, age: number): boolean =>
  Date.now() - eventTimeInMillis < age;

/** Long films are cut into smaller shares than short ones. */
function milestoneSize(duration: number): number {
  // Two hours give 500 / 7200, which rounds to 0 and is raised to 1.
  const wanted = Math.max(1, Math.round(500 / duration));
  const distance = (size: number) => Math.abs(size - wanted);
  // The strict comparison lets the smaller size win a tie: a wanted 3 becomes 2, not 4.
  return MILESTONE_SIZES.reduce((nearest, size) => (distance(size) < distance(nearest) ? size : nearest));
}

/** Keeps one progress report for each milestone that was watched, and everything the viewer did. */
function compress(events: VideoInsightsEvent[], duration: number, size: number): VideoInsightsEvent[] {
  const milestone = ({ currentTimeInSeconds }: VideoInsightsEvent) =>
    Math.floor((currentTimeInSeconds / duration) * (100 / size));
  // Only neighbouring events share a run, so a part that is watched again after a jump back is
  // reported again.
  const runs: VideoInsightsEvent[][] = [];
  for (const event of events) {
    const run = runs.at(-1);
    const last = run?.at(-1);
    if (run && last && milestone(last) === milestone(event)) run.push(event);
    else runs.push([event]);
  }
  // compressRun() puts progress behind the actions even if it came first, so the order of time is
  // restored here.
  return runs.flatMap(compressRun).sort((a, b) => a.eventTimeInMillis - b.eventTimeInMillis);
}

function compressRun(run: VideoInsightsEvent[]): VideoInsightsEvent[] {
  const actions = run.filter(({ eventType }) => eventType !== 'playback');
  const hasSeek = actions.some(({ eventType }) => eventType === 'seek');
  const progress = run.findLast(({ eventType }) => eventType === 'playback');
  // A run with a seek drops its progress, as the seek already names a position in that milestone.
  return hasSeek || !progress ? actions : [...actions, progress];
}
