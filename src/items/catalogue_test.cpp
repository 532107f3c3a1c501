// The items that come with the game, as a player sees them.
#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/records.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_tip.h"
#include "data/records/stars_of_grade.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/dice_rows/dice_3d.h"
#include "items/icons/alltype_icon.h"
#include "items/info/item_places.h"
#include "items/owned/inventory.h"
#include "items/player_display.h"
#include "items/test_sheet.h"
#include "servers/owned_items.h"
#include "text/string_manager.h"
#include "ui/item_models.h"
#include "widgets/label.h"

namespace {

using engine::Object;
using Item = ITEM_alltype_icon::Item;
using enum Define::ITEM_TYPE::Type;

// Passes, subscriptions and the like: what sells or sends them shows their contents instead.
const std::set<int32_t> neverShown{ITEM_TYPE_DUST,
                                   ITEM_TYPE_PACKAGE,
                                   ITEM_TYPE_DAY_PASS,
                                   ITEM_TYPE_TIMEBOX,
                                   ITEM_TYPE_CHARACTER_HIDDEN_CARD,
                                   ITEM_TYPE_PURCHASE_MISSION,
                                   ITEM_TYPE_TOPAZ_SUBSCRIPTION,
                                   ITEM_TYPE_SELECT_GACHA,
                                   ITEM_TYPE_SKILLCARD_SUBSCRIPTION,
                                   ITEM_TYPE_DAY_PASS_SKILLCARD_TERM,
                                   ITEM_TYPE_GACHA_MILEAGE,
                                   ITEM_TYPE_LEVELUP_PACKAGE,
                                   ITEM_TYPE_DUELIST_PACKAGE,
                                   ITEM_TYPE_BOX_GACHA,
                                   ITEM_TYPE_AD_FREE,
                                   ITEM_TYPE_HARDCORE_TOKEN};
// What to show of the types that have no item 1.
const std::map<int32_t, int32_t> sampleIds{
    {ITEM_TYPE_BADGE, 10001},         {ITEM_TYPE_SKILLCARD_IMPRINT, 2}, {ITEM_TYPE_GOODS_IMPRINT_TICKET, 2},
    {ITEM_TYPE_GOODS_IMPRINT_SUB, 1}, {ITEM_TYPE_PET_TOY, 2},           {ITEM_TYPE_PET_SKILLBOOK, 3},
    {ITEM_TYPE_BLOCK_PIECE, 0},       {ITEM_TYPE_LANDMARK, 10},         {ITEM_TYPE_LANDMARK_TICKET, 0},
    {ITEM_TYPE_LANDMARK_EXP, 0},      {ITEM_TYPE_LANDMARK_BRICK, 0}};
int32_t sampleOf(int32_t type) { return sampleIds.contains(type) ? sampleIds.at(type) : 1; }
std::string nameOf(int32_t type) { return constantsOf(ITEM_TYPE_BEGIN).name(type); }

struct Catalogue : ItemSheet {
  int placed = 0;
  // A new place on the sheet, which has rows of thirteen.
  Object& next() {
    const int at = placed++;
    return place(at % 13 * 97.f - 582, 306 - at / 13 * 102.f);
  }
  ITEM_alltype_icon& show(const Item& item) {
    auto& icon = ITEM_alltype_icon::at(next());
    icon.Initialize(item);
    return icon;
  }
  void turnThePage(const std::string& name) {
    pass(0.1f);
    picture(name);
    sheet->destroyNow();
    placed = 0;
  }
  // The pictures that are visible and exist.
  static std::multiset<std::string> picturesOf(const Object& object) {
    std::multiset<std::string> paths;
    for (const auto& texture : object.allInChildren<widget::Texture>())
      if (texture->texture()) paths.insert(texture->path());
    for (const auto& sprite : object.allInChildren<widget::Sprite>())
      if (sprite->valid() && sprite->object().name() == "icon") paths.insert(sprite->name());
    return paths;
  }
  void expectIcon(const Item& item, std::string_view picture, int stars) {
    const Object& icon = show(item).object();
    EXPECT_TRUE(picturesOf(icon).contains("Sprite" + std::string(picture))) << picture;
    EXPECT_EQ(shownBelow(*icon.find(item.itemType == ITEM_TYPE_CHARACTER ? "character" : "star")) -
                  (item.itemType == ITEM_TYPE_CHARACTER),
              stars)
        << picture;
  }
};

TEST_F(Catalogue, TheIconOfEveryItemType) {
  for (int32_t type = ITEM_TYPE_CASH; type < ITEM_TYPE_END; ++type) {
    auto& icon = show({.itemType = type, .itemInfoID = sampleOf(type), .grade = 1});
    EXPECT_EQ(picturesOf(icon.object()).empty(), neverShown.contains(type))
        << nameOf(type) << " needs a picture: docs/add-a-kind-of-item.md";
    if (!neverShown.contains(type)) continue;
    icon.object().setActive(false);
    --placed;
  }
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems)
    EXPECT_TRUE(picturesOf(show({.itemType = ITEM_TYPE_DECORATION, .itemInfoID = row.id}).object())
                    .contains(std::string(row.IconPath())))
        << row.id;
  for (const int32_t capsule : {10001, 20001, 30001, 40001, 90001})
    EXPECT_EQ(picturesOf(show({.itemType = ITEM_TYPE_CAPSULE, .itemInfoID = capsule}).object()).size(), 1u);
  turnThePage("every_item_type");
}

