#include "net/messages/hardcore.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/lobby_events.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "modes/hardcore/hardcore_slots.h"
#include "net/messages/matching.h"
#include "servers/hardcore.h"
#include "servers/owned_items.h"
#include "servers/tournament.h"
#include "testing/match_end.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "testing/shown_popups.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/label.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// On a Friday, when the mode is open.
struct HardcoreMode : Playing {
  HardcoreMode() { startsByItself = false; }
  void begin() {
    servers().clock.set(TimeManager::ToUTCTime("2026-06-19 12:00:00"));
    start();
    while (popups() > 0) {
      back();
      pass(1);
    }  // the news of another day
  }
  void beginJoined() {
    auto& mode = player().state<servers::HardcoreMode>();
    mode.info.actived = true;
    mode.info.hardcoreToken = 30;
    begin();
    go(SCENE_CHANNEL);
    tap("btn_hardcore");
    pass(1);
  }
  const USER_HARDCORE_INFO& record() { return player().state<servers::HardcoreMode>().info; }
  const USER_HARDCORE_EQUIP_INFO& loadout() { return player().state<servers::HardcoreMode>().equip; }
};

TEST_F(HardcoreMode, IsSwitchedOnForATicketThenASlotIsEnhancedAndAMatchStarts) {
  begin();
  const auto tickets = [] { return inventory().GetOtherItemCount(ITEM_TYPE_HARDCORE_TICKET, -1); };
  const int32_t before = tickets();
  go(SCENE_CHANNEL);
  tap("btn_hardcore");
  pass(1);
  picture("hardcore_invite");
  EXPECT_TRUE(shows(text::of("hardcore_popup_use_ticket", "28 days")));
  tap("hardcore_invite/btn_ok");
  pass(1);
  picture("hardcore_on");
  EXPECT_TRUE(record().actived);
  EXPECT_EQ(tickets(), before - 1);
  EXPECT_FALSE(sees("hardcore_invite"));

  tap("btn_hardcore");
  pass(1);
  picture("hardcore_slots");
  tap("btn_enhance");
  EXPECT_TRUE(shows("@hardcore_select_enhance_slot"));
  tap("goods_1");
  picture("hardcore_slot_chosen");
  tap("btn_enhance");
  tap("btn_ok");
  pass(0.3);
  picture("hardcore_enhanced");
  EXPECT_EQ(record().goodsSlotEnchant[0], 1);
  EXPECT_EQ(record().hardcoreToken, 29);
  tapTwiceQuickly(*this, "btn_enhance");
  pass(0.3);  // the same slot again, without a question
  EXPECT_EQ(record().goodsSlotEnchant[0], 2) << "paid once";

  back();
  pass(0.5);
  picture("hardcore_entry");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  const auto asked = servers().heard<P_CG_AUTO_MATCH>();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_TRUE(asked[0].isHardcore);
  EXPECT_EQ(global().RoomInfo.userHardcore[0], 1);
  pass(3);
  picture("hardcore_match");

  endMatch(*this, true);
  tap("@match_again");
  tap("btn_ok");
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::HARDCORE_SETTING); }, 30);
}

TEST_F(HardcoreMode, ALossIsNoReasonToStrengthenWhatIsNotPlayedWith) {
  beginJoined();
  back();
  pass(0.5);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  endMatch(*this, false);
  picture("hardcore_lost");
  EXPECT_TRUE(shows("@match_again"));
  EXPECT_FALSE(sees("stronger"));
}

TEST_F(HardcoreMode, TakesNoTicketForARoundThatHasEndedMeanwhile) {
  begin();
  go(SCENE_CHANNEL);
  tap("btn_hardcore");
  pass(1);
  const int64_t end = schedules()._geniusSchedule.back().endTime + 1;
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  tap("hardcore_invite/btn_ok");
  waitUntil([this] { return !sees("hardcore_invite"); });
  EXPECT_TRUE(servers().heard<P_CG_HARDCORE_ACTIVE>().empty());
}

