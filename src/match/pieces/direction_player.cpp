#include "match/pieces/direction_player.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/random.h"
#include "match/board/match_stage.h"
#include "match/board/prison_fish.h"
#include "match/board/stage_parts.h"
#include "match/buffs/lasting_looks.h"
#include "match/core/causes.h"
#include "match/core/crossing_ways.h"
#include "match/core/drop_items.h"
#include "match/core/match_pots.h"
#include "match/core/match_rules.h"
#include "match/core/players_on.h"
#include "match/effects/block_highlight.h"
#include "match/effects/board_moments.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/gaits.h"
#include "match/pieces/ingame_character.h"
#include "ui/awaited_motions.h"
#include "ui/board_sounds.h"
#include "ui/find.h"

using engine::Routine;
using Block = BoardBlock;
using Slide = ingame_character::SlideState;

namespace {

const engine::ComponentClass<direction_player> registered{
    "direction_player",
    {{"DL_CharacterAnimation", &direction_player::DL_CharacterAnimation},
     {"DL_CurrentRegionAnimation", &direction_player::DL_CurrentRegionAnimation},
     {"DL_NextRegionAnimation", &direction_player::DL_NextRegionAnimation},
     {"DL_MoveCharacterPositionToNextRegion", &direction_player::DL_MoveCharacterPositionToNextRegion},
     {"DL_AttachCharacterToCurrentRegion", &direction_player::DL_AttachCharacterToCurrentRegion},
     {"DL_AttachCharacterToNextRegion", &direction_player::DL_AttachCharacterToNextRegion},
     {"DL_DetachCharacterFromCurrentRegion", &direction_player::DL_DetachCharacterFromCurrentRegion},
     {"DL_DetachCharacterFromNextRegion", &direction_player::DL_DetachCharacterFromNextRegion}}};

const BUFF_INFO* firstBuff(const Block& block, std::initializer_list<int32_t> types) {
  for (const int32_t type : types)
    if (const BUFF_INFO* buff = block.GetBuffControl().GetBuffByType(type)) return buff;
  return nullptr;
}

}  // namespace

struct direction_player::Walk {
  const Player& player;
  const int32_t distance, cause, thrown;
  const bool forward;
  ingame_character& piece;
  const Block& start;
  std::string prefix;
  int32_t done = 0;               // steps
  std::string endAnimation = {};  // of the piece, in place of the last clip
  bool spends = false;            // looks like somebody who has to pay

  bool isFirst() const { return done == 0; }
  bool isLast() const { return done + 1 == distance; }
  int32_t buff() const { return player.GetBuffInfo().buffType; }
};

void direction_player::Init(const Player& player, MatchStage& stage) {
  stage_ = stage;
  id_ = player.PlayerID();
  player.msgMoveForward.listen(*this, &direction_player::OnMoveForward);
  player.msgMoveBackward.listen(*this, &direction_player::OnMoveBackward);
  player.msgGetTurn.listen(*this, [this](const Player&) {
    stage_->start(stage_->AttachTurnMarkToCharacter(id_), "AttachTurnMarkToCharacter");
    if (stage_->main().IsLocalPlayer(id_)) showFork(true);
  });
  player.msgLostTurn.listen(*this, [this](const Player&) { showFork(false); });
  stage.main().showState.listen(*this, [this] {
    if (stage_->main().IsOwnerTurn() && stage_->main()._currentTurnUserId == id_) showFork(true);
  });
}

// Where the way forks, an arrow shows where the player's walk will turn off.
void direction_player::showFork(bool on) const {
  const Player* player = on ? stage_->main().GetPlayer(id_) : nullptr;
  stage_->object().get<BlockHighlight>()->VisibleBlockArrow(
      player ? stage_->main().GetBlock(player->CurrentBlockId()) : nullptr);
}

Routine direction_player::OnMoveForward(const Player& player, int32_t distance, int32_t causeType) {
  return walk(player, distance, causeType, true);
}

Routine direction_player::OnMoveBackward(const Player& player, int32_t distance, int32_t causeType) {
  return walk(player, distance, causeType, false);
}

engine::Pending direction_player::play(std::string_view clip) const {
  const auto player = object().get<engine::ClipPlayer>();
  if (!player) return {};
  player->stop();  // the same one may come again
  return util::WaitAnimation(player, clip);
}

// --- a walk

