/*
 * Fills the mall's page for one package: the promoted item, the rewards beside it and the price.
 * Initialize first stops the movie and hides what the last product left, then looks the package up
 * and returns early if it has no contents. Whether the item has a movie decides the layout: with
 * one, the rewards go into the fixed slots at the bottom; without one, into a list in the centre
 * that is chosen by their number. The page is reused between products, so anything shown here must
 * also be hidden or overwritten on the next call.
 */
#include "items/pages/banner_mall_page.h"

#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "engine/log.h"
#include "items/cards/large_card.h"
#include "items/icons/alltype_icon.h"
#include "text/item_count.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/make.h"

namespace {

using Page = BANNER_MALL_TEMPLATE;
const TemplateClass<Page> registered{"BANNER_MALL_TEMPLATE", "BANNER_MALL_TEMPLATE"};

// One positive field is enough to keep a reward; it is dropped only when kind, id and value are
// all zero or below.
bool isEmpty(const REWARD_ITEM_INFO& reward) {
  return reward.reward_ItemType <= 0 && reward.reward_iteminfoID <= 0 && reward.reward_iteminfo_value <= 0;
}

std::string countOf(const REWARD_ITEM_INFO& reward) {
  return text::of("mission_reward_itemValue", StringManager::GetStringThousandMarking(text::countOf(reward)));
}

// The first two lines of a name, joined.
std::string oneLine(std::string_view name) {
  const size_t end = name.find('\n');
  std::string line(name.substr(0, end));
  while (!line.empty() && std::isspace(static_cast<unsigned char>(line.back()))) line.pop_back();
  // Without a line break substr has already taken the whole name. With one, "Gold \n Pack\nextra"
  // becomes "Gold Pack": the spaces around the first break are trimmed and the third line is
  // dropped.
  if (end == name.npos) return line;
  std::string_view second = name.substr(end + 1);
  second = second.substr(0, second.find('\n'));
  while (!second.empty() && std::isspace(static_cast<unsigned char>(second.front()))) second.remove_prefix(1);
  return line + ' ' + std::string(second);
}

}  // namespace

void Page::Initialize(int32_t productId, ItemKind itemType, int32_t itemId) {
  StopCurrentMovie();
  InitComponent();
  // ClickCallback is read at the tap, not here, so the owner may set or replace it after
  // Initialize.
  items::onTap(*buyIapObj_, *this, [this] {
    if (const auto click = ClickCallback) click();
  });
  // Hides what belongs to the product before: an unknown one must not show its item and price.
  for (const auto& list : lists_) list->setActive(false);
  for (const IconInfo& one : iconInfoList_) one.group->setActive(false);
  items::hide(slotGroup_, viewBelow_, viewCenter_, buyIapObj_);

  const IAP_PACKAGE_INFO* package = tables().iapPackageMap.find(productId);
  const ITEM_PACKAGE* contents = package ? util::packageContents(package->rewardItemInfo) : nullptr;
  if (contents == nullptr)
    return engine::logError("the banner mall's package " + std::to_string(productId) + " has no contents");
  Rewards rewards;
  for (const REWARD_ITEM_INFO& reward : util::withoutBonus(contents->rewardItemInfo))
    if (!isEmpty(reward)) rewards.push_back(reward);

  if (const auto& title = icon(itemType).title) title->setText(oneLine(text::of(package->nameIndex)));
  CreateIcon(itemType, itemId);
  const MovieUrlInfo movie = movieOf(itemType, itemId);
  // This one flag picks the layout, the view button that goes with it and whether a movie starts,
  // so these cannot disagree.
  const bool plays = movie.IsVaild();
  slotGroup_->setActive(plays);
  if (plays)
    showSlots(rewards);
  else
    showList(rewards);
  for (const auto& [view, isShown] : {std::pair(&viewBelow_, plays), {&viewCenter_, !plays}}) {
    (*view)->setActive(isShown);
    items::onTap(**view, *this, [=, this] { ShowItemInfoPopup(itemType, itemId); });
  }
  showPrice(*package);
  // The bonus is counted from the full contents, since the rewards above were taken without it; it
  // has its own label beside the price, hidden at zero.
  const int64_t diamonds = util::bonusDiamonds(contents->rewardItemInfo);
  bonus_->setActive(diamonds > 0);
  bonusText_->setText(text::of("banner_mall_bonus", StringManager::GetStringThousandMarking(diamonds)));
  if (plays) StartMovie(movie);
}

void Page::showSlots(const Rewards& rewards) {
  for (size_t i = 0; i < slots; ++i) {
    slots_[i]->setActive(i < rewards.size());
    // Unused slots are only hidden; rewards beyond the fifth have no slot and are not shown.
    if (i >= rewards.size()) continue;
    ITEM_alltype_icon::at(*slots_[i]->find("PI_ALLTYPE")).Initialize(rewards[i]);
    slots_[i]->find("Count/label")->get<widget::Label>()->setText(countOf(rewards[i]));
  }
}

// Each number of rewards from two to five has a list of its own, and from two to four rows of its own.
void Page::showList(const Rewards& rewards) {
  // The clamp keeps the index within the four lists: a single reward uses the list for two (index
  // 0), and seven use the list for five (index 3).
  const size_t count = std::clamp<size_t>(rewards.size(), 2, 5);
  lists_[count - 2]->setActive(true);
  engine::Object& grid = *grids_[count - 2];
  const std::string row =
      text::format("Prefab/GUI/Lobby/LOBBY_POPUP_BANNER_MALL_TEMP_LIST{0}", std::min<size_t>(count, 4));
  // Rows from an earlier product stay in the grid, so only the missing ones are made; the loop
  // below hides any surplus.
  while (grid.childCount() < rewards.size()) {
    const auto made = widget::addTemplate(grid, row);
    if (!made) return;
    widget::addDepth(*made, front());
  }
  for (size_t i = 0; i < grid.childCount(); ++i) {
    engine::Object& place = grid.child(i);
    place.setActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    ITEM_alltype_icon::at(*place.find("img/list_box/PI_ICON")).Initialize(rewards[i]);
    place.find("des")->get<widget::Label>()->setText(
        strings().GetItemTypeString(rewards[i].reward_ItemType, rewards[i].reward_iteminfoID));
    place.find("count")->get<widget::Label>()->setText(countOf(rewards[i]));
  }
  if (const auto cells = grid.get<widget::Grid>()) cells->reposition();
}

void Page::showPrice(const IAP_PACKAGE_INFO& package) {
  buyIapObj_->setActive(true);
  myCardObj_->setActive(false);
  // A former price of zero or less means that there is none to show.
  beforeDiscountIapObj_->setActive(package.beforePrice > 0);
  priceIap_->setText(GetPriceTierString(package));
  priceBeforeDiscountIap_->setText(GetPriceTierString(package.beforePrice));
}

// The base class builds the picture; only a skill card is changed afterwards, losing its icon and
// its transform button on this page.
engine::Ref<engine::Object> Page::CreateIcon(ItemKind itemType, int32_t id) {
  const auto made = BANNER_PAGE_TEMPLATE_BASE::CreateIcon(itemType, id);
  if (made && itemType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD)
    if (const auto card = made->get<ITEM_skillcard_large_list_new>()) {
      card->SetActiveIcon(false);
      card->ActiveTransformBtn(false);
    }
  return made;
}