// Without texts each name and description is the key of its own.
TEST(ItemTypes, SayInEachLanguageWhatTheyAreCalledAndFor) {
  using Languages = ResourceManager::LANGUAGE_TYPE;
  StringManager& texts = StringManager::Instance();
  const auto saidOf = [&](int32_t type) {
    const auto about = GetItemPlaceInfo(type, sampleOf(type));
    return std::array{texts.GetItemTypeString(type, sampleOf(type)),
                      about ? about->_itemGetPlaceInfoDesc : std::string()};
  };
  std::map<int32_t, std::array<std::string, 2>> keys;
  texts.Clear();
  for (int32_t type = ITEM_TYPE_CASH; type < ITEM_TYPE_END; ++type)
    if (!neverShown.contains(type) && type != ITEM_TYPE_SKILLCARD_MIX)  // nothing gives one
      keys[type] = saidOf(type);
  int languages = 0;
  for (int32_t language = 0; language < Languages::LT_MAX; ++language) {
    const std::string name(ResourceManager::GetLanguage(language));
    if (!engine::assets::exists("Data_String/String_" + name, "bytes")) continue;
    ++languages;
    texts.Clear();
    texts.BinaryReaderToStringInfo(*engine::assets::bytes("Data_String/String_" + name), true, false);
    for (const Currency& currency : currencies())
      for (const char* text : {currency.full, currency.lacking, currency.name, currency.missing})
        EXPECT_TRUE(!text || texts.IsStringKeyValid(text)) << text << " has no text in \"" << name << '"';
    for (const auto& [type, key] : keys) {
      const auto said = saidOf(type);
      for (size_t i : {0, 1})
        EXPECT_TRUE(!said[i].empty() && said[i] != key[i])
            << nameOf(type) << " needs a " << (i == 0 ? "name" : "description") << " in \"" << name
            << "\": docs/add-a-kind-of-item.md";
    }
  }
  EXPECT_GE(languages, 2);
}

TEST_F(Catalogue, AllThatTheServerListsIsDrawnWithItsPictureStarsAndCount) {
  const auto& listed = player().state<servers::Belongings>();
  ASSERT_EQ(inventory()._characterList.size(), listed.characters.size());
  std::set<int32_t> grades;
  for (const USER_ITEM_CHARACTER& one : listed.characters) {
    const Character& held = *inventory().GetCharacter(one.seq, true);
    // Up to five plain stars, from gold on one large star, with a plus where the grade has one. Six stars are
    // plain again.
    const bool isPlus = held._isPlus();
    constexpr int32_t firstMetal = 4, sixStars = 7;
    int stars = 1 + isPlus;
    if (one.grade < firstMetal) stars = starsOfGrade(one.grade);
    if (one.grade == sixStars && !isPlus) stars = 6;
    expectIcon(
        {.itemType = ITEM_TYPE_CHARACTER, .itemInfoID = held.iteminfo_char_ID(), .grade = held.grade()},
        tables()._itemCharacterMap.find(one.iteminfo_char_ID)->portraitName, stars);
    EXPECT_GE(held._level(), 1);
    grades.insert(held.grade());
  }
  EXPECT_EQ(grades.size(), 11u);
  for (const USER_ITEM_DICE& one : listed.dice)
    expectIcon({.itemType = ITEM_TYPE_DICE,
                .itemInfoID = one.iteminfo_dice_ID,
                .grade = inventory().GetDiceEnchantGrade(one.iteminfo_dice_ID)},
               tables()._itemDiceMap.find(one.iteminfo_dice_ID)->prefabName, int(one.enchant_value) + 1);
  for (const USER_ITEM_OTHER& one : player().state<servers::Keepsakes>().others) {
    const auto held = inventory().GetOtherItem(one.seq);
    ASSERT_TRUE(held) << one.itemtype;
    auto& icon = show({.itemType = held->itemtype, .itemInfoID = held->iteminfo_ID});
    icon.SetCountText(std::to_string(held->value));
    EXPECT_FALSE(picturesOf(icon.object()).empty()) << one.itemtype << ' ' << one.iteminfo_ID;
    const auto count = icon.object().find("item/count")->get<widget::Label>();
    EXPECT_EQ(count->text(), std::to_string(one.value));
    for (const auto& image : icon.object().allInChildren<widget::Image>())
      EXPECT_GT(count->depth(), image->depth()) << "hidden behind " << image->object().name();
  }
  turnThePage("account_characters_dice_and_others");

  ASSERT_EQ(inventory()._skillCardList.size(), listed.skillCards.size());
  for (size_t i = 0; const auto& held : inventory()._skillCardList) {
    const ITEM_SKILLCARD& row = *tables()._itemSkillCardMap.find(listed.skillCards[i++].iteminfo_skill_ID);
    expectIcon({.itemType = ITEM_TYPE_SKILLCARD, .itemInfoID = held->iteminfo_skill_ID()}, row.spriteName,
               std::min(row.level, 6));
  }
  ASSERT_EQ(inventory()._lstGoods.size(), listed.goods.size());
  for (size_t i = 0; const auto& held : inventory()._lstGoods) {
    const ITEM_GOODS& row = *tables()._itemGoodsMap.find(listed.goods[i++].iteminfo_ID);
    expectIcon({.itemType = ITEM_TYPE_GOODS, .itemInfoID = held->_id()}, row.mail_DisplayResource,
               starsOfGrade(row.grade));
  }
  turnThePage("account_cards_and_goods");
}

