// A name for a pet: typed, looked at again, and paid for unless it is the first.
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/wallet_checks.h"
#include "pets/shared/pet_requests.h"
#include "pets/shared/popup_args.h"
#include "rules/name_rules.h"
#include "text/string_manager.h"
#include "ui/keyboard_room.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"
#include "widgets/text_input.h"

namespace {

class POPUP_pet_renaming : public PopupWith<PetRenamingArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "anchor/btn_close");
    for (const Part* cancel : {&cancelFree_, &cancelPaid_, &cancelName_})
      items::onTap(**cancel, *this, [this] { Close(); });
    items::onTap(*okFree_, *this, [this] { OnConfirm(false); });
    items::onTap(*okPaid_, *this, [this] { OnConfirm(true); });
    items::onTap(*okName_, *this, [this] {
      NetworkProcess::Send_CG_PET_NICKNAME_CHANGE(arg().petSeq, field_->value());
      Close();
    });
    field_->setValue("");
    UpdateContents();
    start(util::makeRoomForKeyboard(*form_, *field_, *top_, *centre_));
  }

 private:
  using Part = items::Part;

  void UpdateContents() {
    const bool isFree = arg().isFree;
    const PET_CONFIG_DATA& rules = *tables().PetConfig;
    items::hide(check_, confirm_);
    free_->setActive(isFree);
    paid_->setActive(!isFree);
    info_->setActive(true);
    priceIcon_->setPath(StringManager::GetTextureNameFromItemType(rules.nicknameChangeReqItemType, 0));
    price_->setText(std::to_string(rules.nicknameChangeReqItemValue));
  }

  void OnConfirm(bool isCash) {
    if (refused(whyNotNickname(field_->value())) || (isCash && !canPay())) return;
    name_->setText(field_->value());
    check_->setActive(true);
    confirm_->setActive(true);
    items::hide(info_, free_, paid_);
  }

  static bool canPay() {  // tells the player what is lacking
    const PET_CONFIG_DATA& rules = *tables().PetConfig;
    return util::CheckWallet(rules.nicknameChangeReqItemType, rules.nicknameChangeReqItemValue);
  }

  Part form_{this, "anchor"}, top_{this, "AnchorTop/PivotTop"}, centre_{this, "PivotCenter"},
      info_{this, "anchor/info"}, check_{this, "anchor/check_nick"}, free_{this, "anchor/Btn"},
      okFree_{this, "anchor/Btn/btn_ok"}, cancelFree_{this, "anchor/Btn/btn_cancel"},
      paid_{this, "anchor/Btn_2"}, okPaid_{this, "anchor/Btn_2/btn_ok"},
      cancelPaid_{this, "anchor/Btn_2/btn_cancel"}, confirm_{this, "anchor/confirm"},
      okName_{this, "anchor/confirm/btn_ok"}, cancelName_{this, "anchor/confirm/btn_cancel"};
  Bound<widget::TextInput> field_{this, "anchor/info/area"};
  Bound<widget::Label> price_{this, "anchor/Btn_2/btn_ok/price/label"},
      name_{this, "anchor/check_nick/title_label"};
  Bound<widget::Texture> priceIcon_{this, "anchor/Btn_2/btn_ok/price/ico"};
};
const Popup<POPUP_pet_renaming> registered{"POPUP_pet_renaming"};

}  // namespace
