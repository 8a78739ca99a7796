#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class Lobby;

/// One visit to the lobby. Its pictures go with it.
class LobbyView : public View {
 public:
  void initiate() override {}
  Ref<Object> createComponent() override;
  void dispose() override;
  bool isDisposed() const override { return disposed_; }

 private:
  Ref<Lobby> lobby_;
  bool disposed_ = false;
};

/// The lobby waits for nobody: it is ready as soon as it is started.
class LobbyController : public VarloController {
 public:
  LobbyController();

  void startInner() override {}
  void start(Callback<> mainCallback = {}) override;

 private:
  bool visited_ = false;
};

}  // namespace varlo
