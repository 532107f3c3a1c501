#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/holdings.h"
#include "app/lobby_state.h"
#include "app/privileges.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/records/war_constants.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "items/owned/inventory.h"
#include "lobby/match_setting/match_choice.h"
#include "match/entry/match_making.h"
#include "net/messages/matching.h"
#include "net/messages/membership.h"
#include "net/messages/national_war.h"
#include "net/messages/offers.h"
#include "net/messages/owned_items.h"
#include "servers/guild.h"
#include "servers/match/hosted_match.h"
#include "servers/servers.h"
#include "testing/log_watch.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/text_of.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

namespace {

using Play = Define::PLAY_TYPE;
using Select = SELECT_PLAY_TYPE;

struct MatchSetting : Playing {
  void prepare(Select::Type selection = Select::MATCH) {
    open({.popupType = PopupType::POPUP_GAME_SETTING,
          .arg = GameSettingArg{._selectPlayType = selection, ._isHost = true}});
  }
  void tapBesideTheDrawer() { tapAt({engine::Screen::width() - 20.0f, 100}); }
  P_CG_AUTO_MATCH request() {
    const auto heard = servers().heard<P_CG_AUTO_MATCH>();
    return heard.empty() ? P_CG_AUTO_MATCH() : heard.back();
  }
};

TEST_F(MatchSetting, MapDeckAndStartItemsLeadIntoTheMatch) {
  const int64_t gold = player().wallet.gold_value;
  go(SCENE_CHANNEL);
  tap("btn_03");
  picture("setting");
  EXPECT_EQ(textOf("START_ITEM/lb_price"), "1,300") << "the third item comes from the stock";
  tap("START_ITEM/item2");
  EXPECT_EQ(textOf("START_ITEM/lb_price"), "500");

  tap("btn_map_setting");
  tap("Grid/map_1");
  tap("Grid/map_2");
  tap("Grid/map_4");
  picture("setting_maps");
  tap("btn_ok");
  tap("user_info/btn_open");
  tap("deck_2");
  picture("setting_loadout");
  back();
  EXPECT_EQ(textOf("user_info/btn_open"), text::of("setting_deck_2"));

  tap("btn_start");
  EXPECT_EQ(request().playType, Play::PLAY_TYPE_GRADE_INDIVIDUAL_2);
  EXPECT_EQ(request().mapPresetID, (std::array<int32_t, 8>{1, 3})) << "the usual map cannot be left out";
  EXPECT_EQ(request().itemInfoID, (std::array{3, -1, -1, -1}));
  EXPECT_GT(request().userItemSeq_instance[2], 0);
  waitUntil([&] { return servers::HostedMatch::of(player()); });
  const auto match = servers::HostedMatch::of(player());
  EXPECT_EQ(player().decks.index, 1);
  EXPECT_EQ(player().wallet.gold_value, gold - 500);
  EXPECT_EQ(match->infoOf(player().id)._playMoney, match->seats()[0].money * 11 / 10);

  waitUntil([&] { return scene() == SCENE_GAME; }, 30);
  EXPECT_TRUE(global().RoomInfo.mapID == 1 || global().RoomInfo.mapID == 3);
  waitFor("@item_alert002", 30);
  EXPECT_EQ(global().WalletInfo.gold_value, gold - 500);
  EXPECT_EQ(inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_INSTANCE, 2), 4);
  picture("setting_start_item");
  match->setAutoPlay(player(), true);
  waitUntil([&] { return match->infoOf(player().id)._doubleDiceCount == 1; }, 60);
}

TEST_F(MatchSetting, ASkippedLessonLeadsOutAndNoOtherFollows) {
  global()
      .ownRecords()
      .privilegeInfo.tutorial[tables().GetTutorial("tutorial_instance_item")->tutorialIndex] = 0;
  engine::settings::remove("tutorial_map_setting");
  DataManager::get().LocalTutorialStates.erase("tutorial_map_setting");
  prepare();
  pass(1);
  tap("GUIDE_TUTORIAL/btn_skip");
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  EXPECT_FALSE(SceneMessageEx::current()->IsPlayingTutorial());
  prepare();
  pass(1);
  EXPECT_FALSE(sees("item1/select")) << "the items are as they were left";
}

