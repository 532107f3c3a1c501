// Which numbers of a skill card's scripts its description shows.
#pragma once

#include <functional>
#include <optional>

#include "data/records/skill_script.h"
#include "data/settings/settings_asset.h"

struct StringSo : engine::Component {
  struct FindInfo {
    std::string StartsWithName;  // the name of the script
    int ArgIndex = 0;
    bool IsNotDuplicateIndex = true;  // each place with this name takes another script
    void fields(engine::FieldVisitor& f);
  };
  struct Scripter {
    int SkillType = 0;
    std::vector<FindInfo> FindInfos;
    void fields(engine::FieldVisitor& f);
  };
  std::string ScripterStrKeyFormat = "{0}_ingame";
  std::vector<Scripter> Scripters;

  // The card's text with its numbers, each changed by `calculate`; none when there are none to show.
  std::optional<std::string> GetDescByReinforceGeneral(
      int32_t skillType, const std::vector<SKILL_SCRIPT>& scripts, std::string_view descStrID,
      const std::function<int32_t(int32_t)>& calculate) const;
  std::optional<std::string> GetDescByReinforce(int32_t skillType, const std::vector<SKILL_SCRIPT>& scripts,
                                                std::string_view descStrID, int32_t reinforceLevel) const;

  void fields(engine::FieldVisitor& f) override;
};
