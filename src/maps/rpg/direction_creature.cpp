#include "maps/rpg/direction_creature.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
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

constexpr int32_t longestWalk = 8;  // more steps than that are run

}  // namespace

engine::Ref<direction_creature> direction_creature::JoinCreature(MatchStage& stage, const std::string& path,
                                                                 int32_t blockId) {
  engine::Object& board = *stage._goMapBlock;
  const auto figure = childFrom(board, "MapCreature_1", path);
  const auto clips = childFrom(board, "direction_creature", "Prefab/INGAME_DIRECTION_CREATURE");
  const auto arrow = childFrom(board, "creature_arrow", "Prefab/INGAME_CURSOR_ARRIVAL_RPG");
  if (!figure || !clips || !arrow) return {};
  auto& director = clips->getOrAdd<direction_creature>();
  director._stage = stage;
  director._ic = figure->getOrAdd<ingame_character>();
  director._goCreatureArrow = arrow;
  arrow->setActive(false);
  director.putOn(blockId);
  return director;
}

void direction_creature::putOn(int32_t blockId) const {
  _ic->CurrentBlock = blockId;
  _ic->object().setParent(_stage->GetMount(blockId).get());
  _ic->object().setPosition({});
}

engine::Routine direction_creature::walk(int32_t destBlockId, bool isForward) {
  const ingame_main& main = _stage->main();
  const int32_t distance = main.GetBlockDist(_ic->CurrentBlock, destBlockId, isForward);
  const std::string gait = distance > longestWalk ? "ingame_direction_run_" : "ingame_direction_walk_";
  AttachDestMarkToRegion(destBlockId, isForward);
  _ic->ActivePlayAni(false);
  co_await play(gait + "ready");
  for (int32_t done = 0; done < distance; ++done) {
    const BoardBlock& here = *main.GetBlock(_ic->CurrentBlock);
    const BoardBlock* next = !isForward ? here.Prev() : done == 0 ? here.NextAtFirst() : here.Next();
    if (!next) break;
    _ic->NextBlock = next->Id();
    stepsLeft_ = distance - done - 1;
    co_await play(gait + (done + 1 == distance ? "last" : "do"));
    _ic->CurrentBlock = _ic->NextBlock;
    _stage->OnPassRegion(_ic->CurrentBlock, _ic->PlayerID);
  }
  putOn(destBlockId);  // also where no way leads there
  DetachDestMarkFromRegion();
  co_await play(gait + "finish");
  _ic->ActivePlayAni(true);
}

engine::Pending direction_creature::play(const std::string& clip) const {
  object().get<engine::ClipPlayer>()->stop();
  return util::WaitAnimation(object(), clip);
}

void direction_creature::AttachDestMarkToRegion(int32_t bId, bool isGood) {
  stop("arrow");
  _goCreatureArrow->setParent(_stage->GetMount(bId).get());
  _goCreatureArrow->setPosition({});
  showPart(_goCreatureArrow, "arrival_day", isGood);
  showPart(_goCreatureArrow, "arrival_night", !isGood);
  _goCreatureArrow->setActive(true);
  playClips(_goCreatureArrow, "ingame_cursor_arrival_appear", {"ingame_cursor_arrival_idle"});
}

void direction_creature::DetachDestMarkFromRegion() {
  start(util::DelayDeactiveByAnimation(_goCreatureArrow, "ingame_cursor_arrival_disappear"), "arrow");
}

void direction_creature::DL_CharacterAnimation(std::string name) { _ic->PlayClip(name); }

void direction_creature::DL_NextRegionAnimation(std::string name) {
  _stage->RegionAnimation(_ic->NextBlock, name);
}

void direction_creature::DL_MoveCharacterPositionToNextRegion(float time) {
  _ic->SetDestination(_stage->GetMount(_ic->NextBlock)->worldPosition(), time);
}

void direction_creature::DL_AttachCharacterToNextRegion() {
  _ic->object().setParent(_stage->GetMount(_ic->NextBlock).get());
  playStep(stepsLeft_);
}

void direction_creature::DL_DetachCharacterFromCurrentRegion() {
  _ic->object().setParent(_stage->_goMapBlock.get());
}
