// Where the player applies for the day's team tag match and sets up its loadout, and after it waits for the
// next one.
#include "app/game_global.h"
#include "data/records/rows_lobby_event.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "net/messages/team_tag.h"
#include "text/map_picture.h"
#include "text/string_manager.h"
#include "tournament/team_tag/equip_arg.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/countdown.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using enum Define::TEAM_TAG_LOBBY_STATE::Type;

const TEAM_TAG_TOURNAMENT& tournament() { return schedules()._teamTagInfo._teamTagTournament; }

class GUITeamTagReady : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    InitBack({}, "AnchorTopLeft/title/btn_back");
    constexpr PopupType::Type popups[] = {PopupType::TEAM_TAG_RULE, PopupType::TEAM_TAG_RANKING,
                                          PopupType::TEAM_TAG_SCHEDULE};
    for (size_t i = 0; i < std::size(popups); ++i)
      items::onTap(*tabs_[i], *this, [this, popup = popups[i]] { open({.popupType = popup}); });
    items::onTap(*map_, *this, [this] {
      open({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = MapGuideArg{._mapID = tournament()._mapID}});
    });
    items::onTap(*goApply_, *this, [this] { OnButton_btn_apply(); });
    items::onTap(*goPreset_, *this, [] {
      if (!isItsPhase()) return global().PrevScene();
      NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO();
    });
    on<P_GC_TEAM_TAG_TOURNAMENT_USER_INFO>(*this,
                                           [this](const P_GC_TEAM_TAG_TOURNAMENT_USER_INFO&) { Refresh(); });
    Refresh();
  }

  void Refresh() {
    items::hide(goApply_, goPreset_, goNext_, time_);
    registrationLeft_.stop();
    nextLeft_.stop();
    if (!isItsPhase()) return global().PrevScene();
    lblDay_->setText(text::of("tag_match_day", TEAM_TAG_STATE_INFO::GetDay()));
    if (const MAP_BASE_INFO* map = tables().GetMapBaseInfo(tournament()._mapID)) {
      lblMap_->setText(text::of(map->name.str()));
      texMap_->setPath(roomPicture(*map));
    }
    if (teamTagState()._state == TT_CLOSE)
      showNext();
    else
      showRegistration();
  }

 private:
  // In the others the screen is left.
  static bool isItsPhase() {
    const auto state = teamTagState()._state;
    return state == TT_REGIST || state == TT_CLOSE;
  }

  void showRegistration() {
    const bool hasApplied = global()._teamTagUserInfo._applyed;
    goApply_->setActive(!hasApplied);
    goPreset_->setActive(hasApplied);
    time_->setActive(true);
    countTo(registrationLeft_, schedules().GetTeamTagMatchTime()->_registEndTime, "tag_match_apply_end",
            registrationEnds);
    const REWARD_ITEM_INFO& price = tables()._teamTagApplyInfo->_applyItemInfo;
    texPrice_->setPath(
        StringManager::GetTextureNameFromItemType(price.reward_ItemType, price.reward_iteminfoID));
    lblPrice_->setText(text::format("{0:N0}", price.reward_iteminfo_value));
  }

  void showNext() {
    goNext_->setActive(true);
    if (teamTagState().IsLastMatch)
      return countTo(nextLeft_, tournament()._rewardStartTime, "tag_reward_wait_time");
    const auto& days = schedules()._teamTagInfo._matchTimeInfos;
    countTo(nextLeft_, days[schedules().teamTagDayIndex + 1]._registStartTime, "tag_next_match");
  }

  static void countTo(Countdown& countdown, int64_t end, std::string key,
                      void (*over)() = teamTag::returnToLobby) {
    countdown.until(
        end + teamTag::delay,
        [key = std::move(key)](int64_t left) { return text::of(key, Countdown::clock(left)); }, over);
  }

  // Whoever sets up the loadout just then has to know that it doesn't count.
  static void registrationEnds() {
    if (PopupManager::GetPopupRoot(PopupType::TEAM_TAG_EQUIP))
      PopupManager::ShowToastID(global()._teamTagUserInfo._applyed ? "preset_end_alert_desc"
                                                                   : "Tournament_72");
    teamTag::returnToLobby();
  }

  void OnButton_btn_apply() {
    if (!isItsPhase()) return global().PrevScene();
    if (!global()._teamTagUserInfo._applyPossible)
      return PopupManager::ShowToastID("cannot_apply_tt_alert_desc");
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_EQUIP_INFO();
  }

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goApply_{this, "Anchor/decription/left_btn/btn_apply"},
      goPreset_{this, "Anchor/decription/left_btn/btn_preset"},
      goNext_{this, "Anchor/decription/left_btn/btn_next"},
      time_{this, "Anchor/decription/left_btn/Receipt_Time"},
      map_{this, "Anchor/decription/left_btn/btn_map"};
  BoundList<engine::Object> tabs_{this, "Anchor/decription/left_btn/{btn_rule,btn_ranking,btn_schedule}"};
  Label lblDay_{this, "Anchor/decription/lblDay"},
      lblMap_{this, "Anchor/decription/left_btn/btn_map/Label_map"},
      lblPrice_{this, "Anchor/decription/left_btn/btn_apply/price/lblPrice"};
  Bound<widget::Texture> texPrice_{this, "Anchor/decription/left_btn/btn_apply/price/ico_flour"},
      texMap_{this, "Anchor/decription/left_btn/btn_map/img_map"};
  Countdown registrationLeft_{this, "Anchor/decription/left_btn/Receipt_Time/Time_Label"},
      nextLeft_{this, "Anchor/decription/left_btn/btn_next/Label"};
};
const TemplateClass<GUITeamTagReady> screen{"GUITeamTagReady", "TEAM_TAG_READY"};

class TeamTagReadySceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO>(
        *this, [](const P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP_INFO& told) {
          if (!PopupManager::GetPopupRoot(PopupType::TEAM_TAG_EQUIP))
            PopupManager::ShowPopupEx(
                {.popupType = PopupType::TEAM_TAG_EQUIP, .arg = TeamTagEquipArg{told._equipInfo}});
        });
    on<P_GC_TEAM_TAG_TOURNAMENT_APPLY>(*this, [this](const P_GC_TEAM_TAG_TOURNAMENT_APPLY& reply) {
      if (!reply._result) return PopupManager::ShowToastID("Tournament_29");
      if (auto* shown = dynamic_cast<GUITeamTagReady*>(_CurrentRoot.get())) shown->Refresh();
      PopupManager::ShowToastID("Tournament_08");
    });
    SceneMessageEx::Initialize();
  }
};
const Scene<TeamTagReadySceneMessage> scene{
    SCENE::SCENE_TEAM_TAG_READY, "GUITeamTagReady", "Prefab/GUI/TeamTag/TEAM_TAG_READY", {.asksTime = true}};

}  // namespace
