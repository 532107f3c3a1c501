// How tables get their rows from files. For the .cpp of each topic, which tells its tables' keys.
#pragma once

#include "data/records/codec.h"
#include "data/tables/table.h"

namespace data {

// The rows of one file. `problem` is told of a row that could not be read, which ends them.
using RowProblem = std::function<void(size_t row, std::string_view problem)>;
template <class Row>
std::vector<Row> readRows(std::string_view file, const RowProblem& problem);

// A file may end within the texts that close its last row: such a row, filled up with zeros, or nothing.
std::vector<uint8_t> filledUp(std::span<const uint8_t> lastRow, std::string_view table);

template <class Row>
std::vector<Row> readRows(std::string_view file, const RowProblem& problem) {
  std::vector<Row> rows;
  auto bytes = tableFile(file);
  if (!bytes) return rows;
  if constexpr (Row::table.rowSize != 0) rows.reserve(bytes->size() / Row::table.rowSize + 1);
  size_t at = 0;
  try {
    while (at < bytes->size()) {
      rows.emplace_back();
      try {
        at = decode(rows.back(), *bytes, at);
      } catch (const CodecError&) {
        const auto filled = filledUp(std::span(*bytes).subspan(at), Row::table.name());
        if (filled.empty()) throw;
        at += decode(rows.back(), filled);
      }
    }
  } catch (const std::exception& error) {
    rows.pop_back();
    problem(rows.size(), error.what());
  }
  return rows;
}

template <class Row>
void TableList<Row>::read() {
  if (!rows_.empty()) replaced_.push_back(std::move(rows_));
  rows_ = readRows<Row>(this->name(),
                        [this](size_t row, std::string_view problem) { this->logRow(row, problem); });
  if (change_) change_(rows_);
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
    if (repeated_ == Repeated::isLogged) this->logRow(row, "its key is taken by an earlier row");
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
    const std::string file = tableName(name(), id);
    auto rows = readRows<Row>(
        file, [&](size_t row, std::string_view problem) { TableBase::logRow(file, row, problem); });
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
