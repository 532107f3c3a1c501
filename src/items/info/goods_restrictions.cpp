#include "items/info/goods_restrictions.h"

#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/texture.h"

namespace {

struct RestrictArg {
  std::string _goodsName;
  std::vector<int32_t> _lstGoodsIds;  // one id for each kind of equipment
};

struct RestrictedGoods : ListRow<const ITEM_GOODS*> {
  void Show(const Item& row) override {
    icon->setPath(
        StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_GOODS, row->itemInfoID));
    name->setText(text::of(row->name.view()));
  }
  Bound<widget::Texture> icon{this, "icon"};
  Bound<widget::Label> name{this, "name/lb_name"};
};

class POPUP_goods_popup_restrict : public PopupWith<RestrictArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    std::vector<const ITEM_GOODS*> rows;
    for (const int32_t id : arg()._lstGoodsIds)
      if (const ITEM_GOODS* row = tables()._itemGoodsMap.find(id)) rows.push_back(row);
    reason_->object().setActive(!rows.empty());
    reason_->setText(text::of("goods_restrict_desc", arg()._goodsName));
    kinds_.set(std::move(rows));
  }

 private:
  Rows<RestrictedGoods> kinds_{this, "ScrollView", "row", "label_empty"};
  Bound<widget::Label> reason_{this, "lb_desc"};
};
const Popup<POPUP_goods_popup_restrict> registered{"POPUP_goods_popup_restrict"};

}  // namespace

void util::ShowGoodsEquipRestrictPopup(std::string goodsName, int32_t goodsType) {
  RestrictArg arg{std::move(goodsName), {}};
  for (const int32_t type : tables().GetGoodsEquipGroup(goodsType)) {
    const auto* row = data::firstWhere(tables()._itemGoodsMap, [=](auto& one) { return one.type == type; });
    if (row) arg._lstGoodsIds.push_back(row->itemInfoID);
  }
  PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_POPUP_RESTRICT, .arg = std::move(arg)});
}
