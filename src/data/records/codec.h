// Records of a fixed layout: how they are read from bytes, written to bytes and measured.
//
// A record names its layout once:
//
//   struct P_GC_GIVE_TURN : net::MatchMessage<Packet_GC::GC_GIVE_TURN> {
//     int64_t toId = -1;
//     Name name;
//     std::array<int32_t, 4> enabled{};
//     void fields(auto&& f) { FIELDS(toId, name, enabled); }
//   };
//
// Decoding, encoding, the size, the content compiler and the inspectors all walk `fields`.
#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <ranges>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/plain_text.h"

// Passes the fields on together with their names. `f` is the parameter of `fields`. Fields that lie side by
// side are copied in one go, so no two local variables may stand in the same FIELDS.
#define FIELDS(...) f.names(#__VA_ARGS__)(__VA_ARGS__)

namespace data {

static_assert(std::endian::native == std::endian::little, "records are copied as they lie in memory");

void fillText(std::span<char> field, std::string_view text);

// A text field of N bytes: UTF-8, ended by the first zero byte, if any.
template <int N>
struct Text {
  std::array<char, N> bytes{};

  Text() = default;
  // A longer text is refused with std::length_error, so that no message leaves with half of it. What a player
  // typed is tried with `fits` first; what may lose its end goes through `cut`.
  Text(std::string_view text) { fillText(bytes, text); }
  static bool fits(std::string_view text) { return text.size() <= N; }
  static Text cut(std::string_view text) { return firstBytes(text, N); }
  Text(const char* text) : Text(std::string_view(text)) {}
  Text(const std::string& text) : Text(std::string_view(text)) {}

  // The bytes before the first zero, as they came.
  std::string_view view() const { return {bytes.data(), strnlen(bytes.data(), N)}; }
  operator std::string_view() const { return view(); }
  std::string str() const { return repairedUtf8(view()); }
  bool empty() const { return bytes[0] == 0; }
  friend bool operator==(const Text& a, const Text& b) { return a.view() == b.view(); }
  friend bool operator==(const Text& a, std::string_view b) { return a.view() == b; }
  friend bool operator==(const Text& a, const char* b) { return a.view() == b; }
};

// What a player, a guild or a pet is called. From a server it arrives as plain text (names.h).
struct Name : Text<61> {
  using Text::Text;
  static Name cut(std::string_view text) { return firstBytes(text, sizeof(Name)); }
};

// A short or malformed input. `at` is the offset of the field that could not be read.
struct CodecError : std::runtime_error {
  CodecError(const std::string& what, size_t at) : std::runtime_error(what), at(at) {}
  size_t at;
};

template <class T>
concept Plain = std::is_arithmetic_v<T> || std::is_enum_v<T>;

// The number of bytes that a field takes, if its type alone tells: for plain values, texts and arrays of
// them. 0 for other types.
template <class T>
inline constexpr size_t flatSize = 0;
template <Plain T>
inline constexpr size_t flatSize<T> = sizeof(T);
template <int N>
inline constexpr size_t flatSize<Text<N>> = N;
template <>
inline constexpr size_t flatSize<Name> = sizeof(Name);
template <class T, size_t N>
inline constexpr size_t flatSize<std::array<T, N>> = N * flatSize<T>;

template <class T>
concept Flat = flatSize<T> != 0;

// Flags are read one by one: every byte but 0 means true, but only 1 may stand in a bool.
template <class T>
inline constexpr bool hasFlags = std::is_same_v<T, bool>;
template <class T, size_t N>
inline constexpr bool hasFlags<std::array<T, N>> = hasFlags<T>;

// What every visitor of `fields` shares: it takes any number of fields and hands each to `Visitor::one`,
// taking arrays, texts and nested records apart.
template <class Visitor>
class FieldWalk {
 public:
  // Names of the next call's fields, as written in the source ("toId, name"). Most visitors ignore them.
  Visitor& names(const char*) { return self(); }

  void operator()(auto&... fields) { (each(fields), ...); }

  // A list whose length an earlier field told. Zero and less are an empty list.
  template <class T>
  void counted(std::vector<T>& items, int64_t count) {
    self().resize(items, count < 0 ? 0 : count);
    for (auto& item : items) each(item);
  }

  // As above, for a count that must not be negative.
  template <class T>
  void sized(std::vector<T>& items, int64_t count) {
    self().checkCount(count);
    self().counted(items, count);
  }

