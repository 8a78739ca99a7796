#pragma once

#include <string>

#include "varlo/components/input_context.h"
#include "varlo/hud/profile/card.h"
#include "varlo/hud/profile/page.h"

namespace varlo {

/// How a guest wants to appear: as in the social network, with a profile of his own, or not at all.
class ChooseProflComp : public ProflPage {
 public:
  /// What the profile is opened for; the first entry of its carry.
  enum Kind {
    PROFL_FB,     ///< only the social network will do
    PROFL_ZAVI,   ///< a guest cannot go on
    PROFL_GUEST,  ///< he may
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

  /// Whether both fields hold a name.
  bool valid() const { return isName(*inputName) && isName(*inputLastName); }
  /// "ab cd" is "Abcd".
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

/// One picture to choose, by its number; or the photo of the social network.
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

/// The player's id and addresses, and the ways to the login.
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
