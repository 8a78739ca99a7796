#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "qorbin/collections/hashtable.h"

namespace engine {

/// The device and what the program runs on.
class PreLoadPlayerStats : public RequestReplyDto {
 public:
  PreLoadPlayerStats();
  /// As the latest one was made; a new one before the first.
  static PreLoadPlayerStats LAST_INSTANCE();

  std::string cpu;
  std::string man;
  std::string os;
  std::string navigator;  ///< of a web page; there is none
  std::string version;

  void fields(Fields& f) override;
};

/// An error report: the log, the session, the error and the device. It may wait on the device for a while.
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

/// An error with which a feature files a report of its own: the server counts them by their id.
class RemoteDump : public Error {
 public:
  static constexpr int PAYMENT_ANSWERED = 999005;
  static constexpr int PAYMENT_UNANSWERED = 999006;
  static constexpr int SPARE_GIFT = 999011;
  static constexpr int SAME_ACCOUNT = 99999999;

  RemoteDump(std::string message, int id) : Error(std::move(message), id) {}
};

/// Textures that were loaded and never shown, by asset set.
class AssetDump : public RequestDto, public SinglesInterceptable {
 public:
  Hashtable<std::string, std::string> dumps;

  void fields(Fields& f) override;
};

/// Lines of the log, as the server has asked for them.
class RemoteLog : public RequestDto, public LogIgnore {
 public:
  explicit RemoteLog(std::string text = {}) : text(std::move(text)) {}

  /// Takes the next entry of the log; what comes within a second leaves together.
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

// Maintenance and analytics that this program knows and does not send.
class CacheClear : public DirectRequestDto {
 public:
  /// The player by the id of the game, of the social network and of the installation.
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
