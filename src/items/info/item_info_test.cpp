#include "items/item_info.h"

#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "core/time_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "data/tables/test_tables.h"
#include "items/characters/large_portrait.h"
#include "items/dice_rows/dice_3d.h"
#include "items/icons/alltype_icon.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/info/goods_info.h"
#include "items/info/item_get_info.h"
#include "items/info/item_places.h"
#include "items/info/reward_alerts.h"
#include "items/info/skill_info.h"
#include "items/owned/inventory.h"
#include "items/test_sheet.h"
#include "net/messages/owned_items.h"
#include "rules/dice_grades.h"
#include "testing/log_watch.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using engine::Object;

REWARD_ITEM_INFO reward(int32_t type, int32_t id, int64_t value = 1) { return {type, id, value, {}, {}}; }

using ItemLookUp = TablesTest;

TEST_F(ItemLookUp, OnlyTicketsWithAnOpenListHaveContents) {
  tables.put("Item_Character_Ticket", "itemInfoID | itemCharacterID", {"1 | 0", "2 | 5"});
  tables.put("Client/TicketDetail_Character", "index | lstTicketContainsID", {"1 | 1;5", "2 | 5"});
  tables.put("Client/TicketDetail_Goods", "index | lstTicketContainsID", {"1 | 1;2", "2 | 1;-1"});
  using enum util::PACKAGE_TYPE;
  for (const auto& [type, id, kind] : {std::tuple{ITEM_TYPE_CHARACTER_TICKET, 1, DETAIL},
                                       {ITEM_TYPE_CHARACTER_TICKET, 2, INFO},
                                       {ITEM_TYPE_GOODS_TICKET, 1, DETAIL},
                                       {ITEM_TYPE_GOODS_TICKET, 2, INFO},
                                       {ITEM_TYPE_SKILLCARD_TICKET, 1, INFO},
                                       {ITEM_TYPE_RANDOM_BOX, 1, INFO},
                                       {ITEM_TYPE_GOLD, 1, NONE}})
    EXPECT_EQ(util::IsPackage(reward(type, id)), kind) << type << ' ' << id;
}

TEST_F(ItemLookUp, TheListOfHintsWinsOverAnItemsOwnRow) {
  tables.put("Item_Dice", "itemInfoID | itemGetPlaceInfoID | itemGetPlaceInfoDesc",
             {"1 | 3,,word,5 | own", "2 | 3 | own", "3 | | "});
  tables.put("Client/item_get_info", "itemType | itemInfoID", {"8 | 2"});
  tables.put("medal", "itemType | itemId | itemDescIndex", {"77 | 1 | shiny"});
  EXPECT_EQ(GetItemPlaceInfo(ITEM_TYPE_DICE, 1)->_lstItemGetPlaceInfoID,
            (std::vector<std::string>{"3", "word", "5"}));
  EXPECT_EQ(GetItemPlaceInfo(ITEM_TYPE_DICE, 2).value()._itemGetPlaceInfoDesc, "");
  EXPECT_FALSE(GetItemPlaceInfo(ITEM_TYPE_DICE, 3));
  EXPECT_FALSE(GetItemPlaceInfo(ITEM_TYPE_DICE, 4));
  WebDataManager::instance()._lstItemGetInfo = {{ITEM_TYPE_DICE, 1, "", "web"},
                                                {ITEM_TYPE_DICE, 2, "", "web"}};
  EXPECT_EQ(GetItemPlaceInfo(ITEM_TYPE_DICE, 1).value()._itemGetPlaceInfoDesc, "web");
  EXPECT_EQ(GetItemPlaceInfo(ITEM_TYPE_DICE, 2).value()._itemGetPlaceInfoDesc, "");
  EXPECT_EQ(GetItemPlaceInfo(ITEM_TYPE_MEDAL, 99).value()._itemGetPlaceInfoDesc, "shiny");
}

struct ItemInfo : ItemSheet {
  void tapIconOf(const REWARD_ITEM_INFO& item) {
    if (!icon) icon = &ITEM_alltype_icon::at(place());
    icon->Initialize(item);
    tap("sheet/place/ITEM_ALLTYPE_ICON");
  }
  static const ITEM_DICE& diceWithSockets() {
    ITEM_DICE& row = edit(*tables()._itemDiceMap.find(1));
    row.holeCount = 2;
    row.holeGrade = 6;
    row.holeAbilityType = 3;
    row.holeAbilityValue = 4;
    return row;
  }
  static std::string abilityName(int32_t type) { return strings().GetAbilityName(type); }

