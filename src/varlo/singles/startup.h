#pragma once

#include "engine/data/dto.h"
#include "varlo/shell/phone_startup.h"

namespace varlo {

class MobSinglesNavigationServices;
class SinglesHudServices;
class MobSinglesPlatformServices;
class SinglesProfile;

/// Starts the program with one room. It opens when the content and the server's welcome have arrived.
class SinglesMobStartup : public PhoneStartup {
 public:
  explicit SinglesMobStartup(Ref<SinglesProfile> profile) : profile_(std::move(profile)) {}
  ~SinglesMobStartup() override { withdrawServices(); }

  void launch() override;

 protected:
  void preInitiate() override;
  void callbackGpuContextCreate() override;
  void loadContent(Callback<bool> done) override;
  void greetAgain() override;
  void open() override;
  void onBack() override;
  void followLink() override;

 private:
  void installServices();
  void startTexts();
  void startContext();
  void greet();
  void welcomed();
  void onAnswer(bool success, const Ref<Dto>& request);
  void locateContent();
  void buildScreen();

  Ref<SinglesProfile> profile_;
  Ref<MobSinglesPlatformServices> platformServices_;
  Ref<SinglesHudServices> hudServices_;
  Ref<MobSinglesNavigationServices> navigator_;
  Ref<Dto> hello_;  ///< the latest greeting
  /// whether a lost greeting has been repeated automatically, which is done only once
  bool greetedAgain_ = false;
};

}  // namespace varlo
