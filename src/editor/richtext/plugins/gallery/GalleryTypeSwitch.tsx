/** Lets the editor choose whether a gallery is shown as thumbnails or as a slideshow. */
import { useState } from 'react';
import { IconChar } from '~/ui/icons/IconChar';
import { LayoutChooser } from '~/ui/widgets/controls/LayoutChooser';
import type { GalleryType } from './galleryMarkup';

/**
 * Renders a button that names the current gallery type and folds a chooser with both types in and
 * out. Whether the chooser is open is local state, whereas the type belongs to the parent, which
 * learns of a choice through onChange and passes the new type back in.
 */
interface GalleryTypeSwitchProps {
  type: GalleryType;
  startsOpen: boolean;
  onChange: (type: GalleryType) => void;
  onToggle: () => void;
}

export function GalleryTypeSwitch({ type, startsOpen, onChange, onToggle }: GalleryTypeSwitchProps) {
  // startsOpen counts for the first render only. Changing the prop later has no effect.
  const [isOpen, setIsOpen] = useState(startsOpen);
  const titles = {
    thumbnails: we.i18n.get('editor.field.rich-text.plugin.image-gallery.type-thumbnails'),
    slideshow: we.i18n.get('editor.field.rich-text.plugin.image-gallery.type-slideshow'),
  };
  // Each value is also part of an image path, so "slideshow" needs a file
  // gallery-type-slideshow.svg.
  const items = (['thumbnails', 'slideshow'] as const).map(value => ({
    value,
    title: titles[value],
    image: `/img/shared/gallery-type-${value}.svg`,
  }));
  const label = we.i18n.get('editor.field.rich-text.plugin.image-gallery.toggle', [titles[type]]);
  const toggle = () => {
    setIsOpen(!isOpen);
    // Tells the parent only that something was toggled, not the new state.
    onToggle();
  };

  return (
    <div className="gallery-type-switch-wrap">
      <button type="button" className="light no-styles clickable" aria-expanded={isOpen} onClick={toggle}>
        {label}
        <span className="we-icon" aria-hidden>
          {IconChar.down}
        </span>
      </button>
      {isOpen && <LayoutChooser items={items} selected={type} onChange={onChange} aria-label={label} />}
    </div>
  );
}