  // A list without a count, which ends with the bytes.
  template <class T>
  void rest(std::vector<T>& items) {
    self().counted(items, std::ssize(items));
  }

  // A list with its own int32 count in front, which no field keeps.
  template <class T>
  void list(std::vector<T>& items) {
    int32_t count = static_cast<int32_t>(items.size());
    each(count);
    self().counted(items, count);
  }

  // Whether this visitor fills the fields, and where it stands, for records that compute something from them.
  static constexpr bool reading = false;
  size_t at() const { return 0; }

  void name(Name& name) { group<sizeof(Name)>(name); }

 protected:
  void checkCount(int64_t) {}
  template <class T>
  void each(T& field) {
    if constexpr (Plain<T>)
      self().one(field);
    else
      group(field);
  }

 private:
  Visitor& self() { return static_cast<Visitor&>(*this); }

  template <int N>
  void group(Text<N>& text) {
    self().raw(text.bytes.data(), N);
  }
  void group(Name& name) { self().name(name); }
  template <size_t N>
  void group(std::array<uint8_t, N>& bytes) {
    self().raw(reinterpret_cast<char*>(bytes.data()), N);
  }
  template <class T, size_t N>
  void group(std::array<T, N>& items) {
    for (auto& item : items) each(item);
  }
  template <class T>
  void group(T& record) {
    record.fields(self());
  }
};

// The least number of bytes that a T takes: with all counted lists empty.
template <class T>
size_t wireSize();

// The sizes of a call's fields, and at the first of each run of flat ones how long the run is.
template <class... T>
struct Runs {
  static constexpr std::array<size_t, sizeof...(T)> sizes{flatSize<T>...};
  static constexpr std::array<size_t, sizeof...(T)> lengths = [] {
    auto sums = sizes;
    for (size_t i = sizes.size(); i-- > 1;) {
      if (sizes[i - 1] == 0) continue;
      sums[i - 1] += sums[i];
      sums[i] = 0;
    }
    return sums;
  }();
};

// What Reader and Writer share: a run of flat fields is copied at once, after one check for room. This is
// written out for every record, so whatever is not a plain copy stands in codec.cpp. `Byte` is const where
// the message is only read.
template <class Visitor, class Byte>
class Copier : public FieldWalk<Visitor> {
 public:
  template <class... T>
  [[gnu::always_inline]] void operator()(T&... fields) {
    using Run = Runs<T...>;
    Copy copy(at_);
    size_t i = 0;
    ((part(fields, copy, Run::lengths[i], &Run::sizes[i]), ++i), ...);
    at_ = copy.finish();
  }
  template <Plain T>
  void one(T& field) {
    (*this)(field);
  }

 protected:
  size_t left() const { return end_ - at_; }

  Byte* at_ = nullptr;
  Byte* end_ = nullptr;

 private:
  // Gathers fields that lie side by side in the message and in the record, to copy them at once. All of this
  // is known at compile time, so only the copies remain.
  class Copy {
   public:
    explicit Copy(Byte* message) : message_(message) {}
    void add(void* field, size_t size) {
      if (field != record_ + size_) {
        message_ = finish();
        record_ = static_cast<uint8_t*>(field);
        size_ = 0;
      }
      size_ += size;
    }
    Byte* finish() const {
      if (size_ == 0) return message_;
      if constexpr (std::is_const_v<Byte>)
        std::memcpy(record_, message_, size_);
      else
        std::memcpy(message_, record_, size_);
      return message_ + size_;
    }

   private:
    Byte* message_;
    uint8_t* record_ = nullptr;
    size_t size_ = 0;
  };

  template <class T>
  [[gnu::always_inline]] void part(T& field, Copy& copy, size_t run, const size_t* sizes) {
    if constexpr (Flat<T>) {
      if (run != 0) {  // a run begins here, and nothing is gathered yet
        if (left() < run) [[unlikely]]
          static_cast<Visitor&>(*this).noRoom(run, sizes);
        copy = Copy(at_);
      }
      if constexpr (Visitor::reading && hasFlags<T>) {
        Byte* const from = copy.finish();
        Visitor::load(field, from);
        copy = Copy(from + flatSize<T>);
      } else {
        copy.add(&field, flatSize<T>);
      }
    } else {
      at_ = copy.finish();
      this->each(field);
      copy = Copy(at_);
    }
  }
};

class Reader : public Copier<Reader, const uint8_t> {
 public:
  explicit Reader(std::span<const uint8_t> bytes, size_t at = 0);
  size_t at() const { return at_ - begin_; }
  using Copier::left;

