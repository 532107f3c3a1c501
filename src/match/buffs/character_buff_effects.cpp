#include "match/buffs/character_buff_effects.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/status_marks.h"
#include "match/buffs/trails.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/character_buffs.h"
#include "match/core/match_views.h"
#include "match/core/players_on.h"
#include "match/core/whole_number.h"
#include "match/effects/player_marks.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_buffs.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

const engine::ComponentClass<CharacterBuffEffects> registered{"CharacterBuffEffects"};
const MatchView<CharacterBuffEffects> matchView{ViewOrder::characterBuffs};

// How long an effect stays: until the buff goes, or until its particles are gone.
constexpr bool kept = true, once = false;

struct Start {
  int32_t buffType;
  const char* effect;
  bool isKept = once;
  const char* then = nullptr;  // stays afterwards
};
constexpr Start starts[] = {
    {BUFF_TYPE::BFT_APPLY_TOLL_DECREASE, "eff_skill_Discount_Coupon_1"},
    {BUFF_TYPE::BFT_FEVER_STAGE, "eff_skill_Discount_Coupon_1"},
    {BUFF_TYPE::BFT_FIX_DOUBLE_DICE, "eff_skill_Haste"},
    {BUFF_TYPE::BFT_FIX_DOUBLE_DICE_BUFF, "eff_skill_Haste"},
    {BUFF_TYPE::BFT_GET_MONEY_BY_DICE, "eff_skill_Dice_of_blessing_1"},
    {BUFF_TYPE::BFT_LOSE_MONEY_BY_DICE, "eff_skill_Divine_Judgment_1"},
    {BUFF_TYPE::BFT_SPEEDING, "eff_skill_Speeding_1"},
    {BUFF_TYPE::BFT_HIGH_JUMP, "eff_skill_High_Jump"},
    {BUFF_TYPE::BFT_LUCKY_SEVEN, "eff_skill_Lucky_Seven_1"},
    {BUFF_TYPE::BFT_TOUR, "eff_skill_Tour1"},
    {BUFF_TYPE::BFT_SHIPWRECK, "eff_skill_Shipwreck"},
    {BUFF_TYPE::BFT_CONFUSION, "eff_skill_CompassDisappeared"},
    {BUFF_TYPE::BFT_AVOID_ENEMY_CITY, "eff_skill_CrewRecruitment"},
    {BUFF_TYPE::BFT_ARRIVE_ENEMY_BLOCK, "eff_skill_MapOfNavy"},
    {BUFF_TYPE::BFT_BROKEN_BREAK, "eff_skill_MapOfNavy"},
    {BUFF_TYPE::BFT_ARRIVE_ENEMY_BLOCK_AURA_DRESS, "eff_skill_MapOfNavy"},
    {BUFF_TYPE::BFT_EMERGENCE_PIRATE, "eff_skill_EmergencePirate"},
    {BUFF_TYPE::BFT_FIX_DOUBLE_DICE_AND_JUMP, "eff_skill_Flight"},
    {BUFF_TYPE::BFT_RUBBER_PULL, "eff_skill_Rubber1"},
    {BUFF_TYPE::BFT_INTO_THE_MIRROR, "eff_skill_IntoTheMirror"},
    {BUFF_TYPE::BFT_AVOID_ENEMY_BLOCK_MYBLOCK_SUMMON_ENEMY, "eff_skill_IntoTheMirror"},
    {BUFF_TYPE::BFT_NO_ENTRY, "eff_skill_NoEntry"},
    {BUFF_TYPE::BFT_CRAPSHOOT_OF_DUVEV, "eff_skill_CrapshootOfDuvev_1"},
    {BUFF_TYPE::BFT_HORROR_SPEEDING, "eff_skill_HorrorSpeeding_1"},
    {BUFF_TYPE::BFT_SMALL_TORNADO, "eff_skill_SmallTornado_1"},
    {BUFF_TYPE::BFT_SMALL_TORNADO_CITY, "eff_skill_SmallTornado_1"},
    {BUFF_TYPE::BFT_POWER_UP, "eff_skill_PowerUp_1"},
    {BUFF_TYPE::BFT_INCREASE_TOLL_BY_DICE_NUM, "eff_skill_PowerUp_1"},
    {BUFF_TYPE::BFT_TWO_SPA, "eff_skill_PowerUp_1"},
    {BUFF_TYPE::BFT_TRINITY_FORCE, "eff_skill_PowerUp_1"},
    {BUFF_TYPE::BFT_BAN_PASS_BY_2, "eff_skill_FlyCharacter"},
    {BUFF_TYPE::BFT_SECRET_DOOR, "eff_skill_SecretDoor"},
    {BUFF_TYPE::BFT_GIRL_CRUSH, "eff_skill_Curse"},
    {BUFF_TYPE::BFT_SOLITUDE, "eff_skill_Curse"},
    {BUFF_TYPE::BFT_PENALTY, "eff_skill_Curse"},
    {BUFF_TYPE::BFT_SLOW_N_DECREASE_GOODS_ACTIVE_RATE, "eff_skill_great_slow"},
    {BUFF_TYPE::BFT_RUBBER_PULL_REVERSE, "eff_skill_rubber_reverse_1"},
    {BUFF_TYPE::BFT_LIMIT_UPGRADE_BLOCK, "eff_skill_Green_Belt", kept},
    {BUFF_TYPE::BFT_POWER_BUILD, "eff_skill_PowerBuild1", kept},
    {BUFF_TYPE::BFT_FRAUD_DEAL, "Eff_skill_FraudDeal1", kept},
    {BUFF_TYPE::BFT_PUSH_MAN, "eff_skill_Pushman", kept},
    {BUFF_TYPE::BFT_BAN_PASS_BY, "eff_skill_YourStop_1", kept},
    {BUFF_TYPE::BFT_BLACK_OUT, "eff_skill_BlackOut", kept},
    {BUFF_TYPE::BFT_SLOW, "eff_skill_Slow", kept},
    {BUFF_TYPE::BFT_FUNDAGE_COLLECTION, "eff_skill_XmarsMoney_1", kept},
    {BUFF_TYPE::BFT_DICEUPCHAR, "eff_skill_Diceupchar_1", kept},
    {BUFF_TYPE::BFT_DICE_ODD_MOVE_ENEMY, "eff_skill_Diceupchar_1", kept},
    {BUFF_TYPE::BFT_DISCHARGE, "eff_skill_Discharge_1", kept},
    {BUFF_TYPE::BFT_WHAT_A_LUCKY, "eff_skill_Discharge_1", kept},
    {BUFF_TYPE::BFT_PSYCHOKINESIS, "eff_skill_Discharge_1", kept},
    {BUFF_TYPE::BFT_PSYCHOKINESIS_INFI, "eff_skill_Discharge_1", kept},
    {BUFF_TYPE::BFT_PSYCHOKINESIS_EDITION, "eff_skill_Discharge_1", kept},
    {BUFF_TYPE::BFT_HOSTAGE_UNTIL_GET_SKILL, "eff_skill_SecuringHostages", kept},
    {BUFF_TYPE::BFT_WANTED_UNTIL_PASS_START, "eff_skill_BountyWanted_1", kept},
    {BUFF_TYPE::BFT_MOVE_TO_BLOCK_PASS_START, "eff_skill_BountyWanted_1", kept},
    {BUFF_TYPE::BFT_ROZIVAR_PUSH, "eff_skill_PushOfRozivar_1", kept},
    {BUFF_TYPE::BFT_MOVE_RANDOM_ON_CLEAR, "eff_skill_RevengeOfRedizi_1", kept},
    {BUFF_TYPE::BFT_MOVE_RANDOM_ON_LESS_DICE, "eff_skill_RevengeOfRedizi_1", kept},
    {BUFF_TYPE::BFT_FIX_POSITION, "eff_skill_MischiefOfRuzadavad_1", kept},
    {BUFF_TYPE::BFT_SEA_FISHING, "eff_skill_SeaFishing_1", kept},
    {BUFF_TYPE::BFT_NEW_TOWN, "eff_skill_newtown_1", kept},
    {BUFF_TYPE::BFT_UNKNOWN_ADDRESSEE, "eff_Skill_UnknownAddressee", kept},
    {BUFF_TYPE::BFT_ENEMY_TURN_MYBLOCK_SUMMON_ENEMY, "eff_skill_Abracadabra", kept},
    {BUFF_TYPE::BFT_SUPER_COUNTER, "eff_skill_SuperCounter", once, "eff_skill_SuperCounter2"},
    {BUFF_TYPE::BFT_FREEZE, "eff_skill_Freeze_1", once, "eff_skill_Freeze_2"},
    {BUFF_TYPE::BFT_DOLL, "eff_skill_Doll_1", once, "eff_skill_Doll_2"},
    {BUFF_TYPE::BFT_DOLL_REVERSE, "eff_skill_Doll_1", once, "eff_skill_Doll_2"},
    {BUFF_TYPE::BFT_CURSED_DOLL, "eff_skill_cursed_doll_1", once, "eff_skill_cursed_doll_2"},
    {BUFF_TYPE::BFT_GET_EMPTY_CITY_PASSED_COUNT, "eff_skill_OvertakingExpert"},
};

