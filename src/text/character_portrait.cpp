#include "text/character_portrait.h"

#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "text/icon_texts.h"

std::string portraitOf(const ITEM_CHARACTER& character) {
  return IconTexts::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, character.portraitName.view(),
                                       character.itemInfoID);
}

std::string largePortraitOf(const ITEM_CHARACTER& character) {
  const std::string own = IconTexts::GetTextureNameLargeCharacter(character.itemInfoID);
  const ITEM_CHARACTER* usual = tables().DefaultItemCharacter();
  if (ResourceManager::Has(own) || !usual) return own;
  return IconTexts::GetTextureNameLargeCharacter(usual->itemInfoID);
}