  void raw(char* to, size_t size);

  // Text of a length that an earlier field told, which must not be negative.
  void text(std::string& text, int32_t size);
  template <class T>
  void rest(std::vector<T>& items) {
    counted(items, left() / wireSize<T>());
  }
  void checkCount(int64_t count) const;

  // A count is believed only as far as the bytes that are left could fill it. What follows the entries that a list
  // may have is read over: each entry costs the game far more than its bytes.
  template <class T>
  void counted(std::vector<T>& items, int64_t count) {
    constexpr int64_t most = 10'000;
    Copier::counted(items, std::min(count, most));
    if (count <= most) return;
    believe(count - most, wireSize<T>());
    tellLeftOut(count - most);
    for (T entry; count > most; --count) this->each(entry);
  }
  template <class T>
  void resize(std::vector<T>& items, int64_t count) {
    believe(count, wireSize<T>());
    items.assign(count, T());
  }

  static constexpr bool reading = true;

 private:
  friend Copier;
  [[noreturn]] void noRoom(size_t run, const size_t* sizes);
  void believe(uint64_t count, size_t least) const;
  static void tellLeftOut(int64_t entries);

  static void load(bool& field, const uint8_t* from) { field = *from != 0; }
  template <size_t N>
  static void load(std::array<bool, N>& fields, const uint8_t* from) {
    for (bool& field : fields) field = *from++ != 0;
  }
  template <class T, size_t N, size_t Rows>
  static void load(std::array<std::array<T, N>, Rows>& rows, const uint8_t* from) {
    for (auto& row : rows) {
      load(row, from);
      from += flatSize<std::array<T, N>>;
    }
  }

  const uint8_t* begin_;
};

class Writer : public Copier<Writer, uint8_t> {
 public:
  Writer();
  std::vector<uint8_t> bytes() &&;  // all that was written

  void raw(const char* from, size_t size);
  void text(std::string& text, int32_t) { raw(text.data(), text.size()); }

  // Writes as many items as `count` says, which the reader will expect: empty ones where the list is shorter.
  template <class T>
  void counted(std::vector<T>& items, int64_t count) {
    T none{};
    for (int64_t i = 0; i < count; ++i) each(i < std::ssize(items) ? items[i] : none);
  }

 private:
  friend Copier;
  void noRoom(size_t size, const size_t* = nullptr);

  std::vector<uint8_t> bytes_;  // with room behind what was written
};

class Sizer : public FieldWalk<Sizer> {
 public:
  size_t size = 0;
  bool fixed = true;  // false once a counted list was met

  template <Plain T>
  void one(T&) {
    size += sizeof(T);
  }
  void raw(const char*, size_t bytes) { size += bytes; }
  void text(std::string&, int32_t) { fixed = false; }
  template <class T>
  void resize(std::vector<T>& items, int64_t) {
    items.clear();
    fixed = false;
  }
};

template <class T>
size_t wireSize() {
  if constexpr (Flat<T>) {
    return flatSize<T>;
  } else {
    static const size_t size = [] {
      Sizer sizer;
      T record;
      sizer(record);
      return sizer.size;
    }();
    return size;
  }
}

// Reads a record at `offset` and returns the offset after it. Throws CodecError when the bytes end before.
template <class T>
size_t decode(T& record, std::span<const uint8_t> bytes, size_t offset = 0) {
  Reader reader(bytes, offset);
  reader(record);
  return reader.at();
}

template <class T>
std::vector<uint8_t> encode(const T& record) {
  Writer writer;
  writer(const_cast<T&>(record));  // a writer changes nothing
  return std::move(writer).bytes();
}

// All that records and lists of them hold, to see whether it is still the same.
template <class... T>
std::vector<uint8_t> contentOf(const T&... told) {
  Writer writer;
  const auto write = [&]<class Record>(const Record& record) { writer(const_cast<Record&>(record)); };
  const auto writeAll = [&]<class Item>(const Item& item) {
    if constexpr (std::ranges::range<Item> && !Flat<Item>) {
      write(static_cast<int64_t>(std::ranges::distance(item)));
      for (const auto& one : item) write(one);
    } else {
      write(item);
    }
  };
  (writeAll(told), ...);
  return std::move(writer).bytes();
}

}  // namespace data
