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
  MatchServer::post(P_CG_INGAME_CHAT{.isSameTeam = isSameTeam, .chat = chat});
  return true;
}

void Send_CG_EXIT_PLAY(bool useRankShield, bool useMembership) {
  MatchServer::post(P_CG_EXIT_PLAY{.useRankShield = useRankShield, .useMembership = useMembership});
}

void Send_CG_LOADING_SUCCESS() { MatchServer::post(P_CG_LOADING_SUCCESS()); }

void Send_CG_READY_OK() { MatchServer::post(P_CG_READY_OK()); }

void Send_CG_THROW_DICE(float gaugeValue, bool isForce) {
  MatchServer::post(P_CG_THROW_DICE{.gaugeValue = gaugeValue, .isForce = isForce});
}

void Send_CG_FINISH_TURN() { MatchServer::post(P_CG_FINISH_TURN()); }

void Send_CG_REMOVE_SKILLCARD(int32_t skillIdx) {
  MatchServer::post(P_CG_REMOVE_SKILLCARD{.skillIdx = skillIdx});
}

void Send_CG_USE_SKILLCARD(int32_t skillIndex, int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID,
                           bool isCharSkill, bool isSupportSkill) {
  MatchServer::post(P_CG_USE_SKILLCARD{.skillIndex = skillIndex,
                                       .skillID = skillID,
                                       .targetBlockID = targetBlockID,
                                       .targetPlayerID = targetPlayerID,
                                       .isCharSkill = isCharSkill,
                                       .isSupportSkill = isSupportSkill});
}

void Send_CG_EMOTICON(int32_t emotionType) { MatchServer::post(P_CG_EMOTICON{._emotionType = emotionType}); }

void Send_CG_AUTO_PLAY(int32_t gameCycle, bool on) {
  MatchServer::post(P_CG_AUTO_PLAY{._gameCycle = gameCycle, ._on = on});
}

void Send_CG_APPLICATION_PAUSE(bool isPause) { net::sendNow(P_CG_APPLICATION_PAUSE{._isPause = isPause}); }

void Send_CG_BUYOUT(bool need, int32_t blockID) {
  MatchServer::post(P_CG_BUYOUT{._needBuyout = need, ._blockID = blockID});
}

void Send_CG_BETTING(int32_t bettingType, int32_t blockID) {
  MatchServer::post(P_CG_BETTING{._bettingType = bettingType, ._blockID = blockID});
}

void Send_CG_SELECT_PRISON_BREAK_WAY(bool byMoney) {
  MatchServer::post(P_CG_SELECT_PRISON_BREAK_WAY{._byMoney = byMoney});
}

void Send_CG_LOAN(bool useLoan, int32_t subCharEquipIndex) {
  MatchServer::post(P_CG_LOAN{._useLoan = useLoan, ._subCharEquipIndex = subCharEquipIndex});
}

void Send_CG_CONTINUE_INGAME() {
  if (const auto main = engine::World::current().findComponent<ingame_main>())
    main->restart(
        untilTold<P_GC_CONTINUE_DATA_INFO>([] { return net::send(P_CG_CONTINUE_INGAME()); }, Pauses(3, 6)),
        "askForSnapshot");
}

void Send_CG_MINI_BATTLE_SELECT(int32_t select) {
  MatchServer::post(P_CG_MINI_BATTLE_SELECT{._select = select});
}

void Send_CG_DRAW_SELECT_CARD(int32_t select) { MatchServer::post(P_CG_DRAW_SELECT_CARD{._select = select}); }

void Send_CG_SELECT_REGION(int32_t blockGroup) {
  MatchServer::post(P_CG_SELECT_REGION{._block_group = blockGroup});
}

void Send_CG_SELECT_TELEPORT_CITY(int32_t blockID) {
  MatchServer::post(P_CG_SELECT_TELEPORT_CITY{._blockID = blockID});
}

