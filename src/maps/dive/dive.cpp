// The lagoon: cities go under water and come up again, and a player may send a wave across the board.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "maps/dive/dive_model.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/trails.h"
#include "match/core/effect_script.h"
#include "match/core/match_holds.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/effects/board_moments.h"
#include "match/hud/hud_look.h"
#include "match/popups/match_toasts.h"
#include "net/messages/map_dive.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Routine;
using Place = MatchStage::Place;

namespace {

const std::string templates = "Map_Block/map_instance/dive/", effects = "Effect/Prefab/ingame/";

// Shows what DiveModel holds and sends the viewer's wave. It keeps its own record of the zones
// already shown, because the model is updated by its own handlers and can't tell what has been
// animated.
class DivePresenter : public MatchTheme {
 public:
  void created() override;

 private:
  const DiveModel& model() const { return main().state<DiveModel>(); }
  void showState();

  Place zoneOn(int32_t blockId) const;
  Pending UpdateDivingZoneInfoAsync(const P_GC_DIVING_ZONE_INFO& p);
  Routine PlayDivingZoneAnimation(Place zone, bool isEnable) const;
  void CoPlayDivingSplashEffect(const PieceStops& stop);
  Pending CoPlayDivingRemoveBuffEffect(int64_t playerId, int32_t blockId) const;
  Pending playOnce(const std::string& effect, int32_t blockId, float z) const;
  Routine playCommand(P_GC_EFFECT_SCRIPT p) const;

  void addButton();
  ThemeOption waveCard() const;
  void OnClick();
  void SetSkillCount() const;
  Routine CoUseSkillWave(int32_t fromBlockId) const;

  void ShowToast(const std::string& messageKey, bool isForce);
  Routine CoShowToast(std::string messageKey);
  void CloseToast();

