#include "data/records/web_user.h"

#include "data/records/match_history.h"
#include "data/records/names.h"
#include "data/records/user_account.h"
#include "data/records/web_ranking.h"

UserInfo::UserInfo(const USER_INFO& account)
    : _userkey64(account.accountSeq),
      nickname(account.nickName.str()),
      mcc(account.mcc),
      guildname(account.guildName.str()) {}

void UserInfo::ParseJson(data::JsonNode node) {
  userkey(node["userkey"].toLong());
  node.read("nickname", nickname);
  node.read("exp", exp);
  node.read("picture_reject_flag", picture_reject_flag);
  picture_url = data::withoutNull(node["picture_url"].toText());
  node.read("iteminfo_char_ID", iteminfo_char_ID);
  node.read("grade", grade);
  node.read("charexp", charexp);
  node.read("rank", rank);
  rankpoint = node["rankpoint"].toLongTruncated();
  node.read("mcc", mcc);
  node.read("guildseq", guildseq);
  node.read("guildname", guildname);
  node.read("logout_time", logout_time);
  node.read("login_time", login_time);
  node.read("lastSendGPTime", lastSendGPTime);
  node.read("received", received);
  node.read("sex", sex);
  node.read("vip_exp", vip_exp);
  node.read("detail_info_type", detail_info_type);
  node.read("friend_search_flag", friend_search_flag);
  if (node["score"].exists()) node.read("score", score);
  node.readIfArray("noteList", user_notes);
  node.read("RewardLadderSeason", RewardLadderSeason);
  node.read("RewardLadderRound", RewardLadderRound);
  node.read("RewardLadderRank", RewardLadderRank);
  node.read("RewardLadderType", RewardLadderType);
  node.read("LadderPlayCnt", LadderPlayCnt);
  node.read("LadderType", LadderType);
  node.read("subscribe_limittime", subscribe_limittime);
  node.read("LadderGrade", LadderGrade);
  node.read("pin", pin);
}
