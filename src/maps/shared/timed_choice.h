// The server lets a player choose among a few things, against the clock. Each offer is answered once at most.
//
//   TimedChoice::of(main, "INGAME_POPUP_SWEETY_SELECT")
//       .offer(p.playerID, {.popupType = INGAME_POPUP_TYPE::SELECT_SUGAR_HIGH,
//                           .title = text::of("sweet_choose"),
//                           .options = {{.value = 0, .title = ...}, {.value = 1, .refusal = ...}},
//                           .waiting = text::of("sweet_chooses", name),
//                           .send = Send_CG_SELECT_SUGAR_HIGH});
//
// Its template is "THEME_CHOICE" (up to four options), "THEME_CHOICE_MANY" (six) or a variant of one of them.
#pragma once

#include "maps/shared/option_cards.h"
#include "match/popups/ingame_popup_types.h"
#include "match/popups/match_popup.h"

struct Choice {
  static constexpr int32_t nothing = -1;
  enum class AtTimeOut {
    random,    // of those that are not locked; without any, the first
    selected,  // the marked one, or `nothing`
    nothing
  };

  int32_t popupType = INGAME_POPUP_TYPE::NONE;  // its rules towards other popups; NONE: it has none
  std::string title = {}, hint = {};
  std::vector<ThemeOption> options = {};
  int32_t seconds = 0;  // 0: the map's time for popups
  AtTimeOut atTimeOut = AtTimeOut::random;
  bool needsConfirming = false;  // a tap only marks an option; the button answers
  int preselected = OptionCards::none;
  bool isSeenFirst = false;          // taps count once the cards are seen, so that none is taken by mistake
  bool mayDecline = false;           // a close button and the back key answer `nothing`
  bool staysUntilAnnounced = false;  // the theme calls `announce` when the server has told the answer

  // --- what the others see until `announce`, `dismiss` or a new turn. An offer that comes just before the
  // chooser's own turn lasts into it.
  std::string alert = {};    // over the piece of who chooses
  std::string waiting = {};  // a sign with this text
  std::string waitingIcon = "common/ico_clock";
  // The options themselves, with `waiting` below them, also to who plays automatically.
  bool isWatched = false;

  std::function<void(int32_t value)> send = {};
  // True: that was no answer yet, but has led to `turnPage`.
  std::function<bool(int32_t value)> leadsOn = {};
  std::string extraText = {};  // one more button, such as "other cards"; gone once it is pressed
  std::function<void()> extra = {};
};

class TimedChoice : public popup_base {
 public:
  // One for each template, for as long as the match is shown.
  static TimedChoice& of(const ingame_main& main, const std::string& look = "THEME_CHOICE");

  // Whether that player decides at this device, and not automatically.
  static bool isAskedHere(const ingame_main& main, int64_t playerID);
  bool offer(int64_t playerID, Choice choice);  // true: the player at this device is being asked
  // The same, for who goes on with the answer. None when nobody was asked here, or `isOver` came first.
  engine::Task<std::optional<int32_t>> ask(int64_t playerID, Choice choice,
                                           std::function<bool()> isOver = {});
  void turnPage(Choice choice);  // other contents; the clock goes on

  engine::Routine announce(int32_t value);  // shows what was taken, and closes
  void askAgain();                          // the server has not accepted the answer
  void dismiss();                           // all of it goes, without an answer
  // Players' clients write the shared statuses themselves. What an opponent says of somebody else's choice is none
  // of the server's news.
  bool mayHearFrom(int64_t speaker) const;
  // One card for everybody to read; over when it has gone.
  engine::Routine reveal(std::string title, ThemeOption option);

  const OptionCards& cards() const { return cards_; }
  void Init(ingame_popup_manager& popups) override;

 private:
  enum class State { closed, asking, answered, watching };
  bool open(State state);
  engine::Routine untilSeen() const;
  void fill();
  void showWaiting();
  void endWaiting();
  void tap(int index);
  void mark(int index);
  void writeHint() const;
  engine::Routine refuse(std::string reason) const;
  void take(int index);
  void answerWith(int index);
  int indexAtTimeOut() const;
  engine::Routine closeAfter(engine::Pending motion);
  engine::Routine outwaitServer();
  void OnAnswer(bool bOk) override;
  engine::Pending OnClosing() override;

  Choice choice_;
  OptionCards cards_;
  State state_ = State::closed;
  int64_t chooser_ = -1;
  bool isInOwnTurn_ = false;
  std::optional<int32_t> answer_;
  engine::Ref<engine::Object> sign_;
  BackButtonController::Item backKey_;
};
