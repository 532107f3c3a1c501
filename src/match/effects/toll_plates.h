// Beside each owned city and resort: its owner's mark and what it costs now, also while nobody asks for
// the tolls. A tail leads from there to the block, so a toll is read as that block's wherever it has to stand.
// Finds room for the toll labels, too, which take the plates' places. By how much a toll is raised and for how many
// turns stands right beside it: in a second line away from the board, or behind it where houses are below, inside
// the ring. Stands on the match controller's object, after the toll labels.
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
  void write(Plate& plate) const;
  // Each only while it is shown.
  engine::Ref<engine::Object> labelOf(const BoardBlock& block) const;
  engine::Ref<engine::Object> factorOf(const BoardBlock& block) const;
  engine::Ref<engine::Object> turnsOf(const BoardBlock& block) const;
  engine::Vec3 onScreen(engine::Vec3 spot, const engine::Object& from) const;
  void keepFacesFree(float scale) const;
  void place(const Plate& plate, const BoardBlock& block) const;
  float sideOf(engine::Vec3 place) const;
  SignBox boxOf(const engine::Object& region, engine::Vec3 half) const;  // where its row stands usually
  bool isBehindAnother(engine::Vec3 place) const;
  static bool isAtFarEnd(engine::Vec3 place);
  struct Tail {
    engine::Vec3 root, tip;
  };
  Tail tailOf(const SignBox& toll, const engine::Object& region, float scale) const;
  void keepTipFree(const engine::Object& tail, const Tail& usual, float scale) const;
  void placePlate(engine::Object& plate, const engine::Ref<engine::Object>& label, const SignBox& toll,
                  const engine::Object& region, float scale) const;
  void placeAlert(engine::Object& alert, engine::Vec3 place) const;
  void placeFactor(engine::Object& factor, engine::Vec3 place, float aside) const;

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> mount_;
  engine::Ref<SignRoom> room_;
  std::vector<Plate> plates_;  // by block
};
