// Characters, skill cards and goods.
#include "items/owned/inventory.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "rules/fixed_groups.h"

namespace {

void logFailure(const char* what, int64_t number) { engine::logError(what + std::to_string(number)); }

// The result shares ownership, so it stays valid if the item is later removed from the list; null
// means that nothing passed. The test gets the item itself, so the list must hold no null.
template <class Item>
std::shared_ptr<Item> firstOf(const CustomList<std::shared_ptr<Item>>& items, auto test) {
  const auto found = std::ranges::find_if(items, [&](const auto& item) { return test(*item); });
  return found == items.end() ? nullptr : *found;
}

auto bySeq(const auto& items, int64_t seq) {
  const auto found = items.find(seq);
  return found == items.end() ? nullptr : found->second;
}

}  // namespace

void Inventory::InitInventory() {
  _characterList.clear(), _diceList.clear(), _otherItemList.clear(), _landMarkItemList.clear();
  // The lists keep the order and the maps find by seq. Both point to the same objects, so they are
  // emptied together.
  cards_.clear(), cardsBySeq_.clear(), goods_.clear(), goodsBySeq_.clear();
  _hiddenCardList.clear(), _titleList.clear(), _hsCharacterTitle.clear();
  charMaxCount = skillCardMaxCount = otherItemMaxCount = 0;
  _IsPromotionCharacterBuyState = false;
  _diceRewardLevelReceiveTime = _goods_sell_price = 0;
  ClearCharacterResellValue();
  ClearSkillCardResellValue();
}

// --- characters

void Inventory::AddCharacter(const USER_ITEM_CHARACTER& userItemCharacter, bool isNew) {
  if (_characterList.contains(userItemCharacter.seq))
    return logFailure("AddCharacter failed. already has character seq : ", userItemCharacter.seq);
  // A character without characterInfo is dropped without a message, so that other code can rely on
  // it for what was added here.
  if (auto character = Character::Create(userItemCharacter, isNew); character->characterInfo)
    _characterList.Add(userItemCharacter.seq, std::move(character));
}

// Puts a new object under the same seq. A shared_ptr taken before keeps the old values, so the
// character must be fetched again after an update. A record that yields no characterInfo changes
// nothing.
void Inventory::UpdateUserItemCharacter(const USER_ITEM_CHARACTER& userItemCharacter) {
  if (!_characterList.contains(userItemCharacter.seq))
    return logFailure("UpdateUserItemCharacter failed. not have has character seq : ", userItemCharacter.seq);
  auto character = Character::Create(userItemCharacter);
  if (!character->characterInfo) return;
  _characterList.at(userItemCharacter.seq) = std::move(character);
  ownedItemsChanged = true;
}

void Inventory::RemoveCharacter(int64_t seq) {
  if (!_characterList.contains(seq))
    return logFailure("RemoveCharacter failed. invalid character seq : ", seq);
  _characterList.Remove(seq);
}

std::shared_ptr<Character> Inventory::GetCharacter(int64_t seq, bool isLog) const {
  const auto character = bySeq(_characterList, seq);
  // EquipCharacter passes false for isLog, as it logs a message of its own.
  if (!character && isLog) logFailure("GetCharacter failed. invalid character seq : ", seq);
  return character;
}

std::shared_ptr<Character> Inventory::GetCharacter(int32_t item_info_id, int32_t grade,
                                                   int32_t enchant_value) const {
  // All three values must match exactly; a character one level higher does not count. The first
  // match is taken, and none gives null without a log entry.
  for (const auto& [seq, held] : _characterList)
    if (held->iteminfo_char_ID() == item_info_id && held->grade() == grade && held->_level() == enchant_value)
      return held;
  return nullptr;
}

void Inventory::EquipCharacter(int64_t characterSeq) const {
  const auto held = GetCharacter(characterSeq, false);
  if (!held) return logFailure("Not Found Equip Character seq : ", characterSeq);
  // The equipment record holds a copy of these fields, not a pointer. A later
  // UpdateUserItemCharacter does not reach it.
  USER_ITEM_CHARACTER& equipped = GameGlobal::Instance().EquipInfo.character;
  equipped.seq = held->seq();
  equipped.iteminfo_char_ID = held->iteminfo_char_ID();
  equipped.grade = held->grade();
  equipped.exp = held->_exp();
  equipped.limittime = held->limittime;
}

void Inventory::AddHiddenCard(const USER_HIDDEN_CARD& itemHiddenCard) {
  if (hasHiddenCard(itemHiddenCard.hiddenCardID))
    return logFailure("AddHiddenCard failed. already has HiddenCard ID : ", itemHiddenCard.hiddenCardID);
  _hiddenCardList.push_back(itemHiddenCard);
}

bool Inventory::hasHiddenCard(int32_t hiddenCardID) const {
  return std::ranges::count(_hiddenCardList, hiddenCardID, &USER_HIDDEN_CARD::hiddenCardID) > 0;
}

