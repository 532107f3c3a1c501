/*
 * Sends the crafting requests and applies their replies. The message handlers are objects at
 * namespace scope, so they work without the crafting screen: they take used parts from the
 * inventory, put rewards into the mailbox and feed the recipe records that come in pages. Before a
 * request goes out, `partsToHandIn` picks the items for each part, `whyPartsAreKept` explains a
 * shortage, and `handIn` copies the choice into the request's fixed arrays.
 */
#include "tuning/craft/crafting_requests.h"

#include "data/records/define.h"
#include "engine/log.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "items/owned/material_lists.h"
#include "net/messages/crafting.h"
#include "net/messages/missions.h"
#include "net/messages/skill_cards.h"
#include "rules/alert_marks.h"
#include "rules/item_locks.h"
#include "text/text_of.h"
#include "tuning/craft/complete_items.h"
#include "ui/popup_manager.h"

using enum Define::ITEM_TYPE::Type;

namespace {

// --- the server's records, in pages of 20

// Applies a page, and asks for the next one until all `maxCount` records have come.
template <class Page>
void takePage(const Page& page, CompleteItemManager::Received& received, auto apply, auto askOn) {
  // `itemlList` has a fixed size, and unused places have `seq` 0. With 21 records the first page
  // finds 21 left, applies 20 and asks on; the second finds 21 - 20 = 1 left, applies that one and
  // reports the marks. `left` has to be computed before the loop, because applying records raises
  // the count.
  const int32_t pageSize = int32_t(page.itemlList.size());
  const int32_t left = page.maxCount <= pageSize ? page.maxCount : page.maxCount - received.count();
  const int32_t before = received.count();
  for (int32_t i = 0; i < std::min(left, pageSize); ++i)
    if (page.itemlList[i].seq != 0) apply(page.itemlList[i]);
  if (left > 0) completeItems().Dirty();
  if (left <= pageSize) {
    marksChanged()();
    return;
  }
  // A repeated or empty page adds no record; asking on from the same `lastSeq` would bring it
  // again without end.
  if (received.count() == before) return engine::logWarning("a page of crafting records tells nothing new");
  askOn(received.lastSeq);
}

const net::OnMessage completions{[](const P_GC_USER_MISSION_COMPLETE_ITEM_LIST& page) {
  CompleteItemManager& items = completeItems();
  takePage(
      page, items.completeRecords, [&](const auto& record) { items.SetCompleteItemFromServer(record); },
      NetworkProcess::Send_CG_USER_MISSION_COMPLETE_ITEM_LIST);
}};

const net::OnMessage chains{[](const P_GC_USER_MAKE_ITEM_LIST& page) {
  CompleteItemManager& items = completeItems();
  takePage(
      page, items.makeRecords, [&](const auto& record) { items.SetMakeItemFromServer(record); },
      NetworkProcess::Send_CG_USER_MAKE_ITEM_LIST);
}};

// --- what a recipe has brought, wherever the player is by now

// The server says how many are left, not how many were used.
void setCount(const USE_MAKE_ITEM_PARTS& left) {
  // An item that is no longer held is skipped. With 40 held and 5 used the reply carries 35, which
  // replaces the old value.
  const OtherItem* held = inventory().GetOtherItem(left.seq);
  if (!held) return;
  USER_ITEM_OTHER item = *held;
  engine::log("[complete] " + std::to_string(item.value) + " : " + std::to_string(left.itemValue));
  item.value = decltype(item.value)(left.itemValue);
  inventory().UpdateOtherItem(item);
}

void takeAway(const USE_MAKE_ITEM_PARTS& part) {
  // Characters, cards and goods are owned piece by piece and are removed by their `seq`; other
  // kinds, except dice, are stacks whose count is replaced.
  switch (part.itemType) {
    case ITEM_TYPE_CHARACTER:
      inventory().RemoveCharacter(part.seq);
      break;
    case ITEM_TYPE_SKILLCARD:
      inventory().RemoveSkillCard(part.seq);
      break;
    case ITEM_TYPE_GOODS:
      inventory().RemoveGoods(part.seq);
      break;
    case ITEM_TYPE_DICE:
      break;
    default:
      setCount(part);
  }
}
void takeAwayAll(const auto& rows) {
  for (const auto& row : rows)
    for (const USE_MAKE_ITEM_PARTS& part : row) takeAway(part);
}

const net::OnMessage completed{[](const P_GC_USE_MISSION_COMPLETE_ITEM& reply) {
  // Some recipes only ask to see the parts: those stay owned, while the mail is added in either
  // case.
  if (completeItems().IsConsumeCompleteInfo(reply.userCompleteInfo.mission_index.view()))
    takeAwayAll(reply.info);
  mailbox().AddMail(reply.userMailInfo);
}};

const net::OnMessage crafted{[](const P_GC_USE_MAKE_ITEM& reply) {
  if (completeItems().IsConsumeMakeItemDetail(reply.userMakeItemInfo.mission_index.view()))
    takeAwayAll(reply.info);
  mailbox().AddMail(reply.userMailInfo);
  mailbox().AddMail(reply.bonusUserMailInfo);
  // Comes last, so that the question whether the parts are used up is asked of the chain as it
  // stood before this step.
  completeItems().SuccessMakeItemGroup(reply.userMakeItemInfo);
}};

const net::OnMessage packOpened{[](const P_GC_USE_MY_CARD_PACK& reply) { util::takeNew(reply.skillcard); }};

// --- handing in

std::optional<TournamentItem::EItem> singleKind(int32_t itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return TournamentItem::Character;
    case ITEM_TYPE_GOODS:
      return TournamentItem::Goods;
    case ITEM_TYPE_SKILLCARD:
      return TournamentItem::SkillCard;
  }
  return {};
}

