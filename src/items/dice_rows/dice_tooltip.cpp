/*
 * Shows what strengthens a dice as a strip of badges and, on a tap, as a tooltip with sections for
 * the event's boost, the sockets, the research notes and the mastery. Both work from the same
 * DiceFacts, which the strip keeps and hands to the popup. Each refresh first switches the parts
 * on or off and then looks at the table's children: with none, the strip hides and the tooltip
 * closes. While a boost runs, a coroutine waits for its end and then refreshes everything once
 * more.
 */
#include "items/dice_rows/dice_tooltip.h"

#include "core/time_manager.h"
#include "data/records/records.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/dice_settings.h"
#include "rules/mastery_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

using Tooltip = POPUP_dice_popup_desc_tooltip;
using Hologram = ITEM_POPUP_dice_popup_desc_tooltip_hologram;
using Holes = ITEM_POPUP_dice_popup_desc_tooltip_hole;
using Boost = EVENT_DICE_STAT_BUFF_INFO;
using widget::Label;

namespace {

const TemplateClass<ITEM_dice_icon> strip{"ITEM_dice_icon", "ITEM_DICE_ICON"};
const Popup<Tooltip> tooltip{"POPUP_dice_popup_desc_tooltip"};

constexpr float lookSeconds = 0.33f;  // between two looks at a boost's time

// An empty text means that there is no such line. The object goes with it and comes back when a
// later call brings text.
void showLine(Label& line, const std::string& text) {
  line.setText(text);
  line.object().setActive(!text.empty());
}

std::string abilityText(const Boost::DICE_ABILITY& ability) {
  return text::of("item_hologram_ability", strings().GetAbilityName(ability.abilityType),
                  ability.abilityStat);
}

// A bonus whose socket is not open yet is grey.
void showBonuses(const BoundList<Label>& lines, const Boost& boost, const USER_ITEM_DICE& dice,
                 int32_t count) {
  const GUIDiceSo& so = util::LoadSo<GUIDiceSo>();
  for (int32_t hole = 0; hole < DICE_HOLE::MAX_COUNT; ++hole) {
    const Boost::DICE_ABILITY& bonus = boost.bonusDiceAbilities[hole];
    // Two things hide a line: an ability type of -1, or a hole at or beyond the count. With a
    // count of 2, holes 0 and 1 can show and hole 2 can't, whatever the row says.
    showLine(*lines[hole], bonus.abilityType != -1 && hole < count ? abilityText(bonus) : "");
    lines[hole]->setColor(ExtensionDefine::IsWorkmanshipByDiceHole(dice, DICE_HOLE::Type(hole))
                              ? so._tooltipNormalColor
                              : so._tooltipGrayColor);
  }
}

// A dice without a row has 0 sockets, so the lines that are compared with this number are hidden.
int32_t socketsOf(const USER_ITEM_DICE& dice) {
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  return row ? row->holeCount : 0;
}

// Returns the dice in it.
const ITEM_DICE* showSocket(const USER_ITEM_DICE& host, int32_t hole, engine::Object& place, Label& name,
                            Label& value) {
  const DiceSocket socket = DiceSocket::of(host, hole);
  auto& slot = place.getOrAdd<ITEM_dice_hole_list>();
  slot.Initialize(hole, socket);
  slot.SetCollider(false);
  if (socket.dice) {
    dice::showCarving(name, value, *socket.dice);
  } else {
    name.setText(text::of(util::LoadSo<GUIDiceSo>()._noHoleName));
    value.setText(text::of("item_ability_rise", 0));
  }
  // The parent is switched, so the name and the value go along with the socket. With a holeCount
  // of 2, hole 2 gives 2 < 2 and its line is hidden.
  if (const auto line = place.parent()) line->setActive(hole < socketsOf(host));
  return socket.dice;
}

// Empty without an ability, none for a dice that the tables don't know.
std::optional<std::string> abilityLine(const USER_MASTERY_EQUIP_INFO& mastery,
                                       const std::optional<USER_ITEM_DICE>& dice) {
  // An id of 0 or less isn't looked up. An id without a row ends the same way, with an empty text.
  const auto* ability =
      mastery.masteryAbilityId > 0 ? tables().GetMasteryAbilityInfo(mastery.masteryAbilityId) : nullptr;
  if (!ability) return "";
  // An ability without a dice gives none as well, and showMastery() then leaves its whole section
  // hidden.
  return dice ? masteryAbilityText(*ability, dice->iteminfo_dice_ID) : std::nullopt;
}

}  // namespace

