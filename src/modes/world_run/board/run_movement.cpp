// The character on the ring: how it is made, and how it gets from block to block.
#include "app/game_global.h"
#include "data/records/rows_character.h"
#include "data/records/rows_world_run.h"
#include "data/settings/mode_settings.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/tween.h"
#include "items/owned/inventory.h"
#include "match/board/fixed_character.h"
#include "match/pieces/gaits.h"
#include "match/pieces/piece_character.h"
#include "match/team_colors.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_event_ctrl.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "ui/awaited_motions.h"
#include "ui/item_models.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Kind = BLOCK_RUN_INFO::Kind;

namespace {

constexpr int32_t blockCount = USER_WORLD_RUN_INFO_RX::blockCount;
constexpr engine::Vec3 arrowPlace{0, 2.448236f, -2.239998f};

}  // namespace

// --- blocks

Ref<BlockRun> RunController::GetBlockRunByIndex(int32_t index) const {
  // Null until Load has made the ring, so callers test the result.
  return _worldMapRunCtrl ? _worldMapRunCtrl->GetBlock(index) : nullptr;
}

Ref<BlockRun> RunController::GetCurrentBlockRun() const {
  return GetBlockRunByIndex(ownRun().currentcharacterBlockIndex);
}

int32_t RunController::GetIndexByMoveCount(int32_t moveCount) {
  // The remainder keeps its sign in C++: from block 1, three back gives -2, and adding blockCount
  // turns that into the second block from the end.
  const int32_t index = (ownRun().currentcharacterBlockIndex + moveCount) % blockCount;
  return index < 0 ? index + blockCount : index;
}

// --- making the character

Ref<Object> RunController::CreateCharacter() {
  const auto owned = inventory().GetCharacter(global().EquipInfo.character.seq, true);
  // A character that is not found in the inventory becomes -1, which leaves the choice to
  // characterOrFirst. Without a row there is no character at all, and the scene runs on without
  // one.
  const ITEM_CHARACTER* row = characterOrFirst(owned ? owned->iteminfo_char_ID() : -1);
  if (!row) return nullptr;

  const bool isSolid = util::isSolid(*row) || row == tables().DefaultItemCharacter();
  const int32_t fixed = gameState<FixedCharacter>().fixCharID;
  const std::string own = util::characterModelPath(*row, isSolid);
  // A fixed character replaces only the model; name, landmark and the rest still come from the
  // player's own row.
  const util::Model model =
      fixed != -1 ? util::solidCharacterModel(fixed) : util::GetCharacterResourceObject(own);

  Object& piece = Object::create("Char_" + std::to_string(row->itemInfoID), characterParentGo_.get());
  if (const auto block = GetCurrentBlockRun(); block && block->_characterMountGo) {
    piece.setWorldPosition(block->_characterMountGo->worldPosition());
    piece.setScale(block->_characterMountGo->worldScale());  // as large as the blocks are
  }
  if (const auto body = engine::assets::instantiate(model.path, &piece)) body->setName(pieceBody);

  auto& character = piece.add<ingame_character>();
  character.ColorIndex = 0;
  // Only a first value; Initialize moves the character to its real block afterwards.
  character.CurrentBlock = 0;
  const auto& shown = character.RenderObject();
  // A solid character counts as 3D only if its model really has a "main_3d" part. SrcScale and the
  // 3D team color depend on this.
  character.Use3D = isSolid && shown && shown->find("main_3d");  // the model may be flat all the same
  if (character.Use3D) character.SrcScale = shown->scale();
  character.LandMarkPrefab = row->landmarkPrefabName.str();
  character.UseDefaultCharPrefab = model.isCommon;
  ApplyTeamColor(piece, character.ColorIndex);
  if (character.Use3D) ApplyTeamColor3D(piece, character.ColorIndex);
  character.ActiveIdleAni(true);
  return piece;
}

// --- walking

Routine RunController::DirectionMoveForward(int32_t distance) {
  return DirectionMove(distance, &BlockRun::Next);
}

Routine RunController::DirectionMoveBackward(int32_t distance) {
  // The server's -1 becomes 1 step along Prev, since DirectionMove counts upwards and takes the
  // direction from `step`.
  return DirectionMove(-distance, &BlockRun::Prev);
}

