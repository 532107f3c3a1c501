#include "servers/tournament_final.h"

#include <algorithm>
#include <utility>

#include "servers/betting.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/strict.h"
#include "servers/tournament_loadout.h"

namespace servers {

namespace {

using enum Define::ITEM_TYPE::Type;
constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL;
constexpr std::array<int32_t, Finals::games> maps{1, 2, 3};
constexpr int32_t isPlayed = 2;  // the state of a game that can be watched

P_GC_FINAL_TOURNAMENT_INFO infoOf(const Finals& finals) {
  P_GC_FINAL_TOURNAMENT_INFO info;
  if (!finals.isOn()) return info;
  info.playerCount = 2;
  info.stageCount = Finals::games;
  info.stage = finals.game();
  info.mapID = maps;
  for (size_t i = 0; i < finals.finalists.size(); ++i) info.accountSeq[i] = finals.finalists[i]->id;
  info.sName = "final_grand";
  info.sDescription = "final_grand_desc";
  info.sRule = "final_grand_rule";
  for (int32_t wins = 0; wins <= Finals::games; ++wins) {
    info.rewardInfo[wins][0] = {ITEM_TYPE_GOLD, 0, 500'000 * (wins + 1)};
    if (wins >= 1) info.rewardInfo[wins][1] = {ITEM_TYPE_CASH, 0, 200 * wins};
    if (wins >= 2) info.rewardInfo[wins][2] = {ITEM_TYPE_VEY, 0, 50'000'000 * wins};
  }
  return info;
}

int32_t scoreOf(const Finals& finals, size_t place) {
  return static_cast<int32_t>(std::ranges::count(finals.winners, static_cast<int32_t>(place) + 1));
}

FINAL_TOURNAMENT_PLAYER_INFO playerOf(const Finals& finals, size_t place) {
  Player& player = *finals.finalists[place];
  const USER_INFO& user = player.userInfo;
  FINAL_TOURNAMENT_PLAYER_INFO info;
  info._accountId = player.id;
  info._nickName = user.nickName;
  info._guildName = user.guildName;
  info._exp = user.exp;
  info._guildSeq = user.guildSeq;
  info._mcc = user.mcc;
  info._pin = pinOf(player);
  info.tIndex = static_cast<int32_t>(place);
  info._score = scoreOf(finals, place);
  for (size_t game = 0; game < info._characterID.size(); ++game) {
    const USER_ITEM_CHARACTER character =
        characterOf(player, player.state<TournamentLoadouts>().finals[game]);
    info._characterID[game] = character.iteminfo_char_ID;
    info._characterGrade[game] = character.grade;
    info._characterExp[game] = character.exp;
  }
  return info;
}

}  // namespace

Finals::Finals(Servers& servers) : servers_(servers) {
  if (isLively(servers)) begin(-300);  // its games are due half a minute after the league's matches
  servers.clock.every(1, [this] { go(); });
}

// --- its course

void Finals::begin(int64_t running) {
  finalists = {&servers_.person(60), &servers_.person(61)};
  winners = {};
  opened_ = 0;
  isRewarded_ = false;
  isOn_ = true;
  plan(servers_.clock.now() - running);
  for (Player* player : servers_.accounts()) join(*player);
  go();
  for (const Player* player : servers_.accounts())
    if (hearsUnasked(*player)) tellSchedule(*player);
}

void Finals::plan(int64_t start) {
  times.timestampForRegistrationBegin = start;
  times.timestampForRegistrationEnd = start + registration;
  int64_t at = times.timestampForDoingMatchBegin = start + registration + pause;
  for (size_t game = 0; game < games; ++game) {
    times.timestampForStageBegin[game] = at;
    times.timeForWaiting[game] = joining;
    times.timestampForStageEnd[game] = at + gameLength;
    at += gameLength + pause;
  }
  times.timestampForDoingMatchEnd = times.timestampForStageEnd[games - 1] + pause / 2;
  times.timestampForShowResultBegin = at;
  times.timestampForShowResultEnd = at + showing;
  Bets::plan(times);
}

void Finals::moveOn(int64_t seconds) {
  plan(times.timestampForRegistrationBegin - seconds);
  go();
  for (const Player* player : servers_.accounts()) tellSchedule(*player);
}

void Finals::cancel() {
  isOn_ = false;
  times = {};
  for (const Player* player : servers_.accounts()) player->send(P_GC_FINAL_TOURNAMENT_CANCEL());
}

void Finals::end() {
  if (!isOn_) return;
  servers_.state<Bets>().close();
  if (servers_.clock.now() <= times.timestampForShowResultEnd) return cancel();
  isOn_ = false;
  times = {};
}

int32_t Finals::game() const {
  const int64_t now = servers_.clock.now();
  for (int32_t game = games; game >= 1; --game)
    if (now >= times.timestampForStageBegin[game - 1])
      return now < times.timestampForShowResultBegin ? game : 0;
  return 0;
}

void Finals::go() {
  if (!isOn_) return;
  const int64_t now = servers_.clock.now();
  for (int32_t game = 1; game <= games; ++game) {
    if (opened_ < game && now >= times.timestampForStageBegin[game - 1] + joining) {
      opened_ = game;
      openGame(game);
    }
    if (winners[game - 1] == 0 && now >= times.timestampForStageEnd[game - 1]) endGame(game);
  }
  if (now >= times.timestampForShowResultBegin && !std::exchange(isRewarded_, true)) reward();
  if (now > times.timestampForShowResultEnd) ContestTurn::passOn(servers_, Contest::finals);
}

void Finals::endGame(int32_t game) {
  const Player* const winner = endMatchOf(*finalists[0], *finalists[1], playType);
  if (winners[game - 1] != 0) return;  // ending the match has decided it
  if (winner)
    winners[game - 1] = winner == finalists[0] ? 1 : 2;
  else
    winners[game - 1] = static_cast<int32_t>(servers_.chance.between(1, 2));
}

// A finalist who is not searching or playing by now has lost the game. If neither has a client, a match is
// played that can be watched.
void Finals::openGame(int32_t game) {
  const auto& [one, other] = finalists;
  const Player* const missing = winners[game - 1] == 0 ? whoIsMissing(*one, *other, playType) : nullptr;
  if (missing) winners[game - 1] = missing == one ? 2 : 1;
  const auto isStranger = [](Player* one) { return one->kind == AccountKind::other; };
  if (std::ranges::all_of(finalists, isStranger))
    HostedMatch::open(servers_, playType, maps[game - 1], {finalists[0], finalists[1]});
}

void Finals::reward() {
  const P_GC_FINAL_TOURNAMENT_INFO info = infoOf(*this);
  for (size_t place = 0; place < finalists.size(); ++place)
    for (const ITEM_BASE& item : info.rewardInfo[scoreOf(*this, place)])
      if (finalists[place]->kind != AccountKind::other && item.itemType > 0)
        mail(*finalists[place], {item.itemType, item.itemInfoID, item.itemValue, {}, {}}, "mail_contest");
}

// --- the players

P_GC_FINAL_TOURNAMENT_PLAYER_INFO Finals::players() const {
  P_GC_FINAL_TOURNAMENT_PLAYER_INFO told;
  told.gameserverID = -1;
  told.roomStartTime = told.gameroomID = -1;
  if (!isOn_) return told;
  for (size_t place = 0; place < told.players.size(); ++place) told.players[place] = playerOf(*this, place);
  const auto match = matchOf(*finalists[0], playType);
  if (!match) return told;
  told.playerState = isPlayed;
  told.gameserverID = Servers::gameServerId;
  told.gameroomID = match->room().roomID;
  told.roomStartTime = match->room().roomStartTime;
  return told;
}

void Finals::join(Player& player) {
  const bool isNewcomer = player.kind == AccountKind::newPlayer || player.kind == AccountKind::noUser;
  if (isNewcomer || !isOn_ || servers_.clock.now() >= times.timestampForRegistrationEnd ||
      std::ranges::count(finalists, &player) > 0)
    return;
  const auto free =
      std::ranges::find_if(finalists, [](Player* one) { return one->kind == AccountKind::other; });
  if (free != finalists.end()) *free = &player;
}

void Finals::finish(Player& player, bool isWon) {
  const auto place = std::ranges::find(finalists, &player) - finalists.begin();
  if (place == std::ssize(finalists) || game() == 0 || winners[game() - 1] != 0) return;
  winners[game() - 1] = static_cast<int32_t>(isWon ? place + 1 : 2 - place);
}

namespace {

Finals& finalsOf(const Player& player) { return player.servers.state<Finals>(); }

const OnLogin seat{[](Player& player) { finalsOf(player).join(player); }};

const ContestTurn turn{Contest::finals, [](Servers& servers) { servers.state<Finals>().begin(); },
                       [](Servers& servers) { servers.state<Finals>().end(); }};

const Answer info{
    [](Player& player, const P_CG_FINAL_TOURNAMENT_INFO&) { player.send(infoOf(finalsOf(player))); }};

const Answer players{[](Player& player, const P_CG_FINAL_TOURNAMENT_PLAYER_INFO&) {
  player.send(finalsOf(player).players());
}};

const ContestMatches matches{
    playType,
    {.rivalOf = [](Player& player) -> Player* {
       const Finals& finals = finalsOf(player);
       const auto& [one, other] = finals.finalists;
       if (finals.game() == 0 || finals.winners[finals.game() - 1] != 0) return nullptr;
       if (one == &player) return other;
       return other == &player ? one : nullptr;
     },
     .isOver = [](Player& player, bool isWon) { finalsOf(player).finish(player, isWon); },
     .loadoutOf = [](Player& player) -> const USER_TOURNAMENT_EQUIP_INFO* {
       const int32_t game = finalsOf(player).game();
       const auto& saved = player.state<TournamentLoadouts>().finals;
       return game > 0 && isComplete(saved[game - 1]) ? &saved[game - 1] : nullptr;
     },
     .mapNow = [](Servers& servers) { return maps[std::max(servers.state<Finals>().game(), 1) - 1]; }}};

}  // namespace
}  // namespace servers
