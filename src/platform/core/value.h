#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "platform/core/callback.h"
#include "platform/core/geometry.h"

namespace platform {

struct Touch;

/// A point in time, in milliseconds since 1970, UTC.
struct Date {
  double time = 0;
  bool operator==(const Date&) const = default;
};

/// A callback of a button or an animation. It gets the button or the animated object, and the touch, or null
/// if there was none. Functions may take fewer arguments.
using Handler = Callback<Object*, const Touch*>;

/// A value of any type: an entry of a property list, a value from a message, a setting.
class Value {
 public:
  using List = std::vector<Value>;
  using Member = std::pair<std::string, Value>;
  using Record = std::vector<Member>;  // a record: members with names, in order

  // The constructors are not inline, because property lists use them in thousands of places, and the program
  // would become large.
  Value() noexcept;
  Value(const Value& other);
  Value(Value&& other) noexcept;
  Value& operator=(const Value& other);
  Value& operator=(Value&& other) noexcept;
  ~Value();

  Value(std::nullptr_t) : Value() {}
  template <std::same_as<bool> B>
  Value(B b) : Value(Truth{b}) {}
  template <class N>
  requires(std::is_arithmetic_v<N> && !std::same_as<N, bool>) Value(N n)
      : Value(Number{static_cast<double>(n)}) {}
  Value(std::string text);
  Value(std::string_view text);
  Value(const char* text);
  Value(Date date);
  Value(Rectangle r);
  Value(List list);
  Value(Record record);
  template <std::derived_from<Object> T>
  Value(Ref<T> object) : Value(Held{std::move(object)}) {}
  /// Refers to an object without keeping it alive. Meant for property lists: they are applied at once, while
  /// the object still exists.
  template <std::derived_from<Object> T>
  Value(T* object) : Value(Named{object}) {}
  Value(Handler handler);
  template <std::derived_from<Object> Owner, class Function>
  Value(Owner* owner, Function function) : Value(Handler(owner, static_cast<Function&&>(function))) {}

  bool isNull() const { return std::holds_alternative<std::monostate>(data_); }
  bool isNumber() const { return as<std::int32_t>() || as<double>(); }
  template <class T>
  const T* as() const {
    return std::get_if<T>(&data_);
  }
  const std::string* text() const { return as<std::string>(); }
  const List* list() const;
  List* list();
  const Record* record() const;
  Record* record();
  /// A member of a record. Null when there is none.
  const Value& operator[](std::string_view name) const;
  template <class T = Object>
  Ref<T> object() const {
    auto* found = as<Ref<Object>>();
    return found ? std::dynamic_pointer_cast<T>(*found) : nullptr;
  }
  Handler handler() const;

  // Conversions never throw. `toNumber` gives 0 for null, and NaN for an object or a text that is no number.
  // `toInt` gives 0 instead of NaN.
  double toNumber() const;
  std::int32_t toInt() const;  ///< the value as a whole number, cut toward zero; only the lower 32 bits count
  bool toBoolean() const;      ///< the value as a Boolean: false for null, 0, NaN and the empty text
  std::string toText() const;  ///< the value as a text; numbers in the shortest form that reads back the same

  bool operator==(const Value& other) const;

 private:
  // The public template constructors are compiled into thousands of places. To keep the program small, they
  // only wrap their argument in a `Truth` or a similar type, and a private constructor does the rest.
  struct Truth {
    bool value;
  };
  struct Number {
    double value;
  };
  struct Held {
    Ref<Object> object;
  };
  struct Named {
    const Object* object;
  };
  explicit Value(Truth truth) noexcept;
  explicit Value(Number number) noexcept;
  explicit Value(Held&& held) noexcept;
  explicit Value(Named named) noexcept;

  std::variant<std::monostate, bool, std::int32_t, double, std::string, Date, Rectangle,
               std::shared_ptr<List>, std::shared_ptr<Record>, Ref<Object>, Handler>
      data_;
};

/// A number as a text, in the shortest form that gives the same number again: 5, 1.5, 1e+21, NaN.
std::string numberToText(double number);
/// The number in a text, without blanks around it. "" gives 0, "0x10" gives 16, and a text that is no number
/// gives NaN.
double textToNumber(std::string_view text);

/// A property to set on an object, with its value, such as `{X, 244}`.
struct Property {
  Key key;
  Value value;
};

/// A property list: `{{X, 244}, {RELEASE, {this, &FooterBonus::onCollect}}}`. The properties are set in the
/// order written.
class Props : public std::vector<Property> {
 public:
  // The constructors are not inline, because property lists are used in thousands of places, and the program
  // would become large.
  Props() noexcept;
  Props(std::initializer_list<Property> entries);
  Props(const Props& other);
  Props(Props&& other) noexcept;
  Props& operator=(const Props& other);
  Props& operator=(Props&& other) noexcept;
  ~Props();
};

/// Sets the properties in the list `props` on the object.
void apply(Object& object, const Props& props);
/// Sets all properties on an object whose class is derived from `Object`. Without this overload, the compiler
/// would choose `std::apply` and report an error.
template <std::derived_from<Object> T, class P>
requires std::same_as<std::remove_cvref_t<P>, Props>
void apply(T& object, P&& props) { apply(static_cast<Object&>(object), static_cast<const Props&>(props)); }

}  // namespace platform
