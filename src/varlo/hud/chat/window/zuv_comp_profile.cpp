/*
 * Draws the page with the player's picture and two switches, one for notifications and one for
 * privacy. `setInfosSelf` empties `box_` and builds everything again from the controller's values.
 * Pressing a row sends the opposite value to the controller and then calls `setInfosSelf` again,
 * so the picture of the switch comes from the controller and not from the press.
 */
#include "varlo/hud/chat/window/zuv_comp_profile.h"

#include "domain/texts/dictio.h"
#include "platform/app/app.h"
#include "platform/input/presses.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/images/photo.h"

namespace varlo {

namespace {

constexpr int SETTINGS_MARGIN = 24, SETTING_HEIGHT = 150, SETTINGS_TOP = 330;

}  // namespace

void ZuvCompProfile::draww() { box_ = addComp<TouchableComponent>(); }

void ZuvCompProfile::setInfosSelf() {
  constexpr int PHOTO = 170;
  auto* chat = ZuvController::ME.get();
  int width = ChatLayout::width() - 2 * SETTINGS_MARGIN;
  // `Zuv` calls this at each refresh of the open page, so without the removal the rows would pile
  // up.
  box_->removeChildren(0, -1, true);

  box_->addComp(make<Photo>(PHOTO), {{X, (ChatLayout::width() - PHOTO) / 2}, {Y, 122}})
      ->setPortrait(chat->myself()->picture());
  // The ground holds exactly two rows: it starts at 330 and is 2 * 150 = 300 high, with the second
  // row and the rule at 480. A third setting needs a larger factor here.
  box_->addComp<BubbleGround>({{X, SETTINGS_MARGIN}, {Y, SETTINGS_TOP}})
      ->shape(width, 2 * SETTING_HEIGHT, 0xFFFFFF);
  box_->addQuad(width - 60, 2, ChatLayout::RULE,
                {{X, SETTINGS_MARGIN + 30}, {Y, SETTINGS_TOP + SETTING_HEIGHT}});

  bool push = chat->isPushEnabled(), open = chat->isInvitable();
  addSetting(SETTINGS_TOP, push, Dictio::upper(push ? "notificationsOn" : "notificationsOff"),
             push ? "receiveNotify" : "notReceiveNotify", {chat, &ZuvController::setPush});
  addSetting(SETTINGS_TOP + SETTING_HEIGHT, open,
             Dictio::upper("privacy") + ": " + Dictio::upper(open ? "public" : "private"),
             open ? "privacyPublicInfo" : "privacyPrivateInfo", {chat, &ZuvController::setInvitable});
}

/// Adds a row for a setting, with a switch. The whole row can be pressed, not only the switch.
void ZuvCompProfile::addSetting(int top, bool on, const std::string& label, const char* infoKey,
                                Callback<bool> set) {
  constexpr int TEXT_X = 150;
  // The text leaves 150 on the left for the switch and 24 on the right. A layout 800 wide gives a
  // row of 752 and a text of 578.
  int width = ChatLayout::width() - 2 * SETTINGS_MARGIN, textWidth = width - TEXT_X - 24;
  auto row = box_->addComp<TouchableComponent>({{X, SETTINGS_MARGIN}, {Y, top}, {ENABLED, true}});
  // An invisible area as large as the row, so that the gaps between the switch and the texts take
  // the press too.
  row->addQuad(width, SETTING_HEIGHT, 0, {{ALPHA, 0}});
  row->addImage(on ? "zuv-toggleon" : "zuv-toggleoff", Lettering::around(78, 52));
  row->addText(textWidth, 44, label, Fonts::PTSANS_BOLD, Lettering::line(30, {0x933B20, 0}),
               {{H_ALIGN, "left"}, {X, TEXT_X}, {Y, 29}});
  row->addText(textWidth, 66, Dictio::upper(infoKey), Fonts::PTSANS,
               Lettering::lines(20, {ChatLayout::FAINT, 0}),
               {{H_ALIGN, "left"}, {V_ALIGN, "top"}, {LEADING, 0}, {X, TEXT_X}, {Y, 72}});
  row->CLICK.listen({this, [this, on, set] {
                       // Until the chats have been loaded, a press changes nothing and makes no
                       // sound.
                       if (!ZuvController::ME->chats()) return;
                       set(!on);
                       TouchSounds::softClick();
                       setInfosSelf();
                       App::ME->presses().uncoversWhatHeKnows();  // the same switches, drawn anew
                     }});
}

}  // namespace varlo
