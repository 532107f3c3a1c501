#include "engine/call.h"

#include <charconv>

#include "engine/numbers.h"

namespace engine {

Argument parseArgument(std::string_view text) {
  if (text.empty()) return {};
  if (text.size() >= 2 && text.front() == '\'' && text.back() == '\'')
    return std::string(text.substr(1, text.size() - 2));
  if (const auto whole = exactNumber<int>(text)) return *whole;
  if (const auto number = exactNumber<float>(text)) return *number;
  return std::string(text);
}

std::string writtenArgument(const Argument& argument) {
  if (const int* whole = std::get_if<int>(&argument)) return std::to_string(*whole);
  if (const float* number = std::get_if<float>(&argument)) {
    char text[48];
    std::string written(text, std::to_chars(text, text + sizeof text, *number, std::chars_format::fixed).ptr);
    return written.find('.') == written.npos ? written + ".0" : written;
  }
  if (const auto* text = std::get_if<std::string>(&argument)) return '\'' + *text + '\'';
  return {};
}

void Call::fields(FieldVisitor& f) {
  std::string text = writtenArgument(argument);
  const std::string before = text;
  Ref<Object> object;
  if (const auto* given = std::get_if<Ref<Object>>(&argument)) object = *given;
  f("target", target);
  f("component", component);
  f("method", method);
  f("argument", text);
  f("object", object);
  if (object)
    argument = object;
  else if (text != before)
    argument = parseArgument(text);
}

void Call::operator()(Object& owner) const {
  if (component) {
    component->call(method, argument);
  } else {
    (target ? *target : owner).send(method, argument);
  }
}

}  // namespace engine
