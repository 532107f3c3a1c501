/*
 * Gives each local player a button that spends a token on a city, and tells the device when
 * another player is picking. `setUp` takes the rules of the concrete theme and must run first, as
 * the listeners and the buttons read them. A tap leads to `use`, which picks a block, sends it and
 * leaves the button waiting for the answer. The stock itself is kept in `rules_.tokens`, not here.
 */
#include "maps/shared/city_token.h"

#include "items/icons/item_parts.h"
#include "maps/shared/over_board.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/turn_dice.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"

void CityTokenTheme::setUp(Rules rules) {
  rules_ = std::move(rules);
  main().showState.listen(*this, &CityTokenTheme::addButtons);
  // Any message may have changed the stock, so the numbers are written anew after each one.
  main().played.listen(*this, [this](const PACKET_GAME_BASE&) { showCounts(); });
  main().after<P_GC_SHARED_STATUS>(*this, [this](const P_GC_SHARED_STATUS& p) {
    if (main().IsLocalPlayer(p.playerID)) return;
    // The sign goes up only for the player whose turn it is, while the end of a pick takes it down
    // whoever reports it.
    if (p.status.view() == rules_.pick.status && p.playerID == main()._currentTurnUserId)
      showWaitingSign(sign_, stage(), text::of(rules_.waiting));
    if (p.status.view() == overStatus()) items::hide(sign_);
  });
  // Who loses the connection in the middle of a pick never says that it is over.
  main().at<TurnBegan>(*this, [this](const TurnBegan&) { items::hide(sign_); });
}

// --- the button

void CityTokenTheme::addButtons() {
  if (main().GetBlock(BoardBlock::BT_SPA)) return;  // the button of its scrolls stands in the same place
  for (const auto& player : main()._players)
    if (main().IsLocalPlayer(player->PlayerID())) addButton(*player);
  showCounts();
}

void CityTokenTheme::addButton(const Player& player) {
  const int64_t id = player.PlayerID();
  const auto button = ThemeButton::add(stage(), id, iconOf(player));
  // Without a button no entry is made, so the later code has nothing to count or to tap.
  if (!button) return;
  // The callbacks keep the id and look the stock up anew each time, so they don't depend on the
  // `Player` object.
  button->isOn = [this, id] { return isUsable(id); };
  button->tapped = [this, id] { start(use(id)); };
  button->tappedWhileBusy = [this, id] { refuseBusy(id); };
  buttons_[id] = button;
}

void CityTokenTheme::showCounts() const {
  // Until something has been told about a player, the number is the one from the rules, although
  // `stockOf` gives an empty stock and the button can't be used yet.
  for (const auto& [id, button] : buttons_)
    if (button)
      button->setCount(rules_.tokens->told.contains(id) ? stockOf(id).enableCount : rules_.countAtStart);
}

CityTokens::Stock CityTokenTheme::stockOf(int64_t playerID) const {
  const auto found = rules_.tokens->told.find(playerID);
  return found == rules_.tokens->told.end() ? CityTokens::Stock() : found->second;
}

// Requires an entry in `buttons_`, since `at` throws without one. The search for a fitting block
// comes last, after the simpler conditions.
bool CityTokenTheme::isUsable(int64_t playerID) const {
  const CityTokens::Stock stock = stockOf(playerID);
  return stock.enableUse && stock.enableCount > 0 && playerID == main().ViewerID() && mayStillRoll(main()) &&
         !buttons_.at(playerID)->awaitsAnswer() && areHandsFree(main()) && hasBlockFor(main(), rules_.pick);
}

// Stays silent outside the player's own turn and when no token is left, as the toast explains only
// a token that is there but can't be used.
void CityTokenTheme::refuse(int64_t playerID) const {
  if (main().IsOwnerTurn() && stockOf(playerID).enableCount > 0)
    MatchToasts::of(main()).WaitAndShowToast(rules_.cannotTitle, rules_.cannotText, 2);
}

// Tells why none can be used now, but not while the banner tells what is being aimed: it has the toast's
// place.
void CityTokenTheme::refuseBusy(int64_t playerID) const {
  const auto hand = SkillCardHud::of(main());
  const bool isPicking = hand->busy == rules_.pick.kind;
  const bool isBannerShown = hand->_goSelectTargetAlert && hand->_goSelectTargetAlert->active();
  if (!isPicking && !isBannerShown) refuse(playerID);
}

// --- the pick

void CityTokenTheme::tellPickIsOver() const { SendOnceInTurn_CG_SHARED_STATUS(stage(), overStatus()); }

// The tap only starts this routine, so whether the token can be used is checked here again.
engine::Routine CityTokenTheme::use(int64_t playerID) {
  if (!isUsable(playerID)) co_return refuse(playerID);
  // Matched by `pickEnds` below, which also runs when no city was taken.
  pickBegins(main().ExpectPlayer(playerID));
  const std::optional<int32_t> city = co_await pickOneBlock(main(), rules_.pick);
  if (city) {
    // The button is set waiting before the request goes out. `isUsable` is false from then on, so
    // a quick second tap can't spend another token.
    if (const auto& button = buttons_[playerID]) {
      button->flash();
      button->awaitAnswer();
    }
    rules_.send(*city);
  }
  pickEnds(city.has_value());
}
