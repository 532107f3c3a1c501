// The rows with all that an item can carry, their timers, and dragging them.
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/records.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/web_user.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/broker.h"
#include "items/cards/card_drops.h"
#include "items/cards/large_card.h"
#include "items/cards/small_card.h"
#include "items/characters/small_character.h"
#include "items/characters/stat_buff_info.h"
#include "items/characters/stat_line.h"
#include "items/dice_rows/dice_holes.h"
#include "items/goods_rows/large_goods.h"
#include "items/icons/user_widgets.h"
#include "items/owned/inventory.h"
#include "items/test_sheet.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

using engine::Object;
using testing::ElementsAre;
using Large = ITEM_skillcard_large_list_new;
using Small = ITEM_skillcard_small_list;
using Cell = ITEM_character_small_list;
using Square = ITEM_goods_small_list;
using Drag = GUIRuvDragDropItem::Type;
using enum Define::ITEM_TYPE::Type;

constexpr int32_t transformingCard = 9, goodsOfTheEvent = 1, goodsWithATerm = 103;
constexpr int64_t day = TimeManager::DAY_SEC;

struct ItemRows : ItemSheet {
  static void goTo(int64_t time) { TimeManager::AddTestAddTime(time - now()); }
  // The store is new for each test, so a test may bend a sample row.
  static ITEM_SKILLCARD& cardRow(int32_t id) { return edit(*tables()._itemSkillCardMap.find(id)); }
  static std::shared_ptr<SkillCard> card(int32_t id, USER_ITEM_SKILL record = {}) {
    record.iteminfo_skill_ID = id;
    return SkillCard::Create(record);
  }
  static std::shared_ptr<Goods> goods(int32_t id, USER_ITEM_GOODS record = {}) {
    record.iteminfo_ID = id;
    return Goods::Create(record);
  }
  static std::shared_ptr<Character> character(int32_t id, USER_ITEM_CHARACTER record = {}) {
    record.iteminfo_char_ID = id;
    return Character::Create(record, true);
  }
  static bool isOn(const engine::Component& row, std::string_view path) {
    return row.object().find(path)->activeInHierarchy();
  }
  static widget::Label& label(const engine::Component& row, std::string_view path) {
    return *row.object().find(path)->get<widget::Label>();
  }
  static std::string said(const engine::Component& row, std::string_view path) {
    return sight::textOf(label(row, path));
  }
  static Thing it(const engine::Component& row, std::string_view path = {}) {
    return path.empty() ? engine::Ref<Object>(row.object()) : row.object().find(path);
  }

  // A tooltip tells only editions that belong to a group. No sample does, so this puts the second one in one.
  static int32_t groupTheSecondEdition() {
    constexpr int32_t second = 2;
    const auto* edition = data::firstWhere(tables()._skillCardEdition,
                                           [](const auto& one) { return one.rewadEdition == second; });
    edit(*edition).editionGroup = second;
    return second;
  }

  // The transforming card, with every other feature as well.
  static std::shared_ptr<SkillCard> cardWithEverything(USER_ITEM_SKILL record = {}) {
    ITEM_SKILLCARD& row = cardRow(transformingCard);
    row.edition = groupTheSecondEdition();
    row.type = 907;
    row.season = 1'000'000;
    row.illusionTime = now() + 3 * day;
    row.hologramTime = now() + day;
    row.hologramString = "card_market_day_change";
    row.infinityDesc = "trsd_tooltip_infinity";
    row.descStrID2 = "card_market_day_change";
    row.useRestrictionList = std::vector<SKILL_USE_RESTRICTION>{{37, 4}};
    row.useRestrictionListWhenHologram = std::vector<SKILL_USE_RESTRICTION>{{37, 2}};
    row.scriptListWhenUseSkill = std::vector<SKILL_SCRIPT>{{"stop", {"gooods", "2", "15"}}};
    row.scriptListWhenDrawSkill = std::vector<SKILL_SCRIPT>{{"move", {"1"}}};
    row.listOption = std::vector<SKILL_OPTION>{{1, 1}};
    row.activeProbWhenDraw = 30;
    row.infinityProb = 5;
    record.limittime = now() + 2 * day;
    record.imprintID = 1;
    record.imprintLevel = 30;
    const auto made = card(transformingCard, record);
    made->Mastery.IsValid = true;
    made->Mastery.ActiveRate = 1.5f;
    return made;
  }
  static std::vector<std::string> shownNames(const Object& list, std::string_view prefix) {
    std::vector<std::string> names;
    const_cast<Object&>(list).forEach([&](Object& one) {
      if (one.activeInHierarchy() && one.name().starts_with(prefix))
        names.push_back(one.name().substr(prefix.size()));
    });
    return names;
  }
};

// --- features

