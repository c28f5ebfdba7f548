// Leagues and teams, which can be followed. No screen shows them yet, and no start loads this.
import type { OdooProvider } from '../../server/odoo-provider';
import { wholePicture } from '../providers/directory';

export const getLeagueFav = (server: OdooProvider): Promise<unknown> =>
  server.sendRequest('/website/app/top/league', {});

export const getLeague = (server: OdooProvider, params: object): Promise<unknown> =>
  server.sendRequest('/website/app/search/league', params);

export const getTeams = (server: OdooProvider, params: object): Promise<unknown> =>
  server.sendRequest('/website/app/search/team', params);

export const setFanTeam = (server: OdooProvider, ids: number | readonly number[]): Promise<unknown> =>
  server.sendRequest('/website/app/fan/to', { model: 'vorq.team', ids });

export const setIsConfigured = (server: OdooProvider, partner: number): Promise<unknown> =>
  server.objectupdate('res.partner', partner, { is_configured: true });

export const getLeagueImg = wholePicture('vorq.league');

export const getTeamImg = wholePicture('vorq.team');
