#include "data/tables/map_tuning_tables.h"

#include "data/records/rows_map_tuning.h"
#include "data/tables/table_reading.h"

MapTuningTables::MapTuningTables()
    : ItemLandamrks(data::by<&ITEM_LANDMARK::itemInfoID>, data::Repeated::keepsFirst),
      MapTuningItems(data::by<&MAP_TUING_ITEM_INFO::itemType>) {}

MapTuningTables::~MapTuningTables() = default;
