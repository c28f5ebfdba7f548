import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { ListState } from '../ui/list/list-state';
import { PageBar } from '../ui/page/page-bar';

/** The place for a comment on what is shared. It holds nothing yet, and only its address leads here. */
@Component({
  selector: 'app-share-social-menu-comment',
  imports: [IonContent, IonHeader, ListState, PageBar],
  template: `
    <ion-header><app-page-bar title="communityShareSocialMenuComment" /></ion-header>
    <ion-content><app-list-state state="empty" /></ion-content>
  `,
})
export class CommunityShareSocialMenuCommentPage {}
