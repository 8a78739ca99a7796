/*
 * Collects log lines in one text buffer, shows that buffer to at most one connected receiver, and
 * turns errors into reports. `logError` decides in a fixed order whether to rethrow, print, report
 * and call `fatalErrorCallback`; `report` writes the text, and `send` packs it with the buffer
 * into a `UserDump`. The error count lives in `RemoteContext`, while the count of printed errors
 * and the once-only flag belong to the logger.
 */
#include "engine/log/varlo_logger.h"

#include "engine/context.h"
#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"

namespace engine {

namespace {

bool loginConnected() {
  auto& login = RemoteContext::ME->loginDataSource;
  return login && login->isConnected();
}

std::string line(const std::string& text) {
  return text.empty() || text.ends_with('\n') ? text : text + "\n";
}

}  // namespace

void VarloLogger::logRemote(const std::string& text) {
  // Without a connection the text is dropped here, since `sendLogin` would queue it.
  if (loginConnected()) DataSourceDispatcher::ME->sendLogin(make<LogRemote>(text));
}

void VarloLogger::log(const std::string& text, const std::string& header) {
  buffer_ += "\n" + (header.empty() ? text : ">" + header + " " + text);
  // Cutting far below the limit makes cuts rare: a text that passes 6000 characters shrinks to
  // 2004, the mark and the last 2000.
  if (buffer_.size() > BUFFER_LIMIT)
    buffer_ = std::string("...\n").append(StringUtils::tail(KEPT_TAIL, buffer_));
  if (receiver_) receiver_->setText(buffer_);
}

void VarloLogger::logError(const std::exception& error, const std::string&, bool fatal, Dumps* dumps) {
  auto& context = *RemoteContext::ME;
  // Rethrows before anything is counted or printed. A bare `throw` needs an exception in flight,
  // or the program would terminate.
  if (fatal && !context.shouldCatchErrors() && std::current_exception()) throw;
  int& count = context.errorCount();
  if (count > 0 && std::string_view(error.what()).find("1009") != std::string_view::npos) fatal = true;
  std::string text = report(error);
  Utils::print(text);
  // Print it on the terminal too, so that a player can send it to us. A `RemoteDump` is only counted.
  if (!dynamic_cast<const RemoteDump*>(&error) && printed_++ < MOST_REPORTS)
    Utils::tracee(error.what() + ("\n" + text));

  auto* known = dynamic_cast<const Error*>(&error);
  int id = known ? known->id : 0;
  // The count goes up first, so the first five errors can be sent and the sixth cannot. Past the
  // limit `mayReport` is not called, and its flag stays as it is.
  if (++count <= MOST_REPORTS && mayReport(id)) {
    if (id == ONCE_ONLY) fatal = false;
    send(error, fatal, std::move(text), dumps);
  }
  if (fatal) fatalErrorCallback();
}

bool VarloLogger::mayReport(int errorId) {
  return errorId != ONCE_ONLY || !std::exchange(onceReported_, true);
}

void VarloLogger::send(const std::exception& error, bool fatal, std::string text, Dumps* dumps) {
  try {
    auto dump = make<UserDump>(fatal, &error, std::move(text), buffer_);
    if (dumps) {
      dumps->push(dump);
    } else if (loginConnected()) {
      DataSourceDispatcher::ME->sendLogin(dump);
    }
  } catch (const std::exception& another) {
    // Only printed, because a call to `logError` from here could lead straight back into `send`.
    Utils::print(another.what());
  }
}

/// Describes the state of the program for an error report. When describing the session throws, that error
/// stands at the end of the text, and the parts after it are missing.
std::string VarloLogger::report(const std::exception& error) const {
  auto& context = *RemoteContext::ME;
  std::string text = line(Utils::getStackTrace(error));
  text += "remote=" + Utils::formattedDate() + "\n";
  text += "lifeSpan=" + std::to_string(Utils::lifeSpanInMillis() / 1000) + "\n";
  try {
    text += line(context.describeSession());
    if (postStackLogger) text += postStackLogger();
    text += context.describeCounters();
  } catch (const std::exception& another) {
    text += line(another.what());
  }
  return text;
}

void VarloLogger::connectLogReceiver(LogReceiver& receiver) {
  disconnectLogReceiver();
  receiver_ = Weak<LogReceiver>(&receiver);
  receiver.setText(buffer_);
}

void VarloLogger::disconnectLogReceiver() {
  if (receiver_) receiver_->setText("");
  receiver_ = {};
}

void VarloLogger::console(const std::string& title, const std::string& body, const std::string& button,
                          Callback<> listener) {
  RemoteContext::ME->nativeOKPopup(title, body, button, std::move(listener));
}

}  // namespace engine
