// The state of a match, for players who come back into it and for new spectators.
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_snapshot.h"
#include "servers/match/card_rules.h"

namespace servers {

P_GC_CONTINUE_DATA_INFO CardRules::snapshotFor(int64_t playerId) const {
  P_GC_CONTINUE_DATA_INFO told;
  told.user = told.playerID = playerId == -1 ? CurrentPlayerID() : playerId;
  told.remainedCycle = GameCycle();
  told.chargedTax = ChargedTax();
  told.goldCowPlayerId = -1;
  told.cowkingBlockOwner.fill(-1);
  for (const Seat& seat : seats()) {
    told.playInfo.at(seat.info._slotIndex) = seat.info;
    told.totalBettingMoney += seat.stakes;
  }

  for (auto* ofCards : {&told.mySkill, &told.mySkillEnchant, &told.mySkillStartTurnEnchance})
    ofCards->fill(-1);
  told.mySkillReinforceLevel.fill(1);
  if (playerId != -1) {
    told.exp = resultOf(playerId)._exp;
    for (size_t slot = 0; slot < std::min(handOf(playerId).size(), handSize); ++slot) {
      told.mySkill[slot] = handOf(playerId)[slot].iteminfo_skill_ID;
      told.mySkillEnchant[slot] = handOf(playerId)[slot].enchantAbilityID;
      if (tables()._dicSkillTurnEnhance.contains(told.mySkill[slot]))
        told.mySkillStartTurnEnchance[slot] = cards_.at(playerId).takenIn[slot];
    }
  }

  for (const Block& block : Board()) {
    if (block.GetOwner() != -1)
      told.regions.push_back({block.GetId(), block.GetOwner(), block.GetGrade(), false, -1, -1});
    else if (block.GhostGrade() > 0)
      told.regions.push_back({block.GetId(), -1, block.GhostGrade(), true, -1, -1});
    for (const BUFF_INFO& buff : block.Buffs()) {
      const auto timed = std::ranges::find_if(buffs_, [&](const TimedBuff& one) {
        return one.blockId == block.GetId() && one.type == buff.buffType;
      });
      told.regionBuffs.push_back({block.GetId(), buff.buffType, buff.value, buff.triggerPlayerId,
                                  timed == buffs_.end() ? buff.remainTurnCount : timed->turns,
                                  buff.isImmortal, 0, buff.causeType});
    }
  }
  told.regionCount = static_cast<int32_t>(told.regions.size());
  told.regionBuffCount = static_cast<int32_t>(told.regionBuffs.size());

  for (const TimedBuff& buff : buffs_)
    if (buff.blockId == -1)
      told.playInfo.at(infoOf(buff.ownerId)._slotIndex)._buffInfo[0] = {
          buff.type, double(buff.percent), buff.ownerId, buff.turns, buff.causeType, -1};
  return told;
}

}  // namespace servers
