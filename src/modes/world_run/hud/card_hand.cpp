/*
 * Shows the player's cards as a fan, lifts one on a click and plays it through the server. A
 * resting card is either in runCards_ or in selectedRunCard_, and putBack and ProcessEvent move it
 * between the two. Clicks and board touches count only while the run's eState is Idle. Playing
 * goes from Idle through UseCard, and BlockPicking for cards that ask for a block, to
 * ExecutingPacket; a cancelled or refused play returns to Idle here. Cards come and go for good
 * through the run's events, which Initialize connects.
 */
#include "modes/world_run/hud/card_hand.h"

#include <numbers>

#include "modes/world_run/board/block_run.h"
#include "modes/world_run/hud/block_lines.h"
#include "modes/world_run/hud/run_card.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "ui/awaited_motions.h"
#include "ui/replies.h"
#include "widgets/event_camera.h"
#include "widgets/events.h"
#include "widgets/last_click.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Cancellation;
using engine::Object;
using engine::Pending;
using engine::Ref;
using engine::Routine;
using engine::Tween;
using CARD = CARD_RUN_INFO::CARD;
using Kind = BLOCK_RUN_INFO::Kind;

namespace {

const engine::ComponentClass<UIRunCardController> hand{"UIRunCardController"};
const engine::ComponentClass<UIRunCardCancel> cancel{"UIRunCardCancel"};
const engine::ComponentClass<UIRunCardNum> steps{"UIRunCardNum"};

constexpr int32_t nearBlocks = 3;  // that CARD_TELEPORT_SIDE_3 offers in each direction

// These cards make UseCard wait for a block before it sends anything; other cards are sent at once
// with target -1.
bool leadsToAnyOfSeveral(int32_t card) {
  return card == CARD::CARD_TELEPORT_ALL || card == CARD::CARD_TELEPORT_SIDE_3;
}

}  // namespace

// --- how the fan lies

std::vector<RunCardEditor::Slot> RunCardEditor::GetTargetTransform(int cards) const {
  // The spread grows with the number of cards, so a small hand stays close together. With distance
  // 200 and room for five, three cards get half = 120 and lie at x = -120, 0 and 120. The radius
  // must not be smaller than the largest x, or the root below is taken of a negative number and
  // gives NaN.
  std::vector<Slot> slots;
  const float half = distance * static_cast<float>(cards) / static_cast<float>(maxRunCardCount);
  for (int i = 0; i < std::min(cards, maxRunCardCount); ++i) {
    // A single card lies in the middle, and testing for it first keeps cards - 1 from being a zero
    // divisor.
    const float x = cards < 2 ? 0 : std::lerp(-half, half, std::min(1.f, float(i) / float(cards - 1)));
    const float height = std::sqrt(radius * radius - x * x);
    constexpr float degrees = 180 / std::numbers::pi_v<float>;
    // The top of the circle is at offsetPosY and cards further out sink below it. The angle
    // follows the radius through the card: at x = 0 it is 0, at x = -120 about 3.44 degrees, and
    // on the right it is negative.
    slots.push_back({x, height - radius + offsetPosY, std::atan2(height - 1, x) * degrees - 90});
  }
  return slots;
}

// The strings are the keys by which a template sets these values, so renaming one here also means
// changing the templates.
void RunCardEditor::fields(engine::FieldVisitor& f) {
  f("distance", distance);
  f("radius", radius);
  f("offsetPosY", offsetPosY);
  f("maxRunCardCount", maxRunCardCount);
  f("bottomTargetScale", bottomTargetScale);
  f("bottomTweenDuration", bottomTweenDuration);
  f("centerTargetScale", centerTargetScale);
  f("centerTweenDuration", centerTweenDuration);
}

// Two layouts must not pull at the same card, so the running one is cancelled first. The token is
// then replaced, because the new motion would otherwise start under a cancelled one. The result
// lets arrive wait for the fan to settle.
Pending UIRunCardController::layOut() {
  layout_.cancel();
  layout_ = Cancellation();
  return start(Wait_Update(layout_), "Wait_Update");
}

