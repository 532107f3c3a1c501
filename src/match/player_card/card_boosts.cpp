/*
 * Lists a player's boosts on the card and opens or closes their details. fill() takes the boosts
 * from the list of users, gives them a row apiece, and hides the whole section if no row has
 * anything to tell. A row with details gets a button whose tap toggles a tooltip;
 * CloseBoostDetailButton() closes the others.
 */
#include "app/game_global.h"
#include "app/game_user.h"
#include "items/owned/boosts.h"
#include "match/core/player.h"
#include "match/player_card/card_parts.h"
#include "match/player_card/card_sections.h"
#include "rules/league_limit.h"
#include "text/text_of.h"
#include "ui/find.h"

using namespace player_card;
using engine::Object;

namespace {

using Item = Define::ITEM_TYPE;
using Limit = LEAGUE_TOURNAMENT_LIMIT_MODE;

struct BoostKind {
  int32_t itemType;
  Limit::Type disabledBy;
  const char* titleKey;  // takes the description's place where there are details
};
constexpr BoostKind kinds[] = {
    {Item::ITEM_TYPE_CHARACTER, Limit::LG_CHARACTER, "char_boost_ingame_title"},
    {Item::ITEM_TYPE_DICE, Limit::LG_DICE, "dice_boost_ingame_title"},
    {Item::ITEM_TYPE_SKILLCARD, Limit::LG_SKILLCARD, nullptr},
    {Item::ITEM_TYPE_GOODS, Limit::LG_GOODS, nullptr},
};

// A player who is not among the users gets empty data, which is no error here.
USER_BOOST_DATA boostsOf(const Player& player) {
  for (const auto& user : global().Users)
    if (user && user->_userInfo->accountSeq == player.PlayerID()) return user->_boostData;
  return {};
}

void showDetail(Object& button, bool isOpen) {
  if (const auto tip = util::Find(button, "Tooltip")) {
    if (isOpen)
      openTip(*tip);
    else
      tip->setActive(false);
  }
  say(button, "label", text::of(isOpen ? "landmark_off" : "b1282"));
}

}  // namespace

void CardBoosts::fill() {
  bool isAny = false;
  for (size_t n = 0; const USER_BOOST_INFO& boost : boostsOf(*player_).boostInfo) {
    // The row is counted on for a hidden boost too, so a boost keeps the row of its own position.
    // There must be at least as many rows as boosts.
    Object& row = *rows_[n++];
    const auto kind = std::ranges::find(kinds, boost.boostType, &BoostKind::itemType);
    row.setActive(boost.boostValue > 0 && kind != std::end(kinds) &&
                  !IsPlayLimitTournament(kind->disabledBy));
    const auto button = util::Find(row, "btn_Detail");
    if (!row.active() || !button) continue;
    isAny = true;
    const std::string summary = text::of(util::GetBoostDescKey(boost.boostType), boost.boostValue),
                      details =
                          util::boostAbilityTexts(boost.boostType, boost.openAbilityId, boost.boostLevel,
                                                  player_->EquipInfo().boostBonusTotalCount);
    // Where the kind has a title, details push the summary into the tooltip and the title takes
    // its place. Skill cards and goods have none and keep the summary in the row. The label moves
    // up by 18 to make room for the button.
    say(row, "Label", !details.empty() && kind->titleKey ? text::of(kind->titleKey) : summary);
    button->setActive(!details.empty());
    constexpr float aboveButton = 18;
    if (const auto label = util::Find(row, "Label"))
      label->setPosition({0, details.empty() ? 0 : aboveButton, 0});
    say(*button, "Tooltip/info/Label", summary + '\n' + details);
    // Whether to open or close is read from the tooltip at the tap, because it may have been
    // closed from elsewhere since the last one.
    items::onTap(*button, *this, [button] { showDetail(*button, !button->find("Tooltip")->active()); });
  }
  object().setActive(isAny);
  grid_->reposition();
}

// Compares by address, so the caller has to pass the button object itself; null closes them all.
// Going through showDetail() sets the button's label back as well.
void CardBoosts::CloseBoostDetailButton(const Object* except) {
  for (const auto& row : rows_)
    if (const auto button = util::Find(*row, "btn_Detail"); button && button.get() != except)
      showDetail(*button, false);
}
