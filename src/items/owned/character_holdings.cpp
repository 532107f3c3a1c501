#include "items/owned/character_holdings.h"

#include "app/game_global.h"
#include "engine/log.h"

namespace {
void logFailure(const char* what, int64_t number) { engine::logError(what + std::to_string(number)); }
}  // namespace

void CharacterHoldings::AddCharacter(const USER_ITEM_CHARACTER& userItemCharacter, bool isNew) {
  if (characters_.contains(userItemCharacter.seq))
    return logFailure("AddCharacter failed. already has character seq : ", userItemCharacter.seq);
  auto character = Character::Create(userItemCharacter, isNew);
  if (character->characterInfo) characters_.Add(userItemCharacter.seq, std::move(character));
}

void CharacterHoldings::UpdateUserItemCharacter(const USER_ITEM_CHARACTER& userItemCharacter) {
  if (!characters_.contains(userItemCharacter.seq))
    return logFailure("UpdateUserItemCharacter failed. not have has character seq : ", userItemCharacter.seq);
  auto character = Character::Create(userItemCharacter);
  if (!character->characterInfo) return;
  characters_.at(userItemCharacter.seq) = std::move(character);
  ownedItemsChanged = true;
}

void CharacterHoldings::RemoveCharacter(int64_t seq) {
  if (!characters_.contains(seq)) return logFailure("RemoveCharacter failed. invalid character seq : ", seq);
  characters_.Remove(seq);
}

std::shared_ptr<Character> CharacterHoldings::GetCharacter(int64_t seq, bool isLog) const {
  if (characters_.contains(seq)) return characters_.at(seq);
  if (isLog) logFailure("GetCharacter failed. invalid character seq : ", seq);
  return nullptr;
}

std::shared_ptr<Character> CharacterHoldings::GetCharacter(int32_t item_info_id, int32_t grade,
                                                           int32_t enchant_value) const {
  for (const auto& [seq, held] : characters_)
    if (held->iteminfo_char_ID() == item_info_id && held->grade() == grade && held->_level() == enchant_value)
      return held;
  return nullptr;
}

void CharacterHoldings::EquipCharacter(int64_t characterSeq) const {
  const auto held = GetCharacter(characterSeq, false);
  if (!held) return logFailure("Not Found Equip Character seq : ", characterSeq);
  USER_ITEM_CHARACTER& equipped = global().ownRecords().EquipInfo.character;
  equipped.seq = held->seq();
  equipped.iteminfo_char_ID = held->iteminfo_char_ID();
  equipped.grade = held->grade();
  equipped.exp = held->_exp();
  equipped.limittime = held->limittime;
}

void CharacterHoldings::AddHiddenCard(const USER_HIDDEN_CARD& itemHiddenCard) {
  if (!hasHiddenCard(itemHiddenCard.hiddenCardID)) hiddenCards_.push_back(itemHiddenCard);
}

bool CharacterHoldings::hasHiddenCard(int32_t hiddenCardID) const {
  return std::ranges::count(hiddenCards_, hiddenCardID, &USER_HIDDEN_CARD::hiddenCardID) > 0;
}

bool CharacterHoldings::AddTitle(const USER_TITLE& userTitle) {
  for (const USER_TITLE& held : confirmedTitles_)
    if (held.seq == userTitle.seq || held.titleID == userTitle.titleID) return false;
  earnedTitles_.insert(userTitle.titleID);
  confirmedTitles_.push_back(userTitle);
  return true;
}
