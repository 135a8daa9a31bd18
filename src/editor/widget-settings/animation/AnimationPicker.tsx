/** Lets the editor choose the animation of an animation block. */
import { animationTypes, normalizeType } from '~/content/blocks/animation/AnimationType';
import { renderConfigModal } from '../common/renderConfigModal';
import { SelectField } from '../fields/SelectField';
import { PickerDialog } from '../form/PickerDialog';
import { ConfigSection } from '../layout/ConfigSection';

/**
 * Shows a modal with a single select of the known animation types, and reports the choice through
 * callbacks. The current type is normalised before it fills the form, with null passed if there is
 * none.
 */
export function showAnimationPicker(
  onSubmit: (type: string) => void,
  current?: string,
  onCancel?: () => void,
) {
  // The translation key contains the type itself, so each new animation type needs a matching
  // text.
  const options = animationTypes.map(value => ({
    value,
    label: we.i18n.get(`widgets.config.animation.type.${value}`),
  }));
  renderConfigModal('animation-config-modal-container', close => (
    <PickerDialog
      title={we.i18n.get('widgets.config.animation.heading')}
      initialValues={{ type: normalizeType(current ?? null) }}
      onSubmit={({ type }) => {
        // Closing comes first, so an error in the callback cannot keep the modal from being
        // closed.
        close();
        onSubmit(type);
      }}
      onCancel={() => {
        close();
        onCancel?.();
      }}
    >
      <ConfigSection>
        <SelectField
          name="type"
          native={false}
          storesValue
          options={options}
          placeholder={we.i18n.get('widgets.config.animation.placeholder')}
        />
      </ConfigSection>
    </PickerDialog>
  ));
}
