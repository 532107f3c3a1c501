#include "ui/shop_navigation.h"

#include "app/scene_flow.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "engine/assets.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/lock_checks.h"
#include "ui/panel_depths.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/root.h"

using Move = DirectMoveManager::Move;
using State = SHOP_NAVI_STATE;

namespace {

const TemplateClass<ShopNavigation> registered{"ShopNavigation", "SHOP_NAVIGATION"};

struct Shop {
  State::Type state;
  const char* button;
  Move move;
};
constexpr Shop shops[] = {{State::SHOP_CASH, "btn_shop", Move::SHOP},
                          {State::RIZODUV, "btn_rizoduv", Move::VEY_MALL},
                          {State::CHARACTER, "btn_character", Move::CHARACTER_DRAW},
                          {State::SKILL, "btn_skillcard", Move::SKILLCARD_DRAW},
                          {State::DICE_DUST, "btn_dicedust", Move::DICE_DRAW},
                          {State::GOODS, "btn_goods", Move::GOODS_DRAW},
                          {State::POWDER_MALL, "btn_flourshop", Move::POWDER_MALL},
                          {State::LUXURY, "btn_luxury", Move::LUXURY_SHOP},
                          {State::SHOP_TOPAZ, "btn_topaz", Move::SHOP_TOPAZ}};

}  // namespace

engine::Ref<ShopNavigation> ShopNavigation::Create(engine::Object& parent) {
  const auto tray = engine::assets::instantiate("Prefab/SHOP_NAVIGATION", &parent);
  if (!tray) return {};
  tray->setLayer(parent.layer(), true);
  return tray->getOrAdd<ShopNavigation>();
}

void ShopNavigation::Initialize(float waitSec, State::Type state) {
  state_ = state;
  isExistTopazItem_ = DirectMoveManager::CanMove(Move::SHOP_TOPAZ, false);
  for (const Shop& shop : shops)
    if (const auto button = util::GetComponent<widget::Button>(*goBtn_, shop.button))
      button->clicked.set([this, move = shop.move] { leaveFor(move); });
  constexpr int aboveTheScreen = 5;
  util::RedepthPanel(object(), aboveTheScreen);
  goPivot_->setActive(false);
  restart(show(waitSec), "show");
}

engine::Routine ShopNavigation::show(float waitSec) {
  co_await engine::nextFrame();
  co_await engine::seconds(waitSec);
  goPivot_->setActive(true);
  if (const auto anchor = anchor_->get<widget::Anchor>()) anchor->place();
  SetNavigationBtnOn(state_);
  RefreshLevelLock();
  SoundManager::PlayEffect("FX_Tray_On");
}

void ShopNavigation::SetNavigationBtnOn(State::Type state) {
  state_ = state;
  for (const Shop& shop : shops)
    if (const auto on = util::Find(*goBtn_, std::string(shop.button) + "/on"))
      on->setActive(shop.state == state);
}

void ShopNavigation::RefreshLevelLock() {
  goodsLock_->setActive(util::IsUserLevelLocked(SceneFlow::SCENE::SCENE_GOODS));
  util::SetLevelLock(*goodsLock_, contentLevel(Define::CONTENT_LEVEL_LIMIT::LL_GOODS));
  topazLock_->setActive(!isExistTopazItem_);
}

void ShopNavigation::leaveFor(int32_t shop) const {
  if (shop == Move::SHOP_TOPAZ && !isExistTopazItem_) return PopupManager::ShowToastID("shop_0795");
  DirectMoveManager::Instance().StartMove(DirectMoveManager::SHOP_NAVIGATION, Move{shop});
}
