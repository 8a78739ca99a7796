#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base.h"
#include "platform/core/singleton.h"
#include "qorbin/log/logger.h"

namespace engine {

/// The game's logger. It keeps the latest lines in memory and sends them with each error report. After too
/// many errors in one session it stops sending reports.
class VarloLogger : public Logger {
 public:
  static inline Singleton<VarloLogger> ME;

  static constexpr std::size_t BUFFER_LIMIT = 6000;
  static constexpr std::size_t KEPT_TAIL = 2000;
  static constexpr int MOST_REPORTS = 5;
  /// an error with this id is reported once a session, because it comes many times in a row
  static constexpr int ONCE_ONLY = 3694;

  void logRemote(const std::string& text) override;
  void log(const std::string& line, const std::string& header) override;
  void logError(const std::exception& error, const std::string& header, bool fatal, Dumps* dumps) override;
  void connectLogReceiver(LogReceiver& receiver) override;
  void disconnectLogReceiver() override;
  void console(const std::string& title, const std::string& body = "", const std::string& button = "OK",
               Callback<> listener = {}) override;
  const std::string& getBuffer() const override { return buffer_; }

  /// Returns further lines, which are added to every error report.
  std::function<std::string()> postStackLogger;
  /// Called after a fatal error has been handled.
  Callback<> fatalErrorCallback;

 private:
  std::string report(const std::exception& error) const;
  bool mayReport(int errorId);
  void send(const std::exception& error, bool fatal, std::string report, Dumps* dumps);

  std::string buffer_;
  Weak<LogReceiver> receiver_;
  int printed_ = 0;  ///< how many errors the terminal has got
  bool onceReported_ = false;
};

}  // namespace engine