std::optional<std::string> masteryAbilityText(const MASTERY_ABILITY_INFO& ability, int32_t diceId) {
  const ITEM_DICE* dice = tables()._itemDiceMap.find(diceId);
  // A dice with a row still counts as unknown if its ability index leads to no entries.
  if (!dice || tables()._diceAbilityMap.find(dice->abilityIndex).empty()) return {};
  return textOf(ability, dice).description;
}

// The dice comes by value, so the coroutine has its own copy across the waits. It waits before the
// first look, so a refresh that starts it again can't spin without a pause.
engine::Routine untilBoostEnds(USER_ITEM_DICE dice) {
  do {
    co_await engine::seconds(lookSeconds);
  } while (dice.IsHologram());
}

std::string masteryRateText(const USER_MASTERY_INCREASE_INFO& increase) {
  const int32_t rate = increase.masteryActiveRate;
  // A rate of 250 goes into the text as 2.5. Dividing by 100.0 and not by 100 keeps the fraction.
  return rate > 0 ? text::of("mastery_dicebuff_tooltip", rate / 100.0) : "";
}

std::string masteryMissionText(const USER_MASTERY_INCREASE_INFO& increase) {
  const int32_t rate = increase.masteryBuffActiveRate;
  // This rate goes in undivided, unlike the one above.
  return rate > 0 ? text::of("mastery_period_dicebuff_tooltip", rate) : "";
}

// --- the strip

void ITEM_dice_icon::Initialize(DiceFacts facts, engine::Object& btnGo) {
  arg_ = std::move(facts);
  button_ = btnGo;
  items::onTap(btnGo, *this, [this] {
    PopupManager::ShowPopupEx({.popupType = PopupType::DICE_DESC_TOOLTIP, .arg = arg_, .isLock = false});
  });
  Refresh();
}

void ITEM_dice_icon::Refresh() {
  const auto& mastery = arg_.masteryEquipInfo;
  iconHologram_->setActive(arg_.isHologram());
  iconCarve_->setActive(arg_.userItemDice && ExtensionDefine::HaveWorkmanship(*arg_.userItemDice));
  iconResearch_->setActive(!arg_.listResearchNote.empty());
  iconMastery_->setActive(mastery && mastery->addsAnything());
  // This has to come after the four badges are switched, because it decides about the strip and
  // its button together.
  const bool any = !table_->children().empty();
  object().setActive(any);
  if (button_) button_->setActive(any);
  table_->reposition();
  // A shown hologram badge implies a dice, which Update_Hologram() dereferences without a check.
  // The name lets a later refresh replace the waiting routine instead of adding another.
  if (iconHologram_->activeInHierarchy()) restart(Update_Hologram(), "Update_Hologram");
}

engine::Routine ITEM_dice_icon::Update_Hologram() {
  co_await untilBoostEnds(*arg_.userItemDice);
  Refresh();
}

// --- the sections

const Boost* Hologram::begin(const std::optional<USER_ITEM_DICE>& dice, engine::Ref<Label> time) {
  // The section is switched before activeInHierarchy() is asked, as the countdown starts only
  // where it can be seen. The result is null without a dice or a running boost, and callers must
  // then leave the dice alone.
  const Boost* boost =
      dice ? tables().GetDiceEventStat(dice->iteminfo_dice_ID, dice->ShownGrade(), now()) : nullptr;
  object().setActive(boost != nullptr);
  // Stopped in every case: otherwise an old countdown would go on writing to the label beside the
  // new one.
  stop("time");
  if (boost && time && object().activeInHierarchy())
    start(Update_HologramTime(time, TimeManager::ToUTCTime(boost->end_time.view())), "time");
  return boost;
}

engine::Routine Hologram::Update_HologramTime(engine::Ref<Label> label, int64_t end) {
  while (label) {
    // Past the end the label stays at zero: an end of 1000 at the time 1005 gives max(-5, 0) = 0.
    const int64_t left = std::max<int64_t>(end - now(), 0);
    label->setText(strings().TimeToStr(left, true));
    co_await engine::seconds(lookSeconds);
  }
}

void Hologram::Initialize(const std::optional<USER_ITEM_DICE>& dice) {
  const Boost* boost = begin(dice, time_);
  if (!boost) return;
  for (size_t i = 0; i < boost->eventDiceAbilities.size(); ++i) {
    const Boost::DICE_ABILITY& ability = boost->eventDiceAbilities[i];
    showLine(*abilities_[i], ability.abilityStat > 0 ? abilityText(ability) : "");
  }
  // The third line takes a text key instead of an ability. It is written after the loop, so it
  // ends up with the key's text or hidden.
  showLine(*abilities_[2], boost->statStringKey3.empty() ? "" : text::of(boost->statStringKey3.view()));
  const Boost* highest = boost;  // tells what the dice can get; it gets what the row of its own grade says
  // Rows of one boost share the id and differ in grade. Starting from grade 3, rows of grades 2, 5
  // and 4 lead to 5; without a higher row the boost's own stays.
  for (const Boost& row : tables()._mapDiceStatBuffInfoMap)
    if (row.id == boost->id && row.grade > highest->grade) highest = &row;
  // MAX_COUNT and not socketsOf(): the tooltip also tells of bonuses for sockets that this dice
  // lacks.
  showBonuses(bonuses_, *highest, *dice, DICE_HOLE::MAX_COUNT);
  table_->reposition();
}

