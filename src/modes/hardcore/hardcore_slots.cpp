#include "modes/hardcore/hardcore_slots.h"

#include "app/content_records.h"
#include "app/event_states.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/icons/hardcore_slot_word.h"
#include "items/owned/inventory.h"
#include "net/messages/hardcore.h"
#include "ui/ui_events.h"

namespace {

using enum Define::ITEM_TYPE::Type;

const USER_HARDCORE_INFO& record() { return hardcore().UserHardcoreInfo; }

template <size_t count>
int32_t at(const std::array<int32_t, count>& levels, int32_t index) {
  return index >= 0 && index < std::ssize(levels) ? levels[index] : 0;
}

std::span<const int32_t> openedBy(int32_t itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return record().slotOpenCharacter;
    case ITEM_TYPE_DICE:
      return record().slotOpenDice;
    case ITEM_TYPE_SKILLCARD:
      return record().slotOpenSkillcard;
    case ITEM_TYPE_GOODS:
      return record().slotOpenGoods;
    default:
      return {};
  }
}

int32_t priceOf(int32_t itemType) {
  const HARDCORE_CONFIG& config = *tables().HardcoreConfig;
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return config.characterSlotOpenCost;
    case ITEM_TYPE_DICE:
      return config.diceSlotOpenCost;
    case ITEM_TYPE_SKILLCARD:
      return config.skillSlotOpenCost;
    case ITEM_TYPE_GOODS:
      return config.goodsSlotOpenCost;
    default:
      return 0;
  }
}

const std::map<int32_t, std::vector<HardcoreEquip>>* catalogue(int32_t itemType) {
  const auto& all = *tables().HardcoreEquipMetaData;
  const auto found = all.find(itemType);
  return found == all.end() ? nullptr : &found->second;
}

// --- what the servers tell

template <class Reply>
net::OnMessage takesRecord() {
  return net::OnMessage{[](const Reply& reply) { hardcore().UserHardcoreInfo = reply.userInfo; }};
}
const net::OnMessage enhanced = takesRecord<P_GC_HARDCORE_ENCHANT>(),
                     opened = takesRecord<P_GC_HARDCORE_ITEM_OPEN>();

const net::OnMessage equipped{
    [](const P_GC_HARDCORE_EQUIP& reply) { hardcore().UserHardcoreEquipInfo = reply.userEquipInfo; }};

const net::OnMessage activated{[](const P_GC_HARDCORE_ACTIVE& reply) {
  hardcore().UserHardcoreInfo.actived = reply.isActive;
  if (reply.userItemInfo.seq > 0) inventory().UpdateOtherItem(reply.userItemInfo);
  NetworkProcess::Send_CG_USER_HARDCORE_INFO();  // with the tokens to begin with
  publish(EVENT_ACTIVE_HARDCORE_MODE{});
}};

}  // namespace

// --- slots

int32_t HardcoreSlot::level() const {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return record().characterSlotEnchant;
    case ITEM_TYPE_DICE:
      return record().diceSlotEnchant;
    case ITEM_TYPE_SKILLCARD:
      return at(record().skillcardSlotEnchant, index);
    case ITEM_TYPE_GOODS:
      return at(record().goodsSlotEnchant, index);
    default:
      return 0;
  }
}

int32_t HardcoreSlot::highestLevel() const {
  int32_t highest = -1;
  for (const auto& row : tables().HardcoreSlotEnhances.find(itemType))
    highest = std::max(highest, row.slotLevel);
  return highest;
}

const HARDCORE_SLOT_ENHANCE* HardcoreSlot::nextStep() const {
  return data::firstWhere(tables().HardcoreSlotEnhances.find(itemType),
                          [next = level() + 1](const auto& row) { return row.slotLevel == next; });
}

Refusal HardcoreSlot::whyNotEnhance() const {
  if (!*this) return Refusal::toast("hardcore_select_enhance_slot");
  if (level() == highestLevel()) return Refusal::toast("hardcore_already_max_level");
  const HARDCORE_SLOT_ENHANCE* next = nextStep();
  if (!next) return Refusal::silent();
  if (record().hardcoreToken < next->slotEnhanceCost) return Refusal::toast("hardcore_not_enough_token");
  return {};
}

