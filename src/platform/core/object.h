#pragma once

#include <concepts>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <utility>

#include "platform/core/property_key.h"

namespace platform {

class Value;

/// A shared owner's handle. Parents hold their children in one; whoever looks back holds a plain pointer that
/// the parent clears, or a `Weak`.
template <class T>
using Ref = std::shared_ptr<T>;

/// Tells whether an object still lives. Each object has one from its first line of construction on, however
/// it is owned; whoever asks keeps a copy.
class Life {
 public:
  Life() = default;
  Life(const Life& other) : state_(other.state_) {
    if (state_) ++state_->holders;
  }
  Life(Life&& other) noexcept : state_(std::exchange(other.state_, nullptr)) {}
  Life& operator=(Life other) noexcept {
    std::swap(state_, other.state_);
    return *this;
  }
  ~Life() {
    if (state_ && --state_->holders == 0) forget(state_);
  }

  bool on() const { return state_ && !state_->over; }

 private:
  friend class Object;
  struct State {
    unsigned holders = 1;
    bool over = false;
  };
  static void forget(State* state);  // not inline: the compiler would warn of a use after it

  State* state_ = nullptr;
};

/// The base of whatever can own a callback or be named in a property list: components, controllers, services.
class Object {
 public:
  Object() = default;
  Object(const Object&) {}  // a copy has a life of its own
  Object& operator=(const Object&) { return *this; }
  virtual ~Object() {
    if (life_.state_) life_.state_->over = true;
  }

  const Life& life() const {
    if (!life_.state_) life_.state_ = new Life::State;
    return life_;
  }

  /// Sets one property of a property list. The base knows none: it throws and names the object and the key.
  virtual void set(Key key, const Value& value);
  /// Reads a property back, for tweens and the developer console.
  virtual Value get(Key key) const;

 private:
  mutable Life life_;
};

namespace detail {
// These take a new object over.
Ref<Object> share(Object* object);
template <std::derived_from<Object> Base>
Ref<Base> share(Object*, std::enable_shared_from_this<Base>* object) {
  return Ref<Base>(static_cast<Base*>(object));
}
}  // namespace detail

/// Makes an object that is shared from its first moment: `addComp(make<ConfirmationButton>(24, "PLAY"))`.
template <class T, class... Args>
Ref<T> make(Args&&... args) {
  // Objects are counted as one of a few bases; `std::make_shared` has the compiler write a counter for each class.
  if constexpr (std::derived_from<T, Object>) {
    T* object = new T(std::forward<Args>(args)...);
    if constexpr (requires { detail::share(object, object); }) {
      return Ref<T>(detail::share(object, object), object);
    } else {
      return Ref<T>(detail::share(object), object);
    }
  } else {
    return std::make_shared<T>(std::forward<Args>(args)...);
  }
}

/// Points at an object without keeping it; null once the object is gone.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(T* object) : object_(object) {
    if (object) life_ = object->life();
  }
  template <std::derived_from<T> D>
  Weak(const Ref<D>& object) : Weak(object.get()) {}

  T* get() const { return life_.on() ? object_ : nullptr; }
  T* operator->() const { return get(); }
  explicit operator bool() const { return get() != nullptr; }
  bool operator==(const Weak& other) const { return get() == other.get(); }

 private:
  T* object_ = nullptr;
  Life life_;
};

/// The name of an object's class, without its namespace: "StoreButton". For log lines and event names only;
/// names that are sent or stored are written down with their class.
std::string_view classOf(const Object& object);
std::string_view classOf(const std::type_info& type);

}  // namespace platform
