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

/// A reply: the list of everything that the server has to say.
class DtoList : public ReplyDto {
 public:
  void fields(Fields& f) override { f.objects("dtos", dtos); }
  void readExternal(AmfInput& input) override;

  std::vector<Ref<Dto>> dtos;
};

/// The messages of one channel and who handles each class of them:
///
///   context.engineDataHandler.registerCommand<ZaviWelcome>(this, &ZaviController::onWelcome)
///                            .registerCommand<Ack>();  // handles itself
class DataHandler : public Object {
 public:
  /// The function may take the message as `const Ref<T>&`. It replaces an earlier command of that class; a
  /// message of a derived class does not come here.
  template <class T, class Owner, class Function>
  DataHandler& registerCommand(Owner* owner, Function function) {
    Callback<const Ref<T>&> command(owner, std::move(function));
    return put(typeid(T), {owner, [command](const Ref<Dto>& message) {
                             command(std::static_pointer_cast<T>(message));
                           }});
  }
  /// The message handles itself: T has `void execute()`, or `static void execute(const Ref<T>&)` to keep it.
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
  /// The message only needs to arrive.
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
  /// One that does nothing, when there is none.
  RemoteCommand getCommand(std::type_index type) const;
  /// Forgets all commands.
  void dispose();

  /// Handles a message, or each one of a list in its order, before it returns.
  void dispatch(const Ref<Dto>& message);

  /// From `hold` to `release` lists are kept; single messages still go through.
  void hold();
  void release();
  bool holding() const { return held_.has_value(); }

  /// Every single message, before its command runs.
  Event<const Ref<Dto>&> HANDLE_EVENT{"HANDLE_EVENT"};

 private:
  DataHandler& put(const std::type_info& type, RemoteCommand command);
  void handle(const Ref<Dto>& message);

  std::unordered_map<std::type_index, RemoteCommand> commands_;
  std::optional<std::vector<Ref<Dto>>> held_;
};

}  // namespace engine
