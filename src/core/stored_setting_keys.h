// Lists of numbers that are stored as one text.
#pragma once

#include <span>
#include <vector>

#include "core/saved.h"

namespace StoredSettingKeys {

// What is no number is left out.
std::vector<int32_t> GetListInt(const Saved<std::string>& stored, std::string_view delim);
void SetListInt(const Saved<std::string>& stored, std::span<const int32_t> lst, std::string_view delim);

}  // namespace StoredSettingKeys
