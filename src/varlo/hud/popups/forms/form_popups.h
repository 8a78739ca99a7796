#pragma once

#include <string>
#include <vector>

#include "varlo/hud/popups/popup.h"

namespace domain {
class PlayerAddress;
}

namespace varlo {

class InputField;
class PlateButton;
struct InputSlot;

/// The base of popups with inputs. They are larger than other popups.
class FormPopup : public BoxPopup {
 protected:
  void addSheet();
  /// Adds an input in a white box.
  static Ref<InputField> addInput(Component& page, const InputSlot& slot, const Rectangle& box);
};

/// Asks for the player's opinion. Players with a problem can go to support.
class FeedbackPopup : public FormPopup {
 protected:
  void draww() override;

 private:
  void onSupport();
  void onOpinion();
  void onChange();
  void onSend();

  Ref<Component> buttonsBox_, opinionBox_;
  Ref<InputField> inputText_;
  Ref<PlateButton> btSend_;
};
using FeedbackPopupController = CentredPopupController<FeedbackPopup>;

/// Asks for the postal address to which presents are sent. Carry: the known address, if there is one.
class GetAddressPopup : public FormPopup {
 public:
  explicit GetAddressPopup(const Carry& carry);

 protected:
  void draww() override;

 private:
  struct Row;
  struct Field {
    const Row& row;
    Ref<MorveskTextField> label;
    Ref<InputField> input;
  };
  enum Optin { DECLINED = -1, OPEN = 0, WANTED = 1 };

  void addFields();
  Ref<MorveskImage> addChoice(const char* key, int x, Optin answer);
  void choose(Optin answer);
  void showTicks();
  static void mark(MorveskTextField& label, const std::string& name, bool passes);
  void onSend();
  void submit();

  Ref<PlayerAddress> playerAddress_;
  std::vector<Field> fields_;
  Optin optin_ = OPEN;
  Ref<MorveskTextField> labelRed_, labelCheck_;
  Ref<MorveskImage> checkYes_, checkNo_;
  Ref<PlateButton> btConfirm_, btClose_;
};
using GetAddressPopupController = CentredPopupController<GetAddressPopup>;

}  // namespace varlo
