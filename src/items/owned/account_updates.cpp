/*
 * Keeps the player's records in step with what the server tells, at the login and in later
 * notices. The static objects register handlers, which store a record directly or pass it to a
 * NetworkProcess function when more has to follow, such as a toast, a mark or a message to the
 * server. Records are written through holdings(), ownRecords() and the inventory, and events tell
 * the interface about wallet changes. Several functions compare old with new, so they read the old
 * value before they overwrite it.
 */
#include "items/owned/account_updates.h"

#include "app/game_global.h"
#include "app/profile_notice.h"
#include "app/timed_records.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/item_lists.h"
#include "items/owned/mailbox.h"
#include "items/owned/wallet_rules.h"
#include "net/game/after_login.h"
#include "net/game/told_wallet.h"
#include "net/game/wire.h"
#include "net/messages/decoration.h"
#include "net/messages/dice.h"
#include "net/messages/friends.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/owned_items.h"
#include "net/messages/shop.h"
#include "rules/alert_marks.h"
#include "rules/worn_decorations.h"
#include "text/format.h"
#include "ui/ui_events.h"

using net::LoginStep;
using Info = P_GC_LOGIN_USER_INFO;

namespace {

// Overwrites the equipped copies of an item that has changed. Without the check of seq, a record
// with seq 0 would match the slots that are empty.
template <class Item>
void follow(std::span<Item> equipped, const Item& changed) {
  for (Item& slot : equipped)
    if (changed.seq > 0 && slot.seq == changed.seq) slot = changed;
}

// --- the login

void takePrivileges(const Info& info) {
  // Has to come first, as it works out the VIP grade that is read in the next line.
  NetworkProcess::ReceivePrivilege(info.privilegeInfo);
  if (const VIP_INFO* vip = global().curUserVipInfo) holdings()._vipGrade_LastDisplayed = vip->grade;
}

// The charges take the same path here as in the replies further down, while the plain records are
// copied whole.
const net::AfterLogin steps[] = {
    {LoginStep::skillDeck, [](const Info& info) { holdings().SkillDeckInfo = info.skillDeckInfo; }},
    {LoginStep::gambler, [](const Info& info) { holdings().GamblerInfo = info.userGamblerInfo; }},
    {LoginStep::inventoryCount, [](const Info& info) { holdings().InventoryCount = info.inventoryCount; }},
    {LoginStep::privilege, takePrivileges},
    {LoginStep::buyTickets, [](const Info& info) { holdings().userBuyTicketInfo = info.buyTicketInfo; }},
    {LoginStep::guildInfo, [](const Info& info) { holdings().userGuildInfo = info.userGuildInfo; }},
    {LoginStep::charges,
     [](const Info& info) { NetworkProcess::ReceiveUserChargeInfo(info.userChargeInfo); }},
    {LoginStep::powderMall,
     [](const Info& info) { NetworkProcess::ReceiveUserPowderMallInfo(info.powderMallInfo); }}};

// --- notices

const net::OnMessage levelUp{[](const P_GC_USER_LEVEL_UP& notice) {
  holdings().levelUp = notice.level;
  net::send(P_CG_REFRESH_AD_LEVELUP_INFO());
}};

const net::OnMessage instanceItems{[](const P_GC_UPDATE_INSTANCE_ITEM& notice) {
  for (const USER_ITEM_OTHER& item : notice.otherItemInfo) inventory().AddOrUpdateOtherItem(item);
}};

const net::OnMessage otherItem{[](const P_GC_UPDATE_OTHER_ITEM& notice) {
  NetworkProcess::ReceiveOtherItem(notice.otherItemInfo);
  publish(EVENT_BASE_HUD_UPDATE{global().WalletInfo});
}};

const net::OnMessage landmark{[](const P_GC_UPDATE_LANDMARK_ITEM& notice) {
  inventory().AddOrUpdateLandMarkItem(notice.landMarkItemInfo);
}};

// That of the login is stored with the rest of the player's record: nothing was won or paid.
const engine::Fill hears{net::onWallet, [](const WALLET_INFO& told, int32_t messageId) {
                           if (messageId != Info::ID) NetworkProcess::ReceiveWallet(told, messageId);
                         }};

const net::OnMessage charged{
    [](const P_GC_USE_FREE_CHARGE& reply) { NetworkProcess::ReceiveUserChargeInfo(reply.chargeInfo); }};

const net::OnMessage sharingRewarded{[](const P_GC_USE_SNS_REWARD& reply) {
  NetworkProcess::ReceiveUserChargeInfo(reply.chargeInfo);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage diceReward{[](const P_GC_REFRESH_DICE_REWARD_LEVEL& notice) {
  inventory()._diceRewardLevelReceiveTime = notice.userDiceRewardLevelReceiveTime;
}};

const net::OnMessage decorations{
    [](const P_GC_DECO_EQUIP_INFO& notice) { global().ownRecords().EquipInfo.decoEquipInfo = notice.info; }};

int64_t firstWornDecorationEnds() {
  using Deco = Define::DECO_TYPE;
  // The largest number stands for no end at all, and stays if nothing worn runs out.
  int64_t first = std::numeric_limits<int64_t>::max();
  for (int32_t kind = Deco::BACKGROUND; kind <= Deco::CARD_DECK; ++kind) {
    if (kind == Deco::BLACK_CARD || kind == Deco::MCC) continue;  // nobody owns one as an item
    const OtherItem* worn =
        inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_DECORATION, ownDecoration(kind));
    // A limittime of 0 or less sets no end, so it must not win as the smallest.
    if (worn && worn->limittime > 0) first = std::min(first, worn->limittime);
  }
  return first;
}
// The server takes it off.
const TimedRecord wornDecorations{
    {.ask = NetworkProcess::Send_CG_DECO_EQUIP_INFO, .end = firstWornDecorationEnds}};

// Nothing is kept of it: it confirms the titles that were sent.
const net::OnMessage titlesTaken{[](const P_GC_UPDATE_TITLE_INFO&) {}};

}  // namespace

namespace NetworkProcess {

void ReceiveWallet(const WALLET_INFO& getWallet, int32_t messageId) {
  // A copy, taken before the wallet is replaced: the log, the toast and the kept value below all
  // need the former state.
  const WALLET_INFO old = holdings().PrevWalletInfo = global().WalletInfo;
  global().ownRecords().WalletInfo = getWallet;
  // This value is not taken from the message; the one already known stays.
  global().ownRecords().WalletInfo.skillmix_mileage_value = old.skillmix_mileage_value;
  // Subtracting as unsigned wraps around where signed numbers would overflow, which is undefined.
  // A fall from 100 to 40 still comes out as -60 after the cast.
  MLog::Log(
      text::format("get vey point : {0}", int64_t(uint64_t(getWallet.vey_value) - uint64_t(old.vey_value))));
  MLog::Log(text::format("MileagePoint old:{0}, updated:{1}", old.mileage_value, getWallet.mileage_value));

  // Comes after the new wallet is stored, because the toast takes the new points from there and
  // only the old ones from its argument.
  if (!global().isIn(GameGlobal::SCENE::SCENE_DICE)) OpenToastLuxury(old);

  const FREE_CHARGE_LEVEL_INFO& limits = util::veyLimits();
  // Below the limit, ChargedVey is what is missing up to charge_itemValue: if that were 1000, a
  // purse of 300 would give 700, and a negative one 1000, since it counts as empty. At or above
  // the limit it stays as it was during a match, or when the purse holds exactly charge_itemValue.
  if (getWallet.vey_value < limits.limit_itemValue)
    holdings().ChargedVey = limits.charge_itemValue - std::max<int64_t>(getWallet.vey_value, 0);
  else if (!global().isInMatch() && getWallet.vey_value != limits.charge_itemValue)
    holdings().ChargedVey = -1;  // the player has filled the purse, and nothing will be added
  publish(EVENT_BASE_HUD_UPDATE{getWallet, messageId});
}

void ReceiveOtherItem(const USER_ITEM_OTHER& item) {
  // Must be asked before the item is added, after which it would be found in any case.
  const bool isNew = !inventory().GetOtherItem(item.seq);
  if (isNew && item.value < 1) return;  // used up before the login lists it, which won't count it
  // A decoration is marked as new only if it was really stored and was not there before; a mere
  // change of its value marks nothing.
  if (inventory().AddOrUpdateOtherItem(item) && isNew &&
      item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_DECORATION)
    util::UpdateDecorateNotify(item.iteminfo_ID, true);
}

void ReceivePrivilege(const USER_PRIVILEGE_INFO& info) {
  global().ownRecords().privilegeInfo = info;
  const VIP_INFO* reached = tables().ExpToVipInfo(info.vip_exp);
  // Stores the new grade and hands back the former one in one step. Without a former grade, as the
  // first time, nothing is sent, and neither is it for an equal or lower one.
  const VIP_INFO* before = std::exchange(global().ownRecords().curUserVipInfo, reached);
  if (before && reached && reached->grade > before->grade) Send_CH_USER_INFO_CHANGED();
}

// The equipment holds copies of the items, so a changed item has to be written there as well. This
// and its overloads do nothing for an item that isn't worn.
void UpdateEquipInfo(const USER_ITEM_GOODS& goods) {
  follow<USER_ITEM_GOODS>(global().ownRecords().EquipInfo.goodsList.goodsList, goods);
}
void UpdateEquipInfo(const USER_ITEM_SKILL& card) {
  follow<USER_ITEM_SKILL>(global().ownRecords().EquipInfo.skillList.skillList, card);
}
void UpdateEquipInfo(const USER_ITEM_DICE& dice) {
  // A single record is passed as a span of one, so that it shares the loop with the lists. The
  // type is named because it can't be deduced from braces.
  follow<USER_ITEM_DICE>({&global().ownRecords().EquipInfo.dice, 1}, dice);
  // The start item for a second dice depends on its grade.
  follow<USER_ITEM_DICE>({&global().ownRecords().EquipInfo.secondDice, 1}, dice);
}
void UpdateEquipInfo(const USER_ITEM_CHARACTER& character) {
  follow<USER_ITEM_CHARACTER>({&global().ownRecords().EquipInfo.character, 1}, character);
}

}  // namespace NetworkProcess
