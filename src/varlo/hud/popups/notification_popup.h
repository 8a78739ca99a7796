#pragma once

#include "varlo/components/scroll/scroll_view.h"
#include "varlo/hud/popups/popup.h"
#include "view/images/external_images.h"

namespace domain {
class InboxxMessage;
}

namespace varlo {

/// A text that may contain HTML tags. A long text can be scrolled.
class NotificationMessage : public ScrollView {
 public:
  static constexpr int VIEW_WIDTH = 600;
  static constexpr int VIEW_HEIGHT = 424;
  explicit NotificationMessage(std::string html)
      : ScrollView({.width = VIEW_WIDTH, .height = VIEW_HEIGHT}), html_(std::move(html)) {}

 protected:
  void draww() override;

 private:
  std::string html_;
};

/// Shows the first message of the player's inbox, or one of these notices: there is an update, or the store
/// is not available.
class NotificationPopup : public BoxPopup, public ExternalImageCallback {
 public:
  // `confirmed` is called when the player presses "OK" or "update", and `postponed` for "later".
  Callback<> confirmed;
  Callback<> postponed;
  Ref<InboxxMessage> letter;  ///< the inbox message that is shown; null while the popup shows a notice

  /// Fills the popup with the text for `screen`, such as `UPDATE_NOTIFICATION`. `unavailable` matters only
  /// when the store cannot open: true asks the player to check his account, false to try again later.
  void configMessage(const NonPrimaryScreen& screen, bool unavailable);

  bool isDisposed() const override { return BoxPopup::isDisposed(); }
  void callbackBitmap(const Ref<Bitmap>& bitmap) override;
  void callbackTexture(const Ref<Texture>& texture) override;

 private:
  static constexpr int PANEL_WIDTH = 656;
  static constexpr int IMAGE_HEIGHT = 260;
  static constexpr int BUTTON_HEIGHT = 80;

  void drawNotice(const char* message, const char* confirm);
  void drawInbox(const InboxxMessage& message);
  void addButton(const char* name, const char* key, std::uint32_t color, double middle, int top,
                 Callback<>& pressed);
  void fit(MorveskImage& image);

  Ref<Component> containerImage;
};

/// Controls a popup with a notification, for example that there is an update.
class NotificationController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;
  /// Closes the popup. If it shows an inbox message, tells the server that the player has read it.
  void closeNotificationPopup(bool action);

 protected:
  Ref<DisplayObject> createComp(const Value::List&) override {
    return Component::createComp<NotificationPopup>();
  }

 private:
  void confirm();
  void confirmMessage();
  void close();
};

}  // namespace varlo
