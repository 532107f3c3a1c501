// Where the player applies for the league tournament. The place in the ladder decides on the fee and the
// rewards.
#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_tournament.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/icons/reward_slots.h"
#include "items/wallet_checks.h"
#include "rules/ladder_grades.h"
#include "text/string_manager.h"
#include "tournament/league/league_requests.h"
#include "tournament/loadout/equip_arg.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_ways.h"
#include "tournament/shared/phase_clock.h"
#include "tournament/shared/tournament_kind.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/way_back.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/wait_lock.h"
#include "widgets/grid.h"

namespace {

using Phase = Define::TOURNAMENT_STATE;
using Ban = TournamentItemBan;

std::string rankText(int64_t rank) { return text::of("s2687", rank); }
std::string topText(std::string_view share) { return text::of("b1353") + std::string(share); }

// The player's place in the ladder: that of the application, once there is one.
struct Place {
  int64_t rank = 0, peopleCount = 0;

  std::string text() const {
    if (isTopRank(rank)) return rankText(rank);
    const std::string share = ladder::shareText(rank, peopleCount, global().gameRecordInfo.ladder_point);
    return share == "-" ? share : topText(share);
  }
};

class GUILeagueTournamentLobby : public UIRootEx {
 public:
  void Initialize() override;
  void SetLobbyUI();

 private:
  static Place placeNow(bool hasApplied);
  void ShowPlace(const Place& place);
  void ShowButton(bool isFree, std::string_view key);
  void askEntry();
  engine::Routine CheckRemainTime();
  void OnButton_btn_apply();
  engine::Routine ApplyTournament();
  void openLoadouts();

  BoundList<engine::Object> goTabButton_{this, "right/{btn_infomation,btn_rule}"};
  Bound<widget::Label> titleMode_{this, "AnchorTopLeft/title/label"},
      titleName_{this, "right/panel/title/label"};
  Bound<widget::Label> mlMyRank_{this, "left/title_rank/rank"}, lblMyRewardName_{this, "left/reward_rank"};
  items::RewardSlots rewards_{
      this, "left/reward_grid/reward{0..4}", {.icon = "PI_ITEM", .label = "lb_count"}};
  Bound<widget::Grid> grReward_{this, "left/reward_grid"};
  Bound<widget::Label> lblLimitTime_{this, "right/Receipt_Button/Receipt_Time/Time_Label"};
  Bound<engine::Object> goApplyButton_{this, "right/Receipt_Button"};
  Bound<engine::Object> goBtnPrice_{this, "right/Receipt_Button/price"};
  Bound<engine::Object> goBtnFree_{this, "right/Receipt_Button/free"};
  Bound<widget::Label> lblButtonName_{this, "right/Receipt_Button/price/Label"};
  Bound<widget::Label> freeName_{this, "right/Receipt_Button/free/Label"};
  Bound<widget::Label> lblPrice_{this, "right/Receipt_Button/price/lblPrice"};
  Bound<widget::Texture> texturePrice_{this, "right/Receipt_Button/price/ico_flour"};

