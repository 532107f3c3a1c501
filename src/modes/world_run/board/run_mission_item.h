// The thing on a block that the stage's mission is about: a key, points, a number or a devil. Its template
// has all things of one kind and shows that of its block.
#pragma once

#include "engine/clip.h"
#include "engine/sprite_renderer.h"

class BlockRun;

class RunMissionItem : public engine::Component {
 public:
  struct Mission {
    int32_t eBlockRun = 0;  // BLOCK_RUN_INFO::BLOCK
    engine::Ref<engine::Object> onGo;
    void fields(engine::FieldVisitor& f) {
      f("eBlockRun", eBlockRun);
      f("onGo", onGo);
    }
  };
  std::vector<Mission> missions;

  void Initialize(int32_t eBlockRun);  // it stays hidden until it is played
  void SetActive(bool on) { object().setActive(on); }
  void Hide(const BlockRun& block);  // it was picked up
  void ShowNumberTwinkle() const;

  // --- how it appears
  engine::Routine PlayStart(engine::Ref<BlockRun> block);
  engine::Routine PlayStartByEradicateDevil(engine::Ref<BlockRun> block, int32_t selectedindex);

  int32_t eBlockRun() const { return eBlockRun_; }
  const engine::SpritePtr& sprite() const { return sprite_; }
  engine::Ref<engine::ClipPlayer> ani() const { return object().get<engine::ClipPlayer>(); }

  void fields(engine::FieldVisitor& f) override { f("missions", missions); }

 private:
  int32_t eBlockRun_ = 0;
  engine::SpritePtr sprite_;
};