TEST_F(HardcoreMode, TheBackKeyClosesAnInvitationBeforeTheOfferBelowIt) {
  begin();
  go(SCENE_CHANNEL);
  tap("btn_hardcore");
  pass(1);
  P_GC_SUGGEST_GUEST invitation;
  invitation.pt = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  invitation.mapID = 1;
  invitation.hostID = servers().person(1).id;
  player().send(invitation);
  waitFor("invites you");
  pass(0.5);
  picture("hardcore_invited");
  back();
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(sees("hardcore_invite"));
  back();
  pass(0.5);
  EXPECT_FALSE(sees("hardcore_invite"));
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(HardcoreMode, AWonMatchPaysTokensAndTellsIt) {
  beginJoined();
  back();
  pass(0.5);
  player().state<USER_LP_BURNING_INFO>()._activeEndTime = servers().clock.now() + 900;  // not for this mode
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  endMatch(*this, true);
  pass(3);
  picture("hardcore_won");
  EXPECT_TRUE(sees("HARDCORE_BALLOON_INFO"));
  EXPECT_TRUE(shows("+3 HT"));
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
  EXPECT_EQ(record().hardcoreToken, 33);
  EXPECT_EQ(hardcore().UserHardcoreInfo.hardcoreToken, 33);

  servers().clock.set(schedules()._geniusSchedule.back().endTime);
  restart();
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD_RESULT) != nullptr; }, 30);
  picture("hardcore_season_end");
  EXPECT_TRUE(shows(text::of("s2687", 11)) && shows("50"));
  EXPECT_FALSE(record().actived) << "the next season takes another ticket";
  EXPECT_EQ(record().hardcoreToken, 33);
}

TEST_F(HardcoreMode, ALockedItemIsOpenedAndPutIntoItsSlot) {
  beginJoined();
  tap("info/btns/btn_open");
  pass(0.5);
  picture("hardcore_loadout");
  tap("tab2");
  pass(0.3);
  tap({"hardcore", "5"});
  picture("hardcore_open_question");
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(record().hardcoreToken, 25);
  tap({"item", "Cat"});
  picture("hardcore_item_chosen");
  tap("character/CHARACTER_SMALL_LIST");
  pass(0.5);
  picture("hardcore_item_equipped");
  EXPECT_EQ(loadout().character, 105);
  tap("character/CHARACTER_SMALL_LIST");
  EXPECT_EQ(popups(), 2) << "the slot tells about its item, and nothing waits for one any more";
  back();
  tap("tab1");
  pass(0.3);
  tap("btn_view");
  pass(0.5);
  picture("hardcore_item_info");
}

TEST_F(HardcoreMode, ItemsTellAboutThemselvesAndChangePlaces) {
  beginJoined();
  tap("btn_guide");
  picture("hardcore_guide");
  back();
  tap("info/btns/btn_open");
  pass(0.5);
  const auto popupTells = [](std::string_view name) {
    return std::ranges::any_of(shownPopups().back()->allInChildren<widget::Label>(), [&](const auto& label) {
      return sight::textOf(*label).find(name) != std::string::npos;
    });
  };
  for (const auto& [slot, name] : {std::pair("character/CHARACTER_SMALL_LIST", "Fox"),
                                   {"ITEM_DICE_SMALL", "Ember Dice"},
                                   {"goods_1", "Lucky Coin"},
                                   {"SkillSlot_01", "Taxi!"}}) {
    tap(slot);
    picture(std::string("hardcore_about_") + slot[0]);
    EXPECT_TRUE(popups() == 2 && popupTells(name)) << slot;
    back();
  }
  const USER_HARDCORE_EQUIP_INFO before = loadout();
  drag("SkillSlot_01", "SkillSlot_05", 0.5);
  pass(0.5);
  EXPECT_EQ(loadout().skillcard[0], before.skillcard[4]);
  EXPECT_EQ(loadout().skillcard[4], before.skillcard[0]);
  drag("goods_2", "goods_7", 0.5);
  pass(0.5);
  EXPECT_EQ(loadout().goods[1], before.goods[6]);
  const size_t sent = servers().heard<P_CG_HARDCORE_EQUIP>().size();
  dragBy("goods_2", {0, 24}, 0.5);
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_HARDCORE_EQUIP>().size(), sent) << "it was dropped where it had been";
  picture("hardcore_swapped");
  for (const char* kind : {"tab1", "tab2", "tab3", "tab4"}) {
    tap(kind);
    pass(0.3);
    tap("btn_view");
    picture(std::string("hardcore_info_") + kind);
    const std::string first = sees("des/lb_desc") ? textOf("des/lb_desc") : "";
    tap("btn_tab_level_5");
    picture(std::string("hardcore_info_best_") + kind);
    if (!first.empty()) EXPECT_NE(textOf("des/lb_desc"), first) << "a higher slot makes it stronger";
    if (sees("btn_ability")) {
      tap("btn_ability");
      picture("hardcore_info_abilities");
    }
    back();
  }
}

