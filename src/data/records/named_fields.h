// Walks a record's fields by name ("levelInfo[3].exp"), for code that works with records of any type: the
// content compiler, inspectors, logs.
#pragma once

#include "data/records/converted.h"

namespace data {

// One number or text in its record, as it lies in the file.
struct Field {
  enum class Kind { boolean, integer, real, text };
  std::string_view name;
  Kind kind;
  void* at;
  size_t size;  // in the file

  std::string text() const;
  // Throws std::invalid_argument for what is no such number, or too long or large for its place.
  void set(std::string_view text) const;
};

class NamedFields {
 public:
  using Each = std::function<void(const Field&)>;
  explicit NamedFields(const Each& each) : each_(each) {}

  NamedFields& names(const char* names) {
    names_ = names;
    return *this;
  }
  void operator()(auto&... fields) {
    const char* names = std::exchange(names_, nullptr);
    (named(fields, names), ...);
  }
  template <class T>
  void counted(std::vector<T>& items, int64_t count) {
    const char* names = std::exchange(names_, nullptr);
    items.resize(std::clamp<int64_t>(count, 0, longestList));
    named(items, names);
  }
  template <class T>
  void list(std::vector<T>& items) {
    const char* names = std::exchange(names_, nullptr);
    if (lengthOf && names) items.resize(lengthOf(name_.empty() ? names : name_ + '.' + names));
    named(items, names);
  }
  template <class T>
  void sized(std::vector<T>& items, int64_t count) {
    counted(items, count);
  }
  template <class T>
  void rest(std::vector<T>& items) {
    list(items);
  }
  void text(std::string& text, int32_t size);
  size_t at() const { return 0; }

  // Tells the length of a list when a record is being filled and no field tells it.
  std::function<size_t(std::string_view name)> lengthOf;

  static constexpr bool reading = true;  // `each` may have changed the field
  static constexpr int64_t longestList = 10000;

 private:
  template <class T>
  void named(T& field, const char*& names) {
    const size_t before = name_.size();
    enter(names);
    visit(field);
    name_.resize(before);
  }
  template <class T>
  void visit(T& field) {
    using enum Field::Kind;
    if constexpr (std::is_same_v<T, bool>)
      each_({name_, boolean, &field, 1});
    else if constexpr (std::is_floating_point_v<T>)
      each_({name_, real, &field, sizeof field});
    else if constexpr (Plain<T>)
      each_({name_, integer, &field, sizeof field});
    else
      group(field);
  }
  template <int N>
  void group(Text<N>& text) {
    each_({name_, Field::Kind::text, text.bytes.data(), N});
  }
  void group(Name& name) { group<sizeof(Name)>(name); }
  template <class T, size_t N>
  void group(std::array<T, N>& items) {
    elements(items);
  }
  template <class T>
  void group(std::vector<T>& items) {
    elements(items);
  }
  template <class T>
  void group(T& record) {
    record.fields(*this);
  }

  void elements(auto& items) {
    for (size_t i = 0; i < items.size(); ++i) {
      const size_t before = name_.size();
      name_ += "[" + std::to_string(i) + "]";
      visit(items[i]);
      name_.resize(before);
    }
  }
  // Appends the next of `names`. An index that is no number ("ratio[i]") counts how often it was met.
  void enter(const char*& names);

  const Each& each_;
  const char* names_ = nullptr;
  std::string name_;
  std::map<std::string, int> met_;
};

}  // namespace data
