#include "data/tables/skill_scripts.h"

#include "data/records/rows_skillcard.h"
#include "data/tables/test_tables.h"

namespace {

using SkillScripts = TablesTest;

TEST_F(SkillScripts, WhatACardDoesChangesWithTime) {
  // A hologram until February; an illusion until then; transformed always, or only as a hologram.
  tables.put("Item_SkillCard_1",
             "id | type | hologramTime | illusionTime | scriptListWhenUseSkill | scriptListWhenHologram | "
             "useRestrictionList | useRestrictionListWhenHologram | listOption",
             {"1 | 1 | 2024-02-01 | -1 | plain(1) | holo(1) | (1,1) | (2,1) | 0",
              "2 | 2 | -1 | 2024-02-01 | plain(1) | holo(1) | (1,1) | (2,1) | 0",
              "3 | 3 | 2024-02-01 | -1 | plain(1) | holo(1) | (1,1) | (2,1) | 0"});
  tables.put("skillcard_transform",
             "id | scriptListHologram | scriptListTransform | useRestrictionListHologram | "
             "useRestrictionListTransform | onlyUseHologramTime | listOption",
             {"1 | changedHolo(1) | changed(1) | (3,1) | (4,1) | 0 | 0",
              "3 | changedHolo(1) | changed(1) | (3,1) | (4,1) | 1 | 0"});
  const int64_t january = data::tableDate("2024-01-15"), february = data::tableDate("2024-02-01");
  const struct {
    int32_t id;
    int64_t time;
    bool isTransformed;
    const char* script;
    int32_t restriction;
  } cases[] = {
      {1, january, false, "holo", 2},       {1, february, false, "plain", 1},
      {1, january, true, "changedHolo", 3}, {1, february, true, "changed", 4},
      {2, january, false, "plain", 1},      {2, february, false, "select", 1},
      {2, january, true, "plain", 1},       {3, january, true, "changedHolo", 3},
      {3, february, true, "plain", 1},
  };
  for (const auto& [id, time, isTransformed, script, restriction] : cases) {
    const ITEM_SKILLCARD& card = *store._itemSkillCardMap.find(id);
    EXPECT_EQ(util::GetSkillScript(card, time, isTransformed).at(0).name, script) << id << ' ' << time;
    EXPECT_EQ(util::GetSkillUseRestriction(card, time, isTransformed).at(0).type, restriction)
        << id << ' ' << time;
  }
}

}  // namespace
