#include "app/guild_support_json.h"

void ParseJson(data::JsonNode node, GuildRaidSupportSkill& lent) {
  USER_ITEM_SKILL& skill = lent.skill;
  node.read("accountSeq", lent.userSeq);
  node.read("seq", skill.seq);
  node.read("id", skill.iteminfo_skill_ID);
  node.read("exp", skill.enchant_exp);
  node.read("grade", skill.grade);
  node.read("enchantAbilityID", skill.enchantAbilityID);
  node.read("subEnchantAbilityID", skill.subEnchantAbilityID);
  node.read("imprintID", skill.imprintID);
  node.read("imprintLevel", skill.imprintLevel);
  node.read("transcendAbilityID1", skill.transcendAbilityID1);
  node.read("transcendAbilityID2", skill.transcendAbilityID2);
  node.read("transcendExp", skill.transcendExp);
}

void ParseJson(data::JsonNode node, GuildRaidSupportGoods& lent) {
  USER_ITEM_GOODS& goods = lent.goods;
  node.read("accountSeq", lent.userSeq);
  node.read("seq", goods.seq);
  node.read("id", goods.iteminfo_ID);
  goods.exp = node["exp"].toInt();
  node.read("grade", goods.grade);
  node.read("imprintID", goods.imprintID);
  node.read("imprintLevel", goods.imprintLevel);
  node.read("transcend_ability", goods.transcend_ability);
  node.read("transcend_grade", goods.transcend_grade);
}
