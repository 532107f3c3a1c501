#include "app/game_global.h"
#include "app/game_user.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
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
  const char *descKey, *titleKey;  // the title takes the description's place where there are details
};
constexpr BoostKind kinds[] = {
    {Item::ITEM_TYPE_CHARACTER, Limit::LG_CHARACTER, "char_boost_desc", "char_boost_ingame_title"},
    {Item::ITEM_TYPE_DICE, Limit::LG_DICE, "dice_boost_desc", "dice_boost_ingame_title"},
    {Item::ITEM_TYPE_SKILLCARD, Limit::LG_SKILLCARD, "skill_boost_desc", nullptr},
    {Item::ITEM_TYPE_GOODS, Limit::LG_GOODS, "goods_boost_desc", nullptr},
};

USER_BOOST_DATA boostsOf(const Player& player) {
  for (const auto& user : global().Users)
    if (user && &user->_playInfo == &player.PlayInfo()) return user->_boostData;
  return {};
}

// A line for each, with a line break before it.
std::string detailsOf(const USER_BOOST_INFO& boost, const Player& player) {
  constexpr int32_t secondDiceUses = 31001;
  std::string lines;
  if (boost.openAbilityId < 1) return lines;
  for (const ITEM_BOOST_ABILITY& ability :
       tables().GetItemBoostAbilityList(boost.boostType, boost.openAbilityId)) {
    if (boost.boostLevel < 1 || boost.boostLevel > std::ssize(ability.abilityValue)) break;
    const int32_t value = ability.abilityValue[boost.boostLevel - 1];
    if (value < 0 && ability.abilityMaxActiveCount < 0) continue;
    const int64_t left = std::max<int64_t>(0, int64_t{value} - player.EquipInfo().boostBonusTotalCount);
    lines += '\n' + (ability.abilityType == secondDiceUses ? text::of(ability.descKey.view(), left, value)
                                                           : text::of(ability.descKey.view(), value));
  }
  return lines;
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
    Object& row = *rows_[n++];
    const auto kind = std::ranges::find(kinds, boost.boostType, &BoostKind::itemType);
    row.setActive(boost.boostValue > 0 && kind != std::end(kinds) &&
                  !IsPlayLimitTournament(kind->disabledBy));
    const auto button = util::Find(row, "btn_Detail");
    if (!row.active() || !button) continue;
    isAny = true;
    const std::string summary = text::of(kind->descKey, boost.boostValue),
                      details = detailsOf(boost, *player_);
    say(row, "Label", !details.empty() && kind->titleKey ? text::of(kind->titleKey) : summary);
    button->setActive(!details.empty());
    constexpr float aboveButton = 18;
    if (const auto label = util::Find(row, "Label"))
      label->setPosition({0, details.empty() ? 0 : aboveButton, 0});
    say(*button, "Tooltip/info/Label", summary + details);
    items::onTap(*button, *this, [button] { showDetail(*button, !button->find("Tooltip")->active()); });
  }
  object().setActive(isAny);
  grid_->reposition();
}

void CardBoosts::CloseBoostDetailButton(const Object* except) {
  for (const auto& row : rows_)
    if (const auto button = util::Find(*row, "btn_Detail"); button && button.get() != except)
      showDetail(*button, false);
}
