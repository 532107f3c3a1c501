/*
 * Puts a choice on cards against a clock and passes on one answer. `offer` either asks here, shows
 * the cards to watch, or shows a sign that somebody is choosing. Taps that take a card, the
 * buttons, the back key and the end of the time all lead to `answerWith`, which acts only in
 * `State::asking`, so the first one wins. Afterwards the popup closes after its motion, or, with
 * `staysUntilAnnounced`, waits for `announce`, `askAgain`, a new turn or a deadline. The routines
 * that close it share the name "closing", by which a later step can stop them.
 */
#include "maps/shared/timed_choice.h"

#include "app/input_hold.h"
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "engine/random.h"
#include "items/icons/item_parts.h"
#include "maps/shared/over_board.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/leaving.h"
#include "match/core/match_rules.h"
#include "match/pieces/alert_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

const engine::ComponentClass<TimedChoice, popup_base> registered{"TimedChoice"};

struct Choices {
  std::map<std::string, engine::Ref<TimedChoice>> byLook;
};

}  // namespace

TimedChoice& TimedChoice::of(const ingame_main& main, const std::string& look) {
  // A reference into the map, so the assignment below fills the entry. If the popup has gone, its
  // entry is empty and a new one is made.
  engine::Ref<TimedChoice>& known = main.notes<Choices>().byLook[look];
  if (known) return *known;
  ingame_popup_manager& popups = ingame_popup_manager::of(main);
  const auto made = popups.AddToPanel("Prefab/" + look);
  if (!made) throw std::runtime_error("a choice cannot be shown without its template " + look);
  known = made->add<TimedChoice>();
  known->Init(popups);
  made->setActive(false);
  return *known;
}

void TimedChoice::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  // The back key is registered in `open` instead, and only for a choice that may be declined.
  takesBackKey_ = false;
  cards_.bind(*this, [this](int index) { tap(index); });
  const auto onButton = [this](std::string_view name, std::function<void()> action) {
    if (const auto button = object().findDeep(name))
      items::onTap(*button, *this, [this, action] {
        if (state_ == State::asking) action();
      });
  };
  onButton("btn_confirm", [this] { take(cards_.selected()); });
  onButton("btn_close", [this] { answerWith(OptionCards::none); });
  onButton("btn_extra", [this] {
    showPart(object(), "btn_extra", false);
    // Called through a copy, because `extra` may lead to `turnPage`, which replaces `choice_`
    // while the function is still running. The button is hidden first so that a new page can show
    // it again.
    if (const auto extra = choice_.extra) extra();
  });
  // An offer may come just before the chooser's own turn, and lasts into it.
  main().at<TurnBegan>(*this, [this](const TurnBegan& turn) {
    // For an offer made before the chooser's turn, the first TurnBegan of the chooser sets the
    // flag and returns; the next turn of anybody ends the waiting. For an offer made within that
    // turn, the flag is already set and the very next turn ends it.
    if (turn.playerID == chooser_ && !std::exchange(isInOwnTurn_, true)) return;
    endWaiting();
    // An open question is not closed by a new turn; its own clock ends it.
    const bool awaitsServer = state_ == State::answered && choice_.staysUntilAnnounced;
    if (state_ == State::watching || awaitsServer) SimpleCancel();
  });
  main().at<OverForPlayer>(*this, [this](OverForPlayer) { dismiss(); });
  main().before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { dismiss(); });
}

// --- the offer

bool TimedChoice::isAskedHere(const ingame_main& main, int64_t playerID) {
  return main.IsLocalPlayer(playerID) && !main.IsAutoPlay && !main._isGameEnd;
}

bool TimedChoice::offer(int64_t playerID, Choice choice) {
  // Has to come before the new values are stored: `endWaiting` needs the old chooser and the old
  // alert to switch that alert off.
  dismiss();
  choice_ = std::move(choice);
  chooser_ = playerID;
  isInOwnTurn_ = main()._currentTurnUserId == playerID;
  answer_.reset();
  // Also false when the popup is not admitted, so `ask` then returns without waiting.
  if (isAskedHere(main(), playerID)) return open(State::asking);
  if (choice_.isWatched) open(State::watching);
  if (!main().IsLocalPlayer(playerID)) showWaiting();
  return false;
}

