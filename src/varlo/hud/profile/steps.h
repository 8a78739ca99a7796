#pragma once

#include <string>

#include "varlo/components/input_context.h"
#include "varlo/hud/profile/card.h"
#include "varlo/hud/profile/page.h"

namespace varlo {

/// The page where a guest chooses: connect to the social network, make a profile, or stay a guest.
class ChooseProflComp : public ProflPage {
 public:
  /// What the profile is needed for. This is the first value of the carry.
  enum Kind {
    PROFL_FB,     ///< the page was opened for a feature that needs the social network
    PROFL_ZAVI,   ///< the page was opened for a feature that needs a profile or the social network
    PROFL_GUEST,  ///< opened for a feature that guests can use; the player need not make a profile
  };
  ChooseProflComp(Kind kind, bool offersGuest) : kind_(kind), offersGuest_(offersGuest) {}

  Callback<> onCreate;
  Callback<> onGuest;

 protected:
  void draww() override;

 private:
  Kind kind_;
  bool offersGuest_;
};

class ProflNameComp : public ProflPage {
 public:
  static constexpr const char* BASIC_TEXT = "...";

  Ref<InputField> inputName;
  Ref<InputField> inputLastName;
  Callback<> onNext;

  /// Whether both inputs have a valid name.
  bool valid() const { return isName(*inputName) && isName(*inputLastName); }
  /// Returns a name with a capital first letter and small letters after it: "aNNA" becomes "Anna".
  static std::string formatted(std::string name);

 protected:
  void draww() override;

 private:
  static bool isName(const InputField& field);
  Ref<InputField> addField(const InputSlot& slot, const char* labelKey, double y, Ref<MorveskImage>& mark);
  void check();
  void updateTexts();
  void leaveFirstName();
  void next();

  Ref<MorveskImage> nameMark;
  Ref<MorveskImage> lastNameMark;
  Ref<PlateButton> btNextName;
};

/// A picture that players can choose for their profile: one of the game's portraits, or their photo from the
/// social network.
class ProflThumb : public TouchableComponent {
 public:
  static constexpr int SIZE = 150;
  explicit ProflThumb(int id) : id(id) {}

  const int id;

 protected:
  void draww() override;
};

class ProflPhotoGrid : public Component {
 public:
  Callback<int> onChoice;

 protected:
  void draww() override;
};

class ProflChoosePhotoComp : public ProflPage {
 public:
  int idPhoto = -1;
  Callback<> onChoicePhoto;
  Callback<> onChangeBadge;

 protected:
  void draww() override;

 private:
  void addLock();
};

class ProflConfirmComp : public ProflPage {
 public:
  Ref<ProflUser> profUser;
  Ref<PlateButton> btConfirmRegister;

 protected:
  void draww() override;
};

/// Shows the player's id and addresses, with buttons that open the login.
class ProflSorvaneAccount : public Component {
 public:
  static constexpr int WIDTH = 688;

 protected:
  void draww() override;

 private:
  void addRow(double y, const char* icon, const std::string& address, const char* promptKey);
  static void openLogin(const char* origin);
};

class ProflSettings : public ProflPage {
 public:
  Ref<ProflUser> profUser;

 protected:
  void draww() override;
};

}  // namespace varlo
