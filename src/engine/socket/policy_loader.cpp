/*
 * Asks a server for its policy over a short connection and keeps the answer under the address that
 * was asked for. `load` opens a handshake; the socket's events and a timer then drive it through
 * `receive` and `end`, and the first outcome closes it. An entry in `handshakes_` means that a
 * request is under way. A failed attempt leaves an earlier policy in place.
 */
#include "engine/socket/policy_loader.h"

#include <cstdlib>

#include "platform/core/loop.h"
#include "platform/net/socket.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/time/utimer.h"

namespace engine {

void PolicyLoader::load(const std::string& policyUrl) {
  constexpr std::string_view SCHEME = "xmlsocket://";
  // The array includes the literal's final zero byte, which ends the request in this protocol.
  static constexpr std::uint8_t QUESTION[] = "<policy-file-request/>";
  Utils::log("Loading Policy: " + policyUrl);
  auto colon = policyUrl.rfind(':');
  if (!policyUrl.starts_with(SCHEME) || colon <= SCHEME.size()) throw MorveskError("no policy address");
  if (handshakes_.contains(policyUrl)) return;

  auto socket = make<Socket>();
  socket->connected.listen({this, [asking = socket.get()] { asking->write(QUESTION); }});
  socket->data.listen({this, [this, policyUrl] { receive(policyUrl); }});
  socket->closed.listen({this, [this, policyUrl] { end(policyUrl, "closed"); }});
  socket->ioError.listen({this, [this, policyUrl](const std::string& error) { end(policyUrl, error); }});
  socket->connect(policyUrl.substr(SCHEME.size(), colon - SCHEME.size()),
                  std::atoi(policyUrl.c_str() + colon + 1), TIMEOUT);
  Callback<> giveUp{this, [this, policyUrl] { end(policyUrl, "no answer"); }};
  handshakes_[policyUrl] = {socket, UTimer::timeout("PolicyLoader", giveUp, TIMEOUT * Statics::SECOND), ""};
}

std::string PolicyLoader::policy(const std::string& policyUrl) const {
  auto found = policies_.find(policyUrl);
  return found == policies_.end() ? "" : found->second;
}

void PolicyLoader::receive(const std::string& policyUrl) {
  auto& handshake = handshakes_.at(policyUrl);
  auto& answer = handshake.answer;
  answer += textOf(handshake.socket->read());
  // Without a zero byte `find` gives `npos`, the largest value, so this comparison also fails
  // while the answer is incomplete.
  if (auto length = answer.find('\0'); length <= LONGEST_POLICY) {
    policies_[policyUrl] = answer.substr(0, length);
    end(policyUrl, "loaded");
  } else if (answer.size() > LONGEST_POLICY) {
    end(policyUrl, "too long");
  }
}

void PolicyLoader::end(const std::string& policyUrl, const std::string& how) {
  // Closing the socket may report an end again. The entry is gone by then, so that call returns at
  // once.
  auto ended = handshakes_.extract(policyUrl);
  if (!ended) return;
  Utils::log("Policy " + policyUrl + " " + how);
  ended.mapped().timeout->dispose();
  ended.mapped().socket->close();
  // the socket itself may have called this function, so the socket must live until the end of the frame
  Loop::ME->bury(ended.mapped().socket);
}

}  // namespace engine
