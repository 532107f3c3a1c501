/*
 * Supplies the parts that web requests and replies share. On the way out, GetSendURL joins the
 * base address of a packet's server to its path, and FormWriter turns floating-point parameters
 * into text. On the way back, BaseReceivePacket reads the result that heads a JSON reply, and the
 * friend and guild readers each fill a list from one key of it.
 */
#include "net/web/web_packets.h"

#include <charconv>

#include "core/deployment.h"
#include "data/records/jackpot_data.h"
#include "data/records/web_guild.h"
#include "data/records/web_user.h"
#include "net/web/web_define_url.h"

void BaseReceivePacket::JsonToPacket(data::JsonNode root) {
  READ(root, result, isNoShowErrorLog);
  // A word reads as 0, which means success. So only the words that mean success may pass.
  constexpr std::string_view successes[] = {"", "0", "null", "ok", "success", "true"};
  // A nonzero result skips the text check. With a result of 0, "OK" is lowered to "ok" and passes,
  // while "Fail" matches no word and throws, so it can't be taken for a success.
  if (result == 0 && std::ranges::count(successes, data::lowerCase(root["result"].toText())) == 0)
    throw data::JsonError("the result is no code");
}

void BaseFriendReceivePacket::ParseUserInfoList(std::vector<UserInfo>& list, data::JsonNode root) {
  root.read("lstUserInfo", list);
}

void BaseFriendReceivePacket::ParseJackpotHistorySeason(std::vector<JACKPOT_HISTORY_SEASON>& list,
                                                        data::JsonNode root) {
  root.read("historySeason", list);
}

void BaseFriendReceivePacket::ParseJackpotHistoryWinners(std::vector<JACKPOT_HISTORY_WINNERS>& list,
                                                         data::JsonNode root) {
  root.read("historyWinners", list);
}

void BaseGuildReceivePacket::ParseGuildInfoList(std::vector<GuildInfo>& list, data::JsonNode root,
                                                std::string_view arrName) {
  root.read(arrName, list);
}

namespace web {

namespace {

std::optional<std::string> baseOf(ServerType::Type server) {
  switch (server) {
    case ServerType::LoginServer:
      return WebDefineURL::LoginServerURL();
    case ServerType::FriendServer:
      return WebDefineURL::FriendServerURL();
    case ServerType::GuildServer:
      return WebDefineURL::GuildServerURL();
    case ServerType::BillingServer:
      return WebDefineURL::BillingServerURL();
    case ServerType::PromotionServer:
      return WebDefineURL::PromotionServerURL();
    case ServerType::NuboServer:
      return deployment().text("NuboServer");
    case ServerType::MiscServer:
      return WebDefineURL::MiscServerURL();
    case ServerType::MissionServer:
      return WebDefineURL::MissionAddress();
    case ServerType::MiddleWareServer:
      return WebDefineURL::URLMiddleWareServerURL();
  }
  // A server type without a case gives an empty optional, which GetSendURL turns into its error
  // text.
  return {};
}

// Without a precision, to_chars writes the fewest digits that read back as the same number. It
// adds no terminating zero, so the returned end pointer sets the string's length.
std::string shortest(auto number) {
  char digits[32];
  return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}

}  // namespace

std::string GetSendURL(const BaseSendPacket& packet) {
  const auto base = baseOf(packet.serverType);
  if (!base) return "Invalid ServerType:" + constantName(packet.serverType);
  return *base + '/' + packet.ForceUrl.value_or(constantName(packet.sendType));
}

// Float has its own overload because widening changes the digits: 0.1f gives "0.1", but as a
// double it would give "0.10000000149011612".
std::string FormWriter::text(float value) { return shortest(value); }
std::string FormWriter::text(double value) { return shortest(value); }

}  // namespace web
