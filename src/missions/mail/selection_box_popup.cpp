// The player chooses their prizes from a selection box.
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "missions/mail/mail_popup_args.h"
#include "missions/mail/mailbox_popup.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

struct Prize {
  SELECTION_BOX_PROB row;
  bool isSelected = false;
};

struct SelectionBoxList : ListRow<Prize> {
  void Show(const Prize& prize) override {
    const REWARD_ITEM_INFO& reward = prize.row.rewardItemInfo;
    ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
    icon.Initialize(reward);
    icon.OffBtnView();
    name_->setText(strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
    count_->setText(reward.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_VEY
                        ? strings().GetStringFromMoney(reward.reward_iteminfo_value)
                        : std::to_string(text::countOf(reward)));
    selected_->setActive(prize.isSelected);
    view_->object().setActive(util::IsPackage(reward) != util::PACKAGE_TYPE::NONE);
    view_->clicked.set([reward] { util::OnPackageOrItemGetInfo(reward); }, this);
  }

 private:
  items::Part icon_{this, "icon/PI_ICON"}, selected_{this, "icon/select"};
  Bound<widget::Label> name_{this, "Label"}, count_{this, "num/Label"};
  Bound<widget::Button> view_{this, "icon/btn_view"};
};
const TemplateClass<SelectionBoxList> row{"SelectionBoxList", "LOBBY_POPUP_SELECTION_BOX_LIST"};

class POPUP_lobby_popup_selection_box : public PopupWith<SelectionBoxArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    selectionInfo_ = tables()._itemSelectionBoxMap.find(arg().iteminfo_ID);
    if (!selectionInfo_) {
      engine::logError("there is no selection box " + std::to_string(arg().iteminfo_ID));
      return Close();
    }
    for (const SELECTION_BOX_PROB& prize : tables().GetSelectionBoxProbMap(arg().iteminfo_ID))
      itemList_.push_back({prize});
    grid_.tapped = [this](const Prize& prize) { OnTouchSelect(prize.row.index); };
    grid_.set(itemList_);
    lblName_->setText(text::of(selectionInfo_->nameIndex.view()));
    goBtnOk_->object().setActive(!arg().isView);
    goBtnOk_->clicked.set(*this, &POPUP_lobby_popup_selection_box::OnButton_btn_ok);
    RefreshCount();
  }

 private:
  int32_t GetSelectedCount() const { return int32_t(std::ranges::count_if(itemList_, &Prize::isSelected)); }
  bool IsMaxSelected() const { return GetSelectedCount() == selectionInfo_->max_select_count; }
  void RefreshCount() {
    lblRemainCount_->setText(std::to_string(selectionInfo_->max_select_count - GetSelectedCount()));
  }

  void OnTouchSelect(int32_t index) {
    const auto prize = std::ranges::find(itemList_, index, [](const Prize& one) { return one.row.index; });
    if (!prize->isSelected && IsMaxSelected()) return PopupManager::ShowToastID("Selection_Box04");
    prize->isSelected = !prize->isSelected;
    grid_.update(itemList_);
    RefreshCount();
  }

  void OnButton_btn_ok() {
    if (arg().isView) return;
    if (!IsMaxSelected()) return PopupManager::ShowToastID("Selection_Box03");
    SelectIndexes chosen{};
    for (size_t slot = 0; const Prize& prize : itemList_)
      if (prize.isSelected && slot < chosen.size()) chosen[slot++] = prize.row.index;
    if (auto* box = POPUP_common_popup_mailbox::current()) {
      if (arg().mailInfo)
        box->SendReceive(*arg().mailInfo, chosen);
      else if (arg().mailInfoETC)
        box->SendReceive(*arg().mailInfoETC, chosen);
    }
    Close();
  }

  const ITEM_SELECTION_BOX* selectionInfo_ = nullptr;
  std::vector<Prize> itemList_;
  Rows<SelectionBoxList> grid_{this, "ScrollView", "Prefab/LOBBY_POPUP_SELECTION_BOX_LIST"};
  Bound<widget::Label> lblName_{this, "title_Bg/label"}, lblRemainCount_{this, "select_num/num"};
  Bound<widget::Button> goBtnOk_{this, "btn_ok"};
};
const Popup<POPUP_lobby_popup_selection_box> registered{"POPUP_lobby_popup_selection_box"};

}  // namespace
