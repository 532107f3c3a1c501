#include "match/popups/exit_popup.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "core/game_state.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/owned/wallet_rules.h"
#include "match/core/after_match.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_requests.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/popup_openers.h"
#include "match/team_colors.h"
#include "net/messages/rankings.h"
#include "rules/level_locks.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "rules/war_names.h"
#include "text/string_manager.h"
#include "ui/membership_balloon.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

const MatchPopup<popup_exit> registered{"popup_exit", "INGAME_POPUP_EXIT"};
const MatchPopup<popup_rank_shield> shield{"popup_rank_shield", "INGAME_POPUP_GENIUS_SHIELD"};
const MatchPopup<popup_quick_start> quickStart{"popup_quick_start", "INGAME_POPUP_QUICK_START"};

constexpr auto shieldBenefit = Define::MEMBERSHIP_BENEFITS_TYPE::LP_DEFENSE;

// Who has lost is out of these.
bool isKnockOut(int32_t playType) {
  using Type = PlayTypeHelper;
  return Type::IsPlayNationalWar(playType) || Type::IsPlayTournamentMode(playType) ||
         Type::IsPlayLeagueTournamentMode(playType) || Type::IsPlayFinalTournamentMode(playType);
}

// Who is out has been told what leaving costs. Who still plays hasn't.
std::string question(const ingame_main& main) {
  const int32_t playType = global().RoomInfo.playType;
  if (gameState<StoryMatch>().isPlaying) return strings().GetString("story_exit_popup");
  if (main.IsWatcher()) return strings().GetString("Tournament_57");
  if (PlayTypeHelper::IsPlayTypeFree(playType) || PlayTypeHelper::IsPlayGuildRaid(playType))
    return strings().GetString("s1523");
  const bool isTeam = IsTeamMatch();
  if (const Player* own = main.Viewer(); own && !own->Bankruptcy) {
    if (isKnockOut(playType)) return strings().GetString("match_leave_contest");
    return strings().GetString(isTeam ? "match_leave_partner" : "match_leave_stakes");
  }
  if (PlayTypeHelper::IsGuildMatch(playType))
    return strings().Format(isTeam ? "s2981" : "s2980", {main.GainExp});
  const std::string points = text::format("{0:N0}", main.LoseRankpointLadder);
  return strings().Format(isTeam ? "s2984" : "s2983", {main.GainExp, points});
}

// The back key, when there is nothing else to close: who still plays against others is asked whether to end
// the program, everybody else whether to leave the match.
const BackKey backKey{
    BackKeyOrder::exit, [] {
      const auto main = ingame_main::current();
      if (!main) return false;
      if (main->_isGameEnd) return true;  // the result is on its way
      const Player* player = main->Viewer();
      if (!main->server().isOnline() || !player || player->Bankruptcy || IsAgainstComputer())
        PopupOpeners::of(*main).ShowExitPopup();
      else
        main->notes<QuitQuestion>().shown =
            PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                                       .message = strings().GetString("INGAME_GOOGLE_EXIT"),
                                       .okAction = util::ApplicationQuit,
                                       .alwaysOnTop = true});
      return true;
    }};

}  // namespace

// --- leaving

void popup_exit::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  shield_->clicked.set([this] { this->popups().Show(INGAME_POPUP_TYPE::RANK_SHIELD); }, this);
}

void popup_exit::OnShow() {
  const int32_t playType = global().RoomInfo.playType;
  question_->setText(question(main()));
  shield_->object().setActive(!main().IsWatcher() && !gameState<StoryMatch>().isPlaying &&
                              main().server().isOnline() && main().LoseRankpointLadder > 0 &&
                              !PlayTypeHelper::IsGuildMatch(playType) &&
                              !PlayTypeHelper::IsPlayTypeFree(playType));
  if (shield_->object().active()) popup_rank_shield::ShowMembershipBalloon(object());
}

// The player can't leave while the shield's popup is open above this one.
void popup_exit::OnAnswer(bool bOk) {
  if (!bOk || !popups().GetActivePopup(INGAME_POPUP_TYPE::RANK_SHIELD)) CloseWith(bOk);
}

void popup_exit::OnClosed(bool bOk) {
  if (!bOk) return;
  global().SetAutoMatch(false);  // or the lobby would lead on to the next match
  main().GiveUp(false);
}

// The result lies above the darkened board. It is covered itself, or its other buttons would lead away from a
// shield that is being bought.
void AskAlsoAtResult::OnShow() {
  darkensBoard_ = !main()._isGameEnd;
  cover_->setActive(!darkensBoard_);
}

// --- keeping the league points

