#include "data/records/web_guild.h"

#include "data/records/names.h"
#include "data/records/received_json.h"
#include "data/records/web_user.h"

namespace {

// A text that players wrote; empty for a null.
std::string writtenText(data::JsonNode node) { return data::withoutNull(data::plainText(node.toText())); }

}  // namespace

void GuildInfo::ParseJson(data::JsonNode node) {
  node.read("guild_seq", guild_seq);
  node.read("guildname", guildname);
  node.read("account_seq", account_seq);
  node.read("nickname", nickname);
  node.read("user_count_cur", user_count_cur);
  node.read("user_count_max", user_count_max);
  notice = writtenText(node["notice"]);
  about = writtenText(node["about"]);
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
  skin_id_list.clear();
  // Without its looks a guild is still a guild.
  data::Entries()([&] {
    data::each(node["skin_id_list"],
               [this](data::JsonNode skin) { skin.read("skin_id", skin_id_list.emplace_back()); });
  });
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

void GuildUserInfo::ParseRaidUserInfo(data::JsonNode node) {
  grade = GUILD_USER_GRADE::GUILD_USER_USER;
  node.read("guildseq", guild_seq);
  node.read("guildname", guidName);
  node.read("userkey", account_seq);
  node.read("nickname", nickname);
  node.read("exp", exp);
  node.read("mcc", mcc);
  node.read("login_time", login_time);
  node.read("logout_time", logout_time);
  node.read("picture_url", picture_url);
  node.read("picture_reject_flag", picture_reject_flag);
  node.read("rank", rank);
  rank_point = node["rankpoint"].toLongTruncated();
  node.read("sex", sex);
  node.read("vip_exp", vip_exp);
  node.read("detail_info_type", detail_info_type);
  node.read("friend_search_flag", friend_search_flag);
  node.read("LadderPlayCnt", LadderPlayCnt);
  node.read("raidRank", raidRank);
  node.read("raidPoint", raidPoint);
}

void GuildUserInfo::ParseUserInfo(const UserInfo& user) {
  *this = {};
  guild_seq = user.guildseq;
  account_seq = user.userkey();
  nickname = user.nickname;
  exp = user.exp;
  picture_url = user.picture_url;
  mcc = user.mcc;
  grade = GUILD_USER_GRADE::GUILD_USER_USER;
  login_time = user.login_time;
  logout_time = user.logout_time;
  picture_reject_flag = user.picture_reject_flag;
  rank = user.rank;
  rank_point = user.rankpoint;
  sex = user.sex;
  vip_exp = user.vip_exp;
  detail_info_type = user.detail_info_type;
  friend_search_flag = user.friend_search_flag;
  pin = user.pin;
}

void GuildWeekRankInfo::ParseJson(data::JsonNode node) {
  node.read("totalRankerCount", totalRankerCount);
  node.read("thisWeekStartTime", thisWeekStartTime);
  node.read("thisWeekEndTime", thisWeekEndTime);
  node.read("nextWeekStartTime", nextWeekStartTime);
  node.read("curRankName", curRankName);
  node.read("curOpRankName", curOpRankName);
  node.read("nextOpRankName", nextOpRankName);
  node.read("rewardHour", rewardHour);
  const auto windows = node["matchableSeconds"].elements();
  for (size_t i = 0; i < std::min(windows.size(), matchableSeconds.size()); ++i)
    matchableSeconds[i].ParseJson(windows[i]);
}

void GuildWeekRankInfo::Window::ParseJson(data::JsonNode node) {
  node.read("start", start);
  node.read("end", end);
}

void GuildRankInfo::ParseJson(data::JsonNode node) {
  node.read("lstTopRank", _lstTopRank);
  node.read("lstMyRankAround", _lstMyRankAround);
}

void GuildHistoryInfo::ParseJson(data::JsonNode node) {
  node.read("type", type);
  node.read("dateTime", dateTime);
  node.read("userKey", userKey);
  node.read("guildname", guildname);
  node.read("nickname", nickname);
  node.read("kickerNickName", kickerNickName);
  node.read("loseguildname", loseguildname);
  node.read("vey", vey);
  node.read("stampLevel", stampLevel);
  node.read("shopLevel", shopLevel);
  node.read("emblemID", emblemID);
  node.read("emblemLevel", emblemLevel);
  node.read("guildLevel", guildLevel);
  mercenaryName = data::plainText(node["mercenaryName"].toText());
  node.read("skinID", skinID);
}

void GuildBoardInfo::ParseJson(data::JsonNode node) {
  node.read("userKey", userKey);
  comment = data::plainText(node["comment"].toText());
  node.read("dateTime", dateTime);
}

void GuildStampInfo::ParseJson(data::JsonNode node) {
  node.read("standard_stamp_time", standard_stamp_time);
  node.read("count", count);
}

void GuildRaidContributionInfo::ParseJson(data::JsonNode node) {
  node.read("userKey", userKey);
  node.read("rank", rank);
  node.read("rankpoint", rankpoint);
}

void GuildRaidRankerUseEquipInfo::ParseJson(data::JsonNode node) {
  node.read("accountSeq", accountSeq);
  node.read("characterID", characterID);
  node.read("diceID", diceID);
  for (size_t i = 0; i < skillID.size(); ++i) node.read("skillID" + std::to_string(i + 1), skillID[i]);
  for (size_t i = 0; i < goodsID.size(); ++i) node.read("goodsID" + std::to_string(i + 1), goodsID[i]);
}
