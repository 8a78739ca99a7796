#pragma once

#include <string>
#include <vector>

#include "domain/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "qorbin/events/gates.h"
#include "qorbin/http_retriever.h"

namespace qorbin {
class UTimer;
}

namespace domain {

class Gamee;
struct Locale;

/// The login server's first answer. It tells the player's country and the language of the game.
class Echo : public Object {
 public:
  /// The server's latest answer, or null when there is none yet.
  static inline Current<Echo> ME;
  /// Reads an answer. Null when the text is not valid.
  static Ref<Echo> read(std::string_view json);
  /// Whether players can make a profile in the game. If not, the server knows them only by the social
  /// network. False before the first answer.
  static bool inPidMode() { return ME && ME->pidMode; }

  std::string ip;  ///< the device's address, as the server sees it
  std::string translationCode;
  std::string groupCode;
  /// the games that this program knows and supports, in the server's order
  std::vector<Ref<Gamee>> startupGames;
  std::string phoneCountryCode;
  std::string country;
  bool pidMode = false;  ///< players can make a profile in the game; see `inPidMode`

  const Locale* translation() const;  ///< the language of the game's texts; null for an unknown one
  const Locale* group() const;
  unsigned countryCode() const;  ///< the country's telephone code; 0 when it is no number
  std::string toString() const;
};

/// Asks the login server for its first answer (`Echo`), again and again until the answer arrives. Only then
/// does the program log the player in.
class EchoCommand : public HttpCommand {
 public:
  static inline One<EchoCommand> ME;

  /// Sends the request. Does nothing while one is under way, or when the answer is there.
  void retrieve(const std::string& country);
  Semaphore SEMAPHORE{"EchoCommand"};
  /// Dispatched after a failed attempt. The next one follows by itself; `retrieve` starts it at once.
  Event<> PROBLEM{"EchoCommand.PROBLEM"};

  void execute(const std::string& text) override;
  void notifyProblem() override;

 private:
  HttpRetriever retriever_;
  bool answered_ = false;
  Ref<UTimer> again_;  ///< the timer that asks again after an invalid answer
};

/// Asks the server whether it wants this player's log.
class RemoteDumpCommand : public HttpCommand {
 public:
  static inline One<RemoteDumpCommand> ME;

  void retrieve();

  void execute(const std::string& text) override;
  void notifyProblem() override;

 private:
  HttpRetriever retriever_;
};

}  // namespace domain
