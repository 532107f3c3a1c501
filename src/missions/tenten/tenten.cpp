// The ten-ten event: ten wins in a row, with a reward at every second.
#include "missions/tenten/tenten.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/settings.h"
#include "items/icons/item_parts.h"
#include "lobby/start_up/popup_chain.h"
#include "missions/shared/guide_page.h"
#include "net/game/after_login.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "rules/alert_marks.h"
#include "society/chat/megaphones.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

constexpr int64_t wins = 10;  // in a row, for the last reward

const net::AfterLogin known{net::LoginStep::customEvents, [](const P_GC_LOGIN_USER_INFO& info) {
                              tenTen().customEventInfo = info.customeventInfo;
                            }};
const net::OnMessage rewarded{
    [](const P_GC_CUSTOM_EVENT_REWARD& told) { tenTen() = {told.customEventInfo, true}; }};

engine::Task<bool> TentenPromotionAsync(LobbySceneMessage&) {
  if (!util::IsTenTenEventTime() || !tenTen().tentenRewardReceived) co_return false;
  offer({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Define::USER_GUIDE_POPUP::TENTEN)});
  if (global().gameRecordInfo.continuous_master_win < wins) co_return false;
  SendMegaPhone(MEGAPHONE_TYPE::TENTEN_EVENT);
  co_return true;
}
const StartUpStep promotion{StartUpOrder::TENTEN_PROMOTION, TentenPromotionAsync};

class BANNER_GUIDE_TENTEN : public GuidePage {
 public:
  void Show(const USER_GUIDE_POPUP&) override;

 private:
  void RefreshNormal();
  static const USER_CUSTOM_EVENT_INFO& event() { return tenTen().customEventInfo; }
  static std::string nameOf(size_t reward) {
    const auto& rewards = tables()._lstCustomEventReward;
    return reward < size_t(std::ssize(rewards)) ? text::of(rewards[reward].nameStr) : std::string();
  }

  Bound<engine::Object> goNormal_{this, "info"}, goFinalReward_{this, "reward"},
      goFinalRewardEffect_{this, "reward/eff_tenten_reward"}, goWinEffect_{this, "info/eff_win"},
      goLoseEffect_{this, "info/eff_lose"};
  Bound<widget::Label> lblFinalRewardUserNick_{this, "reward/lblNick"},
      lblRemainedWinCount_{this, "info/num"}, map_{this, "info/sub/label"}, title_{this, "info/num/Label"};
  std::array<Bound<engine::Object>, 5> goStamp_{{{this, "info/02/stamp"},
                                                 {this, "info/04/stamp"},
                                                 {this, "info/06/stamp"},
                                                 {this, "info/08/stamp"},
                                                 {this, "info/10/stamp"}}};
  std::array<Bound<engine::Object>, 5> goEffect_{{{this, "info/02/stamp/eff_tenten_get"},
                                                  {this, "info/04/stamp/eff_tenten_get"},
                                                  {this, "info/06/stamp/eff_tenten_get"},
                                                  {this, "info/08/stamp/eff_tenten_get"},
                                                  {this, "info/10/stamp/eff_tenten_get"}}};
  std::array<Bound<widget::Label>, 5> names_{{{this, "info/02/label_info"},
                                              {this, "info/04/label_info"},
                                              {this, "info/06/label_info"},
                                              {this, "info/08/label_info"},
                                              {this, "info/10/label_info"}}};
};
const GuidePageClass<BANNER_GUIDE_TENTEN> page{Define::USER_GUIDE_POPUP::TENTEN, "BANNER_GUIDE_TENTEN"};
using Page = BANNER_GUIDE_TENTEN;

void Page::Show(const USER_GUIDE_POPUP&) {
  const Saved<int64_t> celebrated{"SHOW_TENTEN_FINAL_REWARD"};  // the event, by its end
  const bool hasWon = event().success, celebrates = hasWon && celebrated != event().eventEndTime;
  if (celebrates) {
    celebrated.set(event().eventEndTime);
    SoundManager::PlayEffect("FX_Musical_Fanfare");
  }
  goFinalRewardEffect_->setActive(celebrates);
  goFinalReward_->setActive(hasWon);
  goNormal_->setActive(!hasWon);
  if (hasWon)
    lblFinalRewardUserNick_->setText(text::of("TENTEN_REWARD_USER_NAME", global().OwnerInfo.nickName.str()));
  else
    RefreshNormal();
  tenTen().tentenRewardReceived = false;
}

void Page::RefreshNormal() {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  const auto& rewards = tables()._lstCustomEventReward;
  lblRemainedWinCount_->setText(std::to_string(std::max<int64_t>(0, wins - record.continuous_master_win)));
  map_->setText(text::of("tenten_map", text::of(tables()._customEventInfo->mapStr)));
  title_->setText(text::of("tenten_final", nameOf(size_t(std::ssize(rewards)) - 1)));
  goWinEffect_->setActive(record.lastWin == 1);
  goLoseEffect_->setActive(record.lastWin != 1);

  const auto& reached = event().value;  // the second of each pair of wins has the reward
  for (size_t step = 0; step < names_.size(); ++step) {
    const size_t reward = 2 * step + 1;
    names_[step]->setText(nameOf(reward));
    goEffect_[step]->setActive(false);
    goStamp_[step]->setActive(reached[reward] != 0);
    if (reached[reward] != 0)
      Saved<bool>("TENTENN_ALERT_").of(event().eventEndTime).of("_" + std::to_string(reward)).set(true);
  }
  if (tenTen().tentenRewardReceived)
    for (size_t step = names_.size(); step-- > 0;)
      if (reached[2 * step + 1] != 0) {
        goEffect_[step]->setActive(true);
        SoundManager::PlayEffect("FX_Goods_Equip");
        break;
      }
  marksChanged()();
}

}  // namespace
