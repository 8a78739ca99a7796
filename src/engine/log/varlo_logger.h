#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base.h"
#include "platform/core/one.h"
#include "qorbin/log/logger.h"

namespace engine {

/// The game's log. It keeps the latest lines in memory, sends them with a report of the session when an error
/// comes, and stops reporting when a session has had too many.
class VarloLogger : public Logger {
 public:
  static inline One<VarloLogger> ME;

  static constexpr std::size_t BUFFER_LIMIT = 6000;
  static constexpr std::size_t KEPT_TAIL = 2000;
  static constexpr int MOST_REPORTS = 5;
  static constexpr int ONCE_ONLY = 3694;  ///< the id of an error that comes in swarms

  void logRemote(const std::string& text) override;
  void log(const std::string& line, const std::string& header) override;
  void logError(const std::exception& error, const std::string& header, bool fatal, Dumps* dumps) override;
  void connectLogReceiver(LogReceiver& receiver) override;
  void disconnectLogReceiver() override;
  void console(const std::string& title, const std::string& body = "", const std::string& button = "OK",
               Callback<> listener = {}) override;
  const std::string& getBuffer() const override { return buffer_; }

  /// More lines for every report.
  std::function<std::string()> postStackLogger;
  /// Runs after a fatal error has been handled.
  Callback<> fatalErrorCallback;

 private:
  std::string report() const;
  bool mayReport(int errorId);
  void send(const std::exception& error, bool fatal, std::string report, Dumps* dumps);

  std::string buffer_;
  Weak<LogReceiver> receiver_;
  bool onceReported_ = false;
};

}  // namespace engine
