#pragma once

#include <string>

#include "engine/data/dto.h"
#include "engine/net/data_source.h"
#include "qorbin/events/event.h"

namespace engine {

/// The server reports an error that ends the session. The error's text decides which of this class's events
/// is dispatched.
class ErrorDto : public ReplyDto {
 public:
  static inline Event<> UNKNOWN{"UNKNOWN"};  ///< for every other text
  static inline Event<> NOT_VALIDATED{"NOT_VALIDATED"};
  static inline Event<> MAINTENANCE{"MAINTENANCE"};
  static inline Event<> FB_ACCESS_TOKEN{"FB_ACCESS_TOKEN"};
  static inline Event<> ZIVAZUV{"ZIVAZUV"};

  std::string message;

  void fields(Fields& f) override { f.text("message", message); }
  Event<>& resolveEvent() const;
  void execute();
};

/// The server confirms that it has received a request. `acked` is the name of the request's class.
class Ack : public ReplyDto, public LogIgnore {
 public:
  static inline Event<const Ref<Ack>&> ACK_EVENT{"ACK_EVENT"};

  std::string acked;

  void fields(Fields& f) override { f.text("acked", acked); }
  static void execute(const Ref<Ack>& ack) { ACK_EVENT.dispatch(ack); }
};

/// The server asks the program to send its greeting again, and then to build all screens anew.
class Reload : public ReplyDto {};

// When a socket connects or is about to connect again, its data source passes these messages to the
// `DataHandler`. They never travel over the network.
class Connected : public ReplyDto {
 public:
  explicit Connected(InetAddress address = InetAddress()) : address(std::move(address)) {}
  void execute() {}
  std::string toString() override { return "Connected[" + address.toString() + "]"; }

  InetAddress address;
};
class Reconnecting : public ReplyDto {
 public:
  explicit Reconnecting(InetAddress host = InetAddress(), int interval = 0)
      : host(std::move(host)), interval(interval) {}
  void execute() {}
  std::string toString() override {
    return "Reconnecting[" + host.toString() + "," + std::to_string(interval) + "]";
  }

  InetAddress host;
  int interval;  ///< milliseconds until the next attempt
};

}  // namespace engine
