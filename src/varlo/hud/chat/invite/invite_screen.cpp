/*
 * Stacks the invitation blocks in a scroll view and decides what must happen before friends can be
 * chosen. `show` builds the blocks anew and `hide` removes them; both need the page to be drawn
 * first. A block's `FACEBOOK_INVITE` leads to `inviteFacebookFriends`, and from there `openPicker`
 * dispatches `PICKER_WANTED`.
 */
#include "varlo/hud/chat/invite/invite_screen.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/player/player_info.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/accounts/login_services.h"
#include "varlo/hud/chat/invite/invite_blocks.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

void InviteScreen::draww() {
  const double width = ChatLayout::width(), height = ChatLayout::height() - ChatLayout::TOP;
  // This colour shows through the gaps between the blocks as dividing lines.
  addQuad(width, ChatLayout::height(), ChatLayout::RULE);
  rest_ = addQuad(width, height, 0x3558B0);
  blocks_ = addComp(make<ScrollView>(ScrollSetup{.width = width, .height = height}), {{Y, ChatLayout::TOP}});
}

void InviteScreen::show() {
  blocks_->clear();
  addBlock(make<BigAlertJoins>());
  if (MorveskContext::ME->mobile()) {
    addBlock(make<InviteMobExternalApps>());
  } else {
    addBlock(make<InviteExternalApps>());
  }
  blocks_->scrollTo(0);
  // The content ends with the spacing after the last block, which is taken off, and 1 more closes
  // the seam. Blocks of 300 and 200 give 516, so the area starts at 507, just above the last
  // block's end at 508.
  rest_->y(ChatLayout::TOP + blocks_->contentHeight() - ITEM_SPACING - 1);
  visible(true);
}

void InviteScreen::hide() {
  blocks_->clear();
  visible(false);
}

void InviteScreen::addBlock(const Ref<InviteBlock>& block) {
  // Drawing comes first because the height is read below.
  block->draw();
  block->FACEBOOK_INVITE.listen({this, &InviteScreen::inviteFacebookFriends});
  blocks_->add(block, block->height() + ITEM_SPACING);
}

void InviteScreen::inviteFacebookFriends() {
  constexpr auto FRIENDS = "user_friends";
  const auto& context = *MorveskContext::ME;
  auto& social = context.platformServices()->facebookServices();
  if (!context.mobile()) {
    if (!context.production()) return openPicker(true);
    return social.checkPermission(PlayerInfo::ME->uinfo->annex()->uid, FRIENDS,
                                  {this, &InviteScreen::openPicker});
  }
  if (!context.facebook()) return hud<LoginServices>()->openLoginScreen("facebook");
  if (social.checkMobPermission(FRIENDS)) {
    openPicker(true);
  } else {
    // This call ends without opening the picker, as it does after the login screen.
    social.requestFbPermission(FRIENDS);
  }
}

void InviteScreen::openPicker(bool permitted) {
  if (permitted && !PlayerInfo::ME->blocked) PICKER_WANTED.dispatch();
}

}  // namespace varlo
