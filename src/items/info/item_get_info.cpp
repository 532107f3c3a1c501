#include "items/info/item_get_info.h"

#include <utility>

#include "data/records/converted.h"
#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/info/item_places.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

using enum Define::ITEM_TYPE::Type;
using Info = POPUP_common_popup_item_get_info;
using engine::Object;

namespace {

const Popup<Info> registered{"POPUP_common_popup_item_get_info"};

// Whether the tables lack the item. Types whose picture isn't made from a row are always known.
bool isUnknown(int32_t type, int32_t id) {
  switch (type) {
    case ITEM_TYPE_CHARACTER:
      return !tables()._itemCharacterMap.contains(id);
    case ITEM_TYPE_DICE:
      return !tables()._itemDiceMap.contains(id);
    case ITEM_TYPE_SKILLCARD:
      return !tables()._itemSkillCardMap.contains(id);
    case ITEM_TYPE_GOODS:
      return !tables()._itemGoodsMap.contains(id);
    case ITEM_TYPE_SELECT_BOX:
      return !tables()._itemSelectionBoxMap.contains(id);
    case ITEM_TYPE_DECORATION:
      return !tables().DecorationItems.contains(id);
    case ITEM_TYPE_LANDMARK:
      return !tables().ItemLandmarks.contains(id);
    case ITEM_TYPE_LANDMARK_PIECE:
      return !ITEM_LANDMARK::firstOfType(id);
    default:
      return false;
  }
}

std::vector<ItemPlace> placesOf(const ItemPlaceInfo& info) {
  std::vector<ItemPlace> places;
  for (const std::string& listed : info._lstItemGetPlaceInfoID) {
    const std::string entry = data::trimmed(listed);  // there are lists like "3, 5"
    const auto id = data::integer(entry);
    if (entry.empty()) continue;
    if (!id || !std::in_range<int32_t>(*id))
      places.push_back({nullptr, entry});
    else if (const auto* row = tables().GetItemGetPlaceInfo(int32_t(*id)))
      places.push_back({row, row->stringIndex.str()});
  }
  return places;
}

void OnClickItem(const ItemPlace& place) {
  if (place.row && DirectMoveManager::ProcessCanMove(place.row->ID))
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, place.row->ID, "");
}

}  // namespace

void POPUP_common_popup_item_get_info_item::Show(const ItemPlace& place) {
  name->setText(text::of(place.key));
  arrow->setActive(place.row != nullptr);
}

void Info::OnInitialized() {
  POPUP_Base::OnInitialized();
  if (arg().panelDepth != 0) {  // all its panels rise together
    const int rise = arg().panelDepth - object().getOrAdd<widget::Panel>().depth();
    for (const auto& panel : object().allInChildren<widget::Panel>(true))
      panel->setDepth(panel->depth() + rise);
  }
  InitBack([this] { Close(); }, "btn_close");
  places_.tapped = OnClickItem;
  if (arg().itemType != 0) {
    RefreshLeft();
    RefreshRight();
  }
}

void Info::SetInfoNoneItem(std::string_view texture, std::string_view desc) {
  link_->setActive(false);
  showPlain("", texture);
  describe(text::of(desc));
}

Object& Info::showOnly(const items::Part& pivot) {
  items::hide(common_, character_, skill_, dice_, goods_, selection_, deco_, landmark_);
  pivot->setActive(true);
  return *pivot;
}

void Info::RefreshLeft() {
  const int32_t type = arg().itemType, id = arg().itemInfoID;
  const int32_t grade = std::max(arg().grade, 0);  // the icon of a reward may know of none
  if (isUnknown(type, id)) {
    engine::logError(text::format("There is no item {0} of type {1}", id, type));
    return showPlain(text::of("item_info_unknown"), "Sprite/icon_group/icon_craft/craft_question_mark");
  }
  switch (type) {
    case ITEM_TYPE_CHARACTER:
      return items::embed<POPUP_complete_popup_character_alert_info>(
          showOnly(character_), "Prefab/COMPLETE_POPUP_CHARACTER_ALERT_INFO",
          CharacterArgData{id, grade, arg().level});
    case ITEM_TYPE_DICE:
      return items::embed<POPUP_common_popup_dice_info>(showOnly(dice_), "Prefab/COMMON_POPUP_DICE_INFO",
                                                        OwnedDiceArg{items::diceToShow(id, grade)});
    case ITEM_TYPE_SKILLCARD:
      return ITEM_skillcard_large_list_new::at(showOnly(skill_))
          .Initialize(SkillCard::Create(id, arg().ownerId));
    case ITEM_TYPE_GOODS:
      return showGoods();
    case ITEM_TYPE_SELECT_BOX:
      return showSelection();
    case ITEM_TYPE_DECORATION:
      return showIcon(deco_, id);
    case ITEM_TYPE_LANDMARK:
      return showIcon(landmark_, id);
    case ITEM_TYPE_LANDMARK_PIECE:
      return showIcon(landmark_, ITEM_LANDMARK::firstOfType(id)->itemInfoID);
    default:
      showPlain(strings().GetItemTypeString(type, id), StringManager::GetTextureNameFromItemType(type, id));
  }
}

