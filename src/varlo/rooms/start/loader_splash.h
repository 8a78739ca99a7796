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

/// The loading picture of the app with many rooms. It shows the entrance of the fair with the sun, changing
/// captions, a progress bar with a moving strip, and a panel for trying again.
///
/// It lies above the 2D layer and uses the device's clock, so it works before everything else. Positions are
/// in units of the design.
class LoaderSplash : public CommonLoaderSplash {
 public:
  static constexpr const char* LOADER_SOUNDTRACK = "trilha_loader";

  /// `contentsId` names the device's `ScreenClass`, for which the pictures are made, for example "m1x1".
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
  static constexpr double STRIP = 56;  ///< height of the strip
  /// the moving strip consists of equal pictures side by side; this is the width of one
  static constexpr double TILE = 128;
  double height_ = 0;

  Ref<Image> rays_, sun_;
  std::vector<Ref<Image>> balls_;
  Ref<TextField> caption_;
  Ref<Container> strip_;
  Ref<Quad> loadingBar_;
  Ref<TextField> label_;
  Ref<Container> errorContainer_;

  double percent_ = 0;  ///< how far the progress bar is to be filled, from 0 to 1; it gets there gradually
  bool loading_ = false;
  double lastFrame_;  ///< time by the steady clock
  double nextCaption_ = 0;
};

}  // namespace varlo