Routine UIRunCardController::Wait_Update(Cancellation token) {
  const float time = runCardEditor.bottomTweenDuration, size = runCardEditor.bottomTargetScale;
  const auto slots = runCardEditor.GetTargetTransform(static_cast<int>(runCards_.size()));
  // Counts over the slots, which may be fewer than the cards; a card beyond maxRunCardCount has no
  // slot and stays where it is.
  for (size_t i = 0; i < slots.size(); ++i) {
    if (!runCards_[i]) continue;
    Object& card = runCards_[i]->object();
    Tween::move(card, {slots[i].posX, slots[i].posY, 0}, time).until(token).start();
    Tween::turn(card, {0, 0, slots[i].angleZ}, time).until(token).start();
    Tween::scale(card, {size, size, size}, time).until(token).start();
  }
  co_await token.cuts(engine::seconds(time));
}

// The index is what putBack later uses to find a card's old place, and the depth lets each card
// overlap its left neighbour. ProcessEvent does not call this after lifting a card, so the lifted
// card keeps the index it had in the fan.
void UIRunCardController::UpdateRunCardIndex() {
  const auto panel = object().inParents<widget::Panel>();
  for (size_t i = 0; i < runCards_.size(); ++i) {
    runCards_[i]->index = static_cast<int>(i);
    runCards_[i]->SetDepth(static_cast<int>(i) + (panel ? panel->depth() : 0));
  }
}

// The target is the origin of world space, so it does not depend on where the parent of the cards
// lies. These tweens do not carry the layout token, so a layOut started right afterwards leaves
// them running.
Routine UIRunCardController::MoveCenter(Card card) {
  Object& moved = card->object();
  const float time = runCardEditor.centerTweenDuration, size = runCardEditor.centerTargetScale;
  moved.setRotation({});
  Tween::move(moved, {}, time, engine::Space::world).start();
  Tween::scale(moved, {size, size, size}, time).start();
  co_await engine::seconds(time);
}

// --- the cards

void UIRunCardController::Initialize(RunController& run) {
  runCtrl_ = run;
  // The run's hud keeps this function, so it tests its reference to the controller before reading
  // from it.
  run.hud.hasLiftedCard = [self = Ref<UIRunCardController>(*this)] { return self && self->selectedRunCard_; };
  run.events.stageSetUp.listen(*this, &UIRunCardController::followHand);
  run.events.cardDrawn.listen(*this, &UIRunCardController::AddRunCard);
  run.events.luckyCardDrawn.listen(*this, &UIRunCardController::AddRunCardByBlockAngel);
  run.events.cardUsed.listen(*this, &UIRunCardController::RemoveSelectedCard);
  run.events.cardRemoved.listen(*this, &UIRunCardController::RemoveCard);
  run.events.handSwapped.listen(*this, &UIRunCardController::ClearCard);
  eff_start_turn_->setActive(false);
  // Comes after runCtrl_ is set, because create reads the draw button through it.
  InitializeRunCards();
}

// Rebuilds the hand from the player's data and puts the cards in place without motion. A lifted
// card is dropped too, as the data lists it along with the others.
void UIRunCardController::InitializeRunCards() {
  for (const Card& card : runCards_) destroy(card);
  runCards_.clear();
  destroy(std::exchange(selectedRunCard_, nullptr));
  // Data for which no card can be made is skipped, which keeps null out of runCards_.
  for (const CARD_RUN_DATA& data : ownRun().cardRunDatas)
    if (const Card card = create(data)) runCards_.push_back(card);
  UpdateRunCardIndex();
  const auto slots = runCardEditor.GetTargetTransform(static_cast<int>(runCards_.size()));
  const float size = runCardEditor.bottomTargetScale;
  for (size_t i = 0; i < slots.size(); ++i) {
    Object& card = runCards_[i]->object();
    card.setPosition({slots[i].posX, slots[i].posY, 0});
    card.setAngles({0, 0, slots[i].angleZ});
    card.setScale({size, size, size});
  }
}

// Compares the card ids regardless of order but with their number: held 3, 5, 5 matches a fan of
// 5, 3 with a lifted 5, while held 3, 5 against shown 5, 5 rebuilds the hand. A matching hand is
// left alone, lifted card included.
void UIRunCardController::followHand() {
  std::vector<int32_t> held, shown;
  for (const CARD_RUN_DATA& data : ownRun().cardRunDatas) held.push_back(data.cardRunInfoID);
  for (const Card& card : runCards_) shown.push_back(card->cardRunData.cardRunInfoID);
  if (selectedRunCard_) shown.push_back(selectedRunCard_->cardRunData.cardRunInfoID);
  if (!std::ranges::is_permutation(held, shown)) InitializeRunCards();
}

