// What the inventory keeps as plain records: dice, counted items and landmarks.
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_item.h"
#include "data/records/rows_popup_store.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/inventory.h"
#include "rules/dice_rules.h"

using ITEM = Define::ITEM_TYPE;

namespace {

constexpr int32_t guildCoinId = 11000;
constexpr int32_t guildUserCoinId = 1;

USER_EQUIP_INFO& equipped() { return GameGlobal::Instance().EquipInfo; }
int64_t countOf(const OtherItem* item) { return item ? item->value : 0; }

bool failed(const char* what, int64_t number) {
  engine::logError(what + std::to_string(number));
  return false;
}

// The pointer leads into the dictionary itself, so it must not be used after the record is
// removed.
template <class Record>
const Record* firstOf(const CustomDictionary<int64_t, Record>& records, auto test) {
  for (const auto& [seq, record] : records)
    if (test(record)) return &record;
  return nullptr;
}

// The slot receives a copy of the dice. If the seq is not held, the slot keeps what it has and an
// error is logged.
void equip(USER_ITEM_DICE& slot, const Inventory& owned, int64_t diceSeq) {
  if (const auto dice = owned.GetDiceBySeq(diceSeq))
    slot = *dice;
  else
    failed("Not Found Equip Dice Seq : ", diceSeq);
}

// Answers -1 for items that are no tickets and for tickets missing from their table. AddOtherItem
// stores the result beside the record, so that GetOtherItemByGrade can compare grades without the
// tables.
int32_t ticketGrade(const USER_ITEM_OTHER& item) {
  const auto gradeOf = [](const auto* row) { return row ? row->grade : -1; };
  if (item.itemtype == ITEM::ITEM_TYPE_SKILLCARD_TICKET)
    return gradeOf(tables()._itemSkillcardTicketMap.find(item.iteminfo_ID));
  if (item.itemtype == ITEM::ITEM_TYPE_CHARACTER_TICKET)
    return gradeOf(tables()._itemCharacterTicketMap.find(item.iteminfo_ID));
  return -1;
}

}  // namespace

// --- dice

bool util::IsEnableHiddenDiceEquip(int64_t enchantValue) {
  // With 15 in the table, an enchantValue of 14 is enough, as the bound lies one below the table's
  // number.
  return enchantValue >= tables()._globalDataList[GLOBAL_DATA::HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE].value - 1;
}

bool Inventory::AddDice(const USER_ITEM_DICE& userItemDice) {
  if (_diceList.contains(userItemDice.seq)) return false;
  if (!tables()._itemDiceMap.contains(userItemDice.iteminfo_dice_ID))
    return failed("AddDice failed. unknown dice : ", userItemDice.iteminfo_dice_ID);
  _diceList.Add(userItemDice.seq, std::make_shared<USER_ITEM_DICE>(userItemDice));
  return true;
}

bool Inventory::UpdateDice(const USER_ITEM_DICE& userItemDice) {
  if (!_diceList.contains(userItemDice.seq)) return false;
  // A new record takes the old one's place under the same seq. A pointer taken before the update
  // still shows the old values.
  _diceList.at(userItemDice.seq) = std::make_shared<USER_ITEM_DICE>(userItemDice);
  ownedItemsChanged = true;
  return true;
}

std::shared_ptr<USER_ITEM_DICE> Inventory::GetDice(int32_t itemInfoID_Dice) const {
  const auto* found =
      firstOf(_diceList, [&](const auto& dice) { return dice->iteminfo_dice_ID == itemInfoID_Dice; });
  return found ? *found : nullptr;
}

std::shared_ptr<USER_ITEM_DICE> Inventory::GetDiceBySeq(int64_t seq) const {
  return _diceList.contains(seq) ? _diceList.at(seq) : nullptr;
}

int32_t Inventory::GetOwnDiceCount() const {
  // The rows of the table are counted, not the held dice, so several copies of one kind do not
  // raise the number.
  return static_cast<int32_t>(std::ranges::count_if(
      tables()._itemDiceMap, [&](const ITEM_DICE& row) { return IsOwnDice(row.itemInfoID); }));
}

void Inventory::EquipDice(int64_t diceSeq) const { equip(equipped().dice, *this, diceSeq); }

void Inventory::EquipSecondDice(int64_t diceSeq) const {
  // The main dice in the equipment decides, so EquipDice has to come first. With no seq, or with a
  // main dice too low, the second slot is emptied; a seq that is allowed but not held leaves the
  // slot as it was.
  if (diceSeq > 0 && util::IsEnableHiddenDiceEquip(equipped().dice.enchant_value))
    equip(equipped().secondDice, *this, diceSeq);
  else
    equipped().secondDice = {};
}

bool Inventory::IsEquipDice(int32_t itemID) {
  return equipped().dice.iteminfo_dice_ID == itemID || equipped().secondDice.iteminfo_dice_ID == itemID;
}

