#pragma once

#include "domain/shared_numbers.h"
#include "varlo/assets/fonts.h"
#include "varlo/base.h"
#include "view/text/input_text.h"

namespace varlo {

/// The look of an input.
struct InputLook {
  const char* fontName;
  /// font size in a field that is `referenceHeight` high; in higher fields the letters are larger
  int fontSize;
  /// The height of the field for which `fontSize` is right. Higher fields get larger letters, unless this is
  /// 0.
  int referenceHeight;
  std::uint32_t color;
  std::uint32_t hintColor = 0xA7A7A7;
  bool multiline = false;
  bool centred = false;
};

/// An input of the app.
struct InputSlot {
  InputLook look;
  int maxChars;
};

/// All inputs of the app.
struct InputContext {
  static constexpr InputLook MobZuvInputText{Fonts::OPENSANS_ZUV_BLACK_30, 26, 0, 0x000000, 0xA7A7A7, true};
  static constexpr InputLook MobInviteFriendInputText{Fonts::PTSANS, 22, 125, 0x555555, 0x888888, true};
  static constexpr InputLook MobLoginScreenInputText{Fonts::BOOGALOO, 30,    40,  0x493223,
                                                     0xB8B8B8,        false, true};
  static constexpr InputLook MobInfoInputText{Fonts::PTSANS, 22, 40, 0x493223};
  static constexpr InputLook MobInfoInputMultilineText{Fonts::PTSANS, 22, 0, 0x493223, 0xA7A7A7, true};
  static constexpr InputLook MobProflNameInputText{Fonts::PTSANS_BOLD, 25, 40, 0x731A08};
  static constexpr InputLook MobGroupSubjectInputText{Fonts::PTSANS_BOLD, 25, 40, 0x731A08};
  static constexpr InputLook MobMarathonInputText{Fonts::PTSANS_BOLD, 25,    40,  0x28607B,
                                                  0xA7A7A7,           false, true};

  static constexpr InputSlot inputInfoTextFactory{MobInfoInputText, 50};
  static constexpr InputSlot inputInfoNameTextFactory{MobInfoInputText, 100};
  static constexpr InputSlot inputInfoAddressTextFactory{MobInfoInputText, 100};
  static constexpr InputSlot inputInfoCepTextFactory{MobInfoInputText, 15};
  static constexpr InputSlot inputInfoCityTextFactory{MobInfoInputText, 30};
  static constexpr InputSlot inputInfoUfTextFactory{MobInfoInputText, 10};
  static constexpr InputSlot inputInfoCountryTextFactory{MobInfoInputText, 30};
  static constexpr InputSlot inputInfoTelTextFactory{MobInfoInputText, 25};
  static constexpr InputSlot inputInfoMultilineTextFactory{MobInfoInputMultilineText, 300};
  static constexpr InputSlot inputZuvTextFactory{MobZuvInputText, shared::LONGEST_CHAT_TEXT};
  static constexpr InputSlot inputMarathonTeamTextFactory{MobMarathonInputText, shared::LONGEST_TEAM_NAME};
  static constexpr InputSlot inputGroupNameTextFactory{MobGroupSubjectInputText, shared::LONGEST_GROUP_NAME};
  static constexpr InputSlot inputGroupSubjectTextFactory{MobGroupSubjectInputText,
                                                          shared::LONGEST_GROUP_NAME};
  static constexpr InputSlot inputGroupParticipantsListFactory{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputGroupParticipantsListFactory2{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputGroupParticipantsListFactory3{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputTopBarFactory{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputInviteExternalAppsFactory{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputPopupGenericInviteFactory{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputChatListSearchFactory{MobGroupSubjectInputText, 50};
  static constexpr InputSlot inputPopupRescueFriendFactory{MobInviteFriendInputText,
                                                           shared::LONGEST_CHAT_TEXT};
  static constexpr InputSlot inputPopupSendSpecialMessageFactory{MobInviteFriendInputText,
                                                                 shared::LONGEST_CHAT_TEXT};
  static constexpr InputSlot inputPopupInviteZuvFactory{MobInviteFriendInputText, shared::LONGEST_CHAT_TEXT};
  static constexpr InputSlot inputLoginScreenInputCodeFactory{MobLoginScreenInputText, shared::CODE_DIGITS};
  static constexpr InputSlot inputLoginScreenInputCountryFactory{MobLoginScreenInputText, 10};
  static constexpr InputSlot inputLoginScreenEmailFactory{MobLoginScreenInputText, 50};
  static constexpr InputSlot inputLoginScreenPhoneFactory{MobLoginScreenInputText, 50};
  static constexpr InputSlot inputProflNameTextFactory{MobProflNameInputText, shared::LONGEST_NAME};
  static constexpr InputSlot inputProflLastNameTextFactory{MobProflNameInputText, shared::LONGEST_NAME};
  static constexpr InputSlot inputProflEmailTextFactory{MobProflNameInputText, 15};
  static constexpr InputSlot inputProflPhoneTextFactory{MobProflNameInputText, 15};
};

/// An input that is a part of its screen. It moves, scales, hides and ends with the screen, and popups cover
/// it. The rectangle is in the parent's units. The screen must draw the box behind it.
///
///   name = addComp(make<InputField>(InputContext::inputProflNameTextFactory, Rectangle{210, 370, 500, 40}));
///   name->updatePlaceholder(Dictio::get("firstName"));
///   name->setChangeListener({this, &NameStep::check});
///   name->input().submit = {this, &NameStep::next};
class InputField : public InputTextField {
 public:
  InputField(const InputSlot& slot, const Rectangle& viewPort);

  /// The typed text. "" while the placeholder is shown.
  std::string typed() const { return checkText() ? text() : ""; }

 protected:
  std::uint32_t regularColor() const override { return look_.color; }
  std::uint32_t placeholderColor() const override { return look_.hintColor; }
  int fontSizeAt(double height) const override;

 private:
  InputLook look_;
};

}  // namespace varlo
