#pragma once

#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "platform/core/object.h"

namespace platform {

[[noreturn]] void throwWrongSender(const std::type_info& expected, const Object* got);

namespace detail {

/// Passes a pointer on to a function that may name a base or a derived class; a wrong derived class throws.
template <class T>
struct Sender {
  T* object;

  template <class U>
  requires(std::derived_from<T, U> || std::derived_from<U, T>) operator U*() const {
    if constexpr (std::derived_from<T, U>) {
      return object;
    } else {
      U* found = dynamic_cast<U*>(object);
      if (object && !found) throwWrongSender(typeid(U), object);
      return found;
    }
  }
};

template <class A>
struct Passed {
  using Type = A;
  static A& pass(std::remove_reference_t<A>& argument) { return argument; }
};
template <class T>
requires std::is_class_v<T>
struct Passed<T*> {
  using Type = Sender<T>;
  static Sender<T> pass(T* argument) { return {argument}; }
};

/// A member function with its object.
template <class Owner, class Function>
struct Member {
  using IsMember = void;

  Owner* self;
  Function function;

  template <class... Given>
  requires requires(Owner* self, Function function, Given&&... given) {
    (self->*function)(std::forward<Given>(given)...);
  }
  void operator()(Given&&... given) const { (self->*function)(std::forward<Given>(given)...); }
  bool operator==(const Member&) const = default;
};

/// Finds how many of the first arguments a function takes.
template <class F, class Tuple, class... Args>
struct Prefix;
template <class F, class... Taken>
struct Prefix<F, std::tuple<Taken...>> {
  static constexpr int count =
      std::is_invocable_v<F, typename Passed<Taken>::Type...> ? static_cast<int>(sizeof...(Taken)) : -1;
};
template <class F, class... Taken, class Next, class... Rest>
struct Prefix<F, std::tuple<Taken...>, Next, Rest...> {
  static constexpr int longer = Prefix<F, std::tuple<Taken..., Next>, Rest...>::count;
  static constexpr int count = longer >= 0 ? longer : Prefix<F, std::tuple<Taken...>>::count;
};

/// What callbacks share whatever they pass, compiled once: a counted handle to the function and its owner. The
/// rest is compiled for each of thousands of functions, so it spares the compiler even a `std::move`.
class AnyCallback {
 public:
  AnyCallback(const AnyCallback& other) noexcept;
  AnyCallback(AnyCallback&& other) noexcept : body_(other.body_) { other.body_ = nullptr; }
  AnyCallback& operator=(const AnyCallback& other) noexcept;
  AnyCallback& operator=(AnyCallback&& other) noexcept;
  ~AnyCallback();

  bool equals(const AnyCallback& other) const;
  /// Whether there is somebody to call.
  explicit operator bool() const { return body_ && body_->life.on(); }
  /// The object for which it runs; null when it has none or that is gone.
  Object* owner() const { return *this ? body_->owner : nullptr; }

 protected:
  struct Body {
    explicit Body(const Object* owner);
    virtual ~Body();
    /// Asked only of two living bodies of one class.
    virtual bool same(const Body& twin) const = 0;

    Object* owner;
    Life life;
    unsigned holders = 1;
  };

  explicit AnyCallback(Body* body = nullptr) noexcept : body_(body) {}
  static Body* bodyOf(const AnyCallback& callback) { return callback.body_; }

  Body* body_;

 private:
  static void release(Body* body) noexcept;
};

}  // namespace detail

/// The one callback of the game: events, gates, timers, tweens, touches and replies take it. It is made from
/// an owner and a member function, `{this, &FooterBonus::collect}`, or from an owner and a lambda, and falls
/// silent when the owner is gone.
///
/// The function may take fewer arguments than the callback passes, and may name a derived class for an
/// object: `void onCollect(StoreButton* button)` can serve a callback that passes a `DisplayObject*`.
///
/// Callbacks compare: the same member function of the same owner is the same callback; a lambda equals its
/// copies.
template <class... Args>
class Callback : public detail::AnyCallback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <std::derived_from<Object> Owner, class Function>
  Callback(Owner* owner, Function function) {
    if constexpr (std::is_member_function_pointer_v<Function>) {
      body_ = new Bound<detail::Member<Owner, Function>>(owner, {owner, function});
    } else {
      body_ = new Bound<Function>(owner, static_cast<Function&&>(function));
    }
  }

  void operator()(Args... args) const {
    if (*this)
      invoke(AnyCallback(*this), args...);  // a copy: the call may replace or drop this very callback
  }
  /// For lists that hold callbacks of any kind: calls a living one that was made as this kind.
  static void invoke(const AnyCallback& callback, std::remove_reference_t<Args>&... args) {
    static_cast<Callable*>(bodyOf(callback))->call(args...);
  }

  bool operator==(const Callback& other) const { return equals(other); }

 private:
  struct Callable : Body {
    using Body::Body;
    virtual void call(std::remove_reference_t<Args>&... args) = 0;
  };

  template <class Target>
  struct Bound final : Callable {
    static constexpr int taken = detail::Prefix<Target&, std::tuple<>, Args...>::count;
    static_assert(taken >= 0, "the function cannot take what this callback passes");

    Bound(const Object* owner, Target&& target) : Callable(owner), target(static_cast<Target&&>(target)) {}

    void call(std::remove_reference_t<Args>&... args) override {
      if constexpr (taken == 0) {
        target();
      } else if constexpr (taken == sizeof...(Args)) {
        target(detail::Passed<Args>::pass(args)...);
      } else {
        [&]<std::size_t... I>(std::index_sequence<I...>) {
          auto all = std::tuple<std::remove_reference_t<Args>&...>(args...);
          target(detail::Passed<std::tuple_element_t<I, std::tuple<Args...>>>::pass(std::get<I>(all))...);
        }
        (std::make_index_sequence<taken>{});
      }
    }

    bool same(const Body& twin) const override {
      if constexpr (requires { typename Target::IsMember; }) {
        return target == static_cast<const Bound&>(twin).target;
      } else {
        return false;
      }
    }

    Target target;
  };
};

}  // namespace platform
