#include "data/records/banners.h"

#include "data/records/row_registry.h"

TABLE_ROWS(GOOGLE_PLAY_POINT_DATA)

void USER_GUIDE_POPUP::ParseJson(data::JsonNode node) {
  node.read("id", id);
  node.read("minLevel", minLevel);
  node.read("maxLevel", maxLevel);
  node.read("vip_minLevel", vip_minLevel);
  node.read("vip_maxLevel", vip_maxLevel);
  node.read("StartDate", startDate);
  node.read("EndDate", endDate);
  node.read("naviType", naviType);
  node.read("topText", topText);
  node.read("bottomText", bottomText);
  node.read("isUse", isUse);
  node.read("userType", userType);
  node.read("bannerID", bannerID);
  node.read("displayType", displayType);
  node.read("krURL", krURL);
  node.read("enURL", enURL);
  node.read("jpURL", jpURL);
  node.read("ctURL", ctURL);
  node.read("csURL", csURL);
  node.read("displayOrder", displayOrder);
  node.read("MCC", MCC);
  node.read("missionType", missionType);
  node.read("missionSeq", missionSeq);
  node.read("itemType", itemType);
  node.read("itemId", itemId);
  node.read("bannerGroup", bannerGroup);
}
