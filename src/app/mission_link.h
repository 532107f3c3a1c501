// What the floors below the missions tell them and ask of them. Features include
// missions/board/mission_manager.h instead.
#pragma once

#include <cstdint>
#include <functional>

class MissionLink {
 public:
  static MissionLink& get() { return *link_; }

  // Something happened that missions may count: a Define::MISSION_LOG_TYPE.
  virtual void notice(int32_t /*logType*/, int64_t /*seq*/ = -1) {}
  virtual void sceneEntered(int32_t /*scene*/) {}
  virtual void askProgress() {}                                       // all of it anew
  virtual void refresh() {}                                           // what shows it
  virtual void reload(const std::function<void()>& then) { then(); }  // what there is to do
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
