#include "data/records/web_guild.h"

void GuildInfo::ParseJson(data::JsonNode node) {
  node.read("guild_seq", guild_seq);
  node.read("guildname", guildname);
  node.read("account_seq", account_seq);
  node.read("nickname", nickname);
  node.read("user_count_cur", user_count_cur);
  node.read("user_count_max", user_count_max);
  node.read("notice", notice);
  node.read("about", about);
  node.read("join_flag", join_flag);
  node.read("mcc", mcc);
  node.read("rank", rank);
  node.read("week_rankname", week_rankname);
  node.read("week_rankpoint", week_rankpoint);
  node.read("op_rankname", op_rankname);
  node.read("op_rankpoint", op_rankpoint);
  node.read("guild_exp", guild_exp);
  node.read("prevRank", prevRank);
  node.read("prevRankScore", prevRankScore);
  node.read("equip_skin_id", equip_skin_id);
  node.read("guild_skin_reset_time", guild_skin_reset_time);
  node.read("raidRank", raidRank);
  node.read("raidPoint", raidPoint);
  for (std::string* text : {&notice, &about})
    if (*text == "null") text->clear();
  skin_id_list.clear();
  for (const data::JsonNode skin : node["skin_id_list"].elements())
    skin.read("skin_id", skin_id_list.emplace_back());
}

void GuildUserInfo::ParseJson(data::JsonNode node) {
  node.read("seq", seq);
  node.read("guild_seq", guild_seq);
  node.read("account_seq", account_seq);
  node.read("nickname", nickname);
  node.read("grade", grade);
  node.read("exp", exp);
  node.read("login_time", login_time);
  node.read("logout_time", logout_time);
  node.read("picture_url", picture_url);
  node.read("picture_reject_flag", picture_reject_flag);
  node.read("iteminfo_char_ID", iteminfo_char_ID);
  node.read("mcc", mcc);
  node.read("stamp_time", stamp_time);
  node.read("week_rankname", week_rankname);
  node.read("week_rankpoint", week_rankpoint);
  node.read("reward_rankname", reward_rankname);
  node.read("donate_point", donate_point);
  node.read("rank", rank);
  node.read("rank_point", rank_point);
  node.read("LadderPlayCnt", LadderPlayCnt);
  node.read("op_rankname", op_rankname);
  node.read("op_rankpoint", op_rankpoint);
  node.read("sex", sex);
  node.read("vip_exp", vip_exp);
  node.read("join_time", join_time);
  node.read("participate_guild_game", participate_guild_game);
  node.read("guildcoin_donate_count", guildCoin_donate_count);
  node.read("guildcoin_donate_time", guildCoin_donate_time);
  node.read("guildexp_play_count", guildExp_play_count);
  node.read("guildexp_play_time", guildExp_play_time);
  node.read("pin", pin);
  node.read("charSkinID", charSkinID);
}

void GuildWeekRankInfo::ParseJson(data::JsonNode node) {
  const auto windows = node["matchableSeconds"].elements();
  for (size_t i = 0; i < std::min(windows.size(), matchableSeconds.size()); ++i)
    matchableSeconds[i].ParseJson(windows[i]);
}

void GuildWeekRankInfo::Window::ParseJson(data::JsonNode node) {
  node.read("start", start);
  node.read("end", end);
}
