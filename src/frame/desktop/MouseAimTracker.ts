export interface Point {
  x: number;
  y: number;
}

type Box = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>;

const REST = 100;
const MOST_SKIPPED_STOPS = 10;

/**
 * For each place of the pointer around a box, from its upper left to its lower right: the two corners that face it.
 * Nothing in the middle, where the pointer is inside.
 */
const FACING_CORNERS = [
  ['bottom left', 'top right'],
  ['top left', 'top right'],
  ['top left', 'bottom right'],
  ['bottom left', 'top left'],
  null,
  ['top right', 'bottom right'],
  ['bottom right', 'top left'],
  ['bottom right', 'bottom left'],
  ['top right', 'bottom left'],
] as const;

/** A row that opens flyouts and asks before it reacts to the pointer. */
export class AimSource {
  readonly targets = new Set<AimTarget>();
  readonly watch: PointerWatch;

  constructor(
    readonly element: Element,
    readonly react: { enter(): void; leave(): void },
  ) {
    this.watch = new PointerWatch(element, (isOver) => {
      // The flyouts hear the same event, and have to know first where the pointer is.
      setTimeout(() => {
        if (this.watch.isStopped || isOver === this.watch.isOver) return;
        if (isOver) MouseAimTracker.requestMouseEnter(this);
        else MouseAimTracker.requestMouseLeave(this);
      });
    });
  }

  /** Whether the pointer is in one of its flyouts, or heads for it. */
  isInUse(): boolean {
    return [...this.targets].some(({ watch, aiming }) => watch.isOver || aiming);
  }

  forceMouseEnter(): void {
    this.watch.settle(true);
    this.react.enter();
  }

  forceMouseLeave(): void {
    this.watch.settle(false);
    this.react.leave();
  }

  dispose(): void {
    this.watch.stop();
    MouseAimTracker.forget(this);
  }
}

/** A flyout that the pointer may be heading for. */
export class AimTarget {
  readonly watch: PointerWatch;
  aiming = false;
  #skippedStops = 0;
  #stopTimer?: number;
  #maxDistance?: number;
  /** How near the pointer has come, from 0 to 1. Null after a rest: then any move towards the flyout counts. */
  #approach: number | null = Number.POSITIVE_INFINITY;

  constructor(readonly element: Element) {
    // Its edge lies beneath the dropdown, where the flyout itself hears nothing of the pointer.
    this.watch = new PointerWatch(element, (isOver) => this.watch.settle(isOver), document);
    MouseAimTracker.targets.add(this);
  }

  /** The pointer moves towards the flyout. */
  triggerAimMove(distance: number): void {
    this.#maxDistance ??= distance;
    const approach = Math.round((1 - distance / this.#maxDistance) * 1000) / 1000;
    if (this.#approach === null || this.#approach < approach || this.aiming) {
      this.aiming = true;
      this.#skippedStops = 0;
      this.#stopSoon();
    }
    this.#approach = approach;
  }

  /** The pointer moves elsewhere; a few such moves are forgiven. */
  triggerAimStop(): void {
    clearTimeout(this.#stopTimer);
    if (!this.aiming) return;
    if (this.#skippedStops >= MOST_SKIPPED_STOPS) {
      this.#reset();
      return;
    }
    this.#skippedStops++;
    this.#stopSoon();
  }

  dispose(): void {
    clearTimeout(this.#stopTimer);
    this.watch.stop();
    MouseAimTracker.targets.delete(this);
  }

  #stopSoon(): void {
    clearTimeout(this.#stopTimer);
    this.#stopTimer = window.setTimeout(() => {
      this.#reset();
      if (!this.watch.isOver) MouseAimTracker.aimStopped();
    }, REST);
  }

  #reset(): void {
    this.aiming = false;
    this.#approach = null;
    this.#skippedStops = 0;
    this.#maxDistance = undefined;
  }
}

/**
 * On its way from a row to the flyout beside it the pointer crosses other rows. While it moves towards an open
 * flyout those rows are not entered and the flyout's own row is not left; when it rests, that is made up for.
 */
class AimTracker {
  readonly targets = new Set<AimTarget>();
  #position?: Point;
  #previous?: Point;
  #deferredEnter?: AimSource;
  #deferredLeave?: AimSource;

  constructor() {
    document.addEventListener('mousemove', ({ clientX, clientY }) => {
      this.#position = { x: clientX, y: clientY };
      this.#checkAim(this.#position);
      this.#previous = this.#position;
    });
  }

