#include "match/core/match_messages.h"

#include "engine/log.h"
#include "match/core/ingame_main.h"
#include "match/core/status_patience.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/message_registry.h"

namespace {

std::map<int32_t, MatchHandler::Play>& handlers() {
  static std::map<int32_t, MatchHandler::Play> all;
  return all;
}

}  // namespace

MatchHandler::MatchHandler(int32_t type, Play play) {
  if (!handlers().emplace(type, std::move(play)).second)
    throw std::logic_error("the message " + std::to_string(type) + " has two handlers");
}

const MatchHandler::Play* MatchHandler::find(int32_t type) {
  const auto found = handlers().find(type);
  return found == handlers().end() ? nullptr : &found->second;
}

bool MatchMessages::HasPacket(int32_t type) const {
  return std::ranges::any_of(_packetQueue, [&](const auto& message) { return message->type == type; });
}

bool MatchMessages::HasPacket(int32_t type, int64_t playerId) const {
  return std::ranges::any_of(_packetQueue, [&](const auto& message) {
    return message->type == type && message->playerID == playerId;
  });
}

bool StatusPatience::isLeft(int64_t playerId) const {
  constexpr float longest = 3;  // seconds
  const auto held = heldUp_.find(playerId);
  return held == heldUp_.end() || held->second < longest;
}

engine::Routine StatusPatience::wait(int64_t playerId, engine::Pending shown) {
  for (; !shown.done() && isLeft(playerId); co_await engine::nextFrame())
    heldUp_[playerId] += engine::World::current().time.frame;
}

engine::Routine MatchMessages::play(ingame_main& main, std::shared_ptr<PACKET_GAME_BASE> message) {
  const MatchHandler::Play* handler = MatchHandler::find(message->type);
  const auto before = before_.find(message->type);
  const auto after = after_.find(message->type);
  // An offer changes nothing, so it has no handler. Without views nobody listens to it either, which is no
  // error.
  if (!handler && before == before_.end() && after == after_.end() && main.preparing.watched())
    engine::logError("ERROR: unknown packet " + std::string(messageKind(*message).name));
  if (before != before_.end()) co_await before->second(*message);
  // The handler gets a copy: who shows the message afterwards sees it whole.
  if (handler) co_await (*handler)(main, *message);
  if (message->type == P_GC_GIVE_TURN::ID) main.notes<StatusPatience>().beginTurn();
  if (after != after_.end()) {
    const engine::Pending shown = after->second(*message);
    if (message->type == P_GC_SHARED_STATUS::ID)
      co_await main.notes<StatusPatience>().wait(message->playerID, shown);
    else
      co_await shown;
  }
  played(*message);
}
