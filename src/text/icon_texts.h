// Where the pictures of items and ranks lie: paths as the loading of pictures takes them.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/records/kinds.h"

struct UITEXTURE_PATH_TYPE {
  enum Type : int32_t {
    RANK_ICON,
    SHOP,
    DICE_DUST,
    MONEY,
    NATIONAL_FLAG,
    MAP_ICON,
    TITLE_BACKGROUND,
    VIP_ICON,
    ITEM_GET_INFO,
    BADGE_ICON,
    GOODS_STAR_ICON
  };
};

class IconTexts {
 public:
  // "" for an unknown item, and for characters, dice and landmarks. Item types are those of Define::ITEM_TYPE.
  static std::string GetTextureNameFromItemType(ItemKind type, int32_t itemInfoID);

  // A character's or a skill card's picture by its name; for an item, another one stands in when it is
  // missing.
  static std::string GetFullTextureName(ItemKind type, std::string_view name, int32_t itemID = -1);
  static std::string GetFullTextureName(UITEXTURE_PATH_TYPE::Type type, std::string_view name,
                                        ItemKind itemType = 0, int32_t itemID = -1);

  static std::string GetTextureNameLargeCharacter(int32_t iteminfo_char_ID);
  static std::string GetPrefabNameLargeCharacter(int32_t iteminfo_char_ID);  // the template that shows it
  static std::string GetCharacterPriceIco();  // of the money that characters are sold for
  static std::string GetTextureNameFromSkillTicketType(int32_t type);  // a Define::TICKET_TYPE
  static std::string GetNationalWarRestrictIcon(std::string_view strIconName, bool isOn, bool isBig);
  static std::string GetTextureNameNewVip(int32_t grade);
  static std::string GetTextureNameVIP(int32_t grade = -1);  // -1: the player's own
  static std::string GetTextureNameDuelistFreeTicket(int32_t type, int32_t ticketId);

  static std::string_view SpriteLocal();  // the folder with the language's own pictures
};
