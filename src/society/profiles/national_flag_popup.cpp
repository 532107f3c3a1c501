#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/small_rows/small_rows.h"
#include "platform/front/tessly_controller.h"
#include "society/profiles/decoration_requests.h"
#include "society/profiles/national_flag_arg.h"
#include "start/login/login_requests.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using TYPE = NationalFlagArg::TYPE;

int32_t ownMcc() { return global().OwnerInfo.mcc; }

struct FlagRow : ListRow<NationalFlagInfo> {
  void Show(const NationalFlagInfo&) override {}  // the popup knows which one is chosen
};

// The country of the device's network; without one that is known, the account's.
int32_t deviceMcc() {
  const int32_t told = data::toInt(TesslyController::instance().GetMCC());
  const int32_t known = told != 0 ? tables().GetNationalFlagInfo(told).mcc : 0;
  return known != 0 ? known : tables().GetNationalFlagInfo(TesslyController::GetCountryCode()).mcc;
}

class POPUP_lobby_popup_national_flag_setting : public PopupWith<NationalFlagArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const bool isNewCharacter = arg().type == TYPE::CHARACTER_CREATE;
    InitBack([this, isNewCharacter] {
      if (!isNewCharacter) Close();
    });
    close_->setActive(!isNewCharacter);
    ok_->clicked.set(*this, &POPUP_lobby_popup_national_flag_setting::OnButton_btn_ok);
    change_->clicked.set(*this, &POPUP_lobby_popup_national_flag_setting::OnButton_btn_change);
    price_->setText(std::to_string(flagPrice()));
    priceIcon_->setPath(StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_TOPAZ, 0));

    flags_.decorate = [this](FlagRow& row) {
      row.object().getOrAdd<ITEM_national_flag_setting>().Initialize(
          row.item(), row.index() == selectedIndex_,
          [this](ITEM_national_flag_setting& chosen) { select(indexOf(chosen.MCC())); });
    };
    std::vector<NationalFlagInfo> all(tables()._dicNationalFlag.begin(), tables()._dicNationalFlag.end());
    flags_.set(std::move(all));
    selectedIndex_ = indexOf(isNewCharacter ? deviceMcc() : ownMcc());
    flags_.refresh();
    if (selectedIndex_ >= 0) flags_.scrollTo(selectedIndex_);
    showButtons();
  }

 private:
  int indexOf(int32_t mcc) const {
    const auto found = flags_.find([&](const NationalFlagInfo& flag) { return flag.mcc == mcc; });
    return found ? static_cast<int>(*found) : -1;
  }
  int32_t chosen() const { return selectedIndex_ < 0 ? -1 : flags_[selectedIndex_].mcc; }

  void select(int index) {
    selectedIndex_ = index;
    flags_.refresh();
    showButtons();
  }

  // The first country is free, any other one costs.
  void showButtons() {
    const bool costs =
        arg().type == TYPE::LOBBY && ownMcc() > 0 && selectedIndex_ >= 0 && chosen() != ownMcc();
    ok_->object().setActive(!costs);
    change_->object().setActive(costs);
  }

  void OnButton_btn_ok() {
    if (selectedIndex_ < 0) return PopupManager::ShowToastID("Select_RegionCN");
    const int32_t mcc = chosen();
    if (arg().type == TYPE::GUILD) {
      if (arg().selected) arg().selected(mcc);
    } else if (arg().type == TYPE::LOBBY) {
      if (mcc != ownMcc()) NetworkProcess::Send_CG_UPDATE_USER_MCC(mcc);
    } else {
      MLog::LogCritical("Invalid POPUP_lobby_popup_national_flag_setting type: CHARACTER_CREATE");
    }
    Close();
  }

  void OnButton_btn_change() {
    askToChangeCountry(*this, chosen(), [this] { Close(); });
  }

  Rows<FlagRow> flags_{this, "panel", "Prefab/NATIONAL_FLAG_ITEM"};
  Bound<widget::Button> ok_{this, "btn_ok"}, change_{this, "btn_change"};
  items::Part close_{this, "btn_close"};
  Bound<widget::Label> price_{this, "btn_change/price/label"};
  Bound<widget::Texture> priceIcon_{this, "btn_change/price/ico"};
  int selectedIndex_ = -1;
};

const Popup<POPUP_lobby_popup_national_flag_setting> registered{"POPUP_lobby_popup_national_flag_setting"};

}  // namespace
