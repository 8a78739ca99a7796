#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/animation/movie_component.h"

namespace varlo::zavi {

class ZaviParticle;

/// What the three celebrations share: bursts of coins and sparks, and a dim over the room.
class Celebration : public TouchableMovieComponent {
 public:
  /// From its start to its last step.
  bool running() const { return playingSteps(); }
  void dispose() override;

 protected:
  static constexpr int WIDE = 768;

  /// Hidden until `dim` brings it up.
  void addDim();
  /// Covers the whole stage, wherever the room stands on it.
  void dim(double alpha);
  void undim();

  void coins(Point at, double seconds, int count);
  void sparks(Point at, double seconds);
  void stopBursts() { bursts_.clear(); }

 private:
  ZaviParticle& burst(const char* name, Point at, double seconds);

  Ref<Quad> dim_;
  std::vector<Ref<ZaviParticle>> bursts_;  ///< an effect ends with its handle
};

/// A title on a coloured band between two lines of bunting.
class BandCelebration : public Celebration {
 protected:
  /// Where the box and the double line differ. Times are seconds from the start.
  struct Pace {
    double slide;      ///< the bunting is in
    double driftEnd;   ///< and has glided as far as it goes
    double bandFrom;   ///< the band opens
    double bandOpen;   ///< and the bursts begin
    double blinkFrom;  ///< the title blinks
    double blink;
    double longWait;  ///< between bursts
    double shortWait;
    double coinSeconds;
    double sparkSeconds;

    double end() const { return bandOpen + 3 * longWait + shortWait; }
  };
  static constexpr int BAND_Y = 63;
  static constexpr int TITLE_Y = 82;  ///< lower than the middle of the band, since bunting hangs into that

  /// `shade` is its colour under the upper bunting.
  void addBand(std::uint32_t color, std::uint32_t shade);
  void addTitle(const std::string& key, std::uint32_t color, std::uint32_t shade);
  /// The band comes in, its title blinks, and coins burst around it. `more` is played with it.
  void open(const Pace& pace, std::vector<Step> more);
  /// The band goes, from that second on.
  std::vector<Step> closing(double at);

 private:
  Ref<Component> band_;
  Ref<MorveskImage> header_;
  Ref<MorveskImage> footer_;
  Ref<Component> title_;
};

}  // namespace varlo::zavi
