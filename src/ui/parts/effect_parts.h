// Components of effects and sprites: how they are tinted, sized and ordered, and when they go.
#pragma once

#include "engine/object.h"
#include "engine/particles.h"
#include "widgets/progress_bar.h"

namespace ParticleSystemEx {
inline void EnableEmission(engine::ParticleSystem& system, bool on) { system.emits = on; }
inline void SetEmissionRate(engine::ParticleSystem& system, float rate) { system.rate = rate; }
}  // namespace ParticleSystemEx

struct TeamSpriteTint : engine::Component {
  void created() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  float alpha_ = 1, hueShift_ = 0, saturation_ = 1, valueBrightness_ = 1;
  engine::Color color_;
};

// An outline behind every sprite that is shown at and below its object.
struct SimpleSpriteOutline : engine::Component {
  engine::Ref<engine::Object> _outlineRoot;  // destroyed with the outlines

  void Clear();
  void started() override;
  void update() override;
  void destroyed() override { Clear(); }
  void fields(engine::FieldVisitor& f) override;

 private:
  engine::Color color_;
  float outLineSpread_ = 0.007f;
  engine::MaterialPtr material_;
  std::vector<engine::Ref<engine::Object>> outlines_;
};

// The base of components that act on all particle systems at and below their object, hidden ones too.
struct ParticleGroup : engine::Component {
  void created() override { collect(); }

 protected:
  const std::vector<engine::Ref<engine::ParticleSystem>>& systems();  // leaves out destroyed ones

 private:
  void collect();
  std::optional<std::vector<engine::Ref<engine::ParticleSystem>>> systems_;
};

// Draws the particles at the depth of the panel above them.
struct ParticlePanelQueueSync : ParticleGroup {
  void lateUpdate() override;
};

// Switches off particle systems that are over, and plays them again when the object appears. Looping ones are
// left alone.
struct ParticleSystemAutoDeactive : ParticleGroup {
  void enabled() override;

 private:
  engine::Routine switchOff();
};

struct OnEnablePrticleRenderQueue : ParticleGroup {
  enum class EMode { Fixed, HierarchyAdd };
  EMode mode = EMode::Fixed;
  int renderQueue = 3000;

  void enabled() override;
  void fields(engine::FieldVisitor& f) override {
    f("mode", mode);
    f("renderQueue", renderQueue);
  }
};
constexpr const char* valueNames(OnEnablePrticleRenderQueue::EMode) { return "Fixed HierarchyAdd"; }

struct ParticleDestroyer : engine::Component {
  enum class TYPE { MINIGAME, ALL, NONE };  // where there are to be no particles
  TYPE _type = TYPE::MINIGAME;

  void created() override;
  void fields(engine::FieldVisitor& f) override { f("_type", _type); }
};
constexpr const char* valueNames(ParticleDestroyer::TYPE) { return "MINIGAME ALL NONE"; }

// Particles shrink on screens that are narrower than 16:9.
struct ParticleSystemStartSize : engine::Component {
  int _exclude_scene = 0;

  void SetScale(float scale) {
    scale_ = scale;
    Refresh();
  }
  void Refresh();
  void created() override { Refresh(); }
  void fields(engine::FieldVisitor& f) override {
    f("_Scale", scale_);
    f("_exclude_scene", _exclude_scene);
  }

 private:
  float scale_ = 1;
  std::optional<std::vector<std::pair<engine::Ref<engine::ParticleSystem>, float>>> originStartSizes_;
};

// Lets particles come from the filled part of a gauge, or only from the part by which it is ahead of another
// gauge. The component's object stands in the middle of the gauge, at the same scale.
struct ParticleGaugeMatcher : engine::Component {
  engine::Ref<widget::ProgressBar> targetGauge, forwardGauge;

  void Initialize();
  void fields(engine::FieldVisitor& f) override {
    f("targetGauge", targetGauge);
    f("forwardGauge", forwardGauge);
  }

 private:
  void updateShape();
  engine::Vec2 gaugeSize_;
};

// Tells the particles' material the scale and the place of the object.
struct ParticleScaleAlphaBlended : engine::Component {
  void created() override;
  void update() override;

 protected:
  virtual const char* shader() const { return "Effects/ParticleScaleAlphaBlended"; }
};

struct ParticleScaleAlphaAdditive : ParticleScaleAlphaBlended {
  const char* shader() const override { return "Effects/ParticleScaleAlphaAdditive"; }
};

// One of several places, angles or scales each time it appears.
struct RandomTransform : engine::Component {
  enum class TransformType { Position, Rotation, Scale };
  TransformType transformType = TransformType::Position;
  std::vector<engine::Vec3> randomList;

  void enabled() override;
  void fields(engine::FieldVisitor& f) override {
    f("transformType", transformType);
    f("randomList", randomList);
  }
};
constexpr const char* valueNames(RandomTransform::TransformType) { return "Position Rotation Scale"; }

class RenderQueueController : public engine::Component {
 public:
  int RenderQueue() const { return renderQueue_; }
  void SetRenderQueue(int queue);  // 0 leaves the renderer as it is

  void started() override { SetRenderQueue(renderQueue_); }
  void fields(engine::FieldVisitor& f) override {
    f("_renderer", renderer_);
    f("_renderQueue", renderQueue_);
  }

 private:
  engine::Ref<engine::Renderer> renderer_;
  int renderQueue_ = 0;
};
