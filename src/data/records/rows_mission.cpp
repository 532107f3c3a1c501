#include "data/records/rows_mission.h"

#include "data/records/row_registry.h"

TABLE_ROWS(MISSION_GUIDE_EXTRA_REWARD, MISSION_CVAL_EXCEPTION, MissionBettingInfo, LEVELUP_PACKAGE_INFO,
           RANKER_MISSION_INFO)
