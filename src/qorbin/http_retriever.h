#pragma once

#include <string>

#include "qorbin/base.h"

namespace platform {
class HttpJob;
struct HttpAnswer;
}  // namespace platform

namespace qorbin {

class UTimer;

/// Takes the answer of an `HttpRetriever`.
class HttpCommand : public Object {
 public:
  virtual void execute(const std::string& data) = 0;
  /// One attempt has failed; the next one follows by itself.
  virtual void notifyProblem() = 0;
  /// Its answers are personal: no log shows them.
  virtual bool confidential() const { return false; }
};

/// Gets one text over HTTP and repeats the attempt until it has it.
class HttpRetriever : public Object {
 public:
  /// Refused while an answer is outstanding.
  void retrieve(HttpCommand& command, const std::string& url);
  /// An attempt is under way; false while the next one is only planned.
  bool waiting() const { return waiting_; }
  /// From `dispose` to the next `retrieve`.
  bool disposed() const { return disposed_; }
  /// Drops the attempt and those that would follow.
  void dispose();

 private:
  void answer(const HttpAnswer& answer);
  void retry();

  Weak<HttpCommand> command_;
  std::string url_;
  Ref<HttpJob> request_;
  Weak<UTimer> retry_;
  int problems_ = 10;  ///< in a row; with more than 15 the waits grow
  bool waiting_ = false;
  bool disposed_ = false;
};

}  // namespace qorbin
