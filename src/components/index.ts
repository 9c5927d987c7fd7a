export { AppButton } from './buttons/AppButton';
export { AppIconButton } from './buttons/AppIconButton';

export { AppCard } from './cards/AppCard';
export { DangerZone } from './cards/DangerZone';
export { DisclosureButton } from './cards/DisclosureButton';
export { KpiCard } from './cards/KpiCard';
export { QuickActionTile } from './cards/QuickActionTile';
export { StatusStepper } from './cards/StatusStepper';
export { Timeline } from './cards/Timeline';

export { AnimatedNumber } from './display/AnimatedNumber';
export { Avatar } from './display/Avatar';
export { CardList } from './display/CardList';
export { DeltaChip } from './display/DeltaChip';
export { FlashOverlay } from './display/FlashOverlay';
export { IconBadge } from './display/IconBadge';
export { MoneyText } from './display/MoneyText';
export { PermissionGuard } from './display/PermissionGuard';
export { ReconciliationPill } from './display/ReconciliationPill';
export { StatusChip } from './display/StatusChip';
export { SuccessMark } from './display/SuccessMark';

export { FormError } from './feedback/FormError';
export { InfoNote } from './feedback/InfoNote';
export { InlineBanner } from './feedback/InlineBanner';
export { NetworkStatus } from './feedback/NetworkStatus';
export { SnackbarProvider } from './feedback/SnackbarProvider';
export { SyncDetailsSheet } from './feedback/SyncDetailsSheet';
export { SyncStatusIndicator } from './feedback/SyncStatusIndicator';
export { TopProgress } from './feedback/TopProgress';
export { useSnackbar } from './feedback/useSnackbar';

export { AppTextInput } from './fields/AppTextInput';
export { ChoiceChips } from './fields/ChoiceChips';
export { DateField } from './fields/DateField';
export { ExpiryField } from './fields/ExpiryField';
export { LeaveGuard } from './fields/LeaveGuard';
export { NumberStepper } from './fields/NumberStepper';
export { SegmentedField } from './fields/SegmentedField';
export { SelectField } from './fields/SelectField';
export { SwitchRow } from './fields/SwitchRow';
export { useLeaveGuard } from './fields/useLeaveGuard';

export { AppHeader } from './layout/AppHeader';
export { BottomInsetProvider } from './layout/BottomInsetProvider';
export { Fab } from './layout/Fab';
export { FormGrid } from './layout/FormGrid';
export { gridColumns } from './layout/gridColumns';
export { listPaneWidth } from './layout/listPaneWidth';
export { MasterDetail } from './layout/MasterDetail';
export { ResponsiveGrid } from './layout/ResponsiveGrid';
export { ScreenContainer } from './layout/ScreenContainer';
export { StickyActionBar } from './layout/StickyActionBar';
export { useBottomInset } from './layout/useBottomInset';
export { useGridColumns } from './layout/useGridColumns';
export { useMasterDetail } from './layout/useMasterDetail';
export { usePane } from './layout/usePane';

export { FilterChips } from './lists/FilterChips';
export { ListGroup } from './lists/ListGroup';
export { ListRow } from './lists/ListRow';
export { ListSegment } from './lists/ListSegment';
export { SectionHeader } from './lists/SectionHeader';
export { Stagger } from './lists/Stagger';
export { useListEntrance } from './lists/useListEntrance';

export { BillingPath } from './motion/BillingPath';
export { Collapsible } from './motion/Collapsible';
export { FadeInView } from './motion/FadeInView';
export { HIDDEN } from './motion/hidden';
export { LoopRegistry } from './motion/LoopRegistry';
export { MotionProvider } from './motion/MotionProvider';
export { PressableScale } from './motion/PressableScale';
export { useBillingPath } from './motion/useBillingPath';
export { useFocusLoop } from './motion/useFocusLoop';
export { useLoopRegistry } from './motion/useLoopRegistry';
export { useMotion, useReducedMotion } from './motion/useMotion';

export { AppDialog } from './overlays/AppDialog';
export { BottomSheet } from './overlays/BottomSheet';
export { PortalBridge } from './overlays/PortalBridge';

export { BranchChip } from './session/BranchChip';
export { BranchPicker } from './session/BranchPicker';
export { LanguageSwitch } from './session/LanguageSwitch';
export { RecentPicksProvider } from './session/RecentPicksProvider';
export { useRecentPicks } from './session/useRecentPicks';

export { AppLoader } from './states/AppLoader';
export { ChevronIcon } from './states/ChevronIcon';
export { DataScreen } from './states/DataScreen';
export { EmptyState } from './states/EmptyState';
export { ErrorState } from './states/ErrorState';
export { listIcon } from './states/listIcon';
export { SkeletonBlock } from './states/SkeletonBlock';
export { SkeletonCard } from './states/SkeletonCard';
export { SkeletonDashboard } from './states/SkeletonDashboard';
export { SkeletonDetail } from './states/SkeletonDetail';
export { SkeletonForm } from './states/SkeletonForm';
export { SkeletonGrid } from './states/SkeletonGrid';
export { SkeletonGroup } from './states/SkeletonGroup';
export { SkeletonList } from './states/SkeletonList';

export { AreaChart } from '@/charts/AreaChart';
export { BarChart } from '@/charts/BarChart';
export { Callout } from '@/charts/Callout';
export { ChartCard } from '@/charts/ChartCard';
export { ChartDataTable } from '@/charts/ChartDataTable';
export { ChartLegend } from '@/charts/ChartLegend';
export { DonutChart } from '@/charts/DonutChart';
export { HorizontalBarList } from '@/charts/HorizontalBarList';
export { LineChart } from '@/charts/LineChart';
export { ProgressBar } from '@/charts/ProgressBar';
export { ProgressRing } from '@/charts/ProgressRing';
export { Sparkline } from '@/charts/Sparkline';
export { StackedBar } from '@/charts/StackedBar';

export { AppSearch } from '@/devices/search/AppSearch';
export { SearchTrigger } from '@/devices/search/SearchTrigger';
export { LanguagePicker } from '@/devices/voice/LanguagePicker';
export { MicButton } from '@/devices/voice/MicButton';
export { VoicePanel } from '@/devices/voice/VoicePanel';

export { animateLayout } from '@/theme/motion';
