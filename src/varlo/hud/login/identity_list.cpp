/*
 * Draws the accounts offered above the login card and the strip of credentials at the bottom of
 * the screen. The list builds its rows from the first accounts it gets and puts them into a
 * scrolling box. A row's seals lead back into the LoginScreenController: the Facebook seal asks
 * the player first and then starts the connection, while the mail and phone seals open the address
 * panel with a hint that names the stored address. Both ways set the origin to signing in.
 */
#include "varlo/hud/login/identity_list.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/hud/login/login_screen.h"
#include "varlo/hud/login/login_screen_controller.h"

namespace varlo {

void IdentityComp::draww() {
  // The first credential found becomes the title, and later ones become lines of `info`. With
  // Facebook, e-mail and phone, the title is the full name and `info` has two lines. With a phone
  // alone, the number is the title and `info` stays empty, so the title may be 380 wide instead of
  // 200.
  std::string title, info;
  auto name = [&](const std::string& address, const std::string& asTitle) {
    if (title.empty()) {
      title = asTitle;
    } else {
      info += (info.empty() ? "" : "\n") + address;
    }
  };
  if (identity_->hasFacebook()) {
    addSeal("svo-fbseal", {this, &IdentityComp::connectWithFacebook});
    title = upperCase(fullName());
  }
  if (identity_->hasEmail()) {
    addSeal("svo-mailseal", {this, &IdentityComp::connectWithEmail});
    name(identity_->email, upperCase(identity_->email));
  }
  if (identity_->hasPhone()) {
    addSeal("svo-phoneseal", {this, &IdentityComp::connectWithSMS});
    name(identity_->phone, identity_->phone);
  }
  addText(info.empty() ? 380 : 200, HEIGHT - 4, title, Fonts::BOOGALOO, Lettering::line(25),
          {{H_ALIGN, "left"}});
  addText(176, HEIGHT - 4, info, Fonts::PTSANS, Lettering::lines(19, Lettering::CREAM),
          {{H_ALIGN, "left"}, {X, 208}});
  addQuad(LoginIdentityList::WIDTH - 48, 2, 0x3558B0);
}

void IdentityComp::addSeal(const char* picture, Handler connect) {
  bool mobile = VarloContext::ME->mobile();
  // `seals_` counts the seals added so far, so they stand at x 392, 446 and 500, with no gap for a
  // credential that the account lacks.
  auto seal =
      addComp<TouchableComponent>({{X, 392 + 54 * seals_++}, {Y, 8}, {ENABLED, mobile}, {CLICK, connect}});
  auto image = seal->addImage(picture, {{COLOR, mobile ? 0xFFFFFF : 0xCCCCCC}});
  sinkUnderFinger(*seal, *image, 2);
}

void IdentityComp::connectWithFacebook() {
  login_.origin = LoginScreenController::ORIGIN_SIGN_IN;
  VarloContext::ME->platformServices()->nativeYesNoPopup(
      fullName(), Dictio::get("sorvaneFacebookLoginDesc"), Dictio::upper("ok"),
      Dictio::upper("Support_entry_cancel"), {this, [this](bool yes) {
                                                if (yes) login_.btnFacebookClick();
                                              }});
}

void IdentityComp::askFor(const char* before, const std::string& address, const char* after) {
  login_.origin = LoginScreenController::ORIGIN_SIGN_IN;
  login_.change(LoginScreenStates::FAILED, LoginScreenStates::EMAIL_SMS);
  // This must follow the change of state, because showing the address panel writes a general hint
  // into the same line.
  login_.screen()->centerBoxInput->status->hint(Dictio::upper(before) + " " + address + " " +
                                                Dictio::upper(after) + ".");
}

void LoginIdentityList::update(const Identities& goodIdentities) {
  // shows a part of the fourth row, so that the player notices the list can be scrolled
  constexpr int TALLEST = 3 * IdentityComp::HEIGHT + 20, HEAD = 56, FOOT = 14;
  if (container) return;
  // Two accounts give a window of 140 and a `top` of -210. Five would need 350, so they are cut to
  // 230 and `top` is -300.
  int window = std::min(static_cast<int>(goodIdentities.size()) * IdentityComp::HEIGHT, TALLEST);
  int top = -(HEAD + window + FOOT);
  addObject(RoundQuad::drawRoundQuad(WIDTH, -top, 28, 0x203672), {{Y, top}});
  addText(WIDTH - 48, HEAD - 4, Dictio::upper("recentAccounts"), Fonts::BOOGALOO,
          Lettering::line(27, Lettering::CREAM), {{H_ALIGN, "left"}, {X, 24}, {Y, top + 4}});
  container = addComp(
      make<ScrollView>(ScrollSetup{.width = WIDTH - 32, .height = 1.0 * window, .barColor = 0xFFEEAC}),
      {{X, 24}, {Y, top + HEAD}});
  for (const auto& identity : goodIdentities) {
    auto row = make<IdentityComp>(login_, identity);
    row->draw();
    container->add(row, IdentityComp::HEIGHT);
  }
}

void CredentialComp::draww() {
  addQuad(768, HEIGHT, 0x8E1B1B);
  addQuad(768, 3, 0xD8322B);
  credentials = addText(728, HEIGHT, "", Fonts::BOOGALOO, Lettering::line(28), {{X, 20}});
}

}  // namespace varlo
