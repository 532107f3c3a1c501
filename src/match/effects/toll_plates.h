// In front of each owned city and resort: its owner's mark and what it costs now, also while nobody asks for
// the tolls. Finds room for these plates, for the toll labels, which cover them, and for the factors. Stands
// on the match controller's object, after the toll labels.
#pragma once

#include "match/board/sign_room.h"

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
  engine::Vec3 onScreen(engine::Vec3 spot, const engine::Object& from) const;
  void keepFacesFree(float scale) const;
  std::vector<SignBox> grounds() const;  // of each block: what stands there is read as its toll

  // What a toll needs to find its place.
  struct Site {
    std::vector<SignBox> foreign;  // the other blocks
    engine::Vec3 reach;
    // Half of its factor's width, negative on the left side. 0: the toll covers it.
    engine::Vec3 factor;
  };
  // Turns or clears `site.factor` where that has no room.
  engine::Vec3 settle(const engine::Object& sign, SignRank rank, const SignBox& toll, Site& site) const;
  // Answers where it stands. `aside`: how far from the front corner of its block it should.
  SignBox placeLabel(engine::Object& label, engine::Vec3 aside, Site& site) const;
  engine::Ref<engine::Object> factorOf(const BoardBlock& block) const;  // while it is shown
  void placeFactor(engine::Object& factor, const SignBox& toll, engine::Vec3 half, float decimals) const;

  engine::Ref<ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> mount_;
  engine::Ref<SignRoom> room_;
  std::vector<Plate> plates_;  // by block
};
