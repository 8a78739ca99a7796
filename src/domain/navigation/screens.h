#pragma once

#include <string>
#include <vector>

#include "domain/texts/locale.h"
#include "qorbin/events/gates.h"

namespace domain {

class Gamee;

/// Work that must be done before a screen opens. It gets the gate of that opening and releases its own part,
/// at once or later: `gate.release(task)`.
class InvocationPreTask : public Object {
 public:
  virtual void process(const Ref<MultiSemaphore>& gate) = 0;
};

/// A pre-task made of an id and a function. Whoever did the work calls `invoke`.
class InvocationPreTaskBean : public InvocationPreTask {
 public:
  InvocationPreTaskBean(std::string id, Callback<> work) : id_(std::move(id)), work_(std::move(work)) {}

  void process(const Ref<MultiSemaphore>& gate) override;
  /// Lets the waiting screen open; nothing when none waits.
  void invoke();

 private:
  std::string id_;
  Callback<> work_;
  Ref<MultiSemaphore> gate_;
};

class Screen : public Object {
 public:
  explicit Screen(std::string id) : id(std::move(id)) {}
  virtual bool showing() const = 0;

  std::string id;
};

/// A whole room or page, of which one is on show.
class PrimaryScreen : public Screen {
 public:
  using Screen::Screen;

  const Gamee* gamee = nullptr;
  Locales voiceLocales;
  bool checkVoiceLocale(const Locale& locale) const;
};

/// A page over the primary screen: the store, the settings.
class SecondaryScreen : public Screen {
 public:
  using Screen::Screen;
};

}  // namespace domain
