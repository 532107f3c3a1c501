#include "lobby/test_mode/test_loadout.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/web_ranking.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "items/best_items.h"
#include "items/owned/character_order.h"
#include "items/owned/inventory.h"
#include "rules/dice_grades.h"
#include "rules/goods_groups.h"

namespace {

using Kind = TEST_MODE_SETTING_STATE;

constexpr std::array<int32_t, 4> startItems{1, 3, 4, 5};  // every test match begins with these
constexpr int64_t secondDiceMark = 1;  // says that the first socket holds the second dice, not a carved one

const USER_EQUIP_INFO& equipped() { return global().EquipInfo; }
bool hasCome(int64_t time) { return time <= now(); }

const auto* listed(const auto& table, int32_t id) {
  return data::firstWhere(table, [&](const auto& row) { return row.id == id; });
}

bool sharesGroup(const USER_ITEM_SKILL& held, int32_t cardId) {
  const ITEM_SKILLCARD *one = tables()._itemSkillCardMap.find(held.iteminfo_skill_ID),
                       *other = tables()._itemSkillCardMap.find(cardId);
  return one && other && one->equip_group == other->equip_group;
}

bool clashes(const TestLoadout& loadout, const ITEM_GOODS& goods) {
  const std::vector<int32_t> excluded = typesExcludedBy(goods.type);
  return std::ranges::any_of(loadout.goodsList, [&](const USER_ITEM_GOODS& held) {
    const ITEM_GOODS* row = tables()._itemGoodsMap.find(held.iteminfo_ID);
    return row && std::ranges::count(excluded, row->type) != 0;
  });
}

std::vector<int32_t> cardOffers(const TestLoadout& loadout) {
  std::vector<int32_t> ids;
  for (const TESTMODE_SKILLCARD& row : tables()._testModeSkillCardList)
    if (hasCome(row.startDate) && tables()._itemSkillCardMap.contains(row.id) &&
        !std::ranges::count(loadout.skillList, row.id, &USER_ITEM_SKILL::iteminfo_skill_ID))
      ids.push_back(row.id);
  return ids;
}

std::vector<int32_t> characterOffers(const TestLoadout& loadout) {
  std::vector<int32_t> ids;
  for (const CharacterBookInfo& book : tables()._characterBookInfoList) {
    const int32_t id = book.iteminfo_id;
    const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(id);
    if (hasCome(book.openTime) && row && row->equip_flag == EquipFlag::playable &&
        id != loadout.character.iteminfo_char_ID && !listed(tables()._testModeCharacterBanList, id) &&
        !std::ranges::count(ids, id))
      ids.push_back(id);
  }
  const std::map<int32_t, int32_t> groups = util::characterGroups();
  std::ranges::stable_sort(ids, std::greater(), [&](int32_t id) { return groups.at(id); });
  return ids;
}

std::vector<int32_t> diceOffers(const TestLoadout& loadout, bool isSecond) {
  std::vector<int32_t> ids;
  for (const ITEM_DICE& row : tables()._itemDiceMap) {
    const int32_t id = row.itemInfoID;
    if (hasCome(row.openDate) && id != loadout.dice.iteminfo_dice_ID &&
        id != loadout.secondDice.iteminfo_dice_ID &&
        (!isSecond || testDice(id).ShownGrade() >= leastSecondDiceGrade) &&
        !listed(tables()._testModeDiceBanList, id))
      ids.push_back(id);
  }
  std::ranges::stable_sort(ids, {}, [](int32_t id) { return tables()._itemDiceMap.find(id)->displayOrder; });
  return ids;
}

std::vector<int32_t> goodsOffers(const TestLoadout& loadout) {
  std::vector<int32_t> ids;
  for (const ITEM_GOODS& row : tables()._itemGoodsMap)
    if (const TESTMODE_GOODS* test = listed(tables()._testModeGoodsIDList, row.itemInfoID))
      if (row.equipFlag == Define::GOODS_EQUIP_FLAG::EQUIP && hasCome(test->startDate) &&
          !clashes(loadout, row))
        ids.push_back(row.itemInfoID);
  std::ranges::stable_sort(ids, std::greater(),
                           [](int32_t id) { return tables()._itemGoodsMap.find(id)->group; });
  return ids;
}

int32_t anyOf(const std::vector<int32_t>& ids) {  // 0 for an empty list
  return ids.empty() ? 0 : ids[engine::random::range(0, static_cast<int>(ids.size()))];
}

}  // namespace

USER_ITEM_CHARACTER testCharacter(int32_t id) {
  USER_ITEM_CHARACTER character = items::bestCharacter(id);
  if (character.iteminfo_char_ID > 0) character.seq = -1;
  return character;
}

USER_ITEM_DICE testDice(int32_t id) {
  USER_ITEM_DICE dice = items::bestDice(id);
  if (dice.iteminfo_dice_ID > 0) dice.seq = -1;
  return dice;
}

