#include "commerce/shared/draw_state.h"

#include "app/all_mall.h"
#include "app/privileges.h"
#include "app/visited_contents.h"
#include "commerce/shared/mall_requests.h"
#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/mailbox.h"
#include "net/game/after_login.h"
#include "net/game/numbered_pages.h"
#include "net/messages/gacha.h"
#include "net/messages/login.h"
#include "rules/alert_marks.h"
#include "text/price_texts.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

using namespace NetworkProcess;
using net::LoginStep;
using Login = P_GC_LOGIN_USER_INFO;
using SelectState = Define::SELECT_GACHA_STATE;

void DrawState::AddOrUpdateGachaTicket(const USER_GACHA_TICKET_INFO& ticket) {
  if (ticket.gachaID < 1) return;
  for (USER_GACHA_TICKET_INFO& held : tickets().gacha)
    if (held.gachaType == ticket.gachaType && held.gachaID == ticket.gachaID) return void(held = ticket);
  tickets().gacha.push_back(ticket);
}

const USER_GACHA_MILEAGE_INFO* DrawState::mileageOf(int32_t mallIndex, int32_t group) const {
  return data::firstWhere(userGachaMileageList, [&](const USER_GACHA_MILEAGE_INFO& held) {
    return held.gachaType == mallIndex && held.gachaGroup == group;
  });
}

void DrawState::AddOrUpdateGachaMileage(const USER_GACHA_MILEAGE_INFO& mileage) {
  for (USER_GACHA_MILEAGE_INFO& held : userGachaMileageList)
    if (held.gachaType == mileage.gachaType && held.gachaGroup == mileage.gachaGroup)
      return void(held = mileage);
  userGachaMileageList.push_back(mileage);
}

namespace draws {

namespace {

const VIP_PRIVILEGE_INFO* privilegeOf(int32_t mallIndex) {
  const VIP_INFO* vip = tables().ExpToVipInfo(privilegeInfo().vip_exp);
  if (!vip || mallIndex < 0 || mallIndex >= std::ssize(vip->vipPrivilege)) return nullptr;
  return vip->vipPrivilege[mallIndex].iteminfoID > 0 ? &vip->vipPrivilege[mallIndex] : nullptr;
}

// Once the period has ended nothing is used, though the player's record still has its counts.
int32_t usedFreeDraws(int32_t mallIndex) {
  const USER_PRIVILEGE_INFO& held = privilegeInfo();
  return held.vip_privilege_limittime >= now() ? held.vip_privilege[mallIndex] : 0;
}

VisitedContents::Content markOf(int32_t mallIndex) {
  return VisitedContents::Content(UIDefine::UIInstantNewIconType::GACHA_VIP_CHAR + mallIndex);
}

}  // namespace

std::optional<int64_t> paidSelectDrawEnd() {
  const SELECT_GACHA_RESET_INFO* period = tables().GetSelectGachaResetInfo();
  return period ? std::optional(TimeManager::ToUTCTime(period->endDate)) : std::nullopt;
}

SelectDraw::SelectDraw() {
  const USER_SELECT_GACHA_INFO& held = drawState().userSelectGachaInfo;
  isPaid = held.selectGachaState != SelectState::FREE_POSSIBLE;
  isOver = held.selectGachaState == SelectState::END;
  row = util::GetSelectGachaInfo(isPaid ? SelectState::PAID_POSSIBLE : SelectState::FREE_POSSIBLE, &isSale);
  if (row && isPaid) product = tables().iapPackageMap.find(row->iap_id);
  const VIP_INFO* vip = tables().ExpToVipInfo(privilegeInfo().vip_exp);
  if (vip && !isOver)
    extra = std::max(isPaid ? vip->addPaidSelectGachaCount : vip->addFreeSelectGachaCount, 0);
  total = extra + (row ? row->useCount : 0);
  made = held.currentCount;
}

std::string SelectDraw::terms() const {
  return row ? text::of(row->btnBottomString, product ? GetPriceTierString(product->displayPrice) : "") : "";
}

bool IsAbleVipEnhanceFree(int32_t mallIndex) { return freeDrawsLeft(mallIndex) > 0; }

int32_t freeDrawsLeft(int32_t mallIndex) {
  const VIP_PRIVILEGE_INFO* privilege = privilegeOf(mallIndex);
  return privilege ? privilege->count - usedFreeDraws(mallIndex) : 0;
}

bool hasFreeDraw(int32_t mallIndex) {
  return IsAbleVipEnhanceFree(mallIndex) ||
         std::ranges::any_of(tables()._lstGachaTicketInfo, [&](const GACHA_TICKET_INFO& ticket) {
           return ticket.gachaType == mallIndex && DrawState::HasGachaTicket(mallIndex, ticket.gachaID) &&
                  allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, mallIndex, ticket.gachaID) &&
                  tables().GetGachaMallInfo(mallIndex, ticket.gachaID);
         });
}

