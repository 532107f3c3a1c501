/*
 * Works out which cards the player can make by an edition or a transformation. Editions join table
 * rows with offers from a JSON file when they are loaded, and a later update marks the offers
 * whose slots the player's spare cards can fill. Transformations come from the schedule table, get
 * their gauges from the server's messages, and are matched with owned cards on each refresh. The
 * flags are only as fresh as the last update, so renew them after the cards have changed and
 * before reading them.
 */
#include "collection/cards/skill_editions.h"

#include "collection/cards/card_rules.h"
#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/received_json.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/book_rules.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "items/owned/transform_requests.h"
#include "net/game/numbered_pages.h"
#include "net/game/wire.h"
#include "rules/alert_marks.h"
#include "rules/deck_locks.h"
#include "tuning/craft/complete_items.h"

using Offer = SkillEdition::EditionSkillInfo;

namespace {

constexpr int32_t cardType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD;

// A card can be given up only if every check lets it: whyNotPick returns a reason against it, so
// an empty answer speaks for the card.
bool isSpare(const SkillCard& card) {
  return !card.isLock() && !cards::whyNotPick(card, true) && !Inventory::HasSkillCardInDeck(card.seq()) &&
         !util::IsSubscribeSkill(card.iteminfo_skill_ID(), false, true);
}

// Fields that are missing in the file keep their defaults, so an offer without _isMakable counts
// as makable and one without a card id keeps -1.
Offer offerOf(data::JsonNode node) {
  Offer offer;
  offer.index = node["index"].toText();
  if (node["_isMakable"].exists()) offer._isMakable = node["_isMakable"].toBool();
  if (node["_editionSkillId"].exists()) offer._editionSkillId = node["_editionSkillId"].toInt();
  const auto shown = node["_arrRepresentSkillId"].elements();
  // Runs over the slots and not over the file's entries: surplus entries are ignored, and a slot
  // without one keeps 0.
  for (size_t slot = 0; slot < SkillEdition::slotCount; ++slot) {
    if (slot < shown.size()) offer._arrRepresentSkillId[slot] = shown[slot].toInt();
    // The accepted cards are stored under the slot's number as text, so slot 0 is read from the
    // key "0".
    node["_listPartSkillInfo"].read(std::to_string(slot), offer._listPartSkillInfo[slot]);
  }
  return offer;
}

// All or nothing: one unreadable offer discards those already read, and the caller gets an empty
// list with the reason in the log.
std::vector<Offer> offersOf(std::string_view file) {
  std::vector<Offer> offers;
  try {
    // Cuts the text at the first zero byte. If there is none, find gives npos and substr keeps
    // everything.
    const boost::json::value all = data::readJson(file.substr(0, file.find('\0')), data::largeJson);
    if (all.is_null()) throw data::JsonError("it is no JSON");
    for (const data::JsonNode& node : data::JsonNode(all).elements()) offers.push_back(offerOf(node));
  } catch (const std::exception& error) {
    engine::logError(std::string("EditionSkillInfo can't be read: ") + error.what());
    return {};
  }
  return offers;
}

// The page is the one whose group is the card's type, unlike in the book itself: that is meant.
bool isReleased(int32_t skillId) {
  const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(skillId);
  // The test for card is needed inside the condition, since an id that is not in the table gives
  // null and then matches no page.
  const auto* page = data::firstWhere(tables()._skillCardBookInfoList,
                                      [&](const auto& row) { return card && row.equip_group == card->type; });
  const auto* setting = data::firstWhere(tables()._listBookItemOpenSetting, [&](const auto& row) {
    return row.itemType == cardType && row.itemId == skillId;
  });
  // Either time can hold a card back, so the later one decides: if the page opened yesterday and
  // the card's own setting opens tomorrow, the card is not released. At the opening time itself it
  // is, and without a page or setting nothing delays it.
  const bool comesLater = (page && now() < page->openTime) || (setting && now() < setting->openTime);
  return !comesLater;
}

// Whether an open page of the book shows both cards.
bool areInBook(const ITEM_SKILLCARD& source, const ITEM_SKILLCARD& result) {
  const auto isOn = [](const SkillCardBookInfo& page, const ITEM_SKILLCARD& card) {
    return card.equip_group == page.equip_group && std::ranges::count(page.lst_ban_id, card.id) == 0;
  };
  // One page has to satisfy all three conditions. Two open pages with one card each are not
  // enough.
  return std::ranges::any_of(tables()._skillCardBookInfoList, [&](const SkillCardBookInfo& page) {
    return util::isPageOut(page.openTime) && isOn(page, source) && isOn(page, result);
  });
}

// How many of a card the player can spare, at most as many as an edition has slots.
class Spares {
 public:
  // The first call groups the whole inventory by card id, and later calls reuse that. The map
  // holds plain pointers and does not notice changes, so a Spares must not outlive the update it
  // was made for.
  size_t of(int32_t skillId) {
    if (owned_.empty())
      for (const cards::Card& card : inventory()._skillCardList)
        owned_[card->iteminfo_skill_ID()].push_back(card.get());
    const auto count =
        std::ranges::count_if(owned_[skillId], [](const SkillCard* card) { return isSpare(*card); });
    // One edition can't use more copies than it has slots, so a higher number would make no
    // difference.
    return std::min<size_t>(count, SkillEdition::slotCount);
  }

