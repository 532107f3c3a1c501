// What opens from a theme's button: a few items, and a button that uses the marked one. It closes by itself for
// the dice, auto play, other popups, the back key and a tap beside it.
//
//   ThemePanel::add(stage, button, {.title = text::of("toy_box"),
//                                   .items = [this] { return toys(); },
//                                   .status = panelStatuses("USING_TOY", "CLOSE_TOY"),
//                                   .use = {.script = [](int32_t toy) { return *rowOf(toy).installScript; },
//                                           .pick = [] { return PickOptions::ofMapAbility(EType::Toy); },
//                                           .send = [](int32_t toy, Aim aim) { Send_CG_USE_TOY_ABILITY(...); }}});
//
// Its template is "THEME_PANEL" (up to four items), "THEME_PANEL_MANY" (six) or a variant of one of them.
#pragma once

#include "maps/shared/option_cards.h"
#include "maps/shared/theme_button.h"
#include "maps/shared/theme_picks.h"
#include "match/core/board_hold.h"
#include "ui/back_button.h"

// The way of the marked item to the server: the aim, if it has one, then the request.
struct PanelUse {
  // Why no item can be used; it comes before the turn's own reasons and before that of the item.
  std::function<std::string()> refusal = {};
  bool isOncePerTurn = false;
  bool worksDuringCard = false;  // also while a card that was played is still acting
  std::function<std::vector<SKILL_SCRIPT>(int32_t value)> script = {};  // none: nothing is aimed
  std::function<PickOptions()> pick = {};
  bool endsWithPopups = false;  // another popup ends the aim
  std::function<void(int32_t value, Aim aim)> send = {};
};

enum class PanelStep { opened, closed, aims, used, givenUp };  // the last three of an item that is to be used
// What the others are told: the first status as it opens in the own turn, the second once it is closed or the
// item has been used or given up.
std::function<std::string(PanelStep)> panelStatuses(std::string opened, std::string over);

struct PanelContents {
  enum class ClosesAt { noTurn, ownTurn, anyTurn };

  std::string look = "THEME_PANEL";
  std::string title = {};
  std::function<std::vector<ThemeOption>()> items = {};  // asked again after every message
  std::function<std::string()> hint = {};  // below the items while the marked one has no refusal or hint
  std::function<int()> preselected = {};   // none: the first that can be used
  std::function<std::string()> refusalToOpen = {};    // the button says this, and the panel stays shut
  ClosesAt closesAt = ClosesAt::noTurn;               // at its beginning
  std::function<std::string(PanelStep)> status = {};  // what the others are told; empty: nothing
  PanelUse use = {};  // without `send` the panel only tells, and has no button
};

class ThemePanel : public engine::Component {
 public:
  // The button, if there is one, opens it, and is on while an item can be used.
  static engine::Ref<ThemePanel> add(MatchStage& stage, const engine::Ref<ThemeButton>& button,
                                     PanelContents contents);

  void open();
  void close();
  bool isOpen() const { return window_ && window_->active(); }
  void refresh();  // after a change that no message has brought
  bool hasUsableItem() const { return isUsable_; }
  bool isUsedThisTurn() const { return isUsed_; }  // until the own next one
  const OptionCards& cards() const { return cards_; }
  engine::Event<> filled;  // for what a theme adds to the cards

  void update() override;
  void destroyed() override;

 private:
  void bind();
  void bindButton();
  void makeWay(int32_t popupCloseType);
  void beginTurn(int64_t playerID);
  bool isItsMoment() const;
  bool isSpent() const;  // for this turn
  std::string refusalOf(const ThemeOption* item) const;
  std::string hintOf(const ThemeOption* item) const;
  int firstMarked(const std::vector<ThemeOption>& items) const;
  void mark(int index);
  engine::Routine use();
  engine::Task<std::optional<Aim>> aim(int32_t value, std::string effect) const;
  void hide();
  void giveScreenBack() const;
  void tell(PanelStep step) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<ThemeButton> button_;
  PanelContents contents_;
  SkillCardHud::EType kind_ = {};  // what the hand is busy with during the aim
  OptionCards cards_;
  engine::Ref<engine::Object> window_;
  BoardHold board_;
  BackButtonController::Item backKey_;
  bool isStale_ = true, wasItsMoment_ = false, isUsable_ = false;
  bool isUsed_ = false, isInUse_ = false;
};
