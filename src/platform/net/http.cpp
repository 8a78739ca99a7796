#include "platform/net/http.h"

#include <algorithm>

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "platform/core/clock.h"

namespace platform {

namespace {

/// How many received bytes may wait for the listener. When there are more, receiving pauses.
constexpr std::size_t MOST_WAITING = 1 << 20;
constexpr double SECONDS_OF_SLEEP = 30;
constexpr int IO_ERROR_ID = 2032;
constexpr int SECURITY_ERROR_ID = 2048;

HttpAnswer::Outcome outcomeOf(CURLcode code) {
  switch (code) {
    case CURLE_OK:
      return HttpAnswer::COMPLETE;
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_SSL_CERTPROBLEM:
    case CURLE_SSL_ISSUER_ERROR:
    case CURLE_UNSUPPORTED_PROTOCOL:
      return HttpAnswer::SECURITY_ERROR;
    case CURLE_URL_MALFORMAT:
    case CURLE_FAILED_INIT:
    case CURLE_OUT_OF_MEMORY:
      return HttpAnswer::ASYNC_ERROR;
    default:
      return HttpAnswer::IO_ERROR;
  }
}

bool isHere(std::string_view url) {
  auto host = url.substr(std::min(url.find("//"), url.size()));
  return host.starts_with("//127.0.0.1") || host.starts_with("//localhost");
}

}  // namespace

std::string_view withoutQuery(std::string_view url) { return url.substr(0, url.find_first_of("?#")); }

/// A request that the library is processing. The library's callbacks only collect data. Listeners are called
/// later, so they may drop the request.
class Http::Transfer : public HttpJob {
 public:
  Transfer(Http& http, HttpRequest request, Callback<const HttpAnswer&> done)
      : http_(http), request_(std::move(request)), done_(std::move(done)), easy_(curl_easy_init()) {
    if (!easy_) throw Error("no HTTP request could be made");
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, request_.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, request_.url.starts_with("https:") ? "https" : "http,https");
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_FOLLOWLOCATION, request_.post.empty() ? 1L : 0L);
    set(CURLOPT_NOSIGNAL, 1L);
    // When a request has failed, the connections that are older may be dead, too.
    set(CURLOPT_MAXLIFETIME_CONN, static_cast<long>(DeviceClock::ME->steadySeconds() - http.failure_) + 1);
    set(CURLOPT_QUICK_EXIT, 1L);  // else the end of a request would wait for a silent name server
    set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request_.connectTimeout * 1000));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(request_.silenceTimeout)));
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(request_.timeout * 1000));
    set(CURLOPT_ERRORBUFFER, problem_);
    set(CURLOPT_WRITEFUNCTION, &Transfer::write);
    set(CURLOPT_WRITEDATA, this);
    if (isHere(request_.url)) {
      set(CURLOPT_PROXY, "");
    } else {
      set(CURLOPT_OPENSOCKETFUNCTION, &Transfer::connect);
      set(CURLOPT_OPENSOCKETDATA, &http);
      set(CURLOPT_CLOSESOCKETFUNCTION, &Transfer::hangUp);
      set(CURLOPT_CLOSESOCKETDATA, &http);
      // ask after so many seconds of silence whether the server still hears the connection; see `connect`
      set(CURLOPT_TCP_KEEPALIVE, 1L);
      set(CURLOPT_TCP_KEEPIDLE, 10L);
      set(CURLOPT_TCP_KEEPINTVL, 2L);
    }
    if (request_.headOnly) set(CURLOPT_NOBODY, 1L);
    if (request_.post.empty()) {
      // a large buffer, because this may fetch a large file; the answers to a POST are short
      set(CURLOPT_BUFFERSIZE, 512L * 1024);
    } else {
      headers_ = curl_slist_append(nullptr, ("Content-Type: " + request_.contentType).c_str());
      headers_ = curl_slist_append(headers_, "Expect:");
      set(CURLOPT_HTTPHEADER, headers_);
      set(CURLOPT_POSTFIELDS, request_.post.data());
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.post.size()));
      set(CURLOPT_PREREQFUNCTION, &Transfer::begin);
      set(CURLOPT_PREREQDATA, this);
    }
  }

  ~Transfer() override {
    curl_easy_cleanup(easy_);
    curl_slist_free_all(headers_);
  }

  void drop() override { dropped_ = true; }

  void pause(bool on) override {
    paused_ = on;
    if (!on) goOn();
  }

  double expected() const override {
    curl_off_t length = 0;
    curl_easy_getinfo(easy_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    return length > 0 ? static_cast<double>(length) : 0;
  }

  CURL* easy() const { return easy_; }
  bool dropped() const { return dropped_; }
  bool ended() const { return ended_; }

  /// Passes newly arrived data to the listener.
  void deliver() {
    if (!told_ && !answer_.body.empty()) tellStatus();
    if (!request_.chunk || answer_.body.empty() || paused_ || dropped_) return;
    Bytes part = std::exchange(answer_.body, std::exchange(spare_, {}));
    if (statusNow() < 300) guarded([&] { request_.chunk(part); });
    part.clear();
    spare_ = std::move(part);
    if (!paused_) goOn();
  }

  /// Ends a request that makes no progress. Does not count the time while the listener has paused it.
  void watchHeadway() {
    if (ended_ || request_.patience <= 0) return;
    double now = DeviceClock::ME->steadySeconds();
    if (held_ || received_ >= headway_.bytes + HttpRequest::HEADWAY) headway_ = {received_, now};
    if (now - headway_.time > request_.patience) end(CURLE_OPERATION_TIMEDOUT);
  }

  void end(CURLcode code) {
    ended_ = true;
    result_ = code;
    if (code != CURLE_OK) http_.failure_ = DeviceClock::ME->steadySeconds();
  }
  /// Reports the result when the request has ended and the listener has all data. Returns whether it has done
  /// so.
  bool answered() {
    if (!ended_ || (request_.chunk && !answer_.body.empty())) return false;
    tellStatus();
    if (!dropped_) {
      describe();
      guarded([&] { done_(answer_); });
    }
    return true;
  }

 private:
  template <class T>
  void set(CURLoption option, T value) {
    curl_easy_setopt(easy_, option, value);
  }

  /// When an old connection fails, the library sends the request again by itself. This function stops the
  /// second attempt, because the server may have received the first one and would do everything twice.
  static int begin(void* self, char*, char*, int, int) {
    bool again = std::exchange(static_cast<Transfer*>(self)->begun_, true);
    return again ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
  }
  static int connect(void* http, curlsocktype, curl_sockaddr* address) {
    int connection = ::socket(address->family, address->socktype | SOCK_CLOEXEC, address->protocol);
    // After a change of network, nobody hears the old connections any more. So end one that gets no sign of life
    // from the server for so many milliseconds. What is still on its way then never arrives.
    constexpr unsigned UNHEARD = 20'000;
    ::setsockopt(connection, IPPROTO_TCP, TCP_USER_TIMEOUT, &UNHEARD, sizeof UNHEARD);
    if (connection >= 0) static_cast<Http*>(http)->connections_.insert(connection);
    return connection;
  }
  static int hangUp(void* http, int connection) {
    static_cast<Http*>(http)->connections_.erase(connection);
    return ::close(connection);
  }
  static std::size_t write(char* data, std::size_t, std::size_t size, void* self) {
    return static_cast<Transfer*>(self)->take({reinterpret_cast<std::uint8_t*>(data), size});
  }
  std::size_t take(ByteView data) {
    if (paused_ || (request_.chunk && answer_.body.size() > MOST_WAITING)) {
      held_ = true;
      return CURL_WRITEFUNC_PAUSE;
    }
    received_ += data.size();
    // the answer is too long; returning a wrong count makes the library end the transfer
    if (received_ > request_.largestAnswer) return 0;
    if (answer_.body.empty() && !request_.chunk) {
      answer_.body.reserve(static_cast<std::size_t>(std::min(expected(), 1.0 * request_.largestAnswer)));
    }
    answer_.body.insert(answer_.body.end(), data.begin(), data.end());
    return data.size();
  }

  void goOn() {
    if (std::exchange(held_, false) && !dropped_ && !ended_) curl_easy_pause(easy_, CURLPAUSE_CONT);
  }

  int statusNow() const {
    long status = 0;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
  }
  void tellStatus() {
    if (std::exchange(told_, true) || dropped_ || !statusNow()) return;
    guarded([&] { request_.status(statusNow()); });
  }

  void describe() {
    answer_.status = statusNow();
    answer_.outcome = outcomeOf(result_);
    answer_.connected = answer_.status != 0 || (result_ != CURLE_COULDNT_CONNECT && connectedOnce());
    if (result_ != CURLE_OK) {
      answer_.errorText = received_ > request_.largestAnswer ? "the answer is too long"
                          : *problem_                        ? problem_
                                                             : curl_easy_strerror(result_);
    } else if (answer_.status >= 300) {
      answer_.outcome = HttpAnswer::IO_ERROR;
      answer_.errorText = "status " + std::to_string(answer_.status);
    }
    if (answer_.outcome == HttpAnswer::IO_ERROR) answer_.errorId = IO_ERROR_ID;
    if (answer_.outcome == HttpAnswer::SECURITY_ERROR) answer_.errorId = SECURITY_ERROR_ID;
  }
  bool connectedOnce() const {
    curl_off_t time = 0;
    curl_easy_getinfo(easy_, CURLINFO_CONNECT_TIME_T, &time);
    return time > 0;
  }

  Http& http_;
  HttpRequest request_;
  Callback<const HttpAnswer&> done_;
  CURL* easy_;
  curl_slist* headers_ = nullptr;
  char problem_[CURL_ERROR_SIZE] = {};
  HttpAnswer answer_;
  /// an emptied buffer, which is used again for later data to save an allocation
  Bytes spare_;
  CURLcode result_ = CURLE_OK;
  std::size_t received_ = 0;
  struct {
    std::size_t bytes = 0;
    double time = DeviceClock::ME->steadySeconds();
  } headway_;            ///< the last progress
  bool paused_ = false;  ///< the listener has paused the request
  bool held_ = false;    ///< receiving has stopped, because the listener does not take the data fast enough
  bool begun_ = false;
  bool dropped_ = false;
  bool ended_ = false;
  bool told_ = false;  ///< whether the listener has been told the HTTP status
};

