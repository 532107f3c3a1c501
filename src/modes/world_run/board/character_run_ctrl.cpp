#include "modes/world_run/board/character_run_ctrl.h"

#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/run_event_ctrl.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "ui/find.h"

namespace {
const engine::ComponentClass<CharacterRunCtrl> registered{"CharacterRunCtrl"};
}  // namespace

void CharacterRunCtrl::Initialize(RunEventCtrl& steps, WorldMapRunCtrl& worldMapRunCtrl,
                                  engine::Object& characterParentGo) {
  worldMapRunCtrl_ = worldMapRunCtrl;
  characterParentGo_ = characterParentGo;
  if (const auto& body = ingameCharacter()->RenderObject()) _markMountGo = util::Find(*body, "mark_mount");

  const auto attachTo = [this](int32_t index) {
    if (const auto mount = mountOf(index)) object().setParent(mount.get());
  };
  steps.OnCharacterAnimation.listen(*this,
                                    [this](const std::string& clip) { ingameCharacter()->PlayClip(clip); });
  steps.OnMoveCharacterPositionToNextRegion.listen(*this, [this](float time) {
    if (const auto mount = mountOf(ingameCharacter()->NextBlock))
      ingameCharacter()->SetDestination(mount->worldPosition(), time);
  });
  steps.OnAttachCharacterToCurrentRegion.listen(*this, [=, this] { attachTo(CurrentBlockID()); });
  steps.OnDetachCharacterFromCurrentRegion.listen(*this, [this] { detachFrom(CurrentBlockID()); });
  steps.OnAttachCharacterToNextRegion.listen(*this, [=, this] { attachTo(ingameCharacter()->NextBlock); });
  steps.OnDetachCharacterFromNextRegion.listen(*this, [this] { detachFrom(ingameCharacter()->NextBlock); });
}

engine::Ref<engine::Object> CharacterRunCtrl::mountOf(int32_t blockIndex) const {
  const auto block = worldMapRunCtrl_ ? worldMapRunCtrl_->GetBlock(blockIndex) : nullptr;
  return block ? block->_characterMountGo : nullptr;
}

void CharacterRunCtrl::detachFrom(int32_t blockIndex) {
  const auto mount = mountOf(blockIndex);
  if (mount && object().parent() == mount) object().setParent(characterParentGo_.get());
}

void CharacterRunCtrl::SetPostion(const BlockRun& block) {
  object().setParent(characterParentGo_.get());  // the block it was on may move
  if (block._characterMountGo) object().setWorldPosition(block._characterMountGo->worldPosition());
  ingameCharacter()->CurrentBlock = block._index;
  ingameCharacter()->NextBlock = -1;
}

void CharacterRunCtrl::ResetPosition() { Teleport(0); }

void CharacterRunCtrl::Teleport(int32_t targetBlockIndex) {
  if (const auto block = worldMapRunCtrl_->GetBlock(targetBlockIndex)) SetPostion(*block);
}

engine::Pending CharacterRunCtrl::PlayAsync(std::string_view aniName, bool isReserve) {
  return start(ingameCharacter()->PlayAniAsync(std::string(aniName), isReserve));
}