TEST_F(Catalogue, EveryDiceRollsWithAModelOfItsOwn) {
  std::set<std::string> models;
  for (int i = 0; const ITEM_DICE& row : tables()._itemDiceMap) {
    const auto model = util::GetDiceResourceObject(tables().GetDicePrefab(row.itemInfoID)->prefabName[0]);
    EXPECT_TRUE(!model.isCommon && models.insert(model.path).second) << row.itemInfoID;
    EXPECT_TRUE(engine::assets::hasTemplate(util::GetDiceRollBounceEffectPrefab(row.itemInfoID, false)));
    auto& pair = GUI3DDice::at(place(i % 5 * 245.f - 490, 220 - i / 5 * 230.f));
    pair.SetDice3D_Model(row);
    for (const std::string side : {"dice_left", "dice_right"})
      EXPECT_TRUE(pair.object().find(side + "/dice_r" + model.path.substr(model.path.rfind('/'))))
          << side << ' ' << row.itemInfoID;
    ++i;
  }
  pass(2);
  picture("every_dice");
}

TEST_F(Catalogue, ACardSaysWhatItsScriptDoes) {
  for (const ITEM_SKILLCARD& row : tables()._itemSkillCardMap) {
    const auto& script = *row.scriptListWhenUseSkill;
    ASSERT_EQ(script.size(), 2u) << row.id;
    const std::string text = strings().GetSkillCardDesc(row, {});
    EXPECT_EQ(text.find('{'), text.npos) << text;
    if (script[1].name == "warp") continue;
    const int amount = std::abs(std::stoi(script[1].args.back()));
    if (amount == 100 && text.find("no toll") != text.npos) continue;  // told in words
    EXPECT_NE(text.find(std::to_string(amount)), text.npos) << text;
  }
}

TEST_F(Catalogue, RanksFlagsAndStrangersHaveTheirPictures) {
  using Set = void (*)(Object&, int64_t);
  std::set<std::string> medals;
  for (const Set set : std::initializer_list<Set>{
           [](Object& row, int64_t rank) { util::SetRank(row, rank); },
           [](Object& row, int64_t rank) { util::SetRank(row, rank, true); }, util::SetRaidScoreRank,
           [](Object& row, int64_t rank) { util::SetJackpotRank(row, rank, false); },
           [](Object& row, int64_t rank) { util::SetHardcoreRank(row, rank, 100); }})
    for (const auto& [rank, number] : {std::pair{0, "-"}, {1, ""}, {2, ""}, {3, ""}, {4, "4"}}) {
      Object& row = *widget::addTemplate(next(), "Prefab/ITEM_RANK");
      set(row, rank);
      const auto label = row.inChildren<widget::Label>();
      EXPECT_EQ(label ? label->text() : "", number);
      EXPECT_EQ(picturesOf(row).size(), label ? 0u : 1u) << rank;
      medals.merge(picturesOf(row));
    }
  EXPECT_EQ(medals.size(), 15u);

  const auto frame = [&](int height) {
    auto& texture = next().add<widget::Texture>();
    texture.setSize(90, height);
    texture.setDepth(5);
    return engine::Ref<widget::Texture>(&texture);
  };
  for (const NationalFlagInfo& country : tables()._dicNationalFlag)
    for (const bool isLarge : {false, true}) {
      const auto flag = frame(60);
      util::SetNationalFlag(flag, country.mcc, isLarge);
      EXPECT_TRUE(flag->texture()) << country.mcc;
    }
  const auto stranger = frame(90);
  util::SetUserPic(stranger, 987654, nullptr);
  EXPECT_TRUE(stranger->texture());
  turnThePage("medals_and_flags");
}

}  // namespace
