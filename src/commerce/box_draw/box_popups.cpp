// What the box still holds, and the rules of the box draw and of the select draw.
#include "commerce/shared/box_gacha_group.h"
#include "items/icons/alltype_icon.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

// A prize without a percent is sold out, and its row shows the mark in place of the percentage. Up
// to four decimals are written and zeros at the end dropped, so 12.5 becomes 12.5% and 3 becomes
// 3%.
class BoxGachaDetailInfoListItem : public ListRow<BoxPrize> {
  void Show(const BoxPrize& prize) override {
    name_->setText(strings().GetItemCountString(prize.reward, true));
    soldOut_->setActive(!prize.percent);
    probObj_->setActive(prize.percent.has_value());
    prob_->setText(text::format("{0:0.####}%", double(prize.percent.value_or(0))));
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
    icon.Initialize(prize.reward);
    icon.OffBtnView();
  }
  items::Part soldOut_{this, "list_disabled"}, probObj_{this, "list/percentage"}, icon_{this, "list/icon"};
  Bound<widget::Label> name_{this, "list/label_name"}, prob_{this, "list/percentage/label_percentage"};
};

// Receives the prizes as its argument and fills the rows once, when it opens.
class POPUP_box_gacha_detail_info : public PopupWith<std::vector<BoxPrize>> {
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    // The event goes to all listeners of the common broker, so the type is compared first;
    // otherwise the closing of another popup would close this one too.
    listen(engine::Broker::common().received<EVENT_CLOSED_POPUP>(), [this](const EVENT_CLOSED_POPUP& event) {
      if (event.PopupType == PopupType::BOX_GACHA_DETAIL_INFO) Close();
    });
    prizes_.set(arg());
  }
  Rows<BoxGachaDetailInfoListItem> prizes_{this, "Anchor/scrollView", "Prefab/BOX_GACHA_DETAIL_INFO_LIST"};
};

// The guides add nothing to their base and differ in the name under which each is registered
// below.
struct POPUP_box_gacha_guide : POPUP_GuideBase {};
struct POPUP_select_gacha_guide : POPUP_GuideBase {};

const Popup<POPUP_box_gacha_detail_info> detail{"POPUP_box_gacha_detail_info"};
const Popup<POPUP_box_gacha_guide> boxGuide{"POPUP_box_gacha_guide"};
const Popup<POPUP_select_gacha_guide> selectGuide{"POPUP_select_gacha_guide"};

}  // namespace
