// Pieces that stand on one block make room for each other, so that each of them is seen.
#pragma once

#include "engine/object.h"

class MatchStage;
class ingame_character;

// Where the figure is seen: it stands a little to one side of its piece's place, by the way that it looks.
engine::Vec3 placeOfFigure(const ingame_character& piece);

class SharedPlaces : public engine::Component {
 public:
  void created() override;
  void lateUpdate() override;

 private:
  bool stands(const ingame_character& piece) const;  // it is not on its way
  float asideOf(const ingame_character& piece) const;

  engine::Ref<MatchStage> stage_;
};
