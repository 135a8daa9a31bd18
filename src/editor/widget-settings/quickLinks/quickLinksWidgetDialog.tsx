/** The quick links widget's dialog, in two variants for lists and tiles. */
import type { WidgetDialogRequest } from '~/content/widgetSettings';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { toFullLink } from '../common/toFullLink';
import type { WidgetDialog } from '../common/WidgetDialog';
import { LinkListConfigDialog } from './LinkListConfigDialog';
import type { LinksConfigValues } from './LinksFieldArray';
import { LinkTilesConfigDialog } from './LinkTilesConfigDialog';

const getType = ({ type, initialValues }: WidgetDialogRequest) => type ?? initialValues?.type ?? 'tiles';

export const quickLinksWidgetDialog: WidgetDialog<LinksConfigValues> = {
  Dialog({ request, onSubmit, ...props }) {
    const type = getType(request);
    const Dialog = type === 'list' ? LinkListConfigDialog : LinkTilesConfigDialog;
    // Selecting the other type in the menu converts the widget.
    const isConverted = type !== request.initialValues?.type;
    return <Dialog {...props} onSubmit={(values, isChanged) => onSubmit(values, isConverted || isChanged)} />;
  },
  keepsWrapperContent: true,
  toWidgetValues: ({ links, bgColor, textColor }, request) => ({
    type: getType(request),
    design:
      request.isEdit && FlagMgr.has(FeatureFlag.ENABLE_WIDGET_MIGRATION)
        ? request.initialValues?.design
        : '2',
    secondaryColumnMode: request.isEdit ? undefined : true,
    links: links.map(entry => ({ ...entry, link: toFullLink(entry.link) })),
    tileBgColor: bgColor,
    tileTextColor: textColor,
  }),
};
