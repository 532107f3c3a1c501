#include "data/records/row_registry.h"

namespace data {
namespace {

std::map<std::string_view, TableRowType>& types() {
  static std::map<std::string_view, TableRowType> types;
  return types;
}

bool matches(std::string_view pattern, std::string_view name) {
  if (pattern.empty()) return name.empty();
  if (pattern[0] != '{')
    return !name.empty() && pattern[0] == name[0] && matches(pattern.substr(1), name.substr(1));
  const std::string_view rest = pattern.substr(pattern.find('}') + 1);
  for (size_t length = 0; length <= name.size(); ++length)
    if (matches(rest, name.substr(length))) return true;
  return false;
}

size_t lettersOf(std::string_view pattern) {
  constexpr size_t placeholder = 3;  // {0}
  return pattern.size() - placeholder * std::ranges::count(pattern, '{');
}

}  // namespace

const std::map<std::string_view, TableRowType>& tableRowTypes() { return types(); }

// Several patterns may match a file. The one with the most letters of its own is meant.
const TableRowType* tableRowTypeOf(std::string_view file) {
  const TableRowType* closest = nullptr;
  size_t letters = 0;
  for (const auto& [_, type] : types()) {
    for (const std::string_view name : type.table.names) {
      if (name.empty() || !matches(name, file) || (closest && lettersOf(name) <= letters)) continue;
      closest = &type;
      letters = lettersOf(name);
    }
  }
  return closest;
}

void addTableRowType(const TableRowType& type) { types().emplace(type.name, type); }

}  // namespace data
