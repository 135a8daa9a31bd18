/** `View` as a base class, for hand-built pages written as classes. */
import { View, type ViewMembers, type ViewState } from './View';

/** Excluded, because `Omit` turns methods into properties, which a subclass cannot override with methods. */
type OwnMethod =
  'beforeShow' | 'afterShow' | 'render' | 'refresh' | 'refreshHeader' | '_onClose' | '_onDispose';
interface Members extends Omit<ViewState, OwnMethod>, ViewMembers {}

export const ViewBase = class {} as new () => Members;
View.extend(ViewBase.prototype);
