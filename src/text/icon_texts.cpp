#include "text/icon_texts.h"

#include "core/localised_sprites.h"
#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/player_facts.h"
#include "engine/log.h"
#include "text/format.h"
#include "text/item_face.h"

using ITEM_TYPE = Define::ITEM_TYPE;

namespace {

std::string sprite(std::string_view name) { return "Sprite" + std::string(name); }

std::string firstThatExists(std::string_view name, std::string_view standIn) {
  std::string path = sprite(name);
  return ResourceManager::Has(path) ? path : sprite(standIn);
}

template <class Row, class Text>
std::string_view of(const Row* row, Text Row::* name) {
  return row ? std::string_view(row->*name) : std::string_view();
}

}  // namespace

// None for characters, dice and landmarks, which are shown by widgets of their own.
std::string IconTexts::GetTextureNameFromItemType(ItemKind type, int32_t itemInfoID) {
  if (type == ITEM_TYPE::ITEM_TYPE_DECORATION) {
    const auto* row = tables().DecorationItems.find(itemInfoID);
    return row ? std::string(row->IconPath()) : std::string();
  }
  const ItemFace face = itemFace(type, itemInfoID);
  if (face.picture.empty() && face.standIn.empty()) return {};
  return face.standIn.empty() ? sprite(face.picture) : firstThatExists(face.picture, face.standIn);
}

std::string IconTexts::GetFullTextureName(ItemKind type, std::string_view name, int32_t itemID) {
  if (type != ITEM_TYPE::ITEM_TYPE_CHARACTER && type != ITEM_TYPE::ITEM_TYPE_SKILLCARD) return {};
  if (itemID == -1) return sprite(name);
  return firstThatExists(name, type == ITEM_TYPE::ITEM_TYPE_CHARACTER
                                   ? of(tables().DefaultItemCharacter(), &ITEM_CHARACTER::portraitName)
                                   : of(tables().DefaultItemSkillCard(), &ITEM_SKILLCARD::spriteName));
}

std::string IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::Type type, std::string_view name,
                                          ItemKind itemType, int32_t itemID) {
  const auto usualDice = [] { return of(tables().DefaultItemDice(), &ITEM_DICE::prefabName); };
  switch (type) {
    case UITEXTURE_PATH_TYPE::RANK_ICON:
      return text::format("Sprite/icon_group/icon_ranking/{0}", name);
    case UITEXTURE_PATH_TYPE::MONEY:
      return text::format("Sprite/icon_group/icon_money/{0}", name);
    case UITEXTURE_PATH_TYPE::MAP_ICON:
      return text::format("Sprite/setting_map/{0}", name);
    case UITEXTURE_PATH_TYPE::GOODS_STAR_ICON:
      return text::format("Sprite/icon_group/icon_star/{0}", name);
    case UITEXTURE_PATH_TYPE::DICE_DUST:
      return firstThatExists(name, usualDice());
    case UITEXTURE_PATH_TYPE::SHOP:
      if (itemID != -1 && itemType == ITEM_TYPE::ITEM_TYPE_DICE) return firstThatExists(name, usualDice());
      [[fallthrough]];
    default:
      return sprite(name);
  }
}

std::string IconTexts::GetTextureNameLargeCharacter(int32_t iteminfo_char_ID) {
  return text::format(
      "Sprite/icon_group/icon_character/{0}",
      of(tables()._itemCharacterMap.find(iteminfo_char_ID), &ITEM_CHARACTER::largeportraitName));
}

std::string IconTexts::GetPrefabNameLargeCharacter(int32_t iteminfo_char_ID) {
  return text::format("Prefab/CharacterLarge/{0}", of(tables()._itemCharacterMap.find(iteminfo_char_ID),
                                                      &ITEM_CHARACTER::largeportraitName));
}

std::string IconTexts::GetCharacterPriceIco() {
  const ITEM_CHARACTER* first = tables()._itemCharacterMap.at(0);
  const CHARACTER_LEVEL* price = first ? tables().GetCharacterLevel(first->itemInfoID, 0, 1) : nullptr;
  return price ? GetTextureNameFromItemType(price->sell_ItemType, 0) : "";
}

std::string IconTexts::GetTextureNameFromSkillTicketType(int32_t type) {
  switch (type) {
    case Define::TICKET_TYPE::SKILLCARD_NORMAL:
      return "Sprite/icon_group/icon_money/common_icon_skillcard_ticket_normal";
    case Define::TICKET_TYPE::SKILLCARD_CASH:
      return "Sprite/icon_group/icon_money/common_icon_skillcard_ticket_premium";
    default:
      return {};
  }
}

std::string IconTexts::GetNationalWarRestrictIcon(std::string_view strIconName, bool isOn, bool isBig) {
  return text::format("Sprite/icon_group/icon_restrict/{0}{1}", strIconName,
                      isBig  ? "_big"
                      : isOn ? "_small_on"
                             : "_small_off");
}

std::string IconTexts::GetTextureNameNewVip(int32_t grade) {
  return text::format("Sprite/icon_group/icon_vip/shop_icon_vip_bonus_{0}", grade);
}

std::string IconTexts::GetTextureNameVIP(int32_t grade) {
  const VIP_INFO* own = PlayerFacts::get().vip();
  if (!own) {
    engine::logError("curUserVipInfo is null");
    return {};
  }
  const VIP_INFO* shown =
      grade == -1
          ? own
          : data::firstWhere(tables()._vipInfoList, [&](const VIP_INFO& row) { return row.grade == grade; });
  return shown ? sprite(shown->vip_Icon) : "";
}

std::string IconTexts::GetTextureNameDuelistFreeTicket(int32_t type, int32_t ticketId) {
  const auto* ticket = tables().GetDuelistFreeTicket(type, ticketId);
  return ticket ? sprite(ticket->resourcePath) : "";
}

std::string_view IconTexts::SpriteLocal() { return localisedSpriteFolder(); }
