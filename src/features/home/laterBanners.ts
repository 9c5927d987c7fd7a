/** The banners that the home screen fetches once its first figures stand. */
export { RemindersWonBackBanner } from './RemindersWonBackBanner';
export { SetupBanner } from './SetupBanner';
