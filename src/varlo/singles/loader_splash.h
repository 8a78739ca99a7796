#pragma once

#include <string>

#include "mob/loaders/loader_splash.h"
#include "varlo/base.h"

namespace platform {
class Image;
class Quad;
class TextField;
struct TouchEvent;
}  // namespace platform

namespace varlo {

/// The loading picture of the program with one room. It shows the room's picture, a caption, a progress bar
/// with moving stripes, and a panel for trying again. Positions are in pixels of the picture; the owner
/// scales it to the screen.
class SinglesLoaderSplash : public CommonLoaderSplash {
 public:
  /// Where the parts of the loading picture lie on devices of one `ScreenClass`.
  struct Form {
    std::string_view contentsId;
    std::string_view suffix;  ///< ending of the file names
    double barTop;
    double scale;
    double captionTop;
  };
  SinglesLoaderSplash(const Form& form, const std::string& picture, const std::string& captionKey);

  void startLoading() override;
  void problem() override;
  void stopLoading() override;
  void hideLabel() override;

 private:
  void addBar(const Form& form);
  void addPanel();
  void lay(const Form& form, double width);
  void moveBar();
  void onTouch(TouchEvent& event);

  Ref<Container> bar_;  ///< the bar with its mask
  Ref<Container> stripes_;
  double period_ = 0;  ///< distance after which the stripes repeat
  Ref<TextField> caption_;

  Ref<Container> panel_;
  Ref<Quad> panelBackground_;
  Ref<TextField> message_;
  Ref<Container> button_;
};

/// The loading picture of the room Zavi, in the size for the device's screen.
class SinglesZaviLoaderSplash : public SinglesLoaderSplash {
 public:
  explicit SinglesZaviLoaderSplash(const std::string& contentsId);
};

}  // namespace varlo
