// Decorations, medals and the lobby's music.
#pragma once

#include "data/records/codec.h"
#include "data/records/table.h"

struct LOBBY_BGM_DATA {
  static constexpr data::Table table{100, "Client/lobby_bgm"};
  int32_t index = 0;
  data::Text<32> name;
  data::Text<64> resourcePath;
  void fields(auto&& f) { FIELDS(index, name, resourcePath); }
};

struct DECORATION_ITEM_TYPES {
  static constexpr data::Table table{36, "decoration_type"};
  int32_t type = 0;
  data::Text<32> name;
  void fields(auto&& f) { FIELDS(type, name); }
};

struct DECORATION_ITEM_DATA {
  static constexpr data::Table table{652, "decoration_setting"};
  int32_t type = 0;
  int32_t id = 0;
  data::Text<32> mailNameIndex;
  data::Text<32> mailDescIndex;
  data::Text<128> mailDisplayResource;
  data::Text<32> itemName;
  data::Text<32> itemDesc;
  std::array<data::Text<128>, 3> resourcePaths;
  int32_t characterSkinID = 0;
  std::string_view IconPath() const;
  void fields(auto&& f) {
    FIELDS(type, id, mailNameIndex, mailDescIndex, mailDisplayResource, itemName, itemDesc, resourcePaths,
           characterSkinID);
  }
};

struct MEDAL_ITEM_DATA {
  static constexpr data::Table table{264, "medal"};
  int32_t itemType = 0;
  int32_t itemId = 0;
  data::Text<128> resourcePath;
  data::Text<32> mailNameIndex;
  data::Text<32> mailDescIndex;
  data::Text<32> itemNameIndex;
  data::Text<32> itemDescIndex;
  void fields(auto&& f) {
    FIELDS(itemType, itemId, resourcePath, mailNameIndex, mailDescIndex, itemNameIndex, itemDescIndex);
  }
};

struct DECORATION_MONTHLY_FREE {
  static constexpr data::Table table{24, "decoration_monthly_free"};
  int32_t decoTypeGroup = 0;
  int32_t decoType = 0;
  int32_t itemID = 0;
  int64_t cost = 0;
  int32_t addDay = 0;
  void fields(auto&& f) { FIELDS(decoTypeGroup, decoType, itemID, cost, addDay); }
};
