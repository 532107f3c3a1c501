#include "data/records/rows_ads.h"

#include "core/time_window.h"
#include "data/records/row_registry.h"

TABLE_ROWS(SPOT_ADS_PRESET, SPOT_ADS_MISSION, ADS_CONFIG_INFO, ADS_CHARGE_INFO, ADS_INFO, ADS_BAN_INFO)

bool ADS_INFO::IsOpen(int64_t now) const {
  return TimeWindow{startTime, endTime}.openEnded().isOpen(TimeWindow::withoutEnd, now);
}
