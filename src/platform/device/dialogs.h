#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/core/signal.h"
#include "platform/core/singleton.h"

namespace platform {

/// A modal dialog of the device, which lies above everything else.
struct Dialog {
  std::string title;  ///< may be empty
  std::string body;
  std::vector<std::string> buttons;  ///< at least one
  int back = 0;                      ///< index of the button that the back key presses
  Callback<int> answer;              ///< called later with the index of the chosen button
  bool forRestedHand = false;        ///< whether no button is for a hand that taps on
  int number = 0;                    ///< set by `show`; tells this dialog apart from all others
};

/// Shows one dialog after the other. `DialogView` draws `current()` after each `changed`, and calls `choose`.
/// Tests call `choose` directly.
class Dialogs : public Object {
 public:
  static inline Singleton<Dialogs> ME;

  void show(Dialog dialog);
  /// Shows a dialog with one button. Always returns true, which means that this device can show dialogs.
  bool nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                     Callback<> listener = {});
  /// Shows a dialog with two buttons. The listener gets true when the player has chosen the one with the text
  /// `yesButton`.
  bool nativeYesNoPopup(const std::string& title, const std::string& body, const std::string& yesButton,
                        const std::string& noButton, Callback<bool> listener = {});

  Signal<> changed;               ///< called when another dialog, or none, has become the current one
  const Dialog* current() const;  ///< null when there is none
  void choose(int button);        ///< closes the current dialog
  /// Closes the current dialog without an answer.
  void withdraw();
  void back();  ///< presses the button that belongs to the back key

 private:
  std::deque<Dialog> waiting_;  ///< the open dialogs; the first one is on the screen
  int shown_ = 0;
};

}  // namespace platform
