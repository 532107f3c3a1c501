// The tab on which equipment is imprinted.
#include "collection/goods/gui_goods.h"
#include "collection/shared/imprint_bench.h"
#include "items/owned/inventory.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using enum GOODS_STATE;

// Ties the two imprint steps to the bench: a tap on a piece leads to IMPRINT_SELECT_MATERIAL,
// where `Show` puts it on the bench, and giving it up leads back to IMPRINT_SELECT, where `Show`
// clears the bench.
class GUIGoodsImprint : public GoodsPanel, ImprintBench {
 public:
  GUIGoodsImprint()
      : ImprintBench(this, {imprint::ofGoods, PopupType::GOODS_POPUP_IMPRINT,
                            PopupType::GOODS_POPUP_IMPRINT_UPGRADE, PopupType::GOODS_POPUP_IMPRINT_GUIDE,
                            "s_do_goods_imprint", "select_goods_to_imprint", "s_no_exist_goods_imprint"}) {}

  void Show(GOODS_STATE state) override {
    const GoodsPtr goods = owner().step._selectGoods;
    // Without a chosen piece there is nothing to imprint, so the material step clears the bench
    // too.
    if (state != IMPRINT_SELECT_MATERIAL || !goods) return clearBench();
    putOnBench(goods->_seq(), owner()._guiGoodsRight().SetGridPrefab_ImprintMaterial());
  }
  void Hide() override { clearBench(); }
  void enabled() override { followItem(); }
  void OnLargeItemClick(const GoodsPtr& goods) override {
    // Set before `SetState`, which calls `Show`, and `Show` reads it.
    owner().step._selectGoods = goods;
    owner().SetState(IMPRINT_SELECT_MATERIAL);
  }

 private:
  std::optional<imprint::Target> showItem(int64_t seq, engine::Object& place) override {
    const GoodsPtr goods = inventory().GetGoods(seq);
    // An empty target tells the bench that the inventory no longer has the piece.
    if (!goods) return {};
    showGoodsAt(place, goods);
    return imprint::Target{seq, goods->_userItemGoods.imprintID, goods->ImprintLevel()};
  }
  void giveUpItem() override { owner().SetState(IMPRINT_SELECT); }
};
const TemplateClass<GUIGoodsImprint> registered{"GUIGoodsImprint", "GOODS_UI_IMPRINT"};

}  // namespace
