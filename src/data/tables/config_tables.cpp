#include "data/tables/config_tables.h"

#include "core/resource_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_event.h"
#include "data/records/rows_item.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_tip.h"
#include "data/tables/country_codes.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"
#include "engine/numbers.h"

using data::by;
using data::firstWhere;

ConfigTables::ConfigTables()
    : _mapMiscServerData(by<&ServerSettingRow::key>),
      _dicNationalFlag(by<&NationalFlagInfo::flagID>),
      _contentLevelLimitInfoMap(by<&ContentLevelLimitInfo::type>),
      _chateventList(by<&CHAT_EVENT_INFO::chateventIndex>) {
  _contentLevelLimitInfoMap.afterReading([](std::vector<ContentLevelLimitInfo>& rows) {
    std::erase_if(rows, [](const auto& row) { return row.type == -1; });
  });
}

ConfigTables::~ConfigTables() = default;

int32_t ConfigTables::GetUiDefineValue(int32_t type) const {
  return engine::toNumber<int32_t>(_lstUiDefine[type].value).value_or(0);
}

float ConfigTables::GetUiDefineFloatValue(int32_t type) const {
  return engine::toNumber<float>(_lstUiDefine[type].value).value_or(0);
}

const UrlInfo* ConfigTables::url(int32_t type) const {
  return firstWhere(_urlList.find(std::string(util::GetResourceLanguage())),
                    [&](const UrlInfo& row) { return row.index == type; });
}

bool ConfigTables::GetUseURL(int32_t type) const {
  const UrlInfo* row = url(type);
  return row && row->btn_enable;
}

std::string ConfigTables::GetUrl(int32_t type) const {
  const UrlInfo* row = url(type);
  return row ? row->url_android.str() : "";
}

// Numbers that end in 7, 8 and 9 have the letters B, C and D.
const char* ConfigTables::GetABCD(int64_t seq) { return GetABCDByIndex(static_cast<int32_t>(seq % 10 - 6)); }

const char* ConfigTables::GetABCDByIndex(int32_t i) {
  constexpr std::array letters{"A", "B", "C", "D"};
  return i >= 0 && i < std::ssize(letters) ? letters[i] : "A";
}

std::vector<std::string> ConfigTables::GetPreLoadDataList(int32_t type) const {
  std::vector<std::string> names;
  for (const PreloadRow& row : _preloadDataList)
    if (row.type == type) names.push_back(row.name.str());
  return names;
}

int32_t ConfigTables::GetPingLatencyIndex(int64_t current_ms) const {
  const auto* band =
      firstWhere(_pingLatencyInfoList, [&](const PingLatencyInfo& row) { return row.max_ms >= current_ms; });
  return band ? band->index : -1;
}

const NOTCH_MARGIN* ConfigTables::GetNotchMargin(int32_t width, int32_t height) const {
  return firstWhere(_notchMarginList,
                    [&](const NOTCH_MARGIN& row) { return row.width == width && row.height == height; });
}

std::string ConfigTables::ConvertCountryToMcc(std::string_view countryCode) {
  constexpr size_t entry = 6;  // "KR450 "
  for (size_t at = 0; at + entry <= countryCodes.size(); at += entry)
    if (countryCodes.substr(at, 2) == countryCode) return std::string(countryCodes.substr(at + 2, 3));
  return "0";
}

namespace {

const NationalFlagInfo& flagOr(const auto& flags, auto&& test) {
  static const NationalFlagInfo none{};
  const NationalFlagInfo* otherwise = &none;
  for (const NationalFlagInfo& flag : flags) {
    if (test(flag)) return flag;
    if (flag.mcc == 0) otherwise = &flag;
  }
  return *otherwise;
}

}  // namespace

const NationalFlagInfo& ConfigTables::GetNationalFlagInfo(int32_t mcc) const {
  return flagOr(_dicNationalFlag, [&](const NationalFlagInfo& flag) { return flag.mcc == mcc; });
}

const NationalFlagInfo& ConfigTables::GetNationalFlagInfo(std::string_view countryCode) const {
  const std::string code = data::lowerCase(countryCode);
  return flagOr(_dicNationalFlag,
                [&](const NationalFlagInfo& flag) { return data::lowerCase(flag.countryCode) == code; });
}

const ContentLevelLimitInfo* ConfigTables::GetContentLevelLimitInfo(int32_t type) const {
  const ContentLevelLimitInfo* row = _contentLevelLimitInfoMap.find(type);
  if (!row)
    engine::logErrorOnce("didn't Find ContentLevelLimitInfo : " +
                         constantsOf(Define::CONTENT_LEVEL_LIMIT::LL_CRAFT).name(type));
  return row;
}

int64_t ConfigTables::GetEndTime(int32_t endTimeType) const {
  const auto* row =
      firstWhere(_endTimeInfoList, [&](const END_TIME_INFO& row) { return row.endTimeType == endTimeType; });
  return row ? *row->endTime : -1;
}

int32_t ConfigTables::GetProbOpenID(std::span<const int32_t> arrProbID) const {
  const auto place = static_cast<size_t>(util::GetResourceLangType());
  return place < arrProbID.size() ? arrProbID[place] : 0;
}
