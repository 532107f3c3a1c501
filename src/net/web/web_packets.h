// What every request to a web service and every reply is made of. docs/web-requests.md has an example.
#pragma once

#include "data/records/codec.h"
#include "data/records/json_node.h"
#include "engine/flag_text.h"
#include "net/web/web_codes.h"

struct GuildInfo;
struct JACKPOT_HISTORY_SEASON;
struct JACKPOT_HISTORY_WINNERS;
struct UserInfo;

// A request names its reply class as `Reply` and its parameters in `fields`; each goes out under its own
// name. It needs no constructor: `RateCard{SendType::MiscSkillCardRatingUpdate, typeSeason, rating}`.
struct BaseSendPacket {
  BaseSendPacket(ServerType::Type server, SendType::Type name) : serverType(server), sendType(name) {}

  ServerType::Type serverType;
  SendType::Type sendType;
  std::optional<std::string> ForceUrl;  // a path that replaces the name in the address
  bool _isGetMethod = false;            // never behind the overlay, so nobody is told of a lost answer
  bool UseFakeServer = false;  // a developer's switch: answered inside the client, but for the middleware's
  bool DevServerRestricted = false;  // a form POST that only phones may send, and only to the release servers
  bool tellsOwnFailure = false;      // the sender has a popup of its own for a service that is not reached

  void fields(auto&&) {}
  void roleFields(auto&&) {}  // follow the request's own
};

template <ServerType::Type server>
struct RoleSendPacket : BaseSendPacket {
  RoleSendPacket(SendType::Type name) : BaseSendPacket(server, name) {}
};

using BaseLoginSendPacket = RoleSendPacket<ServerType::LoginServer>;
using BaseFriendSendPacket = RoleSendPacket<ServerType::FriendServer>;
using BaseGuildSendPacket = RoleSendPacket<ServerType::GuildServer>;
using BaseBillingSendPacket = RoleSendPacket<ServerType::BillingServer>;
using BasePromotionSendPacket = RoleSendPacket<ServerType::PromotionServer>;
using BaseMiscSendPacket = RoleSendPacket<ServerType::MiscServer>;
using BaseMissionSendPacket = RoleSendPacket<ServerType::MissionServer>;

struct BaseNuboSendPacket : BaseSendPacket {
  BaseNuboSendPacket(SendType::Type name) : BaseSendPacket(ServerType::NuboServer, name) {}
  int32_t gcode = 0;
  int32_t mcc = 0;
  std::string lan;
  void roleFields(auto&& f) { FIELDS(gcode, mcc, lan); }
};

struct BaseReceivePacket {
  BaseReceivePacket() = default;
  BaseReceivePacket(const BaseReceivePacket&) = default;
  BaseReceivePacket& operator=(const BaseReceivePacket&) = default;
  virtual ~BaseReceivePacket() = default;

  // Both throw for a reply of the wrong shape. An override of the first calls it before reading its own keys.
  virtual void JsonToPacket(data::JsonNode root);
  virtual void RawTextToPacket(std::string_view text) {}

  int32_t result = 0;             // a ResultType
  bool isNoShowErrorLog = false;  // a failure opens no popup
};

struct BaseLoginReceivePacket : BaseReceivePacket {};
struct BaseBillingReceivePacket : BaseReceivePacket {};
struct BasePromotionReceivePacket : BaseReceivePacket {};
struct BaseNuboReceivePacket : BaseReceivePacket {};
struct BaseMiscReceivePacket : BaseReceivePacket {};
struct BaseMissionReceivePacket : BaseReceivePacket {};

// The readers add to the list.
struct BaseFriendReceivePacket : BaseReceivePacket {
  static void ParseUserInfoList(std::vector<UserInfo>& list, data::JsonNode root);
  static void ParseJackpotHistorySeason(std::vector<JACKPOT_HISTORY_SEASON>& list, data::JsonNode root);
  static void ParseJackpotHistoryWinners(std::vector<JACKPOT_HISTORY_WINNERS>& list, data::JsonNode root);
};

struct BaseGuildReceivePacket : BaseReceivePacket {
  static void ParseGuildInfoList(std::vector<GuildInfo>& list, data::JsonNode root, std::string_view arrName);
};

namespace web {

// The address to which the packet is sent. Without "http" in it, the service has no address.
std::string GetSendURL(const BaseSendPacket& packet);

// A request's parameters as texts, in their order.
using Fields = std::vector<std::pair<std::string, std::string>>;

class FormWriter {
 public:
  explicit FormWriter(Fields& to) : to_(to) {}
  FormWriter& names(const char* names) {
    names_ = names;
    return *this;
  }
  void operator()(const auto&... fields) { (to_.emplace_back(takeListed(names_), text(fields)), ...); }

 private:
  static std::string text(bool value) { return engine::flagText(value); }
  static std::string text(std::integral auto value) { return std::to_string(value); }
  static std::string text(NamedConstant auto value) { return constantName(value); }
  static std::string text(float value);
  static std::string text(double value);
  static std::string text(const std::string& value) { return value; }

  Fields& to_;
  std::string_view names_;
};

}  // namespace web
