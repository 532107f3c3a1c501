#include "match/script/script_snapshot.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_pots.h"
#include "net/messages/match_snapshot.h"

namespace {

USER_BUFF_INFO recordOf(const BUFF_INFO& buff) {
  return {buff.buffType,  buff.value,   buff.triggerPlayerId, buff.remainTurnCount,
          buff.causeType, buff.causeID, buff.additionalData,  buff.additionalData2};
}

void tellPlayers(ingame_main& main, P_GC_CONTINUE_DATA_INFO& told) {
  for (USER_PLAY_INFO& record : told.playInfo) record._slotIndex = -1;
  for (size_t i = 0; i < main._players.size(); ++i) {
    const Player& player = *main._players[i];
    USER_PLAY_INFO& record = told.playInfo.at(i);
    record = player.PlayInfo();
    record._currentBlockId = player.CurrentBlockId();
    record._playMoney = player.PlayMoney;
    record._veyMoney = player.VeyMoney;
    record._prisonRemainedCount = player.PrisonRemainedCount();
    record._skillCount = player.SkillCount();
    record._buyoutCount = player.GetBuyoutCount();
    record._isBankrup = player.Bankruptcy;
    record._isExit = player.IsExitPlayer;
    record._curMapAbilityGrade = player.MapAbilityGrade;
    record._abilityBuffType = player.AbilityBuffType;
    record._abilityBuffTurnCount = player.AbilityBuffTurnCount;
    record._abilityBuffValue = player.AbilityBuffValue;
    record._buffInfo = {recordOf(player.GetBuffInfo())};
    if (player.PlayerID() == main._blizzardCurPlayerID)
      record._buffInfo[1]._buffType = BUFF_TYPE::BFT_BLIZZARD;
    record._tameInfo = {};
    std::ranges::transform(player.TameBuff.GetTameBuffInfos(), record._tameInfo.begin(), recordOf);
  }
  for (auto* ofCards : {&told.mySkill, &told.mySkillEnchant, &told.mySkillStartTurnEnchance})
    ofCards->fill(-1);
  told.mySkillReinforceLevel.fill(1);
  if (!main.GetPlayer(main.CurrentMyPlayerID)) return;
  const auto& cards = handOf(main, main.CurrentMyPlayerID).cards;
  for (size_t i = 0; i < std::min(cards.size(), told.mySkill.size()); ++i)
    told.mySkill[i] = cards[i]->skillId;
}

void tellBoard(const ingame_main& main, P_GC_CONTINUE_DATA_INFO& told) {
  for (const auto& block : main._blocks) {
    if (!block->IsEmpty() || block->IsGhost)
      told.regions.push_back({block->Id(), block->Owner(), block->Grade(), block->IsGhost, -1, -1});
    for (const BUFF_INFO& buff : block->GetBuffControl()._attachedBuffInfoList) {
      const bool tellsGrade = buff.buffType == BUFF_TYPE::BFT_INCREASE_TOLL_PHANTOM;
      told.regionBuffs.push_back({block->Id(), buff.buffType, buff.value, buff.triggerPlayerId,
                                  buff.remainTurnCount, buff.isImmortal,
                                  tellsGrade ? block->Grade() : buff.additionalData, buff.causeType});
    }
  }
  told.regionCount = static_cast<int32_t>(told.regions.size());
  told.regionBuffCount = static_cast<int32_t>(told.regionBuffs.size());
}

}  // namespace

std::unique_ptr<P_GC_CONTINUE_DATA_INFO> snapshotOf(ingame_main& main) {
  auto told = std::make_unique<P_GC_CONTINUE_DATA_INFO>();
  told->remainedCycle = main._remainedCycle;
  told->goldCowPlayerId = main.state<GoldCow>().GoldCowPlayerID;
  told->goldCowStep = main.state<GoldCow>().CurGoldCowStep;
  told->totalBettingMoney = main.state<MatchPots>().TotalBettingMoney;
  told->chargedTax = main.state<MatchPots>().ChargedTax;
  told->cowkingBlockId.fill(-1);
  told->cowkingBlockOwner.fill(-1);
  tellPlayers(main, *told);
  tellBoard(main, *told);
  return told;
}
