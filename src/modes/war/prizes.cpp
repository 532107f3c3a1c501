#include "modes/war/prizes.h"

#include "items/icons/alltype_icon.h"
#include "modes/war/war_rewards.h"
#include "rules/fixed_groups.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

void war::Prizes::show(const std::vector<REWARD_ITEM_INFO>& rewards) const {
  for (size_t i = 0; i < slots_.size(); ++i) {
    const bool isThere = i < rewards.size() && rewards[i].reward_iteminfoID >= 0;
    slots_[i]->setActive(isThere);
    if (!isThere) continue;
    ITEM_alltype_icon::at(*icons_[i]).Initialize(rewards[i]);
    counts_[i]->setText(
        strings().GetCountStringFromItemType(rewards[i].reward_ItemType, rewards[i].reward_iteminfo_value));
  }
  grid_->reposition();
}

void ITEM_national_war_popup_my_ranking_reward_list::InitializedRanking(int32_t rank) {
  lblRankOrWinCount_->setText(rank <= util::podium ? text::of("s2687", rank) : text::of("s2409"));
  goReward_.show(war::rewardsForRank(rank));
}

void ITEM_national_war_popup_my_ranking_reward_list::InitializedWinCount(int32_t winCount) {
  lblRankOrWinCount_->setText(text::of("s_ranking_win", winCount));
  goReward_.show(war::rewardsForWins(winCount));
}

namespace {
const TemplateClass<ITEM_national_war_popup_my_ranking_reward_list> registered{
    "ITEM_national_war_popup_my_ranking_reward_list", "NATIONAL_WAR_POPUP_MY_RANKING_REWARD_LIST"};
}
