// The step between the lobby and a match: where the player stands in the ladder, and every kind of match.
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "lobby/channels/guild_buttons.h"
#include "lobby/channels/hardcore_invite.h"
#include "lobby/channels/match_mode_buttons.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "lobby/match_setting/match_choice.h"
#include "lobby/tutorial_gates.h"
#include "match/entry/room_notices.h"
#include "net/game/network_manager.h"
#include "net/messages/gacha.h"
#include "net/messages/guild_shop.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby_events.h"
#include "net/messages/matching.h"
#include "net/messages/national_war.h"
#include "net/messages/shop.h"
#include "rules/ladder_grades.h"
#include "rules/level_locks.h"
#include "rules/match_settings.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/parts/gates.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/tab_binders.h"
#include "ui/ui_events.h"

namespace {

int32_t uiDefine(int32_t type) { return tables().GetUiDefineValue(type); }

class GUIchannel : public UIRootEx {
 public:
  void Initialize() override;
  void Refresh();
  void UpdateNationalWarEffect();
  void WaitProcessAutoMatch() { restart(CoWaitProcessAutoMatch(), "retry"); }
  void OnButton_btn_genius() { modes().OnButton_btn_genius(); }
  void refreshGuildMatch() { guildMatch().Refresh(); }

 private:
  GUIChannelMatchHardcoreInvite& invite() const {
    return hardcoreInvite_->getOrAdd<GUIChannelMatchHardcoreInvite>();
  }
  GUIChannelMatchButton& modes() const { return modes_->getOrAdd<GUIChannelMatchButton>(); }
  GUIChannelGuildButton& guildMatch() const { return guild_->getOrAdd<GUIChannelGuildButton>(); }
  GUIChannelGuildRaidButton& guildRaid() const { return raid_->getOrAdd<GUIChannelGuildRaidButton>(); }
  void InitComponent();
  void showPracticeLock();
  engine::Routine AdjustQuickStart(QuickMatch last);
  void OnButton_btn_select_practice(const GameSettingArg& again = {});
  engine::Routine Co_PlayGradeAnimation();
  engine::Routine CoWaitProcessAutoMatch();

