#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/core/one.h"
#include "platform/core/signal.h"

namespace platform {

/// A modal question of the device, above everything that the program draws.
struct Dialog {
  std::string title;  ///< may be empty
  std::string body;
  std::vector<std::string> buttons;  ///< at least one
  int back = 0;                      ///< the button that the back key presses
  Callback<int> answer;              ///< the index of the chosen button, on a later turn
  int number = 0;                    ///< no other has the same; `show` gives it
};

/// Shows one dialog at a time; the others wait for their turn. What draws them listens to `changed`, shows
/// `current()` and passes on the choice; tests choose by hand.
class Dialogs : public Object {
 public:
  static inline One<Dialogs> ME;

  void show(Dialog dialog);
  /// One button. Answers true at once, as a phone that has dialogs does.
  bool nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                     Callback<> listener = {});
  /// The listener hears true when the chosen label equals the label for yes.
  bool nativeYesNoPopup(const std::string& title, const std::string& body, const std::string& yesButton,
                        const std::string& noButton, Callback<bool> listener = {});

  Signal<> changed;               ///< another dialog is current, or none any more
  const Dialog* current() const;  ///< null when none shows
  void choose(int button);        ///< dismisses the current one
  /// Takes the current one away unanswered.
  void withdraw();
  void back();  ///< the same with the button of the back key

 private:
  std::deque<Dialog> waiting_;  ///< the first one shows
  int shown_ = 0;
};

}  // namespace platform
