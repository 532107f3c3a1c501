// The scene of the guild's headquarters: what replies change there, and the ways into it and out of it.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/lead_to.h"
#include "app/remembered.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "guild/headquarters/gui_agit.h"
#include "guild/shared/guild_events.h"
#include "guild/shared/guild_requests.h"
#include "items/reward_toasts.h"
#include "missions/board/mission_manager.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/guild_shop.h"
#include "net/messages/missions.h"
#include "session/disconnected.h"
#include "society/chat/chat_connection.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Missions = Define::USER_MISSION_TYPE;

// A reply can arrive while the screen is not there; then there is nothing to redraw.
void refreshScreen() {
  if (GUIAgit* const screen = GUIAgit::current()) screen->RefreshUI();
}

// Redraws the guild's purses alone, for replies after which the rest of the screen can stay.
void showCoins() {
  if (GUIAgit* const screen = GUIAgit::current()) screen->SetGuildCoin(true);
}

// Leaving and deleting end alike. The player's own purses are put back before the way to the
// lobby, because the guild's were shown in their place.
void leaveGuild(const char* toast) {
  remembered::coopBuffShownFor.forget();
  PopupManager::ShowToastID(toast);
  if (GUIAgit* const screen = GUIAgit::current()) screen->SetGuildCoin(false);
  leadTo(SCENE::SCENE_LOBBY);
}

engine::Routine loadWeek() {
  // If the request fails, the ranking rewards stay as they were loaded before.
  if (!co_await guild().SendGuildSchedule(false)) co_return;
  const auto& week = guild()._guildSchedule;
  // Without a schedule the rewards are loaded for a start time of 0.
  DataManager::get().LoadRankRewardGuildInfo(week ? week->thisWeekStartTime : 0);
}

// The reward of a skin's mission is the skin, as soon as a member has taken it.
engine::Routine rewarded(P_GC_REWARD_USER_MISSION reply) {
  // Drawn at once for missions of every type; only those for skins go on from here.
  refreshScreen();
  if (reply.userMissionInfo.mission_type != Missions::MT_GUILD_SKIN) co_return;
  const auto mission =
      missionManager().GetMission({Missions::MT_GUILD_SKIN, reply.userMissionInfo.mission_seq});
  const auto& own = guild()._ownerGuildInfo;
  // Another member may have opened the skin already, so the guild's list decides: with skins 2 and
  // 5 in it, a mission for 5 sends nothing, one for 6 asks to open it.
  if (mission && own && std::ranges::count(own->skin_id_list, mission->reward_skin_seq) == 0)
    NetworkProcess::Send_CG_LIBERATION_GUILD_SKIN(mission->mission_seq);
  // Awaited before the second redraw, so that this one can show the reward as taken.
  co_await guild().SendGetGuildSkinMissionReward(false);
  refreshScreen();
}

engine::Routine skinOpened(P_GC_LIBERATION_GUILD_SKIN) {
  // The new skin has to be in the guild's own data before the redraw, as ownsGuildSkin reads it
  // from there.
  co_await guild().SendOwnerGuildInfo();
  // The connection may have been lost during the wait; the alert would then compete with the popup
  // about it.
  if (connection()._showDisconnectPopup) co_return;
  util::ShowGuildSkinAlert();
  refreshScreen();
}

