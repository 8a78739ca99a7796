/*
 * Builds the looks of a button from a picture and an optional label each, and defines the
 * `Component` functions that make such buttons. `draww` creates the default image first, because
 * the labels of all looks are measured against it and centred on it. The base class then asks for
 * the looks one by one. Their labels are collected in `labels_`, so that a new text or font size
 * reaches the hidden looks too.
 */
#include "view/buttons/simple_button.h"

namespace view {

Ref<MorveskImage> Face::image() const {
  // A texture takes precedence over a name.
  return make<MorveskImage>(texture_ ? Picture(texture_) : Picture(name_));
}

// The base class is initialised before `looks_`, so the switches are read while `looks` is still
// intact. An empty face for the pressed or disabled look switches that state off, and its picture
// is never requested.
SimpleButtonComponent::SimpleButtonComponent(SimpleButtonLooks looks)
    : ButtonComponent({.hasPressedState = static_cast<bool>(looks.pressedTexture),
                       .hasDisabledState = static_cast<bool>(looks.disabledTexture),
                       .toggleable = looks.toggle,
                       .autoFlatten = looks.autoFlatten,
                       .autoEnableDisable = looks.autoEnableDisable}),
      looks_(std::move(looks)) {}

void SimpleButtonComponent::draww() {
  img = createFace(looks_.defaultTexture);
  ButtonComponent::draww();
}

Ref<MorveskImage> SimpleButtonComponent::createFace(const Face& face) const {
  auto image = face.image();
  // The scale is set here, before `look` reads the image's size for the label's box.
  setDynamics(image, getExtraImageProps());
  return image;
}

Ref<Component> SimpleButtonComponent::look(const Ref<MorveskImage>& image, std::uint32_t fontColor,
                                           int offset) {
  if (looks_.text.empty()) return createState(image);
  // An image 100 wide with a `textWidthOffset` of -10 gets a label box 90 wide. The pressed and
  // disabled labels use `img` as well, even if their own picture has another size.
  auto label = createText(
      static_cast<int>(img->width()) + looks_.textWidthOffset,
      static_cast<int>(img->height()) + looks_.textHeightOffset, looks_.text, looks_.fontName,
      {{CENTER_RELATIVE_TO, img}}, getExtraTextProps(),
      {{FONT_SIZE, looks_.fontSize}, {COLOR, fontColor}, {XD, offset}, {YD, offset}, {RESIZE_OFFSET, true}});
  labels_.push_back(label);
  return createState(image, label);
}

Ref<Component> SimpleButtonComponent::defaultComp() {
  // `redrawContainers` asks for the default look first, so the list is emptied once before the new
  // labels are added.
  labels_.clear();
  return look(img, looks_.defaultFontColor, 0);
}
Ref<Component> SimpleButtonComponent::pressedComp() {
  return look(createFace(looks_.pressedTexture), looks_.pressedFontColor, 2);
}
Ref<Component> SimpleButtonComponent::disabledComp() {
  return look(createFace(looks_.disabledTexture), looks_.disabledFontColor, 0);
}

void SimpleButtonComponent::label(const std::string& text) {
  // Stored as well, so that looks built later by `redrawContainers` show the new text.
  looks_.text = text;
  for (const auto& label : labels_) label->text(text);
}

void SimpleButtonComponent::fontSize(int size) {
  looks_.fontSize = size;
  for (const auto& label : labels_) label->fontSize(size);
}

// --- the builders of components

Ref<SimpleButtonComponent> Component::createButton(const Face& upTexture, const std::string& text,
                                                   const Face& downTexture, const std::string& fontName,
                                                   const Props& props1, const Props& props2,
                                                   const Props& props3) {
  SimpleButtonLooks looks{
      .text = text, .fontSize = -1, .defaultTexture = upTexture, .pressedTexture = downTexture};
  if (!fontName.empty()) looks.fontName = fontName;
  auto button = make<SimpleButtonComponent>(std::move(looks));
  // Drawn before the properties are set, so that those that depend on the size find the content in
  // place.
  button->draw();
  setDynamics(button, props1, props2, props3);
  return button;
}

Ref<SimpleButtonComponent> Component::addButton(const Face& upTexture, const std::string& text,
                                                const Face& downTexture, const std::string& fontName,
                                                const Props& props1, const Props& props2,
                                                const Props& props3) {
  auto button = createButton(upTexture, text, downTexture, fontName, props1, props2, props3);
  addChild(button);
  return button;
}

}  // namespace view
