#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "qorbin/collections/hashtable.h"

namespace engine {

/// Describes the device.
class PreLoadPlayerStats : public RequestReplyDto {
 public:
  PreLoadPlayerStats();
  /// Returns the device's processor, maker and system.
  static PreLoadPlayerStats LAST_INSTANCE();

  std::string cpu;
  std::string man;
  std::string os;
  std::string navigator;  ///< for web pages; empty here
  std::string version;

  void fields(Fields& f) override;
};

/// An error report with the log, the session, the error and the device. It may be stored on the device until
/// it can be sent.
class UserDump : public RequestReplyDto, public Resendable {
 public:
  explicit UserDump(bool fatal = true, const std::exception* error = nullptr, std::string stack = {},
                    std::string buffer = {});

  std::string buffer;
  std::string stack;
  std::int32_t errorId = 0;
  std::string name;
  std::string message;
  Ref<PreLoadPlayerStats> stats;
  bool fatal;
  std::string version;

  void fields(Fields& f) override;
};

/// An error that a feature reports. The server counts such errors by their id.
class RemoteDump : public Error {
 public:
  static constexpr int PAYMENT_ANSWERED = 999005;
  static constexpr int PAYMENT_UNANSWERED = 999006;
  static constexpr int SPARE_GIFT = 999011;
  static constexpr int SAME_ACCOUNT = 99999999;

  RemoteDump(std::string message, int id) : Error(std::move(message), id) {}
};

/// Textures that were loaded and never shown, for each set of assets.
class AssetDump : public RequestDto, public SinglesInterceptable {
 public:
  Hashtable<std::string, std::string> dumps;

  void fields(Fields& f) override;
};

/// Lines of the log, when the server has asked for them.
class RemoteLog : public RequestDto, public LogIgnore {
 public:
  explicit RemoteLog(std::string text = {}) : text(std::move(text)) {}

  /// Sends an entry of the log. Entries of one second are sent together.
  static void listener(const std::string& entry);

  std::string text;

  void answered() override;
  void failed() override;
  void fields(Fields& f) override { f.text("text", text); }
};
class RemoteLogAck : public ReplyDto, public LogIgnore {};

/// One line that a feature sends to the server's log.
class LogRemote : public RequestDto {
 public:
  explicit LogRemote(std::string text = {}) : text_(std::move(text)) {}

  void fields(Fields& f) override {
    if (!f.printing()) f.text("text", text_);
  }

 private:
  std::string text_;
};

// This program never sends these messages. They are here because domain/remote_class_registry.cpp lists all
// classes of the protocol.
class CacheClear : public DirectRequestDto {
 public:
  /// `pid` is the player's id in the game, `uid` the one in the social network, and `mid` the id of the
  /// installation.
  explicit CacheClear(int pid = -1, Value uid = {}, Value mid = {}) : DirectRequestDto(pid, uid, mid) {}

 protected:
  bool isSecret(std::size_t place) const override { return place > 0; }
};
class CacheDump : public CacheClear {
 public:
  using CacheClear::CacheClear;
};
class AnalEventBatch : public RequestDto {
 public:
  void pushEvent(Ref<Dto> event) { events_.push_back(std::move(event)); }
  bool empty() const { return events_.empty(); }

  void fields(Fields& f) override { f.objects("events", events_); }

 private:
  std::vector<Ref<Dto>> events_;
};

}  // namespace engine
