// How the records of the web services are read from a parsed reply.
//
// The services send one value now as a number, now as a text, and leave keys out. So what counts is the type
// of the field that is read, and a missing key reads as 0, false, an empty text or an empty list:
//
//   void UserInfo::ParseJson(data::JsonNode node) {
//     READ(node, nickname, exp);
//     node.read("guildcoin_donate_count", guildCoin_donate_count);  // a key with another name than its field
//   }
#pragma once

#include <boost/json/value.hpp>
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/named_constants.h"

// Reads each field from the key of its name. Of a nested one, such as `card.grade`, its own name counts.
#define READ(node, ...) (node).readAll(#__VA_ARGS__, __VA_ARGS__)

namespace data {

// A value that does not have the expected shape. The record that was being read may not be used; `each` of
// received_json.h leaves it out of its list.
struct JsonError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// 0 for everything but a whole number that fits.
int32_t toInt(std::string_view text);

// One value of a reply, or a missing one. The parsed reply must outlive it.
class JsonNode {
 public:
  JsonNode() = default;
  JsonNode(const boost::json::value& value) : value_(&value) {}

  bool exists() const { return value_ != nullptr; }
  bool isNull() const { return exists() && value_->is_null(); }
  bool isText() const { return exists() && value_->is_string(); }
  bool isArray() const { return exists() && value_->is_array(); }

  // The value under a key. Throws JsonError when this is neither an object nor one of the values that
  // services write in place of a missing record: null, false, "" and [].
  JsonNode operator[](std::string_view key) const;

  // 0 for everything but a whole number that fits, in digits or as a text of digits.
  int32_t toInt() const;
  int64_t toLong() const;
  // As toLong, but a fraction or an exponent is understood too and cut to a whole number.
  int64_t toLongTruncated() const;
  // False for "false", an empty text and a missing value only: 0 reads as true.
  bool toBool() const;
  // "null" for a null.
  std::string toText() const;
  // Throws JsonError when this is neither an array nor one of the values that services write in place of a
  // missing list: null, false, "" and {}. In a list of objects all other entries are logged and left out.
  std::vector<JsonNode> elements() const;

  // The text under a key, and none where a service writes null or "null" in its place. Somebody's name may be "null".
  std::string textAt(std::string_view key) const;

  // Reads the value under a key. A list is appended to.
  template <class T>
  void read(std::string_view key, T& field) const {
    if constexpr (std::is_same_v<T, std::string>)
      field = textAt(key);
    else
      (*this)[key].get(field);
  }
  // `names` are the keys, with commas between them. See READ.
  template <class... T>
  void readAll(std::string_view names, T&... fields) const {
    const auto next = [&names] {
      const std::string_view name = takeListed(names);
      return name.substr(name.rfind('.') + 1);
    };
    (read(next(), fields), ...);
  }
  // For lists that some replies replace by another value: that reads as an empty list.
  template <class T>
  void readIfArray(std::string_view key, std::vector<T>& list) const {
    if (JsonNode node = (*this)[key]; node.isArray()) node.get(list);
  }

 private:
  void get(int32_t& field) const { field = toInt(); }
  void get(int64_t& field) const { field = toLong(); }
  void get(bool& field) const { field = toBool(); }
  void get(std::string& field) const { field = isNull() ? "" : toText(); }
  template <class T>
  void get(std::vector<T>& list) const {
    for (JsonNode node : elements()) node.get(list.emplace_back());
  }
  template <class T>
    requires requires(T& record, JsonNode node) { record.ParseJson(node); }
  void get(T& record) const {
    record.ParseJson(*this);
  }

  const boost::json::value* value_ = nullptr;
};

}  // namespace data
