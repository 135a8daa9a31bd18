/** The members of `View` as a base class, for older pages that are written as classes. */
import { View, type ViewMembers, type ViewState } from './View';

/** Left to the subclass: `Omit` turns methods into properties, which a method cannot override. */
type OwnMethod =
  'beforeShow' | 'afterShow' | 'render' | 'refresh' | 'refreshHeader' | '_onClose' | '_onDispose';
interface Members extends Omit<ViewState, OwnMethod>, ViewMembers {}

export const ViewBase = class {} as new () => Members;
View.extend(ViewBase.prototype);
