// Editions: one of those that run is chosen at the left and its card at the right; then the card's parts are
// picked from the list.
#include "collection/cards/skill_editions.h"
#include "collection/cards/upgrade_parts.h"
#include "collection/cards/upgrade_requests.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/sound_manager.h"
#include "engine/log.h"
#include "items/cards/small_card.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "net/messages/errors.h"
#include "text/string_manager.h"
#include "tuning/craft/complete_items.h"
#include "tuning/craft/crafting_requests.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using cards::Card;
using Offer = SkillEdition::EditionSkillInfo;

constexpr size_t slotCount = SkillEdition::slotCount;
// In Unix seconds, midnight UTC at the start of 2030. An edition ending at this second or later
// shows no time left.
constexpr int64_t year2030 = 1'893'456'000;  // what ends later counts as lasting

// --- a card and its parts

class GUISkillEditionMix : public SkillPanel {
 public:
  // Set by GUISkillSelectEditionMix::Initialize to bring back the list of editions, which also
  // hides this panel. It must be set before a tap or the end of a making calls it, as calling an
  // empty std::function throws.
  std::function<void()> leave;

  void Initialize() override {
    items::onTap(*not_select_group_, *this, [this] { leave(); });
    items::onTap(*mixButton_, *this, [this] { start(OnButton_Use_Mix()); });
    // When the server refuses the item, the reward and its parts are forgotten, and the player has
    // to choose an edition again.
    on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
      if (error.errorCode == PACKET_ERROR_CODE::ERROR_USE_MISSION_COMPLETE_ITEM) SelectedRewardCard({});
    });
  }
  void Hide() override {
    // A making that still waits for its confirmation notices by this that its edition is gone.
    editionInfo_.reset();
    parts_ = {};
    SkillPanel::Hide();
  }

  // Starts anew with this reward, or with none. An offer whose card cannot be created is logged
  // and then treated like no offer, so editionInfo_ has a value only together with a card to show.
  void SelectedRewardCard(std::optional<Offer> offer) {
    const Card reward = offer ? SkillCard::Create(offer->_editionSkillId) : nullptr;
    if (offer && !reward) engine::logError("[GUISkillEditionMix::SelectedRewardCard] null");
    editionInfo_ = reward ? std::move(offer) : std::nullopt;
    parts_ = {};
    rewardPlace_->setActive(reward != nullptr);
    not_select_group_->setActive(!reward);
    if (reward) cards::showTarget(*rewardPlace_, reward);
    // Cuts off effects that an earlier making may have left active.
    for (const auto& effect : slotEffects_) effect->setActive(false);
    effect_main_->setActive(false);
    RefreshSkillCard();
  }

  // Filters the list while this panel is used: a card must fit a slot of the edition, be unlocked,
  // not be the reward itself and not lie in a slot already.
  bool lists(const SkillCard& card) const override {
    const int32_t id = card.iteminfo_skill_ID();
    if (!editionInfo_ || card.isLock() || id == editionInfo_->_editionSkillId) return false;
    bool isTaken = false;
    // Runs through all slots even after one takes the card, since the card itself may lie in a
    // later one. Stopping at slot 0 would list a card that is already in slot 2.
    for (size_t slot = 0; slot < slotCount; ++slot) {
      if (parts_[slot] && parts_[slot]->seq() == card.seq()) return false;
      isTaken = isTaken || editionInfo_->takes(slot, id);
    }
    return isTaken;
  }
  void OnListRefreshed() override { editionmix_empty_->setActive(screen().lacksCards()); }

  void ProcessItemClick(const Card& card, GUIRuvDragDropItem&) override {
    if (!editionInfo_) return PopupManager::ShowToastID("editionmix_no_selected");
    if (card->isLock()) return PopupManager::ShowToastID("s_skill_mix_lock");
    if (refused(cards::whyNotPick(*card, true)) || !lists(*card)) return;
    for (size_t slot = 0; slot < slotCount; ++slot) {
      // The first empty slot that takes the card gets it. If it fits slots 0 and 2 and slot 0 is
      // filled, it goes to 2.
      if (parts_[slot] || !editionInfo_->takes(slot, card->iteminfo_skill_ID())) continue;
      parts_[slot] = card;
      RefreshSkillCard();
      // Played after the refresh, which initializes the cells anew.
      return cell(slot).PlayEquipEffect();
    }
    // Since lists() has accepted the card, some slot takes it, but each of those is filled.
    PopupManager::ShowToastID("editionmix_select_full");
  }
  // Where the card is dropped does not matter: a drop counts as a tap on its row.
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem*) override {
    if (cards::isListRow(srcItem)) ProcessItemClick(cards::cardOf(srcItem), srcItem);
  }
  bool OnBack() override {
    if (!object().active()) return false;
    // While the effect plays, the key is taken but nothing is left, so the making can show its
    // end.
    if (!isPlaying_) leave();
    return true;
  }

 private:
  ITEM_skillcard_small_list& cell(size_t slot) const { return ITEM_skillcard_small_list::at(*places_[slot]); }
  // An edition may want fewer parts than there are slots. Unused slots are covered and never count
  // as empty.
  bool isUsed(size_t slot) const { return editionInfo_ && !editionInfo_->_listPartSkillInfo[slot].empty(); }
  bool hasEmptySlot() const {
    for (size_t slot = 0; slot < slotCount; ++slot)
      if (isUsed(slot) && !parts_[slot]) return true;
    return false;
  }

  void showSlot(size_t slot) {
    const Card sample =
        isUsed(slot)
            ? SkillCard::Create({.seq = -1, .iteminfo_skill_ID = editionInfo_->_arrRepresentSkillId[slot]})
            : nullptr;
    ITEM_skillcard_small_list& shown = cell(slot);
    shown.Initialize(GUIRuvDragDropItem::Type::SKILL_SMALL_MIX, parts_[slot] ? parts_[slot] : sample,
                     static_cast<int32_t>(slot));
    shown.SetBlind(!parts_[slot], true);
    shown.SetBlindEmptyLabel(false);
    shown.interactable = false;
    shown.SetClickCb([this, slot](auto&) {
      // Takes the part out again. On a slot that shows only the sample, the exchange yields null
      // and nothing is refreshed.
      if (std::exchange(parts_[slot], nullptr)) RefreshSkillCard();
    });
    covers_[slot]->setActive(!isUsed(slot));
    hints_[slot]->setText(hintOf(parts_[slot], sample));
  }

  // What stands below a slot: the name of its card, else which card it wants.
  std::string hintOf(const Card& part, const Card& sample) const {
    const auto nameOf = [](const Card& card) { return text::of(card->skillCardInfo()->nameStrID.view()); };
    if (part) return nameOf(part);
    // No hint during the effect, which empties the slots one by one; otherwise each would ask for
    // its card again.
    return sample && !isPlaying_ ? text::of("editionmix_slot_hint", nameOf(sample)) : "";
  }

  void RefreshSkillCard() {
    for (size_t slot = 0; slot < slotCount; ++slot) showSlot(slot);
    mixDimmed_->setActive(!editionInfo_ || hasEmptySlot());
    // The list depends on parts_ through lists(), so it must be renewed whenever a slot changes.
    screen().RefreshSkillCard(false);
  }

  engine::Routine OnButton_Use_Mix() {
    if (!editionInfo_) co_return PopupManager::ShowToastID("editionmix_no_selected");
    if (hasEmptySlot()) co_return PopupManager::ShowToastID("editionmix_slot_empty");
    // Parts that were improved bring a different warning, as that work is lost with them.
    const bool losesWork = anyImproved(parts_, &SkillCard::UserItemSkill);
    // The edition is tested again after the wait, because Hide or a refusal may have reset it
    // meanwhile.
    if (!co_await screen().confirm(text::of(losesWork ? "Craft_Go_Alert_enchant" : "Craft_Go_Alert")) ||
        !editionInfo_)
      co_return;
    std::array<int64_t, slotCount> seqs{};
    // Empty slots are sent as 0: parts 71 and 85 with an unused third slot give {71, 85, 0}.
    std::ranges::transform(parts_, seqs.begin(), [](const Card& part) { return part ? part->seq() : 0; });
    // Copied before the waits below, after which editionInfo_ may be empty.
    const int32_t rewardId = editionInfo_->_editionSkillId;
    const auto made = co_await reply<P_GC_USE_SKILLCARD_EDITION_ITEM>(
        NetworkProcess::Send_USE_SKILLCARD_EDITION_ITEM(editionInfo_->index, rewardId, seqs));
    // Without a reply no effect is shown and no card is announced.
    if (!made) co_return;
    co_await ShowEffect();
    completeItems().RefreshAll();
    NetworkProcess::Send_CG_USER_MISSION_COMPLETE_ITEM_LIST(completeItems().completeRecords.lastSeq);
    const auto result = cards::announceCard(screen(), rewardId);
    // Waits until the player has closed the announcement; the offer store and the way back to the
    // list come after it.
    co_await closed(result);
    smartPopupStore().OnMixSkillCard(made->userItemInfo);
    leave();
  }

  engine::Routine ShowEffect() {
    // Holds input as long as this routine's frame lives, however it ends.
    const InputHold hold;
    isPlaying_ = true;
    mixDimmed_->setActive(true);
    screen().RefreshSkillCard(false);
    for (size_t slot = 0; slot < slotCount; ++slot) {
      if (!isUsed(slot)) continue;
      co_await engine::seconds(0.5);
      SoundManager::PlayEffect("FX_SkillUpgrade_GemUse");
      // Not awaited, so the effects overlap: with three used slots they start after 0.5, 1 and 1.5
      // seconds. The wait after the loop lets the last of them finish.
      util::DelayDeactiveByEffectAlive(slotEffects_[slot].get());
      parts_[slot] = nullptr;
      showSlot(slot);
    }
    co_await engine::until([this] {
      return std::ranges::none_of(slotEffects_, [](const auto& effect) { return effect->active(); });
    });
    SoundManager::PlayEffect("FX_Upgrade_Great");
    co_await util::DelayDeactiveByEffectAlive(effect_main_);
    isPlaying_ = false;
  }

  // If the panel is switched off in the middle of the effect, ShowEffect may not reach its own
  // reset, and OnBack would then never leave.
  void disabled() override { isPlaying_ = false; }

  using Part = items::Part;
  Part rewardPlace_{this, "slot/PI_SKILL_PIVOT"}, not_select_group_{this, "slot/select_skillcard"},
      effect_main_{this, "slot/eff_edition_list_main"}, editionmix_empty_{this, "editionmix_empty"},
      mixButton_{this, "Btn_edition_mix"}, mixDimmed_{this, "Btn_edition_mix/disable"};
  // One entry per slot, in the order of parts_. The patterns name three objects, which slotCount
  // must not exceed.
  BoundList<engine::Object> places_{this, "slot/skillcard_small_slot/slot_{1..3}/PI_SKILL_SMALL_LIST_PIVOT"},
      covers_{this, "slot/skillcard_small_slot/slot_{1..3}/cover"},
      slotEffects_{this, "slot/skillcard_small_slot/slot_{1..3}/eff_edition_list_sub"};
  BoundList<widget::Label> hints_{this, "slot/skillcard_small_slot/slot_{1..3}/label"};

  // Empty while no reward is chosen; then no slot counts as used and the list takes no card.
  std::optional<Offer> editionInfo_;
  std::array<Card, slotCount> parts_;
  bool isPlaying_ = false;
};

