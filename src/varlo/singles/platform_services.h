#pragma once

#include "mob/platform_services.h"
#include "varlo/base.h"
#include "varlo/singles/profile.h"

namespace varlo {

/// The phone's services for the program with one room, such as dialogs and notifications.
class MobSinglesPlatformServices : public PhonePlatformServices {
 public:
  explicit MobSinglesPlatformServices(Ref<SinglesProfile> profile);
  MorveskProfile& profile() override { return *profile_; }
  std::vector<std::string> getCachedLocales() const override;
  void presentFacebookPageOrProfile(const std::string& address) override;

 private:
  Ref<SinglesProfile> profile_;
};

}  // namespace varlo