  #checkAim(position: Point): void {
    const previous = this.#previous;
    const hasMoved = previous && (previous.x !== position.x || previous.y !== position.y);
    for (const target of this.targets) {
      const isTested = previous && (hasMoved || target.aiming);
      const distance = isTested && aimDistance(previous, position, target.element.getBoundingClientRect());
      if (distance) target.triggerAimMove(distance);
      else target.triggerAimStop();
    }
  }

  requestMouseEnter(source: AimSource): void {
    const isRefused = [...this.targets].some(({ aiming }) => aiming);
    this.#deferredEnter = isRefused ? source : undefined;
    if (!isRefused) source.forceMouseEnter();
  }

  requestMouseLeave(source: AimSource): void {
    const isRefused = source.isInUse();
    this.#deferredLeave = isRefused ? source : undefined;
    if (!isRefused) source.forceMouseLeave();
  }

  /** The pointer rests: what was refused last is asked again. */
  aimStopped(): void {
    const [entered, left] = [this.#deferredEnter, this.#deferredLeave];
    if (entered && this.#isOver(entered)) this.requestMouseEnter(entered);
    if (left && !this.#isOver(left)) this.requestMouseLeave(left);
  }

  forget(source: AimSource): void {
    if (this.#deferredEnter === source) this.#deferredEnter = undefined;
    if (this.#deferredLeave === source) this.#deferredLeave = undefined;
  }

  #isOver({ element }: AimSource): boolean {
    return this.#position !== undefined && isWithin(this.#position, element.getBoundingClientRect());
  }
}

/** Follows whether the pointer is over an element. While it is, the whole document tells when it leaves. */
class PointerWatch {
  isOver = false;
  isStopped = false;
  #listening = new AbortController();

  /** `report` hears of every event that speaks against the known state, until `settle` accepts it. */
  constructor(
    readonly element: Element,
    readonly report: (isOver: boolean) => void,
    readonly entrance: EventTarget = element,
  ) {
    this.#listen();
  }

  settle(isOver: boolean): void {
    this.isOver = isOver;
    this.#listen();
  }

  stop(): void {
    this.isStopped = true;
    this.#listening.abort();
  }

  #listen(): void {
    this.#listening.abort();
    if (this.isStopped) return;
    this.#listening = new AbortController();
    const { signal } = this.#listening;
    const root = this.isOver ? document : this.entrance;
    root.addEventListener('mousemove', (event) => this.#read(event as MouseEvent), { signal });
    if (this.isOver) document.addEventListener('mouseout', (event) => this.#read(event), { signal });
  }

  #read({ type, relatedTarget, clientX: x, clientY: y }: MouseEvent): void {
    const hasLeftWindow = type === 'mouseout' && !relatedTarget;
    const isOver = !hasLeftWindow && isWithin({ x, y }, this.element.getBoundingClientRect());
    if (isOver !== this.isOver) this.report(isOver);
  }
}

/**
 * How far the pointer still is from the box when its last move led into the triangle between its previous position
 * and the box's facing corners; nothing when it moves elsewhere or is inside.
 */
export function aimDistance(previous: Point, position: Point, box: Box): number | undefined {
  const column = position.x < box.left ? 0 : position.x > box.right ? 2 : 1;
  const row = position.y < box.top ? 0 : position.y > box.bottom ? 2 : 1;
  const names = FACING_CORNERS[row * 3 + column];
  if (!names) return undefined;
  const [first, second] = names.map((name): Point => {
    const [vertical, horizontal] = name.split(' ') as ['top' | 'bottom', 'left' | 'right'];
    return { x: box[horizontal], y: box[vertical] };
  }) as [Point, Point];
  if (!isInside(position, [first, previous, second])) return undefined;
  const isBeside = column === 1 || row === 1;
  const goal = isBeside
    ? {
        x: Math.min(Math.max(position.x, box.left), box.right),
        y: Math.min(Math.max(position.y, box.top), box.bottom),
      }
    : first;
  return Math.max(1, Math.round(Math.hypot(goal.x - position.x, goal.y - position.y)));
}

/** Counts the edges that a ray from the point to the right crosses. */
function isInside({ x, y }: Point, corners: Point[]): boolean {
  return corners.reduce((inside, corner, index) => {
    const next = corners[(index + 1) % corners.length] as Point;
    const crosses =
      corner.y > y !== next.y > y &&
      x < ((next.x - corner.x) * (y - corner.y)) / (next.y - corner.y) + corner.x;
    return crosses ? !inside : inside;
  }, false);
}

const isWithin = ({ x, y }: Point, { left, right, top, bottom }: Box): boolean =>
  x >= left && x <= right && y >= top && y <= bottom;

export const MouseAimTracker = new AimTracker();
