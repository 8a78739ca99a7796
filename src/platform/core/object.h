#pragma once

#include <concepts>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <utility>

#include "platform/core/property_key.h"

namespace platform {

class Value;

/// A shared pointer. Parents hold their children in a `Ref`. Children know their parent by a plain pointer,
/// which the parent clears, or by a `Weak`.
template <class T>
using Ref = std::shared_ptr<T>;

/// Tells whether an object still exists. Every object has one, from the beginning of its constructor on. Keep
/// a copy of it to ask later.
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
  // Deletes the data that all copies of a `Life` share. This function is not inline, because the compiler
  // would then give a false warning.
  static void forget(State* state);

  State* state_ = nullptr;
};

/// The base class of components, controllers and services. When an object is destroyed, its callbacks are no
/// longer called. Its properties can be read and set by their keys.
class Object {
 public:
  Object() = default;
  Object(const Object&) {}  // `life_` tells whether this object still exists, so a copy needs its own
  Object& operator=(const Object&) { return *this; }
  virtual ~Object() {
    if (life_.state_) life_.state_->over = true;
  }

  const Life& life() const {
    if (!life_.state_) life_.state_ = new Life::State;
    return life_;
  }

  /// Sets a property. The base class has none, so it throws an error that names the object and the key.
  virtual void set(Key key, const Value& value);
  /// Reads a property, for tweens and the developer console.
  virtual Value get(Key key) const;

 private:
  mutable Life life_;
};

namespace detail {
// The next functions make a shared pointer that owns a new object.
Ref<Object> share(Object* object);
template <std::derived_from<Object> Base>
Ref<Base> share(Object*, std::enable_shared_from_this<Base>* object) {
  return Ref<Base>(static_cast<Base*>(object));
}
}  // namespace detail

/// Makes a shared object: `addComp(make<ConfirmationButton>(24, "PLAY"))`.
template <class T, class... Args>
Ref<T> make(Args&&... args) {
  // `std::make_shared` would generate code for each class. `share` is only generated for a few base classes,
  // which keeps the program small.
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

/// Points to an object without keeping it alive. Null when the object no longer exists.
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

/// The name of the object's class without the namespace, such as "StoreButton". It changes when the class is
/// renamed, so servers and stored files must not depend on it.
std::string_view classOf(const Object& object);
std::string_view classOf(const std::type_info& type);

}  // namespace platform
