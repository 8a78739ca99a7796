#pragma once

#include <functional>
#include <string>
#include <vector>

#include "domain/navigation/invocation.h"
#include "domain/texts/locale.h"
#include "platform/core/singleton.h"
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

/// Work that must be done before a screen opens, such as loading pictures. It gets a gate and calls
/// `gate->release(this)` when it is done, at once or later.
class InvocationPreTask : public Object {
 public:
  virtual void process(const Ref<MultiSemaphore>& gate) = 0;
};

/// Runs a function before a screen opens. When the function's work is done, call `invoke` to let the screen
/// open.
class InvocationPreTaskBean : public InvocationPreTask {
 public:
  InvocationPreTaskBean(std::string id, Callback<> work) : id_(std::move(id)), work_(std::move(work)) {}

  void process(const Ref<MultiSemaphore>& gate) override;
  /// Lets all screens open that wait for this task.
  void invoke();

 private:
  std::string id_;
  Callback<> work_;
  std::vector<Ref<MultiSemaphore>> gates_;
};

/// The work before every secondary screen opens: loads its packs of pictures.
class AssetLoaderPreTask : public InvocationPreTask {
 public:
  void process(const Ref<MultiSemaphore>& gate) override { gate_ = gate; }
  void finish();

 private:
  Ref<MultiSemaphore> gate_;
};

/// A callback that is called when a screen opens or closes. It gets that screen.
using InvocationCallback = Callback<NonPrimaryScreen&>;

/// A row in a table of screens (`Screens`, `MorveskScreens`). It has the screen's name and behaviour, and the
/// controller that builds the component. It exists until the program ends, whether the screen is open or not.
class Screen : public Object {
 public:
  explicit Screen(std::string id) : id(std::move(id)) {}
  virtual bool showing() const = 0;
  virtual std::string toString() const = 0;

  const std::string id;
};

/// All screens of the program, in the order of their definition.
struct AllScreens : Object {
  static inline Singleton<AllScreens> ME;

  std::vector<PrimaryScreen*> ALL_PRIMARY;
  std::vector<NonPrimaryScreen*> ALL_NON_PRIMARY;
  int idCount = 0;  ///< counts up, to give each popup and secondary screen its own number
  /// Whether a page that the player requests opens at once. If not, it waits until the open page has closed.
  bool secondaryQueueDisabled = false;
};

/// A screen that fills the area below the HUD: a room or the lobby.
class PrimaryScreen : public Screen {
 public:
  using ViewMaker = std::function<Ref<View>()>;

  explicit PrimaryScreen(std::string id, const Gamee* gamee = nullptr,
                         SecondaryScreen* loaderScreen = nullptr, std::vector<std::string> voices = {},
                         Locales voiceLocales = {}, std::string screenId = "");
  ~PrimaryScreen() override;

  const Gamee* gamee;             ///< the screen's game; null for the lobby and other screens without one
  SecondaryScreen* loaderScreen;  ///< the page that is shown while this screen loads
  std::vector<std::string> voices;
  Locales voiceLocales;
  bool checkVoiceLocale(const Locale& locale) const;

  /// The screen's id on the server. Two screens may have the same id there, while `id` is different for each.
  const std::string& screenId() const { return screenId_.empty() ? id : screenId_; }

  /// The language of the announcer's sounds that are loaded. Null when there are none.
  const Locale* loadedVoice = nullptr;

  bool isAsyncAssetComplete = false;
  bool asyncSoundsComplete = false;
  /// Whether the pictures have arrived that the screen loads only after it has opened. If not, the HUD shows
  /// a loading sign.
  bool checkAsyncComplete() const;

  /// Sets the controller, and the function that makes its view.
  void setController(Ref<MorveskController> controller, ViewMaker makeView);
  const Ref<MorveskController>& controller() const { return controller_; }
  /// Builds the screen again, and disposes of the old view.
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

/// A popup or page over the primary screen. The function `link` sets the controller that draws it, and
/// `trigger` opens it:
///
///   Screens::ME->SETTINGS.link(make<SettingsController>());
///   Screens::ME->SETTINGS.trigger();
class NonPrimaryScreen : public Screen {
 public:
  NonPrimaryScreen(std::string id, unsigned flags);
  ~NonPrimaryScreen() override;

  const int uniqueId;       ///< tells screens with the same name apart in the log
  unsigned invocationArgs;  ///< options that this screen always has, such as `FULL_SCREEN`
  bool is(Invocation::Flag flag) const { return (invocationArgs & flag) == flag; }

  /// Sets the controller that builds the screen, in place of any earlier controller.
  void link(Ref<ScreenController> controller);
  /// Closes the screen and removes its controller. If the screen was still waiting to be opened, the request
  /// is dropped.
  void unlink();
  const Ref<ScreenController>& controller() const { return controller_; }
  /// Checks that the screen has a controller, and throws when it has none.
  void assertLinked() const;

