#pragma once

#include <functional>

#include "domain/games/gamee.h"
#include "varlo/base.h"

namespace varlo {

/// An object as the server writes it, for messages that this program only reads.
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
/// A game is sent as its alias and an id.
inline Ref<ServerObject> sent(const Ref<Gamee>& game) {
  return sent(game->alias(), [](auto& output) { output.writeText("anything"); });
}

}  // namespace varlo
