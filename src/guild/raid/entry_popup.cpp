// The popup before a guild raid: the boss, the team that fights it, and what is taken along or borrowed.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/input_hold.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/time_manager.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "guild/raid/boss_presets.h"
#include "guild/shared/raid_loadout.h"
#include "guild/shared/raid_tickets.h"
#include "lobby/match_setting/setting_sections.h"
#include "match/core/match_series.h"
#include "match/entry/match_making.h"
#include "net/messages/guild_raid.h"
#include "net/messages/matching.h"
#include "rules/board/raid_score.h"
#include "rules/match_settings.h"
#include "text/boss_picture.h"
#include "text/string_manager.h"
#include "ui/auto_play_setting.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/wait_lock.h"

namespace {

class POPUP_common_popup_instance_map_setting_guild_raid : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  enum class RAID_WIDGET_TYPE { NONE, RAID_PRESET, EQUIP_PRESET };

  void InitComponent();
  engine::Routine load();
  void Refresh();
  void SetRaidInfo();

  void OpenWidget(RAID_WIDGET_TYPE type, int32_t slotIndex = 1);
  engine::Routine showBosses();
  engine::Routine CloseWidget();
  engine::Routine slide(bool open);
  void showTabs();

  engine::Routine goBack();
  engine::Routine leave();
  engine::Routine OnButton_btn_ok();
  net::Sent RequestAutoMatch(const GUILD_RAID_BOSS_INFO& boss, int32_t presetId);

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Label lblRaidName_{this, "raid_info/name"}, lblRaidTime_{this, "raid_info/time"},
      lblRaidBossName_{this, "raid_info/boss/name"}, lblRaidPoint_{this, "raid_info/point"};
  Bound<widget::Texture> txRaidBoss_{this, "raid_info/boss/img"};
  Part bossFrame_{this, "raid_info/boss/img_frame"}, support_{this, "raid_info/support_item"};
  Bound<widget::Button> start_{this, "btn_grid/btn_start"}, autoPlay_{this, "btn_grid/btn_auto_settiing"},
      previous_{this, "top/btn_prev"};
  Part drawer_{this, "AnchorLeft/popup_raid_item_info/preset_info"},
      frame_{this, "AnchorLeft/popup_raid_item_info/preset_info/frame"},
      goCloseBack_{this, "AnchorLeft/popup_raid_item_info/bg_black"};
  Part bosses_{this, "AnchorLeft/popup_raid_item_info/preset_info/raid_preset_info"},
      teams_{this, "AnchorLeft/popup_raid_item_info/preset_info/user_preset_info"};
  Part openBosses_{this, "AnchorLeft/popup_raid_item_info/preset_info/btn_preset"},
      openTeams_{this, "AnchorLeft/popup_raid_item_info/preset_info/btn_itemsetting"},
      bossesOn_{this, "AnchorLeft/popup_raid_item_info/preset_info/btn_preset/on"},
      teamsOn_{this, "AnchorLeft/popup_raid_item_info/preset_info/btn_itemsetting/on"};
  Part leftList_{this, "AnchorLeft/list_left"}, rightList_{this, "AnchorRight/list_right"};

  engine::Ref<GUIGuildRaidItemSetting> guiGuildRaidItemSetting_;
  std::vector<engine::Ref<SettingSection>> sections_;
  RAID_WIDGET_TYPE sideWidgetType_ = RAID_WIDGET_TYPE::NONE;
};
using Setting = POPUP_common_popup_instance_map_setting_guild_raid;
const Popup<Setting> registered{"POPUP_common_popup_instance_map_setting_guild_raid"};

void Setting::OnInitialized() {
  POPUP_Base::OnInitialized();
  if (auto* scene = SceneMessageEx::current()) scene->ProcessTutorial("tutorial_instance_item");
  InitComponent();
  Refresh();
  start(load());
  on<P_GC_GUILD_RAID_USER_INFO>(*this, [this](const P_GC_GUILD_RAID_USER_INFO&) { SetRaidInfo(); });
  on<P_GC_GUILD_RAID_EQUIP_INFO>(*this, [this](const P_GC_GUILD_RAID_EQUIP_INFO&) {
    guiGuildRaidItemSetting_->SetInfo();
    guiGuildRaidItemSetting_->ResetSupportItem();
  });
}

