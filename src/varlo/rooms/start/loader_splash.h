#pragma once

#include <string>
#include <vector>

#include "mob/loaders/loader_splash.h"
#include "varlo/base.h"

namespace platform {
class Image;
class Quad;
class TextField;
class Texture;
struct TouchEvent;
}  // namespace platform

namespace varlo {

/// The loading picture of the program with many rooms. It has changing captions, a progress bar and, after an
/// error, a button for trying again.
///
/// It needs none of the packs, so it can be shown while they are loading.
class LoaderSplash : public CommonLoaderSplash {
 public:
  static constexpr const char* LOADER_SOUNDTRACK = "trilha_loader";

  /// `contentsId` selects pictures of the right size for the device, for example "m1x1" for a tablet.
  explicit LoaderSplash(const std::string& contentsId);

  void startLoading() override;
  void notifyElementDownloading() override;
  void setPercent(double value) override;
  void problem() override;
  void stopLoading() override;
  void updateSize(double across, double down) override;

 private:
  class Pictures;
  Ref<Image> addPiece(const Ref<Texture>& picture, double x, double y);
  Ref<TextField> addLabel(Container& parent, const Rectangle& box, const char* font, double size);
  void addFront(Pictures& pictures);
  void addBar(const Ref<Texture>& tile);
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
