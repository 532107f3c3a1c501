#include "data/records/rows_decoration.h"

#include "data/records/row_registry.h"

TABLE_ROWS(LOBBY_BGM_DATA, DECORATION_ITEM_TYPES, DECORATION_ITEM_DATA, MEDAL_ITEM_DATA,
           DECORATION_MONTHLY_FREE)

std::string_view DECORATION_ITEM_DATA::IconPath() const {
  switch (type) {
    case 1:
    case 2:
    case 7:
      return resourcePaths[2];
    case 3:
    case 5:
    case 6:
      return resourcePaths[0];
    default:
      return resourcePaths[1];
  }
}
