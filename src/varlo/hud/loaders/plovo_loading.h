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

/// How the way to the lobby or to a room looks.
struct LoaderLook {
  const char* place;  ///< the id of the screen that is entered
  Assets HudAssets::*loaderAssets;
  const char* bgTex;
  const char* gameInfo;      ///< the key of what kind of game it is; "" for no game
  const char* canvasBgName;  ///< of a hosting web page
  std::uint32_t bgColor;

  /// Throws for a screen that has none.
  static const LoaderLook& of(const PrimaryScreen& place);
};

/// The page that covers the screen while a place loads: its picture, its name, the missions that count there, and
/// a bar that runs.
class PlovoLoading : public TouchableComponent {
 public:
  explicit PlovoLoading(const LoaderLook& look) : look_(look) {}

  /// A phone shows no percent.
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
  int top_ = 0;  ///< of the picture
  Ref<LoadingMessage> message_;
  Ref<Sun> sun_;
  Ref<MorveskTextField> percent_;
};

/// This room takes long after its download: the last percents are counted, ever more slowly.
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

/// Builds all loading screens. The carry is the screen that is entered.
class PlovoLoaderScreenController : public DynamicScreenController {
 public:
  PlovoLoaderScreenController();
  /// Links one of them to every loading screen.
  static void linkAll();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  void dispose() override;

 private:
  void onProgress(int percent);

  Assets* shipped_ = nullptr;  ///< the pack of the page on show, where the navigator does not load it
};

}  // namespace varlo
