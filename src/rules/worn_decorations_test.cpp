#include "rules/worn_decorations.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/tables/test_tables.h"

namespace {

struct WornDecorations : TablesTest {};

TEST_F(WornDecorations, ASkinShowsItsCharacterAndTheDefaultOneTheOwn) {
  tables.put("decoration_setting", "id | characterSkinID", {"6 | 2", "16 | 0"});
  constexpr int32_t own = 3, place = util::DecoTypeToIndex(Define::DECO_TYPE::CHARACTER_SKIN);
  global().ownRecords().EquipInfo.character.iteminfo_char_ID = own;
  for (const auto& [skin, shown] : {std::pair{0, own}, {6, 2}, {16, own}}) {
    global().ownRecords().EquipInfo.decoEquipInfo.ids[place] = skin;
    EXPECT_EQ(ownShownCharacter(), shown) << skin;
  }
}

}  // namespace
