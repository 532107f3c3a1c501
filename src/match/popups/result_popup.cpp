#include "match/popups/result_popup.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/late_taps.h"
#include "app/remembered.h"
#include "app/tournament_state.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/room_rules.h"
#include "match/core/tournament_exit.h"
#include "match/popups/block_info.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/popup_openers.h"
#include "match/popups/result_play_boxes.h"
#include "match/popups/result_stage.h"
#include "platform/front/share.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/collider.h"
#include "widgets/label.h"
#include "widgets/listener.h"

using engine::Object;
using engine::Ref;

namespace {

const TemplateClass<popup_result> registered{"popup_result", "INGAME_RESULT_FREE_WIN"};

// A picture for others shows how the match went, not what can be tapped here.
engine::Routine hideWhileSharing(const Object& popup) {
  std::vector<Ref<Object>> hidden;
  for (const char* part : {"btn_quick_start", "btn_lobby", "btn_share", "btn_lp", "stronger", "hint",
                           "playbox_alert", "auto_matching"})
    if (const Ref<Object> found = popup.find(part); found && found->active()) hidden.push_back(found);
  for (const auto& one : hidden) one->setActive(false);
  co_await engine::until([] { return !ShareController::instance().Processing(); });
  for (const auto& one : hidden)
    if (one) one->setActive(true);
}

}  // namespace

bool popup_result::NamesPlayers(const ingame_main& main) { return main.IsWatcher() || IsTournamentMatch(); }

std::string popup_result::TemplateFor(const ingame_main& main, bool isWin, int32_t playStageLevel) {
  if (NamesPlayers(main)) return "GUI/Tournament/Ingame/INGAME_POPUP_TOURNAMENT_RESULT";
  const std::string end = isWin ? "WIN" : "LOSE";
  if (PlayTypeHelper::IsPlayTypeFree(playType()))
    return (playStageLevel != 0 ? "INGAME_RESULT_RANKER_CHALLENGE_" : "INGAME_RESULT_FREE_") + end;
  if (IsRaidMatch()) return "GUILD_RAID_INGAME_RESULT";
  return "INGAME_RESULT_CHAMPIONSHIP_" + end + "_NEW";
}

void popup_result::Init(const ingame_main& main, std::vector<BATTLE_RESULT_PLAYER_INFO> resultInfoList,
                        int32_t myIdx, const USER_INGAME_QUEST_INFO& userIngameQuestInfo,
                        int32_t playStageLevel) {
  main_ = main;
  resultInfoList_ = std::move(resultInfoList);
  myIdx_ = myIdx;
  userIngameQuestInfo_ = userIngameQuestInfo;
  playStageLevel_ = playStageLevel;
  ingame_popup_manager::of(main).ActiveBaseUI(false);
  if (const auto blockInfo = main.object().get<BlockInfo>()) blockInfo->HideBlockInfoPopup();
  if (util::IsSingleTournament(playType()) && !tournaments().isAnnounced(playType()))
    PopupManager::ShowPopupEx({.popupType = PopupType::OK, .message = strings().GetString("Tournament_93")});
  result::showStage(object(), main, resultInfoList_, mine());
  main.moment(ResultShown{});
  remembered::awaitsResult.forget();
  // A raid is played for its score, whatever has ended it.
  const bool isRaid = IsRaidMatch();
  const std::string reason = isRaid ? "" : result::reason(main, resultInfoList_);
  show("why", !reason.empty());
  write("why", reason);
  start(letTapsClose());
  backButtonEvent_ = BackButtonController::AddComponentEvent(*this, &popup_result::leaveForLobby);
  if (playStageLevel_ != 0) return ShowTrialMode();
  Show();
  for (const char* name : {"character", "dice", "skillcard"})
    if (const auto button =
            util::GetComponent<widget::Button>(object(), std::string("stronger/") + name, true))
      button->clicked.set([this, name] { closeFor(name); }, this);
}

Ref<Object> popup_result::show(std::string_view path, bool on) const {
  const Ref<Object> part = object().find(path);
  if (part) part->setActive(on);
  return part;
}

void popup_result::write(std::string_view path, std::string_view text) const {
  if (const Ref<Object> part = object().find(path))
    if (const auto label = part->inChildren<widget::Label>(true)) label->setText(text);
}

void popup_result::NameWinner(std::string_view name) {
  write("frame_win/label", strings().Format("match_win_name", {name}));
}

// --- the ways out

// The first taps may still have been meant for the match, and a tap anywhere closes the result.
engine::Routine popup_result::letTapsClose() {
  co_await letTapsPass();
  co_await engine::seconds(0.6);
  const auto onTap = [this](const Ref<Object>& place, void (popup_result::*close)()) {
    if (place && place->get<widget::Collider>())
      widget::Listener::of(*place).click.set([this, close](Object&) { (this->*close)(); }, this);
  };
  onTap(object(), &popup_result::Close);
  onTap(object().find("touch"), &popup_result::Close);
  onTap(object().find("btn_lobby"), &popup_result::leaveForLobby);
}

