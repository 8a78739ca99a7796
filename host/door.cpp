#include "host/door.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <list>
#include <map>
#include <mutex>
#include <thread>

#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>

#include "platform/core/error.h"

namespace host {

namespace {

/// How long an unused connection stays open. This must be longer than the game keeps one. Otherwise a request
/// could arrive while the connection is being closed.
constexpr int IDLE_MILLIS = 130'000;
constexpr int WRITE_MILLIS = 5000;
constexpr int FAREWELL_MILLIS = 200;
/// How much of an answer the system keeps for a caller who does not read it.
constexpr int UNREAD_BYTES = 256 << 10;
/// How much the host itself keeps of the answers that their callers have not read yet, for all connections
/// together.
constexpr std::size_t MOST_UNREAD = 32 << 20;
/// The longest head of a request. Its lines take much more memory than they have bytes.
constexpr std::size_t LARGEST_HEAD = 16 << 10;

}  // namespace

/// A connection. It limits the size and the time of each request.
class Door::Line : public httplib::Stream {
 public:
  using Clock = std::chrono::steady_clock;
  static constexpr auto WORKING = Clock::time_point::max();

  Line(Lines& lines, int socket) : lines_(lines), socket_(socket) {
    ::setsockopt(socket, SOL_SOCKET, SO_SNDBUF, &UNREAD_BYTES, sizeof UNREAD_BYTES);
  }

  /// Waits for the next request. After the end none is answered any more, not even one that is here already.
  bool next(int millis) {
    answering_ = WORKING;
    allow(millis);
    turn_ = Clock::now();
    if (ended_ || (!is_readable() && !fill())) return false;
    allow(MILLIS_FOR_A_REQUEST);
    left_ = LARGEST_HEAD;
    return true;
  }
  /// Lets the body of the request in, after its head.
  void admitBody() { left_ += LARGEST_REQUEST - LARGEST_HEAD; }
  bool broken() const { return broken_; }
  /// Ends the conversation. Reads the rest of the request, because closing with unread data would reset the
  /// connection, and the client would not get the answer.
  void farewell() {
    ::shutdown(socket_, SHUT_WR);
    allow(FAREWELL_MILLIS);
    while (fill()) continue;
  }

  // Other threads call the next functions.

  /// Since when the host waits for the caller, who should send a request or read an answer. `WORKING` while
  /// the caller waits for the host.
  Clock::time_point idleSince() const { return waits_ ? turn_.load() : WORKING; }
  /// Since when the caller gets his answer. `WORKING` while there is none for him.
  Clock::time_point answeringSince() const { return answering_; }
  /// How many bytes of the answer wait here, because he does not read them.
  std::size_t unread() const { return unread_; }
  /// Ends the conversation soon: now if the host waits for a request, and else after the answer.
  void end() {
    ended_ = true;
    ::shutdown(socket_, SHUT_RD);
  }
  /// Ends the conversation now.
  void cut() {
    waits_ = false;
    ended_ = true;
    ::shutdown(socket_, SHUT_RDWR);
  }

  ssize_t read(char* to, std::size_t size) override {
    broken_ = broken_ || left_ == 0 || (!is_readable() && !fill());
    if (broken_) return -1;
    size = std::min({size, left_, end_ - at_});
    std::copy_n(buffer_ + at_, size, to);
    at_ += size;
    left_ -= size;
    return static_cast<ssize_t>(size);
  }
  ssize_t write(const char* from, std::size_t size) override;
  bool is_readable() const override { return at_ < end_; }
  bool is_writable() const override { return true; }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return socket_; }

 private:
  void allow(int millis) { until_ = Clock::now() + std::chrono::milliseconds(millis); }
  bool wait(short event, int millis) {
    pollfd line{socket_, event, 0};
    waits_ = true;
    bool ready = ::poll(&line, 1, millis) > 0;
    waits_ = false;
    return ready;
  }
  bool fill() {
    auto millis = std::chrono::ceil<std::chrono::milliseconds>(until_ - Clock::now()).count();
    if (ended_ || millis <= 0 || !wait(POLLIN, static_cast<int>(millis)) || ended_) return false;
    at_ = 0;
    end_ = static_cast<std::size_t>(std::max<ssize_t>(::recv(socket_, buffer_, sizeof buffer_, 0), 0));
    return end_ > 0;
  }

