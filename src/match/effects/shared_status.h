// What one player does, told to everybody in the match: mostly the name of an alert over the piece. Stands on
// the match controller's object, after the stage and the marks.
#pragma once

#include "engine/object.h"

class MatchStage;
struct P_GC_SHARED_STATUS;

class SharedStatus : public engine::Component {
 public:
  void created() override;

 private:
  engine::Routine tell(P_GC_SHARED_STATUS p);
  void showAlert(const P_GC_SHARED_STATUS& p, const std::string& status) const;
  engine::Routine showAtLength(P_GC_SHARED_STATUS p);  // what the match waits for
  void pauseStory(bool isPaused) const;
  engine::Routine gatherInspiration(std::string status, int32_t goal) const;
  void markTargets(std::string_view status, int64_t playerID) const;
  engine::Routine pump(std::string status);
  engine::Routine suckAt(int32_t blockId) const;
  engine::Routine lockUpBriefly(int64_t playerID);
  engine::Routine markColor(int64_t playerID, int32_t blockId);
  void unmarkColor(int32_t blockId) const;

  engine::Ref<MatchStage> stage_;
};
