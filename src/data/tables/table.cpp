#include "data/tables/table.h"

#include "core/bundles.h"
#include "data/records/row_registry.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

namespace data {
namespace {

TableSource& source() {
  static TableSource source;
  return source;
}

std::vector<TableBase*>& tables() {
  static std::vector<TableBase*> tables;
  return tables;
}

}  // namespace

std::optional<std::vector<uint8_t>> tableFile(std::string_view name) {
  if (source()) return source()(name);
  const std::string path = "Data/" + std::string(name);
  auto bytes = util::readDataFile(path);
  if (!bytes) engine::logErrorOnce("LoadByte: " + path + " null");
  return bytes;
}

bool hasTableFile(std::string_view name) {
  return source() ? source()(name).has_value() : util::hasDataFile("Data/" + std::string(name));
}

std::string fileOfWeek(std::string_view table, std::string_view pattern, int64_t weekStart) {
  if (weekStart != 0) {
    std::string date = dayText(weekStart);
    std::erase(date, '-');
    const std::string file = tableName(pattern, date);
    if (hasTableFile(file)) return file;
  }
  return std::string(table);
}

void setTableSource(TableSource other) { source() = std::move(other); }

TableBase::TableBase(std::string_view name) : files_{std::string(name)} { tables().push_back(this); }

TableBase::~TableBase() {
  auto& all = tables();
  all.erase(std::ranges::find(all.rbegin(), all.rend(), this).base() - 1);
}

const std::vector<TableBase*>& TableBase::all() { return tables(); }

void TableBase::readFrom(std::vector<std::string> files) {
  files_ = std::move(files);
  reload();
}

void TableBase::loadNow() const {
  loaded_ = true;  // a table that looks at itself while it is read finds nothing
  const_cast<TableBase*>(this)->read();
}

namespace {
constexpr size_t mostRowsTold = 20;
}

void UselessRows::add(size_t row, std::string_view problem) {
  add("table " + std::string(table_) + ", row " + std::to_string(row + 1) + ": " + std::string(problem));
}

void UselessRows::add(std::string_view text) {
  if (++count_ <= mostRowsTold) engine::logError(text);
}

UselessRows::~UselessRows() {
  if (count_ > mostRowsTold)
    engine::logError("table " + std::string(table_) + ": " + std::to_string(count_) + " rows can't be used");
}

std::string tableName(std::string_view pattern, std::string_view id) {
  std::string name(pattern);
  if (const size_t place = name.find("{0}"); place != name.npos) name.replace(place, 3, id);
  return name;
}

std::vector<uint8_t> filledUp(std::span<const uint8_t> lastRow, std::string_view table) {
  const TableRowType* type = tableRowTypeOf(table);
  if (!type || lastRow.size() >= type->table.rowSize) return {};
  size_t size = 0, numbersEnd = 0;
  type->fields(type->create().get(), [&](const Field& field) {
    size += field.size;
    if (field.kind != Field::Kind::text) numbersEnd = size;
  });
  if (lastRow.size() < numbersEnd) return {};
  std::vector<uint8_t> row(lastRow.begin(), lastRow.end());
  row.resize(type->table.rowSize);
  return row;
}

}  // namespace data
