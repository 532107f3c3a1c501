// A block of the ring: shows its row of `worldrun_block_info` and what lies on it.
#pragma once

#include "engine/clip.h"
#include "engine/sprite_renderer.h"

class RunMissionItem;
class RunBlockRewardItem;
struct BLOCK_REWARD_RUN_INFO;
struct BLOCK_RUN_INFO;

class BlockRun : public engine::Component {
 public:
  using GetSprite = std::function<engine::SpritePtr(std::string_view name)>;

  void Initialize(int32_t index, GetSprite getSprite);
  void SetBlockRunInfo(const BLOCK_RUN_INFO* row, bool ishalfhalf);  // hidden without a row
  void Play(std::string_view aniName) const;

  void InitializeRewardItem();
  void DestroyRewardItem();
  void DirectionHalfHalf() const;  // it has turned into something good or bad
  void ShowFocusEffect() const;
  void ShowPickUpEffect() const;

  bool disturbs() const;  // bad for whoever stands on it
  const engine::Ref<BlockRun>& Next() const { return _next; }
  const engine::Ref<BlockRun>& Prev() const { return _prev; }
  engine::Ref<BlockRun> _next, _prev;

  const BLOCK_RUN_INFO* _blockRunInfo = nullptr;  // what it showed last, once it is hidden
  int32_t _index = -1;                            // 0: the start
  bool CanSelect = false;                         // a card may lead here
  engine::Ref<RunMissionItem> _runMissionItem;
  engine::Ref<RunBlockRewardItem> _runBlockRewardItem;

  // --- of the template
  engine::Ref<engine::Object> _characterMountGo, _buildingMountGo, _effectMountGo;
  engine::Ref<engine::SpriteRenderer> _pictoSpriteRenderer, _colorSpriteRenderer, _topSpriteRenderer;

  void fields(engine::FieldVisitor& f) override;

 private:
  void Refresh();

  GetSprite getSprite_;
  bool ishalfhalf_ = false;
};

// The gift of the stage, on its block until it is picked up.
class RunBlockRewardItem : public engine::Component {
 public:
  const BLOCK_REWARD_RUN_INFO* _blockRewardRunInfo = nullptr;
  void Initialize();
};
