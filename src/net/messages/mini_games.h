// Mini-games, and the odd ranking.
#pragma once

#include "data/records/item_base.h"
#include "data/records/lobby_events.h"
#include "data/records/mail_records.h"
#include "data/records/season_schedules.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_MINIGAME_RANKING_EXISTS_REWARD : net::Question<Packet_CG::CG_MINIGAME_RANKING_EXISTS_REWARD> {};

struct P_CG_MINIGAME_RANKING : net::Question<Packet_CG::CG_MINIGAME_RANKING> {};

struct P_CG_MINIGAME_RANKING_GET_REWARD : net::Claim<Packet_CG::CG_MINIGAME_RANKING_GET_REWARD> {};

struct P_CG_REFRESH_UP_DOWN_INFO : net::Question<Packet_CG::CG_REFRESH_UP_DOWN_INFO> {};

struct P_CG_UP_DOWN_THROW : net::Request<Packet_CG::CG_UP_DOWN_THROW> {};

struct P_CG_UP_DOWN_SELECT : net::Request<Packet_CG::CG_UP_DOWN_SELECT> {
  int32_t _slot = 0;
  void fields(auto&& f) { FIELDS(_slot); }
};

struct P_CG_REFRESH_ODD_RANK_USER_INFO : net::Question<Packet_CG::CG_REFRESH_ODD_RANK_USER_INFO> {};

struct P_CG_REFRESH_ODD_RANK_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_ODD_RANK_SCHEDULE> {};

struct P_CG_ODD_RANK_REWARD : net::Claim<Packet_CG::CG_ODD_RANK_REWARD> {};

struct P_CG_REFRESH_RPS_INFO : net::Question<Packet_CG::CG_REFRESH_RPS_INFO> {};

struct P_CG_PLAY_RPS : net::Request<Packet_CG::CG_PLAY_RPS> {
  int32_t selectValue = 0;
  void fields(auto&& f) { FIELDS(selectValue); }
};

struct P_CG_REWARD_RPS_STREAK : net::Claim<Packet_CG::CG_REWARD_RPS_STREAK> {};

struct P_CG_MINIGAME_REWARD : net::Claim<Packet_CG::CG_MINIGAME_REWARD> {
  int32_t minigame_type = 0;
  int32_t step = 0;
  void fields(auto&& f) { FIELDS(minigame_type, step); }
};

struct P_CG_MINIGAME_PAUSE : net::Request<Packet_CG::CG_MINIGAME_PAUSE> {
  bool isPause = false;
  void fields(auto&& f) { FIELDS(isPause); }
};

struct P_CG_MINIGAME_END : net::Request<Packet_CG::CG_MINIGAME_END> {
  int32_t minigame_type = 0;
  int32_t finalStep = 0;
  void fields(auto&& f) { FIELDS(minigame_type, finalStep); }
};

struct P_CG_MINIGAME_SCORE : net::Question<Packet_CG::CG_MINIGAME_SCORE> {};

struct P_GC_MINIGAME_RANKING_EXISTS_REWARD : net::Message<Packet_GC::GC_MINIGAME_RANKING_EXISTS_REWARD> {
  int64_t rank = 0;
  int64_t score = 0;
  bool reward_received = false;
  void fields(auto&& f) { FIELDS(rank, score, reward_received); }
};

struct P_GC_MINIGAME_RANKING : net::Message<Packet_GC::GC_MINIGAME_RANKING> {
  int64_t my_rank = 0;
  std::array<int64_t, 3> rankers_account_seq{};
  std::array<int64_t, 3> rankers_account_score{};
  void fields(auto&& f) { FIELDS(my_rank, rankers_account_seq, rankers_account_score); }
};

struct P_GC_MINIGAME_RANKING_GET_REWARD : net::Message<Packet_GC::GC_MINIGAME_RANKING_GET_REWARD> {
  int64_t my_rank = 0;
  std::array<USER_MAIL_INFO, 3> mail;
  void fields(auto&& f) { FIELDS(my_rank, mail); }
};

struct P_GC_REFRESH_UP_DOWN_INFO : net::Message<Packet_GC::GC_REFRESH_UP_DOWN_INFO> {
  USER_UP_DOWN_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_UP_DOWN_THROW : net::Message<Packet_GC::GC_UP_DOWN_THROW> {
  USER_UP_DOWN_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_UP_DOWN_SELECT : net::Message<Packet_GC::GC_UP_DOWN_SELECT> {
  USER_UP_DOWN_INFO _info;
  std::array<ITEM_BASE, 2> _reward;
  bool _isSuccess = false;
  void fields(auto&& f) { FIELDS(_info, _reward, _isSuccess); }
};

struct P_GC_REFRESH_RPS_INFO : net::Message<Packet_GC::GC_REFRESH_RPS_INFO> {
  USER_RPS_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_PLAY_RPS : net::Message<Packet_GC::GC_PLAY_RPS> {
  int32_t _selectValue = 0;
  int32_t _rpsValue = 0;
  int32_t _runCount = 0;
  int32_t _winStreak = 0;
  void fields(auto&& f) { FIELDS(_selectValue, _rpsValue, _runCount, _winStreak); }
};

struct P_GC_REWARD_RPS_STREAK : net::Message<Packet_GC::GC_REWARD_RPS_STREAK> {
  int32_t _winStreakRewardId = 0;
  void fields(auto&& f) { FIELDS(_winStreakRewardId); }
};

struct P_GC_REFRESH_ODD_RANK_USER_INFO : net::Message<Packet_GC::GC_REFRESH_ODD_RANK_USER_INFO> {
  USER_ODD_RANK_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_REFRESH_ODD_RANK_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_ODD_RANK_SCHEDULE> {
  ODD_RANK_SCHEDULE info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_ODD_RANK_REWARD : net::Message<Packet_GC::GC_ODD_RANK_REWARD> {
  int32_t rank = 0;
  USER_ODD_RANK_INFO rankInfo;
  ODD_RANK_SCHEDULE scheduleInfo;
  std::array<REWARD_ITEM_INFO, 5> rewardItem;
  void fields(auto&& f) { FIELDS(rank, rankInfo, scheduleInfo, rewardItem); }
};

struct P_GC_MINIGAME_REWARD : net::Message<Packet_GC::GC_MINIGAME_REWARD> {
  int32_t step = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(step, userMailInfo); }
};

struct P_GC_MINIGAME_PAUSE : net::Message<Packet_GC::GC_MINIGAME_PAUSE> {
  bool isPause = false;
  void fields(auto&& f) { FIELDS(isPause); }
};

struct P_GC_MINIGAME_END : net::Message<Packet_GC::GC_MINIGAME_END> {
  int32_t finalStep = 0;
  USER_MAIL_INFO userMailInfo_finalReward;
  void fields(auto&& f) { FIELDS(finalStep, userMailInfo_finalReward); }
};

struct P_GC_MINIGAME_SCORE : net::Message<Packet_GC::GC_MINIGAME_SCORE> {
  std::array<int32_t, 2> score{};
  void fields(auto&& f) { FIELDS(score); }
};