  engine::Ref<ITEM_alltype_icon> icon;
};

TEST_F(ItemInfo, ATapOnAnIconTellsOfItsItem) {
  for (const auto& [name, type, id, value] :
       {std::tuple{"character", ITEM_TYPE_CHARACTER, 2, 4},
        {"dice", ITEM_TYPE_DICE, 1, 1},
        {"card", ITEM_TYPE_SKILLCARD, 7, 1},
        {"equipment", ITEM_TYPE_GOODS, 2, 1},
        {"gold", ITEM_TYPE_GOLD, 0, 500},
        {"box", ITEM_TYPE_SELECT_BOX, 1, 1},
        {"landmark", ITEM_TYPE_LANDMARK, tables().ItemLandmarks[0].itemInfoID, 1},
        {"decoration", ITEM_TYPE_DECORATION, 1, 1}}) {
    SCOPED_TRACE(name);
    tapIconOf(reward(type, id, value));
    pass(1);
    EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::ITEM_GET_INFO));
    EXPECT_TRUE(shows(strings().GetItemTypeString(type, id)));
    picture(std::string("info_") + name);
    back();
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(ItemInfo, ThePairOfDiceInItRollsOnATap) {
  tapIconOf(reward(ITEM_TYPE_DICE, 3));
  EXPECT_TRUE(sees("star_info/1star"));
  tap("DICE_3D");
  EXPECT_GT(the("DICE_3D").find("pair/dice_left")->position().y, 0.1f);
  EXPECT_EQ(popups(), 1);
}

TEST_F(ItemInfo, PlacesKeepTheirOrderAndOneWithARowLeadsThere) {
  const auto* shop = data::firstWhere(tables()._itemGetPlaceInfoMap, [](const ITEM_GET_PLACE_INFO& row) {
    return row.type == UIDefine::DIRECT_MOVE_TYPE::SHOP;
  });
  ASSERT_TRUE(shop);
  edit(*tables()._itemGoodsMap.find(2)).itemGetPlaceInfoID = text::format("item_info_bonus,, {0}", shop->ID);
  util::ShowPopupItemGetInfo(ITEM_TYPE_GOODS, 2);
  pass(0.5);
  const std::string shopName = text::of(shop->stringIndex.view());
  EXPECT_GT(the("@item_info_bonus").worldPosition().y, the(shopName).worldPosition().y);
  picture("info_places");
  tap("@item_info_bonus");
  EXPECT_EQ(popups(), 1);
  EXPECT_FALSE(sees("btn_probability"));
  tap(shopName);
  EXPECT_NE(scene(), SCENE_LOBBY);
}

TEST_F(ItemInfo, WhatIsNoItemShowsAPictureAndAText) {
  open({.popupType = PopupType::ITEM_GET_INFO, .arg = ItemGetInfoArg{.panelDepth = 300}});
  Object& popup = PopupManager::GetPopupRoot(PopupType::ITEM_GET_INFO)->object();
  popup.get<POPUP_common_popup_item_get_info>()->SetInfoNoneItem("Sprite/effect_star", "item_info_in_mail");
  pass(0.1);
  EXPECT_TRUE(shows("mailbox"));
  EXPECT_EQ(the("common_pivot/ico").get<widget::Texture>()->path(), "Sprite/effect_star");
  EXPECT_FALSE(sees("right/link"));
  EXPECT_EQ(popup.get<widget::Panel>()->depth(), 300);
  tap("btn_close");
}

TEST_F(ItemInfo, ATicketListsItsPrizesOnceAndMarksTheRareOnes) {
  for (const auto& [name, type] : {std::pair{"characters", ITEM_TYPE_CHARACTER_TICKET},
                                   {"cards", ITEM_TYPE_SKILLCARD_TICKET},
                                   {"equipment", ITEM_TYPE_GOODS_TICKET}}) {
    SCOPED_TRACE(name);
    tapIconOf(reward(type, 2));
    util::OnPackageOrItemGetInfo(reward(type, 2));
    pass(0.5);
    EXPECT_EQ(popups(), 1);
    EXPECT_TRUE(sees("frame_rare_grade"));
    picture(std::string("ticket_") + name);
    if (type == ITEM_TYPE_SKILLCARD_TICKET)
      scrollTo("ScrollView", text::of(tables()._itemSkillCardMap.find(14)->nameStrID.view()));
    if (type != ITEM_TYPE_GOODS_TICKET) back();
  }
  tap("ScrollView/goods_img");
  EXPECT_TRUE(canTap("btn_1set/btn_ok"));
}

