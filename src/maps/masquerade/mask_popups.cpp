/*
 * Draws the popup where masks are picked and the one where they are read again, both from the
 * MasqueradeModel in the match state. DoStart opens the picking with taps locked, showPick starts
 * the announcement of a pick, and the end of that announcement unlocks the taps if it is the
 * player's own turn. A tap sends the card and locks its kind again. The popups never change the
 * model, so it must be up to date before any of these methods is called.
 */
#include "maps/masquerade/mask_popups.h"

#include "core/sound_manager.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "match/character_pic.h"
#include "match/core/match_requests.h"
#include "match/team_colors.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/widget.h"

using engine::Object;
using engine::Ref;
using Model = MasqueradeModel;
using text::format;

namespace {

const MatchPopup<popup_masquerade> picking{"popup_masquerade", "INGAME_POPUP_MASQUERADE"};
const MatchPopup<popup_mask_masquerade> reading{"popup_mask_masquerade", "INGAME_POPUP_MASK_MASQUERADE"};

void showFace(Object& holder, std::string_view place, const ingame_main& main, int64_t playerId,
              bool isOutlined = true) {
  const auto picture = holder.findDeep(place);
  // An id without a player hides the picture. Callers use this to clear a place by passing -1.
  picture->setActive(main.GetPlayer(playerId));
  if (!picture->active()) return;
  if (const auto face = util::UpdateCharacterPic(*picture, main, playerId); face && !isOutlined)
    face->HideOutlineSprite();
}

}  // namespace

// --- the sides

const Model& MaskPopup::model() const { return main().state<Model>(); }

bool MaskPopup::isRed(Model::ETeam team) const {
  // Only the colour of the first team's first player is looked up, and the other team has the
  // opposite one. If the first team is blue, asking for the other compares false with false and
  // gives red.
  const bool isFirstRed = wearsRed(*main().object().get<MatchStage>(), model().firstTeam[0].playerId);
  return isFirstRed == (team == Model::ETeam::First);
}

void MaskPopup::showSides() const {
  showSide(*object().findDeep("right_team_group"), model().side(true));
  showSide(*object().findDeep("left_team_group"), model().side(false));
}

void MaskPopup::showSide(Object& group, Model::ETeam team) const {
  const Model::Team& slots = model().team(team);
  showPart(group, "red_team_frame", isRed(team));
  showPart(group, "blue_team_frame", !isRed(team));
  const bool isPair = IsTeamMatch();
  // The first team has its slot 1 on top, the other team its slot 0. Single and paired portraits
  // exclude each other, as the unused places get -1.
  const size_t top = team == Model::ETeam::First ? 1 : 0;
  showFace(group, "portrait_alone", main(), isPair ? -1 : slots[0].playerId);
  showFace(group, "portrait_pos_1", main(), isPair ? slots[top].playerId : -1);
  showFace(group, "portrait_pos_2", main(), isPair ? slots[1 - top].playerId : -1);

  for (int number = 1; const Model::Info& slot : slots) {
    const Ref<Object> mask = group.findDeep(format("mask_{0}", number++));
    // An id of 0 or less means not picked yet. The joining text is used only when both halves are
    // there.
    const bool hasCondition = slot.ids[Model::condition] > 0, hasAbility = slot.ids[Model::ability] > 0;
    showPart(mask, "icon_mask_yellow", hasCondition);
    showPart(mask, "icon_mask_perple", hasAbility);
    showPart(mask, "eff_mask_select", hasCondition && hasAbility);
    showPart(mask, "label_empty", !hasCondition && !hasAbility);
    writePart(
        mask, "label_info",
        Model::GetConditionAbilityStr(main(), slot, hasCondition && hasAbility ? "masq_format" : "{0}{1}"));
  }
}

// --- the picking

void popup_masquerade::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  takesBackKey_ = false;
  // Taps are bound once, for as many cards as the model offers now, so the offers must have their
  // full size before Init.
  for (const Kind kind : Model::kinds)
    for (size_t i = 0; i < model().offers[kind].cards.size(); ++i)
      items::onTap(*cell(kind, i), *this, [this, kind, i] { take(kind, i); });
}

Ref<Object> popup_masquerade::cell(Kind kind, size_t index) const {
  return object().find(format("Anchor_center/{0}_list_group/card_{1}",
                              kind == Model::condition ? "condition" : "effect", index + 1));
}

void popup_masquerade::DoStart() {
  if (model().isFinishTurn) return finish();
  // An announcement still running would unlock the taps later, so it is stopped before they are
  // locked.
  stop("announce");
  takesTaps_ = {};
  isTimerUpdate_ = true;
  toast_->setActive(false);
  if (!IsShow()) Show();
  if (const auto hand = SkillCardHud::of(main())) hand->start(hand->Show(false));
  showCards();
}

void popup_masquerade::finish() {
  // A second call does nothing, so the hand hidden by DoStart is brought back only when the popup
  // really closes.
  if (!IsShow()) return;
  SimpleCancel();
  if (const auto hand = SkillCardHud::of(main())) hand->MySkillCardVisible(true);
}

