#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class ZuvChat;
class ZuvMessage;
class ZuvUser;

/// The page that tells who in a group has read a message of the player's, and who has not.
class MessageTicks : public TouchableComponent {
 public:
  void loadLists(const Ref<ZuvChat>& group, const Ref<ZuvMessage>& message);
  void removeLists();

 protected:
  void draww() override;

 private:
  /// Answers where the next one begins.
  int addBox(const char* titleKey, const char* tick, const std::vector<Ref<ZuvUser>>& users, int top,
             int mostHeight);

  Ref<Component> lists_;
};

}  // namespace varlo
