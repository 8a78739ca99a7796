#pragma once

#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/accounts/messages.h"

namespace varlo {

class LoginScreenController;

/// An account that was used on this device, with an icon for each of its credentials.
class IdentityComp : public Component {
 public:
  static constexpr int HEIGHT = 70;
  IdentityComp(LoginScreenController& login, Ref<Identity> identity)
      : login_(login), identity_(std::move(identity)) {}

 protected:
  void draww() override;

 private:
  void addSeal(const char* picture, Handler connect);
  void connectWithFacebook();
  void connectWithEmail() { askFor("insertMail", identity_->email, "insertMail2"); }
  void connectWithSMS() { askFor("insertPhone", identity_->phone, "insertPhone2"); }
  void askFor(const char* before, const std::string& address, const char* after);
  std::string fullName() const { return identity_->firstName + " " + identity_->lastName; }

  LoginScreenController& login_;
  Ref<Identity> identity_;
  int seals_ = 0;
};

/// The list of accounts that the server offers after signing out. It grows upwards from its origin.
class LoginIdentityList : public Component {
 public:
  static constexpr int WIDTH = 600;
  explicit LoginIdentityList(LoginScreenController& login) : login_(login) {}

  /// Shows the accounts. Only the first call builds the rows; later calls do nothing.
  void update(const Identities& goodIdentities);

 private:
  LoginScreenController& login_;
  Ref<ScrollView> container;
};

/// A strip at the bottom of the login that shows whose account it is: name, e-mail address and phone number.
class CredentialComp : public Component {
 public:
  static constexpr int HEIGHT = 64;
  Ref<MorveskTextField> credentials;

 protected:
  void draww() override;
};

}  // namespace varlo