int32_t Inventory::GetDiceEnchantGrade(int32_t itemInfoID) const {
  const DICE_ENCHANT_INFO* enchant = tables().GetDiceEnchantInfo(itemInfoID);
  if (!enchant) {
    failed("GetDiceEnchantGrade - Invalid itemInfoID:", itemInfoID);
    return 0;
  }
  const auto dice = GetDice(itemInfoID);
  // Dice that are not held rank one below the least value of their kind: with an enchantValueMin
  // of 1 that is 0. The 0 for an unknown kind above differs only by its log entry.
  return dice ? static_cast<int32_t>(dice->enchant_value) : enchant->enchantValueMin - 1;
}

int32_t Inventory::GetDiceEnchantGradeWithHole(int32_t itemInfoID) const {
  // Holes are added only for held dice with enchant info. For an unknown kind the call below logs
  // the error, and its 0 is returned unchanged.
  const auto dice = tables().GetDiceEnchantInfo(itemInfoID) ? GetDice(itemInfoID) : nullptr;
  return GetDiceEnchantGrade(itemInfoID) + (dice ? ExtensionDefine::GetHoleCount(*dice) : 0);
}

int32_t Inventory::GetTotalDiceGrade() const {
  int64_t total = 0;
  for (const auto& [seq, dice] : _diceList) total += dice->ShownGrade();
  return static_cast<int32_t>(total);
}

int32_t Inventory::GetOwnDiceDustCount(int32_t itemInfoID_Dice) const {
  return static_cast<int32_t>(
      countOf(GetOtherItem(ITEM::ITEM_TYPE_DICE_DUST, tables().GetDiceDustItemInfoID(itemInfoID_Dice))));
}

// --- counted items

bool Inventory::AddOtherItem(const USER_ITEM_OTHER& userItemOther) {
  if (_otherItemList.contains(userItemOther.seq))
    return failed("Fail AddOtherItem. DuplicateItem :", userItemOther.seq);
  // The grade is worked out once. UpdateOtherItem can leave it alone, as it changes neither
  // itemtype nor iteminfo_ID.
  _otherItemList.Add(userItemOther.seq, {userItemOther, ticketGrade(userItemOther)});
  return true;
}

bool Inventory::AddOrUpdateOtherItem(const USER_ITEM_OTHER& userItemOther) {
  if (userItemOther.seq < 1) return false;
  return _otherItemList.contains(userItemOther.seq) ? UpdateOtherItem(userItemOther)
                                                    : AddOtherItem(userItemOther);
}

bool Inventory::UpdateOtherItem(const USER_ITEM_OTHER& userItemOther) {
  if (!_otherItemList.contains(userItemOther.seq)) return false;
  // A count below 1 takes the item out of the list, so a pointer from GetOtherItem must be fetched
  // again after an update.
  if (userItemOther.value < 1) return RemoveOtherItem(userItemOther.seq);
  OtherItem& held = _otherItemList.at(userItemOther.seq);
  held.value = userItemOther.value;
  held.limittime = userItemOther.limittime;
  ownedItemsChanged = true;
  return true;
}

bool Inventory::RemoveOtherItem(int64_t seq) {
  if (!_otherItemList.contains(seq)) return false;
  _otherItemList.Remove(seq);
  return true;
}

const OtherItem* Inventory::GetOtherItem(int64_t seq) const {
  return _otherItemList.contains(seq) ? &_otherItemList.at(seq) : nullptr;
}

const OtherItem* Inventory::GetOtherItem(int32_t itemType, int32_t itemInfoID) const {
  return firstOf(_otherItemList, [&](const OtherItem& item) {
    return item.itemtype == itemType && item.iteminfo_ID == itemInfoID;
  });
}

int64_t Inventory::GetOtherItemCount(int64_t seq) const { return countOf(GetOtherItem(seq)); }

int32_t Inventory::GetOtherItemCount(int32_t itemType, int32_t itemInfoID, bool useLimitTime) const {
  const int64_t now = TimeManager::GetCurrentUTCTime();
  // The sum is unsigned because its overflow wraps instead of being undefined. An itemInfoID of -1
  // takes every item of the type. With useLimitTime, an item whose limittime equals now still
  // counts and an earlier one does not.
  uint32_t sum = 0;
  for (const auto& [seq, item] : _otherItemList)
    if (item.itemtype == itemType && (itemInfoID == -1 || item.iteminfo_ID == itemInfoID) &&
        (!useLimitTime || item.limittime >= now))
      sum += static_cast<uint32_t>(item.value);
  return static_cast<int32_t>(sum);
}

std::vector<const OtherItem*> Inventory::GetOtherItemList(int32_t itemType) const {
  // The pointers lead into the inventory's own list, so the result must not outlive the removal of
  // an item.
  std::vector<const OtherItem*> list;
  for (const auto& [seq, item] : _otherItemList)
    if (item.itemtype == itemType) list.push_back(&item);
  return list;
}

