/*
 * Tells whether the viewer may use something of a map now, and runs the button for it on a
 * player's panel. The button asks its condition at each update to choose between its two faces. A
 * tap passes the owner, then the state of the hand, then an open card, before it reaches the
 * theme's callback. After a use, the button counts down the messages that were already on their
 * way, to recognise the one that comes after them.
 */
#include "maps/shared/theme_button.h"

#include "items/icons/item_parts.h"
#include "maps/shared/option_cards.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/card_reasons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/held_cards.h"
#include "match/core/turn_dice.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_talk.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"

using Phase = ingame_main::TURN_PHASE;
using Restriction = SKILL_USE_RESTRICTIONS_TYPE;

namespace {

const engine::ComponentClass<ThemeButton> registered{"ThemeButton"};

}  // namespace

bool isCardOrRollUnderWay(const ingame_main& main) {
  return main.CurTurnPhase.get() == Phase::SKILL_PHASE || main.CurTurnPhase.get() == Phase::DICE_PHASE;
}

// The first reason that holds wins. The server's value is returned only on an own open turn with
// neither card nor roll under way.
int32_t restrictionNow(const ingame_main& main, int32_t ofTheServer) {
  if (!isOwnTurnOpen(main)) return Restriction::SUT_MY_TURN;
  return isCardOrRollUnderWay(main) ? Restriction::SUT_ALEADY_USE_SKILL : ofTheServer;
}

bool isMyMoment(const ingame_main& main) { return restrictionNow(main) == Restriction::SUT_ENABLE_USE; }

bool areHandsFree(const ingame_main& main) {
  const auto hand = SkillCardHud::of(main);
  return hand && !hand->busy && !hand->isCancelBarShown() &&
         !ingame_popup_manager::of(main).IsWaitingDecision();
}

void tapWithFreeHands(const ingame_main& main, const std::function<void()>& tapped) {
  // The hand is used without a check, so call this only after areHandsFree has said yes, which
  // includes that there is a hand.
  const auto hand = SkillCardHud::of(main);
  if (hand->VisibleSkillCard())
    hand->Empty_Click();
  else
    tapped();
}

std::string restrictionText(int32_t restriction, std::span<const SKILL_USE_RESTRICTION> rules) {
  if (restriction == Restriction::SUT_ENABLE_USE) return {};
  const std::string key = keyOfRestriction(restriction);
  if (key.empty()) return text::of("theme_not_now");
  const std::string plain = strings().GetString(key);
  // A text without a placeholder needs no rule. One with "{0}" takes its numbers from the first
  // rule of this type: "Wait {0} turns" with the value 3 becomes "Wait 3 turns". Without such a
  // rule the general text is given, so the player doesn't read a bare "{0}".
  if (plain.find("{0}") == plain.npos) return plain;
  const auto rule = std::ranges::find(rules, restriction, &SKILL_USE_RESTRICTION::type);
  return rule == rules.end() ? text::of("theme_not_now") : text::format(plain, rule->value, rule->value2);
}

engine::Ref<ThemeButton> ThemeButton::add(MatchStage& stage, int64_t playerID, const std::string& icon,
                                          const std::string& look) {
  const auto hud = stage.GetHUD(playerID);
  const auto place = hud ? hud->find("scroll_btn_point_badge") : nullptr;
  const auto made = place ? widget::addTemplate(*place, "Prefab/" + look) : nullptr;
  if (!made) return {};
  constexpr float step = 92;
  // The new button is already among the children, hence the -1: in a place that was empty, the
  // first sits at 0, the second at 92, the third at 184.
  made->setPosition({0, step * static_cast<float>(place->childCount() - 1), 0});
  ThemeButton& button = made->add<ThemeButton>();
  button.stage_ = stage;
  button.owner_ = playerID;
  button.face_ = made->find("face");
  button.on_ = made->findDeep("on");
  button.off_ = made->findDeep("off");
  button.setIcon(icon);
  items::onTap(*made->findDeep("btn_theme"), button, [&button] { button.tap(); });
  stage.main().played.listen(button, &ThemeButton::hear);
  return button;
}

engine::Ref<ThemeButton> ThemeButton::addForViewer(MatchStage& stage, const std::string& icon,
                                                   const std::string& look) {
  if (!stage.main().IsWatcher()) return add(stage, stage.main().ViewerID(), icon, look);
  // Players without a panel are passed over. The result is empty for a spectator, so a theme must
  // check it before setting callbacks.
  for (const auto& player : stage.main()._players)
    if (const auto button = add(stage, player->PlayerID(), icon, look)) button->isOn = [] { return false; };
  return {};
}

void ThemeButton::update() {
  // A hidden button doesn't ask its condition, which therefore may not be relied on to run in
  // every frame.
  if (!isShown()) return;
  const bool isLit = !isOn || isOn();
  on_->setActive(isLit);
  off_->setActive(!isLit);
}

// While a card is open, the tap does no more than put it back.
void ThemeButton::tap() {
  const ingame_main& main = stage_->main();
  // Without a callback the tap ends here, and tappedWhileBusy isn't called either.
  if (!tapped || owner_ != main.ViewerID() || !main.IsLocalPlayer(owner_)) return;
  if (!areHandsFree(main)) {
    if (tappedWhileBusy) tappedWhileBusy();
    return;
  }
  tapWithFreeHands(main, tapped);
}

bool ThemeButton::isShown() const { return face_ && face_->active(); }

void ThemeButton::show(bool shown) {
  // Asked before the face is switched on, or the clip would never play. Showing a button that is
  // already there doesn't make it pop up again.
  if (shown && !isShown()) play("button_in");
  face_->setActive(shown);
}

void ThemeButton::setIcon(const std::string& icon) { showThemeIcon(*face_, icon); }

void ThemeButton::setCount(const std::string& text) {
  showPart(face_, "count", !text.empty());
  writePart(face_, "count_text", text);
}

void ThemeButton::flash() { play("button_flash"); }

void ThemeButton::say(const std::string& text) {
  writePart(object(), "alert_text", text);
  // A second text restarts the countdown under the same name, and so gets its full two seconds.
  restart(util::DelayDeactive(object().find("alert"), 2), "say");
}

engine::Pending ThemeButton::play(std::string_view clip) { return util::WaitAnimation(object(), clip); }

void ThemeButton::awaitAnswer() {
  const ingame_main& main = stage_->main();
  // A message that is being played has left the queue but is still to be heard, hence the extra
  // one. With two queued and one playing, the count is 3.
  earlier_ = main._packetQueue.size() + (main.isIdle() ? 0 : 1);
}

void ThemeButton::hear(const PACKET_GAME_BASE& message) {
  // Empty means that nothing is awaited; 0 means that the next message may be the answer. From 3,
  // three messages of any type count down, and the fourth ends the wait unless it is a shared
  // status.
  if (!earlier_) return;
  if (*earlier_ > 0)
    --*earlier_;
  else if (message.type != P_GC_SHARED_STATUS::ID)  // the others may talk meanwhile
    earlier_.reset();
}
