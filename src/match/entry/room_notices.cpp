#include "match/entry/room_notices.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/late_taps.h"
#include "app/lead_to.h"
#include "app/match_entry.h"
#include "app/tournament_state.h"
#include "core/from_players.h"
#include "core/mlog.h"
#include "items/player_display.h"
#include "match/core/room_rules.h"
#include "match/entry/match_making.h"
#include "net/messages/friends.h"
#include "net/messages/lobby.h"
#include "net/messages/matching.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "session/account_requests.h"
#include "session/disconnect.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Cause = Define::MatchingNoticeCause;
using net::Pass;
using Stage = MatchEntry::Stage;

std::string nameOf(int32_t cause) { return constantName(Cause::Type(cause)); }
std::string textOf(int32_t cause) {
  const bool isKnown = cause >= 0 && cause <= Cause::MNC_LEVEL_LIMIT;
  return strings().NetworkExceptionString(nameOf(isKnown ? cause : Cause::MNC_NONE));
}

// Whether the player's room is one of the tournament they take part in; they may play other matches, too.
bool isInOwnTournament() {
  const int32_t type = global().RoomInfo.playType;
  return (cup().takesPart() || league().takesPart()) &&
         (global().isIn(SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM) ||
          PlayTypeHelper::IsPlayTournamentMode(type) || PlayTypeHelper::IsPlayLeagueTournamentMode(type));
}

Pass tellOnly(int32_t cause) {
  PopupManager::ShowToast(textOf(cause));
  return Pass::stop;
}

// The contest's room waits for the servers' next word, and looks for the opponent again. That word may be a question,
// so touches are taken again.
void waitForContest(MatchEntry& entry) {
  entry.end();
  global().freeTouches();
}

// The player lacks what the match costs. Who has asked for none is only told, as a host is of a guest.
Pass hearRefusal(MatchEntry& entry, int32_t cause) {
  switch (entry.stage) {
    case Stage::resting:
    case Stage::invited:
    case Stage::started:  // another request is meant, and the match goes on
      return tellOnly(cause);
    case Stage::inRoom:
      if (global().isHost) return tellOnly(cause);
      break;
    case Stage::searching:
    case Stage::formed:
      if (!util::IsSingleTournament(entry.agreed.playType)) break;
      waitForContest(entry);
      return tellOnly(cause);
  }
  if (entry.isSeated) entry.leave(net::send(P_CG_LEAVE_MATCH()));  // the servers have kept the seat
  leaveMatchRoom(cause);
  return Pass::on;
}

Pass hearBreak(MatchEntry& entry) {
  if (global().isInMatch() || PlayTypeHelper::IsPlayTypePractice(global().currentGradeType)) return Pass::on;
  NetworkProcess::CloseIngameMatchPopup();
  if (isInOwnTournament()) {
    if (entry.isIn(Stage::searching, Stage::formed)) waitForContest(entry);
    return Pass::stop;
  }
  leaveMatchRoom(Cause::MNC_MATCHING_BREAKED);
  return Pass::on;
}

