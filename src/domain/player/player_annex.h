#pragma once

#include "domain/base.h"
#include "engine/data/dto.h"

namespace domain {

/// Proves to the game's servers that the player is logged in to the social network.
class PlayerAnnex : public RequestDto {
 public:
  static inline Current<PlayerAnnex> ME;
};

/// Contains the access token of the social network.
class FBPlayerAnnex : public PlayerAnnex {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "FBPA[]"; }
};

/// Guests have no proof.
class GuestPlayerAnnex : public FBPlayerAnnex {
 public:
  void fields(Fields&) override {}
  std::string toString() override { return "GuestPA[]"; }
};

class SinglesPlayerAnnex : public GuestPlayerAnnex {
 public:
  std::string toString() override { return "SinglesPA[]"; }
};

}  // namespace domain
