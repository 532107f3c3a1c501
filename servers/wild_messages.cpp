#include "servers/wild_messages.h"

#include <limits>

#include "net/messages/message_registry.h"
#include "servers/chance.h"

namespace servers {

namespace {

template <class T>
using Limits = std::numeric_limits<T>;

class Values {
 public:
  Values(uint64_t seed, std::span<const int64_t> accounts)
      : chance_(seed), accounts_(accounts), wildPercent_(chance_.among(std::array{0, 5, 15, 50})) {}

  void fill(const data::Field& field) {
    using Kind = data::Field::Kind;
    if (field.name == "size" || field.name == "type") return;
    const bool isWild = chance_.between(1, 100) <= wildPercent_;
    if (field.kind == Kind::boolean) {
      put(field, chance_.between(0, 1) == 1);
    } else if (field.kind == Kind::text) {
      text(field, isWild);
    } else if (field.kind == Kind::real) {
      constexpr double wild[] = {-1, 1e30, -1e30, Limits<double>::infinity(), Limits<double>::quiet_NaN()};
      const double value = isWild ? chance_.among(wild) : static_cast<double>(chance_.between(0, 30)) / 10;
      if (field.size == sizeof(float))
        put(field, static_cast<float>(value));
      else
        put(field, value);
    } else {
      put(field, isWild ? wildNumber(field.size) : likelyNumber(field));
    }
  }

  // For a message that does not tell its fields: overwrites some of its bytes.
  void spoil(std::span<uint8_t> body) {
    if (body.size() < sizeof(int64_t)) return;
    for (int64_t left = chance_.between(0, 40); left > 0; --left) {
      const int64_t value = chance_.between(0, 1) == 0 ? wildNumber(4) : chance_.between(0, 4);
      std::memcpy(&body[chance_.between(0, std::ssize(body) - 8)], &value, sizeof(int32_t));
    }
  }

 private:
  template <class T>
  static void put(const data::Field& field, T value) {
    std::memcpy(field.at, &value, std::min(field.size, sizeof value));
  }

  int64_t wildNumber(size_t size) {
    constexpr int64_t narrow[] = {
        -1, -2, 24, 255, -1000, 1'000'000, Limits<int32_t>::max(), Limits<int32_t>::min()};
    constexpr int64_t wide[] = {Limits<int64_t>::max(), Limits<int64_t>::min()};
    return size == sizeof(int64_t) && chance_.between(0, 3) == 0 ? chance_.among(wide)
                                                                 : chance_.among(narrow);
  }

  int64_t likelyNumber(const data::Field& field) {
    const auto mentions = [&](std::string_view word) { return field.name.find(word) != field.name.npos; };
    if (field.size == sizeof(int64_t))
      return mentions("Id") || mentions("ID") || mentions("layer") || mentions("Seq")
                 ? chance_.among(accounts_)
                 : chance_.between(0, 50) * 100'000;
    // A cause is the number of a skill, or 1000 and more for a buff.
    if (mentions("cause")) return chance_.among(std::array{0, 1000}) + chance_.between(-1, 300);
    if (mentions("buffType") || mentions("skillId")) return chance_.between(0, 300);
    return chance_.between(0, mentions("lock") ? 23 : 6);
  }

  void text(const data::Field& field, bool isWild) {
    static constexpr std::string_view texts[] = {"",
                                                 "Ann",
                                                 "{0} {9} {",
                                                 "[ff0000][-][",
                                                 "\xff\xfe\xc3",
                                                 "INGAME_STATUS_ALERT_LOAN",
                                                 "ENERGY_CRYSTALS_-7"};
    const std::string value = isWild ? std::string(field.size, 'W') : std::string(chance_.among(texts));
    std::memcpy(field.at, value.data(), std::min(field.size, value.size()));
  }

  Chance chance_;
  std::span<const int64_t> accounts_;
  int wildPercent_;
};

}  // namespace

std::vector<uint8_t> wildMessage(const MessageKind& kind, uint64_t seed, std::span<const int64_t> accounts) {
  constexpr size_t header = 8;
  Values values(seed, accounts);
  const MessagePtr message = kind.make();
  try {
    if (kind.walk) {
      int64_t filled = 0;
      const data::NamedFields::Each fill = [&](const data::Field& field) {
        if (++filled == data::NamedFields::longestList) throw std::length_error("a list with a wild count");
        values.fill(field);
      };
      data::NamedFields walk(fill);
      kind.walk(*message, walk);
    }
    std::vector<uint8_t> bytes = message->Encoding();
    if (!kind.walk) values.spoil(std::span(bytes).subspan(header));
    return bytes;
  } catch (const std::exception&) {  // a list with a wild count
    return {};
  }
}

}  // namespace servers