void Send_CG_SELECT_CHARM_BLOCK(int32_t blockID) {
  MatchServer::post(P_CG_SELECT_CHARM_BLOCK{._blockID = blockID});
}

void Send_CG_SELECT_REFRESH_CHARM() { MatchServer::post(P_CG_REFRESH_SELECT_CHARM()); }

void Send_CG_SELECT_TAROT(int32_t tarotID, int32_t targetBlockID, int64_t targetPlayerID) {
  MatchServer::post(P_CG_SELECT_TAROT{
      .tarotID = tarotID, .targetBlockID = targetBlockID, .targetPlayerID = targetPlayerID});
}

void Send_CG_SELECT_BLOCK(int32_t blockID) { MatchServer::post(P_CG_SELECT_BLOCK{.blockID = blockID}); }

void Send_CG_SELECT_HIDDEN(int32_t hiddenIndex) {
  MatchServer::post(P_CG_SELECT_HIDDEN{.selectIndex = hiddenIndex});
}

void Send_CG_SELECT_QUEST(int32_t hiddenIndex) {
  MatchServer::post(P_CG_SELECT_QUEST{.selectIndex = hiddenIndex});
}

void Send_CG_USE_QUEST(int32_t questId, int32_t targetBlockId, int64_t targetPlayerId) {
  MatchServer::post(
      P_CG_USE_QUEST{.questId = questId, .targetBlockID = targetBlockId, .targetPlayerID = targetPlayerId});
}

void Send_CG_SELECT_COLORFUL_BLOCK_ONOFF(int32_t selectOption) {
  MatchServer::post(P_CG_SELECT_COLORFUL_BLOCK_ONOFF{.selectOption = selectOption});
}

void Send_CG_SELECT_COLORFUL_BLOCK(int32_t blockId) {
  MatchServer::post(P_CG_SELECT_COLORFUL_BLOCK{.blockID = blockId});
}

void Send_CG_SELECT_PAPER(int32_t paperID, int32_t targetBlockID, int64_t targetPlayerID) {
  MatchServer::post(P_CG_SELECT_PAPER{
      .paperID = paperID, .targetBlockID = targetBlockID, .targetPlayerID = targetPlayerID});
}

void Send_CG_SELECT_SUGAR_HIGH(int32_t selectSugarHigh) {
  MatchServer::post(P_CG_SELECT_SUGAR_HIGH{.selectSugarHigh = selectSugarHigh});
}

void Send_CG_CHANGE_DICE(int32_t equipSlot) { MatchServer::post(P_CG_CHANGE_DICE{.slotId = equipSlot}); }

void Send_CG_SELECT_AQUA_CRASH(int32_t selectIndex) {
  MatchServer::post(P_CG_SELECT_AQUA_CRASH{.selectIndex = selectIndex});
}

void Send_CG_SELECT_BLOCK_WHEN_START_TURN(int32_t blockID) {
  MatchServer::post(P_CG_SELECT_BLOCK_WHEN_START_TURN{.blockID = blockID});
}

void Send_CG_REFRESH_MAP_4TH_BUFF() { MatchServer::post(P_CG_REFRESH_MAP_4TH_BUFF()); }

void Send_CG_SELECT_FOUR_TAROT(int32_t tarotID, int32_t targetBlockID, int64_t targetPlayerID) {
  MatchServer::post(P_CG_SELECT_FOUR_TAROT{
      .fourTarotID = tarotID, .targetBlockID = targetBlockID, .targetPlayerID = targetPlayerID});
}

void Send_CG_GAME_MAP_USE_ITEM(int32_t targetBlockId, int64_t targetPlayerID) {
  MatchServer::post(P_CG_GAME_MAP_USE_ITEM{.targetBlockId = targetBlockId, .targetPlayerID = targetPlayerID});
}

void Send_CG_SELECT_MAGIC_CARD(int32_t magicIndex) {
  MatchServer::post(P_CG_SELECT_MAGIC_CARD{.magicIndex = magicIndex});
}

