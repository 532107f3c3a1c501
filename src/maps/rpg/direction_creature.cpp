#include "maps/rpg/direction_creature.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/pieces/gaits.h"
#include "match/pieces/ingame_character.h"
#include "ui/awaited_motions.h"
#include "ui/board_sounds.h"

namespace {

const engine::ComponentClass<direction_creature> registered{
    "direction_creature",
    {{"DL_CharacterAnimation", &direction_creature::DL_CharacterAnimation},
     {"DL_NextRegionAnimation", &direction_creature::DL_NextRegionAnimation},
     {"DL_MoveCharacterPositionToNextRegion", &direction_creature::DL_MoveCharacterPositionToNextRegion},
     {"DL_AttachCharacterToNextRegion", &direction_creature::DL_AttachCharacterToNextRegion},
     {"DL_DetachCharacterFromCurrentRegion", &direction_creature::DL_DetachCharacterFromCurrentRegion}}};

}  // namespace

engine::Ref<direction_creature> direction_creature::JoinCreature(MatchStage& stage, const std::string& path,
                                                                 int32_t blockId) {
  engine::Object& board = *stage._goMapBlock;
  const auto figure = childFrom(board, "MapCreature_1", path);
  const auto clips = childFrom(board, "direction_creature", "Prefab/INGAME_DIRECTION_CREATURE");
  const auto arrow = childFrom(board, "creature_arrow", "Prefab/INGAME_CURSOR_ARRIVAL_RPG");
  if (!figure || !clips || !arrow) return {};
  auto& director = clips->getOrAdd<direction_creature>();
  director.stage_ = stage;
  director.ic_ = figure->getOrAdd<ingame_character>();
  director.goCreatureArrow_ = arrow;
  arrow->setActive(false);
  director.putOn(blockId);
  return director;
}

void direction_creature::putOn(int32_t blockId) const {
  ic_->CurrentBlock = blockId;
  ic_->object().setParent(stage_->GetMount(blockId).get());
  ic_->object().setPosition({});
}

engine::Routine direction_creature::walk(int32_t destBlockId, bool isForward) {
  const ingame_main& main = stage_->main();
  const int32_t distance = main.GetBlockDist(ic_->CurrentBlock, destBlockId, isForward);
  const std::string gait = carryingClips(distance);
  AttachDestMarkToRegion(destBlockId, isForward);
  ic_->ActivePlayAni(false);
  co_await play(gait + "ready");
  for (int32_t done = 0; done < distance; ++done) {
    const BoardBlock& here = *main.GetBlock(ic_->CurrentBlock);
    const BoardBlock* const ahead = done == 0 ? here.NextAtFirst() : here.Next();
    const BoardBlock* const next = isForward ? ahead : here.Prev();
    if (!next) break;
    ic_->NextBlock = next->Id();
    stepsLeft_ = distance - done - 1;
    co_await play(gait + (done + 1 == distance ? "last" : "do"));
    ic_->CurrentBlock = ic_->NextBlock;
    stage_->OnPassRegion(ic_->CurrentBlock, ic_->PlayerID);
  }
  putOn(destBlockId);  // also where no way leads there
  DetachDestMarkFromRegion();
  co_await play(gait + "finish");
  ic_->ActivePlayAni(true);
}

engine::Pending direction_creature::play(const std::string& clip) const {
  object().get<engine::ClipPlayer>()->stop();
  return util::WaitAnimation(object(), clip);
}

void direction_creature::AttachDestMarkToRegion(int32_t blockId, bool isForward) {
  stop("arrow");
  goCreatureArrow_->setParent(stage_->GetMount(blockId).get());
  goCreatureArrow_->setPosition({});
  showPart(goCreatureArrow_, "arrival_day", isForward);
  showPart(goCreatureArrow_, "arrival_night", !isForward);
  goCreatureArrow_->setActive(true);
  playClips(goCreatureArrow_, "ingame_cursor_arrival_appear", {"ingame_cursor_arrival_idle"});
}

void direction_creature::DetachDestMarkFromRegion() {
  start(util::DelayDeactiveByAnimation(goCreatureArrow_, "ingame_cursor_arrival_disappear"), "arrow");
}

void direction_creature::DL_CharacterAnimation(std::string name) { ic_->PlayClip(name); }

void direction_creature::DL_NextRegionAnimation(std::string name) {
  stage_->RegionAnimation(ic_->NextBlock, name);
}

void direction_creature::DL_MoveCharacterPositionToNextRegion(float time) {
  ic_->SetDestination(stage_->GetMount(ic_->NextBlock)->worldPosition(), time);
}

void direction_creature::DL_AttachCharacterToNextRegion() {
  ic_->object().setParent(stage_->GetMount(ic_->NextBlock).get());
  playStep(stepsLeft_);
}

void direction_creature::DL_DetachCharacterFromCurrentRegion() {
  ic_->object().setParent(stage_->_goMapBlock.get());
}
