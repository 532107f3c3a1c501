/*
 * Plays through the duelist guide as a player would: a fixture picks the account, taps lead
 * through lobby and popups, and the checks read the screen, the client's state or the messages the
 * test server has heard. Progress is mostly made on the server and reaches the client as messages,
 * so a pass() or a wait stands between a cause and its check. Fixtures that clear startsByItself
 * prepare the server first and call start() themselves. Goals can be met in any order, but rewards
 * are claimed in the guide's order.
 */
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/owned/inventory.h"
#include "missions/duelist/duelist_guide.h"
#include "missions/duelist/guide_missions.h"
#include "net/messages/missions.h"
#include "servers/malls.h"
#include "servers/mission_json.h"
#include "servers/missions.h"
#include "servers/strict.h"
#include "testing/match_end.h"
#include "testing/playing.h"
#include "testing/sight.h"
#include "ui/direct_move_manager.h"

namespace {

using Log = Define::MISSION_LOG_TYPE;

struct DuelistGuide : Playing {
  DuelistGuide() { account = servers::AccountKind::newPlayer; }
  void enter() {
    pass(1);
    while (popups() > 0) back();
  }
  void openGuide() {
    duelistGuide().ShowGuideMissionPopup();
    pass(0.5);
  }
  // Counts on the server, as if the player had done it. The half second lets the news reach the
  // client.
  void finish(int32_t goal, int64_t amount) {
    servers::countMission(player(), goal, amount);
    pass(0.5);
  }
  void finishAll() {
    for (const int32_t goal :
         {Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, Log::MLT_SHOW_MAILBOX,
          Log::MLT_PLAY_TYPE_PRACTICE, Log::MLT_GACHAMALL_DICE_ID_RUN, Log::MLT_SKILL_CARD_BOOK,
          Log::MLT_CHARACTER_BOOK, Log::MLT_MOVE_PLAYBOX})
      finish(goal, 20);
  }
  void claim() {
    tap("btn_reward");
    pass(0.5);
  }
};

TEST_F(DuelistGuide, LeadsANewcomerFromMissionToMission) {
  enter();
  picture("duelist_lobby");
  EXPECT_TRUE(shows(text::of("duelist_play", 1)));
  openGuide();
  picture("duelist_first");
  tap("btn_guide_1");
  pass(0.4);
  picture("duelist_pages");
  EXPECT_FALSE(sees("btn_left"));
  tap("btn_right");
  // Each tap turns one page. Refresh() hides the button on the last one, so two taps see the end
  // of three pages.
  tap("btn_right");
  EXPECT_FALSE(sees("btn_right"));
  tap("btn_close");
  // The dice are a later chapter, so the tap brings a toast and the tab stays as it is.
  tap("tap_dice");
  waitFor("@toast_duelist_chapter");

  const size_t mails = player().state<servers::Mailbox>().mails.size();
  finish(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 1);
  picture("duelist_claimable");
  claim();
  picture("duelist_claimed");
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
  EXPECT_EQ(duelistGuide().GetProgressMissionId(), 2);
  back();
  pass(1);
  EXPECT_TRUE(shows(text::of("duelist_win", 1))) << "in the lobby";
}

TEST_F(DuelistGuide, OnlyWhatCanBeTakenHasADot) {
  enter();
  // A goal met early is claimable but not takeable while an earlier mission is unclaimed, and the
  // dot goes by the second.
  finish(Log::MLT_SHOW_MAILBOX, 1);
  finish(Log::MLT_MOVE_SCENE, 1);
  EXPECT_FALSE(util::CanReceiveRewardGuideMission()) << "both come later";
  openGuide();
  EXPECT_FALSE(sees("tap_char/new"));
  // The button shows because a goal is met, but its row is not the current one, so OnItemClick()
  // goes to clickedTooEarly, which names the mission to do first.
  tap("btn_reward");
  waitFor("This mission comes first: Play ranked matches: 1");
  picture("duelist_too_early");
  finish(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 1);
  EXPECT_TRUE(util::CanReceiveRewardGuideMission() && sees("tap_char/new"));
}

TEST_F(DuelistGuide, TellsOfNoRewardThatDidNotCome) {
  enter();
  openGuide();
  finish(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 1);
  // Answers with nothing filled in. The popup's claim() then stops before its toast, and the
  // mission can be tried again below.
  servers().replace([](servers::Player& other, const P_CG_REWARD_USER_MISSION&) {
    other.send(P_GC_REWARD_USER_MISSION());
  });
  claim();
  EXPECT_FALSE(shows("@duelist_guide_get_reward_alert"));
  servers().restore();
  claim();
  EXPECT_TRUE(shows("@duelist_guide_get_reward_alert"));
}

TEST_F(DuelistGuide, OpensTheNextChapterOnceOneIsDone) {
  enter();
  const auto rows = tables().GetDuelistGuideMissions(1, 101);
  finishAll();
  openGuide();
  // The number of rows only bounds the loop, so that a claim without effect cannot repeat forever.
  // It ends sooner when no reward button is left.
  for (size_t i = 0; i < rows.size(); ++i) {
    if (!sees("btn_reward")) break;
    claim();
  }
  picture("duelist_chapter_done");
  EXPECT_EQ(duelistGuide().GetProgressMissionId(), 6) << "the next chapter's first";
  tap("tap_dice");
  pass(0.5);
  picture("duelist_second_chapter");
  EXPECT_TRUE(sees("btn_reward"));
}

TEST_F(DuelistGuide, TheLastMissionComesToTheMiddleToo) {
  enter();
  finishAll();
  openGuide();
  // The second chapter starts with mission 6, so four claims leave the fifth and last of the first
  // chapter current.
  for (int before = 0; before < 4; ++before) claim();
  pass(2);
  picture("duelist_last");
  EXPECT_NEAR(sight::middleOf(the("gauge_icon")).x, sight::middleOf(the("ScrollView")).x, 5) << "its mark";
}

TEST_F(DuelistGuide, LeadsToWhereAMissionIsDone) {
  enter();
  openGuide();
  tap("btn_mission");
  pass(3);
  picture("duelist_go");
  EXPECT_EQ(scene(), SCENE_CHANNEL);
}

TEST_F(DuelistGuide, WhatIsToBeLookedAtCountsOnceThePlayerWasLedThere) {
  enter();
  for (const auto* row : tables().GetDuelistGuideMissions(1, 101)) {
    constexpr int32_t looks[] = {Log::MLT_SHOW_MAILBOX, Log::MLT_SKILL_CARD_BOOK, Log::MLT_CHARACTER_BOOK,
                                 Log::MLT_MOVE_PLAYBOX};
    if (std::ranges::count(looks, row->missionType) == 0) continue;
    SCOPED_TRACE(row->missionDesc.str());
    // Checked before the move, so that the change must come from it. isTakeable() would not do
    // here, as it also wants the missions before this one claimed.
    EXPECT_FALSE(util::isClaimable(*row));
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                            DirectMoveManager::Move(row->shortCut));
    pass(3);
    picture("duelist_" + std::to_string(row->missionId));
    while (popups() > 0) back();
    pass(1);
    EXPECT_TRUE(util::isClaimable(*row));
  }
}

