// What opens from a theme's button: its items, why one cannot be used, and the way from "use" over the aim to
// the request. It closes by itself for the dice, auto play, other popups, the back key and a tap beside it.
//
//   ThemePanel::add(stage, button, {.title = text::of("toy_box"),
//                                   .items = [this] { return toys(); },
//                                   .script = [](int32_t toy) { return *rowOf(toy).installScript; },
//                                   .pick = PickOptions::ofMapAbility(EType::Toy),
//                                   .send = [](int32_t toy, Aim aim) { Send_CG_USE_TOY_ABILITY(...); }});
//
// Its template is "THEME_PANEL" (up to four items), "THEME_PANEL_MANY" (six) or a variant of one of them.
#pragma once

#include "maps/shared/option_cards.h"
#include "maps/shared/theme_button.h"
#include "maps/shared/theme_picks.h"
#include "ui/back_button.h"

struct PanelContents {
  std::string look = "THEME_PANEL";
  std::string title = {};
  // These are asked again after every message while it is open.
  std::function<std::vector<ThemeOption>()> items = {};
  std::function<std::string()> hint = {};           // below the items while nothing speaks against the use
  std::function<std::string()> refusal = {};        // of all items; comes before the turn's own reasons
  std::function<std::string()> refusalToOpen = {};  // the button says this, and it stays shut
  std::function<int()> preselected = {};            // none: the first that can be used
  bool isOncePerTurn = false;
  bool givesWay = false;  // a new turn closes it, and another popup also ends its aiming
  std::string openStatus = {}, closeStatus = {};  // what the others are told
  std::string usedStatus = {};                    // after a use, where that is not `closeStatus`

  std::function<std::vector<SKILL_SCRIPT>(int32_t value)> script = {};  // none: nothing is aimed
  PickOptions pick = {};
  std::function<void(PickOptions&)> adaptPick = {};       // for what depends on the board as it stands
  std::function<void(int32_t value, Aim aim)> send = {};  // none: it only tells, and has no use button
  bool mayFollowCard = false;                             // it can still be used after a card, until the dice
  bool tellsOnlyIfUsable = false;                         // that it opens
  bool tellsCloseFirst = false;                           // before the aim and the request, not after them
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
  bool isItsMoment() const;
  std::string refusalOf(const ThemeOption* item) const;
  void mark(int index);
  engine::Routine use();
  void hide();
  void giveScreenBack() const;
  void tell(const std::string& status) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<ThemeButton> button_;
  PanelContents contents_;
  OptionCards cards_;
  engine::Ref<engine::Object> window_;
  BackButtonController::Item backKey_;
  bool isStale_ = true, wasMyMoment_ = false, isUsable_ = false;
  bool isUsed_ = false, isInUse_ = false;
};
