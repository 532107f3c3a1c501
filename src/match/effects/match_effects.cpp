#include "match/effects/match_effects.h"

#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/random.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/toll_markers.h"
#include "match/core/match_views.h"
#include "match/effects/block_highlight.h"
#include "match/effects/cause_effects.h"
#include "match/effects/color_paint.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/popups/match_toasts.h"
#include "match/team_colors.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<MatchEffects> registered{"MatchEffects"};
const MatchView<MatchEffects> matchView{300};

void write(const Ref<Object>& root, std::string_view part, const std::string& text) {
  const auto found = root ? root->findDeep(part) : nullptr;
  if (const auto label = found ? found->get<widget::Label>() : nullptr) label->setText(text);
}

void show(const Ref<Object>& root, std::string_view part, bool on) {
  if (const auto found = root ? root->findDeep(part) : nullptr) found->setActive(on);
}

}  // namespace

void MatchEffects::created() {
  _main = object().get<ingame_main>();
  _stage = object().get<MatchStage>();
  _main->before<P_GC_MOVE_FORWARD>(*this, &MatchEffects::beforeMove);
  _main->before<P_GC_MOVE_MONEY>(*this, &MatchEffects::beforeMoney);
  _main->before<P_GC_PAY_TOLL>(*this, &MatchEffects::beforeToll);
  _main->before<P_GC_PAY_TAX>(*this, &MatchEffects::showTax);
  _main->before<P_GC_CHANGE_BLOCK_GRADE>(*this, &MatchEffects::beforeGrade);
  _main->ownerChanges.listen(*this, &MatchEffects::beforeOwner);
  _main->takenOver.listen(*this, &MatchEffects::showTakeOver);

  _stage->arrived.listen(*this, [this](int64_t playerID) { start(arrive(playerID), "arrive"); });
  _main->after<P_GC_ADD_BUFF_TO_BLOCK>(
      *this, [this](const P_GC_ADD_BUFF_TO_BLOCK& p) { showBuff(p.blockID, p.buffType); });
  _main->after<P_GC_MODIFY_BUFF_FROM_BLOCK>(
      *this, [this](const P_GC_MODIFY_BUFF_FROM_BLOCK& p) { showBuff(p.blockID, p.buffType); });
  _main->joined.listen(*this, [this](Player& player) {
    player.wentBankrupt.listen(*this, [this](Player&) {
      for (const auto& block : _main->_blocks)
        if (const auto marker = _stage->GetBlockMultiplyTollAllert(block->Id()))
          marker->UpdateBlockMultipleToll(false);
    });
  });
  _main->after<P_GC_REFRESH_MULTIPLE_VALUE>(*this, [this](const P_GC_REFRESH_MULTIPLE_VALUE& p) {
    if (const auto marker = _stage->GetBlockMultiplyTollAllert(p.blockID))
      marker->UpdateBlockMultipleToll(false);
  });
}

// --- by their causes ---------------------------------------------------------------------------------------

Routine MatchEffects::beforeMove(P_GC_MOVE_FORWARD p) {
  const Player& mover = _main->ExpectPlayer(p.playerID);
  const int32_t goal = _main->GetDestinationBlockID(mover, p.step, true, p.causeType);
  co_await showCause(*_stage, moveEffects, p.causeType, {.from = p.playerID, .block = goal});

  // Some buffs know where it goes.
  const auto effects = _stage->GetCharEffect(p.playerID);
  const int32_t buff = mover.GetBuffInfo().buffType;
  if (!effects) co_return;
  if (buff == BUFF_TYPE::BFT_ARRIVE_ENEMY_BLOCK || buff == BUFF_TYPE::BFT_BROKEN_BREAK)
    co_await effects->StartBuffEffect(_main->ExpectBlock(goal).IsEnemyBlock(p.playerID)
                                          ? "eff_skill_MapOfNavy_1"
                                          : "eff_skill_MapOfNavy_2");
  if (buff == BUFF_TYPE::BFT_FIX_POSITION)
    co_await effects->StartBuffEffect("eff_skill_MischiefOfRuzadavad_2");
}

Routine MatchEffects::beforeMoney(P_GC_MOVE_MONEY p) {
  const CauseParties parties{.from = p.fromId, .to = p.toId, .block = p.causeValue};
  const bool isSkillAtTurnStart = _main->CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE &&
                                  p.causeType != -1 && p.causeType < 1000;
  if (isSkillAtTurnStart) {
    const auto effects = _stage->GetCharEffect(p.fromId == -1 ? p.toId : p.fromId);
    if (effects)
      effects->StartBuffEffect(p.fromId == -1 ? "eff_skill_Draw_Get_Vey" : "eff_skill_Draw_Steal_All");
  } else {
    co_await showCause(*_stage, moneyEffects, p.causeType, parties);
  }
  co_await showCause(*_stage, transferEffects, p.causeType, parties);
}

