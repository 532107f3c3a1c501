#include "commerce/shared/box_gacha_group.h"

#include "app/timed_records.h"
#include "app/web_data_manager.h"
#include "commerce/shared/draw_state.h"
#include "core/time_manager.h"
#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_shop.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/owned/inventory.h"
#include "items/owned/wallet_rules.h"
#include "items/purchase_dialogs.h"
#include "missions/board/level_package.h"
#include "net/messages/gacha.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"
#include "ui/web_pictures.h"

namespace {

using ITEM = Define::ITEM_TYPE;

struct Draw {
  int32_t productId, count;
  ITEM_BASE BOX_GACHA_INFO::* price;
};
constexpr Draw kinds[] = {{Define::BOX_GACHA_PRODUCT_ID_1, 1, &BOX_GACHA_INFO::itemOne},
                          {Define::BOX_GACHA_PRODUCT_ID_10, 10, &BOX_GACHA_INFO::itemTen}};
constexpr uint32_t impossibleColor = 0xE43851FF;

BOX_GACHA_INFO& BoxGachaSchedule() { return gameState<BOX_GACHA_INFO>(); }
USER_BOX_GACHA_INFO& box() { return drawState().BoxGachaInfo; }

int64_t GetBoxGachaCurrency(const ITEM_BASE& item) {
  return currencyOf(item.itemType) ? util::GetWalletCount(item.itemType)
                                   : inventory().GetOtherItemCount(item.itemType, item.itemInfoID);
}

bool isTold(const ITEM_BASE& price) { return price.itemType > 0; }

// The key of the text that tells why it can't be drawn; null when it can.
const char* whyNot(const Draw& draw) {
  const ITEM_BASE& price = BoxGachaSchedule().*draw.price;
  if (!isTold(price)) return "loading";
  if (box().CurrentItemCount() < draw.count) return "box_gacha_too_few";
  return GetBoxGachaCurrency(price) < price.itemValue ? "box_gacha_too_dear" : nullptr;
}

// Another day may have others.
const TimedRecord prices{
    {.ask = NetworkProcess::Send_CG_BOX_GACHA_SCHEDULE, .login = net::LoginStep::boxGachaSchedule}};
const net::OnMessage priced{
    [](const P_GC_BOX_GACHA_SCHEDULE& told) { BoxGachaSchedule() = told.scheduleInfo; }};

// Keeps the fields that the server doesn't send, because the last draw may still have to be shown.
void take(USER_BOX_GACHA_INFO told) {
  told.PrevIds = box().PrevIds;
  told.IsBoxGachaProduction = box().IsBoxGachaProduction;
  told.IsBoxGachaResult = box().IsBoxGachaResult;
  box() = told;
}
const net::OnMessage counted{[](const P_GC_REFRESH_BOX_GACHA_INFO& told) { take(told.info); }};
const net::OnMessage refilled{[](const P_GC_BOX_GACHA_RESET& told) { take(told.info); }};
const net::OnMessage drawn{[](const P_GC_BOX_GACHA_RUN& reply) {
  const auto before = box().ids;
  box() = reply.info;
  box().PrevIds = before;
}};

const TemplateClass<BoxGachaGroup> registered{"BoxGachaGroup", "box_gacha_group"};

}  // namespace

std::vector<BoxPrize> box_draw::GetBoxGachaList() {
  const auto isDrawn = [](const BOX_GACHA_PROB& row) {
    return row.index > 0 && std::ranges::count(box().ids, row.index) > 0;
  };
  int64_t total = 0;
  for (const BOX_GACHA_PROB& row : tables().BoxGachaProbs) total += isDrawn(row) ? 0 : row.prob;
  std::vector<BoxPrize> prizes;
  for (const BOX_GACHA_PROB& row : tables().BoxGachaProbs) {
    prizes.push_back({row.rewardItemInfo, {}});
    if (!isDrawn(row)) prizes.back().percent = total > 0 ? float(row.prob) / float(total) * 100 : 0;
  }
  std::ranges::stable_partition(prizes, [](const BoxPrize& prize) { return prize.percent.has_value(); });
  return prizes;
}

