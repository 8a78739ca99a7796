/*
 * Looks up the command for a message by its exact class and passes both to `CommandDispatcher`.
 * Lists are taken apart, and their messages go through `dispatch` one by one. While holding, the
 * contents of lists are collected instead, and `release` sends them down the same path as one
 * list.
 */
#include "engine/remoting/data_handler.h"

#include "engine/remoting/command_dispatcher.h"
#include "qorbin/log/utils.h"

namespace engine {

void DtoList::readExternal(AmfInput& input) {
  ReplyDto::readExternal(input);
  if (input.bytesAvailable()) {
    Utils::log("DTOLIST input.bytesAvailable:" + std::to_string(input.bytesAvailable()));
  }
}

DataHandler& DataHandler::put(const std::type_info& type, RemoteCommand command) {
  auto& known = commands_[type];
  // Logs when another owner takes over a class. Registering again with the same owner, or with
  // this handler as the owner, is silent. The new command wins in each case.
  if (known && command.owner() != known.owner() && command.owner() != this) {
    Utils::log("double register for " + std::string(classOf(type)));
  }
  known = std::move(command);
  return *this;
}

void DataHandler::dispatch(const Ref<Dto>& message) {
  if (!message) throw MorveskError("null message");
  auto* list = dynamic_cast<DtoList*>(message.get());
  if (!list) return handle(message);
  // Lists alone are held back. A single message is still handled at once.
  if (held_) {
    Utils::log("DATAHANDLER HOLD=ON CACHING DTOS");
    held_->insert(held_->end(), list->dtos.begin(), list->dtos.end());
    return;
  }
  // Goes through a copy, because a command may change the list while the loop runs.
  for (const auto& each : std::vector(list->dtos)) {
    if (each) {
      dispatch(each);
    } else {
      Utils::log("null message in a reply");
    }
  }
}

void DataHandler::handle(const Ref<Dto>& message) {
  HANDLE_EVENT.dispatch(message);
  if (!isMarked<LogIgnore>(*message)) Utils::log(" > " + message->toString());
  auto found = commands_.find(typeid(*message));
  if (found != commands_.end()) {
    // Copy the function that handles the message. While it runs, it may register another function in its
    // place, and the original is then destroyed.
    auto command = found->second;
    // The dispatcher may queue the command, so `HANDLE_EVENT` can come long before the command
    // runs.
    return CommandDispatcher::ME->dispatch(command, message);
  }
  std::string name(classOf(*message));
  if (isMarked<IgnoreCommandFailure>(*message)) return Utils::log("NOCORRELATEDCOMMAND " + name);
  Utils::log("No correlated command for " + name);
  Utils::logError(MorveskError("No correlated command"), false);
}

RemoteCommand DataHandler::getCommand(std::type_index type) const {
  auto found = commands_.find(type);
  return found == commands_.end() ? RemoteCommand() : found->second;
}

void DataHandler::dispose() { commands_.clear(); }

void DataHandler::hold() {
  Utils::log("DATAHANDLER HOLDING");
  if (held_) throw MorveskError("holding already");
  held_.emplace();
}

void DataHandler::release() {
  if (!held_) throw MorveskError("not holding");
  auto held = make<DtoList>();
  held->dtos = std::move(*held_);
  // Holding must end before the dispatch below, or the list would be collected again instead of
  // handled.
  held_.reset();
  Utils::log("DATAHANDLER RELEASING " + std::to_string(held->dtos.size()));
  dispatch(held);
}

}  // namespace engine
