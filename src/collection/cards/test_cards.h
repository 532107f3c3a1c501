// The test player at the screen of the skill cards.
#pragma once

#include "collection/cards/gui_skill.h"
#include "core/saved.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"

struct PlayingCardScreen : Playing {
  // The guides count as read, so that none opens over the screen.
  void openCards() {
    for (const char* guide :
         {"SkillEquip", "SkillMix", "SkillEnchant", "SkillTranscend", "SkillEdition", "skillImprint"})
      Saved<std::string>(guide).set(guide);
    go(SCENE_SKILL);
  }
  GUIskill& screen() { return *world().findComponent<GUIskill>(); }

  void search(std::string_view word) {
    tap("btn_Search");
    type("search/input", word);
  }
  // The row of that place in the list, in the view that is shown.
  engine::Ref<engine::Object> row(int index) {
    for (const auto& grid : the("Anchor/pivot_right").allInChildren<UIGridReuse>())
      if (const auto found = grid->GetRowObjectByIndex(index)) return found;
    return {};
  }
  int32_t idAt(size_t index) { return screen()._lstSkillCard().at(index)->iteminfo_skill_ID(); }

  std::vector<USER_ITEM_SKILL>& serversCards() { return player().state<servers::Belongings>().skillCards; }
};
