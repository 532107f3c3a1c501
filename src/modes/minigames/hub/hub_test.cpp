#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "net/messages/adverts.h"
#include "net/messages/mini_games.h"
#include "servers/minigames.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct MiniGameHub : Playing {};

TEST_F(MiniGameHub, TheListSlidesOutWithItsGame) {
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  tap("soccer/btn");
  back();
  back();
  pass(0.5);
  tap("3rd/PI_ITEM/CHARACTER_SMALL_LIST");
  pass(0.5);
  EXPECT_TRUE(canTap({"row", "Fox"}));
  back();
  pass(0.6);
  picture("hub_back_from_list");
  EXPECT_FALSE(canTap({"row", "Fox"}));
  EXPECT_TRUE(canTap("taptap/btn"));
}

TEST_F(MiniGameHub, TheListIsClosedAtTheNextVisit) {
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  tap("soccer/btn");
  back();
  back();
  pass(0.5);
  tap("3rd/PI_ITEM/CHARACTER_SMALL_LIST");
  pass(0.5);
  go(SCENE_LOBBY);
  go(SCENE_MINIGAME);
  pass(0.5);
  EXPECT_TRUE(canTap("taptap/btn"));
}

TEST_F(MiniGameHub, TheStairsNeedThreePlayers) {
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  tap("taptap/btn");
  pass(0.6);
  back();
  pass(0.5);
  picture("hub_stairs");
  tap("select_character_tabtab/character/all_select");
  pass(0.3);
  picture("hub_stairs_chosen");
  tap("select_character_tabtab/2nd/PI_ITEM/CHARACTER_SMALL_LIST");
  tap("select_character_tabtab/btn_start");
  EXPECT_TRUE(shows("Choose three rested characters"));
  EXPECT_EQ(scene(), SCENE_MINIGAME);
}

TEST_F(MiniGameHub, OpensWhileNobodyTellsTheBestScores) {
  servers().refuse<P_CG_MINIGAME_SCORE>(PACKET_ERROR_CODE::ERROR_MINIGAME_START);
  tap("btn_menu");
  tap("btn_minigame");
  waitUntil([this] { return scene() == SCENE_MINIGAME; });
  go(SCENE_LOBBY);
  servers().restore();
  pass(15);
  EXPECT_TRUE(miniGames().areScoresKnown) << "else any result would count as a record";
  EXPECT_EQ(scene(), SCENE_LOBBY) << "late scores lead nobody away";
}

TEST_F(MiniGameHub, EveryPopupOfTheHubOpens) {
  for (const PopupType::Type popup :
       {PopupType::MINIGAME_SCORE_REWARD, PopupType::MINIGAME_GUIDE_TAPTAP, PopupType::MINIGAME_GUIDE_PENALTY,
        PopupType::MINIGAME_GUIDE_PENALTY_RANKING, PopupType::MINIGAME_POPUP_AD}) {
    open(popup);
    picture("popup_" + std::to_string(popup));
    back();
  }
}

TEST_F(MiniGameHub, AnAdvertBringsThePlaysBack) {
  AdsManager::Initialize();
  waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_MINIGAME); });
  const int64_t allBack = servers().clock.now() + 5 * 3600;
  miniGames().userMiniGameInfo.chargePlayTime = allBack;
  player().state<servers::MiniGames>().info.chargePlayTime = allBack;
  go(SCENE_MINIGAME);
  back();
  pass(0.5);
  tap("soccer/btn");
  pass(0.5);
  back();
  back();
  EXPECT_TRUE(shows("0/5"));
  tap("select_character_penaltykick/btn_start");
  picture("more_plays");
  tap("btn_ad_Plus");
  tap("btn_ok");
  waitFor("5/5");
}

TEST_F(MiniGameHub, CountsEachGameOnce) {
  const auto counted = [this] { return servers().heard<P_CG_AD_MISSION_VIEW>().size(); };
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  go(SCENE_MINIGAME);
  go(SCENE_MINIGAME_TAPTAP);
  pass(1);
  go(SCENE_MINIGAME);
  pass(1);
  EXPECT_EQ(counted(), 1u);
  go(SCENE_EXPEDITION);
  pass(1);
  global().PrevScene();
  pass(1);
  ASSERT_EQ(scene(), SCENE_MINIGAME);
  EXPECT_EQ(counted(), 1u);
}

}  // namespace