 private:
  std::map<int32_t, std::vector<const SkillCard*>> owned_;
};

// Goes through the slots in order and gives each the first accepted card that still has a copy
// left. With one spare card 7 and one spare card 8, a slot for 7 takes the 7. For a next slot that
// accepts 7 or 8, one spare 7 is not more than one taken, so it gets the 8.
bool canBeMade(const SKILLCARD_EDITION_INFO& edition, const Offer& offer, Spares& spares) {
  std::multiset<int32_t> taken;
  for (size_t slot = 0; slot < SkillEdition::slotCount; ++slot) {
    // The edition does not use this slot, so it needs no card.
    if (edition.itemInfo[slot].equipFlag == -1) continue;
    const auto& accepted = offer._listPartSkillInfo[slot];
    const auto part =
        std::ranges::find_if(accepted, [&](int32_t id) { return spares.of(id) > taken.count(id); });
    if (part == accepted.end()) return false;
    taken.insert(*part);
  }
  return true;
}

bool IsNewSkillCardIcon() {
  // Must come first, because IsExistSkillEdition only reads the flags that this sets.
  skillEditions().UpdateEditionSkillCardItemData();
  return skillEditions().IsExistSkillEdition();
}
const MarkSource onTheBag{Mark::skillEdition, IsNewSkillCardIcon, true},
    onTheCards{Mark::skillCard, IsNewSkillCardIcon, true};

// The server sends the list in pages. Each page is stored before the next is requested, and the
// marks are renewed only after the last one, when the gauges are complete.
const net::OnMessage transformPage{[](const P_GC_TRANSFORM_SKILL_INFO_LIST& page) {
  skillTransforms().SetCompleteItemFromServer(page.itemList);
  if (net::turnPage(page)) {
    NetworkProcess::Send_CG_TRANSFORM_SKILL_INFO_LIST(page.reqPageNum + 1);
    return;
  }
  completeItems().Dirty();
  marksChanged()();
}};

// This reply and the next carry the full new state of one transformation, which replaces the
// stored one.
const net::OnMessage valued{[](const P_GC_VALUATION_TRANSFORM_SKILL& reply) {
  skillTransforms().UpdateSkillTransformUserInfo(reply.info);
}};
const net::OnMessage transformed{[](const P_GC_REWARD_TRANSFORM_SKILL& reply) {
  skillTransforms().UpdateSkillTransformUserInfo(reply.info);
}};

}  // namespace

// --- editions

void SkillEditions::LoadEditionSkillCardData() {
  // Cleared before the file is looked for, so that a missing file leaves no old editions behind.
  _editionSkillCardInfoList.clear();
  if (const auto file = ResourceManager::LoadByte("Data/EditionSkillInfo"))
    load(std::string(file->begin(), file->end()));
}

void SkillEditions::load(std::string_view file) {
  _editionSkillCardInfoList.clear();
  const std::vector<Offer> offers = offersOf(file);
  for (const SKILLCARD_EDITION_INFO& row : tables()._skillCardEdition) {
    // Editions that are over are left out, but those that have yet to begin are kept. isRunning()
    // holds them back until their start.
    if (row.startEnd <= now()) continue;
    SkillEdition edition{
        &row, data::knownIntegers(row.rewardSeason.view()), data::knownIntegers(row.season.view()), {}};
    // An edition gets the offers with its own index, and it stays in the list even if none remain.
    // Makability and release are judged only here, so a card released later appears after the next
    // load.
    for (const Offer& offer : offers)
      if (offer.index == row.index && offer._isMakable && isReleased(offer._editionSkillId))
        edition._listEditionSkillInfo.push_back(offer);
    _editionSkillCardInfoList.push_back(std::move(edition));
  }
}

void SkillEditions::RefreshSkilEditionCount() {
  engine::log("RefreshSkilEditionCount");
  UpdateEditionSkillCardItemData();
}

// One Spares serves all offers, so the inventory is grouped only once. Each offer is judged on its
// own: two offers that need the same single spare card are both marked complete. Outside an
// edition's time the flag becomes false without a look at the cards.
void SkillEditions::UpdateEditionSkillCardItemData() {
  Spares spares;
  for (SkillEdition& edition : _editionSkillCardInfoList)
    for (Offer& offer : edition._listEditionSkillInfo)
      offer._isComplete = edition.isRunning() && canBeMade(*edition._info, offer, spares);
}