  // Compared with each incoming zone to find the real changes. The model can't serve for this: it
  // takes over the new values whether or not they differ from the old.
  std::set<int32_t> flooded_;  // as far as it has been shown
  engine::Ref<ThemeButton> button_;
  engine::Ref<ThemePanel> panel_;
  Place toast_;
  bool isToastShown_ = false;
};
const Theme<DivePresenter> registered{MAP_ABILITY_TYPE::MAT_DIVE, MAP_ABILITY_TYPE::MAT_DIVE_EX};

void DivePresenter::created() {
  // Made before the listeners are registered, since two of them lead to the toast.
  toast_ = childFrom(*stage()._uiRoot->find("AlwaysOnTop/Panel"), "INGAME_POPUP_TOAST_ITEM_DIVE",
                     "Prefab/" + templates + "INGAME_POPUP_TOAST_ITEM_DIVE");
  main().showState.listen(*this, &DivePresenter::showState);
  main().after<P_GC_DIVING_ZONE_INFO>(*this, &DivePresenter::UpdateDivingZoneInfoAsync);
  // The new count is read from the model, so the model's handler for this message has to come
  // first. The count changes at once, while the returned Pending lasts until the wave is over.
  main().after<P_GC_DIVE_SKILL_WAVE_INFO>(*this, [this](const P_GC_DIVE_SKILL_WAVE_INFO& p) -> Pending {
    SetSkillCount();
    return start(CoUseSkillWave(p.currentBlockID));
  });
  main().after<P_GC_EFFECT_SCRIPT>(
      *this, [this](const P_GC_EFFECT_SCRIPT& p) -> Pending { return start(playCommand(p)); });
  // Shows the text only for popup types whose HudLook has a toast, and not during automatic play.
  // With true it replaces a toast that is still up.
  main().after<P_GC_SHOW_STRINGKEY_POPUP>(*this, [this](const P_GC_SHOW_STRINGKEY_POPUP& p) {
    if (themeTrait<HudLook>(p._popupType).hasToast && !main().IsAutoPlay) ShowToast(p._descIndex.str(), true);
  });
  main().at<MapAbilityFires>(*this, [this](const MapAbilityFires&) { CloseToast(); });
  main().at<PieceStops>(*this, &DivePresenter::CoPlayDivingSplashEffect);
  // isShown can be written through the const reference, so the listener can report back that it
  // takes care of showing the moment.
  main().at<DoublesOverdone>(*this, [this](const DoublesOverdone& doubles) {
    doubles.isShown = true;
    return CoPlayDivingRemoveBuffEffect(doubles.playerID,
                                        main().ExpectPlayer(doubles.playerID).CurrentBlockId());
  });
}

// Brings the board straight to the model's state: flooded zones start in their idle clip, without
// the rising animation or the splash sound.
void DivePresenter::showState() {
  for (const auto& [blockId, isOn] : model().zones)
    if (const Place zone = isOn ? zoneOn(blockId) : nullptr) {
      // Recorded here so that a later message repeating this zone counts as no change.
      flooded_.insert(blockId);
      zone->setActive(true);
      playClips(zone, "ingame_dive_idle");
    }
  // The button has to exist before SetSkillCount, which does nothing without one.
  addButton();
  SetSkillCount();
}

// --- the zones

Place DivePresenter::zoneOn(int32_t blockId) const {
  // The zone hangs under the block's own animated part. A block without that part yields null, and
  // the callers then skip it.
  const Place holder = partOfBlock(stage(), blockId, "block_ani");
  return holder ? childFrom(*holder, "eff_dive_zone", effects + "eff_dive_zone") : nullptr;
}

// Unpacks each entry, keeps those that differ from flooded_ and animates them side by side. The
// word 0x01000005, for example, means that block 5 goes under; plain 5 means that it comes up.
Pending DivePresenter::UpdateDivingZoneInfoAsync(const P_GC_DIVING_ZONE_INFO& p) {
  std::vector<Pending> changes;
  for (const int32_t entry : p.divingZone) {
    const PackedSwitch told(entry);
    if (!main().GetBlock(told.number)) continue;
    // insert reports true only for a new element, and erase returns 0 for a missing one. A zone
    // that is already as told thus starts no animation.
    const bool hasChanged = told.isOn ? flooded_.insert(told.number).second : flooded_.erase(told.number) > 0;
    if (const Place zone = hasChanged ? zoneOn(told.number) : nullptr)
      changes.push_back(start(PlayDivingZoneAnimation(zone, told.isOn)));
  }
  // Played once for the message, however many zones change, and not at all when none does.
  if (!changes.empty()) SoundManager::PlayEffect("FX_Dive_Splash");
  return engine::whenAll(std::move(changes));
}

Routine DivePresenter::PlayDivingZoneAnimation(Place zone, bool isEnable) const {
  zone->setActive(true);
  // The object may be gone when the wait ends, hence the test of zone before its clip player is
  // asked.
  co_await util::WaitAnimation(zone, isEnable ? "ingame_dive_in" : "ingame_dive_out");
  // One message may change a zone twice; the later change has taken over then.
  if (isEnable && zone && !zone->get<engine::ClipPlayer>()->playing()) playClips(zone, "ingame_dive_idle");
}

// Puts a one-time effect on a region, with its sound, and removes it once it has played out.
// Without a region or a prefab the result is an empty Pending and no sound is heard.
Pending DivePresenter::playOnce(const std::string& effect, int32_t blockId, float z) const {
  const Place region = stage().GetRegion(blockId);
  const Place made = region ? engine::assets::instantiate(effects + effect, region.get()) : nullptr;
  if (!made) return {};
  made->setPosition({0, 0, z});
  SoundManager::PlayEffect("FX_Dive_Splash");
  return util::DelayDestroyByEffectAlive(made);
}

// Used for the splash and the debuff. The wave uses -20 instead, so the two depths have to keep
// their order if either is changed.
constexpr float beforePieces = -35;

void DivePresenter::CoPlayDivingSplashEffect(const PieceStops& stop) {
  // Asks flooded_ and not the model, so the splash fits the water that the players see. The
  // Pending is dropped: nothing here waits for the splash.
  if (flooded_.contains(stop.blockId)) playOnce("eff_dive_splash", stop.blockId, beforePieces);
}

Pending DivePresenter::CoPlayDivingRemoveBuffEffect(int64_t playerId, int32_t blockId) const {
  // The player only decides whether anything is shown; the place comes from blockId alone.
  return main().GetPlayer(playerId) ? playOnce("eff_dive_debuff", blockId, beforePieces) : Pending();
}

// The message is taken by value because the routine goes on using it after it has been suspended.
// Commands other than these two end at once.
Routine DivePresenter::playCommand(P_GC_EFFECT_SCRIPT p) const {
  using Command = Define::EFFECT_SCRIPT_TYPE;
  if (p._effectType == Command::EFFECT_DIVE_REMOVE_BUFF) {
    co_await CoPlayDivingRemoveBuffEffect(p.playerID, numberOf(p, 0));
  } else if (p._effectType == Command::EFFECT_DIVE_TRAIL && main().GetPlayer(p.playerID)) {
    // Value 0 is the block where the trail starts and value 1 the one where it ends. If either has
    // no region, no trail is drawn.
    const Place from = stage().GetRegion(numberOf(p, 0)), to = stage().GetRegion(numberOf(p, 1));
    if (from && to)
      co_await Trails::of(stage()).StartTrailEffect(from->worldPosition(), to->worldPosition(),
                                                    effects + "eff_dive_trajectory_trail");
  }
}

// --- the wave

void DivePresenter::addButton() {
  button_ = ThemeButton::addForViewer(stage(), "dive/wave");
  // Without a button panel_ stays empty too, which OnClick and SetSkillCount allow for.
  if (!button_) return;
  // The card is built from the model whenever the panel asks for its items. The message carries
  // neither a value nor an aim, so send ignores both.
  panel_ = ThemePanel::add(
      stage(), button_,
      {.look = templates + "INGAME_POPUP_DIVE_SKILL_SELECT",
       .title = text::of("dive_wave_title"),
       .items = [this] { return std::vector{waveCard()}; },
       .use = {.send = [](int32_t, Aim) { NetworkProcess::Send_CG_DIVE_SKILL_WAVE_INFO(); }}});
  // Follows the server's switch alone, not the count. With the switch on and 0 waves left the
  // button looks usable, and OnClick answers with a toast.
  button_->isOn = [this] { return model()._isSkillEnable; };
  button_->tapped = [this] { OnClick(); };
}

// The row supplies a text with a gap for the percentage: a conditionValue1 of 50 fills in "50%".
// Without a row the text stays empty. An empty refusal means that the card can be used.
ThemeOption DivePresenter::waveCard() const {
  constexpr int32_t MACT_DIVE_CHANGE_TOLL_BY_MAP_SKILL = 177;
  const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main()), MACT_DIVE_CHANGE_TOLL_BY_MAP_SKILL);
  return {
      .title = text::of("dive_wave"),
      .text =
          row ? text::format(text::of(row->descIndex.str()), text::format("{0}%", row->conditionValue1)) : "",
      .icon = "dive/wave",
      .note = text::format("x{0}", model()._skillCount),
      .refusal = model().IsEnableSkill() ? "" : text::of("toast_diveskill_dont")};
}

