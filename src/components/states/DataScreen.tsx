import { createElement, isValidElement, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ScreenQuery } from '@/data/useScreenData';
import { spacing } from '@/theme/tokens';

import { ErrorState } from './ErrorState';
import {
  SkeletonDashboard,
  SkeletonDelay,
  SkeletonDetail,
  SkeletonForm,
  SkeletonGrid,
  SkeletonList,
} from './Skeleton';
import { StaleBanner } from './StaleBanner';
import type { ScreenList } from '../layout/ScreenBody';
import { ScreenContainer, type ScreenContainerProps } from '../layout/ScreenContainer';
import { useBillingPath } from '../motion/BillingPath';

const SKELETONS = {
  list: SkeletonList,
  detail: SkeletonDetail,
  form: SkeletonForm,
  grid: SkeletonGrid,
  dashboard: SkeletonDashboard,
};

/** What the frame shows whether or not there are data. */
type FrameProps = Pick<
  ScreenContainerProps,
  | 'compactHeader'
  | 'contentGap'
  | 'header'
  | 'headerScrolls'
  | 'keyboardAvoiding'
  | 'maxWidth'
  | 'testID'
  | 'topInset'
>;

type ContentProps<Item> = Pick<
  ScreenContainerProps<Item>,
  'fab' | 'fadeIn' | 'footer' | 'listKey' | 'scroll' | 'scrollRef'
>;

type DataQuery<Data> = Omit<ScreenQuery<Data>, 'refresh' | 'setData'> &
  Partial<Pick<ScreenQuery<Data>, 'refresh'>>;

/** The rows of a plain or paged answer; a list of anything else names the type of its rows itself. */
type RowOf<Data> = Data extends readonly (infer Row)[]
  ? Row
  : Data extends { items: readonly (infer Row)[] }
    ? Row
    : unknown;

interface DataScreenProps<Data, Item> extends FrameProps, ContentProps<Item> {
  query: DataQuery<Data>;
  /** Draws the loaded data; a screen that is one long list gives `list` instead. */
  children?: (data: Data) => ReactNode;
  list?: ScreenList<Item> | ((data: Data) => ScreenList<Item> | null | undefined);
  /** The shape of what is coming. */
  skeleton?: keyof typeof SKELETONS | ReactElement;
  /** Offers pull to refresh. */
  refreshable?: boolean;
  /** Says so when the data couldn't be refreshed. */
  staleBanner?: boolean;
  /** Stays usable over the error when nothing could be loaded. */
  errorAbove?: ReactNode;
}

/** A screen about something that the server knows: loading, failed, or loaded and perhaps out of date. */
export function DataScreen<Data, Item = RowOf<Data>>({
  query,
  children,
  list,
  skeleton = 'list',
  refreshable = false,
  staleBanner = true,
  errorAbove,
  fadeIn,
  footer,
  fab,
  listKey,
  scroll,
  scrollRef,
  maxWidth = list ? 'list' : undefined,
  ...frameProps
}: DataScreenProps<Data, Item>) {
  const isBilling = useBillingPath();
  const frame = { ...frameProps, maxWidth };
  const { data, error, reload, refresh = reload } = query;

  if (query.loading || (data === undefined && !error)) {
    return (
      <ScreenContainer {...frame} scroll={false}>
        <SkeletonDelay>
          {isValidElement(skeleton) ? skeleton : createElement(SKELETONS[skeleton] ?? SkeletonList)}
        </SkeletonDelay>
      </ScreenContainer>
    );
  }

  if (data === undefined) {
    return (
      <ScreenContainer {...frame}>
        {errorAbove}
        <ErrorState message={error?.message} onRetry={reload} />
      </ScreenContainer>
    );
  }

  const listProps = typeof list === 'function' ? list(data) : list;
  const banner = staleBanner && error && (
    <StaleBanner loadedAt={query.loadedAt} reload={reload} animateIn={!listProps} />
  );

  return (
    <ScreenContainer
      {...frame}
      scroll={scroll}
      scrollRef={scrollRef}
      list={listProps && banner ? withBanner(listProps, banner) : (listProps ?? undefined)}
      listKey={listKey}
      refreshing={query.refreshing}
      onRefresh={refreshable ? refresh : undefined}
      footer={footer}
      fab={fab}
      fadeIn={fadeIn ?? !isBilling}
      dimmed={query.switching}
      progress={query.switching}
    >
      {!listProps && (
        <>
          {banner}
          {children?.(data)}
        </>
      )}
    </ScreenContainer>
  );
}

/** Puts the banner over the list's own header, where it scrolls with the rows. */
function withBanner<Item>(list: ScreenList<Item>, banner: ReactElement): ScreenList<Item> {
  const header = list.ListHeaderComponent;
  return {
    ...list,
    ListHeaderComponent: (
      <>
        <View style={styles.aboveList}>{banner}</View>
        {header && (isValidElement(header) ? header : createElement(header))}
      </>
    ),
  };
}

const styles = StyleSheet.create({
  aboveList: { paddingBottom: spacing.lg },
});
