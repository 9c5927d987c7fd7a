import type { Surface } from './surface';

interface Container {
  getRootState: () => { routeNames: string[]; routes: { name: string; state?: { routeNames?: string[] } }[] };
  resetRoot: (state: object) => void;
}

interface Fiber {
  ref?: { current?: Partial<Container> };
  return: Fiber | null;
}

/** Opens any screen by the name of its route, without the way that leads there. */
export function createNavigation(surface: Surface, toApp: <Value>(value: Value) => Value) {
  /** The container stands above any screen: a release has no names to ask for it. */
  function container(): Container {
    const [screen] = surface.all(({ name }) => name === 'RNSScreen');
    let fiber = screen?.instance as Fiber | null | undefined;
    while (fiber && !fiber.ref?.current?.resetRoot) fiber = fiber.return;
    if (!fiber) throw new Error('The app shows no screen.');
    return fiber.ref!.current as Container;
  }

  const sections = () => container().getRootState().routes[0]?.state?.routeNames ?? [];

  /** The screens that whoever is signed in may open. */
  const routes = () => [...sections(), ...container().getRootState().routeNames];

  return {
    routes,
    open(name: string, params?: object) {
      if (!routes().includes(name))
        throw new Error(`“${name}” isn't among the screens: ${routes().join(', ')}`);
      const state = sections().includes(name)
        ? { index: 0, routes: [{ name: 'Sections', state: { routes: [{ name, params }] } }] }
        : { index: 1, routes: [{ name: 'Sections' }, { name, params }] };
      container().resetRoot(toApp(state));
    },
  };
}
