#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class ZuvUser;

/// The page with the player's settings of the chat. It keeps nothing: it shows what the controller has.
class ZuvCompProfile : public TouchableComponent {
 public:
  void setInfosSelf();
  /// Only notes that one was asked for: the page shows no profile but the player's own.
  void showProfile(const Ref<ZuvUser>&) { hitProfile_ = true; }
  bool hitProfile() const { return hitProfile_; }

 protected:
  void draww() override;

 private:
  void addSetting(int top, bool on, const std::string& label, const char* infoKey, Callback<bool> set);

  Ref<Component> box_;
  bool hitProfile_ = false;
};

}  // namespace varlo
