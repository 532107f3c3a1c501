// A new name for the guild, which the master pays for.
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/shared/guild_requests.h"
#include "items/icons/item_parts.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/errors.h"
#include "net/messages/guild.h"
#include "text/string_manager.h"
#include "ui/keyboard_room.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/replies.h"
#include "widgets/text_input.h"

namespace {

const REWARD_ITEM_INFO& price() { return tables()._guildCreateInfo->rewardItemInfo; }

class POPUP_guild_popup_change_name : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "moveObj/btn_close");
    icon_->setPath(StringManager::GetTextureNameFromItemType(price().reward_ItemType, 0));
    price_->setText(std::to_string(price().reward_iteminfo_value));
    field_->placeholder = text::of("guild_name_placeholder");
    field_->setValue("");
    field_->submitted.set([this] { start(Send()); }, this);
    ok_->clicked.set([this] { start(Send()); }, this);
    on<P_GC_ERROR>(*this, [](const P_GC_ERROR& error) {
      using Code = PACKET_ERROR_CODE;
      if (error.errorCode == Code::ERROR_BUY_CHANGE_NICKNAME ||
          error.errorCode == Code::ERROR_CHECK_NICKNAME_FILTER)
        PopupManager::ShowToastID("fail_change_guild_name");
    });
    start(util::makeRoomForKeyboard(*panel_, *field_, *top_, *centre_));
  }

 private:
  engine::Routine Send() {
    const std::string name = field_->value();
    if (isSending_ || !util::IsPossibleGuildName(name) ||
        !util::CheckWallet(price().reward_ItemType, price().reward_iteminfo_value) ||
        !co_await confirm(util::withPrice(text::of("confirm_change_guild_name"), price().reward_ItemType,
                                          price().reward_iteminfo_value)))
      co_return;
    isSending_ = true;
    const auto sent = NetworkProcess::Send_CG_CHANGE_GUILDNAME(name);
    const bool isRenamed = (co_await reply<P_GC_CHANGE_GUILDNAME>(sent)).has_value();
    isSending_ = false;
    if (!isRenamed) co_return;
    PopupManager::ShowToastID("success_change_guild_name");
    Close();
  }

  items::Part panel_{this, "moveObj"}, top_{this, "AnchorTop/pivotTop"}, centre_{this, "pivotCenter"};
  Bound<widget::Texture> icon_{this, "moveObj/btn_ok_price/price/ico"};
  Bound<widget::Label> price_{this, "moveObj/btn_ok_price/price/label"};
  Bound<widget::Button> ok_{this, "moveObj/btn_ok_price"};
  Bound<widget::TextInput> field_{this, "moveObj/insert_nick/Input"};
  bool isSending_ = false;
};
const Popup<POPUP_guild_popup_change_name> registered{"POPUP_guild_popup_change_name"};

}  // namespace
