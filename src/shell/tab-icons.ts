export {
  briefcase,
  briefcaseOutline,
  business,
  businessOutline,
  chatbubbles,
  chatbubblesOutline,
  documents,
  documentsOutline,
  home,
  homeOutline,
  newspaper,
  newspaperOutline,
} from 'ionicons/icons';