USER_ITEM_SKILL testCard(int32_t id) {
  if (!tables()._itemSkillCardMap.contains(id)) return {};
  return {.seq = -1, .iteminfo_skill_ID = id, .limittime = -1};
}

USER_ITEM_GOODS testGoods(int32_t id) {
  USER_ITEM_GOODS goods = items::bestGoods(id);
  if (goods.iteminfo_ID > 0) goods.seq = -1;
  return goods;
}

// --- copies

TestLoadout TestLoadout::own() {
  TestLoadout loadout{
      equipped().character, equipped().dice, equipped().secondDice, {}, equipped().goodsList.goodsList};
  for (size_t slot = 0; slot < loadout.skillList.size(); ++slot)
    if (const auto card = inventory().GetSkillCard(equipped().skillList.skillList[slot].seq))
      loadout.skillList[slot] = card->UserItemSkill();
  return loadout;
}

TestLoadout TestLoadout::of(const LadderRanker& ranker) {
  constexpr int32_t cardStep = 30, leastCardLevel = 9, goodsStep = 6, leastGoodsGrade = 5;
  const auto* transcended = data::firstWhere(tables()._skillCardTranscendRequireExpInfoList,
                                             [](const auto& row) { return row.level == cardStep; });
  TestLoadout loadout{
      testCharacter(ranker.character), testDice(ranker.diceList[0]), testDice(ranker.diceList[1]), {}, {}};
  for (size_t slot = 0; slot < ranker.skillList.size(); ++slot) {
    const ITEM_SKILLCARD* row = tables()._itemSkillCardMap.find(ranker.skillList[slot]);
    if (!row) continue;
    const bool transcends =
        transcended && row->level >= leastCardLevel && !tables()._itemSkillCardTimeLimitMap.contains(row->id);
    loadout.skillList[slot] = testCard(row->id);
    loadout.skillList[slot].transcendExp = transcends ? transcended->exp : -1;
  }
  for (size_t slot = 0; slot < ranker.goodsList.size(); ++slot) {
    USER_ITEM_GOODS& goods = loadout.goodsList[slot];
    goods = testGoods(ranker.goodsList[slot]);
    const bool transcends =
        goods.grade >= leastGoodsGrade && !tables()._itemGoodsTimeLimitMap.contains(goods.iteminfo_ID);
    goods.transcend_grade = transcends ? goodsStep : -1;
  }
  return loadout;
}

namespace {

USER_ITEM_SKILL cardOf(const USER_TEST_EQUIP_INFO& sent, size_t slot) {
  USER_ITEM_SKILL card = testCard(sent.skillList[slot]);
  card.transcendExp = sent.skillTranscendExpList[slot];
  card.transcendAbilityID1 = sent.skillTranscendAbilityID1List[slot];
  card.transcendAbilityID2 = sent.skillTranscendAbilityID2List[slot];
  card.nameTagID = sent.skillNameTagList[slot];
  card.imprintID = sent.skillImprintList[slot];
  card.imprintLevel = sent.skillImprintLevelList[slot];
  return card;
}

USER_ITEM_GOODS goodsOf(const USER_TEST_EQUIP_INFO& sent, size_t slot) {
  USER_ITEM_GOODS goods = testGoods(sent.goodsList[slot]);
  goods.grade = sent.goodsGradeList[slot];
  goods.exp = sent.goodsExpList[slot];
  goods.transcend_grade = sent.goodsTranscendGrade[slot];
  goods.transcend_ability = sent.goodsTranscendAbility[slot];
  goods.nameTagID = sent.goodsNameTagList[slot];
  goods.imprintID = sent.goodsImprintList[slot];
  goods.imprintLevel = sent.goodsImprintLevelList[slot];
  return goods;
}

}  // namespace

// The main dice and the cards that the player has equipped come back as they own them. What no table knows any more is
// left out.
TestLoadout TestLoadout::of(const USER_TEST_EQUIP_INFO& sent) {
  TestLoadout loadout;
  if (tables()._itemCharacterMap.contains(sent.characterID))
    loadout.character = {.seq = -1,
                         .iteminfo_char_ID = sent.characterID,
                         .grade = sent.characterGrade,
                         .exp = sent.characterExp};
  loadout.dice = testDice(sent.dice.iteminfo_dice_ID);
  loadout.dice.enchant_value = sent.dice.enchant_value;
  if (equipped().dice.iteminfo_dice_ID == sent.dice.iteminfo_dice_ID) loadout.dice = equipped().dice;
  if (sent.dice.hole[0] == secondDiceMark) loadout.secondDice = testDice(sent.dice.dice_id[0]);

  const auto ownCards = own().skillList;
  for (size_t slot = 0; slot < loadout.skillList.size(); ++slot) {
    const USER_ITEM_SKILL card = cardOf(sent, slot);
    const auto owned =
        std::ranges::find(ownCards, card.iteminfo_skill_ID, &USER_ITEM_SKILL::iteminfo_skill_ID);
    loadout.skillList[slot] = owned != ownCards.end() ? *owned : card;
  }
  for (size_t slot = 0; slot < loadout.goodsList.size(); ++slot)
    loadout.goodsList[slot] = goodsOf(sent, slot);
  return loadout;
}

