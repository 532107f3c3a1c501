#include "core/notification_extension.h"

#include <algorithm>

#include "engine/settings.h"

namespace NotificationExtension {
namespace {

// Changes the count of a parent. Its own parents are changed only when its mark appears or vanishes.
void SetCount(std::optional<std::string> key, int delta) {
  for (; key; key = GetParentKey(*key)) {
    const int before = GetCount(*key), count = std::max(before + delta, 0);
    if (count == before) return;
    const bool existed = Exist(*key);
    if (count > 0)
      engine::settings::setInt(*key, count);
    else
      engine::settings::remove(*key);
    if (count > 0 && existed) return;
    delta = count > 0 ? 1 : -1;
  }
}

}  // namespace

void Set(std::string_view key) {
  if (key.empty() || Exist(key)) return;
  engine::settings::setInt(key, 1);
  SetCount(GetParentKey(key), 1);
}

void Reset(std::string_view key) {
  if (key.empty() || !Exist(key)) return;
  engine::settings::remove(key);
  SetCount(GetParentKey(key), -1);
}

bool Exist(std::string_view key) { return engine::settings::has(key); }
int GetCount(std::string_view key) { return engine::settings::getInt(key); }

std::optional<std::string> GetParentKey(std::string_view key) {
  const size_t slash = key.rfind('/');
  const auto inWord = [](unsigned char c) { return std::isalnum(c) || c == '_' || c >= 0x80; };
  if (slash == key.npos || !std::ranges::all_of(key.substr(slash + 1), inWord)) return {};
  return std::string(key.substr(0, slash));
}

}  // namespace NotificationExtension