// Here the bonuses come from the row of the dice's own grade, and only for the sockets it has.
void Hologram::Initialize_DicePopupCarveInfo(const std::optional<USER_ITEM_DICE>& dice) {
  if (const Boost* boost = begin(dice, carveTime_))
    showBonuses(carveBonuses_, *boost, *dice, socketsOf(*dice));
}

void Holes::Initialize(const std::optional<USER_ITEM_DICE>& dice) {
  object().setActive(dice && !diceArePlain() && ExtensionDefine::HaveWorkmanship(*dice));
  // Reading the state back covers all three conditions at once, so below this line there is a
  // dice.
  if (!object().active()) return;
  for (int32_t hole = 0; hole < DICE_HOLE::MAX_COUNT; ++hole)
    showSocket(*dice, hole, *holes_[hole], *holeName_[hole], *holeValues_[hole]);
  table_->reposition();
}

void Holes::Initialize_DicePopupCarveInfo(const USER_ITEM_DICE& dice) {
  for (int32_t hole = 0; hole < DICE_HOLE::MAX_COUNT; ++hole) {
    const ITEM_DICE* held =
        showSocket(dice, hole, *carveHoles_[hole], *carveNames_[hole], *carveValues_[hole]);
    // The empty text matters for a socket without a dice, or the description of an earlier one
    // would stay.
    carveTexts_[hole]->setText(held ? strings().GetAbilityDesc(held->holeAbilityType, false) : "");
  }
}

// --- the tooltip

void Tooltip::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "lock");
  Refresh();
}

void Tooltip::Refresh() {
  goLock_->setActive(arg().isLock);
  hologram_->getOrAdd<Hologram>().Initialize(arg().userItemDice);
  hole_->getOrAdd<Holes>().Initialize(arg().userItemDice);
  research_->setActive(!arg().listResearchNote.empty());
  notes_->setText(items::noteLines(arg().listResearchNote));
  researchTable_->reposition();
  showMastery();
  // An unseen popup would take the next tap.
  if (table_->children().empty()) {
    // SetPosition(), which picks one of these two frames, isn't reached on this path.
    items::hide(goLeft_, goRight_);
    return Close();
  }
  // The table is laid out first because SetPosition() fits the frame to it.
  table_->reposition();
  SetPosition();
  // The section is active only if begin() found a boost, and that takes a dice, so the routine can
  // dereference it.
  if (hologram_->active()) start(Update_Hologram());
}

engine::Routine Tooltip::Update_Hologram() {
  co_await untilBoostEnds(*arg().userItemDice);
  Refresh();
}

void Tooltip::showMastery() {
  // Hidden first, so that each early return below leaves it hidden.
  mastery_->setActive(false);
  if (!arg().masteryEquipInfo || diceArePlain()) return;
  const USER_MASTERY_EQUIP_INFO& mastery = *arg().masteryEquipInfo;
  showLine(*mainAbility_, masteryRateText(mastery.increaseInfo));
  showLine(*missionBuff_, masteryMissionText(mastery.increaseInfo));
  const auto ability = abilityLine(mastery, arg().userItemDice);
  if (!ability) return;
  showLine(*abilityDesc_, *ability);
  abilityTitleObj_->setActive(!ability->empty());
  mastery_->setActive(!masteryTable_->children().empty());
  masteryTable_->reposition();
}

void Tooltip::SetPosition() {
  const GUIDiceSo& so = util::LoadSo<GUIDiceSo>();
  const engine::Ref<engine::Object> owner = arg().owner;
  // Without an owner this is false: the right frame is used and the popup isn't moved.
  const bool left = owner && items::hasMoreRoomOnTheLeft(*owner, so.ownerVieportPoint);
  goLeft_->setActive(left);
  goRight_->setActive(!left);
  items::fitTooltipFrame(*(left ? goLeft_ : goRight_), table_->object());
  if (owner) items::placeTooltip(object(), table_->object(), *owner, left, {so.tooltipPositionPadding, 30});
}