  Bound<widget::Label> lblMyLadderPoint_{this, "Anchor/Lp_info/money/num_label"};
  Bound<widget::Label> lblMyVey_{this, "Anchor/Vey_info/money/num_label"};
  Bound<widget::Label> gradeName_{this, "Anchor/grade_name"};
  Bound<engine::Object> btnSingle_{this, "Anchor/chnnel_list/btn_01"};
  Bound<engine::Object> practice_{this, "Anchor/chnnel_list/btn_02"};
  Bound<engine::Object> practiceLock_{this, "Anchor/chnnel_list/btn_02/lock"};
  Bound<engine::Object> modes_{this, "Anchor/chnnel_list/match"};
  Bound<engine::Object> guild_{this, "Anchor/chnnel_list/btn_04"}, raid_{this, "Anchor/chnnel_list/btn_05"};
  Bound<engine::Object> hardcoreInvite_{this, "Anchor/hardcore_invite"};
  Bound<engine::Object> grades_{this, "Anchor/channel_img"};
  UIDefine::LadderGradeImage ladderGradeImage_;
  int32_t retryAutoMatchCount_ = 0;
};
const TemplateClass<GUIchannel> screen{"GUIchannel", "CHANNEL_UI_ROOT_new"};

void GUIchannel::Initialize() {
  UIRootEx::Initialize();
  InitComponent();
  retryAutoMatchCount_ = 0;
  gameState<AgitData>().Clear();
  Refresh();
  invite().CloseImmediately();
  // An automatic match opens the same popup, and one of them is enough.
  if (const auto again = std::exchange(lobbyState()._QuickMatch, {}); again && !global().IsAutoMatch())
    start(AdjustQuickStart(*again), "AdjustQuickStart");
  InitBack([] { global().ChangeScene(SCENE::SCENE_LOBBY); });
  if (GuildManager::IsGuildJoin()) guild().SendGuildEmblem(false);
  modes().ProcessAutoMatch();
}

void GUIchannel::InitComponent() {
  modes().Initialize();
  ladderGradeImage_.Initialize(*grades_);
  items::onTap(*btnSingle_, *this, [this] {
    unlessOwnMatchIsNear(*this, [this] { open({.popupType = PopupType::SINGLE_MODE_SELECT}); });
  });
  items::onTap(*practice_, *this, [this] { OnButton_btn_select_practice(); });
  guildMatch().Initialize();
  guildRaid().Initialize();
  listen(engine::changesOf([] {
           return std::tuple(GuildManager::IsGuildJoin(), bool(guild().whyNoActivity()),
                             GuildManager::IsGuildRaidTime(), schedules().UserGuildRaidSchedule.runTime,
                             tickets().UserGuildRaidInfo.ticketCnt);
         }),
         [this] { guildRaid().Refresh(); });

  engine::Broker& broker = engine::Broker::common();
  listen(broker.received<EVENT_ACTIVE_HARDCORE_MODE>(), [this](const auto&) {
    modes().ActiveHardcoreMode();
    invite().ActiveHardcoreMode();
  });
  listen(broker.received<EVENT_INVITE_HARDCORE_MODE>(),
         [this](const EVENT_INVITE_HARDCORE_MODE& asked) { invite().Show(asked.IsUseTicket); });
}

void GUIchannel::Refresh() {
  lblMyVey_->setText(StringManager::GetStringFromMoney(global().WalletInfo.vey_value));
  lblMyLadderPoint_->setText(StringManager::GetStringThousandMarking(global().gameRecordInfo.ladder_point));
  showPracticeLock();
  modes().SetInfo();
  guildMatch().Refresh();
  restart(Co_PlayGradeAnimation(), "grade");
}

void GUIchannel::UpdateNationalWarEffect() {
  modes().UpdateNationalWarEffect();
  showPracticeLock();
}

void GUIchannel::showPracticeLock() {
  const auto gate = practice_->get<ShowToastComp>();
  practiceLock_->setActive(util::IsEnableWar() || (gate && gate->IsLock()));
}

engine::Routine GUIchannel::Co_PlayGradeAnimation() {
  co_await engine::nextFrame();
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  const int32_t grade = ladder::shownGrade(record);
  ladderGradeImage_.Set(grade);
  gradeName_->setText(strings().GetLadderGradeString(grade));
  const auto picture = ladderGradeImage_._goCurGrade;
  // A smaller number is a better grade.
  co_await util::WaitAnimation(picture,
                               grade < record.rewardLadderGrade ? "user_grade_up_in" : "user_grade_in");
  util::WaitAnimation(picture, "user_grade_idle");
}

engine::Routine GUIchannel::CoWaitProcessAutoMatch() {
  if (!global().IsAutoMatch()) co_return;
  if (retryAutoMatchCount_ >= uiDefine(UIDefine::AUTO_MATCH_RETRY_COUNT)) {
    global().SetAutoMatch(false);
    leaveMatchRoom(Define::MatchingNoticeCause::MNC_MATCHING_BREAKED);
    co_return Refresh();
  }
  co_await engine::seconds(1);
  ++retryAutoMatchCount_;
  modes().ProcessAutoMatch();
}

// Another match of the last one's kind. The button of that kind knows whether there may be one now.
engine::Routine GUIchannel::AdjustQuickStart(QuickMatch last) {
  const GameSettingArg again{._invitePlayType = last.PlayType, ._inviteMapId = last.MapId};
  co_await engine::nextFrame();
  if (last.isHardcore) co_return modes().OnButton_btn_hardcore();
  if (PlayTypeHelper::IsPlayGuildRaid(last.PlayType)) co_return guildRaid().OnButton_btn_guild_raid();
  if (PlayTypeHelper::IsGuildMatch(last.PlayType)) co_return guildMatch().OnButton_btn_guild_league();
  if (PlayTypeHelper::IsPlayTypePractice(last.PlayType))
    unlessOwnMatchIsNear(*this, [this] { open({.popupType = PopupType::POPUP_TEST_SETTING}); });
  else if (PlayTypeHelper::IsPlayTypeFree(last.PlayType))
    OnButton_btn_select_practice(again);
  else
    modes().OnButton_btn_genius(again);
}

void GUIchannel::OnButton_btn_select_practice(const GameSettingArg& again) {
  if (util::IsEnableWar()) return PopupManager::ShowToastID("do_not_enter_national_war");
  SoundManager::SimplePlay("Sound/UI_Main", false);
  unlessOwnMatchIsNear(*this, [this, setting = again]() mutable {
    setting._selectPlayType = SELECT_PLAY_TYPE::FREE;
    setting._isHost = true;
    open({.popupType = PopupType::POPUP_GAME_SETTING, .arg = setting});
  });
}

const Shortcut rankedMatch{UIDefine::DIRECT_MOVE_TYPE::MODE_OPTION_POPUP,
                           {.arrive = [] { onScreen(&GUIchannel::OnButton_btn_genius); }}};

// --- the scene

class ChannelSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override;
  bool ProcessTutorial(std::string_view name) override;
  bool ProcessTutorialLocal(std::string_view name) override;

