// A cube bursts and shows the rarest piece of equipment that a draw has brought.
#include "app/scene_flow.h"
#include "collection/goods/goods_args.h"
#include "collection/goods/goods_rules.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/reveals/reveal_parts.h"
#include "items/goods_rows/small_goods.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "ui/bundle_notice.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

class POPUP_goods_gacha_result_new : public PopupWith<GoodsDrawResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const GoodsList& all = arg()._goodsList;
    if (all.empty()) return Close();
    InitBack([this] { OnButton_btn_confirm(); }, "Size/art_cam_3/goods_get/Anchor_Bottom/btn/btn_confirm");
    sell_.button->setActive(all.size() == 1);
    items::onTap(*sell_.button, *this, [this] { start(OnButton_btn_sell()); });
    on<P_GC_RESELL_GOODS>(*this, [this](const auto&) { finish(); });

    const GoodsPtr rare = first(arg()._lowestRateId), promised = first(arg()._minRateId);
    show(rare ? rare : promised ? promised : std::ranges::max(all, {}, &Goods::_star));
    holdBundleNotice();
    start(open(rare ? "anim_goods_gacha_rare" : "anim_goods_gacha_normal"));
  }

 private:
  GoodsPtr first(int32_t id) {
    const auto found = std::ranges::find(arg()._goodsList, id, &Goods::_id);
    return found == arg()._goodsList.end() ? nullptr : *found;
  }

  void show(const GoodsPtr& goods) {
    sell_.show(goods->_sellPriceType(), goods->_sellPrice());
    ITEM_goods_small_list::at(*goods_).OnInitialized(goods);
    name_->setText(goods->_name());
    description_->setText(goods->_desc());
  }

  engine::Routine open(std::string clip) {
    co_await playSkippable(show_, clip, arg()._isAniSkipEnable ? skipArea_ : skip_);
  }

  void finish() {
    Close();
    releaseBundleNotice();
  }

  void OnButton_btn_confirm() {
    const GoodsList all = arg()._goodsList;
    finish();
    if (all.size() > 1)
      PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_SELL, .arg = all});
    else
      offerAfterDraw(SceneFlow::SCENE::SCENE_GOODS, [&all](bool isMail) {
        if (!all.empty()) smartPopupStore().OnGetGoods(all.back()->_userItemGoods, isMail);
      });
  }

  engine::Routine OnButton_btn_sell() {
    const GoodsPtr goods = arg()._goodsList.front();
    if (!util::CanReceiveItem(goods->_sellPriceType(), goods->_sellPrice())) co_return;
    if (!co_await confirm(text::of(isValuable(*goods) ? "s2623" : "s_select_goods_sell"))) co_return;
    sales().goods = {};
    NetworkProcess::Send_CG_RESELL_GOODS({goods->_seq()});
  }

  items::Part show_{this, "Size"}, goods_{this, "Size/art_cam_3/goods_get/Anchor/goods"},
      skipArea_{this, "skip_area"}, skip_{this, "btn_skip"};
  Bound<widget::Label> name_{this, "Size/art_cam_3/goods_get/Anchor/slot_info/back/name"},
      description_{this, "Size/art_cam_3/goods_get/Anchor/slot_info/back/desc"};
  reveals::PricedButton sell_{this, "Size/art_cam_3/goods_get/Anchor_Bottom/btn/btn_sell"};
};
const Popup<POPUP_goods_gacha_result_new> registered{"POPUP_goods_gacha_result_new"};

}  // namespace
