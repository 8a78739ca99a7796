#include "host/door.h"

#include <chrono>
#include <condition_variable>
#include <list>
#include <mutex>
#include <thread>

#include <poll.h>
#include <sys/eventfd.h>

#include "platform/core/error.h"

namespace host {

namespace {

/// How long an unused connection stays open. This must be longer than the game keeps one. Otherwise a request
/// could arrive while the connection is being closed.
constexpr int IDLE_MILLIS = 130'000;
constexpr int WRITE_MILLIS = 5000;
constexpr int FAREWELL_MILLIS = 200;
constexpr int MOST_CONNECTIONS = 800;

}  // namespace

/// A connection. It limits the size and the time of each request.
class Door::Line : public httplib::Stream {
 public:
  Line(int socket, int closing) : socket_(socket), closing_(closing) {}
  /// Reads the rest of the request. Closing with unread data would reset the connection, and the client would
  /// not get the answer.
  ~Line() override {
    ::shutdown(socket_, SHUT_WR);
    allow(FAREWELL_MILLIS);
    while (fill()) continue;
    ::close(socket_);
  }

  /// Waits for the next request.
  bool next(int millis) {
    allow(millis);
    if (!is_readable() && !fill()) return false;
    allow(MILLIS_FOR_A_REQUEST);
    left_ = LARGEST_REQUEST;
    return true;
  }
  bool broken() const { return broken_; }

  ssize_t read(char* to, std::size_t size) override {
    broken_ = broken_ || left_ == 0 || (!is_readable() && !fill());
    if (broken_) return -1;
    size = std::min({size, left_, end_ - at_});
    std::copy_n(buffer_ + at_, size, to);
    at_ += size;
    left_ -= size;
    return static_cast<ssize_t>(size);
  }
  ssize_t write(const char* from, std::size_t size) override {
    for (std::size_t done = 0; done < size;) {
      pollfd line{socket_, POLLOUT, 0};
      auto sent = ::poll(&line, 1, WRITE_MILLIS) == 1
                      ? ::send(socket_, from + done, size - done, MSG_NOSIGNAL | MSG_DONTWAIT)
                      : -1;
      if (sent < 0) return -1;
      done += static_cast<std::size_t>(sent);
    }
    return static_cast<ssize_t>(size);
  }
  bool is_readable() const override { return at_ < end_; }
  bool is_writable() const override { return true; }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return socket_; }

 private:
  using Clock = std::chrono::steady_clock;

  void allow(int millis) { until_ = Clock::now() + std::chrono::milliseconds(millis); }
  bool fill() {
    auto millis = std::chrono::ceil<std::chrono::milliseconds>(until_ - Clock::now()).count();
    pollfd waited[] = {{socket_, POLLIN, 0}, {closing_, POLLIN, 0}};
    if (millis <= 0 || ::poll(waited, 2, static_cast<int>(millis)) <= 0 || waited[1].revents) return false;
    at_ = 0;
    end_ = static_cast<std::size_t>(std::max<ssize_t>(::recv(socket_, buffer_, sizeof buffer_, 0), 0));
    return end_ > 0;
  }

  int socket_;
  int closing_;
  Clock::time_point until_;
  std::size_t left_ = 0;  ///< how many more bytes of the current request are accepted
  bool broken_ = false;
  char buffer_[4096];
  std::size_t at_ = 0;
  std::size_t end_ = 0;
};

/// Uses a thread for each connection, so that a slow one does not delay others.
class Door::Porters : public httplib::TaskQueue {
 public:
  void enqueue(std::function<void()> connection) override {
    std::unique_lock lock(mutex_);
    left_.wait(lock, [this] { return threads_.size() - ended_.size() < MOST_CONNECTIONS; });
    for (auto ended : std::exchange(ended_, {})) {
      ended->join();
      threads_.erase(ended);
    }
    auto place = threads_.emplace(threads_.end());
    *place = std::thread([this, place, connection = std::move(connection)] {
      connection();
      std::lock_guard done(mutex_);
      ended_.push_back(place);
      left_.notify_one();
    });
  }
  void shutdown() override {
    for (auto& thread : threads_) thread.join();
  }

 private:
  std::mutex mutex_;
  std::condition_variable left_;
  std::list<std::thread> threads_;
  std::vector<std::list<std::thread>::iterator> ended_;
};

Door::Door() : closing_(::eventfd(0, EFD_CLOEXEC)) {
  new_task_queue = [] { return new Porters; };
  set_tcp_nodelay(true);
  // Allows a restart right after the last host has ended. The library's own options would also let two hosts
  // share the port.
  set_socket_options([](socket_t socket) {
    int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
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

Door::~Door() { ::close(closing_); }

int Door::open(int port) {
  port_ = port ? (bind_to_port(HERE, port) ? port : -1) : bind_to_any_port(HERE);
  // listen again with a longer queue, because the library allows only five waiting connections
  bool open = port_ > 0 && ::listen(svr_sock_, SOMAXCONN) == 0;
  if (!open && port)
    throw platform::Error("Port " + std::to_string(port) + " is taken. Is another host running?");
  if (!open) throw platform::Error("the local host finds no port");
  return port_;
}

void Door::close() {
  ::eventfd_write(closing_, 1);
  stop();
}

int Door::refusal(const httplib::Request& request) const {
  std::string named = request.get_header_value("Host"), port = ":" + std::to_string(port_);
  if (port_ == 80 && !named.ends_with(port)) named += port;
  bool here = named == HERE + port || named == "localhost" + port;
  if (!here || request.has_header("Origin")) return 403;
  auto length = request.get_header_value<std::uint64_t>("Content-Length");
  if (length > LARGEST_REQUEST) return 413;
  if (request.method == "GET" || request.method == "HEAD") {
    return length > 0 || request.has_header("Transfer-Encoding") ? 400 : 0;
  }
  if (request.method != "POST") return 405;
  return request.get_header_value("Content-Type") != AMF || request.has_header("Content-Encoding") ? 415 : 0;
}

/// Handles the requests of a connection. After a refused or incomplete request the connection is closed,
/// because the rest of it could be read as another request.
bool Door::process_and_close_socket(socket_t socket) {
  Line line(socket, closing_);
  for (int wait = MILLIS_FOR_A_REQUEST; line.next(wait); wait = IDLE_MILLIS) {
    bool admitted = false, last = false;
    bool answered = process_request(line, false, last, [&](httplib::Request& request) {
      // Always send whole files, even if the request asks for parts. A short request could name the same part
      // a thousand times, and the answer would be huge.
      request.ranges.clear();
      admitted = !refusal(request);
    });
    if (!answered || !admitted || last || line.broken()) break;
  }
  return true;
}

}  // namespace host