engine::Task<std::optional<int32_t>> TimedChoice::ask(int64_t playerID, Choice choice,
                                                      std::function<bool()> isOver) {
  if (!offer(playerID, std::move(choice))) co_return std::nullopt;
  const engine::Ref<TimedChoice> self(this);
  // Normally this waits until the window has gone. With `staysUntilAnnounced` the window remains
  // after the answer, so the answer itself ends the wait. `isOver` counts only while the question
  // is open; an answer already given stands.
  co_await engine::until([&] {
    if (self && state_ == State::asking && isOver && isOver()) dismiss();
    return !self || !object().active() || (answer_ && choice_.staysUntilAnnounced);
  });
  co_return self ? answer_ : std::nullopt;
}

bool TimedChoice::open(State state) {
  // A choice without a popup type has no rules to be admitted by, so it sends the other popups
  // away itself.
  if (choice_.popupType == INGAME_POPUP_TYPE::NONE) {
    main().OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
    popups().opening(choice_.popupType);
  } else if (!popups().Admit(choice_.popupType, *this)) {
    return false;
  }
  // A closing routine left from the previous offer would otherwise shut this one.
  stop("closing");
  // Set before `fill`, which chooses buttons, mark and hint by the state.
  state_ = state;
  limitTime_ = choice_.seconds > 0 ? choice_.seconds : main().MapLogicInfo().normalPopupTime;
  showPart(object(), "time_count", true);
  Show();
  fill();
  if (choice_.isSeenFirst) start(untilSeen());
  SoundManager::PlayEffect("FX_Ingame_Card");
  if (state == State::asking && choice_.mayDecline)
    backKey_ = BackButtonController::AddComponentEvent(*this, [this] { answerWith(OptionCards::none); });
  return true;
}

Routine TimedChoice::untilSeen() const {
  // Input is held for as long as this routine lives, that is until the first card's motion is
  // over.
  const InputHold hold;
  co_await util::WaitAnimation(cards_.card(0), "option_in");
}

// Replaces the whole Choice, so the new one has to bring its own `send` and the other callbacks.
// The time limit and the back key stay as `open` set them.
void TimedChoice::turnPage(Choice choice) {
  if (state_ != State::asking) return;
  choice_ = std::move(choice);
  fill();
}

void TimedChoice::fill() {
  const bool isAsking = state_ == State::asking;
  cards_.show(choice_.options);
  cards_.play("option_in");
  writePart(object(), "title_text", choice_.title);
  showPart(object(), "btn_confirm", isAsking && choice_.needsConfirming);
  showPart(object(), "btn_close", isAsking && choice_.mayDecline);
  showPart(object(), "btn_extra", isAsking && choice_.extra);
  writePart(object().findDeep("btn_extra"), "label", choice_.extraText);
  cards_.leaveRoomForButtons(isAsking && (choice_.needsConfirming || choice_.extra));
  mark(isAsking ? choice_.preselected : OptionCards::none);
}

void TimedChoice::mark(int index) {
  cards_.select(index);
  const ThemeOption* marked = cards_.at(index);
  showPart(object(), "confirm_off", !marked);
  // Ends the delay of a running `refuse`, so the new card's hint appears at once.
  stop("refusal");
  writeHint();
}

void TimedChoice::writeHint() const {
  const ThemeOption* marked = cards_.at(cards_.selected());
  writePart(object(), "hint",
            state_ == State::watching         ? choice_.waiting
            : marked && !marked->hint.empty() ? marked->hint
                                              : choice_.hint);
}

// Says for a moment why that card cannot be taken.
Routine TimedChoice::refuse(std::string reason) const {
  writePart(object(), "hint", reason);
  co_await engine::seconds(2.5);
  writeHint();
}

void TimedChoice::showWaiting() {
  const auto stage = main().object().get<MatchStage>();
  if (const auto alerts = stage->GetCharAlert(chooser_); alerts && !choice_.alert.empty())
    alerts->OnShowAlert(choice_.alert);
  // Watchers already read this text below the cards.
  if (choice_.waiting.empty() || choice_.isWatched) return;
  showWaitingSign(sign_, *stage, choice_.waiting, choice_.waitingIcon);
}

void TimedChoice::endWaiting() {
  items::hide(sign_);
  const auto stage = main().object().get<MatchStage>();
  // The alert's name is emptied as it is switched off, so further calls leave the piece's alerts
  // alone.
  if (const auto alerts = stage->GetCharAlert(chooser_); alerts && !choice_.alert.empty())
    alerts->Off(std::exchange(choice_.alert, {}));
}

// --- the answer

void TimedChoice::tap(int index) {
  const ThemeOption* option = cards_.at(index);
  if (state_ != State::asking || !option) return;
  if (!option->refusal.empty()) {
    restart(refuse(option->refusal), "refusal");
    return playClips(cards_.card(index), "option_refused");
  }
  if (choice_.needsConfirming)
    mark(index);
  else
    take(index);
}

