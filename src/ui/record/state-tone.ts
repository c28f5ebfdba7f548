type Meaning = 'info' | 'success' | 'warning' | 'danger';

/** How a badge is coloured: by what it means, or by the number of a colour that somebody chose. */
export type Tone = Meaning | `color-${number}`;

const STATES: Readonly<Record<Meaning, readonly string[]>> = {
  info: ['sent', 'toapprove', 'sale', 'purchase', 'in_progress', 'assigned', 'qualified', 'negotiation'],
  success: ['approved', 'open', 'done', 'won', 'paid', 'posted', 'reconciled', 'offer_confirm'],
  warning: [
    'pending',
    'new',
    'proposition',
    'confirmed',
    'waiting',
    'to approve',
    'partially_available',
    'offer',
    'on_hold',
    'wait_confirmation',
  ],
  danger: ['cancel', 'lost'],
};

/** The colour of a document's state: under way, done, waiting or refused. What has not begun has none. */
export function stateTone(state: string | false | undefined): Tone | undefined {
  return (Object.keys(STATES) as Meaning[]).find((tone) => STATES[tone].includes((state || '').toLowerCase()));
}

/** The server numbers the colours of tags from 0 to 10. */
export function colorTone(color: number | false | undefined): Tone | undefined {
  return typeof color === 'number' && color >= 0 && color <= 10 ? `color-${color}` : undefined;
}

const STAGE_COLORS: Readonly<Record<number, number>> = { 1: 2, 2: 2, 3: 8, 4: 6, 5: 8, 6: 1, 7: 0, 8: 5, 10: 1, 11: 4 };

/** The stages of tickets and tasks have their colours by their ids. */
export const stageTone = (stage: number | undefined): Tone | undefined => colorTone(STAGE_COLORS[stage ?? 0]);
