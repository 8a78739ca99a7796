#pragma once

#include "qorbin/log/logger.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// Shows the log on the screen, for developers.
class LogPanel : public Component {
 public:
  /// Starts or stops showing new lines.
  void follow(bool on);

 protected:
  void draww() override;

 private:
  struct Receiver : LogReceiver {
    void setText(const std::string& log) override { text->text(log); }
    Ref<MorveskTextField> text;
  };
  Receiver receiver_;
};

}  // namespace varlo