Pass hearNotice(const P_GC_MATCHING_NOTICE& notice) {
  const int32_t cause = notice.cause;
  MLog::Log(nameOf(cause));
  MatchEntry& entry = gameState<MatchEntry>();
  const bool hasAsked = entry.isLeaving();
  if (entry.takeForEarlierWay(cause)) return Pass::stop;
  if (endsWay(cause)) entry.refuse();
  switch (cause) {
    case Cause::MNC_VEY_UNSUITABLE:
    case Cause::MNC_GUILD_PLAY_OVER:
    case Cause::MNC_GUILD_VEY_MIN:
      return hearRefusal(entry, cause);
    case Cause::MNC_GUEST_GONE:
    case Cause::MNC_GUEST_IS_TOURNAMENT_PLAYER:
    case Cause::MNC_GUEST_IS_LEAGUE_TOURNAMENT_PLAYER:
      return tellOnly(cause);
    case Cause::MNC_CANNOT_LEAVE_MATCH:
    case Cause::MNC_DUO_TO_MATCH:
      return Pass::stop;
    case Cause::MNC_MATCHING_BREAKED:
      return hearBreak(entry);
    case Cause::MNC_LEAVE_MATCH_SCENE:
      if (global().isInMatch() && !hasAsked) return Pass::stop;  // an earlier search is meant
      if (hasAsked) widget::endHurriedTaps();                    // the player has waited for what closes now
      break;
    case Cause::MNC_HOST_GONE:
    case Cause::MNC_JOIN_FAILED:
    case Cause::MNC_USER_UNABLE:
    case Cause::MNC_LEAVE_HOST:
    case Cause::MNC_START_FAILED:
    case Cause::MNC_INSTANCE_UNSUITABLE:
    case Cause::MNC_GUILD_UNSUITABLE:
    case Cause::MNC_UNIVERSE_CHANNEL_CLOSE:
    case Cause::MNC_GUILD_SHOP_UNSUITABLE:
    case Cause::MNC_LEVEL_LIMIT:
      break;
    default:
      engine::logError("Invalid MatchingNoticeCause: " + nameOf(cause));
  }
  leaveMatchRoom(cause);
  return Pass::on;
}
const net::OnMessage noticed{hearNotice};

// Already asked by somebody, or searching for a match.
bool isTakenUp() {
  const POPUP_Base* question = PopupManager::GetPopupRoot(PopupType::GUEST_INVITE);
  return matchEntry().isSearch() || (question && question->isOpen());
}

// Nobody is asked in a match, nor in a waiting room.
bool canBeAsked() {
  const auto isWanted = [](SceneKind scene) {
    return scene != SCENE::SCENE_GAME && scene != SCENE::SCENE_LOGIN &&
           scene != SCENE::SCENE_TEAM_TAG_MATCH && !isWaitingRoom(scene);
  };
  return global().currentSceneMsg && isWanted(global().currentScene) && isWanted(global()._nextScene);
}

bool canHearOfInvitations() {
  const auto controller = global().currentSceneMsg;
  const bool isTaught = controller && controller->IsPlayingTutorial();
  return !isTaught && !isTakenUp() && !connection()._showDisconnectPopup;
}

void ask(const P_GC_SUGGEST_GUEST& offer) {
  PopupManager::ShowPopupEx({.popupType = PopupType::GUEST_INVITE, .arg = offer});
  engine::startFree(letTapsPass(), "letTapsPass");
}

// The last invitation that came at such a place.
struct Unasked {
  std::optional<P_GC_SUGGEST_GUEST> offer;
  bool isTold = false;
  float left = 60;  // seconds; by then the friend has left, or invites again
};

void tellInRoom(Unasked& unasked) {
  if (!unasked.offer || std::exchange(unasked.isTold, true)) return;
  const int64_t host = unasked.offer->hostID;
  const UserInfo* known = FriendManager::instance().GetFriend(host);
  const GuildUserInfo* member = guild().GetGuildUserInfo(host);
  if (!known && !member) return;
  PopupManager::ShowToast(text::of("room_invited_elsewhere", known ? known->nickname : member->nickname));
}

// Two friends who both play again sit in a room each. So who is invited there is told, and asked once they have left.
engine::Routine askLater() {
  constexpr float pause = 0.5F;
  for (; !canBeAsked(); co_await engine::seconds(pause)) {
    auto& unasked = gameState<Unasked>();
    if (global().isIn(SCENE::SCENE_ROOM)) tellInRoom(unasked);
    if ((unasked.left -= pause) > 0) continue;
    unasked = {};
    co_return;
  }
  co_await engine::seconds(pause);  // what the next screen opens by itself comes first
  const auto offer = std::exchange(gameState<Unasked>(), {}).offer;
  if (offer && canBeAsked() && canHearOfInvitations()) ask(*offer);
}