 private:
  void hearServer();
  void tell(void (GUIchannel::*method)()) const {
    if (auto* channels = dynamic_cast<GUIchannel*>(_CurrentRoot.get())) (channels->*method)();
  }
  template <class... Messages>
  void refreshOn() {
    (on<Messages>(*this, [this](const Messages&) { tell(&GUIchannel::Refresh); }), ...);
  }
};
const Scene<ChannelSceneMessage> scene{SCENE::SCENE_CHANNEL,
                                       "GUIchannel",
                                       "Prefab/CHANNEL_UI_ROOT_new",
                                       {.backTo = [] { return sceneOrLobby(SCENE::SCENE_CHANNEL); }}};

void ChannelSceneMessage::Initialize() {
  SceneMessageEx::Initialize();
  hearServer();
  constexpr std::string_view tutorials[] = {"tutorial_indivisual_enter", "tutorial_channel_continue",
                                            "tutorial_channel_grand", "tutorial_channel_universe"};
  if (std::ranges::none_of(tutorials, [this](auto name) { return ProcessTutorial(name); })) Entry();
  NetworkProcess::Send_CG_UPDATE_USER_GUILD_INFO();
  // The hardcore mode's service may hang, and this is the way to all other matches.
  const engine::Because why(engine::Cause::again);
  NetworkProcess::Send_CG_REFRESH_USER_HARDCORE_INFOS();
  // A season has ended since the lobby was entered.
  if (!schedules().GetCurrentScheduleInfo()) NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE();
}

void ChannelSceneMessage::hearServer() {
  refreshOn<P_GC_USER_HARDCORE_INFO, P_GC_USER_HARDCORE_EQUIP_INFO, P_GC_BUY_ITEM_OTHER, P_GC_BUY_ITEM_WALLET,
            P_GC_BUY_GACHA_MALL_OTHER, P_GC_USE_FREE_CHARGE, P_GC_LP_BURNNING_TOGGLE, P_GC_HARDCORE_ACTIVE>();
  on<P_GC_MATCHING_NOTICE>(*this, [this](const P_GC_MATCHING_NOTICE& notice) {
    if (notice.cause == Define::MatchingNoticeCause::MNC_MATCHING_BREAKED)
      tell(&GUIchannel::WaitProcessAutoMatch);
  });
  on<P_GC_NTF_WAR_STATE>(*this,
                         [this](const P_GC_NTF_WAR_STATE&) { tell(&GUIchannel::UpdateNationalWarEffect); });
  on<P_GC_BUY_GUILD_PLAY_COUNT>(
      *this, [this](const P_GC_BUY_GUILD_PLAY_COUNT&) { tell(&GUIchannel::refreshGuildMatch); });
}

bool ChannelSceneMessage::ProcessTutorial(std::string_view name) {
  using Content = Define::CONTENT_LEVEL_LIMIT;
  constexpr TutorialGate gates[] = {{"tutorial_channel_continue", Content::LL_WINNING_STREAK},
                                    {"tutorial_channel_grand", Content::LL_GRAND_CHANNEL},
                                    {"tutorial_channel_universe", Content::LL_UNIVERSE_CHANNEL}};
  return isTutorialOpen(gates, name) && startTutorial(name);
}

bool ChannelSceneMessage::ProcessTutorialLocal(std::string_view name) {
  const int32_t mapsAreTaughtAt = uiDefine(UIDefine::MAP_TUTO_LEVEL_LIMIT);
  if (name == "tutorial_map_setting" && global().GetMyLevel() < mapsAreTaughtAt) return false;
  if (name == "tutorial_map_preset" && !hasDecksByMap()) return false;
  return startLocalTutorial(name);
}

}  // namespace
