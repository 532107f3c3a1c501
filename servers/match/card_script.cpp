#include "servers/match/card_script.h"

#include <map>

#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/numbers.h"

namespace servers {
namespace {

using Target = CardScript::Target;
using Effect = CardScript::Effect;

int32_t number(const SKILL_SCRIPT& line, size_t index) {
  return index < line.args.size() ? engine::toNumber<int32_t>(line.args[index]).value_or(0) : 0;
}

// The words of a selection can stand in any order. Only the number of steps has its place.
void readSelection(const SKILL_SCRIPT& line, CardScript& card) {
  static const std::map<std::string, Target> targets{{"bank", Target::bank},    {"me", Target::user},
                                                     {"char", Target::players}, {"block", Target::blocks},
                                                     {"city", Target::cities},  {"resort", Target::resorts},
                                                     {"group", Target::group}};
  card.target = Target::players;
  for (const std::string& word : line.args) {
    if (targets.contains(word)) card.target = targets.at(word);
    if (word == "my") card.whose = CardScript::Whose::own;
    if (word == "enemy") card.whose = CardScript::Whose::enemy;
    if (word == "pick") card.isPicked = true;
    if (word == "forward" || word == "side") card.ahead = number(line, 1);
    if (word == "back" || word == "side") card.behind = number(line, 1);
  }
}

}  // namespace

std::optional<CardScript> CardScript::of(int32_t cardId, bool isTransformed) {
  const auto* row = tables()._itemSkillCardMap.find(cardId);
  const auto* form = isTransformed ? tables().GetSkillTransform(cardId) : nullptr;
  auto card = row ? of(form ? *form->scriptListTransform : *row->scriptListWhenUseSkill) : std::nullopt;
  if (card) card->skillType = row->type;
  return card;
}

std::optional<CardScript> CardScript::of(const std::vector<SKILL_SCRIPT>& lines) {
  static const std::map<std::string, Effect> effects{{"receive", Effect::receive},
                                                     {"move", Effect::move},
                                                     {"warp", Effect::warp},
                                                     {"changeGrade", Effect::changeGrade},
                                                     {"buff", Effect::buff}};
  if (lines.size() != 2) return {};
  const SKILL_SCRIPT& action = lines[1];
  if (!effects.contains(action.name)) return {};

  CardScript card;
  readSelection(lines[0], card);
  card.effect = effects.at(action.name);
  card.amount = number(action, action.args.size() - 1);
  if (card.effect == Effect::buff) {
    card.buffType = number(action, 0);
    card.turns = number(action, 1);
  }
  return card;
}

}  // namespace servers
