/*
 * Loads the journeys and their navigator through React Query and derives from the records what is
 * new, read or completed. The order of the list and the counts rest on the same small tests of a
 * step's two dates.
 */
import { useQuery } from '@tanstack/react-query';
import { FlagMgr } from '@/core/flags';
import { type JourneyRecord, type JourneyStepRecord, JourneysAdminApi, JourneysApi } from './JourneysApi';

const journeysApi = new JourneysApi();
const journeysAdminApi = new JourneysAdminApi();

export const isJourneyNavigatorEnabled = (): boolean => FlagMgr.has('JOURNEY_NAVIGATOR');

export const useJourneysOverview = () =>
  useQuery({ queryKey: ['journeys'], queryFn: ({ signal }) => journeysApi.getJourneysOverview(signal) });

export const useJourneyNavigator = () =>
  useQuery({
    queryKey: ['navigator'],
    // The signal lets React Query abort the request when its result is no longer wanted.
    queryFn: ({ signal }) => journeysAdminApi.getJourneyNavigator(signal),
  });

/**
 * A marker that is null or absent counts as nothing new.
 */
export const hasUnreadMarker = ({ unreadMarker }: JourneyRecord): boolean => unreadMarker?.present === true;

export const isReceived = ({ receivedAt }: JourneyStepRecord): boolean => Boolean(receivedAt);
export const isNew = (step: JourneyStepRecord): boolean => isReceived(step) && !step.readAt;

export function countSteps({ steps }: JourneyRecord) {
  const received = steps.filter(isReceived);
  const fresh = received.filter(isNew);
  return { all: steps.length, read: received.length - fresh.length, fresh: fresh.length };
}

/**
 * A journey without steps is completed too, as 0 equals 0.
 */
export function isCompleted(journey: JourneyRecord): boolean {
  const { all, read } = countSteps(journey);
  return read === all;
}

/** Journeys with something new come first, completed ones last. */
export function compareJourneys(a: JourneyRecord, b: JourneyRecord): number {
  return Math.sign(rank(a) - rank(b));
}

/**
 * The marker is asked first, so a journey that carries it leads even if all its steps are read.
 */
const rank = (journey: JourneyRecord): number =>
  hasUnreadMarker(journey) ? 0 : isCompleted(journey) ? 2 : 1;
