#include "data/records/web_user.h"

#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/web_ranking.h"

UserInfo::UserInfo(const USER_INFO& account)
    : _userkey64(account.accountSeq),
      nickname(account.nickName.str()),
      mcc(account.mcc),
      guildname(account.guildName.str()) {}

void UserInfo::ParseJson(data::JsonNode node) {
  userkey(node["userkey"].toLong());
  READ(node, nickname, exp, picture_reject_flag, picture_url, iteminfo_char_ID, grade, charexp, rank);
  rankpoint = node["rankpoint"].toLongTruncated();
  READ(node, mcc, guildseq, guildname, logout_time, login_time, lastSendGPTime, received, sex, vip_exp,
       detail_info_type, friend_search_flag);
  if (node["score"].exists()) READ(node, score);
  node.readIfArray("noteList", user_notes);
  READ(node, RewardLadderSeason, RewardLadderRound, RewardLadderRank, RewardLadderType, LadderPlayCnt,
       LadderType, subscribe_limittime, LadderGrade, pin);
}
