#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "lobby/test_mode/test_loadout.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "servers/servers.h"
#include "testing/log_watch.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_types.h"

namespace {

using Kind = TEST_MODE_SETTING_STATE;

struct TestMode : Playing {
  void choose(const char* slot, const Thing& item) {
    tap(slot);
    tap(item);
    tap("btn_equip");
  }
};

TEST_F(TestMode, ALoadoutStartsItsMatchAndIsRemembered) {
  go(SCENE_CHANNEL);
  tap("btn_01");
  tap("test_mode/btn");
  pass(0.5);
  picture("test_mode_empty");
  tap("character/off");
  tap("list_right/info_name");
  picture("test_mode_characters");
  tap("btn_info");
  back();
  tap("btn_equip");
  choose("dice_second/PI_DICE", "list_right/info_name");
  tap("PI_GOODS_05/ITEM_GOODS_SMALL");
  EXPECT_TRUE(shows(text::of("must_set_main_slot_first")));
  choose("PI_GOODS_01/ITEM_GOODS_SMALL", "list_right/info_name");
  tap("SkillSlot_02/SKILLCARD_SMALL_LIST");
  tap("list_left/info_name");
  picture("test_mode_cards");
  tap("btn_equip");
  tap("btn_map_setting");
  tap("Grid/map_2");
  tap("btn_ok");

  tap("btn_start");
  tap("OK");
  EXPECT_TRUE(servers().heard<P_CG_TESTMODE_MATCH>().empty()) << "the gaps are filled first";
  pass(2);
  picture("test_mode_full");
  tap("btn_start");
  const USER_TEST_EQUIP_INFO sent = servers().heard<P_CG_TESTMODE_MATCH>().at(0).testEquipInfo;
  waitUntil([&] { return scene() == SCENE_GAME; });
  pass(4);
  picture("test_mode_match");
  EXPECT_EQ(global().RoomInfo.mapID, 2);
  EXPECT_EQ(servers::HostedMatch::of(player())->seats()[0].diceId, sent.dice.iteminfo_dice_ID);
  EXPECT_FALSE(sees("btn_my_item"));
  waitUntil([&] { return sees("INGAME_START_ITEM_INSTANCES_CITY_CONQUERED"); }, 40);
  pass(0.5);
  picture("test_mode_city");
  EXPECT_EQ(std::ranges::count(servers::HostedMatch::of(player())->Board(), player().id, &Block::GetOwner),
            1);

  restart();
  const USER_TEST_EQUIP_INFO again = TestLoadout::stored().toSend();
  EXPECT_EQ(again.characterID, sent.characterID);
  EXPECT_EQ(again.skillList, sent.skillList);
  EXPECT_EQ(again.goodsList, sent.goodsList);
  EXPECT_GT(again.dice.dice_id[0], 0) << "the second dice";
  open(PopupType::POPUP_TEST_SETTING);
  EXPECT_TRUE(shows("Snowy Village"));
  EXPECT_FALSE(sees("character/off"));
}

TEST_F(TestMode, ARankersLoadoutIsOnlyLookedAtUntilItIsTaken) {
  open(PopupType::POPUP_TEST_SETTING);
  WebDataManager::instance()._ladderRankerInfo.reset();
  tap("btn_rankers_item");
  EXPECT_TRUE(shows(text::of("non_ranker_info")));
  pass(3);
  tap("btn_rankers_item");
  EXPECT_FALSE(sees("character/off"));
  picture("test_mode_rankers");
  back();
  EXPECT_TRUE(sees("character/off"));
  tap("btn_rankers_item");
  tap("btn_select");
  back();
  EXPECT_EQ(TestLoadout::stored().character.iteminfo_char_ID,
            WebDataManager::instance()._ladderRankerInfo->ladderRankerList.at(0).character);

  open(PopupType::POPUP_TEST_SETTING);
  tap("btn_my_item");
  back();
  EXPECT_EQ(TestLoadout::stored().skillList[0].seq, player().equip.skillList.skillList[0].seq);
  open(PopupType::POPUP_TEST_SETTING);
  tap("btn_reset");
  back();
  EXPECT_EQ(TestLoadout::stored().toSend().skillList[0], -1);
}

TEST_F(TestMode, NoSortIsEquippedTwice) {
  TestLoadout loadout;
  loadout.FillEmptySlot();
  std::set<int32_t> groups;
  for (const USER_ITEM_SKILL& card : loadout.skillList)
    groups.insert(tables()._itemSkillCardMap.find(card.iteminfo_skill_ID)->equip_group);
  EXPECT_EQ(groups.size(), 9u);
  const int32_t first = loadout.skillList[0].iteminfo_skill_ID;
  EXPECT_FALSE(std::ranges::count(loadout.offers(Kind::SKILLCARD), first));
  EXPECT_FALSE(loadout.equip(Kind::SKILLCARD, 1, first));
  EXPECT_TRUE(loadout.equip(Kind::SKILLCARD, 0, first));

  const int32_t goods = loadout.offers(Kind::GOODS).at(0);
  EXPECT_TRUE(loadout.equip(Kind::GOODS, 0, goods));
  EXPECT_FALSE(loadout.equip(Kind::GOODS, 1, goods));
  EXPECT_FALSE(std::ranges::count(loadout.offers(Kind::GOODS), goods));
  EXPECT_FALSE(std::ranges::count(TestLoadout().offers(Kind::SECOND_DICE), 2))
      << "it never reaches the grade";
  EXPECT_FALSE(std::ranges::count(TestLoadout().offers(Kind::DICE), 3)) << "it is banned";
}

TEST_F(TestMode, AnOwnDiceKeepsItsSockets) {
  USER_EQUIP_INFO& equip = global().ownRecords().EquipInfo;
  equip.dice = {
      .seq = 1, .iteminfo_dice_ID = 9, .enchant_value = 5, .hole = {7, 8, 0}, .dice_id = {4, 6, -1}};
  equip.secondDice = {};
  EXPECT_EQ(TestLoadout::own().toSend().dice.dice_id, equip.dice.dice_id);
  TestLoadout::own().store();
  EXPECT_EQ(TestLoadout::stored().secondDice.iteminfo_dice_ID, 0) << "what is carved in is no second dice";
  equip.secondDice = {.seq = 2, .iteminfo_dice_ID = 5};
  EXPECT_EQ(TestLoadout::own().toSend().dice.dice_id, (std::array{5, 6, -1}));
}

TEST_F(TestMode, ADamagedStoredLoadoutIsAnEmptyOne) {
  expectError("the stored test loadout cannot be read");
  engine::settings::setText("TESTMODE_JSON_DATA", R"({"characterID": 1, "skillList": [1, 2]})");
  EXPECT_EQ(TestLoadout::stored().character.iteminfo_char_ID, 0);
}

}  // namespace
