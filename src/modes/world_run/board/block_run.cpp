#include "modes/world_run/board/block_run.h"

#include "core/sound_manager.h"
#include "data/records/rows_world_run.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "modes/world_run/board/run_mission_item.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Object;
using engine::Ref;
using Kind = BLOCK_RUN_INFO::Kind;
using Type = BLOCK_RUN_INFO::Type;

namespace {

const engine::ComponentClass<BlockRun> registered{"BlockRun"};
const engine::ComponentClass<RunBlockRewardItem> rewardRegistered{"RunBlockRewardItem"};

void empty(const Ref<Object>& mount) {
  if (!mount) return;
  for (size_t i = 0; i < mount->childCount(); ++i) {
    mount->child(i).setActive(false);
    mount->child(i).destroy();
  }
}

std::string missionItemOf(Type type) {
  switch (type) {
    case Type::Point:
      return "Prefab/Run/Map/run_sprite_point";
    case Type::Key:
      return "Prefab/Run/Map/run_sprite_key";
    case Type::Number:
      return "Prefab/Run/Map/run_sprite_number";
    case Type::EradicateDevil:
      return "Prefab/Run/Map/run_devil";
    default:
      return {};
  }
}

std::string boxOf(Kind kind, bool isHalfHalf) {
  if (isHalfHalf) return "Prefab/Run/Effect/eff_run_half_box";
  if (kind == Kind::Disturbance) return "Prefab/Run/Effect/eff_run_pupple_box";
  return kind == Kind::Help ? "Prefab/Run/Effect/eff_run_yellow_box" : "";
}

}  // namespace

void BlockRun::fields(engine::FieldVisitor& f) {
  f("_characterMountGo", _characterMountGo);
  f("_buildingMountGo", _buildingMountGo);
  f("_effectMountGo", _effectMountGo);
  f("_pictoSpriteRenderer", _pictoSpriteRenderer);
  f("_colorSpriteRenderer", _colorSpriteRenderer);
  f("_topSpriteRenderer", _topSpriteRenderer);
}

void BlockRun::Initialize(int32_t index, GetSprite getSprite) {
  _index = index;
  getSprite_ = std::move(getSprite);
}

void BlockRun::SetBlockRunInfo(const BLOCK_RUN_INFO* row, bool ishalfhalf) {
  object().setActive(row != nullptr);
  if (!row) return;
  _blockRunInfo = row;
  ishalfhalf_ = ishalfhalf;
  Refresh();
}

bool BlockRun::disturbs() const { return _blockRunInfo && _blockRunInfo->kind == Kind::Disturbance; }

void BlockRun::Refresh() {
  if (getSprite_) {
    if (_pictoSpriteRenderer) _pictoSpriteRenderer->setSprite(getSprite_(_blockRunInfo->pictoPath.view()));
    if (_colorSpriteRenderer) _colorSpriteRenderer->setSprite(nullptr);
    if (_topSpriteRenderer) _topSpriteRenderer->setSprite(getSprite_(_blockRunInfo->bodyPath.view()));
  }
  empty(_buildingMountGo);
  empty(_effectMountGo);
  _runMissionItem = nullptr;
  _runBlockRewardItem = nullptr;
  const std::string itemPath = missionItemOf(_blockRunInfo->type);
  const auto item = itemPath.empty() || !_buildingMountGo
                        ? nullptr
                        : engine::assets::instantiate(itemPath, _buildingMountGo.get());
  if (item) _runMissionItem = item->get<RunMissionItem>();
  if (_runMissionItem) _runMissionItem->Initialize(_blockRunInfo->ID);
  const std::string boxPath = boxOf(_blockRunInfo->kind, ishalfhalf_);
  if (!boxPath.empty() && _effectMountGo) engine::assets::instantiate(boxPath, _effectMountGo.get());
}

void BlockRun::Play(std::string_view aniName) const {
  const auto player = object().get<engine::ClipPlayer>();
  if (!player) return;
  player->replay(aniName);
}

void BlockRun::InitializeRewardItem() {
  const auto box = _buildingMountGo
                       ? engine::assets::instantiate("Effect/Prefab/ingame/eff_object_gift_box_worldrun",
                                                     _buildingMountGo.get())
                       : nullptr;
  if (!box) return;
  _runBlockRewardItem = box->getOrAdd<RunBlockRewardItem>();
  _runBlockRewardItem->Initialize();
}

void BlockRun::DestroyRewardItem() {
  if (const auto item = std::exchange(_runBlockRewardItem, nullptr)) {
    item->object().setActive(false);
    item->object().destroy();
  }
}

void BlockRun::DirectionHalfHalf() const {
  const auto effect =
      _effectMountGo ? engine::assets::instantiate("Prefab/Run/Effect/eff_half_block", _effectMountGo.get())
                     : nullptr;
  if (!effect) return;
  const bool isGood = _blockRunInfo && _blockRunInfo->kind == Kind::Help;
  if (const auto good = effect->find("eff_good")) good->setActive(isGood);
  if (const auto bad = effect->find("eff_bad")) bad->setActive(!isGood);
  util::DelayDestroyByEffectAlive(effect);
}

void BlockRun::ShowFocusEffect() const {
  util::DelayDestroyByEffectAlive(object(), "Effect/Prefab/ingame/eff_worldrun_focus_block");
  SoundManager::PlayEffect("Run_2_PaperDust");
}

void BlockRun::ShowPickUpEffect() const {
  if (_buildingMountGo)
    util::DelayDestroyByEffectAlive(*_buildingMountGo, "Effect/Prefab/ingame/eff_object_gift_box_get");
}

void RunBlockRewardItem::Initialize() {
  object().setPosition({0, 0.2f, 0});
  _blockRewardRunInfo = tables().FindBlockRewardRunInfo(worldRun().userWorldRunInfo.stage);
  if (!_blockRewardRunInfo) return;
  const REWARD_ITEM_INFO& reward = _blockRewardRunInfo->rewardItemInfo;
  if (const auto icon = util::GetComponent<engine::SpriteRenderer>(object(), "gift_box"))
    icon->setPicture(
        StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
}
