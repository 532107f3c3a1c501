// What configures the client: numbered settings, links, countries and flags, level limits, end times, and
// what depends on the device.
#pragma once

#include "data/tables/table.h"

struct CHAT_EVENT_INFO;
struct ContentLevelLimitInfo;
struct END_TIME_INFO;
struct GLOBAL_DATA_INFO;
struct NOTCH_MARGIN;
struct NationalFlagInfo;
struct OBSERVER_EMOTICON_INFO;
struct PingLatencyInfo;
struct PreloadRow;
struct ServerSettingRow;
struct UiSettingRow;
struct UrgentLockInfo;
struct UrlInfo;

class ConfigTables {
 public:
  // `type` is a UIDefine::TYPE. 0 where there is no such number.
  int32_t GetUiDefineValue(int32_t type) const;
  float GetUiDefineFloatValue(int32_t type) const;

  // The link of this Define::eURL_TYPE in the present resource language.
  bool GetUseURL(int32_t type) const;
  std::string GetUrl(int32_t type) const;

  // The letter of a player's variant: seven of ten players have "A".
  static const char* GetABCD(int64_t seq);
  static const char* GetABCDByIndex(int32_t i);

  std::vector<std::string> GetPreLoadDataList(int32_t type) const;  // 0: atlases
  int32_t GetPingLatencyIndex(int64_t current_ms) const;            // -1 when no band covers it
  const NOTCH_MARGIN* GetNotchMargin(int32_t width, int32_t height) const;

  static std::string ConvertCountryToMcc(std::string_view countryCode);  // "0" for an unknown country
  // An unknown country has the last flag without a country, or an empty one when there is none.
  const NationalFlagInfo& GetNationalFlagInfo(int32_t mcc) const;
  const NationalFlagInfo& GetNationalFlagInfo(std::string_view countryCode) const;

  const ContentLevelLimitInfo* GetContentLevelLimitInfo(int32_t type) const;  // Define::CONTENT_LEVEL_LIMIT
  int64_t GetEndTime(int32_t endTimeType) const;  // Define::ENDTIME_TYPE; -1 for none
  // Picks that of the present resource language from a product's ids of published probabilities.
  int32_t GetProbOpenID(std::span<const int32_t> arrProbID) const;

  data::TableMap<ServerSettingRow, std::string_view> _mapMiscServerData;
  data::TableList<GLOBAL_DATA_INFO> _globalDataList;  // by GLOBAL_DATA
  data::TableList<UiSettingRow> _lstUiDefine;
  data::TableFamily<UrlInfo, std::string> _urlList;  // by language
  data::TableList<PreloadRow> _preloadDataList;
  data::TableList<PingLatencyInfo> _pingLatencyInfoList;
  data::TableList<NOTCH_MARGIN> _notchMarginList;
  data::TableMap<NationalFlagInfo> _dicNationalFlag;
  data::TableList<UrgentLockInfo> _urgentLockInfoList;
  data::TableMap<ContentLevelLimitInfo> _contentLevelLimitInfoMap;
  data::TableList<END_TIME_INFO> _endTimeInfoList;
  data::TableList<OBSERVER_EMOTICON_INFO> _observerEmoticonInfoList;  // by the emoticon's number
  data::TableMap<CHAT_EVENT_INFO> _chateventList;

 protected:
  ConfigTables();
  ~ConfigTables();

 private:
  const UrlInfo* url(int32_t type) const;
};