TEST_F(MatchSetting, MapsAreTaughtWhereTheyCanBeChosen) {
  go(SCENE_CHANNEL);
  engine::settings::remove("tutorial_map_setting");
  DataManager::get().LocalTutorialStates.erase("tutorial_map_setting");
  for (const auto& [selection, areTaught] : {std::pair(Select::GUILD, false), {Select::MATCH, true}}) {
    prepare(selection);
    pass(1);
    EXPECT_EQ(bool(shows("@lesson_maps")), areTaught);
    if (!areTaught) back();
  }
}

TEST_F(MatchSetting, WhatWasLeftOutDuringItsLessonIsNotTakenNextTime) {
  global()
      .ownRecords()
      .privilegeInfo.tutorial[tables().GetTutorial("tutorial_instance_item")->tutorialIndex] = 0;
  prepare();
  pass(1);
  tapAt({300, 300});
  pass(1);
  EXPECT_FALSE(sees("item1/select"));
  tap("START_ITEM/item1");
  tap("btn_map_setting");
  tap("Grid/map_2");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(sees("item1/select"));
  EXPECT_FALSE(sees("item2/select")) << "another map changes nothing about them";
  servers().delay<P_CG_AUTO_MATCH>(servers::Servers::forever);
  tap("btn_start");
  PopupManager::CloseAllPopup();
  pass(1);
  prepare();
  EXPECT_TRUE(sees("item1/select"));
  EXPECT_FALSE(sees("item2/select"));
}

TEST_F(MatchSetting, WhatCameFreeIsNotBoughtOnceItCosts) {
  constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_INSTANCE;
  prepare();
  const std::string price = textOf("START_ITEM/lb_price");
  tap("btn_start");
  ASSERT_GT(request().userItemSeq_instance[2], 0);
  tap("btn_cancel");
  pass(2);
  const OtherItem stock = *inventory().GetOtherItem(kind, 2);
  inventory().RemoveOtherItem(stock.seq);
  prepare();
  EXPECT_EQ(textOf("START_ITEM/lb_price"), price);
  EXPECT_FALSE(sees("item3/select"));
  back();
  inventory().AddOrUpdateOtherItem(stock);
  prepare();
  EXPECT_TRUE(sees("item3/select")) << "it is free again";
}

TEST_F(MatchSetting, TooLittleGoldIsRefusedUntilLessIsChosen) {
  global().ownRecords().WalletInfo.gold_value = 600;
  prepare();
  tap("btn_start");
  picture("setting_lack");
  EXPECT_EQ(popups(), 2);
  EXPECT_TRUE(servers().heard<P_CG_AUTO_MATCH>().empty());
  back();
  tap("START_ITEM/item2");
  tap("top/btn_close");

  prepare();
  EXPECT_EQ(textOf("START_ITEM/lb_price"), "500") << "the choice is remembered";
  servers().delay<P_CG_AUTO_MATCH>(servers::Servers::forever);
  tap("btn_start");
  EXPECT_EQ(matchMaking()._curInstanceDic.size(), 2u);
}

TEST_F(MatchSetting, ThePrivilegeMakesStartItemsFree) {
  global().ownRecords().WalletInfo.gold_value = 0;
  global().ownRecords().privilegeInfo.freeInstanceItemIAP = true;
  prepare();
  EXPECT_EQ(textOf("START_ITEM/lb_price"), "0");
  tap("btn_start");
  EXPECT_EQ(request().itemInfoID, (std::array{3, 1, 2, -1}));
}

