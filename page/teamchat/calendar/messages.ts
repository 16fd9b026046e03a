/*
 * Holds the calendar's texts as react-intl descriptors, each with an id and an English default, in
 * one object that the components pass from to `formatMessage`. Texts without values are defined
 * together; those with placeholders are defined singly, with a type argument that names the values
 * they take. An id is "colab.calendar." followed by the key in the object, so renaming one calls
 * for renaming the other. `MonthGrid` also uses the ids of the weekdays as React keys, so those
 * must stay distinct.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * A name in braces must match both the type argument and the value passed by the caller: `summary`
 * with 4 people and 12 days reads "4 people · 12 days with activity". `dayTitle` labels the button
 * of a day cell as well as the drawer and its heading, so a new wording shows in all three.
 * `staleRegion`, `lastHb` and `lastSample` are alternatives, of which a person's details show at
 * most one. The tests render without translations and find the button for the next month by its
 * default text, so rewording that text breaks them.
 */
export const colabCalendarMessages = {
  ...defineMessages({
    close: { id: 'colab.calendar.close', defaultMessage: 'Close' },
    collabNote: {
      id: 'colab.calendar.collabNote',
      defaultMessage:
        'Only project-collaboration items are shown here (messages / follow-ups & assignments / milestones / reports, signings & payments / tickets / dispatch).',
    },
    daySubtitle: {
      id: 'colab.calendar.daySubtitle',
      defaultMessage: 'People who left a trace that day (sorted by activity count)',
    },
    footnote: {
      id: 'colab.calendar.footnote',
      defaultMessage:
        'Location = where the heartbeat landed (last one that day; falls back to the most recent) · Items come from group messages / follow-ups / assignments / milestones / reports / contracts / payments / tickets / dispatches / claims / skills',
    },
    hint: { id: 'colab.calendar.hint', defaultMessage: 'Esc goes back · click outside to close' },
    holidayOff: { id: 'colab.calendar.holidayOff', defaultMessage: 'Off' },
    holidayWork: { id: 'colab.calendar.holidayWork', defaultMessage: 'Work' },
    loadFailed: { id: 'colab.calendar.loadFailed', defaultMessage: 'Failed to load' },
    loading: { id: 'colab.calendar.loading', defaultMessage: 'Loading…' },
    loginHint: {
      id: 'colab.calendar.loginHint',
      defaultMessage: 'Check that you are signed in to AQO and the server is up to date',
    },
    nextMonth: { id: 'colab.calendar.nextMonth', defaultMessage: 'Next month' },
    noItems: {
      id: 'colab.calendar.noItems',
      defaultMessage: 'No project-collaboration activity that day.',
    },
    onlyPing: { id: 'colab.calendar.onlyPing', defaultMessage: 'Location ping only' },
    pickPerson: { id: 'colab.calendar.pickPerson', defaultMessage: 'Pick a person' },
    prevMonth: { id: 'colab.calendar.prevMonth', defaultMessage: 'Previous month' },
    sectionItems: { id: 'colab.calendar.sectionItems', defaultMessage: 'Activity & details' },
    subtitle: { id: 'colab.calendar.subtitle', defaultMessage: 'Who · where · doing what' },
    today: { id: 'colab.calendar.today', defaultMessage: 'Today' },
    weekFri: { id: 'colab.calendar.weekFri', defaultMessage: 'Fri' },
    weekMon: { id: 'colab.calendar.weekMon', defaultMessage: 'Mon' },
    weekSat: { id: 'colab.calendar.weekSat', defaultMessage: 'Sat' },
    weekSun: { id: 'colab.calendar.weekSun', defaultMessage: 'Sun' },
    weekThu: { id: 'colab.calendar.weekThu', defaultMessage: 'Thu' },
    weekTue: { id: 'colab.calendar.weekTue', defaultMessage: 'Tue' },
    weekWed: { id: 'colab.calendar.weekWed', defaultMessage: 'Wed' },
  }),
  backAll: defineMessage<{ count: MessageValue }>({
    id: 'colab.calendar.backAll',
    defaultMessage: 'Back to all {count}',
  }),
  dayTitle: defineMessage<{ count: MessageValue; day: MessageValue }>({
    id: 'colab.calendar.dayTitle',
    defaultMessage: '{count} people · {day}',
  }),
  imageCount: defineMessage<{ count: MessageValue }>({
    id: 'colab.calendar.imageCount',
    defaultMessage: 'Image ×{count}',
  }),
  lastHb: defineMessage<{ time: MessageValue }>({
    id: 'colab.calendar.lastHb',
    defaultMessage: 'Last heartbeat {time}',
  }),
  lastSample: defineMessage<{ time: MessageValue }>({
    id: 'colab.calendar.lastSample',
    defaultMessage: 'Last sample {time}',
  }),
  moreDetails: defineMessage<{ count: MessageValue }>({
    id: 'colab.calendar.moreDetails',
    defaultMessage: '{count} more',
  }),
  morePeople: defineMessage<{ count: MessageValue }>({
    id: 'colab.calendar.morePeople',
    defaultMessage: '+{count} more',
  }),
  staleRegion: defineMessage<{ date: MessageValue }>({
    id: 'colab.calendar.staleRegion',
    defaultMessage: 'inherited from {date}',
  }),
  summary: defineMessage<{ people: MessageValue; days: MessageValue }>({
    id: 'colab.calendar.summary',
    defaultMessage: '{people} people · {days} days with activity',
  }),
  yearMonth: defineMessage<{ month: MessageValue; year: MessageValue }>({
    id: 'colab.calendar.yearMonth',
    defaultMessage: '{month}/{year}',
  }),
}
