#include "items/owned/card_holdings.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "data/records/define.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_popup_store.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/inventory.h"

void CardHoldings::AddSkillCard(const USER_ITEM_SKILL& userItemSkill) {
  if (HasSkillCard(userItemSkill.seq))
    return engine::logError("AddSkillCard failed. already has seq : " + std::to_string(userItemSkill.seq));
  const auto card = SkillCard::Create(userItemSkill, global().OwnerInfo.accountSeq);
  if (card)
    cards_.add(userItemSkill.seq, card);
  else
    engine::logError("AddSkillCard failed. unknown card : " +
                     std::to_string(userItemSkill.iteminfo_skill_ID));
}

void CardHoldings::UpdateUserItemSkill(const USER_ITEM_SKILL& userItemSkill) {
  if (const auto card = GetSkillCard(userItemSkill.seq)) card->SetUserItemSkillValue(userItemSkill);
}

void CardHoldings::EquipSkillCard(int64_t skillcardSeq, int32_t slotNum) const {
  const auto card = GetSkillCard(skillcardSeq);
  if (!card) return;
  auto& slots = global().ownRecords().EquipInfo.skillList.skillList;
  if (slotNum < 0 || slotNum >= std::ssize(slots)) return engine::logError("this skill slot is can't equip");
  slots[slotNum] = card->UserItemSkill();
}

void CardHoldings::masteryUpdated(const USER_MASTERY_INFO& info) {
  const MASTERY_INFO* mastery = tables().GetMasteryInfo(info.id);
  if (info.type != Define::MASTERY_TYPE::SKILLCARD || !mastery) return;
  for (const auto& card : _skillCardList)
    if (card->skillCardInfo()->type == mastery->_itemType &&
        !inventory().hasHiddenCard(card->iteminfo_skill_ID()))
      card->Mastery.Update(info);
}

// --- decks

bool CardHoldings::HasSkillCardInDeck(int64_t seq) {
  return std::ranges::any_of(holdings().SkillDeckInfo.seq_list,
                             [&](const auto& deck) { return std::ranges::count(deck, seq) > 0; });
}

int64_t CardHoldings::GetSkillSeqInDeck(int32_t skillID) const {
  for (const auto& deck : holdings().SkillDeckInfo.seq_list)
    for (const int64_t seq : deck) {
      const auto card = seq > 0 ? GetSkillCard(seq) : nullptr;
      if (card && card->iteminfo_skill_ID() == skillID) return seq;
    }
  return -1;
}

bool CardHoldings::HasSkillCardInDeckType(int32_t sType) const {
  for (const auto& deck : holdings().SkillDeckInfo.seq_list)
    for (const int64_t seq : deck) {
      if (seq <= 0) continue;
      const auto card = GetSkillCard(seq);
      if (!card) engine::logError("a deck holds a card that is not owned: " + std::to_string(seq));
      if (card && card->skillCardInfo()->type == sType) return true;
    }
  return false;
}

// --- edition kits

const ITEM_SKILLCARD* CardHoldings::GetMaxSkillCardEditionKitItemSkillCard(const ITEM_SKILLCARD& selected) {
  const ITEM_SKILLCARD* best = nullptr;
  for (const ITEM_SKILLCARD& row : tables()._itemSkillCardMap)
    if (row.equip_flag == EquipFlag::material && row.type == selected.type &&
        row.equip_group == selected.equip_group &&
        row.edition <= tables().SmartPopupStoreConfigInfo->maxSkillCardEdition &&
        (!best || row.edition > best->edition))
      best = &row;
  return best;
}

std::shared_ptr<SkillCard> CardHoldings::GetMaxSkillCardEditionKit(
    const ITEM_SKILLCARD* maxEditionKit) const {
  if (!maxEditionKit) return nullptr;
  return cards_.findIf([&](const SkillCard& card) { return card.iteminfo_skill_ID() == maxEditionKit->id; });
}
