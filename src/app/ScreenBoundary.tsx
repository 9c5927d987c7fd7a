import { Component, Suspense, type ReactNode } from 'react';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonList } from '@/components/states/Skeleton';
import { loadPageAgain } from '@/platform/browserPage';

interface ScreenBoundaryProps {
  children: ReactNode;
}

/** Stands around every screen: a fault in one doesn't take the others down, and one on its way shows its outline. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };
  private hasTriedAgain = false;

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  /** A browser's page that was open during an update looks for files that are gone, until it is loaded again. */
  override componentDidCatch() {
    if (this.hasTriedAgain) void loadPageAgain();
  }

  private tryAgain = () => {
    this.hasTriedAgain = true;
    this.setState({ hasFailed: false });
  };

  override render() {
    if (this.state.hasFailed) {
      return (
        <ScreenContainer>
          <ErrorState onRetry={this.tryAgain} />
        </ScreenContainer>
      );
    }
    return <Suspense fallback={<Outline />}>{this.props.children}</Suspense>;
  }
}

function Outline() {
  return (
    <ScreenContainer scroll={false}>
      <SkeletonList />
    </ScreenContainer>
  );
}