Routine MatchEffects::beforeToll(P_GC_PAY_TOLL p) {
  const auto effects = _stage->GetCharEffect(p.playerID);
  if (!effects) co_return;
  switch (_main->ExpectPlayer(p.playerID).GetBuffInfo().buffType) {
    case BUFF_TYPE::BFT_UNBEATABLE:
      co_await effects->StartBuffEffect("eff_goods_VEYDefence");
      break;
    case BUFF_TYPE::BFT_TRINITY_FORCE:
      co_await effects->StartBuffEffect("eff_skill_trinity_force_3", 1);
      break;
    case BUFF_TYPE::BFT_MOVE_RANDOM_ON_CLEAR:
      effects->StartBuffEffect("eff_skill_RevengeOfRedizi_2");
      break;
    case BUFF_TYPE::BFT_APPLY_TOLL_DECREASE:
      effects->StartBuffEffect("eff_skill_Discount_Coupon_2");
      break;
    case BUFF_TYPE::BFT_SHIPWRECK:
      if (_main->_currentTurnUserId != p.playerID) co_return co_await callCars(p);
      effects->StartBuffEffect("eff_skill_Shipwreck");
      break;
    default:
      co_await callCars(p);
  }
}

// Transceivers on the receiver's blocks send a car to the one where is paid.
Routine MatchEffects::callCars(P_GC_PAY_TOLL p) {
  const int32_t transceiver = p.causeType - 1000;
  const bool isBetter = transceiver == BUFF_TYPE::BFT_GR4_RADIO_TRANSCEIVER ||
                        transceiver == BUFF_TYPE::BFT_GR4_RADIO_TRANSCEIVER_REINFORCE;
  if (!isBetter && transceiver != BUFF_TYPE::BFT_RADIO_TRANSCEIVER &&
      transceiver != BUFF_TYPE::BFT_RADIO_TRANSCEIVER_REINFORCE)
    co_return;
  const std::string folder = "Effect/Prefab/skill/", car = "eff_skill_signal_car",
                    signal = isBetter ? "eff_skill_signal_2" : "eff_skill_signal";
  const auto placeOf = [&](int32_t block) {
    const auto region = _stage->GetRegion(block);
    return region ? region->find("block_ani") : nullptr;
  };
  const auto drive = [&](Object& place, std::string_view part, std::string_view other) -> engine::Pending {
    const auto made = childFrom(place, car, folder + car);
    show(made, other, false);
    return made ? util::DelayDeactiveByEffectAlive(made->find(part)) : engine::Pending();
  };
  engine::Pending last;
  for (const auto& block : _main->_blocks) {
    const BUFF_INFO* buff = block->GetBuffControl().GetBuffByType(transceiver);
    const auto place = placeOf(block->Id());
    if (!buff || buff->triggerPlayerId != p.toId || block->Id() == p.currentBlockID || !place) continue;
    last = drive(*place, "start", "arrive");
    const auto shown = childFrom(*place, signal, folder + signal);
    if (!shown) continue;
    shown->setActive(true);
    for (size_t i = 0; !isBetter && i < shown->childCount(); ++i)
      shown->child(i).setActive(shown->child(i).name() == "start");
  }
  co_await last;
  if (const auto place = placeOf(p.currentBlockID)) drive(*place, "arrive", "start");
}

Routine MatchEffects::beforeGrade(P_GC_CHANGE_BLOCK_GRADE p) {
  co_await showCause(*_stage, gradeEffects, p.causeType, {.block = p.blockID});
}

