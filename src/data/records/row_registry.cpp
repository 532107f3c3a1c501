#include "data/records/row_registry.h"

namespace data {
namespace {

std::map<std::string_view, TableRowType>& types() {
  static std::map<std::string_view, TableRowType> types;
  return types;
}

}  // namespace

const std::map<std::string_view, TableRowType>& tableRowTypes() { return types(); }

void addTableRowType(const TableRowType& type) { types().emplace(type.name, type); }

std::string_view takeName(std::string_view& names) {
  const std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(std::min(names.find_first_not_of(", ", name.size()), names.size()));
  return name;
}

}  // namespace data
