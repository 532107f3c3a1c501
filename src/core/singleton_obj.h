// Services that are components: made when first asked for, on an object that outlives scenes.
//
//   class ScheduleManager : public SingletonObj<ScheduleManager> { ... };
//   ScheduleManager::Instance().Run(id);
#pragma once

#include "engine/world.h"

template <class T>
class SingletonObj : public engine::Component {
 public:
  static T& Instance() {
    if (!_instance) {
      _instance = engine::World::current().findComponent<T>();
      if (!_instance)
        _instance = &engine::Object::create("_" + engine::componentType<T>().name).template add<T>();
      _instance->object().keepAcrossScenes();
    }
    return *_instance;
  }
  static bool IsVaild() { return _instance.alive(); }  // makes none

 private:
  inline static engine::Ref<T> _instance;
};

// The object below which such services hang that have a name of their own.
engine::Object& ControllerBase();
