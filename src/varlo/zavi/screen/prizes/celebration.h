#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/animation/movie_component.h"

namespace varlo::zavi {

class ZaviParticle;

/// The common part of the three celebrations: bursts of coins and sparks, and dimming the room.
class Celebration : public TouchableMovieComponent {
 public:
  /// True while the celebration is playing.
  bool running() const { return playingSteps(); }
  void dispose() override;

 protected:
  static constexpr int WIDE = 768;

  /// Adds the layer for dimming, which is hidden until `dim`.
  void addDim();
  /// Fades in a black layer over the whole stage, up to the opacity `alpha`.
  void dim(double alpha);
  void undim();

  void coins(Point at, double seconds, int count);
  void sparks(Point at, double seconds);
  void stopBursts() { bursts_.clear(); }

 private:
  ZaviParticle& burst(const char* name, Point at, double seconds);

  Ref<Quad> dim_;
  /// the running particle effects; they are kept here, because an effect ends when its object is destroyed
  std::vector<Ref<ZaviParticle>> bursts_;
};

/// A celebration with a title on a coloured band, between two rows of bunting.
class BandCelebration : public Celebration {
 protected:
  /// The times that differ between the celebrations of a box and of a double line, in seconds from the start.
  struct Pace {
    double slide;      ///< seconds from the start until the bunting has arrived
    double driftEnd;   ///< seconds from the start until the bunting stops moving
    double bandFrom;   ///< seconds from the start until the coloured band behind the title begins to grow
    double bandOpen;   ///< seconds from the start until the title's band is open and coins burst out
    double blinkFrom;  ///< seconds from the start until the title begins to blink
    double blink;
    double longWait;  ///< longest pause between two bursts of coins
    double shortWait;
    double coinSeconds;
    double sparkSeconds;

    double end() const { return bandOpen + 3 * longWait + shortWait; }
  };
  static constexpr int BAND_Y = 63;
  /// The title is below the middle of the band, because the upper bunting covers a part of the band.
  static constexpr int TITLE_Y = 82;

  /// Adds the coloured band behind the title. `shade` is the colour of its upper edge, in the shadow of the
  /// bunting.
  void addBand(std::uint32_t color, std::uint32_t shade);
  void addTitle(const std::string& key, std::uint32_t color, std::uint32_t shade);
  /// Plays the celebration: a coloured band opens behind the title, and coins burst out. `more` has further
  /// steps of this animation.
  void open(const Pace& pace, std::vector<Step> more);
  /// Returns the end of the animation, in which the title and the coloured band behind it disappear. It
  /// begins `at` seconds after the start of the celebration.
  std::vector<Step> closing(double at);

 private:
  Ref<Component> band_;
  Ref<MorveskImage> header_;
  Ref<MorveskImage> footer_;
  Ref<Component> title_;
};

}  // namespace varlo::zavi
