#pragma once

#include <string>

#include "engine/net/data_source.h"
#include "engine/remoting/data_handler.h"

namespace engine {

/// The kinds of server that the game talks to.
enum class Endpoint { LOGIN, MASTER_LOGIN, ENGINE, CHAT, MAILER };

/// The channels to the servers, and what the messages need to know of the program above them: who plays, what
/// is on screen, whether there is a network. The game's context derives from this one. By itself it is a
/// program with a network and nobody playing.
class RemoteContext : public Object {
 public:
  static inline One<RemoteContext> ME;

  /// Null until `MorveskRemoteConnector` has opened them.
  Ref<RemoteDataSource> loginDataSource;
  Ref<RemoteDataSource> masterLoginDataSource;
  Ref<RemoteDataSource> engineDataSource;
  Ref<RemoteDataSource> chatDataSource;
  Ref<RemoteDataSource> mailerDataSource;

  DataHandler loginDataHandler;  ///< also of the master login and the mailer
  DataHandler engineDataHandler;
  DataHandler chatDataHandler;

  /// A new source for that endpoint, not connected yet: the build profile knows how.
  virtual Ref<RemoteDataSource> createDataSource(Endpoint kind);

  // Who plays
  /// The record that goes ahead of each request; null when there is none.
  virtual Dto* playerInfo() const { return nullptr; }
  virtual bool userKnown() const { return playerId() != 0; }  ///< the user's record has come
  virtual int playerId() const { return 0; }                  ///< 0 until the server has told it
  virtual bool moderator() const { return false; }
  virtual std::string userText() const { return "[null]"; }  ///< the user's record in a log line

  // The device and the screen
  virtual bool network() const { return true; }
  virtual bool appActive() const { return true; }
  /// The primary screen as the server knows it; null without one.
  virtual Value primaryScreen() const { return {}; }
  /// Shows that requests wait for the network, or takes that off again.
  virtual void networkPopup(bool on) {}
  /// Keeps a request on the device for later; false when it does not.
  virtual bool cacheDto(const Ref<Dto>& request) { return false; }

  // For error reports
  virtual std::string platformId() const { return "?"; }
  /// False throws every fatal error on, for developers.
  virtual bool shouldCatchErrors() const { return true; }
  /// What is on screen, in lines: "primary=…" to "fps=…".
  virtual std::string describeSession() const { return {}; }
  /// The purchases and counters of the session, in lines.
  virtual std::string describeCounters() const { return {}; }
  /// Errors of this session; the log counts here.
  virtual int& errorCount() { return errorCount_; }
  /// Shows a message with one button.
  virtual void nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                             Callback<> listener) {}

 private:
  int errorCount_ = 0;
};

}  // namespace engine