// --- the cards of an edition

struct OfferedCard : ListRow<Offer> {
  void Show(const Offer& offer) override {
    const Card card = SkillCard::Create(offer._editionSkillId);
    place->setActive(card != nullptr);
    ready->setActive(offer._isComplete);
    // An offer whose card cannot be created leaves its row without a picture.
    if (!card) return;
    auto& view = cards::showTarget(*place, card);
    view.SetBlind(!offer._isComplete);
    // The card gives up its own taps, so that a tap on it counts for the row, which opens the
    // offer.
    view.SetColliderEnable(false);
    view._icon().IgnoreClick = true;
  }
  items::Part place{this, "card"}, ready{this, "ready"};
};

struct GUISkillSelectEditionMixInventory : SkillPanel {
  Rows<OfferedCard> offers{this, "ScrollView", "row", "editionmix_empty"};
};

// --- the editions. Those that end together share a row.

struct EditionCardInfo {
  int64_t key = 0;  // the time at which these offers end
  std::string title;
  std::vector<Offer> offers;
};

struct EditionRow : ListRow<EditionCardInfo> {
  void Show(const EditionCardInfo& edition) override {
    _name->setText(edition.title);
    // One offer with all its parts at hand is enough to mark the row.
    _goNew->setActive(std::ranges::any_of(edition.offers, &Offer::_isComplete));
    time_->setActive(edition.key < year2030);
    _remainTime.until(edition.key, [](int64_t left) { return strings().TimeToStrDayOrHourMin(left); });
  }
  Bound<widget::Label> _name{this, "text_complete_name"};
  items::Part _goNew{this, "new"}, time_{this, "session_back"}, select{this, "select"};
  Countdown _remainTime{this, "session_back/text_session"};
};

