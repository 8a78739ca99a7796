#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class ZuvChat;
class ZuvMessage;
class ZuvUser;

/// The page that shows which members of a group have read a message of the player.
class MessageTicks : public TouchableComponent {
 public:
  void loadLists(const Ref<ZuvChat>& group, const Ref<ZuvMessage>& message);
  void removeLists();
  const Ref<ZuvMessage>& message() const { return message_; }

 protected:
  void draww() override;

 private:
  /// Adds a box with the members who have read or received the message. Returns where the next box begins.
  int addBox(const char* titleKey, const char* tick, const std::vector<Ref<ZuvUser>>& users, int top,
             int mostHeight);

  Ref<Component> lists_;
  Ref<ZuvMessage> message_;
  std::pair<std::size_t, std::size_t> counts_;  ///< how many have read it, and how many have only received it
};

}  // namespace varlo
