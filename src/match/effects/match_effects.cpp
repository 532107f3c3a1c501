#include "match/effects/match_effects.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/pieces/buff_effect_control.h"

using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<MatchEffects> registered{"MatchEffects"};
const MatchView<MatchEffects> matchView{300};

}  // namespace

void MatchEffects::created() {
  _main = object().get<ingame_main>();
  _stage = object().get<MatchStage>();
  _stage->arrived.listen(*this, [this](int64_t playerID) { start(arrive(playerID), "arrive"); });
}

void MatchEffects::play(int64_t playerID, std::string_view animation) {
  start(_stage->PlayCharAnimation(playerID, std::string(animation), true));
}

Routine MatchEffects::arrive(int64_t playerID) {
  const Player& player = _main->ExpectPlayer(playerID);
  const Block& block = _main->ExpectBlock(player.CurrentBlockId());
  const auto holds = [&](int32_t buff) { return block.GetBuffControl().GetBuffByType(buff) != nullptr; };
  if (!holds(BUFF_TYPE::BFT_CONCERT) && !holds(BUFF_TYPE::BFT_ICE_BARRIER)) {
    const auto onBlock = _stage->GetBlockEffect(block.Id());
    if (holds(BUFF_TYPE::BFT_RESERVED_GET_2) && onBlock)
      onBlock->StartBuffEffect("eff_skill_RemotelyConquest_2", 1);
    if (_main->_currentTurnUserId == playerID) co_await showArrivalBuff(player, block);
  }
  reactTo(block, player);
  const auto isBeaten = [&](const auto& other) {
    return !other->Bankruptcy && other->CurrentBlockId() == block.Id() &&
           !_main->IsSameTeam(other->PlayerID(), playerID);
  };
  const auto effects = _stage->GetCharEffect(playerID);
  if (effects && player.GetBuffInfo().buffType == BUFF_TYPE::BFT_CEREMONY &&
      std::ranges::any_of(_main->_players, isBeaten))
    effects->StartBuffEffect("eff_skill_1st_is_mine", 0, {.aniStr = "eff_skill_1st_is_mine_01"});
}

// What the mover's own buff does with the block where the move has ended.
Routine MatchEffects::showArrivalBuff(const Player& player, const Block& block) {
  const auto onPiece = _stage->GetCharEffect(player.PlayerID());
  const auto onBlock = _stage->GetBlockEffect(block.Id());
  if (!onPiece || !onBlock) co_return;
  const bool isOwn = block.Owner() == player.PlayerID(), isCity = block.BlockType() == Block::BT_DEAL;
  switch (player.GetBuffInfo().buffType) {
    case BUFF_TYPE::BFT_CITY_TOUR:
      if (!isCity && block.BlockType() != Block::BT_PRISON)
        co_await onBlock->StartBuffEffect("eff_skill_City_Visit");
      break;
    case BUFF_TYPE::BFT_POWER_BUILD:
      if (!isCity) break;
      co_await onPiece->StartBuffEffect("eff_skill_PowerBuild2");
      onPiece->StartBuffEffect("eff_skill_PowerBuild1", 0, {.bAutoClear = false});
      break;
    case BUFF_TYPE::BFT_CRAPSHOOT_OF_DUVEV:
      if (isOwn && _main->CurTurnPhase == ingame_main::TURN_PHASE::DICE_PHASE)
        co_await onPiece->StartBuffEffect("eff_skill_CrapshootOfDuvev_2");
      break;
    case BUFF_TYPE::BFT_MARIONETTE:
    case BUFF_TYPE::BFT_MARIONETTE_CLEAR_TURNEND:
      for (const auto& city : _main->_blocks) {
        if (city->BlockType() != Block::BT_DEAL || city->Owner() != player.PlayerID()) continue;
        const auto effects = _stage->GetBlockEffect(city->Id());
        if (city.get() == &block)
          effects->StartBuffEffect("eff_skill_BetWinnigMove2");
        else
          effects->ClearBuffEffect(0);
      }
      break;
    case BUFF_TYPE::BFT_AVOID_ENEMY_BLOCK_MYBLOCK_SUMMON_ENEMY:
    case BUFF_TYPE::BFT_INTO_THE_MIRROR:
      if (isOwn) onPiece->StartBuffEffect("eff_skill_IntoTheMirror");
      [[fallthrough]];
    default:
      if (!isOwn && block.GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_MAGIC_DOOR))
        co_await onBlock->StartBuffEffect("eff_skill_magicdoor_02");
  }
}

// Who comes there and whose it is take it each in their own way.
void MatchEffects::reactTo(const Block& block, const Player& player) {
  const int64_t id = player.PlayerID();
  if (!block.IsEmpty()) {
    if (!block.IsEnemyBlock(id)) return;
    const int32_t buff = player.GetBuffInfo().buffType;
    const bool takes = buff == BUFF_TYPE::BFT_TYRANT || buff == BUFF_TYPE::BFT_STEAL_BLOCK;
    play(block.Owner(), takes ? "bad" : "good");
    play(id, takes ? "good" : "bad");
    return;
  }
  switch (block.BlockType()) {
    case Block::BT_PRISON:
    case Block::BT_BAD_CROSS:
    case Block::BT_TAX:
      return play(id, "bad");
    case Block::BT_GOOD_CROSS:
    case Block::BT_REWARD:
    case Block::BT_GOLD_COW:
    case Block::BT_REWARD_VEY:
      return play(id, "good");
    case Block::BT_REGION_BUFF:
      return play(id, "build");
    default:
      return;
  }
}
