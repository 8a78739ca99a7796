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

/// The login server's first answer: where the player is, and in which language the game speaks.
class Echo : public Object {
 public:
  /// The last answer; null before it.
  static inline Current<Echo> ME;
  /// Nothing for a text that is no answer.
  static Ref<Echo> read(std::string_view json);
  /// Whether players are known by their ids and have profiles of the game's own; not before the answer.
  static bool inPidMode() { return ME && ME->pidMode; }

  std::string ip;  ///< of this device, as the server sees it
  std::string translationCode;
  std::string groupCode;
  std::vector<Ref<Gamee>> startupGames;  ///< known and supported ones, in the server's order
  std::string phoneCountryCode;
  std::string country;
  bool pidMode = false;  ///< the chat names its users by their player ids

  const Locale* translation() const;  ///< null for a language that this program does not know
  const Locale* group() const;
  unsigned countryCode() const;  ///< of telephones; 0 when it is no number
  std::string toString() const;
};

/// Asks that question until it is answered. The greeting of the server waits for it.
class EchoCommand : public HttpCommand {
 public:
  static inline One<EchoCommand> ME;

  /// Ignored while the question is open, and once it has been answered.
  void retrieve(const std::string& country);
  Semaphore SEMAPHORE{"EchoCommand"};
  /// One attempt has failed; the next one follows by itself, or at once with `retrieve`.
  Event<> PROBLEM{"EchoCommand.PROBLEM"};

  void execute(const std::string& text) override;
  void notifyProblem() override;

 private:
  HttpRetriever retriever_;
  bool answered_ = false;
  Ref<UTimer> again_;  ///< after an answer that made no sense
};

/// Asks whether the server wants to read the log of this player.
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
