// What rows make of their files, and what they answer.
#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "data/records/named_fields.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_event.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guide.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_popup_store.h"
#include "data/records/rows_shop.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/rows_theme_map.h"
#include "data/records/rows_tournament.h"
#include "testing/log_watch.h"

namespace {

// The row that a file with these texts and numbers holds. Other fields are 0 or empty.
template <class Row>
Row fromFile(const std::map<std::string_view, std::string_view>& values) {
  // Only gathers the given texts, set by field name, and is not what the caller gets.
  Row source;
  size_t found = 0;
  const data::NamedFields::Each set = [&](const data::Field& field) {
    const auto value = values.find(field.name);
    if (value == values.end()) return;
    field.set(value->second);
    ++found;
  };
  data::NamedFields walk(set);
  source.fields(walk);
  // Catches a misspelled or renamed field, which would otherwise be left out silently: one wrong
  // name among two gives 1 against 2.
  EXPECT_EQ(found, values.size());
  Row row;
  // Going through bytes into a fresh row runs the converters as a real file would, and also fills
  // members that are made on reading, such as SKILLCARD_EDITION_INFO::index.
  data::decode(row, data::encode(source));
  return row;
}

TEST(Rows, TextsBecomeWhatTheGameUses) {
  // What is no number becomes 0 and keeps its place here, so 5 stays at index 2. The skillIDList
  // at the end of this test drops it instead.
  const auto goods = fromFile<ITEM_GOODS>({{"dataArgs", "3,x,5"}});
  EXPECT_EQ(std::vector(goods.dataArgs.begin(), goods.dataArgs.begin() + 4),
            (std::vector<int32_t>{3, 0, 5, 0}));
  EXPECT_EQ(fromFile<ITEM_CRAFT>({{"endTime", "0"}}).endTime, -1);

  EXPECT_EQ(fromFile<ContentLevelLimitInfo>({{"type", "LL_GUILD"}}).type, 1);
  // The name has to be complete: without its "LL_" it is unknown and gives -1.
  EXPECT_EQ(fromFile<ContentLevelLimitInfo>({{"type", "GUILD"}}).type, -1);
  EXPECT_EQ(fromFile<GUIDE_CTRL_INFO>({{"eContent", "Shop"}}).eContent, EContent::Shop);
  // Names are case sensitive, and an unknown one gives None. A number is accepted as well, as the
  // next line shows.
  EXPECT_EQ(fromFile<GUIDE_CTRL_INFO>({{"eContent", "shop"}}).eContent, EContent::None);
  EXPECT_EQ(fromFile<GUIDE_CTRL_INFO>({{"eContent", "47"}}).eContent, EContent::PetLang);

  const auto map = fromFile<MAP_PROB_INFO>({{"levels", "3;10"}});
  EXPECT_EQ(std::pair(map.minLevel(), map.maxLevel()), std::pair(3, 10));
  // A missing second number gives -1 here, unlike editionRange, which gives 0 and 0.
  EXPECT_EQ(fromFile<MAP_PROB_INFO>({{"levels", "3"}}).maxLevel(), -1);
  EXPECT_EQ(*fromFile<MAP_BUFF_SLOT_DATA>({{"_buffSlotResourceName", " slot "}})._buffSlotResourceName,
            "slot");
  EXPECT_EQ(*fromFile<EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO>({{"skillIDList", "12;x;15"}}).skillIDList,
            (std::vector<int32_t>{12, 15}));
}

TEST(Rows, KeysAreMadeOfTheFieldsThatTheirFilesHold) {
  // The rows below name no editions for their three items, and editionRange logs this error for a
  // text with fewer than two numbers.
  allowError("edition value wrong");
  // The start is 1709251200 in seconds, followed by the number padded to "07".
  EXPECT_EQ(fromFile<SKILLCARD_EDITION_INFO>({{"number", "7"}, {"startTime", "2024-03-01 00:00:00"}}).index,
            "170925120007skilledition");
  // Reads as -1 and 12: without a start the key begins with -1, and two digits need no padding.
  EXPECT_EQ(fromFile<SKILLCARD_EDITION_INFO>({{"number", "12"}, {"startTime", "-1"}}).index,
            "-112skilledition");
  const std::map<std::string_view, std::string_view> reward = {{"rewardInfo.reward_ItemType", "9"},
                                                               {"rewardInfo.reward_iteminfoID", "1001"}};
  // The type 9 and the id 1001 follow a -1 that no text here sets, with nothing between them. The
  // second row adds "skill", so the same reward gives a different key there.
  EXPECT_EQ(fromFile<COMPLETE_ITEM_LIMIT_INFO>(reward).index, "-191001");
  EXPECT_EQ(fromFile<COMPLETE_ITEM_LIMIT_SKILL_INFO>(reward).index, "-191001skill");
}

TEST(Rows, ListsOfLandmarksMustBeWhole) {
  const char* ten = "1;2;3;4;5;6;7;8;9;10";
  const auto landmark = fromFile<ITEM_LANDMARK>({{"abilityIds", ten},
                                                 {"abilityPercents", ten},
                                                 {"breakThroughAbility", "7;1.5"},
                                                 {"abilityCondition", "4;5"}});
  EXPECT_EQ(landmark.abilityIds[9], 10);
  EXPECT_EQ(*landmark.breakThroughAbility, std::pair(7, 1.5));
  EXPECT_EQ(landmark.abilityConditionValue2(), 5);
  // Ten ids with only two percents are refused as a whole, and no shorter list results.
  EXPECT_THROW(fromFile<ITEM_LANDMARK>({{"abilityIds", ten}, {"abilityPercents", "1;2"}}),
               std::invalid_argument);
}

TEST(Rows, MapSkinsHaveTheirOwnCount) {
  MAP_SKIN_ROW none, two;
  two.count = 2;
  two.skins.resize(2);
  two.skins[1].rate = 5;
  auto bytes = data::encode(none);
  // A row without skins is its 16 fixed bytes, and each skin adds 68.
  EXPECT_EQ(bytes.size(), 16u);
  const auto more = data::encode(two);
  bytes.insert(bytes.end(), more.begin(), more.end());
  // Byte 4 of the second row, which starts at 16. The flag belongs to the row, yet it is asked of
  // a skin below, so reading has to hand it on.
  bytes[16 + 4] = 1;  // useVignetting of the second row
  // decode returns the offset behind the row it has read. Rows differ in length, so this is the
  // only way to find the next one.
  const size_t next = data::decode(none, bytes);
  EXPECT_TRUE(none.skins.empty());
  EXPECT_EQ(data::decode(two, bytes, next), 16u + 16 + 2 * 68);
  EXPECT_EQ(two.skins[1].rate, 5);
  EXPECT_TRUE(two.skins[1].useVignetting);
  EXPECT_FALSE(two.skins[1].useThirdSound);
}

TEST(Rows, TournamentStagesStandInReverse) {
  std::vector<uint8_t> bytes(124);
  // Writes 1 to 9 as the low bytes of nine little-endian int64_t from offset 36: start and end of
  // four stages in turn, then the end of the match.
  for (int i = 0; i < 9; ++i) bytes[36 + 8 * i] = static_cast<uint8_t>(i + 1);
  LEAGUE_TOURNAMENT_TIME_INFO times;
  data::decode(times, bytes);
  // The first pair in the file, 1 and 2, lands at index 3, and the last, 7 and 8, at index 0.
  EXPECT_EQ(times.stageStartTime, (std::array<int64_t, 4>{7, 5, 3, 1}));
  EXPECT_EQ(times.stageEndTime, (std::array<int64_t, 4>{8, 6, 4, 2}));
  EXPECT_EQ(times.matchEndTime, 9);
}

TEST(Rows, OffersLeaveOutWhatIsNotForSale) {
  const auto prices = fromFile<SUB_DOLLAR_PRICING_INFO>({{"_productID", "Gem_1"},
                                                         {"places[0]._currency", "-1"},
                                                         {"places[0]._displayPrice", "1"},
                                                         {"places[1]._currency", "EUR"},
                                                         {"places[1]._displayPrice", "0.99"},
                                                         {"places[2]._currency", "USD"},
                                                         {"places[2]._displayPrice", "-1"}});
  EXPECT_EQ(*prices._productID, "gem_1");
  // The first place has no currency and the third no price, both marked by -1. Both are left out,
  // so the second place moves up to index 0. Its currency has become lower case, as the product id
  // has.
  const auto& first = prices._pricingInfoList.at(0);
  EXPECT_EQ(*first._currency, "eur");
  EXPECT_EQ(first._displayPrice, "0.99");
  for (const auto& price : prices._pricingInfoList) EXPECT_NE(*price._currency, "usd");

  SMART_POPUP_STORE_PACKAGE_INFO offer;
  offer.rewardItemInfos = {{{2, 1, 300}, {9, 1001, 1}, {-1, -1, 0}, {-1, -1, 0}, {-1, -1, 0}}};
  // The entry {2, 1, 300} is not listed but shows up in GetBonusCashValue, and those with -1 are
  // empty slots. Only the item 1001 remains. ASSERT stops the test here if the list is empty,
  // before the next line indexes it.
  ASSERT_EQ(offer.GetRewardItemInfos().size(), 1u);
  EXPECT_EQ(offer.GetRewardItemInfos()[0].reward_iteminfoID, 1001);
  EXPECT_EQ(offer.GetBonusCashValue(), 300);
}

TEST(Rows, PricesRiseWithPurchases) {
  GACHA_MALL_INFO draw;
  draw.priceItemValue = 100;
  // Without an increase the number of purchases does not matter.
  EXPECT_EQ(draw.GetBuyValue(3), 100);
  draw.priceCountIncreaseValue = 10;
  draw.priceCountMax = 5;
  // 100 + 3 * 10 = 130. From the fifth purchase on the price stays at 100 + 5 * 10 = 150.
  EXPECT_EQ(draw.GetBuyValue(3), 130);
  EXPECT_EQ(draw.GetBuyValue(9), 150);
}

TEST(Rows, EnhancedBlocksCostMoreWithEachLevel) {
  const auto block = fromFile<BLOCK_ENHANCE_LEVEL_EXP>({{"_dicExps", "10;20;30"}, {"_dicPrices", "5;6;7"}});
  EXPECT_EQ(block.MaxLevel(), 3);
  // The level is the index into the list: going from 2 to 3 costs the third entry. At the highest
  // level nothing follows, so both the exp and the price are 0.
  EXPECT_EQ(block.GetNextExp(2), 30);
  EXPECT_EQ(block.GetNextExp(3), 0);
  EXPECT_EQ(block.GetNextPrice(0).value, 5);
  EXPECT_EQ(block.GetNextPrice(3).value, 0);
  // Adds up what the levels so far have cost: 10 + 20 = 30. A level beyond the last counts as the
  // last, which gives 60.
  EXPECT_EQ(block.GetResetPieceCount(2), 30);
  EXPECT_EQ(block.GetResetPieceCount(9), 60);
}

constexpr int64_t day = TimeManager::DAY_SEC, hour = TimeManager::HOUR_SEC;
// The epoch began on a Thursday, so three days later is a Sunday. Adding n days gives weekday n,
// with Sunday as 0.
constexpr int64_t sunday = 3 * day;  // 4 January 1970

TEST(Rows, HotTimesEndAtMidnight) {
  HOTTIME_SETTING hot;
  // Changes the shared hot, so a startTime set later holds for the calls after it.
  const auto open = [&](int start, int end, int at) {
    hot.startHour = start;
    hot.endHour = end;
    return hot.IsInTime(sunday + at * hour);
  };
  EXPECT_TRUE(open(10, 12, 10));
  // The start hour is inside and the end hour outside. An end of -1 or one equal to the start
  // never opens.
  EXPECT_FALSE(open(10, 12, 12));
  EXPECT_FALSE(open(10, -1, 11));
  EXPECT_FALSE(open(10, 10, 10));
  EXPECT_TRUE(open(0, 2, 1));
  EXPECT_TRUE(open(22, 2, 23));
  EXPECT_TRUE(open(22, 0, 23));
  // An end before the start runs to midnight only: 22 to 2 is open at 23 but closed at 1.
  EXPECT_FALSE(open(22, 2, 1));
  // The date limits the hours too: at 10 the setting has not begun, at 11 it has.
  hot.startTime = sunday + 11 * hour;
  EXPECT_FALSE(open(10, 12, 10));
  EXPECT_TRUE(open(10, 12, 11));
}

TEST(Rows, AdvertsRunBetweenTheirTimes) {
  ADS_INFO ad;
  // Without times an advert is open. Each time set narrows this, with the start inside and the end
  // outside.
  EXPECT_TRUE(ad.IsOpen(5));
  ad.startTime = 100;
  EXPECT_FALSE(ad.IsOpen(99));
  EXPECT_TRUE(ad.IsOpen(100));
  ad.endTime = 200;
  EXPECT_FALSE(ad.IsOpen(200));
}

TEST(Rows, TheHardcoreModeRunsOnSomeDaysOfTheWeek) {
  HARDCORE_CONFIG play;
  play.startSecond = 60;
  const auto daysToNext = [&](int from, int to, int today) {
    play.startDay = from;
    play.endDay = to;
    // Removes the 60 seconds of startSecond and the Sunday, which leaves whole days, and then
    // subtracts today.
    return (play.FindNextPlayStartTime(sunday + today * day + 5 * hour) - 60 - sunday) / day - today;
  };
  // Today does not count, since at 5 o'clock its start is past: on day 1 of 1 to 3 the next is day
  // 2. On day 3 it is day 1 of the next week, 8 - 3 = 5.
  EXPECT_EQ(daysToNext(1, 3, 1), 1);
  EXPECT_EQ(daysToNext(1, 3, 3), 5);
  EXPECT_EQ(daysToNext(3, 5, 0), 3);
  EXPECT_EQ(daysToNext(3, 3, 3), 7);
  EXPECT_EQ(daysToNext(5, 1, 5), 1);  // across the week's end
  EXPECT_EQ(daysToNext(5, 1, 1), 4);
  // The last call left the range at 5 to 1, which covers days 5, 6, 0 and 1.
  EXPECT_FALSE(play.IsPlayDayOfWeek(3));
  EXPECT_EQ(play.GetPlayTime(sunday + 5).first, sunday + 60);
}

TEST(Rows, BenefitsGoToTheClassesThatHaveThem) {
  MEMBERSHIP_BENEFITS_ROW row;
  row.classValue = {-1, 0, 5, -1, 2};
  MEMBERSHIP_BENEFITS_GROUP group;
  group.AddRow(row);
  // The index is the class. Classes 0 and 3 have -1 and get no row, and 9 lies beyond the five
  // values and is answered with an empty list.
  EXPECT_TRUE(group[0].empty());
  EXPECT_TRUE(group[3].empty());
  EXPECT_TRUE(group[9].empty());
  ASSERT_EQ(group[2].size(), 1u);
  // A row in the group carries the one value of its class and no longer all five.
  EXPECT_EQ(group[2][0].classValue, 5);
}

TEST(Rows, RecipesNameTheirSprite) {
  // Each entry is an id with its count in brackets.
  POTION_SHOP_RECIPE recipe = fromFile<POTION_SHOP_RECIPE>({{"groupId", "2"}, {"dataList", "101(2);102(1)"}});
  EXPECT_EQ(recipe.dataList[0].count, 2);
  EXPECT_EQ(recipe.dataList[1].id, 102);
  EXPECT_EQ(recipe.EffectSpriteName(), "");
  recipe.resource = "potion_mint_big";
  // The middle part of the resource, "mint", follows "Potion_" and a letter for the group: R for
  // 1, G for 2 and Y for 4. Groups 0 and 5 add none.
  for (const auto& [group, name] : {std::pair{0, "Potion_mint"},
                                    {1, "Potion_Rmint"},
                                    {2, "Potion_Gmint"},
                                    {4, "Potion_Ymint"},
                                    {5, "Potion_mint"}}) {
    recipe.groupId = group;
    EXPECT_EQ(recipe.EffectSpriteName(), name);
  }
}

TEST(Rows, KitsSmeltTheGoodsOfTheirEditions) {
  ITEM_GOODS goods, kit;
  goods.grade = kit.fixedSmeltGrade = 4;
  goods.edition = 2;
  kit.fixedSmeltEditionMax = 3;
  // The grades are equal, and edition 2 lies between the kit's minimum, still unset, and its
  // maximum of 3.
  EXPECT_TRUE(goods.IsFixedSmeltKit(kit));
  kit.equipFlag = Define::GOODS_EQUIP_FLAG::EQUIP;
  EXPECT_FALSE(goods.IsFixedSmeltKit(kit));
  kit.equipFlag = Define::GOODS_EQUIP_FLAG::EDITION_NAME_KIT;
  // The range now starts at 3, above the edition of the goods.
  kit.fixedSmeltEditionMin = 3;
  EXPECT_FALSE(goods.IsFixedSmeltKit(kit));
}

}  // namespace
