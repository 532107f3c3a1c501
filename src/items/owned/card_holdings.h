// The player's skill cards, and the decks that are made of them.
#pragma once

#include "items/owned/items_by_seq.h"
#include "items/owned/skill_card.h"

class CardHoldings {
  ItemsBySeq<SkillCard> cards_;  // stands first because `_skillCardList` refers into it

 public:
  CardHoldings(const CardHoldings&) = delete;

  const CustomList<std::shared_ptr<SkillCard>>& _skillCardList = cards_.list();

  // A card that no table knows is logged and not taken.
  void AddSkillCard(const USER_ITEM_SKILL& userItemSkill);
  void UpdateUserItemSkill(const USER_ITEM_SKILL& userItemSkill);
  void RemoveSkillCard(int64_t skillcardSeq) { cards_.remove(skillcardSeq); }
  std::shared_ptr<SkillCard> GetSkillCard(int64_t seq) const { return cards_.find(seq); }
  bool HasSkillCard(int64_t seq) const { return GetSkillCard(seq) != nullptr; }
  void EquipSkillCard(int64_t skillcardSeq, int32_t slotNum) const;
  void masteryUpdated(const USER_MASTERY_INFO& info);  // updates the cards of the board's type

  // --- all three decks, whose empty places hold 0
  static bool HasSkillCardInDeck(int64_t seq);  // also true for 0 while a place is empty
  static bool isSeqInDeck(int64_t seq) { return seq > 0 && HasSkillCardInDeck(seq); }
  int64_t GetSkillSeqInDeck(int32_t skillID) const;  // -1 for none
  bool HasSkillCardInDeckType(int32_t sType) const;

  // --- the kits that raise a card's edition
  static const ITEM_SKILLCARD* GetMaxSkillCardEditionKitItemSkillCard(const ITEM_SKILLCARD& selected);
  std::shared_ptr<SkillCard> GetMaxSkillCardEditionKit(const ITEM_SKILLCARD* maxEditionKit) const;

 protected:
  CardHoldings() = default;
};
