#include "data/records/web_guild.h"

#include "data/records/names.h"
#include "data/records/received_json.h"
#include "data/records/web_user.h"

void GuildInfo::ParseJson(data::JsonNode node) {
  READ(node, guild_seq, guildname, account_seq, nickname, user_count_cur, user_count_max);
  notice = data::plainText(node.textAt("notice"));
  about = data::plainText(node.textAt("about"));
  READ(node, join_flag, mcc, rank, week_rankname, week_rankpoint, op_rankname, op_rankpoint, guild_exp,
       prevRank, prevRankScore, equip_skin_id, guild_skin_reset_time, raidRank, raidPoint);
  skin_id_list.clear();
  // Without its looks a guild is still a guild.
  data::Entries()([&] {
    data::each(node["skin_id_list"],
               [this](data::JsonNode skin) { skin.read("skin_id", skin_id_list.emplace_back()); });
  });
}

void GuildUserInfo::ParseJson(data::JsonNode node) {
  READ(node, seq, guild_seq, account_seq, nickname, grade, exp, login_time, logout_time, picture_url,
       picture_reject_flag, iteminfo_char_ID, mcc, stamp_time, week_rankname, week_rankpoint, reward_rankname,
       donate_point, rank, rank_point, LadderPlayCnt, op_rankname, op_rankpoint, sex, vip_exp, join_time,
       participate_guild_game, pin, charSkinID);
  node.read("guildcoin_donate_count", guildCoin_donate_count);
  node.read("guildcoin_donate_time", guildCoin_donate_time);
  node.read("guildexp_play_count", guildExp_play_count);
  node.read("guildexp_play_time", guildExp_play_time);
}

void GuildUserInfo::ParseRaidUserInfo(data::JsonNode node) {
  grade = GUILD_USER_GRADE::GUILD_USER_USER;
  READ(node, nickname, exp, mcc, login_time, logout_time, picture_url, picture_reject_flag, rank);
  node.read("guildseq", guild_seq);
  node.read("guildname", guidName);
  node.read("userkey", account_seq);
  rank_point = node["rankpoint"].toLongTruncated();
  READ(node, sex, vip_exp, detail_info_type, friend_search_flag, LadderPlayCnt, raidRank, raidPoint);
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
  READ(node, totalRankerCount, thisWeekStartTime, thisWeekEndTime, nextWeekStartTime, curRankName,
       curOpRankName, nextOpRankName, rewardHour);
  const auto windows = node["matchableSeconds"].elements();
  for (size_t i = 0; i < std::min(windows.size(), matchableSeconds.size()); ++i)
    matchableSeconds[i].ParseJson(windows[i]);
}

void GuildWeekRankInfo::Window::ParseJson(data::JsonNode node) { READ(node, start, end); }

void GuildRankInfo::ParseJson(data::JsonNode node) {
  node.read("lstTopRank", _lstTopRank);
  node.read("lstMyRankAround", _lstMyRankAround);
}

void GuildHistoryInfo::ParseJson(data::JsonNode node) {
  READ(node, type, dateTime, userKey, guildname, nickname, kickerNickName, loseguildname, vey, stampLevel,
       shopLevel, emblemID, emblemLevel, guildLevel);
  mercenaryName = data::plainText(node.textAt("mercenaryName"));
  READ(node, skinID);
}

void GuildBoardInfo::ParseJson(data::JsonNode node) {
  READ(node, userKey);
  comment = data::plainText(node["comment"].toText());
  READ(node, dateTime);
}

void GuildStampInfo::ParseJson(data::JsonNode node) { READ(node, standard_stamp_time, count); }

void GuildRaidContributionInfo::ParseJson(data::JsonNode node) { READ(node, userKey, rank, rankpoint); }

void GuildRaidRankerUseEquipInfo::ParseJson(data::JsonNode node) {
  READ(node, accountSeq, characterID, diceID);
  for (size_t i = 0; i < skillID.size(); ++i) node.read("skillID" + std::to_string(i + 1), skillID[i]);
  for (size_t i = 0; i < goodsID.size(); ++i) node.read("goodsID" + std::to_string(i + 1), goodsID[i]);
}
