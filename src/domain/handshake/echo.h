#pragma once

#include <string>
#include <vector>

#include "domain/base.h"
#include "platform/core/singleton.h"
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
  /// The login server's first answer, or null before it has arrived.
  static inline Current<Echo> ME;
  /// Reads the login server's first answer. Null when the text is not valid.
  static Ref<Echo> read(std::string_view json);
  /// Whether players can make a profile in the game. False until the login server has answered.
  static bool inPidMode() { return ME && ME->pidMode; }

  std::string ip;  ///< the device's address, as the server sees it
  std::string translationCode;
  std::string groupCode;
  /// the games that this program knows and supports, in the server's order
  std::vector<Ref<Gamee>> startupGames;
  std::string phoneCountryCode;
  std::string country;
  bool pidMode = false;  ///< whether players can make a profile in the game

  const Locale* translation() const;  ///< the language of the game's texts; null for an unknown one
  const Locale* group() const;
  unsigned countryCode() const;  ///< the telephone code of the player's country, such as 55; 0 if unknown
  std::string toString() const;
};

/// Asks the login server for its first answer (`Echo`), again and again until the answer arrives. Only then
/// does the program log the player in.
class EchoCommand : public HttpCommand {
 public:
  static inline Singleton<EchoCommand> ME;

  /// Asks the login server for the game's language and the player's country. Does nothing while the request
  /// is under way, or when it has been answered.
  void retrieve(const std::string& country);
  Semaphore SEMAPHORE{"EchoCommand"};
  /// Dispatched when a request to the login server has failed. The request is sent again after a pause, or at
  /// once when you call `retrieve`.
  Event<> PROBLEM{"EchoCommand.PROBLEM"};

  void execute(const std::string& text) override;
  void notifyProblem() override;

 private:
  HttpRetriever retriever_;
  bool answered_ = false;
  Ref<UTimer> again_;  ///< sends the request to the login server again after an invalid answer
};

/// Asks the server whether it wants this player's log.
class RemoteDumpCommand : public HttpCommand {
 public:
  static inline Singleton<RemoteDumpCommand> ME;

  void retrieve();

  void execute(const std::string& text) override;
  void notifyProblem() override;

 private:
  HttpRetriever retriever_;
};

}  // namespace domain
