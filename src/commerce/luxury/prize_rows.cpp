#include "commerce/luxury/prize_rows.h"

#include "core/mlog.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/goods_rows/hexa_goods.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/goods.h"
#include "items/owned/skill_card.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/show_only.h"
#include "widgets/make.h"
#include "widgets/measure.h"

namespace {

using items::Part;
using ITEM = Define::ITEM_TYPE;

struct GoodsBubbleArg {
  engine::Ref<engine::Object> row;
  std::string description;
};

class POPUP_item_goods_popup_luxury_info : public PopupWith<GoodsBubbleArg> {
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "touch");
    widget::Listener::of(*touch_).drag.set([this](engine::Object&, engine::Vec2) { Close(); });
    text_->setText(arg().description);
    if (const auto row = arg().row) {
      bubble_->setWorldPosition(widget::seenFrom(row->worldPosition(), *row, *bubble_));
      bubble_->setPosition({bubble_->position().x, bubble_->position().y, 0});
    }
  }
  Part touch_{this, "touch"}, bubble_{this, "bubble"};
  Bound<widget::Label> text_{this, "bubble/lblTitle"};
};

class ITEM_goods_popup_luxury : public ITEM_large_list {
 public:
  void show(std::shared_ptr<Goods> goods) {
    Initialize(Type::GOOD_LARGE, -1);
    goods_ = std::move(goods);
    auto& hexagon = items::placed<ITEM_GoodsHexa>(*hexagonPlace_, "Prefab/GUI/Goods/ITEM_GOODS_HEXA");
    hexagon.Initialize({});
    hexagon.SetGoods(goods_);
    hexagon.SetStar(-1);
    items::setTouchable(hexagon.object(), false);
    for (const char* needless : {"bg_eff/shadow", "equip/name", "equip/Label"})
      if (const auto part = hexagon.object().find(needless)) part->setActive(false);
    lblName_->setText(goods_->_name());
    showOnly(dicGoStar_, goods_->_grade());
    items::onTap(*info_, *this, [this] {
      PopupManager::ShowPopupEx({.popupType = PopupType::MILEAGE_GOODS_INFO,
                                 .arg = GoodsBubbleArg{object(), goods_->_desc()},
                                 .isLock = false});
    });
  }
  void SetBlind(bool on) { goBlind_->setActive(on); }
  bool GetBlind() const override { return goBlind_->active(); }
  void SetClear(bool on) override { goClear_->setActive(on); }
  int32_t GetInfoID() const override { return goods_->_id(); }
  std::string GetName() const override { return goods_->_name(); }

 private:
  std::shared_ptr<Goods> goods_;
  Bound<widget::Label> lblName_{this, "label"};
  BoundList<engine::Object> dicGoStar_{this, "star/{2..7}"};
  Part hexagonPlace_{this, "goods_hexa_pivot"}, info_{this, "info"}, goClear_{this, "clear"},
      goBlind_{this, "black_cover"};
};

class ITEM_luxury_gacha_list : public ITEM_large_list {
 public:
  void show(const MILEAGE_MALL_PROB_INFO& prize, bool isSoldOut) {
    reward_ = {prize.itemType, prize.itemInfoID, prize.itemValue};
    ITEM_alltype_icon::at(*icon_).Initialize(reward_);
    name_->setText(StringManager::GetDisplayString(prize.nameIndex, reward_));
    cover_->setActive(isSoldOut);
  }
  std::string GetName() const override {
    return strings().GetItemTypeString(reward_.reward_ItemType, reward_.reward_iteminfoID);
  }

 private:
  REWARD_ITEM_INFO reward_;
  Part icon_{this, "Pivot/Item/PI_ALLTYPE"}, cover_{this, "Pivot/Cover"};
  Bound<widget::Label> name_{this, "Pivot/ItemName/lblItemName"};
};

const Popup<POPUP_item_goods_popup_luxury_info> bubble{"POPUP_item_goods_popup_luxury_info"};
const TemplateClass<ITEM_goods_popup_luxury> goodsRow{"ITEM_goods_popup_luxury", "ITEM_GOODS_POPUP_LUXURY"};
const TemplateClass<ITEM_luxury_gacha_list> iconRow{"ITEM_luxury_gacha_list", "POPUP_LUXURY_GACHA_LIST"};

template <class Row>
Row& add(engine::Object& parent, std::string_view path) {
  Row& row = widget::addTemplate(parent, path)->getOrAdd<Row>();
  items::setTouchable(row.object(), false);  // a drag moves the list
  return row;
}

}  // namespace

engine::Ref<ITEM_large_list> luxury::addPrizeRow(engine::Object& parent, const MILEAGE_MALL_PROB_INFO& prize,
                                                 bool asIcon, bool isSoldOut) {
  if (asIcon) {
    auto& row = add<ITEM_luxury_gacha_list>(parent, "Prefab/POPUP_LUXURY_GACHA_LIST");
    row.show(prize, isSoldOut);
    return &row;
  }
  if (prize.itemType == ITEM::ITEM_TYPE_SKILLCARD) {
    if (!tables().GetItemInfo<ITEM_SKILLCARD>(prize.itemInfoID)) {
      MLog::LogWarning("Invalid skillCardId:" + std::to_string(prize.itemInfoID));
      return {};
    }
    auto& row = add<ITEM_skillcard_large_list_new>(parent, ITEM_skillcard_large_list_new::templatePath);
    row.Initialize(SkillCard::Create(prize.itemInfoID));
    row.SetBlind(isSoldOut);
    row.SetClear(isSoldOut);
    row.SetColliderEnable(false);
    return &row;
  }
  if (prize.itemType != ITEM::ITEM_TYPE_GOODS) return {};
  const auto* goods = tables().GetItemInfo<ITEM_GOODS>(prize.itemInfoID);
  if (!goods) {
    MLog::LogWarning("Invalid goodsId:" + std::to_string(prize.itemInfoID));
    return {};
  }
  auto& row = add<ITEM_goods_popup_luxury>(parent, "Prefab/ITEM_GOODS_POPUP_LUXURY");
  row.show(Goods::Create(USER_ITEM_GOODS{.seq = -1, .iteminfo_ID = prize.itemInfoID, .grade = goods->grade}));
  row.SetBlind(isSoldOut);
  row.SetClear(isSoldOut);
  return &row;
}
