#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/test_room.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board_markers.h"
#include "match/core/gold_cow.h"
#include "match/core/match_board.h"
#include "match/core/mini_battle.h"
#include "match/popups/block_info.h"
#include "match/popups/block_info_popup.h"
#include "match/script/test_script.h"
#include "text/text_of.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

namespace {

using Block = BoardBlock;
using Map = MAP_ABILITY_TYPE;
using testing::HasSubstr;

struct BlockBoards : ScriptedMatch {
  static constexpr const char* card = "INGAME_POPUP_BLOCK_INFO";
  BlockCardFacts theme;
  MAP_LOGIC_INFO rules;

  void beginWith(std::string_view head) {
    begin(head);
    rules = main().MapLogicInfo();
    main().useMapRules(rules);
    main().at<BlockCardOpens>(main(), [this](const BlockCardOpens& opens) { opens.facts = theme; });
  }
  void onMap(int32_t ability) {
    rules.mapAbilityID = ability;
    main().useMapRules(rules);
  }
  void open(int32_t id) {
    auto& info = *main().object().get<BlockInfo>();
    info.HideBlockInfoPopup();
    info.start(info.ShowBlockInfoPopup(id));
    pass(0.3);
  }
  void openAs(Block::Type type) {
    block(12).ChangeBlockType(type);
    open(12);
  }
  void addBuff(int32_t id, int32_t type, double value = 0) {
    BUFF_INFO& buff = block(id).GetBuffControl()._attachedBuffInfoList.emplace_back();
    buff.buffType = type;
    buff.value = value;
    buff.triggerPlayerId = 2;
  }
  bool has(const std::string& path) const { return shown(card, "main/" + path).alive(); }
  std::string said(const std::string& path) const {
    const auto label = shown(card, "main/" + path);
    return label ? label->get<widget::Label>()->text() : "(hidden)";
  }
};

TEST_F(BlockBoards, ASpecialBlockIsExplainedAsItsMapAndItsSideHaveIt) {
  beginWith("seat 1 _startBlockType=58");
  theme.campOwner = 2;
  const std::tuple<int32_t, Block::Type, const char*> cases[] = {
      {Map::MAT_NONE, Block::BT_START, "s1486"},
      {Map::MAT_NONE, Block::BT_BLACK_HOLE, "blockinfo_moveBoom"},
      {Map::MAT_BEACH, Block::BT_START_ODD, "beach_map_start_desc"},
      {Map::MAT_WEDDING, Block::BT_START, "start_weddding_desc"},
      {Map::MAT_CIRCUS, Block::BT_PRISON, "map_circus_jail_block_info_desc"},
      {Map::MAT_BROADWAY, Block::BT_MUSICAL, "block_info_musical_0"},
      {Map::MAT_5TH, Block::BT_START_ODD, "base_red_desc_mine"},
      {Map::MAT_5TH, Block::BT_CANON, "cannon_blue_desc_enemy"},
      {Map::MAT_5TH, Block::BT_CENTRAL, "crown_blue_desc_enemy"},
  };
  for (const auto& [map, type, key] : cases) {
    onMap(map);
    openAs(type);
    EXPECT_EQ(said("special_block/text_explanation"), text::of(key)) << key;
  }
  EXPECT_TRUE(has("5th_name_color/blue"));
  openAs(Block::BT_CANON_ODD);
  picture("cannon");
  onMap(Map::MAT_NONE);
  openAs(Block::BT_DIVING_BOARD);
  EXPECT_EQ(said("special_block/text_explanation"), "") << "not that of the block before";
  EXPECT_FALSE(has("5th_name_color"));
}

TEST_F(BlockBoards, BuildingsHaveTheColourOfTheirOwner) {
  beginWith("block 4 owner=1 grade=3\nblock 8 owner=2 grade=2");
  const auto drawn = [&](int32_t id, const std::string& row) {
    open(id);
    picture("block_" + std::to_string(id));
    const char* board = block(id).BlockType() == Block::BT_RESORT ? "resort_block/" : "normal_block/";
    return shown(card, std::string("main/") + board + row + "/building")->get<widget::Sprite>()->name();
  };
  EXPECT_EQ(drawn(4, "1x"), "building_1_red");
  EXPECT_EQ(drawn(4, "3x"), "landmark_red");
  EXPECT_EQ(drawn(8, "3x"), "landmark_blue");
  EXPECT_EQ(drawn(9, "2x"), "resort_2_red") << "nobody's: as mine would be";
}

TEST_F(BlockBoards, ACityShowsWhatPlayersHaveBuiltIntoIt) {
  const auto built = [](int seat, int ability, const char* more = "") {
    const std::string field = " blockEnhanceInfo[0].";
    return text::format("seat {0}{1}blockId=8{1}level=3{1}blockAbilityId={2}{3}\n", seat, field, ability,
                        more);
  };
  beginWith("room seats=4 teams=1\n" +
            built(1, 1, " blockEnhanceInfo[0].landmarkId=12 blockEnhanceInfo[0].landmarkLevel=3") +
            built(2, 4) + built(3, 4) + "block 8 owner=1 grade=2\nblock 10 owner=2 grade=1");
  for (const int32_t type : {3, 5, 6, 10, 11}) addBuff(8, type, 1);
  open(8);
  const std::string list = "normal_block/block_enhance/enhance_list/",
                    detail = "normal_block/block_enhance_detail/";
  EXPECT_TRUE(has(list + "player_1/Sprite_teamtag_on"));
  EXPECT_EQ(said(list + "player_1/Label_name"), text::of("block_ability_1"));
  EXPECT_FALSE(has(list + "player_2/Sprite_teamtag_on")) << "a team mate pays no toll";
  EXPECT_TRUE(has(list + "player_3/Sprite_teamtag_on"));
  EXPECT_FALSE(has(list + "player_4"));
  EXPECT_TRUE(has("normal_block/2x/enhance/up"));
  tap(card, "main/" + detail + "Sprite_bg/btn_detail");
  EXPECT_EQ(said(detail + "landmark_desc/title_UniqueEffect"), text::of("activation_condition"));

  main()._enhancedLandmarkInfo[8] = {1, 12};
  player(1).UpdateEnhancedLandmarkActiveRate(8, 4);
  open(8);
  tap(card, "main/" + detail + "Sprite_bg/btn_detail");
  EXPECT_THAT(said(detail + "landmark_desc/text_UniqueEffect_info"), HasSubstr("34%"));
  picture("city");
  open(10);
  EXPECT_EQ(shown(card, "main/normal_block/1x/building")->get<widget::Sprite>()->name(), "building_1_pink");
  EXPECT_FALSE(has(list + "player_1"));
  EXPECT_FALSE(has(detail + "Sprite_bg"));
}

TEST_F(BlockBoards, ThemesLayTheirOwnOverACity) {
  beginWith("room seats=4 me=watcher\nblock 8 owner=2 grade=2");
  addBuff(8, BUFF_TYPE::BFT_MONOPOLY_COLORFUL, 3);
  open(8);
  EXPECT_FALSE(has("normal_block/1x"));
  EXPECT_TRUE(has("colorful_block/colorful_option/3x/normal"));
  EXPECT_TRUE(has("colorful_block/colorful_option/4x/none"));
  picture("paint");
  tap(card, "main/colorful_block/btn_block_info");
  EXPECT_TRUE(has("normal_block/1x"));
  EXPECT_FALSE(has("normal_block/text_explanation"));

  addBuff(7, BUFF_TYPE::BFT_CONCERT);
  addBuff(3, BUFF_TYPE::BFT_SUGAR_HIGH_CANDY);
  open(7);
  EXPECT_FALSE(has("normal_block/1x"));
  picture("concert");
  open(3);
  EXPECT_TRUE(has("sweety_block/text_info/candy/on"));
  EXPECT_FALSE(has("resort_block/icon"));
  picture("sweets");
  theme.charm = {1, 1};
  open(5);
  EXPECT_EQ(said("ghostcity_charm_block/text_charm_desc"), text::of("blockinfo_charm_enemy_1"));
  picture("charm");

  theme = {.isFilled = true};
  open(5);
  EXPECT_TRUE(has("back"));
  EXPECT_FALSE(has("normal_block"));
}

TEST_F(BlockBoards, SomeBlocksHaveABoardOfTheirOwn) {
  beginWith("map goldCowReward=1.5,2,3,-1,-1");
  main().state<GoldCow>().CurGoldCowStep = 2;
  openAs(Block::BT_GOLD_COW);
  EXPECT_EQ(said("gold_cow_block/1x/normal/text_money"), "Tolls x1.5");
  EXPECT_EQ(said("gold_cow_block/2x/select/text_money"), "Tolls x2");
  EXPECT_FALSE(has("gold_cow_block/4x"));
  picture("cow");

  main().state<MiniBattleStep>().SetMultiplyValue(4);
  openAs(Block::BT_MINI_BATTLE);
  EXPECT_EQ(said("minibattle_block/multiple/text_num"), "4");
  picture("mini_battle");
  openAs(Block::BT_CIRCUS_ODD);
  EXPECT_EQ(said("circus_block/text_level"), "Lv. 1");
  picture("circus");

  openAs(Block::BT_MAT_TOWER);
  EXPECT_FALSE(shown(card)) << "no weapon is known";
  theme.clockworkAbility = {0, 111};
  stage().GetRegion(12)->getOrAdd<block_mat>().matTowerId = 1;
  open(12);
  EXPECT_EQ(said("8th_block/nutcracker/explanation/text_name"), text::of("8th_name_sword"));
  picture("tower");

  onMap(Map::MAT_PIRATE);
  open(3);
  EXPECT_FALSE(has("back"));
  EXPECT_EQ(said("treasure_island_block/text_money"), "-");
  EXPECT_EQ(said("treasure_island_block/effect_info/x0/num"), "2 resorts");
  EXPECT_EQ(said("treasure_island_block/effect_info/x1/num"), "3 or more");
  EXPECT_THAT(said("treasure_island_block/effect_info/x1/desc"), HasSubstr("20%"));
  picture("island");
}

TEST_F(BlockBoards, TellWhatDependsOnTheRoomAndOnTheMoment) {
  beginWith(
      "map lottoReward=5\nseat 1 blockEnhanceInfo[0].blockId=8 blockEnhanceInfo[0].level=2 "
      "blockEnhanceInfo[0].blockAbilityId=3\nblock 8 owner=1 grade=2");
  testRoom().roomGameStart = 1'000'000;
  openAs(Block::BT_LOTTO);
  EXPECT_THAT(said("special_block/text_explanation"), HasSubstr(StringManager::GetStringFromMoney(50'000)));
  picture("lotto");
  for (const MAP_LOGIC_INFO& map : tables()._mapLogicInfoMap)
    if (map.lottoReward != 0) EXPECT_EQ(10'000'000 * map.lottoReward / 100, 5'000'000) << "the match pays 5M";

  open(8);
  EXPECT_EQ(said("normal_block/text_tolls_increase"), text::of("s1817"));
  EXPECT_EQ(said("normal_block/tolls_increase_enhance/up/Label"), "1.2");
  picture("multiplied");
  addBuff(8, BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO);
  open(8);
  EXPECT_EQ(said("sweety_block/text_info/choco/on/lb_desc"), text::of("apply_choco_block_info_none"));
  picture("chocolate");

  MINI_BATTLE_SETTING_INFO game;
  const auto* usual = std::exchange(main()._miniBattleSettingInfo, &game);
  for (const char* key : {"map_minibattle_8", "blockinfo_Cup_and_Ball", "blockinfo_Penalty", "s1487"}) {
    ++game.miniBattleType;
    openAs(Block::BT_MINI_BATTLE);
    EXPECT_EQ(said("minibattle_block/text_explanation"), text::of(key));
    picture(key);
  }
  main()._miniBattleSettingInfo = usual;

  block(12).Init(main(), 12, {.type = Block::BT_RANDOM});
  openAs(Block::BT_TAX);
  EXPECT_EQ(said("special_block/text_explanation"), text::of("BT_TAX_RANDOM"));
  openAs(Block::BT_PRISON);
  EXPECT_THAT(said("special_block/text_explanation"), HasSubstr(text::of("s1488")));
  picture("random");
}

TEST_F(BlockBoards, TheCowKingsStepMayBeAnything) {
  beginWith("");
  const std::tuple<int64_t, int32_t, const char*, const char*, const char*> cases[] = {
      {2, 0, "normal", "Tolls x0", "none"},    {2, 2, "normal", "Tolls x1.4", "none"},
      {1, 99, "active", "Tolls x0", "active"}, {1, 3, "active", "Tolls x1.6", "active"},
      {-1, 3, "none", "Tolls x0", "none"},
  };
  for (const auto& [owner, step, look, toll, effect] : cases) {
    theme.cowKing = {owner, step, 1};
    openAs(Block::BT_COW_KING);
    EXPECT_EQ(said(text::format("cowking_block/toll_desc/{0}/text_money", look)), toll) << step;
    EXPECT_TRUE(has(text::format("cowking_block/effect_desc/{0}", effect))) << step;
  }
  picture("cow_king");
}

}  // namespace