// Plays a ready clip, one clip for each block and a landing clip, each awaited. A distance of 0
// skips the steps but still plays ready and landing.
Routine RunController::DirectionMove(int32_t distance, Step step) {
  if (!_characterRunCtrl) co_return;
  CharacterRunCtrl& walker = *_characterRunCtrl;
  const Ref<ingame_character> character = walker.ingameCharacter();
  Ref<BlockRun> at = GetBlockRunByIndex(character->CurrentBlock);
  if (!at) co_return;
  const std::string gait = gaitOver(distance), clips = carryingClips(distance);
  character->ActivePlayAni(false);
  co_await walker.ForcePlayAniAsync(gait + "ready");

  for (int32_t done = 0; done < distance; ++done) {
    const Ref<BlockRun> next = (*at.*step)();
    // NextBlock and stepsLeft_ have to be set before Play, because the clip's events fire while it
    // runs. CurrentBlock changes only after the clip, so during a step both of its ends are known.
    character->NextBlock = next->_index;
    stepsLeft_ = distance - done - 1;
    std::string clip = clips + "do";
    // A walk of 3 plays "do", "do", "last", with stepsLeft_ at 2, 1 and 0. A walk of 1 plays only
    // "do", as its first step is not treated as the last one. A final block that disturbs replaces
    // "last" by a clip of its own.
    if (done > 0 && done + 1 == distance)
      clip = next->disturbs() ? "ingame_direction_spend_last" : clips + "last";
    co_await _runEventCtrl->Play(clip);
    at = next;
    character->CurrentBlock = at->_index;
    // Called for every block that is reached, so passing the start counts as well as stopping
    // there.
    PassRegion(*at);
  }

  // Started and not awaited: the mark fades while the character lands.
  start(DetachDestMarkFromRegion(), "DetachDestMarkFromRegion");
  character->ActivePlayAni(false);
  co_await walker.ForcePlayAniAsync(at->disturbs() ? "spend_landing" : gait + "landing");
  character->ActivePlayAni(true);
}

void RunController::Teleport(int32_t targetBlockIndex) {
  if (_characterRunCtrl) _characterRunCtrl->Teleport(targetBlockIndex);
}

// Where the mission counts rounds, a flag flies to its counter at each one.
void RunController::PassRegion(const BlockRun& block) {
  const MISSION_RUN_INFO* mission = ownRun().GetMissionInfo();
  if (!mission || mission->mission != MISSION_RUN_INFO::Start || !block._blockRunInfo ||
      block._blockRunInfo->kind != Kind::Start || !hud.center)
    return;
  const auto flag = engine::assets::instantiate("Prefab/Run/UI/run_flag_mission_ui", hud.center.get());
  if (!flag) return;
  const engine::Vec3 spot = widget::seenFrom(block.object().worldPosition(), block.object(), *flag);
  flag->setWorldPosition({spot.x, spot.y, 0});
  // Set before the routine starts, so the flag is known to be on its way as soon as this returns.
  // FlyFlag clears it.
  isFlag = true;
  start(FlyFlag(flag), "FlyFlag");
}

Routine RunController::FlyFlag(Ref<Object> flag) {
  // Without a counter the target is the origin, where the first move already ends.
  const engine::Vec3 counter = hud.missionCount ? hud.missionCount->worldPosition() : engine::Vec3();
  // First to the middle in 1 second, then to the counter in 0.3.
  co_await engine::Tween::move(*flag, {}, 1, engine::Space::world);
  if (flag) co_await engine::Tween::move(*flag, counter, 0.3f, engine::Space::world);
  // Raised even if the flag disappeared on its way, and isFlag is cleared too, so the mission
  // still grows and nothing waits for a lost flag.
  events.missionGrows();
  isFlag = false;
  co_await engine::seconds(1);
  if (flag) flag->destroy();
}

// --- marks

Routine RunController::AttachDestMarkToRegion(Ref<BlockRun> block) {
  if (!block || !block->_characterMountGo) co_return;
  // A detach still running would hide the mark again after it has been put on the new block. The
  // name must be the one given to start().
  stop("DetachDestMarkFromRegion");  // from the move before
  if (!destMarkGo_) destMarkGo_ = engine::assets::instantiate("Prefab/INGAME_CURSOR_ARRIVAL");
  if (!destMarkGo_) co_return;
  Object& mark = *destMarkGo_;
  mark.setParent(block->_characterMountGo.get());
  // One mark serves all moves, so scale and place are set anew under each mount. The depth is
  // negated: a setting of 2 gives a z of -2.
  mark.setScale({1, 1, 1});
  mark.setPosition({0, 0, -static_cast<float>(util::LoadSo<WorldRunSo>().DESTMARK_DEPTH)});
  mark.setActive(true);
  co_await util::WaitAnimation(destMarkGo_, "ingame_cursor_arrival_appear");
  // The mark may have gone while it appeared, so it is tested again.
  if (const auto player = destMarkGo_ ? destMarkGo_->get<engine::ClipPlayer>() : nullptr)
    player->play("ingame_cursor_arrival_idle");
}

Routine RunController::DetachDestMarkFromRegion() {
  stop("AttachDestMarkToRegion");  // a short walk is over before the mark is there
  co_await util::WaitAnimation(destMarkGo_, "ingame_cursor_arrival_disappear");
  if (!destMarkGo_) co_return;
  // Kept without a parent and hidden, for the next attach to use again.
  destMarkGo_->setParent(nullptr);
  destMarkGo_->setActive(false);
}

void RunController::SetCharacterArrow() {
  // Called again at each stage; without this a second arrow would join the first.
  RemoveCharacterArrow();
  if (!_characterRunCtrl) return;
  arrowGo_ = engine::assets::instantiate("Prefab/Run/Effect/eff_run_arrow", &_characterRunCtrl->object());
  if (arrowGo_) arrowGo_->setPosition(arrowPlace);
}

void RunController::RemoveCharacterArrow() {
  // The field is emptied before the arrow is destroyed, so a repeated call does nothing.
  if (const auto arrow = std::exchange(arrowGo_, nullptr)) arrow->destroy();
}
