#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/remote_props.h"
#include "qorbin/events/event.h"
#include "qorbin/time/timestamp.h"
#include "varlo/features/accounts/credentials.h"

namespace varlo {

/// A request that the player waits for during the login. It is repeated until it arrives.
class AccountRequest : public RequestDto, public Resendable {
 public:
  /// Dispatched each time a request to the account service could not be sent.
  static inline Event<> UNDELIVERED{"ACCOUNT_REQUEST_UNDELIVERED"};
  void failed() override { UNDELIVERED.dispatch(); }
};

/// The greeting to the account service. It can also sign the player in, with an email address for example.
class MHello : public AccountRequest, public ChangesMoney, public ForWhoeverPlays {
 public:
  explicit MHello(bool signup = false, Ref<PlayerCredential> associate = nullptr, bool isReplace = false)
      : signup(signup), associate(std::move(associate)), isReplace(isReplace) {}

  bool signup;  ///< the player wants a new account
  Ref<PlayerCredential> associate;
  bool isReplace;        ///< with this credential the player switches to another account
  bool arrived = false;  ///< whether the server has answered

  void answered() override { arrived = true; }
  void fields(Fields& f) override;
};

/// An account and its credentials. Missing ones are "".
class Identity : public ReplyDto {
 public:
  std::int32_t pid = 0;
  std::string uid;  ///< id in the social network
  std::string firstName;
  std::string lastName;
  std::string sex;
  std::string email;
  std::string phone;  ///< the phone number: country code, a point, and the digits
  bool test = false;

  bool hasFacebook() const { return !uid.empty(); }
  bool hasEmail() const { return !email.empty(); }
  bool hasPhone() const { return !phone.empty(); }
  bool recoverable() const { return hasFacebook() || hasEmail() || hasPhone(); }
  bool guest() const { return !recoverable(); }
  /// Whether the address belongs to this account, even if it is written differently.
  bool holds(const std::string& type, const std::string& payload) const;

  void fields(Fields& f) override;
};
using Identities = std::vector<Ref<Identity>>;

// The four possible answers to a greeting: a welcome, the offer to create an account, a lock for some time, a
// block.

class MWelcome : public ReplyDto {
 public:
  Ref<Identity> identity;
  bool canReplace = false;  ///< the player may switch accounts
  bool isReplace = false;   ///< the player has just switched accounts

  void fields(Fields& f) override;
};

/// The service does not know this device, and offers to create an account.
class SignUp : public ReplyDto {
 public:
  Identities goodIdentities;  ///< accounts that have been used on this device

  bool newPlayerEnabled() const { return newPlayer_ && goodIdentities.empty(); }
  void fields(Fields& f) override;

 private:
  bool newPlayer_ = false;
};

/// The account is locked for some time.
class Timeout : public ReplyDto {
 public:
  Ref<Identity> identity;
  Identities goodIdentities;

  /// Seconds until the account is unlocked. They count down from the arrival of this message.
  int secondsToGo() const;
  bool expired() const { return secondsToGo() < 0; }
  void fields(Fields& f) override;

 private:
  std::int32_t seconds_ = 0;
  Timestamp arrived_;
};

class Blocked : public ReplyDto {};

// Messages for proving an address: the server sends a code to it, and checks the code that the player types.

/// Asks for a code to be sent to an address.
class CredentialDispatch : public AccountRequest {
 public:
  explicit CredentialDispatch(std::string type = "", std::optional<std::string> payload = {})
      : type(std::move(type)), payload(std::move(payload)) {}

  std::string type;
  std::optional<std::string> payload;

  void fields(Fields& f) override;
};

class CredentialDispatchReply : public ReplyDto {
 public:
  static constexpr const char* TOO_MANY_TRIES = "TOO_MANY_TRIES";
  static constexpr const char* INVALID_FORMAT = "INVALID_FORMAT";
  static constexpr const char* ALREADY_ASSOCIATED = "ALREADY_ASSOCIATED";
  static constexpr const char* BAD_PAYLOAD = "BAD_PAYLOAD";

  std::string type;
  std::string payload;
  bool dispatched = false;
  /// why no code was sent: a constant of this class, such as `BAD_PAYLOAD`, or ""
  std::string undispatchReason;

  void fields(Fields& f) override;
};

/// Asks the server to check the code that was sent to the address `payload`. For the social network the code
/// is the access token, and there is no address.
class CredentialVerify : public CredentialDispatch {
 public:
  explicit CredentialVerify(std::string type = "", std::optional<std::string> payload = {},
                            std::string code = "", bool acceptReplace = false)
      : CredentialDispatch(std::move(type), std::move(payload)),
        code(std::move(code)),
        acceptReplace(acceptReplace) {}

  std::string code;
  bool acceptReplace;

  void fields(Fields& f) override;
};

class CredentialVerifyReply : public ReplyDto {
 public:
  std::string type;
  std::string payload;  ///< the address that was checked; for the social network, the user's id there
  bool verified = false;
  /// how often the player can still try a code, or `shared::CODE_EXPIRED` or `shared::ANOTHER_CODE`
  std::int32_t remainingTentatives = 0;
  bool willReplace = false;  ///< signing in will replace the account on this device
  bool shouldSignIn = false;

  void fields(Fields& f) override;
};

/// Stores the player's picture and names. An unchanged name is sent as "null".
class ProflPropagate : public Propx, public Resendable, public Ordered {
 public:
  explicit ProflPropagate(int pix = 0, const std::string& name = "", const std::string& lastName = "");
};

}  // namespace varlo
