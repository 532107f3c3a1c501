// Where the player applies for the tournament, and changes the loadouts for it.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "text/string_manager.h"
#include "tournament/loadout/equip_arg.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/lobby_ways.h"
#include "tournament/shared/phase_clock.h"
#include "tournament/shared/way_back.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "widgets/button.h"
#include "widgets/grid.h"

namespace {

using Ban = TournamentItemBan;

Ban::EContentTiming timing() { return Ban::GetContentTiming(Ban::Tournament); }
bool canChangeLoadouts() { return Ban::canChangeLoadouts(Ban::Tournament); }

class GUItournamentLobby : public UIRootEx {
 public:
  void Initialize() override;
  void SetLobbyUI();

 private:
  enum BUTTON_TYPE { NONE, APPLY, NEXT };  // what the end of the count-down brings
  struct Goal {
    BUTTON_TYPE type = NONE;
    int64_t end = 0;
  };
  std::optional<Goal> showPhase();  // tells what to count down to; none when the screen has to be left
  engine::Routine countDown();
  void askEntry();
  static void leave();
  void OnButton_btn_apply();
  bool CanApply() const { return !hasApplied_ && !isOver_ && cup().info && cup()._tournamentPlayInfo; }
  engine::Routine ApplyTournament();

  Bound<widget::Label> lblLimitTime_{this, "AnchorBottomRight/pivot/Receipt_Button/Receipt_Time/Time_Label"};
  Bound<widget::Label> lblTournamentTitle_{this, "AnchorBottomRight/Ribon/Label"};
  Bound<widget::Label> lblButtonName_{this, "AnchorBottomRight/pivot/Receipt_Button/Label"};
  Bound<widget::Button> applyButton_{this, "AnchorBottomRight/pivot/Receipt_Button"};
  Bound<engine::Object> goMatchButton_{this, "AnchorBottomRight/pivot/Matches_Button"};
  BoundList<engine::Object> goTabButton_{this, "AnchorBottomRight/{btn_infomation,btn_rule,btn_reward}"};
  Bound<widget::Table> table_{this, "AnchorBottomRight/pivot"};
  bool hasApplied_ = false;
  bool isOver_ = false;  // the count-down
};
const TemplateClass<GUItournamentLobby> screen{"GUItournamentLobby", "TOURNAMENT_LOBBY_RECEIPT"};

void GUItournamentLobby::Initialize() {
  UIRootEx::Initialize();
  InitBack({}, "AnchorTopLeft/title/btn_back");
  isOver_ = false;
  constexpr PopupType::Type tabs[] = {PopupType::TOURNAMENT_INFO, PopupType::TOURNAMENT_RULE,
                                      PopupType::TOURNAMENT_REWARD};
  for (size_t i = 0; i < std::size(tabs); ++i)
    items::onTap(*goTabButton_[i], *this, [this, popup = tabs[i]] { open({.popupType = popup}); });
  items::onTap(applyButton_->object(), *this, [this] { OnButton_btn_apply(); });
  items::onTap(*goMatchButton_, *this, [] { global().ChangeScene(SCENE::SCENE_TOURNAMENT_MATCH); });
  if (cup().info) lblTournamentTitle_->setText(text::of(cup().info->sName.str()));
  askEntry();
}

void GUItournamentLobby::askEntry() {
  restart(untilTold<P_GC_TOURNAMENT_PLAYER_INFO>(NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO),
          "askForEntry");
}

void GUItournamentLobby::SetLobbyUI() {
  if (!cup().info || !cup()._tournamentPlayInfo) return;
  hasApplied_ = cup()._tournamentPlayInfo->isApplyed;
  const Saved<int32_t> seen = registrationSeen.of(cup().info->tournamentID);
  if (const auto clips = object().get<engine::ClipPlayer>())
    clips->replay(seen.get() != 0 ? "tournament_lobby_receipt_2" : "tournament_lobby_receipt_1");
  seen.set(1);
  restart(countDown(), "countDown");
}

std::optional<GUItournamentLobby::Goal> GUItournamentLobby::showPhase() {
  const P_GC_TOURNAMENT_INFO& info = *cup().info;
  const int64_t now = ::now();
  const bool registers = now < info.timestampForRegistrationEnd;
  if (now < info.timestampForRegistrationBegin) return Goal();
  applyButton_->setUsable(registers || hasApplied_);
  if (hasApplied_ && (registers || canChangeLoadouts())) {
    lblButtonName_->setText(text::of("s_preset_change"));
    goMatchButton_->setActive(!registers && cup().state() == Define::TOURNAMENT_STATE::TST_DOING_TOURNAMENT);
    const int64_t end = Ban::GetTournamentTimingSecond(registers ? Ban::PresetT1 : timing());
    if (end > now) return Goal{APPLY, end};
  }
  if (hasApplied_) {
    // Once the matches run, nobody is called to theirs from here.
    const bool isOver =
        timing() == Ban::BeforeT1 || timing() == Ban::BeforeT2 || info.timestampForDoingMatchBegin <= now;
    if (!isOver) return Goal();
    PopupManager::ShowToastByStringManager("preset_end_alert_desc");
    return {};
  }
  if (!registers && info.timestampForDoingMatchBegin < now) return {};
  lblButtonName_->setText(text::of(registers ? "Tournament_45" : "Tournament_46"));
  return Goal{NEXT, registers ? info.timestampForRegistrationEnd : info.timestampForDoingMatchBegin};
}

// Whoever reads the rules just then must not miss a match for them.
void GUItournamentLobby::leave() {
  PopupManager::CloseAllPopup();
  global().PrevScene();
}

engine::Routine GUItournamentLobby::countDown() {
  goMatchButton_->setActive(false);
  const auto goal = showPhase();
  if (!goal) co_return leave();
  table_->reposition();
  co_await countPhaseDown(*lblLimitTime_, goal->end);
  isOver_ = true;
  if (goal->type == NEXT) leave();
  if (goal->type == APPLY) askEntry();
}

void GUItournamentLobby::OnButton_btn_apply() {
  if (!cup().info) return;
  const P_GC_TOURNAMENT_INFO& info = *cup().info;
  const int64_t now = ::now();
  if (!canChangeLoadouts()) {
    if (info.timestampForDoingMatchBegin >= now) return;
    open(registrationIsOver());
    return;
  }
  if (!hasApplied_) {
    if (now < info.timestampForRegistrationBegin || now >= info.timestampForRegistrationEnd) return;
    if (refused(Ban::IsEnoughTournamentItemCount())) return;
  }
  open({.popupType = PopupType::TOURNAMENT_EQUIP,
        .arg = TournamentEquipArg{Ban::Tournament},
        .okAction = [this] { start(ApplyTournament()); }});
}

// The scene tells the player how it went.
engine::Routine GUItournamentLobby::ApplyTournament() {
  if (isOver_ && !hasApplied_) co_return PopupManager::ShowToastID("Tournament_72");
  if (!CanApply()) co_return;
  hasApplied_ = true;
  restart(countDown(), "countDown");
  if (co_await reply<P_GC_TOURNAMENT_APPLY>(NetworkProcess::Send_CG_TOURNAMENT_APPLY())) co_return;
  hasApplied_ = false;
  if (cup().info) restart(countDown(), "countDown");
}

// --- the scene

class TournamentLobbySceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_TOURNAMENT_PLAYER_INFO&) {
      if (auto* lobby = shown()) lobby->SetLobbyUI();
    });
    on<P_GC_TOURNAMENT_APPLY>(*this, [this](const P_GC_TOURNAMENT_APPLY& reply) {
      PopupManager::ShowToastID(reply.result ? "Tournament_28" : "Tournament_29");
      if (auto* lobby = shown()) lobby->SetLobbyUI();
    });
    leaveWhenCancelled<P_GC_TOURNAMENT_CANCEL>(*this);
    SceneMessageEx::Initialize();
    // A shortcut ends here; else it would keep the next scene from its own beginning.
    if (DirectMoveManager& moves = DirectMoveManager::Instance(); moves.HasWork()) moves.DoWork();
  }

 private:
  GUItournamentLobby* shown() const { return dynamic_cast<GUItournamentLobby*>(_CurrentRoot.get()); }
};

SceneKind toRegistration() {
  using Phase = Define::TOURNAMENT_STATE;
  const int32_t phase = cup().state();
  const bool stays = phase == Phase::TST_DOING_REGISTRATION || phase == Phase::TST_PREPARE_DOING_TOURNAMENT ||
                     canChangeCupLoadouts();
  return stays ? SCENE::SCENE_TOURNAMENT_LOBBY : SCENE::SCENE_LOBBY;
}
const Scene<TournamentLobbySceneMessage> scene{SCENE::SCENE_TOURNAMENT_LOBBY,
                                               "GUItournamentLobby",
                                               "Prefab/GUI/Tournament/TOURNAMENT_LOBBY_RECEIPT",
                                               {.asksTime = true, .backTo = toRegistration}};

}  // namespace
