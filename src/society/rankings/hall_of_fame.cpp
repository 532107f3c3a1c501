// The winners of past tournaments. A recorded final can be watched, the first time for a reward.
#include "app/device_checks.h"
#include "app/friend_manager.h"
#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/tournament_state.h"
#include "app/web_pages.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "missions/board/mission_manager.h"
#include "net/messages/observer.h"
#include "net/messages/rankings.h"
#include "net/messages/tournament.h"
#include "text/string_manager.h"
#include "tournament/observer_helper.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

net::Sent Send_CG_HALL_OF_FAME_REWARD_LIST(int64_t accountSeq) {
  return net::send(P_CG_HALL_OF_FAME_REWARD_LIST{.accountSeq = accountSeq});
}

net::Sent Send_CG_TOURNAMENT_TOP_RECORD(int64_t lastTournamentID) {
  return net::send(P_CG_TOURNAMENT_TOP_RECORD{.lastTournamentID = lastTournamentID});
}

struct Champion {
  enum Replay { none, recorded, video };

  HALL_OF_FAME_DATA cup;
  std::optional<UserInfo> winner = {};  // once the friend service has told
  bool hasReward = false;
};

std::string_view linkOf(const HALL_OF_FAME_DATA& cup) {
  return util::addressInOwnLanguage(
      {cup.link_kr.view(), cup.link_en.view(), cup.link_jp.view(), cup.link_cs.view(), cup.link_ct.view()});
}

// The answer counts also when the popup has closed before, but it leads nobody away from another screen or a search.
engine::Routine watch(HALL_OF_FAME_DATA cup) {
  if (cup.replayType == Champion::recorded) {
    const SceneKind asked = global().currentScene;
    const auto canWatch = [&] {
      return global().isIn(asked) && matchEntry().isIn(MatchEntry::Stage::resting) &&
             !observerHelper().isWaiting();
    };
    if (!canWatch()) co_return;
    const auto told = co_await reply<P_GC_TOURNAMENT_TOP_RECORD>(Send_CG_TOURNAMENT_TOP_RECORD(cup.id));
    if (!told || !canWatch()) co_return;
    const TOURNAMENT_TOP_RECORD& final = told->record;
    observerHelper().JoinForObserver(ObserverHelper::TYPE::REPLAY, final.replayGameserverID,
                                     final.replayRoomStartTime, final.replayGameroomID);
    tournaments().observeTournamentID = cup.id;  // the replay's end claims the reward for this cup
  } else if (const std::string_view link = linkOf(cup); !link.empty()) {
    util::OpenURL(std::string(link));
  }
}

class lobby_popup_hall_of_fame_item : public ListRow<Champion> {
 public:
  void Show(const Champion& champion) override {
    const HALL_OF_FAME_DATA& cup = champion.cup;
    lbTournamentName_->setText(text::of(cup.tournamentName.view()));
    const bool canWatch = cup.replayType == Champion::recorded || cup.replayType == Champion::video;
    goBtnReplay_->setActive(canWatch);
    goBtnReplay_disable_->setActive(!canWatch);
    items::onTap(*goBtnReplay_, *this, [cup] { engine::startFree(watch(cup), "hall of fame"); });

    goReward_->setActive(cup.replayType == Champion::recorded && champion.hasReward);
    const REWARD_ITEM_INFO& reward = *tables()._hallofFameReward;
    textureReward_->setPath(StringManager::GetTextureNameFromItemType(reward.reward_ItemType, 0));
    lblReward_->setText("+" + std::to_string(reward.reward_iteminfo_value));
    SetInfo(champion.winner);
  }

 private:
  void SetInfo(const std::optional<UserInfo>& winner) {
    ITEM_UserPic& picture = items::placed<ITEM_UserPic>(*userpPic_, "Prefab/ITEM_USER_PIC");
    lbUserName_->setUseArial(true);
    lbUserName_->setText(winner ? winner->nickname : "");
    util::SetNationalFlagOrPinButton({goNationalFlag_, texNationalFlag_}, {goPinButton_, texPinButton_},
                                     winner ? winner->mcc : -1, winner ? winner->pin : 0);
    if (!winner) return picture.SetEmpty();
    picture.Initialize();
    picture.Refresh(*winner);
    picture.SetNationalFlagOnOff(false);
  }

  Label lbTournamentName_{this, "lb_tournament_name"}, lbUserName_{this, "lb_id"},
      lblReward_{this, "cpature_reward/Label"};
  Part goBtnReplay_{this, "btn_replay"}, goBtnReplay_disable_{this, "btn_replay_disable"},
      userpPic_{this, "PI_profile"}, goNationalFlag_{this, "national_flag"}, goPinButton_{this, "pin_button"},
      goReward_{this, "cpature_reward"};
  Bound<widget::Texture> texNationalFlag_{this, "national_flag/flag"},
      texPinButton_{this, "pin_button/pin_icon"}, textureReward_{this, "cpature_reward/ico"};
};
const TemplateClass<lobby_popup_hall_of_fame_item> champion{"lobby_popup_hall_of_fame_item",
                                                            "LOBBY_POPUP_HALL_OF_FAME_LIST"};

class POPUP_lobby_popup_hall_of_fame : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_lobby_popup_hall_of_fame::OnButton_btn_Close, "Panel/btn_close");
    on<P_OC_LOGIN>(*this, [this](const P_OC_LOGIN&) { Close(); });  // the recording begins
    on<P_GC_HALL_OF_FAME_REWARD_LIST>(*this, &POPUP_lobby_popup_hall_of_fame::show);
    Send_CG_HALL_OF_FAME_REWARD_LIST(global().account_Seq);
  }

 private:
  engine::Routine show(P_GC_HALL_OF_FAME_REWARD_LIST told) {
    std::vector<Champion> all;
    for (const HALL_OF_FAME_DATA& cup : tables()._hallofFameList)
      all.push_back({.cup = cup, .hasReward = std::ranges::count(told.rewardList, cup.id) == 0});
    champions_.set(all);

    const std::string keys = WebNetworkMgr::userKeys(tables()._hallofFameList, &HALL_OF_FAME_DATA::winnerSeq);
    const auto users = co_await WebNetworkMgr::SendGetUsersInfo({}, keys, web::locked);
    if (!users) co_return;
    FriendManager::instance().UpdateUserPic(users->lstUserInfo);
    for (Champion& one : all) {
      const auto winner = std::ranges::find(users->lstUserInfo, one.cup.winnerSeq, &UserInfo::_userkey64);
      if (winner != users->lstUserInfo.end()) one.winner = *winner;
    }
    champions_.update(std::move(all));
  }

  void OnButton_btn_Close() {
    Close();
    missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_MOVE_HALL_OF_FRAME);
  }

  Rows<lobby_popup_hall_of_fame_item> champions_{this, "Panel/ScrollView",
                                                 "Prefab/GUI/Lobby/LOBBY_POPUP_HALL_OF_FAME_LIST"};
};
const Popup<POPUP_lobby_popup_hall_of_fame> registered{"POPUP_lobby_popup_hall_of_fame"};

}  // namespace
