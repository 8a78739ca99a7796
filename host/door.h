#pragma once

#include <memory>

#include <httplib.h>

namespace host {

/// The host's HTTP server. Requests must be small, arrive quickly, and come from a program on this computer,
/// not from a web page. Other requests are refused, and their connection is closed.
///
/// Each connection gets a thread with its first word, so that a slow one does not delay others. When there
/// are too many, the one that has been idle longest is closed. The unread answers of all connections share a
/// little memory. When it is full, whoever has been reading longest loses the rest of his answer, and has to
/// ask again.
class Door : public httplib::Server {
 public:
  static constexpr const char* HERE = "127.0.0.1";
  /// the only content type that a request's body may have
  static constexpr const char* AMF = "application/x-amf";
  static constexpr std::size_t LARGEST_REQUEST = 256 << 10;  ///< bytes of head and body
  static constexpr int MILLIS_FOR_A_REQUEST = 3000;

  /// `places` is the largest number of connections.
  explicit Door(std::size_t places = 800);
  ~Door() override;

  /// Opens a port, or a free one for 0, and returns it. Throws when that fails.
  int open(int port);
  /// Answers requests until another thread calls `close`.
  void serve();
  /// Closes all connections that wait for a request, and the others after their answer, if it is read at
  /// once.
  void close();

 private:
  class Line;
  class Lines;

  /// The HTTP status for refusing the request, or 0 when it is allowed.
  int refusal(const httplib::Request& request) const;
  void talk(Line& line);
  bool answer(Line& line, bool& last, const std::function<void(httplib::Request&)>& heard);

  int port_ = 0;
  socket_t listener_ = INVALID_SOCKET;
  std::unique_ptr<Lines> lines_;
};

}  // namespace host
