// The league of nations, as the middleware tells of it.
#pragma once

#include "data/records/league_records.h"
#include "net/web/middleware.h"
#include "net/web/web_network_mgr.h"

// A nation's number is its mobile country code.
struct nation_code {
  NAMED_CONSTANTS(NA = 0, GB = 234, DE = 262, CA = 302, US = 310, JP = 440, KR = 450, VN = 452, HK = 454,
                  CN = 460, TW = 466, MY = 502, AU = 505, ID = 510, PH = 515, TH = 520, SG = 525,
                  GLOBAL = 999, eof = 1000)
};

// The middleware's own numbers, not those of the client's languages.
namespace middleware {
struct LANGUAGE_TYPE {
  NAMED_CONSTANTS(LT_KOREAN, LT_ENGLISH, LT_JAPANESE, LT_CHINESE, LT_TAIWAN, LT_INVALID)
};
}  // namespace middleware
struct interleague_reward_type {
  NAMED_CONSTANTS(nation, personal, eof)
};

struct interleague_user_ranking {
  int32_t rank = 0;
  int32_t league_id = 0;
  int32_t nation = 0;  // a nation_code
  int64_t account_seq = 0;
  int32_t game_count = 0;
  int32_t total_win = 0;
  int32_t total_lose = 0;
  float win_rate = 0;
  int64_t userkey = 0;
  std::string nickname;
  int64_t exp = 0;
  std::string picture_url;
  int32_t picture_reject_flag = 0;
  double logout_time = 0;
  double login_time = 0;
  int32_t mcc = 0;
  std::string week_rankname;
  int64_t week_rankpoint = 0;
  int32_t iteminfo_char_ID = 0;
  int32_t grade = 0;
  int64_t charexp = 0;
  int32_t title_ID = 0;
  int64_t guildseq = 0;
  std::string guildname;
  int32_t sex = 0;
  int32_t detail_info_type = 0;
  int32_t friend_search_flag = 0;
  int64_t vip_exp = 0;
  int32_t lang_type = 0;
  void fields(auto&& f) {
    FIELDS(rank, league_id, nation, account_seq, game_count, total_win, total_lose, win_rate, userkey,
           nickname, exp, picture_url, picture_reject_flag, logout_time, login_time, mcc, week_rankname,
           week_rankpoint, iteminfo_char_ID, grade, charexp, title_ID, guildseq, guildname, sex,
           detail_info_type, friend_search_flag, vip_exp, lang_type);
  }
};

struct rep_interleague_info {
  std::vector<interleague_info> info;
  void fields(auto&& f) { FIELDS(info); }
};
struct rep_interleague_users_ranking {
  std::vector<interleague_user_ranking> users_ranking;
  interleague_user_ranking my_ranking;
  void fields(auto&& f) { FIELDS(users_ranking, my_ranking); }
};
struct rep_interleague_nation_ranking {
  std::vector<interleague_nation_ranking> nations_ranking;
  std::vector<interleague_user_ranking> top_rankers_by_nation;
  void fields(auto&& f) { FIELDS(nations_ranking, top_rankers_by_nation); }
};

namespace WebNetworkMgr {
template <class Message>
using LeagueReply = web::Sent<BaseMiddleWareReceivePacket<Message>>;

LeagueReply<rep_interleague_info> SendInterleagueInfo();
LeagueReply<rep_interleague_info> SendScheduleInterleagueInfo();
LeagueReply<rep_interleague_users_ranking> SendInterleagueUsersRanking(int32_t league_id, int64_t account_seq,
                                                                       int32_t nationCode);
LeagueReply<rep_interleague_nation_ranking> SendInterleagueNationRanking(int32_t league_id);
}  // namespace WebNetworkMgr
