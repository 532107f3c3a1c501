/*
 * Builds one portrait for each of the four seats in a running match and compares their
 * backgrounds, textures and bubbles.
 */
#include "match/character_pic.h"

#include "match/script/test_script.h"
#include "widgets/make.h"

namespace {

struct CharacterPicTest : ScriptedMatch {};

TEST_F(CharacterPicTest, EachHasAColourOfItsOwnAndOnlyTheOwnPlayersABubble) {
  begin("room seats=4 views=1");
  engine::Object& root = *shown("AnchorTop");
  std::set<std::string> colors;
  for (int64_t id = 1; id <= 4; ++id) {
    engine::Object& made = *widget::addTemplate(root, "Prefab/ITEM_CHARACTER_PIC");
    made.setLayer(root.layer(), true);
    // Sets them side by side for the picture, from -225 for the first to 225 for the fourth.
    made.setPosition({id * 150.f - 375, -300, 0});
    widget::addDepth(made, 500);
    ASSERT_TRUE(util::UpdateCharacterPic(made, main(), id));
    colors.insert(made.find("bg_character")->get<widget::Sprite>()->name());
    EXPECT_TRUE(made.find("img_portrait")->get<widget::Texture>()->texture());
    EXPECT_EQ(made.find("img_bubble")->active(), main().IsLocalPlayer(id));
  }
  // The set drops equal names, so 4 means that no two share a colour.
  EXPECT_EQ(colors.size(), 4u);
  pass(0.1);
  picture("character_pics");
}

}  // namespace
