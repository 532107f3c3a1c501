// Lists of numbers that are stored as one text.
#pragma once

#include <span>
#include <vector>

#include "core/saved.h"

namespace StoredSettingKeys {

std::vector<int32_t> GetListInt(const Saved<std::string>& stored, std::string_view delim);  // without what is none
void SetListInt(const Saved<std::string>& stored, std::span<const int32_t> lst, std::string_view delim);

}  // namespace StoredSettingKeys
