// The masked ball: the picking of the masks, the button that shows them again, and a mask at work.
#include <boost/algorithm/string.hpp>

#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "maps/masquerade/mask_popups.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_button.h"
#include "match/board/hud_places.h"
#include "match/board/map_music.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/talk/log_command.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

// The theme keeps no facts of its own about the picking: offers, turns and deadline are in
// MasqueradeModel, and the hooks here only open, refresh and close the two popups by asking it.
// That is why the popup can be opened in the middle of the picking as well as at its start.
class Masquerade : public MatchTheme {
 public:
  void created() override;
  void restore(ingame_main&, const MatchRestored&) override;

 private:
  const MasqueradeModel& model() const { return main().state<MasqueradeModel>(); }
  // The reference outlives the showing of the popup, so both halves are needed: one for a popup
  // never opened, one for a popup already closed.
  bool isPicking() const { return picking_ && picking_->IsShow(); }
  void openPicking();
  Routine StartMasquerade(P_GC_START_MASQUERADE);
  void UpdateMasquerade(const P_GC_UPDATE_MASQUERADE& p);
  Routine showResult(P_GC_STATE_MASQUERADE);
  void addButton();
  Routine showMaskAtWork(P_GC_SHOW_POPUP p);
  void rewriteMask(const LogCommand& command);

  // Empty until openPicking() first succeeds; every use checks it.
  engine::Ref<popup_masquerade> picking_;
  // Set by a tap on the button and kept, so that rewriteMask() can refresh the popup.
  engine::Ref<popup_mask_masquerade> masks_;
};
const Theme<Masquerade> registered{MAP_ABILITY_TYPE::MAT_MASQUERADE, MAP_ABILITY_TYPE::MAT_MASQUERADE_EX};

void Masquerade::created() {
  main().showState.listen(*this, &Masquerade::addButton);
  main().after<P_GC_START_MASQUERADE>(*this, &Masquerade::StartMasquerade);
  main().after<P_GC_UPDATE_MASQUERADE>(*this, &Masquerade::UpdateMasquerade);
  main().after<P_GC_SELECT_MASQUERADE>(*this, [this](const P_GC_SELECT_MASQUERADE&) {
    // A player who comes back before the first pick gets no other message that opens the popup.
    if (!isPicking() && model().isOffered()) openPicking();
    // Asked again rather than assumed, because openPicking() may have shown nothing.
    if (isPicking()) picking_->showPick();
  });
  main().after<P_GC_STATE_MASQUERADE>(*this, &Masquerade::showResult);
  // The popup must also close when the server never tells the last pick.
  main().at<TurnBegan>(*this, [this](const TurnBegan&) {
    // From the last pick but one on, a beginning turn means that the picking is done, even if some
    // cards were never reported as taken.
    if (picking_ && model().isAtLastPicks()) picking_->finish();
  });
  // Somebody may leave while the masks are picked.
  main().before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) {
    if (picking_) picking_->SimpleCancel();
  });
  main().at<LogCommand>(*this, [this](const LogCommand& command) { rewriteMask(command); });
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::Masquerade, *this, &Masquerade::showMaskAtWork);
}

// Late in the match it is night at the ball.
void Masquerade::restore(ingame_main&, const MatchRestored&) {
  if (!isPowerUnlimited(main())) return;
  // Only a match restored in its late phase comes through here, so the background and the track
  // are set at once.
  playClips(stage()._goMapBG, lateMasquerade);
  fadeToMapTrack(stage().MapSkin(), "_2");
}

// --- the picking

void Masquerade::openPicking() {
  // Once the picking is over no new popup is shown, but DoStart() still goes to one that is
  // already held.
  if (!model().isFinishTurn)
    picking_ = ingame_popup_manager::of(main()).Show<popup_masquerade>(INGAME_POPUP_TYPE::MASQUERADE);
  if (picking_) picking_->DoStart();
}

// Everybody reads the offer until the server's deadline.
Routine Masquerade::StartMasquerade(P_GC_START_MASQUERADE) {
  // The deadline is in the server's time and is compared with the local clock. With 75 seconds
  // left by that reckoning the wait is 60; with the deadline past it is 0.
  constexpr float longest = 60;  // the clocks may disagree
  openPicking();
  if (picking_) co_await engine::realSeconds(std::min(model().secondsLeft(), longest));
}