void Send_CG_USE_MAGICCARD(int32_t targetBlockId, int64_t targetPlayerId) {
  MatchServer::post(P_CG_USE_MAGICCARD{.targetBlockId = targetBlockId, .targetPlayerId = targetPlayerId});
}

void Send_CG_USE_ICE(int32_t targetBlockId) {
  MatchServer::post(P_CG_USE_ICE{.targetBlockId = targetBlockId});
}

void Send_CG_USE_CIRCUS_TICKET(int32_t targetBlockId) {
  MatchServer::post(P_CG_USE_CIRCUS_TICKET{.targetBlockId = targetBlockId});
}

void Send_CG_USE_RPG_SCROLL(int32_t scrollId) {
  MatchServer::post(P_CG_USE_RPG_SCROLL{._scollId = scrollId});
}

void Send_CG_SELECT_MAGIC_GIRL(int32_t index) {
  MatchServer::post(P_CG_SELECT_MAGIC_GIRL{.selectIndex = index});
}

void Send_CG_PREDICTION_SCHOOL_CLUB(int32_t bettingType, int32_t blockID) {
  MatchServer::post(P_CG_PREDICTION_SCHOOL_CLUB{._bettingType = bettingType, ._blockID = blockID});
}

void Send_CG_USE_SCHOOL_BADGE(int64_t targetId, int32_t mactTypeId) {
  MatchServer::post(P_CG_USE_SCHOOL_BADGE{.targetPlayerId = targetId, .mactType = mactTypeId});
}

void Send_P_CG_UPDATE_POTION(int32_t mapAbilityId) {
  MatchServer::post(P_CG_UPDATE_POTION{.abilityId = mapAbilityId});
}

void Send_CG_SELECT_HACKING_RESULT(int32_t selectIndex) {
  MatchServer::post(P_CG_SELECT_HACKING_RESULT{.selectIndex = selectIndex});
}

void Send_CG_SELECT_CRACKING_DATA(int32_t selectIndex) {
  MatchServer::post(P_CG_SELECT_CRACKING_DATA{.selectIndex = selectIndex});
}

void Send_CG_USE_CRACKING_DATA() { MatchServer::post(P_CG_USE_CRACKING_DATA()); }

void Send_CG_SELECT_MASQUERADE(int64_t targetPlayerId, int32_t conditionType, int32_t effectType) {
  MatchServer::post(P_CG_SELECT_MASQUERADE{
      .targetPlayerId = targetPlayerId, .conditionType = conditionType, .effectType = effectType});
}

void Send_CG_SELECT_SKILLCARD_LIST(int32_t skillIdx) {
  MatchServer::post(P_CG_SELECT_SKILLCARD_LIST{.selectSkillIdx = skillIdx});
}

void Send_CG_OVER_LIMIT_BETTING(int32_t selectedIndex) {
  MatchServer::post(P_CG_OVER_LIMIT_BETTING{.selecedtIndex = selectedIndex});
}

void Send_CG_USE_SPECIAL_ABILITY_FAIRY_TALE(int32_t abilityId) {
  MatchServer::post(P_CG_USE_SPECIAL_ABILITY_FAIRY_TALE{.abilityId = abilityId});
}

void Send_CG_USE_PHANTOM(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId) {
  MatchServer::post(P_CG_USE_PHANTOM{
      .targetBlockId = targetBlockId, .targetPlayerId = targetPlayerId, .abilityId = abilityId});
}

void Send_CG_USE_CLOCKWORK_ABILITY(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId) {
  MatchServer::post(P_CG_USE_CLOCKWORK_ABILITY{
      .targetBlockId = targetBlockId, .targetPlayerId = targetPlayerId, .abilityId = abilityId});
}

void Send_CG_SELECT_BT_YELLOW_DRAGON(int32_t selectType, int32_t selectGuardianType) {
  MatchServer::post(
      P_CG_SELECT_BT_YELLOW_DRAGON{.selectType = selectType, .selectGuardianType = selectGuardianType});
}