TEST_F(ItemRows, TheTooltipPagesThroughEveryFeatureInOrder) {
  auto& large = Large::at(place(-300, 0));
  large.Initialize(cardWithEverything());
  EXPECT_THAT(shownNames(large._icon().object(), "ico_"),
              ElementsAre("transform", "term", "illusion", "turn", "hologram", "goods", "object", "mastery"));
  tap(it(large));
  std::vector<std::string> titles;
  std::string texts;
  int page = 0;
  do {
    picture("card_features_" + std::to_string(++page));
    for (const auto& title : shownNames(the("SKILLCARD_POPUP_DESC_TOOLTIP"), "title_"))
      titles.push_back(title);
    texts += sight::allTexts();
    tap("right_bg/bg");
  } while (page < 5 && !shows("1/"));
  EXPECT_GT(page, 1);
  EXPECT_THAT(titles, ElementsAre("edition", "transform", "term", "illusion", "turn", "hologram", "goods",
                                  "object", "imprint", "black", "infinity", "mastery"));
  for (const char* part : {"last 2 round", "For 2 turns", "15% less", "30% chance when", "5% chance to"})
    EXPECT_THAT(texts, testing::HasSubstr(part));
  tapAt({engine::Screen::width() - 20.0f, 40});
  EXPECT_EQ(popups(), 0);
}

TEST_F(ItemRows, NoFeatureOfACardPromisesAnEmptyLine) {
  const auto isWhole = [](std::string text) {
    std::erase(text, ' ');
    return !text.empty() && !text.ends_with(':') && text.find("\n\n") == text.npos;
  };
  for (const char* language : {"en", "kr"}) {
    StringManager::Instance().LoadData(language, true);
    for (const ITEM_SKILLCARD& row : tables()._itemSkillCardMap)
      for (const int32_t ascended : {0, 1})
        for (const bool isTransform : {false, true})
          for (const auto& feature : describeFeatures({.skillcardID = row.id,
                                                       .enchantAbilityID = 1,
                                                       .limitTime = now(),
                                                       .transcendAbilityID = ascended,
                                                       .transcendLevel = ascended,
                                                       .isTransform = isTransform}))
            EXPECT_TRUE(isWhole(feature.desc)) << language << ", card " << row.id << ": " << feature.desc;
  }
}

TEST_F(ItemRows, TranscendingJoinsTheChancesAndAnEndedTermLeavesLittle) {
  const auto owned = cardWithEverything({.transcendExp = 300, .transcendAbilityID1 = 1});
  const SkillCardFacts facts = SkillCardFacts::of(*owned);
  const auto tell = [&facts] {
    std::map<int32_t, std::string> told;
    for (const auto& feature : describeFeatures(facts)) told[feature.type] = feature.desc;
    return told;
  };
  auto told = tell();
  EXPECT_FALSE(told.contains(SkillFeature::BLACK) || told.contains(SkillFeature::INFINITY_));
  for (const char* part : {"32%", "7%", "Toll Master"})
    EXPECT_THAT(told[SkillFeature::TRANSCEND], testing::HasSubstr(part));
  cardRow(transformingCard).scriptListWhenDrawSkill = std::vector<SKILL_SCRIPT>();
  EXPECT_THAT(tell()[SkillFeature::TRANSCEND], testing::StartsWith("  7%"));

  goTo(owned->limittime());
  auto& large = Large::at(place(300, 0));
  large.Initialize(owned);
  EXPECT_THAT(shownNames(large._icon().object(), "ico_"), ElementsAre("object", "mastery"));
  tap(it(large));
  EXPECT_THAT(shownNames(the("SKILLCARD_POPUP_DESC_TOOLTIP"), "title_"), ElementsAre("edition", "term"));
  EXPECT_TRUE(shows("@termTimeLimitOver") && !sees("lb_page"));
}

TEST_F(ItemRows, ATermCardThatNobodyOwnsTellsHowLongItWouldLast) {
  cardRow(transformingCard).season = 1'000'000;
  auto& large = Large::at(place(0, 0));
  large.Initialize(card(transformingCard));
  tap(it(large));
  EXPECT_TRUE(shows("@skill_tooltip_desc_term_outgame"));
  EXPECT_THAT(shownNames(the("SKILLCARD_POPUP_DESC_TOOLTIP"), "title_"), ElementsAre("transform", "term"));
}

TEST_F(ItemRows, AnImprintAloneOnTheSideThatItsCardAsksFor) {
  auto& large = Large::at(place(-100, 0));
  large.AdjustDescTooltipScale = true;
  large.Initialize(card(2));
  large.ShowTooltipDescLeft();
  open({.popupType = PopupType::SKILLCARD_DESC_TOOLTIP,
        .arg = POPUP_skillcard_popup_desc_tooltip::ImprintToolTipArg{large.object(), 1, 1012},
        .isLock = false});
  EXPECT_THAT(shownNames(the("SKILLCARD_POPUP_DESC_TOOLTIP"), "title_"), ElementsAre("imprint"));
  EXPECT_TRUE(shows(text::of("skill_tooltip_title_imprint", 12)) && shows("@imprint_leaf") && shows("Lv12"));
  picture("imprint_tooltip");
  EXPECT_LT(the("title_imprint").worldPosition().x, large.object().worldPosition().x);
}

