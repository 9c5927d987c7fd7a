const { withMainActivity } = require('expo/config-plugins');

const edited = require('./edited');

// Android starts the screen anew with the link of its first start, when it had put the app away or somebody opens it
// from the list of recent apps.
const LEADS_ONCE = `val isOpenedAgain = intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isOpenedAgain) intent.data = null
    `;

// A tap on a reminder may bring back a screen that Android had put away. The app asks for the link once it runs, and
// React Native would answer with that of the first start.
const LATEST_LINK = `

  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }`;

// React Native colours the signs of the system's bar below the app once, as the phone's colours were at the start.
const SIGNS_IN_SIGHT = `

  override fun onConfigurationChanged(newConfig: android.content.res.Configuration) {
    super.onConfigurationChanged(newConfig)
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.Q) return
    val night = newConfig.uiMode and android.content.res.Configuration.UI_MODE_NIGHT_MASK
    androidx.core.view.WindowCompat.getInsetsController(window, window.decorView).isAppearanceLightNavigationBars =
      night != android.content.res.Configuration.UI_MODE_NIGHT_YES
  }`;

/** Android shows the root component under the app's own name, and a tapped reminder leads to its screen once. */
module.exports = function withStart(config) {
  return withMainActivity(config, (project) => {
    const { modResults } = project;
    modResults.contents = edited(modResults.contents, [
      [
        'getMainComponentName(): String = "main"',
        `getMainComponentName(): String = "${config.name}"${LATEST_LINK}${SIGNS_IN_SIGHT}`,
      ],
      ['super.onCreate(null)', `${LEADS_ONCE}super.onCreate(null)`],
    ]);
    return project;
  });
};
