#include "data/records/rows_decoration.h"

#include "data/records/define.h"
#include "data/records/row_registry.h"

TABLE_ROWS(LOBBY_BGM_DATA, DECORATION_ITEM_TYPES, DECORATION_ITEM_DATA, MEDAL_ITEM_DATA,
           DECORATION_MONTHLY_FREE)

std::string_view DECORATION_ITEM_DATA::IconPath() const {
  using Type = Define::DECO_TYPE;
  switch (type) {
    case Type::BACKGROUND:
    case Type::CURSOR_SKIN:
    case Type::CARD_DECK:
      return resourcePaths[2];
    case Type::PIN_BUTTON:
    case Type::BLACK_CARD:
    case Type::CHARACTER_SKIN:
      return resourcePaths[0];
    default:
      return resourcePaths[1];
  }
}
