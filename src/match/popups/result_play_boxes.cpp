#include "match/popups/result_play_boxes.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/spot_ads_action.h"
#include "data/records/jackpot_data.h"
#include "engine/world.h"
#include "items/play_box_slot.h"
#include "match/core/match_booking.h"
#include "match/popups/fill_parts.h"
#include "net/messages/errors.h"
#include "net/messages/jackpot.h"
#include "net/messages/play_boxes.h"
#include "rules/ladder_grades.h"
#include "rules/play_type_helper.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/grid.h"
#include "widgets/measure.h"

using engine::Routine;

namespace {

const engine::ComponentClass<popup_result_playbox> registered{"popup_result_playbox"};

}  // namespace

void popup_result_playbox::Initialize(const USER_JACKPOT_INFO& userJackpotInfo) {
  userJackpotInfo_ = userJackpotInfo;
  grid_ = object().find("play_box/Grid");
  alert_ = object().find("playbox_alert");
  on<P_GC_JACKPOT_BUY>(*this, [this](const P_GC_JACKPOT_BUY& bought) { userJackpotInfo_ = bought._info; });
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR&) { Refresh(); });
  on<P_GC_PLAYBOX_USER_DATA>(*this, [this](const P_GC_PLAYBOX_USER_DATA&) {
    if (!playBoxes().OPEN_BOX_INFO) Refresh();  // while a box is open, its reward is seen first
  });
  playBoxes().OPEN_BOX_INFO.reset();  // the last result may have closed before its rewards were seen
  on<P_GC_PLAYBOX_OPEN>(*this,
                        [this](const P_GC_PLAYBOX_OPEN& opened) { OnReceive_GC_PLAYBOX_OPEN(opened); });
  Refresh();
}

bool popup_result_playbox::isInUse() const {
  const engine::Ref<engine::Object> windows = engine::World::current().find("INGAME_UI_ROOT/AlwaysOnTop");
  return playBoxes().OPEN_BOX_INFO ||
         (windows && std::ranges::any_of(windows->allInChildren<POPUP_Base>(), [](const auto& window) {
            return window->_PopupInfo.isLock;  // toasts have no lock
          }));
}

void popup_result_playbox::Refresh() {
  if (ladder::isBanned() || PlayTypeHelper::IsPlayNationalWarTeam(global().RoomInfo.playType))
    return fill::show(object(), "play_box", false);
  RefreshPlayBoxJackpot();
  hinting_.end();
  expiring_.end();
  if (alert_ && grid_ && grid_->childCount() > 0)  // it points at the first slot
    hinting_ = start(UpdatePlayBoxTutorialAlert());
  expiring_ = start(items::watchEventBox([this] {
    PopupManager::ShowToastID("playbox_time_over");
    RefreshPlayBoxJackpot();
  }));
}

void popup_result_playbox::RefreshPlayBoxJackpot() {
  slots_ = playBoxes().slots();
  if (!grid_) return;
  ITEM_PlayBox::fill(*grid_, slots_);
  auto& beforeMatch = gameState<JackpotBeforeMatch>().points;
  const int32_t before = beforeMatch.value_or(UserJackpotData().UserJackpotInfo()._jackpotPoint);
  beforeMatch.reset();               // the gauge rises once
  if (userJackpotInfo_._season > 0)  // it pauses between two seasons
    ITEM_PlayBox::addTo(*grid_).Initialize(before, userJackpotInfo_._jackpotPoint);
  if (const auto grid = grid_->get<widget::Grid>()) grid->reposition();
  if (grid_->childCount() > 0) SetOverlayPosition(grid_->child(0));
}

void popup_result_playbox::SetOverlayPosition(const engine::Object& target) const {
  if (!alert_) return;
  alert_->setWorldPosition(widget::seenFrom(target.worldPosition(), target, *alert_));
  alert_->setPosition({alert_->position().x - 150, alert_->position().y, 0});
}

Routine popup_result_playbox::UpdatePlayBoxTutorialAlert() {
  for (;;) {
    const PlayBoxLesson stage = playBoxLesson;
    alert_->setActive(stage != PlayBoxLesson::hasOpened);
    if (!alert_->active()) co_return;
    const char* const filling =
        global().gameRecordInfo.isBeingPlaced() ? "non_playbox_alert_desc" : "playbox_tutorial_start";
    fill::say(*alert_, "Label",
              text::of(stage == PlayBoxLesson::noneFull ? filling : "playbox_tutorial_open"));
    co_await engine::until([stage] { return playBoxLesson != stage; });
  }
}

void popup_result_playbox::OnReceive_GC_PLAYBOX_OPEN(const P_GC_PLAYBOX_OPEN& opened) {
  if (!global().isInMatch()) return;
  const auto seen = [self = engine::Ref<popup_result_playbox>(*this)] {
    if (self) self->Refresh();
    playBoxes().SetPrePlayBox();
    playBoxes().OPEN_BOX_INFO.reset();
    ++lobbyState()._dicCheckIngameSpotAds[SpotAdsAction::OPEN_PLAYBOX];
  };
  const PlayBoxResultArg arg{{opened.rewardMailInfo.begin(), opened.rewardMailInfo.end()},
                             playBoxes().OPEN_BOX_INFO};
  if (!PopupManager::ShowPopupEx({.popupType = PopupType::PLAYBOX_RESULT, .arg = arg, .okAction = seen}))
    seen();
}