TEST_F(ItemRows, ATooltipStaysOnTheScreenWhateverItsCardAsksFor) {
  auto& large = Large::at(place(450, 0));
  large.Initialize(cardWithEverything());
  large.ShowTooltipDescRight();
  large.ShowIconDesc(false);
  pass(0.1);
  EXPECT_LT(the("title_edition").worldPosition().x, large.object().worldPosition().x);
}

TEST_F(ItemRows, TheButtonTurnsACardToItsOtherFormAndBack) {
  auto &large = Large::at(place(0, 0)), &other = Large::at(place(-450, 0));
  other.Initialize(card(2));
  large.Initialize(card(transformingCard));
  const std::string plain = said(large, "text");
  tap(it(large, "btn_detail"));
  EXPECT_THAT(said(large, "text"), testing::HasSubstr("3 turns"));
  EXPECT_TRUE(sees("title_transform") && isOn(large, "btn_detail/normal"));
  picture("card_transformed");
  tap(it(large, "btn_detail"));
  EXPECT_EQ(said(large, "text"), plain);
  other.object().setActive(false);
  pass(0.1);
  EXPECT_TRUE(sees("title_transform"));
  large.object().setActive(false);
  pass(0.1);
  EXPECT_EQ(popups(), 0) << "its tooltip goes with it";
}

// --- marks

TEST_F(ItemRows, ACardsMarksInAllThreeSizes) {
  global().TournamentItemBanLock = [](auto, int64_t seq) { return seq == 77; };
  global().UserGuildRaidEquipInfo.emplace_back().skillcardSeq[0] = 77;
  cardRow(2).enchantMaterialBonusGroup = 1;
  cardRow(2).maxEnchantCount = 3;
  cardRow(20).equip_flag = EquipFlag::material;
  const std::array records{
      std::pair{9, USER_ITEM_SKILL{.locked = true, .transcendExp = 300, .imprintID = 1, .imprintLevel = 60}},
      std::pair{2, USER_ITEM_SKILL{.enchantAbilityID = 1, .enchant_exp = 400}},
      std::pair{20, USER_ITEM_SKILL{.enchantAbilityID = 2, .nameTagID = 1}},
      std::pair{38, USER_ITEM_SKILL{.seq = 77}}, std::pair{42, USER_ITEM_SKILL{.expeditionLock = true}}};
  std::vector<Large*> larges;
  std::vector<std::array<engine::Component*, 3>> sizes;
  for (float x = -750; const auto& [id, record] : records) {
    auto& large = *larges.emplace_back(&Large::at(place(x += 250, 170)));
    large.Initialize(card(id, record));
    large.SetBanLock(true);
    large.SetRaidBanLock(true);
    large.SetMultiBanLock();
    large.SetSpecialEffect();
    auto& small = Small::at(place(x - 55, -80));
    small.Initialize(card(id, record));
    auto& icon = ITEM_alltype_icon::at(place(x + 60, -80));
    icon.Initialize(ITEM_alltype_icon::Item{.itemType = ITEM_TYPE_SKILLCARD,
                                            .itemInfoID = id,
                                            .transcendLevel = large._skillCard()->GetTranscendLevel(),
                                            .nameTagID = record.nameTagID,
                                            .enchantAbilityId = record.enchantAbilityID,
                                            .imprintID = record.imprintID,
                                            .imprintLevel = record.imprintLevel});
    sizes.push_back({&large, &small, &icon});
  }
  larges[0]->SetLockBtns(true);
  larges[1]->ShowEnchantGauge(true);
  larges[2]->SetTurnEnhance(2);
  larges[3]->SetBlind(true);
  larges[4]->SetClear(true);
  std::vector<Small*> cells;
  for (int i = 0; i < 9; ++i) cells.push_back(&Small::at(place(i * 130.f - 520, -230)));
  for (int i = 0; i < 4; ++i) cells[i]->Initialize(Drag::SKILL_SMALL_MIX, nullptr, i, 6 + i, 0);
  cells[4]->Initialize(Drag::SKILL_SMALL_MIX, nullptr, 4, 0, 5);
  cells[5]->Initialize(nullptr);
  cells[5]->SetStarInfo(6, 8);
  for (int i = 6; i < 9; ++i) {
    cells[i]->Initialize(card(10 + i));
    cells[i]->SetRankMark(i - 4, true);
  }
  cells[7]->SetState(Small::State::HIGHLIGHT);
  cells[8]->SetState(Small::State::BLIND);
  pass(0.2);
  picture("card_marks");

  const std::pair<const char*, std::set<size_t>> marks[] = {
      {"imprint", {0}}, {"eff_hologram", {1, 2}}, {"craft", {2}}, {"eff_ranker_edition", {2}}};
  for (const auto& [mark, cards] : marks)
    for (size_t i = 0; i < sizes.size(); ++i)
      for (const engine::Component* size : sizes[i])
        EXPECT_EQ(!shownNames(size->object(), mark).empty(), cards.contains(i)) << mark << " of card " << i;
  EXPECT_EQ(said(*larges[0], "transcend/lb_step"), "2");
  EXPECT_FALSE(shows("Max")) << "all sizes tell the same step";
  EXPECT_TRUE(isOn(*larges[0], "eff_imprint/Y") && !isOn(*larges[0], "season") && !isOn(*larges[0], "star"));
  EXPECT_FLOAT_EQ(larges[1]->object().find("enchant/exp/gauge")->get<widget::ProgressBar>()->value(), 0.4f);
  EXPECT_THAT(shownNames(larges[3]->object(), "lock_"), ElementsAre("multi"));
  EXPECT_EQ(said(*cells[1], "star_info/label_star"), "PLUS");
  EXPECT_TRUE(isOn(*cells[3], "infinity") && isOn(*cells[4], "black_cover") && !isOn(*cells[4], "Empty"));
  for (const auto& sprite : sheet->allInChildren<widget::Sprite>())
    EXPECT_TRUE(sprite->valid()) << sprite->name();
}

