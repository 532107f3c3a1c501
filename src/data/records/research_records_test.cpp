#include "data/records/research_records.h"

#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/rows_collection.h"

namespace {

TEST(ResearchNotes, AreFoundByTheItemThatTheySuit) {
  constexpr int32_t skillCard = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                    goods = Define::ITEM_TYPE::ITEM_TYPE_GOODS;
  const auto note = [](int32_t type, int32_t ability, int32_t value) {
    RESEARCH_NOTE row;
    row.m_apply_type = type;
    row.m_apply_ids = std::vector<int32_t>{4, 5};
    row.m_abilityType = ability;
    row.m_abilityValue = value;
    return row;
  };
  const std::array<RESEARCH_NOTE, 4> rows = {note(skillCard, 1, 5), note(goods, 2, 5), note(goods, 3, 1),
                                             note(goods, 2, 7)};
  USER_NOTE_INFO notes;
  notes.listChapterData = {{10, 0}, {10, 1}, {-1, -1}, {10, 2}, {10, 3}};
  notes.GenerateAbilityList(
      [&](int32_t chapter, int32_t idx) { return chapter == 10 ? &rows[idx] : nullptr; });

  EXPECT_EQ(notes.GetAbilityNote(skillCard, 5, 99), &rows[0]);
  EXPECT_EQ(notes.GetAbilityNote(goods, 5, 99), nullptr);
  EXPECT_EQ(notes.GetAbilityNote(goods, 5, 3), &rows[2]);
  EXPECT_EQ(notes.GetAbilityNoteList(goods, 5, -1).size(), 3u);
  EXPECT_EQ(notes.GetAbilityNoteValue(goods, 4, 2), 12);
  EXPECT_EQ(notes.GetAbilityNoteValue(goods, 6, 2), 0);
}

}  // namespace
