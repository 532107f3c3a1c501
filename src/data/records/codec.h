// Records of a fixed layout: how they are read from bytes, written to bytes and measured.
//
// A record names its layout once:
//
//   struct P_GC_GIVE_TURN : PACKET_GAME_BASE {
//     static constexpr int id = 20525;
//     int64_t toId = -1;
//     Text<61> name;
//     std::array<int32_t, 4> enabled{};
//     void fields(auto&& f) { PACKET_GAME_BASE::fields(f); FIELDS(toId, name, enabled); }
//   };
//
// Decoding, encoding, the size, the sample tables and the packet log all walk `fields`.
#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <functional>
#include <limits>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Passes the fields on together with their names. `f` is the parameter of `fields`.
#define FIELDS(...) f.names(#__VA_ARGS__)(__VA_ARGS__)

namespace data {

static_assert(std::endian::native == std::endian::little, "records are copied as they lie in memory");

// UTF-8 with each malformed sequence replaced by U+FFFD.
std::string repairedUtf8(std::string_view bytes);

// A text field of N bytes: UTF-8, ended by the first zero byte, if any.
template <int N>
struct Text {
  std::array<char, N> bytes{};

  Text() = default;
  // A longer text is cut after N bytes.
  Text(std::string_view text) { std::memcpy(bytes.data(), text.data(), std::min<size_t>(text.size(), N)); }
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

// A short or malformed input. `at` is the offset of the field that could not be read.
struct CodecError : std::runtime_error {
  CodecError(const std::string& what, size_t at) : std::runtime_error(what), at(at) {}
  size_t at;
};

template <class T>
concept Plain = std::is_arithmetic_v<T> || std::is_enum_v<T>;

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

 protected:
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
  void group(Text<N>& text) { self().raw(text.bytes.data(), N); }
  template <size_t N>
  void group(std::array<uint8_t, N>& bytes) { self().raw(reinterpret_cast<char*>(bytes.data()), N); }
  template <class T, size_t N>
  void group(std::array<T, N>& items) {
    for (auto& item : items) each(item);
  }
  template <class T>
  void group(T& record) { record.fields(self()); }
};

// The least number of bytes that a T takes: with all counted lists empty.
template <class T>
size_t wireSize();

class Reader : public FieldWalk<Reader> {
 public:
  explicit Reader(std::span<const uint8_t> bytes, size_t at = 0) : bytes_(bytes), at_(at) {}
  size_t at() const { return at_; }
  size_t left() const { return bytes_.size() - at_; }

  template <Plain T>
  void one(T& field) {
    if constexpr (std::is_same_v<T, bool>) {
      field = *take(1) != 0;
    } else {
      std::memcpy(&field, take(sizeof field), sizeof field);
    }
  }
  void raw(char* to, size_t size) { std::memcpy(to, take(size), size); }

  // A count is believed only as far as the bytes that are left could fill it.
  template <class T>
  void resize(std::vector<T>& items, int64_t count) {
    const size_t least = std::max<size_t>(wireSize<T>(), 1);
    if (static_cast<uint64_t>(count) > left() / least) tooShort(count * least);
    items.assign(count, T());
  }

  static constexpr bool reading = true;

 private:
  const uint8_t* take(size_t size) {
    if (left() < size) tooShort(size);
    const uint8_t* from = bytes_.data() + at_;
    at_ += size;
    return from;
  }
  [[noreturn]] void tooShort(size_t wanted) const;

  std::span<const uint8_t> bytes_;
  size_t at_;
};

class Writer : public FieldWalk<Writer> {
 public:
  explicit Writer(std::vector<uint8_t>& to) : to_(to) {}

  template <Plain T>
  void one(T& field) {
    if constexpr (std::is_same_v<T, bool>)
      to_.push_back(field ? 1 : 0);
    else
      raw(reinterpret_cast<const char*>(&field), sizeof field);
  }
  void raw(const char* from, size_t size) { to_.insert(to_.end(), from, from + size); }
  template <class T>
  void resize(std::vector<T>& items, int64_t count) {
    items.resize(count);
  }

  static constexpr bool reading = false;

 private:
  std::vector<uint8_t>& to_;
};

class Sizer : public FieldWalk<Sizer> {
 public:
  size_t size = 0;
  bool fixed = true;  // false once a counted list was met

  template <Plain T>
  void one(T& field) { size += std::is_same_v<T, bool> ? 1 : sizeof field; }
  void raw(const char*, size_t bytes) { size += bytes; }
  template <class T>
  void resize(std::vector<T>& items, int64_t) {
    items.clear();
    fixed = false;
  }

  static constexpr bool reading = false;
};

template <class T>
size_t wireSize() {
  if constexpr (Plain<T>) {
    return std::is_same_v<T, bool> ? 1 : sizeof(T);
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
  std::vector<uint8_t> bytes;
  Writer writer(bytes);
  writer(const_cast<T&>(record));  // a writer changes nothing
  return bytes;
}

}  // namespace data
