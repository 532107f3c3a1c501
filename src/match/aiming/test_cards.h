// For tests that play cards by script.
#pragma once

#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

struct ScriptedCards : ScriptedMatch {
  SkillCardHud& hand() const { return *SkillCardHud::of(main()); }
  std::vector<int32_t> framed() const {
    std::vector<int32_t> ids;
    for (const auto& one : main()._blocks)
      if (stage().GetRegionLine(one->Id())->active()) ids.push_back(one->Id());
    return ids;
  }
  int32_t darkBlocks() const {
    return main().GetBlockCount([](const BoardBlock& one) { return one.IsDark; });
  }
  std::string textOf(std::string_view name, std::string_view path = "") const {
    const auto label = shown(name, path);
    return label ? label->get<widget::Label>()->text() : "(not shown)";
  }
  // The requests, without those that only tell the others what the player is doing.
  std::vector<std::string> decisions() {
    std::vector<std::string> lines = requests();
    std::erase_if(lines, [](const std::string& line) { return line.find("SHARED_STATUS") != line.npos; });
    return lines;
  }
};
