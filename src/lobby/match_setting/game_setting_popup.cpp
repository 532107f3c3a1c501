// The popup before every match that is started from the lobby. Its sections show the map and what is taken
// along; "start" has the servers look for others, or opens a room.
#include "app/application.h"
#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/mission_link.h"
#include "app/war_records.h"
#include "commerce/offers/popup_store_helper.h"
#include "core/item_terms.h"
#include "core/saved.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "lobby/match_setting/loadout_section.h"
#include "lobby/match_setting/map_sections.h"
#include "match/core/match_series.h"
#include "match/entry/match_making.h"
#include "net/messages/national_war.h"
#include "net/messages/offers.h"
#include "platform/front/analytics.h"
#include "rules/play_type_helper.h"
#include "ui/auto_play_setting.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "widgets/grid.h"

namespace {

using Select = SELECT_PLAY_TYPE;

bool anyHasExpired(const auto& equipped) {
  return std::ranges::any_of(equipped, [](const auto& item) { return isTermOver(item.limittime); });
}

// The question to ask before a match whose loadout has something that has run out; null for a good one.
const char* expiryQuestion(const USER_EQUIP_INFO& equip) {
  if (anyHasExpired(equip.skillList.skillList)) return "Equip_Limited_Card_Over";
  if (anyHasExpired(equip.goodsList.goodsList)) return "Equip_Limited_Goods_Over";
  return nullptr;
}

const char* titleOf(Select::Type selection) {
  switch (selection) {
    case Select::MATCH:
    case Select::MATCH_TEAM:
      return "setting_title_ranked";
    case Select::FREE:
      return "setting_title_free";
    case Select::GUILD:
    case Select::GUILD_TEAM:
    case Select::INVITE_GUILD:
      return "setting_title_guild";
    default:
      return "setting_title";
  }
}

class POPUP_common_popup_instance_map_setting : public PopupWith<GameSettingArg> {
 public:
  void OnInitialized() override;
  void destroyed() override;
  void Refresh();
  void ClickMapSettingButton();

 private:
  void InitComponent();
  std::string_view whyClosed(bool isWarOn) const;
  void hearHost(const P_GC_SUGGEST_GUEST& next) const;
  engine::Routine teach();
  void goOnWithSeries();
  void OnButton_btn_auto_game_setting();
  engine::Routine OnButton_btn_ok();
  engine::Routine StartGame();
  void openRoom();
  bool RequestAutoMatch();
  void goBack();
  void OnButton_btn_close();

  using Button = Bound<widget::Button>;
  Button start_{this, "btn_grid/btn_start"}, goMapSetting_{this, "btn_grid/btn_map_setting"},
      autoPlay_{this, "btn_grid/btn_auto_settiing"}, previous_{this, "top/btn_prev"};
  items::Part newMaps_{this, "btn_grid/btn_map_setting/new"},
      newAutoPlay_{this, "btn_grid/btn_auto_settiing/new"};
  Bound<widget::Table> tblBottomBtns_{this, "btn_grid"};
  Bound<widget::Label> title_{this, "top/title/label"};
  std::vector<engine::Ref<SettingSection>> sections_;
  engine::Ref<LoadoutSection> loadout_;
  MatchChoice choice_;
};
using Setting = POPUP_common_popup_instance_map_setting;
const Popup<Setting> registered{"POPUP_common_popup_instance_map_setting",
                                {{"ClickMapSettingButton", &Setting::ClickMapSettingButton}}};

void Setting::OnInitialized() {
  POPUP_Base::OnInitialized();
  if (auto* scene = SceneMessageEx::current()) scene->ProcessTutorial("tutorial_instance_item");
  InitComponent();
  keepAskedTeam(arg()._selectPlayType);
  Refresh();
  IapPopupStoreHelper::ShowPopup(IapPopupStoreHelper::SHOW_POPUP);
  start(teach());
  MissionLink::get().noticeAlways(Define::MISSION_LOG_TYPE::MLT_MODE_OPTION_POPUP_OPEN);
  if (arg()._isAutoMatch) goOnWithSeries();
}

// A guest who hasn't gone to the room has declined. Shortcuts and calls lead away from here, too.
void Setting::destroyed() {
  POPUP_Base::destroyed();
  if (matchEntry().stage == MatchEntry::Stage::invited) gameState<MatchEntry>().end();
}

void Setting::InitComponent() {
  InitBack([this] { goBack(); }, "top/btn_close");
  previous_->clicked.set([this] { OnButton_btn_close(); }, this);
  start_->clicked.set([this] { unlessMatchHasComeNear(*this, [this] { start(OnButton_btn_ok()); }); }, this);
  goMapSetting_->clicked.set([this] { ClickMapSettingButton(); }, this);
  autoPlay_->clicked.set([this] { OnButton_btn_auto_game_setting(); }, this);
  sections_ = makeSections(object());
  loadout_ = object().inChildren<LoadoutSection>(true);

  on<P_GC_NTF_WAR_STATE>(*this, [this](const P_GC_NTF_WAR_STATE& notice) {
    PopupManager::ShowToastID(whyClosed(notice.state == war_state::start));
    OnButton_btn_close();
  });
  on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) { Refresh(); });
  if (arg()._isGuest) onBeforeStores<P_GC_SUGGEST_GUEST>(*this, &Setting::hearHost);
}