USER_TEST_EQUIP_INFO TestLoadout::toSend() const {
  USER_TEST_EQUIP_INFO sent;
  sent.characterID = character.iteminfo_char_ID;
  sent.characterGrade = character.grade;
  sent.characterExp = character.exp;
  sent.characterTrsdId = character.transcendId;
  sent.dice = dice;
  if (secondDice.iteminfo_dice_ID > 0) {
    sent.dice.dice_id[0] = secondDice.iteminfo_dice_ID;
    sent.dice.hole[0] = secondDiceMark;
  }
  sent.instanceItemList = startItems;

  sent.skillList.fill(-1);
  sent.goodsList.fill(-1);
  sent.goodsGradeList.fill(-1);
  sent.goodsExpList.fill(-1);
  for (size_t i = 0; i < skillList.size(); ++i) {
    const USER_ITEM_SKILL& card = skillList[i];
    if (card.iteminfo_skill_ID < 1) continue;
    sent.skillList[i] = card.iteminfo_skill_ID;
    sent.skillTranscendExpList[i] = card.transcendExp;
    sent.skillTranscendAbilityID1List[i] = card.transcendAbilityID1;
    sent.skillTranscendAbilityID2List[i] = card.transcendAbilityID2;
    sent.skillNameTagList[i] = card.nameTagID;
    sent.skillImprintList[i] = card.imprintID;
    sent.skillImprintLevelList[i] = card.imprintLevel;
  }
  for (size_t i = 0; i < goodsList.size(); ++i) {
    const USER_ITEM_GOODS& goods = goodsList[i];
    if (goods.iteminfo_ID < 1) continue;
    sent.goodsList[i] = goods.iteminfo_ID;
    sent.goodsGradeList[i] = goods.grade;
    sent.goodsExpList[i] = goods.exp;
    sent.goodsTranscendGrade[i] = goods.transcend_grade;
    sent.goodsTranscendAbility[i] = goods.transcend_ability;
    sent.goodsNameTagList[i] = goods.nameTagID;
    sent.goodsImprintList[i] = goods.imprintID;
    sent.goodsImprintLevelList[i] = goods.imprintLevel;
  }
  return sent;
}

// --- choosing

std::vector<int32_t> TestLoadout::offers(Kind kind) const {
  if (kind == Kind::SKILLCARD) return cardOffers(*this);
  if (kind == Kind::CHARACTER) return characterOffers(*this);
  if (kind == Kind::GOODS) return goodsOffers(*this);
  return diceOffers(*this, kind == Kind::SECOND_DICE);
}

bool TestLoadout::equip(Kind kind, size_t slot, int32_t id) {
  if (kind == Kind::SKILLCARD) {
    for (size_t other = 0; other < skillList.size(); ++other)
      if (other != slot && sharesGroup(skillList[other], id)) return false;
    skillList.at(slot) = testCard(id);
  } else if (kind == Kind::GOODS) {
    const ITEM_GOODS* row = tables()._itemGoodsMap.find(id);
    if (!row || clashes(*this, *row)) return false;
    goodsList.at(slot) = testGoods(id);
  } else if (kind == Kind::CHARACTER) {
    character = testCharacter(id);
  } else if (kind == Kind::DICE) {
    dice = testDice(id);
  } else {
    secondDice = testDice(id);
  }
  return true;
}

void TestLoadout::FillEmptySlot() {
  if (character.iteminfo_char_ID < 1) character = testCharacter(anyOf(offers(Kind::CHARACTER)));
  if (dice.iteminfo_dice_ID < 1) dice = testDice(anyOf(offers(Kind::DICE)));
  for (USER_ITEM_SKILL& card : skillList) {
    if (card.iteminfo_skill_ID > 0) continue;
    std::vector<int32_t> pool;
    for (const TESTMODE_SKILLCARD& row : tables()._testModeSkillCardList)
      if (tables()._itemSkillCardMap.contains(row.id) &&
          std::ranges::none_of(skillList,
                               [&](const USER_ITEM_SKILL& held) { return sharesGroup(held, row.id); }))
        pool.push_back(row.id);
    card = testCard(anyOf(pool));
  }
}

bool TestLoadout::hasAllCards() const {
  return std::ranges::all_of(skillList,
                             [](const USER_ITEM_SKILL& card) { return card.iteminfo_skill_ID > 0; });
}
