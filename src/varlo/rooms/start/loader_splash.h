#pragma once

#include <string>
#include <vector>

#include "mob/loaders/loader_splash.h"
#include "varlo/base.h"

namespace platform {
class Image;
class Quad;
class TextField;
struct TouchEvent;
}  // namespace platform

namespace varlo {

/// The loading picture of the app with many rooms: the gate of the fair with the sun over it, a caption that
/// changes, a bar over a running strip, and a panel that offers to try again.
///
/// It lies above the 2D layer and moves by the device's clock, so it lives before anything else does. Its places
/// are in units of the design.
class LoaderSplash : public CommonLoaderSplash {
 public:
  static constexpr const char* LOADER_SOUNDTRACK = "trilha_loader";

  /// For a kind of screen: "m1x1".
  explicit LoaderSplash(const std::string& contentsId);

  void startLoading() override;
  void notifyElementDownloading() override;
  void setPercent(double value) override;
  void problem() override;
  void stopLoading() override;
  void updateSize(double across, double down) override;

 private:
  Ref<Image> addPiece(const std::string& name, double x, double y);
  Ref<TextField> addLabel(Container& parent, const Rectangle& box, const char* font, double size);
  void addFront();
  void addBar(const std::string& contentsId);
  void addPanel();
  void say(const char* key);
  void onFrame();
  void moveFront(double seconds);
  void onTouch(TouchEvent& event);

  static constexpr double WIDTH = 768;
  static constexpr double STRIP = 56;  ///< its height
  static constexpr double TILE = 128;  ///< after which it looks the same again
  double height_ = 0;

  Ref<Image> rays_, sun_;
  std::vector<Ref<Image>> balls_;
  Ref<TextField> caption_;
  Ref<Container> strip_;
  Ref<Quad> loadingBar_;
  Ref<TextField> label_;
  Ref<Container> errorContainer_;

  double percent_ = 0;  ///< what the bar eases towards
  bool loading_ = false;
  double lastFrame_;  ///< by the steady clock
  double nextCaption_ = 0;
};

}  // namespace varlo