  const LEAGUE_TOURNAMENT_APPLY_INFO* tournamentApplyInfo_ = nullptr;
  bool hasApplied_ = false;
  bool isAsked_ = false;  // the application is on its way
};
const TemplateClass<GUILeagueTournamentLobby> screen{"GUILeagueTournamentLobby",
                                                     "LEAGUE_TOURNAMENT_LOBBY_RECEIPT"};

void GUILeagueTournamentLobby::Initialize() {
  UIRootEx::Initialize();
  InitBack({}, "AnchorTopLeft/title/btn_back");
  isAsked_ = false;
  constexpr PopupType::Type tabs[] = {PopupType::TOURNAMENT_INFO, PopupType::TOURNAMENT_RULE};
  for (size_t i = 0; i < std::size(tabs); ++i)
    items::onTap(*goTabButton_[i], *this,
                 [this, popup = tabs[i]] { open({.popupType = popup, .arg = TournamentKind::league}); });
  items::onTap(*goApplyButton_, *this, [this] { OnButton_btn_apply(); });
  askEntry();
}

void GUILeagueTournamentLobby::askEntry() {
  restart(
      untilTold<P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO>(NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO),
      "askForEntry");
}

// --- what it shows

Place GUILeagueTournamentLobby::placeNow(bool hasApplied) {
  if (hasApplied) return {league()._tournamentPlayInfo->rank, league()._tournamentPlayInfo->peopleCount};
  return {ladderUsers()._myRank, ladderUsers()._rankTotalpeople};
}

void GUILeagueTournamentLobby::SetLobbyUI() {
  if (!league().info || !league()._tournamentPlayInfo) return;
  hasApplied_ = league()._tournamentPlayInfo->isApplyed;
  titleMode_->setText(leagueTitle());
  if (const auto* texts = leagueTexts()) titleName_->setText(text::of(texts->tournamentName.str()));
  ShowPlace(placeNow(hasApplied_));

  const Saved<int32_t> seen = registrationSeen.of(league().info->tournamentID.str());
  if (const auto clips = object().get<engine::ClipPlayer>())
    clips->replay(seen.get() != 0 ? "league_tournament_lobby_receipt_2"
                                  : "league_tournament_lobby_receipt_1");
  seen.set(1);
  restart(CheckRemainTime(), "CheckRemainTime");
}

void GUILeagueTournamentLobby::ShowPlace(const Place& place) {
  mlMyRank_->setText(place.text());
  tournamentApplyInfo_ =
      tables().GetLeagueTournamentApplyInfo(place.rank, place.peopleCount, isTopRank(place.rank));
  if (const auto* fee = tournamentApplyInfo_) {
    texturePrice_->setPath(StringManager::GetTextureNameFromItemType(fee->itemType, fee->itemInfo));
    lblPrice_->setText(StringManager::GetStringThousandMarking(fee->itemValue));
  }

  const auto* row = tables().GetLeagueTournamentRewardInfo(0, place.rank, place.peopleCount,
                                                           isTopRank(place.rank), league().limitMode);
  if (!row) return rewards_.hide();
  if (row->maxRank > 0)
    lblMyRewardName_->setText(text::of("s_tournament_grade_reward", rankText(row->maxRank)));
  else if (row->maxRate > 0)
    lblMyRewardName_->setText(
        text::of("s_tournament_grade_reward", topText(text::format("{0}%", row->maxRate / 100.0))));
  rewards_.show(row->rewardItemInfoList);
  grReward_->reposition();
}

void GUILeagueTournamentLobby::ShowButton(bool isFree, std::string_view key) {
  goBtnPrice_->setActive(!isFree);
  goBtnFree_->setActive(isFree);
  (isFree ? freeName_ : lblButtonName_)->setText(text::of(key));
}

engine::Routine GUILeagueTournamentLobby::CheckRemainTime() {
  if (!league().timeInfo) co_return;
  const LEAGUE_TOURNAMENT_TIME_INFO times = *league().timeInfo;
  const int64_t begin = now();
  const bool isOver = begin >= times.registEndTime, isOpen = begin >= times.registStartTime && !isOver;
  if (isOver)
    ShowButton(true, "Tournament_46");
  else if (isOpen)
    ShowButton(hasApplied_, hasApplied_ ? "s_preset_change" : "Tournament_45");
  // The lobby leads here a few seconds before the registration opens. A count-down is over in the second after
  // its end, which here is that of the opening.
  int64_t end = times.registStartTime - 1;
  if (isOpen) end = times.registEndTime;
  if (isOver) end = times.matchStartTime;
  co_await countPhaseDown(*lblLimitTime_, end);
  if (!isOver) {
    askEntry();  // the answer draws what has begun
    co_return;
  }
  PopupManager::CloseAllPopup();
  global().PrevScene();
}

// --- applying

void GUILeagueTournamentLobby::OnButton_btn_apply() {
  if (!league().timeInfo || isAsked_) return;
  if (Ban::canChangeLoadouts(Ban::LeagueTournament)) {
    if (hasApplied_) return openLoadouts();
    const auto* fee = tournamentApplyInfo_;
    if (refused(Ban::IsEnoughLeagueTournamentItemCount())) return;
    if (!fee || util::CheckWallet(fee->itemType, fee->itemValue)) openLoadouts();
    return;
  }
  const int64_t now = ::now();
  if (league().timeInfo->registEndTime <= now && now < league().timeInfo->matchStartTime && !hasApplied_)
    return PopupManager::ShowToastID("Tournament_72");
  if (now > league().timeInfo->matchStartTime) open(registrationIsOver());
}

// A player who hasn't applied yet does so as soon as the loadouts are stored.
void GUILeagueTournamentLobby::openLoadouts() {
  open({.popupType = PopupType::TOURNAMENT_EQUIP,
        .arg = TournamentEquipArg{Ban::LeagueTournament},
        .okAction = [this] {
          if (!hasApplied_ && !isAsked_) start(ApplyTournament());
        }});
}

engine::Routine GUILeagueTournamentLobby::ApplyTournament() {
  isAsked_ = true;
  std::optional<WaitLock> sign(std::in_place);
  const auto answer =
      co_await reply<P_GC_LEAGUE_TOURNAMENT_APPLY>(NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_APPLY());
  isAsked_ = false;
  sign.reset();
  if (!answer) co_return;
  PopupManager::ShowToastID(answer->result ? "Tournament_28" : "Tournament_29");
  if (answer->result) {
    hasApplied_ = true;
    ShowButton(true, "s_preset_change");
  }
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
}

// --- the scene

class LeagueTournamentLobbySceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO&) {
      if (auto* lobby = dynamic_cast<GUILeagueTournamentLobby*>(_CurrentRoot.get())) lobby->SetLobbyUI();
    });
    leaveWhenCancelled<P_GC_LEAGUE_TOURNAMENT_CANCEL>(*this);
    SceneMessageEx::Initialize();
  }
};
const Scene<LeagueTournamentLobbySceneMessage> scene{
    SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY,
    "GUILeagueTournamentLobby",
    "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_LOBBY_RECEIPT",
    {.asksTime = true,
     .backTo = backDuring(league, SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY, Phase::TST_DOING_REGISTRATION,
                          Phase::TST_PREPARE_DOING_TOURNAMENT)}};

}  // namespace
