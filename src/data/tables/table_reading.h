// How tables get their rows from files. For the .cpp of each topic, which tells its tables' keys.
#pragma once

#include "data/records/codec.h"
#include "data/tables/table.h"
#include "engine/log.h"

namespace data {

// Appends the rows of one file, up to `most`, and tells whether the file exists. A row that cannot be read is
// logged and left out. Where rows differ in length, or the file ends within one, reading ends there.
template <class Row>
bool readRows(std::string_view file, std::vector<Row>& rows, size_t most = -1);

// A file may end within the last texts of its last row. Returns such a row, filled up with zeros, or nothing
// when more is missing.
std::vector<uint8_t> filledUp(std::span<const uint8_t> lastRow, std::string_view table);

// Tells of the first rows that can't be used, and then how many there were: a small archive can unpack to
// millions of them.
class UselessRows {
 public:
  explicit UselessRows(std::string_view table) : table_(table) {}
  UselessRows(const UselessRows&) = delete;
  ~UselessRows();
  void add(size_t row, std::string_view problem);
  void add(std::string_view text);

 private:
  std::string_view table_;
  size_t count_ = 0;
};

// The pattern with the id in place of {0}.
std::string tableName(std::string_view pattern, std::string_view id);
inline std::string tableName(std::string_view pattern, int64_t id) {
  return tableName(pattern, std::string_view(std::to_string(id)));
}
template <class First, class Second>
std::string tableName(std::string_view pattern, const std::pair<First, Second>& ids) {
  std::string name = tableName(pattern, ids.first);
  if (const size_t place = name.find("{1}"); place != name.npos) name.replace(place, 3, "{0}");
  return tableName(name, ids.second);
}

// Reads the row at `at` and returns the offset after it.
template <class Row>
size_t readRow(Row& row, std::span<const uint8_t> bytes, size_t at, std::string_view file) {
  try {
    return decode(row, bytes, at);
  } catch (const CodecError&) {
    const auto filled = filledUp(bytes.subspan(at), file);
    if (filled.empty()) throw;
    return at + decode(row, filled);
  }
}

template <class Row>
bool readRows(std::string_view file, std::vector<Row>& rows, size_t most) {
  constexpr size_t rowSize = Row::table.rowSize;
  const auto bytes = tableFile(file);
  if (!bytes) return false;
  const size_t before = rows.size();
  if constexpr (rowSize != 0) rows.reserve(before + bytes->size() / rowSize + 1);
  UselessRows useless(file);
  size_t at = 0;
  for (size_t number = 0; at < bytes->size() && rows.size() - before < most; ++number) {
    try {
      at = readRow(rows.emplace_back(), *bytes, at, file);
    } catch (const std::exception& error) {
      rows.pop_back();
      useless.add(number, error.what());
      if (rowSize == 0) break;  // nobody knows where the next row begins
      at += rowSize;
    }
  }
  return true;
}

template <class Row>
struct TableList<Row>::Kept : TableBase::Holder {
  std::vector<Row> rows;
  size_t mostOfAFile = -1;
  std::function<void(std::vector<Row>&)> change;
  std::vector<std::vector<Row>> replaced;  // pointers to their rows may still be in use
};

template <class Row>
void TableList<Row>::afterReading(std::function<void(std::vector<Row>&)> change) {
  held<Kept>(kept_).change = std::move(change);
}

template <class Row>
void TableRecord<Row>::keepFirst() {
  // The file may go on with something else, so nothing more is read.
  this->template held<typename TableList<Row>::Kept>(this->kept_).mostOfAFile = 1;
}

template <class Row>
std::vector<Row>& TableList<Row>::readAll() {
  Kept& kept = held<Kept>(kept_);
  if (!kept.rows.empty()) kept.replaced.push_back(std::exchange(kept.rows, {}));
  for (const std::string& file : files())
    if (files().size() == 1 || hasTableFile(file)) readRows(file, kept.rows, kept.mostOfAFile);
  if (kept.change) kept.change(kept.rows);
  return kept.rows;
}

template <class Row>
void TableList<Row>::show(const std::vector<Row>& rows) {
  first_ = rows.data();
  count_ = rows.size();
}

template <class Row>
void TableList<Row>::read() {
  show(readAll());
}

template <class Key>
std::string keyText(const Key& key) {
  if constexpr (std::is_arithmetic_v<Key>) return std::to_string(key) + " ";
  if constexpr (std::is_convertible_v<Key, std::string_view>) return std::string(key) + " ";
  return "";
}

template <class Row, class Key>
struct TableMap<Row, Key>::Index : TableBase::Holder {
  std::vector<Entry> entries;
};

template <class Row, class Key>
void TableMap<Row, Key>::read() {
  std::vector<Row>& rows = this->readAll();
  std::unique_ptr<TableBase::Holder> made;
  std::vector<Entry>& index = this->template held<Index>(made).entries;
  const auto indexRows = [&] {
    index.clear();
    index.reserve(rows.size());
    for (uint32_t i = 0; i < rows.size(); ++i) index.push_back({keyOf_(rows[i]), i});
    if (!std::ranges::is_sorted(index)) std::ranges::sort(index);
  };
  indexRows();

  // Rows with the same key follow each other in the index, in the order of the file.
  UselessRows useless(this->name());
  std::vector<bool> repeats(rows.size());
  size_t kept = rows.size();
  size_t first = 0;  // the entry that the following ones may repeat
  for (size_t i = 1; i < index.size(); ++i) {
    if (index[i].key != index[first].key) {
      first = i;
      continue;
    }
    const uint32_t row = index[i].row;
    repeats[row] = true;
    --kept;
    if (repeated_ == Repeated::keepsLast) rows[index[first].row] = rows[row];
    if (repeatText_ != nullptr)
      useless.add(tableName(repeatText_, index[i].key));
    else if (repeated_ == Repeated::isLogged)
      useless.add(row, "its key " + keyText(index[i].key) + "is taken by an earlier row");
  }
  if (kept < rows.size()) {
    std::vector<Row> single;
    single.reserve(kept);
    for (size_t i = 0; i < rows.size(); ++i)
      if (!repeats[i]) single.push_back(std::move(rows[i]));
    rows = std::move(single);
    indexRows();
  }
  this->show(rows);
  entries_ = index.data();
  this->index_ = std::move(made);
}

template <class Row, class Key>
void TableGroups<Row, Key>::read() {
  std::vector<Row>& rows = this->readAll();
  using Entry = std::pair<Key, uint32_t>;  // each row's key and place
  std::vector<Entry> entries;
  entries.reserve(rows.size());
  for (uint32_t i = 0; i < rows.size(); ++i) entries.emplace_back(keyOf_(rows[i]), i);
  const bool areTogether = std::ranges::is_sorted(entries);  // as in most files
  if (!areTogether) std::ranges::sort(entries);

  std::vector<std::span<const Entry>> members;
  for (auto at = entries.cbegin(); at != entries.cend();) {
    const auto end =
        std::find_if(at, entries.cend(), [&](const Entry& one) { return one.first != at->first; });
    members.emplace_back(at, end);
    at = end;
  }
  if (!areTogether) {
    std::ranges::sort(members, {}, [](const auto& group) { return group.front().second; });
    std::vector<Row> grouped;
    grouped.reserve(rows.size());
    for (const auto& group : members)
      for (const Entry& one : group) grouped.push_back(std::move(rows[one.second]));
    rows = std::move(grouped);
  }

  std::unique_ptr<TableBase::Holder> made;
  Grouped& all = this->template held<Grouped>(made);
  all.groups.reserve(members.size());
  all.byKey.reserve(members.size());
  const Row* first = rows.data();
  for (const auto& group : members) {
    all.byKey.push_back(static_cast<uint32_t>(all.groups.size()));
    all.groups.push_back({keyOf_(*first), {first, group.size()}});
    first += group.size();
  }
  if (!areTogether) std::ranges::sort(all.byKey, {}, [&](uint32_t place) { return all.groups[place].key; });
  this->show(rows);
  grouped_ = &all;
  this->index_ = std::move(made);
}

template <class Row, class Id>
struct TableFamily<Row, Id>::Kept : TableBase::Holder {
  using Files = std::map<Id, std::vector<Row>>;
  std::function<void(std::vector<Row>&)> change;
  Files files;
  std::vector<Files> replaced;  // pointers to their rows may still be in use
};

template <class Row, class Id>
void TableFamily<Row, Id>::afterReading(std::function<void(std::vector<Row>&)> change) {
  held<Kept>(kept_).change = std::move(change);
}

template <class Row, class Id>
std::span<const Row> TableFamily<Row, Id>::find(const Id& id) const {
  load();
  Kept& kept = held<Kept>(kept_);
  auto found = kept.files.find(id);
  if (found == kept.files.end()) {
    std::vector<Row> rows;
    if (!readRows(tableName(name(), id), rows)) {
      if (missingText_ != nullptr && id != Id{}) engine::logError(tableName(missingText_, id));
      if (!remembersMissing_) return {};
    }
    if (kept.change) kept.change(rows);
    found = kept.files.emplace(id, std::move(rows)).first;
  }
  return found->second;
}

template <class Row, class Id>
void TableFamily<Row, Id>::read() {
  Kept& kept = held<Kept>(kept_);
  if (!kept.files.empty()) kept.replaced.push_back(std::exchange(kept.files, {}));
}

}  // namespace data
