/*
 * Parses one object twice, as a skill card and as goods, so that transcendExp shows up only in the
 * card and transcend_grade only in the goods. Numbers come both quoted and bare, and the keys
 * exceed 32 bits.
 */
#include "app/guild_support_json.h"

#include <gtest/gtest.h>

#include <boost/json/parse.hpp>

TEST(GuildSupportJson, LentItemsTakeTheShortKeysAndGoodsStayOffTrial) {
  const boost::json::value told =
      boost::json::parse(R"({"accountSeq": "9000000000", "seq": 8000000000, "id": 7, "exp": "40",
                             "transcend_grade": 2, "transcendExp": 300})");
  GuildRaidSupportSkill card;
  GuildRaidSupportGoods goods;
  ParseJson(told, card);
  ParseJson(told, goods);
  EXPECT_TRUE(card.IsVaild() && goods.IsVaild());
  EXPECT_EQ(std::tuple(card.userSeq, card.skill.seq, card.skill.enchant_exp, card.skill.transcendExp),
            std::tuple(9000000000, 8000000000, 40, 300));
  EXPECT_EQ(std::tuple(goods.userSeq, goods.goods.exp, goods.goods.transcend_grade, goods.goods.trialtime),
            std::tuple(9000000000, 40, 2, -1));
}
