// What the messages about the buffs on the players' pieces change.
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "match/core/causes.h"
#include "match/core/character_buffs.h"
#include "match/core/ingame_main.h"
#include "match/core/map_figure.h"
#include "match/core/match_rules.h"
#include "match/core/told_buff.h"
#include "match/core/turn_dice.h"
#include "match/core/whole_number.h"
#include "net/messages/match_buffs.h"
#include "text/string_manager.h"

using engine::Pending;
using engine::Routine;

bool isCurse(int32_t buffType) {
  using enum BUFF_TYPE::Type;
  return cause::isAnyOf(buffType, {BFT_APPLY_TOLL_INCREASE, BFT_APPLY_TOLL_INCREASE_N_SUMMON_ENEMY,
                                   BFT_CURSE_REAPERCY, BFT_CURSE_REAPERCY_PLUS, BFT_CURSE_REAPERCY_6G_PLUS});
}

void nameAfterSkill(BUFF_INFO& buff) {
  if (cause::isSkill(buff.causeType))
    buff.buffName = StringManager::GetSkillNameID(buff.causeType, buff.causeID);
}

namespace {

Pending addBuff(ingame_main& main, const P_GC_ADD_BUFF_TO_CHAR& p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  std::optional<BUFF_INFO> buff = buffOfPiece(p);
  if (!buff) return target.SetBuff({}, -1);
  nameAfterSkill(*buff);
  if (p.targetPlayerID == main._currentTurnUserId) target.EnableSecondDice = p.enableSecondDice;
  Pending shown = target.SetBuff(*buff, p.causeType);
  recountDiceUnderBuff(main, target);
  return shown;
}

Pending RemoveTameFromChar(ingame_main& main, Player& player, int32_t buffType) {
  if (!player.TameBuff.RemoveTameBuff(buffType)) return {};
  return main.moment(TameGoes{player.PlayerID(), buffType});
}

Routine Deferred_GC_ADD_BUFF_TO_CHAR(ingame_main& main, P_GC_ADD_BUFF_TO_CHAR p) {
  if (p.targetPlayerID == figureOfTheMap) co_return;
  if (p.buffType == BUFF_TYPE::BFT_BLIZZARD) {  // lies on the board, not on the piece
    main._blizzardCurPlayerID = p.playerID;
    co_await main.moment(BlizzardNears{{p.playerID}});
    co_return co_await main.moment(BlizzardBlows{p.playerID});
  }
  constexpr int32_t charmOfCurses = 4;
  const bool isCharmed = isCurse(p.buffType) && p.causeType == cause::charm(charmOfCurses);
  if (isCharmed || p.buffType == BUFF_TYPE::BFT_CURSE_OF_BEING_A_2ND) {
    main.ExpectBlock(wholeNumber(p.additionalData)).AddBlockAction(p.targetPlayerID, [&main, p, isCharmed] {
      if (isCharmed) main.moment(CharmWorks{charmOfCurses});
      addBuff(main, p);
    });
    co_return;
  }
  const Pending shown = addBuff(main, p);
  if (p.buffType == BUFF_TYPE::BFT_APPLY_TOLL_INCREASE && p.causeType == SKILL_TYPE::ST_FEVER_STAGE)
    co_await shown;
}
const MatchHandler addBuffToChar{Deferred_GC_ADD_BUFF_TO_CHAR};

Routine Deferred_GC_ADD_TAME_TO_CHAR(ingame_main& main, P_GC_ADD_TAME_TO_CHAR p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  RemoveTameFromChar(main, target, p.buffType);
  if (!target.TameBuff.AddTameBuff(p)) co_return;
  co_await main.moment(TameComes{p.targetPlayerID, p.buffType});
}
const MatchHandler addTameToChar{Deferred_GC_ADD_TAME_TO_CHAR};

Routine Deferred_GC_REMOVE_TAME_FROM_CHAR(ingame_main& main, P_GC_REMOVE_TAME_FROM_CHAR p) {
  Player& target = main.ExpectPlayer(p.targetPlayerId);
  co_await RemoveTameFromChar(main, target, p.buffType);
}
const MatchHandler removeTameFromChar{Deferred_GC_REMOVE_TAME_FROM_CHAR};

Routine Deferred_GC_REMOVE_BUFF_FROM_CHAR(ingame_main& main, P_GC_REMOVE_BUFF_FROM_CHAR p) {
  if (p.targetPlayerID == figureOfTheMap) co_return;
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  target.EnableSecondDice = p.enableSecondDice;
  if (p.enableSecondDice >= 0 && p.targetPlayerID == main._currentTurnUserId)
    main.state<TurnDice>().diceId = target.EquipInfo().dice.iteminfo_dice_ID;
  if (p.buffSlotNum == 1 && p.buffType == BUFF_TYPE::BFT_BLIZZARD) {
    main._blizzardCurPlayerID = -1;
    main.moment(BlizzardEnds{{p.playerID}});
  } else {
    target.SetBuff({}, -1);
  }
}
const MatchHandler removeBuffFromChar{Deferred_GC_REMOVE_BUFF_FROM_CHAR};

Routine Deferred_GC_ADD_ABILITY_BUFF_TO_CHAR(ingame_main& main, P_GC_ADD_ABILITY_BUFF_TO_CHAR p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  if (p.abilityType == Define::ABILITY_TYPE::ABILITY_SKILL_INFINITY_REPRESS) {
    target.PlayInfo()._infinityProbChange = p.abilityValue;
    co_return;
  }
  target.AbilityBuffType = p.abilityType;
  target.AbilityBuffTurnCount = p.abilityTurnCount;
  target.AbilityBuffValue = p.abilityValue;
  target.AbilityBuffEnchantID = p.causeType;
  target.abilityBuffChanged(target, p.causeType);
}
const MatchHandler addAbility{Deferred_GC_ADD_ABILITY_BUFF_TO_CHAR};

Routine Deferred_GC_REMOVE_ABILITY_BUFF_FROM_CHAR(ingame_main& main, P_GC_REMOVE_ABILITY_BUFF_FROM_CHAR p) {
  Player& target = main.ExpectPlayer(p.targetPlayerID);
  target.AbilityBuffType = target.AbilityBuffEnchantID = -1;
  target.abilityBuffChanged(target, -1);
  co_return;
}
const MatchHandler removeAbility{Deferred_GC_REMOVE_ABILITY_BUFF_FROM_CHAR};

}  // namespace