TEST_F(MatchSetting, EverySelectionLeadsToItsMatch) {
  const struct {
    Select::Type selection;
    int32_t playType;
    bool isAlone, canChange;
  } cases[] = {{Select::TEST, Play::PLAY_TYPE_AI_2, true, true},
               {Select::FREE, Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2, false, true},
               {Select::MATCH, Play::PLAY_TYPE_GRADE_INDIVIDUAL_2, true, true},
               {Select::MATCH_TEAM, Play::PLAY_TYPE_GRADE_TEAM_4, false, true},
               {Select::MATCH, Play::PLAY_TYPE_GRADE_TEAM_4, false, true},  // remembered
               {Select::GUILD, Play::PLAY_TYPE_GRADE_INDIVIDUAL_3_GUILD_MINOR, true, true},
               {Select::GUILD_TEAM, Play::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR, false, false},
               {Select::INVITE, Play::PLAY_TYPE_FREE_TEAM_INVITE_4, false, false},
               {Select::INVITE_GUILD, Play::PLAY_TYPE_FREE_TEAM_INVITE_4, false, false},
               {Select::NATIONAL_WAR, Play::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL, true, false},
               {Select::NATIONAL_WAR_TEAM, Play::PLAY_TYPE_NATIONAL_WAR_TEAM, true, false},
               {Select::NATIONAL_WAR_RESTRICT, Play::PLAY_TYPE_NATIONAL_WAR_RESTRICT_INDIVIDUAL, true, false},
               {Select::MATCHUP_ARENA, Play::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL, true, false}};
  for (const auto& one : cases) {
    keepAskedTeam(one.selection);
    const auto choice = MatchChoice::load({._selectPlayType = one.selection,
                                           ._isHost = true,
                                           ._invitePlayType = Play::PLAY_TYPE_FREE_TEAM_INVITE_4});
    EXPECT_EQ(std::tuple(choice._playType, choice.IsAlone(), choice.canChange),
              std::tuple(one.playType, one.isAlone, one.canChange))
        << one.selection;
  }
}

TEST_F(MatchSetting, AMapOfThePlayersLevelIsDrawnThoughItWasLeftOutBefore) {
  util::SaveMapList(std::array{1, 2});
  prepare();
  tap("btn_start");
  EXPECT_EQ(request().mapPresetID, (std::array<int32_t, 8>{1, 3, 4}));
}

TEST_F(MatchSetting, AMapForTwoSidesRefusesThreePlayers) {
  prepare(Select::FREE);
  tap("btn_map_setting");
  tap("Grid/map_4");
  tap("@setting_three");
  picture("setting_unfit");
  tap("btn_ok");
  EXPECT_FALSE(chosen::freeMap.exists());
  tap("btn_team");
  tap("btn_ok");
  EXPECT_EQ(textOf("Label_map"), "Moonlit Garden");
  tap("btn_map_setting");
  tap("Grid/map_2");
  back();
  tap("btn_start");
  EXPECT_EQ(global().RoomInfo.playType, Play::PLAY_TYPE_FREE_TEAM_INVITE_4);
  EXPECT_EQ(global().RoomInfo.mapID, 4);
}

TEST_F(MatchSetting, ThemeMapsStandOnFurtherPagesOfAMatchWithFriends) {
  prepare(Select::FREE);
  tap("btn_map_setting");
  tap("pages/btn_on");
  tap("Grid/map_2");
  picture("setting_themes");
  tap("Grid/map_2/btn_guide");
  picture("setting_theme_guide");
  EXPECT_EQ(textOf("THEME_GUIDE/about"), text::of("map_104_about"));
  EXPECT_EQ(textOf("line_2/text"), text::of("map_duvev_guide_2"));
  back();
  tap("btn_ok");
  EXPECT_EQ(textOf("Label_map"), "Golden Oasis");
  tap("btn_map_setting");
  EXPECT_EQ(textOf("pages/lb_page"), "2 / 9") << "it opens where the chosen map is";
  back();
  tap("btn_start");
  EXPECT_EQ(global().RoomInfo.mapID, 104);
}

TEST_F(MatchSetting, ARefusedDeckIsNotShownAsChosen) {
  servers().refuse<P_CG_EQUIP_USER_SKILLCARD>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  prepare();
  tap("user_info/btn_open");
  tap("deck_3");
  EXPECT_TRUE(the("card_deck").find("deck_1/on")->active());
  EXPECT_FALSE(the("card_deck").find("deck_3/on")->active());
}

TEST_F(MatchSetting, TheLoadoutTellsOfItsItems) {
  prepare();
  tap("user_info/btn_open");
  const std::pair<const char*, PopupType::Type> items[] = {
      {"SkillSlot_01/SKILLCARD_SMALL_LIST", PopupType::SKILL_LARGE},
      {"CHARACTER_SMALL_LIST", PopupType::COMPLETE_CHARACTER_INFO},
      {"dice_main/PI_DICE", PopupType::DICE_INFO},
      {"dice_second/PI_DICE", PopupType::DICE_INFO},
      {"PI_GOODS_01/ITEM_GOODS_SMALL", PopupType::GOODS_POPUP_INFO}};
  for (const auto& [item, popup] : items) {
    tap(item);
    EXPECT_TRUE(PopupManager::GetPopupRoot(popup)) << item;
    EXPECT_EQ(bool(sees("dice_status/second_dice")), std::string_view(item).starts_with("dice_second"));
    back();
    pass(1);
  }
  tap("switch_icon");
  EXPECT_TRUE(shows("@setting_goods_sub"));
}

