#pragma once

#include "platform/core/error.h"
#include "platform/core/marked.h"

namespace platform {

/// Knows all objects of `One` and `Current` in the order in which they were made, so that it can destroy them
/// in the opposite order.
class AnyOne {
 public:
  /// Destroys all objects of `One` and `Current`, beginning with the newest. Tests call this between cases,
  /// and the program at its end.
  static void resetAll();

 protected:
  constexpr AnyOne() = default;
  void made(void (*reset)(AnyOne*));
  void gone();
};

namespace detail {

/// The part of `One` that makes and destroys the object. It is the same for all classes.
class Lazy : AnyOne {
 public:
  void reset();

 protected:
  constexpr Lazy() = default;
  Lazy(const Lazy&) = delete;
  /// Makes the object. `create` returns null for an abstract class, which needs a call of `use` first.
  void* fill(void* (*create)(), void (*destroy)(void*)) const;

  void* object_ = nullptr;
  void* (*maker_)() = nullptr;  ///< replaces `create`

 private:
  void (*destroy_)(void*) = nullptr;
  bool making_ = false;
};

}  // namespace detail

/// The only object of a class. It is made when it is first used: `Pinger::ME->listen(…)`.
///
///   class Pinger : public Object {
///    public:
///     static inline One<Pinger> ME;
///
/// If the constructor is private, the class must declare `One<Pinger>` as a friend.
template <class T>
class One : detail::Lazy {
 public:
  constexpr One() = default;

  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  T* get() const { return static_cast<T*>(object_ ? object_ : fill(&create, &destroy)); }
  /// The object, or null if it has not been made yet.
  T* peek() const { return static_cast<T*>(object_); }

  /// From now on, the object is made from the derived class `D`. An existing object is destroyed.
  template <std::derived_from<T> D>
  void use() {
    maker_ = []() -> void* { return static_cast<T*>(new D); };
    reset();
  }

  using Lazy::reset;

 private:
  static void* create() {
    if constexpr (std::is_abstract_v<T>) {
      return nullptr;
    } else {
      return new T;
    }
  }
  static void destroy(void* object) { delete static_cast<T*>(object); }
};

/// The current object of a class whose object is sometimes replaced, such as a catalogue from the server.
/// Null until the first one arrives.
///
///   static inline Current<Products> ME;
///   …
///   Products::ME = arrived;
///   if (Products::ME) Products::ME->loadMyPrices();
template <class T>
class Current : AnyOne {
 public:
  constexpr Current() = default;
  Current(const Current&) = delete;

  Current& operator=(std::shared_ptr<T> object) {
    if (!std::exchange(made_, true)) {
      made([](AnyOne* self) { static_cast<Current*>(self)->reset(); });
    }
    object_ = std::move(object);
    return *this;
  }
  T* operator->() const { return object_.get(); }
  T& operator*() const { return *object_; }
  explicit operator bool() const { return object_ != nullptr; }
  const std::shared_ptr<T>& ref() const { return object_; }

  void reset() {
    if (std::exchange(made_, false)) gone();
    object_ = nullptr;
  }

 private:
  std::shared_ptr<T> object_;
  bool made_ = false;
};

/// Gives a derived class its own `ME` for the same object: `VarloContext::ME` is the object of
/// `MorveskContext::ME`.
template <class D, class Base>
class OneOf {
 public:
  constexpr OneOf() = default;
  D* get() const {
    if (!dynamic_cast<D*>(Base::ME.peek())) Base::ME.template use<D>();
    return static_cast<D*>(Base::ME.get());
  }
  D* peek() const { return dynamic_cast<D*>(Base::ME.peek()); }
  D* operator->() const { return get(); }
  D& operator*() const { return *get(); }
};

}  // namespace platform