Routine direction_player::walk(const Player& player, int32_t distance, int32_t causeType, bool forward) {
  const auto piece = stage_->GetIngameCharacter(id_);
  if (!piece) co_return;
  const ingame_main& main = stage_->main();
  const auto effects = stage_->GetCharEffect(id_);
  if (!forward && causeType == SKILL_TYPE::ST_COMEBACK_HOME && effects)
    effects->StartBuffEffect("eff_skill_Homecoming", 0, {.bAutoClear = false});

  co_await stage_->AttachDestMarkToRegion(id_, player.FakeCurrentBlock());
  Walk walk{.player = player,
            .distance = distance,
            .cause = causeType,
            .thrown = player.ThrowedDice,
            .forward = forward,
            .piece = *piece,
            .start = main.ExpectBlock(piece->CurrentBlock),
            .prefix = carryingClips(distance)};
  piece->ActivePlayAni(false);
  if (piece->_slideState == Slide::NONE) co_await play(walk.prefix + "ready");
  if (forward) main.OnIngameEvent(Define::INGAME_EVENT::PASS_BLOCK_START);

  for (const WayAhead& way = main.state<WayAhead>(); !way.blocks.empty(); ++walk.done) {
    const Block& next = main.ExpectBlock(way.blocks.front());
    piece->NextBlock = next.Id();
    if (forward) warnOfBuffs(next);
    if (causeType == cause::iceSlide && piece->_slideState == Slide::NONE) piece->_slideState = Slide::START;
    co_await play(beginStep(walk, next));

    piece->CurrentBlock = next.Id();
    way.takeStep();
    stage_->OnPassRegion(next.Id(), id_);
    if (next.Id() != player.CurrentBlockId()) PlayBlackCardFx(*stage_, id_, next.Id());
    if (walk.isLast()) continue;
    if (next.BlockType() == Block::BT_PRISON) ProcessPassPrison(next.Id());
    if (forward) affectOnTheWay(walk, next);
  }

  if (forward) main.OnIngameEvent(Define::INGAME_EVENT::PASS_BLOCK_END);
  if (!forward && causeType == SKILL_TYPE::ST_COMEBACK_HOME && effects)
    effects->StartBuffEffect("eff_skill_Homecoming_close");
  co_await finish(walk);
}

std::string direction_player::beginStep(Walk& walk, const Block& next) {
  constexpr int percentWhoWince = 40;  // as they pass an opponent's candy
  const bool slides = walk.piece._slideState != Slide::NONE;
  if (!slides) {
    if (walk.forward && next.BlockType() == walk.player.PlayInfo()._startBlockType)
      return walk.prefix + "pass_start";
    if (walk.piece.RemoveCharBuffByPassBlockId(next.Id()) != -1) return "ingame_direction_spend_last";
    const BUFF_INFO* candy = firstBuff(next, {BUFF_TYPE::BFT_SUGAR_HIGH_CANDY});
    if (walk.forward && !walk.isLast() && candy && isOpponent(candy->triggerPlayerId) &&
        engine::random::range(0, 100) < percentWhoWince)
      return "ingame_direction_spend_last";
  }
  if (walk.isLast()) return beginLastStep(walk, next);
  if (!slides) return walk.prefix + "do";
  melt(*stage_, walk.piece.CurrentBlock);  // the ice under the piece
  return "ingame_direction_slide_do";
}

bool direction_player::isOpponent(int64_t playerID) const {
  return !stage_->main().IsSameTeam(playerID, id_);
}

// --- the last step

std::string direction_player::beginLastStep(Walk& walk, const Block& next) {
  const bool stopped = meetObstacles(walk, next);
  slide(walk, next);
  switch (walk.piece._slideState) {
    case Slide::FINISH:
      melt(*stage_, walk.piece.CurrentBlock);
      hideSlidingEffect(walk.piece);
      return "ingame_direction_slide_do";
    case Slide::START:
      melt(*stage_, walk.piece.CurrentBlock);
      return "ingame_direction_slide_last";
    default:
      break;
  }
  if (walk.endAnimation == "push_back") return walk.prefix + "last";
  const bool takesOver = walk.forward && walk.buff() == BUFF_TYPE::BFT_STEAL_BLOCK;
  const bool isDear = next.IsEnemyBlock(id_) && !takesOver &&
                      stage_->main().GetBlockCurrentToll(&next) > global().RoomInfo.roomGameStart / 2;
  walk.spends = stopped || isDear;
  return walk.spends ? "ingame_direction_spend_last" : walk.prefix + "last";
}