TEST_F(MatchSetting, DecksByMapAreSavedOnlyWhenTheyChange) {
  prepare();
  tap("btn_preset");
  tap("btn_preset");
  EXPECT_TRUE(servers().heard<P_CG_MAP_PRESET_EQUIP>().empty());
  holdings().SkillDeckInfo.seq_list[2] = {};
  tap("btn_preset");
  tap("MapSlot_02/btn_preset_3");
  picture("setting_presets");
  tapBesideTheDrawer();
  EXPECT_EQ(global().EquipInfo.mapPresetInfo[1], (std::array{2, 2}));
  EXPECT_EQ(player().decks.seq_list[2], player().decks.seq_list[0]) << "an empty deck is filled";
  EXPECT_TRUE(servers().heard<P_CG_EQUIP_USER_SKILLCARD>().empty()) << "the other maps keep theirs";
}

TEST_F(MatchSetting, AMapIsPlayedWithTheDeckThatItWasGiven) {
  std::ranges::reverse(player().decks.seq_list[2]);
  prepare();
  tap("btn_preset");
  tap("MapSlot_01/btn_preset_3");
  back();
  const auto& inUse = player().decks.seq_list[player().decks.index];
  const int64_t first = servers::takeLoadout(player(), 1).equip.skillList.skillList[0].seq;
  EXPECT_EQ(first, player().decks.seq_list[2][0]);
  EXPECT_NE(first, inUse[0]);
  EXPECT_EQ(servers::takeLoadout(player(), 2).equip.skillList.skillList[0].seq, inUse[0]);
}

TEST_F(MatchSetting, TheLoadoutShowsSocketsAndLocks) {
  VIP_INFO grade = *global().curUserVipInfo;
  grade.grade = 0;  // below every deck
  const VIP_INFO* usual = std::exchange(global().ownRecords().curUserVipInfo, &grade);
  global().ownRecords().EquipInfo.dice = {
      .seq = 1, .iteminfo_dice_ID = 9, .enchant_value = 5, .hole = {7, 0, -1}, .dice_id = {4, -1, -1}};
  global().ownRecords().EquipInfo.secondDice = {.seq = 2, .iteminfo_dice_ID = 5, .enchant_value = 5};
  prepare();
  tap("user_info/btn_open");
  tap("deck_2");
  EXPECT_TRUE(shows("This deck opens at VIP 1."));
  EXPECT_TRUE(servers().heard<P_CG_EQUIP_USER_SKILLCARD>().empty());
  EXPECT_TRUE(sees("dice_second/grid/img_dice") && sees("dice_second/grid/Lock"));
  EXPECT_FALSE(sees("carve_empty"));
  EXPECT_FALSE(sees("dice_second/PI_DICE/warning"));
  picture("setting_sockets");
  global().ownRecords().EquipInfo.dice.enchant_value = 1;
  back();
  tap("user_info/btn_open");
  EXPECT_TRUE(sees("carve_empty"));
  EXPECT_FALSE(sees("dice_second/grid/img_dice"));
  EXPECT_TRUE(sees("dice_second/PI_DICE/warning")) << "the main dice is too weak for a second";
  global().ownRecords().curUserVipInfo = usual;
}

TEST_F(MatchSetting, APurchaseIsShownAtOnce) {
  prepare();
  global().ownRecords().privilegeInfo.freeInstanceItemIAP = true;
  P_GC_UPDATE_IAP_INFO bought;
  bought.privilegeInfo = global().privilegeInfo;
  player().send(bought);
  pass(1);
  EXPECT_EQ(textOf("START_ITEM/lb_price"), "0");
}

TEST_F(MatchSetting, AnExpiredCardAsksFirst) {
  global().ownRecords().EquipInfo.skillList.skillList[4].limittime = 1;
  prepare();
  tap("btn_start");
  tap("Cancel");
  EXPECT_TRUE(sees("card_deck"));
  back();
  tap("btn_start");
  tap("OK");
  EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), 1u);
}