void MatchEffects::showTax(const P_GC_PAY_TAX& p) {
  const auto alerts = _stage->GetCharAlert(p.playerID);
  if (!alerts) return;
  const bool isRaid = _main->MapLogicInfo().mapAbilityID == MAP_ABILITY_TYPE::MAT_GUILD_RAID_RUINED_LIFE;
  if (p.buildingCount < 1 && !isRaid) {
    alerts->OnShowAlert("INGAME_STATUS_ALERT_TAX_EXEMPTION", 2.0f);
    return;
  }
  const auto alert = alerts->OnShowAlert(isRaid ? "INGAME_ALERT_TAX_RAID" : "INGAME_ALERT_TAX", 3.0f);
  const auto money = [](int64_t amount) { return StringManager::GetStringFromMoney(amount, true); };
  write(alert, "text_money", money(p.originalAmount));
  write(alert, "text_money_tax", money(p.baseTax));
  write(alert, "text_block_num", std::to_string(p.buildingCount));
  show(alert, "text_money_tax", !isRaid);
  show(alert, "question_mark", isRaid);
  constexpr int32_t exempting = 2002, defending = 1091, cheaper = 5027;
  const bool isFree = p.curAmount <= 0;
  const bool isReduced = isFree ? p.causeType == exempting : p.discountValue > 0;
  show(alert, "TAX_DISCOUNT", isReduced);
  if (isReduced && alert) util::WaitAnimation(alert->findDeep("TAX_DISCOUNT"), "ingame_item_in");
  show(alert, "SPECIAL_BENEFIT", isFree && p.causeType != exempting && p.causeType != defending);
  const auto effects = _stage->GetCharEffect(p.playerID);
  if (effects && !isFree && p.causeType == cheaper) effects->StartBuffEffect("eff_goods_Tax", 1);
  if (effects && isFree && p.causeType == defending) effects->StartBuffEffect("eff_goods_VEYDefence");
  show(alert, "CHARACTER_BENEFIT", false);
}

// --- owners ------------------------------------------------------------------------------------------------

Routine MatchEffects::beforeOwner(P_GC_CHANGE_BLOCK_OWNER p) {
  // Before a turn's cards, skills take blocks without further ado.
  if (_main->CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE && p.causeType != -1 &&
      p.causeType < 1000)
    co_return co_await PlayAutoGetEffect(p.blockID, p.newOwnerID);
  constexpr int32_t givenByBuff = 1095, givenByMap = 4000, givenAtStart = 4035, givenLater = 4039;
  constexpr int32_t robbery = 220, finale = 218, areaTheft = 224, exchange = 174, guardian = 238, crow = 1550,
                    startItem = 3003;
  const Block& block = _main->ExpectBlock(p.blockID);
  const auto onBlock = _stage->GetBlockEffect(p.blockID);
  const auto onOwner = _stage->GetCharEffect(p.newOwnerID);
  const int32_t map = _main->MapLogicInfo().mapAbilityID;
  switch (p.causeType) {
    case givenByBuff:
      co_await PlayAutoGetEffect(p.blockID, p.newOwnerID);
      break;
    case givenByMap:
    case givenAtStart: {
      const bool isAimed = map < MAP_ABILITY_TYPE::MAT_CHAMPION || map > MAP_ABILITY_TYPE::MAT_CASTLE;
      if (isAimed && onBlock) co_await onBlock->StartBuffEffect("eff_skill_target_block");
      if (map >= MAP_ABILITY_TYPE::MAT_CHAMPION && map <= MAP_ABILITY_TYPE::MAT_NUTCRACKER)
        co_await PlayAutoGetEffect(p.blockID, p.newOwnerID);
      break;
    }
    case givenLater:
      if (map != MAP_ABILITY_TYPE::MAT_4TH) break;
      if (onBlock) onBlock->StartBuffEffect("eff_skill_target_block");
      co_await engine::seconds(1.3);
      start(PlayAutoGetEffect(p.blockID, p.newOwnerID));
      break;
    case finale:
    case areaTheft:
      if (block.IsEnemyBlock(p.newOwnerID))
        co_await showCause(*_stage, ownerEffects, robbery, {.block = p.blockID});
      break;
    case exchange:
      if (block.Owner() == _main->_currentTurnUserId && onOwner)
        co_await onOwner->StartBuffEffect("eff_skill_target_character");
      break;
    case guardian:
      if (p.useTransform && onBlock) co_await onBlock->StartBuffEffect("eff_skill_justice_guardian");
      break;
    case crow:
      if (!onBlock) break;
      co_await onBlock->StartBuffEffect("eff_skill_target_block");
      co_await onBlock->StartBuffEffect("eff_skill_crow_3", 0, {.aniStr = "eff_skill_Crow_steal"});
      break;
    case startItem:
      _stage->GetBlockAlert(p.blockID)->OnShowAlert("INGAME_STATUS_ALERT_CITY_CONQUERED", 2.0f);
      break;
    default:
      MatchToasts::of(*_main).showCharmOf(p.causeType);
      co_await showCause(*_stage, ownerEffects, p.causeType, {.to = p.newOwnerID, .block = p.blockID});
  }
}