  /// Opens the screen. If another one is open, it may have to wait until that one closes.
  void trigger(Ref<Invocation> invocation = nullptr, Value::List carry = {});
  /// Closes the screen if it is open.
  virtual void release() = 0;
  void switchShowState(Ref<Invocation> invocation = nullptr, Value::List carry = {});

  // Work around each opening.
  void pushPreTask(InvocationPreTask& task) { preTasks_.emplace_back(&task); }
  /// Does all the work that must be done before the screen opens (its pre-tasks), and then calls `done`.
  /// Without pre-tasks, `done` is called before this returns.
  void invokePreTasks(Callback<> done);
  void pushTriggerCallback(InvocationCallback callback) { triggerCallbacks_.push_back(std::move(callback)); }
  void pushReleaseCallback(InvocationCallback callback) { releaseCallbacks_.push_back(std::move(callback)); }
  void invokeTriggerCallbacks() { call(triggerCallbacks_); }
  void invokeReleaseCallbacks() { call(releaseCallbacks_); }

  /// The last request that opened the screen, with its options. It is kept after the screen has closed.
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

/// A dialog. Only one is open at a time.
class PopupScreen : public NonPrimaryScreen {
 public:
  /// A popup that belongs to a page, its `father`, opens from the queue only while that page is open.
  explicit PopupScreen(std::string id, unsigned flags = 0, SecondaryScreen* father = nullptr)
      : NonPrimaryScreen(std::move(id), flags), father(father) {}

  SecondaryScreen* father;

  bool showing() const override;
  void release() override;
  Ref<DisplayObject> component() const;
  /// Makes a page that shows the same content as this popup.
  Ref<SecondaryScreen> transformToSecondary() const;
  std::string toString() const override;
};

/// A kind of page.
struct ScreenGroup {
  std::string groupId;
};

/// A page over the primary screen, such as the store or the settings. Only one is open at a time.
class SecondaryScreen : public NonPrimaryScreen {
 public:
  explicit SecondaryScreen(std::string id, const ScreenGroup* group = nullptr, unsigned flags = 0,
                           std::string key = "");

  const ScreenGroup* group;
  std::string key;   ///< the key under which the packs of its pictures are loaded
  std::string name;  ///< for the log
  AssetLoaderPreTask loadingAssetsPreTask;

  /// After this call, a secondary screen that the player requests opens at once over the open one, and no
  /// longer waits until that one closes. Screens that the program opens by itself still wait.
  static void disableQueue();

  bool showing() const override;
  void release() override;
  Ref<DisplayObject> component() const;
  /// A copy of this screen with another controller.
  Ref<SecondaryScreen> clone(Ref<ScreenController> controller) const;
  std::string toString() const override;

 private:
  void makeNonQueueable();
};

/// Dialogs that all games of Morvesk need.
class MorveskScreens : public Object {
 public:
  static inline Singleton<MorveskScreens> ME;

  using enum Invocation::Flag;

  PopupScreen DIALOG{"DIALOG", PERSISTENT | NON_CLOSEABLE};  ///< carry: the text
  PopupScreen PURCHASE_UNCHECKED{"PURCHASE_UNCHECKED", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen PURCHASE_NOT_COMPLETED{"PURCHASE_NOT_COMPLETED", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen UPDATE_NOTIFICATION{"UPDATE_NOTIFICATION", AUTO_INITIATED | NON_CLOSEABLE};
  PopupScreen FORCED_UPDATE_NOTIFICATION{"FORCED_UPDATE_NOTIFICATION",
                                         AUTO_INITIATED | NON_CLOSEABLE | BLOCKING};
  PopupScreen MOBILE_BLOCK{"MOBILE_BLOCK", NOTICE | BLOCKING};
  PopupScreen STORE_UNAVAILABLE{"STORE_UNAVAILABLE", HIGH_PRIORITY | NON_CLOSEABLE};  ///< carry: available
  PopupScreen PUSH_NOTIFICATION_HELP{"PUSH_NOTIFICATION_HELP", PERSISTENT | NON_CLOSEABLE};
  PopupScreen REINSTALL_NOT_SUPPORTED{"REINSTALL_NOT_SUPPORTED", NOTICE | BLOCKING};
  /// Tells what has become of a gift. Carry: 1 means it has expired, 2 the player has had it before, 3 it was
  /// given.
  PopupScreen CAMPAIGN_ALERT{"CAMPAIGN_ALERT", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen NETWORK_CONNECT{"NETWORK_CONNECT",
                              HIGH_PRIORITY | NON_CLOSEABLE | CANCEL_IF_QUEUED | BLOCKING | BEHIND_CHAT};
};

}  // namespace domain
