#include "society/chat/megaphones.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "commerce/jackpot/jackpot_news.h"
#include "core/from_players.h"
#include "core/mlog.h"
#include "core/unicode.h"
#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "data/records/names.h"
#include "data/records/received_json.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"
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

// A megaphone may name a text like the game's own for such news, whose key begins with `own`. In place of any
// other this one is shown, or players could have the game say whatever it has a text for.
std::string_view textLike(std::string_view own, std::string_view named) {
  return named.starts_with(own) && strings().IsStringKeyValid(named) ? named : own;
}

// Words of somebody's choosing look like what a player says, not like the game's news.
std::string inOwnWords(const std::string& nickname, std::string_view words) {
  return text::format("[\t{0}\t] {1}[-]", nickname, data::plainText(words));
}

std::string eventLine(std::string_view line) {
  return gamesLine(text::format("{0} {1}[-]", text::of("Event_mega"), line));
}

// Clients send this kind as a finished text, with their player's name in it. It is news when this client would
// write the same for one of its missions; texts in another language are not known here.
std::string completionLine(const std::string& nickname, std::string_view told) {
  using Category = Define::MISSION_CATEGORY;
  for (const auto& mission :
       missionManager().GetMissionList({Category::MC_DAILY, Category::MC_ACHIEVE, Category::MC_EVENT})) {
    if (mission->mission_megaphone.empty()) continue;
    const std::string line = text::of(mission->mission_megaphone, nickname);
    if (told == mission->mission_megaphone || told == line) return eventLine(line);
  }
  return inOwnWords(nickname, told);
}

// The mission comes as its sender has it. What is shown is the one that this client has by the same number.
std::string missionLine(const std::string& nickname, std::string_view payload) {
  const boost::json::value root = data::readJson(payload, data::smallJson);
  MissionInfo told;
  told.ParseJson(root);
  const MissionManager::Mission known = missionManager().GetMission(told.key());
  if (!known || known->mission_megaphone.empty()) {
    const bool hasText = strings().IsStringKeyValid(told.mission_megaphone);
    return hasText ? inOwnWords(nickname, strings().GetMissionMegaphoneStr(nickname, told)) : "";
  }
  MissionInfo mission = *known;
  mission.optionValue_sender_megaphone = told.optionValue_sender_megaphone;
  const std::string line = strings().GetMissionMegaphoneStr(nickname, mission);
  return line.empty() ? line : eventLine(line);
}

// Shows the toast, and returns the line for the chat.
std::string announceLottery(const std::string& nickname, std::string_view payload) {
  const Parts parts = engine::filledParts(payload, partDelimiter);
  const REWARD_ITEM_INFO prize = prizeIn(parts);
  const std::string winnerLine =
      strings().GetSpecialString2(textLike("lottery_toast_winner", parts.at(3)), {nickname});
  announceLotteryWin({.winnerLine = winnerLine,
                      .prizeLine = strings().GetSpecialString2(textLike("lottery_toast_reward", parts.at(4)),
                                                               {strings().GetItemCountString(prize, false)}),
                      .prize = prize});
  return winnerLine;
}

// Shows the toast, and returns the line for the chat.
std::string announceAuction(const std::string& nickname, std::string_view payload, bool isExtra) {
  const Parts parts = engine::filledParts(payload, partDelimiter);
  const REWARD_ITEM_INFO prize = prizeIn(parts);
  const std::string count = strings().GetItemCountString(prize, false);
  const std::string price = StringManager::GetStringFromMoney(numberIn<int64_t>(parts.at(3)));
  if (parts.size() > 5) {
    announceAuctionWin(
        {.winnerLine = strings().GetSpecialString2(textLike("auction_toast_winner", parts[4]), {nickname}),
         .prizeLine = isExtra ? count  // which nobody has bid for
                              : strings().GetSpecialString2(textLike("auction_toast_reward", parts[5]),
                                                            {count, price}),
         .prize = prize,
         .isExtra = isExtra});
  }
  return isExtra ? text::of("Rizoduv_chatUI_megaphone_extra", nickname, count)
                 : text::of("Rizoduv_chatUI_megaphone", nickname, count, price);
}

engine::Routine announceWar(bool isFinal) {
  if (co_await InterleagueManager::SendWarRecord()) showWarBanner(isFinal);
}

void showNationalWar(const Parts& parts, bool isFinal) {
  const InterleagueManager& war = InterleagueManager::instance();
  if (war.GetWarCurrentState() != (isFinal ? war_state::open : war_state::start)) return;
  const bool concernsPlayer = std::ranges::any_of(parts | std::views::drop(2), [&](std::string_view part) {
    const auto group = numberIn<int32_t>(part);
    return group == war._myNationGroup || group == war._enemyNationGroup;
  });
  // Each match of the war may be told; the record need not be asked for as often.
  if (concernsPlayer && fromPlayers(isFinal ? "the war's end" : "news of the war", 1))
    engine::startFree(announceWar(isFinal), "war record");
}

// The line for the chat. Kinds with a toast or a banner show that as well, and some have nothing else.
std::string GetReceivedMegaphoneStr(std::string_view message) {
  const Parts parts = engine::filledParts(message, middleware::megaphoneDelimiter);
  const int32_t type = data::toInt(parts.at(0));
  if (type == Type::NATIONAL_WAR || type == Type::NATIONAL_WAR_FINAL) {
    showNationalWar(parts, type == Type::NATIONAL_WAR_FINAL);
    return {};
  }
  // No player's name has a blank: of a sentence in its place the first word is shown.
  const std::string_view name = engine::trimmed(parts.at(1));
  const std::string nickname =
      utf8(letters(name.substr(0, name.find(' '))).substr(0, Define::MAX_NICKNAME_LEN));
  const std::string_view payload = parts.at(2);
  if (!hasVisibleLetter(nickname)) throw std::invalid_argument("nobody's name");
  constexpr int mostOfOne = 20;  // who claims many rewards tells of each mission several times
  if (!fromPlayer(static_cast<int64_t>(std::hash<std::string>()(nickname)), "megaphones of one name",
                  mostOfOne))
    return {};
  switch (type) {
    case Type::COMMON:
      return inOwnWords(nickname, payload);
    case Type::MISSION_EVENT:
      return completionLine(nickname, payload);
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
