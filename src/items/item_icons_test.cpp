#include "core/time_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/records.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/cards/large_card.h"
#include "items/cards/small_card.h"
#include "items/characters/grade_widgets.h"
#include "items/characters/large_portrait.h"
#include "items/characters/small_character.h"
#include "items/characters/stat_buff_info.h"
#include "items/characters/stat_line.h"
#include "items/dice_rows/dice_3d.h"
#include "items/goods_rows/small_goods.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/inventory.h"
#include "items/test_sheet.h"
#include "testing/log_watch.h"
#include "text/format.h"

namespace {

using engine::Object;
using Kind = Define::ITEM_TYPE;

using ItemIcons = ItemSheet;

TEST_F(ItemIcons, ACharactersStarsFollowItsGrade) {
  struct Case {
    int grade;
    bool isPlus;
    int small;
    const char* metal;
  };
  for (float x = -560; const Case& one : {Case{-2, false, 0, ""},
                                          {0, false, 2, ""},
                                          {3, true, 5, ""},
                                          {4, false, 0, "txt_grade_gold"},
                                          {7, false, 6, ""},
                                          {7, true, 0, ""},
                                          {10, true, 0, "txt_grade_diamond_6star"}}) {
    auto& stars = ITEM_Star::at(place(x += 130, 0));
    stars.Initialize(Kind::ITEM_TYPE_CHARACTER, one.grade, one.isPlus);
    EXPECT_EQ(shownBelow(*stars.object().find("small")), one.small) << one.grade;
    const auto metal = stars.object().inChildren<widget::Sprite>();
    EXPECT_EQ(metal ? metal->name() : "", one.metal) << one.grade;
  }
}

TEST_F(ItemIcons, CardsAndGoodsShowTheirGradeAndMarks) {
  for (int i = 0; i < 5; ++i) {
    const ITEM_SKILLCARD& row =
        tables()._itemSkillCardMap[int64_t(i * tables()._itemSkillCardMap.size() / 5)];
    auto& large = ITEM_skillcard_large_list_new::at(place(i * 250.f - 500, 170));
    large.Initialize(SkillCard::Create(row.id));
    large.SetNew(i == 1);
    large.SetEquip(i == 2);
    large.SetSelected(i == 3);
    large.ShowEnchantGauge(i == 4);
    EXPECT_TRUE(shows(large.GetName()));
    for (const auto& [mark, its] : {std::pair{"new", 1}, {"equip", 2}, {"selected", 3}, {"enchant/exp", 4}})
      EXPECT_EQ(large.object().find(mark)->active(), i == its) << mark << " of card " << i;
    auto& small = ITEM_skillcard_small_list::at(place(i * 125.f - 560, -80));
    small.Initialize(SkillCard::Create(row.id));
    EXPECT_EQ(shownBelow(*large.object().find("star")), std::min(row.level, 6));
    EXPECT_EQ(shownBelow(*small.object().find("custom_star")), std::min(row.level, 6));

    USER_ITEM_GOODS record;
    record.iteminfo_ID = tables()._itemGoodsMap[int64_t(i * tables()._itemGoodsMap.size() / 5)].itemInfoID;
    record.locked = i == 1;
    auto& goods = ITEM_goods_small_list::at(place(i * 125.f + 65, -80));
    goods.OnInitialized(Goods::Create(record));
    EXPECT_EQ(shownBelow(*goods.object().find("star")),
              goods._goods()->IsTermLimitGoods() ? 0 : goods._goods()->_star());
    EXPECT_EQ(goods.object().find("lock/lock_on")->active(), i == 1);
  }
  for (int grade = 0; grade <= 10; ++grade)
    ITEM_alltype_icon::at(place(grade * 110.f - 550, -230))
        .Initialize(
            ITEM_alltype_icon::Item{.itemType = Kind::ITEM_TYPE_CHARACTER, .itemInfoID = 1, .grade = grade});
  pass(0.2f);
  picture("item_rows");
}

TEST_F(ItemIcons, ATapOnACardOpensItsFeaturesAndBackClosesThem) {
  const auto card = SkillCard::Create(tables()._itemSkillCardMap[0].id);
  card->Mastery.IsValid = true;
  card->Mastery.ActiveRate = 1.5f;
  auto& large = ITEM_skillcard_large_list_new::at(place(300, 0));
  large.Initialize(card);
  tap(large.object().name());
  pass(0.5f);
  EXPECT_TRUE(shows("1.5"));
  EXPECT_LT(the("lb_desc").worldPosition().x, large.object().worldPosition().x);
  picture("card_tooltip");
  back();
  pass(0.5f);
  EXPECT_FALSE(ITEM_skillcard_icon::IsShow());
}

// As in a page that was opened after another one, whose parts lie higher.
TEST_F(ItemIcons, AnIconLiesBetweenItsNeighboursWhateverStandsBefore) {
  constexpr int highAbove = 50;
  widget::addSprite(place(), "common", "white", highAbove);
  Object& page = place();
  const widget::Sprite& frame = widget::addSprite(page, "common", "frame_card", 1);
  Object& hole = widget::addChild(page, "PI_ICON");
  const widget::Sprite& tick = widget::addSprite(page, "common", "check_mark", 2);
  auto& icon = ITEM_alltype_icon::at(hole);
  icon.Initialize(ITEM_alltype_icon::Item{.itemType = Kind::ITEM_TYPE_CASH, .itemInfoID = 1});
  for (const auto& image : icon.object().allInChildren<widget::Image>()) {
    EXPECT_GE(image->depth(), frame.depth()) << image->object().name();
    EXPECT_LT(image->depth(), tick.depth()) << image->object().name();
  }
}

TEST_F(ItemIcons, AnIconKeepsNothingOfItsLastItem) {
  auto& icon = ITEM_alltype_icon::at(place(0, 0));
  icon.Initialize(ITEM_alltype_icon::Item{.itemType = Kind::ITEM_TYPE_DICE, .itemInfoID = 1, .grade = 1});
  EXPECT_EQ(shownBelow(*icon.object().find("star")), 2);
  expectError("goods id 987654 empty");
  icon.Initialize(ITEM_alltype_icon::Item{.itemType = Kind::ITEM_TYPE_GOODS, .itemInfoID = 987654});
  EXPECT_EQ(shownBelow(icon.object()), 0);
}

TEST_F(ItemIcons, ACharactersCellStatAndPortrait) {
  using Cell = ITEM_character_small_list;
  for (int i = 0; i < 8; ++i) {
    USER_ITEM_CHARACTER record;
    record.iteminfo_char_ID = 1;
    record.grade = i * 10 / 7;
    record.locked = i == 4;
    auto& cell = Cell::at(place(i * 155.f - 540, 200));
    cell.InitializeItem(Character::Create(record, true));
    cell.SetState(Cell::State(i % 4));
    EXPECT_EQ(cell.object().find("pivot/frame_high_grade")->active(), record.grade >= 4);
  }
  auto& stat = items::placed<CharacterStatInfo>(place(0, 0), "Prefab/CHARACTER_STAT_LINE");
  stat.SetVal("Start money", 60, 100, {}, nullptr, 20);
  EXPECT_TRUE(GUICharacterLargePrefab::Create(987654, place(-450, -100), 5))
      << "the usual character stands in";
  pass(2);
  EXPECT_TRUE(shows("60"));
  EXPECT_FLOAT_EQ(stat.object().find("progress")->get<widget::ProgressBar>()->value(), 0.4f);
  EXPECT_FLOAT_EQ(stat.object().find("mastery_progress")->get<widget::ProgressBar>()->value(), 0.6f);
  picture("character_cells");
}

TEST_F(ItemIcons, EveryCharacterHasItsOwnPortraitWithFaces) {
  using Face = GUICharacterLargePrefab::FACE_TYPE;
  std::set<std::string> bodies;
  for (int i = 0; const ITEM_CHARACTER& row : tables()._itemCharacterMap) {
    // A stone, or what the hardcore mode lends: it looks like the usual one.
    if (row.equip_flag != EquipFlag::playable || row.itemInfoID > 100) continue;
    const auto portrait =
        GUICharacterLargePrefab::Create(row.itemInfoID, place(i % 6 * 205.f - 512, 150 - i / 6 * 300.f), 5);
    ASSERT_TRUE(portrait);
    EXPECT_TRUE(bodies.insert(portrait->object().get<widget::Texture>()->path()).second) << row.itemInfoID;
    const int plain = shownBelow(portrait->object());
    portrait->SetFace(Face(int(Face::WORRY) + i++ % 12));
    EXPECT_GT(shownBelow(portrait->object()), plain) << row.itemInfoID;
    for (const auto& part : portrait->object().allInChildren<widget::Texture>())
      EXPECT_TRUE(part->texture()) << row.itemInfoID << ' ' << part->object().name();
    EXPECT_TRUE(
        engine::assets::hasTemplate(text::format("Character/INGAME_CHARACTER_{0:D2}", row.itemInfoID)));
  }
  pass(0.2f);
  picture("portraits");
}

TEST_F(ItemIcons, APortraitBlinksUntilItMakesAFace) {
  const auto portrait = GUICharacterLargePrefab::Create(1, place(0, 0), 5);
  const Object &lids = *portrait->object().find("char_eyes/close"),
               &smile = *portrait->object().find("story_face/smile");
  const auto blinks = [&] {
    for (int step = 0; step < 120 && !lids.active(); ++step) pass(0.05f);
    return lids.active();
  };
  portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::NORMAL);
  EXPECT_TRUE(blinks());
  portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::SMILE, 7);
  EXPECT_FALSE(blinks());
  EXPECT_TRUE(smile.active());
  pass(1.5f);
  EXPECT_FALSE(smile.active());

  portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::SMILE, 1);
  portrait->object().setActive(false);
  pass(2);
  portrait->object().setActive(true);
  pass(0.1f);
  EXPECT_FALSE(smile.active());
  EXPECT_TRUE(blinks());
}

