/*
 * Keeps facts about classes at run time and turns objects into log texts. `describe` stores what
 * cannot be found out from an object, such as constants, methods and annotations; the fields come
 * from the object's own `fieldTexts`. Both are kept in the shared `KnownClasses`, under the
 * object's exact type, so nothing is looked up in base classes.
 */
#include "qorbin/log/reflection.h"

#include <algorithm>
#include <unordered_map>

#include "platform/core/singleton.h"

namespace qorbin {

namespace {

struct KnownClasses : Object {
  static inline Singleton<KnownClasses> ME;

  std::unordered_map<std::type_index, ClassDescription> descriptions;
  std::unordered_map<std::type_index, std::vector<Variable>> variables;
};

// The `[]` adds an empty description for an unknown type, so the queries give empty lists for it
// and do not fail.
const ClassDescription& descriptionOf(std::type_index type) { return KnownClasses::ME->descriptions[type]; }

/// The values of all fields, separated by commas. In front of each value stands its field's name, cut to
/// `letters` letters.
std::string joinedFields(MorveskObject& object, std::size_t letters) {
  std::string text;
  const char* separator = "";
  for (const auto& field : object.fieldTexts()) {
    std::string name = field.name.substr(0, letters);
    // The first field gets the empty separator and leaves "," for the rest. `field.text` is
    // printed as it comes, so masking a secret is up to `fieldTexts`.
    text += std::exchange(separator, ",") + (name.empty() ? "" : name + "=") + field.text;
  }
  return text;
}

std::string classWithFields(MorveskObject& object, std::size_t letters) {
  return std::string(classOf(typeid(object))) + "[" + joinedFields(object, letters) + "]";
}

}  // namespace

void Variable::addMetaName(std::string annotation) {
  // Compared before the next line moves the text away.
  if (annotation == FIELD_IGNORE) ignore = true;
  annotations_.push_back(std::move(annotation));
}

std::string Variable::toString() const { return "Variable[" + name + "," + logText(ignore) + "]"; }

bool Method::containsAnnotation(std::string_view annotation) const {
  return std::ranges::find(annotations, annotation) != annotations.end();
}

std::string Method::toString() const {
  std::string marks;
  // The annotations A and B on a method `run` give "[A, B]run() : void"; without any, the brackets
  // are left out too.
  for (const auto& annotation : annotations) marks += (marks.empty() ? "[" : ", ") + annotation;
  return (marks.empty() ? "" : marks + "]") + name + "() : " + returnType;
}

void ReflectionUtils::describe(std::type_index type, ClassDescription description) {
  KnownClasses::ME->descriptions[type] = std::move(description);
}

const std::type_info* ReflectionUtils::getClass(const Object* object) {
  return object ? &typeid(*object) : nullptr;
}

std::string ReflectionUtils::getClassName(const Object* object) {
  return std::string(object ? classOf(*object) : "null");
}

const std::vector<Variable>& ReflectionUtils::getVariables(MorveskObject& object) {
  auto [entry, fresh] = KnownClasses::ME->variables.try_emplace(typeid(object));
  auto& variables = entry->second;
  // The first object of a class fixes the list for all later ones, so a class must report the same
  // fields for each object. The returned reference stays valid when more classes are added,
  // because `unordered_map` does not move its elements.
  if (!fresh) return variables;
  for (const auto& field : object.fieldTexts()) {
    auto& variable = variables.emplace_back(field.name);
    if (field.secret) variable.addMetaName(Variable::FIELD_IGNORE);
  }
  return variables;
}

UnsortedHashtable<std::string, Value> ReflectionUtils::getStaticConsts(std::type_index type) {
  return descriptionOf(type).constants;
}

std::vector<Method> ReflectionUtils::getDeclaredMethods(const Object& object) {
  return descriptionOf(typeid(object)).methods;
}

std::vector<std::string> ReflectionUtils::getAnnotations(const Object& object) {
  return descriptionOf(typeid(object)).annotations;
}

bool ReflectionUtils::hasAnnotation(const Object& object, std::string_view annotation) {
  return std::ranges::count(descriptionOf(typeid(object)).annotations, annotation) > 0;
}

// For a `Footer` with level 7 and gold 30, the four forms are "Footer[level=7,gold=30]",
// "Footer[l=7,g=30]", "Footer[7,30]" and "7,30".
std::string ToString::toString(MorveskObject& object) { return classWithFields(object, std::string::npos); }
std::string ToString::simpleNames(MorveskObject& object) { return classWithFields(object, 1); }
std::string ToString::simple(MorveskObject& object) { return classWithFields(object, 0); }
std::string ToString::verySimple(MorveskObject& object) { return joinedFields(object, 0); }

}  // namespace qorbin
