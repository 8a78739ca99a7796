#pragma once

#include <string>

#include "engine/net/data_source.h"
#include "engine/remoting/data_handler.h"

namespace engine {

/// The kinds of server that the game talks to.
enum class Endpoint { LOGIN, MASTER_LOGIN, ENGINE, CHAT, MAILER };

/// The channels to the servers, and what the messages need to know of the program: who plays, what is on
/// screen, whether there is a network. The game's context derives from this class. Unless it overrides them,
/// the functions answer that there is a network and no player.
class RemoteContext : public Object {
 public:
  static inline Singleton<RemoteContext> ME;

  /// The connections to the servers. Each is null until `MorveskRemoteConnector` has opened it.
  Ref<RemoteDataSource> loginDataSource;
  Ref<RemoteDataSource> masterLoginDataSource;
  Ref<RemoteDataSource> engineDataSource;
  Ref<RemoteDataSource> chatDataSource;
  Ref<RemoteDataSource> mailerDataSource;

  /// handles the messages from the login servers
  DataHandler loginDataHandler;
  DataHandler engineDataHandler;
  DataHandler chatDataHandler;

  /// Makes a channel to the server that `kind` names. The caller must connect the channel.
  virtual Ref<RemoteDataSource> createDataSource(Endpoint kind);

  // The player.

  /// The message that tells the server who is playing. It is sent ahead of each request. Null when there is
  /// none.
  virtual Dto* playerInfo() const { return nullptr; }
  /// true once the server has told who the player is
  virtual bool userKnown() const { return playerId() != 0; }
  virtual int playerId() const { return 0; }  ///< the player's id; 0 until the server has sent it
  virtual std::string sessionId() const { return ""; }
  /// Whether the answer that is just being handled belongs to a session that has ended. When the server refuses
  /// something in it, this says nothing about the present session.
  bool answersFormerSession = false;
  /// How many requests have been sent, and how many of them before the one whose answer is just being handled. They
  /// tell which of two answers is out of date.
  int requests = 0, answeredRequest = 0;
  virtual bool moderator() const { return false; }
  /// who the player is, as a text for the log
  virtual std::string userText() const { return "[null]"; }

  // The device and the screen
  virtual bool network() const { return true; }
  virtual bool appActive() const { return true; }
  /// The primary screen, as the server names it. Null when there is none.
  virtual Value primaryScreen() const { return {}; }
  /// Shows or hides the notice that requests wait for the network.
  virtual void networkPopup(bool on) {}
  /// Stores a request on the device, to be sent later. False when it cannot be stored.
  virtual bool cacheDto(const Ref<Dto>& request) { return false; }

  // For error reports
  virtual std::string platformId() const { return "?"; }
  /// When false, fatal errors are thrown instead of being caught. For developers.
  virtual bool shouldCatchErrors() const { return true; }
  /// Lines for an error report: the open screens, the network, the player's money and the frame rate.
  virtual std::string describeSession() const { return {}; }
  /// Lines for an error report: the number of the player's purchases, and how often things such as a download
  /// or a loss of the network have happened in this session.
  virtual std::string describeCounters() const { return {}; }
  /// How many errors there were in this session. The logger adds each new one to it.
  virtual int& errorCount() { return errorCount_; }
  /// Shows a message with one button.
  virtual void nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                             Callback<> listener) {}

 private:
  int errorCount_ = 0;
};

}  // namespace engine
