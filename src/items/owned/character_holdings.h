// The player's characters, with the hidden cards and titles that they have brought.
#pragma once

#include <set>

#include "core/owned_items.h"
#include "data/records/account_progress.h"
#include "items/owned/character.h"

class CharacterHoldings {
 public:
  CharacterHoldings(const CharacterHoldings&) = delete;

  // A character that no table knows is logged and not taken.
  void AddCharacter(const USER_ITEM_CHARACTER& userItemCharacter, bool isNew);
  void UpdateUserItemCharacter(const USER_ITEM_CHARACTER& userItemCharacter);
  void RemoveCharacter(int64_t seq);
  std::shared_ptr<Character> GetCharacter(int64_t seq, bool isLog) const;
  std::shared_ptr<Character> GetCharacter(int32_t item_info_id, int32_t grade, int32_t enchant_value) const;
  void EquipCharacter(int64_t characterSeq) const;

  void AddHiddenCard(const USER_HIDDEN_CARD& itemHiddenCard);  // unless it is held
  bool hasHiddenCard(int32_t hiddenCardID) const;

  bool AddTitle(const USER_TITLE& userTitle);
  void setEarnedTitles(std::set<int32_t> titles) { earnedTitles_ = std::move(titles); }

  const CustomDictionary<int64_t, std::shared_ptr<Character>>& _characterList = characters_;
  const std::vector<USER_HIDDEN_CARD>& _hiddenCardList = hiddenCards_;
  const std::vector<USER_TITLE>& _titleList = confirmedTitles_;  // the titles that the server knows of
  const std::set<int32_t>& _hsCharacterTitle = earnedTitles_;

  // A promotion was bought: its character is asked for, but not the lists that follow at the login.
  bool _IsPromotionCharacterBuyState = false;

 protected:
  CharacterHoldings() = default;

 private:
  CustomDictionary<int64_t, std::shared_ptr<Character>> characters_;
  std::vector<USER_HIDDEN_CARD> hiddenCards_;
  std::vector<USER_TITLE> confirmedTitles_;
  std::set<int32_t> earnedTitles_;
};
