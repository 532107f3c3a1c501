// The three rewards of a draw's mileage. Only the highest that is reached can be taken.
#include "commerce/draws/shop_parts.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/purchase_dialogs.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace {

// The steps passed in must share one gachaType and group, because the mileage is looked up by
// those of the first step alone.
class POPUP_gacha_popup_mileage : public PopupWith<draws::MileageSteps> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    points_->setText(text::of("draw_mileage_points", mileage()));
    // Rows without a step are hidden and not filled: with two steps, the third row would read past
    // the end.
    for (size_t step = 0; step < goReward_.size(); ++step) {
      goReward_[step]->setActive(step < arg().size());
      if (step < arg().size()) RefreshRewardInfo(step);
    }
  }

 private:
  // Looked up afresh at each call; no steps or no record counts as 0.
  int32_t mileage() {
    const auto* held = arg().empty() ? nullptr : drawState().mileageOf(arg()[0]->gachaType, arg()[0]->group);
    return held ? held->mileagePoint : 0;
  }

  void RefreshRewardInfo(size_t step) {
    const REWARD_ITEM_INFO& reward = arg()[step]->rewardItem;
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icons_[step]);
    icon.Initialize(reward);
    icon.OffBtnView();
    names_[step]->setText(strings().GetItemCountString(reward, false));
    needs_[step]->setText(text::of("draw_mileage_need", arg()[step]->need_mileage));
    // The claim button lies under this object, so it shows on one row at most. With needs of 100,
    // 200 and 300 and a mileage of 250, that is the second row.
    reached_[step]->setActive(draws::reachedStep(arg(), mileage()) == step);
    views_[step]->setActive(util::hasListedContents(reward));
    // Holds a reference into the step's record, not a copy, so the record must outlive this
    // handler.
    items::onTap(*views_[step], *this, [&reward] { util::OnPackageOrItemGetInfo(reward); });
    items::onTap(*claims_[step], *this, [this, step] { start(MileageReward(arg()[step])); });
  }

  engine::Routine MileageReward(const GACHA_MILEAGE_INFO* step) {
    const std::string question =
        text::format("\"{0}\"\n{1}", strings().GetItemCountString(step->rewardItem, false),
                     text::of("s_GachaMileageReward_Check"));
    if (!co_await confirm(util::withPrice(question, text::of("draw_mileage_need", step->need_mileage))))
      co_return;
    // Checked after the answer, since the mileage may have changed while the question was open.
    if (mileage() < step->need_mileage) co_return PopupManager::ShowToastID("s_MixMileage_lack");
    NetworkProcess::Send_CG_REWARD_GACHA_MILEAGE(step->gachaType, step->group, step->need_mileage);
  }

  Bound<widget::Label> points_{this, "label_points"};
  BoundList<widget::Label> names_{this, "reward_{1..3}/lb_reward"}, needs_{this, "reward_{1..3}/lb_need"};
  BoundList<engine::Object> goReward_{this, "reward_{1..3}"}, icons_{this, "reward_{1..3}/item/PI_Icon"},
      reached_{this, "reward_{1..3}/on"}, claims_{this, "reward_{1..3}/on/btn_reward"},
      views_{this, "reward_{1..3}/btn_view"};
};
const Popup<POPUP_gacha_popup_mileage> registered{"POPUP_gacha_popup_mileage"};

}  // namespace
