#include "society/chat/megaphones.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "commerce/jackpot/jackpot_news.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "data/records/names.h"
#include "data/records/received_json.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"
#include "missions/board/mission_manager.h"
#include "modes/minigames/penalty/rank_popups.h"
#include "modes/war/war_news.h"
#include "society/chat/chat_manager.h"
#include "society/chat/chat_requests.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/chat_window.h"

namespace {

using Type = MEGAPHONE_TYPE;
using Parts = std::vector<std::string_view>;

constexpr std::string_view partDelimiter = "^^^";  // within a payload

// Any client may have written a megaphone, so what can't be read throws, here and from `at`.
template <class Number>
Number numberIn(std::string_view part) {
  const auto number = engine::toNumber<Number>(part);
  if (!number) throw std::invalid_argument("no number: " + std::string(part));
  return *number;
}

// A prize takes the first three parts.
REWARD_ITEM_INFO prizeIn(const Parts& parts) {
  REWARD_ITEM_INFO prize;
  prize.reward_ItemType = numberIn<int32_t>(parts.at(0));
  prize.reward_iteminfoID = numberIn<int32_t>(parts.at(1));
  prize.reward_iteminfo_value = numberIn<int64_t>(parts.at(2));
  return prize;
}

// Whether a megaphone may show the text with this key. A line without a sender looks like the operators' own,
// so only texts of the game are allowed, and not the text that the operators' notices are written in.
bool isAllowedText(std::string_view key) {
  return strings().IsStringKeyValid(key) &&
         strings().GetString(key) != strings().GetString("Chat_Type_Notice_ID");
}

// A text without a place for the sender's name, such as "The servers are being maintained", would still read
// like a notice. So the name is put before it.
std::string withName(const std::string& nickname, std::string_view key, const std::string& line) {
  return line.empty() || strings().GetSpecialStringIndexCount(key) > 0
             ? line
             : text::format("{0}: {1}", nickname, line);
}

// Clients send this kind as a finished text, with their player's name in it. It is genuine when this client
// would write the same for one of its missions.
bool isOfMission(const std::string& nickname, std::string_view line) {
  using Category = Define::MISSION_CATEGORY;
  const auto missions =
      missionManager().GetMissionList({Category::MC_DAILY, Category::MC_ACHIEVE, Category::MC_EVENT});
  return std::ranges::any_of(missions, [&](const auto& mission) {
    return isAllowedText(mission->mission_megaphone) &&
           text::of(mission->mission_megaphone, nickname) == line;
  });
}

std::string eventLine(std::string_view line) {
  return text::format("{0} {1}[-]", text::of("Event_mega"), line);
}

std::string missionLine(const std::string& nickname, std::string_view payload) {
  const boost::json::value root = data::readJson(payload, data::smallJson);
  MissionInfo mission;
  mission.ParseJson(root);
  if (!isAllowedText(mission.mission_megaphone)) return {};
  mission.mission_desc = data::plainText(mission.mission_desc);  // what JSON spells out was no markup before
  const std::string line =
      withName(nickname, mission.mission_megaphone, strings().GetMissionMegaphoneStr(nickname, mission));
  return line.empty() ? line : eventLine(line);
}

// Whether a toast may show the text with this key: it needs a place for the winner or for the prize.
bool isForToast(std::string_view key) {
  return isAllowedText(key) && strings().GetSpecialStringIndexCount(key) > 0;
}

// Shows the toast, and returns the line for the chat.
std::string announceLottery(const std::string& nickname, std::string_view payload) {
  const Parts parts = engine::filledParts(payload, partDelimiter);
  const REWARD_ITEM_INFO prize = prizeIn(parts);
  const std::string_view winnerKey = parts.at(3), prizeKey = parts.at(4);
  if (!isAllowedText(winnerKey) || !isAllowedText(prizeKey)) return {};
  const std::string winnerLine = strings().GetSpecialString2(winnerKey, {nickname});
  if (isForToast(winnerKey) && isForToast(prizeKey)) {
    const std::string count = strings().GetItemCountString(prize, false);
    announceLotteryWin({.winnerLine = winnerLine,
                        .prizeLine = strings().GetSpecialString2(prizeKey, {count}),
                        .prize = prize});
  }
  return withName(nickname, winnerKey, winnerLine);
}

// Shows the toast, and returns the line for the chat.
std::string announceAuction(const std::string& nickname, std::string_view payload, bool isExtra) {
  const Parts parts = engine::filledParts(payload, partDelimiter);
  const REWARD_ITEM_INFO prize = prizeIn(parts);
  const std::string count = strings().GetItemCountString(prize, false);
  const std::string price = StringManager::GetStringFromMoney(numberIn<int64_t>(parts.at(3)));
  const bool hasTexts = parts.size() > 5;
  if (hasTexts && isForToast(parts[4]) && isForToast(parts[5]))
    announceAuctionWin({.winnerLine = strings().GetSpecialString2(parts[4], {nickname}),
                        .prizeLine = isExtra ? strings().GetSpecialString2(parts[5], {count})
                                             : strings().GetSpecialString2(parts[5], {count, price}),
                        .prize = prize,
                        .isExtra = isExtra});
  return isExtra ? text::of("Rizoduv_chatUI_megaphone_extra", nickname, count)
                 : text::of("Rizoduv_chatUI_megaphone", nickname, count, price);
}

engine::Routine announceWar(bool isFinal) {
  if (co_await InterleagueManager::SendWarRecord()) showWarBanner(isFinal);
}

void showNationalWar(const Parts& parts, bool isFinal) {
  const InterleagueManager& war = InterleagueManager::instance();
  if (war.GetWarCurrentState() != (isFinal ? war_state::open : war_state::start)) return;
  const bool concernsPlayer = std::any_of(parts.begin() + 2, parts.end(), [&](std::string_view part) {
    const auto group = numberIn<int32_t>(part);
    return group == war._myNationGroup || group == war._enemyNationGroup;
  });
  if (concernsPlayer) engine::startFree(announceWar(isFinal), "war record");
}

// The line for the chat. Kinds with a toast or a banner show that as well, and some have nothing else.
std::string GetReceivedMegaphoneStr(std::string_view message) {
  const Parts parts = engine::filledParts(message, middleware::megaphoneDelimiter);
  const int32_t type = data::toInt(parts.at(0));
  const std::string nickname(data::firstBytes(parts.at(1), Define::MAX_NICKNAME_BYTE_LEN));
  const std::string_view payload = parts.at(2);
  switch (type) {
    case Type::COMMON:
      return text::format("[\t{0}\t] {1}[-]", nickname, payload);
    case Type::MISSION_EVENT:
      if (isAllowedText(payload))
        return eventLine(withName(nickname, payload, strings().GetSpecialString(payload, nickname)));
      return eventLine(isOfMission(nickname, payload) ? std::string(payload)
                                                      : text::format("{0}: {1}", nickname, payload));
    case Type::MISSION_CALENDAR_EVENT:
      return missionLine(nickname, payload);
    case Type::TENTEN_EVENT: {
      const std::string line = strings().GetSpecialString("MEGAPHONE_TENTEN", nickname);
      announceTenWins(line);
      return line;
    }
    case Type::LOTTERY:
      return announceLottery(nickname, payload);
    case Type::RIZODUV_AUCTION_WINNER:
    case Type::RIZODUV_AUCTION_WINNER_EXTRA:
      return announceAuction(nickname, payload, type == Type::RIZODUV_AUCTION_WINNER_EXTRA);
    case Type::NATIONAL_WAR:
    case Type::NATIONAL_WAR_FINAL:
      showNationalWar(parts, type == Type::NATIONAL_WAR_FINAL);
      return {};
    case Type::MINIGAME_PENALTY_RANKING:
      if (!global().isInMatch()) announceRankChange(message);
      return {};
    case Type::JACKPOT:
      if (!global().isInMatch())
        announceJackpotWin({nickname, numberIn<int32_t>(payload), numberIn<int64_t>(parts.at(3))});
      return {};
    default:
      return {};
  }
}

}  // namespace