  Lines& lines_;
  int socket_;
  std::atomic<Clock::time_point> turn_ = Clock::now();  ///< when the caller's turn began
  std::atomic<Clock::time_point> answering_ = WORKING;
  std::atomic<std::size_t> unread_ = 0;
  std::atomic<bool> waits_ = false;  ///< the host waits for the caller
  std::atomic<bool> ended_ = false;
  Clock::time_point until_;
  std::size_t left_ = 0;  ///< how many more bytes of the current request are accepted
  bool broken_ = false;
  char buffer_[4096];
  std::size_t at_ = 0;
  std::size_t end_ = 0;
};

/// All connections, with their threads.
class Door::Lines {
 public:
  Lines(Door& door, std::size_t places) : door_(door), most_(places) {}

  void add(int socket) {
    std::unique_lock lock(mutex_);
    sweep();
    while (places_.size() >= most_) makeRoom(lock);
    if (start(socket)) return;
    makeRoom(lock);
    if (!start(socket)) ::close(socket);
  }
  /// Closes the connection that has been idle longest, for one that the system refuses.
  void makeRoom() {
    std::unique_lock lock(mutex_);
    makeRoom(lock);
  }
  /// Ends all conversations, and lets no new one begin.
  void end() {
    std::lock_guard lock(mutex_);
    closed_ = true;
    for (auto& place : places_) {
      if (!place.over) place.line.end();
    }
  }
  bool closed() const { return closed_; }
  /// Waits until all conversations have ended. Whoever reads his answer slowly does not get the rest, because
  /// he would keep a closed game running.
  void join() {
    std::unique_lock lock(mutex_);
    for (sweep(); !places_.empty(); sweep()) {
      auto latest = Line::Clock::now() - std::chrono::milliseconds(FAREWELL_MILLIS);
      for (auto& place : places_) {
        if (place.line.answeringSince() < latest) place.line.cut();
      }
      hasLeft_.wait_for(lock, std::chrono::milliseconds(20));
    }
  }
  /// Closes the connections whose callers have been reading longest, until the unread answers of the others
  /// take little memory. Their callers can ask again.
  void limitUnread() {
    std::lock_guard lock(mutex_);
    std::multimap<Line::Clock::time_point, Line*> readers;
    std::size_t unread = 0;
    for (auto& place : places_) {
      if (place.over || !place.line.unread()) continue;
      readers.emplace(place.line.answeringSince(), &place.line);
      unread += place.line.unread();
    }
    for (auto [since, line] : readers) {
      if (unread <= MOST_UNREAD) break;
      unread -= std::min(unread, line->unread());
      line->cut();
    }
  }

 private:
  struct Place {
    Place(Lines& lines, int socket) : line(lines, socket) {}
    Line line;
    std::thread thread;
    bool over = false;
  };

  /// Gives the connection a thread. False when the system refuses one, for example because it has no memory.
  bool start(int socket) {
    std::list<Place> fresh;
    try {
      auto& place = fresh.emplace_back(*this, socket);
      if (closed_) place.line.end();
      place.thread = std::thread([this, &place] {
        door_.talk(place.line);
        std::lock_guard lock(mutex_);
        ::close(place.line.socket());
        place.over = true;
        hasLeft_.notify_one();
      });
    } catch (const std::exception&) {
      return false;
    }
    places_.splice(places_.end(), fresh);
    return true;
  }
  /// Closes the connection that has been idle longest, and waits a moment for its place. If the host works
  /// for all of them, none is closed, but one will soon be idle.
  void makeRoom(std::unique_lock<std::mutex>& lock) {
    auto since = [](const Place& place) { return place.over ? Line::WORKING : place.line.idleSince(); };
    auto idlest = std::ranges::min_element(places_, {}, since);
    if (idlest != places_.end() && since(*idlest) != Line::WORKING) idlest->line.cut();
    hasLeft_.wait_for(lock, std::chrono::milliseconds(20));
    sweep();
  }
  void sweep() {
    std::erase_if(places_, [](Place& place) {
      if (place.over) place.thread.join();
      return place.over;
    });
  }

  Door& door_;
  const std::size_t most_;
  std::mutex mutex_;
  std::condition_variable hasLeft_;
  std::list<Place> places_;
  std::atomic<bool> closed_ = false;
};

ssize_t Door::Line::write(const char* from, std::size_t size) {
  turn_ = Clock::now();
  if (answeringSince() == WORKING) answering_ = turn_.load();
  for (unread_ = size; unread_ > 0;) {
    auto sent = ::send(socket_, from + size - unread_, unread_, MSG_NOSIGNAL | MSG_DONTWAIT);
    if (sent >= 0) {
      unread_ -= static_cast<std::size_t>(sent);
      continue;
    }
    bool full = errno == EAGAIN;
    if (full) lines_.limitUnread();
    if (!full || !wait(POLLOUT, WRITE_MILLIS)) {
      unread_ = 0;
      return -1;
    }
  }
  return static_cast<ssize_t>(size);
}

