#include "match/core/effect_script.h"

#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/character_change.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/match_pots.h"
#include "match/core/theme_trait.h"
#include "net/messages/match_talk.h"
#include "text/format.h"

using engine::Routine;

int32_t numberOf(const P_GC_EFFECT_SCRIPT& script, int argument) {
  const int64_t value = script.addValues.at(argument);
  return std::in_range<int32_t>(value) ? static_cast<int32_t>(value) : -1;
}

std::optional<ReinforcedSkill> reinforcedSkillOf(const P_GC_EFFECT_SCRIPT& script) {
  // The types of these skills are counted from here.
  constexpr int32_t ofCharacter = Define::START_CHAR_SKILL_USE_FOR_CAUSE,
                    ofSupport = Define::START_SUPPORT_SKILL_USE_FOR_CAUSE;
  const int32_t code = numberOf(script, 1);
  const bool isCharSkill = code > ofCharacter, isSupportSkill = code > ofSupport && code < ofCharacter;
  const int32_t type = code - (isCharSkill ? ofCharacter : isSupportSkill ? ofSupport : 0);
  if (!tables().GetSkillReinforceLevelInfo(numberOf(script, 0), type)) return {};
  return ReinforcedSkill{type, numberOf(script, 2), isCharSkill, isSupportSkill};
}

namespace {

using enum Define::EFFECT_SCRIPT_TYPE::Type;

// The commands about the player who acts.
void change(ingame_main& main, Player& player, const P_GC_EFFECT_SCRIPT& p) {
  USER_PLAY_INFO& info = player.PlayInfo();
  auto& substitutes = player.EquipInfo().characterSub;
  const int32_t a0 = numberOf(p, 0), a1 = numberOf(p, 1);
  switch (p._effectType) {
    case REFRESH_CHAR_SKILL_TURN:
      if (a0 <= main._remainedCycle) player.ReactiveCharSkillTurn = a0;
      if (a0 >= main._remainedCycle) info._usedCharSkill = a1 != 1;
      if (const auto& skill = handOf(main, p.playerID).charSkill; skill && skill->startTurnEnhance != -1)
        skill->startTurnEnhance = a0;
      break;
    case CHANGEED_CHARACTER:
      if (substituteAt(player, a0)) info._selectTeamCharIndex = a0;
      takeSubstitute(main, player, a0);
      break;
    case CHANGEED_CHARACTER_CHEAT:
      substitutes[0].seq = 1;
      substitutes[0].iteminfo_char_ID = a0;
      substitutes[0].grade = a1;
      info._selectTeamCharIndex = 0;
      takeSubstitute(main, player, 0);
      break;
    case EFFECT_CHAR_BUFF_INFO:
      if (a0 != 1 || !tables().GetBuffInfo(a1) || !player.TameBuff.TameBuffInfo(a1)) break;
      player.TameBuff.SetRemainCount(a1, numberOf(p, 2));
      player.buffChanged(player, -1);
      break;
    case EFFECT_UPDATE_INFINITY_PROB_OR_BLACK_PROB:
      info._infinityProbChange = a0;
      info._blackProbChange = a1;
      break;
    case EFFECT_ABILITY_STACK_VALUE:
      info._itemAdditionalValue._abilityStackRate = a0;
      break;
    default:
      break;
  }
}

void setActiveCount(blockBuff_control& buffs, int32_t buffType, int32_t count) {
  const auto buff = std::ranges::find(buffs._attachedBuffInfoList, buffType, &BUFF_INFO::buffType);
  if (buff != buffs._attachedBuffInfoList.end()) buff->activeCount = count;
  buffs.changed();
}

// What lay in the boss's safe goes back to two players at once.
engine::Pending payBack(ingame_main& main, const P_GC_EFFECT_SCRIPT& p) {
  std::vector<engine::Pending> transfers;
  for (const size_t who : {0, 2})
    if (Player* player = main.GetPlayer(p.addValues[who]))
      transfers.push_back(player->GetMoneyFromBank(player->PlayMoney, p.addValues[who + 1]));
  return engine::whenAll(std::move(transfers));
}

Routine Deferred_GC_EFFECT_SCRIPT(ingame_main& main, P_GC_EFFECT_SCRIPT p) {
  switch (p._effectType) {
    case LOG_SKILL_INFINITY_PROB:
      MLog::Log(text::format(
          "<color=#FFAAF3AA> [P_GC_USE_SKILLCARD] Success skillId: {0} activeInfinityValue: {1}</color>",
          p.addValues[0], p.addValues[1]));
      break;
    case EFFECT_BLOCK_BUFF_ACTIVE_COUNT:
      if (BoardBlock* block = main.GetBlock(numberOf(p, 0)))
        setActiveCount(block->GetBuffControl(), numberOf(p, 1), numberOf(p, 2));
      break;
    case UPDATE_BETTING_VALUE:
      main.state<MatchPots>().AddBettingMoney(p.addValues[0]);
      break;
    case DRX_END_GAME_TEMP_SAFE_PAY_BACK:
      if (themeTrait<MapRules>(main).paysBackSafe) co_await payBack(main, p);
      break;
    default:
      if (Player* player = main.GetPlayer(p.playerID)) change(main, *player, p);
  }
}
const MatchHandler effectScript{Deferred_GC_EFFECT_SCRIPT};

}  // namespace
