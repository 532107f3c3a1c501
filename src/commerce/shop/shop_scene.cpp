// The shop's scene, and the shortcuts that lead here.
#include "app/all_mall.h"
#include "app/changed_offers.h"
#include "app/game_global.h"
#include "commerce/shared/box_gacha_group.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shop/gui_shop.h"
#include "commerce/shop/paid_services.h"
#include "commerce/shop/wallet_mall.h"
#include "net/messages/gacha.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/offers.h"
#include "net/messages/pets.h"
#include "net/messages/shop.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Move = DirectMoveManager::Move;

void refreshShop() { onScreen(&GUIshop::Refresh); }

class ShopSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_BUY_TOPAZ_MALL>(*this, [](const auto&) { refreshShop(); });
    on<P_GC_BUY_WALLET_MALL>(*this, [](const auto&) { refreshShop(); });
    on<P_GC_BUY_RECOMMEND_MALL>(*this, [](const auto&) { refreshShop(); });
    on<P_GC_PET_BUY_RECOMMEND_MALL>(*this, [](const auto&) { refreshShop(); });
    on<P_GC_REFRESH_WEB_DATA>(*this, &ShopSceneMessage::leaveOutdatedOffers);
    on<P_GC_UPDATE_IAP_INFO>(*this, &ShopSceneMessage::followSelectDraw);
    SceneMessageEx::Initialize();
    Entry();
  }

  // Checked in each frame: any reply may change the pass, and it also runs out by itself.
  void update() override {
    SceneMessageEx::update();
    const int64_t remain = shop::GetDayPassRemainTime(Define::ITEM_TYPE::ITEM_TYPE_DAY_PASS);
    if (std::exchange(passShown_, remain) != remain) onScreen(&GUIshop::RefreshDayPass);
  }

 private:
  void leaveOutdatedOffers(const P_GC_REFRESH_WEB_DATA& notice) {
    if (changesOffers(notice.webRefreshType) && !util::ProcessIsUserLevelLocked(SCENE::SCENE_LOBBY))
      leaveShop("s2839");
  }

  void followSelectDraw(const P_GC_UPDATE_IAP_INFO&) {
    const POPUP_Base* draw = PopupManager::GetPopupRoot(PopupType::SELECT_GACHA);
    const auto* type = draw ? std::any_cast<SelectGachaType>(&draw->_PopupInfo.arg) : nullptr;
    if (type && *type == SelectGachaType::SelectGacha) NetworkProcess::Send_CG_UPDATE_SELECT_GACHA_INFO();
  }

  int64_t passShown_ = -1;
};

const Scene<ShopSceneMessage> scene{SCENE::SCENE_SHOP, "GUIshop", "Prefab/SHOP_UI_ROOT"};

const Shortcut shortcuts[] = {
    {Move::SHOP, {.arrive = [] { openWalletMall(WalletMallTab::CASH); }}},
    {Move::SHOP_GOLD, {.arrive = [] { openWalletMall(WalletMallTab::GOLD); }}},
    {Move::SHOP_RECOMMEND,
     {.arrive = [] { onScreen(&GUIshop::SelectedTab, GUIshop::SHOP_TAB_PRODUCT_OF_WEEK); }}},
    {Move::SHOP_MEDAL,
     {.arrive =
          [] {
            onScreen(&GUIshop::SelectedTab, GUIshop::SHOP_TAB_MEDAL);
            refreshShop();
          }}},
    {Move::SHOP_TOPAZ,
     {.isOpen = [] { return !allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_TOPAZ, 0).empty(); }}},
    {Move::BOX_GACHAN,
     {.isOpen = [] { return util::GetBoxGachaEndTime() > now(); },
      .arrive = [] { openSelectGacha(SelectGachaType::BoxGacha); }}},
};

}  // namespace
