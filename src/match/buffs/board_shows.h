// Short shows on and over the board that messages wait for. Stands on the match controller's object.
#pragma once

#include "engine/object.h"

class MatchStage;

class BoardShows : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;
  static BoardShows& of(MatchStage& stage);

  // Gifts fly to every block of the player; over when the last one has set off.
  engine::Routine ShowSpecialGiftEvenEffect(int64_t playerID, engine::Vec3 from);

  void created() override;

 private:
  engine::Ref<MatchStage> stage_;
};
