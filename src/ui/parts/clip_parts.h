// The length of a scene of clips, and the sounds that go with clips.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"

struct IStoryScene {
  virtual ~IStoryScene() = default;
  virtual void Initialize() = 0;
  virtual float EndTime() const = 0;
};

struct UIStoryScene_1 : engine::Component, IStoryScene {
  void Initialize() override;
  float EndTime() const override;  // all its clips together

 private:
  engine::Ref<engine::ClipPlayer> clips_;
};

// Sounds, each some time after its object appears.
struct AttachSound : engine::Component {
  struct AttachSoundData {
    float _delayTime = 0;
    std::string _soundClip;
    void fields(engine::FieldVisitor& f) { f("_delayTime", _delayTime), f("_soundClip", _soundClip); }
  };
  std::vector<AttachSoundData> _soundDatas;

  void enabled() override;
  void fields(engine::FieldVisitor& f) override { f("_soundDatas", _soundDatas); }
};

// Sounds, each whenever its clip begins.
struct AnimationAttatchSound : engine::Component {
  struct AnimationAttachSoundData {
    enum class STATE { STOP, START, PLAY } _state = STATE::STOP;
    std::string _animationClip, _soundClip;
    void fields(engine::FieldVisitor& f) { f("_animationClip", _animationClip), f("_soundClip", _soundClip); }
  };
  std::vector<AnimationAttachSoundData> _soundDatas;

  void enabled() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override { f("_soundDatas", _soundDatas); }

 private:
  engine::Ref<engine::ClipPlayer> ani_;
};