void DivePresenter::OnClick() {
  if (!panel_) return;
  // Closing comes before the other tests, so an open panel can be closed even while a card or a
  // roll is under way.
  if (panel_->isOpen()) return panel_->close();
  if (isCardOrRollUnderWay(main())) return;
  if (model().IsEnableSkill()) return panel_->open();
  // Finds out which refusal fits. From block 4 the wave would hit block 20; if that one is empty,
  // the toast ending in _1 is chosen. If no block is found across, the general one is shown.
  const BoardBlock* across = main().GetBlock(waveFrom(main().Viewer()->CurrentBlockId()).crossBlockId);
  ShowToast(across && across->IsEmpty() ? "toast_diveskill_dont_1" : "toast_diveskill_dont", false);
}

void DivePresenter::SetSkillCount() const {
  if (button_) button_->setCount(model()._skillCount);
}

Routine DivePresenter::CoUseSkillWave(int32_t fromBlockId) const {
  constexpr float overBuildings = -20;
  const Wave wave = waveFrom(fromBlockId);
  // A block that is not in the table of waveFrom starts no wave, and the hand is left as it is.
  if (wave.direction == WaveDirection::None) co_return;
  SoundManager::PlayEffect("FX_Dive_Wave");
  // The enumerator's value picks the prefab, so the order of WaveDirection matters. From block 1
  // the direction is RightToLeft, value 2: eff_dive_waterwave_02 plays on block 11. playOnce adds
  // the splash to the sound of the wave.
  co_await playOnce(text::format("eff_dive_waterwave_0{0}", static_cast<int32_t>(wave.direction)),
                    wave.crossBlockId, overBuildings);
  const auto hand = SkillCardHud::of(main());
  // Tested after the wait, because a card or a panel may have opened while the wave ran; the hand
  // must not come up over it.
  if (!main().IsWatcher() && areHandsFree(main()) && !hand->VisibleSkillCard() &&
      !main().notes<MatchHolds>().isMapPanelOpen)
    hand->HudVisible(true);
}

// --- the toast

void DivePresenter::ShowToast(const std::string& messageKey, bool isForce) {
  // An unforced toast gives way to one that is already up, so repeated taps don't start it again.
  // Even a forced one yields to an active toast of the map ability.
  if (!toast_ || MatchToasts::of(main()).IsActiveMapAbilityToastPopup() || (isToastShown_ && !isForce))
    return;
  restart(CoShowToast(messageKey), "toast");
}

// The key is copied because the caller's string may be gone before the routine ends. The flag
// stays set through the closing animation as well.
Routine DivePresenter::CoShowToast(std::string messageKey) {
  constexpr float ToastTime = 1.5f;
  isToastShown_ = true;
  toast_->setActive(true);
  writePart(toast_, "text_message", text::of(messageKey));
  co_await util::WaitAnimation(toast_, "common_popup_in");
  co_await engine::seconds(ToastTime);
  co_await util::DelayDeactiveByAnimation(toast_, "common_popup_out");
  isToastShown_ = false;
}

void DivePresenter::CloseToast() {
  // Clears the flag and learns in one step whether a toast was up, so a second call does nothing.
  // It also guards toast_, since the flag is set only after ShowToast has found one. The key
  // "toast" is shared with ShowToast, so either can take over from the other.
  if (!std::exchange(isToastShown_, false)) return;
  restart(util::DelayDeactiveByAnimation(toast_, "common_popup_out"), "toast");
}

}  // namespace
