#include "modes/war/rank_row.h"

#include "app/game_global.h"
#include "items/player_display.h"
#include "modes/war/war_texts.h"
#include "rules/alert_marks.h"
#include "ui/template_class.h"
#include "widgets/label.h"

namespace {
const TemplateClass<ITEM_national_war_rank> registered{"ITEM_national_war_rank", "ITEM_NATIONAL_WAR_RANK"};
}

ITEM_UserPic& ITEM_national_war_rank::picture() const {
  auto& picture = items::placed<ITEM_UserPic>(*_itemUserPic, "Prefab/ITEM_USER_PIC");
  picture.Initialize();
  return picture;
}

void ITEM_national_war_rank::Show(const war_user_detail& userInfo) {
  picture().Refresh(userInfo.userkey, userInfo.mcc, userInfo.pin);
  show(userInfo.ranking, userInfo.win, userInfo.nickname, userInfo.guildseq > 0 ? userInfo.guildname : "");
  _goMe->setActive(userInfo.userkey == GameGlobal::Instance().OwnerInfo.accountSeq);
}

void ITEM_national_war_rank::Initialized() {
  const GameGlobal& global = GameGlobal::Instance();
  const USER_INFO& own = global.OwnerInfo;
  picture().Refresh(own.accountSeq, own.mcc,
                    global.EquipInfo.decoEquipInfo.GetEquipId(
                        util::DecoTypeToIndex(Define::DECO_TYPE::PIN_BUTTON), own.mcc));
  const war_user_record& record = war::season()._warMyRanking;
  show(record.ranking, record.win, own.nickName.str(), own.guildSeq > 0 ? own.guildName.str() : "");
  _goMe->setActive(true);
}

void ITEM_national_war_rank::show(int32_t ranking, int32_t win, const std::string& name,
                                  const std::string& guild) {
  const bool hasMedal = ranking >= 1 && ranking <= 3;
  util::SetRank(*_goGradeLadder, hasMedal ? ranking : -1, false);
  _lblNick->setText(name), _lblGuildName->setText(guild);
  constexpr float aboveGuild = 11;  // a name alone stands in the middle
  engine::Vec3 at = _lblNick->object().position();
  at.y = guild.empty() ? 0 : aboveGuild;
  _lblNick->object().setPosition(at);
  _lblPoint->setText(war::scoreText(win));
}
