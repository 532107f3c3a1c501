// What is heard and seen when the golden cow changes hands.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/core/gold_cow.h"
#include "match/core/match_views.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"

namespace {

class GoldCowView : public engine::Component {
 public:
  void created() override {
    _stage = object().get<MatchStage>();
    _stage->main().at<GoldCowPasses>(*this, &GoldCowView::show);
  }

 private:
  void show(GoldCowPasses cow) {
    const ingame_main& main = _stage->main();
    const bool isTaken = cow.from != -1 && cow.to != -1 && cow.from != cow.to;
    if (cow.to != -1)
      SoundManager::PlayEffect(isTaken ? "Voice_Ingame_Goldencow_Takeover" : "Voice_Ingame_Goldencow_Get");
    if (isTaken && main.IsLocalPlayer(cow.from) && !main.IsSameTeam(cow.from, cow.to)) showLoss();
    // Both also give the figure, or the cake of its side, the carrier's colour.
    engine::notBuilt(cow.from == -1 || cow.to == -1 ? "ingame_main.ShowGoldCow"
                                                    : "ingame_main.UpdateGoldCow");
  }

  void showLoss() {
    const auto alert = _stage->_uiRoot ? _stage->_uiRoot->findDeep("gold_cow_lose_alert") : nullptr;
    if (!alert) return;
    const bool isCake = _stage->main().MapLogicInfo().mapAbilityID == MAP_ABILITY_TYPE::MAT_5TH;
    if (const auto label = util::GetComponent<widget::Label>(*alert, "text_lose"); label && isCake)
      label->setText(StringManager::Instance().GetString("toast_gold_cake_Robbery"));
    start(util::DelayDeactiveByAnimation(alert, "ingame_alert_gold_cow_lose"));
  }

  engine::Ref<MatchStage> _stage;
};

const engine::ComponentClass<GoldCowView> registered{"GoldCowView"};
const MatchView<GoldCowView> view{200};

}  // namespace