UIRunCardController::Card UIRunCardController::create(CARD_RUN_DATA data) {
  const auto made = widget::addTemplate(*cards_, "Prefab/Run/UI/RUN_CARD");
  if (!made) return nullptr;
  UIRunCard& card = made->getOrAdd<UIRunCard>();
  const auto& button = runCtrl_->hud.drawButton;
  const auto pivot = button ? button->find("CardTweenPivotStart") : nullptr;
  card.Initialize(data, pivot.get());
  // Once UseCard has left Idle, a second tap does nothing. A card that has gone back to the fan is
  // refused as well.
  card.whenUsed([this, used = Card(card)] {
    if (runCtrl_->eState == EState::Idle && used == selectedRunCard_) start(UseCard(used), "UseCard");
  });
  return card;
}

// Accepts null, which callers rely on: there may be no lifted card, or a card may be gone after a
// wait.
void UIRunCardController::destroy(const Card& card) {
  if (card) {
    card->object().setActive(false);
    card->object().destroy();
  }
}

// Cards may have left the fan meanwhile, so the remembered index is limited to its size: a card
// lifted from place 4 goes to the end, at 2, if two cards remain. The caller has to start layOut
// afterwards.
void UIRunCardController::putBack() {
  const Card card = std::exchange(selectedRunCard_, nullptr);
  if (!card) return;
  const auto place = std::min<size_t>(std::max(card->index, 0), runCards_.size());
  runCards_.insert(runCards_.begin() + static_cast<ptrdiff_t>(place), card);
  card->SetEnableUseBtn(false);
  UpdateRunCardIndex();
}

// --- choosing and playing

void UIRunCardController::enabled() {
  // The handler captures this, so disabled must remove it by the stored id.
  clicks_ = widget::Events::get().clicked.add([this](Object& clicked) { ProcessEvent(clicked); }, this);
}

void UIRunCardController::disabled() {
  widget::Events::get().clicked.remove(clicks_);
  layout_.cancel();
  CancelUseCard();
}

// A click on the lifted card, its use button included, changes nothing here. Any other click first
// puts the lifted card back, then lifts the clicked one if it is in the fan. That order matters
// because putBack inserts into runCards_ and would invalidate an iterator found earlier.
void UIRunCardController::ProcessEvent(Object& clicked) {
  if (!runCtrl_ || runCtrl_->eState != EState::Idle) return;
  const Card card = clicked.inParents<UIRunCard>();
  if (card && card == selectedRunCard_) return;
  putBack();
  // A card that is still arriving is not yet in runCards_ and so cannot be lifted.
  if (const auto found = std::ranges::find(runCards_, card); card && found != runCards_.end()) {
    runCards_.erase(found);
    selectedRunCard_ = card;
    start(Center_Update(card), "Center_Update");
  }
  layOut();
}

// A touch of the board is no click, but puts the lifted card back all the same. Late, so that the board has
// seen the card: the same touch must not also ask about a block.
void UIRunCardController::lateUpdate() {
  if (!selectedRunCard_ || !runCtrl_ || runCtrl_->eState != EState::Idle) return;
  const engine::Vec2 touch = RunController::GetPosition();
  // A zero position stands for no touch. A touch on a widget is left to ProcessEvent.
  if (touch == engine::Vec2() || widget::hitTest(touch).onWidget) return;
  putBack();
  layOut();
}

Routine UIRunCardController::Center_Update(Card card) {
  card->SetDepth(100);  // over the others
  co_await MoveCenter(card);
  // During the motion the card may have been put back or destroyed; its use button must then stay
  // as it is.
  if (!card || card != selectedRunCard_) co_return;
  card->DisableUseBtn(!CanUseRunCard(*card));
}

