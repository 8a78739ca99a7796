#pragma once

#include "view/animation/attention.h"
#include "view/buttons/button_component.h"

namespace view {

/// The picture of a button's look: a texture, or a name in the packs. A name is looked up when the button is drawn.
class Face {
 public:
  Face() = default;
  Face(const char* name) : name_(name) {}
  Face(std::string name) : name_(std::move(name)) {}
  Face(Ref<Texture> texture) : texture_(std::move(texture)) {}

  explicit operator bool() const { return texture_ || !name_.empty(); }
  Ref<MorveskImage> image() const;

 private:
  std::string name_;
  Ref<Texture> texture_;
};

/// Options for a simple button. The pictures for the pressed and for the disabled button are optional.
struct SimpleButtonLooks {
  std::string text;  ///< text of the label; without a text the button has no label
  std::string fontName = "Verdana";
  int fontSize = 12;
  Face defaultTexture;
  std::uint32_t defaultFontColor = 0;
  Face pressedTexture;
  std::uint32_t pressedFontColor = 0;
  Face disabledTexture;
  std::uint32_t disabledFontColor = 0;
  int textWidthOffset = 0;  ///< how much wider the label's box is than the image
  int textHeightOffset = 0;
  double scaleTextures = 1;
  bool toggle = false;
  bool autoFlatten = true;
  bool autoEnableDisable = true;
};

/// A button with an image for each look and a label:
///
///   addComp(make<SimpleButtonComponent>(SimpleButtonLooks{
///       .text = "PLAY", .fontName = Fonts::BOOGALOO, .fontSize = 36, .defaultTexture = "btn_play_sk",
///       .defaultFontColor = 0x224400, .pressedTexture = "btn_play2_sk"}));
class SimpleButtonComponent : public ButtonComponent, public ActionEffectable {
 public:
  explicit SimpleButtonComponent(SimpleButtonLooks looks);

  /// Setting a label has no effect on a button that was made without one.
  const std::string& label() const { return looks_.text; }
  void label(const std::string& text);
  int fontSize() const { return looks_.fontSize; }
  void fontSize(int size);

  bool shouldEffect() const override { return shouldEffect_; }
  void setShouldEffect(bool on) { shouldEffect_ = on; }

 protected:
  void draww() override;
  Ref<Component> defaultComp() override;
  Ref<Component> pressedComp() override;
  Ref<Component> disabledComp() override;
  /// Return the properties for the button's pictures, and for its labels. Subclasses can override both
  /// functions.
  virtual Props getExtraImageProps() const { return {{SCALE, looks_.scaleTextures}}; }
  virtual Props getExtraTextProps() const { return {}; }

  Ref<MorveskImage> img;  ///< the default look's image

 private:
  Ref<Component> look(const Ref<MorveskImage>& image, std::uint32_t fontColor, int offset);
  Ref<MorveskImage> createFace(const Face& face) const;

  SimpleButtonLooks looks_;
  std::vector<Ref<MorveskTextField>> labels_;
  bool shouldEffect_ = false;
};

}  // namespace view
