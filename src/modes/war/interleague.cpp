#include "modes/war/interleague.h"

namespace {

struct req_interleague_info {
  void fields(auto&&) {}
};
struct req_interleague_users_ranking {
  int64_t account_seq = 0;
  int32_t league_id = 0;
  int32_t nation_code = 0;
  void fields(auto&& f) { FIELDS(account_seq, league_id, nation_code); }
};
struct req_interleague_nation_ranking {
  int32_t league_id = 0;
  void fields(auto&& f) { FIELDS(league_id); }
};

template <class Message, class Answer>
struct Request : BaseMiddleWareSendPacket<Message> {
  using Reply = BaseMiddleWareReceivePacket<Answer>;
  Request(SendType::Type name, const char* path, Message message = {})
      : BaseMiddleWareSendPacket<Message>(name, std::string("ruv/interleague/") + path) {
    this->req = message;
  }
};

}  // namespace

namespace WebNetworkMgr {

LeagueReply<rep_interleague_info> SendInterleagueInfo() {
  return web::send(
      Request<req_interleague_info, rep_interleague_info>(SendType::middle_interleague_info, "info"));
}

LeagueReply<rep_interleague_info> SendScheduleInterleagueInfo() {
  return web::send(Request<req_interleague_info, rep_interleague_info>(
      SendType::middle_schedule_interleague_info, "schedule_info"));
}

LeagueReply<rep_interleague_users_ranking> SendInterleagueUsersRanking(int32_t league_id, int64_t account_seq,
                                                                       int32_t nationCode) {
  return web::send(Request<req_interleague_users_ranking, rep_interleague_users_ranking>(
      SendType::middle_interleague_user_ranking, "user_ranking", {account_seq, league_id, nationCode}));
}

LeagueReply<rep_interleague_nation_ranking> SendInterleagueNationRanking(int32_t league_id) {
  return web::send(Request<req_interleague_nation_ranking, rep_interleague_nation_ranking>(
      SendType::middle_interleague_nation_ranking, "nation_ranking", {league_id}));
}

}  // namespace WebNetworkMgr
