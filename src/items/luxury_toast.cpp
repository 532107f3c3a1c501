// The gauge of the luxury points, which slides in when they change.
#include "app/game_global.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "items/icons/item_parts.h"
#include "items/luxury_gauge.h"
#include "items/owned/account_updates.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/toast_rows.h"
#include "widgets/progress_bar.h"

namespace {

using engine::Routine;

constexpr float longestStay = 3.5f;

struct InitialData {
  std::optional<float> autoCloseTime;  // none: it stays, and leads to the shop
  // Both defaults are read when the data is made, so a toast opened without values shows the
  // present points and no change. The second one relies on this member being declared first.
  int64_t fromMileageValue = global().WalletInfo.mileage_value;
  int64_t toMileageValue = fromMileageValue;
};

// mileageValue_ is what the gauge shows at the moment, and a routine moves it frame by frame to
// the target. There is one such routine at a time, in moving_. With an autoClosetime_ the toast
// counts down in update() and closes itself; without one it stays and offers the shop.
class POPUP_common_toast_luxury : public PopupWith<InitialData> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    placeAmongToasts(*anchor_, *plate_);
    items::onTap(*goBtnLuxuryShop_, *this, luxury::openShop);
    autoClosetime_ = arg().autoCloseTime;
    goBtnLuxuryShop_->setActive(!autoClosetime_);
    goEffect_->setActive(false);
    show(double(arg().fromMileageValue));
    if (autoClosetime_) moving_ = start(refreshSoon());
  }

  void Refresh(int64_t target) {
    // Two routines would both move the shown value. The ended one leaves before_ set, so the next
    // still knows where the count began.
    moving_.end();
    if (double(target) != mileageValue_) moving_ = start(CoProcessSliderValue(target));
  }

  void update() override {
    if (!autoClosetime_ || !isOpen()) return;
    *autoClosetime_ -= engine::World::current().time.frame;
    if (*autoClosetime_ >= 0) return;
    goEffect_->setActive(false);
    Close();
  }

 private:
  Routine refreshSoon() {
    co_await engine::seconds(0.5f);
    if (arg().toMileageValue != arg().fromMileageValue) co_await CoProcessSliderValue(arg().toMileageValue);
  }

  Routine CoProcessSliderValue(int64_t target) {
    constexpr double speed = 25, pointsPerStay = 500;
    // Kept if an earlier count was cut short: when 100 to 150 is interrupted by a new target of
    // 180, the change told at the end is +80.
    if (!before_) before_ = int64_t(mileageValue_);
    const double distance = double(target) - mileageValue_;
    // Long counts get more time: 1200 points give 2 whole portions, thus 7 seconds, and 300 give
    // the least, 0.5. The time left is then capped at longestStay.
    const float more = std::max(float(std::trunc(std::abs(distance) / pointsPerStay)) * longestStay, 0.5f);
    if (autoClosetime_) autoClosetime_ = std::min(*autoClosetime_ + more, longestStay);
    co_await engine::seconds(0.25f);
    goEffect_->setActive(true);
    double haste = 0;  // grows with each step, so that the count becomes faster
    // The min and max below land exactly on the target, so comparing doubles does end the loop.
    while (mileageValue_ != double(target)) {
      // With frames of 0.02 seconds the steps are 0.5, 1, 1.5 points and so on.
      const double step = engine::World::current().time.frame * speed + haste;
      show(distance > 0 ? std::min(mileageValue_ + step, double(target))
                        : std::max(mileageValue_ - step, double(target)));
      co_await engine::nextFrame();
      haste += engine::World::current().time.frame * speed;
    }
    // Several changes in a row are shown as one.
    const int64_t change = target - *std::exchange(before_, {});
    lblChangeMileage_->setText(std::to_string(change));
    // A loss brings its own minus sign with the number.
    lblChangeSign_->setText(change >= 0 ? "+" : "");
    aniLuxuryPoint_->getOrAdd<engine::ClipPlayer>().play();
  }

  void show(double points) {
    mileageValue_ = points;
    const float part = luxury::partOfMost(points);
    lblMileagePoint_->setText(luxury::pointsText(int64_t(points)));
    uiProgressBar_->setValue(part);
    effectScale_->setScale({part, 1, 1});
  }

  Bound<widget::Anchor> anchor_{this, "Anchor"};
  Bound<widget::Widget> plate_{this, "Anchor/PivotAni/bg"};
  Bound<widget::ProgressBar> uiProgressBar_{this, "Anchor/PivotAni/progress"};
  Bound<widget::Label> lblMileagePoint_{this, "Anchor/PivotAni/lblMileage"},
      lblChangeMileage_{this, "Anchor/PivotAni/luxury_point/move/Label_point"},
      lblChangeSign_{this, "Anchor/PivotAni/luxury_point/move/plus"};
  items::Part goBtnLuxuryShop_{this, "Anchor/PivotAni/btn_luxury"}, goEffect_{this, "Anchor/PivotAni/effect"},
      effectScale_{this, "Anchor/PivotAni/effect/scale"},
      aniLuxuryPoint_{this, "Anchor/PivotAni/luxury_point"};
  double mileageValue_ = 0;  // the value that is shown
  std::optional<int64_t> before_;
  std::optional<float> autoClosetime_;
  engine::RoutineHandle moving_;
};

const Popup<POPUP_common_toast_luxury> registered{"POPUP_common_toast_luxury"};

}  // namespace

// The wallet must already hold the new points when this is called, as they are read from there. An
// open toast is led on to the new value; otherwise a new one starts from the old points.
void NetworkProcess::OpenToastLuxury(const WALLET_INFO& oldWalletInfo) {
  const int64_t points = global().WalletInfo.mileage_value;
  if (oldWalletInfo.mileage_value == points) return;
  auto* shown = dynamic_cast<POPUP_common_toast_luxury*>(PopupManager::GetPopupRoot(PopupType::LUXURY_TOAST));
  if (shown && shown->isOpen()) return shown->Refresh(points);
  PopupManager::ShowToastLuxury(InitialData{longestStay, oldWalletInfo.mileage_value, points});
}
