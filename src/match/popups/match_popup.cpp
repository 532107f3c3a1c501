/*
 * Runs a match popup from its opening until its answer is handed on. Show fills and raises the
 * object and starts the countdown; a button, the back key by default, or the last second then
 * leads through answer, OnAnswer and CloseWith into the Close routine, which plays the leaving
 * clip before OnClosed hears the result. isShow_ steers this: it turns false as soon as closing
 * begins, which shuts out a second answer, and Close looks at it again after waiting in case the
 * popup was reopened. Init has to come first, since popups_ is null until then.
 */
#include "match/popups/match_popup.h"

#include "app/game_global.h"
#include "app/late_taps.h"
#include "core/sound_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/input.h"
#include "match/board_markers.h"
#include "match/core/ingame_main.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/panel.h"

namespace {

const engine::ComponentClass<popup_base> registered{
    "popup_base",
    {{"Ok", &popup_base::Ok}, {"Cancel", &popup_base::Cancel}, {"ShowMap", &popup_base::ShowMap}}};

// Some popups open and close in a way of their own.
engine::Pending playUsual(const engine::Object& popup, std::string_view clip) {
  // A popup without a player or without this clip yields an empty Pending, so its routine has no
  // clip to wait for.
  const auto player = popup.get<engine::ClipPlayer>();
  return player && player->has(clip) ? util::WaitAnimation(player, clip) : engine::Pending();
}

}  // namespace

const ingame_main& popup_base::main() const { return popups_->main(); }

void popup_base::Init(ingame_popup_manager& popups) {
  popups_ = &popups;
  // Replaces the default of 10, so a popup with a time of its own has to set it after this has
  // run.
  limitTime_ = main().MapLogicInfo().normalPopupTime;
}

std::string popup_base::nameOfBlock(int32_t blockID) const {
  const auto& places = main()._regionMap;
  // A negative id becomes a huge size_t and fails the same test as one past the end; both give an
  // empty name.
  return static_cast<size_t>(blockID) < places.size() ? blockNameAt(places[blockID]) : "";
}

bool popup_base::NeedsToolTip() {
  const ContentLevelLimitInfo* limit =
      tables().GetContentLevelLimitInfo(Define::CONTENT_LEVEL_LIMIT::LL_INGAME_TOOL_TIP);
  // With a limitLevel of 5, level 4 still gets the explanation and level 5 does not. A missing row
  // means none.
  return limit && limit->tutorial && global().GetMyLevel() < limit->limitLevel;
}

// --- open

// Players who share a device are asked by name.
void popup_base::nameAsked() {
  if (main().LocalPlayerCount() < 2 || !popups().IsWaitingDecision()) return;
  const Player* asked = main().Viewer();
  auto label = util::GetComponent<widget::Label>(object(), "INGAME_POPUP_BETTING/text_batting", true);
  if (!label) label = util::GetComponent<widget::Label>(object(), "title/label", true);
  if (!label || !asked) return;
  // Kept at the first naming only, because the label holds a name afterwards; reading it again
  // would wrap one name in another.
  if (title_.empty()) title_ = label->text();
  label->setText(strings().Format("match_asked", {asked->NickName(), title_}));
}

void popup_base::Show() {
  OnShow();
  nameAsked();
  isShow_ = true;
  if (darkensBoard_) popups().ActiveBaseUI(false);
  object().setActive(true);
  object().setSiblingIndex(object().parent()->childCount() - 1);
  // Drops the entry of an earlier Show, or reopening would leave two.
  BackButtonController::Remove(backButtonEvent_);
  if (takesBackKey_) backButtonEvent_ = BackButtonController::Keep(*this, [this] { OnBackKey(); });
  // A countdown left from an earlier Show would answer this one too soon. Offline none is started,
  // so the popup waits for its player.
  stop("CheckTime");
  if (main().server().isOnline()) start(CheckTime(), "CheckTime");
  const IngamePopupTemplate& kind = ingamePopupTemplate(popups().CurPopupType());
  const bool isOpenedByPlayer = (kind.givesWay || kind.opensItself) && !kind.comesUnasked;
  if (!isOpenedByPlayer) popups().restart(letTapsPass(), "letTapsPass");
  restart(HideShowMapDesc(), "HideShowMapDesc");
  playUsual(object(), "common_popup_in");
}