Door::Door(std::size_t places) : lines_(std::make_unique<Lines>(*this, places)) {
  set_tcp_nodelay(true);
  set_socket_options([this](socket_t socket) {
    listener_ = socket;
    // Allows a restart right after the last host has ended. The library's own options would also let two
    // hosts share the port.
    int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // The system hands over a connection only when something has been said on it. Otherwise each silent caller
    // would take a thread, and the next player would have to wait for hundreds of them.
    int seconds = MILLIS_FOR_A_REQUEST / 1000;
    ::setsockopt(socket, IPPROTO_TCP, TCP_DEFER_ACCEPT, &seconds, sizeof seconds);
  });
  set_keep_alive_timeout(IDLE_MILLIS / 1000);
  set_keep_alive_max_count(1'000'000);
  set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
    int status = refusal(request);
    if (!status) return HandlerResponse::Unhandled;
    response.status = status;
    return HandlerResponse::Handled;
  });
}

Door::~Door() = default;

int Door::open(int port) {
  port_ = port ? (bind_to_port(HERE, port) ? port : -1) : bind_to_any_port(HERE);
  // listen again with a longer queue, because the library allows only five waiting connections
  bool open = port_ > 0 && ::listen(listener_, SOMAXCONN) == 0;
  if (!open && port)
    throw platform::Error("Port " + std::to_string(port) + " is taken. Is another host running?");
  if (!open) throw platform::Error("the local host finds no port");
  return port_;
}

// The library's own loop is not used. It shows its users no socket of a connection, so nobody could close
// an idle one, and it has no limit for the time of a whole request.
void Door::serve() {
  while (!lines_->closed()) {
    int socket = ::accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
    char first = 0;
    if (socket >= 0 && ::recv(socket, &first, 1, MSG_PEEK | MSG_DONTWAIT) == 0) {
      ::close(socket);  // the caller has left without a word
    } else if (socket >= 0) {
      lines_->add(socket);
    } else if (errno == EMFILE || errno == ENFILE || errno == ENOMEM || errno == ENOBUFS) {
      lines_->makeRoom();
    }
  }
  lines_->join();
  ::close(listener_);
}

void Door::close() {
  ::shutdown(listener_, SHUT_RDWR);  // wakes `serve`, which closes the listener once the lines have ended
  lines_->end();
}

int Door::refusal(const httplib::Request& request) const {
  std::string named = request.get_header_value("Host"), port = ":" + std::to_string(port_);
  if (port_ == 80 && !named.ends_with(port)) named += port;
  bool here = named == HERE + port || named == "localhost" + port;
  // Browsers leave out the origin when a page loads a picture or a script, but not the other header.
  if (!here || request.has_header("Origin") || request.has_header("Sec-Fetch-Site")) return 403;
  auto length = std::strtoull(request.get_header_value("Content-Length").c_str(), nullptr, 10);
  if (length > LARGEST_REQUEST) return 413;
  if (request.method == "GET" || request.method == "HEAD") {
    return length > 0 || request.has_header("Transfer-Encoding") ? 400 : 0;
  }
  if (request.method != "POST") return 405;
  return request.get_header_value("Content-Type") != AMF || request.has_header("Content-Encoding") ? 415 : 0;
}

/// Answers one request. `process_request` is the only function of the library for that. It is meant for
/// derived classes, and newer versions want to know the addresses too.
bool Door::answer(Line& line, bool& last, const std::function<void(httplib::Request&)>& heard) {
  auto process = [&](auto& server) {
    if constexpr (requires { server.process_request(line, false, last, heard); }) {
      return server.process_request(line, false, last, heard);
    } else {
      return server.process_request(line, HERE, 0, HERE, port_, false, last, heard);
    }
  };
  return process(*this);
}

/// Handles the requests of a connection. After a refused or incomplete request the connection is closed,
/// because the rest of it could be read as another request.
void Door::talk(Line& line) {
  try {
    for (int wait = MILLIS_FOR_A_REQUEST; line.next(wait); wait = IDLE_MILLIS) {
      bool admitted = false, last = false;
      bool answered = answer(line, last, [&](httplib::Request& request) {
        // Always send whole files, even if the request asks for parts. A short request could name the same
        // part a thousand times, and the answer would be huge.
        request.ranges.clear();
        admitted = !refusal(request);
        line.admitBody();
      });
      if (!answered || !admitted || last || line.broken()) break;
    }
  } catch (const std::exception&) {
    // there is no memory for the request; this costs the connection, but not the host
  }
  line.farewell();
}

}  // namespace host