TEST_F(ItemRows, ALargeCardsNextCardHasNoneOfTheScreensMarks) {
  auto& large = Large::at(place(0, 0));
  large.Initialize(card(2));
  large.SetNew(true);
  large.SetClear(true);
  large.SetBlind(true);
  large.SetEquip(true);
  large.SetSelected(true);
  large.SetDragHighlight(true);
  large.SetSelectCheck(true);
  constexpr std::array marks{"new", "clear", "blind", "equip", "selected", "highlight", "select_check"};
  for (const char* mark : marks) EXPECT_TRUE(isOn(large, mark)) << mark;
  large.Initialize(card(3));
  for (const char* mark : marks) EXPECT_FALSE(isOn(large, mark)) << mark;
}

TEST_F(ItemRows, AnEnchantedCardTellsItsTitleAndThenItsAbility) {
  auto& large = Large::at(place(0, 0));
  large.Initialize(card(2, {.enchantAbilityID = 1}));
  for (const auto& [seconds, showsTitle] : {std::pair{5.5, true}, {1, false}, {3, true}}) {
    pass(seconds);
    EXPECT_EQ(label(large, "enchant/ability/title").alpha(), showsTitle ? 1 : 0);
    EXPECT_EQ(label(large, "enchant/ability/ability").alpha(), showsTitle ? 0 : 1);
  }
}

TEST_F(ItemRows, AnEditionShowsItsOwnerButTheRowsNextCardDoesNot) {
  auto& large = Large::at(place(0, 0));
  large.Initialize(card(2, {.nameTagID = 1}));
  large.PlayEdition("Mira");
  waitUntil([&] { return said(large, "name") == "Mira"; });
  large.object().setActive(false);
  large.Initialize(card(3));
  large.object().setActive(true);
  EXPECT_FALSE(passUntil([&] { return said(large, "name") != large.GetName(); }, 15));
}

TEST_F(ItemRows, LocksAndStepsPlayAndEndWhereTheItemIs) {
  auto& large = Large::at(place(-300, 0));
  large.Initialize(card(2, {.transcendExp = 100}));
  large._clickLockPlusCb = [](Large& row) {
    row._skillCard()->setLock(true);
    row.PlayLockAni(true);
  };
  large.SetLockBtns(true);
  tap(it(large, "lock/btns/btn_lock_on"));
  EXPECT_TRUE(isOn(large, "lock/lock_on") && isOn(large, "lock/btns/btn_lock_off"));
  large.object().inChildren<ITEM_skillcard_large_list_Event>()->OnChangeTranscendLevel = [&] {
    large.SetTranscendLevelLabel("2");
  };
  large.PlayAnimation_TranscendLevel2To30Ani();
  pass(0.1);
  EXPECT_EQ(said(large, "transcend/lb_step"), "1");
  pass(0.5);
  EXPECT_EQ(said(large, "transcend/lb_step"), "2");

  auto& cell = Cell::at(place(0, 0));
  const Object& lock = *cell.object().find("pivot/lock/lock_on");
  cell.InitializeItem(character(1));
  cell.PlayLockAni(false);
  pass(0.1);
  cell.InitializeItem(character(2, {.locked = true}));
  pass(0.5);
  EXPECT_TRUE(lock.active()) << "the row was reused in the middle";
  EXPECT_EQ(lock.scale().x, 1);
  cell.PlayLockAni(false);
  pass(0.5);
  EXPECT_FALSE(lock.active());

  auto& small = Small::at(place(300, 0));
  small.Initialize(card(2));
  small.PlayEquipEffect();
  EXPECT_FALSE(canTap(it(small)));
  pass(0.5);
  EXPECT_TRUE(canTap(it(small)));
}

