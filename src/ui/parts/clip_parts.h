// Around clips: sequences, events that reach code, skipping, and the sounds that go with them.
#pragma once

#include <functional>
#include <set>

#include "engine/clip.h"
#include "engine/object.h"

struct AniControlBase : engine::Component {
  std::vector<std::string> _arrAnimation;  // clips of its object

  virtual void Initialize() {}
  virtual void Play() = 0;
  virtual void Stop() = 0;
  void fields(engine::FieldVisitor& f) override { f("_arrAnimation", _arrAnimation); }
};

struct AniControlSequence : AniControlBase {
  void Play() override;
  void Stop() override;
  void ActiveAndPlay();  // from the next frame on
  void update() override;
  void fields(engine::FieldVisitor& f) override {
    AniControlBase::fields(f);
    f("_Play", playsNext_);
  }

 private:
  bool playsNext_ = false;  // in the next frame
};

// Passes on the clip events "OnEvnet1" to "OnEvnet5".
struct CommonAniEventHandler : engine::Component {
  std::function<void()> _cbEvent1, _cbEvent2, _cbEvent3, _cbEvent4, _cbEvent5;
};

// Passes on the clip event "OnEventCharacterScaleMax".
struct LockIconAniEventHandler : engine::Component {
  std::function<void()> _cbCharacterScaleMax;
};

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

// Nothing in the game uses this: take playSkippable (ui/presentation.h).
//
// Lets a long presentation be cut short, up to the time that the table of skips has for its clip. It watches
// its clips until it is destroyed, so it belongs to the popup that plays them.
class AnimationSkipController {
 public:
  AnimationSkipController() = default;
  AnimationSkipController(const AnimationSkipController&) = delete;
  ~AnimationSkipController() { Stop(); }

  // Told once after each Start, when a clip that was added has nothing left to skip.
  void SetCallback(std::function<void(const std::string& clipName)> callback) {
    passedSkip_ = std::move(callback);
  }
  void AddSkipEvent(const engine::Ref<engine::ClipPlayer>& ani, const std::string& clipName);
  void Start();
  void Stop();
  static void CurrentAnimationSkip(const engine::Ref<engine::ClipPlayer>& ani);

 private:
  engine::Routine watch();

  std::vector<std::pair<engine::Ref<engine::ClipPlayer>, std::set<std::string>>> skippedAnimations_;
  std::function<void(const std::string&)> passedSkip_;
  engine::RoutineHandle watcher_;
};

// Sounds, each some time after its object appears.
struct AttachSound : engine::Component {
  struct AttachSoundData {
    float _delayTime = 0;
    std::string _soundClip;
    void fields(engine::FieldVisitor& f) {
      f("_delayTime", _delayTime);
      f("_soundClip", _soundClip);
    }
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
    void fields(engine::FieldVisitor& f) {
      f("_animationClip", _animationClip);
      f("_soundClip", _soundClip);
    }
  };
  std::vector<AnimationAttachSoundData> _soundDatas;

  void enabled() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override { f("_soundDatas", _soundDatas); }

 private:
  engine::Ref<engine::ClipPlayer> ani_;
};
