// When each tournament's loadouts may be changed, the stored ones, and the items that they hold back. Several
// tournaments can go on at once.
//
//   using Ban = TournamentItemBan;
//   if (Ban::GetContentTiming(Ban::Tournament) == Ban::PresetT1) ...
//   if (const Refusal refusal = tournamentItemBan().IsEnoughTournamentItemCount()) ...
//
// Item screens ask `ExtensionDefine::IsBanLock` (rules/item_locks.h), which is answered here.
#pragma once

#include <span>

#include "core/game_state.h"
#include "data/records/user_equip.h"
#include "engine/subscription.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

class TournamentItemBan {
 public:
  enum EContent { LeagueTournament, Tournament, FinalTournament };
  static constexpr std::array contents{LeagueTournament, Tournament, FinalTournament};
  // LT is the league, T1 the tournament's earlier stages, T2 its later ones, and FT the final.
  // Preset: loadouts may be changed. Before: they are closed. Join: a game can be joined. Ing: matches are played.
  // The later stages are played with other loadouts than the earlier ones.
  enum EContentTiming {
    None,
    PresetLT,
    BeforeLT,
    IngLT,
    PresetT1,
    BeforeT1,
    IngT1,
    PresetT2,
    BeforeT2,
    IngT2,
    PresetFT,
    BeforeFT,
    JoinFT,
    IngFT
  };

  TournamentItemBan();
  void askEntries() const;  // where the player stands in the tournaments that go on

  // --- what goes on
  static bool isOn(EContent content);  // from its registration to its last match
  static EContentTiming GetContentTiming(EContent content);
  static bool canChangeLoadouts(EContent content);
  static bool isFinalist();  // a final is announced, and the player is one of its two
  // When that timing ends, for countdowns; -1 when it isn't one that counts down. JoinFT and IngFT have an end
  // only while they are on.
  static int64_t GetTournamentTimingSecond(EContentTiming timing);
  static int64_t GetFinalTournamentTimingSecond(EContentTiming timing);
  // The cup's stages that are played with its present loadouts, the earliest first. A stage's number, which
  // loadouts name, is one higher.
  static std::vector<int32_t> GetGroupIndexes();

  // --- the stored loadouts, one for each stage or game
  using Loadouts = std::vector<USER_TOURNAMENT_EQUIP_INFO>;
  const Loadouts& loadouts(EContent content) const { return loadouts_[content]; }
  bool isTold(EContent content) const { return !loadouts_[content].empty() && !isAsked(content); }
  void SetUserTournamentEquipInfos(EContent content, std::span<const USER_TOURNAMENT_EQUIP_INFO> equipInfos);
  void forgetLoadouts(EContent content);  // it is called off, and another one may follow at once
  // Asks for each timing, since other stages may have begun, and again with growing pauses until they are told.
  net::Sent askForNewLoadouts(EContent content);
  EContentTiming askedTiming(EContent content) const { return asked_[content].timing; }
  bool isAsked(EContent content) const { return asked_[content].isOpen; }
  // Whether the cup's present stages or the final's games have all a stored loadout that lacks neither its
  // character, its dice nor a card. Of the league's it is only asked whether there are any.
  bool IsValidEquipItem(EContent content) const;
  bool IsLock(TournamentItem::EItem item, int64_t seq) const;

  // --- what the player has to fill them with
  static int32_t GetEnableCharacterCount();
  static int32_t GetEnableDiceCount();
  static int32_t GetEnableSkillCardCount(EContent content);  // no two of a kind
  // What the player lacks for full loadouts; empty when the items are enough.
  static Refusal IsEnoughLeagueTournamentItemCount();
  static Refusal IsEnoughTournamentItemCount();
  static int64_t GetLimitTime(EContent content);  // what has ended by then can't be used

 private:
  std::array<Loadouts, contents.size()> loadouts_;
  struct Question {
    EContentTiming timing = None;
    bool isOpen = false;
    int64_t askedAt = 0, pause = 0;
  };
  std::array<Question, contents.size()> asked_{};
  engine::Subscription afterSchedules_, afterLeaving_;
};
inline TournamentItemBan& tournamentItemBan() { return gameState<TournamentItemBan>(); }