void popup_result::leaveForLobby() {
  if (isAutoMatch()) global().SetAutoMatch(false);
  Close();
}

bool popup_result::isInUse() const {
  const ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  const auto boxes = object().get<popup_result_playbox>();
  return popups.GetActivePopup(INGAME_POPUP_TYPE::RANK_SHIELD) ||
         popups.GetActivePopup(INGAME_POPUP_TYPE::QUICK_START) || (boxes && boxes->isInUse());
}

// The result waits for what was opened from here: a shield that is being bought would be lost, a quick match
// leads elsewhere, and the rewards of a play box would not be seen.
engine::Routine popup_result::closeAtTimeOut() {
  co_await engine::until([this] { return !isInUse(); });
  if (global()._nextScene == GameGlobal::SCENE::SCENE_NONE) Close();
}

engine::Routine popup_result::CoStartCloseTimer() {
  for (int32_t left = 5; left >= 0; --left) {
    write("label", strings().Format("Tournament_78", {left}));
    co_await engine::seconds(1);
  }
  co_await closeAtTimeOut();
}

engine::Routine popup_result::CoAutoMatchTimer() {
  if (!show("auto_matching")) co_return;
  for (int32_t left = tables().GetUiDefineValue(UIDefine::AUTO_MATCH_TIMER); left >= 0; --left) {
    write("auto_matching/label_time", strings().Format("match_next_in", {left}));
    co_await engine::seconds(1);
  }
  co_await closeAtTimeOut();
}

void popup_result::QuickStart() {
  if (main_->server().playAgain()) return;
  if (isAutoMatch()) return Close();  // the next match comes in any case, so there is nothing to say "no" to
  PopupOpeners::of(*main_).ShowQuickStartPopup(false);
}

void popup_result::Share() {
  engine::log("Share Click");
  finishCounting();  // the picture shows the whole amount
  ShareController::instance().Share(object().find("morrowvane"), SNS_REWARD_TYPE::SNS_REWARD_BATTLE_RESULT,
                                    object().find("btn_share/cpature_reward"));
  start(hideWhileSharing(object()), "sharing");
}

void popup_result::RankShield() { ingame_popup_manager::of(*main_).Show(INGAME_POPUP_TYPE::RANK_SHIELD); }

void popup_result::leaveFor(std::string_view tapped) const {
  using namespace NetworkProcess;
  const int32_t type = playType();
  const bool goesOn = isAutoMatch();  // the lobby leads on to the next match
  global().OutMatchRoom();
  if (main_->IsWatcher()) return global().ChangeScene(SCENE::SCENE_LOBBY);
  if (tapped == "character") return global().ChangeScene(SCENE::SCENE_CHARACTER);
  if (tapped == "dice") return global().ChangeScene(SCENE::SCENE_DICE);
  if (tapped == "skillcard") return global().ChangeScene(SCENE::SCENE_SKILL);
  if (PlayTypeHelper::IsPlayTournamentMode(type))
    return leaveMatchBy(Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER());
  if (PlayTypeHelper::IsPlayLeagueTournamentMode(type)) {
    if (league().info) return leaveMatchBy(Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER());
    Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(league().stage());
    return global().ChangeScene(SCENE::SCENE_LOBBY);
  }
  if (PlayTypeHelper::IsPlayTypeMatchUpArena(type)) {
    const InterleagueManager& war = InterleagueManager::instance();
    const bool isFirstLoss =  // it has been counted
        !mine()._isWin && war._isEnableWar <= 1 && war.GetWarCurrentState() == war_state::start;
    return global().ChangeScene(isFirstLoss && !goesOn ? SCENE::SCENE_MATCHUP_ARENA : SCENE::SCENE_LOBBY);
  }
  global().ChangeScene(playStageLevel_ > 0 ? SCENE::SCENE_CHALLENGE : SCENE::SCENE_LOBBY);
}

void popup_result::closeFor(std::string_view tapped) {
  if (isLeaving_) return;  // who watches still sees the result until the next scene
  isLeaving_ = true;
  stop("CoStartCloseTimer");
  stop("CoAutoMatchTimer");
  if (main_->IsWatcher() && global().isObserverMode) {
    if (const int32_t replayed = tournaments().observeTournamentID; replayed >= 1)
      NetworkProcess::Send_CG_HALL_OF_FAME_REWARD(global().account_Seq, replayed);
    return main_->OnExit(false);  // the next scene takes it away
  }
  ingame_popup_manager::of(*main_).ActiveBaseUI(true);
  main_->moment(PlayerLeaves{});
  leaveFor(tapped);
  object().setActive(false);
  object().destroy();
}

void popup_result::destroyed() { BackButtonController::Remove(backButtonEvent_); }
