// The penalty kick and the stairs. A game costs one of a few plays, which come back with time, and its three
// characters have to rest after it. What comes of the kicks is drawn before the first one; the stairs pay for
// the boxes that the player picks up.
#include "servers/minigames.h"

#include "data/records/define.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "net/web/middleware.h"
#include "servers/adverts.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/servers.h"
#include "servers/trade.h"
#include "servers/world_chat.h"

namespace servers {

MiniGames::MiniGames(Player& player) { info.chargePlayTime = player.servers.clock.now(); }

namespace {

using enum PACKET_ERROR_CODE::Type;
using Game = Define::MINIGAME_TYPE;
using Log = Define::MISSION_LOG_TYPE;

constexpr int64_t restSeconds = 1800;
constexpr int32_t mostRewards = 10;
constexpr int32_t kickCount = 9, kicksOfEach = 3;

MiniGames& of(Player& player) { return player.state<MiniGames>(); }

const OnUserInfo tell{
    [](Player& player, P_GC_LOGIN_USER_INFO& login) { login.userMiniGameInfo = of(player).info; }};

const Answer scores{[](Player& player, const P_CG_MINIGAME_SCORE&) {
  P_GC_MINIGAME_SCORE reply;
  reply.score = of(player).best;
  player.send(reply);
}};

// --- a game

MINIGAME_PENALTY drawKicks(Player& player, const std::array<USER_ITEM_CHARACTER, 3>& kickers) {
  MINIGAME_PENALTY drawn;
  for (size_t kick = 0; kick < drawn.m_goal_or_not.size(); ++kick) {
    const MINIGAME_PENALTY_SCORE* row = tables().GetMinigamePenaltyScore(kickers[kick / kicksOfEach].grade);
    drawn.m_goal_or_not[kick] = player.chance.between(1, 3) > 1;
    drawn.m_box_or_not[kick] = player.chance.between(1, 3) == 1;
    drawn.m_rand_score[kick] =
        row ? int32_t(player.chance.between(row->rand_min_score, row->rand_max_score)) : 0;
  }
  return drawn;
}

const Answer begin{[](Player& player, const P_CG_MINIGAME_START& request) {
  MiniGames& games = of(player);
  const MinigameSetting& setting = *tables()._minigameSetting;
  const int64_t now = player.servers.clock.now();
  if (request.miniGameType < 0 || request.miniGameType >= Game::eof)
    return player.refuse(ERROR_MINIGAME_INVALID_GAME_TYPE);
  const int64_t charged = std::max(games.info.chargePlayTime, now) + setting.chargePlayCountTime;
  if (charged - now > int64_t{setting.maxPlayCount} * setting.chargePlayCountTime)
    return player.refuse(ERROR_MINIGAME_START);

  P_GC_MINIGAME_START reply;
  for (size_t i = 0; i < request.userCharSeq.size(); ++i) {
    const auto* character = findOwned(player.state<Belongings>().characters, request.userCharSeq[i]);
    if (!character || character->minigame_limittime > now ||
        std::ranges::count(request.userCharSeq, request.userCharSeq[i]) > 1)
      return player.refuse(ERROR_MINIGAME_START);
    reply.userItemCharacter[i] = *character;
  }
  for (USER_ITEM_CHARACTER& told : reply.userItemCharacter) {
    told.minigame_limittime = now + restSeconds;
    findOwned(player.state<Belongings>().characters, told.seq)->minigame_limittime = told.minigame_limittime;
  }
  games.info.chargePlayTime = charged;
  games.running = request.miniGameType;
  games.rewards = 0;
  games.lastStep = -1;
  games.penalty = std::exchange(games.nextPenalty, {}).value_or(drawKicks(player, reply.userItemCharacter));
  for (size_t i = 0; i < reply.userItemCharacter.size(); ++i)
    games.penalty.m_character_grade[i] = reply.userItemCharacter[i].grade;
  reply.userMiniGameInfo = games.info;
  reply.miniGamePenalty = games.penalty;
  const bool isPenalty = request.miniGameType == Game::penalty_kick;
  countMission(player, isPenalty ? Log::MLT_MINIGAME_PENALTY_PLAY_COUNT : Log::MLT_MINIGAME_PLAY_COUNT);
  player.send(reply);
}};

REWARD_ITEM_INFO collected(Player& player) {
  REWARD_ITEM_INFO item;
  const bool isRuby = player.chance.between(1, 8) == 1;
  item.reward_ItemType = isRuby ? Define::ITEM_TYPE::ITEM_TYPE_CASH : Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  item.reward_iteminfo_value = isRuby ? 1 : 100 * player.chance.between(1, 5);
  return item;
}

const Answer reward{[](Player& player, const P_CG_MINIGAME_REWARD& request) {
  MiniGames& games = of(player);
  const bool isPenalty = request.minigame_type == Game::penalty_kick;
  const bool isThere = !isPenalty || (request.step >= 0 && request.step < kickCount &&
                                      games.penalty.m_box_or_not[request.step]);
  if (games.running != request.minigame_type || request.step <= games.lastStep || !isThere ||
      games.rewards >= mostRewards)
    return player.refuse(ERROR_MINIGAME_REWARD);
  games.lastStep = request.step;
  const bool isGoal = isPenalty && games.penalty.m_goal_or_not[request.step];  // it wins both boxes
  for (int32_t boxes = isGoal ? 2 : 1; boxes > 0 && games.rewards < mostRewards; --boxes) {
    ++games.rewards;
    P_GC_MINIGAME_REWARD reply;
    reply.step = request.step;
    reply.userMailInfo = mail(player, collected(player), "mail_minigame");
    player.send(reply);
  }
}};

int32_t scoreOf(const MINIGAME_PENALTY& penalty, int32_t kicks) {
  int32_t score = 0;
  int32_t combo = 0;  // goals in a row
  for (int32_t kick = 0; kick < std::min(kicks, kickCount); ++kick) {
    combo = penalty.m_goal_or_not[kick] ? combo + 1 : 0;
    const auto* row = tables().GetMinigamePenaltyScore(penalty.m_character_grade[kick / kicksOfEach]);
    if (combo > 0 && row) score += row->score + row->combo_score * combo + penalty.m_rand_score[kick];
  }
  return score;
}

// --- the ranking

struct Ranker {
  const Player* player;
  int64_t score;
};

std::vector<Ranker> rankers(Servers& servers) {
  std::vector<Ranker> all;
  for (int i = 0; i < 60; ++i) all.push_back({&servers.person(i + 500), 330 - 5 * i});
  for (Player* player : servers.accounts())
    if (const int32_t best = of(*player).best[Game::penalty_kick]; best > 0) all.push_back({player, best});
  std::ranges::stable_sort(all, std::greater(), &Ranker::score);
  return all;
}

int64_t rankOf(const std::vector<Ranker>& all, const Player& player) {
  const auto found = std::ranges::find(all, &player, &Ranker::player);
  return found == all.end() ? 0 : found - all.begin() + 1;
}

// Tells everybody in the chat that the player is now among the best, and whom they have overtaken.
void announce(Player& player, const std::vector<Ranker>& all, int64_t rank) {
  std::vector<std::string> parts{player.userInfo.nickName.str(), std::to_string(rank)};
  for (const Ranker& one : {all[rank - 1], all[rank]}) {
    const USER_INFO& user = one.player->userInfo;
    for (const std::string& part :
         {std::to_string(one.player->id), std::to_string(user.mcc), user.nickName.str(),
          std::to_string(one.player->equip.character.iteminfo_char_ID), user.guildName.str(),
          std::to_string(one.score)})
      parts.push_back(part);
  }
  announce(player.servers, middleware::MEGAPHONE_TYPE::MINIGAME_PENALTY_RANKING, parts);
}

const REWARD_ITEM_INFO* prizeFor(int32_t type, int64_t weekday, int32_t score) {
  const auto today = int32_t(weekday);
  if (type == Game::penalty_kick) {
    const auto* row = tables().GetMinigamePenaltyReward(today, score);
    return row ? &row->rewardItemInfo : nullptr;
  }
  const auto* row = tables().GetMinigameFinalReward(today, score);
  return row ? &row->rewardItem : nullptr;
}

const Answer end{[](Player& player, const P_CG_MINIGAME_END& request) {
  MiniGames& games = of(player);
  if (games.running != request.minigame_type) return player.refuse(ERROR_MINIGAME_END);
  games.running.reset();
  const bool isPenalty = request.minigame_type == Game::penalty_kick;
  const int32_t score = isPenalty ? scoreOf(games.penalty, request.finalStep) : request.finalStep;
  P_GC_MINIGAME_END reply;
  reply.finalStep = request.finalStep;
  if (const auto* prize = prizeFor(request.minigame_type, player.servers.clock.weekday(), score))
    reply.userMailInfo_finalReward = mail(player, *prize);
  countMission(player, isPenalty ? Log::MLT_MINIGAME_PENALTY_SCORE : Log::MLT_MINIGAME_SCORE, score);
  player.send(reply);
  if (score <= games.best[request.minigame_type]) return;
  const int64_t before = rankOf(rankers(player.servers), player);
  games.best[request.minigame_type] = score;
  const auto all = rankers(player.servers);
  const int64_t rank = rankOf(all, player);
  if (isPenalty && rank <= 3 && rank != before) announce(player, all, rank);
}};

// The stairs stand still while the player pauses.
const Answer pause{[](Player& player, const P_CG_MINIGAME_PAUSE& request) {
  P_GC_MINIGAME_PAUSE reply;
  reply.isPause = request.isPause;
  player.send(reply);
}};

const Answer ranking{[](Player& player, const P_CG_MINIGAME_RANKING&) {
  const auto all = rankers(player.servers);
  P_GC_MINIGAME_RANKING reply;
  reply.my_rank = rankOf(all, player);
  for (size_t i = 0; i < reply.rankers_account_seq.size(); ++i) {
    reply.rankers_account_seq[i] = all[i].player->id;
    reply.rankers_account_score[i] = all[i].score;
  }
  player.send(reply);
}};

const OnLogout close{[](Player& player) {
  MiniGames& games = of(player);
  games.running.reset();
  if (games.best[Game::penalty_kick] <= 0) return;  // without a goal there is no place
  games.lastRank = rankOf(rankers(player.servers), player);
  games.lastScore = games.best[Game::penalty_kick];
  games.isPaid = false;
}};

const Answer waiting{[](Player& player, const P_CG_MINIGAME_RANKING_EXISTS_REWARD&) {
  P_GC_MINIGAME_RANKING_EXISTS_REWARD reply;
  reply.rank = of(player).lastRank;
  reply.score = of(player).lastScore;
  reply.reward_received = of(player).isPaid;
  player.send(reply);
}};

const Answer claim{[](Player& player, const P_CG_MINIGAME_RANKING_GET_REWARD&) {
  MiniGames& games = of(player);
  if (games.lastRank < 1 || games.lastRank > 3 || std::exchange(games.isPaid, true))
    return player.refuse(ERROR_MINIGAME_PENALTY_GET_REWARD);
  P_GC_MINIGAME_RANKING_GET_REWARD reply;
  reply.my_rank = games.lastRank;
  REWARD_ITEM_INFO prize;
  prize.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  prize.reward_iteminfo_value = 10'000 / games.lastRank;
  reply.mail[0] = mail(player, prize, "mail_minigame");
  prize.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_CASH;
  prize.reward_iteminfo_value = 40 - 10 * games.lastRank;
  reply.mail[1] = mail(player, prize, "mail_minigame");
  player.send(reply);
}};

// --- an advert brings all plays back

const OnAdvertWatched watched{[](Player& player, AdvertClaim& claim) {
  if (claim.request.advertisingType != ADVERTISING_TYPE::AD_MINIGAME) return;
  MiniGames& games = of(player);
  claim.isRefused = games.info.chargePlayTime <= player.servers.clock.now();
  if (claim.isRefused) return;
  games.info.chargePlayTime = player.servers.clock.now();
  claim.reply.miniGameChargePlayTime = games.info.chargePlayTime;
}};

}  // namespace
}  // namespace servers
