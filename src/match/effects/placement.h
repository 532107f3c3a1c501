// Pieces that are put on another block instead of walking there: by a skill, a buff, an item. What moved them
// is seen where they leave and where they come down. Stands on the match controller's object, after the
// stage.
#pragma once

#include "engine/object.h"

class MatchStage;
struct P_GC_MOVE_TO_BLOCK;
struct PiecePut;

// A moment: the piece leaves for a cause that the match has no look for.
struct PieceDeparts {
  int32_t causeType;
  int64_t playerID;
  int32_t toBlockId;
};

class Placement : public engine::Component {
 public:
  void created() override;

 private:
  struct Move;
  engine::Routine MoveToBlock(PiecePut p);
  engine::Routine leave(Move& move);
  engine::Routine comeDown(Move& move);
  void put(const Move& move);
  void tellStopped(const P_GC_MOVE_TO_BLOCK& p) const;

  // The piece appears or disappears so many seconds after the block's effect has begun.
  engine::Routine timedEffect(int32_t blockId, std::string effect, float time, const Move& move,
                              bool appears);
  engine::Routine announce(const Move& move);
  engine::Routine takeNumber(const Move& move);
  engine::Routine landByBalloon(const Move& move);
  engine::Routine passPortal(int32_t blockId);
  engine::Routine slide(const Move& move);
  engine::Pending act(const Move& move, std::string_view animation, bool reserveIdle) const;

  engine::Ref<MatchStage> stage_;
};
