// The items that the player owns, each kind in the order in which it came. Replies write here; nothing here
// asks the server. Look-ups answer none, and changes false, for what is not held.
//
//   for (const auto& card : inventory()._skillCardList) ...
//   if (const auto goods = inventory().GetGoods(seq)) ...
#pragma once

#include <set>

#include "core/game_state.h"
#include "core/owned_items.h"
#include "items/owned/character.h"
#include "items/owned/goods.h"
#include "items/owned/play_box.h"
#include "items/owned/skill_card.h"

class Inventory {
 public:
  Inventory() = default;
  Inventory(const Inventory&) = delete;
  void InitInventory();

  // --- characters. Items that no table knows are logged and not taken.
  void AddCharacter(const USER_ITEM_CHARACTER& userItemCharacter, bool isNew);
  void UpdateUserItemCharacter(const USER_ITEM_CHARACTER& userItemCharacter);
  void RemoveCharacter(int64_t seq);
  std::shared_ptr<Character> GetCharacter(int64_t seq, bool isLog) const;
  std::shared_ptr<Character> GetCharacter(int32_t item_info_id, int32_t grade, int32_t enchant_value) const;
  void EquipCharacter(int64_t characterSeq) const;

  void AddHiddenCard(const USER_HIDDEN_CARD& itemHiddenCard);
  bool hasHiddenCard(int32_t hiddenCardID) const;
  static bool IsHiddenCardOpen() { return true; }
  bool AddTitle(const USER_TITLE& userTitle);

  // --- skill cards
  void AddSkillCard(const USER_ITEM_SKILL& userItemSkill);
  void UpdateUserItemSkill(const USER_ITEM_SKILL& userItemSkill);
  void RemoveSkillCard(int64_t skillcardSeq);
  std::shared_ptr<SkillCard> GetSkillCard(int64_t seq) const;
  bool HasSkillCard(int64_t seq) const { return cardsBySeq_.contains(seq); }
  void EquipSkillCard(int64_t skillcardSeq, int32_t slotNum) const;
  void masteryUpdated(const USER_MASTERY_INFO& info);  // reaches the cards of its type

  // --- all three decks
  static bool HasSkillCardInDeck(int64_t seq);
  static bool IsEquipSkillCard(int64_t cardSeq) { return HasSkillCardInDeck(cardSeq); }
  static bool isSeqInDeck(int64_t seq) { return seq > 0 && HasSkillCardInDeck(seq); }
  int64_t GetSkillSeqInDeck(int32_t skillID) const;  // -1 for none
  bool HasSkillCardInDeckType(int32_t sType) const;

  // --- goods
  void AddOrUpdateGoods(const USER_ITEM_GOODS& userItemGoods, bool isNew, int32_t tutorialOrder = 0);
  bool UpdateGoods(const USER_ITEM_GOODS& userItemGoods);  // the held Goods is replaced by a new one
  void RemoveGoods(int64_t seq);
  std::shared_ptr<Goods> GetGoods(int64_t seq) const;
  std::shared_ptr<Goods> GetGoodsExp() const;         // the first with experience
  bool HasGoodsType(int32_t type) const;              // for good: neither on trial nor for a term
  int64_t GetGoodsItemSeq(int32_t iteminfoID) const;  // -1 for none
  int64_t GetUnlockGoodsItemInfoID(int32_t iteminfoID) const;

  // --- what a sale has brought so far
  void AddCharacterResellValue(int64_t seq);
  void ClearCharacterResellValue() { _characterResellValue = _characterResellType = 0; }
  void AddSkillCardResellValue(int64_t seq);
  void ClearSkillCardResellValue() { _skillcard_sell_price = _skillcard_sell_type = 0; }
  void AddGoodsResellValue(int64_t seq);

  // --- dice
  bool AddDice(const USER_ITEM_DICE& userItemDice);
  bool UpdateDice(const USER_ITEM_DICE& userItemDice);
  std::shared_ptr<USER_ITEM_DICE> GetDice(int32_t itemInfoID_Dice) const;
  std::shared_ptr<USER_ITEM_DICE> GetDiceBySeq(int64_t seq) const;
  bool IsOwnDice(int32_t itemInfoID_Dice) const { return GetDice(itemInfoID_Dice) != nullptr; }
  int32_t GetOwnDiceCount() const;
  void EquipDice(int64_t diceSeq) const;
  void EquipSecondDice(int64_t diceSeq) const;  // 0 takes it off
  static bool IsEquipDice(int32_t itemID);
  int32_t GetDiceEnchantGrade(int32_t itemInfoID) const;  // of one not owned: one below its first
  int32_t GetDiceEnchantGradeWithHole(int32_t itemInfoID) const;
  int32_t GetTotalDiceGrade() const;
  int32_t GetOwnDiceDustCount(int32_t itemInfoID_Dice) const;