TEST_F(ItemInfo, AnUnknownPrizeIsToldAndLeftOut) {
  auto& detail = edit(*tables()._mapTicketDetail_Goods.find(2));
  edit(*detail.lstTicketContainsID) = {9876, 2};
  detail.rareRank = 1;
  util::OnPackageOrItemGetInfo(reward(ITEM_TYPE_GOODS_TICKET, 2));
  pass(0.5);
  EXPECT_TRUE(shows("Invalid goodsId:9876"));
  EXPECT_TRUE(sees("ScrollView/goods_img"));
  EXPECT_FALSE(sees("frame_rare_grade")) << "the rare place was the unknown one's";
}

TEST_F(ItemInfo, APackageListsItsItemsAndEachOpensItsOwn) {
  util::ShowPackagePopup(
      {reward(ITEM_TYPE_GOLD, 0, 5000), reward(0, 0), reward(ITEM_TYPE_CHARACTER, 5, 2),
       reward(ITEM_TYPE_GOODS, 1), reward(ITEM_TYPE_SKILLCARD, 3), reward(ITEM_TYPE_DICE, 3)},
      "item_info_bonus");
  pass(0.5);
  picture("package");
  EXPECT_EQ(the("ScrollView").allInChildren<ITEM_alltype_icon>().size(), 5u);
  EXPECT_TRUE(shows("5,000"));
  const std::string penguin = strings().GetItemTypeString(ITEM_TYPE_CHARACTER, 5);
  for (const auto& [name, type] :
       {std::pair<std::string, int32_t>{"5,000", ITEM_TYPE_GOLD}, {penguin, ITEM_TYPE_CHARACTER}}) {
    tap({"ScrollView/ITEM_ALLTYPE_ICON", name});
    const POPUP_Base* opened = PopupManager::GetPopupRoot(PopupType::ITEM_GET_INFO);
    ASSERT_TRUE(opened) << name;
    EXPECT_EQ(std::any_cast<ItemGetInfoArg>(opened->_PopupInfo.arg).itemType, type);
    back();
  }
}

TEST_F(ItemInfo, ACharactersCardWithAllThatStrengthensIt) {
  const RESEARCH_NOTE& note = *tables().GetResearchNoteListByChapterId(1, 1);
  edit(note).m_apply_type = ITEM_TYPE_CHARACTER;
  RESEARCH_NOTE& idle = edit(*tables().GetResearchNoteListByChapterId(1, 2));
  idle.m_apply_ids = note.m_apply_ids;
  idle.m_desc = note.m_desc;
  auto& event = edit(tables()._lstCharacterStatBuffInfoMap[0]);
  const int64_t now = ::now();
  event.id = 1;
  event.grade = 3;
  event.charSpecialAbilityId = 2;
  event.start_time = now - 10;
  event.end_time = now + 100;
  CharacterArgData arg{1, 3, 1, true};
  arg._hiddenCardID = 7;
  arg._charTranscendId = 1;
  constexpr int32_t aboutDice = 10001;
  ASSERT_EQ(tables().GetResearchNoteListByChapterId(aboutDice, 1)->m_apply_ids[0], arg._char_item_info_id);
  arg._userNoteInfo.listChapterData = {{1, 1}, {1, 2}, {aboutDice, 1}};
  open({.popupType = PopupType::COMPLETE_CHARACTER_INFO, .arg = arg});
  pass(2);
  const int plain = std::stoi(textOf("stat01/progress/lblVal"));
  back();

  arg._userMasteryEquipInfo = USER_MASTERY_EQUIP_INFO{{250, 1}};
  open({.popupType = PopupType::COMPLETE_CHARACTER_INFO, .arg = arg});
  pass(2);
  picture("character_card");
  EXPECT_EQ(std::stoi(textOf("stat01/progress/lblVal")), plain + 3);
  EXPECT_TRUE(shows("All abilities +3"));
  EXPECT_EQ(textOf("research_info"), items::noteLines({&note}))
      << "the second note has no effect, the third is about a dice";
  EXPECT_TRUE(sees("ico_change_hidden") && sees("transcend_info") && sees("new_char_event_skill/skill"));
  TimeManager::AddTestAddTime(100);
  pass(1.1);
  EXPECT_FALSE(sees("new_char_event_skill/skill"));

  tap("hidden_card");
  picture("skill_large");
  EXPECT_TRUE(shows(text::of(tables()._itemSkillCardMap.find(7)->nameStrID.view())));
}

