#include "net/messages/trial.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "modes/trial/trial_state.h"
#include "net/messages/owned_items.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/trial.h"
#include "testing/match_end.h"
#include "testing/random_player.h"
#include "testing/whole_start.h"
#include "text/text_of.h"

namespace {

struct Trial : Playing {
  USER_TRIAL_INFO& info() { return player().state<servers::TrialProgress>().info; }
  void goThere() {
    go(SCENE_CHALLENGE);
    pass(1);
  }
  void setClock(int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
  }
};

TEST_F(Trial, ABuffIsPickedTheMatchWonAndTheNextLevelOpens) {
  go(SCENE_CHANNEL);
  tap("btn_01");
  pass(0.5);
  tap("main_story/btn");
  waitUntil([this] { return scene() == SCENE_CHALLENGE; });
  pass(1);
  picture("trial_level_1");
  EXPECT_FALSE(sees("dice_second/PI_DICE/off")) << "nothing can be put into the rival's free place";
  tap("tab_my");
  pass(0.5);
  picture("trial_own");
  tap("tab_enemy");
  pass(0.5);
  tap("enter_level");
  pass(0.5);
  picture("trial_buffs_1");
  const int32_t second = info()._selectBuffs[1];
  tap("buff2/bg");
  pass(0.3);
  picture("trial_buff_chosen");
  tap("btn_apply");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  picture("trial_match");
  EXPECT_EQ(global().RoomInfo.trialStage, 1);
  endMatch(*this, true);
  picture("trial_won");
  back();
  waitUntil([this] { return scene() == SCENE_CHALLENGE; }, 40);
  pass(1);
  picture("trial_level_2");
  EXPECT_THAT(SoundManager::GetSound(true).LastInfo().soundName, testing::HasSubstr("BGM_Lobby"));
  EXPECT_EQ(info()._clearStage, 1);
  EXPECT_EQ(info()._rewardBuffList[0], second);
  EXPECT_EQ(textOf("txt_title"), text::of("trial_level_info", 2));
  EXPECT_FALSE(sees("enter_level/off"));

  tap("enter_level");
  pass(0.5);
  picture("trial_buffs_2");
  tap("btn_apply");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  endMatch(*this, false);
  picture("trial_lost");
  back();
  waitUntil([this] { return scene() == SCENE_CHALLENGE; }, 40);
  EXPECT_EQ(info()._clearStage, 1);
}

TEST_F(Trial, AClearedLevelCanBePlayedAgain) {
  info()._clearStage = info()._rewardStage = 5;
  info()._rewardBuffList = {1, 2, 3, 4, 5};
  info()._selectBuffs = {5, 6, 7};
  info()._resetTime = servers().clock.now() + 3600;
  goThere();
  picture("trial_level_6");
  tap("regression_level");
  EXPECT_TRUE(shows(text::of("toast_unable_regression")));
  pass(3);
  scrollTo("left/ScrollView", "Lv.3");
  tap("Lv.4");
  pass(0.3);
  EXPECT_TRUE(sees("enter_level/off"));
  tap("enter_level");
  EXPECT_TRUE(shows(text::of("toast_unable_enter")));
  pass(3);
  tap("regression_level");
  pass(0.3);
  picture("trial_step_back");
  tap("OK");
  pass(1);
  EXPECT_EQ(info()._clearStage, 3);
  EXPECT_EQ(info()._rewardBuffList[2], 3);
  EXPECT_EQ(info()._rewardBuffList[3], 0);
  EXPECT_EQ(textOf("txt_title"), text::of("trial_level_info", 4));
  tap("enter_level");
  pass(0.5);
  picture("trial_buffs_4");
  EXPECT_TRUE(canTap("btn_apply"));
}

TEST_F(Trial, TheCardsOfAllBuffsAreInTheFirstHand) {
  constexpr int32_t older = 3, newer = 7;  // both give a card
  info()._clearStage = info()._rewardStage = 2;
  info()._rewardBuffList = {older, 1};
  info()._selectBuffs = {newer, 2, 4};
  info()._resetTime = servers().clock.now() + 3600;
  goThere();
  tap("enter_level");
  pass(0.5);
  tap("buff1/bg");
  pass(0.3);
  tap("btn_apply");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  const auto& hand = servers::HostedMatch::of(player())->handOf(player().id);
  const auto cardOf = [](int32_t buff) { return tables().TrialBuffData.find(buff)->abilityData.abilityType; };
  EXPECT_EQ(hand.at(0).iteminfo_skill_ID, cardOf(newer));
  EXPECT_EQ(hand.at(1).iteminfo_skill_ID, cardOf(older));
}

TEST_F(Trial, TheBuffsOfEarlierLevelsOutlastARestart) {
  constexpr int32_t buffs[] = {1, 4}, rates[] = {1, 3};
  info()._clearStage = info()._rewardStage = 2;
  std::ranges::copy(buffs, info()._rewardBuffList.begin());
  info()._selectBuffs = {5, 2, 3};
  info()._resetTime = servers().clock.now() + 3600;
  const auto raised = [&] {
    const auto main = world().findComponent<ingame_main>();
    return main && main->_isLoadEnd && std::ranges::all_of(rates, [&](int32_t rate) {
             return main->ExpectPlayer(player().id).GetTrialStatValue(rate) > 0;
           });
  };
  goThere();
  tap("enter_level");
  pass(0.5);
  tap("buff1/bg");
  pass(0.3);
  tap("btn_apply");
  waitUntil(raised, 60);
  restart();
  waitUntil(raised, 60);
}

TEST_F(Trial, ADeckWithAnEmptyPlaceIsFilledAsItIsTaken) {
  auto& decks = player().decks.seq_list;
  go(SCENE_LOBBY);
  decks[1][8] = 0;
  restart();
  goThere();
  tap("tab_my");
  pass(0.5);
  tap("deck_3");
  pass(1);
  EXPECT_EQ(info()._presetId, 2);
  EXPECT_TRUE(servers().heard<P_CG_EQUIP_USER_SKILLCARD_DECK>().empty());
  tap("deck_2");
  pass(1);
  picture("trial_deck_2");
  EXPECT_EQ(info()._presetId, 1);
  EXPECT_GT(decks[1][8], 0);
}

TEST_F(Trial, ARefusalTellsWhyAndThePlayerCanTryAgain) {
  goThere();
  tap("enter_level");
  pass(0.5);
  servers().refuse<P_CG_TRIAL_MATCH>(PACKET_ERROR_CODE::ERROR_TRIAL_MATCH);
  tap("btn_apply");
  pass(0.5);
  picture("trial_refused");
  EXPECT_TRUE(shows(text::of("ERROR_TRIAL_MATCH")));
  servers().restore();
  pass(4);
  tap("btn_apply");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

// From the logos on, so that "OK" leads through the login again.
struct TrialCutOff : Trial {
  TrialCutOff() { startsAsAWhole = true; }
};

TEST_F(TrialCutOff, CanAskForItsMatchAgain) {
  downloadAndPlay(*this);
  reachTheLobby(*this);
  goThere();
  tap("enter_level");
  pass(0.5);
  servers().delay<P_CG_TRIAL_MATCH>(servers::Servers::forever);
  tap("btn_apply");
  pass(4);
  picture("trial_waits");
  EXPECT_FALSE(canTap("btn_apply")) << "a second request would be refused, though the match comes";
  servers().cut();
  servers().restore();
  waitFor("connection was lost");
  tap("OK");
  reachTheLobby(*this);
  goThere();
  tap("enter_level");
  pass(0.5);
  tap("btn_apply");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

TEST_F(Trial, ANewSeasonBeginsUnderAnOpenScreen) {
  info()._clearStage = info()._rewardStage = 5;
  info()._rewardBuffList = {1, 2, 3, 4, 5};
  info()._selectBuffs = {5, 6, 7};
  info()._resetTime = servers().clock.now() + 3600;
  goThere();
  tap("enter_level");
  pass(0.5);
  EXPECT_TRUE(sees({"buff_info/focus", "Lv.6"}));
  setClock(info()._resetTime - 2);
  pass(4);
  picture("trial_season_begins");
  EXPECT_TRUE(sees({"buff_info/focus", "Lv.1"})) << "the offers are for the level that would be played";
  const auto offers = [this] {
    return std::array{textOf("buff1/effect"), textOf("buff2/effect"), textOf("buff3/effect")};
  };
  const auto offered = offers();
  back();
  pass(0.5);
  EXPECT_EQ(textOf("txt_title"), text::of("trial_level_info", 1));
  tap("enter_level");
  pass(0.5);
  EXPECT_EQ(offers(), offered) << "the old season's were left";
}

TEST_F(Trial, AMatchOverTheSeasonsEndPaysWhatItsResultTells) {
  info()._clearStage = info()._rewardStage = 5;
  info()._selectBuffs = {5, 6, 7};
  goThere();
  tap("enter_level");
  pass(0.5);
  tap("btn_apply");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  setClock(info()._resetTime + 60);
  const auto& mails = player().state<servers::Mailbox>().mails;
  const size_t before = mails.size();
  endMatch(*this, true);
  EXPECT_TRUE(shows("Mystic Powder 80"));
  ASSERT_EQ(mails.size(), before + 1);
  EXPECT_EQ(mails.back().itemValue, 80);
  EXPECT_EQ(info()._clearStage, 0) << "of the new season";
}

struct TrialOfAHoarder : Trial {
  TrialOfAHoarder() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(TrialOfAHoarder, FitsItsScreensInKorean) {
  info()._clearStage = info()._rewardStage = trials::highestLevel();
  info()._rewardBuffList = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10};
  info()._resetTime = servers().clock.now() + 3600;
  goThere();
  picture("trial_all_cleared");
  tap("enter_level");
  EXPECT_TRUE(shows(text::of("toast_unable_enter")));
  pass(3);
  tap("tab_my");
  pass(0.5);
  picture("trial_own_korean");
  tap("btn_tooltip");
  pass(0.5);
  picture("trial_rules_korean");
  back();
  pass(0.5);
  tap("regression_level");
  tap("확인");
  pass(1);
  tap("enter_level");
  pass(0.5);
  picture("trial_buffs_korean");
}

using TrialAtRandom = RandomPlayer;

TEST_F(TrialAtRandom, NothingBreaks) {
  go(SCENE_CHALLENGE);
  playAtRandom(1, 100);
}

}  // namespace