// The two searching cards need a block of their kind ahead or behind; other cards need only their
// info. The walk ends at a missing neighbour or on returning to the start, so it also ends on a
// closed ring. The start block itself does not count, even if it is of the wanted kind.
bool UIRunCardController::CanUseRunCard(const UIRunCard& card) const {
  const int32_t id = card.cardRunData.cardRunInfoID;
  const bool isForward = id == CARD::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK;
  if (!isForward && id != CARD::CARD_FIND_BACK_NEAREST_HELP_BOCK) return card.cardRunInfo != nullptr;
  const Kind wanted = isForward ? Kind::Item : Kind::Help;
  const Ref<BlockRun> start = runCtrl_->GetCurrentBlockRun();
  if (!start) return false;
  const auto beyond = [isForward](const Ref<BlockRun>& at) { return isForward ? at->Next() : at->Prev(); };
  for (Ref<BlockRun> at = beyond(start); at && at != start; at = beyond(at))
    if (at->_blockRunInfo && at->_blockRunInfo->kind == wanted) return true;
  return false;
}

// Keeps its own reference to the run and a copy of the data, since either the run or the card may
// be gone after a wait. The run is therefore tested after each one.
Routine UIRunCardController::UseCard(Card card) {
  const Ref<RunController> run = runCtrl_;
  const CARD_RUN_DATA data = card->cardRunData;
  run->eState = EState::UseCard;
  // Clears what an earlier cancel or disabled has left, which would otherwise end the new choice
  // at once.
  isCancelled_ = false;
  co_await card->start(card->Hide());
  if (!run) co_return;

  int32_t target = -1;
  if (leadsToAnyOfSeveral(data.cardRunInfoID)) {
    const Ref<BlockRun> block = co_await askWhere(data.cardRunInfoID);
    if (!run) co_return;
    if (!block) {
      giveBack(card);
      run->eState = EState::Idle;
      co_return;
    }
    target = block->_index;
  }

  run->eState = EState::ExecutingPacket;
  const auto used =
      co_await reply<P_GC_WORLD_RUN_USE_CARD>(NetworkProcess::Send_P_CG_WORLD_RUN_USE_CARD(data, target));
  // After a success the card is not touched here: RemoveSelectedCard destroys it on the cardUsed
  // event, and the state is not set back to Idle by this method.
  if (used || !run) co_return;
  giveBack(card);
  run->eState = EState::Idle;
}

// Undoes the Hide of UseCard. The card may no longer be the lifted one, in which case it is only
// shown.
void UIRunCardController::giveBack(const Card& card) {
  if (!card) return;
  card->Show();
  if (card == selectedRunCard_) putBack();
  layOut();
}

// Only raises the flag; PickBlock reads it once a frame and ends the choice.
void UIRunCardController::CancelUseCard() { isCancelled_ = true; }

// The marks go up before PickBlock, which accepts only blocks with CanSelect set. They come down
// after a choice and after a cancel alike. Both helper parts may be absent.
engine::Task<Ref<BlockRun>> UIRunCardController::askWhere(int32_t card) {
  const auto lines = run::partBeside<UIRunBlockLineController>(*this);
  const auto cancel = run::partBeside<UIRunCardCancel>(*this);
  const int32_t current = ownRun().currentcharacterBlockIndex;
  if (lines && card == CARD::CARD_TELEPORT_ALL) lines->ShowAllExceptionSelf(current);
  if (lines && card == CARD::CARD_TELEPORT_SIDE_3) lines->ShowSide(current, nearBlocks);
  runCtrl_->eState = EState::BlockPicking;
  if (cancel) cancel->Show();
  const Ref<BlockRun> block = co_await PickBlock();
  if (lines) lines->Close();
  if (cancel) cancel->Close();
  co_return block;
}

engine::Task<Ref<BlockRun>> UIRunCardController::PickBlock() {
  // The wait stands in the loop header, so each continue also passes a frame instead of spinning.
  for (;; co_await engine::nextFrame()) {
    if (isCancelled_ || !runCtrl_) co_return nullptr;
    const engine::Vec2 touch = RunController::GetPosition();
    if (touch == engine::Vec2() || widget::isUnread(touch)) continue;
    if (RunController::IsTouchCancel(touch, {"RUN_SKILL_CANCEL"})) {
      // Keeps the state at BlockPicking for one more frame, so that lateUpdate does not take this
      // frame's touch for one made in Idle.
      co_await engine::nextFrame();
      co_return nullptr;
    }
    // Through the cards a block can be touched, through a popup it can't.
    const widget::Hit hit = widget::hitTest(touch);
    // A widget under the hand's own UI root lets the touch through to the board; one under another
    // root blocks it.
    if (hit.onWidget && hit.object->inParents<UIRootEx>() != object().inParents<UIRootEx>()) continue;
    for (const Ref<BlockRun>& block : runCtrl_->BlocksAt(touch))
      if (block->CanSelect) co_return block;
  }
}

