/*
 * Checks flag, grade and ranker frame on panels of a running match, through the objects that are
 * shown. Some cases also take a picture.
 */
#include "match/hud/hud_identity.h"

#include "core/game_state.h"
#include "match/core/story_match.h"
#include "match/hud/test_hud.h"
#include "widgets/texture.h"

namespace {

using testing::ElementsAre;

TEST_F(Panels, ShowTheFlagUntilThePlayerLeaves) {
  begin("room seats=2");
  const auto flag = [&] {
    return hud(2).object().find("main/national_flag/flag")->get<widget::Texture>()->path();
  };
  // The code 310 must lead to the flag whose path holds "us", and 450 below to the one with "kr".
  player(2).SetCountryCode(310);
  EXPECT_TRUE(has(2, "main/national_flag"));
  EXPECT_THAT(flag(), testing::HasSubstr("us"));
  gameState<StoryMatch>().isPlaying = true;  // the players in a stage of the story have no country
  player(2).SetCountryCode(450);
  // The player's code is 0 here, and still a flag is shown.
  EXPECT_TRUE(player(2).CountryCode() == 0 && has(2, "main/national_flag"));
  EXPECT_THAT(flag(), testing::HasSubstr("kr"));
  play("EXIT_PLAY userId=2");
  // The mark of leaving takes over and the flag goes.
  EXPECT_TRUE(has(2, "exit_player") && !has(2, "main/national_flag"));
  EXPECT_FALSE(shown("SkillInfo")) << "it would lie on the mark";
  picture("has_left");
}

TEST_F(Panels, FrameAndMarkACharacterByItsGrade) {
  begin(
      "room seats=4\nseat 1 character.grade=6\nseat 2 character.grade=7\nseat 3 character.grade=8\n"
      "seat 4 character.grade=10 character.transcendId=1");
  std::vector<std::string> frames;
  // Read in the order of the seats, so the expected names stand for the grades 6, 7, 8 and 10.
  for (const int64_t id : {1, 2, 3, 4})
    frames.push_back(hud(id).object().find("main/box_grade")->get<widget::Sprite>()->name());
  EXPECT_THAT(frames, ElementsAre("bg_char", "bg_char_6star", "bg_char_6star_gold", "bg_char_6star_diamond"));
  // Grade 10 has the index 11 and so the twelfth icon, here with its transcended part.
  EXPECT_TRUE(has(4, "main/iocn_grade/icon_grade_12/icon_grade_trsd"));
  hud(2).identity().ShowRankerHonours(1, 0);
  hud(3).identity().ShowRankerHonours(5, 0);
  pass(0.5);
  picture("grades_and_honours");

  hud(4).identity().ChangeHUDPortrait(5, 1);
  // Grade 1 leads to the third icon. Its plain part is on again, although the player's own
  // character is transcended.
  EXPECT_TRUE(has(4, "main/iocn_grade/icon_grade_3/icon_grade_1"));
  EXPECT_FALSE(has(4, "main/iocn_grade/icon_grade_12"));
}

TEST_F(Panels, FrameARankerByRankOrElseByGrade) {
  begin();
  const auto frameFor = [&](int32_t rank, int32_t grade) {
    // Called repeatedly on one panel, so each call must also put out the frame of the one before.
    hud(1).identity().ShowRankerHonours(rank, grade);
    for (const int number : {1, 2, 3, 4})
      if (has(1, "main/Ranker_frame/ranker_" + std::to_string(number))) return number;
    return 0;
  };
  EXPECT_EQ(frameFor(5, 0), 2);
  // At rank 500 the grade decides: 2 earns the third frame and 9 none.
  EXPECT_EQ(frameFor(500, 2), 3);
  EXPECT_EQ(frameFor(500, 9), 0);
}

}  // namespace
