// The button that draws a card for a power, or leads to more power.
#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "engine/flag_text.h"
#include "modes/world_run/hud/reward_cells.h"
#include "modes/world_run/hud/run_part.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "session/ads_manager.h"
#include "text/format.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

constexpr auto advert = ADVERTISING_TYPE::AD_WORLD_RUN_POWER;

class UIRunBtnGetCard : public RunPart {
 public:
  void Initialize(RunController& run) override {
    runCtrl_ = run;
    // The hand reads this to find where drawn cards start and where swapped cards fly to.
    run.hud.drawButton = object();
    items::onTap(*touch_, *this, [this] { start(OnClick(), "draw"); });
    engine::whenChanged([this] { return CanDraw(); }).listen(*this, [this](bool can) {
      engine::log(text::format("_effRunDraw {0}", engine::flagText(can)));
      effRunDraw_->setActive(can);
      off_btn_->setActive(!can);
    });
    RefreshPowerCount();
    ownRun().OnRefresh_PowerCount.listen(*this, [this](int32_t) { RefreshPowerCount(); });
    // What a block gives counts only once it has been seen to arrive.
    engine::whenChanged([this] {
      // Outside Idle the value is -1, so a return to Idle is a change even with equal power: 3,
      // -1, 3 refreshes the label once more.
      return isIdle() ? ownRun().powerCount.get() : -1;
    }).listen(*this, [this](int32_t count) {
      if (count != -1) RefreshPowerCount();
    });
    run.events.powerChanged.listen(*this, &UIRunBtnGetCard::RefreshPowerCount);
    run.events.powerGained.listen(*this, &UIRunBtnGetCard::PlayPlusPowerDirection);
    start(UpdateReSetRemainTimeCo(), "UpdateReSetRemainTimeCo");
  }

 private:
  bool isIdle() const { return runCtrl_ && runCtrl_->eState == EState::Idle; }
  bool CanDraw() const { return isIdle() && !ownRun().IsMaxCardCount() && ownRun().IsEnoughPower(); }

  void RefreshPowerCount() {
    countLabel_->setText(text::format("{0}/{1}", ownRun().powerCount.get(), run::mostPower()));
  }

  // The label is set before the clip starts, so the animation shows the new amount. Without a clip
  // player only the texts change.
  void PlayPlusPowerDirection(int32_t plusPower) {
    text_nuber_nomalLabel_->setText(text::format("+{0}", plusPower));
    if (const auto player = object().get<engine::ClipPlayer>()) player->replay("ani_run_card_change");
    RefreshPowerCount();
  }

  static bool CanShowWorldRunAds() {
    return AdsManager::CanAds(advert) && !tables().IsAdsMaxRepeatCount(advert);
  }

  // A full hand is tested before the power, so a player with neither room nor power gets the card
  // message and is not offered an advert.
  engine::Routine OnClick() {
    const engine::Ref<RunController> run = runCtrl_;
    if (run->eState != EState::Idle) co_return;
    if (ownRun().IsMaxCardCount()) co_return PopupManager::ShowToastID("worldrun_card_max_alert");
    if (!ownRun().IsEnoughPower()) {
      if (CanShowWorldRunAds())
        PopupManager::ShowPopupEx({.popupType = PopupType::RUN_POPUP_AD});
      else
        PopupManager::ShowToastID("worldrun_get_power_wait");
      co_return;
    }
    // Set before the request goes out, so that another tap meanwhile returns at the first test.
    // After a success the state is left to the hand, whose arrive sets Idle when the card is in
    // the fan.
    run->eState = EState::CreatingCard;
    const auto drawn =
        co_await reply<P_GC_WORLD_RUN_GET_CARD>(NetworkProcess::Send_P_CG_WORLD_RUN_GET_CARD());
    // The run may have ended or moved to another state during the wait; only the state set above
    // is taken back.
    if (!drawn && run && run->eState == EState::CreatingCard) run->eState = EState::Idle;
  }

  // The day's adverts are asked for again once their time is over.
  engine::Routine UpdateReSetRemainTimeCo() {
    // Without a counter for this advert there is no time to wait for. Otherwise the end is read
    // once and checked about three times a second, so the list is requested up to a third of a
    // second late.
    if (!AdsManager::counterOf(advert)) co_return;
    const int64_t end = tables().GetAdsResetTime(advert);
    while (now() <= end) co_await engine::seconds(0.333);
    AdsManager::Send_CG_ADVERTISING_LIST();
  }

  engine::Ref<RunController> runCtrl_;
  Bound<widget::Label> countLabel_{this, "lb_count"}, text_nuber_nomalLabel_{this, "text_nuber_nomal"};
  items::Part touch_{this, "touch"}, effRunDraw_{this, "eff_run_draw"}, off_btn_{this, "Sprite (1)/off_btn"},
      cardTweenPivotStart_{this, "CardTweenPivotStart"};  // where the hand lets drawn cards begin
};
const engine::ComponentClass<UIRunBtnGetCard> registered{"UIRunBtnGetCard"};

}  // namespace