void Send_CG_USE_GUARDIAN_ABILITY(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId) {
  MatchServer::post(P_CG_USE_GUARDIAN_ABILITY{
      .useAbilityId = abilityId, .targetBlockId = targetBlockId, .targetPlayerId = targetPlayerId});
}

void Send_CG_USE_WEDDING_GIFT(int32_t useAbilityId) {
  MatchServer::post(P_CG_USE_WEDDING_GIFT{.useAbilityId = useAbilityId});
}

void Send_CG_USE_TOY_ABILITY(int32_t toySlot, int32_t targetBlockId, int64_t targetPlayerId) {
  MatchServer::post(P_CG_USE_TOY_ABILITY{
      .toySlot = toySlot, .targetBlockId = targetBlockId, .targetPlayerId = targetPlayerId});
}

void Send_CG_WESTERN_SPECIAL_BLOCK(int32_t blockType, int32_t id) {
  MatchServer::post(P_CG_WESTERN_SPECIAL_BLOCK{.blockType = blockType, .id = id});
}

void Send_CG_STARWARS_INSTALL_WARP(int32_t blockId) {
  MatchServer::post(P_CG_STARWARS_INSTALL_WARP{.install_wrap_block_id = blockId});
}

void Send_CG_STARWARS_OWNER_CITY(int32_t ownerBlockId) {
  MatchServer::post(P_CG_STARWARS_OWNER_CITY{.block_id = ownerBlockId});
}

void Send_CG_STARWARS_REMOTE_BETTING_BLOCK(int32_t bettingBlockId) {
  MatchServer::post(P_CG_STARWARS_REMOTE_BETTING_BLOCK{.block_id = bettingBlockId});
}

void Send_CG_CAMP_EAT_COOK(int32_t foodId, int32_t blockId, int64_t playerId) {
  MatchServer::post(
      P_CG_CAMP_EAT_FOOD{.eat_food_id = foodId, .target_block_id = blockId, .target_player_id = playerId});
}

void Send_CG_CAMP_SELECT_FIRE(int32_t power) {
  MatchServer::post(P_CG_CAMP_SELECT_FIRE{.fire_power = power});
}

void Send_CG_CAMP_CHANGE_FOOD(int32_t foodId) {
  MatchServer::post(P_CG_CAMP_CHANGE_FOOD{.change_food_id = foodId});
}

void Send_CG_DIVE_SKILL_WAVE_INFO() { MatchServer::post(P_CG_DIVE_SKILL_WAVE_INFO()); }

void Send_CG_USE_REST_AREA_ITEM(int32_t itemType) {
  MatchServer::post(P_CG_USE_REST_AREA_ITEM{.restAreaItemType = itemType});
}

void Send_CG_USE_PET_LANG(int32_t petLangSlotIdx) {
  MatchServer::post(P_CG_USE_PET_LANG{.usePetSlot = petLangSlotIdx});
}

void Send_CG_DIRECT_OBSERVE_DATA_INFO() { MatchServer::post(P_CG_DIRECT_OBSERVE_DATA_INFO()); }

net::Sent Send_CG_USE_RANK_SHIELD_LADDER(bool useMembershipPoint) {
  return net::send(P_CG_USE_RANK_SHIELD_LADDER{.useMembership = useMembershipPoint});
}

void DelaySend_CO_INGAME_CONTINUE_DATA() {
  DelaySendPacket_Observer(MessagePtr(new P_CO_INGAME_CONTINUE_DATA));
}

void Send_CO_INGAME_DATA(int32_t seq) {
  if (!net::isConnected(net::Line::observer)) return;  // who has left still sees the match for a moment
  if (seq < 1) engine::logWarning("Send_CO_INGAME_DATA seq is must be greater then 0");
  net::send(net::Line::observer, P_CO_INGAME_DATA{.seq = std::max(seq, 1)});
}

}  // namespace NetworkProcess
