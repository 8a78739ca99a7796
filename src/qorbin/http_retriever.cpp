/*
 * Keeps one request or one retry timer going until a text has arrived. `retrieve` starts the
 * request, `answer` passes the text to the command or sets the timer, and `retry` calls `retrieve`
 * with the stored command and URL. The command is held weakly: once it is gone, `retry` does
 * nothing and the attempts end.
 */
#include "qorbin/http_retriever.h"

#include <algorithm>

#include "platform/net/http.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/time/utimer.h"

namespace qorbin {

void HttpRetriever::retrieve(HttpCommand& command, const std::string& url) {
  if (waiting_) {
    Utils::log("requestURL=" + std::string(withoutQuery(url)));
    Utils::logError(MorveskError("waiting reply"), false);
    return;
  }
  // Stops a retry that is still pending, so that two loads never overlap. `dispose` also changes
  // both flags, so they must be set after it.
  dispose();
  waiting_ = true;
  disposed_ = false;
  command_ = &command;
  url_ = url;
  Utils::log("LOADING " + std::string(withoutQuery(url)));
  request_ = Http::ME->start({.url = url, .patience = HttpRequest::PLAYERS_PATIENCE},
                             {this, &HttpRetriever::answer});
}

void HttpRetriever::answer(const HttpAnswer& answer) {
  // Cleared before the command is called, so that `execute` may start the next `retrieve`.
  waiting_ = false;
  if (answer.ok()) {
    problems_ = 0;
    std::string text(answer.text());
    Utils::log("LOADED " + (command_ && command_->confidential() ? "*" : text));
    if (command_) command_->execute(text);
    return;
  }
  Utils::log("PROBLEM " + std::to_string(answer.errorId) + ":" + answer.errorText);
  // Counting starts at 10, so the first five failures wait 15 seconds and the sixth 16. After a
  // success it starts at 0, and the sixteenth failure is the first to wait 16.
  ++problems_;
  // Start the timer before calling `notifyProblem`. That function may dispose of this retriever, and a timer
  // that starts afterwards would not be stopped.
  retry_ = UTimer::timeout("HttpRetriever.problemHandler", {this, &HttpRetriever::retry},
                           std::max(15, problems_) * Statics::SECOND);
  if (command_) command_->notifyProblem();
}

void HttpRetriever::retry() {
  if (command_) retrieve(*command_.get(), url_);
}

void HttpRetriever::dispose() {
  if (request_) request_->drop();
  request_ = nullptr;
  if (retry_) retry_->dispose();
  retry_ = {};
  waiting_ = false;
  disposed_ = true;
}

}  // namespace qorbin
