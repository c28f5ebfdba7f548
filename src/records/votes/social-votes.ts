// No screen uses this yet, and no start loads it: the vote bar leaves it to the server whether a guest may vote.
import { Injectable, inject } from '@angular/core';
import { LocalConfigProvider } from '../../storage/local-config';
import { type Voted, Votes } from './votes';

/** Votes of whoever has signed in; a guest's changes nothing. */
@Injectable({ providedIn: 'root' })
export class SocialVotes {
  private readonly config = inject(LocalConfigProvider);
  private readonly votes = inject(Votes);

  async setSocialLike(data: Voted, model: string): Promise<void> {
    if (this.config.isLogin()) await this.votes.setVote(data, 'like', model);
  }

  async setSocialDisLike(data: Voted, model: string): Promise<void> {
    if (this.config.isLogin()) await this.votes.setVote(data, 'dislike', model);
  }
}