engine::Routine popup_base::CheckTime() {
  const auto place = util::FindChildRecursive(object(), "time_count");
  // A template without this place has no time limit: the routine ends here and never reaches
  // Cancel.
  if (!place) co_return;
  if (place->childCount() == 0) engine::assets::instantiate("Prefab/INGAME_POPUP_TIME_COUNT", place.get());
  const auto shown = place->findDeep("time_num");
  const auto label = shown ? shown->get<widget::Label>() : nullptr;
  // With a limit of 10 it shows 10 down to 0 and waits ten times, as the 0 is not waited on. The
  // sound comes after six seconds and Cancel after ten; a limit below 4 passes without the sound.
  for (int32_t left = limitTime_; left >= 0; --left) {
    if (label) label->setText(std::to_string(left));
    if (left == 4) SoundManager::Play({.soundName = "Sound/FX_Timer"});
    if (left > 0) co_await engine::seconds(1);
  }
  popups().restart(letTapsPass(), "letTapsPass");
  Cancel();
}

// The hint that the board can be seen fades after a while.
engine::Routine popup_base::HideShowMapDesc() {
  const auto hint = util::FindChildRecursive(object(), "text_next");
  if (!hint) co_return;
  const auto widget = hint->get<widget::Widget>();
  if (!widget) co_return;
  widget->setAlpha(1);
  co_await engine::seconds(2);
  // Steps of 0.05 every 0.05 seconds take about one second from full to nothing. The widget is
  // tested each time, as it may go during a wait.
  while (widget && widget->alpha() > 0) {
    widget->setAlpha(widget->alpha() - 0.05f);
    co_await engine::seconds(0.05);
  }
}

// --- the board behind it

void popup_base::ShowMap() {
  if (!isShow_ || isShowMap_) return;
  isShowMap_ = true;
  object().getOrAdd<widget::Panel>().setAlpha(0.2f);
  // The returned state is kept so that HideMap can put it back, rather than darken a board that
  // was bright before.
  isBoardBright_ = popups().SeeThroughBackdrop(true);
}

void popup_base::HideMap() {
  if (!isShowMap_) return;
  isShowMap_ = false;
  object().getOrAdd<widget::Panel>().setAlpha(1);
  popups().SeeThroughBackdrop(isBoardBright_);
}

void popup_base::update() {
  if (isShowMap_ && engine::Input::get().touches().empty()) HideMap();
}

// --- close

void popup_base::beginToClose() {
  stop("CheckTime");
  stop("HideShowMapDesc");
  HideMap();
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  popups().ResetCurPopup(*this);
  if (darkensBoard_) popups().brightenAfter(*this);
  widget::endTaps();  // hurried ones would answer what lies below, unread
}

void popup_base::answer(bool bOk) {
  if (isShow_) OnAnswer(bOk);
}

void popup_base::CloseWith(bool bOk) {
  // Falls before beginToClose, so darkens() is already false when the manager brightens the board.
  isShow_ = false;
  beginToClose();
  start(Close(bOk));
}

void popup_base::SimpleCancel() {
  if (!isShow_) return;
  isShow_ = false;
  beginToClose();
  start(Close({}));
}

engine::Routine popup_base::Close(std::optional<bool> answer) {
  const engine::Ref<popup_base> self(this);
  co_await OnClosing();
  // If it was shown again while OnClosing ran, it must not play its way out; the earlier answer is
  // still delivered below.
  if (!isShow_) co_await playUsual(object(), "common_popup_out");
  if (answer) OnClosed(*answer);
  if (self && !isShow_) object().setActive(false);  // the answer may have ended the match, or asked again
}

// The entry calls into this object, so it must not outlive it.
void popup_base::destroyed() { BackButtonController::Remove(backButtonEvent_); }