const OtherItem* Inventory::GetOtherItemByGrade(int32_t itemType, int32_t grade) const {
  // Other kinds are stored with grade -1, so without this check a question for -1 would find them.
  if (itemType != ITEM::ITEM_TYPE_CHARACTER_TICKET && itemType != ITEM::ITEM_TYPE_SKILLCARD_TICKET)
    return nullptr;
  return firstOf(_otherItemList,
                 [&](const OtherItem& item) { return item.itemtype == itemType && item.grade == grade; });
}

const OtherItem* Inventory::GetOtherItemFreeTicket(int32_t ticketType, int32_t targetId, int32_t grade,
                                                   int32_t edition) const {
  // In a row, -1 stands for any value. A row with targetId -1, grade 3 and edition -1 thus fits
  // grade 3 of every target and edition.
  const auto fits = [](int32_t wanted, int32_t given) { return wanted == -1 || wanted == given; };
  const OtherItem* lowest = nullptr;
  // Each held ticket is tried against each row of the ticketType. Among those that fit and are not
  // used up, the lowest iteminfo_ID wins, whatever the order of the list; of equal ones the first
  // stays.
  for (const OtherItem* ticket : GetOtherItemList(ITEM::ITEM_TYPE_FREE_ENCHANT))
    for (const DUELIST_FREE_ENCHANT_INFO& row : tables().GetDuelistFreeTicketList(ticketType))
      if (ticket->value > 0 && row.rewardItem.reward_iteminfoID == ticket->iteminfo_ID &&
          fits(row.targetId, targetId) && fits(row.grade, grade) && fits(row.edition, edition) &&
          (!lowest || ticket->iteminfo_ID < lowest->iteminfo_ID))
        lowest = ticket;
  return lowest;
}

int64_t Inventory::GetGuildCoinCount() const {
  return countOf(GetOtherItem(ITEM::ITEM_TYPE_CRAFT, guildCoinId));
}

int64_t Inventory::GetGuildCoinSeq() const {
  const OtherItem* coins = GetOtherItem(ITEM::ITEM_TYPE_CRAFT, guildCoinId);
  // No coins give 0 here, where the look-ups of goods answer -1.
  return coins ? coins->seq : 0;
}

int64_t Inventory::GetGuildUserCoinCount() const {
  return countOf(GetOtherItem(ITEM::ITEM_TYPE_GUILD_USER_COIN, guildUserCoinId));
}

int64_t Inventory::GetMasteryFragmentsCount(int32_t itemType, int32_t masteryId) const {
  return countOf(GetOtherItem(itemType, masteryId));
}

// --- landmarks

bool Inventory::AddLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark) {
  if (_landMarkItemList.contains(userItemLandMark.seq))
    return failed("AddLandMark failed. already has landmark seq : ", userItemLandMark.seq);
  _landMarkItemList.Add(userItemLandMark.seq, userItemLandMark);
  return true;
}

bool Inventory::UpdateLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark) {
  if (!_landMarkItemList.contains(userItemLandMark.seq))
    return failed("UpdateUserItemLandMark failed. not have has landmark seq : ", userItemLandMark.seq);
  // The record is overwritten in place, so a pointer from GetLandMarkItem shows the new values.
  _landMarkItemList.at(userItemLandMark.seq) = userItemLandMark;
  return true;
}

bool Inventory::AddOrUpdateLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark) {
  if (userItemLandMark.seq < 1) return false;
  // Looking first decides between the two, so neither of their error messages arises on this way.
  return GetLandMarkItem(userItemLandMark.seq) ? UpdateLandMarkItem(userItemLandMark)
                                               : AddLandMarkItem(userItemLandMark);
}

const USER_ITEM_LANDMARK* Inventory::GetLandMarkItem(int64_t seq) const {
  return _landMarkItemList.contains(seq) ? &_landMarkItemList.at(seq) : nullptr;
}

const USER_ITEM_LANDMARK* Inventory::GetLandmarkItem(int32_t itemId) const {
  return firstOf(_landMarkItemList,
                 [&](const USER_ITEM_LANDMARK& item) { return item.iteminfo_ID == itemId; });
}

// --- kits

const ITEM_SKILLCARD* Inventory::GetMaxSkillCardEditionKitItemSkillCard(const ITEM_SKILLCARD& selected) {
  constexpr int32_t editionKit = 2;
  // Of the kits for the selected card's type and equip_group, the highest edition up to the
  // configured maximum is taken. With editions 3, 5 and 7 and a maximum of 6, the choice is 5.
  // SmartPopupStoreConfigInfo must be loaded before this is called.
  const ITEM_SKILLCARD* best = nullptr;
  for (const ITEM_SKILLCARD& row : tables()._itemSkillCardMap)
    if (row.equip_flag == editionKit && row.type == selected.type &&
        row.equip_group == selected.equip_group &&
        row.edition <= tables().SmartPopupStoreConfigInfo->maxSkillCardEdition &&
        (!best || row.edition > best->edition))
      best = &row;
  // This is a row of the table, not a held card; GetMaxSkillCardEditionKit looks for a card of
  // that id among those owned.
  return best;
}