// What lies on the block plays its effect on who comes there, and may change the piece's last animation.
// True: it holds the piece.
bool direction_player::meetObstacles(Walk& walk, const Block& at) const {
  const bool isEnemys = at.IsEnemyBlock(id_);
  if (walk.forward && firstBuff(at, {BUFF_TYPE::BFT_WALL, BUFF_TYPE::BFT_CHARM_WALL,
                                     BUFF_TYPE::BFT_GAMEMAP_WALL, BUFF_TYPE::BFT_WEDDING_WALL}))
    return isEnemys;
  const bool isHole = firstBuff(at, {BUFF_TYPE::BFT_BLACK_HOLE, BUFF_TYPE::BFT_ENEMY_BLACK_HOLE});
  const bool isIce = firstBuff(at, {BUFF_TYPE::BFT_ICE});
  if (!walk.forward && isHole) walk.endAnimation = "jump_out";  // a door may still turn the piece back
  if (firstBuff(at, {BUFF_TYPE::BFT_MAGIC_DOOR})) {
    const bool turnedBack = isEnemys && walk.distance < walk.thrown;
    if (turnedBack) walk.endAnimation = "push_back";
    return isEnemys && !turnedBack;
  }
  if (!walk.forward) return isHole || isIce;
  if (isHole) {
    walk.endAnimation = "jump_out";
    return true;
  }
  const auto effects = stage_->GetCharEffect(id_);
  const BUFF_INFO* candy = firstBuff(at, {BUFF_TYPE::BFT_SUGAR_HIGH_CANDY});
  if (candy && isOpponent(candy->triggerPlayerId)) {
    if (effects) effects->StartBuffEffect("Effect/Prefab/ingame/eff_candy_contact", 3, {.useFullPath = true});
    return true;
  }
  if (isIce) return true;
  for (const auto& other : playersOn(stage_->main(), at.Id())) {
    const int32_t buff = other->GetBuffInfo().buffType;
    const bool isPirate = buff == BUFF_TYPE::BFT_EMERGENCE_PIRATE && other->PlayerID() != id_;
    if (isPirate && effects) effects->StartBuffEffect("eff_skill_EmergencePirate");
    if (isPirate || (buff == BUFF_TYPE::BFT_CEREMONY && isOpponent(other->PlayerID()))) return true;
  }
  return false;
}

// Begins a slide over the ice, or ends the one that began earlier.
void direction_player::slide(Walk& walk, const Block& at) const {
  Slide::Type& state = walk.piece._slideState;
  if (state == Slide::START) {
    state = Slide::FINISH;
  } else if (state == Slide::NONE && stage_->main()._blizzardCurPlayerID == id_) {
    const auto here = stage_->GetRegion(at.Id())->find(blizzardIce);
    if (here)
      state = here->active() ? Slide::START : Slide::NONE;
    else if (walk.isFirst() && stage_->GetRegion(walk.start.Id())->find(blizzardIce))
      state = Slide::FINISH;
  }
}

Routine direction_player::finish(Walk& walk) {
  stage_->start(stage_->DetachDestMarkFromRegion(), "DetachDestMarkFromRegion");
  ingame_character& piece = walk.piece;
  const Block& at = stage_->main().ExpectBlock(piece.CurrentBlock);
  if (piece._slideState == Slide::NONE) stage_->main().moment(PieceStops{id_, at.Id()});
  if (piece._slideState == Slide::START) {
    piece.ActivePlayAni(false);
  } else if (piece._slideState == Slide::FINISH) {
    piece._slideState = Slide::NONE;
    co_await play("ingame_direction_slide_finish");
    piece.ActivePlayAni(true);
  } else if (walk.endAnimation.empty()) {
    co_await play(walk.spends ? "ingame_direction_spend_finish" : walk.prefix + "finish");
    piece.ActivePlayAni(true);
  } else {
    piece.ActivePlayAni(true);
    piece.ActiveIdleAni(false);
    stage_->start(stage_->PlayCharAnimation(id_, walk.endAnimation, walk.endAnimation == "push_back"));
  }
  welcome(at);
}

void direction_player::welcome(const Block& at) const {
  const Block::Type type = at.BlockType();
  if (isRewardBlock(at)) {
    SoundManager::PlayEffect(stage_->main().state<MatchPots>().ChargedTax > 0
                                 ? "Voice_Ingame_Moneyblock"
                                 : "Voice_Ingame_Moneyblock_Nomoney");
  } else if (isCrossing(at) && stage_->main()._currentTurnUserId == id_) {
    if (const auto alert = stage_->GetCharAlert(id_))
      alert->OnShowAlert(
          type == Block::BT_GOOD_CROSS ? "INGAME_STATUS_ALERT_GOOD" : "INGAME_STATUS_ALERT_BAD", 2.0f);
  }
}

// --- what is met on the way