TEST_F(ItemInfo, ALargeCardTellsOnceThatItCloses) {
  int closings = 0;
  const auto large = POPUP_common_popup_skill_large::Show(SkillCard::Create(7), {});
  large->_cb = [&] { ++closings; };
  large->OnButton_btn_close();
  large->OnButton_btn_close();
  pass(0.5);
  EXPECT_EQ(closings, 1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(ItemInfo, AMaterialHasNoStats) {
  edit(*tables()._itemCharacterMap.find(1)).equip_flag = EquipFlag::none;
  open({.popupType = PopupType::COMPLETE_CHARACTER_INFO, .arg = CharacterArgData{1}});
  EXPECT_TRUE(sees("equip_impossible"));
  EXPECT_FALSE(sees("Character_stat") || sees("details"));
}

TEST_F(ItemInfo, TheSkillPageClosesWithTheBackKey) {
  open({.popupType = PopupType::CHARACTER_SKILL_INFO, .arg = 7});
  picture("skill_page");
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(ItemInfo, ARecordedCardOpensOnItsTransformedSideWithoutTheButton) {
  const auto* row = data::firstWhere(tables()._itemSkillCardMap, [](const ITEM_SKILLCARD& one) {
    return SkillCard::Create(one.id)->skillTransform();
  });
  ASSERT_TRUE(row);
  open(PopupType::SKILL_LARGE);
  const auto popup = the("COMMON_POPUP_SKILL_LARGE").get<POPUP_common_popup_skill_large>();
  popup->Set(SkillCard::Create(row->id), {}, {{.turnEnhance = 2}, false, true, false});
  const std::string usualSide = textOf("SKILLCARD_LARGE_LIST_NEW/text");
  popup->Set(SkillCard::Create(row->id), {.showChangeSceneBtn = true},
             {{.turnEnhance = 2}, true, true, true});
  pass(0.5);
  picture("skill_recorded");
  EXPECT_NE(textOf("SKILLCARD_LARGE_LIST_NEW/text"), usualSide);
  EXPECT_TRUE(ITEM_skillcard_icon::IsShow());
  EXPECT_EQ(textOf("turn_enhance"), "2");
  EXPECT_FALSE(sees("btn_detail"));
}

TEST_F(ItemInfo, AnEditionOfNobodyKnownKeepsShowingItsName) {
  USER_ITEM_SKILL edition;
  edition.iteminfo_skill_ID = tables()._itemSkillCardMap.begin()->id;
  edition.nameTagID = 1;
  const auto card = SkillCard::Create(edition);
  ASSERT_TRUE(card && card->IsEdition());
  const std::string name = text::of(card->skillCardInfo()->nameStrID.view());
  POPUP_common_popup_skill_large::Show(card, {});
  for (int look = 0; look < 12; ++look, pass(0.5)) EXPECT_EQ(textOf("SKILLCARD_LARGE_LIST_NEW/name"), name);
}

TEST_F(ItemInfo, TheSkillPageOfAMatchRemovesItself) {
  const auto page = widget::addTemplate(place(), "Prefab/GUI/Character/CHARACTER_SKILL_INFO");
  page->setLayer(sheet->layer(), true);
  page->get<widget::Panel>()->setDepth(sheet->get<widget::Panel>()->depth() + 2);
  page->add<POPUP_character_skill_info>().InitByIngame();
  tap("CHARACTER_SKILL_INFO/btn_close");
  EXPECT_FALSE(page);
}

TEST_F(ItemInfo, ADiceWithAMovieTellsInPlaceOfItsPreviewWhereToGetIt) {
  const auto usual =
      std::exchange(itemMovie, [](ItemKind, int32_t) { return MovieUrlInfo{"base", "dice.mp4"}; });
  open({.popupType = PopupType::DICE_POPUP_INFO,
        .arg = DiceKindArg{
            .itemDiceInfo = &diceWithSockets(), .isDiceEnchant = true, .isCheckMovieUrl = false}});
  itemMovie = usual;
  EXPECT_FALSE(sees("btn_equip") || sees("btn_main_equipped") || sees("PlanVideoPlayer"));
  tap("btn_desc");
  EXPECT_EQ(textOf("dice_info/dice_desc/desc"), text::of(diceWithSockets().itemGetPlaceInfoDesc.view()));
  EXPECT_FALSE(sees("DICE_3D"));
  tap("btn_desc");
  tap("btn_play");
  EXPECT_GT(the("DICE_3D").find("pair/dice_left")->position().y, 0.1f);
}

struct KoreanItemInfo : ItemInfo {
  KoreanItemInfo() { language = "kr"; }
};

TEST_F(KoreanItemInfo, ItsTextsFitAndABoxOffersItsOdds) {
  for (const int32_t type : {ITEM_TYPE_CHARACTER, ITEM_TYPE_DICE, ITEM_TYPE_GOODS, ITEM_TYPE_RANDOM_BOX}) {
    open({.popupType = PopupType::ITEM_GET_INFO, .arg = ItemGetInfoArg{type, 1, 2}});
    EXPECT_EQ(bool(canTap("btn_probability")), type == ITEM_TYPE_RANDOM_BOX);
    picture("korean_" + std::to_string(type));
    back();
  }
}

TEST_F(ItemInfo, ASecondDiceIsNotSteeredAndItsTooltipFollowsTheEvent) {
  OwnedDiceArg arg{items::diceToShow(diceWithSockets().itemInfoID, 4), true, true};
  arg._userItemDice.hole[0] = 77;
  arg._userItemDice.dice_id[0] = 1;
  arg.listResearchNote = {tables().GetResearchNoteListByChapterId(10001, 1)};
  arg.masteryEquipInfo = USER_MASTERY_EQUIP_INFO{{150, 2}, 1};
  const auto& boost = *tables()._mapDiceStatBuffInfoMap.find({1, 5});
  edit(boost).bonusDiceAbilities[0] = {3, 2, {}};
  TimeManager::AddTestAddTime(TimeManager::ToUTCTime(boost.end_time.view()) - now() - 60);
  open({.popupType = PopupType::DICE_INFO, .arg = arg});
  picture("dice_owned");
  EXPECT_NE(textOf("staut01/abillity_name"), abilityName(Define::ABILITY_TYPE::ABILITY_DICE_CONTROL));
  EXPECT_EQ(textOf("star_info/transcend"), "1");
  EXPECT_FALSE(sees("5star"));

  tap("dice_icon/bg");
  picture("dice_tooltip");
  EXPECT_TRUE(sees("title_hologram") && sees("title_research") && shows("+1.5%") &&
              shows("@non_dice_carve_ability"));
  EXPECT_FALSE(sees("title_hole/Table/03"));
  EXPECT_TRUE(sees("lb_hole_bonus_desc_01"));
  EXPECT_FALSE(sees("lb_hole_bonus_desc_02") || sees("lb_hole_bonus_desc_03"));
  TimeManager::AddTestAddTime(60);
  pass(0.4);
  EXPECT_FALSE(sees("title_hologram") || sees("ico_hologram"));
  back();
  EXPECT_EQ(popups(), 1);
}

TEST_F(ItemInfo, ADicesGradesArePagedInACircle) {
  auto& range = edit(*tables()._diceEnchantInfoMap.find(1));
  range.enchantValueMin = 3;
  range.enchantValueMax = 6;
  open({.popupType = PopupType::DICE_POPUP_INFO,
        .arg = DiceKindArg{.itemDiceInfo = &diceWithSockets(), .showGrade = 9}});
  EXPECT_TRUE(sees("star/6") && sees("ability1/desc"));
  picture("dice_kind");
  tap("ability0");
  for (const auto& [arrow, grade] :
       {std::pair{"btn_Right", 2}, {"btn_Right", 3}, {"btn_Left", 2}, {"btn_Left", 5}}) {
    tap(arrow);
    EXPECT_TRUE(sees("star/" + std::to_string(grade + 1)));
    EXPECT_EQ(textOf("ability0/lblNowAbility"),
              text::format("{0}%", tables().GetDiceAbility(1, 0, grade).value));
    EXPECT_TRUE(sees("ability0/desc"));
  }
}

TEST_F(ItemInfo, AnOpponentsDiceHasNotTheSocketsOfTheOwnOne) {
  const int32_t id = global().EquipInfo.dice.iteminfo_dice_ID;
  inventory().GetDice(id)->hole[0] = 77;
  for (const bool isOpponents : {false, true}) {
    open({.popupType = PopupType::DICE_POPUP_INFO,
          .arg = DiceKindArg{.itemDiceInfo = tables()._itemDiceMap.find(id),
                             .showGrade = *highestDiceGrade(id),
                             .isOpponentItem = isOpponents}});
    EXPECT_EQ(bool(sees("star/transcend")), !isOpponents);
    back();
  }
}

TEST_F(ItemInfo, TheRecordedGradeOfAnOpponentsDiceUncoversItsCarving) {
  const ITEM_DICE& kind = diceWithSockets();
  for (const int32_t grade : {kind.holeGrade - 2, kind.holeGrade - 1}) {
    open({.popupType = PopupType::DICE_POPUP_INFO,
          .arg = DiceKindArg{.itemDiceInfo = &kind, .showGrade = grade, .isOpponentItem = true}});
    EXPECT_EQ(bool(sees("ability_carve/black_cover")), grade + 1 < kind.holeGrade);
    back();
  }
}

TEST_F(ItemInfo, AnOwnedDiceIsEquippedUnlessItIsAway) {
  std::shared_ptr<USER_ITEM_DICE> spare;
  for (const ITEM_DICE& row : tables()._itemDiceMap)
    if (inventory().IsOwnDice(row.itemInfoID) && global().EquipInfo.dice.iteminfo_dice_ID != row.itemInfoID)
      spare = inventory().GetDice(row.itemInfoID);
  ASSERT_TRUE(spare);
  open({.popupType = PopupType::DICE_POPUP_INFO,
        .arg = DiceKindArg{tables()._itemDiceMap.find(spare->iteminfo_dice_ID)}});
  spare->expeditionLock = true;
  tap("btn_equip");
  EXPECT_TRUE(shows("@s_error_expedition_lock"));
  spare->expeditionLock = false;
  tap("btn_equip");
  const auto heard = servers().heard<P_CG_EQUIP_USER_DICE>();
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0].userItemSeq, spare->seq);
}

TEST_F(ItemInfo, EquipmentOffersTheButtonsThatFitIt) {
  const auto goods = items::goodsToShow(2), spent = items::goodsToShow(2);
  goods->_userItemGoods.transcend_ability = tables()._goodsTranscendAbilityMap[0].ability_id;
  spent->_userItemGoods.trialtime = 0;
  int clicks = 0;
  const GoodsInfoArg worn{[&] { ++clicks; },
                          goods,
                          true,
                          false,
                          {tables().GetResearchNoteListByChapterId(10001, 1)},
                          USER_MASTERY_EQUIP_INFO{{150, 1}, 1}};
  POPUP_goods_popup_info::Show(worn);
  pass(0.5);
  picture("goods_info");
  EXPECT_EQ(textOf("desc/mastery/lb_info"), text::of("active_prob_add_desc", "2.5"));
  EXPECT_FALSE(sees("btn_equip") || sees("btn_move"));
  tap("btn_unequip");
  EXPECT_EQ(clicks, 1);

  POPUP_goods_popup_info::Show({._goods = spent, ._isShowChangeSceneBtn = true});
  pass(0.5);
  picture("goods_spent");
  EXPECT_TRUE(shows("@goods_play_limit_end_desc") && canTap("btn_1set/btn_ok"));
  EXPECT_TRUE(canTap("btn_move"));
  EXPECT_FALSE(sees("desc/mastery"));
  back();

  goods->_userItemGoods.nameTagID = 1;
  POPUP_goods_popup_info::Show({._goods = goods, ._isHideBtn = true})->SetEdition("Mira");
  pass(0.5);
  picture("goods_bare");
  EXPECT_TRUE(shows("Mira " + goods->_name()));
  EXPECT_FALSE(sees("btn_ok"));
}

TEST_F(ItemInfo, TwoWornOfItsGroupKeepEquipmentOff) {
  int clicks = 0;
  auto& slots = global().ownRecords().EquipInfo.goodsList.goodsList;
  slots = {};
  for (size_t i = 0; i < 2; ++i) {
    slots[i].seq = 7001 + int64_t(i);
    slots[i].iteminfo_ID = 4;
    inventory().AddOrUpdateGoods(slots[i], false);
  }
  POPUP_goods_popup_info::Show({[&] { ++clicks; }, items::goodsToShow(1)});
  tap("btn_equip");
  EXPECT_TRUE(shows("@goods_equip_restrict_2more"));
  slots[1] = {};
  tap("btn_equip");
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::GOODS_POPUP_INFO));
}

