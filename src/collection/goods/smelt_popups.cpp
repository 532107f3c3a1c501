// The question before a smelt at random, and what any smelt has made.
#include "app/application.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "collection/goods/goods_args.h"
#include "collection/goods/goods_panel.h"
#include "collection/goods/goods_rules.h"
#include "collection/shared/price_button.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "rules/held_items.h"
#include "text/display_names.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"

namespace {

constexpr int32_t smeltTicket = Define::FREE_TICKET_ENCHANT_TYPE::FREE_TICKET_ENCHANT_GOODS_SMELT;

class POPUP_goods_popup_smelt_random : public PopupWith<GoodsPtr> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    if (!arg()) return Close();
    const Goods& goods = *arg();
    leadToGuide(*guide_, *this, GoodsGuidePage::ENCHANT);
    items::onTap(*odds_, *this, [this] {
      open(
          {.popupType = PopupType::PROBABILITY, .arg = SmeltGoodsProbabilityArg{arg()->_probabilityGoods()}});
    });
    smelt_.onTap([this] { OnButton_btn_random_smelt(); });

    showGoodsAt(*left_, arg());
    showGoodsAt(*right_, nullptr).OnInitialized(starsAfterSmelt(goods));
    const OtherItem* ticket = freeSmeltTicket(goods);
    hasFreeTicket_ = ticket != nullptr;
    if (ticket)
      smelt_.showFreeTicket(smeltTicket, *ticket);
    else
      smelt_.show(goods._smeltType(), goods._smeltPrice());
    const std::string key = tables().GetRandomSmeltStringData(goods._id());
    description_->setText(text::of(key.empty() ? "goods_smelt_random_desc" : key));
  }

 private:
  void OnButton_btn_random_smelt() {
    if (!isOpen() || IsGuideTutorialInProcess()) return Close();
    const Goods& goods = *arg();
    const OtherItem* ticket = hasFreeTicket_ ? freeSmeltTicket(goods) : nullptr;
    // The popup has offered the ticket. When that is gone, it must not take money instead.
    if (hasFreeTicket_ && !ticket) return Close();
    if (refused(ExtensionDefine::whyNotGivenAway(goods._userItemGoods))) return;
    if (!ticket && !util::CheckWallet(goods._smeltType(), goods._smeltPrice())) return;
    if (ticket)
      NetworkProcess::Send_CG_SMELT_GOODS(goods._seq(), smeltTicket, ticket->iteminfo_ID);
    else
      NetworkProcess::Send_CG_SMELT_GOODS(goods._seq(), -1);
    Close();
  }

  items::Part left_{this, "content/goods_left"}, right_{this, "content/goods_right"},
      guide_{this, "btn_event"}, odds_{this, "btn_probability"};
  Bound<widget::Label> description_{this, "content/label"};
  PriceButton smelt_{this, "btn_random_smelt"};
  bool hasFreeTicket_ = false;
};
const Popup<POPUP_goods_popup_smelt_random> atRandom{"POPUP_goods_popup_smelt_random"};

class POPUP_popup_goods_smelt_result : public PopupWith<SmeltResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_popup_goods_smelt_result::OnButton_btn_close, "btn_ok");
    if (!arg().goods) return Close();
    const Goods& goods = *arg().goods;
    const bool isEdition = arg().isEdition || goods.IsEdition();
    showGoodsAt(*icon_, arg().goods);
    title_->setText(text::of(isEdition ? "rank_name_seal_result_success" : "s2566"));
    const std::string name = text::of("GOODS_SMELT_RESULT_DESC1", goods._name());
    name_->setText(isEdition ? util::editionName(global().OwnerInfo.nickName.view(), name) : name);
    description_->setText(goods._desc());
    SoundManager::PlayEffect("FX_Upgrade_Great");
  }

 private:
  void OnButton_btn_close() {
    if (isOpen() && arg().goods && util::IsNewbieStampUser())
      smartPopupStore().OnSmeltGoods(arg().goods->_userItemGoods);
    Close();
  }

  items::Part icon_{this, "PI_ITEM"};
  Bound<widget::Label> title_{this, "Anchor/title/label"}, name_{this, "info/lb_name"},
      description_{this, "info/lb_info"};
};
const Popup<POPUP_popup_goods_smelt_result> result{"POPUP_popup_goods_smelt_result"};

}  // namespace
