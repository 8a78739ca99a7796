#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "qorbin/collections/hashtable.h"
#include "qorbin/log/print.h"

namespace qorbin {

/// A data field of a class.
class Variable {
 public:
  /// Marks a secret field, whose value the log must not show.
  static constexpr const char* FIELD_IGNORE = "FieldIgnore";

  explicit Variable(std::string name) : name(std::move(name)) {}
  void addMetaName(std::string annotation);
  std::string toString() const;

  std::string name;
  bool ignore = false;

 private:
  std::vector<std::string> annotations_;
};

struct Parameter {
  int index = 0;
  std::string type;
  bool optional = false;
};

struct Method {
  bool containsAnnotation(std::string_view annotation) const;
  std::string toString() const;  ///< "[A, B]open() : void"

  std::string name;
  std::string returnType;
  std::vector<Parameter> parameters;
  std::vector<std::string> annotations;
};

/// The annotations, methods and constants of a class, without those that it inherits.
struct ClassDescription {
  std::vector<std::string> annotations;
  std::vector<Method> methods;
  UnsortedHashtable<std::string, Value> constants;
};

/// Tells the class, the fields and the methods of an object. A class and its fields are found automatically.
/// Methods, constants and annotations are not, so a class must name them with `describe`.
class ReflectionUtils {
 public:
  ReflectionUtils() = delete;

  static void describe(std::type_index type, ClassDescription description);

  /// Null for no object.
  static const std::type_info* getClass(const Object* object);
  /// The object's class without its namespace, or "null" for no object.
  static std::string getClassName(const Object* object);
  /// The object's fields, in the order in which they are sent. Those that the log must not show are marked
  /// with `ignore`.
  static const std::vector<Variable>& getVariables(MorveskObject& object);

  static UnsortedHashtable<std::string, Value> getStaticConsts(std::type_index type);
  static std::vector<Method> getDeclaredMethods(const Object& object);
  static std::vector<std::string> getAnnotations(const Object& object);
  static bool hasAnnotation(const Object& object, std::string_view annotation);
};

/// Makes a text of an object's fields, even if its class has a `toString` of its own.
class ToString {
 public:
  ToString() = delete;

  /// the object's class and fields: "Chest[coins=3,open=true]"
  static std::string toString(MorveskObject& object);
  static std::string simpleNames(MorveskObject& object);  ///< "Chest[c=3,o=true]"
  static std::string simple(MorveskObject& object);       ///< "Chest[3,true]"
  static std::string verySimple(MorveskObject& object);   ///< "3,true"
};

}  // namespace qorbin
