#pragma once

#include <string>

#include "qorbin/base.h"

namespace platform {
class HttpJob;
struct HttpAnswer;
}  // namespace platform

namespace qorbin {

class UTimer;

/// Receives the answer of an `HttpRetriever`.
class HttpCommand : public Object {
 public:
  virtual void execute(const std::string& data) = 0;
  /// Called when an attempt to load the text has failed. `HttpRetriever` tries again by itself.
  virtual void notifyProblem() = 0;
  /// True when the answers are personal, so that they are kept out of the log.
  virtual bool confidential() const { return false; }
};

/// Loads a text over HTTP, and tries again until it arrives.
class HttpRetriever : public Object {
 public:
  /// Starts to load `url`. While another request is under way, this only logs an error.
  void retrieve(HttpCommand& command, const std::string& url);
  /// True while a request is under way, false during the pause before the next attempt.
  bool waiting() const { return waiting_; }
  /// True when the loading was cancelled with `dispose` and has not been started again.
  bool disposed() const { return disposed_; }
  /// Cancels the request and all further attempts.
  void dispose();

 private:
  void answer(const HttpAnswer& answer);
  void retry();

  Weak<HttpCommand> command_;
  std::string url_;
  Ref<HttpJob> request_;
  Weak<UTimer> retry_;
  /// Counts failures. The pause before the next attempt is 15 seconds, and becomes longer after many
  /// failures.
  int problems_ = 10;
  bool waiting_ = false;
  bool disposed_ = false;
};

}  // namespace qorbin
