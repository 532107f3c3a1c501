// Banners that the lobby shows, and links to movies.
#pragma once

#include "data/records/converted.h"
#include "data/records/json_node.h"
#include "data/records/table.h"

struct USER_GUIDE_POPUP {
  int64_t id = 0;
  int64_t minLevel = 0;
  int64_t maxLevel = 0;
  int32_t vip_minLevel = 0;
  int32_t vip_maxLevel = 0;
  int64_t startDate = 0;
  int64_t endDate = 0;
  int32_t naviType = 0;
  std::string topText;
  std::string bottomText;
  bool isUse = false;
  int32_t userType = 0;
  int32_t bannerID = 0;
  int32_t displayType = 0;
  std::string krURL;
  std::string enURL;
  std::string jpURL;
  std::string ctURL;
  std::string csURL;
  int32_t displayOrder = 0;
  std::string MCC;
  int32_t missionType = 0;
  int32_t missionSeq = 0;
  int32_t itemType = 0;
  int32_t itemId = 0;
  int32_t bannerGroup = -1;
  void ParseJson(data::JsonNode node);
};

// A banner from the client's own table, which also names its picture.
struct GOOGLE_PLAY_POINT_DATA : USER_GUIDE_POPUP {
  static constexpr data::Table table{1865, "Client/event_banner"};
  std::string bannerPath;
  GOOGLE_PLAY_POINT_DATA() { bannerID = -1; }
  void fields(auto&& f) {
    FIELDS(id, minLevel, maxLevel, vip_minLevel, vip_maxLevel);
    data::date<128>(f, "startDate", startDate);
    data::date<128>(f, "endDate", endDate);
    FIELDS(naviType);
    data::text<64>(f, "topText", topText);
    data::text<64>(f, "bottomText", bottomText);
    FIELDS(isUse, userType);
    data::text<128>(f, "bannerPath", bannerPath);
    FIELDS(displayType);
    data::text<256>(f, "krURL", krURL);
    data::text<256>(f, "enURL", enURL);
    data::text<256>(f, "jpURL", jpURL);
    data::text<256>(f, "ctURL", ctURL);
    data::text<256>(f, "csURL", csURL);
    FIELDS(displayOrder);
    data::text<16>(f, "MCC", MCC);
    FIELDS(missionType, missionSeq);
  }
};

struct MovieUrlInfo {
  std::string BaseUrl;
  std::string FileName;
  std::string Url() const { return BaseUrl + "/" + FileName; }
  bool IsVaild() const { return !BaseUrl.empty() && !FileName.empty(); }
};
