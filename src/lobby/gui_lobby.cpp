/*
 * Gives the lobby's screen next to no behaviour of its own: current() returns null, Initialize()
 * hands over to UIRootEx, and lateUpdate() resets the refresh state. The remaining methods each
 * pass their own name to engine::notBuilt and do nothing else, so the name tells which one was
 * called. They touch no panel and keep no state, so none of them needs an earlier call to one of
 * the others.
 */
#include "lobby/gui_lobby.h"

#include "engine/log.h"

// The result is null whatever screen is shown, so a caller has to check it before use.
GUIlobby* GUIlobby::current() { return nullptr; }
void GUIlobby::Initialize() { UIRootEx::Initialize(); }
// The state is overwritten without being read, so a refresh state that was set earlier in the
// frame doesn't outlast this call.
void GUIlobby::lateUpdate() { _eRefreshState = DISABLE_REFRESH; }
void GUIlobby::RefreshAll() { engine::notBuilt("GUIlobby.RefreshAll"); }
void GUIlobby::RefreshUserInfo() { engine::notBuilt("GUIlobby.RefreshUserInfo"); }
void GUIlobby::RefreshCenter() { engine::notBuilt("GUIlobby.RefreshCenter"); }
void GUIlobby::RefreshSideMenu() { engine::notBuilt("GUIlobby.RefreshSideMenu"); }
void GUIlobby::RefreshDuelistPass() { engine::notBuilt("GUIlobby.RefreshDuelistPass"); }
void GUIlobby::RefreshRanking() { engine::notBuilt("GUIlobby.RefreshRanking"); }
void GUIlobby::RefreshNewIcons() { engine::notBuilt("GUIlobby.RefreshNewIcons"); }
void GUIlobby::RefreshTournament() { engine::notBuilt("GUIlobby.RefreshTournament"); }
void GUIlobby::RefreshLeagueTournament() { engine::notBuilt("GUIlobby.RefreshLeagueTournament"); }
void GUIlobby::RefreshFinalTournament() { engine::notBuilt("GUIlobby.RefreshFinalTournament"); }
void GUIlobby::RefershNationalWar() { engine::notBuilt("GUIlobby.RefershNationalWar"); }
void GUIlobby::RefreshTeamTag() { engine::notBuilt("GUIlobby.RefreshTeamTag"); }
void GUIlobby::RefreshTournamentBetting() { engine::notBuilt("GUIlobby.RefreshTournamentBetting"); }
void GUIlobby::ProcessExpandMenu() { engine::notBuilt("GUIlobby.ProcessExpandMenu"); }
void GUIlobby::ActiveTournamentIcon() { engine::notBuilt("GUIlobby.ActiveTournamentIcon"); }
void GUIlobby::ActiveLeagueTournamentIcon() { engine::notBuilt("GUIlobby.ActiveLeagueTournamentIcon"); }
void GUIlobby::ActiveFinalTournamentIcon() { engine::notBuilt("GUIlobby.ActiveFinalTournamentIcon"); }
// The count has no name because it isn't read. The same goes for the parameters of the methods
// below that take one.
void GUIlobby::SetImageNoticeCount(int) { engine::notBuilt("GUIlobby.SetImageNoticeCount"); }
void GUIlobby::ShowPackageAlert() { engine::notBuilt("GUIlobby.ShowPackageAlert"); }
void GUIlobby::RefreshGameStartGuide() { engine::notBuilt("GUIlobby.RefreshGameStartGuide"); }
void GUIlobby::ShowPopupStamp() { engine::notBuilt("GUIlobby.ShowPopupStamp"); }
void GUIlobby::OpenMissionBettingPopup(int64_t) { engine::notBuilt("GUIlobby.OpenMissionBettingPopup"); }
void GUIlobby::ShowRizoduvBid(bool) { engine::notBuilt("GUIlobby.ShowRizoduvBid"); }
// The text repeats the method's name by hand, so renaming a method means changing its text too.
void GUIlobby::OnReceive_GC_REFRESH_LADDER_RANK_SCHEDULE() {
  engine::notBuilt("GUIlobby.OnReceive_GC_REFRESH_LADDER_RANK_SCHEDULE");
}
void GUIlobby::ShowRankPopup() { engine::notBuilt("GUIlobby.ShowRankPopup"); }
void GUIlobby::OnReceive_CG_USE_RANK_REWARD_LADDER(const P_GC_USE_RANK_REWARD_LADDER&) {
  engine::notBuilt("GUIlobby.OnReceive_CG_USE_RANK_REWARD_LADDER");
}
void GUIlobby::OnReceive_CG_USER_DAMAGE_LADDER_REWARD(const P_GC_USER_DAMAGE_LADDER_REWARD&) {
  engine::notBuilt("GUIlobby.OnReceive_CG_USER_DAMAGE_LADDER_REWARD");
}
void GUIlobby::RefreshLobbyPet() { engine::notBuilt("GUIlobby.RefreshLobbyPet"); }
void GUIlobby::RunLobbyPet() { engine::notBuilt("GUIlobby.RunLobbyPet"); }
void GUIlobby::RunDailyReward() { engine::notBuilt("GUIlobby.RunDailyReward"); }
void GUIlobby::StopLobbyPet() { engine::notBuilt("GUIlobby.StopLobbyPet"); }