void Setting::InitComponent() {
  using enum RAID_WIDGET_TYPE;
  InitBack([this] { start(goBack(), "goBack"); }, "top/btn_close");
  previous_->clicked.set([this] { start(leave(), "leave"); }, this);
  start_->clicked.set([this] { unlessMatchHasComeNear(*this, [this] { start(OnButton_btn_ok(), "ok"); }); },
                      this);
  autoPlay_->clicked.set(
      [this] {
        PopupAutoPlaySetting::showOver(object(),
                                       whyNoSeries(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL));
        util::SetAutoMatchOptionNotify(false);
      },
      this);
  items::onTap(*openBosses_, *this, [this] { OpenWidget(RAID_PRESET); });
  items::onTap(*openTeams_, *this, [this] { OpenWidget(EQUIP_PRESET); });
  items::onTap(*goCloseBack_, *this, [this] { start(CloseWidget(), "close"); });
  items::onTap(*bossFrame_, *this, [] {
    if (const GUILD_RAID_BOSS_INFO* boss = raid::currentBoss())
      PopupManager::ShowPopupEx(
          {.popupType = PopupType::MAP_POPUP_GUIDE,
           .arg = MapGuideArg{
               ._guideType = MapGuideArg::GUILD_RAID, ._mapID = boss->mapId, ._guidRaidBossId = boss->id}});
  });
  bosses_->getOrAdd<GUIGuildRaidItemPreset>().openTeam = [this](int32_t number) {
    OpenWidget(EQUIP_PRESET, number);
  };
  guiGuildRaidItemSetting_ = object().getOrAdd<GUIGuildRaidItemSetting>();
  guiGuildRaidItemSetting_->Init({*teams_, *support_, *leftList_, *rightList_},
                                 GUIGuildRaidItemSetting::Use::borrowing);
  guiGuildRaidItemSetting_->leaveTeams = [this] { start(CloseWidget(), "close"); };
  sections_ = makeSections(object(), [this] {
    if (sideWidgetType_ != NONE) start(CloseWidget(), "close");
  });
  showTabs();
}

// The members' names stand beside what they lend. The guild's rank is kept for the other screens.
engine::Routine Setting::load() {
  const int32_t season = schedules().UserGuildRaidSchedule.season;
  if (season < 1) co_return;
  co_await guild().SendGuildUserInfoList();
  co_await guild().SendGuildRaidGuildRankList(global().OwnerInfo.guildSeq, season);
  Refresh();
}

void Setting::Refresh() {
  const GUILD_RAID_BOSS_INFO* boss = raid::currentBoss();
  const MatchChoice choice{.selection = SELECT_PLAY_TYPE::GUILD,
                           ._playType = Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL,
                           .mapId = boss ? boss->mapId : -1,
                           ._listSelectMap = {},
                           .canChange = false};
  for (const auto& section : sections_) section->Refresh(choice);
  SetRaidInfo();
}

void Setting::SetRaidInfo() {
  const GUILD_RAID_BOSS_INFO* boss = raid::currentBoss();
  for (const Label* label : {&lblRaidName_, &lblRaidTime_, &lblRaidBossName_, &lblRaidPoint_})
    (*label)->setText("-");
  txRaidBoss_->setPath(boss ? bossPicture(*boss) : "");
  if (!boss) return;
  noteRaidBoss(*boss);
  const MAP_BASE_INFO* map = tables().GetMapBaseInfo(boss->mapId);
  const int64_t left = schedules().UserGuildRaidSchedule.runTime - now();
  lblRaidName_->setText(text::of(map ? map->name.view() : boss->mapName.view()));
  lblRaidTime_->setText(strings().TimeToStrDayOrHourMin(std::max<int64_t>(left, 0)));
  lblRaidBossName_->setText(text::of(boss->bossName.view()));
  lblRaidPoint_->setText(StringManager::GetStringFromRaidPoint(
      tickets().UserGuildRaidInfo.guildAddScore / util::scorePerRaidPoint, false));
}

// --- the drawer

// Closes the panel if it is the one that is open.
void Setting::OpenWidget(RAID_WIDGET_TYPE type, int32_t slotIndex) {
  if (type == sideWidgetType_) {
    start(CloseWidget(), "close");
    return;
  }
  for (const auto& section : sections_) section->closeDrawer();
  const bool wasOpen = sideWidgetType_ != RAID_WIDGET_TYPE::NONE;
  guiGuildRaidItemSetting_->UpdateCloseList();
  sideWidgetType_ = type;
  frame_->setActive(true);
  goCloseBack_->setActive(true);
  if (type == RAID_WIDGET_TYPE::EQUIP_PRESET) {
    bosses_->setActive(false);
    guiGuildRaidItemSetting_->ShowPreset(slotIndex);
  } else {
    start(showBosses(), "bosses");
  }
  showTabs();
  if (!wasOpen) start(slide(true));
}

