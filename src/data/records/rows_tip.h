// Tips, announcements, links, flags and the margins of screens.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct LOADING_TIP_INFO_TYPE {
  enum Type : int32_t {
    NORMAL,
    SEASON_RANK,
    ASSET_RANK,
    GUILD_RANK,
    INTERLEAGUE_NATION,
    INTERLEAGUE_PLAYER,
    NATIONAL_WAR_INFO,
    RANKER,
    RUN
  };
};

// -1 for an empty text, 0 for one that is no date.
inline int64_t exposureTime(std::string_view text) { return text.empty() ? -1 : data::clockDate(text); }

struct LoadingTipInfo {
  static constexpr data::Table table{408, "Client/Loading_Tip"};
  data::Text<128> textureName;
  data::Converted<data::Text<32>, exposureTime> exposureStartTime;
  data::Converted<data::Text<32>, exposureTime> exposureEndTime;
  data::Text<128> prefabPath;
  data::Text<32> tip_stringIndex;
  int32_t randomRatio = 0;
  int32_t limitUserLevel = 0;
  int32_t limitPlayCount = 0;
  int32_t type = 0;  // LOADING_TIP_INFO_TYPE
  data::IntList<32> lstMapID;
  int32_t targetUser = 0;
  int32_t interleagueDisplayCount = 0;
  void fields(auto&& f) {
    FIELDS(textureName, exposureStartTime, exposureEndTime, prefabPath, tip_stringIndex, randomRatio,
           limitUserLevel, limitPlayCount, type, lstMapID, targetUser, interleagueDisplayCount);
  }
};

struct MatchingTipInfo {
  static constexpr data::Table table{40, "Client/Matching_Tip"};
  data::Text<32> tip_stringIndex;
  int32_t randomRatio = 0;
  int32_t limitUserLevel = 0;
  void fields(auto&& f) { FIELDS(tip_stringIndex, randomRatio, limitUserLevel); }
};

struct TitleTipInfo {
  static constexpr data::Table table{36, "Client/Title_Tip"};
  data::Text<32> tip_stringIndex;
  int32_t randomRatio = 0;
  void fields(auto&& f) { FIELDS(tip_stringIndex, randomRatio); }
};

// mcc is the mobile country code, countryCode the one of two letters.
struct NationalFlagInfo {
  static constexpr data::Table table{330, "Client/national_flag_setting"};
  int32_t flagID = 0;
  int32_t mcc = 0;
  data::Text<2> countryCode;
  data::Text<32> stringIndex;
  data::Text<32> stringDescIndex;
  data::Text<128> resourcePath;
  data::Text<128> largeResourcePath;
  void fields(auto&& f) {
    FIELDS(flagID, mcc, countryCode, stringIndex, stringDescIndex, resourcePath, largeResourcePath);
  }
};

struct UrlInfo {
  static constexpr data::Table table{392, "Client/url_{0}"};
  int32_t index = 0;
  data::Text<128> url_android;
  data::Text<128> url_ios;
  data::Text<128> url_gameroom;
  data::OneIsTrue btn_enable;
  void fields(auto&& f) { FIELDS(index, url_android, url_ios, url_gameroom, btn_enable); }
};

// The margins for screens of this resolution.
struct NOTCH_MARGIN {
  static constexpr data::Table table{16, "Client/notch_margin"};
  int32_t width = 0;
  int32_t height = 0;
  int32_t margin_type1 = 0;
  int32_t margin_type2 = 0;
  void fields(auto&& f) { FIELDS(width, height, margin_type1, margin_type2); }
};

struct MEGAPHONE_INFO {
  static constexpr data::Table table{228, "megaphone"};
  int32_t index = 0;
  data::Text<32> start_time;
  data::Text<32> end_time;
  int32_t category = 0;
  int32_t type = 0;
  int32_t id = 0;
  int32_t grade = 0;
  data::Text<32> stringKey;
  data::Text<32> stringKey_Real;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) {
    FIELDS(index, start_time, end_time, category, type, id, grade, stringKey, stringKey_Real, rewardItemInfo);
  }
};
