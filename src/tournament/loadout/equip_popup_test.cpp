#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/adverts.h"
#include "servers/tournament.h"
#include "servers/tournament_loadout.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/text_of.h"
#include "tournament/loadout/equip_arg.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using Ban = TournamentItemBan;

// While loadouts may be changed.
struct TournamentLoadout : Playing {
  servers::TournamentLoadouts& stored() { return player().state<servers::TournamentLoadouts>(); }

  void openFor(Ban::EContent content) {
    open({.popupType = PopupType::TOURNAMENT_EQUIP, .arg = TournamentEquipArg{content}});
  }
  void beginCup() {
    servers().state<servers::Cup>().begin(10);
    waitUntil([] { return Ban::GetContentTiming(Ban::Tournament) == Ban::PresetT1; });
    schedules().SubCharacterCount = 3;
  }
};

TEST_F(TournamentLoadout, EachStageGetsItsOwnOne) {
  beginCup();
  int applied = 0;
  open({.popupType = PopupType::TOURNAMENT_EQUIP, .okAction = [&] { ++applied; }});
  pass(0.5);
  picture("presets_empty");
  EXPECT_TRUE(shows("Round 1") && shows("Round 2")) << "as in the cup's calendar";
  EXPECT_TRUE(shows("Round 3, Final: to be set up after Round 2."));
  tap("character/off");
  pass(0.4);
  tap("list_right/info_name");
  picture("presets_characters");
  tap("btn_equip");
  pass(0.4);
  tap("character_list_2");
  pass(0.4);
  tap("list_right/info_name");
  tap("btn_equip");
  pass(0.5);
  tap("SkillSlot_04/SKILLCARD_SMALL_LIST");
  pass(0.4);
  tap("list_left/info_name");
  tap("btn_equip");
  pass(2);
  picture("presets_begun");
  drag("SkillSlot_04/SKILLCARD_SMALL_LIST", "SkillSlot_01/SKILLCARD_SMALL_LIST", 0.5);
  pass(0.5);
  picture("presets_dragged");
  dragBy("SkillSlot_01/SKILLCARD_SMALL_LIST", {0, -300}, 0.5);
  pass(1);  // onto nothing: it goes back
  tap("btn_auto");
  pass(0.3);
  picture("presets_filled");
  drag("PI_GOODS_01/ITEM_GOODS_SMALL", "PI_GOODS_03/ITEM_GOODS_SMALL", 0.5);
  pass(1);
  picture("presets_goods_dragged");
  tap("btn_next");
  pass(0.3);
  picture("presets_next");

  tap("btn_ok");
  picture("presets_question");
  tap("OK");
  pass(0.5);
  EXPECT_EQ(applied, 1);
  EXPECT_EQ(popups(), 0);
  ASSERT_EQ(stored().cup.size(), 2u);
  EXPECT_TRUE(tournamentItemBan().IsValidEquipItem(Ban::Tournament));
  const USER_TOURNAMENT_EQUIP_INFO& first = stored().cup.at(4);
  EXPECT_GT(first.characterSubSeq[0], 0) << "the places fill up from the left";
  EXPECT_TRUE(tournamentItemBan().IsLock(TournamentItem::Character, first.characterSeq));
  EXPECT_NE(first.characterSeq, stored().cup.at(3).characterSeq);
}

TEST_F(TournamentLoadout, TwoQuickTapsOnAPlaceOpenItsList) {
  beginCup();
  openFor(Ban::Tournament);
  pass(1);
  const engine::Vec2 place = sight::middleOf(the("SkillSlot_04/SKILLCARD_SMALL_LIST"));
  tapWithoutWaiting(*this, place);
  pass(0.1);
  tapWithoutWaiting(*this, place);
  pass(1);
  EXPECT_TRUE(sees("list_left/info_name"));
}

TEST_F(TournamentLoadout, TheLastRoundsGetTheirsInThePauseBeforeThem) {
  beginCup();
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  cup.moveOn(cup.info.timestampForStageEnd[2] + 2 - servers().clock.now());
  pass(2);
  while (popups() > 0) {
    back();
    pass(1);
  }
  open(PopupType::TOURNAMENT_EQUIP);
  pass(0.5);
  picture("presets_last_rounds");
  EXPECT_TRUE(shows("Round 3") && shows("Final"));
  EXPECT_FALSE(shows("to be set up after"));
}