bool isWorn(const USE_MAKE_ITEM_PARTS& item) {
  if (item.itemType != ITEM_TYPE_GOODS) return materials::IsEquipItem(item.itemType, item.seq);
  const auto goods = inventory().GetGoods(item.seq);
  return goods && goods->IsEquipped();
}

// Why an item may not be given away.
Refusal whyKept(const USE_MAKE_ITEM_PARTS& item, TournamentItem::EItem kind) {
  // The order decides which message is shown for an item with several reasons; a card's deck comes
  // first.
  if (kind == TournamentItem::SkillCard && Inventory::isSeqInDeck(item.seq))
    return Refusal::toast("Craft_Skill_Mix_Error");
  if (materials::IsLockItem(item.itemType, item.seq)) return Refusal::toast("Craft_Lock_Error");
  if (materials::isExpeditionLockItem(item.itemType, item.seq))
    return Refusal::toast("s_error_expedition_lock");
  if (ExtensionDefine::IsBanLock(kind, item.seq)) return Refusal::toast("s_error_ban_lock");
  return ExtensionDefine::IsRaidBan(kind, item.seq) ? Refusal::toast("preset_alert_02") : Refusal();
}

int64_t mostOf(const MAKE_ITEM_PARTS_INFO& wanted) {
  return std::min<int64_t>(wanted.itemValue, Define::MAX_MAKE_ITEM_INFO);
}

template <class Request>
net::Sent handIn(Request request, std::string_view recipe, const HandedIn& parts) {
  // The index field has a fixed size: a name that does not fit sends nothing, and the caller gets
  // an empty `Sent`. Rows and items beyond the request's arrays are dropped.
  if (!request.index.fits(recipe)) {
    engine::logError("authData length is too long:" + std::to_string(recipe.size()));
    return {};
  }
  request.index = recipe;
  for (size_t row = 0; row < std::min(parts.size(), request.info.size()); ++row)
    std::copy_n(parts[row].begin(), std::min(parts[row].size(), request.info[row].size()),
                request.info[row].begin());
  return net::send(request);
}

}  // namespace

