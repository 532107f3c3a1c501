// A theme's button on a player's panel: on or off, with a count. It asks `isOn` in every frame, so nobody has
// to refresh it when the turn, the phase or the hand changes.
//
//   button_ = ThemeButton::add(stage, playerID, "effects/snow");
//   button_->isOn = [this] { return isMyMoment(main()) && freezes() > 0; };
//   button_->tapped = [this] { start(freeze()); };
#pragma once

#include <optional>
#include <span>

#include "data/records/skill_script.h"
#include "engine/object.h"

class MatchStage;
class ingame_main;
struct PACKET_GAME_BASE;

// --- when something of a map may be used

// The viewer decides at this device and has the turn, with no card on its way and the dice not yet thrown.
bool isMyMoment(const ingame_main& main);
// A card that was played is still acting, or the dice have been thrown. Between the two this is false.
bool isCardOrRollUnderWay(const ingame_main& main);
// Nothing is being aimed, and no popup waits for a decision.
bool areHandsFree(const ingame_main& main);
// What a tap does while the hands are free: a card that is open goes back first, and the tap only does that.
void tapWithFreeHands(const ingame_main& main, const std::function<void()>& tapped);
// Why not, as a SKILL_USE_RESTRICTIONS_TYPE: the turn's own reasons first, then the server's. 0: it may.
int32_t restrictionNow(const ingame_main& main, int32_t ofTheServer = 0);
// Empty for 0. `rules` has the numbers that the text may quote.
std::string restrictionText(int32_t restriction, std::span<const SKILL_USE_RESTRICTION> rules = {});

class ThemeButton : public engine::Component {
 public:
  // `look` is "THEME_BUTTON" or a variant of it. None for somebody without a panel.
  static engine::Ref<ThemeButton> add(MatchStage& stage, int64_t playerID, const std::string& icon,
                                      const std::string& look = "THEME_BUTTON");
  // The viewer's. A spectator gets none, and sees one that is off on every panel.
  static engine::Ref<ThemeButton> addForViewer(MatchStage& stage, const std::string& icon,
                                               const std::string& look = "THEME_BUTTON");

  std::function<bool()> isOn;    // none: always
  std::function<void()> tapped;  // also while it is off; not while the hands are busy, and only the viewer's
  std::function<void()> tappedWhileBusy;

  void show(bool isShown);  // it pops up
  bool isShown() const;
  void setIcon(const std::string& icon);
  void setCount(int32_t count) { setCount(std::to_string(count)); }
  void setCount(const std::string& text);  // empty: none
  void flash();                            // something was gained or used
  void say(const std::string& text);       // beside it, for a moment
  engine::Pending play(std::string_view clip);
  // What it stands for has been used, and rests until the server has answered.
  void awaitAnswer();
  bool awaitsAnswer() const { return earlier_.has_value(); }

  void update() override;

 private:
  void tap();
  void hear(const PACKET_GAME_BASE& message);

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> face_, on_, off_;
  int64_t owner_ = -1;
  std::optional<size_t> earlier_;  // messages that had come before the use, and aren't played yet
};
