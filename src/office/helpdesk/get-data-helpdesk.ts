import { repaired } from '../../records/repaired';

/** Turns a team or a ticket, as its editor holds it, into what the server writes. */
export const GetDataHelpdesk = {
  repairHelpdeskToSave: (team: object) => repaired(team, { relations: ['supervisor_id', 'priority_id'] }),
  repairTicketToSave: (ticket: object) => repaired(ticket, { times: ['date'], days: ['date_deadline'] }),
};
