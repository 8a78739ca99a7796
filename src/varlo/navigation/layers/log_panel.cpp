/*
 * Draws a white panel with a text field and connects it to the logger on request, so that log text
 * appears in it.
 */
#include "varlo/navigation/layers/log_panel.h"

#include "qorbin/log/utils.h"

namespace varlo {

void LogPanel::draww() {
  addQuad(660, 900, 0xFFFFFF);
  receiver_.text = addText(650, 900, "logs...", "PTSansNarrowChat22",
                           {{X, 5}, {FONT_SIZE, 11}, {COLOR, 0x110055}, {H_ALIGN, "left"}, {V_ALIGN, "top"}});
  pos(80, 100);
  touchable(true);
}

void LogPanel::follow(bool on) {
  auto* logger = Utils::loggerImpl();
  // Without a logger there is nothing to follow.
  if (!logger) return;
  if (on) {
    logger->connectLogReceiver(receiver_);
  } else {
    logger->disconnectLogReceiver();
  }
}

}  // namespace varlo