TEST_F(MatchSetting, ASeriesStartsByItselfAndAChangeOfTheWarCloses) {
  int closed = 0;
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = Select::FREE},
        .cancelAction = [&] { ++closed; }});
  P_GC_NTF_WAR_STATE begun;
  begun.state = war_state::start;
  player().send(begun);
  pass(1);
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(shows("@do_not_enter_national_war"));
  for (const bool isGuest : {false, true}) {
    closed = 0;
    open({.popupType = PopupType::POPUP_GAME_SETTING,
          .arg = GameSettingArg{._isGuest = isGuest},
          .cancelAction = [&] { ++closed; }});
    player().send(P_GC_NTF_WAR_STATE());
    pass(1);
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(shows(isGuest ? "@war_closes_invitation" : "@war_closes_setting"));
  }
  global().SetAutoMatch(true);
  global().countAutoMatch(false);
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._isAutoMatch = true},
        .cancelAction = [&] { ++closed; }});
  EXPECT_EQ(request().fullAutoMatch, 2);
  EXPECT_EQ(closed, 2);
}

TEST_F(MatchSetting, ATapOnTheSettingThatTheWarClosesPaysForNothingBelow) {
  bool isPaid = false;
  open({.message = "Pay?", .okAction = [&] { isPaid = true; }});
  const engine::Vec2 place = sight::middleOf(the("btn_ok"));
  PopupManager::ShowPopupEx({.popupType = PopupType::POPUP_GAME_SETTING, .arg = GameSettingArg()});
  pass(1);
  player().send(P_GC_NTF_WAR_STATE());
  pass(0.3);
  ASSERT_EQ(popups(), 1);
  tapWithoutWaiting(*this, place);
  pass(0.5);
  EXPECT_FALSE(isPaid);
}

TEST_F(MatchSetting, ASeriesEndsWithTheWarThatClosesItsSetting) {
  global().ownRecords().UserMembershipInfo = {.groupID = 1,
                                              .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS};
  for (const bool isPanelOpen : {false, true}) {
    prepare(Select::MATCH);
    tap("btn_auto_settiing");
    tap("option5/on_off_bt");
    if (!isPanelOpen) tap("Ok_Button");
    player().send(P_GC_NTF_WAR_STATE());
    pass(1);
    EXPECT_EQ(popups(), 0);
    EXPECT_FALSE(global().IsAutoMatch()) << "the lobby would lead into a match";
  }
}

TEST_F(MatchSetting, ASeriesWaitsForNoFriend) {
  global().ownRecords().UserMembershipInfo = {.groupID = 1,
                                              .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS};
  prepare(Select::MATCH_TEAM);
  tap("btn_auto_settiing");
  tap("option5/on_off_bt");
  pass(0.3);
  picture("setting_no_series_with_friends");
  EXPECT_TRUE(shows("@automatch_toast_together"));
  tap("Ok_Button");
  global().SetAutoMatch(true);
  tap("btn_start");
  EXPECT_EQ(scene(), SCENE_ROOM);
  EXPECT_FALSE(global().IsAutoMatch());
  go(SCENE_LOBBY);
  global().SetAutoMatch(true);
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = Select::MATCH_TEAM, ._isAutoMatch = true}});
  pass(1);
  picture("series_with_friends");
  EXPECT_TRUE(canTap("btn_start")) << "another match is only prepared";
  EXPECT_FALSE(global().IsAutoMatch());
}

TEST_F(MatchSetting, ASeriesEndsWithTheMembership) {
  global().SetAutoMatch(true);
  player().send(P_GC_USER_MEMBERSHIP_INFO());
  pass(0.5);
  EXPECT_FALSE(global().IsAutoMatch());
  EXPECT_TRUE(shows("@automatch_membership_over"));
  picture("series_without_membership");
}

TEST_F(MatchSetting, AnInvitationLeadsThroughAllWindowsToTheRoom) {
  open(PopupType::MATCHUP_ARENA_GUIDE);
  open(PopupType::GUILD_MISSION_GUIDE);
  pass(0.5);
  prepare(Select::MATCH_TEAM);
  tap("btn_start");
  pass(2);
  EXPECT_EQ(scene(), SCENE_ROOM);
  EXPECT_TRUE(shows("@setting_map_drawn"));
}