// These hang beside the piece, not below it, so that they don't turn with it.
constexpr Start upright[] = {
    {BUFF_TYPE::BFT_FIX_ODD_DICE, "eff_skill_AllOdd"},
    {BUFF_TYPE::BFT_FIX_EVEN_DICE, "eff_skill_AllEven"},
    {BUFF_TYPE::BFT_MOVE_THE_BLESSING, "eff_skill_MovetheBlessing1", kept},
    {BUFF_TYPE::BFT_DICECONTROL, "eff_skill_DiceControl"},
    {BUFF_TYPE::BFT_DICE_CONTROL_BY_BLOCK_COUNT, "eff_skill_DiceOfVeruzivuzavi"},
};

const buffEffect_control::How stays{.bAutoClear = false};

// Shows one of the numbers that the effect has, and hides the others.
void showNumber(const buffEffect_control& effects, int64_t shown) {
  const auto& effect = effects.CurBuffEffect();
  const auto numbers = effect ? effect->find("number") : nullptr;
  if (!numbers) return;
  for (size_t i = 0; i < numbers->childCount(); ++i)
    numbers->child(i).setActive(numbers->child(i).name() == "number_" + std::to_string(shown));
}

}  // namespace

void CharacterBuffEffects::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().joined.listen(*this, [this](const Player& player) {
    player.buffChanged.listen(*this, &CharacterBuffEffects::change);
    shown_[player.PlayerID()] = player.GetBuffInfo().buffType;
  });
  stage_->main().showState.listen(*this, [this] {
    const ingame_main& main = stage_->main();
    for (const auto& player : main._players) {
      showState(*player);
      showOnBoard(*player);
    }
    const Player* inTurn = main.GetPlayer(main._currentTurnUserId);
    if (!inTurn || inTurn->Bankruptcy) return;
    RefreshFinalBlowEffect(*stage_, *inTurn);
    RefreshSleepWalkingEffect(*stage_, inTurn);
  });
  stage_->main().after<P_GC_REMOVE_BUFF_FROM_CHAR>(*this, &CharacterBuffEffects::afterRemoval);
  stage_->main().after<P_GC_REMOVE_CHAR_BUFF_BY_PASS_BLOCK>(
      *this, [this](const P_GC_REMOVE_CHAR_BUFF_BY_PASS_BLOCK& p) {
        if (const auto piece = stage_->GetIngameCharacter(p.playerID))
          piece->AddRemoveCharBuffByPassBlockId(p.blockID);
      });
}