TEST_F(TournamentLoadout, EquipmentOfTheLastTournamentWhoseTermEndsGivesWay) {
  beginCup();
  const auto save = [this] {
    openFor(Ban::Tournament);
    tap("btn_auto");
    tap("btn_next");
    tap("btn_auto");
    tap("btn_ok");
    pass(1);
    return stored().cup.at(4).goodsSeq[0];
  };
  const int64_t worn = save();
  ASSERT_GT(worn, 0);
  inventory().GetGoods(worn)->_userItemGoods.limittime = now() + 1;
  const int64_t other = save();
  EXPECT_GT(other, 0);
  EXPECT_NE(other, worn);
}

TEST_F(TournamentLoadout, StoredOnesThatComeLateAreShownAndNotReplaced) {
  beginCup();
  open(PopupType::TOURNAMENT_EQUIP);
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  const int64_t stored = this->stored().cup.at(4).characterSeq;
  ASSERT_GT(stored, 0);
  servers().refuse<P_CG_USER_TOURNAMENT_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_USER_TOURNAMENT_EQUIP);
  restart();
  while (popups() > 0) {
    back();
    pass(1);
  }
  open(PopupType::TOURNAMENT_EQUIP);
  pass(3);
  picture("presets_awaited");
  EXPECT_TRUE(shows("Loading..."));
  EXPECT_FALSE(sees("btn_ok") || sees("btn_auto") || sees("btn_my_item"));
  tap("character/off");
  EXPECT_FALSE(sees("list_right"));
  servers().restore();
  waitUntil([this] { return sees("btn_ok"); });
  picture("presets_came");
  EXPECT_FALSE(shows("Loading...") || sees("character/off"));
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(this->stored().cup.at(4).characterSeq, stored);

  servers().refuse<P_CG_USER_TOURNAMENT_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_USER_TOURNAMENT_EQUIP);
  restart();
  while (popups() > 0) {
    back();
    pass(1);
  }
  open(PopupType::TOURNAMENT_EQUIP);
  pass(32);
  EXPECT_TRUE(sees("btn_ok") && sees("character/off"));
  servers().restore();
  waitUntil([this] { return !sees("character/off"); }, 60);
}

TEST_F(TournamentLoadout, WhoIsToldOfNoneCanSetThemUp) {
  beginCup();
  servers().refuse<P_CG_USER_TOURNAMENT_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_USER_TOURNAMENT_EQUIP);
  restart();
  while (popups() > 0) {
    back();
    pass(1);
  }
  open(PopupType::TOURNAMENT_EQUIP);
  pass(10);
  EXPECT_FALSE(sees("btn_ok"));
  pass(21);
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  EXPECT_FALSE(stored().cup.empty());
}

TEST_F(TournamentLoadout, StoredOnesThatComeVeryLateReplaceNoChoice) {
  beginCup();
  open(PopupType::TOURNAMENT_EQUIP);
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  servers().refuse<P_CG_USER_TOURNAMENT_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_USER_TOURNAMENT_EQUIP);
  restart();
  while (popups() > 0) {
    back();
    pass(1);
  }
  open(PopupType::TOURNAMENT_EQUIP);
  pass(31);
  tap("btn_auto");
  tap("btn_next");
  servers().restore();
  waitUntil([] { return tournamentItemBan().isTold(Ban::Tournament); }, 60);
  pass(1);
  EXPECT_TRUE(sees("character/off")) << "nothing was chosen for this stage";
  tap("btn_prev");
  EXPECT_FALSE(sees("character/off"));
}

struct KoreanLoadout : TournamentLoadout {
  KoreanLoadout() { language = "kr"; }
};

TEST_F(KoreanLoadout, FitsItsWindow) {
  beginCup();
  open(PopupType::TOURNAMENT_EQUIP);
  pass(0.5);
  picture("presets_kr");
}

TEST_F(TournamentLoadout, ClosesWithItsTimeAndAsksBeforeChangesAreLost) {
  beginCup();
  open(PopupType::TOURNAMENT_EQUIP);
  pass(0.5);
  tap("btn_my_item");
  pass(0.3);
  back();
  picture("presets_leaving");
  EXPECT_TRUE(shows(text::of("preset_close_guide")));
  tap("Cancel");
  pass(0.5);
  EXPECT_EQ(popups(), 1);
  servers().refuse<P_CG_USER_TOURNAMENT_EQUIP>(PACKET_ERROR_CODE::ERROR_USER_TOURNAMENT_EQUIP);
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  EXPECT_EQ(popups(), 1) << "what was set up is still there";
  EXPECT_FALSE(tournamentItemBan().IsValidEquipItem(Ban::Tournament));
  servers().state<servers::Cup>().moveOn(servers::Cup::registration + servers::Cup::pause);
  pass(2);
  EXPECT_EQ(popups(), 0);
  open(PopupType::TOURNAMENT_EQUIP);
  EXPECT_EQ(popups(), 0);
}

