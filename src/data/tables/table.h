// How the static data store holds its tables: lists, maps, groups, single records and families of files.
//
// A topic declares its tables as members, with their rows only named, and says in its .cpp what they are
// keyed by:
//
//   struct ITEM_DICE;
//   struct DiceTables {
//     data::TableMap<ITEM_DICE> _itemDiceMap;
//     ...
//   };
//   DiceTables::DiceTables() : _itemDiceMap(data::by<&ITEM_DICE::itemInfoID>, data::Repeated::keepsFirst) {}
//
// Each table is read from its file when somebody first looks at it. Rows never move or go away before the
// store does, so plain pointers to them may be kept.
//
// A missing file gives an empty table. A row that cannot be read is logged with the table's name and the
// row's number, and left out; where rows differ in length, or the file ends within one, it ends its table.
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace data {

// The bytes of "Data/<name>.bytes", or nothing when there is no such table. All tables come through here.
std::optional<std::vector<uint8_t>> tableFile(std::string_view name);
bool hasTableFile(std::string_view name);

// The file of a table for the week that began then, or for all others: "rankreward_guild_20240304" when there
// is one, else "rankreward_guild". 0 stands for no week.
std::string fileOfWeek(std::string_view table, std::string_view pattern, int64_t weekStart);

// For tests: reads the tables from another source. None brings the usual one back.
using TableSource = std::function<std::optional<std::vector<uint8_t>>(std::string_view name)>;
void setTableSource(TableSource source);

// What becomes of a second row with the same key.
enum class Repeated {
  isLogged,  // the first row counts; the table is wrong
  keepsFirst,
  keepsLast,
};

// Names the field that a table is keyed by.
template <auto field>
struct By {};
template <auto field>
inline constexpr By<field> by;

class TableBase {
 public:
  explicit TableBase(std::string_view name);
  TableBase(const TableBase&) = delete;
  TableBase& operator=(const TableBase&) = delete;
  virtual ~TableBase();

  const std::string& name() const { return files_.front(); }
  const std::vector<std::string>& files() const { return files_; }

  // Reads the table now, unless somebody has looked at it before.
  void load() const {
    if (!loaded_) [[unlikely]]
      loadNow();
  }
  // The next look reads the file again. Rows already handed out stay valid.
  void reload() { loaded_ = false; }
  // The same with other files, whose rows follow each other.
  void readFrom(std::vector<std::string> files);

  // Every table that there is, in the order of their declaration.
  static const std::vector<TableBase*>& all();

 protected:
  virtual void read() = 0;

  // What the kinds of tables keep, as they define it where they read. Hundreds of tables are cheap to include
  // only as long as each holds nothing but plain pointers.
  struct Holder {
    virtual ~Holder() = default;
  };
  template <class Kept>
  static Kept& held(std::unique_ptr<Holder>& in) {
    if (in == nullptr) in.reset(new Kept);
    return static_cast<Kept&>(*in);
  }
  mutable std::unique_ptr<Holder> kept_;
  std::unique_ptr<Holder> index_;

 private:
  void loadNow() const;

  std::vector<std::string> files_;
  mutable bool loaded_ = false;
};

// Rows in the order of their file.
template <class Row>
class TableList : public TableBase {
 public:
  TableList() : TableBase(Row::table.name()) {}
  explicit TableList(std::string_view name) : TableBase(name) {}

  size_t size() const {
    load();
    return count_;
  }
  bool empty() const { return size() == 0; }
  const Row* begin() const {
    load();
    return first_;
  }
  const Row* end() const {
    load();
    return first_ + count_;
  }
  // None outside the table.
  const Row* at(int64_t i) const { return i >= 0 && i < std::int64_t(size()) ? first_ + i : nullptr; }
  // An empty row outside the table.
  const Row& operator[](int64_t i) const;

  // Changes the rows after each reading, before anybody sees them.
  void afterReading(std::function<void(std::vector<Row>&)> change);

 protected:
  void read() override;

  struct Kept;
  std::vector<Row>& readAll();
  void show(const std::vector<Row>& rows);  // replaces the rows that are seen

  const Row* first_ = nullptr;
  size_t count_ = 0;
};

// Rows by a key of their own, walked in the order of their file.
template <class Row, class Key = int32_t>
class TableMap : public TableList<Row> {
 public:
  template <auto field>
  explicit TableMap(By<field>, Repeated repeated = Repeated::isLogged)
      : keyOf_([](const Row& row) -> Key { return row.*field; }), repeated_(repeated) {}
  template <auto field>
  TableMap(std::string_view name, By<field>, Repeated repeated = Repeated::isLogged)
      : TableList<Row>(name), keyOf_([](const Row& row) -> Key { return row.*field; }), repeated_(repeated) {}
  // For a key of several fields.
  explicit TableMap(Key (*keyOf)(const Row&), Repeated repeated = Repeated::isLogged)
      : keyOf_(keyOf), repeated_(repeated) {}

  // None when no row has the key.
  const Row* find(const Key& key) const;
  bool contains(const Key& key) const { return find(key) != nullptr; }

  // For tables that report a repeated key in words of their own, with the key for {0}, or its halves for {0}
  // and {1}.
  void logRepeats(const char* text) { repeatText_ = text; }

 protected:
  void read() override;

 private:
  struct Entry {
    Key key;
    uint32_t row;
    auto operator<=>(const Entry&) const = default;
  };
  struct Index;

  Key (*keyOf_)(const Row&);
  Repeated repeated_;
  const char* repeatText_ = nullptr;
  const Entry* entries_ = nullptr;  // one entry for each row, sorted by key
};

// Rows that share keys. Groups stand in the order of their first rows, each group's rows in that of the file.
template <class Row, class Key = int32_t>
class TableGroups : public TableList<Row> {
 public:
  template <auto field>
  explicit TableGroups(By<field>) : keyOf_([](const Row& row) -> Key { return row.*field; }) {}
  template <auto field>
  TableGroups(std::string_view name, By<field>)
      : TableList<Row>(name), keyOf_([](const Row& row) -> Key { return row.*field; }) {}
  explicit TableGroups(Key (*keyOf)(const Row&)) : keyOf_(keyOf) {}

  // Empty when no row has the key.
  std::span<const Row> find(const Key& key) const;
  bool contains(const Key& key) const { return !find(key).empty(); }

  struct Group {
    Key key;
    std::span<const Row> rows;
  };
  const std::vector<Group>& groups() const { return grouped().groups; }

 protected:
  void read() override;

 private:
  struct Grouped : TableBase::Holder {
    std::vector<Group> groups;
    std::vector<uint32_t> byKey;  // the groups' places, sorted
  };
  const Grouped& grouped() const {
    static const Grouped none;
    this->load();
    return grouped_ != nullptr ? *grouped_ : none;
  }

  Key (*keyOf_)(const Row&);
  const Grouped* grouped_ = nullptr;
};

// A table of one row: the last one counts. Without a file it holds the row's defaults.
template <class Row>
class TableRecord : public TableList<Row> {
 public:
  using TableList<Row>::TableList;

  const Row& operator*() const { return (*this)[std::int64_t(this->size()) - 1]; }
  const Row* operator->() const { return &**this; }

  // For files of which only the first row counts.
  void keepFirst();
};

// Files of one layout, one for each id: "Dice_Reward_{0}". Each is read when its id is first asked for.
template <class Row, class Id = int32_t>
class TableFamily : public TableBase {
 public:
  TableFamily() : TableBase(Row::table.name()) {}
  explicit TableFamily(std::string_view pattern) : TableBase(pattern) {}

  // Empty when there is no such file; the next look tries again, unless missing files are remembered. Virtual
  // only so that it is compiled in the topic's .cpp, the one place that knows how to read rows.
  virtual std::span<const Row> find(const Id& id) const;
  void rememberMissing() { remembersMissing_ = true; }
  // What to log about a missing file, with its id for {0}. Id 0 stands for no file.
  void logMissing(const char* text) { missingText_ = text; }

  void afterReading(std::function<void(std::vector<Row>&)> change);

 protected:
  void read() override;

 private:
  struct Kept;

  bool remembersMissing_ = false;
  const char* missingText_ = nullptr;
};

// Anything else that is made of tables, on first use.
template <class T>
class TableValue : public TableBase {
 public:
  TableValue(std::string_view name, std::function<T()> make) : TableBase(name), make_(std::move(make)) {}

  const T& operator*() const {
    load();
    return value_.back();
  }
  const T* operator->() const { return &**this; }

 protected:
  void read() override { value_.push_back(make_()); }

 private:
  std::function<T()> make_;
  std::list<T> value_;  // the last one counts, earlier ones may still be held
};

// The first row that passes the test, or none.
const auto* firstWhere(const auto& rows, auto&& test) {
  const auto found = std::ranges::find_if(rows, test);
  return found == rows.end() ? nullptr : &*found;
}

// The last one, or none.
const auto* lastWhere(const auto& rows, auto&& test) {
  decltype(&*rows.begin()) last = nullptr;
  for (const auto& row : rows)
    if (test(row)) last = &row;
  return last;
}

// All rows that pass it.
auto allWhere(const auto& rows, auto&& test) {
  std::vector<decltype(&*rows.begin())> found;
  for (const auto& row : rows)
    if (test(row)) found.push_back(&row);
  return found;
}

template <class Row>
const Row& TableList<Row>::operator[](int64_t i) const {
  static const Row none{};
  const Row* row = at(i);
  return row ? *row : none;
}

template <class Row, class Key>
const Row* TableMap<Row, Key>::find(const Key& key) const {
  this->load();
  const Entry* const end = entries_ + this->count_;
  const Entry* const entry = std::lower_bound(
      entries_, end, key, [](const Entry& one, const Key& wanted) { return one.key < wanted; });
  return entry != end && entry->key == key ? this->first_ + entry->row : nullptr;
}

template <class Row, class Key>
std::span<const Row> TableGroups<Row, Key>::find(const Key& key) const {
  const Grouped& all = grouped();
  const auto keyAt = [&](uint32_t place) -> const Key& { return all.groups[place].key; };
  const auto found = std::ranges::lower_bound(all.byKey, key, {}, keyAt);
  return found == all.byKey.end() || keyAt(*found) != key ? std::span<const Row>() : all.groups[*found].rows;
}

}  // namespace data
