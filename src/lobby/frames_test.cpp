// What the lobby's screens lean on, played: the schedules, shortcuts, locks and the shops' tray.
#include <gmock/gmock.h>

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "lobby/hub/gui_hud.h"
#include "match/core/story_match.h"
#include "net/game/dispatch.h"
#include "net/messages/final_tournament.h"
#include "net/messages/lobby.h"
#include "net/messages/mini_games.h"
#include "net/messages/team_tag.h"
#include "net/messages/world_run.h"
#include "platform/desktop/back_end.h"
#include "rules/event_times.h"
#include "servers/servers.h"
#include "testing/playing.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/lock_checks.h"
#include "ui/parts/gates.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/shop_navigation.h"
#include "ui/ui_events.h"

using Move = DirectMoveManager::Move;

namespace {

// Shared shorthands for the tests below. settings() gives null while the options popup is closed,
// which the tests use to tell whether it is open.
struct LobbyFrames : Playing {
  static DirectMoveManager& moves() { return DirectMoveManager::Instance(); }
  // The level is set by way of experience points, which the tables convert, so a test names the
  // level it needs.
  static void reach(int32_t level) { global().OwnerInfo.exp = tables().UserLevelToExp(level); }
  static POPUP_Base* settings() { return PopupManager::GetPopupRoot(PopupType::OPTION); }
};

TEST_F(LobbyFrames, ABatchOfSchedulesIsToldOnceAfterItsLastAnswer) {
  pass(1);
  int told = 0;
  const auto listening = schedules().OnScheduleRx.listen([&told] { ++told; });
  // Requests made before this point are counted first, and the checks below compare against that
  // count rather than against zero.
  const size_t askedBefore = servers().heard<P_CG_SCHEDULE_INFO>().size();
  schedules().ResetScheduleData();
  // One answer of the batch is held back for two seconds. After one second nothing may have been
  // told, and after three the listener must have been told exactly once.
  servers().delay<P_CG_REFRESH_WORLD_RUN_SCHEDULE>(2);
  util::Send_Schedule(), pass(1);
  EXPECT_EQ(told, 0);
  pass(2);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(util::IsOpenOddRankingPopupTime());

  servers().restore();
  // The second round tells its listeners again, from 1 to 2, though the schedule request count
  // stays at one above the start.
  util::Send_Schedule(), pass(1);
  EXPECT_EQ(told, 2);
  // Schedules that are held aren't asked for again.
  EXPECT_EQ(servers().heard<P_CG_SCHEDULE_INFO>().size(), askedBefore + 1);

  // A cancelled final makes the held schedule out of date, so this is what brings the second
  // request.
  player().send(P_GC_FINAL_TOURNAMENT_CANCEL());
  waitFor("The final has been cancelled."), pass(1);
  EXPECT_EQ(servers().heard<P_CG_SCHEDULE_INFO>().size(), askedBefore + 2);
}

TEST_F(LobbyFrames, TheLaddersRunAndAreNotDoubledByASecondAnswer) {
  for (int entry = 0; entry < 2; ++entry) NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE(), pass(0.5);
  ASSERT_TRUE(schedules().GetCurrentScheduleInfo());
  // Rounds follow each other without a gap: the last one ends at the very moment the next one
  // starts.
  EXPECT_EQ(schedules().GetLastRoundGeniusScheduleInfo()->endTime,
            schedules()._nextGeniusSchedule[0].startTime);
  // Two answers have arrived by now. Were the second appended instead of replacing the first, the
  // seven entries would have become fourteen.
  EXPECT_EQ(schedules()._currentBestDamageSchedule.size(), 7u);
  EXPECT_EQ(schedules().GetCurrentSeasonBestDamageTime().end,
            schedules().GetNextSeasonBestDamageTime().start);
  EXPECT_FALSE(util::IsNeedLadderRankRewardRequest());
}

TEST_F(LobbyFrames, AWatchedTagMatchSkipsEmptyEntries) {
  auto start = std::make_unique<P_GC_TEAM_TAG_GAME_START>();
  start->type = P_GC_TEAM_TAG_GAME_START::ID;
  start->roomInfo.maxUserCount = 2;
  start->playInfo[0]._slotIndex = 0, start->playInfo[2]._slotIndex = 1;
  // A slot index of -1 marks an entry as empty. Entries 0 and 2 are taken, so entry 2 has to end
  // up as the second user, and its account 77 is looked for at Users[1].
  start->playInfo[1]._slotIndex = start->playInfo[3]._slotIndex = -1;
  start->userInfo[2].accountSeq = 77;
  net::deliver(std::move(start), net::Line::observer);
  ASSERT_EQ(global().Users.size(), 2u);
  EXPECT_EQ(global().Users[1]->_userInfo->accountSeq, 77);
}

TEST_F(LobbyFrames, AShortcutOpensItsPopupOnceAndThenTellsItsToast) {
  moves().StartMove(DirectMoveManager::COMMON, Move::OPTION_POPUP_GAME_INFO, "Have a look");
  waitFor("Have a look"), pass(1);
  EXPECT_TRUE(sees("btn_logout"));
  // The popup's address is kept, because a popup that was closed and opened again would look the
  // same but fail the comparison below.
  const POPUP_Base* first = settings();
  moves().StartMove(DirectMoveManager::COMMON, Move::OPTION_POPUP), pass(1);
  EXPECT_EQ(settings(), first);
  EXPECT_FALSE(moves().HasWork());
}

TEST_F(LobbyFrames, AShortcutIntoAnotherSceneWaitsForItsController) {
  go(SCENE_GOODS_old);  // the kit's samples
  moves().StartMove(DirectMoveManager::SHOP_NAVIGATION, Move::OPTION_POPUP), pass(2);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_TRUE(settings());
  // The shortcut leaves no previous scene behind, although the player came from another one.
  EXPECT_EQ(global().GetPrevScene(), SCENE_NONE);
}

TEST_F(LobbyFrames, ShortcutsLeadFromTheChannelsIntoTheLobbyAndBack) {
  struct Case {
    Move move;
    int32_t scene, popup;
  };
  // The order matters: each case starts where the one before it ended. The fifth asks for the
  // scene it is already in and so must leave the fourth's popup open, while the sixth expects that
  // popup to be gone.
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
    // The distance from the array's start is the case's index, which gives the toasts \"Arrived
    // 0\" to \"Arrived 7\". As each text differs, a toast left from an earlier case can't satisfy
    // the wait.
    const std::string toast = "Arrived " + std::to_string(&one - cases);
    moves().StartMove(DirectMoveManager::COMMON, one.move, toast);
    waitFor(toast), pass(1);
    EXPECT_EQ(scene(), one.scene);
    // The comparison turns the bool into 0 or 1, so it also fails when two popups are open.
    EXPECT_EQ(popups(), one.popup != PopupType::NONE);
    EXPECT_TRUE(one.popup == PopupType::NONE || PopupManager::GetPopupRoot(one.popup));
    EXPECT_FALSE(moves().HasWork());
    if (one.popup != PopupType::NONE) picture("shortcut_" + std::to_string(one.move));
  }
}