  // --- what is owned by count. A pointer holds until the item is used up.
  bool AddOrUpdateOtherItem(const USER_ITEM_OTHER& userItemOther);
  bool UpdateOtherItem(const USER_ITEM_OTHER& userItemOther);  // a count below 1 removes it
  bool RemoveOtherItem(int64_t seq);
  const OtherItem* GetOtherItem(int64_t seq) const;
  const OtherItem* GetOtherItem(int32_t itemType, int32_t itemInfoID) const;
  int64_t GetOtherItemCount(int64_t seq) const;
  // An id of -1 is any. With useLimitTime only those whose time has not passed.
  int32_t GetOtherItemCount(int32_t itemType, int32_t itemInfoID, bool useLimitTime = false) const;
  std::vector<const OtherItem*> GetOtherItemList(int32_t itemType) const;
  const OtherItem* GetOtherItemByGrade(int32_t itemType, int32_t grade) const;
  const OtherItem* GetOtherItemFreeTicket(int32_t ticketType, int32_t targetId, int32_t grade,
                                          int32_t edition) const;
  int64_t GetGuildCoinCount() const;
  int64_t GetGuildCoinSeq() const;
  int64_t GetGuildUserCoinCount() const;
  int64_t GetMasteryFragmentsCount(int32_t itemType, int32_t masteryId) const;

  // --- landmarks
  bool AddLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark);
  bool UpdateLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark);
  bool AddOrUpdateLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark);
  const USER_ITEM_LANDMARK* GetLandMarkItem(int64_t seq) const;
  const USER_ITEM_LANDMARK* GetLandmarkItem(int32_t itemId) const;

  // --- kits
  std::shared_ptr<SkillCard> GetMaxSkillCardEditionKit(const ITEM_SKILLCARD* maxEditionKit) const;
  static const ITEM_SKILLCARD* GetMaxSkillCardEditionKitItemSkillCard(const ITEM_SKILLCARD& selected);
  bool IsExistFixedSmeltKit(const Goods& selectGoods) const;
  bool IsExistFixedSmeltKit(const ITEM_GOODS& selectGoods) const;
  bool HaveGoodsEditionNameKit() const;

  CustomDictionary<int64_t, std::shared_ptr<Character>> _characterList;
  CustomDictionary<int64_t, std::shared_ptr<USER_ITEM_DICE>> _diceList;
  CustomDictionary<int64_t, OtherItem> _otherItemList;
  CustomDictionary<int64_t, USER_ITEM_LANDMARK> _landMarkItemList;
  const CustomList<std::shared_ptr<SkillCard>>& _skillCardList = cards_;
  const CustomList<std::shared_ptr<Goods>>& _lstGoods = goods_;
  std::vector<USER_HIDDEN_CARD> _hiddenCardList;
  std::vector<USER_TITLE> _titleList;   // those that the server knows of
  std::set<int32_t> _hsCharacterTitle;  // those that are earned

  // The totals that the server named with its lists; no limits.
  int32_t charMaxCount = 0, skillCardMaxCount = 0, otherItemMaxCount = 0;
  bool _IsPromotionCharacterBuyState = false;  // a list of characters then starts no other list
  int64_t _diceRewardLevelReceiveTime = 0;

  int64_t _characterResellValue = 0, _skillcard_sell_price = 0, _goods_sell_price = 0, _dice_sell_price = 0;
  int32_t _characterResellType = 0, _skillcard_sell_type = 0, _goods_sell_type = 0, _dice_sell_type = 0;

 private:
  bool AddOtherItem(const USER_ITEM_OTHER& userItemOther);

  CustomList<std::shared_ptr<SkillCard>> cards_;
  CustomList<std::shared_ptr<Goods>> goods_;
  std::unordered_map<int64_t, std::shared_ptr<SkillCard>> cardsBySeq_;
  std::unordered_map<int64_t, std::shared_ptr<Goods>> goodsBySeq_;
};
inline Inventory& inventory() { return gameState<Inventory>(); }

namespace util {
bool IsEnableHiddenDiceEquip(int64_t enchantValue);  // of the first dice: whether a second may be taken along
}
