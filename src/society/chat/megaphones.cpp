#include "society/chat/megaphones.h"

#include <boost/json/parse.hpp>

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "commerce/jackpot/jackpot_news.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "engine/log.h"
#include "engine/numbers.h"
#include "missions/board/mission_manager.h"
#include "modes/minigames/penalty/rank_popups.h"
#include "modes/war/war_news.h"
#include "rules/chat_line.h"
#include "society/chat/chat_manager.h"
#include "society/chat/chat_requests.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/chat_window.h"

namespace {

using SCENE = GameGlobal::SCENE;
using Type = MEGAPHONE_TYPE;
using Parts = std::vector<std::string_view>;

constexpr std::string_view _megaphoneDelim = "|||", inner = "^^^";

bool isIn(int32_t scene) { return GameGlobal::Instance().currentScene == scene; }

// Others have put this together: what does not fit ends in an exception.
template <class Number>
Number numberIn(std::string_view text) {
  const auto number = engine::toNumber<Number>(text);
  if (!number) throw std::invalid_argument("no number: " + std::string(text));
  return *number;
}

// A line without a sender looks like the operators' own. So who sends one may only name texts of the game,
// and not the one that their notices stand in.
bool isKnown(std::string_view key) {
  return strings().IsStringKeyValid(key) &&
         strings().GetString(key) != strings().GetString("Chat_Type_Notice_ID");
}

// "The servers are being maintained" is a text of the game, too: what has no place for the name follows it.
std::string withName(const std::string& nickname, std::string_view key, const std::string& line) {
  return line.empty() || strings().GetSpecialStringIndexCount(key) > 0
             ? line
             : text::format("{0}: {1}", nickname, line);
}

// The sender has put its name into the text already, as this client would for the same mission.
bool isOfMission(const std::string& nickname, std::string_view line) {
  using Category = Define::MISSION_CATEGORY;
  const auto missions =
      missionManager().GetMissionList({Category::MC_DAILY, Category::MC_ACHIEVE, Category::MC_EVENT});
  return std::ranges::any_of(missions, [&](const auto& mission) {
    return isKnown(mission->mission_megaphone) && text::of(mission->mission_megaphone, nickname) == line;
  });
}

std::string eventLine(std::string_view line) {
  return text::format("{0} {1}[-]", text::of("Event_mega"), line);
}

std::string missionLine(const std::string& nickname, std::string_view payload) {
  const boost::json::value root = boost::json::parse(payload);
  MissionInfo mission;
  mission.ParseJson(root);
  if (!isKnown(mission.mission_megaphone)) return {};
  mission.mission_desc = plainText(mission.mission_desc);  // what JSON spells out was no markup before
  const std::string line =
      withName(nickname, mission.mission_megaphone, strings().GetMissionMegaphoneStr(nickname, mission));
  return line.empty() ? line : eventLine(line);
}

REWARD_ITEM_INFO rewardIn(const Parts& parts) {
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = numberIn<int32_t>(parts.at(0));
  reward.reward_iteminfoID = numberIn<int32_t>(parts.at(1));
  reward.reward_iteminfo_value = numberIn<int64_t>(parts.at(2));
  return reward;
}

// What a toast reads: the reward, the keys of its two lines, and then the winner, in whose place nothing else
// may stand. None for lines that would tell neither the winner nor the reward.
std::optional<std::string> toastOf(const Parts& parts, size_t keys, const std::string& nickname) {
  std::string message;
  for (size_t i = 0; i < keys + 2; ++i) {
    if (i >= parts.size()) return {};
    if (i >= keys && !(isKnown(parts[i]) && strings().GetSpecialStringIndexCount(parts[i]) > 0)) return {};
    message.append(parts[i]).append(inner);
  }
  return message + nickname;
}

std::string lotteryLine(const std::string& nickname, std::string_view payload) {
  const Parts parts = text::parts(payload, inner);
  rewardIn(parts);
  if (!isKnown(parts.at(3)) || !isKnown(parts.at(4))) return {};
  if (auto toast = toastOf(parts, 3, nickname)) announceLotteryWin(std::move(*toast));
  return withName(nickname, parts.at(4), strings().GetSpecialString2(parts.at(4), {nickname}));
}

std::string auctionLine(const std::string& nickname, std::string_view payload, bool isExtra) {
  const Parts parts = text::parts(payload, inner);
  const std::string count = strings().GetItemCountString(rewardIn(parts), false);
  const std::string price = StringManager::GetStringFromMoney(numberIn<int64_t>(parts.at(3)));
  if (auto toast = toastOf(parts, 4, nickname)) announceAuctionWin(std::move(*toast), isExtra);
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

std::string GetReceivedMegaphoneStr(std::string_view message) {
  const Parts parts = text::parts(message, _megaphoneDelim);
  const int32_t type = data::toInt(parts.at(0));
  const std::string nickname(data::firstBytes(parts.at(1), Define::MAX_NICKNAME_BYTE_LEN));
  const std::string_view payload = parts.at(2);
  switch (type) {
    case Type::COMMON:
      return text::format("[\t{0}\t] {1}[-]", nickname, payload);
    case Type::MISSION_EVENT:
      if (isKnown(payload))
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
      return lotteryLine(nickname, payload);
    case Type::RIZODUV_AUCTION_WINNER:
    case Type::RIZODUV_AUCTION_WINNER_EXTRA:
      return auctionLine(nickname, payload, type == Type::RIZODUV_AUCTION_WINNER_EXTRA);
    case Type::NATIONAL_WAR:
    case Type::NATIONAL_WAR_FINAL:
      showNationalWar(parts, type == Type::NATIONAL_WAR_FINAL);
      return {};
    case Type::MINIGAME_PENALTY_RANKING:
      if (!isIn(SCENE::SCENE_GAME)) announceRankChange(message);
      return {};
    case Type::JACKPOT:
      if (!isIn(SCENE::SCENE_GAME))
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
    const std::string nickname = GameGlobal::Instance().OwnerInfo.nickName.str();
    NetworkProcess::Send_CH_USER_MEGAPHONE(
        text::format("{0}{1}{2}{1}{3}", int32_t(type), _megaphoneDelim, nickname, payload));
  } else {
    MLog::LogError("only servers announce " + constantName(type));
  }
}

void sendLotteryMegaphone(int32_t itemType, int32_t itemId, int64_t value, std::string_view titleKey,
                          std::string_view rewardKey) {
  SendMegaPhone(Type::LOTTERY, text::format("{0}{5}{1}{5}{2}{5}{3}{5}{4}", itemType, itemId, value, titleKey,
                                            rewardKey, inner));
}

void On_HC_USER_MEGAPHONE(std::string_view lowText) {
  if (isIn(SCENE::SCENE_LOGIN) || isIn(SCENE::SCENE_CHARCREATE)) return;
  constexpr size_t longest = 1 << 14;  // bytes; the servers write longer ones than players may
  std::string line;
  try {
    line = GetReceivedMegaphoneStr(plainText(lowText, longest));
  } catch (const std::exception& ex) {
    MLog::LogWarning(std::string("a megaphone cannot be read: ") + ex.what());
  }
  ChatWindow* const chat = line.empty() ? nullptr : ChatWindow::current();
  if (!chat) return;
  chat->AddMegaPhone(line);
  if (!isIn(SCENE::SCENE_GAME)) UpdateHudChat(line);
}
