/** What the home screen shows once its first figures stand. */
export { RemindersWonBackBanner } from './RemindersWonBackBanner';
export { SetupBanner } from './SetupBanner';
