#pragma once

#include "platform/core/error.h"
#include "platform/core/marked.h"

namespace platform {

/// Remembers the order in which the program's global objects were made, such as `Pinger::ME`. They are
/// destroyed in the opposite order.
class AnySingleton {
 public:
  /// Destroys all global objects, such as `Pinger::ME`, beginning with the newest. Tests call this between
  /// cases, and the program at its end.
  static void resetAll();

 protected:
  constexpr AnySingleton() = default;
  void made(void (*reset)(AnySingleton*));
  void gone();
};

namespace detail {

/// Makes and destroys the only object of a class. The template `Singleton` derives from this class and adds
/// the object's type.
class Lazy : AnySingleton {
 public:
  void reset();

 protected:
  constexpr Lazy() = default;
  Lazy(const Lazy&) = delete;
  /// Makes the object. For an abstract class, call `Singleton::use` first to choose a derived class. Otherwise
  /// this throws an error.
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
///     static inline Singleton<Pinger> ME;
///
/// If the constructor is private, the class must declare `Singleton<Pinger>` as a friend.
template <class T>
class Singleton : detail::Lazy {
 public:
  constexpr Singleton() = default;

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
class Current : AnySingleton {
 public:
  constexpr Current() = default;
  Current(const Current&) = delete;

  Current& operator=(std::shared_ptr<T> object) {
    if (!std::exchange(made_, true)) {
      made([](AnySingleton* self) { static_cast<Current*>(self)->reset(); });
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

/// Lets a base class and a derived class share their only object. `MorveskContext::ME` and `VarloContext::ME`
/// are the same object, but have different types.
template <class D, class Base>
class SingletonAs {
 public:
  constexpr SingletonAs() = default;
  D* get() const {
    if (!dynamic_cast<D*>(Base::ME.peek())) Base::ME.template use<D>();
    return static_cast<D*>(Base::ME.get());
  }
  D* peek() const { return dynamic_cast<D*>(Base::ME.peek()); }
  D* operator->() const { return get(); }
  D& operator*() const { return *get(); }
};

}  // namespace platform