std::string HardcoreSlot::name() const {
  const std::string_view word = hardcoreSlotWord(itemType);
  return word.empty() ? "" : text::of(text::format("hardcore_slot_name_{0}_{1}", word, index + 1));
}

std::string hardcoreSlotEffect(ItemKind itemType, int32_t level) {
  const std::string_view word = hardcoreSlotWord(itemType);
  return word.empty() ? "" : text::of(text::format("hardcore_slot_effect_{0}_{1}", word, level));
}

std::string heldTowardsCost(std::string_view held, bool isEnough) {
  return text::format("[{0}]{1}[-]", isEnough ? "59ff4c" : "ff4c4c", held);
}

int32_t* valueOf(USER_HARDCORE_EQUIP_INFO& loadout, HardcoreSlot slot) {
  const auto pick = [&](auto& values) {
    return slot.index >= 0 && slot.index < std::ssize(values) ? &values[slot.index] : nullptr;
  };
  switch (slot.itemType) {
    case ITEM_TYPE_CHARACTER:
      return &loadout.character;
    case ITEM_TYPE_DICE:
      return &loadout.dice;
    case ITEM_TYPE_SKILLCARD:
      return pick(loadout.skillcard);
    case ITEM_TYPE_GOODS:
      return pick(loadout.goods);
    default:
      return nullptr;
  }
}

// --- items

// A kind of which no item is open to everybody is closed altogether.
bool HardcoreItem::isOpen() const {
  const auto forAll = tables().DefaultHardcoreItems.find(itemType);
  return !forAll.empty() && (std::ranges::count(forAll, itemValue, &HARDCORE_DEFAULT_ITEM::itemValue) > 0 ||
                             (itemValue > 0 && std::ranges::count(openedBy(itemType), itemValue) > 0));
}

int32_t HardcoreItem::openCost() const { return isOpen() ? 0 : priceOf(itemType); }

bool HardcoreItem::isEquipped() const {
  const USER_HARDCORE_EQUIP_INFO& loadout = hardcore().UserHardcoreEquipInfo;
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return loadout.character == itemValue;
    case ITEM_TYPE_DICE:
      return loadout.dice == itemValue;
    case ITEM_TYPE_SKILLCARD:
      return std::ranges::count(loadout.skillcard, itemValue) > 0;
    case ITEM_TYPE_GOODS:
      return std::ranges::count(loadout.goods, itemValue) > 0;
    default:
      return false;
  }
}

const std::vector<HardcoreEquip>* HardcoreItem::levels() const {
  const auto* items = catalogue(itemType);
  if (!items) return nullptr;
  const auto found = items->find(itemValue);
  return found == items->end() ? nullptr : &found->second;
}

const HardcoreEquip* HardcoreItem::at(int32_t slotLevel) const {
  const auto* all = levels();
  if (!all) return nullptr;
  const auto found = std::ranges::find(*all, slotLevel, &HardcoreEquip::slotLevel);
  return found == all->end() ? nullptr : &*found;
}

std::vector<HardcoreItem> hardcoreItems(ItemKind itemType) {
  std::vector<HardcoreItem> items;
  if (const auto* all = catalogue(itemType))
    for (const auto& [value, levels] : *all) items.push_back({itemType, value});
  std::ranges::reverse(items);
  return items;
}

// --- requests

net::Sent NetworkProcess::Send_CG_HARDCORE_ACTIVE() { return net::send(P_CG_HARDCORE_ACTIVE()); }

net::Sent NetworkProcess::Send_CG_HARDCORE_ENCHANT(HardcoreSlot slot) {
  return net::send(P_CG_HARDCORE_ENCHANT{.itemType = slot.itemType, .slot = slot.index});
}

net::Sent NetworkProcess::Send_CG_HARDCORE_ITEM_OPEN(HardcoreItem item) {
  return net::send(P_CG_HARDCORE_ITEM_OPEN{.itemType = item.itemType, .itemValue = item.itemValue});
}

net::Sent NetworkProcess::Send_CG_HARDCORE_EQUIP(const USER_HARDCORE_EQUIP_INFO& loadout) {
  return net::send(P_CG_HARDCORE_EQUIP{.hardcoreEquip = loadout});
}
