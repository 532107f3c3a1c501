// What the player is told when the game server refuses a request or the connection breaks. A feature that has
// more to do on one of its errors hears P_GC_ERROR like any message.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/guild_screens.h"
#include "app/match_entry.h"
#include "app/remembered.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "engine/broker.h"
#include "net/game/error_names.h"
#include "net/game/network_manager.h"
#include "net/messages/errors.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/mail.h"
#include "net/messages/packet_ids.h"
#include "session/disconnect.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using CODE = PACKET_ERROR_CODE;

namespace {

std::string textOf(std::string_view key) { return strings().GetString(key); }
void toLobby() { global().ChangeScene(SCENE::SCENE_LOBBY); }
void releaseLock() { NetworkManager::Instance().ReleaseLockPacket(); }

void closePopup(PopupType::Type popupType) {
  if (POPUP_Base* popup = PopupManager::GetPopupRoot(popupType)) popup->Close();
}

// Most codes mean only that something went wrong; they share one text.
std::string errorText(const P_GC_ERROR& error) {
  const std::string key = net::errorName(error.errorCode);
  return strings().IsStringKeyValid(key) ? strings().GetString(key)
                                         : strings().GetString("error_numbered", error.errorCode);
}

void logError(const P_GC_ERROR& error) {
  MLog::Log(
      text::format("ERROR_PACKET ErrorCode:{0}({1})", net::errorName(error.errorCode), error.errorValue));
}

// The value narrows the error down, unless it is 0.
std::string numbered(const P_GC_ERROR& error) {
  return errorText(error) + (error.errorValue == 0 ? "" : text::format("({0})", error.errorValue));
}

// What the game asks by itself it asks again, so the player needn't know.
void toast(const std::string& text) {
  if (!NetworkManager::Instance().refusesOwnQuestion()) PopupManager::ShowToast(text);
}

void logAndToast(const P_GC_ERROR& error) {
  logError(error);
  toast(numbered(error));
}

void showOk(std::string message, std::function<void()> okAction) {
  PopupManager::ShowPopupEx({.message = std::move(message), .okAction = std::move(okAction)});
}

void noteLoginElsewhere() {
  connection().isLoggedInElsewhere = true;
  if (global().isInMatch()) remembered::awaitsResult.forget();  // the other device hears it
}

// The player stays signed in: a guest who logs out loses the game, and others would begin one with another account.
void showAlreadyLoggedIn() {
  NetworkManager::Instance().expectMessages(false);
  noteLoginElsewhere();
  NetworkProcess::tellInsistently(textOf("s2223"), NetworkProcess::returnToTitle);
}

void showShutdown(int32_t reason) {
  const std::string key = "SHUTDOWN_ERROR_" + std::to_string(reason);
  NetworkProcess::ShowDismissal(strings().IsStringKeyValid(key)
                                    ? strings().GetString(key)
                                    : text::format("{0}({1})", textOf("ERROR_USER_SHUTDOWN"), reason));
}

std::string_view playBoxReason(int32_t reason) {
  using enum Define::PLAYBOX_SUB_ERROR::Type;
  if (reason == ERR_PLAYBOX_OPEN_NOT_ENOUGHT_GAUGE) return "ERROR_PLAYBOX_OPEN_NOT_ENOUGHT_GAUGE";
  return reason == ERR_PLAYBOX_OPEN_NOT_ENOUGHT_KEY ? "ERROR_PLAYBOX_OPEN_NOT_ENOUGHT_KEY" : "";
}

// Tells the player what went wrong, and ends what the refused request has begun.
void tell(const P_GC_ERROR& error) {
  switch (error.errorCode) {
    case CODE::ERROR_SERVER_DISCONNECT:
      return;  // the popup for the lost connection tells enough
    case CODE::ERROR_ALREADY_LOGIN:
      if (!NetworkProcess::mayHaveOldSession()) showAlreadyLoggedIn();  // else the login tries again
      return;
    case CODE::ERROR_ANOTHER_CLIENT_LOGIN:
      noteLoginElsewhere();
      return NetworkProcess::ShowDismissal(textOf("ERROR_ANOTHER_CLIENT_LOGIN"));
    case CODE::ERROR_USER_SHUTDOWN:
      return showShutdown(error.errorValue);
    case CODE::ERROR_USE_ADVERTISING:
      return;  // the screen that has offered the advert tells of it
    case CODE::ERROR_USE_TUTORIAL:
    case CODE::ERROR_USE_BADGE_TICKET:
    case CODE::ERROR_GET_BADGE_REWARD:
    case CODE::ERROR_SND_BADGE_GIFT:
      logError(error);
      return PopupManager::ShowToast(errorText(error));
    case CODE::ERROR_PLAYBOX_OPEN:
      if (const std::string_view reason = playBoxReason(error.errorValue); !reason.empty()) {
        logError(error);
        return PopupManager::ShowToast(textOf(reason));
      }
      return logAndToast(error);
    case CODE::ERROR_RECEIVE_MISSION_REWARD:
      if (constexpr int32_t tooManyTickets = -10; error.errorValue == tooManyTickets) {
        PopupManager::ShowToast(textOf("ERROR_BADGE_GACHA_TICKET_EXCEEDED"));
        return releaseLock();
      }
      [[fallthrough]];
    case CODE::ERROR_USER_TEAM_TAG_TOURNAMENT_EQUIP:
    case CODE::ERROR_TEAM_TAG_TOURNAMENT_JOIN:
      logAndToast(error);
      return releaseLock();
    case CODE::ERROR_TOURNAMENT_GET_OPPONENT:
      return;  // the waiting room shows an empty place
    case CODE::ERROR_WORLD_RUN:
    case CODE::ERROR_WORLD_RUN_REWARD:
      engine::Broker::common().publish(error);
      return toast(numbered(error));
    case CODE::ERROR_TEAM_TAG_TOURNAMENT_APPLY:
      PopupManager::ShowToast(textOf("cannot_apply_tt_alert_desc"));
      return releaseLock();
    case CODE::ERROR_TEAM_TAG_TOURNAMENT_GROUP_INFO:
      global()._teamTagGroupInfo = {};
      [[fallthrough]];
    case CODE::ERROR_MASTERY_REWARD:
    case CODE::ERROR_MASTERY_ABILITY_GACHA:
      return releaseLock();
    default:
      return logAndToast(error);
  }
}

void dispatchNotSent(int32_t errorValue) {
  if (errorValue == DISPATCH_REFUSAL::REFUSED) {
    PopupManager::ShowToastID("dispatch_send_fail_alert_desc");
  } else if (errorValue == DISPATCH_REFUSAL::OUTDATED) {
    PopupManager::ShowToastID("dispatch_check_fail_alert_desc");
    closePopup(PopupType::GUILD_POPUP_DISPATCH_SET_TIME);
  }
}

// What the player is told of some errors after the common toast.
void tellMore(const P_GC_ERROR& error) {
  switch (error.errorCode) {
    case CODE::ERROR_MIX_SKILLCARD:
    case CODE::ERROR_MIX_SKILLCARD_TIMEOUT:
    case CODE::ERROR_MALL_DATA_INVALID:
    case CODE::ERROR_UI_LOCKED_FUNCTION:
    case CODE::ERROR_LP_BURNING:
      return toast(textOf(net::errorName(error.errorCode)));
    case CODE::ERROR_GUILD_DISPATCH_SEND:
      return dispatchNotSent(error.errorValue);
    case CODE::ERROR_GUILD_DISPATCH_CHANGE_REWARD:
      if (error.errorValue != DISPATCH_REFUSAL::TOO_FEW_COINS) return;
      return PopupManager::ShowToastID("server_dispatch_coin_lack");
    case CODE::ERROR_TOURNAMENT_PRESET:
      return PopupManager::ShowToastID("s_error_ban_lock");
    default:
      return;
  }
}

// Leads the player out of the room that gets no match, and out of the guild's screens when the guild could be
// neither left nor deleted.
void leadOut(const P_GC_ERROR& error) {
  switch (error.errorCode) {
    case CODE::ERROR_AUTO_MATCH:
      if (matchEntry().isInGameReady() || global().isBoundForMatch()) return;  // the room is the match's
      global().OutMatchRoom();
      global().SetAutoMatch(false);
      if (GuildManager::IsGuildJoin()) guild().SendOwnerInfo();
      return;
    case CODE::ERROR_LEAVE_GUILD:
    case CODE::ERROR_DELETE_GUILD:
      return showOk(textOf("ERROR_SERVER"), leaveGuildScreens);
    default:
      return;
  }
}

bool isPetHouseFull(const P_GC_ERROR& error) {
  return error.errorCode == CODE::ERROR_RECEIVE_MAIL && error.errorValue == noRoomForPets;
}
bool isDiceDrawOver(const P_GC_ERROR& error) {
  return error.errorCode == CODE::ERROR_BUY_GACHA_MALL && global().isIn(SCENE::SCENE_DICE);
}

bool endsConnection(int32_t errorCode) {
  constexpr int32_t exceptions[] = {CODE::ERROR_ALREADY_LOGIN, CODE::ERROR_ANOTHER_CLIENT_LOGIN,
                                    CODE::ERROR_USER_SHUTDOWN, CODE::ERROR_BUY_CHANGE_NICKNAME,
                                    CODE::ERROR_RESELL_DICE_DUST, CODE::ERROR_RESELL_GOODS,
                                    CODE::ERROR_MIX_SKILLCARD, CODE::ERROR_MIX_SKILLCARD_TIMEOUT,
                                    // A friend may have parted since the list was loaded.
                                    CODE::ERROR_SEND_FRIEND_SPOINT, CODE::ERROR_RECEIVE_MAIL_SPOINT};
  return errorCode >= CODE::BEGIN_DISCONNECT_CODE && errorCode <= CODE::END_DISCONNECT_CODE &&
         std::ranges::count(exceptions, errorCode) == 0;
}

// What waits for an answer keeps its own lock: the error may have refused something else, and a second tap would
// pay again.
void ProcessError(const P_GC_ERROR& error) {
  MLog::Log("ProcessError : " + net::errorName(error.errorCode));
  tell(error);
  tellMore(error);
  leadOut(error);
  if (isPetHouseFull(error)) {
    PopupManager::ShowToastID("s1936", {textOf("pet")});
  } else if (isDiceDrawOver(error)) {
    PopupManager::ShowToast(textOf("s2839"));
    closePopup(PopupType::DICE_DUST_GACHA);
    toLobby();
  } else if (endsConnection(error.errorCode)) {
    util::SetLastError(CLIENT_ERROR_CODE::CL_GC_ERROR);
    NetworkProcess::ShowDisconnectPopup(error.errorCode, error.errorValue, true);
  }
}

constexpr int first = -1;  // the features' own answers come after what the player is told
const net::OnMessage errors{ProcessError, first};

}  // namespace