TEST_F(MatchSetting, AutoPlayOptionsAreSentWhenTheirPanelCloses) {
  global().ownRecords().UserMembershipInfo = {};
  prepare();
  tap("btn_auto_settiing");
  tap("option1/on_off_bt");
  tap("option5/on_off_bt");
  EXPECT_TRUE(shows(text::of("automatch_toast_non")));
  picture("setting_auto_play");
  EXPECT_TRUE(servers().heard<P_CG_AUTOPLAY_OPTION>().empty());
  back();
  EXPECT_TRUE(lobbyState().userAutoplayOption.autoBetting);
  EXPECT_FALSE(global().IsAutoMatch());
  const auto sent = servers().heard<P_CG_AUTOPLAY_OPTION>();
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_TRUE(sent[0].option.autoBetting);
  EXPECT_EQ(popups(), 1);
}

TEST_F(MatchSetting, OnlyMatchesThatFollowEachOtherOfferASeries) {
  global().ownRecords().UserMembershipInfo = {.groupID = 1,
                                              .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS};
  for (const auto selection : {Select::FREE, Select::GUILD}) {
    prepare(selection);
    tap("btn_auto_settiing");
    tap("option5/on_off_bt");
    pass(0.3);
    picture("setting_no_series");
    EXPECT_TRUE(shows("@automatch_toast_kind"));
    tap("Ok_Button");
    back();
    EXPECT_FALSE(global().IsAutoMatch());
  }
}

TEST_F(MatchSetting, EveryMemberMayBeMatchedAutomatically) {
  using Class = Define::MEMBERSHIP_CLASS_TYPE;
  prepare();
  tap("btn_auto_settiing");
  for (const int32_t own : {Class::CLASS_A, Class::CLASS_SS}) {
    global().ownRecords().UserMembershipInfo = {.groupID = 1, .classType = own};
    global().SetAutoMatch(false);
    tap("option5/on_off_bt");
    tap("Ok_Button");
    EXPECT_TRUE(global().IsAutoMatch()) << own;
    tap("btn_auto_settiing");
    tap("option5/on_off_bt");
  }
}

TEST_F(MatchSetting, AGuildOffersItemsAndShowsItsEmblems) {
  global().ownRecords().EquipInfo.userGuildShop[0] = {.seq = 55, .productID = 2, .count = 3};
  inventory().RemoveOtherItem(inventory().GetGuildCoinSeq());
  prepare();
  tap("on/icon_emblem_01");
  EXPECT_TRUE(shows(text::of("guild_emblem_oak")));
  picture("setting_emblem");
  tap("off/icon_emblem_02");
  EXPECT_TRUE(shows("@s_emblem_offstring"));
  tap("guild_item/btn_open");
  tap("guild_item/item2");
  tap("guild_item/item3");
  EXPECT_TRUE(shows(text::of("guild_buff_luck_desc", "5%")));
  EXPECT_EQ(textOf("total/lb_price"), "200");
  picture("setting_guild");
  tapBesideTheDrawer();
  tap("btn_start");
  EXPECT_TRUE(shows(text::of("s_guild_donate_less")));
  global().SetAutoMatch(true);
  tap("btn_start");
  pass(10);
  picture("setting_series_out_of_tokens");
  EXPECT_TRUE(shows(text::of("s_guild_donate_less"))) << "it waits for who let the matches follow each other";
  global().SetAutoMatch(false);
  tap("OK");
  tap("guild_item/btn_open");
  tap("guild_item/item3");
  back();
  tap("btn_start");
  EXPECT_EQ(request().guildItemUseSeq, (std::array<int64_t, 5>{-1, 55, -1, -1, -1}));
}

TEST_F(MatchSetting, AnEmblemThatAnotherMemberWakesIsShown) {
  servers::Guild& own = *servers::guilds(servers()).of(player());
  prepare();
  pass(1);
  EXPECT_FALSE(sees("on/icon_emblem_02"));
  back();
  own.emblemEnds[2] = now() + 3600;
  servers().replace("/guild/GuildEmblem", [](const servers::WebRequest&) { return servers::success(); });
  prepare();
  pass(1);
  servers().restore();  // the service is a little behind
  waitUntil([this] { return bool(sees("on/icon_emblem_02")); }, 90);
}

