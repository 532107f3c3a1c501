// The server asks whether a player wants to paint, on whichever map. The client shows the brush for a moment
// and says yes.
#include "items/icons/item_parts.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/team_colors.h"
#include "net/messages/map_colors.h"
#include "text/text_of.h"

namespace {

class PaintOffer : public MatchTheme {
 public:
  void created() override {
    main().after<P_GC_SELECT_COLORFUL_BLOCK_ONOFF>(*this, &PaintOffer::show);
    main().after<P_GC_SELECT_COLORFUL_BLOCK>(*this, [this](const P_GC_SELECT_COLORFUL_BLOCK&) { AllOff(); });
    main().at<TurnBegan>(*this, [this](const TurnBegan&) { AllOff(); });
    ingame_popup_manager::of(main()).opening.listen(*this, [this](int32_t) { AllOff(); });
  }
  void update() override {
    if (shown_ && shown_->active() && MatchToasts::of(main()).isShowing()) AllOff();
  }

 private:
  void AllOff() const { items::hide(shown_); }

  void show(const P_GC_SELECT_COLORFUL_BLOCK_ONOFF& p) {
    main().ExpectPlayer(p.playerID);
    const bool isMine = main().IsLocalPlayer(p.playerID);
    if (!shown_) shown_ = ingame_popup_manager::of(main()).AddToPanel("Prefab/INGAME_POPUP_COLOR_SELECT");
    shown_->setActive(true);
    showPart(shown_, "mainFrame", isMine);
    showPart(shown_, "wait", !isMine);
    writePart(shown_->find("wait"), "label", text::of("color_is_painting", nameInColor(stage(), p.playerID)));
    ApplyTeamColorForUI(*shown_, stage().GetColorIndex(p.playerID));
    playClips(shown_->find("mainFrame"), "paint");
    playClips(shown_->find("wait"), "sign_in", {"sign_idle"});
    if (isMine && !main().IsAutoPlay) start(Co_WaitSendPacket_Select());
  }

  engine::Routine Co_WaitSendPacket_Select() const {
    co_await engine::seconds(2.5);
    AllOff();
    NetworkProcess::Send_CG_SELECT_COLORFUL_BLOCK_ONOFF(1);
  }

  MatchStage::Place shown_;
};
const Theme<PaintOffer> registered{[](const ingame_main&) { return true; }};

}  // namespace
