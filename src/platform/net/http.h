#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// The result of a request.
struct HttpAnswer {
  enum Outcome {
    COMPLETE,
    /// no connection, a broken connection, a status of 300 or more, or an answer that is too long or too slow
    IO_ERROR,
    SECURITY_ERROR,  ///< the certificate or the address is not trusted
    ASYNC_ERROR,     ///< the request is invalid
  };

  Outcome outcome = COMPLETE;
  int status = 0;          ///< HTTP status; 0 when there was none
  bool connected = false;  ///< whether there was a connection to the server
  int errorId = 0;
  std::string errorText;
  Bytes body;

  bool ok() const { return outcome == COMPLETE; }
  std::string_view text() const { return textOf(body); }
};

/// A GET request, or a POST if `post` is set. Only http and https are allowed. Certificates are checked. At
/// most five redirects are followed, and never from https to http.
struct HttpRequest {
  std::string url;
  bool headOnly = false;
  Bytes post = {};  ///< data to send, which makes this a POST; a POST is never redirected or repeated
  std::string contentType = {};
  /// how long connecting may take, in seconds; the next limits are in seconds, too
  double connectTimeout = 10;
  double silenceTimeout = 30;  ///< the request fails after so many seconds without data from the server
  double timeout = 0;          ///< the longest time for the whole request; 0 for no limit
  /// If fewer than `HEADWAY` bytes arrive in this time, the request has almost stopped, and fails. 0 for no
  /// limit.
  double patience = 0;
  static constexpr std::size_t HEADWAY = 2048;
  /// The `patience` of requests that a player waits for: after so many seconds almost without data, they
  /// fail.
  static constexpr double PLAYERS_PATIENCE = 10;
  std::size_t largestAnswer = 1 << 20;

  // For long answers. If `chunk` is set, it gets the data piece by piece, and the answer has no body.
  Callback<int> status = {};
  Callback<ByteView> chunk = {};
};

/// A running request.
class HttpJob : public Job {
 public:
  /// Pauses or resumes receiving.
  virtual void pause(bool on) = 0;
  /// The length of the answer as the server has announced it, or 0 while it is unknown.
  virtual double expected() const = 0;
};

/// Makes HTTP requests, driven by the main loop. Several can run at the same time, and they share
/// connections.
class Http : public Object {
 public:
  static inline Singleton<Http> ME;

  Http();
  ~Http() override;

  /// Starts a request. Calls `done` with the answer, but never before this function has returned.
  virtual Ref<HttpJob> start(HttpRequest request, Callback<const HttpAnswer&> done);
  Ref<HttpJob> get(std::string url, Callback<const HttpAnswer&> done) {
    return start({.url = std::move(url)}, std::move(done));
  }

  /// Whether any request is running.
  virtual bool busy() const;
  /// Waits until there is new data from the network, but not longer than `milliseconds`.
  virtual void wait(int milliseconds);

 protected:
  void poll();

 private:
  class Transfer;
  void leaveDeadConnections();

  void* multi_;
  std::set<int> connections_;  ///< the sockets to servers that are not on this computer
  double lastTurn_;            ///< when the loop last turned, by the steady clock
  double failure_ = -1e9;      ///< when a request last got no answer, by the same clock
  std::vector<Ref<Transfer>> transfers_;
};

/// An address without its query, for the log. The query often contains data of the player.
std::string_view withoutQuery(std::string_view url);

}  // namespace platform