TEST_F(ItemInfo, ARewardIsAnnouncedByItsKind) {
  edit(*tables()._itemCharacterTicketMap.find(1)).itemCharacterID = 5;
  const std::string penguin = text::of(tables()._itemCharacterMap.find(5)->nameIndex.view());
  for (const auto& [arg, count] :
       {std::pair<RewardAlertArg, std::string>{{reward(ITEM_TYPE_GOLD, 0, 1500), "{0} coins", true},
                                               "1,500 coins"},
        {{reward(ITEM_TYPE_DICE_DUST, 1, 30)}, "Dice dust x30"},
        {{reward(ITEM_TYPE_CHARACTER_TICKET, 1), "Hello {0}"}, "Hello " + penguin}}) {
    int oks = 0;
    open({.popupType = PopupType::COMPLETE_REWARD_INFO, .arg = arg, .okAction = [&] { ++oks; }});
    EXPECT_EQ(textOf("Label_reward"), count);
    EXPECT_EQ(bool(sees("complete_bonus")), arg.isBonus);
    the("COMPLETE_POPUP_REWARD_ALERT").get<POPUP_complete_popup_reward_alert>()->ShowRPSRewardEffect();
    pass(0.3);
    picture("reward_alert");
    back();
    EXPECT_EQ(oks, 1);
  }
}