bool Inventory::AddTitle(const USER_TITLE& userTitle) {
  // A title is refused if either its seq or its titleID is known. The set and the list are filled
  // together only after this check, which keeps their IDs the same.
  for (const USER_TITLE& held : _titleList)
    if (held.seq == userTitle.seq || held.titleID == userTitle.titleID) return false;
  _hsCharacterTitle.insert(userTitle.titleID);
  _titleList.push_back(userTitle);
  return true;
}

// --- skill cards

void Inventory::AddSkillCard(const USER_ITEM_SKILL& userItemSkill) {
  if (HasSkillCard(userItemSkill.seq))
    return logFailure("AddSkillCard failed. already has seq : ", userItemSkill.seq);
  const auto card = SkillCard::Create(userItemSkill, GameGlobal::Instance().OwnerInfo.accountSeq);
  // Leaving before either container is changed keeps cards_ and cardsBySeq_ in step.
  if (!card) return logFailure("AddSkillCard failed. unknown card : ", userItemSkill.iteminfo_skill_ID);
  cardsBySeq_.emplace(userItemSkill.seq, card);
  cards_.Add(card);
}

void Inventory::UpdateUserItemSkill(const USER_ITEM_SKILL& userItemSkill) {
  // The card is changed in place, unlike goods and characters, which are replaced: whoever holds
  // the pointer sees the new values. A seq that is not held is ignored.
  if (const auto card = GetSkillCard(userItemSkill.seq)) card->SetUserItemSkillValue(userItemSkill);
}

void Inventory::RemoveSkillCard(int64_t skillcardSeq) {
  // extract takes the entry out of the map and hands it over, so its pointer can still be used to
  // find the card in the ordered list. For an unknown seq the handle is empty and nothing is
  // removed.
  if (const auto held = cardsBySeq_.extract(skillcardSeq)) cards_.Remove(held.mapped());
}

std::shared_ptr<SkillCard> Inventory::GetSkillCard(int64_t seq) const { return bySeq(cardsBySeq_, seq); }

void Inventory::EquipSkillCard(int64_t skillcardSeq, int32_t slotNum) const {
  const auto card = GetSkillCard(skillcardSeq);
  if (!card) return;
  auto& slots = GameGlobal::Instance().EquipInfo.skillList.skillList;
  // ssize is signed, so it compares with slotNum without conversion. With five slots, 0 to 4 would
  // be accepted, while 5 and -1 are logged and leave the equipment as it is.
  if (slotNum < 0 || slotNum >= std::ssize(slots)) return engine::logError("this skill slot is can't equip");
  slots[slotNum] = card->UserItemSkill();
}

void Inventory::masteryUpdated(const USER_MASTERY_INFO& info) {
  const MASTERY_INFO* mastery = DataManager::get().GetMasteryInfo(info.id);
  // The table row is needed because its _itemType selects the cards: each held card of that type
  // gets the new state.
  if (info.type != Define::MASTERY_TYPE::SKILLCARD || !mastery) return;
  for (const auto& card : cards_)
    if (card->skillCardInfo()->type == mastery->_itemType) card->Mastery.Update(info);
}

bool Inventory::HasSkillCardInDeck(int64_t seq) {
  return std::ranges::any_of(holdings().SkillDeckInfo.seq_list,
                             [&](const auto& deck) { return std::ranges::count(deck, seq) > 0; });
}

int64_t Inventory::GetSkillSeqInDeck(int32_t skillID) const {
  // Decks are searched in order, slot by slot, so the first fitting card wins. A seq of 0 or less
  // is passed over, and so is one whose card is not held.
  for (const auto& deck : holdings().SkillDeckInfo.seq_list)
    for (int64_t seq : deck)
      if (const auto card = seq > 0 ? GetSkillCard(seq) : nullptr;
          card && card->iteminfo_skill_ID() == skillID)
        return seq;
  return -1;
}

bool Inventory::HasSkillCardInDeckType(int32_t sType) const {
  for (const auto& deck : holdings().SkillDeckInfo.seq_list)
    for (int64_t seq : deck) {
      if (seq <= 0) continue;
      const auto card = GetSkillCard(seq);
      // The search goes on after the message, as another card in the decks may still be of the
      // type.
      if (!card) logFailure("a deck holds a card that is not owned: ", seq);
      if (card && card->skillCardInfo()->type == sType) return true;
    }
  return false;
}

std::shared_ptr<SkillCard> Inventory::GetMaxSkillCardEditionKit(const ITEM_SKILLCARD* maxEditionKit) const {
  // GetMaxSkillCardEditionKitItemSkillCard answers null if no row fits, and its result can be
  // passed on here unchecked.
  if (!maxEditionKit) return nullptr;
  return firstOf(cards_,
                 [&](const SkillCard& card) { return card.iteminfo_skill_ID() == maxEditionKit->id; });
}

// --- goods

