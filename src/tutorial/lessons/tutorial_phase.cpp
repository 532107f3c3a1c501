/*
 * Turns a lesson's JSON into phases. readPhases parses the text once as JSON and scans it once
 * more in linesOf for the line on which each phase begins, then joins both by position. Arguments
 * are all kept as text and become numbers only when number() or decimal() is asked. A phase or
 * trigger type that is not known rejects the whole list.
 */
#include "tutorial/lessons/tutorial_phase.h"

#include <boost/json/serialize.hpp>

#include "data/records/received_json.h"
#include "engine/expect_number.h"

namespace {

using boost::json::object;

PhaseArguments texts(const object& from, std::string_view key) {
  PhaseArguments all;
  const auto* list = from.if_contains(key);
  if (list == nullptr) return all;
  // Values that are not strings are kept as their JSON text, so ["a", 2] becomes "a" and "2". A
  // missing key gives an empty list.
  for (const auto& value : list->as_array())
    all.push_back(value.is_string() ? std::string(value.get_string()) : boost::json::serialize(value));
  return all;
}

template <class Type>
Type typeOf(const object& from) {
  const std::string_view name = from.at("type").as_string();
  const auto value = constantsOf(Type{}).value(name);
  if (!value) throw std::runtime_error("there is no \"" + std::string(name) + '"');
  return static_cast<Type>(*value);
}

// On which line each object of the outermost list begins.
std::vector<int32_t> linesOf(std::string_view json) {
  std::vector<int32_t> lines;
  int32_t line = 1, depth = 0;
  bool inText = false;
  for (size_t i = 0; i < json.size(); ++i) {
    const char c = json[i];
    if (c == '\n') ++line;
    // Steps over the escaped character, so that \" inside a text does not count as its end.
    if (inText && c == '\\') ++i;
    if (c == '"') inText = !inText;
    if (inText) continue;
    if (c == '{') {
      // Square brackets leave the depth alone, so a phase opens at depth 0 and its end triggers at
      // depth 1; only the former are noted.
      if (depth == 0) lines.push_back(line);
      ++depth;
    }
    if (c == '}') --depth;
  }
  return lines;
}

}  // namespace

int64_t PhaseArguments::number(size_t index) const { return engine::expectNumber<int64_t>(text(index)); }
double PhaseArguments::decimal(size_t index) const { return engine::expectNumber<double>(text(index)); }

bool TutorialPhase::endsBy(int32_t trigger) const {
  return std::ranges::any_of(_endTriggerList, [=](const auto& one) { return one.type == trigger; });
}

std::vector<TutorialPhase> readPhases(std::string_view json) {
  // Cuts the text at the first NUL; where there is none, find gives npos and the whole text stays.
  json = json.substr(0, json.find('\0'));
  const boost::json::value root = data::readJson(json, data::largeJson);
  const std::vector<int32_t> lines = linesOf(json);
  std::vector<TutorialPhase> phases;
  for (const auto& node : root.as_array()) {
    const object& from = node.as_object();
    TutorialPhase& phase = phases.emplace_back();
    phase.index = static_cast<int32_t>(phases.size()) - 1;
    // Both lists are in file order, so the phase with index 1 takes the second noted line.
    phase.lineCount = lines.at(phase.index);
    phase.type = typeOf<TUTORIAL_PHASE_TYPE::Type>(from);
    phase._argList = texts(from, "args");
    phase._argListEx = texts(from, "argsEx");
    if (const auto* triggers = from.if_contains("endTriggers"))
      for (const auto& trigger : triggers->as_array())
        phase._endTriggerList.push_back({typeOf<TUTORIAL_PHASE_END_TRIGGER_TYPE::Type>(trigger.as_object()),
                                         texts(trigger.as_object(), "args"),
                                         texts(trigger.as_object(), "argsEx")});
  }
  return phases;
}
