#include "data/records/banners.h"

#include "data/records/row_registry.h"

TABLE_ROWS(GOOGLE_PLAY_POINT_DATA)

void USER_GUIDE_POPUP::ParseJson(data::JsonNode node) {
  READ(node, id, minLevel, maxLevel, vip_minLevel, vip_maxLevel, naviType, topText, bottomText, isUse,
       userType, bannerID, displayType, krURL, enURL, jpURL, ctURL, csURL, displayOrder, MCC, missionType,
       missionSeq, itemType, itemId, bannerGroup);
  node.read("StartDate", startDate);
  node.read("EndDate", endDate);
}