// It comes flying from where its new owner stands.
Routine MatchEffects::PlayAutoGetEffect(int32_t blockId, int64_t playerID) {
  Block& block = _main->ExpectBlock(blockId);
  const Player* owner = _main->GetPlayer(playerID);
  const auto to = _stage->GetRegion(blockId);
  const auto from = owner ? _stage->GetRegion(owner->CurrentBlockId()) : nullptr;
  if (block.IsDark)
    if (const auto highlight = object().get<BlockHighlight>()) highlight->ChangeDark(block, false);
  constexpr std::string_view path = "Effect/Prefab/eff_champion_autoget_trail";
  if (from && to && engine::assets::hasTemplate(path)) {
    const Ref<Object> trail = engine::assets::instantiate(path, _stage->_particleEffectRoot.get());
    trail->setWorldPosition(from->worldPosition());
    co_await util::MovePosition(*trail, to->worldPosition(), 1);
    if (trail) trail->destroy();
  }
  if (const auto effects = _stage->GetBlockEffect(blockId))
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_champion_autoget", 0, {.useFullPath = true});
}

// The deed goes from one player's panel to the other's.
Routine MatchEffects::showTakeOver(int64_t previous, int64_t owner) {
  if (!_changeOwnershipEffect && _stage->UIEffectRoot)
    _changeOwnershipEffect =
        engine::assets::instantiate("Prefab/INGAME_EFFECT_CHANGE_OWNERSHIP", _stage->UIEffectRoot.get());
  if (!_changeOwnershipEffect) co_return;
  ApplyTeamColorForUI(*_changeOwnershipEffect, _stage->GetColorIndex(owner));
  const std::string from = std::to_string(_stage->GetHUDIndex(previous) + 1),
                    to = std::to_string(_stage->GetHUDIndex(owner) + 1);
  co_await util::DelayDeactiveByAnimation(_changeOwnershipEffect,
                                          "ingame_effect_change_ownership_hud_0" + from + "_to_hud" + to);
}

// What a buff shows by itself stands on its block already.
void MatchEffects::showBuff(int32_t blockId, int32_t buffType) {
  const Block& block = _main->ExpectBlock(blockId);
  const BUFF_INFO* buff = block.GetBuffControl().GetBuffByType(buffType);
  if (!buff) return;
  if (isBet(*buff))
    SoundManager::PlayEffect("Voice_Ingame_Batting_ex_" + std::to_string(engine::random::range(1, 6)));
  constexpr int32_t overwriting = 5;
  const auto effects = _stage->GetBlockEffect(blockId);
  if (effects && buff->buffEffectType == overwriting) effects->ClearBuffEffect(1);
  const bool isDrawn = _main->CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE &&
                       buff->causeType != -1 && buff->causeType < 1000;
  if (effects && isDrawn && buffType == BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL)
    effects->StartBuffEffect("eff_skill_Draw_Tollup");
  if (buffType == BUFF_TYPE::BFT_COLOR_MONOPOLY) start(showMonopoly(blockId, *buff));
}

Routine MatchEffects::showMonopoly(int32_t blockId, BUFF_INFO buff) {
  std::string toll = "x" + std::to_string(static_cast<int32_t>(buff.value));
  if (_main->MapLogicInfo().mapAbilityID == MAP_ABILITY_TYPE::MAT_COLORFUL) {
    if (const auto paint = object().get<ColorPaint>())
      paint->CountMonopoly(_main->ExpectBlock(blockId), _stage->GetColorIndex(buff.triggerPlayerId));
    constexpr int32_t wholeSide = 5;
    if (const MAP_COLOR_FUL_PROB* row = DataManager::get().GetMapColorfulProb(wholeSide))
      toll = StringManager::Instance().Format("color_chain_alert_desc", {row->buffValue});
    co_await engine::seconds(2);
  }
  const auto region = _stage->GetRegion(blockId);
  write(_stage->GetBlockAlert(blockId)->OnShowAlert("INGAME_ALERT_COLOR_MONOPOLY", 2.0f), "text_toll", toll);
  if (const auto alert = region->get<BlockBuffAlert>()) alert->ShowBuffAlert(2);
  for (const char* glow : {"eff_block_deal_color_monopoly", "eff_color_monopoly"}) show(region, glow, true);
}

// --- where a move has ended --------------------------------------------------------------------------------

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
    if (_main->_currentTurnUserId == playerID) {
      co_await showArrivalBuff(player, block);
      const int32_t buff = player.GetBuffInfo().buffType;
      const bool single = _main->IsGoodBlock(block.BlockType()) || _main->IsBadBlock(block.BlockType()) ||
                          buff == BUFF_TYPE::BFT_USE_SINGLE_DICE || buff == BUFF_TYPE::BFT_SLOW ||
                          buff == BUFF_TYPE::BFT_CONFUSION;
      _stage->_diceControl->ChangeDiceCount(single ? 1 : 2);
    }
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