// Without the buff the coming throw may be made with other dice.
void CharacterBuffEffects::afterRemoval(const P_GC_REMOVE_BUFF_FROM_CHAR& p) const {
  const ingame_main& main = stage_->main();
  if (main.IsOwnerTurn() && p.targetPlayerID == main._currentTurnUserId)
    stage_->_diceControl->followBuff(p.enableSecondDice);
}

Routine CharacterBuffEffects::change(const Player& player, int32_t causeType) {
  const BUFF_INFO buff = player.GetBuffInfo();
  const int32_t last = std::exchange(shown_[player.PlayerID()], buff.buffType);
  const bool isNew = causeType != -1;
  if (last != BUFF_TYPE::BFT_NONE && (isNew || last != buff.buffType)) end(player, last);
  if ((isNew || last != buff.buffType) && player.PlayerID() == stage_->main()._currentTurnUserId &&
      ingame_main::IsIgnoreCameraZoomByBuff(buff.buffType))
    stage_->_isIgnoreCameraZoom = true;
  if (isNew && buff.buffType != BUFF_TYPE::BFT_GET_DROP_ITEM_ON_MOVE_ROUTE)
    co_await begin(player, buff, causeType);
}

void CharacterBuffEffects::showState(const Player& player) const {
  const auto effects = stage_->GetCharEffect(player.PlayerID());
  if (!effects) return;
  const int32_t type = player.GetBuffInfo().buffType;
  for (const Start& start : starts)
    if (start.buffType == type && (start.then || start.isKept))
      effects->StartBuffEffect(start.then ? start.then : start.effect, 0, stays);
  for (const Start& start : upright)
    if (start.buffType == type && start.isKept)
      effects->StartBuffEffect(start.effect, 0, {.bAutoClear = false, .bAttachParent = true});
  using enum BUFF_TYPE::Type;
  if (cause::isAnyOf(type, {BFT_STEAL_BLOCK, BFT_TYRANT, BFT_INSPIRATION, BFT_INSPIRATION_MAX}))
    effects->StartBuffEffect("eff_skill_Robbery_2", 0, stays);
  if (cause::isAnyOf(type, {BFT_MARIONETTE, BFT_MARIONETTE_CLEAR_TURNEND, BFT_SLEEP_WALKING}))
    effects->StartBuffEffect("eff_skill_Doll_2", 0, stays);
  if (player.GetBuffInfo().causeType == SKILL_TYPE::ST_ALERADY_DEATH)  // its curse stays
    effects->StartBuffEffect(curseOfTheDead, 0, stays);
}

