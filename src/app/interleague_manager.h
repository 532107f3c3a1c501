// The season of the national war or of the match-up arena, and the player in it, as the servers last told it.
//
//   const InterleagueManager& war = InterleagueManager::instance();
//   if (war.GetWarCurrentState() == war_state::start) show(war.GetNationalWarMyGroupRecord().win_count);
//
// A request keeps what its reply brings, whoever waits for it; a failed one changes nothing.
#pragma once

#include "app/war_records.h"
#include "core/game_state.h"
#include "data/records/mode_presets.h"
#include "engine/event.h"
#include "net/web/web_network_mgr.h"

template <class Message>
using WarReply = web::Sent<BaseMiddleWareReceivePacket<Message>>;

struct InterleagueManager {
  static InterleagueManager& instance() { return gameState<InterleagueManager>(); }

  // --- requests
  static WarReply<rep_war_info> SendWarInfo(bool isLock = web::unlocked);  // records and play counts follow
  static WarReply<rep_war_record> SendWarRecord(bool isLock = web::unlocked);
  static WarReply<rep_war_play_count> SendWarPlayCount(bool isLock = web::unlocked);
  static WarReply<rep_war_restrict> SendWarRestrict(war_user_restrict_record userRestrict,
                                                    bool isLock = web::unlocked);
  // True once the season, the record and the play counts have all come.
  static engine::Answer<bool> SendWarWaitAll(bool isLock = web::unlocked);
  engine::Event<> changed;  // after each reply that brought something, and each new state

  // --- the season
  war_state::Type GetWarCurrentState() const { return _warSeasonInfo.state; }
  bool isNationalWar() const;  // not the arena, and not before the season is known
  bool isArena() const { return _warMode == war_mode::MATCHUP_ARENA; }
  bool isBattle() const { return _warMode == war_mode::FACTION_BATTLE; }  // a war of two against two
  void UpdateWarState(int32_t seasonId, int32_t state);                   // passes over other seasons
  int64_t GetWarScheduleTime(int32_t state) const;       // when that state begins; 0: not known
  int32_t GetWarScheduleDayofWeek(int32_t state) const;  // 0: Sunday, or not known

  // --- the two sides
  void GenerateMyWarGroup(war_group::Type myGroup);
  int32_t GetMyGroup() const { return _myNationGroup; }
  bool IsMyGroupWin() const;                       // true also while nothing is known
  war_group_record recordOf(int32_t group) const;  // without wins when there is none
  war_group_record GetNationalWarMyGroupRecord() const { return recordOf(_myNationGroup); }
  war_group_record GetNationalWarEnemyGroupRecord() const { return recordOf(_enemyNationGroup); }
  std::vector<war_user_detail> GetWarMyGroupRankerList() const;  // the best first

  // --- the card that the player's side has reached by its matches
  int32_t GetNationalWarMyGroupPlayCount() const;
  // None when the side has played more matches than any card lists.
  const war_skill_card* GetNationalWarCurrentSkillInfo() const {
    return cardAfter(GetNationalWarMyGroupPlayCount());
  }
  const war_skill_card* cardAfter(int32_t matches) const;
  int32_t GetNationalWarMaxPlayCountSKillInfo() const;  // how many matches lead to the last card
  int32_t matchesTowardsLastCard() const;               // those of the side, without any beyond these
  int32_t cardId(const war_skill_card& card) const;     // in a faction battle a card has another id
  int32_t currentCardId() const;                        // -1: none

  // --- rewards
  using Rewards = std::vector<war_reward>;
  Rewards GetNationalWarRankWinRewardList() const { return rewards(byRank, true); }
  Rewards GetNationalWarRankLoseRewardList() const { return rewards(byRank, false); }
  Rewards GetNationalWarWinCountWinRewardList() const { return rewards(byWins, true); }
  Rewards GetNationalWarWinCountLoseRewardList() const { return rewards(byWins, false); }
  Rewards GetWarRewardList() const;  // for wins, as the player's side stands
  Rewards GetWarRankWinRewardList(int32_t rank) const;

  war_season_info _warSeasonInfo;
  std::pair<int32_t, int32_t> announced;  // the season and its state, by the game server
  std::vector<war_match_nation> _warMatchGroups;
  std::map<int32_t, int64_t> _warTimeTable;
  std::vector<war_reward> _warRewardsInfo;
  std::vector<war_skill_card> _warSkillCardInfo;  // by their play counts
  std::map<int32_t, int32_t> _warRestrictInfos;   // restrict_1 to restrict_point_3 of war_config_key
  int32_t _warMapId = -1;
  int32_t _warMode = war_mode::eof;
  int32_t _myNationGroup = war_group::eof, _enemyNationGroup = war_group::eof;
  int32_t _isEnableWar = -1;  // matches lost; -1 until the record has come
  int32_t _isGiveUp = -1;     // 1: has given up the arena's season
  war_user_record _warMyRanking;
  war_state::Type recordedIn{};  // the state in which the servers told it
  std::vector<war_user_detail> _listWarRanking;
  std::vector<war_group_record> _warGroupRecord;
  std::vector<war_play_count> _listSkillCardPlayCount;
  war_user_restrict_record _warUserRestrictInfo;
  std::optional<USER_MATCHUP_ARENA_EQUIP_INFO> UserMatchUpEquipInfo;

 private:
  enum RewardKind { byRank, byWins };
  Rewards rewards(RewardKind kind, std::optional<bool> forWinners) const;
  static WarReply<rep_war_info> requestInfo(bool isLock, std::function<void()> stored = {});
  void store(const rep_war_info& info);
  void store(const rep_war_record& record);
};
