#include "items/owned/development.h"

#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "text/text_of.h"

Development developmentOf(const USER_ITEM_SKILL& card) {
  return {{card.nameTagID, card.imprintID > 0 ? 1 + card.imprintLevel : 0, card.transcendExp,
           card.enchantAbilityID > 0},
          card.enchant_exp};
}

Development developmentOf(const USER_ITEM_GOODS& goods) {
  return {{goods.nameTagID, goods.imprintID > 0 ? 1 + goods.imprintLevel : 0, goods.transcend_grade},
          goods.exp};
}

Development developmentOf(const USER_ITEM_CHARACTER& character) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(character.iteminfo_char_ID);
  return {{row && row->plus_flag != 0, character.transcendId, character.hidden_card}, character.exp};
}

std::string util::askToGiveUp(std::string question, bool areImproved, std::string_view warning) {
  return areImproved ? std::move(question) + "\n" + text::of(warning) : question;
}
