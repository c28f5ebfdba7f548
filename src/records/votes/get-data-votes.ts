import { Injectable, inject } from '@angular/core';
import { OdooProvider } from '../../server/odoo-provider';

export type Vote = 'like' | 'dislike';

/** Votes on posts, firms, services and events, and the following of partners. The server turns round what there is. */
@Injectable({ providedIn: 'root' })
export class VotesProvider {
  private readonly odoo = inject(OdooProvider);

  setVotes(object_id: number, type: Vote, object_model: string): Promise<{ likes: number; dislikes: number }> {
    return this.odoo.sendRequest('/votes/set_vote/', { object_id, object_model, type });
  }

  setFollow(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/toggle_follow', { id });
  }

  /** For firms and services. The route takes the id alone, whatever it is the id of. */
  setFans(id: number, _model: string): Promise<unknown> {
    return this.setFollow(id);
  }
}
