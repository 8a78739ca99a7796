#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// How a request ended.
struct HttpAnswer {
  enum Outcome {
    COMPLETE,
    IO_ERROR,        ///< no connection, a cut one, a status of 300 or more, too long or too slow an answer
    SECURITY_ERROR,  ///< a certificate or an address that is not trusted
    ASYNC_ERROR,     ///< the request itself made no sense
  };

  Outcome outcome = COMPLETE;
  int status = 0;          ///< of HTTP; 0 when none came
  bool connected = false;  ///< whether the server was reached at all
  int errorId = 0;
  std::string errorText;
  Bytes body;

  bool ok() const { return outcome == COMPLETE; }
  std::string_view text() const { return textOf(body); }
};

/// A GET, unless it says otherwise. Only http and https are followed, certificates are checked, and an answer
/// may lead on to another address five times, but never from https to http.
struct HttpRequest {
  std::string url;
  bool headOnly = false;
  Bytes post = {};  ///< sent as a POST when it is not empty; a POST is neither led on nor repeated
  std::string contentType = {};
  double connectTimeout = 10;  ///< in seconds, as the others
  double silenceTimeout = 30;  ///< without a byte
  double timeout = 0;          ///< for the whole request; 0 is none
  /// For each next `HEADWAY` bytes, or the end; 0 is none. A slow answer goes on, one that trickles does not.
  double patience = 0;
  static constexpr std::size_t HEADWAY = 2048;
  /// Of whatever a player sits and waits for.
  static constexpr double PLAYERS_PATIENCE = 10;
  std::size_t largestAnswer = 1 << 20;

  // For long answers: with `chunk` set the body comes in pieces instead of being collected.
  Callback<int> status = {};
  Callback<ByteView> chunk = {};
};

/// A request under way.
class HttpJob : public Job {
 public:
  /// Holds the sender back until it is switched off again.
  virtual void pause(bool on) = 0;
  /// The length that the server told; 0 while it is not known.
  virtual double expected() const = 0;
};

/// Requests over HTTP, driven by the loop. They run side by side and share connections.
class Http : public Object {
 public:
  static inline One<Http> ME;

  Http();
  ~Http() override;

  /// The answer comes once, on a later turn.
  virtual Ref<HttpJob> start(HttpRequest request, Callback<const HttpAnswer&> done);
  Ref<HttpJob> get(std::string url, Callback<const HttpAnswer&> done) {
    return start({.url = std::move(url)}, std::move(done));
  }

  /// Whether requests are under way.
  virtual bool busy() const;
  /// Sleeps until the network has something for the next turn, for as long as that at most.
  virtual void wait(int milliseconds);

 protected:
  void poll();

 private:
  class Transfer;

  void* multi_;
  std::vector<Ref<Transfer>> transfers_;
};

/// An address as logs may show it: the query often carries who the player is.
std::string_view withoutQuery(std::string_view url);

}  // namespace platform