// Whatever else has been shown on a piece took the place of what stays there. The dead rise before their curse ends.
void CharacterBuffEffects::update() {
  for (const auto& player : stage_->main()._players) {
    const auto effects = stage_->GetCharEffect(player->PlayerID());
    const bool isDead = player->GetBuffInfo().causeType == SKILL_TYPE::ST_ALERADY_DEATH;
    if (effects && !effects->CurBuffEffect() && !isDead) showState(*player);
  }
}

// Shows what stays on the board and on the other pieces while the buff lasts.
void CharacterBuffEffects::showOnBoard(const Player& player) const {
  const ingame_main& main = stage_->main();
  const int64_t id = player.PlayerID();
  switch (player.GetBuffInfo().buffType) {
    case BUFF_TYPE::BFT_U_TURN:
      if (const BoardBlock* block = main.GetBlock(player.CurrentBlockId())) face(player, block->Prev());
      break;
    case BUFF_TYPE::BFT_LONG_JUMP:
      if (main.IsLocalPlayer(id))
        stage_->_particleEffectRoot->get<buffEffect_control>()->StartBuffEffect("eff_skill_longjump1", 0,
                                                                                stays);
      break;
    case BUFF_TYPE::BFT_BET_WINNIG_MOVE:
      onBlocks(BetMarks::onCity, [&](const BoardBlock& block) { return isOpponentsCity(block, id); });
      for (const auto& other : opponentsOf(main, id))
        if (const auto mark = stage_->GetCharEffect(other->PlayerID()))
          mark->StartBuffEffect(BetMarks::onPiece, 1, stays);
      break;
    case BUFF_TYPE::BFT_MARIONETTE:
    case BUFF_TYPE::BFT_MARIONETTE_CLEAR_TURNEND:
      onBlocks(BetMarks::onCity, [&](const BoardBlock& block) { return isCityOf(block, id); });
      break;
    default:
      break;
  }
}

Routine CharacterBuffEffects::shoot(int64_t from, int64_t to) {
  const auto shooter = stage_->GetIngameCharacter(from), target = stage_->GetIngameCharacter(to);
  if (!shooter || !target) co_return;
  co_await Trails::of(*stage_).StartTrailEffect(shooter->object().worldPosition(),
                                                target->object().worldPosition(),
                                                "Effect/Prefab/skill/eff_skill_AnestheticShotsFired");
}

// --- when a buff begins