TEST_F(ItemRows, TheStatesOfACharactersCell) {
  using enum Cell::State;
  const auto marks = [](const Cell& cell) {
    auto names = shownNames(cell.object(), "frame_");
    for (const auto& name : shownNames(cell.object(), "state_")) names.push_back(name);
    return names;
  };
  auto& cell = Cell::at(place(0, 0));
  cell.InitializeItem(character(1));
  for (const auto& [state, shown] : {std::pair{NORMAL, std::vector<std::string>{"normal", "new"}},
                                     {EQUIP, {"normal", "equip", "equip"}},
                                     {SELECT, {"select", "new"}},
                                     {UPGRADE_SELECT, {"normal", "new", "upgrade_select"}}}) {
    cell.SetState(state);
    EXPECT_EQ(marks(cell), shown);
  }
  cell.InitializeItem(Character::Create({.iteminfo_char_ID = 1}));
  cell.SetState(NORMAL);
  EXPECT_THAT(marks(cell), ElementsAre("normal")) << "it is not new";
}

TEST_F(ItemRows, TheMarksOfCharactersAndEquipment) {
  std::vector<Cell*> cells;
  for (int i = 0; i < 8; ++i) {
    cells.push_back(&Cell::at(place(i * 155.f - 540, 250)));
    cells[i]->InitializeItem(character(i + 1, {.grade = i + 3,
                                               .locked = i == 1,
                                               .hidden_card = i == 5,
                                               .expeditionLock = i == 4,
                                               .transcendId = i == 7}));
  }
  cells[0]->SetLockMessage(true, true);
  cells[1]->SetLockMessage(true, false);
  cells[2]->SetEvolve(true, false);
  cells[3]->SetNoHave(true);
  cells[6]->Initialize(Drag::CHARACTER_SMALL_MIX, 5, 2, 0);
  EXPECT_EQ(said(*cells[6], "pivot/Lv/level"), "5");
  const auto expectOnlyOn = [](const auto& rows, std::string_view mark, size_t its) {
    for (size_t i = 0; i < rows.size(); ++i) EXPECT_EQ(isOn(*rows[i], mark), i == its) << mark << ' ' << i;
  };
  for (const auto& [mark, its] : {std::pair{"lock/lock_on_message", 0},
                                  {"lock/lock_off_message", 1},
                                  {"lock/lock_on", 1},
                                  {"frame_evolve", 2},
                                  {"no_charcter_text", 3},
                                  {"lock_expedition", 4},
                                  {"icon_hiddencard", 5}})
    expectOnlyOn(cells, std::string("pivot/") + mark, its);

  const std::array records{
      USER_ITEM_GOODS{.transcend_grade = 3, .imprintID = 2, .imprintLevel = 80},
      USER_ITEM_GOODS{.exp = Goods::MaxExp(20), .locked = true, .transcend_grade = 6, .nameTagID = 1},
      USER_ITEM_GOODS{.exp = Goods::MaxExp(20), .imprintID = 2, .imprintLevel = 80},
      USER_ITEM_GOODS{.trialtime = 5}, USER_ITEM_GOODS{.trialtime = 0}};
  std::vector<Square*> squares;
  for (int i = 0; i < 10; ++i) squares.push_back(&Square::at(place(i * 125.f - 560, 80)));
  for (size_t i = 0; i < records.size(); ++i) squares[i]->OnInitialized(goods(20, records[i]), true, i == 0);
  squares[5]->OnInitialized(inventory().GetGoods(global().EquipInfo.goodsList.goodsList[0].seq));
  squares[5]->SetSmelt(true);
  squares[5]->SetSelect(true, true);
  squares[6]->OnInitialized(4);
  squares[7]->OnInitialized_Empty();
  squares[8]->OnInitialized_Empty();
  squares[8]->SetLockSlot(true);
  squares[9]->OnInitialized(goods(6));
  squares[9]->SetBlind(true);
  for (const auto& [mark, its] : {std::pair{"lock/lock_on", 1},
                                  {"imprint", 2},
                                  {"smelt", 5},
                                  {"equip", 5},
                                  {"frame_select", 5},
                                  {"lock_slot", 8},
                                  {"blind", 9}})
    expectOnlyOn(squares, mark, its);
  EXPECT_EQ(shownBelow(*squares[0]->object().find("star/transcend")), 3);
  EXPECT_TRUE(!isOn(*squares[0], "eff_transcend") && isOn(*squares[1], "eff_transcend"));
  EXPECT_TRUE(isOn(*squares[2], "imprint/icon/B") && !isOn(*squares[2], "level"));
  EXPECT_EQ(said(*squares[3], "hologram/event_hologram/time"), "5 matches");
  EXPECT_EQ(said(*squares[4], "hologram/event_hologram/time"), "Used up");

  std::vector<ITEM_GoodsHud*> slots;
  for (const auto& [id, count] : {std::pair{-1, -1}, {4, -1}, {5, 2}, {6, 2}, {7, 2}}) {
    slots.push_back(&items::placed<ITEM_GoodsHud>(place(slots.size() * 90.f - 570, -60),
                                                  "Prefab/GUI/Goods/ITEM_GOODS_HUD"));
    slots.back()->SetGoods(id, count);
  }
  slots[1]->UpdateGoodsCount(4, 3, false);
  slots[3]->UpdateGoodsCount(6, 0, false);
  slots[4]->UpdateGoodsCount(7, 0, true);
  EXPECT_TRUE(isOn(*slots[0], "goods_empty") && !isOn(*slots[1], "goods/count/Label"));
  EXPECT_TRUE(isOn(*slots[3], "goods/end_frame") && !isOn(*slots[4], "goods/end_frame"));
  ITEM_GoodsBasic::at(place(350, -70)).Initialize(goods(8), true);
  EXPECT_TRUE(shows(goods(8)->_desc()));

  edit(*tables()._itemDiceMap.find(1)).holeCount = 2;
  for (float x = -670;
       const auto& [type, level] : {std::pair{ITEM_TYPE_GOODS, 3}, {ITEM_TYPE_DICE, 1}, {ITEM_TYPE_DICE, 2}})
    ITEM_alltype_icon::at(place(x += 110, -220))
        .Initialize(ITEM_alltype_icon::Item{.itemType = type, .itemInfoID = 1, .transcendLevel = level});
  EXPECT_TRUE(shows("MAX"));
  items::placed<GUICharacterSlot>(place(-180, -220), "Prefab/CHARACTER_SLOT")
      .Initialize(*character(3, {.grade = 2}));
  items::placed<GUIEquipSkillCard>(place(330, -220), "Prefab/EQUIP_SKILLCARD").Initialize(*card(9));
  EXPECT_TRUE(shows("@card_market_day"));
  pass(0.2);
  picture("character_and_goods_marks");
}

