// How tables get their rows from files. For the .cpp of each topic, which tells its tables' keys.
#pragma once

#include "data/records/codec.h"
#include "data/tables/table.h"

namespace data {

// Appends the rows of one file, and tells whether there is one. A row that cannot be read ends them and is
// logged.
template <class Row>
bool readRows(std::string_view file, std::vector<Row>& rows);

// A file may end within the texts that close its last row: such a row, filled up with zeros, or nothing.
std::vector<uint8_t> filledUp(std::span<const uint8_t> lastRow, std::string_view table);

void logRow(std::string_view table, size_t row, std::string_view problem);

template <class Row>
bool readRows(std::string_view file, std::vector<Row>& rows) {
  const auto bytes = tableFile(file);
  if (!bytes) return false;
  const size_t before = rows.size();
  if constexpr (Row::table.rowSize != 0) rows.reserve(before + bytes->size() / Row::table.rowSize + 1);
  size_t at = 0;
  try {
    while (at < bytes->size()) {
      rows.emplace_back();
      try {
        at = decode(rows.back(), *bytes, at);
      } catch (const CodecError&) {
        const auto filled = filledUp(std::span(*bytes).subspan(at), file);
        if (filled.empty()) throw;
        at += decode(rows.back(), filled);
      }
    }
  } catch (const std::exception& error) {
    rows.pop_back();
    logRow(file, rows.size() - before, error.what());
  }
  return true;
}

template <class Row>
void TableList<Row>::read() {
  if (!rows_.empty()) replaced_.push_back(std::exchange(rows_, {}));
  for (const std::string& file : files()) readRows(file, rows_);
  if (change_) change_(rows_);
}

template <class Key>
std::string keyText(const Key& key) {
  if constexpr (std::is_arithmetic_v<Key>) return std::to_string(key) + " ";
  if constexpr (std::is_convertible_v<Key, std::string_view>) return std::string(key) + " ";
  return "";
}

template <class Row, class Key>
void TableMap<Row, Key>::read() {
  TableList<Row>::read();
  auto& rows = this->rows_;
  const auto index = [&] {
    index_.clear();
    index_.reserve(rows.size());
    for (uint32_t i = 0; i < rows.size(); ++i) index_.push_back({keyOf_(rows[i]), i});
    if (!std::ranges::is_sorted(index_)) std::ranges::sort(index_);
  };
  index();

  std::vector<bool> repeats(rows.size());
  size_t kept = rows.size();
  for (size_t i = 1, first = 0; i < index_.size(); ++i) {
    if (index_[i].key != index_[first].key) {
      first = i;
      continue;
    }
    const uint32_t row = index_[i].row;
    repeats[row] = true;
    --kept;
    if (repeated_ == Repeated::keepsLast) rows[index_[first].row] = rows[row];
    if (repeated_ == Repeated::isLogged)
      logRow(this->name(), row, "its key " + keyText(index_[i].key) + "is taken by an earlier row");
  }
  if (kept == rows.size()) return;

  std::vector<Row> single;
  single.reserve(kept);
  for (size_t i = 0; i < rows.size(); ++i)
    if (!repeats[i]) single.push_back(std::move(rows[i]));
  rows = std::move(single);
  index();
}

template <class Row, class Key>
void TableGroups<Row, Key>::read() {
  TableList<Row>::read();
  auto& rows = this->rows_;
  std::map<Key, size_t> places;
  std::vector<std::vector<uint32_t>> members;
  for (uint32_t i = 0; i < rows.size(); ++i) {
    const auto [place, isNew] = places.emplace(keyOf_(rows[i]), members.size());
    if (isNew) members.emplace_back();
    members[place->second].push_back(i);
  }

  groups_.clear();
  index_.clear();
  std::vector<Row> grouped;
  grouped.reserve(rows.size());
  for (const auto& group : members) {
    const Row* first = grouped.data() + grouped.size();
    for (uint32_t row : group) grouped.push_back(std::move(rows[row]));
    index_.emplace(keyOf_(*first), groups_.size());
    groups_.push_back({keyOf_(*first), {first, group.size()}});
  }
  rows = std::move(grouped);
}

std::string tableName(std::string_view pattern, std::string_view id);
inline std::string tableName(std::string_view pattern, int64_t id) {
  return tableName(pattern, std::string_view(std::to_string(id)));
}

template <class Row, class Id>
std::span<const Row> TableFamily<Row, Id>::find(const Id& id) const {
  load();
  auto found = files_.find(id);
  if (found == files_.end()) {
    std::vector<Row> rows;
    if (!readRows(tableName(name(), id), rows)) return {};
    if (change_) change_(rows);
    found = files_.emplace(id, std::move(rows)).first;
  }
  return found->second;
}

template <class Row, class Id>
void TableFamily<Row, Id>::read() {
  if (!files_.empty()) replaced_.push_back(std::move(files_));
  files_.clear();
}

}  // namespace data