void popup_masquerade::update() {
  popup_base::update();
  if (!isTimerUpdate_) return;
  const float left = model().secondsLeft();
  writePart(*timer_, "label_time", std::to_string(std::lround(left)));
  // The label is written once more at zero and then left alone, until DoStart or announce sets the
  // flag again. Seconds are rounded: 2.6 shows as 3.
  isTimerUpdate_ = left > 0;
}

void popup_masquerade::showCards() {
  constexpr float SELECTED_ALPHA = 60.f / 255;
  showSides();
  timer_->setActive(model().isTimerGO);
  showPart(*timer_, "label_myturn", model().isMyTurn);
  for (const Kind kind : Model::kinds) {
    bool isOffered = false;
    for (size_t i = 0; const Model::Inventory& card : model().offers[kind].cards) {
      const Ref<Object> shown = cell(kind, i);
      writePart(shown, "label", Model::textOf(main(), kind, card.id));
      shown->findDeep("label")->get<widget::Widget>()->setAlpha(card.isSelected ? SELECTED_ALPHA : 1);
      showPart(shown, "icon_mask", !card.isSelected);
      showPart(shown, "icon_selected", card.isSelected);
      showPart(shown, "icon_redteam", isRed(card.takenBy));
      showPart(shown, "icon_blueteam", !isRed(card.takenBy));
      showPart(shown, "img_arrow", mayTake(kind, i));
      // One card that may be taken is enough to light the spotlight and sway the title. Both rest
      // while taps are locked.
      isOffered |= mayTake(kind, i);
      ++i;
    }
    showPart(object(), kind == Model::condition ? "spotlight_L" : "spotlight_R", isOffered);
    playClips(object().findDeep(kind == Model::condition ? "condition_title" : "effect_title"),
              isOffered ? "sway" : "rest");
  }
}

bool popup_masquerade::mayTake(Kind kind, size_t index) const {
  const Model::Offer& offer = model().offers[kind];
  // The index is not checked, so it must be one of the offered cards.
  return takesTaps_[kind] && model().isMyTurn && offer.canSelect && !offer.cards[index].isSelected;
}

void popup_masquerade::take(Kind kind, size_t index) {
  if (!mayTake(kind, index)) return;
  const int32_t id = model().offers[kind].cards[index].id;
  // Locked before the server answers, so a second tap sends nothing. The other kind stays open.
  takesTaps_[kind] = false;
  // The kind that was not tapped goes out as 0: condition card 7 is sent as 7 and 0.
  NetworkProcess::Send_CG_SELECT_MASQUERADE(model().currentPlayerId, kind == Model::condition ? id : 0,
                                            kind == Model::ability ? id : 0);
  playClips(cell(kind, index), "card_taken");
  showCards();
}

void popup_masquerade::showPick() {
  // Without an announcement the cards are only redrawn and the locks stay as they are.
  if (model().isAnnounced) {
    takesTaps_ = {};
    restart(announce(), "announce");
  }
  showCards();
}

void popup_masquerade::showResult() {
  // Turns count from 0, so with a maxTurn of 8 the last is 7. The player's own toast is taken away
  // by announce.
  if (!model().isMyTurn && model().currentTurn == model().maxTurn - 1) playClips(*toast_, "common_popup_out");
  SoundManager::PlayEffect("FX_Ingame_Card");
  showCards();
}

void popup_masquerade::playTimerAnimation() const {
  // The clip name joins both colours: from a red player to a blue one it ends in red_to_blue.
  const auto colorOf = [this](int64_t playerId) { return isRed(model().teamOf(playerId)) ? "red" : "blue"; };
  playClips(*timer_, format("ingame_masquerade_timer_{0}_to_{1}", colorOf(model().prevPlayerId),
                            colorOf(model().currentPlayerId)));
}

// While others pick, the toast stays until the next one, or until the last pick is made.
engine::Routine popup_masquerade::announce() {
  // Read once, because the model may have moved on by the time the waits below are over.
  const bool isMine = model().isMyTurn;
  playTimerAnimation();
  toast_->setActive(true);
  showPart(*toast_, "text_group", isMine);
  showPart(*toast_, "loading_group", !isMine);
  writePart(*toast_, isMine ? "toast_label_1" : "toast_label_2",
            text::of(model().toastKey.empty() ? "masq_select_one" : model().toastKey));
  if (!isMine) showFace(*toast_, "portrait_pos_1", main(), model().currentPlayerId, false);
  playClips(*toast_, "common_popup_in_notice");
  co_await engine::seconds(0.417);
  isTimerUpdate_ = true;
  if (!isMine) co_return;
  co_await engine::seconds(0.417);
  playClips(*toast_, "common_popup_out");
  co_await engine::seconds(0.166);
  // Taps open one second after the start, 0.417 + 0.417 + 0.166. The cards must be redrawn
  // afterwards, as arrows and spotlights depend on these locks.
  for (const Kind kind : Model::kinds) takesTaps_[kind] = model().offers[kind].canSelect;
  showCards();
}
