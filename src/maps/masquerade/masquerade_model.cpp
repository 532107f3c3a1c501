/*
 * Turns the server's messages about the picking into the state that the popups and the button
 * read. A start or an update lays out the offers and both teams; after that each select message
 * names the picker and what may be picked, and each state message records what was taken. The
 * teams must be filled first, because a player who is in neither cannot take a card. All paths but
 * the start name the picker through setPicker(), and later steps in the same method depend on the
 * turn it stores. A developer's command reaches the same slots through the MaskRewritten moment.
 */
#include "maps/masquerade/masquerade_model.h"

#include "core/time_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using engine::Routine;

namespace {

Routine Deferred_GC_START_MASQUERADE(ingame_main& main, P_GC_START_MASQUERADE p) {
  co_return main.state<MasqueradeModel>().DoStart(p, main);
}
const MatchHandler startMasquerade{Deferred_GC_START_MASQUERADE};

Routine Deferred_GC_UPDATE_MASQUERADE(ingame_main& main, P_GC_UPDATE_MASQUERADE p) {
  // An update can be about another player or come before the first pick; such a one must not
  // overwrite the state.
  if (MasqueradeModel::isMeantFor(main, p)) main.state<MasqueradeModel>().UpdateMasquerade(p, main);
  co_return;
}
const MatchHandler updateMasquerade{Deferred_GC_UPDATE_MASQUERADE};

Routine Deferred_GC_SELECT_MASQUERADE(ingame_main& main, P_GC_SELECT_MASQUERADE p) {
  co_return main.state<MasqueradeModel>().SelectMasquerade(p, main);
}
const MatchHandler selectMasquerade{Deferred_GC_SELECT_MASQUERADE};

Routine Deferred_GC_STATE_MASQUERADE(ingame_main& main, P_GC_STATE_MASQUERADE p) {
  co_return main.state<MasqueradeModel>().StateMasquerade(p, main);
}
const MatchHandler stateMasquerade{Deferred_GC_STATE_MASQUERADE};

// Given to the trait below, so the moment is followed on the two masquerade maps.
void follow(ingame_main& main) {
  main.at<MaskRewritten>(main, [&main](MaskRewritten mask) {
    main.state<MasqueradeModel>().MQRS(mask.slot, mask.conditionId, mask.abilityId);
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_MASQUERADE, MAP_ABILITY_TYPE::MAT_MASQUERADE_EX},
                                 {follow}};

}  // namespace

// --- the messages

void MasqueradeModel::DoStart(const P_GC_START_MASQUERADE& p, const ingame_main& main) {
  maxTurn = tables().GetMaxMasqueradeTurn();
  currentPlayerId = p.playerID;
  for (size_t i = 0; i < p.conditionIds.size(); ++i) {
    // Each card is replaced as a whole, which also clears its taken mark and its owner from an
    // earlier picking.
    offers[condition].cards[i] = {p.conditionIds[i]};
    offers[ability].cards[i] = {p.abilityIds[i]};
  }
  // The seats alternate: first and third form one team, second and fourth the other. With two
  // players the message repeats them, as in 1, 2, 1, 2, and each fills both slots of a team.
  firstTeam[0].playerId = p.playerID;
  firstTeam[1].playerId = p.thirdPlayerID;
  secondTeam[0].playerId = p.secondPlayerID;
  secondTeam[1].playerId = p.fourthPlayerID;
  IsMyTemIsFirstTeam = teamOf(main.ViewerID()) == ETeam::First;
  // Spectators see the picking without a clock.
  isTimerGO = !main.IsWatcher();
  // Must be false before the theme asks for the popup, which is not opened once the picking is
  // over.
  isFinishTurn = false;
  waitTime = p.waitTime;
}

bool MasqueradeModel::isMeantFor(const ingame_main& main, const P_GC_UPDATE_MASQUERADE& p) {
  // -1 says that nobody is picking yet. Spectators take every other update, a player only the one
  // addressed to a local player.
  return p.currentTurnPlayerId != -1 && (main.IsWatcher() || main.IsLocalPlayer(p.playerID));
}

void MasqueradeModel::UpdateMasquerade(const P_GC_UPDATE_MASQUERADE& p, const ingame_main& main) {
  maxTurn = tables().GetMaxMasqueradeTurn();
  for (size_t i = 0; i < p.conditionInventories.size(); ++i) {
    // The message tells that a card is taken but not by whom, so the owner falls back to None here
    // and is found again from the teams below.
    offers[condition].cards[i] = {p.conditionInventories[i].id, p.conditionInventories[i].isSelected};
    offers[ability].cards[i] = {p.abilityInventories[i].id, p.abilityInventories[i].isSelected};
  }
  for (const ETeam which : {ETeam::First, ETeam::Second})
    for (size_t i = 0; const auto& told : which == ETeam::First ? p.firstTeamInfos : p.secondTeamInfos) {
      Info& slot = slotsOf(which)[i];
      // The slot is filled first, then its two ids are looked up among the cards. If the first
      // team's slot holds condition 2 and card 2 is selected, that card becomes the first team's.
      slot = {told.playerId, {told.conditionId, told.abilityId}};
      ++i;
      for (const Kind kind : kinds)
        for (Inventory& card : offers[kind].cards)
          if (card.isSelected && card.id == slot.ids[kind]) card.takenBy = which;
    }
  // Only possible now, because teamOf() searches the slots that were just filled.
  IsMyTemIsFirstTeam = teamOf(p.playerID) == ETeam::First;
  setPicker(p.currentTurnPlayerId, p.turn, main);
  // setPicker() has just put the old picker here, but after a return that may be out of date, so
  // the turn table is asked instead.
  prevPlayerId = GetPrevPlayerId();
  isFinishTurn = p.turn == maxTurn;
  // Uses the turn that setPicker() stored, so it must stay below that call.
  isTimerGO = !main.IsWatcher() && !isAtLastPicks();
  waitTime = p.waitTime;
  UpdateToastKey();
  // Nothing can be picked until a select message allows it.
  for (Offer& offer : offers) offer.canSelect = false;
  // The first turn has no one before it and is not announced from here. In a later turn both the
  // previous and the current picker must belong to a team; otherwise the error below is logged.
  isAnnounced = p.turn != 1 && teamOf(prevPlayerId) != ETeam::None && teamOf(currentPlayerId) != ETeam::None;
  if (p.turn != 1 && !isAnnounced) engine::logError("Logic Error");
}

void MasqueradeModel::SelectMasquerade(const P_GC_SELECT_MASQUERADE& p, const ingame_main& main) {
  setPicker(p.playerID, p.turn, main);
  // Both flags must be set before UpdateToastKey(), which chooses its text by them.
  offers[condition].canSelect = p.canSelectCondition;
  offers[ability].canSelect = p.canSelectAbility;
  UpdateToastKey();
  // A turn that the table lacks is announced too, because nobody could pick in it otherwise.
  const MASQUERADE_TURN_INFO* row = tables().GetMasqueradeTurn(p.turn);
  isAnnounced = p.turn == 1 || !row || row->updateTimer == 1;
  waitTime = p.waitTime;
}

void MasqueradeModel::StateMasquerade(const P_GC_STATE_MASQUERADE& p, const ingame_main& main) {
  setPicker(p.playerID, p.turn, main);
  isFinishTurn = p.turn == maxTurn;
  // The clock is only ever switched off here; starting and updating switch it on.
  if (isAtLastPicks()) isTimerGO = false;
  const ETeam picker = teamOf(p.playerID);
  // The index is the picker's slot, 0 or 1. With index 2 the pick is logged and dropped, so slots
  // and cards stay as they were, but the turn and the picker have already moved on and the next
  // pick can follow.
  if (picker == ETeam::None || p.abilityinfoIndex < 0 || p.abilityinfoIndex >= std::ssize(firstTeam))
    return engine::logError(text::format("player {0} has no mask {1}", p.playerID, p.abilityinfoIndex));
  for (const Kind kind : kinds) {
    const int32_t id = kind == condition ? p.selectedConditionId : p.selectedAbilityId;
    // An id below 1 means that this kind was not picked this time; its slot and its flag are left
    // alone.
    if (id < 1) continue;
    slotsOf(picker)[p.abilityinfoIndex].ids[kind] = id;
    // The slot keeps the id even if no card on offer carries it; then there is just no card to
    // mark.
    if (Inventory* card = cardOf(kind, id)) *card = {id, true, picker};
    offers[kind].canSelect = false;
  }
}

void MasqueradeModel::MQRS(int32_t index, int32_t conditionId, int32_t abilityId) {
  if (index < 1 || index > 4) return;
  // With the own team first, index 3 gives the second team and (3 - 1) % 2 = 0, its first slot;
  // index 4 gives its second.
  Info& slot = slotsOf(side(index <= 2))[(index - 1) % 2];
  for (const Kind kind : kinds) {
    const int32_t id = kind == condition ? conditionId : abilityId;
    // The card is found by the slot's old id, so this must happen before the slot is overwritten.
    // Only the id changes; the card stays taken by the same team.
    if (Inventory* card = cardOf(kind, slot.ids[kind])) card->id = id;
    slot.ids[kind] = id;
  }
}

void MasqueradeModel::setPicker(int64_t playerId, int32_t turn, const ingame_main& main) {
  // If the same player picks twice in a row, the previous and the current picker are the same.
  prevPlayerId = std::exchange(currentPlayerId, playerId);
  isMyTurn = main.IsLocalPlayer(playerId);
  currentTurn = turn;
}

void MasqueradeModel::UpdateToastKey() {
  // Turn 1 is asked before the flags and has one text whatever may be picked. On a later own turn
  // with nothing to pick no branch applies, and the old key stays.
  if (!isMyTurn)
    toastKey = "masq_select_another";
  else if (currentTurn == 1)
    toastKey = "masq_select_one";
  else if (offers[condition].canSelect)
    toastKey = offers[ability].canSelect ? "masq_select_two" : "masq_select_condition";
  else if (offers[ability].canSelect)
    toastKey = "masq_select_abillity";
}

// --- questions

int64_t MasqueradeModel::GetPrevPlayerId() const {
  enum EUser : int32_t { First_1 = 1, First_2 = 2, Second_1 = 10, Second_2 = 20 };
  // Turn 3 looks up row 2. Turn 0 and negative turns look up -1. A missing row counts as user type
  // 0 and ends in the default, -1, which teamOf() places in no team.
  const MASQUERADE_TURN_INFO* row = tables().GetMasqueradeTurn(std::max(currentTurn, 0) - 1);
  switch (row ? row->userType : 0) {
    case First_1:
      return firstTeam[0].playerId;
    case First_2:
      return firstTeam[1].playerId;
    case Second_1:
      return secondTeam[0].playerId;
    case Second_2:
      return secondTeam[1].playerId;
    default:
      return -1;
  }
}

MasqueradeModel::Inventory* MasqueradeModel::cardOf(Kind kind, int32_t id) {
  // The first card with the id wins. The pointer leads into offers, so writing through it changes
  // the model.
  const auto found = std::ranges::find(offers[kind].cards, id, &Inventory::id);
  return found == offers[kind].cards.end() ? nullptr : &*found;
}

MasqueradeModel::ETeam MasqueradeModel::teamOf(int64_t playerId) const {
  // -1 has to be refused, because an empty slot holds -1 too and would match. Who plays alone is
  // found twice, hence the test for not zero.
  for (const ETeam which : {ETeam::First, ETeam::Second})
    if (playerId != -1 && std::ranges::count(team(which), playerId, &Info::playerId) != 0) return which;
  return ETeam::None;
}

bool MasqueradeModel::isAllTaken() const {
  return std::ranges::all_of(
      offers, [](const Offer& offer) { return std::ranges::all_of(offer.cards, &Inventory::isSelected); });
}

float MasqueradeModel::secondsLeft() const {
  const int64_t now = TimeManager::GetCurrentUTCMillisecondTime();
  // A deadline that is past gives 0, never a negative time. 2500 milliseconds ahead gives 2.5.
  return waitTime > now ? static_cast<float>(waitTime - now) / 1000 : 0;
}

std::string MasqueradeModel::textOf(const ingame_main& main, Kind kind, int32_t id) {
  // A condition's text has a place for the row's value; an effect's text is taken as it is, from
  // the table of the current map's abilities.
  if (kind == condition) {
    const auto* row = tables().GetMasqueradeCondition(id);
    return row ? strings().GetSpecialString(row->descIndex.str(), row->value) : "";
  }
  const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main), id);
  return row ? text::of(row->descIndex.str()) : "";
}

std::string MasqueradeModel::GetConditionAbilityStr(const ingame_main& main, const Info& info,
                                                    const std::string& format) {
  // The format receives the condition's text first and the effect's second. A kind not picked yet
  // has id 0 and gives an empty text if the table has no such row.
  return strings().GetSpecialString(format, textOf(main, condition, info.ids[condition]),
                                    textOf(main, ability, info.ids[ability]));
}