std::vector<REWARD_ITEM_INFO> box_draw::lastDrawn() {
  std::vector<REWARD_ITEM_INFO> rewards;
  for (size_t i = 0; i < box().ids.size(); ++i)
    if (const auto* row = tables().BoxGachaProbs.find(box().ids[i]); row && box().ids[i] != box().PrevIds[i])
      rewards.push_back(row->rewardItemInfo);
  return rewards;
}

int64_t util::GetBoxGachaEndTime() { return GetLevelUpPackageLimitTime(); }

void BoxGachaGroup::created() {
  usualColor_ = prices_[0]->color();
  items::onTap(*odds_, *this, [] {
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::BOX_GACHA_DETAIL_INFO, .arg = box_draw::GetBoxGachaList()});
  });
  items::onTap(*guide_, *this, [] { PopupManager::ShowPopupEx({.popupType = PopupType::BOX_GACHA_GUIDE}); });
  for (size_t i = 0; i < buttons_.size(); ++i)
    items::onTap(*buttons_[i], *this, [this, i] { OnRunGacha(i); });
  engine::changesOf([] {
    const BOX_GACHA_INFO& prices = BoxGachaSchedule();
    return std::tuple(data::contentOf(prices), box().CurrentItemCount(), GetBoxGachaCurrency(prices.itemOne),
                      GetBoxGachaCurrency(prices.itemTen));
  }).listen(*this, &BoxGachaGroup::Refresh);
}

void BoxGachaGroup::Refresh() {
  const int64_t end = util::GetBoxGachaEndTime();
  time_->setActive(end > now());
  const auto format = [](int64_t left) {
    return text::of("HOTDEAL_TIME", strings().TimeToStringKey(left, "DATE_DAY3", false));
  };
  if (time_->active()) timer_.until(end, format, [this] { time_->setActive(false); });

  for (size_t i = 0; i < buttons_.size(); ++i) {
    const ITEM_BASE& price = BoxGachaSchedule().*kinds[i].price;
    prices_[i]->setColor(whyNot(kinds[i]) ? engine::Color::hex(impossibleColor) : usualColor_);
    if (!isTold(price)) continue;
    UiToolkitUtil::SetTexture2(*currencies_[i],
                               StringManager::GetTextureNameFromItemType(price.itemType, price.itemInfoID));
    prices_[i]->setText(std::to_string(price.itemType == ITEM::ITEM_TYPE_CRAFT ? GetBoxGachaCurrency(price)
                                                                               : price.itemValue));
  }
  amount_->setText(text::format("{0}/{1}", box().CurrentItemCount(), box().TotalItemCount()));
}

void BoxGachaGroup::showBackground(engine::Ref<widget::Texture> picture,
                                   engine::Ref<engine::Object> standIn) {
  if (const auto* image = WebDataManager::instance().GetDisplayImageInfo(WebDataManager::ImageType::BannerIAP,
                                                                         kinds[0].productId))
    return TextureManager::instance().SetMallImage(*image, picture, standIn);
  picture->object().setActive(false);
  standIn->setActive(false);
}

void BoxGachaGroup::OnRunGacha(size_t button) {
  const Draw& draw = kinds[button];
  if (!tables().iapPackageMap.contains(draw.productId)) return;
  if (const char* reason = whyNot(draw)) return PopupManager::ShowToastID(reason);
  const ITEM_BASE& price = BoxGachaSchedule().*draw.price;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::OKCANCEL,
       .message = util::withPrice(text::of("box_gacha_progress_confirm"), price.itemType, price.itemValue,
                                  price.itemInfoID),
       .okAction = [count = draw.count] { NetworkProcess::Send_CG_BOX_GACHA_RUN(count); }});
}
