// What the clients say during a match. A message of a player who is in no match has come too late, and is
// dropped.
#include "net/messages/login.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/packet_ids.h"
#include "net/messages/rankings.h"
#include "servers/match/hosted_match.h"
#include "servers/match/recording.h"
#include "servers/rankings.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

template <class Request>
Answer arrival() {
  return Answer([](Player& player, const Request&) {
    if (const auto match = HostedMatch::of(player)) match->arrive(player, Request::ID);
  });
}
const Answer arrivals[] = {arrival<P_CG_LOADING_SUCCESS>(), arrival<P_CG_READY_OK>(),
                           arrival<P_CG_FINISH_TURN>()};

template <class Request>
Answer decision() {
  return Answer([](Player& player, const Request& request) {
    if (const auto match = HostedMatch::of(player)) match->hear(player, request);
  });
}
const Answer decisions[] = {decision<P_CG_THROW_DICE>(),
                            decision<P_CG_BUYOUT>(),
                            decision<P_CG_BETTING>(),
                            decision<P_CG_SELECT_PRISON_BREAK_WAY>(),
                            decision<P_CG_LOAN>(),
                            decision<P_CG_USE_SKILLCARD>(),
                            decision<P_CG_REMOVE_SKILLCARD>(),
                            decision<P_CG_USE_PET_LANG>()};

const Answer autoPlay{[](Player& player, const P_CG_AUTO_PLAY& request) {
  if (const auto match = HostedMatch::of(player)) match->setAutoPlay(player, request._on);
}};

const Answer paused{[](Player& player, const P_CG_APPLICATION_PAUSE& request) {
  if (const auto match = HostedMatch::of(player)) match->setPaused(player, request._isPause);
}};

const Answer changeDice{[](Player& player, const P_CG_CHANGE_DICE& request) {
  if (const auto match = HostedMatch::of(player)) match->changeDice(player, request.slotId);
}};

// --- table talk

// What players are busy with. Their equipment and the boards' choices are the servers' to tell.
bool isSaidByPlayers(std::string_view status) {
  return status.starts_with("INGAME_STATUS_ALERT_") || status.starts_with("USING_") ||
         status.starts_with("CLOSE_") || status.ends_with("_TARGET_CITY");
}

const Answer status{[](Player& player, const P_CG_SHARED_STATUS& request) {
  if (!isSaidByPlayers(request.status.view())) return;
  P_GC_SHARED_STATUS message;
  message.status = request.status;
  if (const auto match = HostedMatch::of(player))
    match->pass(player, message, [&](int64_t to) { return to != player.id; });
}};

const Answer emoticon{[](Player& player, const P_CG_EMOTICON& request) {
  P_GC_EMOTICON message;
  message.emotionType = request._emotionType;
  if (const auto match = HostedMatch::of(player)) match->pass(player, message, [](int64_t) { return true; });
}};

const Answer chat{[](Player& player, const P_CG_INGAME_CHAT& request) {
  P_GC_INGAME_CHAT message;
  message.isSameTeam = request.isSameTeam;
  message.chat = request.chat;
  if (const auto match = HostedMatch::of(player))
    match->pass(player, message,
                [&](int64_t to) { return !request.isSameTeam || match->onOneSide(player.id, to); });
}};

// Somebody at the table says something, or gives up.
const Incident opponent{[](Player& player) {
  const auto match = HostedMatch::of(player);
  if (!match) return;
  for (const auto& seat : match->seats()) {
    Player* const other = player.servers.find(seat.id);
    if (!other || other->kind != AccountKind::other) continue;
    if (player.servers.chance.between(0, 2) == 0) return match->GiveUp(seat.id);
    P_GC_INGAME_CHAT message;
    message.chat = "What a throw!";
    return match->pass(*other, message, [](int64_t) { return true; });
  }
}};

// --- leaving

RankShield shieldOf(const auto& request) {
  return request.useMembership ? RankShield::byMembership : RankShield::paid;
}

const Answer exitPlay{[](Player& player, const P_CG_EXIT_PLAY& request) {
  if (const auto match = HostedMatch::of(player))
    return match->leave(player, request.useRankShield ? shieldOf(request) : RankShield::none);
  P_GC_EXIT_PLAY exit;  // the match has just ended, but the client waits for its answer
  exit.userId = exit.playerID = exit.playResult._playerId = player.id;
  player.send(exit);
}};

const Answer rankShield{[](Player& player, const P_CG_USE_RANK_SHIELD_LADDER& request) {
  int64_t& lost = player.state<LastLoss>().points;
  if (!payForRankShield(player, lost, shieldOf(request)))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USE_RANK_SHIELD_LADDER);
  changeLadderPoints(player, std::exchange(lost, 0));
  P_GC_USE_RANK_SHIELD_LADDER reply;
  reply.gameRecord = player.record;
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

// --- coming back

const OnLogout lost{[](Player& player) {
  if (const auto match = HostedMatch::of(player)) match->lose(player);
  // Who has watched comes back to the lobby.
  for (const auto& [room, recording] : player.servers.state<Recordings>().byRoom)
    if (const auto watched = recording->match.lock()) watched->stopWatching(player);
}};

const OnUserInfo stillSeated{[](Player& player, P_GC_LOGIN_USER_INFO&) {
  P_GC_LOGIN verdict;
  verdict.result = P_GC_LOGIN::Result::RC_CONTINUE_INGAME;
  if (HostedMatch::of(player)) player.send(verdict);
}};

const OnLogin back{[](Player& player) {
  if (const auto match = HostedMatch::of(player)) match->welcomeBack(player);
}};

const Answer continueIngame{[](Player& player, const P_CG_CONTINUE_INGAME&) {
  if (const auto match = HostedMatch::of(player)) match->resume(player);
}};

}  // namespace
}  // namespace servers