TEST_F(LobbyFrames, AShortcutToWhatIsMissingSaysSo) {
  for (const Move move : {Move::FRIEND, Move::MISSION, Move::SHOP_GOLD}) {
    go(SCENE_CHANNEL);
    // A toast from the previous round would pass for this round's answer, so it has to fade first.
    waitUntil([this] { return !shows("not open yet"); });
    moves().StartMove(DirectMoveManager::COMMON, move), pass(1);
    // Three outcomes count as an answer: a popup, the shop's scene or the toast. What may not
    // happen is that the shortcut ends silently.
    EXPECT_TRUE(popups() > 0 || scene() == SCENE_SHOP || shows("not open yet")) << move;
    EXPECT_FALSE(moves().HasWork());
    PopupManager::CloseAllPopup();
  }
}

TEST_F(LobbyFrames, OfTwoChangesThatWaitForAPopupTheLaterOneHolds) {
  open(PopupType::OPTION);
  // Both changes are asked for while the options are open, so neither happens yet. Closing the
  // popup lets the later one through, and the samples' scene is never shown as the result.
  global().ChangeScene(SCENE_GOODS_old), global().ChangeScene(SCENE_CHANNEL);
  back(), pass(1);
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  EXPECT_TRUE(canTap("btn_03"));
  back(), pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  // If the lobby were its own previous scene, going back from it would lead nowhere.
  EXPECT_NE(global().GetPrevScene(), SCENE_LOBBY);
}

TEST_F(LobbyFrames, TheBackKeyClosesOneThingAtATimeAndThenAsksToQuit) {
  go(SCENE_CHANNEL), tap("btn_03");
  ASSERT_EQ(popups(), 1);
  back();
  EXPECT_TRUE(popups() == 0 && scene() == SCENE_CHANNEL);
  back(), pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  // The second pass shows that closing the question with the back key doesn't use it up: the next
  // press asks again.
  for (int time = 0; time < 2; ++time) {
    back();
    EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::ENDING));
    back();
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(LobbyFrames, PurchasesAreRestoredAgainAfterAnAbsenceOnAnyScreen) {
  // The restoration at login has to be over first, or the flag would be false below without the
  // pause having done anything.
  waitUntil([] { return lobbyState()._RestoreItemExecuted; });
  go(SCENE_CHANNEL);
  // Pausing and resuming stands for the absence. It is done in the channels, since the reset may
  // not depend on the lobby being shown.
  world().pause(true), world().pause(false);
  EXPECT_FALSE(lobbyState()._RestoreItemExecuted);
}

