// The controller of the equipment screen, and the shortcuts that lead to it.
#include "app/game_global.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/gui_goods.h"
#include "collection/shared/collection_scene.h"
#include "items/owned/inventory.h"
#include "ui/direct_move_manager.h"
#include "ui/replies.h"

namespace {

class GoodsSceneMessage : public CollectionScene {
 public:
  void Initialize() override {
    CollectionScene::Initialize();
    hearDrawNews();
    begin({"tutorial_goods_gacha", "tutorial_goods_enchant", "tutorial_goods_smelt"});
  }

  void Release() override {
    for (const GoodsPtr& goods : inventory()._lstGoods) goods->_isNew = false;
    CollectionScene::Release();
  }

  bool ProcessTutorial(std::string_view name) override {
    if (name == "tutorial_goods_gacha" && std::ranges::max(wearing::now()) > 0) return false;
    return CollectionScene::ProcessTutorial(name);
  }

 private:
  GUIgoods* screen() const { return dynamic_cast<GUIgoods*>(_CurrentRoot.get()); }
  bool isDrawOpen() const override { return screen() && screen()->IsEnableGachaPopup(); }
  void closeDraw() override {
    if (isDrawOpen()) {
      screen()->ActiveGachaPopup(false);
      screen()->SetState(GOODS_STATE::EQUIP);
    }
  }
  void refreshDraw() override {
    if (screen()) screen()->refreshDraw();
  }
};

const Scene<GoodsSceneMessage> scene{
    SCENE::SCENE_GOODS, "GUIgoods", "Prefab/GOODS_UI_ROOT", {.tutorials = true, .looksAlike = true}};

using Move = UIDefine::DIRECT_MOVE_TYPE;
using enum GUIgoods::Tab;

template <GUIgoods::Tab tab>
void arriveAt() {
  onScreen(&GUIgoods::ActiveGachaPopup, false);
  onScreen(&GUIgoods::openTab, tab);
}

const Shortcut shortcuts[] = {
    {Move::GOODS_EQUIP, {.arrive = arriveAt<equip>}},
    {Move::GOODS_SMELT, {.arrive = arriveAt<enchant>}},
    {Move::GOODS_TRANSCEND, {.arrive = arriveAt<transcend>}},
    {Move::GOODS_IMPRINT, {.arrive = arriveAt<imprint>}},
    {Move::GOODS_SELL, {.arrive = arriveAt<sell>}},
    {Move::GOODS_DRAW, {.arrive = [] { onScreen(&GUIgoods::ActiveGachaPopup, true); }}},
};

}  // namespace
