#pragma once

#include "varlo/base.h"
#include "view/animation/movie_component.h"

namespace varlo {

/// The text "LOADING...". It appears only after some time, and later begins to blink.
class LoadingMessage : public Component {
 public:
  LoadingMessage(std::uint32_t bgColor, std::uint32_t labelColor)
      : bgColor_(bgColor), labelColor_(labelColor) {}

  static int hintHeight();
  void startBlink();

 protected:
  void draww() override;

 private:
  std::uint32_t bgColor_;
  std::uint32_t labelColor_;
  Ref<MorveskTextField> label_;
};

/// The strip on a loading screen that moves as long as something is being loaded. Its origin is at the lower
/// edge.
class BarLoading : public Component {
 public:
  void startLoading();
  void stopLoading() { killTweens(); }

 protected:
  void draww() override;

 private:
  Ref<Component> strip_;
  double tileWidth_ = 0;
};

/// A sun that turns behind the percentage of the loading screen. Not used on phones.
class Sun : public MovieComponent {
 protected:
  void draww() override;
  bool walk() override;

 private:
  std::vector<Ref<Texture>> frames_;
  Ref<MorveskImage> image_;
};

/// A coloured transparent band that fades out at the top or the bottom.
Ref<Component> tintedBand(std::uint32_t color, int height, bool fadesDown);

}  // namespace varlo
