/*
 * Leads the player through the profile's pages, which exist side by side while one of them is
 * visible. draww creates the seven pages and ties their callbacks to step, which switches the page
 * and refreshes what the new one shows. The name and the picture stay in their pages until
 * onConfirm hands them to ProflController. Each page must exist before the first call of step,
 * because step goes through the whole of steps_.
 */
#include "varlo/hud/profile/profl_screen.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/components/buttons.h"
#include "varlo/features/accounts/profl_controller.h"
#include "varlo/navigation/screens.h"

namespace varlo {

ProflScreen::ProflScreen(const Carry& carry)
    : hasCarry_(!carry[0].isNull()), done_(carry.optionalHandler(1)) {
  // Without a first value, kind_ stays PROFL_ZAVI, but hasCarry_ keeps draww from hiding the guest
  // option.
  if (!hasCarry_) return;
  double kind = carry.number(0);
  // The comparison comes before the cast, so a value such as 1.5 or 3 is refused instead of being
  // cut to an enum value.
  if (kind != 0 && kind != 1 && kind != 2) throw WrongCarry(0, "kind of profile");
  kind_ = static_cast<ChooseProflComp::Kind>(static_cast<int>(kind));
}

template <class Page>
Ref<Page> ProflScreen::addStep(Step step, Ref<Page> page) {
  // Centres a page of height 1024 on the stage: if the stage is 1280 high, the page starts at 128.
  steps_[step] = addComp(page, {{Y, (Statics::STAGE_HEIGHT - 1024) / 2}});
  return page;
}

void ProflScreen::draww() {
  addImage("profile-bg");
  bool ownOnly = hasCarry_ && kind_ == ChooseProflComp::PROFL_ZAVI;
  auto choice = addStep(CHOOSE_PROFILE, make<ChooseProflComp>(kind_, !ownOnly));
  choice->onCreate = {this, &ProflScreen::onCreate};
  choice->onGuest = {this, &ProflScreen::onGuest};
  drawOwnProfile();
  addComp(make<SecondaryScreenBackButton>(false), SecondaryScreenBackButton::defaultPosition(),
          {{SCALE, VarloStatics::SCALE_MIRSOLEN()}, {X, 8}, {Y, 84 * VarloStatics::SCALE_MIRSOLEN()}},
          {{ENABLED, true}, {CLICK, {this, &ProflScreen::onBack}}});

  if (kind_ == ChooseProflComp::PROFL_ZAVI && PlayerInfo::ME->uinfo->isIdentified())
    return step(SETTINGS_STEP);
  // Someone who needs a profile and is not on a mobile device skips the choice; onCreate then goes
  // straight to the photo.
  if (ownOnly && !VarloContext::ME->mobile()) {
    onCreate();
  } else {
    step(CHOOSE_PROFILE);
  }
}

void ProflScreen::drawOwnProfile() {
  auto to = [this](Step next) { return Callback<>{this, [this, next] { step(next); }}; };
  nameComp = addStep(NAME_STEP, make<ProflNameComp>());
  nameComp->onNext = to(PHOTO_STEP);

  photoChooseComp = addStep(PHOTO_STEP, make<ProflChoosePhotoComp>());
  photoChooseComp->onChoicePhoto = to(CONFIRM_REGISTER_STEP);
  photoChooseComp->onChangeBadge = to(BADGES_VIP);

  registerComp = addStep(CONFIRM_REGISTER_STEP, make<ProflConfirmComp>());
  registerComp->btConfirmRegister->CLICK.listen({this, &ProflScreen::onConfirm});

  proflSettings = addStep(SETTINGS_STEP, make<ProflSettings>());
  proflSettings->profUser->CLICK.listen({this, [this] { step(PHOTO_STEP); }});

  addStep(BADGES_VIP, make<ProflChangeBadge>())->onBadge = {this, &ProflScreen::onBadgePlace};
  proflPlaceBadge = addStep(BADGES_PLACE, make<ProflPlaceBadge>());
  // a new player has not finished his profile yet
  proflPlaceBadge->onAccepted = {this, [this] { step(renames() ? PHOTO_STEP : SETTINGS_STEP); }};
}

void ProflScreen::step(Step next) {
  // The target is compared by reference, so exactly the page stored for the next step becomes
  // visible.
  for (const auto& page : steps_) page->visible(page == steps_[next]);
  TextInput::dropFocus();
  step_ = next;
  if (next == CONFIRM_REGISTER_STEP) {
    // show the player's badge as stored now; another page may have changed it
    registerComp->profUser->updatePreviousData();
    // The stored data comes first and the choices that are not saved yet go over it; the other way
    // round, the refresh would undo the preview.
    registerComp->profUser->changePhoto(photoChooseComp->idPhoto);
    if (renames()) registerComp->profUser->changeName(nameComp->inputName->text());
  } else if (next == SETTINGS_STEP) {
    proflSettings->profUser->updatePreviousData();
    // The page for the badge's place has its own view of the player, so it is refreshed along with
    // the one in the settings.
    proflPlaceBadge->profUser->updatePreviousData();
  }
}

void ProflScreen::onCreate() { step(VarloContext::ME->mobile() ? NAME_STEP : PHOTO_STEP); }

void ProflScreen::onGuest() {
  // The player stays a guest. Open the feature that he wanted, unless it needs the social network.
  if (kind_ != ChooseProflComp::PROFL_FB) done_(nullptr, nullptr);
  close();
}

// Carries the badge from BADGES_VIP to the page for its place, since step passes no data to that
// page.
void ProflScreen::onBadgePlace(int badgeId) {
  step(BADGES_PLACE);
  proflPlaceBadge->profUser->receiveBadge(badgeId);
}

// Decides three things alike: whether the preview shows the new name, whether onConfirm creates a
// profile, and where an accepted badge leads.
bool ProflScreen::renames() const { return nameComp->valid() && ProflController::ME->canCreateProfl(); }

void ProflScreen::onConfirm() {
  auto& profile = *ProflController::ME;
  int pix = photoChooseComp->idPhoto;
  if (renames()) {
    // Creating a profile sends the picture along with both names, so the separate call for the
    // picture is for existing profiles.
    profile.createProfl(pix, nameComp->inputName->text(), nameComp->inputLastName->text());
  } else if (profile.canEditProflPicture()) {
    profile.useProflPicture(pix);
  }
  // `done_` may open a screen that shows the profile, so the profile must be changed before this call
  done_(nullptr, nullptr);
  close();
}

// The first choice and the settings have no page before them, so they reach the default and close
// the screen. Going back does not call done_.
void ProflScreen::onBack() {
  switch (step_) {
    case NAME_STEP:
      return step(CHOOSE_PROFILE);
    case PHOTO_STEP:
      return PlayerInfo::ME->uinfo->isIdentified() ? step(SETTINGS_STEP) : close();
    case CONFIRM_REGISTER_STEP:
    case BADGES_VIP:
      return step(PHOTO_STEP);
    case BADGES_PLACE:
      return step(BADGES_VIP);
    default:
      return close();
  }
}

void ProflScreen::close() {
  // The screen may already be gone here, as done_ runs before this and can open another one.
  if (Screens::ME->PROFL.showing()) navigator()->releaseSecondary(&Screens::ME->PROFL);
}

}  // namespace varlo