TEST_F(DuelistGuide, AMatchInTestModeCounts) {
  enter();
  // Mission 6 belongs to the second chapter. Its goal counts all the same, since only claiming
  // waits for the chapters.
  const auto& row = *tables().GetDuelistGuideMission(6);
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, DirectMoveManager::Move(row.shortCut));
  waitUntil([this] { return popups() > 0; });
  pass(1);
  tap("test_mode/btn");
  pass(1);
  tap("btn_start");
  tap("OK");
  pass(2);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  endMatch(*this, false);
  EXPECT_TRUE(util::isClaimable(row));
}

TEST_F(DuelistGuide, EndsWithItsLastMission) {
  enter();
  finishAll();
  openGuide();
  // In the order in which the chapters open, by category number, which is not that of the tabs. A
  // chapter tapped too early would bring a toast and keep its rewards.
  for (const char* chapter : {"tap_char", "tap_dice", "tap_skillcard", "tap_goods"}) {
    tap(chapter);
    pass(0.3);
    while (sees("btn_reward")) claim();
  }
  EXPECT_EQ(duelistGuide().GetProgressMissionId(), -1);
  EXPECT_FALSE(duelistGuide().IsProgressGuideMission());
  picture("duelist_over");
  back();
  pass(1);
  picture("duelist_over_lobby");
  EXPECT_TRUE(shows("Play 1 ranked match")) << "the week's mission takes its place";
}

TEST_F(DuelistGuide, TellsOfAPhasesReward) {
  enter();
  openGuide();
  // Sent without a request. phaseRewarded() takes just the mission's number from it and reads the
  // reward to show from the table.
  P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP granted;
  granted.rewardInfo.mission_seq = 2;
  player().send(granted);
  pass(1);
  picture("duelist_phase");
  EXPECT_TRUE(shows("Take-over x3"));
}

// A mission service that knows the guide's missions, too. Each of the first two ends a phase.
struct PhasesOfTheGuide : DuelistGuide {
  // The mission list has to be replaced before the client asks for it, so the test calls start()
  // itself.
  PhasesOfTheGuide() { startsByItself = false; }
};

