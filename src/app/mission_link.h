// How everybody else reaches the missions, which stand on a higher floor or beside the other features.
#pragma once

#include <cstdint>
#include <functional>

#include "app/scene_kind.h"

class MissionLink {
 public:
  static MissionLink& get() { return *link_; }

  // Reports something that missions may count.
  virtual void notice(KindOf<Define::MISSION_LOG_TYPE> /*logType*/, int64_t /*seq*/ = -1) {}
  // The same, also while no mission that is known here counts it.
  virtual void noticeAlways(KindOf<Define::MISSION_LOG_TYPE> /*logType*/) {}
  virtual void sceneEntered(SceneKind /*scene*/) {}
  virtual void askProgress() {}  // asks the server for the progress of all missions
  virtual void refresh() {}      // updates the screens that show missions
  // Loads the list of missions anew, then calls `then`.
  virtual void reload(const std::function<void()>& then) { then(); }
  virtual int32_t count() const { return 0; }

 protected:
  MissionLink() = default;
  ~MissionLink() = default;
  void use() { link_ = this; }

 private:
  static MissionLink none_;
  static MissionLink* link_;
};
inline MissionLink MissionLink::none_;
inline MissionLink* MissionLink::link_ = &MissionLink::none_;