// Handlers are registered before any request is sent, so no reply of this scene can come too
// early. After them Initialize checks the membership and only then starts the chats, the requests
// and the screen.
struct GuildAgitSceneMessage : SceneMessageEx {
  void Initialize() override {
    on<P_GC_LEAVE_GUILD>(*this, [](const auto&) { leaveGuild("GUILD_LEAVE_COMPLETE"); });
    on<P_GC_DELETE_GUILD>(*this, [](const auto&) { leaveGuild("GUILD_MANAGE_DELETE_COMPLETE"); });
    on<P_GC_CHANGE_GUILD_SKIN>(*this, [](const auto&) {
      refreshScreen();
      util::ShowGuildSkinAlert();
    });
    on<P_GC_REWARD_USER_MISSION>(*this, rewarded);
    on<P_GC_LIBERATION_GUILD_SKIN>(*this, skinOpened);
    on<P_GC_CHANGE_GUILDNAME>(*this, [](const auto&) { refreshScreen(); });
    on<P_GC_BUY_GUILD_SHOP>(*this, [](const auto&) { refreshScreen(); });
    on<P_GC_CHARGE_GUILD_EMBLEM>(*this, [](const auto&) { refreshScreen(); });
    on<P_GC_DONATE_GUILD_COIN>(*this, [](const auto&) { refreshScreen(); });

    on<P_GC_GUILD_DISPATCH_INFO>(*this, [](const auto&) { refreshScreen(); });
    on<P_GC_GUILD_DISPATCH_REWARD_INFO>(*this, [](const auto&) { refreshScreen(); });
    on<P_GC_GUILD_DISPATCH_USER_INFO>(*this, [](const auto&) { refreshScreen(); });
    on<P_GC_GUILD_DISPATCH_SEND>(*this, [](const auto&) {
      refreshScreen();
      PopupManager::ShowToastID("str_dispatch_send_complete");
    });
    // Support and a changed reward are answered with the purses and a toast, without a full
    // redraw.
    on<P_GC_GUILD_DISPATCH_SUPPORT>(*this, [](const auto&) {
      showCoins();
      PopupManager::ShowToastID("str_dispatch_support_complete");
    });
    on<P_GC_GUILD_DISPATCH_CHANGE_REWARD>(*this, [](const auto&) {
      showCoins();
      PopupManager::ShowToastID("str_dispatch_change_reward_complete");
    });
    // The reply itself goes to the popup as its argument, so the popup needs no request of its own
    // to know what was paid.
    on<P_GC_GUILD_DISPATCH_REWARD>(*this, [](const P_GC_GUILD_DISPATCH_REWARD& reply) {
      refreshScreen();
      PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_POPUP_DISPATCH_REWARD, .arg = reply});
    });
    // Neither the tickets nor the purse that paid are in sight here.
    on<P_GC_GUILD_RAID_BUY_TICKET>(*this,
                                   [](const auto&) { PopupManager::ShowToastID("raid_ticket_bought"); });

    // A player without a guild is sent to the lobby before the chats are connected or anything is
    // requested.
    if (!GuildManager::IsGuildJoin()) {
      MLog::LogCritical("invalid guildSeq: " + std::to_string(global().OwnerInfo.guildSeq));
      return global().ChangeScene(SCENE::SCENE_LOBBY);
    }
    SceneMessageEx::Initialize();
    // Emptied before the list is asked for below, so events of an earlier visit don't linger.
    guildEvents()._lstGuildEventInfo.clear();
    connectChats();  // new members come straight here
    // Runs alongside; Entry() does not wait for the schedule.
    start(loadWeek());
    NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(0);
    Entry();
  }

  void Release() override {
    // Remembers the look worn on leaving. Without guild info, as after a failed entry, the value
    // from before is kept.
    if (const auto& own = guild()._ownerGuildInfo) remembered::guildLookSeen.set(own->equip_skin_id);
    SceneMessageEx::Release();
  }
};

SceneKind backToGuild() {  // the player may be out of it by then
  // Asked when the way back is taken, not when the scene is set up, so the answer fits the
  // membership of that moment.
  return GuildManager::IsGuildJoin() ? SCENE::SCENE_GUILD_AGIT : SCENE::SCENE_LOBBY;
}
const Scene<GuildAgitSceneMessage> scene{
    SCENE::SCENE_GUILD_AGIT, "GUIAgit", "Prefab/GUILD_AGIT_UI_ROOT", {.backTo = backToGuild}};

}  // namespace
