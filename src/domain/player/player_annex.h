#pragma once

#include "domain/base.h"
#include "engine/data/dto.h"

namespace domain {

/// Proves the player's session on its platform to the few requests that carry it.
class PlayerAnnex : public RequestDto {
 public:
  static inline Current<PlayerAnnex> ME;
};

/// Carries the access token of the social network.
class FBPlayerAnnex : public PlayerAnnex {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "FBPA[]"; }
};

/// Guests prove nothing.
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
