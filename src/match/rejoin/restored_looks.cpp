// What is seen after a snapshot beyond what the views show from the model.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/board/toll_markers.h"
#include "match/buffs/character_swaps.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/status_marks.h"
#include "match/core/character_change.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/rejoin/snapshot.h"
#include "net/messages/match_snapshot.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

// Once a running match has been restored from a snapshot, puts back the multiplier on the buff
// block, the effects of buffs and the characters that were swapped in. created() finds the stage
// on its own object and listens for MatchRestored; show() then does counters and buffs at once and
// awaits the substitutes last. Only the multiplier and the player's ID come from the snapshot; the
// rest is read from the model, which has to be restored before.
class RestoredLooks : public engine::Component {
 public:
  void created() override {
    stage_ = object().get<MatchStage>();
    // main() goes through stage_, so the stage has to be found before this line.
    main().at<MatchRestored>(*this, &RestoredLooks::show);
  }

 private:
  const ingame_main& main() const { return stage_->main(); }

  Routine show(MatchRestored restored) {
    showCounters(restored.snapshot);
    showBuffs(restored.snapshot.playerID);
    // rebuild() takes no substitutes into the model for a direct observer either.
    if (restored.isDirectObserver) co_return;
    co_await showSubstitutes();
  }

  void showCounters(const P_GC_CONTINUE_DATA_INFO& snapshot) const {
    const auto region = stage_->GetRegion(BoardBlock::BT_BUFF_BLOCK);
    const auto number = region ? region->inChildren<BuffBlockMultiple>(true) : nullptr;
    // A value below 1 is no multiplier, and the number is left as it is.
    if (!number || snapshot.arriveRandomBlockBuffMultiplyValue < 1) return;
    number->SetMultiplyValue(snapshot.arriveRandomBlockBuffMultiplyValue);
    number->UpdateMultiplyValue();
  }

  // It is nobody's turn, so what a buff marks in its bearer's turn is shown for the player who is named.
  void showBuffs(int64_t playerID) const {
    if (const Player* player = main().GetPlayer(playerID); player && !player->Bankruptcy) {
      RefreshFinalBlowEffect(*stage_, *player);
      RefreshSleepWalkingEffect(*stage_, player);
    }
    for (const auto& block : main()._blocks) {
      const blockBuff_control& buffs = block->GetBuffControl();
      if (buffs.GetBuffByType(BUFF_TYPE::BFT_PIRATE_KNIFE))
        util::WaitAnimation(stage_->GetRegion(block->Id()), pirateBounce(block->Id()));
    }
  }

  Routine showSubstitutes() {
    for (const auto& player : main()._players) {
      const int32_t place = player->PlayInfo()._selectTeamCharIndex;
      // Each change is awaited before the next player's begins; who has no substitute at that
      // place is passed over.
      if (substituteAt(*player, place)) co_await CoWaitChangedCharacter(*stage_, *player, place, false);
    }
  }

  engine::Ref<MatchStage> stage_;
};
const engine::ComponentClass<RestoredLooks> registered{"RestoredLooks"};
const MatchView<RestoredLooks> view{ViewOrder::restoredLooks};

}  // namespace
