/*
 * Keeps a list of numbers in one stored text, joined and split at a delimiter. Reading and writing
 * must be given the same `delim`, since the text doesn't record it.
 */
#include "core/stored_setting_keys.h"

#include "engine/text_parts.h"

std::vector<int32_t> StoredSettingKeys::GetListInt(const Saved<std::string>& stored, std::string_view delim) {
  std::vector<int32_t> numbers;
  // Held by name because the parts are views into it.
  const std::string all = stored;
  for (const std::string_view part : engine::filledParts(all, delim))
    if (const auto number = engine::toNumber<int32_t>(part)) numbers.push_back(*number);
  return numbers;
}

void StoredSettingKeys::SetListInt(const Saved<std::string>& stored, std::span<const int32_t> lst,
                                   std::string_view delim) {
  std::string joined;
  for (const int32_t number : lst) joined.append(joined.empty() ? "" : delim).append(std::to_string(number));
  stored.set(joined);
}
