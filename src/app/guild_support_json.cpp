/*
 * Fills one lent item from one node: the lender from accountSeq, the item's fields from short keys
 * such as id and exp. IsUsed and the goods' active counts stay untouched, since whoever reads the
 * whole reply must work out the former.
 */
#include "app/guild_support_json.h"

void ParseJson(data::JsonNode node, GuildRaidSupportSkill& lent) {
  USER_ITEM_SKILL& skill = lent.skill;
  node.read("accountSeq", lent.userSeq);
  READ(node, skill.seq);
  node.read("id", skill.iteminfo_skill_ID);
  node.read("exp", skill.enchant_exp);
  READ(node, skill.grade, skill.enchantAbilityID, skill.subEnchantAbilityID, skill.imprintID,
       skill.imprintLevel, skill.transcendAbilityID1, skill.transcendAbilityID2, skill.transcendExp);
}

void ParseJson(data::JsonNode node, GuildRaidSupportGoods& lent) {
  USER_ITEM_GOODS& goods = lent.goods;
  node.read("accountSeq", lent.userSeq);
  READ(node, goods.seq);
  node.read("id", goods.iteminfo_ID);
  goods.exp = node["exp"].toInt();
  READ(node, goods.grade, goods.imprintID, goods.imprintLevel, goods.transcend_ability,
       goods.transcend_grade);
}