TEST_F(MatchSetting, AGuildItemIsNotBoughtForMoreThanWasShown) {
  servers::Guild& own = *servers::guilds(servers()).of(player());
  own.skins = {1, 2};
  own.skin = 2;  // which gives a discount
  guild().SendOwnerGuildInfo();
  pass(1);
  prepare();
  tap("guild_item/btn_open");
  tap("guild_item/item2");
  tapBesideTheDrawer();
  const std::string cheap = textOf("with_tokens/lb_price");
  own.skin = 1;
  tap("btn_start");
  pass(0.5);
  EXPECT_TRUE(shows("@question_changed"));
  EXPECT_FALSE(sees("with_tokens"));
  EXPECT_TRUE(servers().heard<P_CG_AUTO_MATCH>().empty());
  tap("guild_item/btn_open");
  tap("guild_item/item2");
  tapBesideTheDrawer();
  EXPECT_NE(textOf("with_tokens/lb_price"), cheap);
  tap("btn_start");
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), 1u);
}

TEST_F(MatchSetting, NoGuildItemIsChosenThatWouldStayBehind) {
  guild()._ownerGuildInfo.reset();
  prepare();
  tap("guild_item/btn_open");
  tap("guild_item/item2");
  EXPECT_TRUE(shows("@NONE_GUILD"));
  EXPECT_EQ(textOf("total/lb_price"), "0");
}

TEST_F(MatchSetting, ASubscriptionsCardGivesWayToTheCardOfTheDay) {
  global().ownRecords().privilegeInfo.subscribe_limitTime = now() + 4;
  global().ownRecords().privilegeInfo.subscribe_skillEquipID =
      global().ownRecords().privilegeInfo.subscribe_iteminfoID = 1;
  prepare();
  EXPECT_TRUE(shows("@change_skillcard_title"));
  EXPECT_TRUE(sees("time_count"));
  waitFor("@today_skillcard_title");
}

TEST_F(MatchSetting, TheGuideExplainsMapsGalaxiesAndModes) {
  prepare();
  tap("Label_map");
  picture("map_guide");
  EXPECT_EQ(textOf("ScrollViewMap/about"), text::of("map_1_about"));
  tap("3/tab_02");
  picture("map_guide_galaxies");
  EXPECT_TRUE(shows("@galaxy_ring"));
  tap("3/tab_03");
  EXPECT_TRUE(shows(text::of("over_limit_guide_1")));
  back();

  open({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = MapGuideArg{._mapID = 1, ._nationalWarType = 9}});
  tap("2/tab_02");
  EXPECT_TRUE(shows("@galaxy_prison"));
  EXPECT_FALSE(shows("@galaxy_spiral"));
  back();
  open({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = MapGuideArg{._mapID = 2}});
  tap("2/tab_02");
  scrollTo("ScrollViewGalaxy", "@galaxy_prison_desc");
  back();
  const struct {
    MapGuideArg::GUIDE_TYPE mode;
    const char *line, *title;  // the stories' windows have no title of their own
  } modes[] = {{MapGuideArg::LAB, "lab_guide_1", "LAB_GUIDE_TITLE"},
               {MapGuideArg::MAIN_STORY, "story_guide_1", nullptr},
               {MapGuideArg::SUB_STORY, "side_story_guide_1", nullptr},
               {MapGuideArg::MERCENARY, "lent_card_guide_1", "mercenary_guide_title"},
               {MapGuideArg::TODAY_SKILL, "lent_card_guide_1", "today_skillcard_guide_title"}};
  for (const auto& one : modes) {
    open({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = MapGuideArg{one.mode}});
    EXPECT_TRUE(shows(text::of(one.line))) << one.line;
    if (one.title) EXPECT_EQ(textOf("title_Bg/label"), text::of(one.title));
    back();
  }
  open({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = MapGuideArg{MapGuideArg::GUILD_RAID, 1, -1, 1}});
  tap("@boss_guide_title");
  EXPECT_TRUE(shows(text::of("boss_guide_2")));
  EXPECT_TRUE(sees("@boss_guide_title"));
  picture("map_guide_boss");
}

