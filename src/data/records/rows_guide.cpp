#include "data/records/rows_guide.h"

#include "data/records/row_registry.h"
#include "engine/numbers.h"

TABLE_ROWS(GUIDE_TYPE_INFO, GUIDE_SUBTYPE_INFO, GUIDE_LEFTBUTTON_INFO, GUIDE_RLAYOUT_ONE_INFO,
           GUIDE_RLAYOUT_TWO_INFO, GUIDE_RLAYOUT_THREE_INFO, GUIDE_CTRL_INFO)

static constexpr std::array<std::string_view, EContent::PetLang + 1> names = {"None",
                                                                              "GoodsEquip",
                                                                              "GoodsEnchantSmelt",
                                                                              "GoodsTranscend",
                                                                              "GoodsSell",
                                                                              "CharacterEquip",
                                                                              "CharacterEnchant",
                                                                              "CharacterTitle",
                                                                              "CharacterSell",
                                                                              "DiceEquip",
                                                                              "DiceEnchant",
                                                                              "DiceHole",
                                                                              "DiceSell",
                                                                              "SkillEquip",
                                                                              "SkillMix",
                                                                              "SkillEnchant",
                                                                              "SkillTranscend",
                                                                              "SkillEdition",
                                                                              "ResearchCharacter",
                                                                              "ResearchDice",
                                                                              "ResearchGoods",
                                                                              "ResearchSkillCard",
                                                                              "ResearchGuild",
                                                                              "CompleteNormal",
                                                                              "CompleteContinue",
                                                                              "CollectGoods",
                                                                              "CollectSkillCard",
                                                                              "GachaCharacter",
                                                                              "GachaSkill",
                                                                              "GachaGoods",
                                                                              "Shop",
                                                                              "GuildAgit",
                                                                              "GuildCreate",
                                                                              "MiniGameMain",
                                                                              "MiniGameTabtab",
                                                                              "MinigamePenaltykick",
                                                                              "MinigameExpedition",
                                                                              "CharacterTranscend",
                                                                              "GoodsImprint",
                                                                              "skillImprint",
                                                                              "CompleteTransform",
                                                                              "MasteryGoods",
                                                                              "MasteryGoodsDecomposition",
                                                                              "PetHouse",
                                                                              "PetTraining",
                                                                              "MapTuning",
                                                                              "Trial",
                                                                              "PetLang"};

std::string_view guideContentName(int32_t content) {
  return content >= 0 && content < std::ssize(names) ? names[content] : "";
}

int32_t guideContent(std::string_view name) {
  if (const auto number = engine::toNumber<int32_t>(name)) return *number;
  const auto found = std::ranges::find(names, name);
  return found == names.end() ? EContent::None : static_cast<int32_t>(found - names.begin());
}
