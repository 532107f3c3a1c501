// What the lobby does about the game server's messages. What they bring has been stored before.
#include "app/account_saved.h"
#include "app/changed_offers.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/tournament_state.h"
#include "commerce/shop/vip.h"
#include "data/records/auction_state.h"
#include "items/owned/item_lists.h"
#include "items/owned/mailbox.h"
#include "items/owned/sales.h"
#include "items/purchase_dialogs.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "match/entry/match_making.h"
#include "net/game/handler_order.h"
#include "net/messages/attendance.h"
#include "net/messages/characters.h"
#include "net/messages/crafting.h"
#include "net/messages/decoration.h"
#include "net/messages/equipment.h"
#include "net/messages/final_tournament.h"
#include "net/messages/gacha.h"
#include "net/messages/hardcore.h"
#include "net/messages/league_tournament.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "net/messages/matching.h"
#include "net/messages/membership.h"
#include "net/messages/mini_games.h"
#include "net/messages/mission_betting.h"
#include "net/messages/missions.h"
#include "net/messages/pets.h"
#include "net/messages/play_boxes.h"
#include "net/messages/rankings.h"
#include "net/messages/season_pass.h"
#include "net/messages/shop.h"
#include "net/messages/skill_cards.h"
#include "net/messages/team_tag.h"
#include "net/messages/tournament.h"
#include "net/messages/tournament_betting.h"
#include "rules/match_settings.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/told_once.h"
#include "ui/ui_events.h"

namespace {

// --- shops and items

// A luxury offer that is open may have another price by now.
void closeOutdatedOffer(const P_GC_REFRESH_WEB_DATA& notice) {
  if (!changesOffers(notice.webRefreshType) || !PopupManager::GetPopupRoot(PopupType::LUXURY_SHOP)) return;
  if (POPUP_Base* draw = PopupManager::GetPopupRoot(PopupType::LUXURY_GACHA))
    draw->object().send("ClosePopupWaitForPurchase");
  else
    util::leaveChangedOffers();
}

void tellSale(SaleTotal& total) {
  const SaleTotal told = std::exchange(total, {});
  PopupManager::ShowToastResellResult(told.price, told.currency, -1);
}

const AccountSaved<int64_t> membershipSeen{"{account}_MEMBERSHIP_UPDATE_TIME"};

const net::OnMessage markNewMembership{[](const P_GC_USER_MEMBERSHIP_INFO& told) {
  if (membershipSeen == told.info.resetTime) return;
  util::SetAutoMatchOptionNotify(true);
  membershipSeen.set(told.info.resetTime);
}};

const net::OnMessage auction{[](const P_GC_NTF_RIZODUV_AUCTION_STATE& notice) {
  NetworkProcess::Send_CG_UPDATE_WALLET_INFO();  // bids that didn't win come back
  if (notice.auction_state == auction_state::auction_result_open)
    NetworkProcess::Send_CG_USER_MAIL_LIST();  // with the winner's prize
  if (GUIlobby* lobby = GUIlobby::current())
    lobby->ShowRizoduvBid(notice.auction_state == auction_state::auction_start);
}};

// How a season has ended. The player may have left the lobby since it was asked for.
std::optional<PopupInfo> seasonEnd(const std::optional<hub::LadderResult>& result) {
  if (!result) return {};
  return PopupInfo{.popupType = result->popupType, .arg = result->arg};
}
const ToldOnce seasons[] = {
    ToldOnce{[](const P_GC_USE_RANK_REWARD_LADDER& reward) { return seasonEnd(hub::resultOf(reward)); }},
    ToldOnce{[](const P_GC_USER_DAMAGE_LADDER_REWARD& reward) { return seasonEnd(hub::resultOf(reward)); }},
    ToldOnce{[](const P_GC_HARDCORE_REWARD& reward) -> std::optional<PopupInfo> {
      const bool isPaid = std::ranges::any_of(reward.userMailInfo, &USER_MAIL_INFO::itemType);
      if (reward.success != 0 || (reward.rank < 1 && !isPaid)) return {};
      return PopupInfo{.popupType = PopupType::HARDCORE_MODE_REWARD_RESULT, .arg = reward};
    }}};

}  // namespace

// A handler takes the message, the lobby's screen, both or nothing.
template <class Reply, class Handler>
void LobbySceneMessage::hear(Handler handler) {
  on<Reply>(*this, [this, handler](const Reply& message) {
    if (!global().isIn(GameGlobal::SCENE::SCENE_LOBBY)) return;
    [[maybe_unused]] GUIlobby* const screen = _guiLobby.get();
    if constexpr (std::is_invocable_v<Handler>) {
      handler();
    } else if constexpr (std::is_invocable_v<Handler, const Reply&>) {
      handler(message);
    } else if constexpr (std::is_invocable_v<Handler, GUIlobby&>) {
      if (screen) std::invoke(handler, *screen);
    } else if (screen) {
      std::invoke(handler, *screen, message);
    }
  });
}

