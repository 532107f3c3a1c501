// Pieces that are put on another block instead of walking there.
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/core/piece_put.h"
#include "match/effects/board_moments.h"
#include "match/effects/move_effects.h"
#include "match/effects/placement_looks.h"
#include "match/pieces/ingame_character.h"
#include "net/messages/match_board.h"

namespace {

class Placement : public engine::Component {
 public:
  void created() override;

 private:
  engine::Routine place(PiecePut p);
  void holdBack(const P_GC_MOVE_TO_BLOCK& p);
  // A template, because a PiecePut and the message of a stopped move carry the same fields. It has
  // to be called before the piece is put, since `from` is read from CurrentBlock.
  template <class Message>
  Placing placingOf(ingame_character& piece, const Message& p) const {
    return {.stage = *stage_,
            .piece = piece,
            .playerID = p.playerID,
            .from = piece.CurrentBlock,
            .to = p.blockID,
            .cause = p.causeType,
            .causePlayerId = p.causePlayerId};
  }

  engine::Ref<MatchStage> stage_;
};
const MatchView<Placement> view{ViewOrder::placement};

// Expects a mount on the goal, which place() has checked. The parent is set before the position,
// so that the piece ends up exactly on the mount.
void putOnGoal(const Placing& move) {
  const auto mount = move.stage.GetMount(move.to);
  faceAhead(move);
  move.piece.object().setParent(mount.get());
  move.piece.object().setWorldPosition(mount->worldPosition());
  move.piece.CurrentBlock = move.to;
}

void Placement::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().at<PiecePut>(*this, &Placement::place);
  stage_->main().after<P_GC_MOVE_TO_BLOCK>(*this, [this](const P_GC_MOVE_TO_BLOCK& p) {
    // A stopped move shows its look and leaves the piece where it is.
    if (ingame_main::IsStopped(p)) holdBack(p);
  });
}

void Placement::holdBack(const P_GC_MOVE_TO_BLOCK& p) {
  if (const auto piece = stage_->GetIngameCharacter(p.playerID)) start(showHeldBack(placingOf(*piece, p)));
}

// The order is fixed: the balloon, then those who listen for PieceDeparts, then the leaving look,
// each over before the next. Without a piece or a mount nothing happens, and arrived() isn't
// called either.
engine::Routine Placement::place(PiecePut p) {
  const auto piece = stage_->GetIngameCharacter(p.playerID);
  if (!piece || !stage_->GetMount(p.blockID)) co_return;
  const ingame_main& main = stage_->main();
  const Placing move = placingOf(*piece, p);
  hideCompanions(*stage_, p.playerID);
  co_await balloonLeaves(*stage_, move.from);
  co_await main.moment(PieceDeparts{p.causeType, p.playerID, p.blockID});
  co_await showLeaving(move);
  putOnGoal(move);
  main.moment(PieceStops{p.playerID, p.blockID});
  // The piece already stands on its goal, so nobody is named as leaving.
  nextBalloonComes(*stage_, move.from, ingame_main::nobody);
  co_await showArrival(move);
  // Told before the settling look, which therefore doesn't delay the arrival.
  stage_->arrived(p.playerID);
  co_await showSettling(move);
}

}  // namespace