TEST_F(ItemRows, AUsersPictureAndVipCard) {
  std::vector<ITEM_UserPic*> pictures;
  for (int i = 0; i < 4; ++i) {
    pictures.push_back(&items::placed<ITEM_UserPic>(place(i * 140.f - 210, 100), "Prefab/ITEM_USER_PIC"));
    pictures[i]->Initialize();
  }
  UserInfo user;
  user._userkey64 = 4711;
  user.iteminfo_char_ID = 3;
  user.mcc = 450;
  user.picture_reject_flag = true;
  for (const int place : {0, 1, 3}) pictures[place]->Refresh(user);
  pictures[0]->Initialize();
  pictures[2]->Refresh(5);
  pictures[3]->Refresh(ITEM_UserPic::nobody, 450, 0);
  EXPECT_TRUE(pictures[1]->object().find("national_flag/flag")->get<widget::Texture>()->texture());
  EXPECT_FALSE(pictures[3]->object().find("Texture")->get<widget::Texture>()->texture());
  for (float x = -350;
       const auto& [level, look] : {std::pair{4, "1_4"}, {5, "5_7"}, {9, "8_9"}, {10, "10_11"}}) {
    auto& vip = items::placed<ITEM_VipCardSmall>(place(x += 140, -50), "Prefab/ITEM_VIP_CARD_SMALL");
    vip.Initialize(level);
    EXPECT_THAT(shownNames(vip.object(), "VIP"), ElementsAre(look));
  }
  pass(0.2);
  picture("user_pictures");
  int64_t tapped = 0;
  pictures[1]->_cbClick = [&](int64_t userSeq) { tapped = userSeq; };
  tap(it(*pictures[1], "frame"));
  EXPECT_EQ(tapped, 4711);
  for (const int place : {0, 2, 3}) tap(it(*pictures[place], "frame"));
  EXPECT_EQ(GUIManager::openPopups(), 0) << "neither a character nor nobody has a profile";
}

TEST_F(ItemRows, AnotherPlayersSocketsAndTooFewOfThem) {
  auto& row = edit(*tables()._itemDiceMap.find(1));
  row.holeCount = 3;
  const USER_ITEM_DICE theirs;
  auto& strip = ITEM_dice_hole::at(place(0, 0));
  strip.Initialize(&theirs, &row, std::array<ENEMY_DICE_HOLE_INFO, 2>{{{5, 0, 2}, {0, 0, 9876}}});
  EXPECT_THAT((std::array{strip.GetHoleState(0), strip.GetHoleState(1), strip.GetHoleState(2)}),
              ElementsAre(HOLE_STATE::EQUIPPED_DICE, HOLE_STATE::OPEN, HOLE_STATE::LOCK));
}

// --- time

