// Which of the player's items may still join the loadouts that are being set up, the best first:
//
//   const BestItems dice = GetBestDice();
//   preset.diceSeq = dice.first(presets);  // 0 for none
//
// The items are ranked once; what the loadouts hold is looked at anew with each call.
#pragma once

#include <span>

#include "data/records/user_equip.h"

class BestItems {
 public:
  using Presets = std::span<const USER_TOURNAMENT_EQUIP_INFO>;
  struct Candidate {
    int64_t seq;
    int32_t type;  // no two skill cards and no two pieces of equipment of one type join the loadouts
  };
  BestItems(TournamentItem::EItem kind, std::vector<Candidate> ranked)
      : kind_(kind), ranked_(std::move(ranked)) {}

  std::vector<int64_t> all(Presets presets) const { return pick(presets, ranked_.size()); }
  int64_t first(Presets presets) const;

 private:
  std::vector<int64_t> pick(Presets presets, size_t atMost) const;

  TournamentItem::EItem kind_;
  std::vector<Candidate> ranked_;
};

// Those that take a `limitTime` leave out what will have ended by then.
BestItems GetBestCharacter();
BestItems GetBestSubCharacter(int64_t mainCharacterSeq);
BestItems GetBestDice();
BestItems GetBestSkillCard();
BestItems GetBestGoods(int64_t limitTime);
// Of each type only the best, which is what a loadout is filled up with.
BestItems GetBestSkillCardAutoEquip(int64_t limitTime);
BestItems GetBestGoodsAutoEquip(int64_t limitTime);

// In a league that lends the same cards to everybody: takes the best out of `pool` that no other card of the
// preset excludes. 0 for none.
int32_t GetBestListLimitSkillCardAutoEquip(const USER_TOURNAMENT_EQUIP_INFO& preset,
                                           std::vector<int32_t>& pool);
