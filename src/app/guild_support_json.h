// How the guild service tells of the items that are lent to a raid.
#pragma once

#include "app/guild_support_items.h"
#include "data/records/json_node.h"

void ParseJson(data::JsonNode node, GuildRaidSupportSkill& lent);
void ParseJson(data::JsonNode node, GuildRaidSupportGoods& lent);
