#pragma once

#include "platform/core/error.h"
#include "platform/core/marked.h"

namespace platform {

/// The part of a handle that does not depend on its class: knows in which order the objects were made.
class AnyOne {
 public:
  /// Destroys every object, the last made first. Tests call it between cases, the program at its end.
  static void resetAll();

 protected:
  constexpr AnyOne() = default;
  void made(void (*reset)(AnyOne*));
  void gone();
};

namespace detail {

/// What `One` does whatever its class, compiled once.
class Lazy : AnyOne {
 public:
  void reset();

 protected:
  constexpr Lazy() = default;
  Lazy(const Lazy&) = delete;
  /// Makes the object. `create` answers null for a class of which there can be none.
  void* fill(void* (*create)(), void (*destroy)(void*)) const;

  void* object_ = nullptr;
  void* (*maker_)() = nullptr;  ///< in the place of `create`

 private:
  void (*destroy_)(void*) = nullptr;
  bool making_ = false;
};

}  // namespace detail

/// The one object of its class, made at its first use: `Pinger::ME->listen(…)`.
///
///   class Pinger : public Object {
///    public:
///     static inline One<Pinger> ME;
///
/// A class whose constructor is private names `One<Pinger>` its friend.
template <class T>
class One : detail::Lazy {
 public:
  constexpr One() = default;

  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  T* get() const { return static_cast<T*>(object_ ? object_ : fill(&create, &destroy)); }
  /// The object if it has been made, without making it.
  T* peek() const { return static_cast<T*>(object_); }

  /// From now on the object is a D, also where code asks for a T. Replaces one that was made before.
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

/// The one in force of a kind that is replaced as a whole now and then: a catalogue, an address. Null until
/// there is one.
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

/// A derived class's own view of a `One`: `VarloContext::ME` is the object behind `MorveskContext::ME`.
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
