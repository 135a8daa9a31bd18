/** The create-post widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { toStoredSource } from '../news/NewsSourceField';
import { CreatePostConfigDialog, type CreatePostConfigValues } from './CreatePostConfigDialog';

/**
 * Stores the source, position and trimmed prompt. A prompt of only spaces becomes undefined, which
 * still overrides the earlier text passed to `getCode`.
 */
export const createPostWidgetDialog: WidgetDialog<CreatePostConfigValues> = {
  Dialog: CreatePostConfigDialog,
  toWidgetValues: values => ({
    ...toStoredSource(values),
    type: values.type,
    text: values.promptText?.trim() || undefined,
  }),
};
