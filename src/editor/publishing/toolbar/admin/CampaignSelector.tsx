/** A select of all campaigns of the organisation, with "No campaign" first. */
import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { Id } from '~/foundation/server/records';
import { CampaignsApi } from '~/foundation/server/rest/CampaignsApi';
import { toPlainText } from '~/ui/util/text/plainText';
import { BaseSelect } from '~/ui/widgets/select/BaseSelect';

interface CampaignSelectorProps {
  /** Null for no campaign. */
  value?: Id | null;
  /**
   * Receives null when "No campaign" is selected or the selection is cleared.
   */
  onChange?: (campaignId: Id | null) => void;
}

const PAGE_SIZE = 100;
/** Options need a value; callers receive null instead. */
const NONE = '';

export function CampaignSelector({ value, onChange }: CampaignSelectorProps) {
  const { data, isPending, isFetching, isError, hasNextPage, fetchNextPage, refetch } = useInfiniteQuery({
    queryKey: ['allCampaigns'],
    initialPageParam: undefined as string | undefined,
    queryFn: ({ pageParam: cursor, signal }) =>
      new CampaignsApi().getCampaigns({ cursor, limit: PAGE_SIZE }, undefined, signal),
    // A page without a cursor is the last one, which makes `hasNextPage` false.
    getNextPageParam: page => page.cursor,
    refetchOnWindowFocus: false,
  });
  const nextCursor = data?.pages.at(-1)?.cursor;

  useEffect(() => {
    // Requests the next page as soon as the previous one has arrived: 250 campaigns come in pages
    // of 100, 100 and 50. After an error the chain stops, as this effect would otherwise repeat a
    // failing request again and again.
    if (nextCursor && hasNextPage && !isFetching && !isError) void fetchNextPage();
  }, [nextCursor, hasNextPage, isFetching, isError, fetchNextPage]);

  const campaigns = data?.pages.flatMap(page => page.data) ?? [];
  const options = [
    { value: NONE, label: we.i18n.get('editor.toolbar.campaign.selector.option.none') },
    ...campaigns.map(({ id, title }) => ({ value: id, label: toPlainText(title) })),
  ];
  // Null is mapped to the first option, while an undefined value is passed on as it is. Opening
  // the menu after an error is what starts the loading again.
  return (
    <BaseSelect<(typeof options)[number]>
      aria-label={we.i18n.get('editor.toolbar.campaign.selector.label')}
      options={options}
      value={value === null ? NONE : value}
      preselectFirstOption
      isLoading={isPending}
      menuOverflow
      styles={{ menu: base => ({ ...base, right: 0, maxWidth: 300 }) }}
      onMenuOpen={() => isError && void refetch()}
      onChange={option => onChange?.(option?.value || null)}
    />
  );
}
