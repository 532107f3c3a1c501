#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "tutorial/lessons/test_lessons.h"

namespace {

using CharacterLessons = Playing;

TEST_F(CharacterLessons, ALessonFeedsACharacterThatNobodyOwns) {
  constexpr int64_t taught = INT64_MAX - 1, firstFeed = INT64_MAX - 10, lastFeed = INT64_MAX - 12;
  go(SCENE_CHARACTER);
  pass(1);
  actInLesson(SCENE_CHARACTER,
              {"CLIENT_CHARACTER_ENCHANT_FEED", "3", "1", "1", "0", "2", "1", "0", "3", "1", "0"});
  EXPECT_TRUE(inventory().GetCharacter(lastFeed, false));
  pass(1);
  picture("lesson_feeds");
  actInLesson(SCENE_CHARACTER, {"CLIENT_CHARACTER_ENCHANT", "23", "2", "500"});
  pass(2);
  picture("lesson_fed");
  EXPECT_FALSE(inventory().GetCharacter(firstFeed, false));
  EXPECT_EQ(inventory().GetCharacter(taught, false)->_exp(), 500);
  SceneActs::tellSkipped("tutorial_character_enchant");
  EXPECT_FALSE(inventory().GetCharacter(taught, false));
}

}  // namespace
