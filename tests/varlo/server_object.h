#pragma once

#include <functional>

#include "domain/games/gamee.h"
#include "varlo/base.h"

namespace varlo {

/// Lets a test write messages as the server sends them. The app's own classes can only read these messages.
struct ServerObject : RequestReplyDto {
  using Body = std::function<void(AmfOutput&)>;
  ServerObject(std::string_view name, Body body) : name(name), body(std::move(body)) {}
  std::string_view alias() const override { return name; }
  void writeExternal(AmfOutput& output) override { body(output); }

  std::string name;
  Body body;
};
inline Ref<ServerObject> sent(std::string_view alias, ServerObject::Body body) {
  return std::make_shared<ServerObject>(alias, std::move(body));
}
/// Returns a game, such as `ZaviVBB`, in the form in which the server sends it. The program recognises the
/// game by its alias, because every game has its own.
inline Ref<ServerObject> sent(const Ref<Gamee>& game) {
  return sent(game->alias(), [](auto& output) { output.writeText("anything"); });
}

}  // namespace varlo