void Masquerade::UpdateMasquerade(const P_GC_UPDATE_MASQUERADE& p) {
  // The model ignores the same messages by the same test. Without it the popup would open on a
  // state that was not updated.
  if (!MasqueradeModel::isMeantFor(main(), p)) return;
  openPicking();
  if (isPicking()) picking_->showPick();
}

// With a maxTurn of 4 the pause comes from turn 3 on and leaves the result in view for a second.
// The popup is closed only when all eight cards are taken, and picking_ is looked at again after
// the pause.
Routine Masquerade::showResult(P_GC_STATE_MASQUERADE) {
  if (isPicking()) picking_->showResult();
  if (model().isAtLastPicks()) co_await engine::seconds(1);
  if (picking_ && model().isAllTaken()) picking_->finish();
}

// --- during the match

// The button stands on the first panel. Spectators may press it, too.
void Masquerade::addButton() {
  // Without a first panel, or if no button can be added to it, the match simply has no button.
  const Player* near = onFirstPanel(main());
  const auto button = near ? ThemeButton::add(stage(), near->PlayerID(), "theme/mask") : nullptr;
  if (!button) return;
  // A question, not a value: the button is made before the picking ends and must notice the end
  // later.
  button->isOn = [this] { return model().isFinishTurn; };
  items::onTap(*button->object().findDeep("btn_theme"), *this, [this] {
    // The tap checks the end of the picking for itself and also needs free hands, so the popup
    // does not come up over another action.
    if (!model().isFinishTurn || !areHandsFree(main())) return;
    masks_ = ingame_popup_manager::of(main()).Show<popup_mask_masquerade>(INGAME_POPUP_TYPE::MASK_MASQUERADE);
    if (masks_) masks_->Show();
  });
}

// The other side gets a plain toast from maps/shared/server_popups.cpp.
Routine Masquerade::showMaskAtWork(P_GC_SHOW_POPUP p) {
  // arg1 is the id of the mask's effect. An id without a row shows nothing.
  const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main()), p.arg1);
  if (!row || !main().IsOnMySide(p.playerID)) co_return;
  const auto alert = overBoard(stage(), "INGAME_POPUP_ALERT_MASQUERADE");
  // The text is written while the part is still hidden, so the last mask's text does not flash up.
  writePart(alert, "text_sub", text::of(row->descIndex.str()));
  alert->setActive(true);
  SoundManager::PlayEffect("FX_Skill_Character");
  co_await util::WaitAnimation(alert->find("main"), "ingame_masquerade_popup_in");
  co_await engine::seconds(1);
  co_await util::WaitAnimation(alert->find("main"), "ingame_masquerade_popup_out");
  // Hidden again only after the closing clip has run; the next mask at work uses the part anew.
  alert->setActive(false);
}

// "mqrs,<slot>,<condition>,<effect>"
void Masquerade::rewriteMask(const LogCommand& command) {
  std::vector<std::string> fields;
  boost::split(fields, command.line, boost::is_any_of(","));
  // "mqrs,1,3,120" gives 1, 3 and 120. "mqrs,1,3" has no fourth field, so the method returns at
  // the third number and nothing is changed. Fields after the fourth are ignored.
  std::array<int32_t, 3> numbers{};
  for (size_t i = 0; i < numbers.size(); ++i) {
    const auto number = i + 1 < fields.size() ? data::integer(fields[i + 1]) : std::nullopt;
    if (!number) return;
    numbers[i] = static_cast<int32_t>(*number);
  }
  // Set only after all three numbers were read, so a malformed line is not claimed.
  command.isTaken = true;
  // The model rewrites the slot and its cards on this moment. It has to come before the popups are
  // refreshed, since they show what the model holds.
  main().moment(MaskRewritten{numbers[0], numbers[1], numbers[2]});
  if (masks_) masks_->showSides();
  if (isPicking()) picking_->showResult();
  MatchToasts::of(main()).ShowCommonToastPopup("MQRS", command.line, 2);
}

}  // namespace
