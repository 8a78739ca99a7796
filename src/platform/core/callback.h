#pragma once

#include <memory>
#include <tuple>
#include <type_traits>
#include <typeinfo>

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
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <std::derived_from<Object> Owner, class Function>
  Callback(Owner* owner, Function function)
      : body_(std::make_shared<Bound<Owner, Function>>(owner, std::move(function))) {}

  /// Whether there is somebody to call.
  explicit operator bool() const { return body_ && body_->life.on(); }

  void operator()(Args... args) const {
    if (!*this) return;
    auto kept = body_;  // the call may replace or drop this very callback
    kept->call(args...);
  }

  bool operator==(const Callback& other) const {
    return body_ == other.body_ || (body_ && other.body_ && body_->same(*other.body_));
  }

  /// The object for which it runs; null when it has none or that is gone.
  Object* owner() const { return *this ? body_->owner : nullptr; }

 private:
  struct Body {
    Body(Object* owner, Life life) : owner(owner), life(std::move(life)) {}
    virtual ~Body() = default;
    virtual void call(std::remove_reference_t<Args>&... args) const = 0;
    virtual bool same(const Body& other) const = 0;
    Object* owner;
    Life life;
  };

  template <class Owner, class Function>
  struct Bound final : Body {
    static constexpr bool isMember = std::is_member_function_pointer_v<Function>;
    using Target = std::conditional_t<isMember, detail::Member<Owner, Function>, Function>;
    static constexpr int taken = detail::Prefix<Target&, std::tuple<>, Args...>::count;
    static_assert(taken >= 0, "the function cannot take what this callback passes");

    Bound(Owner* owner, Function function)
        : Body(const_cast<std::remove_const_t<Owner>*>(owner), owner->life()),
          target(make(owner, std::move(function))) {}

    void call(std::remove_reference_t<Args>&... args) const override {
      [&]<std::size_t... I>(std::index_sequence<I...>) {
        [[maybe_unused]] auto all = std::tuple<std::remove_reference_t<Args>&...>(args...);
        target(detail::Passed<std::tuple_element_t<I, std::tuple<Args...>>>::pass(std::get<I>(all))...);
      }
      (std::make_index_sequence<taken>{});
    }

    bool same(const Body& other) const override {
      if constexpr (isMember) {
        auto* twin = dynamic_cast<const Bound*>(&other);
        return twin && this->life.on() && twin->life.on() && target == twin->target;
      } else {
        return this == &other;
      }
    }

    static Target make(Owner* owner, Function function) {
      if constexpr (isMember) {
        return {owner, function};
      } else {
        return function;
      }
    }

    mutable Target target;
  };

  std::shared_ptr<const Body> body_;
};

}  // namespace platform
