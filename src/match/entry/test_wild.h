// For a test and the fuzz target: a logged-in client, in the lobby or in a match of two teams with all that
// is seen of it, that is fed wild messages. It may log what it likes, but not crash, hang, stop playing or
// stay locked.
#pragma once

#include "data/records/first_map.h"
#include "match/entry/match_making.h"
#include "match/entry/test_online.h"
#include "net/game/dispatch.h"
#include "net/messages/message_registry.h"
#include "net/messages/packet_ids.h"
#include "servers/wild_messages.h"

struct WildClient : OnlineClient {
  explicit WildClient(bool inMatch, int32_t map = firstMap) : accounts{me.id} {
    for (const MessageKind* kind : allMessageKinds()) {
      constexpr int ofTests = 29'000;  // from here on no server speaks
      if (kind->id >= ofTests || kind->direction() != "GC") continue;
      (isMatchMessage(kind->id) ? aboutMatch : others).push_back(kind);
      const bool ends = kind->id == Packet_GC::GC_GAME_END || kind->id == Packet_GC::GC_EXIT_PLAY;
      if (!ends && MatchHandler::find(kind->id))
        aboutMatch.insert(aboutMatch.end(), 3, kind);  // likelier, as most of the code is behind them
    }
    if (!inMatch) return;
    NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_4, map);
    passUntil([this] { return main() && main()->_remainedCycle > 0; });
    for (const auto& player : main()->_players) accounts.push_back(player->PlayerID());
  }

  // Sends one message, and gives it a frame.
  void feed(uint64_t seed) {
    servers::Chance chance(seed);
    const bool isAboutMatch = chance.between(1, 10) <= (main() ? 9 : 1);
    const MessageKind& kind = *chance.among(isAboutMatch ? aboutMatch : others);
    const auto bytes = servers::wildMessage(kind, chance.next(), accounts);
    if (bytes.empty() || !net::isConnected()) return;
    net::receive(net::Line::game, kind.id, bytes);
    frame(0.5);
  }

  // The name of the message at which the match stands still; empty when all were played.
  std::string stuckAt() {
    constexpr int longest = 300;  // seconds for one message, with a popup that nobody answers
    for (int seconds = 0; main() && main()->_isLoadEnd && !main()->isIdle(); ++seconds) {
      const size_t waiting = main()->_packetQueue.size();
      const std::string next(waiting == 0 ? "" : messageKind(*main()->_packetQueue.front()).name);
      if (seconds > longest) return playing_.empty() ? "an earlier message" : playing_;
      frame(1);
      if (!main() || main()->_packetQueue.size() == waiting) continue;
      seconds = 0;
      playing_ = "from " + next + " on";
    }
    return {};
  }

  // Whatever waits for a server has the time to give up first.
  bool staysLocked() {
    constexpr int longest = 90;  // seconds
    for (int seconds = 0; seconds < longest && ::global().IsLockPacket(); ++seconds) frame(1);
    return ::global().IsLockPacket();
  }

  std::vector<int64_t> accounts;
  std::vector<const MessageKind*> aboutMatch, others;

 private:
  std::string playing_;
};
