#include "ui/direct_move_manager.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "data/tables/data_manager.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using Move = DirectMoveManager::Move;

namespace {

struct Shortcuts : Playing {
  static DirectMoveManager& moves() { return DirectMoveManager::Instance(); }
  static POPUP_Base* settings() { return PopupManager::GetPopupRoot(PopupType::OPTION); }
};

TEST_F(Shortcuts, OpenTheirPopupOnceAndThenTellTheirToast) {
  moves().StartMove(DirectMoveManager::COMMON, Move::OPTION_POPUP_GAME_INFO, "Have a look");
  waitFor("Have a look");
  pass(1);
  EXPECT_TRUE(sees("btn_logout"));
  const POPUP_Base* first = settings();
  moves().StartMove(DirectMoveManager::COMMON, Move::OPTION_POPUP);
  pass(1);
  EXPECT_EQ(settings(), first);
  EXPECT_FALSE(moves().HasWork());
}

TEST_F(Shortcuts, WaitForTheControllerOfAnotherScene) {
  go(SCENE_GOODS_old);  // which only the tests have
  moves().StartMove(DirectMoveManager::SHOP_NAVIGATION, Move::OPTION_POPUP);
  pass(2);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_TRUE(settings());
  EXPECT_EQ(global().GetPrevScene(), SCENE_NONE);
}

TEST_F(Shortcuts, LeadFromTheChannelsIntoTheLobbyAndBack) {
  struct Case {
    Move move;
    int32_t scene;
    PopupType::Type popup;
  };
  const Case cases[] = {{Move::INGAME, SCENE_CHANNEL, PopupType::NONE},
                        {Move::OPTION_POPUP_GAME_INFO, SCENE_LOBBY, PopupType::OPTION},
                        {Move::TEST_MODE, SCENE_CHANNEL, PopupType::SINGLE_MODE_SELECT},
                        {Move::MODE_OPTION_POPUP, SCENE_CHANNEL, PopupType::POPUP_GAME_SETTING},
                        {Move::INGAME, SCENE_CHANNEL, PopupType::POPUP_GAME_SETTING},  // is there already
                        {Move::PLAY_PRACTICE, SCENE_CHANNEL, PopupType::NONE},
                        {Move::LOBBY_SCENE, SCENE_LOBBY, PopupType::NONE},
                        {Move::DAILY_REWARD, SCENE_LOBBY, PopupType::NONE}};  // leads nowhere
  for (const Case& one : cases) {
    SCOPED_TRACE(int(one.move));
    const std::string toast = "Arrived " + std::to_string(&one - cases);
    moves().StartMove(DirectMoveManager::COMMON, one.move, toast);
    waitFor(toast);
    pass(1);
    EXPECT_EQ(scene(), one.scene);
    EXPECT_EQ(popups(), one.popup != PopupType::NONE);
    EXPECT_TRUE(one.popup == PopupType::NONE || PopupManager::GetPopupRoot(one.popup));
    EXPECT_FALSE(moves().HasWork());
    if (one.popup != PopupType::NONE) picture("shortcut_" + std::to_string(one.move));
  }
}

TEST_F(Shortcuts, OpenWhatOnlyTheFeatureItselfCanOpen) {
  for (const auto& [move, popup] : {std::pair{Move::FRIEND, PopupType::COMMUNITY},
                                    {Move::MISSION, PopupType::MISSION},
                                    {Move::SHOP_GOLD, PopupType::WALLET_MALL}}) {
    go(SCENE_CHANNEL);
    moves().StartMove(DirectMoveManager::COMMON, move);
    waitUntil([&] { return PopupManager::GetPopupRoot(popup) != nullptr; });
    EXPECT_FALSE(moves().HasWork());
    PopupManager::CloseAllPopup();
  }
}

TEST_F(Shortcuts, AreRefusedWithTheirReason) {
  const std::pair<Move, const char*> cases[] = {
      {Move::GOODS_SCENE, "Equipment opens at level 4."},
      {Move::SKILLCARD_ENCHANT, "Cards can be enchanted from level 6."},
      {Move::TOURNAMENT, "You can't go there right now."}};
  global().ownRecords().OwnerInfo.exp = tables().UserLevelToExp(3);
  cup().info.reset();
  for (const auto& [move, reason] : cases) {
    moves().StartMove(DirectMoveManager::COMMON, move, "Have a look");
    waitFor(reason);
    EXPECT_FALSE(shows("Have a look") || moves().HasWork());
  }
  EXPECT_FALSE(DirectMoveManager::CanMove(Move::TIME_BOX, true));

  global().ownRecords().gameRecordInfo.ladderBan = 1;
  moves().StartMove(DirectMoveManager::COMMON, Move::PLAY_BOX, "Have a look");
  waitFor("This is closed while you are banned from the ladder.");
}

TEST_F(Shortcuts, EachHasAPlaceAndNoneLeavesThePlayerWithoutAScreen) {
  for (int32_t code = 1; code < Move::MAX; ++code) {
    if (DirectMoveManager::GetTargetScene(Move{code}) == SCENE_NONE) continue;
    EXPECT_EQ(DirectMoveManager::GetMoveType(code), code);
    moves().StartMove(DirectMoveManager::COMMON, Move{code});
    pass(0.3);
    EXPECT_TRUE(DirectMoveManager::currentScreen() && DirectMoveManager::currentScreen()->activeInHierarchy())
        << code;
  }
}

TEST_F(Shortcuts, EndWhenTheirSceneIsLeftBeforeItHasBegun) {
  go(SCENE_CHANNEL);
  moves().StartMove(DirectMoveManager::COMMON, Move::OPTION_POPUP, "Have a look");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  global().ChangeScene(SCENE_TOURNAMENT_MATCH);
  pass(1);
  EXPECT_FALSE(moves().HasWork() || shows("Have a look"));
  go(SCENE_LOBBY);
  pass(2);
  EXPECT_FALSE(settings());
}

}  // namespace