// Erasing moves the elements behind, so pointers and references into the list must not be used
// afterwards.
void SkillEditions::RemoveEditionSkillCardItemData(std::string_view key) {
  std::erase_if(_editionSkillCardInfoList,
                [key](const SkillEdition& edition) { return edition._info->index == key; });
}

bool SkillEditions::IsExistSkillEdition() const {
  return std::ranges::any_of(_editionSkillCardInfoList, [](const SkillEdition& edition) {
    return std::ranges::any_of(edition._listEditionSkillInfo, &Offer::_isComplete);
  });
}

// --- transformations

void SkillTransforms::LoadTransformSkillData() {
  _listTransformSkill.clear();
  for (const TRANSFORM_SKILL_SCHEDULE_INFO* row : tables().GetCurrentTransformScheduleList())
    _listTransformSkill.push_back({row});
}

// Records with an id below 1 are passed over silently. An unknown id is logged, and no entry is
// created for it.
void SkillTransforms::SetCompleteItemFromServer(std::span<const USER_TRANSFORM_SKILL_INFO> page) {
  for (const USER_TRANSFORM_SKILL_INFO& record : page)
    if (record.id >= 1 && !UpdateSkillTransformUserInfo(record))
      engine::logWarning("[SetCompleteItemFromServer] data none " + std::to_string(record.id));
}

bool SkillTransforms::UpdateSkillTransformUserInfo(const USER_TRANSFORM_SKILL_INFO& userInfo) {
  for (SkillTransform& transform : _listTransformSkill)
    if (transform._info->_id == userInfo.id) {
      transform._userTransformInfo = userInfo;
      return true;
    }
  return false;
}

// Leaves out the cards in equippedSeqs as well as those that isSpare rejects. The result shares
// ownership, so its cards stay alive even if the inventory drops them.
std::vector<std::shared_ptr<SkillCard>> spareCopies(int32_t skillId) {
  const cards::DeckSeqs equipped = cards::equippedSeqs();
  std::vector<std::shared_ptr<SkillCard>> spare;
  for (const auto& card : inventory()._skillCardList)
    if (card->iteminfo_skill_ID() == skillId && isSpare(*card) &&
        std::ranges::count(equipped, card->seq()) == 0)
      spare.push_back(card);
  // Stable, so equally developed copies keep the order of the inventory: developments of 5, 0 and
  // 0 become 0, 0 and 5, with the two zeros in their old order.
  std::ranges::stable_sort(spare, {}, [](const auto& card) { return developmentOf(card->UserItemSkill()); });
  return spare;
}

void SkillTransforms::RefreshSkillTransformCount() {
  engine::log("RefreshSkillTransformCount");
  for (SkillTransform& transform : _listTransformSkill) {
    const ITEM_SKILLCARD* source = tables()._itemSkillCardMap.find(transform._info->_itemID);
    const ITEM_SKILLCARD* result = tables()._itemSkillCardMap.find(transform._info->_rewardItemID);
    // An entry whose cards are unknown or not on one open page is left as it was, which is
    // disabled if no refresh has enabled it.
    if (!source || !result || !areInBook(*source, *result)) continue;
    const auto& owned = inventory()._skillCardList;
    // Any copy counts here, even one that is locked or in a deck, whereas the next line takes only
    // those that can be given up.
    const auto any = std::ranges::find(owned, source->id, &SkillCard::iteminfo_skill_ID);
    const auto spare = spareCopies(source->id);
    transform._dummyTargetSeq = any == owned.end() ? -1 : (*any)->seq();
    transform._targetSeq = spare.empty() ? -1 : spare.front()->seq();
    // Depends on owning the card, not on having a spare one: if the only copy is in a deck, the
    // entry is enabled while _targetSeq is -1.
    transform._isEnable = transform._dummyTargetSeq != -1;
  }
}

// The pointers lead into _listTransformSkill, so they are valid only until it is loaded again. A
// transformation is left out from the very moment of its limit.
std::vector<const SkillTransform*> SkillTransforms::GetCurrentTransformScheduleList() {
  RefreshSkillTransformCount();
  std::vector<const SkillTransform*> current;
  for (const SkillTransform& transform : _listTransformSkill)
    if (now() < transform._info->_limitTime) current.push_back(&transform);
  return current;
}

// Asks the schedule table directly, so it needs no loaded list and says nothing about the player's
// cards.
bool SkillTransforms::IsExistSkillTransform() { return !tables().GetCurrentTransformScheduleList().empty(); }