TEST_F(HardcoreMode, VeyOpensItWithoutATicketAndAReserveStays) {
  std::erase_if(player().state<servers::Keepsakes>().others,
                [](const USER_ITEM_OTHER& item) { return item.itemtype == ITEM_TYPE_HARDCORE_TICKET; });
  const HARDCORE_CONFIG& config = *tables().HardcoreConfig;
  constexpr int64_t unit = 1'000'000'000'000;
  player().wallet.vey_value = (config.ticketBuyLimitVey + config.ticketBuyCost) * unit;
  begin();
  go(SCENE_CHANNEL);
  tap("btn_hardcore");
  pass(1);
  picture("hardcore_vey");
  tap("hardcore_invite/btn_ok");
  pass(0.5);
  EXPECT_FALSE(record().actived) << "the last Vey above the reserve is not enough";
  global().ownRecords().WalletInfo.vey_value = ++player().wallet.vey_value;
  tap("hardcore_invite/btn_ok");
  pass(1);
  EXPECT_TRUE(record().actived);
  EXPECT_GT(holdings().PrevWalletInfo.vey_value, global().WalletInfo.vey_value)
      << "all who show the wallet learn of it";
}

TEST_F(HardcoreMode, ARefusalLeavesSlotsAndTokensAsTheyWere) {
  beginJoined();
  tap("goods_1");
  servers().refuse<P_CG_HARDCORE_ENCHANT>(PACKET_ERROR_CODE::ERROR_TRIAL);
  tap("btn_enhance");
  tap("btn_ok");
  pass(0.5);
  picture("hardcore_refused");
  while (popups() > 1) back();
  EXPECT_EQ(textOf("hardcore/cell"), "30");
  EXPECT_EQ(hardcore().UserHardcoreInfo.goodsSlotEnchant[0], 0);
  servers().restore();
  tap("btn_enhance");
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(record().goodsSlotEnchant[0], 1);
}

TEST_F(HardcoreMode, ALostConnectionWhileASlotIsEnhancedIsTold) {
  beginJoined();
  servers().delay<P_CG_HARDCORE_ENCHANT>(servers::Servers::forever);
  tap("goods_1");
  tap("btn_enhance");
  tap("btn_ok");
  servers().cut();
  waitFor(connectionLost);
}

TEST_F(HardcoreMode, ACallToAMatchCanBeAnsweredWhileItsServiceHangs) {
  begin();
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  servers().delay<P_CG_USER_HARDCORE_INFO>(servers::Servers::forever);
  go(SCENE_CHANNEL);
  pass(1);
  EXPECT_TRUE(canTap("btn_03")) << "other matches need no hardcore mode";
  tap("btn_hardcore");
  cup.moveOn(cup.info.timestampForStageBegin[3] + 5 - servers().clock.now());
  waitFor("@Tournament_73");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  EXPECT_TRUE(canTap("Match_Start_Button"));
}

TEST_F(HardcoreMode, IsOpenInTheNextSeasonToWhoWasInTheLobbyMeanwhile) {
  begin();
  const int64_t nextSeason = TimeManager::ToUTCTime("2026-07-24 12:00:00");
  servers().clock.set(nextSeason);
  TimeManager::SetUTCStandard(nextSeason);
  pass(2);
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_CHANNEL);
  pass(1);
  tap("btn_hardcore");
  EXPECT_TRUE(sees("hardcore_invite"));
}

TEST_F(HardcoreMode, ItsRankingTellsWhatTheSeasonPays) {
  beginJoined();
  back();
  back();
  go(SCENE_LOBBY);
  tap("btn_ranking");
  pass(1);
  tap("tab/hardcore");
  tap("btn_reward_view");
  pass(0.5);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD));
  picture("hardcore_rewards");
  EXPECT_TRUE(shows("101+"));
  EXPECT_TRUE(shows("06/10 00:00:00 - 07/15 00:00:00")) << "the season has five rounds";
}

struct KoreanHardcoreMode : HardcoreMode {
  KoreanHardcoreMode() { language = "kr"; }
};

TEST_F(KoreanHardcoreMode, Fits) {
  begin();
  go(SCENE_CHANNEL);
  tap("btn_hardcore");
  pass(1);
  picture("kr_hardcore_invite");
  tap("hardcore_invite/btn_ok");
  pass(1);
  tap("btn_hardcore");
  pass(1);
  tap("goods_1");
  picture("kr_hardcore_slots");
  tap("btn_guide");
  picture("kr_hardcore_guide");
  back();
  tap("info/btns/btn_open");
  pass(0.5);
  picture("kr_hardcore_loadout");
  for (const char* kind : {"tab1", "tab2", "tab3", "tab4"}) {
    tap(kind);
    pass(0.3);
    tap("btn_view");
    picture(std::string("kr_hardcore_info_") + kind);
    back();
  }
  back();
  pass(0.5);
  picture("kr_hardcore_entry");
}

}  // namespace
