// The arguments of the popups of the character screen.
#pragma once

#include "collection/characters/character_rules.h"

class SkillCard;
struct GACHA_MALL_INFO;

// CHARACTER_COMPARE
struct CharacterCompareArg {
  CharacterPtr equip, change;
};

// Four popups need no struct: CHARACTER_ENCHANT_LIST takes the valuable ones among the characters to feed as
// `Characters`, CHARACTER_SELL_POPUP the drawn ones, CHARACTER_TITLE_GAIN a vector of title ids, and
// CHARACTER_HIDDEN_CARD_CHANGE the card's id.

// CHARACTER_EVOLVE_CONFIRM
struct CharacterEvolveArg {
  bool _isRandom = false;
  CharacterPtr _targetChar;
};

// CHARACTER_TRANSCEND_CONFIRM
struct CharacterPlusArg {
  CharacterPtr _preChar;
  std::function<void(CharacterPtr)> _cb;  // called with its plus form when the popup closes
};

// CHARACTER_POPUP_TRANSCEND; the request's `okAction` runs when it closes.
struct CharacterTranscendedArg {
  USER_ITEM_CHARACTER _beforeCharacter, _character;
  int64_t fragments = 0;  // fragments of its mastery that the player got with the transcendence
};

// CHARACTER_TRANSCEND_ABILITY_INFO
struct TranscendOptionsArg {
  std::string charName;
  int32_t curAbilityId = 0, tryCount = 0;
  std::vector<int32_t> listAbility;
};

// CHARACTER_CONDITIONS_POPUP_BOOK
struct CharacterChoiceArg {
  std::vector<int32_t> characterIds = {};
  std::function<void(int32_t characterId)> OnItemClick = {};
};

// COMMON_GACHA_RESULT
struct CharacterDrawResultArg {
  enum Type { CHARACTER_ONE, CHARACTER_SEVERAL, SKILL_MIX };
  static constexpr int32_t noProduct = -1;  // drawn with a privilege or in a tutorial
  Type _Type = CHARACTER_ONE;
  std::string _MovieName = {};
  Characters _lstCharacter = {};
  int32_t productID = 0;
  const GACHA_MALL_INFO* gachaInfo = nullptr;
  bool _isEvolve = false, _isTranscend = false;
  USER_ITEM_OTHER _userItemMasteryInfo = {};
  std::vector<std::shared_ptr<SkillCard>> _lstSkillCard = {};  // for SKILL_MIX: the card that was made
};