TEST_F(MatchSetting, TheSecondDicesItemNeedsItsDiceAndIsNeverBoughtUnasked) {
  global().ownRecords().EquipInfo.secondDice = {};
  global().ownRecords().EquipInfo.dice.enchant_value = 0;
  VIP_INFO grade = *global().curUserVipInfo;
  grade.instanceItem[1] = grade.instanceItem[3];
  const VIP_INFO* usual = std::exchange(global().ownRecords().curUserVipInfo, &grade);
  prepare();
  tap("START_ITEM/item2");
  EXPECT_TRUE(shows(text::of("need_equip_second_dice")));
  global().ownRecords().EquipInfo.secondDice = {.iteminfo_dice_ID = 4, .enchant_value = 4};
  pass(3);
  tap("START_ITEM/item2");
  EXPECT_TRUE(shows(text::of("lack_second_dice_grade")));
  global().ownRecords().EquipInfo.secondDice.enchant_value = 5;
  pass(3);
  tap("START_ITEM/item2");
  EXPECT_TRUE(shows(text::of("lack_main_dice_grade")));
  global().ownRecords().EquipInfo.dice.enchant_value = 4;
  tap("START_ITEM/item2");
  EXPECT_EQ(textOf("START_ITEM/lb_price"), "500") << "it is paid apart";
  global().ownRecords().WalletInfo = {.gold_value = 500};
  tap("btn_start");
  EXPECT_EQ(popups(), 2);
  back();
  back();
  prepare();
  EXPECT_FALSE(sees("item2/select"));
  global().ownRecords().curUserVipInfo = usual;
}

TEST_F(MatchSetting, GuildAndTeamHaveTheirOwnChoices) {
  prepare(Select::GUILD);
  tap("btn_map_setting");
  tap("playmode_guild/1");
  picture("setting_guild_modes");
  tap("btn_ok");
  EXPECT_EQ(global().currentGradeType, Play::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR);
  back();
  prepare(Select::MATCH_TEAM);
  tap("btn_map_setting");
  tap("Grid/map_2");
  picture("setting_team_maps");
  tap("btn_ok");
  back();
  prepare();
  tap("btn_map_setting");
  EXPECT_TRUE(sees("playmode2/1/on"));
  tap("playmode2/2");
  tap("btn_ok");
  tap("btn_start");
  EXPECT_EQ(request().playType, Play::PLAY_TYPE_GRADE_TEAM_4);
  EXPECT_EQ(request().mapPresetID, (std::array<int32_t, 8>{1, 3, 4}));
}

TEST_F(MatchSetting, TheArenaHidesTheLoadoutAndAnUnknownInvitationLeadsNowhere) {
  prepare(Select::MATCHUP_ARENA);
  EXPECT_FALSE(sees("user_info/btn_open"));
  EXPECT_FALSE(sees("btn_map_setting"));
  back();
  prepare(Select::NATIONAL_WAR_TEAM);
  EXPECT_TRUE(shows(text::of("war_fb_name")));
  picture("setting_war");
  back();
  expectError("9999");
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{Select::INVITE, false, true, 9999, 77}});
  tap("btn_start");
  EXPECT_TRUE(shows(text::of("setting_unknown_match")));
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

struct NewcomersSetting : MatchSetting {
  NewcomersSetting() {
    account = servers::AccountKind::newPlayer;
    language = "kr";
  }
};

TEST_F(NewcomersSetting, HasOneMapAndNoThirdItem) {
  prepare();
  tap("START_ITEM/item3");
  picture("setting_newcomer");
  EXPECT_FALSE(sees("btn_preset"));
  tap("user_info/btn_open");
  EXPECT_TRUE(sees("goods_empty"));
  picture("setting_newcomer_loadout");
  back();
  tap("btn_map_setting");
  tap("Grid/map_2");
  picture("setting_newcomer_maps");
  EXPECT_TRUE(sees("map_2/lock") && !sees("map_1/lock"));
  tap("btn_ok");
  tap("btn_start");
  EXPECT_THAT(util::GetSaveMapList(), testing::IsEmpty()) << "once they are open, they come";
  EXPECT_EQ(request().mapPresetID, (std::array<int32_t, 8>{1}));
  EXPECT_EQ(request().itemInfoID, (std::array{-1, -1, -1, -1})) << "they come from what a newcomer was given";
  const auto given = request().userItemSeq_instance;
  EXPECT_TRUE(given[0] > 0 && given[1] > 0 && given[2] == -1);
}

}  // namespace
