// "New" marks that outlast a restart. Keys are paths: "A/B/x" marks a thing, and "A/B" and "A" count how many
// of their children are marked.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace NotificationExtension {

void Set(std::string_view key);
void Reset(std::string_view key);
bool Exist(std::string_view key);
int GetCount(std::string_view key);
std::optional<std::string> GetParentKey(std::string_view key);

}  // namespace NotificationExtension
