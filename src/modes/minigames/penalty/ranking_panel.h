// The best three at the penalty kick, and the player's own rank.
#pragma once

#include "app/content_records.h"
#include "core/game_state.h"
#include "engine/event.h"
#include "items/icons/user_widgets.h"

struct UserInfo;

class MiniGamePenaltyKickRankingController : public engine::Component {
 public:
  void created() override;
  void Initialize();  // whenever it is shown: asks for the ranking

 private:
  static constexpr size_t places = 3;
  struct RankingData {
    int64_t seq = 0, score = 0;  // an account; below 1: nobody yet
    std::string nickName = {}, guildName = {};
    int32_t mcc = 0, pin = 0;
    void take(const UserInfo& user);
  };
  void Request_UserInfo();
  void hear(const std::vector<UserInfo>& users);
  void Refresh();

  items::Part guide_{this, "title/btn_guide"};
  Bound<widget::Label> myRankingLabel_{this, "title/Table/num_myrank"};
  BoundList<engine::Object> filled_{this, "Grid/{1..3}/league_bset"}, empty_{this, "Grid/{1..3}/empty"},
      pictures_{this, "Grid/{1..3}/league_bset/PI_IMG/ITEM_USER_PIC"};
  BoundList<widget::Label> names_{this, "Grid/{1..3}/league_bset/lb_name"},
      guilds_{this, "Grid/{1..3}/league_bset/lb_guild"}, scores_{this, "Grid/{1..3}/league_bset/lb_score"};
  std::array<RankingData, places> rankers_;
};

// The news that somebody has moved up is on the screen.
inline engine::Event<>& OnRefreshMiniGameRanking() {
  struct RankNews {
    engine::Event<> shown;
  };
  return gameState<RankNews>().shown;
}