void showInvitation(const P_GC_SUGGEST_GUEST& offer) {
  if (!canHearOfInvitations()) return;
  // Each opens a window. A friend may ask again, but neither one nor all of them without end.
  constexpr int fromOne = 3, fromAll = 6;
  if (!fromPlayer(offer.hostID, "invitations", fromOne) || !fromPlayers("invitations", fromAll)) return;
  if (canBeAsked()) return ask(offer);
  if (!std::exchange(gameState<Unasked>(), {offer}).offer) engine::startFree(askLater(), "askLater");
}

const net::OnMessage invited{[](const P_GC_SUGGEST_GUEST& offer) {
  noteInvitation(offer);
  if (isTakenUp()) return;
  util::LoadCommunityUserInfo(offer.hostID, [offer] { showInvitation(offer); });
}};

const net::OnMessage seated{[](const P_GC_FRIENDS_INFO& seats) {
  MLog::Log("GC_FRIENDS_INFO");
  global().seatAll(seats.friends);
  for (int32_t slot = 0; slot < std::ssize(seats.friends); ++slot) {
    const int64_t account = seats.friends[slot];
    MLog::Log(text::format("GC_FRIENDS_INFO:Slot:{0}, Seq:{1}", slot, account));
    if (account > 0 && account != global().account_Seq) NetworkProcess::Send_CG_USER_INFO(account);
  }
}};

const net::OnMessage introduced{[](const P_GC_USER_INFO& member) {
  const int64_t account = member.userInfo.accountSeq;
  MLog::Log("userinfo id : " + std::to_string(account));
  if (global().Users.empty()) return;
  for (const auto& seat : global().Users) {
    if (seat->_userInfo->accountSeq != account) continue;
    *seat->_userInfo = member.userInfo;
    seat->_equipInfo->character = member.equipInfo.character;
    seat->_equipInfo->dice = member.equipInfo.dice;
    seat->_equipInfo->decoEquipInfo = member.equipInfo.decoEquipInfo;
    seat->_gameRecordInfo = member.gameRecordInfo;
    MLog::Log(text::format("userinfo id : {0}, equip character seq : {1}", account,
                           member.equipInfo.character.seq));
  }
  if (!global().isIn(SCENE::SCENE_ROOM, SCENE::SCENE_TOURNAMENT_ROOM))
    engine::logError("Packet_GC.PACKET_GC.GC_USER_INFO:Invalid current scene: " +
                     std::to_string(global().currentScene));
}};

const net::OnMessage profiled{[](const P_GC_USER_DETAIL_INFO& profile) {
  if (global().IsOwner(profile.userInfo.accountSeq))
    global().ownRecords().OwnerInfo.exp = profile.userInfo.exp;
}};

// The numbers of players in each channel; nothing shows them.
const net::OnMessage counted{[](const P_GC_MATCH_CHANNEL_STATS&) { return Pass::stop; }};

}  // namespace

void leaveMatchRoom(int32_t cause) {
  global().OutMatchRoom();
  if (cause == Cause::MNC_LEAVE_MATCH_SCENE) return;
  if (cause != Cause::MNC_MATCHING_BREAKED || !global().IsAutoMatch()) return tellWhyNoMatch(cause);
  // The channels search again, wherever the first match was begun.
  if (global().isIn(SCENE::SCENE_LOBBY, SCENE::SCENE_CHANNEL)) return;
  PopupManager::CloseAllPopup();
  global().ChangeScene(SCENE::SCENE_CHANNEL);
}

void tellWhyNoMatch(int32_t cause) {
  using Guide = MatchMaking::BEGINNER_MATCH_GUIDE_STATE;
  global().SetAutoMatch(false);
  Guide& guide = matchMaking()._BeginnerMatchGuideState;
  if (guide == Guide::NONE) {
    PopupManager::ShowPopupEx({.popupType = PopupType::OK, .message = textOf(cause)});
  } else if (guide == Guide::SEND_PACKET) {
    guide = Guide::WAIT_PACKET;
    NetworkProcess::Send_CG_MATCH_CHANNEL_STATS();
  }
}

void noteInvitation(const P_GC_SUGGEST_GUEST& offer) {
  global().noteInvitation({offer.hostID, offer.hostServerID, offer.pt, offer.mapID, offer.mapPresetID},
                          offer.slot);
}
