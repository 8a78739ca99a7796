#pragma once

#include <string>

#include "varlo/components/sinking_plate.h"
#include "varlo/hud/base/singles_offers.h"

namespace varlo {

/// A small offer at the right end of the footer. A click anywhere on it takes it up.
class FooterOffer : public SinkingPlate {
 public:
  /// One of those that make sense now, each as likely as the other.
  static Ref<FooterOffer> pick();

 protected:
  void draww() override;
  virtual void dress() = 0;
  virtual void onClick() = 0;
  /// An emblem, a line, and a plate that says that the download is free.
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

/// Leads to the room's video or, where there is none, to its page of help.
class FooterHowToPlay : public FooterOffer {
  void dress() override;
  void onClick() override;
};

}  // namespace varlo