TEST_F(ItemRows, AnEventCountsDownOnEquipmentAlsoAfterItWasHidden) {
  const auto& buff =
      *tables().GetGoodsEventStatBuff(goodsOfTheEvent, 3, TimeManager::ToUTCTime("2026-01-02"));
  const int64_t end = TimeManager::ToUTCTime(buff.end_time.view());
  goTo(end - 2 * day - 60);
  EXPECT_THAT(goods(goodsOfTheEvent)->_desc(),
              testing::EndsWith("\nThis week it works more often, and brings more."));
  auto& square = Square::at(place(-250, 0));
  auto& icon = items::placed<ITEM_GoodsIcon>(place(-100, 0), "Prefab/GUI/Goods/ITEM_GOODS_ICON");
  auto& line = items::placed<ITEM_dice_stat_buff_info>(place(100, 0), "Prefab/DICE_STAT_BUFF_INFO");
  square.OnInitialized(goods(goodsOfTheEvent));
  icon.Initialize(goods(goodsOfTheEvent));
  line.SetInfo(buff, 5, true);
  const auto times = [&] {
    return std::array{said(square, "hologram/event_hologram/time"),
                      said(icon, "hologram/event_hologram/time"), said(line, "label_date")};
  };
  pass(0.2);
  picture("goods_event");
  EXPECT_THAT(times(), testing::Each("3 days"));
  EXPECT_EQ(said(square, "hologram/event_hologram/event"), "Chance +10%");
  sheet->setActive(false);
  goTo(end - 3590);
  sheet->setActive(true);
  pass(0.1);
  EXPECT_THAT(times(), testing::Each(testing::StartsWith("00:59:")));
  goTo(end + 1);
  pass(0.2);
  EXPECT_FALSE(isOn(square, "hologram"));
  EXPECT_FALSE(isOn(icon, "hologram"));
  EXPECT_FALSE(isOn(line, "bg"));
}

TEST_F(ItemRows, ATermAndAMiniGamesRestRunOut) {
  auto& square = Square::at(place(-200, 0));
  square.OnInitialized(goods(goodsWithATerm, {.limittime = now() + 100}));
  auto& cell = Cell::at(place(0, 0));
  cell.InitializeItem(character(1, {.minigame_limittime = now() + 100}));
  auto& rest = place(0, -120).add<widget::Label>();
  rest.setSize(300, 30);
  cell.StartCheckMinigameTime(rest.object(), rest);
  pass(0.1);
  EXPECT_THAT(said(square, "customFrame_info/info/time"), testing::StartsWith("00:01:"));
  EXPECT_TRUE(rest.object().active() && !rest.text().empty());
  goTo(now() + 100);
  pass(0.6);
  picture("goods_term_over");
  EXPECT_EQ(said(square, "customFrame_info/info/time"), "Time is up");
  EXPECT_FALSE(rest.object().active());
}

TEST_F(ItemRows, AStatsRisePopsUpOnceAndAForecastKeepsTheValue) {
  auto& stat = items::placed<CharacterStatInfo>(place(0, 0), "Prefab/CHARACTER_STAT_LINE");
  Object& mark = place(300, 0);
  auto& rise = widget::addChild(mark, "Label").add<widget::Label>();
  rise.setSize(80, 30);
  stat.SetVal("Toll", 10, 100);
  stat.SetVal("Toll", 14, 100, mark);
  pass(0.6);
  EXPECT_TRUE(mark.active() && rise.text() == "+4");
  stat.SetVal("Toll", 14, 100, mark);
  pass(0.6);
  EXPECT_FALSE(mark.active());
  stat.SetValForecast(30, 100, mark, true);
  pass(0.1);
  EXPECT_TRUE(mark.active() && rise.text() == "+16" && said(stat, "progress/lblVal") == "14");
  pass(1.2);
  EXPECT_FALSE(mark.active());

  stat.SetVal("Toll", 31, 100, mark);
  pass(0.8);
  EXPECT_TRUE(mark.active() && rise.text() == "+17") << "it rises from the value, not from the forecast";
}

// --- dragging

struct DropLog final : engine::Component, SkillCardDropHost, CharacterDropHost {
  void OnSkillCardDragStart(GUIRuvDragDropItem&) override { told += "start "; }
  void OnSkillCardRelease(GUIRuvDragDropItem&) override { told += "release "; }
  void OnSkillCardDrop(GUIRuvDragDropItem& item, GUIRuvDragDropItem* target) override {
    OnItemDrop(item, target);
  }
  void OnItemDrop(GUIRuvDragDropItem& item, GUIRuvDragDropItem* target) override {
    told += std::to_string(item.SlotIndex()) + ">" + (target ? std::to_string(target->SlotIndex()) : "out");
  }
  std::string told;
};

struct DraggedRows : ItemRows {
  // The lobby's first questions hold the input for a moment.
  void SetUp() override {
    ItemRows::SetUp();
    pass(2);
  }
  // Drags the row, and returns what the screen has heard of it. Without a target the row is let go over
  // nothing.
  std::string dragged(const engine::Component& row, const engine::Component* target = nullptr) {
    DropLog& log = sheet->getOrAdd<DropLog>();
    if (target)
      drag(it(row), it(*target), 0.4);
    else
      dragBy(it(row), {0, -260}, 0.4);
    pass(0.5);
    EXPECT_EQ(widget::DragDropRoot::find()->childCount(), 0u) << "a copy is left";
    return std::exchange(log.told, {});
  }
  // Holds a row and moves it, without letting go.
  void lift(const engine::Component& row) {
    finger = sight::middleOf(row.object());
    engine::Input::get().touch(0, finger, engine::TouchPhase::began);
    pass(0.4);
    for (int step = 0; step < 4; ++step) {
      engine::Input::get().touch(0, finger += engine::Vec2{70, 0}, engine::TouchPhase::moved);
      frame();
    }
  }
  void letGo() {
    engine::Input::get().touch(0, finger, engine::TouchPhase::ended);
    pass(1);
  }
  engine::Vec2 finger;
};

