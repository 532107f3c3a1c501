/*
 * Offers the way out and a quick next match once all players at this device are bankrupt while
 * others play on. Init wires the buttons and listens for bankruptcies; followOut decides whether
 * one of them concerns this device, and ShowExitButton then brings the buttons in. When the match
 * is over, hideAtTheEnd stops that routine and takes everything away. Init must have run first, as
 * the other methods use the stage and the button it stores.
 */
#include "match/hud/exit_menu.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "match/board/match_stage.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/leaving.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/popups/bankrupt_cause.h"
#include "match/popups/popup_openers.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/button.h"

using engine::Routine;

namespace {

const engine::ComponentClass<ExitMenu> registered{"ExitMenu"};

// Whether a bankrupt player is told which card or equipment has done it.
bool tellsCause(int32_t playType) {
  return !PlayTypeHelper::IsPlayTypeFree(playType) && !IsTournamentMatch();
}

}  // namespace

void ExitMenu::Init(MatchStage& stage) {
  stage_ = stage;
  goBtnExit_ = stage._uiRoot ? stage._uiRoot->find("AnchorTopLeft/btn_exit") : nullptr;
  // Without the button nothing is registered, so the later methods need not check for it at their
  // start.
  if (!goBtnExit_) return;
  for (const auto& [path, open] : {std::pair("main/btn_exit", &PopupOpeners::ShowExitPopup),
                                   std::pair("main/btn_quick_start", &PopupOpeners::OnQuickStartBtnClick)})
    if (const auto button = util::GetComponent<widget::Button>(*goBtnExit_, path))
      button->clicked.set([this, open] { (PopupOpeners::of(stage_->main()).*open)(); }, this);
  stage.main().at<OverForPlayer>(*this, [this](OverForPlayer) { hideAtTheEnd(); });
  for (const auto& player : stage.main()._players) {
    player->wentBankrupt.listen(*this, [this](const Player& out) { return followOut(out); });
    // Also asked at once, for a player who is already bankrupt when this is set up and will send
    // no further signal.
    followOut(*player);
  }
}

// The result is on its way, and has its own ways out.
void ExitMenu::hideAtTheEnd() {
  showing_.end();  // the handler of the bankruptcy waits for this routine
  goBtnExit_->setActive(false);
  hideUsualWayOut();
}

void ExitMenu::hideUsualWayOut() const {
  // Either button may be absent from the screen, so each is looked up and skipped if not found.
  for (const char* path : {usualWayOut, wayOutOfStory})
    if (const auto button = stage_->_uiRoot->find(path)) button->setActive(false);
}

engine::Pending ExitMenu::followOut(const Player& player) {
  const ingame_main& main = stage_->main();
  // Players elsewhere count as out here, so the test over everybody asks only about those at this
  // device. With two local players, the first bankruptcy therefore shows nothing.
  const auto isOut = [&main](const auto& other) {
    return other->Bankruptcy || !main.IsLocalPlayer(other->PlayerID());
  };
  // The bankruptcy of a player elsewhere also ends here; otherwise each one would start the
  // routine again after the local players are out.
  if (!main.IsLocalPlayer(player.PlayerID()) || !std::ranges::all_of(main._players, isOut)) return {};
  showing_ = start(ShowExitButton(), "ShowExitButton");
  // Handed back so that whoever raised the bankruptcy can wait until the button is in.
  return showing_;
}

bool ExitMenu::isAboutToEnd() const {
  const ingame_main& main = stage_->main();
  std::vector<int64_t> left;
  for (const auto& player : main._players)
    if (!player->Bankruptcy) left.push_back(player->PlayerID());
  // With fewer than two players left, or two of the same team, nobody remains to play against. Two
  // left from different teams go on.
  return main._isGameEnd || left.size() < 2 || (left.size() == 2 && main.IsSameTeam(left[0], left[1]));
}

Routine ExitMenu::ShowExitButton() {
  // The result will follow at once, so no way out is brought in.
  if (isAboutToEnd()) co_return;
  const ingame_main& main = stage_->main();
  // The hand of cards has to be gone before the button comes in.
  co_await SkillCardHud::of(main)->Show(false);
  const int32_t playType = global().RoomInfo.playType;
  if (PlayTypeHelper::IsPlayNationalWarTeam(playType))
    co_return main.GiveUp(false);  // nobody stays to watch a war between teams
  hideUsualWayOut();
  goBtnExit_->setActive(true);
  co_await util::WaitAnimation(goBtnExit_, "ingame_bottom_btn_in");
  // The button is checked again, as it may have been destroyed while its motion was awaited.
  if (const auto again = goBtnExit_ ? goBtnExit_->find("main/btn_quick_start") : nullptr)
    again->setActive(!gameState<StoryMatch>().isPlaying &&
                     util::CanQuickMatch(playType));  // a story goes on by itself
  const Player* own = main.Viewer();
  const auto place = stage_->_uiRoot->find(popup_bankrupt_cause::place);
  // Needs a player whose view this is, a place on the screen and a kind of match in which causes
  // are told.
  if (own && place && tellsCause(playType))
    place->getOrAdd<popup_bankrupt_cause>().Show(own->BankruptCause, own->BankruptCauseID);
}