TEST_F(LobbyFrames, AHiddenHudKeepsUpWithTheWalletAndTheChat) {
  GUIhud::SetActiveHUD(false);
  go(SCENE_CHANNEL);
  EXPECT_FALSE(sees("gold/cell"));
  global().WalletInfo.gold_value = 4321;
  // The wallet was written directly, so the event that tells the HUD of it is published by hand,
  // while the HUD is still hidden.
  engine::Broker::common().publish(EVENT_BASE_HUD_UPDATE{});
  GUIhud::UpdateHudChat("Anyone for a match?"), GUIhud::UpdateHudGuildChat("Raid at eight");
  GUIhud::SetActiveHUD(true), pass(0.5);
  EXPECT_EQ(textOf("gold/cell"), "4,321");
  EXPECT_TRUE(shows("Anyone for a match?"));
  // Eight seconds are enough for both chat lines to run out, and the band behind them goes as
  // well.
  picture("hud_with_chat"), pass(8);
  EXPECT_FALSE(shows("Raid at eight"));
  EXPECT_FALSE(shows("Anyone for a match?"));
  EXPECT_FALSE(sees("Backgorund/band"));
}

TEST_F(LobbyFrames, OnlyTheBestThreeOfAMiniGameHaveARewardAndOnlyOnce) {
  const auto& held = miniGames().userMiniGameRankingExistsReward;
  // Rank 0 stands for no reward, like rank 4, just beyond the best three. The order matters too: 4
  // after 1 shows that a reward is taken back, and 3 comes last so that one is held for the step
  // below.
  for (const auto& [rank, hasReward] : {std::pair{0, false}, {1, true}, {4, false}, {3, true}}) {
    P_GC_MINIGAME_RANKING_EXISTS_REWARD told;
    told.rank = rank;
    player().send(told), pass(0.1);
    EXPECT_EQ(held.HaveReward(), hasReward) << rank;
  }
  player().send(P_GC_MINIGAME_RANKING_GET_REWARD()), pass(0.1);
  EXPECT_FALSE(held.HaveReward());
}

TEST_F(LobbyFrames, AStoryThatEndsBeforeTheLoginHasTellsThePlayer) {
  // Three things are set up by hand: a story in play, its scene, and a login whose packets haven't
  // all come. Returning to the lobby in that state has to end in a message the player can confirm.
  gameState<StoryMatch>().isPlaying = true;
  global().currentScene = SCENE_RUN;
  global()._lobbyPacketReceiveFinished = false;
  global().ChangeScene(SCENE_LOBBY);
  waitFor("The match could not be opened.");
  EXPECT_TRUE(canTap("btn_ok"));
  tap("btn_ok"), pass(3);
}

TEST_F(LobbyFrames, AShortcutIsRefusedWithItsReason) {
  const std::pair<Move, const char*> cases[] = {
      {Move::GOODS_SCENE, "Equipment opens at level 4."},
      {Move::SKILLCARD_ENCHANT, "Cards can be enchanted from level 6."},
      {Move::TOURNAMENT, "You can't go there right now."}};
  // Level 3 lies just below the first limit of 4, and the tournament is cleared so that its
  // shortcut has nowhere to lead.
  reach(3);
  tournaments().tournamentInfo.info.reset();
  for (const auto& [move, reason] : cases) {
    moves().StartMove(DirectMoveManager::COMMON, move);
    waitFor(reason);
    EXPECT_FALSE(moves().HasWork());
  }
  EXPECT_FALSE(DirectMoveManager::CanMove(Move::TIME_BOX, true));

  // The ban is a reason apart from the level, so it gets a shortcut of its own.
  global().gameRecordInfo.ladderBan = 1;
  moves().StartMove(DirectMoveManager::COMMON, Move::PLAY_BOX);
  waitFor("This is closed while you are banned from the ladder.");
}

TEST_F(LobbyFrames, EveryShortcutHasAPlaceAndLeadsToASceneThatWorks) {
  for (int32_t code = 1; code < Move::MAX; ++code) {
    // Codes without a target scene have nowhere to lead and are passed over. For the others the
    // code has to survive the way through GetMoveType unchanged.
    if (DirectMoveManager::GetTargetScene(Move{code}) == SCENE_NONE) continue;
    EXPECT_EQ(DirectMoveManager::GetMoveType(code), code);
    moves().StartMove(DirectMoveManager::COMMON, Move{code}), pass(0.3);
    // The pointer is checked first, as there may be no current screen during a change of scene.
    EXPECT_TRUE(DirectMoveManager::currentScreen() && DirectMoveManager::currentScreen()->activeInHierarchy())
        << code;
  }
}