// Only a team that the server knows can be chosen for a boss.
engine::Routine Setting::showBosses() {
  if (guiGuildRaidItemSetting_->hasUnsentTeams())
    co_await reply<P_GC_GUILD_RAID_EQUIP_INFO>(guiGuildRaidItemSetting_->SendRaidEquip());
  if (sideWidgetType_ != RAID_WIDGET_TYPE::RAID_PRESET) co_return;
  guiGuildRaidItemSetting_->Close();
  bosses_->getOrAdd<GUIGuildRaidItemPreset>().ShowRaidPreset();
}

// An open list closes first, and changed teams are sent.
engine::Routine Setting::CloseWidget() {
  if (guiGuildRaidItemSetting_->UpdateCloseList() || sideWidgetType_ == RAID_WIDGET_TYPE::NONE) co_return;
  if (sideWidgetType_ == RAID_WIDGET_TYPE::EQUIP_PRESET) {
    if (co_await guiGuildRaidItemSetting_->offerToFillTeams()) co_return;
    guiGuildRaidItemSetting_->SendRaidEquip();
  }
  sideWidgetType_ = RAID_WIDGET_TYPE::NONE;
  guiGuildRaidItemSetting_->ResetSupportItem();  // the player may have chosen another team
  showTabs();
  start(slide(false));
}

engine::Routine Setting::slide(bool open) {
  co_await playHeld(drawer_, open ? "raid_preset_info_open" : "raid_preset_info_close");
  if (sideWidgetType_ != RAID_WIDGET_TYPE::NONE) co_return;
  guiGuildRaidItemSetting_->Close();
  bosses_->setActive(false);
  frame_->setActive(false);
  goCloseBack_->setActive(false);
}

void Setting::showTabs() {
  bossesOn_->setActive(sideWidgetType_ == RAID_WIDGET_TYPE::RAID_PRESET);
  teamsOn_->setActive(sideWidgetType_ == RAID_WIDGET_TYPE::EQUIP_PRESET);
}

engine::Routine Setting::goBack() {
  if (guiGuildRaidItemSetting_->UpdateCloseList()) co_return;
  if (sideWidgetType_ != RAID_WIDGET_TYPE::NONE) {
    co_await CloseWidget();
    co_return;
  }
  for (const auto& section : sections_)
    if (section->closeDrawer()) co_return;
  co_await leave();
}

// A player without a complete team is offered to have the teams filled. Those are then shown first.
engine::Routine Setting::leave() {
  const bool showsTeams = sideWidgetType_ == RAID_WIDGET_TYPE::EQUIP_PRESET;
  const bool isFilled = co_await guiGuildRaidItemSetting_->offerToFillTeams();
  if (isFilled || guiGuildRaidItemSetting_->hasUnsentTeams()) guiGuildRaidItemSetting_->SendRaidEquip();
  if (!isFilled)
    Cancel();
  else if (!showsTeams)
    OpenWidget(RAID_WIDGET_TYPE::EQUIP_PRESET);
}

// --- the start

engine::Routine Setting::OnButton_btn_ok() {
  if (refused(whyNoRaid())) co_return;  // the season may have ended meanwhile
  if (!co_await guiGuildRaidItemSetting_->stillBorrows()) co_return;
  const auto [goods, skill] = guiGuildRaidItemSetting_->GetSelectGuildRaidSupportItem();
  const bool isHelped = goods.goods.seq >= 1 && skill.skill.seq >= 1;
  if (!isHelped && !co_await confirm(text::of("raid_start_popup_01"))) co_return;
  if (!co_await canStart(sections_) || !isOpen()) co_return;
  const GUILD_RAID_BOSS_INFO* boss = raid::currentBoss();
  if (!boss) {
    PopupManager::ShowToastID("raid_not_now");
    co_return;
  }
  const int32_t team = raid::chosenTeam(boss->id);
  if (!raid::serverTeam(team).IsValidate()) {
    if (co_await confirm(text::of("raid_start_popup_02"))) OpenWidget(RAID_WIDGET_TYPE::EQUIP_PRESET, team);
    co_return;
  }
  const InputHold hold;  // a second request would cost another ticket
  const WaitLock sign;
  co_await reply<P_GC_AUTO_MATCH>(RequestAutoMatch(*boss, team));
}

net::Sent Setting::RequestAutoMatch(const GUILD_RAID_BOSS_INFO& boss, int32_t presetId) {
  for (const auto& section : sections_) section->Register();
  global().chooseMatch(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL, boss.mapId);
  const auto [goods, skill] = guiGuildRaidItemSetting_->GetSelectGuildRaidSupportItem();
  return NetworkProcess::Send_CG_GUILD_RAID_MATCH(boss.id, presetId, &goods.goods, &skill.skill,
                                                  goods.userSeq, skill.userSeq);
}

}  // namespace
