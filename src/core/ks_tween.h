// Motions that a template gives to an object, each with its own timing, and groups of them that are played as
// one:
//
//   co_await card->get<KSTweens>()->PlayTweens();
//
// The object's place at `Initialization` is where each play begins.
#pragma once

#include "engine/call.h"
#include "engine/tween.h"

struct KSTweenTiming {
  float Dealy = 0, Duration = 0;  // seconds
  engine::Ease ease = engine::Ease::inOutQuad;
  int Loop = 1;  // -1: without end
  engine::Cycle loopType = engine::Cycle::restart;
  bool IsSpeedBase = false;  // the duration is a speed: units or degrees a second

  void fields(engine::FieldVisitor& f);
};

class KSTween : public engine::Component {
 public:
  bool Active = true;  // false: Play does nothing
  std::string Label = "KSTween";
  KSTweenTiming Timing;

  void Initialization();
  engine::Pending Play();  // ends when the motion is over or `Stop` is called
  engine::Pending Play(engine::Cancellation token);
  void Stop();
  virtual void Reset();

  void fields(engine::FieldVisitor& f) override;

 protected:
  virtual engine::Routine motion(engine::Cancellation token) = 0;
  engine::Tween timed(engine::Tween tween, const engine::Cancellation& token) const;

 private:
  engine::Routine run(engine::Cancellation token, bool stopsWhileDelayed);

  struct Pose {
    engine::Vec3 position, scale;
    engine::Rotation rotation;
  };
  std::optional<Pose> start_;
  std::optional<engine::Cancellation> playing_;
  const engine::Cancellation alive_ = engine::Cancellation::of(*this);
};

class KSTweens : public engine::Component {
 public:
  std::vector<engine::Ref<KSTween>> Tweens;
  bool AutoPlayOnStart = false;

  void Initialization();
  engine::Pending PlayTweens();  // plays all at once, and ends with the last
  engine::Pending PlayTweens(engine::Cancellation token);
  void StopTweens();
  void ResetTweens();

  void fields(engine::FieldVisitor& f) override;
  void started() override;
};

// --- the kinds

struct KSTweenMove : KSTween {
  engine::Vec3 position;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("position", position);
  }
};

struct KSTweenLocalMove : KSTween {
  engine::Vec3 localPosition;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("localPosition", localPosition);
  }
};

struct KSTweenRotate : KSTween {
  engine::Vec3 eulerAngle;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("eulerAngle", eulerAngle);
  }
};

struct KSTweenLocalRotate : KSTween {
  engine::Vec3 localEulerAngle;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("localEulerAngle", localEulerAngle);
  }
};

struct KSTweenScale : KSTween {
  engine::Vec3 scale{1, 1, 1};
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("scale", scale);
  }
};

struct KSTweenFromToScale : KSTween {
  engine::Vec3 fromScale{1, 1, 1}, toScale{1, 1, 1};
  // These two play at once, without the delay of `Timing`.
  engine::Routine PlayForward(engine::Cancellation token) { return scaleFrom(fromScale, toScale, token); }
  engine::Routine PlayReverse(engine::Cancellation token) { return scaleFrom(toScale, fromScale, token); }
  engine::Routine motion(engine::Cancellation token) override { return PlayForward(token); }
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("fromScale", fromScale);
    f("toScale", toScale);
  }

 private:
  engine::Routine scaleFrom(engine::Vec3 from, engine::Vec3 to, engine::Cancellation token);
};

struct KSTweenMoveRotateScale : KSTween {
  engine::Vec3 position, eulerAngle, scale;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("position", position);
    f("eulerAngle", eulerAngle);
    f("scale", scale);
  }
};

// Moves to another object, by way of a third one if there is one.
struct KSTweenTargetTransform : KSTween {
  engine::Ref<engine::Object> stopoverTransform, targetTransform;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("stopoverTransform", stopoverTransform);
    f("targetTransform", targetTransform);
  }
};

// The same, for objects that are found by their path in the scene.
struct KSTweenTargetTransformName : KSTweenTargetTransform {
  std::string findStopoverObjectName, findObjectName;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override;
};

struct KSTweenCreatePrefab : KSTween {
  std::string prefab;  // path of the template
  void Reset() override;
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("prefab", prefab);
  }

 private:
  engine::Ref<engine::Object> made_;
};

struct KSTweenEvent : KSTween {
  std::vector<engine::Call> OnEvent;
  void Reset() override {}
  engine::Routine motion(engine::Cancellation token) override;
  void fields(engine::FieldVisitor& f) override {
    KSTween::fields(f);
    f("OnEvent", OnEvent);
  }
};