HandedIn partsToHandIn(const OwnedParts& owned) {
  HandedIn rows(OwnedParts::count);
  for (size_t part = 0; part < rows.size(); ++part) {
    const MAKE_ITEM_PARTS_INFO& wanted = owned.wanted()[part];
    // A part without a type or without owned items keeps an empty row, so row numbers still match
    // the recipe's parts.
    if (wanted.itemType < 1 || owned[part].empty()) continue;
    const auto kind = singleKind(wanted.itemType);
    if (!kind) {
      // A stack is handed in as one entry with the wanted amount, for example 500 gold, not with
      // the amount owned.
      rows[part] = {owned[part].front()};
      rows[part].front().itemValue = wanted.itemValue;
      continue;
    }
    std::vector<USE_MAKE_ITEM_PARTS> items = owned[part];
    // Unworn items come before worn ones, and the less developed before the more developed; the
    // stable sort keeps the given order among equals.
    std::ranges::stable_sort(items, {}, [](const USE_MAKE_ITEM_PARTS& item) {
      return std::pair(isWorn(item), materials::developmentOf(item.itemType, item.seq));
    });
    for (const USE_MAKE_ITEM_PARTS& item : items)
      if (std::ssize(rows[part]) < mostOf(wanted) && !whyKept(item, *kind)) rows[part].push_back(item);
  }
  return rows;
}

Refusal whyPartsAreKept(const OwnedParts& owned) {
  const HandedIn given = partsToHandIn(owned);
  for (size_t part = 0; part < given.size(); ++part) {
    const MAKE_ITEM_PARTS_INFO& wanted = owned.wanted()[part];
    const auto kind = singleKind(wanted.itemType);
    // The limit is the same as in `partsToHandIn`: with 40 cards wanted and 30 allowed, 30 given
    // are enough and no reason is looked for. If the player owns too few and none of them is kept
    // back, the result is empty.
    if (!kind || std::ssize(given[part]) >= mostOf(wanted)) continue;
    for (const USE_MAKE_ITEM_PARTS& item : owned[part])
      if (const Refusal kept = whyKept(item, *kind)) return kept;
  }
  return {};
}

bool hasWorn(const HandedIn& parts) {
  return std::ranges::any_of(parts, [](const auto& row) { return std::ranges::any_of(row, isWorn); });
}

bool hasImproved(const HandedIn& parts) {
  return std::ranges::any_of(parts, [](const auto& row) {
    return std::ranges::any_of(row, [](const USE_MAKE_ITEM_PARTS& item) {
      return materials::developmentOf(item.itemType, item.seq).isImproved();
    });
  });
}

void tellItWasNotMade(int32_t errorCode) {
  PopupManager::ShowToast(text::of("Craft_Error") + "code:" + std::to_string(errorCode));
}

namespace NetworkProcess {

net::Sent Send_USE_MISSION_COMPLETE_ITEM(std::string_view recipe, const HandedIn& parts) {
  return handIn(P_CG_USE_MISSION_COMPLETE_ITEM(), recipe, parts);
}

net::Sent Send_CG_USE_MAKE_ITEM(std::string_view chain, int32_t step, const HandedIn& parts) {
  return handIn(P_CG_USE_MAKE_ITEM{.orderIndex = step}, chain, parts);
}

net::Sent Send_CG_USER_MISSION_COMPLETE_ITEM_LIST(int64_t lastSeq) {
  return net::send(P_CG_USER_MISSION_COMPLETE_ITEM_LIST{.lastSeq = lastSeq});
}

net::Sent Send_CG_USER_MAKE_ITEM_LIST(int64_t lastSeq) {
  return net::send(P_CG_USER_MAKE_ITEM_LIST{.lastSeq = lastSeq});
}

net::Sent Send_CG_USE_MY_CARD_PACK(int32_t typeID, const std::array<int32_t, 8>& skillcardIDs) {
  return net::send(P_CG_USE_MY_CARD_PACK{.typeID = typeID, .skillcardIDs = skillcardIDs});
}

}  // namespace NetworkProcess