TEST_F(TournamentLoadout, ASaveInTheLastMomentCounts) {
  beginCup();
  int applied = 0;
  open({.popupType = PopupType::TOURNAMENT_EQUIP, .okAction = [&] { ++applied; }});
  pass(0.5);
  servers().delay<P_CG_USER_TOURNAMENT_EQUIP>(3);
  tap("btn_ok");
  tap("OK");
  pass(0.3);
  player().send(P_GC_UPDATE_ADVERTISING());  // lifts the lock
  servers().state<servers::Cup>().moveOn(servers::Cup::registration + servers::Cup::pause);
  pass(4);
  EXPECT_EQ(applied, 1);
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(tournamentItemBan().loadouts(Ban::Tournament).empty());
}

TEST_F(TournamentLoadout, ASaveThatNobodyAnswersCostsNoConnection) {
  beginCup();
  open(PopupType::TOURNAMENT_EQUIP);
  pass(0.5);
  servers().delay<P_CG_USER_TOURNAMENT_EQUIP>(servers::Servers::forever);
  tap("btn_ok");
  tap("OK");
  waitFor(text::of("web_not_reached"), 40);
  tap("btn_ok");
  EXPECT_TRUE(net::isConnected() && canTap("btn_auto")) << "what was set up is still there";
}

TEST_F(TournamentLoadout, ALeagueMayLendTheCardsAndLeaveOutTheEquipment) {
  const int64_t now = ::now(), midnight = now / 86400 * 86400;
  auto& today = schedules()._scheduleLeagueTournamentTimeInfos.emplace()[0];
  today.userCount = 64;
  today.startWeek = TimeManager::NowDayOfWeek();
  today.matchEndTime = today.finalEndTime = 86399;
  league().info.emplace().limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_SKILLCARD;
  auto& times = league().timeInfo.emplace();
  times.registStartTime = midnight;
  times.registEndTime = now + 100;
  times.matchStartTime = now + 1000;
  league()._tournamentPlayInfo.emplace();

  openFor(Ban::LeagueTournament);
  pass(0.5);
  tap("SkillSlot_01/SKILLCARD_SMALL_LIST");
  pass(0.4);
  tap("list_left/info_name");
  picture("league_lent");
  tap("btn_equip");
  pass(0.5);
  tap("btn_auto");
  pass(2);
  picture("league_cards");
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  EXPECT_EQ(popups(), 0);
  std::set<int32_t> lent;
  for (const USER_TOURNAMENT_EQUIP_INFO& one : stored().league) {
    EXPECT_GT(one.stage, 0);
    lent.insert(one.skillcardID.begin(), one.skillcardID.end());
  }
  EXPECT_EQ(lent.size(), 27u) << "no two stages share a card";

  league().info->limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_GOODS;
  openFor(Ban::LeagueTournament);
  pass(0.5);
  tap("btn_auto");
  pass(0.3);
  picture("league_without_goods");
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  for (const USER_TOURNAMENT_EQUIP_INFO& one : stored().league) {
    EXPECT_GT(one.skillcardSeq[0], 0) << "the player's own cards";
    EXPECT_LT(std::ranges::max(one.goodsSeq), 1);
  }
  openFor(Ban::LeagueTournament);
  pass(0.5);
  times.registEndTime = now - 1;
  pass(2);
  EXPECT_TRUE(shows(text::of("preset_time_end")));
  EXPECT_EQ(popups(), 0);
}

TEST_F(TournamentLoadout, TheFinalHasThreeGames) {
  servers().state<servers::Cup>().cancel();
  pass(1);
  tap("btn_ok");
  schedules()._scheduleTournamentTimeInfo.reset();
  const int64_t now = ::now();
  auto& times = schedules()._scheduleFinalTournamentTimeInfo.emplace();
  times.timestampForRegistrationBegin = now - 100;
  times.timestampForRegistrationEnd = now + 100;
  times.timestampForDoingMatchBegin = now + 200;
  times.timestampForDoingMatchEnd = now + 900;
  tournamentItemBan().SetUserTournamentEquipInfos(Ban::FinalTournament, stored().finals);
  openFor(Ban::FinalTournament);
  pass(0.5);
  tap("deck_3");
  picture("final_loadouts");
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  EXPECT_EQ(popups(), 0);
  for (const USER_TOURNAMENT_EQUIP_INFO& one : stored().finals) EXPECT_TRUE(servers::isComplete(one));
  openFor(Ban::FinalTournament);
  pass(0.5);
  EXPECT_FALSE(sees("character/off")) << "they are there again";
  times.timestampForRegistrationEnd = now - 1;
  pass(2);
  EXPECT_EQ(popups(), 0);
}

}  // namespace
