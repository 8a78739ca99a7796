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
  /// The function may take the message as `const Ref<T>&`. It replaces an earlier command for that class.
  /// Messages of derived classes need commands of their own.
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
  /// The command for messages of that class, or one that does nothing.
  RemoteCommand getCommand(std::type_index type) const;
  /// Removes all commands.
  void dispose();

  /// Handles a message, or all messages of a list in order, before it returns.
  void dispatch(const Ref<Dto>& message);

  /// Lists of messages that arrive between `hold` and `release` are handled at `release`. Single messages are
  /// still handled at once.
  void hold();
  void release();
  bool holding() const { return held_.has_value(); }

  /// Dispatched for every message before its command runs.
  Event<const Ref<Dto>&> HANDLE_EVENT{"HANDLE_EVENT"};

 private:
  DataHandler& put(const std::type_info& type, RemoteCommand command);
  void handle(const Ref<Dto>& message);

  std::unordered_map<std::type_index, RemoteCommand> commands_;
  std::optional<std::vector<Ref<Dto>>> held_;
};

}  // namespace engine
