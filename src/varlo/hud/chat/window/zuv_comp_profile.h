#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class ZuvUser;

/// The page with the player's settings for the chat. It shows the values of `ZuvController` and stores
/// nothing itself.
class ZuvCompProfile : public TouchableComponent {
 public:
  void setInfosSelf();
  /// Notes that the player wants to see this page. To open it, call `Zuv::notifyProfile` next.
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
