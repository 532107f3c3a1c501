// Which tournament goes on, whether its loadouts may be changed now, and the items that they hold back.
//
//   if (tournamentItemBan()._eCurrentContentTiming() == TournamentItemBan::PresetT1) ...
//   if (const Refusal refusal = tournamentItemBan().IsEnoughTournamentItemCount()) ...
//
// Item screens ask `ExtensionDefine::IsBanLock` (rules/item_locks.h), which is answered here. A loadout popup
// edits `_userTournamentEquipInfos` through `SetUserTournamentEquipInfos` once the server has stored it.
#pragma once

#include <span>

#include "core/game_state.h"
#include "data/records/user_equip.h"
#include "engine/subscription.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

class TournamentItemBan {
 public:
  enum EContent { NoContent, LeagueTournament, Tournament, FinalTournament };
  enum EContentTiming {
    None,
    PresetLT,
    BeforeLT,
    IngLT,  // the league: loadouts may be changed, are closed, are played with
    PresetT1,
    BeforeT1,
    IngT1,  // the tournament's earlier stages
    PresetT2,
    BeforeT2,
    IngT2,  // its later stages, which are played with other loadouts
    PresetFT,
    BeforeFT,
    JoinFT,
    IngFT
  };

  TournamentItemBan();
  // Looks at the clock and the schedules anew. That is done each second, and when a tournament is announced.
  void CheckContentTiming() const;

  void askEntry() const;  // where the player stands in the tournament that goes on

  // --- what goes on
  EContent _eCurrentContent() const { return now()._eCurrentContent; }
  EContentTiming _eCurrentContentTiming() const { return now()._eCurrentContentTiming; }
  static bool IsInLeagueTournament();
  static bool IsInTournament();
  static bool IsInFinalTournament();
  static bool isFinalist();  // a final is announced, and the player is one of its two
  // When that timing ends, for countdowns; -1 when it isn't one that counts down. JoinFT and IngFT have an end
  // only while they are on.
  static int64_t GetTournamentTimingSecond(EContentTiming timing);
  static int64_t GetFinalTournamentTimingSecond(EContentTiming timing);
  // The stages that are played with the loadouts of this timing, the earliest first. A stage's number, which
  // loadouts name, is one higher.
  std::vector<int32_t> GetGroupIndexes() const;

  // --- the stored loadouts, one for each stage or game
  std::vector<USER_TOURNAMENT_EQUIP_INFO> _userTournamentEquipInfos;
  void SetUserTournamentEquipInfos(std::span<const USER_TOURNAMENT_EQUIP_INFO> equipInfos);
  // Whether the loadouts are stored, and none that the cup's present stages or the final need lacks its
  // character, its dice or a card. Those of the league are not looked at.
  bool IsValidEquipItem() const;
  bool IsLock(TournamentItem::EItem item, int64_t seq) const;

  // --- what the player has to fill them with
  static int32_t GetEnableCharacterCount();
  static int32_t GetEnableDiceCount();
  int32_t GetEnableSkillCardCount() const;  // no two of a kind
  // What the player lacks for full loadouts; empty when the items are enough.
  Refusal IsEnoughLeagueTournamentItemCount() const;
  Refusal IsEnoughTournamentItemCount() const;
  // What has ended by then can't be used. Without a tournament that is all that has an end.
  int64_t GetLimitTime() const;

 private:
  struct Moment {
    int64_t second = -1;
    EContent _eCurrentContent = NoContent;
    EContentTiming _eCurrentContentTiming = None;
  };
  const Moment& now() const;
  bool isOut() const;  // nothing is held back from the player
  mutable Moment moment_;
  engine::Subscription afterSchedules_, afterLeaving_;
};
inline TournamentItemBan& tournamentItemBan() { return gameState<TournamentItemBan>(); }

namespace NetworkProcess {
net::Sent Send_CG_USER_TOURNAMENT_EQUIP_INFO();  // of the stages of `GetGroupIndexes`
net::Sent Send_CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO();
}  // namespace NetworkProcess
