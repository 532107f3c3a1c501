#include "core/stored_setting_keys.h"

#include "engine/device.h"
#include "engine/numbers.h"
#include "engine/settings.h"
#include "engine/text_parts.h"

namespace StoredSettingKeys {

namespace settings = engine::settings;

std::vector<int32_t> GetListInt(std::string_view key, std::string_view delim) {
  const std::string stored = settings::getText(key);
  std::vector<int32_t> numbers;
  for (const std::string_view part : engine::filledParts(stored, delim))
    if (const auto number = engine::toNumber<int32_t>(part)) numbers.push_back(*number);
  return numbers;
}

void SetListInt(std::string_view key, std::span<const int32_t> lst, std::string_view delim) {
  std::string joined;
  for (const int32_t number : lst) joined.append(joined.empty() ? "" : delim).append(std::to_string(number));
  settings::setText(key, joined);
}

void DeleteMatchSettingMemory() {
  for (const char* key : {FREE_MODE, FREE_MODE_MAP, MATCH_MODE_MAP, MATCH_MODE_MAP_LIST, GUILD_MODE,
                          TESTMODE_MODE_MAP, MODE_MAP_, MODE_MAP_ID_SUM})
    settings::remove(key);
}

void DeleteAllForWithdrawal() {
  std::string language = settings::getText(LOCAL_LANGUAGE);
  // Codes that only older versions know.
  if (language == "de" || language == "fr" || language == "vn") language = "en";
  std::map<std::string, int> kept;
  for (const char* key :
       {LOCAL_PUSH, REQUEST_ADDITIONAL_VERSION, SAVED_ADDITIONAL_VERSION, SAVED_PATCH_VERSION})
    if (settings::has(key)) kept[key] = settings::getInt(key);

  const std::string device = engine::device::id();  // servers recognise the device by it

  settings::removeAll();
  settings::setText(engine::device::idSetting, device);
  for (const auto& [key, value] : kept) settings::setInt(key, value);
  // Korean is not kept: the next start takes the language of the device.
  if (!language.empty() && language != "kr") settings::setText(LOCAL_LANGUAGE, language);
}

}  // namespace StoredSettingKeys
