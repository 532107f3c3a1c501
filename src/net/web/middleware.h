// The middleware speaks JSON both ways. Its messages are plain records whose fields are the keys:
//
//   struct req_expedition_item_info { int64_t accountSeq = 0; void fields(auto&& f) { FIELDS(accountSeq); } };
//   struct rep_expedition_item_info : rep_base { std::vector<ExpeditionDice> dice; ... };
//   struct PacketSendExpeditionItemInfo : BaseMiddleWareSendPacket<req_expedition_item_info> {
//     using Reply = BaseMiddleWareReceivePacket<rep_expedition_item_info>;
//     PacketSendExpeditionItemInfo()
//         : BaseMiddleWareSendPacket(SendType::expedition_item_info, "Winrates/get_expedition_item_info") {}
//   };
//
// A field is a number, a flag, a text, a named constant, a DateTime, a Duration or a record. It can also be a
// std::vector or a std::optional (null) of these, or a std::map from named constants to them.
#pragma once

#include <map>
#include <string_view>

#include "data/records/received_json.h"
#include "net/web/web_packets.h"

// clang-format off
namespace middleware {

struct code {
  NAMED_CONSTANTS(
    ok, fail, rizoduv_auction_failed_to_bidding, rizoduv_auction_not_time_to_bid,
    rizoduv_auction_exceeded_max_bid_count, rizoduv_auction_bid_amount_is_invalid,
    rizoduv_auction_bid_vey_rate_exceed, rizoduv_auction_not_enough_point, rizoduv_auction_vip_grade_is_low,
    rizoduv_auction_ladder_point_is_low, war_test_unauthorized, war_failed_to_init_test_schedule,
    war_failed_to_move_to_next_step, war_failed_to_send_megaphone, eof)
};

// The kinds of megaphones, for the middleware and in the chat.
struct MEGAPHONE_TYPE {
  NAMED_CONSTANTS(
    COMMON, MISSION_EVENT, MISSION_CALENDAR_EVENT, TENTEN_EVENT, LOTTERY, RIZODUV_AUCTION_WINNER,
    RIZODUV_AUCTION_WINNER_EXTRA, NATIONAL_WAR, NATIONAL_WAR_FINAL, MINIGAME_PENALTY_RANKING, REWARD, JACKPOT)
};
// clang-format on

// Stands in a megaphone between its type, the player's name and what there is to tell.
inline constexpr std::string_view megaphoneDelimiter = "|||";

// "2026-06-17T12:00:00", perhaps with a fraction and "Z" or "+09:00".
struct DateTime {
  int64_t seconds = 0;  // since 1970, UTC
  int32_t offset = 0;   // seconds east of UTC, as it was written
  bool operator==(const DateTime&) const = default;
};

// "1.02:30:00": days, if any, then hours, minutes and seconds.
struct Duration {
  int64_t seconds = 0;
  bool operator==(const Duration&) const = default;
};

class JsonWriter {
 public:
  JsonWriter& names(const char* names) {
    names_ = names;
    return *this;
  }
  void operator()(auto&... fields) { (add(value(fields)), ...); }

  template <class T>
  static boost::json::value value(T& field) {
    if constexpr (std::is_enum_v<T>) {
      return static_cast<int64_t>(field);
    } else if constexpr (std::is_arithmetic_v<T>) {
      return field;
    } else if constexpr (std::is_same_v<T, std::string>) {
      return boost::json::string(field);
    } else {
      JsonWriter writer;
      field.fields(writer);
      return std::move(writer.object_);
    }
  }
  template <class T>
  static boost::json::value value(std::optional<T>& field) {
    return field ? value(*field) : nullptr;
  }
  template <class T>
  static boost::json::value value(std::vector<T>& field) {
    boost::json::array list;
    for (T& item : field) list.push_back(value(item));
    return list;
  }

 private:
  void add(boost::json::value value) { object_[takeListed(names_)] = std::move(value); }

  boost::json::object object_;
  std::string_view names_;
};

// A missing key leaves its field as it is. Null does the same to a number, a flag, a constant or a time, and
// empties any other field. A number, a flag or a text may stand in for another of the three where its meaning
// is clear: "17" for 17. Any other value throws data::JsonError; in a list or a map that only costs the entry.
class JsonReader {
 public:
  using Value = boost::json::value;

  JsonReader& names(const char* names) {
    names_ = names;
    return *this;
  }
  void operator()(auto&... fields) { (next(fields), ...); }

  static void read(const Value& from, bool& field);
  static void read(const Value& from, int32_t& field);
  static void read(const Value& from, int64_t& field);
  static void read(const Value& from, float& field);
  static void read(const Value& from, double& field);
  static void read(const Value& from, std::string& field);
  static void read(const Value& from, DateTime& field);
  static void read(const Value& from, Duration& field);
  template <class T>
  static void read(const Value& from, T& field) {
    if constexpr (std::is_enum_v<T>) {
      if (!from.is_null()) field = static_cast<T>(constant(from, constantsOf(field)));
    } else if (from.is_null()) {
      field = T();
    } else {
      field.fields(JsonReader(objectOf(from)));
    }
  }
  template <class T>
  static void read(const Value& from, std::optional<T>& field) {
    if (from.is_null())
      field.reset();
    else
      read(from, field.emplace());
  }
  template <class T>
  static void read(const Value& from, std::vector<T>& field) {
    field.clear();
    if (data::isNothing(from)) return;
    data::Entries entries;
    for (const Value& item : arrayOf(from))
      entries([&] {
        T entry{};
        read(item, entry);
        field.push_back(std::move(entry));
      });
  }
  template <NamedConstant Key, class T>
  static void read(const Value& from, std::map<Key, T>& field) {
    field.clear();
    if (data::isNothing(from)) return;
    data::Entries entries;
    for (const auto& [key, item] : objectOf(from))
      entries([&] {
        T entry{};
        const int32_t name = constant(Value(key), constantsOf(Key()));
        read(item, entry);
        field[static_cast<Key>(name)] = std::move(entry);
      });
  }

 private:
  explicit JsonReader(const boost::json::object& object) : object_(object) {}
  void next(auto& field) {
    if (const Value* found = object_.if_contains(takeListed(names_))) read(*found, field);
  }
  static const boost::json::object& objectOf(const Value& from);
  static const boost::json::array& arrayOf(const Value& from);
  static int32_t constant(const Value& from, const NamedConstants& constants);

  const boost::json::object& object_;
  std::string_view names_;
};

boost::json::value parsed(std::string_view text);
std::string compact(const boost::json::value& value);

}  // namespace middleware

struct rep_base {
  middleware::code::Type result = middleware::code::ok;
  void fields(auto&& f) { FIELDS(result); }
};

template <class Message>
struct BaseMiddleWareSendPacket : BaseSendPacket {
  BaseMiddleWareSendPacket(SendType::Type name, std::string path)
      : BaseSendPacket(ServerType::MiddleWareServer, name) {
    ForceUrl = std::move(path);
  }
  std::string body() { return middleware::compact(middleware::JsonWriter::value(req)); }

  Message req;
};

template <class Message>
struct BaseMiddleWareReceivePacket : BaseReceivePacket {
  void RawTextToPacket(std::string_view text) override {
    rep = Message();
    middleware::JsonReader::read(middleware::parsed(text), rep);
  }

  Message rep;
};
