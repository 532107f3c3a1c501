#include "app/war_records.h"

#include "engine/flag_text.h"
#include "text/format.h"

std::string war_match_nation::to_string() const {
  return text::format("season_id[{0}] group_id[{1}] win_or_lose[{2}] nick[{3}] guild[{4}]", season_id,
                      constantName(group_id), engine::flagText(win_or_lose), nickName, guildName);
}

std::string war_reward::to_string() const {
  return text::format(
      "reward_type[{0}] win_lose[{1}] value[{2}] item_type[{3}] item_id[{4}] item_value[{5}] sender[{6}] "
      "title[{7}]",
      constantName(reward_type), engine::flagText(win_lose), value, item_type, item_id, item_value, sender,
      title);
}

std::string war_user_detail::to_string() const {
  return text::format(
      "war_user_detail | season_id[{0}] user_seq[{1}] group_id[{2}] ranking[{3}] win[{4}] lose[{5}] "
      "giveup[{6}]",
      season_id, user_seq, group_id, ranking, win, lose, giveup);
}