TEST_F(ItemIcons, AnEventsBonusShowsOnlyWhileItRuns) {
  EVENT_CHARACTER_STAT_BUFF_INFO buff;
  buff.start_time = now() + 100;
  buff.end_time = *buff.start_time + 100;
  auto& info = items::placed<ITEM_character_stat_buff_info>(place(0, 0), "Prefab/CHARACTER_STAT_BUFF_INFO");
  info.SetInfo(buff, 5, false);
  for (const auto& [later, isShown] : {std::pair{0, false}, {150, true}, {150, false}}) {
    TimeManager::AddTestAddTime(later);
    pass(0.1f);
    EXPECT_EQ(info.object().find("bg")->active(), isShown);
  }
}

TEST_F(ItemIcons, TheAccountsCardsAndGoodsHaveTheirOwnPictures) {
  ASSERT_GT(inventory()._skillCardList.size(), 0u);
  int count = 0;
  const auto next = [&]() -> Object& {
    engine::Object& made = place(count % 13 * 96.f - 576, 300 - count / 13 * 118.f);
    made.setScale({0.8f, 0.8f, 1});
    ++count;
    return made;
  };
  for (const auto& card : inventory()._skillCardList) {
    auto& cell = ITEM_skillcard_small_list::at(next());
    cell.Initialize(card);
    EXPECT_EQ(cell.object().find("texture")->get<widget::Texture>()->path(),
              "Sprite" + card->skillCardInfo()->spriteName.str());
  }
  for (const auto& goods : inventory()._lstGoods) {
    auto& row = ITEM_goods_small_list::at(next());
    row.OnInitialized(goods);
    EXPECT_EQ(row.object().find("goods_img/item")->get<widget::Texture>()->path(),
              "Sprite" + goods->_itemGoods()->mail_DisplayResource.str());
  }
  pass(0.2f);
  picture("account_items");
}

TEST_F(ItemIcons, ThePairOfDiceRollsOnATap) {
  auto& dice = GUI3DDice::at(place(0, 0));
  dice.SetDice3D_Model(tables()._itemDiceMap[0]);
  const Object& left = *dice.object().find("dice_left");
  tap("DICE_3D");
  pass(0.3f);
  EXPECT_GT(left.position().y, 0.1f);
  EXPECT_FALSE(dice.object().find("dice_effect_left")->active()) << "dust before it has landed";
  picture("dice_rolling");
  pass(2);
  EXPECT_TRUE(dice.object().get<engine::ClipPlayer>()->playing("dice_dust_compose_dice_3d_idle"));
}

}  // namespace
