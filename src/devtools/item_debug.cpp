/*
 * Turns item records into short texts and, in a QA build with the switch on, lays them over the
 * widgets that show those items. `update` walks the scene at intervals, `labelItems` picks the
 * text for each known kind of row, and `ShowInfo` creates a label once and afterwards only changes
 * it. The switch lives in a stored setting and in an observable property that mirrors it; both
 * must change together, which `setIsEnable` does.
 */
#include "devtools/item_debug.h"

#include <boost/json/serialize.hpp>

#include "commerce/shop/recommend_row.h"
#include "commerce/shop/wallet_row.h"
#include "core/build_setting.h"
#include "core/program_state.h"
#include "core/saved.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "items/cards/large_card.h"
#include "items/cards/small_card.h"
#include "items/characters/small_character.h"
#include "items/dice_rows/small_dice.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/item_get_info.h"
#include "match/cards/skill_card_view.h"
#include "missions/board/mission_row.h"
#include "pets/pet_icon.h"
#include "text/string_manager.h"
#include "widgets/make.h"

namespace devtools {

namespace {

const engine::ComponentClass<ItemDebug> registered{"ItemDebug"};

const DeviceSaved<bool> isOn{"ItemDebugIsEnable"};

std::optional<engine::Property<bool>> isOnNow;  // as stored, once somebody has asked
// Dropping the property makes the next `choice()` read the stored setting again.
const ProgramState forgotten{[] { isOnNow.reset(); }};

// Reads the setting on the first call only; after that, readers and listeners share this one
// property.
engine::Property<bool>& choice() {
  if (!isOnNow) isOnNow.emplace(isOn.get());
  return *isOnNow;
}

// Boost.JSON keeps the order of insertion, so the keys come out as they are written here.
std::string compactJson(const ItemGetInfoArg& item) {
  return boost::json::serialize(boost::json::object{{"itemType", item.itemType},
                                                    {"itemInfoID", item.itemInfoID},
                                                    {"grade", item.grade},
                                                    {"level", item.level},
                                                    {"ownerId", item.ownerId},
                                                    {"panelDepth", item.panelDepth}});
}

// Goes from the box to its probability indexes, and from each index to a group of prizes. An
// unknown box gives a sentence instead of an empty text, so the label still tells why there are no
// prizes.
std::string prizesOf(int32_t boxId) {
  const ITEM_RANDOM_BOX* box = tables()._itemRandomBoxtMap.find(boxId);
  if (!box) return "no table knows this box";
  std::string text;
  for (const int32_t index : box->prob_index) {
    // Entries below 1 are passed over before the heading is written, so they leave no trace in the
    // text.
    if (index < 1) continue;
    text += text::format("prob_index: {0}\nprob:itemType:id:value itemName\n", index);
    for (const ITEM_RANDOM_BOX_PROB& prize : tables()._itemRandomBoxProbtMap.find(index)) {
      const REWARD_ITEM_INFO& item = prize.rewardItemInfo;
      text += text::format("{0} : {1} : {2} : {3} {4}\n", prize.prob, item.reward_ItemType,
                           item.reward_iteminfoID, item.reward_iteminfo_value,
                           strings().GetItemTypeString(item.reward_ItemType, item.reward_iteminfoID));
    }
  }
  return text;
}

}  // namespace

// --- texts

std::string describe(const SkillCard& card) {
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  return text::format("Id: {0}\nSeq: {1}\nType: {2}\nS: {3} G: {4}", card.iteminfo_skill_ID(), card.seq(),
                      row.type, row.season, row.level);
}

std::string describe(const Character& character) {
  return text::format("Id: {0}\nSeq: {1}\nGrade: {2}", character.iteminfo_char_ID(), character.seq(),
                      character.grade());
}

std::string describe(const Goods& goods) {
  return text::format("Id: {0}\nSeq: {1}\nType: {2}\nImprint: {3}", goods._id(), goods._seq(), goods._type(),
                      goods.ImprintControlLog());
}

// The id comes from the table row and the enchant value from the owned record, so the caller must
// pair the two correctly.
std::string describe(const ITEM_DICE& row, const USER_ITEM_DICE& dice) {
  return text::format("Id: {0}\nEnchant: {1}", row.itemInfoID, dice.enchant_value);
}

std::string describe(const MALL_INFO& product) {
  return text::format("Seq: {0}\nMallType: {1}\nMallIndex: {2}\nProductID: {3}", product.seq,
                      product.mallType, product.mallIndex, product.productID);
}

std::string describe(const REWARD_ITEM_INFO& reward) {
  return text::format("ItemType: {0}\nId: {1}\nValue: {2}", reward.reward_ItemType, reward.reward_iteminfoID,
                      reward.reward_iteminfo_value);
}

std::string describe(const MissionInfo& mission) {
  return text::format("Type: {0}\nSeq: {1}", mission.typeName(), mission.mission_seq);
}

std::string describe(const SHOP_INFO& product) { return text::format("Id: {0}", product.productID); }

std::string describe(const MASQUERADE_CONDITION_INFO& condition) {
  return text::format("Group: {0} Id: {1} Type: {2}", condition.group, condition.conditionId,
                      condition.conditionType);
}

std::string describe(const UIMessageSkillCard& card) {
  const UIMessageSkillCardParameter& live = card.card().parameter;
  return text::format(
      "Id: {0}\nTurnEnhance: {1}\nReinforceLevel: {2}\nuseTransform: {3}\nreinforceTransform: {4}\n"
      "StartTurnEnhance: {5}\nImprint: {6}",
      card.SkillID(), card.TurnEnhance(), live.reinforceLevel, live.useRestrictionTransform,
      live.reinforceRestrictionTransform, card.card().startTurnEnhance, card.ImprintControlLog());
}

std::string describe(const USER_PET_INFO& pet) {
  return text::format("Seq: {0}\nId: {1}\nSp: {2}", pet.seq, pet.id, pet.currentStatPoint);
}

// Other items give just the JSON; a box adds a blank line and then its prizes.
std::string describe(const ItemGetInfoArg& item) {
  const bool isBox = item.itemType == Define::ITEM_TYPE::ITEM_TYPE_RANDOM_BOX;
  return compactJson(item) + (isBox ? "\n\n" + prizesOf(item.itemInfoID) : "");
}

// --- labels

engine::Observed<bool> ItemDebug::IsEnableRP() { return choice(); }

// The setting is stored first, so that a property created by this very call already starts with
// the new value.
void ItemDebug::setIsEnable(bool on) {
  isOn.set(on);
  choice().set(on);
}

// Gives one more than the highest depth found: widgets at 3 and 7 lead to 8. Counting starts at 0,
// so a parent without widgets, or with negative depths only, gives 0.
int ItemDebug::CalculateNextDepth(const engine::Object& parent) {
  int next = 0;
  for (const auto& widget : parent.allInChildren<widget::Widget>(true))
    next = std::max(next, widget->depth() + 1);
  return next;
}

namespace {
constexpr std::string_view labelName = "item_debug";
}

// Can be called again and again for the same target: the label is found by its name and reused, so
// labels don't pile up. Outside a QA build or with the switch off it returns before it looks for
// anything, and a path that leads nowhere ends in a warning.
void ItemDebug::ShowInfo(engine::Object& parent, std::string_view targetPath, std::string_view text,
                         int raise) {
  if (!BuildSetting::_isQA || !IsEnable()) return;
  const engine::Ref<engine::Object> target = targetPath.empty() ? parent : parent.find(targetPath);
  if (!target)
    return engine::logWarning("Failed. ItemDebug.ShowInfo();\nthere is no " + std::string(targetPath));
  auto place = target->find(labelName);
  if (!place) {
    // Measured over the whole parent, not just the target, and before the label exists. It is not
    // measured again, so widgets that are added higher up later may cover the label.
    const int depth = CalculateNextDepth(parent);
    place = widget::addChild(*target, labelName);
    auto& label = place->add<widget::Label>();
    label.setDepth(depth);
    label.setFontSize(20);
    label.setColor(engine::Color::hex(0xfed841ff));
    label.setOverflow(widget::Overflow::resizeFreely);
    label.setEffect(widget::TextEffect::outline, engine::Color::hex(0x24345aff), {2, 2});
    // Switching off deactivates the label's object and keeps it, rather than destroying it.
    IsEnableRP().listen(label, [&label](bool on) { label.object().setActive(on); });
  }
  // Runs for new and reused labels alike, so a later call can change both the height and the text.
  place->setPosition({0, static_cast<float>(raise), 0});
  place->get<widget::Label>()->setText(text);
}

// The visitor gets a copy that it may overwrite. Comparing it with the old value keeps a mere
// reading of the fields from writing the setting or notifying listeners.
void ItemDebug::fields(engine::FieldVisitor& f) {
  const bool before = IsEnable();
  bool on = before;
  f("IsEnable", on);
  if (on != before) setIsEnable(on);
}

// Explains why no label appears when the switch is on in another build, where `update` returns
// early.
void ItemDebug::started() {
  IsEnableRP().listen(*this, [](bool on) {
    if (on && !BuildSetting::_isQA) engine::logWarning("Only a QA build shows what the items are.");
  });
}

namespace {

// `tell` turns a row into text, and an empty text means that there is nothing to show. Such a row
// is left alone unless it already has a label, whose old text must go.
template <class Row, class Tell>
void label(const engine::Object& root, Tell tell) {
  for (const auto& row : root.allInChildren<Row>())
    if (const std::string text = tell(*row); !text.empty() || row->object().find(labelName))
      ItemDebug::ShowInfo(row->object(), "", text);  // a reused row without an item gets an empty label
}
std::string ifAny(const auto& item) { return item ? describe(*item) : std::string(); }

// Each line maps its row's own sign of "no item" to an empty text: a null pointer, an id that is
// unknown or not positive, an argument of another type, or a negative index.
void labelItems(const engine::Object& root) {
  label<ITEM_skillcard_small_list>(root, [](auto& row) { return ifAny(row.skillCard()); });
  label<ITEM_skillcard_large_list_new>(root, [](auto& row) { return ifAny(row._skillCard()); });
  label<ITEM_character_small_list>(root, [](auto& row) { return ifAny(row._character()); });
  label<ITEM_goods_small_list>(root, [](auto& row) { return ifAny(row._goods()); });
  // The row holds only the owned record, so the table row is looked up by its id first.
  label<ITEM_dice_small>(root, [](auto& row) {
    const USER_ITEM_DICE& dice = row.UserItemDice();
    const ITEM_DICE* known = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
    return known ? describe(*known, dice) : std::string();
  });
  label<UIMessageSkillCard>(root, [](auto& card) { return card.SkillID() > 0 ? describe(card) : ""; });
  // The pointer form of `any_cast` gives null for a popup with another kind of argument, where the
  // reference form would throw.
  label<POPUP_common_popup_item_get_info>(root, [](auto& popup) {
    const auto* item = std::any_cast<ItemGetInfoArg>(&popup._PopupInfo.arg);
    return item ? describe(*item) : std::string();
  });
  // The index is checked before `item()` is read. Being generic, the lambda serves three kinds of
  // rows, and the type of the item selects the `describe` overload.
  const auto ofItem = [](auto& row) { return row.index() < 0 ? std::string() : describe(row.item()); };
  label<ITEM_pet_icon>(root, ofItem);
  label<ITEM_walletmall_list>(root, ofItem);
  label<ITEM_recommendshop_list>(root, ofItem);
  // Needs two checks, because a row with a valid index may still hold no mission.
  label<ITEM_common_popup_mission_list>(
      root, [](auto& row) { return row.index() < 0 ? std::string() : ifAny(row.item().mission); });
}

}  // namespace

// `next_` starts at 0 and moves on only when a pass runs, so after a longer time switched off the
// first call labels without waiting.
void ItemDebug::update() {
  const engine::World& world = engine::World::current();
  if (!BuildSetting::_isQA || !IsEnable() || world.time.real < next_) return;
  // After a pass at 12.3 the next one comes in the first frame at or after 12.8, so a reused row
  // can show its former text for that long.
  constexpr double seconds = 0.5;
  next_ = world.time.real + seconds;
  for (const auto& root : world.roots()) labelItems(*root);
}

}  // namespace devtools