// Any news of the war closes the popup.
std::string_view Setting::whyClosed(bool isWarOn) const {
  if (isFactionMatch(choice_._playType) && !isWarOn) return "war_matches_over";
  if (choice_.selection == Select::FREE && isWarOn) return "do_not_enter_national_war";
  return choice_._isGuest ? "war_closes_invitation" : "war_closes_setting";
}

void Setting::hearHost(const P_GC_SUGGEST_GUEST& next) const {
  if (matchEntry().stage != MatchEntry::Stage::invited || !isTakenBack(*matchEntry().agreed.invitation, next))
    return;
  PopupManager::CloseAllPopup();
  PopupManager::ShowToastID("r_MNC_HOST_GONE");
}

void Setting::Refresh() {
  choice_ = MatchChoice::load(arg());
  title_->setText(text::of(titleOf(choice_.selection)));
  goMapSetting_->object().setActive(choice_.canChange);
  newMaps_->setActive(util::IsExistNewMap());
  newAutoPlay_->setActive(util::IsAutoMatchOptionNotify());
  for (const auto& section : sections_) section->Refresh(choice_);
  tblBottomBtns_->reposition();
}

engine::Routine Setting::teach() {
  const bool hasMaps =
      choice_.canChange && choice_.selection != Select::GUILD;  // there only the mode is chosen
  const bool teachesMaps = hasMaps && !Saved<bool>("tutorial_map_setting").exists();
  while (IsGuideTutorialInProcess()) co_await engine::nextFrame();
  co_await engine::nextFrame();  // a skipped lesson has closed this popup by then
  if (auto* scene = SceneMessageEx::current(); scene && (teachesMaps || loadout_->offersMapPresets()))
    scene->ProcessTutorialLocal(teachesMaps ? "tutorial_map_setting" : "tutorial_map_preset");
}

// A series would stand still in a waiting room, where nobody has been invited.
void Setting::goOnWithSeries() {
  if (choice_.IsAlone())
    start(OnButton_btn_ok());
  else
    global().SetAutoMatch(false);
}

void Setting::ClickMapSettingButton() {
  if (!choice_.canChange) return;
  openMapChoice(*this, choice_.selection, [this] {
    arg()._invitePlayType = arg()._inviteMapId = -1;  // this choice replaces the match to be played again
    Refresh();
  });
  newMaps_->setActive(false);
}

void Setting::OnButton_btn_auto_game_setting() {
  std::string_view whyNot = whyNoSeries(choice_._playType);
  if (whyNot.empty() && !choice_.IsAlone()) whyNot = "automatch_toast_together";
  PopupAutoPlaySetting::showOver(object(), whyNot);
  util::SetAutoMatchOptionNotify(false);
  newAutoPlay_->setActive(false);
}

engine::Routine Setting::OnButton_btn_ok() {
  const bool hasOwnLoadout = choice_.selection == Select::MATCHUP_ARENA;
  const char* question = hasOwnLoadout ? nullptr : expiryQuestion(global().EquipInfo);
  if (!question || co_await confirm(text::of(question)))
    co_await StartGame();
  else
    loadout_->show(LoadoutSection::Content::equip);
}

engine::Routine Setting::StartGame() {
  if (!isOpen()) co_return;
  if (!PlayTypeHelper::GetPlayTypeCategory(choice_._playType, true))
    co_return PopupManager::ShowToastID("setting_unknown_match");
  if (!co_await canStart(sections_) || !isOpen()) co_return;
  for (const auto& section : sections_) section->Register();
  if (choice_.IsAlone() && !RequestAutoMatch()) co_return;
  Cancel();
  if (!choice_.IsAlone()) openRoom();
}

void Setting::openRoom() {
  if (util::ProcessIsUserLevelLocked(SCENE::SCENE_CHANNEL)) return;
  global().SetAutoMatch(false);
  if (choice_._isHost)
    global().hostRoom(choice_._listSelectMap);
  else
    global().joinRoom();
  // Who was invited may have several windows open, and the room opens only once all of them are closed.
  PopupManager::CloseAllPopup();
  global().ChangeScene(SCENE::SCENE_ROOM);
}

bool Setting::RequestAutoMatch() {
  if (global().IsAutoMatch()) global().countAutoMatch(arg()._isAutoMatch);
  if (!NetworkProcess::Send_CG_AUTO_MATCH(choice_._playType, choice_.mapId, -1, -1, choice_._listSelectMap,
                                          global().AutoMatchCount))
    return false;
  if (global().GetMyLevel() == 1) RUVPluginHelper::SendEvent(InAppLog::Guide_First_Game_Start);
  PopupManager::ShowPopupEx({.popupType = PopupType::COMMON_MATCH});
  return true;
}

void Setting::goBack() {
  for (const auto& section : sections_)
    if (section->closeDrawer()) return;
  OnButton_btn_close();
}

void Setting::OnButton_btn_close() {
  if (const auto panel = object().inChildren<PopupAutoPlaySetting>())
    panel->OnOk();  // it saves the series, too
  global().SetAutoMatch(false);
  gameState<AgitData>().Clear();  // who was picked for this match isn't invited to the next one
  Cancel();
}

}  // namespace
