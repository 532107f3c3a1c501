#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "modes/minigames/penalty/rank_popups.h"
#include "net/messages/adverts.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "servers/mailbox.h"
#include "servers/minigames.h"
#include "society/chat/megaphones.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

constexpr int32_t penaltyKick = Define::MINIGAME_TYPE::penalty_kick;

struct PenaltyKick : Playing {
  servers::MiniGames& games() { return player().state<servers::MiniGames>(); }
  void choosePlayers() {
    miniGames().miniGameInfo.Clear();
    for (const auto& [seq, one] : inventory()._characterList)
      if (miniGames().miniGameInfo.selectedSeq.size() < 3)
        miniGames().miniGameInfo.selectedSeq.push_back(seq);
  }
  static MINIGAME_PENALTY kicks(std::array<bool, 9> goals, std::array<bool, 9> boxes) {
    return {
        .m_character_grade = {}, .m_goal_or_not = goals, .m_box_or_not = boxes, .m_rand_score = {1, 2, 3}};
  }
  void kick(std::string_view side) {
    tap("btn_arrow_" + std::string(side));
    pass(2.2);
  }
  void shoot(const std::string& side) {  // without the rest that follows each tap of the test player
    const std::string arrow = "btn_arrow_" + side;
    waitUntil([&] { return canTap(arrow); });
    const engine::Vec2 place = sight::middleOf(the(arrow));
    for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) {
      engine::Input::get().touch(0, place, phase);
      frame();
    }
  }
};

TEST_F(PenaltyKick, NineKicksEndInAScoreAndAReward) {
  choosePlayers();
  games().nextPenalty = kicks({true, true, false, true, true, true, false, true, true}, {false, true, true});
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  go(SCENE_MINIGAME_PENALTY);
  pass(1);
  picture("penalty_first");
  kick("left");
  picture("penalty_boxes");
  shoot("right");
  pass(0.4);
  picture("penalty_shot");
  pass(0.4);
  picture("penalty_goal");
  pass(2);
  shoot("left");
  pass(0.8);
  picture("penalty_saved");
  pass(2);
  picture("penalty_second_kicker");
  for (int i = 0; i < 6; ++i) kick(i % 2 ? "left" : "right");
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_REWARD>().size(), 2u);
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 4) << "a goal wins two boxes";
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>().at(0).finalStep, 9);
  pass(2);
  picture("penalty_score_reward");
  tap("reward_popup/LockInput");
  pass(2);
  picture("penalty_box");
  tap("LockInput");
  pass(1);
  picture("penalty_collected");
  tap("LockInput");
  waitUntil([&] { return scene() == SCENE_MINIGAME; });
  EXPECT_EQ(miniGames().MinigameScore(penaltyKick), games().best[penaltyKick]);
  EXPECT_EQ(servers().heard<P_CG_AD_MISSION_VIEW>().size(), 1u) << "counted for the spot offers";
}

struct KoreanHoarder : PenaltyKick {
  KoreanHoarder() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(KoreanHoarder, PlaysThePenaltyKick) {
  go(SCENE_MINIGAME);
  picture("kr_penalty_guide");
  back();
  pass(0.5);
  picture("kr_hub");
  tap("soccer/btn");
  pass(1);
  picture("kr_guide_players");
  back();
  back();
  pass(0.5);
  tap("1st/PI_ITEM/CHARACTER_SMALL_LIST");
  pass(1);
  picture("kr_characters");
  tap("check");
  pass(0.3);
  picture("kr_own_characters");
  tapAt({640, 60});
  pass(0.5);
  tap("select_character_penaltykick/character/all_select");
  pass(0.5);
  picture("kr_all_chosen");
  tap("title/btn_guide");
  picture("kr_ranking_rules");
  back();
  tap("select_character_penaltykick/btn_reward");
  picture("kr_prizes");
  back();
  tap("select_character_penaltykick/btn_start");
  waitUntil([&] { return scene() == SCENE_MINIGAME_PENALTY; });
  shoot("left");
  pass(0.8);
  picture("kr_kick");
  pass(2);
  tap("btn_stop");
  picture("kr_stop");
  tap("stop_popup/btn_cancel");
  pass(2);
  picture("kr_result");
  while (scene() == SCENE_MINIGAME_PENALTY) {
    tap("LockInput");
    pass(1);
    picture("kr_box");
  }
  for (const PopupType::Type popup :
       {PopupType::MINIGAME_GUIDE_TAPTAP, PopupType::MINIGAME_GUIDE_PENALTY, PopupType::MINIGAME_POPUP_AD}) {
    open(popup);
    picture("kr_popup_" + std::to_string(popup));
    back();
  }
}

TEST_F(PenaltyKick, IsPlayedFromTheLobby) {
  tap("btn_menu");
  tap("btn_minigame");
  waitUntil([&] { return scene() == SCENE_MINIGAME; });
  pass(1);
  picture("hub_guide");
  back();
  pass(0.5);
  picture("hub");
  tap("soccer/btn");
  pass(1);
  back();
  back();
  pass(0.5);
  tap("select_character_penaltykick/btn_start");
  EXPECT_TRUE(shows("Choose three"));
  tap("1st/PI_ITEM/CHARACTER_SMALL_LIST");
  pass(1);
  picture("hub_characters");
  tap({"row", "Fox"});
  pass(1);
  picture("hub_one_chosen");
  EXPECT_FALSE(sees("1st/PI_ITEM/none_character"));
  EXPECT_TRUE(sees("2nd/PI_ITEM/none_character"));
  tap("select_character_penaltykick/character/all_select");
  pass(0.5);
  picture("hub_all_chosen");
  tap("select_character_penaltykick/btn_start");
  waitUntil([&] { return scene() == SCENE_MINIGAME_PENALTY; });
  pass(1);
  kick("left");
  tap("btn_stop");
  picture("penalty_stop");
  tap("stop_popup/btn_ok");
  kick("right");
  back();
  tap("End the game");
  pass(2);
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>().at(0).finalStep, 2);
  while (scene() == SCENE_MINIGAME_PENALTY) {
    tap("LockInput");
    pass(1);
  }
  tap("soccer/btn");
  pass(0.5);
  tap("select_character_penaltykick/character/all_select");
  pass(0.5);
  picture("hub_after_a_game");  // others are chosen while those three rest
}

