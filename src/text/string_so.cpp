#include "text/string_so.h"

#include <set>

#include "engine/log.h"
#include "text/string_manager.h"

namespace {

const engine::ComponentClass<StringSo> registered{"StringSo"};

std::vector<std::string> valuesOf(const StringSo::Scripter& scripter,
                                  const std::vector<SKILL_SCRIPT>& scripts,
                                  const std::function<int32_t(int32_t)>& calculate) {
  std::vector<std::string> values;
  std::set<const SKILL_SCRIPT*> used;
  for (const StringSo::FindInfo& place : scripter.FindInfos) {
    const auto script = std::ranges::find_if(scripts, [&](const SKILL_SCRIPT& candidate) {
      return candidate.name == place.StartsWithName && place.ArgIndex >= 0 &&
             place.ArgIndex < std::ssize(candidate.args) &&
             !(place.IsNotDuplicateIndex && used.contains(&candidate));
    });
    if (script == scripts.end()) continue;
    if (place.IsNotDuplicateIndex) used.insert(&*script);
    if (const auto number = data::integer(script->args[place.ArgIndex]))
      values.push_back(std::to_string(calculate(static_cast<int32_t>(*number))));
  }
  return values;
}

}  // namespace

std::optional<std::string> StringSo::GetDescByReinforceGeneral(
    int32_t skillType, const std::vector<SKILL_SCRIPT>& scripts, std::string_view descStrID,
    const std::function<int32_t(int32_t)>& calculate) const {
  const auto scripter = std::ranges::find(Scripters, skillType, &Scripter::SkillType);
  if (scripter == Scripters.end()) return {};
  const auto values = valuesOf(*scripter, scripts, calculate);
  if (values.empty()) return {};
  const std::string format = strings().GetString(text::format(ScripterStrKeyFormat, descStrID));
  auto filled = text::fill(format, std::vector<text::Value>(values.begin(), values.end()));
  if (!filled)
    engine::logError("format: " + format + " has no place for " + std::to_string(values.size()) + " values");
  return filled;
}

std::optional<std::string> StringSo::GetDescByReinforce(int32_t skillType,
                                                        const std::vector<SKILL_SCRIPT>& scripts,
                                                        std::string_view descStrID,
                                                        int32_t reinforceLevel) const {
  return GetDescByReinforceGeneral(skillType, scripts, descStrID,
                                   [&](int32_t value) { return value * reinforceLevel; });
}

void StringSo::FindInfo::fields(engine::FieldVisitor& f) {
  f("StartsWithName", StartsWithName);
  f("ArgIndex", ArgIndex);
  f("IsNotDuplicateIndex", IsNotDuplicateIndex);
}

void StringSo::Scripter::fields(engine::FieldVisitor& f) {
  f("SkillType", SkillType);
  f("FindInfos", FindInfos);
}

void StringSo::fields(engine::FieldVisitor& f) {
  f("ScripterStrKeyFormat", ScripterStrKeyFormat);
  f("Scripters", Scripters);
}
