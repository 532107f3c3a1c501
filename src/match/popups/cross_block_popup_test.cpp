#include "match/popups/cross_block_popup.h"

#include "engine/assets.h"
#include "match/popups/test_popups.h"

namespace {

using TYPE = INGAME_POPUP_TYPE;

struct CrossBlock : ScriptedPopups {};

TEST_F(CrossBlock, TellsWhatEveryCrossingBrings) {
  beginIn(ranked);
  engine::assets::recordMissing(true);
  auto* popup = popups().Show<popup_cross_block>(TYPE::LUCKY_CROSS_BLOCK);
  ASSERT_TRUE(popup);
  using Block = BoardBlock;
  for (const int32_t blockType :
       {Block::BT_GET_ACQUIRING, Block::BT_GET_BLOCK, Block::BT_LOTTO, Block::BT_GO_TAX,
        Block::BT_DONATE_BLOCK, Block::BT_TORNADO, Block::BT_GO_START, Block::BT_GUN_SALUTE,
        Block::BT_PANDORA_BOX, Block::BT_ROBBERY, Block::BT_GO_TAROT, Block::BT_GO_SPECIAL_BLOCK,
        Block::BT_GET_BLOCK_BY_COUNT})
    for (const bool enable : {false, true}) {
      constexpr std::array lines{"main/text_title", "main/text_sub"};
      // A block without texts would leave those of the block before.
      for (const char* line : lines) popup->object().find(line)->get<widget::Label>()->setText("");
      popup->Show(blockType, enable);
      for (const char* line : lines)  // no key, and nothing left to fill in
        EXPECT_THAT(labelOf("INGAME_POPUP_LUCKY_ROAD", line), testing::MatchesRegex("[A-Z][a-z]*[ '][^_{]*"))
            << blockType;
    }
  pass(0.5);
  EXPECT_THAT(engine::assets::missing(), testing::Not(testing::Contains(testing::HasSubstr("Voice"))));
  picture("crossing");
  pass(4);
  EXPECT_FALSE(shown("INGAME_POPUP_LUCKY_ROAD"));
  EXPECT_EQ(popups().CurPopupType(), TYPE::NONE);
}

}  // namespace
