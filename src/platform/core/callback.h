#pragma once

#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "platform/core/object.h"

namespace platform {

[[noreturn]] void throwWrongSender(const std::type_info& expected, const Object* got);

namespace detail {

/// Converts a pointer to the class that a function expects. Throws when the object is not of that class.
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

/// A member function and its object.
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

/// A function may take fewer arguments than its callback passes. This finds how many it takes.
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

/// The part of a callback that is the same for all types of arguments: a counted reference to the function
/// and its owner.
class AnyCallback {
 public:
  AnyCallback(const AnyCallback& other) noexcept;
  AnyCallback(AnyCallback&& other) noexcept : body_(other.body_) { other.body_ = nullptr; }
  AnyCallback& operator=(const AnyCallback& other) noexcept;
  AnyCallback& operator=(AnyCallback&& other) noexcept;
  ~AnyCallback();

  bool equals(const AnyCallback& other) const;
  /// Whether there is a function and its owner still exists.
  explicit operator bool() const { return body_ && body_->life.on(); }
  /// The owner, or null when there is none or it no longer exists.
  Object* owner() const { return *this ? body_->owner : nullptr; }

 protected:
  struct Body {
    explicit Body(const Object* owner);
    virtual ~Body();
    /// Whether both callbacks have the same owner and the same member function. Call this only for callbacks
    /// of the same type whose owners exist.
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

/// The callback type of the whole game, for events, gates, timers, tweens, touches and replies. It is made
/// from an owner and a member function, `{this, &FooterBonus::collect}`, or from an owner and a lambda. After
/// the owner has been destroyed, a call does nothing.
///
/// The function may take fewer arguments than the callback passes. For an object it may take a derived class:
/// `void onCollect(StoreButton* button)` works for a callback that passes a `DisplayObject*`.
///
/// Callbacks can be compared. Two are equal when they have the same owner and the same member function. A
/// lambda equals only its copies.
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
      invoke(AnyCallback(*this), args...);  // a copy, because the call may replace or destroy this callback
  }
  /// Calls a callback that was kept as an `AnyCallback`. An `AnyCallback` does not know the types of its
  /// arguments, so they cannot be checked here. The callback must have been made as a `Callback<Args...>`
  /// with exactly these types.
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
