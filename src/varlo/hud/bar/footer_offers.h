#pragma once

#include <string>

#include "varlo/components/sinking_plate.h"
#include "varlo/hud/base/singles_offers.h"

namespace varlo {

/// A small offer at the right end of the footer. The whole offer can be pressed.
class FooterOffer : public SinkingPlate {
 public:
  /// Makes a random one of the offers that are possible now.
  static Ref<FooterOffer> pick();

 protected:
  void draww() override;
  virtual void dress() = 0;
  virtual void onClick() = 0;
  /// Adds the pictures and texts of an offer to download another app for free.
  void dressAsDownload(const char* background, const char* logo, const char* key);
};

class FooterRate : public FooterOffer {
  void dress() override;
  void onClick() override;
};

class FooterCross : public FooterOffer {
  void dress() override { dressAsDownload("cross_bottomhud_bg", "logo_varlo_cross", "singlescross"); }
  void onClick() override;
};

class FooterMoreGames : public FooterOffer {
  void dress() override {
    dressAsDownload("cross_collection_bg", "logo_collection_cross", "singlesmoregames");
  }
  void onClick() override;
};

/// Opens the room's video, or the help page if there is none.
class FooterHowToPlay : public FooterOffer {
  void dress() override;
  void onClick() override;
};

}  // namespace varlo
