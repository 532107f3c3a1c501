#include "modes/war/rank_row.h"

#include "app/game_global.h"
#include "items/player_display.h"
#include "modes/war/war_texts.h"
#include "rules/worn_decorations.h"
#include "ui/template_class.h"
#include "widgets/label.h"

namespace {
const TemplateClass<ITEM_national_war_rank> registered{"ITEM_national_war_rank", "ITEM_NATIONAL_WAR_RANK"};
}

void ITEM_national_war_rank::Show(const war_user_detail& userInfo) {
  ITEM_UserPic::at(*itemUserPic_).Refresh(userInfo.userkey, userInfo.mcc, userInfo.pin);
  show(userInfo.ranking, userInfo.win, userInfo.nickname, util::guildNameOf(userInfo));
  goMe_->setActive(global().IsOwner(userInfo.userkey));
}

void ITEM_national_war_rank::Initialized() {
  const USER_INFO& own = global().OwnerInfo;
  ITEM_UserPic::at(*itemUserPic_)
      .Refresh(own.accountSeq, own.mcc, ownDecoration(Define::DECO_TYPE::PIN_BUTTON));
  const war_user_record& record = war::season()._warMyRanking;
  show(record.ranking, record.win, own.nickName.str(), util::guildNameOf(own));
  goMe_->setActive(true);
}

void ITEM_national_war_rank::show(int32_t ranking, int32_t win, const std::string& name,
                                  const std::string& guild) {
  util::SetRank(*goGradeLadder_, util::hasMedal(ranking) ? ranking : -1, false);
  lblNick_->setText(name);
  lblGuildName_->setText(guild);
  war::placeName(*lblNick_, !guild.empty(), 11);
  lblPoint_->setText(war::scoreText(win));
}
