// What the messages about the buffs on the players' pieces change.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_buffs.h"
#include "text/string_manager.h"

using engine::Pending;
using engine::Routine;

namespace {

constexpr int64_t drX = -999500;  // the boss of some maps, who is no player

// Names of skills are told in place of those of their buffs.
constexpr int32_t lastSkill = 999;

Pending addBuff(ingame_main& main, const P_GC_ADD_BUFF_TO_CHAR& p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  const BUFF_INFO* row = DataManager::get().GetBuffInfo(p.buffType);
  if (!row) return target.SetBuff({}, -1);
  BUFF_INFO buff = *row;
  buff.value = p.buffValue;
  buff.triggerPlayerId = p.triggerPlayerID;
  buff.remainTurnCount = p.turnCount;
  buff.additionalData = p.additionalData;
  buff.additionalData2 = p.additionalData2;
  buff.causeType = p.causeType;
  buff.causeID = p.causeId;
  if (p.causeType != -1 && p.causeType <= lastSkill)
    buff.buffName = StringManager::GetSkillNameID(p.causeType, p.causeId);
  if (p.targetPlayerID == main._currentTurnUserId) target.EnableSecondDice = p.enableSecondDice;
  return target.SetBuff(buff, p.causeType);
}

bool isCurse(int32_t buffType) {
  switch (buffType) {
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE:
    case BUFF_TYPE::BFT_CURSE_REAPERCY:
    case BUFF_TYPE::BFT_CURSE_REAPERCY_PLUS:
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE_N_SUMMON_ENEMY:
    case BUFF_TYPE::BFT_CURSE_REAPERCY_6G_PLUS:
      return true;
    default:
      return false;
  }
}

}  // namespace

Routine Deferred_GC_ADD_BUFF_TO_CHAR(ingame_main& main, P_GC_ADD_BUFF_TO_CHAR p) {
  if (p.targetPlayerID == drX) co_return engine::notBuilt("DrXPresenter.CoDrXAddBuffToChar");
  if (p.buffType == BUFF_TYPE::BFT_BLIZZARD) co_return;  // lies on the board, not on the piece
  constexpr int32_t charmOfCurses = 100004, feverStage = 263;
  const bool isMetOnTheWay = p.buffType == BUFF_TYPE::BFT_CURSE_OF_BEING_A_2ND ||
                             (isCurse(p.buffType) && p.causeType == charmOfCurses);
  if (isMetOnTheWay) {
    if (BoardBlock* block = main.GetBlock(static_cast<int32_t>(p.additionalData)))
      block->AddBlockAction(p.targetPlayerID, [&main, p] { addBuff(main, p); });
    co_return;
  }
  const Pending shown = addBuff(main, p);
  if (p.buffType == BUFF_TYPE::BFT_APPLY_TOLL_INCREASE && p.causeType == feverStage) co_await shown;
}
const MatchHandler addBuffToChar{Deferred_GC_ADD_BUFF_TO_CHAR};

Routine Deferred_GC_REMOVE_BUFF_FROM_CHAR(ingame_main& main, P_GC_REMOVE_BUFF_FROM_CHAR p) {
  if (p.targetPlayerID == drX) co_return engine::notBuilt("DrXPresenter.CoDrXRemoveBuffToChar");
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  target.EnableSecondDice = p.enableSecondDice;
  const bool isOnBoard = p.buffSlotNum == 1 && p.buffType == BUFF_TYPE::BFT_BLIZZARD;
  if (!isOnBoard) target.SetBuff({}, -1);
}
const MatchHandler removeBuffFromChar{Deferred_GC_REMOVE_BUFF_FROM_CHAR};

Routine Deferred_GC_ADD_ABILITY_BUFF_TO_CHAR(ingame_main& main, P_GC_ADD_ABILITY_BUFF_TO_CHAR p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  constexpr int32_t infinityRepress = 31002;
  if (p.abilityType == infinityRepress) {
    target.PlayInfo()._infinityProbChange = p.abilityValue;
    co_return;
  }
  target.AbilityBuffType = p.abilityType;
  target.AbilityBuffTurnCount = p.abilityTurnCount;
  target.AbilityBuffValue = p.abilityValue;
  target.abilityBuffChanged(target, p.causeType);
}
const MatchHandler addAbility{Deferred_GC_ADD_ABILITY_BUFF_TO_CHAR};

Routine Deferred_GC_REMOVE_ABILITY_BUFF_FROM_CHAR(ingame_main& main, P_GC_REMOVE_ABILITY_BUFF_FROM_CHAR p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  target.AbilityBuffType = -1;
  target.abilityBuffChanged(target, -1);
  co_return;
}
const MatchHandler removeAbility{Deferred_GC_REMOVE_ABILITY_BUFF_FROM_CHAR};
