/** Texts for components: `translate('close')`. */
import { useAdapterStore } from '../../app/useAdapterStore';
import { i18nAdapterStore } from './i18nStore';

/**
 * Calls a hook, so components must call it unconditionally while they render.
 */
export const useTranslate = () => useAdapterStore(i18nAdapterStore)[0].get;
