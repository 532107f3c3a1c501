#include <gmock/gmock.h>

#include <deque>

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/game_user.h"
#include "app/test_room.h"
#include "app/tournament_state.h"
#include "data/records/research_records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/records/rows_map.h"
#include "data/records/rows_tournament.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/draw.h"
#include "match/hud/ingame_hud.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "net/web/web_define_url.h"
#include "rules/play_type_helper.h"
#include "widgets/label.h"
#include "widgets/measure.h"

namespace {

using testing::HasSubstr;

struct PlayerCard : ScriptedMatch {
  const char* name = "INGAME_POPUP_PLAYER_INFO_NEW";

  void open(int64_t id) {
    if (shown(name)) press("btn_close");
    for (const auto& place : stage()._hudMainUI)
      if (const auto hud = place ? place->get<UIIngameHud>() : nullptr; hud && &hud->player() == &player(id))
        tap(place->name(), "main/img_portrait");
    pass(0.4);
  }
  void press(std::string_view path) {
    tap(name, path);
    pass(0.3);
  }
  bool has(std::string_view path) const { return shown(name, path).alive(); }
  std::string said(std::string_view path) const {
    const auto label = shown(name, path);
    return label ? label->get<widget::Label>()->text() : "(hidden)";
  }
  static int32_t playTypeThat(bool (*is)(PlayKind)) {
    int32_t type = 0;
    while (type < 1000 && !is(type)) ++type;
    return type;
  }
  static std::string equipped(int seat) {
    return "seat " + std::to_string(seat) +
           " character.iteminfo_char_ID=2 character.grade=4 character.transcendId=1 titleID=1 guildSeq=4"
           " guildName=Rollers decoEquipInfo.topRankerCnt=3 secondDice.iteminfo_dice_ID=2 "
           "dice.enchant_value=5"
           " dice.hole=0,-1,-1 goodsList.goodsList[0].iteminfo_ID=2 goodsList.goodsList[1].iteminfo_ID=16"
           " goodsList.goodsList[2].iteminfo_ID=21 goodsList.goodsList[4].iteminfo_ID=5"
           " goodsList.goodsList[7].seq=-1 masteryGoods[1].masteryAbilityId=103"
           " _curGoodsRemainTurnByImprint=0,0,2\n";
  }
};

TEST_F(PlayerCard, MyOwnTellsAllThatIHaveBrought) {
  begin("room seats=4 me=1\n" + equipped(1));
  USER_EQUIP_INFO& equip = player(1).EquipInfo();
  equip.masteryCharacter.increaseInfo.masteryActiveRate = 250;
  for (const ITEM_DICE& row : tables()._itemDiceMap)
    if (row.holeCount > 0) {
      equip.dice.iteminfo_dice_ID = row.itemInfoID;
      equip.dice.enchant_value = row.holeGrade;
    }
  player(1).DiceControlBuffValue = 20;
  player(1).imprintPlusDiceControlValues = {{1, 3}};
  player(1).imprintMinusDiceControlValues = {{2, -2}};
  equip.masteryDice.masteryAbilityId = 1;
  equip.masteryDice.increaseInfo.masteryActiveRate = 150;
  equip.masteryGoods[0].increaseInfo = {.masteryActiveRate = 150, .masteryBuffActiveRate = 1};
  equip.goodsList.goodsList[0].transcend_ability = 1;
  equip.goodsList.goodsList[0].imprintID = 3;
  equip.goodsList.goodsList[0].imprintLevel = 30;
  player(1).PlayInfo()._imprintControlLevelGoods = -2;
  global().Users[0]->_boostData.boostInfo = {{{7, 12, 2, 1}, {22, 3}, {8, 0}, {7, 5, 99, 1}}};
  open(1);
  EXPECT_EQ(said("title/guild_name"), "(Rollers)");
  EXPECT_EQ(said("title/number_wins/Label"), "3");
  EXPECT_FALSE(has("btn_emoticon_off"));
  EXPECT_EQ(said("goods/goods_slot/PI_GOODS_03/block/text"), "2");
  EXPECT_FALSE(has("goods/goods_slot/PI_GOODS_02/cover"));
  EXPECT_FALSE(has("goods/goods_slot/PI_GOODS_04/number"));
  EXPECT_FALSE(has("boost/grid/boost3"));
  EXPECT_FALSE(has("boost/grid/boost4/btn_Detail")) << "there is no such level";
  picture("own");

  press("character/backgound");
  EXPECT_EQ(said("character/tootip_character/info/mastery_info/mastery_info"), "All abilities +2");
  picture("character");
  press("dice/PI_DICE_01");
  EXPECT_FALSE(has("character/tootip_character"));
  EXPECT_THAT(said("dice/tootip_dice_01/info/masteryObj/lb_main_ability"), HasSubstr("1.5"));
  EXPECT_EQ(said("dice/tootip_dice_01/info/stat01/lb_stat"), "[E4BA59]20%[-] [93F824]+3[-] [DB1E20]-2[-]");
  picture("dice");
  press("goods/goods_slot/PI_GOODS_01");
  EXPECT_THAT(said("goods/goods_slot/infoPanel/slot_01_info/info/mastery_desc"), HasSubstr("2.5"));
  EXPECT_EQ(said("goods/goods_slot/infoPanel/slot_01_info/info/imprint/imprint/lv"), "Lv28");
  picture("goods");
  press("goods/switch_icon");
  EXPECT_TRUE(has("goods/goods_slot/PI_GOODS_01/item"));
  press("boost/grid/boost1/btn_Detail");
  EXPECT_THAT(said("boost/grid/boost1/btn_Detail/Tooltip/info/Label"), HasSubstr("+12\n"));
  picture("second_page");
  press("boost/grid/boost1/btn_Detail");
  EXPECT_FALSE(has("boost/grid/boost1/btn_Detail/Tooltip"));
}

TEST_F(PlayerCard, ATipStandsAboveItsSlotAlsoAfterALongerOne) {
  engine::Screen::resize(1600, 720);
  begin("room seats=4 me=1\n" + equipped(1));
  USER_ITEM_GOODS& first = player(1).EquipInfo().goodsList.goodsList[0];
  first.transcend_ability = 1;
  first.imprintID = 3;
  first.imprintLevel = 30;
  open(1);
  const char* const slot = "goods/goods_slot/PI_GOODS_01";
  const auto tip = [&] {
    return widget::worldBounds(*shown(name, "goods/goods_slot/infoPanel/slot_01_info"));
  };
  const auto top = [&] { return widget::worldBounds(*shown(name, slot)).max.y; };
  press(slot);
  EXPECT_LT(tip().max.y, 1);
  ASSERT_LT(tip().min.y, top()) << "it has to have no room above the slot";
  press("goods/switch_icon");
  press(slot);
  picture("shorter_tip");
  EXPECT_GT(tip().min.y, top());
}

TEST_F(PlayerCard, MyOwnLeadsToTheSkillTheSettingsAndAutoPlay) {
  begin("room seats=4 me=1\n" + equipped(1));
  open(1);
  press("character/hidden_card");
  EXPECT_TRUE(has("skill_info_popup"));
  picture("skill");
  press("skill_info_popup/btn_close");
  press("btn_auto_game_setting");
  picture("settings");
  tap("INGAME_POPUP_AUTOSETTING", "Ok_Button");
  pass(0.3);
  press("btn_auto_game");
  EXPECT_THAT(requests(), testing::Contains(HasSubstr("AUTO_PLAY")));
  EXPECT_TRUE(has("btn_auto_game_ing"));
  player(1).Bankruptcy = true;
  open(1);
  EXPECT_TRUE(has("btn_auto_game_off"));
}

TEST_F(PlayerCard, AMatchOfTheHardcoreModeBeginsNoSeries) {
  global().ownRecords().UserMembershipInfo = {.groupID = 1,
                                              .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS};
  begin("room playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2) +
        " userHardcore=1,0,0,0\n" + equipped(1));
  open(1);
  press("btn_auto_game_setting");
  tap("option5", "on_off_bt");
  tap("INGAME_POPUP_AUTOSETTING", "Ok_Button");
  pass(0.3);
  EXPECT_FALSE(global().IsAutoMatch());
}

TEST_F(PlayerCard, ShowsWhatEventsResearchAndDecorationsAdd) {
  using Item = Define::ITEM_TYPE;
  using Ability = Define::ABILITY_TYPE;
  begin("room seats=4 me=1 userHardcore=1,0,0,0\n" + equipped(1) +
        "seat 1 character.iteminfo_char_ID=1 decoEquipInfo.ids=0,0,3,0,0,6 "
        "_curGoodsActiveCount._curGoodsActiveCount=2,1");
  ROOM_INFO& room = testRoom();
  room.playType = playTypeThat(PlayTypeHelper::IsPlayTypeGrade);
  const int64_t newYear = 1'767'225'600, day = 86'400;
  room.roomStartTime = newYear + 2 * day;
  player(1).EquipInfo().character.grade = 2;
  const auto* known = tables().GetCharSpecialAbilityData(1, 2, room.roomStartTime);
  ASSERT_TRUE(known);
  edit(*known).charSpecialAbilityId = 1;

  std::deque<RESEARCH_NOTE> notes;
  const auto research = [&](int32_t kind, int32_t id, int32_t ability) {
    RESEARCH_NOTE& note = notes.emplace_back();
    note.m_apply_type = kind;
    note.m_abilityType = ability;
    note.m_abilityValue = 3;
    note.m_apply_ids = decltype(note.m_apply_ids)::Value{id};
    note.m_desc_arg = "3";
    edit(player(1).ResearchNoteInfo()).listAbilityResearchNotes.push_back(&note);
  };
  research(Item::ITEM_TYPE_CHARACTER, 1, tables().GetCharacterAbilityList(1, 2).at(0)->abilityType);
  const int32_t dice = player(1).EquipInfo().dice.iteminfo_dice_ID;
  research(Item::ITEM_TYPE_DICE, dice, Ability::ABILITY_DICE_CONTROL);
  research(Item::ITEM_TYPE_DICE, dice, Ability::ABILITY_DICE_MICRO_CONTROL);
  research(Item::ITEM_TYPE_GOODS, 2, Ability::ABILITY_GOODS_ACTIVE_COUNT);

  open(1);
  for (const char* part : {"hardcore", "title/pin_button", "character/star_info/new_char_event_skill"})
    EXPECT_TRUE(has(part)) << part;
  EXPECT_FALSE(has("title/national_flag"));
  picture("decorated");
  press("character/backgound");
  EXPECT_TRUE(has("character/tootip_character/info/char_skin"));
  EXPECT_EQ(said("character/tootip_character/info/stat01/lb_research_stat"), "+3");
  picture("researched_character");
  press("dice/PI_DICE_01");
  EXPECT_EQ(said("dice/tootip_dice_01/info/stat05/lb_research_stat"), "+3");
  EXPECT_THAT(said("dice/tootip_dice_01/info/stat05/label"), testing::Not(HasSubstr("_")));
  picture("researched_dice");
  press("goods/goods_slot/PI_GOODS_01");
  EXPECT_THAT(said("goods/goods_slot/infoPanel/slot_01_info/info/research_desc"), HasSubstr("3"));
  picture("researched_goods");

  room.roomStartTime = newYear + 9 * day;
  open(1);
  EXPECT_FALSE(has("character/star_info/new_char_event_skill")) << "the event is over";
}

TEST_F(PlayerCard, AnOpponentsKeepsItsSecrets) {
  begin("room seats=4 me=1\n" + equipped(2));
  open(2);
  EXPECT_TRUE(has("goods/goods_slot/PI_GOODS_02/cover"));
  EXPECT_EQ(said("goods/goods_slot/PI_GOODS_02/number/lb_num"), "? left");
  press("goods/goods_slot/PI_GOODS_02");
  EXPECT_FALSE(has("goods/goods_slot/infoPanel/slot_02_info"));
  picture("opponent");
  press("goods/switch_icon");
  press("goods/goods_slot/PI_GOODS_01");
  EXPECT_FALSE(has("goods/goods_slot/PI_GOODS_01/item"));
  EXPECT_FALSE(has("goods/goods_slot/infoPanel/slot_01_info"));

  player(2).PlayInfo()._curGoodsHaveRun[1] = true;
  player(2).PlayInfo()._curGoodsSlots[0] = 77;
  open(2);
  EXPECT_TRUE(has("goods/goods_slot/PI_GOODS_02/item")) << "it has worked, so all know it";
  EXPECT_EQ(said("goods/goods_slot/PI_GOODS_02/number/lb_num"), "? left");
  EXPECT_FALSE(has("goods/goods_slot/PI_GOODS_01/item"));
}

TEST_F(PlayerCard, AnOpponentsFacesCanBeSwitchedOff) {
  begin("room seats=4 me=1");
  open(2);
  press("btn_emoticon_off");
  EXPECT_TRUE(player(2).IsBlockEmoticon);
  EXPECT_FALSE(player(3).IsBlockEmoticon);
}

TEST_F(PlayerCard, AnOpponentIsAskedOnceToBeAFriend) {
  WebDefineURL::UseServicesAt("");  // so the log tells what is sent to the friend service
  expectError("url:/RequestFriend");
  begin("room seats=4 me=1");
  open(2);
  press("btn_add_friends");
  open(3);
  EXPECT_TRUE(has("btn_add_friends"));
  open(2);
  EXPECT_TRUE(has("btn_add_ing_friends"));
  FriendManager::instance()._lstFriend.emplace_back()._userkey64 = 3;
  open(3);
  EXPECT_TRUE(has("btn_my_friends"));
}

TEST_F(PlayerCard, ASpectatorSeesBuffsComeAndThePet) {
  begin(
      "room seats=4 teams=1 me=watcher\nseat 3 petInfo.seq=1 petInfo.id=1 petInfo.level=1 petInfo.stamina=3"
      " petInfo.dispositionID=1 petInfo.health=25 petInfo.extendAbility=1,2,1,2,1"
      " petAbilityInfo.baseAbilityType=1 petAbilityInfo.baseAbilityValue=4"
      " petAbilityInfo.extendAbilityType=2,1 petAbilityInfo.extendAbilityValue=6,7");
  open(1);
  EXPECT_FALSE(has("btn_pet_on_off"));
  player(3).UpdatePetUseStamina(3);
  open(3);
  for (const char* own : {"btn_emoticon_off", "btn_auto_game_setting", "boost", "buff_info/grid/buff_01"})
    EXPECT_FALSE(has(own)) << own;
  player(3).SetBuff(*tables().GetBuffInfo(30), -1);
  pass(0.5);
  EXPECT_TRUE(has("buff_info/grid/buff_01"));
  EXPECT_FLOAT_EQ(shown(name, "buff_info")->scale().x, 1);

  press("btn_pet_on_off/btn_pet");
  EXPECT_FALSE(has("character"));
  press("pet/profile");
  EXPECT_TRUE(has("pet/tootip_pet/info/skill_plus/stat01/off"));
  EXPECT_EQ(said("pet/tootip_pet/info/lb_page"), "1/2");
  picture("pet");
  press("pet/tootip_pet/bg");
  EXPECT_EQ(said("pet/tootip_pet/info/stat/stat01/gauge_bar/status_value"), "25");
  picture("pet_status");
}

TEST_F(PlayerCard, GivesWayToAPopup) {
  begin("room seats=4 me=1");
  open(1);
  ASSERT_TRUE(shown(name));
  ingame_popup_manager::of(main()).Show(INGAME_POPUP_TYPE::EXIT);
  pass(0.4);
  EXPECT_FALSE(shown(name));
}

TEST_F(PlayerCard, LeavesTheBoardFreeWhenTheOwnTurnBegins) {
  begin("room seats=4 me=1\nGIVE_TURN toId=2 remainedCycle=9");
  open(3);
  play("GIVE_TURN playerID=2 toId=4 remainedCycle=9");
  pass(1);
  EXPECT_TRUE(shown(name));
  play("GIVE_TURN playerID=4 toId=1 remainedCycle=9");
  pass(1);
  EXPECT_FALSE(shown(name));
  EXPECT_FALSE(ingame_popup_manager::of(main()).coversBoard());
  picture("own_turn");
  open(3);
  send("GIVE_TURN playerID=4 toId=1 remainedCycle=9");
  frame();
  frame();
  send("MOVE_FORWARD playerID=1 step=9 fakeStep=9 causeType=-1\nGAME_END roomInitPlaySuccess=true");
  pass(1);
  EXPECT_FALSE(ingame_popup_manager::of(main()).coversBoard()) << "the last turns are still shown";
}

TEST_F(PlayerCard, GivesItsPlaceToAQuestionWithoutABrightMoment) {
  begin("room seats=2 me=1\nGIVE_TURN toId=2 remainedCycle=9");
  open(2);
  pass(0.5);
  send("GIVE_TURN playerID=2 toId=1 remainedCycle=9");
  frame();
  frame();
  send("SELECT_PRISON_BREAK_WAY playerID=1");
  for (int frames = 0; frames < 20; ++frames, frame()) EXPECT_TRUE(shown("img_blackbox")) << frames;
  EXPECT_TRUE(ingame_popup_manager::of(main()).GetActivePopup(INGAME_POPUP_TYPE::PRISON_BREAK));
}

TEST_F(PlayerCard, ALeagueWithoutCharactersShowsNothingOfThem) {
  begin(equipped(1));
  global().Users[0]->_boostData.boostInfo[0] = {7, 12, 1, 1};
  testRoom().playType = playTypeThat(PlayTypeHelper::IsPlayLeagueTournamentMode);
  league().info.emplace().limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_CHARACTER;
  open(1);
  EXPECT_EQ(said("character/charcter_title/Label"), "No title");
  EXPECT_FALSE(has("character/hidden_card"));
  EXPECT_FALSE(has("boost"));
  press("character/backgound");
  EXPECT_EQ(said("character/tootip_character/info/stat01/lb_stat"), "0");
}

TEST_F(PlayerCard, InARaidOnlyMineShowsWhatTheGuildLends) {
  name = "GUILD_RAID_INGAME_POPUP_PLAYER_INFO_NEW";
  begin(equipped(1));
  testRoom().playType = playTypeThat(PlayTypeHelper::IsPlayGuildRaid);
  for (const int64_t id : {1, 2}) player(id).SupportGoods().goods.iteminfo_ID = 3;
  open(2);
  EXPECT_FALSE(has("goods/goods_slot/possession/item"));
  open(1);
  press("goods/goods_slot/possession");
  EXPECT_TRUE(has("goods/goods_slot/infoPanel/slot_05_info"));
  picture("raid");
}

}  // namespace