bool hasUnseenFreeDraw(int32_t mallIndex) {
  return hasFreeDraw(mallIndex) && !visitedContents().HasVisitInstantNewIconContents(markOf(mallIndex));
}

void seeFreeDraw(int32_t mallIndex) {
  if (hasFreeDraw(mallIndex)) visitedContents().VisitInstantNewIcon(markOf(mallIndex));
}

int32_t GetRewardType(int32_t mallIndex) {
  using enum Define::ITEM_TYPE::Type;
  switch (mallIndex) {
    case GACHA_MALL_INDEX_CHARACTER:
      return ITEM_TYPE_CHARACTER_TICKET;
    case GACHA_MALL_INDEX_SKILLCARD:
      return ITEM_TYPE_SKILLCARD_TICKET;
    case GACHA_MALL_INDEX_GOODS:
      return ITEM_TYPE_GOODS_TICKET;
    case GACHA_MALL_INDEX_IMPRINT_SKILLCARD:
      return ITEM_TYPE_SKILLCARD_IMPRINT_TICKET;
    case GACHA_MALL_INDEX_IMPRINT_GOODS:
      return ITEM_TYPE_GOODS_IMPRINT_TICKET;
  }
  engine::logWarning("Invalided Mall Index");
  return 0;
}

bool IsCounting(ItemKind itemType, int32_t productID) {
  return std::ranges::any_of(tables()._buyTicketInfoList, [&](const BUY_TICKET_INFO& row) {
    return row.itemType == itemType && row.gachaMall_ProductID == productID;
  });
}

}  // namespace draws

namespace util {

bool isGachaShopNew() {
  return std::ranges::any_of(
      std::array{GACHA_MALL_INDEX_CHARACTER, GACHA_MALL_INDEX_SKILLCARD, GACHA_MALL_INDEX_GOODS},
      draws::hasUnseenFreeDraw);
}

const SELECT_GACHA_INFO* GetSelectGachaInfo(int32_t state, bool* isSale) {
  constexpr int32_t reducedRow = 3;
  const int64_t now = ::now();
  const SELECT_GACHA_RESET_INFO* period = tables().GetSelectGachaResetInfo();
  const bool isReduced = state == SelectState::PAID_POSSIBLE && period &&
                         TimeManager::ToUTCTime(period->saleStartDate) < now &&
                         now < TimeManager::ToUTCTime(period->saleEndDate);
  if (isReduced && isSale) *isSale = true;
  return tables()._selectGachaInfoMap.find(isReduced ? reducedRow : state + 1);
}

bool CanSelectGacha() {
  const SELECT_GACHA_INFO *free = GetSelectGachaInfo(SelectState::FREE_POSSIBLE),
                          *paid = GetSelectGachaInfo(SelectState::PAID_POSSIBLE);
  if (!free || !paid) return false;
  if (drawState().userSelectGachaInfo.selectGachaState != SelectState::PAID_POSSIBLE) return free->isUse == 1;
  return paid->isUse == 1 && tables().GetSelectGachaResetInfo();
}

}  // namespace util

