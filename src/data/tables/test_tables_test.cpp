#include "data/tables/test_tables.h"

#include "data/records/row_registry.h"

TestTables::TestTables() {
  DataManager::Clear();
  data::setTableSource([this](std::string_view name) -> std::optional<std::vector<uint8_t>> {
    ++reads[std::string(name)];
    const auto file = files.find(name);
    if (file == files.end()) return {};
    return file->second;
  });
}

TestTables::~TestTables() {
  DataManager::Clear();
  data::setTableSource({});
}

namespace {

std::vector<std::string> cells(std::string_view line) {
  std::vector<std::string> cells;
  for (size_t begin = 0; begin <= line.size();) {
    const size_t end = std::min(line.find('|', begin), line.size());
    cells.push_back(data::trimmed(line.substr(begin, end - begin)));
    begin = end + 1;
  }
  return cells;
}

}  // namespace

void TestTables::put(std::string_view file, std::string_view fields,
                     std::initializer_list<std::string_view> rows) {
  const data::TableRowType* type = data::tableRowTypeOf(file);
  if (!type) throw std::invalid_argument("there is no table " + std::string(file));
  const auto names = cells(fields);
  auto& bytes = files[std::string(file)];
  for (const std::string_view line : rows) {
    const auto values = cells(line);
    if (values.size() != names.size()) throw std::invalid_argument("cells are missing: " + std::string(line));
    size_t set = 0;
    const auto row = type->create();
    type->fields(row.get(), [&](const data::Field& field) {
      const auto name = std::ranges::find(names, field.name);
      if (name == names.end()) return;
      field.set(values[name - names.begin()]);
      ++set;
    });
    if (set != names.size()) throw std::invalid_argument("unknown field in: " + std::string(fields));
    const auto written = type->write(row.get());
    bytes.insert(bytes.end(), written.begin(), written.end());
  }
}