void Info::showPlain(std::string_view name, std::string_view texture) {
  showOnly(common_);
  name_->setText(name);
  icon_->setPath(texture);
}

void Info::showGoods() {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(arg().itemInfoID);
  USER_ITEM_GOODS record;
  record.iteminfo_ID = row->itemInfoID;
  record.grade = std::max(arg().grade, 0);
  record.exp = Goods::LevelToExpMin(row->itemInfoID, arg().level);
  if (row->trialTime >= 1) {
    record.trial_IteminfoID = row->trialID;
    record.trialtime = row->trialTime;
  }
  const auto goods = Goods::Create(record);
  showOnly(goods_);
  ITEM_goods_small_list::at(*goodsIcon_).OnInitialized(goods);
  goodsName_->setText(goods->_name());
  goodsText_->setText(goods->_desc());
}

void Info::showSelection() {
  const auto* box = tables()._itemSelectionBoxMap.find(arg().itemInfoID);
  showOnly(selection_);
  info_->setActive(false);
  choices_->setActive(true);
  selectionName_->setText(text::of(box->nameIndex.view()));
  selectionIcon_->setPath(StringManager::GetTextureNameFromItemType(arg().itemType, box->itemInfoID));
  std::string lines;
  for (const SELECTION_BOX_PROB& choice : tables().GetSelectionBoxProbMap(box->itemInfoID)) {
    const REWARD_ITEM_INFO& item = choice.rewardItemInfo;
    if (!lines.empty()) lines += '\n';
    lines += strings().GetItemTypeString(item.reward_ItemType, item.reward_iteminfoID);
  }
  choicesText_->setText(lines);
  choicesList_->resetPosition();
}

void Info::showIcon(const items::Part& pivot, int32_t iconId) {
  const auto place = util::Find(showOnly(pivot), "PI_ICON");
  const auto name = util::GetComponent<widget::Label>(*pivot, "lb_name");
  if (!place || !name) return;
  auto& icon = ITEM_alltype_icon::at(*place);
  icon.UseClick = false;
  ITEM_alltype_icon::Item item{.itemType = arg().itemType, .itemInfoID = iconId};
  if (item.itemType == ITEM_TYPE_DECORATION) item.enterShopType = Define::ENTER_SHOP_TYPE::Shop;
  icon.Initialize(item);
  name->setText(strings().GetItemTypeString(arg().itemType, arg().itemInfoID));
}

void Info::describe(std::string_view text) {
  description_->setText(text);
  unknown_->setActive(text.empty() && !link_->active());
  fitRight();
}

// The card at the right is as high as its text and its places, and stays in the middle.
void Info::fitRight() {
  constexpr float textMiddle = 88, textHeight = 116, listMiddle = -104, listHeight = 164, linkHeight = 204,
                  underText = 14;
  float text = 0, places = -linkHeight;
  if (info_->active()) {
    const auto shown = unknown_->active() ? unknown_->get<widget::Label>() : description_.get();
    text = std::min(shown->printedSize(shown->text()).y + underText, textHeight) - textHeight;
  }
  if (auto* const grid = places_.grid(); grid && link_->active()) {
    const float rows = grid->object().get<widget::Grid>()->cellHeight * float(places_.size());
    places = std::min(rows, listHeight - text) - listHeight;
  }
  textFit_.apply(*right_, textMiddle, text);
  placesFit_.apply(*right_, listMiddle - text, places);
  right_->setPosition({right_->position().x, (text + places) / 2});
}

void Info::RefreshRight() {
  const int32_t type = arg().itemType, id = arg().itemInfoID;
  // The popup with the odds (commerce/odds) knows what comes out of these.
  probability_->setActive(type == ITEM_TYPE_CHARACTER_TICKET || type == ITEM_TYPE_SKILLCARD_TICKET ||
                          type == ITEM_TYPE_RANDOM_BOX || type == ITEM_TYPE_GOODS_TICKET);
  items::onTap(*probability_, *this, [=, this] {
    open({.popupType = PopupType::PROBABILITY, .arg = BoxTicketProbabilityArg{type, id}});
  });
  const ItemPlaceInfo info = GetItemPlaceInfo(type, id).value_or(ItemPlaceInfo{});
  std::vector<ItemPlace> places = placesOf(info);
  link_->setActive(!places.empty());
  if (!places.empty()) places_.set(std::move(places));
  describe(info._itemGetPlaceInfoDesc);
}
