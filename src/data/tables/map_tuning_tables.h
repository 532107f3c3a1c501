// Boards of one's own: landmarks and what they are made of.
#pragma once

#include "data/tables/table.h"

struct ITEM_LANDMARK;
struct MAP_TUING_ITEM_INFO;

class MapTuningTables {
 public:
  data::TableMap<ITEM_LANDMARK> ItemLandamrks;
  data::TableMap<MAP_TUING_ITEM_INFO> MapTuningItems;  // by itemType

 protected:
  MapTuningTables();
  ~MapTuningTables();
};