Routine CharacterBuffEffects::begin(const Player& player, BUFF_INFO buff, int32_t causeType) {
  const auto effects = stage_->GetCharEffect(player.PlayerID());
  if (!effects) co_return;
  const ingame_main& main = stage_->main();
  const int64_t id = player.PlayerID();
  constexpr int32_t targeted = cause::mapRule(1), aimedByPaper = cause::paper(2002);
  if (causeType == aimedByPaper) lightUpPanel(*stage_, id);
  if (causeType == targeted) co_await markAsTarget(*stage_, id);
  if (!effects || player.GetBuffInfo().buffType != buff.buffType) co_return;  // the buff is gone already
  showOnBoard(player);

  for (const Start& start : starts)
    if (start.buffType == buff.buffType) {
      co_await effects->StartBuffEffect(start.effect, 0, {.bAutoClear = !start.isKept});
      if (start.then && effects && player.GetBuffInfo().buffType == buff.buffType)
        effects->StartBuffEffect(start.then, 0, stays);
      co_return;
    }
  for (const Start& start : upright)
    if (start.buffType == buff.buffType) {
      effects->StartBuffEffect(start.effect, 0, {.bAutoClear = !start.isKept, .bAttachParent = true});
      if (buff.buffType == BUFF_TYPE::BFT_DICECONTROL) showNumber(*effects, wholeNumber(buff.value));
      if (buff.buffType == BUFF_TYPE::BFT_DICE_CONTROL_BY_BLOCK_COUNT)
        showNumber(*effects, main.GetOwnedBlockCount(id, ingame_main::OWNED::ALL, false));
      co_return;
    }
  co_await beginInItsOwnWay(player, buff, causeType);
}

Routine CharacterBuffEffects::beginInItsOwnWay(const Player& player, BUFF_INFO buff, int32_t causeType) {
  const int64_t id = player.PlayerID();
  if (isCurse(buff.buffType)) co_return co_await curse(id, causeType);
  const auto effects = stage_->GetCharEffect(id);
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_CITY_TOUR:
      if (const auto block = stage_->GetBlockEffect(player.CurrentBlockId()))
        block->StartBuffEffect("eff_skill_City_Visit");
      break;
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE_BY_TURN:
      if (buff.value != 0) effects->StartBuffEffect("eff_skill_MoreAndMore");
      break;
    case BUFF_TYPE::BFT_TRICKSTAR:
    case BUFF_TYPE::BFT_TRICKSTAR_FORCE:
    case BUFF_TYPE::BFT_TRICKSTAR_FORCE_TOLL_ZERO:
      effects->StartBuffEffect("eff_skill_trickstar", 0, {.aniStr = "eff_skill_trickstar"});
      break;
    case BUFF_TYPE::BFT_CURSE_OF_BEING_A_2ND:
      effects->StartBuffEffect("eff_skill_1st_is_mine", 0, {.aniStr = "eff_skill_1st_is_mine_02"});
      break;
    case BUFF_TYPE::BFT_INSPIRATION:
    case BUFF_TYPE::BFT_INSPIRATION_MAX:
      co_await effects->StartBuffEffect("eff_skill_MapOfNavy_2");
      if (player.GetBuffInfo().buffType != buff.buffType) co_return;
      [[fallthrough]];
    case BUFF_TYPE::BFT_STEAL_BLOCK:
    case BUFF_TYPE::BFT_TYRANT:
      if (const auto marks = object().get<PlayerMarks>()) marks->start(marks->StartStealBlockBuffEffect(id));
      break;
    case BUFF_TYPE::BFT_U_TURN:
      effects->StartBuffEffect("eff_skill_Uturn");
      break;
    case BUFF_TYPE::BFT_BAN_BUYOUT:
      co_await shoot(buff.triggerPlayerId, id);
      if (effects) effects->StartBuffEffect("eff_skill_AnestheticShotsFired_2");
      break;
    case BUFF_TYPE::BFT_SLEEP_WALKING:
      SleepWalkingEffect(*stage_);
      [[fallthrough]];
    case BUFF_TYPE::BFT_MARIONETTE:
    case BUFF_TYPE::BFT_MARIONETTE_CLEAR_TURNEND:
      effects->StartBuffEffect("eff_skill_Doll_2", 0, stays);
      break;
    case BUFF_TYPE::BFT_FINAL_BLOW:
      RefreshFinalBlowEffect(*stage_, player);
      break;
    default:
      break;
  }
}

