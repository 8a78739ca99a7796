#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

class Lobby;

/// The view of the lobby. Disposing of it also frees the lobby's pictures.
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

/// The lobby's controller. It is ready at once, because it waits for no server.
class LobbyController : public VarloController {
 public:
  LobbyController();

  void startInner() override {}
  void start(Callback<> mainCallback = {}) override;

 private:
  bool visited_ = false;
};

}  // namespace varlo
