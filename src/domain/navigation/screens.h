#pragma once

#include <functional>
#include <string>
#include <vector>

#include "domain/navigation/invocation.h"
#include "domain/texts/locale.h"
#include "platform/core/one.h"
#include "qorbin/events/gates.h"

namespace platform {
class DisplayObject;
}

namespace domain {

class Gamee;
class MorveskController;
class PopupScreen;
class PrimaryScreen;
class ScreenController;
class SecondaryScreen;
class View;

/// Work that must be done before a screen opens. It gets the gate of that opening and releases its own part,
/// at once or later: `gate->release(this)`.
class InvocationPreTask : public Object {
 public:
  virtual void process(const Ref<MultiSemaphore>& gate) = 0;
};

/// A pre-task made of an id and a function. Whoever did the work calls `invoke`.
class InvocationPreTaskBean : public InvocationPreTask {
 public:
  InvocationPreTaskBean(std::string id, Callback<> work) : id_(std::move(id)), work_(std::move(work)) {}

  void process(const Ref<MultiSemaphore>& gate) override;
  /// Lets every screen open that waits for this; nothing when none does.
  void invoke();

 private:
  std::string id_;
  Callback<> work_;
  std::vector<Ref<MultiSemaphore>> gates_;
};

/// The pre-task of every secondary screen: its packs of pictures are there.
class AssetLoaderPreTask : public InvocationPreTask {
 public:
  void process(const Ref<MultiSemaphore>& gate) override { gate_ = gate; }
  void finish();

 private:
  Ref<MultiSemaphore> gate_;
};

/// Is told that a screen has opened, or that it has closed.
using InvocationCallback = Callback<NonPrimaryScreen&>;

/// Something that can be shown, by its name: a row of a screen table (`Screens`, `MorveskScreens`). The row
/// is no view. It lives as long as the table and says how the screen behaves and who builds it.
class Screen : public Object {
 public:
  explicit Screen(std::string id) : id(std::move(id)) {}
  virtual bool showing() const = 0;
  virtual std::string toString() const = 0;

  const std::string id;
};

/// All rows of all tables, in the order in which they were made.
struct AllScreens : Object {
  static inline One<AllScreens> ME;

  std::vector<PrimaryScreen*> ALL_PRIMARY;
  std::vector<NonPrimaryScreen*> ALL_NON_PRIMARY;
  int idCount = 0;  ///< of popups and secondary screens
  /// Secondary screens come at once, and never wait.
  bool secondaryQueueDisabled = false;
};

/// What fills the screen below the HUD: a room, the lobby. There is always one.
class PrimaryScreen : public Screen {
 public:
  using ViewMaker = std::function<Ref<View>()>;

  explicit PrimaryScreen(std::string id, const Gamee* gamee = nullptr,
                         SecondaryScreen* loaderScreen = nullptr, std::vector<std::string> voices = {},
                         Locales voiceLocales = {}, std::string screenId = "");
  ~PrimaryScreen() override;

  const Gamee* gamee;             ///< null for screens that are no game
  SecondaryScreen* loaderScreen;  ///< shown while this one loads
  std::vector<std::string> voices;
  Locales voiceLocales;
  bool checkVoiceLocale(const Locale& locale) const;

  /// What the server is told; screens that share an id have one of their own.
  const std::string& screenId() const { return screenId_.empty() ? id : screenId_; }

  /// The language of its announcer since it was last loaded; null where none is.
  const Locale* loadedVoice = nullptr;

  bool isAsyncAssetComplete = false;
  bool asyncSoundsComplete = false;
  /// Whether pictures that come later are there; if not, the HUD shows that it loads.
  bool checkAsyncComplete() const;

  /// Who runs the screen, and how its view is made.
  void setController(Ref<MorveskController> controller, ViewMaker makeView);
  const Ref<MorveskController>& controller() const { return controller_; }
  /// Builds the screen anew; what was left of the last time goes.
  void createView();
  const Ref<View>& getView() const { return view_; }
  const Ref<DisplayObject>& component() const { return component_; }
  void dispose();

  bool showing() const override;
  std::string toString() const override;

 private:
  void disposePrevious();

  std::string screenId_;
  ViewMaker makeView_;
  Ref<MorveskController> controller_;
  Ref<View> view_;
  Ref<DisplayObject> component_;
};

/// What comes over the primary screen and goes again. A controller builds it anew for each showing.
///
///   Screens::ME->SETTINGS.link(make<SettingsController>());
///   Screens::ME->SETTINGS.trigger();
class NonPrimaryScreen : public Screen {
 public:
  NonPrimaryScreen(std::string id, unsigned flags);
  ~NonPrimaryScreen() override;

  const int uniqueId;       ///< tells a screen from its copies
  unsigned invocationArgs;  ///< the flags of every invocation of this screen
  /// The player cannot go on before this is settled: no link closes it, nothing covers it, it is never lost.
  bool blocking = false;
  /// Whoever starts the program may ask for it.
  bool openToOutside = false;

  /// Says who builds the screen. A second controller takes the place of the first.
  void link(Ref<ScreenController> controller);
  /// Closes the screen wherever it is, on show or in a queue.
  void unlink();
  const Ref<ScreenController>& controller() const { return controller_; }
  /// Throws when nobody builds the screen.
  void assertLinked() const;