// A panda stirs whenever somebody comes near, other things for opponents only.
void direction_player::warnOfBuffs(const Block& next) const {
  stir(*stage_, next.Id(), BUFF_TYPE::BFT_MECHANIC_PANDA, "eff_skill_mecha_panda_active");
  const auto lurks = [&](int32_t type) {
    const BUFF_INFO* buff = firstBuff(next, {type});
    return buff && isOpponent(buff->triggerPlayerId);
  };
  if (lurks(BUFF_TYPE::BFT_PASS_BLOCK_CURSE_CHARM) || lurks(BUFF_TYPE::BFT_PASS_BLOCK_CURSE_CHARM_SKILL))
    stir(*stage_, next.Id(), BUFF_TYPE::BFT_PASS_BLOCK_CURSE_CHARM, "anim_charm_curse_act");
  if (lurks(BUFF_TYPE::BFT_DEVIL_DOLL)) PlayAnimationDevilDollAction(*stage_, next.Id());
  if (lurks(BUFF_TYPE::BFT_PASS_BLOCK_STEAL_BLOCK)) PlayCrowBlockAnimation(*stage_, next.Id());
}

// What the mover's own buff does to the blocks and pieces on the way.
void direction_player::affectOnTheWay(const Walk& walk, const Block& block) const {
  const auto onBlock = stage_->GetBlockEffect(block.Id());
  const auto onPieces = [&](std::string_view effect, bool opponentsOnly) {
    for (const auto& other : playersOn(stage_->main(), block.Id()))
      if (!opponentsOnly || isOpponent(other->PlayerID()))
        if (const auto effects = stage_->GetCharEffect(other->PlayerID()))
          effects->StartBuffEffect(std::string(effect));
  };
  switch (walk.buff()) {
    case BUFF_TYPE::BFT_GET_DROP_ITEM_ON_MOVE_ROUTE:
      stage_->main().moment(GiftWithinReach{walk.player.PlayerID(), block.Id()});
      break;
    case BUFF_TYPE::BFT_TOUR:
      if (!block.IsEmpty() && onBlock) onBlock->StartBuffEffect("eff_skill_Tour2");
      break;
    case BUFF_TYPE::BFT_DISCHARGE:
      if (walk.cause != SKILL_TYPE::ST_WIND_RUN) onPieces("eff_skill_Discharge_2", true);
      break;
    case BUFF_TYPE::BFT_GET_EMPTY_CITY_PASSED_COUNT:
      onPieces("eff_skill_StealWealth", false);
      break;
    default:
      break;
  }
}

void direction_player::ProcessPassPrison(int32_t blockId) const {
  if (playersOn(stage_->main(), blockId).empty()) changeFish(*stage_->GetRegion(blockId));
}

void direction_player::hideSlidingEffect(const ingame_character& piece) const {
  const auto& body = piece.RenderObject();
  if (const auto effect =
          body ? childFrom(*body, "eff_char_sliding", "Effect/Prefab/skill/eff_char_sliding") : nullptr)
    util::DelayDeactiveByEffectAlive(effect);
}

// --- for the clips

void direction_player::DL_CharacterAnimation(std::string name) { stage_->CharacterAnimation(id_, name); }

void direction_player::DL_CurrentRegionAnimation(std::string name) {
  stage_->RegionAnimation(stage_->GetIngameCharacter(id_)->CurrentBlock, name);
}

void direction_player::DL_NextRegionAnimation(std::string name) {
  stage_->RegionAnimation(stage_->GetIngameCharacter(id_)->NextBlock, name);
}

void direction_player::DL_MoveCharacterPositionToNextRegion(float time) {
  const auto mount = stage_->GetMount(stage_->GetIngameCharacter(id_)->NextBlock);
  if (mount) stage_->MoveCharacterPosition(id_, mount->worldPosition(), time);
}

void direction_player::DL_AttachCharacterToCurrentRegion() {
  stage_->AttachCharacterTo(id_, stage_->GetMount(stage_->GetIngameCharacter(id_)->CurrentBlock));
}

void direction_player::DL_AttachCharacterToNextRegion() {
  const auto piece = stage_->GetIngameCharacter(id_);
  stage_->AttachCharacterTo(id_, stage_->GetMount(piece->NextBlock));
  // The way ahead still begins with the block of this step.
  const auto ahead = static_cast<int32_t>(stage_->main().state<WayAhead>().blocks.size());
  if (piece->_slideState == Slide::NONE) playStep(ahead - 1);
}

void direction_player::DL_DetachCharacterFromCurrentRegion() {
  stage_->DetachCharacterFrom(id_, stage_->GetMount(stage_->GetIngameCharacter(id_)->CurrentBlock));
}

void direction_player::DL_DetachCharacterFromNextRegion() {
  stage_->DetachCharacterFrom(id_, stage_->GetMount(stage_->GetIngameCharacter(id_)->NextBlock));
}
