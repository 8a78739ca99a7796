#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The page with the player's settings of the chat. It keeps nothing: it shows what the controller has.
class ZuvCompProfile : public TouchableComponent {
 public:
  void setInfosSelf();

 protected:
  void draww() override;

 private:
  void addSetting(int top, bool on, const std::string& label, const char* infoKey, Callback<bool> set);

  Ref<Component> box_;
};

}  // namespace varlo
