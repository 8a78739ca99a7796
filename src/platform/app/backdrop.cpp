/*
 * Draws the layers into a texture of the window's size and returns a painter that shows this
 * texture as one picture.
 */
#include "platform/app/backdrop.h"

#include "platform/texture/texture.h"

namespace platform {

Backdrop::Backdrop(const Target& window)
    : target_(window), picture_(RenderTexture::create("backdrop", window.width, window.height)) {
  // The copied target keeps the window's size but now points at the texture, so `update` draws
  // there.
  target_.texture = picture_.texture()->gpu();
  picture_.blendMode(BlendMode::NONE);
}

bool Backdrop::fits(const Target& window) const {
  return window.width == target_.width && window.height == target_.height;
}

const Painter& Backdrop::update(std::span<const Painter* const> layers, std::uint32_t background,
                                const Damage& damage) {
  Painter::show(layers, background, target_, damage);
  painter_.paint(picture_, {}, {0, 0, target_.width, target_.height});
  return painter_;
}

}  // namespace platform