  /// Asks for the screen. It comes at once, later, or not at all, as its flags say. With an empty carry, that
  /// of the invocation counts.
  void trigger(Ref<Invocation> invocation = nullptr, Value::List carry = {});
  /// Closes it when it is on show.
  virtual void release() = 0;
  void switchShowState(Ref<Invocation> invocation = nullptr, Value::List carry = {});

  // What happens around each showing.
  void pushPreTask(InvocationPreTask& task) { preTasks_.emplace_back(&task); }
  /// Calls back once all are done; without any, before it returns.
  void invokePreTasks(Callback<> done);
  void pushTriggerCallback(InvocationCallback callback) { triggerCallbacks_.push_back(std::move(callback)); }
  void pushReleaseCallback(InvocationCallback callback) { releaseCallbacks_.push_back(std::move(callback)); }
  void invokeTriggerCallbacks() { call(triggerCallbacks_); }
  void invokeReleaseCallbacks() { call(releaseCallbacks_); }

  /// The one under which it was shown last, also after it has closed.
  Ref<Invocation> lastInvocation;

 protected:
  std::string controllerText() const;

 private:
  void call(std::vector<InvocationCallback> callbacks);

  Ref<ScreenController> controller_;
  std::vector<Weak<InvocationPreTask>> preTasks_;
  std::vector<InvocationCallback> triggerCallbacks_;
  std::vector<InvocationCallback> releaseCallbacks_;
};

/// A dialog. One is on show at a time.
class PopupScreen : public NonPrimaryScreen {
 public:
  /// With a father it comes out of the queue only while that screen shows.
  explicit PopupScreen(std::string id, unsigned flags = 0, SecondaryScreen* father = nullptr)
      : NonPrimaryScreen(std::move(id), flags), father(father) {}

  SecondaryScreen* father;

  bool showing() const override;
  void release() override;
  Ref<DisplayObject> component() const;
  /// A secondary screen of the same name and the same controller.
  Ref<SecondaryScreen> transformToSecondary() const;
  std::string toString() const override;
};

/// Tells what kind of page is open.
struct ScreenGroup {
  std::string groupId;
};

/// A page over the primary screen: the store, the settings. One is on show at a time.
class SecondaryScreen : public NonPrimaryScreen {
 public:
  explicit SecondaryScreen(std::string id, const ScreenGroup* group = nullptr, unsigned flags = 0,
                           std::string key = "");

  const ScreenGroup* group;
  std::string key;   ///< of its packs of pictures
  std::string name;  ///< for the log
  AssetLoaderPreTask loadingAssetsPreTask;

  /// From now on secondary screens never wait, unless the program itself opens them: they come at once, over what is
  /// there. If they were dropped instead, a press on their button would do nothing.
  static void disableQueue();

  bool showing() const override;
  void release() override;
  Ref<DisplayObject> component() const;
  /// The same screen with another controller.
  Ref<SecondaryScreen> clone(Ref<ScreenController> controller) const;
  std::string toString() const override;

 private:
  void makeNonQueueable();
};

/// The dialogs that any game of ours needs.
class MorveskScreens : public Object {
 public:
  static inline One<MorveskScreens> ME;
  MorveskScreens();

  PopupScreen DIALOG{"DIALOG", Invocation::PERSISTENT | Invocation::NON_CLOSEABLE};  ///< carry: the text
  PopupScreen PURCHASE_UNCHECKED{"PURCHASE_UNCHECKED", Invocation::HIGH_PRIORITY | Invocation::NON_CLOSEABLE};
  PopupScreen PURCHASE_NOT_COMPLETED{"PURCHASE_NOT_COMPLETED",
                                     Invocation::HIGH_PRIORITY | Invocation::NON_CLOSEABLE};
  PopupScreen UPDATE_NOTIFICATION{"UPDATE_NOTIFICATION",
                                  Invocation::AUTO_INITIATED | Invocation::NON_CLOSEABLE};
  PopupScreen FORCED_UPDATE_NOTIFICATION{"FORCED_UPDATE_NOTIFICATION",
                                         Invocation::AUTO_INITIATED | Invocation::NON_CLOSEABLE};
  PopupScreen MOBILE_BLOCK{"MOBILE_BLOCK", Invocation::NOTICE};
  PopupScreen STORE_UNAVAILABLE{"STORE_UNAVAILABLE",
                                Invocation::HIGH_PRIORITY | Invocation::NON_CLOSEABLE};  ///< carry: available
  PopupScreen PUSH_NOTIFICATION_HELP{"PUSH_NOTIFICATION_HELP",
                                     Invocation::PERSISTENT | Invocation::NON_CLOSEABLE};
  PopupScreen REINSTALL_NOT_SUPPORTED{"REINSTALL_NOT_SUPPORTED", Invocation::NOTICE};
  /// Carry: 1 the gift is over, 2 the player has it already, 3 it is there.
  PopupScreen CAMPAIGN_ALERT{"CAMPAIGN_ALERT", Invocation::NON_CLOSEABLE};
  PopupScreen NETWORK_CONNECT{"NETWORK_CONNECT", Invocation::NON_CLOSEABLE | Invocation::HIGH_PRIORITY |
                                                     Invocation::CANCEL_IF_QUEUED};
};

}  // namespace domain