TEST_F(DraggedRows, RowsThatOnlyShowStayWhereTheyAre) {
  auto& large = Large::at(place(-450, 100));
  auto& small = Small::at(place(-450, -200));
  auto& cell = Cell::at(place(100, 0));
  large.Initialize(card(2));
  small.Initialize(card(2));
  cell.InitializeItem(character(1));
  for (const engine::Component* row : std::initializer_list<engine::Component*>{&large, &small, &cell}) {
    const engine::Vec3 before = row->object().worldPosition();
    lift(*row);
    EXPECT_EQ(row->object().worldPosition(), before) << row->object().name();
    letGo();
  }
}

TEST_F(DraggedRows, CardsTellTheirScreenWhereTheyWereDropped) {
  cardRow(2).equip_flag = EquipFlag::material;
  auto& large = Large::at(place(-450, 100));
  Small &deck = Small::at(place(100, 100)), &other = Small::at(place(250, 100)),
        &mix = Small::at(place(400, 100));
  large.Initialize(card(2, {.transcendExp = 100}), 7, false);
  deck.Initialize(Drag::SKILL_SMALL_EQUIP, card(transformingCard), 1);
  deck.RegisterDropPossibleType(Drag::SKILL_SMALL_EQUIP);
  other.Initialize(Drag::SKILL_SMALL_EQUIP, nullptr, 2);
  mix.Initialize(Drag::SKILL_SMALL_MIX, card(4), 3);

  lift(large);
  picture("card_dragged");
  const Object& copy = widget::DragDropRoot::find()->child(0);
  EXPECT_TRUE(copy.find("craft")->active() && copy.find("transcend")->active());
  letGo();
  EXPECT_EQ(dragged(large, &other), "start release 7>2");
  EXPECT_EQ(dragged(large), "start release ");
  EXPECT_EQ(dragged(deck, &other), "start release 1>2");
  EXPECT_EQ(dragged(deck, &mix), "start release ");
  EXPECT_TRUE(isOn(deck, "texture") && isOn(deck, "transform")) << "it has its card back";
  EXPECT_EQ(dragged(other, &deck), "") << "an empty one cannot be taken";
  EXPECT_EQ(dragged(mix), "start release 3>out");
}

TEST_F(DraggedRows, AnEditionShimmersOnWhileItIsDragged) {
  auto& large = Large::at(place(-450, 100));
  large.Initialize(card(2, {.nameTagID = 1}), 7, false);
  lift(large);
  const auto name = widget::DragDropRoot::find()->child(0).find("name")->get<widget::Label>();
  const float before = name->alpha();
  pass(0.7);
  EXPECT_NE(name->alpha(), before);
  letGo();
}

TEST_F(DraggedRows, ACharacterSpringsBackToItsListButLeavesASlot) {
  Cell &listed = Cell::at(place(-300, 100)), &sold = Cell::at(place(100, 100));
  listed.Initialize(Drag::CHARACTER_SMALL_ALL, character(1, {.grade = 5}), 4, false);
  listed.RegisterDropPossibleType(Drag::CHARACTER_SMALL_SELL);
  sold.Initialize(Drag::CHARACTER_SMALL_SELL, character(2), 0, false);
  EXPECT_EQ(dragged(listed), "");
  EXPECT_EQ(dragged(listed, &sold), "4>0");
  EXPECT_EQ(dragged(sold), "0>out");
}

TEST_F(DraggedRows, EquipmentSwapsWithEquipmentOnly) {
  std::string told;
  std::vector<Square*> slots;
  for (int i = 0; i < 2; ++i) {
    Square& row = *slots.emplace_back(&Square::at(place(i * 200.f - 300, 100)));
    row.OnInitialized(goods(4 + i));
    row._slotIndex = i;
    auto& slot = row.object().add<ITEM_goods_small_list_dragdrop>();
    slot.Initialize(Drag::HARDCORE_SLOT_EQUIP, i);
    slot.RegisterDropPossibleType(Drag::HARDCORE_SLOT_EQUIP);
    slot.SetSwapItemCallback([&](Square& target, Square& origin) {
      told += std::to_string(origin._slotIndex) + ">" + std::to_string(target._slotIndex) + " ";
    });
  }
  auto& ofACard = Small::at(place(300, 100));
  ofACard.InitializeHardcoreSlotEquip(0, 1, 2);
  engine::Broker::common().listen<EVENT_TOURNAMENT_EQUIP_ITEM_DRAG>(
      ofACard,
      [&](const EVENT_TOURNAMENT_EQUIP_ITEM_DRAG& drag) { told += drag.IsDragging ? "up " : "down "; });
  dragged(*slots[0], slots[1]);
  dragged(*slots[1], &ofACard);
  EXPECT_EQ(told, "up 0>1 down up down ");
}

}  // namespace
