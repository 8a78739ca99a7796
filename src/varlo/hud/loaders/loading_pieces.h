#pragma once

#include "varlo/base.h"
#include "view/animation/movie_component.h"

namespace varlo {

/// "LOADING...": it comes only when the wait gets long, and blinks when it gets longer.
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

/// A strip that runs without end, just above its origin.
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

/// Turns behind the percent, where there is no phone.
class Sun : public MovieComponent {
 protected:
  void draww() override;
  bool walk() override;

 private:
  std::vector<Ref<Texture>> frames_;
  Ref<MorveskImage> image_;
};

/// A band that tints what lies behind it, and fades out above or below.
Ref<Component> tintedBand(std::uint32_t color, int height, bool fadesDown);

}  // namespace varlo
