// The team tag match of the stand-ins. It has six "days" of 80 minutes, and then a real day for the rewards.
// The players who have applied are put into groups of two teams, which other people fill up.
//
//   TeamTag& teamTag = servers().state<TeamTag>();
//   teamTag.apply(player());
//   teamTag.moveTo(teamTag.day()._matchStartTime + 5);  // everybody is told
#pragma once

#include <set>

#include "data/records/user_equip.h"
#include "net/messages/team_tag.h"
#include "servers/servers.h"

namespace servers {

class TeamTag {
 public:
  // Seconds.
  static constexpr int64_t registration = 900, matching = 60, playing = 3000, guide = 600, dayLength = 4800,
                           rewarding = servers::day, waiting = 60;
  static constexpr int32_t teamSize = 3;

  struct Group {
    int32_t id = 1;
    std::array<Player*, 2 * teamSize> players{};  // blue, then red
    std::array<bool, 2 * teamSize> defeated{};
    std::array<int64_t, 5> begins{};  // of the games, by stage
    int32_t stage = 1;
    bool isPlaying = false, isTimeUp = false;
    bool redBegins = false;  // throws first in the present game, or in the next one
    int64_t room = -1, roomStart = -1;
    std::set<Player*> present;  // those who wait for the next game

    int32_t current(int32_t team) const;  // the place of who plays next; -1: the team has lost
    bool isOver() const { return isTimeUp || current(0) < 0 || current(1) < 0; }
  };

  // An account's own.
  struct Entry {
    TEAM_TAG_USER_INFO info{._groupId = -1, ._applyPossible = true};
    USER_TOURNAMENT_EQUIP_INFO equip;
    bool isRewarded = false;
  };

  explicit TeamTag(Servers& servers);
  const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO& day() const;  // the present one
  void moveTo(int64_t time);                // shifts the schedule, so that this time of it is now
  bool apply(Player& player);               // false when it is not possible now
  void finish(Player& player, bool isWon);  // their game has ended
  Group* groupOf(const Player& player);
  TEAM_TAG_TOURNAMENT_GROUP_INFO describe(const Group& group) const;
  void join(Group& group, Player& player);
  void leave(Player& player);  // before the next game

  TEAM_TAG_INFO info;
  std::vector<Group> groups;

 private:
  void plan(int64_t start);
  void go();  // once a second: does what is due
  void beginDay();
  void offerRewards();
  void formGroups();
  void goOn(Group& group);
  void beginGame(Group& group);
  void defeat(Group& group, int32_t place);
  void tellRoom(const Group& group) const;  // who is there; to all who are

  Servers& servers_;
  int32_t day_ = 0;
};

}  // namespace servers