void TimedChoice::take(int index) {
  // Pressing confirm with nothing marked ends here.
  if (!cards_.at(index)) return;
  // Copied for the same reason as `extra`: it may turn the page and thereby replace `choice_`.
  if (const auto leadsOn = choice_.leadsOn; leadsOn && leadsOn(cards_.at(index)->value)) return;
  answerWith(index);
}

// With refusals {"locked", "", ""} the random choice is between 1 and 2. If all are locked it is
// 0, although a tap on that card would be refused.
int TimedChoice::indexAtTimeOut() const {
  if (choice_.atTimeOut == Choice::AtTimeOut::nothing) return OptionCards::none;
  if (choice_.atTimeOut == Choice::AtTimeOut::selected) return cards_.selected();
  std::vector<int> free;
  for (int i = 0; cards_.at(i); ++i)
    if (cards_.at(i)->refusal.empty()) free.push_back(i);
  return free.empty() ? 0 : free[engine::random::range(0, static_cast<int>(free.size()))];
}

void TimedChoice::answerWith(int index) {
  if (state_ != State::asking) return;
  state_ = State::answered;
  // An index without a card, such as `OptionCards::none`, becomes `Choice::nothing`, that is -1.
  answer_ = cards_.at(index) ? cards_.at(index)->value : Choice::nothing;
  cards_.select(index);
  if (choice_.staysUntilAnnounced)
    for (const char* part : {"time_count", "btn_confirm", "btn_extra", "btn_close"})
      showPart(object(), part, false);
  start(choice_.staysUntilAnnounced ? outwaitServer() : closeAfter(cards_.playTaken(index)), "closing");
  // Comes last, when state, answer and closing routine are settled, and uses a copy in case the
  // call leads to another offer.
  if (const auto send = choice_.send) send(*answer_);
}

// At the end of the time the popup's clock calls this. The choice is then made as `atTimeOut` says.
void TimedChoice::OnAnswer(bool bOk) {
  if (state_ == State::watching)
    CloseWith(bOk);
  else
    answerWith(indexAtTimeOut());
}

Routine TimedChoice::closeAfter(engine::Pending motion) {
  showPart(object(), "time_count", false);
  // The server may already ask the next question.
  if (ingamePopupTemplate(choice_.popupType).blocksOthers) popups().ResetCurPopup(*this);
  co_await motion;
  SimpleCancel();
}

// The time counts from the answer, not from the opening: a limit of 15 seconds closes the popup 20
// seconds after the answer if no announcement comes.
Routine TimedChoice::outwaitServer() {
  constexpr int32_t grace = 5;
  co_await engine::seconds(limitTime_ + grace);
  SimpleCancel();
}

void TimedChoice::askAgain() {
  if (state_ != State::answered || !choice_.staysUntilAnnounced) return;
  answer_.reset();
  open(State::asking);
}

Routine TimedChoice::announce(int32_t value) {
  endWaiting();
  if (!IsShow()) co_return;
  // Set for watchers and for a question still open alike; from here on taps do nothing and `send`
  // is not called.
  state_ = State::answered;
  stop("closing");
  cards_.select(cards_.indexOf(value));
  // The wait looks only at this reference, so it also ends if the popup is destroyed meanwhile.
  const engine::Ref<engine::Object> shown(object());
  start(closeAfter(cards_.playTaken(cards_.selected())), "closing");
  co_await engine::until([&] { return !shown || !shown->active(); });
}

Routine TimedChoice::reveal(std::string title, ThemeOption option) {
  dismiss();
  choice_ = {.title = std::move(title), .options = {std::move(option)}};
  // Opened as already answered: the card shows no buttons, and neither a tap nor the clock can
  // produce an answer.
  open(State::answered);
  const engine::Ref<engine::Object> shown(object());
  start(closeAfter(util::WaitAnimation(cards_.card(0), "option_revealed")), "closing");
  co_await engine::until([&] { return !shown || !shown->active(); });
}

bool TimedChoice::mayHearFrom(int64_t speaker) const {
  // An ID without a player in the match is let through as well; only another opponent is turned
  // away.
  return speaker == chooser_ || main().IsLocalPlayer(speaker) || !main().GetPlayer(speaker);
}

void TimedChoice::dismiss() {
  endWaiting();
  SimpleCancel();
}

engine::Pending TimedChoice::OnClosing() {
  state_ = State::closed;
  // Emptied while removing, so a second closing has no old entry to remove.
  BackButtonController::Remove(std::exchange(backKey_, {}));
  return {};
}