TEST_F(PhasesOfTheGuide, PayOnceTheirLastMissionIsClaimed) {
  servers().replace("/mission/missions", [](const servers::WebRequest&) {
    const auto first = [](int64_t seq, int32_t goal) {
      return servers::mission("MT_GUIDE", Define::MISSION_CATEGORY::MC_DUELIST_GUIDE_CHAR, seq, goal, 1,
                              {Define::ITEM_TYPE::ITEM_TYPE_GOLD, 0, 1000}, "duelist_play");
    };
    return servers::success(
        {{"missions", boost::json::array{first(1, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD),
                                         first(2, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN)}}});
  });
  const auto asked = [this] { return servers().heard<P_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ>().size(); };
  start();
  enter();
  finishAll();
  openGuide();
  EXPECT_EQ(asked(), 0u);
  claim();
  pass(1);
  picture("duelist_phase_paid");
  // Mission 1 is claimed and pays its phase. Mission 2 is met as well, but duePhaseReward() waits
  // for its claim.
  EXPECT_EQ(asked(), 1u);
  EXPECT_FALSE(shows("@ERROR_RECEIVE_MISSION_REWARD"));
}

struct SlowDuelistGuide : DuelistGuide {
  SlowDuelistGuide() {
    startsByItself = false;
    account = servers::AccountKind::hoarder;
  }
  size_t notices() { return servers().heard<P_CG_NOTICE_USER_MISSION>().size(); }
};

TEST_F(SlowDuelistGuide, WaitsForTheWholeProgress) {
  servers().state<servers::Strict>().seed.reset();  // a start at strict ones takes longer than the delay
  // Holds the list back beyond the end of start(), which leaves time to see the guide without its
  // progress.
  servers().delay<P_CG_USER_MISSION_LIST>(5);
  start();
  EXPECT_FALSE(missionManager().HasAllUserMissionList || duelistGuide().IsProgressGuideMission());
  const size_t before = notices();
  waitUntil([] { return missionManager().HasAllUserMissionList; });
  pass(0.1);
  EXPECT_TRUE(duelistGuide().IsProgressGuideMission());
  EXPECT_GT(notices(), before) << "of what is owned already";
}

TEST_F(DuelistGuide, AGoalIsMetByAnyCopy) {
  enter();
  auto& goal = edit(tables().GetDuelistGuideMissions({1, 101, 41}).back());
  ASSERT_FALSE(util::guideRecord(goal.missionId));
  constexpr int32_t character = 9;
  goal.itemType = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;
  goal.itemId = character;
  goal.itemArg = 3;
  goal.isCheckEnable = true;
  // The first copy has grade 6 but is given no experience, the second has that of level 3, which
  // is the itemArg asked for. ownedItem() has to look at both and keep the better one, whichever
  // comes first.
  inventory().AddCharacter({.seq = 990001, .iteminfo_char_ID = character, .grade = 6}, false);
  inventory().AddCharacter(
      {.seq = 990002, .iteminfo_char_ID = character, .exp = Character::LevelToExpMin(character, 0, 3)},
      false);
  util::CheckGuideMission();
  pass(0.3);
  const auto notices = servers().heard<P_CG_NOTICE_USER_MISSION>();
  EXPECT_TRUE(std::ranges::any_of(notices, [](const P_CG_NOTICE_USER_MISSION& told) {
    return told.mlSeq == character && told.mlThirdId == 3;
  }));
}

struct KoreanDuelistGuide : DuelistGuide {
  KoreanDuelistGuide() { language = "kr"; }
};

TEST_F(KoreanDuelistGuide, FitsItsPopup) {
  enter();
  // Met before its turn, so that the tap on its button brings the toast into the picture, too.
  finish(Log::MLT_SHOW_MAILBOX, 1);
  openGuide();
  tap("btn_reward");
  pass(0.3);
  picture("korean_duelist");
  tap("btn_guide_1");
  pass(0.4);
  picture("korean_duelist_pages");
  tap("btn_right");
  tap("btn_right");
}

struct CommonDuelistGuide : DuelistGuide {
  CommonDuelistGuide() { account = servers::AccountKind::hoarder; }
};

TEST_F(CommonDuelistGuide, OpensALaterChapterAtOnce) {
  enter();
  openGuide();
  tap("tap_skillcard");
  pass(0.5);
  picture("duelist_common");
  EXPECT_TRUE(shows("@duelist_cards"));
}

TEST_F(CommonDuelistGuide, KnowsWhatThePlayerOwnsAlready) {
  enter();
  openGuide();
  tap("tap_dice");
  pass(0.5);
  picture("duelist_owned");
  // This test finishes no goal itself. The reward is there because the client told the server of
  // what the account owns.
  tap("btn_reward");
  waitFor("@duelist_guide_get_reward_alert");
}

}  // namespace