// --- what the server says

Routine UIRunCardController::AddRunCard(CARD_RUN_DATA data) { return arrive(data, false); }
Routine UIRunCardController::AddRunCardByBlockAngel(CARD_RUN_DATA data) { return arrive(data, true); }

// With a full fan no card is made, but the state still returns to Idle at the end. Until its
// motion is over the card stays out of runCards_, so a layout cannot pull it away.
Routine UIRunCardController::arrive(CARD_RUN_DATA data, bool isLucky) {
  const Card card = std::ssize(runCards_) < runCardEditor.maxRunCardCount ? create(data) : nullptr;
  if (card) {
    card->index = static_cast<int>(runCards_.size());
    card->SetDepth(100);
    co_await card->start(isLucky ? card->PlayLuckyCard() : card->Arrive());
  }
  if (card) {
    runCards_.push_back(card);
    UpdateRunCardIndex();
    co_await layOut();
    // Switching it off first makes the effect start anew if it is still on from the card before.
    eff_start_turn_->setActive(false);
    eff_start_turn_->setActive(true);
  }
  // Not awaited, so play can go on while this animation runs.
  if (card) card->start(card->PlayGetSkillCard());
  // A card that a block gives in the middle of a turn does not end the turn.
  if (runCtrl_ && runCtrl_->eState == EState::CreatingCard) runCtrl_->eState = EState::Idle;
}

// A lifted card needs no new layout, because the fan closed its gap when the card was lifted. A
// card found in the fan leaves a gap, so that branch calls layOut.
void UIRunCardController::RemoveSelectedCard(CARD_RUN_DATA data) {
  const auto isIt = [data](const Card& card) { return card && card->cardRunData == data; };
  if (isIt(selectedRunCard_)) {
    destroy(std::exchange(selectedRunCard_, nullptr));
  } else if (const auto putBack = std::ranges::find_if(runCards_, isIt); putBack != runCards_.end()) {
    // The refusal of another request had given it back.
    const Card card = *putBack;
    runCards_.erase(putBack);
    destroy(card);
    layOut();
  }
  UpdateRunCardIndex();
}

Routine UIRunCardController::RemoveCard(CARD_RUN_DATA data) {
  const auto found =
      std::ranges::find_if(runCards_, [&](const Card& card) { return card->cardRunData == data; });
  if (found == runCards_.end()) co_return;
  const Card card = *found;
  // Taken out before layOut, which would otherwise send the card back to a slot while MoveCenter
  // moves it.
  runCards_.erase(found);
  UpdateRunCardIndex();
  card->SetDepth(100);
  layOut();
  co_await MoveCenter(card);
  if (card) co_await card->start(card->RemoveDirection());
  destroy(card);
}

Routine UIRunCardController::ClearCard() {
  const auto& button = runCtrl_->hud.drawButton;
  const engine::Vec3 target = button ? button->worldPosition() : engine::Vec3();
  // Empties the fan at once, so cards that arrive during the animation are not destroyed with the
  // old ones.
  const std::vector<Card> gone = std::exchange(runCards_, {});
  std::vector<Pending> all;
  // Starts all animations before waiting, so the cards leave together.
  for (const Card& card : gone) all.push_back(card->start(card->DisappearByChangeCardBlock(target)));
  co_await engine::whenAll(std::move(all));
  for (const Card& card : gone) destroy(card);
}

// --- beside the hand

void UIRunCardCancel::Initialize(RunController&) {
  // Looks for the hand at the tap, so it does not matter which part is initialized first.
  items::onTap(object(), *this, [this] {
    if (const auto hand = run::partBeside<UIRunCardController>(*this)) hand->CancelUseCard();
  });
  Close();
}

void UIRunCardNum::Initialize(RunController& run) {
  object().setActive(false);
  run.events.stepsShown.listen(*this, &UIRunCardNum::Show);
}

// Returns the animation, so that the caller can wait until the number has come in.
Pending UIRunCardNum::Show(int32_t count) {
  object().setActive(true);
  text_numberLabel_->setText(std::to_string(count));
  return util::WaitAnimation(Ref<Object>(object()), "ingame_run_num_in");
}
