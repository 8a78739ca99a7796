#pragma once

#include <array>

#include "domain/navigation/carry.h"
#include "varlo/hud/popups/popup.h"
#include "varlo/hud/profile/badges.h"
#include "varlo/hud/profile/steps.h"

namespace varlo {

/// The screen where players choose their name, photo and badge. New players begin at CHOOSE_PROFILE, and
/// others at SETTINGS_STEP. A VIP player can also choose a badge and its place on the photo, and then gets to
/// the settings:
///
///   CHOOSE_PROFILE ── NAME_STEP ──┬─ PHOTO_STEP ──┬─ CONFIRM_REGISTER_STEP
///                SETTINGS_STEP ───┘               └─ BADGES_VIP ── BADGES_PLACE ── SETTINGS_STEP
///
/// The carry may contain the reason for opening the screen (`ChooseProflComp::Kind`) and a callback. The
/// callback is called when the player has confirmed the profile or stays a guest.
class ProflScreen : public TouchableComponent {
 public:
  enum Step {
    CHOOSE_PROFILE,
    NAME_STEP,
    PHOTO_STEP,
    CONFIRM_REGISTER_STEP,
    SETTINGS_STEP,
    BADGES_VIP,
    BADGES_PLACE
  };

  explicit ProflScreen(const Carry& carry);

  Step step() const { return step_; }
  void step(Step next);

 protected:
  void draww() override;

 private:
  template <class Page>
  Ref<Page> addStep(Step step, Ref<Page> page);
  void drawOwnProfile();
  void onCreate();
  void onGuest();
  void onBadgePlace(int badgeId);
  void onConfirm();
  void onBack();
  bool renames() const;
  static void close();

  bool hasCarry_;
  ChooseProflComp::Kind kind_ = ChooseProflComp::PROFL_ZAVI;
  Handler done_;

  Step step_ = CHOOSE_PROFILE;
  std::array<Ref<ProflPage>, BADGES_PLACE + 1> steps_;
  Ref<ProflNameComp> nameComp;
  Ref<ProflChoosePhotoComp> photoChooseComp;
  Ref<ProflConfirmComp> registerComp;
  Ref<ProflSettings> proflSettings;
  Ref<ProflPlaceBadge> proflPlaceBadge;
};

using ProflScreenController = PlainScreenController<ProflScreen>;

}  // namespace varlo