class GUISkillSelectEditionMix : public SkillPanel {
 public:
  void Initialize() override {
    rows_.tapped = [this](const EditionCardInfo& edition) { OnSelectItem(edition); };
    // Despite its name, select_list_index_ holds the end time of the chosen row, which stays valid
    // when rows are added or removed.
    rows_.decorate = [this](EditionRow& row) { row.select->setActive(row.item().key == select_list_index_); };
    cardsPanel().offers.tapped = [this](const Offer& offer) { MoveMix(offer); };
    mix().leave = [this] { Show(); };
  }

  void Show() override {
    SkillPanel::Show();
    cardsPanel().Show();
    mix().Hide();
    screen()._guiSkillRight().Hide();
    // Comes last, when the panel for the cards is shown and can be filled.
    PackEditionCardInfo();
  }
  void Hide() override {
    // Forgets the choice, so the next visit starts with the edition that ends first.
    select_list_index_ = 0;
    SkillPanel::Hide();
  }
  void OnTabAgain() override {
    // While the parts are shown this panel is hidden, and tapping the tab again leads back to the
    // list.
    if (!object().active()) Show();
  }

  void lateUpdate() override {
    // The rows are sorted by end, so the first one tells whether any has ended.
    const bool hasEnded = !rows_.empty() && now() > rows_[0].key;
    // The exchange stands first so that the flag is cleared on each pass, even if an ended row
    // would be reason enough.
    if (!std::exchange(completeItems()._is_dirty, false) && !hasEnded) return;
    // A copy, because removing an edition changes the list that would be iterated.
    const std::vector<SkillEdition> listed = skillEditions()._editionSkillCardInfoList;
    for (const SkillEdition& edition : listed)
      if (edition.window().isOver(TimeWindow::withEnd))
        skillEditions().RemoveEditionSkillCardItemData(edition._info->index);
    PackEditionCardInfo();
  }

