// In the winter games the server goes on while a player still decides, so what it says next has to wait.
#include "data/records/effect_types.h"
#include "match/board/match_stage.h"
#include "match/core/causes.h"
#include "match/core/theme.h"
#include "match/effects/board_moments.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_offers.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"

using engine::Routine;

namespace {

class Winter : public MatchTheme {
 public:
  void created() override {
    main().at<PlacementNears>(*this, &Winter::holdPiece);
    main().before<P_GC_SHOW_STRINGKEY_POPUP>(*this, &Winter::holdText);
    main().after<P_GC_TURN_END>(*this,
                                [this](const P_GC_TURN_END& p) { hideChoosingAlert(stage(), p.playerID); });
  }

 private:
  Routine holdPiece(PlacementNears move) {
    if (move.causeType == cause::startToEnemyColor) co_await engine::seconds(1.5);
    if (move.causeType == cause::afterDecision) co_await afterDecision(1);
  }
  Routine holdText(P_GC_SHOW_STRINGKEY_POPUP p) {
    if (p._popupType == P_GC_SHOW_STRINGKEY_POPUP::EPopupType::MatWinter) co_await afterDecision(0.5);
  }
  Routine afterDecision(double seconds) const {
    co_await ingame_popup_manager::of(main()).decided();
    co_await engine::seconds(seconds);
  }
};
const Theme<Winter> registered{MAP_ABILITY_TYPE::MAT_WINTER};

}  // namespace
