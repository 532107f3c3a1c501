// In front of each owned city and resort: its owner's mark and what it costs now, also while nobody asks for the
// tolls. Keeps plates, toll labels and factors off the pieces' faces. Stands on the match controller's object,
// after the toll labels, which cover the plates.
#pragma once

#include "engine/component.h"

class BoardBlock;
class MatchStage;
class ingame_main;

class TollPlates : public engine::Component {
 public:
  void created() override;
  void lateUpdate() override;
  void destroyed() override;

 private:
  struct Plate {
    engine::Ref<engine::Object> object;
    int64_t toll = 0, owner = -1;
  };
  void refresh();  // what they say
  void write(Plate& plate, const BoardBlock& block, int64_t toll) const;
  bool isCovered(const BoardBlock& block) const;
  struct Sign;
  engine::Vec3 onScreen(engine::Vec3 spot, const engine::Object& from) const;
  void makeWay(std::vector<Sign>& signs, float scale) const;
  void show(const Sign& sign, float scale) const;

  engine::Ref<ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> mount_;
  std::vector<Plate> plates_;  // by block
};