void SendMegaPhone(MEGAPHONE_TYPE::Type type, std::string_view payload) {
  if (!ChatManager::Instance().isReady() || payload.empty()) return;
  if (type == Type::MINIGAME_PENALTY_RANKING) {
    NetworkProcess::Send_CH_USER_MEGAPHONE(payload);
  } else if (type <= Type::LOTTERY) {
    const std::string nickname = global().OwnerInfo.nickName.str();
    NetworkProcess::Send_CH_USER_MEGAPHONE(
        text::format("{0}{1}{2}{1}{3}", int32_t(type), middleware::megaphoneDelimiter, nickname, payload));
  } else {
    MLog::LogError("only servers announce " + constantName(type));
  }
}

void sendLotteryMegaphone(int32_t itemType, int32_t itemId, int64_t value, std::string_view titleKey,
                          std::string_view rewardKey) {
  SendMegaPhone(Type::LOTTERY, text::format("{0}{5}{1}{5}{2}{5}{3}{5}{4}", itemType, itemId, value, titleKey,
                                            rewardKey, partDelimiter));
}

void On_HC_USER_MEGAPHONE(std::string_view megaphone) {
  if (isBeforeLobby()) return;
  constexpr size_t longest = 1 << 14;  // bytes; the servers write longer ones than players may
  std::string line;
  try {
    line = GetReceivedMegaphoneStr(data::plainText(megaphone, longest));
  } catch (const std::exception& ex) {
    MLog::LogWarning(std::string("a megaphone cannot be read: ") + ex.what());
  }
  if (line.empty()) return;
  ChatWindow* const chat = ChatWindow::current();
  if (!chat) return;
  chat->AddMegaPhone(line);
  if (!global().isInMatch()) UpdateHudChat(line);
}
