/*
 * Queues dialogs and makes them current one at a time, in the order of `show`. The front of the
 * queue is the current dialog; `choose` and `withdraw` remove it and then signal `changed`.
 * Answers go through the loop instead of being called directly.
 */
#include "platform/device/dialogs.h"

#include "platform/core/loop.h"

namespace platform {

void Dialogs::show(Dialog dialog) {
  if (dialog.buttons.empty()) throw Error("a dialog without a button never ends");
  dialog.number = ++shown_;
  waiting_.push_back(std::move(dialog));
  // A dialog that has to wait behind another does not change the current one, so there is no
  // signal.
  if (waiting_.size() == 1) changed();
}

bool Dialogs::nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                            Callback<> listener) {
  show({title, body, {button}, 0, {this, [listener] { listener(); }}});
  return true;
}

bool Dialogs::nativeYesNoPopup(const std::string& title, const std::string& body,
                               const std::string& yesButton, const std::string& noButton,
                               Callback<bool> listener) {
  // With equal labels the player cannot tell the buttons apart, so either one counts as yes.
  // Otherwise the back key, index 1, means no.
  bool same = yesButton == noButton;
  show({title, body, {yesButton, noButton}, 1, {this, [listener, same](int button) {
                                                  listener(button == 0 || same);
                                                }}});
  return true;
}

const Dialog* Dialogs::current() const { return waiting_.empty() ? nullptr : &waiting_.front(); }

void Dialogs::choose(int button) {
  if (waiting_.empty() || button < 0 || button >= static_cast<int>(waiting_.front().buttons.size())) return;
  // The answer is moved out first, because `pop_front` destroys its dialog.
  auto answer = std::move(waiting_.front().answer);
  waiting_.pop_front();
  Loop::ME->post({this, [answer, button] { answer(button); }});
  changed();
}

void Dialogs::withdraw() {
  if (waiting_.empty()) return;
  waiting_.pop_front();
  changed();
}

void Dialogs::back() {
  if (current()) choose(current()->back);
}

}  // namespace platform
