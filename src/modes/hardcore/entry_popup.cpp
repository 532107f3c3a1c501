// The popup before a hardcore match: the map, what is taken along, and the player's slots.
#include "app/content_records.h"
#include "app/game_global.h"
#include "data/tables/data_manager.h"
#include "lobby/match_setting/setting_sections.h"
#include "match/entry/match_making.h"
#include "modes/hardcore/slot_panel.h"
#include "net/messages/hardcore.h"
#include "platform/front/analytics.h"
#include "rules/hardcore_rules.h"
#include "rules/match_settings.h"
#include "ui/auto_play_setting.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

class POPUP_common_popup_instance_map_setting_hardcore : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void InitComponent();
  void hearServer();
  void Refresh();
  engine::Routine CoCheckHardcoreSchedule();
  bool closeWhenOver();
  void goBack();
  void OnButton_btn_close();
  void OnButton_btn_auto_game_setting();
  engine::Routine StartGame();
  bool RequestAutoMatch();

  using Button = Bound<widget::Button>;
  Button start_{this, "btn_grid/btn_start"}, autoPlay_{this, "btn_grid/btn_auto_settiing"},
      previous_{this, "top/btn_prev"};
  items::Part newObj_{this, "btn_grid/btn_auto_settiing/new"},
      panelRoot_{this, "AnchorLeft/popup_slot_lv_up"};
  engine::Ref<HardcoreSlotPanel> panel_;
  std::vector<engine::Ref<SettingSection>> sections_;
  MatchChoice choice_;
};
using Setting = POPUP_common_popup_instance_map_setting_hardcore;
const Popup<Setting> registered{"POPUP_common_popup_instance_map_setting_hardcore"};

int32_t newestMap() {
  const std::vector<int32_t> maps = tables().GetMapList();
  return maps.empty() ? firstMap : *std::ranges::max_element(maps);
}

void Setting::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitComponent();
  hearServer();
  Refresh();
  if (!isOpen()) return;
  start(CoCheckHardcoreSchedule(), "schedule");
  panel_->toggle(HardcoreSlotPanel::SlotEquip::Slot);
}

void Setting::InitComponent() {
  InitBack([this] { goBack(); }, "top/btn_close");
  previous_->clicked.set([this] { OnButton_btn_close(); }, this);
  start_->clicked.set([this] { unlessMatchHasComeNear(*this, [this] { start(StartGame(), "StartGame"); }); },
                      this);
  autoPlay_->clicked.set([this] { OnButton_btn_auto_game_setting(); }, this);
  panel_ = panelRoot_->getOrAdd<HardcoreSlotPanel>();
  panel_->Initialize();
  panel_->opens = [this] {
    for (const auto& section : sections_) section->closeDrawer();
  };
  sections_ = makeSections(object(), [this] {
    if (panel_->isOpen()) panel_->toggle(HardcoreSlotPanel::SlotEquip::None);
  });
}

void Setting::hearServer() {
  on<P_GC_USER_HARDCORE_INFO>(*this, [this](const P_GC_USER_HARDCORE_INFO&) { Refresh(); });
  on<P_GC_USER_HARDCORE_EQUIP_INFO>(
      *this, [this](const P_GC_USER_HARDCORE_EQUIP_INFO&) { panel_->RefreshEquipInfo(); });
  on<P_GC_HARDCORE_EQUIP>(*this, [this](const P_GC_HARDCORE_EQUIP&) {
    panel_->RefreshEquipInfo();
    panel_->RefreshEquipItemList();
  });
  on<P_GC_HARDCORE_ITEM_OPEN>(*this,
                              [this](const P_GC_HARDCORE_ITEM_OPEN&) { panel_->RefreshEquipItemList(); });
  on<P_GC_HARDCORE_ENCHANT>(*this, [this](const P_GC_HARDCORE_ENCHANT&) { panel_->enhanced(); });
}

void Setting::Refresh() {
  if (!hardcore().UserHardcoreInfo.actived) {
    PopupManager::ShowToastID("hardcore_not_playable_time");
    return Cancel();
  }
  choice_ = {.selection = SELECT_PLAY_TYPE::MATCH,
             ._playType = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2,
             .mapId = newestMap(),
             ._listSelectMap = {},
             .canChange = false};
  newObj_->setActive(false);
  for (const auto& section : sections_) section->Refresh(choice_);
  panel_->Refresh();
}

// The season may end while the popup is open. Outside of the hours of play only the start is refused. True: the
// popup closes.
bool Setting::closeWhenOver() {
  if (util::CanPlayHardcoreTime() != Define::HARDCORE_SCHEDULE_END) return false;
  PopupManager::ShowToastID("hardcore_not_playable_time");
  Cancel();
  return true;
}

engine::Routine Setting::CoCheckHardcoreSchedule() {
  while (!closeWhenOver()) co_await engine::nextFrame();
}

void Setting::goBack() {
  if (panel_->isOpen()) return panel_->toggle(HardcoreSlotPanel::SlotEquip::None);
  for (const auto& section : sections_)
    if (section->closeDrawer()) return;
  OnButton_btn_close();
}

void Setting::OnButton_btn_close() {
  global().SetAutoMatch(false);
  Cancel();
}

void Setting::OnButton_btn_auto_game_setting() {
  PopupAutoPlaySetting::showOver(object(), "hardcore_to_unsupported");
  util::SetAutoMatchOptionNotify(false);
  newObj_->setActive(false);
}

engine::Routine Setting::StartGame() {
  if (closeWhenOver()) co_return;
  if (util::CanPlayHardcoreTime() != 0) co_return PopupManager::ShowToastID("hardcore_not_playable_time");
  if (!co_await canStart(sections_) || !isOpen()) co_return;
  if (POPUP_Base* members = PopupManager::GetPopupRoot(PopupType::GUILD_MEMBER_LIST)) members->Close();
  if (RequestAutoMatch()) Cancel();
}

bool Setting::RequestAutoMatch() {
  for (const auto& section : sections_) section->Register();
  global().SetAutoMatch(false);
  if (!NetworkProcess::Send_CG_AUTO_MATCH(choice_._playType, choice_.mapId, -1, -1, {},
                                          global().AutoMatchCount, true))
    return false;
  RUVPluginHelper::SendEvent(InAppLog::Guide_First_Game_Start);
  PopupManager::ShowPopupEx({.popupType = PopupType::COMMON_MATCH});
  return true;
}

}  // namespace