namespace {

const MarkSource freeDraw{Mark::shop, util::isGachaShopNew};

const net::AfterLogin takeSelect{LoginStep::selectGacha, [](const Login& info) {
                                   drawState().userSelectGachaInfo = info.userSelectGachaInfo;
                                   drawState().isLastFreeSelectGacha = false;
                                 }};
const net::AfterLogin askTickets{LoginStep::gachaTickets,
                                 [](const Login&) { Send_CG_REFRESH_GACHA_TICKET_INFO_LIST(0); }};
// The server leaves out entries that were spent completely, so the old list is cleared first.
const net::AfterLogin askMileage{LoginStep::gachaMileage, [](const Login&) {
                                   drawState().userGachaMileageList.clear();
                                   Send_CG_REFRESH_GACHA_MILEAGE_INFO_LIST(0);
                                 }};

const net::OnMessage ticketPage{[](const P_GC_REFRESH_GACHA_TICKET_INFO_LIST& page) {
  for (const USER_GACHA_TICKET_INFO& ticket : page.productList) DrawState::AddOrUpdateGachaTicket(ticket);
  if (net::turnPage(page))
    Send_CG_REFRESH_GACHA_TICKET_INFO_LIST(page.reqPageNum + 1);
  else
    marksChanged()();
}};

const net::OnMessage mileagePage{[](const P_GC_REFRESH_GACHA_MILEAGE_INFO_LIST& page) {
  for (const USER_GACHA_MILEAGE_INFO& mileage : page.productList)
    if (mileage.mileagePoint > 0) drawState().AddOrUpdateGachaMileage(mileage);
  if (net::turnPage(page)) Send_CG_REFRESH_GACHA_MILEAGE_INFO_LIST(page.reqPageNum + 1);
}};

const net::OnMessage mileageSpent{[](const P_GC_REWARD_GACHA_MILEAGE& reply) {
  drawState().AddOrUpdateGachaMileage(reply.gachaMileageInfo);
  Send_CG_USER_MAIL_LIST();
}};

template <class Reply>
void takeSelectDraw(const Reply& reply) {
  drawState().userSelectGachaInfo = reply._gachaInfo;
}
void tellCardsAreTaken() { PopupManager::ShowPopupEx({.message = text::of("s_selectGacha_SuccessBuy")}); }

const net::OnMessage selectBought{[](const P_GC_UPDATE_SELECT_GACHA_INFO& reply) {
  takeSelectDraw(reply);
  tellCardsAreTaken();
}};
const net::OnMessage selectDealt{[](const P_GC_RUN_SELECT_GACHA& reply) { takeSelectDraw(reply); }};
const net::OnMessage selectReset{[](const P_GC_REFRESH_SELECT_GACHA& reply) { takeSelectDraw(reply); }};
const net::OnMessage selectTaken{[](const P_GC_RECIEVE_FREE_SELECT_GACHA& reply) {
  takeSelectDraw(reply);
  // The cards of the last free set are still being shown. The question before them has told it already.
  if (!drawState().isLastFreeSelectGacha) tellCardsAreTaken();
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_UPDATE_SELECT_GACHA_INFO() { return net::send(P_CG_UPDATE_SELECT_GACHA_INFO()); }
net::Sent Send_CG_RUN_SELECT_GACHA() { return net::send(P_CG_RUN_SELECT_GACHA()); }
net::Sent Send_CG_RECEIVE_FREE_SELECT_GACHA() { return net::send(P_CG_RECEIVE_FREE_SELECT_GACHA()); }
net::Sent Send_CG_REFRESH_SELECT_GACHA() { return net::send(P_CG_REFRESH_SELECT_GACHA()); }
net::Sent Send_CG_BOX_GACHA_SCHEDULE() { return net::send(P_CG_BOX_GACHA_SCHEDULE()); }
net::Sent Send_CG_REFRESH_BOX_GACHA_INFO() { return net::send(P_CG_REFRESH_BOX_GACHA_INFO()); }
net::Sent Send_CG_BOX_GACHA_RESET() { return net::send(P_CG_BOX_GACHA_RESET()); }

net::Sent Send_CG_BOX_GACHA_RUN(int32_t gachaCount) {
  return net::send(P_CG_BOX_GACHA_RUN{.gachaCount = gachaCount});
}

net::Sent Send_CG_REFRESH_GACHA_TICKET_INFO_LIST(int32_t reqNum) {
  return net::send(P_CG_REFRESH_GACHA_TICKET_INFO_LIST{.reqPageNum = reqNum});
}

net::Sent Send_CG_REFRESH_GACHA_MILEAGE_INFO_LIST(int32_t reqNum) {
  return net::send(P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST{.reqPageNum = reqNum});
}

net::Sent Send_CG_REWARD_GACHA_MILEAGE(int32_t gachaType, int32_t gachaGroup, int32_t selectPoint) {
  return net::send(P_CG_REWARD_GACHA_MILEAGE{
      .gachaType = gachaType, .gachaGroup = gachaGroup, .selectPoint = selectPoint});
}

}  // namespace NetworkProcess