void Inventory::AddOrUpdateGoods(const USER_ITEM_GOODS& userItemGoods, bool isNew, int32_t tutorialOrder) {
  if (userItemGoods.seq <= 0) return;
  if (goodsBySeq_.contains(userItemGoods.seq)) {
    // isNew and tutorialOrder count only for goods not held yet; an update keeps the mark of the
    // held ones.
    UpdateGoods(userItemGoods);
  } else if (const auto goods = Goods::Create(userItemGoods, isNew, tutorialOrder)) {
    goodsBySeq_.emplace(userItemGoods.seq, goods);
    goods_.Add(goods);
  }
}

bool Inventory::UpdateGoods(const USER_ITEM_GOODS& userItemGoods) {
  // This has to be a copy of the pointer: the assignment below first overwrites the map entry and
  // then searches goods_ for the old pointer. Overwriting that element, instead of removing and
  // adding, keeps the place in the list.
  const auto held = GetGoods(userItemGoods.seq);
  const auto changed = held ? Goods::Create(userItemGoods, held->_isNew) : nullptr;
  if (!changed) return false;
  *std::ranges::find(goods_, held) = goodsBySeq_[userItemGoods.seq] = changed;
  ownedItemsChanged = true;
  return true;
}

void Inventory::RemoveGoods(int64_t seq) {
  if (const auto held = goodsBySeq_.extract(seq)) goods_.Remove(held.mapped());
}

std::shared_ptr<Goods> Inventory::GetGoods(int64_t seq) const { return bySeq(goodsBySeq_, seq); }

std::shared_ptr<Goods> Inventory::GetGoodsExp() const {
  return firstOf(goods_, [](const Goods& goods) { return goods._exp() > 0; });
}

bool Inventory::HasGoodsType(int32_t type) const {
  // What other goods turn into during a match is owned with those.
  const DataManager& tables = DataManager::get();
  // One step of change is followed, by the first row that leads to the wanted type. If goods 1 of
  // type 10 turn into goods 2 of type 20, a question about 20 looks for held goods of type 10.
  // Rows with goods that are not in the table are passed over.
  for (const CHANGE_ITEM_GOODS_INFO& change : tables._dicChangeItemGoodsMap) {
    const ITEM_GOODS* from = tables._itemGoodsMap.find(change.itemId);
    const ITEM_GOODS* to = tables._itemGoodsMap.find(change.changeItemId);
    if (!from || !to || to->type != type) continue;
    type = from->type;
    break;
  }
  return std::ranges::any_of(goods_, [&](const auto& goods) {
    return goods->_type() == type && !goods->IsTermLimitGoods() && !goods->IsTrialTime();
  });
}

int64_t Inventory::GetGoodsItemSeq(int32_t iteminfoID) const {
  const auto found = firstOf(goods_, [&](const Goods& goods) { return goods._id() == iteminfoID; });
  return found ? found->_seq() : -1;
}

int64_t Inventory::GetUnlockGoodsItemInfoID(int32_t iteminfoID) const {
  // Locked copies are passed over: with one locked and one free copy, the seq of the free one is
  // given, and -1 if all are locked.
  const auto found =
      firstOf(goods_, [&](const Goods& goods) { return goods._id() == iteminfoID && !goods._isLock(); });
  return found ? found->_seq() : -1;
}

bool Inventory::IsExistFixedSmeltKit(const Goods& selectGoods) const {
  return std::ranges::any_of(goods_, [&](const auto& kit) { return selectGoods.IsFixedSmeltKit(*kit); });
}

bool Inventory::IsExistFixedSmeltKit(const ITEM_GOODS& selectGoods) const {
  return std::ranges::any_of(goods_, [&](const auto& kit) {
    // This overload compares table rows, so a kit without one has to be passed over before it is
    // dereferenced.
    return kit->_itemGoods() && selectGoods.IsFixedSmeltKit(*kit->_itemGoods());
  });
}

bool Inventory::HaveGoodsEditionNameKit() const {
  return std::ranges::any_of(goods_, [](const auto& goods) {
    return goods->_equipFlag() == Define::GOODS_EQUIP_FLAG::EDITION_NAME_KIT;
  });
}

// --- sales

void Inventory::AddCharacterResellValue(int64_t seq) {
  const auto character = GetCharacter(seq, true);
  if (!character) return;
  // The price adds up over the calls while the type is that of the last character, so one sum
  // makes sense only for characters sold for the same type.
  _characterResellValue += util::GetCharacterResellPrice(*character);
  _characterResellType = util::GetCharacterResellType(*character);
}

void Inventory::AddSkillCardResellValue(int64_t seq) {
  const auto card = GetSkillCard(seq);
  if (!card) return;
  _skillcard_sell_type = card->skillCardInfo()->sellRewardInfo.itemType;
  // Two cards worth 100 and 50 make 150. A seq that is not held adds nothing.
  _skillcard_sell_price += card->skillCardInfo()->sellRewardInfo.itemValue;
}

void Inventory::AddGoodsResellValue(int64_t seq) {
  const auto goods = GetGoods(seq);
  if (!goods) return;
  _goods_sell_type = goods->_sellPriceType();
  // InitInventory puts this sum back to 0.
  _goods_sell_price += goods->_sellPrice();
}