void LobbySceneMessage::hearReplies() {
  hearRankings();
  hearTournaments();
  hearTournamentBets();
  hearEvents();
  hearItems();
  hear<P_GC_REWARD_USER_MISSION>(&GUIlobby::Refresh);
  hear<P_GC_USE_VEY_RECOVERY>([] { global().ownRecords().gameRecordInfo.recovery_able_vey = 0; });
  hear<P_GC_USE_DAILY_REWARD>([] {
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    ShowVipPopupInfo();
  });
}

void LobbySceneMessage::hearRankings() {
  hear<P_GC_REFRESH_LADDER_RANK_SCHEDULE>([this] { showLadderRankAndRewards(); });
}

void LobbySceneMessage::hearTournaments() {
  hear<P_GC_TOURNAMENT_INFO>(&GUIlobby::RefreshTournament);
  hear<P_GC_TOURNAMENT_MATCHTABLE_INFO>(&GUIlobby::RefreshTournament);
  hear<P_GC_TOURNAMENT_PLAYER_INFO>(&GUIlobby::RefreshTournament);
  hear<P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP>([] {
    if (std::exchange(tournamentLobby()._isEntireTournament, false)) ChangeSceneTournament();
  });

  hear<P_GC_LEAGUE_TOURNAMENT_INFO>(&GUIlobby::RefreshLeagueTournament);
  hear<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO>(&GUIlobby::RefreshLeagueTournament);
  hear<P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO>(&GUIlobby::RefreshLeagueTournament);
  hear<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP>([] {
    if (std::exchange(tournamentLobby()._isEntireLeagueTournament, false)) ChangeSceneLeagueTournament();
  });

  hear<P_GC_FINAL_TOURNAMENT_PLAYER_INFO>(&GUIlobby::RefreshFinalTournament);
  hear<P_GC_FINAL_TOURNAMENT_CANCEL>(&GUIlobby::RefreshFinalTournament);
  hear<P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT>([this] {
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Define::TEAM_TAG_REQUEST_TYPE::GET_INFO);
    restartForVisit(CoTeamTagRemainTime(), "CoTeamTagRemainTime");
  });
}

void LobbySceneMessage::hearTournamentBets() {
  hear<P_GC_TOURNAMENT_ROUND_BETTING_INFO>(&GUIlobby::RefreshTournamentBetting);
  hear<P_GC_TOURNAMENT_WINNER_BETTING_INFO>(&GUIlobby::RefreshTournamentBetting);
  hear<P_GC_TOURNAMENT_WINLOSE_BETTING_INFO>(&GUIlobby::RefreshTournamentBetting);
}

void LobbySceneMessage::hearEvents() {
  hear<P_GC_REFRESH_MISSION_BETTING_SCHEDULE>(&GUIlobby::RefreshCenter);
  hear<P_GC_REFRESH_USER_MISSION_BETTING_LIST>(
      [this] { restartForVisit(CheckMissionBettingPopup(), "CheckMissionBettingPopup"); });
  hear<P_GC_REFRESH_DUELIST_SCHEDULE>(&GUIlobby::RefreshDuelistPass);
  hear<P_GC_REFRESH_DUELIST_INFO>([](GUIlobby& screen) {
    screen.RefreshDuelistPass();
    matchMaking().isDuelistPassStartGame = false;  // what comes later was bought
  });
  hear<P_GC_BOX_GACHA_RUN>([this] { restartForVisit(SendWebDataAsync(), "SendWebDataAsync"); });
  hear<P_GC_MISSION_BETTING_REWARD>(&GUIlobby::Refresh);
  hear<P_GC_PLAYBOX_KEY_USER_DATA>(&GUIlobby::RefreshNewIcons);
  hear<P_GC_PET_LOBBY_REWARD>([](const P_GC_PET_LOBBY_REWARD& reward) {
    if (reward.userMailInfo.seq > 0) PopupManager::ShowToastID("lobbypet_reward_mail");
  });
}

void LobbySceneMessage::hearItems() {
  hear<P_GC_REFRESH_WEB_DATA>(closeOutdatedOffer);
  hear<P_GC_RESELL_CHARACTER>([] { tellSale(sales().characters); });
  hear<P_GC_RESELL_GOODS>([] { tellSale(sales().goods); });
  hear<P_GC_SKILLCARD_SELL>([] { tellSale(sales().skillCards); });

  const auto looks = [](GUIlobby& screen) {
    screen.RefreshCenter();
    screen.RefreshUserInfo();
  };
  hear<P_GC_DECO_EQUIP_INFO>(looks);
  hear<P_GC_DECO_EQUIP>(looks);
  hear<P_GC_UPDATE_USER_MCC>(looks);
}
