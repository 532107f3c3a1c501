// What records look up in the string tables.
#include "data/records/match_history.h"
#include "data/records/names.h"
#include "data/records/rows_minigame.h"
#include "data/records/user_account.h"
#include "data/records/web_ranking.h"
#include "data/records/web_user.h"
#include "text/string_manager.h"

std::string MinigameBlock::SpriteName() const { return strings().GetString(spriteKey); }

UserInfo UserInfo::CreateLadderOwner(const USER_INFO& owner, const USER_GAME_RECORD& record, int64_t vipExp,
                                     const LadderRankInfo& ladder) {
  UserInfo user(owner);
  user.nickname = strings().GetString(user.nickname);  // computer players have keys for names
  user.userkey(owner.accountSeq);
  user.exp = owner.exp;
  user.picture_reject_flag = owner.picture_reject_flag;
  user.picture_url = data::withoutNull(owner.snsPicURL.str());
  user.guildseq = owner.guildSeq;
  user.sex = owner.sex;
  user.friend_search_flag = owner.friend_search_flag;
  user.grade = record.ladder_grade;
  user.rank = ladder.curWeekLadderRank;
  user.rankpoint = ladder.curWeekLadderPoint;
  user.vip_exp = vipExp;
  user.received = true;
  return user;
}
