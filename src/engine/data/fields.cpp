/*
 * Lets a message describe its fields once for reading, writing and printing: a call uses the input
 * if there is one, else the output, else it prints. Single values are printed by `print`, lists by
 * `begin` and `end`; outside a secret list, these call `separate` before the value and `close`
 * after it. `lists_` and `hidden_` carry the nesting from call to call, so each `begin` needs its
 * `end`. `secret_` holds only until the next printed field uses it up.
 */
#include "engine/data/fields.h"

#include <cmath>
#include <utility>

#include "engine/data/dto.h"
#include "qorbin/log/utils.h"

namespace engine {

namespace {

// A value for which `toBoolean` is false prints as "null", whatever its type. List items are each
// followed by a comma, so 1 and 2 give "[1,2,]".
std::string printed(const Value& value) {
  if (!value.toBoolean()) return "null";
  if (auto* list = value.list()) {
    std::string text = "[";
    for (const auto& item : *list) text += printed(item) + ",";
    return text + "]";
  }
  if (auto dto = value.object<Dto>()) return dto->toString();
  return value.toText();
}

// The fraction is cut off towards zero first, so a time of 1500.7 counts as 1500.
std::string millisecondsOf(const Date& date) { return numberToText(std::trunc(date.time)); }

/// Zero and values that are no number mean "no date".
std::optional<Date> dateOf(const Value& value) {
  double time = value.toNumber();
  if (time == 0 || !std::isfinite(time)) return {};
  return Date{time};
}

}  // namespace

Fields::Fields(std::vector<FieldText>& listed) : listed_(&listed) {
  // `printed_` points to the text of the current field. Before the first field, use an empty text: null would
  // mean that the message is not being printed.
  static std::string beforeTheFirst;
  printed_ = &beforeTheFirst;
}

void Fields::int32(const char* name, std::int32_t& value) {
  if (input_) {
    value = input_->readInt();
  } else if (output_) {
    output_->writeInt(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::uint32(const char* name, std::uint32_t& value) {
  if (input_) {
    value = input_->readUnsignedInt();
  } else if (output_) {
    output_->writeUnsignedInt(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::byte(const char* name, std::uint8_t& value) {
  if (input_) {
    value = input_->readByte();
  } else if (output_) {
    output_->writeByte(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::boolean(const char* name, bool& value) {
  if (input_) {
    value = input_->readBoolean();
  } else if (output_) {
    output_->writeBoolean(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::float32(const char* name, double& value) {
  if (input_) {
    value = input_->readFloat();
  } else if (output_) {
    // Narrowing to float loses digits: 0.1 becomes about 0.100000001.
    output_->writeFloat(static_cast<float>(value));
  } else {
    print(name, printed(value));
  }
}

void Fields::float64(const char* name, double& value) {
  if (input_) {
    value = input_->readDouble();
  } else if (output_) {
    output_->writeDouble(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::text(const char* name, std::string& value) {
  if (input_) {
    value = input_->readText();
  } else if (output_) {
    output_->writeText(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::text(const char* name, std::optional<std::string>& value) {
  if (input_) {
    // The flag tells a null text from an empty one, which would otherwise both arrive as "".
    bool null = false;
    value = input_->readText(&null);
    if (null) value.reset();
  } else if (output_) {
    if (value) {
      output_->writeText(*value);
    } else {
      output_->writeNull();
    }
  } else {
    print(name, printed(value ? Value(*value) : Value()));
  }
}

void Fields::value(const char* name, Value& value) {
  if (input_) {
    value = input_->readObject();
  } else if (output_) {
    output_->writeObject(value);
  } else {
    print(name, printed(value));
  }
}

void Fields::argument(const Value& value) {
  if (input_) throw Error("an argument cannot be read");
  // `toText` is used directly here, so a false value does not turn into "null" as in `printed`.
  // Below this line only writing is left, and `output_` is set.
  if (printed_) return print("", value.toText());
  if (auto* whole = value.as<std::int32_t>()) return output_->writeInt(*whole);
  if (auto* flag = value.as<bool>()) return output_->writeBoolean(*flag);
  if (auto* date = value.as<Date>()) return output_->writeText(millisecondsOf(*date));
  if (auto* list = value.list()) {
    // The count goes out without a type, whereas `writeObject` sends each item together with its
    // type.
    output_->writeInt(static_cast<std::int32_t>(list->size()));
    for (const auto& item : *list) output_->writeObject(item);
  } else {
    output_->writeObject(value);
  }
}

void Fields::date(const char* name, std::optional<Date>& value) {
  if (input_) {
    value = dateOf(input_->readObject());
  } else if (output_) {
    if (value) {
      output_->writeText(millisecondsOf(*value));
    } else {
      output_->writeNull();
    }
  } else {
    print(name, printed(value ? Value(millisecondsOf(*value)) : Value()));
  }
}

void Fields::values(const char* name, std::vector<Value>& list) {
  each(name, list, [this](Value& item) { value("", item); });
}

void Fields::texts(const char* name, std::vector<std::string>& list) {
  each(name, list, [this](std::string& item) { text("", item); });
}

void Fields::int32s(const char* name, std::vector<std::int32_t>& list) {
  each(name, list, [this](std::int32_t& item) { int32("", item); });
}

void Fields::booleans(const char* name, std::vector<bool>& list) {
  std::size_t count = begin(name, list.size());
  // `each` cannot serve here: a `std::vector<bool>` packs its items and has no `bool&` to hand
  // out. So the list gets its full size first, and each item is copied out and back.
  if (reading()) list.assign(count, false);
  for (std::size_t i = 0; i < count; ++i) {
    bool item = list[i];
    boolean("", item);
    list[i] = item;
  }
  end();
}

std::size_t Fields::begin(const char* name, std::size_t size) {
  if (input_) return input_->checkedCount(input_->readInt());
  if (output_) {
    output_->writeInt(static_cast<std::int32_t>(size));
  } else if (hidden_) {
    ++hidden_;
  } else {
    separate(name);
    // `separate` has to run before this, because it stores `secret_` in the new entry. A secret
    // list prints a single "*" and sets `hidden_` to 1; lists inside it only raise the count.
    bool secret = std::exchange(secret_, false);
    *printed_ += secret ? "*" : "[";
    ++(secret ? hidden_ : lists_);
  }
  return size;
}

void Fields::end() {
  if (!printed_) return;
  if (hidden_) {
    if (--hidden_ == 0) close();
    return;
  }
  *printed_ += "]";
  // The count drops before `close`, so a comma follows only if an outer list is still open: a list
  // within a list prints as "[[1,],]".
  --lists_;
  close();
}

void Fields::logBrokenList(const std::exception& error, std::size_t count, std::size_t index) {
  // `index` is the item that failed, counted from 0: if the third of 5 items is damaged, this logs
  // "z:5 j:2".
  Utils::log(std::string(error.what()) + "\nbytesAvailable:" + std::to_string(input_->bytesAvailable()) +
             "\nz:" + std::to_string(count) + " j:" + std::to_string(index));
  // When a list inside another one is damaged, reading both fails with the same error. `logErrorUnique`
  // reports it only once.
  Utils::logErrorUnique(error, false);
}

void Fields::print(const char* name, const std::string& value) {
  if (!hidden_) separate(name);
  // Cleared even inside a secret list, where nothing is printed, so that the mark cannot pass to a
  // later field.
  bool secret = std::exchange(secret_, false);
  if (hidden_) return;
  *printed_ += secret ? "*" : value;
  close();
}

// Prints what stands before a field's value, such as a comma or the field's name.
void Fields::separate(const char* name) {
  if (listed_) {
    // Only a field outside all lists gets an entry; list items go on filling the current text.
    // Adding an entry may move the older ones in memory, so `printed_` is set anew each time.
    if (!lists_) printed_ = &listed_->emplace_back(FieldText{name, "", secret_}).text;
    return;
  }
  // Outside lists the comma comes before a field, inside them after it, from `close`. With names,
  // two fields give "a=5,b=7".
  if (!lists_ && !first_) *printed_ += ",";
  if (names_ && *name) *printed_ += std::string(name) + "=";
  first_ = false;
}
void Fields::close() {
  if (lists_) *printed_ += ",";
}

void Fields::printObject(const char* name, Externalizable* object) {
  auto* dto = dynamic_cast<Dto*>(object);
  print(name, dto ? dto->toString() : object ? std::string(classOf(*object)) : "null");
}

}  // namespace engine
