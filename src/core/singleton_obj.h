// Services that are components: made when first asked for, on an object that outlives scenes.
//
//   struct StageWatch : SingletonObj<StageWatch> { ... };
//   StageWatch::Instance().restart(follow(stage), "CheckStage");
#pragma once

#include "engine/world.h"

template <class T>
class SingletonObj : public engine::Component {
 public:
  static T& Instance() {
    if (!instance_) {
      instance_ = engine::World::current().findComponent<T>();
      if (!instance_)
        instance_ = &engine::Object::create("_" + engine::componentType<T>().name).template add<T>();
      instance_->object().keepAcrossScenes();
    }
    return *instance_;
  }
  static bool IsVaild() { return instance_.alive(); }  // makes none

 private:
  inline static engine::Ref<T> instance_;
};

// The parent object of the services that have an object of their own.
engine::Object& ControllerBase();