Http::Http() {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  multi_ = ready == CURLE_OK ? curl_multi_init() : nullptr;
  if (!multi_) throw Error("no HTTP here");
  lastTurn_ = DeviceClock::ME->steadySeconds();
  Loop::ME->everyTurn({this, &Http::poll});
}

Http::~Http() {
  for (auto& transfer : transfers_) curl_multi_remove_handle(multi_, transfer->easy());
  transfers_.clear();
  curl_multi_cleanup(multi_);
}

Ref<HttpJob> Http::start(HttpRequest request, Callback<const HttpAnswer&> done) {
  leaveDeadConnections();
  auto transfer = std::make_shared<Transfer>(*this, std::move(request), std::move(done));
  curl_multi_add_handle(multi_, transfer->easy());
  transfers_.push_back(transfer);
  return transfer;
}

/// While a computer sleeps, its connections may die without a word. Requests that still use them would wait for
/// an answer until their time has run out. A sleep shows in a main loop that has stood still.
void Http::leaveDeadConnections() {
  double now = DeviceClock::ME->steadySeconds();
  if (now - std::exchange(lastTurn_, now) < SECONDS_OF_SLEEP) return;
  for (int connection : connections_) ::shutdown(connection, SHUT_RDWR);
}

bool Http::busy() const { return !transfers_.empty(); }

void Http::wait(int milliseconds) { curl_multi_poll(multi_, nullptr, 0, milliseconds, nullptr); }

void Http::poll() {
  leaveDeadConnections();
  if (transfers_.empty()) return;
  int running = 0;
  curl_multi_perform(multi_, &running);
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    Transfer* transfer = nullptr;
    CURLcode code = message->data.result;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->end(code);
  }
  // loop over a copy of the list of requests, because a listener may start a new one, which changes the list
  auto now = transfers_;
  for (auto& transfer : now) {
    transfer->watchHeadway();
    transfer->deliver();
    if (!transfer->dropped() && !transfer->answered()) continue;
    curl_multi_remove_handle(multi_, transfer->easy());
    std::erase(transfers_, transfer);
  }
}

}  // namespace platform
