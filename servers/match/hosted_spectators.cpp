// What the relay and the spectators get of a hosted match.
#include "net/messages/match_snapshot.h"
#include "servers/match/hosted_match.h"
#include "servers/match/standing_landmarks.h"
#include "servers/servers.h"

namespace servers {

void HostedMatch::beginRecording() {
  *recording_ = {room_.roomStartTime, weak_from_this(), announcement(-1), snapshotForSpectators(), {}};
  auto& all = servers_.state<Recordings>().byRoom;
  all[room_.roomID] = recording_;
  auto old = all.begin();
  while (old != all.end() && all.size() > Recordings::kept) {
    const bool isOver = old->second->match.expired();
    old = isOver ? all.erase(old) : std::next(old);
  }
}

P_GC_CONTINUE_DATA_INFO HostedMatch::snapshotForSpectators() const {
  P_GC_CONTINUE_DATA_INFO snapshot = snapshotFor(-1);
  snapshot.recordingSeq = recordingSeq_;
  snapshot.elapsedTimeSinceGameStart = elapsed();
  return snapshot;
}

void HostedMatch::watch(Player& player) {
  P_GC_DIRECT_OBSERVE_DATA_INFO snapshot;
  static_cast<P_GC_CONTINUE_DATA_INFO&>(snapshot) = snapshotForSpectators();
  snapshot.type = P_GC_DIRECT_OBSERVE_DATA_INFO::ID;
  player.send(snapshot);
  for (const auto& landmark : standingLandmarks(*recording_)) player.send(landmark);
  if (std::ranges::count(watchers_, &player) == 0) watchers_.push_back(&player);
}

void HostedMatch::showSpectators(const PACKET_GAME_BASE& message) {
  recording_->messages.emplace(recordingSeq_, bytesOf(message)).first->second.shrink_to_fit();
  for (const Player* watcher : watchers_) watcher->send(message);
}

}  // namespace servers
