#pragma once

#include "domain/navigation/screen_controller.h"
#include "domain/navigation/screens.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class BarLoading;
class LoadingMessage;
class Sun;

/// The look of a loading screen.
struct LoaderLook {
  const char* place;  ///< id of the screen that is being opened
  Assets HudAssets::*loaderAssets;
  const char* bgTex;
  const char* gameInfo;      ///< dictionary key of the kind of room, shown while it loads; "" for the lobby
  const char* canvasBgName;  ///< background of the web page around the game
  std::uint32_t bgColor;

  /// The look of the loading screen for `place`. Throws when `place` has no loading screen.
  static const LoaderLook& of(const PrimaryScreen& place);
};

/// The page that is shown while the lobby or a room is loading. It has a picture, the name, the missions for
/// that room, and a moving bar.
class PlovoLoading : public TouchableComponent {
 public:
  explicit PlovoLoading(const LoaderLook& look) : look_(look) {}

  /// Sets the percentage. Not shown on phones.
  virtual void setPercent(int value);
  void start();
  virtual void stop();

 protected:
  void draww() override;

 private:
  void addArt();
  void addInfo();
  void addSun();
  void addSeals();
  std::string category() const;

  const LoaderLook& look_;
  int top_ = 0;  ///< upper edge of the picture
  Ref<LoadingMessage> message_;
  Ref<Sun> sun_;
  Ref<MorveskTextField> percent_;
};

/// This room needs more time after the download, so the last percents are counted more and more slowly.
class AmbloLoading : public PlovoLoading {
 public:
  using PlovoLoading::PlovoLoading;

  void setPercent(int value) override;
  void stop() override;

 private:
  void count(double wait);

  int shown_ = 0;
  bool counting_ = false;
};

/// Builds all loading screens. Carry: the screen that is being opened.
class PlovoLoaderScreenController : public DynamicScreenController {
 public:
  PlovoLoaderScreenController();
  /// Makes one object of this class, which then builds every loading screen. Call this at the start.
  static void linkAll();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  void dispose() override;

 private:
  void onProgress(int percent);

  /// pictures that this object has loaded for the open loading screen; `dispose` frees them. Null when the
  /// navigator has loaded the pictures
  Assets* shipped_ = nullptr;
};

}  // namespace varlo