TEST_F(LobbyFrames, AGuildNameIsRefusedForItsFirstProblem) {
  for (const auto& [name, reason] :
       {std::pair{"가", "A guild's name has 2 to 12 letters."}, {"a#b[c", "\"[\" can't be used here."}}) {
    EXPECT_FALSE(util::IsPossibleGuildName(name));
    waitFor(reason), tap("btn_ok");
  }
  // Nine letters, which are 27 bytes in UTF-8: accepted because the limit of 12 is one of letters.
  EXPECT_TRUE(util::IsPossibleGuildName("주사위왕국의기사단"));
}

TEST_F(LobbyFrames, TheTrayShowsWhereOneIsAndWhatIsLocked) {
  reach(3);
  ShopNavigation::Create(*DirectMoveManager::currentScreen())->Initialize(0, SHOP_NAVI_STATE::CHARACTER);
  // The menu's buttons aren't visible in the frame of the tray's creation, but half a second later
  // they are.
  EXPECT_FALSE(sees("menu/btn_topaz"));
  pass(0.5);
  EXPECT_TRUE(sees("btn_character/on") && !sees("btn_shop/on") && shows("Lv. 4"));
  picture("shop_tray");
  // A locked button tells its reason and stays put, and the tray remains usable: the next tap
  // still leads to the shop.
  tap("menu/btn_goods"), waitFor("Equipment opens at level 4.");
  tap("menu/btn_topaz"), waitUntil([this] { return scene() == SCENE_SHOP; });
}

TEST_F(LobbyFrames, AGateLocksItsRangeAndTellsWhereItEnds) {
  engine::Object& control = engine::Object::create("control");
  // The object is inactive while the gate is added and filled in, so that the gate doesn't start
  // with empty fields. Below, switching it off and on makes it check the new level.
  control.setActive(false);
  auto& gate = control.add<ShowToastComp>();
  gate.ToastKey = "level_lock_common";
  gate._goLock = engine::Object::create("lock");
  gate._info = {CONDITION_INFO::CONDITION_TYPE::LEVEL_LIMIT, 0, 9, {}};
  // The range 0 to 9 includes its upper end: level 9 is locked and level 10 is free. The toast
  // therefore names 10, one more than the range's end.
  for (const auto& [level, isLocked] : {std::pair{10, false}, {9, true}}) {
    reach(level), control.setActive(false), control.setActive(true), pass(0.1);
    EXPECT_EQ(gate._goLock->active(), isLocked);
  }
  gate.ShowToast(), waitFor("This opens at level 10.");
}

TEST_F(LobbyFrames, PartsOfATemplateHideByVeyAndServerAndOpenTheirPage) {
  engine::Object &control = engine::Object::create("control"), &target = engine::Object::create("target");
  control.setActive(false);
  auto& limit = control.add<ActiveObjectByLimit>();
  limit._target = target;
  // Both bounds are 0, yet the target appears only from 100,000,000 Vey on, so the limit isn't
  // taken from these fields.
  limit._conditionInfo = {CONDITION_INFO::CONDITION_TYPE::VEY_LIMIT, 0, 0, {}};
  for (const auto& [vey, isShown] : {std::pair{99'999'999, false}, {100'000'000, true}}) {
    global().WalletInfo.vey_value = vey;
    control.setActive(false), control.setActive(true), pass(0.1);
    EXPECT_EQ(target.active(), isShown);
  }

  for (const bool isListed : {false, true}) {
    engine::Object& part = engine::Object::create("part");
    // Adding !isListed shifts the entry by one. With false the list holds another server's number
    // and the part stays; with true it holds the current one and the part hides.
    part.add<SetActiveByServerType>().serverTypeList = {int(global()._versionServerType) + !isListed};
    pass(0.1);
    EXPECT_EQ(part.active(), !isListed);
  }

  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  auto& link = control.add<LinkURLComp>();
  link.LinkURL_KR_AOS = "https://example.org/kr";
  // Only the Korean address is filled in, so this tap opens nothing. After the English one is
  // added, the same tap opens one page.
  link.onClick(), pass(0.1);
  EXPECT_THAT(desktop::heard("CommonPlugin.ShowWebviewByUI"), testing::IsEmpty());
  link.LinkURL_EN_AOS = "https://example.org/en";
  link.onClick(), pass(0.1);
  EXPECT_THAT(desktop::heard("CommonPlugin.ShowWebviewByUI"), testing::SizeIs(1));
}

}  // namespace
