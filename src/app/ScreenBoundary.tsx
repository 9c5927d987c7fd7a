import { Component, Suspense, type ReactNode } from 'react';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonList } from '@/components/states/SkeletonList';

interface ScreenBoundaryProps {
  children: ReactNode;
}

/** Stands around every screen: a fault in one doesn't take the others down, and one on its way shows its outline. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override render() {
    if (this.state.hasFailed) {
      return (
        <ScreenContainer>
          <ErrorState onRetry={() => this.setState({ hasFailed: false })} />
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
