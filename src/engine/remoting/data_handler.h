#pragma once

#include <optional>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/data/dto.h"
#include "qorbin/events/event.h"

namespace engine {

/// Handles the messages of one class.
using RemoteCommand = Callback<const Ref<Dto>&>;

/// The answer to a request: a list of messages.
class DtoList : public ReplyDto {
 public:
  void fields(Fields& f) override { f.objects("dtos", dtos); }
  void readExternal(AmfInput& input) override;

  std::vector<Ref<Dto>> dtos;
};

/// Knows which command handles each class of messages that a channel receives:
///
///   context.engineDataHandler.registerCommand<ZaviWelcome>(this, &ZaviController::onWelcome)
///                            .registerCommand<Ack>();  // handles itself
class DataHandler : public Object {
 public:
  /// Registers the function that handles messages of class `T`, but not those of derived classes. A later
  /// function for `T` replaces an earlier one.
  template <class T, class Owner, class Function>
  DataHandler& registerCommand(Owner* owner, Function function) {
    Callback<const Ref<T>&> command(owner, std::move(function));
    return put(typeid(T), {owner, [command](const Ref<Dto>& message) {
                             command(std::static_pointer_cast<T>(message));
                           }});
  }
  /// For messages that handle themselves. T has `void execute()`, or `static void execute(const Ref<T>&)` if
  /// it wants to keep the message.
  template <class T>
  DataHandler& registerCommand() {
    return put(typeid(T), {this, [](const Ref<Dto>& message) {
                             auto own = std::static_pointer_cast<T>(message);
                             if constexpr (requires { T::execute(own); }) {
                               T::execute(own);
                             } else {
                               own->execute();
                             }
                           }});
  }
  /// Registers a class of messages that need no handling, so that their arrival is not reported as an error.
  template <class T>
  DataHandler& registerSilently() {
    return put(typeid(T), {this, [](const Ref<Dto>&) {}});
  }
  template <class T>
  DataHandler& unregister() {
    commands_.erase(typeid(T));
    return *this;
  }
  template <class T>
  bool isRegistered() const {
    return commands_.contains(typeid(T));
  }
  /// Returns the function that handles messages of the class `type`, or an empty one if there is none.
  RemoteCommand getCommand(std::type_index type) const;
  /// Removes all commands.
  void dispose();

  /// Handles a message, or all messages of a list in order, before it returns.
  void dispatch(const Ref<Dto>& message);

  /// After `hold`, the server's answers to requests wait until `release` is called.
  void hold();
  void release();
  bool holding() const { return held_.has_value(); }

  /// Dispatched for every message, just before it is handled.
  Event<const Ref<Dto>&> HANDLE_EVENT{"HANDLE_EVENT"};

 private:
  DataHandler& put(const std::type_info& type, RemoteCommand command);
  void handle(const Ref<Dto>& message);

  std::unordered_map<std::type_index, RemoteCommand> commands_;
  std::optional<std::vector<Ref<Dto>>> held_;
};

}  // namespace engine