// Some skills have a curse of their own.
Routine CharacterBuffEffects::curse(int64_t playerID, int32_t causeType) {
  constexpr int32_t aimedCurse = cause::buff(101);
  const auto effects = stage_->GetCharEffect(playerID);
  const ingame_main& main = stage_->main();
  MatchToasts::of(stage_->main()).showCharmOf(causeType);
  if (causeType == aimedCurse) {
    co_await lightUpPanel(*stage_, playerID);
    if (effects) effects->StartBuffEffect("eff_skill_Curse");
  } else if (main.CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE) {
    effects->StartBuffEffect(cause::isSkill(causeType) ? "eff_skill_Draw_Curse" : "eff_skill_Curse");
  } else if (causeType == SKILL_TYPE::ST_LEAVE_IT_TO_CHANCE) {
    effects->StartBuffEffect("eff_skill_LeaveItToChance1");
  } else if (causeType == SKILL_TYPE::ST_ALERADY_DEATH) {
    effects->StartBuffEffect(curseOfTheDead, 0, stays);
  } else if (causeType == SKILL_TYPE::ST_FEVER_STAGE) {
    if (const auto block = stage_->GetBlockEffect(main.ExpectPlayer(playerID).CurrentBlockId()))
      co_await block->StartBuffEffect("eff_skill_target_block");
    if (effects) co_await effects->StartBuffEffect("eff_skill_Curse");
  } else {
    effects->StartBuffEffect("eff_skill_Curse");
  }
}

void CharacterBuffEffects::onBlocks(std::string_view effect,
                                    const std::function<bool(const BoardBlock&)>& test) const {
  for (const auto& block : stage_->main()._blocks) {
    if (!test(*block)) continue;
    if (const auto effects = stage_->GetBlockEffect(block->Id()))
      effects->StartBuffEffect(std::string(effect), 0, stays);
  }
}

// --- when a buff ends

void CharacterBuffEffects::end(const Player& player, int32_t buffType) {
  const auto effects = stage_->GetCharEffect(player.PlayerID());
  if (effects) effects->ClearBuffEffect();
  switch (buffType) {
    case BUFF_TYPE::BFT_U_TURN:
    case BUFF_TYPE::BFT_CONFUSION:
    case BUFF_TYPE::BFT_DOLL_REVERSE:
      if (const BoardBlock* block = stage_->main().GetBlock(player.CurrentBlockId()))
        face(player, block->Next());
      break;
    case BUFF_TYPE::BFT_LONG_JUMP:
      stage_->_particleEffectRoot->get<buffEffect_control>()->ClearBuffEffect();
      break;
    case BUFF_TYPE::BFT_BET_WINNIG_MOVE:
      for (const auto& other : stage_->main()._players)
        if (const auto mark = stage_->GetCharEffect(other->PlayerID()))
          for (const auto& [slot, name] : {std::pair(0, BetMarks::strikesCity),
                                           {0, BetMarks::onPiece},
                                           {1, BetMarks::onPiece},
                                           {1, BetMarks::strikesPiece}})
            if (mark->IsShown(slot, name)) mark->ClearBuffEffect(slot);
      [[fallthrough]];
    case BUFF_TYPE::BFT_MARIONETTE:
    case BUFF_TYPE::BFT_MARIONETTE_CLEAR_TURNEND:
      clearBlocks({BetMarks::onCity, BetMarks::strikesCity});
      for (const auto& other : stage_->main()._players)
        if (other.get() != &player) showOnBoard(*other);  // their marks look the same
      break;
    case BUFF_TYPE::BFT_FINAL_BLOW:
    case BUFF_TYPE::BFT_SLEEP_WALKING:
      clearMarks(*stage_, buffType);
      break;
    case BUFF_TYPE::BFT_FREEZE:
      if (effects) effects->StartBuffEffect("eff_skill_Freeze_3");
      break;
    default:
      break;
  }
}

void CharacterBuffEffects::clearBlocks(std::initializer_list<std::string_view> names) {
  for (const auto& block : stage_->main()._blocks)
    if (const auto effects = stage_->GetBlockEffect(block->Id()))
      for (const std::string_view name : names)
        if (effects->IsShown(0, name)) effects->ClearBuffEffect(0);
}

void CharacterBuffEffects::face(const Player& player, const BoardBlock* block) const {
  const auto piece = stage_->GetIngameCharacter(player.PlayerID());
  const auto mount = block ? stage_->GetMount(block->Id()) : nullptr;
  if (piece && mount) piece->Face(mount->worldPosition().x > piece->object().worldPosition().x);
}
