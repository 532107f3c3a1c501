#include "app/match_entry.h"

#include "data/records/define.h"
#include "data/records/play_type_category.h"
#include "engine/world.h"
#include "net/game/network_manager.h"

namespace {

using Cause = Define::MatchingNoticeCause;

// The contest in which a match counts, and from which a defeat may exclude the player.
auto contestOf(const PlayTypeCategory& kind) {
  return std::tuple(kind.guildType != PlayTypeCategory::NoGuild, kind.isGuildRaid, kind.isMatchUpArena,
                    kind.isNationalWar, kind.isTeamTag, kind.isTournament, kind.isLeagueTournament,
                    kind.isFinalTournament);
}

}  // namespace

bool endsWay(int32_t cause) {
  switch (cause) {
    case Cause::MNC_GUEST_GONE:
    case Cause::MNC_GUEST_IS_TOURNAMENT_PLAYER:
    case Cause::MNC_GUEST_IS_LEAGUE_TOURNAMENT_PLAYER:
    case Cause::MNC_DUO_TO_MATCH:
    case Cause::MNC_CANNOT_LEAVE_MATCH:
      return false;
    default:
      return true;
  }
}

bool MatchEntry::Agreement::covers(int32_t formed) const {
  const auto* agreed = PlayTypeCategory::of(playType);
  const auto* kind = PlayTypeCategory::of(formed);
  if (!agreed || !kind) return true;
  const bool countsElsewhere =
      contestOf(*kind) != contestOf(PlayTypeCategory()) && contestOf(*kind) != contestOf(*agreed);
  return !countsElsewhere && (kind->isFree || !agreed->isFree);
}

bool isTakenBack(const P_GC_SUGGEST_GUEST& offer, const P_GC_SUGGEST_GUEST& next) {
  return next.hostID == offer.hostID && (next.pt != offer.pt || next.mapID != offer.mapID);
}

bool MatchEntry::isRefused() const {
  return stage == Stage::searching && asked && asked.state()->stage == net::Sent::Stage::failed;
}

void MatchEntry::end() {
  stage = Stage::resting;
  isSeated = isContinueGame = false;
  for (Goodbye& goodbye : goodbyes_) goodbye.isOfEarlierWay = true;
}

void MatchEntry::refuse() {
  if (net::Sent::State* request = asked.state()) request->stage = net::Sent::Stage::failed;
}

void MatchEntry::leave(net::Sent request) {
  std::erase_if(goodbyes_, std::mem_fn(&Goodbye::isOver));
  goodbyes_.push_back({std::move(request)});
}

// Servers that are silent for so long have nothing more to say.
bool MatchEntry::Goodbye::isAwaited() const {
  const net::Sent::State& sent = *request.state();
  return sent.stage != net::Sent::Stage::failed &&
         (sent.leftAt == 0 || engine::realTime() < sent.leftAt + NetworkManager::longestSilence);
}

bool MatchEntry::isLeaving() const {
  return std::ranges::any_of(goodbyes_,
                             [](const Goodbye& one) { return !one.isOfEarlierWay && one.isAwaited(); });
}

bool MatchEntry::takeForEarlierWay(int32_t cause) {
  std::erase_if(goodbyes_, [](const Goodbye& one) { return !one.isAwaited(); });
  const bool isAnswer = cause == Cause::MNC_LEAVE_MATCH_SCENE || cause == Cause::MNC_CANNOT_LEAVE_MATCH;
  const auto meant = isAnswer ? goodbyes_.begin() : std::ranges::find(goodbyes_, false, &Goodbye::isOver);
  if (meant == goodbyes_.end()) return false;
  const bool isEarlier = meant->isOfEarlierWay;
  if (isAnswer)
    goodbyes_.erase(meant);
  else
    meant->isOver = endsWay(cause);
  return isEarlier;
}
