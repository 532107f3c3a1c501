// Completed missions that the chat hears of, and those that pay by themselves.
#include "app/game_global.h"
#include "data/records/define.h"
#include "data/settings/global_so.h"
#include "missions/board/mission_manager.h"
#include "missions/shared/mission_reward_alert.h"
#include "society/chat/megaphones.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using Category = Define::MISSION_CATEGORY;

void MissionManager::CheckMegaphone() const {
  for (const Mission& mission :
       GetMissionList({Category::MC_DAILY, Category::MC_ACHIEVE, Category::MC_EVENT}))
    if (!mission->mission_megaphone.empty() && isAtGoal(*mission) && !rval(*mission))
      SendMegaPhone(MEGAPHONE_TYPE::MISSION_EVENT,
                    text::of(mission->mission_megaphone, global().OwnerInfo.nickName.str()));
}

void MissionManager::SendReward_MC_MEGAPHONE(const USER_MISSION_INFO& info) const {
  const Mission mission = GetMission({info.mission_type, info.mission_seq});
  if (mission && mission->mission_category == Category::MC_MEGAPHONE && !mission->mission_megaphone.empty() &&
      isAtGoal(*mission) && mission->hasReward() && !rval(*mission))
    NetworkProcess::Send_CG_REWARD_USER_MISSION(mission->key());
}

void MissionManager::SendMissionMegaphone_MC_SPECIAL_MEGAPHONE(const USER_MISSION_INFO& info) const {
  const Mission mission = GetMission({info.mission_type, info.mission_seq});
  if (!mission || mission->mission_megaphone.empty()) return;
  const bool isJustRewarded = mission->mission_category == Category::MC_SPECIAL_MEGAPHONE &&
                              isAtGoal(*mission) && mission->hasReward() && rval(*mission);
  if (isJustRewarded || mission->mission_category == Category::MC_MEGAPHONE)
    SendMegaPhone(MEGAPHONE_TYPE::MISSION_CALENDAR_EVENT, mission->ToJson(optionValue(*mission)));
}

void MissionManager::ShowToast_MLT_BILLING_PROMOTION(const USER_MISSION_INFO& info) const {
  const Mission mission = GetMission({info.mission_type, info.mission_seq});
  if (mission && mission->IsBillingPromotion() && info.rval && !rval(*mission))
    PopupManager::ShowToastID(util::LoadSo<GlobalSo>().missionPaymentToastAlert);
}

void MissionManager::ShowRewardConfirmPopup(const REWARD_ITEM_INFO& reward, int64_t extraSeq,
                                            bool isGuideMission) {
  if (reward.reward_ItemType > 0)
    PopupManager::ShowPopupEx({.popupType = PopupType::MISSION_REWARD_ALERT,
                               .arg = MissionRewardAlertArg{reward, isGuideMission, extraSeq}});
}
