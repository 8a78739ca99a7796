#pragma once

#include <httplib.h>

namespace host {

/// The library's HTTP server behind one rule: a request is small, comes at once, and comes from a program on this
/// computer, not from a web page. Whoever breaks it is refused and his connection ends.
class Door : public httplib::Server {
 public:
  static constexpr const char* HERE = "127.0.0.1";
  static constexpr const char* AMF = "application/x-amf";    ///< the only kind of body
  static constexpr std::size_t LARGEST_REQUEST = 256 << 10;  ///< head and body
  static constexpr int MILLIS_FOR_A_REQUEST = 3000;

  Door();
  ~Door() override;

  /// Takes the port, or a free one for 0, and answers it. Throws when it cannot be had.
  int open(int port);
  /// Ends `listen_after_bind`, and all connections that wait for a request.
  void close();

 private:
  class Line;
  class Porters;

  /// The status with which the request is refused; 0 lets it in.
  int refusal(const httplib::Request& request) const;
  bool process_and_close_socket(socket_t socket) override;

  int port_ = 0;
  int closing_;  ///< becomes readable at the end
};

}  // namespace host