TEST_F(ItemInfo, ACraftingBonusIsClosedByItsButtonOnly) {
  open({.popupType = PopupType::MAKE_ITEM_BONUS_REWARD_INFO, .arg = reward(ITEM_TYPE_GOODS_TICKET, 1)});
  picture("reward_bonus");
  back();
  EXPECT_EQ(popups(), 1);
  tap("item/btn_view");
  EXPECT_TRUE(shows("@item_info_ticket"));
  back();
  tap("btn_close");
  EXPECT_EQ(popups(), 0);
}

TEST_F(ItemInfo, NewEquipmentIsShownWithWhatItCanReach) {
  open({.popupType = PopupType::COMPLETE_GOODS_INFO, .arg = GoodsArgData{2, 0, true}});
  picture("goods_alert");
  EXPECT_TRUE(shows(items::goodsToShow(2)->_name()));
  EXPECT_EQ(textOf("label_max_info"), "Now 10% and 1%, at most 55% and 10%");
}

TEST_F(ItemInfo, AnItemThatNoTableKnowsIsAQuestionMark) {
  for (const int32_t type : {ITEM_TYPE_CHARACTER, ITEM_TYPE_DICE, ITEM_TYPE_SKILLCARD, ITEM_TYPE_GOODS,
                             ITEM_TYPE_SELECT_BOX, ITEM_TYPE_DECORATION, ITEM_TYPE_LANDMARK_PIECE}) {
    expectError(text::format("There is no item 987654 of type {0}", type));
    util::ShowPopupItemGetInfo(type, 987654);
    pass(0.5);
    EXPECT_TRUE(shows("@item_info_unknown"));
    if (type == ITEM_TYPE_DICE) picture("info_unknown");
    back();
  }
}

TEST_F(ItemInfo, AStoneInASkinShowsBothMarks) {
  ITEM_CHARACTER& row = edit(*tables()._itemCharacterMap.find(1));
  row.equip_flag = EquipFlag::material;
  row.evolutionFlagName = "ico_stone";
  open(
      {.popupType = PopupType::COMPLETE_CHARACTER_INFO,
       .arg = CharacterArgData{._char_item_info_id = 1, ._showChangeSceneBtn = true, ._skinCharacterId = 5}});
  picture("character_stone");
  EXPECT_TRUE(sees("icon_stone") && sees("ico_char_skin") && shows(text::of(row.nameIndex.view())));
  EXPECT_EQ(the("img_character/pivot").inChildren<GUICharacterLargePrefab>()->_charID, 5) << "the skin's";
  tap("btn_move");
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::COMPLETE_CHARACTER_INFO));
}

}  // namespace
