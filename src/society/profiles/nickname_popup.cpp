// A new nickname: typed, confirmed, and paid for with a ticket or diamonds.
#include "app/game_global.h"
#include "commerce/shared/mall_requests.h"
#include "data/records/define.h"
#include "data/records/diamonds.h"
#include "data/records/rows_shop.h"
#include "items/icons/item_parts.h"
#include "items/owned/inventory.h"
#include "missions/board/mission_manager.h"
#include "net/game/after_login.h"
#include "net/messages/shop.h"
#include "rules/name_rules.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/keyboard_room.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/text_input.h"

namespace {

constexpr int32_t ticketType = Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME;

int32_t tickets() { return inventory().GetOtherItemCount(ticketType, -1, false); }

// The first ticket of any id, because `tickets()` counts them all.
const OtherItem* heldTicket() {
  const auto held = inventory().GetOtherItemList(ticketType);
  return held.empty() ? nullptr : held[0];
}

class POPUP_common_nicknameinputpopup : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { leave(); }, "Anchor/moveObj/btn_close");
    for (const auto* button : {&ok_, &priced_, &ticket_})
      (*button)->clicked.set(*this, &POPUP_common_nicknameinputpopup::OnButton_btn_ok);
    field_->placeholder = text::of("nickname_placeholder");
    start(util::makeRoomForKeyboard(*panel_, *field_, *top_, *centre_), "CoSticker");
    SetState(STATE::INPUT);
  }

  void leave() {
    stop("CoSticker");
    Close();
    missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_CHANGE_NICKNAME_COUNT);
  }

 private:
  enum class STATE { INPUT, CONFIRM };

  void SetState(STATE state) {
    state_ = state;
    const bool isInput = state == STATE::INPUT;
    const int32_t held = tickets();
    util::WaitAnimation(object(), "common_popup_in");
    input_->setActive(isInput);
    confirm_->setActive(!isInput);
    ok_->object().setActive(!isInput);
    priced_->object().setActive(isInput && held == 0);
    ticket_->object().setActive(isInput && held > 0);
    if (!isInput) return name_->setText(field_->value());
    field_->setValue("");
    if (!nicknameOffer()) PopupManager::ShowToastID("s1941");
    price_->setText(nicknameOffer() ? text::format("{0:N0}", nicknameOffer()->sell_value) : "-");
    ticketCount_->setText(text::format("x{0:N0}", held));
  }

  void OnButton_btn_ok() {
    if (state_ == STATE::CONFIRM) return (void)start(buy());
    if (!refused(whyNotNickname(field_->value()))) SetState(STATE::CONFIRM);
  }

  engine::Routine buy() {
    if (isSending_) co_return;
    const OtherItem* ticket = heldTicket();
    if (!ticket && (!nicknameOffer() || nicknameOffer()->sell_value > diamondsIn(global().WalletInfo)))
      co_return PopupManager::ShowToastID("r_low_cash");
    isSending_ = true;
    const auto sent = NetworkProcess::Send_CG_BUY_ITEM_CHANGE_NICKNAME(
        ticket ? -1 : nicknameOffer()->productID, ticket ? ticket->seq : -1, field_->value());
    const bool isRenamed = (co_await reply<P_GC_BUY_ITEM_CHANGE_NICKNAME>(sent)).has_value();
    isSending_ = false;
    if (isRenamed) co_return leave();
    PopupManager::ShowToastID("s1948");
    SetState(STATE::INPUT);
  }

  items::Part panel_{this, "Anchor/moveObj"}, top_{this, "AnchorTop/PivotTop"},
      centre_{this, "Anchor/PivotCenter"}, input_{this, "Anchor/moveObj/insert_nick"},
      confirm_{this, "Anchor/moveObj/check_nick"};
  Bound<widget::Button> ok_{this, "Anchor/moveObj/btn_ok"}, priced_{this, "Anchor/moveObj/btn_ok_price"},
      ticket_{this, "Anchor/moveObj/btn_ok_ticket"};
  Bound<widget::Label> price_{this, "Anchor/moveObj/btn_ok_price/price/label"},
      ticketCount_{this, "Anchor/moveObj/btn_ok_ticket/price/label"},
      name_{this, "Anchor/moveObj/check_nick/title_label"};
  Bound<widget::TextInput> field_{this, "Anchor/moveObj/insert_nick/Input"};
  STATE state_ = STATE::INPUT;
  bool isSending_ = false;
};

const Popup<POPUP_common_nicknameinputpopup> registered{"POPUP_common_nicknameinputpopup"};

// After a login the server has accepted the name, so a popup that still asks for one closes.
const net::AfterLogin accepted{net::LoginStep::nicknameAccepted, [](const P_GC_LOGIN_USER_INFO&) {
                                 POPUP_Base* const open =
                                     PopupManager::GetPopupRoot(PopupType::NICKNAME_INPUT);
                                 if (auto* popup = dynamic_cast<POPUP_common_nicknameinputpopup*>(open))
                                   popup->leave();
                               }};

}  // namespace