TEST_F(PenaltyKick, ARefusedGameLeadsBack) {
  choosePlayers();
  servers().refuse<P_CG_MINIGAME_START>(PACKET_ERROR_CODE::ERROR_MINIGAME_START);
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  global().ChangeScene(SCENE_MINIGAME_PENALTY);
  pass(1.5);
  EXPECT_EQ(scene(), SCENE_MINIGAME);
  EXPECT_TRUE(shows("can't begin"));
  picture("penalty_refused");
}

TEST_F(PenaltyKick, AResultThatDoesNotCountBringsNoPrize) {
  choosePlayers();
  servers().refuse<P_CG_MINIGAME_END>(PACKET_ERROR_CODE::ERROR_MINIGAME_END);
  games().nextPenalty = kicks({true}, {});
  go(SCENE_MINIGAME_PENALTY);
  pass(1);
  kick("left");
  tap("btn_stop");
  tap("End the game");
  waitUntil([&] { return scene() == SCENE_MINIGAME; });
  EXPECT_TRUE(shows("didn't count"));
  EXPECT_EQ(miniGames().MinigameScore(penaltyKick), games().best[penaltyKick]);
}

TEST_F(PenaltyKick, WhoIsLedElsewhereKeepsWhatHasBeenReached) {
  choosePlayers();
  go(SCENE_MINIGAME_PENALTY);
  pass(1);
  kick("left");
  go(SCENE_LOBBY);
  pass(1);
  ASSERT_EQ(servers().heard<P_CG_MINIGAME_END>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>()[0].finalStep, 1);
}

TEST_F(PenaltyKick, AConnectionLostInAKickLocksNothing) {
  choosePlayers();
  go(SCENE_MINIGAME_PENALTY);
  pass(1);
  the("btn_arrow_left");
  servers().cut();
  tap("btn_arrow_left");
  pass(3);
  picture("penalty_connection_lost");
  tap("OK");
  pass(3);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  tap("btn_menu");
}

TEST_F(PenaltyKick, IsAnsweredAtOnceAndAsFastAtAnyFrameRate) {
  choosePlayers();
  games().nextPenalty = kicks({true, true}, {});
  go(SCENE_MINIGAME_PENALTY);
  struct Seen {
    float ball;
    double seconds;
  };
  const auto kickAt = [&](int rate) {
    shoot("left");
    EXPECT_FALSE(sees("btn_arrow_left")) << "kicked in the same frame";
    for (int frame = 0; frame < rate * 3 / 10; ++frame) world().frame(1.0 / rate);
    Seen seen{the("Goal_keeper/main_3d/ball").position().y, 0.3};
    for (; !sees("btn_arrow_left") && seen.seconds < 5; seen.seconds += 1.0 / rate) world().frame(1.0 / rate);
    return seen;
  };
  const Seen slow = kickAt(30), fast = kickAt(60);
  EXPECT_GT(fast.ball, -100) << "it flies";
  EXPECT_NEAR(fast.ball, slow.ball, 1);
  EXPECT_NEAR(fast.seconds, slow.seconds, 0.1);
}

