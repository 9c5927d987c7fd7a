import { registerRootComponent } from 'expo';
import { Text, View } from 'react-native';

/** The least that an app of the same framework can be. */
function EmptyApp() {
  return (
    <View>
      <Text testID="ready">Ready</Text>
    </View>
  );
}

registerRootComponent(EmptyApp);