 private:
  GUISkillSelectEditionMixInventory& cardsPanel() {
    return screen().panel<GUISkillSelectEditionMixInventory>();
  }
  GUISkillEditionMix& mix() { return screen().panel<GUISkillEditionMix>(); }

  // Groups the running editions by their end. Ends of 100, 200 and 100 give two rows, the first
  // with the offers of both editions that end at 100 and the title of the one met first.
  void PackEditionCardInfo() {
    skillEditions().UpdateEditionSkillCardItemData();
    screen().RefreshSkillCard(false);  // also renews the mark on the tab
    std::vector<EditionCardInfo> packed;
    for (const SkillEdition& edition : skillEditions()._editionSkillCardInfoList) {
      if (edition._listEditionSkillInfo.empty() || !edition.isRunning()) continue;
      auto row = std::ranges::find(packed, edition.window().end, &EditionCardInfo::key);
      if (row == packed.end())
        row = packed.insert(row, {edition.window().end, text::of(edition._info->titleStringKey.view()), {}});
      std::ranges::copy(edition._listEditionSkillInfo, std::back_inserter(row->offers));
    }
    std::ranges::sort(packed, {}, &EditionCardInfo::key);
    rows_.set(packed);
    // An empty edition has key 0 and no offers, which clears the cards as well.
    if (packed.empty()) return OnSelectItem({});
    // Keeps the chosen row across a renewal; if it is gone, the one that ends first takes its
    // place.
    const auto kept = std::ranges::find(packed, select_list_index_, &EditionCardInfo::key);
    OnSelectItem(kept != packed.end() ? *kept : packed[0]);
  }

  // Takes its own copy, as the offers are reordered below.
  void OnSelectItem(EditionCardInfo edition) {
    select_list_index_ = edition.key;
    // Must follow the assignment, since decorating a row reads select_list_index_.
    rows_.refresh();
    // Complete offers come first, and the order within both groups is kept.
    std::ranges::stable_partition(edition.offers, &Offer::_isComplete);
    cardsPanel().offers.set(std::move(edition.offers));
  }

  void MoveMix(const Offer& offer) {
    // Calls the base on purpose: this class's Hide would forget the chosen row, which should still
    // be chosen when the player comes back.
    SkillPanel::Hide();
    cardsPanel().Hide();
    mix().Show();
    screen()._guiSkillRight().Show();
    // Comes after Show, so that the slots and the list are filled on a visible panel.
    mix().SelectedRewardCard(offer);
    screen().UpdateScrollBar();
  }

  Rows<EditionRow> rows_{this, "ScrollView", "Prefab/GUI/Skill/SKILL_UI_EDITION_MIX_REWARD_LIST_ITEM",
                         "Label_Empty"};
  int64_t select_list_index_ = 0;
};

// Both left panels hang here, so Show and MoveMix each hide one when they show the other.
constexpr const char* leftPivot = "Anchor/Left/pivot_skill_edition_mix";
const SkillPanelAt<GUISkillSelectEditionMix> editions{
    "GUISkillSelectEditionMix",
    {"Prefab/GUI/Skill/SKILL_UI_EDITION_MIX_REWARD_LIST", leftPivot, {SKILL_STATE::EDITION_MIX}}};
const SkillPanelAt<GUISkillSelectEditionMixInventory> offered{
    "GUISkillSelectEditionMixInventory",
    {"Prefab/GUI/Skill/SKILL_UI_RIGHT_EDITON", "Anchor/pivot_right", {}, {SKILL_STATE::EDITION_MIX}}};
const SkillPanelAt<GUISkillEditionMix> parts{
    "GUISkillEditionMix",
    {"Prefab/GUI/Skill/SKILL_UI_EDITION_MIX", leftPivot, {}, {SKILL_STATE::EDITION_MIX}}};

}  // namespace
