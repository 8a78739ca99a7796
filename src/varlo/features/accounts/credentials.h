#pragma once

#include <string>

#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// The kinds of proof that open an account, as they travel.
namespace CredentialType {
inline constexpr const char* UID = "UID";  ///< the social network
inline constexpr const char* EMAIL = "EMAIL";
inline constexpr const char* PHONE = "PHONE";
}  // namespace CredentialType

/// Travels inside a hello: who greets, or what the player has just proved and wants to sign in with.
class PlayerCredential : public RequestDto {};

/// Proves the device to the server. It is all that a guest has: it never shows in a log.
class HardwareCredential : public PlayerCredential {
 public:
  void fields(Fields& f) override;
};

/// The player's login in the social network, as the settings hold it when the hello leaves.
class FBCredential : public PlayerCredential {
 public:
  void fields(Fields& f) override;
};

/// An address to which a code was sent.
class AddressCredential : public PlayerCredential {
 public:
  explicit AddressCredential(std::string payload = "") : payload_(std::move(payload)) {}
  void fields(Fields& f) override;

 private:
  std::string payload_;
};
class EmailCredential : public AddressCredential {
  using AddressCredential::AddressCredential;
};
class PhoneCredential : public AddressCredential {
  using AddressCredential::AddressCredential;
};

/// Whether the server still speaks with this version of the program. If not, the player is led to the store.
class VersionInfo : public ReplyDto {
 public:
  bool supported = true;
  bool latest = true;

  void fields(Fields& f) override;
  void execute();
};

}  // namespace varlo
