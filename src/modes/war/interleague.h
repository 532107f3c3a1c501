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

struct interleague_user_ranking : ranked_user_profile {
  int32_t rank = 0;
  int32_t league_id = 0;
  int32_t nation = 0;  // a nation_code
  int64_t account_seq = 0;
  int32_t game_count = 0;
  int32_t total_win = 0;
  int32_t total_lose = 0;
  float win_rate = 0;
  void fields(auto&& f) {
    FIELDS(rank, league_id, nation, account_seq, game_count, total_win, total_lose, win_rate);
    ranked_user_profile::fields(f);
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
