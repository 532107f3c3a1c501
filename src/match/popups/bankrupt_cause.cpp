#include "match/popups/bankrupt_cause.h"

#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "text/icon_texts.h"
#include "text/item_face.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<popup_bankrupt_cause> registered{"popup_bankrupt_cause", "popup_lose_cause"};

}  // namespace

void popup_bankrupt_cause::Show(int32_t causeType, int32_t causeID) {
  using ITEM_TYPE = Define::ITEM_TYPE;
  constexpr int32_t cardsEnd = 1000, goodsBegin = 5001, goodsEnd = 100'000;
  const bool byCard = causeID >= 0 && causeType < cardsEnd;
  const bool byGoods = causeID >= 0 && causeType >= goodsBegin && causeType < goodsEnd &&
                       DataManager::get()._itemGoodsMap.find(causeID);
  object().setActive(byCard || byGoods);
  _isShow = false;
  if (!byCard && !byGoods) return;

  const int32_t itemType = byCard ? ITEM_TYPE::ITEM_TYPE_SKILLCARD : ITEM_TYPE::ITEM_TYPE_GOODS;
  _card->setActive(byCard);
  _goods->setActive(byGoods);
  (byCard ? _cardPicture : _goodsPicture)->setPath(IconTexts::GetTextureNameFromItemType(itemType, causeID));
  engine::notBuilt(byCard ? "ITEM_skillcard_large_list_new"
                          : "ITEM_goods_large_list, POPUP_goods_popup_info");
  _name->setText(StringManager::Instance().GetString(itemFace(itemType, causeID).name));
  _pivot->clicked.set([this] { OnButton_Show(); }, this);
  slide(true);
}

void popup_bankrupt_cause::slide(bool in) {
  _isShow = in;
  _arrowIn->setActive(in);
  _arrowOut->setActive(!in);
  util::WaitAnimation(_pivot->object(), in ? "ingame_result_lose_cause_in" : "ingame_result_lose_cause_out");
}
