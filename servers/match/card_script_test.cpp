#include "servers/match/card_script.h"

#include <gmock/gmock.h>

#include "data/records/effect_types.h"
#include "data/records/rows_pet.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace servers {
namespace {

using Effect = CardScript::Effect;
using Target = CardScript::Target;

bool says(const std::string& text, int32_t number) {
  static constexpr const char* words[] = {"", "one", "two", "three"};
  const auto value = static_cast<size_t>(std::abs(number));
  return text.find(std::to_string(value)) != text.npos ||
         (value < std::size(words) && text.find(words[value]) != text.npos) ||
         (value == 100 && text.find("no toll") != text.npos);
}

std::vector<const char*> wordsFor(const CardScript& card) {
  switch (card.effect) {
    case Effect::receive:
      return {card.target == Target::bank ? "Get " : "Take "};
    case Effect::move:
      return {card.amount < 0 ? " back" : " on"};
    case Effect::warp:
      return {card.ahead > 0 ? "go to" : "jump to"};
    case Effect::changeGrade:
      return card.amount < 0 ? std::vector{"Lower ", ": -"} : std::vector{"Raise ", ": +", "up to +"};
    case Effect::buff:
      return card.target == Target::user ? std::vector{"less toll", "no toll"}
                                         : std::vector{"toll +", "higher"};
  }
  return {};
}

void expectPromise(const std::optional<CardScript>& card, const std::string& text) {
  ASSERT_TRUE(card) << text;
  const auto words = wordsFor(*card);
  EXPECT_TRUE(std::ranges::any_of(words, [&](const char* word) { return text.find(word) != text.npos; }))
      << text;
  for (const int32_t number : {card->amount, card->turns, card->ahead})
    if (number != 0) EXPECT_TRUE(says(text, number)) << text << ", but " << number;
  EXPECT_EQ(text.find("olour") != text.npos, card->target == Target::group) << text;
  EXPECT_EQ(text.find("nstead of rolling") != text.npos, card->movesUser()) << text;
}

TEST(CardScripts, DoWhatTheTextsOfCardsAndPetsPromise) {
  DataManager::get().LoadData();
  StringManager::Instance().LoadData("en", true);
  for (const ITEM_SKILLCARD& row : tables()._itemSkillCardMap) {
    const auto card = CardScript::of(row.id);
    if (!card && row.scriptListWhenUseSkill->empty()) continue;  // a material
    expectPromise(card, strings().GetSkillCardDesc(row));
    if (tables().GetSkillTransform(row.id))
      expectPromise(CardScript::of(row.id, true), strings().GetSkillCardTransformDesc(row, {}));
  }
  for (const PET_LANG_INFO& row : tables().PetLangInfo)
    expectPromise(CardScript::of(*row.scriptList), text::of(row.desc.view()));
}

}  // namespace
}  // namespace servers