popup_rank_shield::Price popup_rank_shield::PriceOf(int64_t lostPoints) {
  const RANK_INFO_LADDER& row = *tables()._rankInfoLadder;
  return {row.shield_ItemType, shieldPrice(row, lostPoints)};
}

void popup_rank_shield::ShowMembershipBalloon(const engine::Object& popup) {
  if (const auto pivot = popup.findDeep("MEMBERSHIP_BALLOON_PIVOT"))
    util::showMembershipBalloon(*pivot, global().UserMembershipInfo.GetBenefits(shieldBenefit) != nullptr);
}

void popup_rank_shield::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  byMembership_->changed.set(
      [this] {
        useMembership_ = byMembership_->value();
        showPrice();
      },
      this);
}

void popup_rank_shield::OnShow() {
  AskAlsoAtResult::OnShow();
  now_->setText(text::format("{0:N0}", main().PreRankpointLadder));
  then_->setText(text::format("{0:N0}", main().PreRankpointLadder - main().LoseRankpointLadder));
  price_ = PriceOf(main().LoseRankpointLadder);

  const USER_MEMBERSHIP_INFO& membership = global().UserMembershipInfo;
  const MEMBERSHIP_BENEFITS* use = membership.GetBenefits(shieldBenefit);
  for (const auto& description : descriptions_) description->setActive(!use);
  membership_->setActive(use);
  const bool isEnough = util::CheckedMembershipPoint(shieldBenefit);
  byMembership_->setValue(isEnough, false);
  byMembership_->setEnabled(isEnough);
  useMembership_ = isEnough;
  if (use) points_->setText(text::format("{0:N0} / {1:N0}", membership.currentPoint, use->classValue));
  points_->setColor(isEnough ? engine::Color::hex(0x24345AFF) : engine::Color::hex(0xF4584CFF));
  showPrice();
}

void popup_rank_shield::showPrice() {
  priceIcon_->setPath(StringManager::GetTextureNameFromItemType(
      useMembership_ ? int32_t{Define::ITEM_TYPE::ITEM_TYPE_MEMBERSHIP_POINT} : price_.itemType, 0));
  priceText_->setText(useMembership_ ? strings().GetString("membership_free")
                                     : strings().GetCountStringFromItemType(price_.itemType, price_.value));
}

// The points that leaving would cost are kept by the way of leaving, those that are lost already by a purchase.
void popup_rank_shield::OnAnswer(bool bOk) {
  if (inProgress_) return;
  if (!bOk) return CloseWith(false);
  if (!useMembership_ && !util::CheckWalletCost(price_.itemType, price_.value))
    return PopupManager::ShowToastID("playbox_ingame_no_cash");
  if (main()._isGameEnd) return void(start(buyAtResult()));
  SimpleCancel();
  global().SetAutoMatch(false);
  main().GiveUp(true, useMembership_);
}

// A refusal leaves the popup open for another try.
engine::Routine popup_rank_shield::buyAtResult() {
  inProgress_ = true;
  const auto bought = co_await reply<P_GC_USE_RANK_SHIELD_LADDER>(
      NetworkProcess::Send_CG_USE_RANK_SHIELD_LADDER(useMembership_));
  inProgress_ = false;
  if (!bought) co_return;
  SimpleCancel();
  global().OutMatchRoom();
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  tellAfterMatch([] { PopupManager::ShowToastID("s2666"); });
}

// --- another match at once

namespace {

// The same map again, unless a war begins to take the place of ranked matches, or is over for the player.
std::string nextMatch(const ROOM_INFO& room) {
  const bool wasWar = util::selectionOf(room.playType) != SELECT_PLAY_TYPE::MATCH,
             isWar = util::IsEnableWar();
  if (!PlayTypeHelper::IsPlayTypeGrade(room.playType) || wasWar == isWar)
    return strings().GetStringMap(room.mapID);
  return strings().GetString(isWar ? warNameKey(util::warPlayType()) : "s1762");
}

}  // namespace

void popup_quick_start::OnShow() {
  AskAlsoAtResult::OnShow();
  const ROOM_INFO& room = global().RoomInfo;
  question_->setText(
      strings().Format("QUICK_MATCH_CONFIRM", {strings().GetStringPlayType(room.playType), nextMatch(room)}));
}

void popup_quick_start::OnClosed(bool bOk) {
  if (!bOk) return;
  const QuickMatch next{.PlayType = global().RoomInfo.playType,
                        .MapId = global().RoomInfo.mapID,
                        .isHardcore = main().Viewer() && main().Viewer()->IsHardcorePlayer()};
  if (isExit) {
    main().notes<NextMatch>().asked = next;
    return main().OnExit(false);
  }
  global().OutMatchRoom();
  util::leaveForQuickMatch(next);
}
