// The boxes of a mail are opened one after another.
#include "commerce/reveals/reveal_args.h"
#include "commerce/shared/mall_requests.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/reward_slots.h"
#include "items/owned/mailbox.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "widgets/grid.h"
#include "widgets/texture.h"

namespace {

using ITEM = Define::ITEM_TYPE;

class POPUP_common_popup_randombox : public PopupWith<RandomBoxArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    box_ = tables()._itemRandomBoxtMap.find(arg()._userMailInfo.iteminfo_ID);
    if (!box_) {
      engine::logError("[POPUP_common_popup_randombox] randombox id err " +
                       std::to_string(arg()._userMailInfo.iteminfo_ID));
      return Close();
    }
    lblTitle_->setText(text::of("LuckyBox_Rewardpopup_Title", text::of(box_->nameStringIndex.view())));
    InitBack([this] { start(OnButton_btn_ok()); }, "Anchor/btn_ok");
    start(CoDirection());
  }

  // A clip's event may end the effect early.
  void OnRandomBoxAppeared() {
    direction_->setActive(false);
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  }

 private:
  size_t GetRandomBoxCount() {
    const auto& boxes = arg()._packet.userMailInfo;
    return std::ranges::find_if(boxes, [](const auto& box) { return box[0].seq < 1; }) - boxes.begin();
  }

  engine::Routine CoDirection() {
    if (const auto effect = direction_->find(box_->direction_Resource.view());
        effect && effect.get() != direction_.get()) {
      direction_->setActive(true);
      effect->setActive(true);
      if (const auto icon = effect->find("icon"))
        icon->getOrAdd<widget::Texture>().setPath(
            StringManager::GetTextureNameFromItemType(ITEM::ITEM_TYPE_RANDOM_BOX, box_->itemInfoID));
      co_await playSkippable(effect, "open");
      effect->setActive(false);
    }
    goAnchor_->setActive(true);
    SetItem();
    goAnchor_->getOrAdd<engine::ClipPlayer>().play("common_popup_in");
    waitsForOk_ = true;
  }

  void SetItem() {
    lblCount_->setText(
        text::format(UIDefine::RandomBoxCountFormat, curRandomBoxIndex_ + 1, GetRandomBoxCount()));
    rewards_.show(arg()._packet.userMailInfo[curRandomBoxIndex_]);
    grid_->reposition();
  }

  engine::Routine OnButton_btn_ok() {
    if (!std::exchange(waitsForOk_, false)) co_return;
    if (++curRandomBoxIndex_ >= GetRandomBoxCount()) {
      NetworkProcess::Send_CG_USER_MAIL_LIST();
      co_return Close();
    }
    co_await playHeld(goAnchor_, "common_popup_out");
    goAnchor_->setActive(false);
    co_await CoDirection();
  }

  items::Part goAnchor_{this, "Anchor"}, direction_{this, "direction"};
  Bound<widget::Grid> grid_{this, "Anchor/ScrollView/grid"};
  items::RewardSlots rewards_{this, "Anchor/ScrollView/grid/reward_{0..4}", {.label = "panelRewardName"}};
  Bound<widget::Label> lblTitle_{this, "Anchor/title/Label"}, lblCount_{this, "Anchor/btn_ok/count/Label"};
  const ITEM_RANDOM_BOX* box_ = nullptr;
  size_t curRandomBoxIndex_ = 0;
  bool waitsForOk_ = false;
};
const Popup<POPUP_common_popup_randombox> registered{
    "POPUP_common_popup_randombox",
    {{"OnRandomBoxAppeared", &POPUP_common_popup_randombox::OnRandomBoxAppeared}}};

}  // namespace
