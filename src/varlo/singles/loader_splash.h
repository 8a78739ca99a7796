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

/// The loading picture of a program with one room: the room's picture, a caption, a bar whose stripes run as long
/// as something loads, and a panel that offers to try again. Its places are in the picture's own pixels; whoever
/// shows it scales it to the screen.
class SinglesLoaderSplash : public CommonLoaderSplash {
 public:
  /// Where things lie on the picture for one kind of screen.
  struct Form {
    std::string_view contentsId;
    std::string_view suffix;  ///< of the files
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

  Ref<Container> bar_;  ///< with its mask
  Ref<Container> stripes_;
  double period_ = 0;  ///< after which the stripes look the same again
  Ref<TextField> caption_;

  Ref<Container> panel_;
  Ref<Quad> panelBackground_;
  Ref<TextField> message_;
  Ref<Container> button_;
};

/// The one of the featured room, for a kind of screen: "m1x1".
class SinglesZaviLoaderSplash : public SinglesLoaderSplash {
 public:
  explicit SinglesZaviLoaderSplash(const std::string& contentsId);
};

}  // namespace varlo