TEST_F(PenaltyKick, ItsRankingPaysAndIsAnnounced) {
  games().lastRank = 2;
  games().lastScore = 325;
  NetworkProcess::Send_CG_MINIGAME_RANKING_EXISTS_REWARD();
  pass(0.5);
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  picture("hub_reward_waits");
  tap("soccer/btn");
  pass(0.5);
  picture("ranking_reward");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(games().isPaid);
  back();
  back();
  pass(0.5);
  back();
  pass(0.5);
  tap("soccer/btn");
  pass(0.5);  // the ranking is shown once more

  games().best[penaltyKick] = 400;
  const size_t asked = servers().heard<P_CG_MINIGAME_RANKING>().size();
  announceRankChange(
      "9|||Ann|||12 |||5000001501|||450|||Ann|||3|||Owls|||412 |||5000001502|||440|||Ben|||7||||||330");
  pass(1.5);
  picture("rank_changed");
  EXPECT_THAT(servers().heard("/friend/GetUsersInfo"),
              testing::Each(
                  testing::Field(&servers::WebRequest::body, testing::Not(testing::HasSubstr("5000001501")))))
      << "anybody could announce them";
  EXPECT_EQ(textOf("MINIGAME_POPUP_RANK_CHANGED_ITEM_2/lb_rank"), "12");
  EXPECT_EQ(textOf("MINIGAME_POPUP_RANK_CHANGED_ITEM_2/lb_score"), "412");
  EXPECT_EQ(textOf("MINIGAME_POPUP_RANK_CHANGED_ITEM_1/lb_rank"), "13");
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_RANKING>().size(), asked + 1);
  waitUntil([&] { return popups() == 0; });
}

TEST_F(PenaltyKick, ItsRankingPaysWhereverThePlayerIs) {
  games().lastRank = 2;
  games().lastScore = 325;
  NetworkProcess::Send_CG_MINIGAME_RANKING_EXISTS_REWARD();
  pass(0.5);
  go(SCENE_SHOP);
  waitUntil([this] { return games().isPaid && popups() > 0; }, 65);
  const auto isTold = [this] { return sees("PENALTY_RANKING_POPUP_REWARD_RESULT"); };
  restart();
  waitUntil(isTold);
  pass(0.5);
  picture("ranking_reward_again");
  tap("btn_ok");
  restart();
  pass(5);
  EXPECT_FALSE(isTold()) << "until it was read";
}

TEST_F(PenaltyKick, ItsRankingPaysAlsoIfTheServersAreLateAtMidnight) {
  const int64_t evening = servers().clock.tomorrow() - 10;
  servers().clock.set(evening);
  TimeManager::SetUTCStandard(evening);
  TimeManager::AddTestAddTime(2);
  servers().clock.after(10, [this] {
    games().lastRank = 1;
    games().lastScore = 325;
  });
  waitUntil([this] { return games().isPaid; }, 140);
}

TEST_F(PenaltyKick, ItsNewsAreUnseenUntilOthersAreOver) {
  announceTenWins("Bob has won ten ranked matches in a row!");
  pass(0.5);
  announceRankChange("9|||Ann|||12|||1|||450|||Ann|||3|||Owls|||412|||1|||450|||Ann|||3|||Owls|||412");
  pass(1);
  EXPECT_TRUE(shows("Bob has won"));
  EXPECT_FALSE(shows("New among the best!"));
  waitFor("New among the best!");
  EXPECT_FALSE(shows("Bob has won"));
}

TEST_F(PenaltyKick, ANewBestPlayerIsAnnouncedInTheChat) {
  choosePlayers();
  games().nextPenalty = kicks({true}, {});
  games().nextPenalty->m_rand_score[0] = 900;
  go(SCENE_MINIGAME_PENALTY);
  pass(1);
  kick("left");
  tap("btn_stop");
  tap("End the game");
  waitFor("New among the best!");
  pass(1);
  picture("rank_announced");
  EXPECT_TRUE(shows(player().userInfo.nickName.str()));
}

TEST_F(PenaltyKick, ShowsThePrizesOfItsOwnScores) {
  const int32_t day = TimeManager::NowDayOfWeek();
  const auto* best = tables().GetMinigamePenaltyReward(day, 1'000'000);
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  tap("soccer/btn");
  pass(0.5);
  back();
  back();
  tap("select_character_penaltykick/btn_reward");
  picture("penalty_prizes");
  EXPECT_TRUE(shows(std::to_string(best->score)));
}

TEST_F(PenaltyKick, EachGameHasAClosedBox) {
  games().info.chargePlayTime = 0;
  for (int game = 1; game <= 2; ++game) {
    for (USER_ITEM_CHARACTER& one : player().state<servers::Belongings>().characters)
      one.minigame_limittime = 0;
    choosePlayers();
    games().nextPenalty = kicks({}, {true});
    go(SCENE_MINIGAME_PENALTY);
    kick("left");
    tap("btn_stop");
    tap("End the game");
    pass(2);
    EXPECT_GT(the("MINIGAME_REWARD_BOX3/box").scale().x, 0.9f) << game;
    EXPECT_FALSE(shows("Tap to go on"));
    tap("LockInput");
    pass(1);
    EXPECT_TRUE(shows("Tap to go on"));
    tap("LockInput");
    waitUntil([&] { return scene() == SCENE_MINIGAME; });
  }
}

}  // namespace
