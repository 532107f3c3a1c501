// The way into the next match, from an invitation or a request to its board: where the player stands on it, what they
// have agreed to, and which earlier ways the servers may still speak of. All may read it; who hears what happens
// writes it down.
//
//   alone         resting > searching > formed > started > resting, in the match
//   as host       resting > inRoom > searching > formed > started > ...
//   as guest      resting > invited > inRoom > formed > started > ...
//   after a login, where a match still runs      formed, and `isContinueGame`
//
// Each notice of the servers is judged by the stage (match/entry/room_notices.cpp).
#pragma once

#include <optional>
#include <vector>

#include "core/game_state.h"
#include "net/game/wire.h"
#include "net/messages/matching.h"

struct MatchEntry {
  enum class Stage {
    resting,    // also until a match against computers begins, and while one is played
    invited,    // has said yes to a friend, and chooses what to take along
    inRoom,     // waits for friends; the host's search or the servers lead on
    searching,  // the servers look for others
    formed,     // the match has a room (GC_AUTO_MATCH); its start is owed
    started,    // everybody has a seat (GC_GAME_START), and the board awaits the player
  };
  Stage stage = Stage::resting;
  bool isSeated = false;        // among friends, from their room on
  bool isContinueGame = false;  // the match runs already, and the board asks how it stands

  // What the player has said yes to last. It outlives the way: a cancel may come too late, and a series goes on with it.
  struct Agreement {
    int32_t playType = 0;  // the servers may form another kind, but see `covers`
    bool isOwed = false;   // its match has not started yet
    // An offer holds for the match that it names. When its host opens another one it is void (isTakenBack), and nobody
    // is led into that other match: the open question closes, who prepares is led back and told, and who sits in the
    // host's room is put out of it by the servers (MNC_HOST_GONE).
    std::optional<P_GC_SUGGEST_GUEST> invitation;

    bool covers(int32_t formed) const;  // neither a stake nor a contest may come as a surprise
  } agreed;
  net::Sent asked;  // the last request for a match; a notice may answer it in place of a room

  bool isIn(auto... stages) const { return (... || (stage == stages)); }
  bool isSearch() const { return isIn(Stage::searching, Stage::formed, Stage::started); }
  bool isInGameReady() const { return stage == Stage::started; }
  bool isRefused() const;  // an error has refused the search, or perhaps something else

  // --- what happens
  // A new way; the one before is over.
  void begin(Stage first) {
    end();
    stage = first;
  }
  void accept(const P_GC_SUGGEST_GUEST& offer) {
    begin(Stage::invited);
    agreed = {.playType = offer.pt, .invitation = offer};
  }
  void end();     // also because its match is entered
  void refuse();  // what was asked for last won't come

  // --- saying goodbye. The servers answer in turn, so until then all that they say is about the way that is left
  void leave(net::Sent request);
  bool isLeaving() const;  // this way, and the servers haven't answered
  // Notes what a notice answers. True when that is an earlier way, and the notice means nothing for this one.
  bool takeForEarlierWay(int32_t cause);

 private:
  struct Goodbye {
    net::Sent request;
    bool isOfEarlierWay = false;
    bool isOver = false;  // the servers have ended that way by themselves; at most the answer is to come
    bool isAwaited() const;
  };
  std::vector<Goodbye> goodbyes_;  // oldest first
};
inline const MatchEntry& matchEntry() { return gameState<MatchEntry>(); }

// Of a Define::MatchingNoticeCause. The others tell of a guest, or that it is too late to leave.
bool endsWay(int32_t cause);

// Whether a host who has made the one offer now makes the other, for a different match.
bool isTakenBack(const P_GC_SUGGEST_GUEST& offer, const P_GC_SUGGEST_GUEST& next);
