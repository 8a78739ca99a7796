#pragma once

#include <optional>
#include <vector>

#include "domain/games/gamee.h"
#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// Another game of ours: where it is sold, and whether the player knows it.
class SinglesScreenSession : public ReplyDto {
 public:
  Ref<Gamee> game;                  ///< null for one that this program does not know
  std::optional<Date> lastSession;  ///< nothing when it was never played
  std::string deepLink;             ///< as it was sent
  std::string iosAppId;
  std::string androidAppId;
  std::string androidLicenseKey;  ///< the store's public key for its purchases

  const std::string& amazonAppId() const { return androidAppId; }
  /// In this program's store.
  std::string appId() const;
  /// The link to the installation, which says where the player comes from.
  std::string onelink() const;

  void fields(Fields& f) override;
};

/// All our games with one room, this one included.
class SinglesScreenSessions : public ReplyDto {
 public:
  /// The last list that was complete; null before it.
  static inline Current<SinglesScreenSessions> ME;
  /// Puts the list in force, and with it what the own game's entry says of its store. A list without the own
  /// game changes nothing.
  static void execute(const Ref<SinglesScreenSessions>& list);

  std::vector<Ref<SinglesScreenSession>> screens;
  const Ref<SinglesScreenSession>& gameScreen() const { return own_; }
  /// Another game that the player has never played, each once before one comes again; null when there is none.
  Ref<SinglesScreenSession> pollRandomUninstalledScreen();

  void fields(Fields& f) override { f.objects("screens", screens); }

 private:
  std::vector<Ref<SinglesScreenSession>> pool_;  ///< still to be offered
  Ref<SinglesScreenSession> own_;
};

/// Whether the player has our large app, and how to get it.
class SinglesCrossInstall : public ReplyDto {
 public:
  static inline Current<SinglesCrossInstall> ME;
  static void execute(const Ref<SinglesCrossInstall>& reply) { ME = reply; }

  bool installed() const { return pid_ > 0; }
  std::string onelink() const;

  void fields(Fields& f) override;

 private:
  std::int32_t pid_ = 0;
  std::string deepLink_;
};

}  // namespace varlo
