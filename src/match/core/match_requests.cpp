#include "match/core/match_requests.h"

#include "engine/log.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/match_server.h"
#include "net/messages/map_camp.h"
#include "net/messages/map_charms.h"
#include "net/messages/map_colors.h"
#include "net/messages/map_dive.h"
#include "net/messages/map_fairy_tale.h"
#include "net/messages/map_guardians.h"
#include "net/messages/map_hacking.h"
#include "net/messages/map_items.h"
#include "net/messages/map_magic.h"
#include "net/messages/map_masquerade.h"
#include "net/messages/map_music.h"
#include "net/messages/map_paper.h"
#include "net/messages/map_phantom.h"
#include "net/messages/map_school.h"
#include "net/messages/map_space.h"
#include "net/messages/map_tarot.h"
#include "net/messages/map_toys.h"
#include "net/messages/map_wedding.h"
#include "net/messages/map_western.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_mini_battles.h"
#include "net/messages/match_money.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/observer.h"
#include "net/messages/rankings.h"
#include "session/keep_alive.h"
#include "text/text_of.h"
#include "ui/chat_window.h"
#include "ui/replies.h"

namespace NetworkProcess {

bool Send_CG_INGAME_CHAT(std::string_view chat, bool isSameTeam) {
  constexpr size_t longest = 128;  // bytes
  if (chat.size() > longest) {
    if (ChatWindow* const window = ChatWindow::current()) {
      if (isSameTeam)
        window->AddIngameTeamChat(text::of("r_chat_error7"));
      else
        window->AddIngameAllChat(text::of("r_chat_error7"));
    }
    return false;
  }
  P_CG_INGAME_CHAT request;
  request.isSameTeam = isSameTeam;
  request.chat = chat;
  MatchServer::post(request);
  return true;
}

void Send_CG_SHARED_STATUS(std::string_view status) {
  P_CG_SHARED_STATUS request;
  request.status = status;
  MatchServer::post(request);
}

void Send_CG_EXIT_PLAY(bool useRankShield, bool useMembership) {
  P_CG_EXIT_PLAY request;
  request.useRankShield = useRankShield;
  request.useMembership = useMembership;
  MatchServer::post(request);
}

void Send_CG_LOADING_SUCCESS() { MatchServer::post(P_CG_LOADING_SUCCESS()); }

void Send_CG_READY_OK() { MatchServer::post(P_CG_READY_OK()); }

void Send_CG_THROW_DICE(float gaugeValue, bool isForce) {
  P_CG_THROW_DICE request;
  request.gaugeValue = gaugeValue;
  request.isForce = isForce;
  MatchServer::post(request);
}

void Send_CG_FINISH_TURN() { MatchServer::post(P_CG_FINISH_TURN()); }

void Send_CG_REMOVE_SKILLCARD(int32_t skillIdx) {
  P_CG_REMOVE_SKILLCARD request;
  request.skillIdx = skillIdx;
  MatchServer::post(request);
}

void Send_CG_USE_SKILLCARD(int32_t skillIndex, int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID,
                           bool isCharSkill, bool isSupportSkill) {
  P_CG_USE_SKILLCARD request;
  request.skillIndex = skillIndex;
  request.skillID = skillID;
  request.targetBlockID = targetBlockID;
  request.targetPlayerID = targetPlayerID;
  request.isCharSkill = isCharSkill;
  request.isSupportSkill = isSupportSkill;
  MatchServer::post(request);
}

void Send_CG_EMOTICON(int32_t emotionType) {
  P_CG_EMOTICON request;
  request._emotionType = emotionType;
  MatchServer::post(request);
}

void Send_CG_AUTO_PLAY(int32_t gameCycle, bool on) {
  P_CG_AUTO_PLAY request;
  request._gameCycle = gameCycle;
  request._on = on;
  MatchServer::post(request);
}

void Send_CG_APPLICATION_PAUSE(bool isPause) {
  P_CG_APPLICATION_PAUSE request;
  request._isPause = isPause;
  net::sendNow(request);
}

void Send_CG_BUYOUT(bool need, int32_t blockID) {
  P_CG_BUYOUT request;
  request._needBuyout = need;
  request._blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_BETTING(int32_t bettingType, int32_t blockID) {
  P_CG_BETTING request;
  request._bettingType = bettingType;
  request._blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_SELECT_PRISON_BREAK_WAY(bool byMoney) {
  P_CG_SELECT_PRISON_BREAK_WAY request;
  request._byMoney = byMoney;
  MatchServer::post(request);
}

void Send_CG_LOAN(bool useLoan, int32_t subCharEquipIndex) {
  P_CG_LOAN request;
  request._useLoan = useLoan;
  request._subCharEquipIndex = subCharEquipIndex;
  MatchServer::post(request);
}

namespace {

// Without the snapshot the player could only give up, so a server that refuses it is asked again.
engine::Routine askForSnapshot() {
  constexpr double pause = 3;
  while (!co_await reply<P_GC_CONTINUE_DATA_INFO>(net::send(P_CG_CONTINUE_INGAME())))
    co_await engine::seconds(pause);
}

}  // namespace

void Send_CG_CONTINUE_INGAME() {
  if (const auto main = engine::World::current().findComponent<ingame_main>())
    main->restart(askForSnapshot(), "askForSnapshot");
}

void Send_CG_MINI_BATTLE_SELECT(int32_t select) {
  P_CG_MINI_BATTLE_SELECT request;
  request._select = select;
  MatchServer::post(request);
}

void Send_CG_DRAW_SELECT_CARD(int32_t select) {
  P_CG_DRAW_SELECT_CARD request;
  request._select = select;
  MatchServer::post(request);
}

void Send_CG_SELECT_REGION(int32_t blockGroup) {
  P_CG_SELECT_REGION request;
  request._block_group = blockGroup;
  MatchServer::post(request);
}

void Send_CG_SELECT_TELEPORT_CITY(int32_t blockID) {
  P_CG_SELECT_TELEPORT_CITY request;
  request._blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_SELECT_CHARM_BLOCK(int32_t blockID) {
  P_CG_SELECT_CHARM_BLOCK request;
  request._blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_SELECT_REFRESH_CHARM() { MatchServer::post(P_CG_REFRESH_SELECT_CHARM()); }

void Send_CG_SELECT_TAROT(int32_t tarotID, int32_t targetBlockID, int64_t targetPlayerID) {
  P_CG_SELECT_TAROT request;
  request.tarotID = tarotID;
  request.targetBlockID = targetBlockID;
  request.targetPlayerID = targetPlayerID;
  MatchServer::post(request);
}

void Send_CG_SELECT_BLOCK(int32_t blockID) {
  P_CG_SELECT_BLOCK request;
  request.blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_SELECT_HIDDEN(int32_t hiddenIndex) {
  P_CG_SELECT_HIDDEN request;
  request.selectIndex = hiddenIndex;
  MatchServer::post(request);
}

void Send_CG_SELECT_QUEST(int32_t hiddenIndex) {
  P_CG_SELECT_QUEST request;
  request.selectIndex = hiddenIndex;
  MatchServer::post(request);
}

void Send_CG_USE_QUEST(int32_t questId, int32_t targetBlockId, int64_t targetPlayerId) {
  P_CG_USE_QUEST request;
  request.questId = questId;
  request.targetBlockID = targetBlockId;
  request.targetPlayerID = targetPlayerId;
  MatchServer::post(request);
}

void Send_CG_SELECT_COLORFUL_BLOCK_ONOFF(int32_t selectOption) {
  P_CG_SELECT_COLORFUL_BLOCK_ONOFF request;
  request.selectOption = selectOption;
  MatchServer::post(request);
}

void Send_CG_SELECT_COLORFUL_BLOCK(int32_t blockId) {
  P_CG_SELECT_COLORFUL_BLOCK request;
  request.blockID = blockId;
  MatchServer::post(request);
}

void Send_CG_SELECT_PAPER(int32_t paperID, int32_t targetBlockID, int64_t targetPlayerID) {
  P_CG_SELECT_PAPER request;
  request.paperID = paperID;
  request.targetBlockID = targetBlockID;
  request.targetPlayerID = targetPlayerID;
  MatchServer::post(request);
}

void Send_CG_SELECT_SUGAR_HIGH(int32_t selectSugarHigh) {
  P_CG_SELECT_SUGAR_HIGH request;
  request.selectSugarHigh = selectSugarHigh;
  MatchServer::post(request);
}

void Send_CG_CHANGE_DICE(int32_t equipSlot) {
  P_CG_CHANGE_DICE request;
  request.slotId = equipSlot;
  MatchServer::post(request);
}

void Send_CG_SELECT_AQUA_CRASH(int32_t selectIndex) {
  P_CG_SELECT_AQUA_CRASH request;
  request.selectIndex = selectIndex;
  MatchServer::post(request);
}

void Send_CG_SELECT_BLOCK_WHEN_START_TURN(int32_t blockID) {
  P_CG_SELECT_BLOCK_WHEN_START_TURN request;
  request.blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_REFRESH_MAP_4TH_BUFF() { MatchServer::post(P_CG_REFRESH_MAP_4TH_BUFF()); }

void Send_CG_SELECT_FOUR_TAROT(int32_t tarotID, int32_t targetBlockID, int64_t targetPlayerID) {
  P_CG_SELECT_FOUR_TAROT request;
  request.fourTarotID = tarotID;
  request.targetBlockID = targetBlockID;
  request.targetPlayerID = targetPlayerID;
  MatchServer::post(request);
}

void Send_CG_GAME_MAP_USE_ITEM(int32_t targetBlockId, int64_t targetPlayerID) {
  P_CG_GAME_MAP_USE_ITEM request;
  request.targetBlockId = targetBlockId;
  request.targetPlayerID = targetPlayerID;
  MatchServer::post(request);
}

void Send_CG_SELECT_MAGIC_CARD(int32_t magicIndex) {
  P_CG_SELECT_MAGIC_CARD request;
  request.magicIndex = magicIndex;
  MatchServer::post(request);
}

void Send_CG_USE_MAGICCARD(int32_t targetBlockId, int64_t targetPlayerId) {
  P_CG_USE_MAGICCARD request;
  request.targetBlockId = targetBlockId;
  request.targetPlayerId = targetPlayerId;
  MatchServer::post(request);
}

void Send_CG_USE_ICE(int32_t targetBlockId) {
  P_CG_USE_ICE request;
  request.targetBlockId = targetBlockId;
  MatchServer::post(request);
}

void Send_CG_USE_CIRCUS_TICKET(int32_t targetBlockId) {
  P_CG_USE_CIRCUS_TICKET request;
  request.targetBlockId = targetBlockId;
  MatchServer::post(request);
}

void Send_CG_USE_RPG_SCROLL(int32_t scrollId) {
  P_CG_USE_RPG_SCROLL request;
  request._scollId = scrollId;
  MatchServer::post(request);
}

void Send_CG_SELECT_MAGIC_GIRL(int32_t index) {
  P_CG_SELECT_MAGIC_GIRL request;
  request.selectIndex = index;
  MatchServer::post(request);
}

void Send_CG_PREDICTION_SCHOOL_CLUB(int32_t bettingType, int32_t blockID) {
  P_CG_PREDICTION_SCHOOL_CLUB request;
  request._bettingType = bettingType;
  request._blockID = blockID;
  MatchServer::post(request);
}

void Send_CG_USE_SCHOOL_BADGE(int64_t targetId, int32_t mactTypeId) {
  P_CG_USE_SCHOOL_BADGE request;
  request.targetPlayerId = targetId;
  request.mactType = mactTypeId;
  MatchServer::post(request);
}

void Send_P_CG_UPDATE_POTION(int32_t mapAbilityId) {
  P_CG_UPDATE_POTION request;
  request.abilityId = mapAbilityId;
  MatchServer::post(request);
}

void Send_CG_SELECT_HACKING_RESULT(int32_t selectIndex) {
  P_CG_SELECT_HACKING_RESULT request;
  request.selectIndex = selectIndex;
  MatchServer::post(request);
}

void Send_CG_SELECT_CRACKING_DATA(int32_t selectIndex) {
  P_CG_SELECT_CRACKING_DATA request;
  request.selectIndex = selectIndex;
  MatchServer::post(request);
}

void Send_CG_USE_CRACKING_DATA() { MatchServer::post(P_CG_USE_CRACKING_DATA()); }

void Send_CG_SELECT_MASQUERADE(int64_t targetPlayerId, int32_t conditionType, int32_t effectType) {
  P_CG_SELECT_MASQUERADE request;
  request.targetPlayerId = targetPlayerId;
  request.conditionType = conditionType;
  request.effectType = effectType;
  MatchServer::post(request);
}

void Send_CG_SELECT_SKILLCARD_LIST(int32_t skillIdx) {
  P_CG_SELECT_SKILLCARD_LIST request;
  request.selectSkillIdx = skillIdx;
  MatchServer::post(request);
}

void Send_CG_OVER_LIMIT_BETTING(int32_t selectedIndex) {
  P_CG_OVER_LIMIT_BETTING request;
  request.selecedtIndex = selectedIndex;
  MatchServer::post(request);
}

void Send_CG_USE_SPECIAL_ABILITY_FAIRY_TALE(int32_t abilityId) {
  P_CG_USE_SPECIAL_ABILITY_FAIRY_TALE request;
  request.abilityId = abilityId;
  MatchServer::post(request);
}

void Send_CG_USE_PHANTOM(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId) {
  P_CG_USE_PHANTOM request;
  request.targetBlockId = targetBlockId;
  request.targetPlayerId = targetPlayerId;
  request.abilityId = abilityId;
  MatchServer::post(request);
}

void Send_CG_USE_CLOCKWORK_ABILITY(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId) {
  P_CG_USE_CLOCKWORK_ABILITY request;
  request.targetBlockId = targetBlockId;
  request.targetPlayerId = targetPlayerId;
  request.abilityId = abilityId;
  MatchServer::post(request);
}

void Send_CG_SELECT_BT_YELLOW_DRAGON(int32_t selectType, int32_t selectGuardianType) {
  P_CG_SELECT_BT_YELLOW_DRAGON request;
  request.selectType = selectType;
  request.selectGuardianType = selectGuardianType;
  MatchServer::post(request);
}

void Send_CG_USE_GUARDIAN_ABILITY(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId) {
  P_CG_USE_GUARDIAN_ABILITY request;
  request.useAbilityId = abilityId;
  request.targetBlockId = targetBlockId;
  request.targetPlayerId = targetPlayerId;
  MatchServer::post(request);
}

void Send_CG_USE_WEDDING_GIFT(int32_t useAbilityId) {
  P_CG_USE_WEDDING_GIFT request;
  request.useAbilityId = useAbilityId;
  MatchServer::post(request);
}

void Send_CG_USE_TOY_ABILITY(int32_t toySlot, int32_t targetBlockId, int64_t targetPlayerId) {
  P_CG_USE_TOY_ABILITY request;
  request.toySlot = toySlot;
  request.targetBlockId = targetBlockId;
  request.targetPlayerId = targetPlayerId;
  MatchServer::post(request);
}

void Send_CG_WESTERN_SPECIAL_BLOCK(int32_t blockType, int32_t id) {
  P_CG_WESTERN_SPECIAL_BLOCK request;
  request.blockType = blockType;
  request.id = id;
  MatchServer::post(request);
}

void Send_CG_STARWARS_INSTALL_WARP(int32_t blockId) {
  P_CG_STARWARS_INSTALL_WARP request;
  request.install_wrap_block_id = blockId;
  MatchServer::post(request);
}

void Send_CG_STARWARS_OWNER_CITY(int32_t ownerBlockId) {
  P_CG_STARWARS_OWNER_CITY request;
  request.block_id = ownerBlockId;
  MatchServer::post(request);
}

void Send_CG_STARWARS_REMOTE_BETTING_BLOCK(int32_t bettingBlockId) {
  P_CG_STARWARS_REMOTE_BETTING_BLOCK request;
  request.block_id = bettingBlockId;
  MatchServer::post(request);
}

void Send_CG_CAMP_EAT_COOK(int32_t foodId, int32_t blockId, int64_t playerId) {
  P_CG_CAMP_EAT_FOOD request;
  request.eat_food_id = foodId;
  request.target_block_id = blockId;
  request.target_player_id = playerId;
  MatchServer::post(request);
}

void Send_CG_CAMP_SELECT_FIRE(int32_t power) {
  P_CG_CAMP_SELECT_FIRE request;
  request.fire_power = power;
  MatchServer::post(request);
}

void Send_CG_CAMP_CHANGE_FOOD(int32_t foodId) {
  P_CG_CAMP_CHANGE_FOOD request;
  request.change_food_id = foodId;
  MatchServer::post(request);
}

void Send_CG_DIVE_SKILL_WAVE_INFO() { MatchServer::post(P_CG_DIVE_SKILL_WAVE_INFO()); }

void Send_CG_USE_REST_AREA_ITEM(int32_t itemType) {
  P_CG_USE_REST_AREA_ITEM request;
  request.restAreaItemType = itemType;
  MatchServer::post(request);
}

void Send_CG_USE_PET_LANG(int32_t petLangSlotIdx) {
  P_CG_USE_PET_LANG request;
  request.usePetSlot = petLangSlotIdx;
  MatchServer::post(request);
}

void Send_CG_DIRECT_OBSERVE_DATA_INFO() { MatchServer::post(P_CG_DIRECT_OBSERVE_DATA_INFO()); }

net::Sent Send_CG_USE_RANK_SHIELD_LADDER(bool useMembershipPoint) {
  P_CG_USE_RANK_SHIELD_LADDER request;
  request.useMembership = useMembershipPoint;
  return net::send(request);
}

void DelaySend_CO_INGAME_CONTINUE_DATA() {
  DelaySendPacket_Observer(MessagePtr(new P_CO_INGAME_CONTINUE_DATA));
}

void Send_CO_INGAME_DATA(int32_t seq) {
  if (!net::isConnected(net::Line::observer)) return;  // who has left still sees the match for a moment
  if (seq < 1) engine::logWarning("Send_CO_INGAME_DATA seq is must be greater then 0");
  P_CO_INGAME_DATA request;
  request.seq = std::max(seq, 1);
  net::send(net::Line::observer, request);
}

}  // namespace NetworkProcess
