/*
 * Fills one row of the ranking: both Initialize methods turn their record into a Fighter, and show
 * alone touches the widgets.
 */
#include "modes/arena/arena_rank.h"

#include "data/records/user_account.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "modes/war/war_texts.h"
#include "text/text_of.h"

using Row = ITEM_match_up_arena_rank;

void Row::Initialize(const war_user_detail& one, bool isMy) {
  show({one.ranking, one.userkey, one.mcc, one.pin, one.win, one.nickname, util::guildNameOf(one)}, isMy);
}

void Row::Initialize(const USER_INFO& one, int32_t winCount) {
  // The account has neither a rank nor a pin to give, so both are passed as -1.
  constexpr int32_t none = -1;
  show({none, one.accountSeq, one.mcc, none, winCount, one.nickName.str(), util::guildNameOf(one)}, true);
}

void Row::show(const Fighter& fighter, bool isMy) {
  util::SetRank(*goGrade_, fighter.rank);
  lblName_->setText(fighter.name);
  lblGuildName_->setText(fighter.guild);
  war::placeName(*lblName_, !fighter.guild.empty(), 13);
  ITEM_UserPic::at(*itemUserPic_).Refresh(fighter.userSeq, fighter.mcc, fighter.pin);
  // With 0 wins the other label takes the place of the score; with 1 or more the score is shown.
  goScore_->object().setActive(fighter.winCount > 0);
  goNoneScore_->setActive(fighter.winCount < 1);
  goScore_->setText(text::of("s_ranking_win", fighter.winCount));
  goMy_->setActive(isMy);
}
