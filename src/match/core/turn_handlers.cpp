// What the messages about the start, the turns and the dice change.
#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_map.h"
#include "data/records/rows_story.h"
#include "data/records/user_equip.h"
#include "engine/numbers.h"
#include "engine/world.h"
#include "match/core/catching_up.h"
#include "match/core/emotion.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/mini_battle.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/core/turn_dice.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_mini_battles.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"
#include "session/disconnect.h"
#include "text/format.h"

using engine::Routine;
using Phase = ingame_main::TURN_PHASE;

namespace {

// --- the start

Routine ApplyStartItem(ingame_main& main, Player& player, std::array<int32_t, 4> startItemValue) {
  // A value of -1 is an empty place. Each moment is awaited, so the items of one player apply one
  // after another, while several players go through this side by side.
  for (int32_t i = 0; i < std::ssize(startItemValue); ++i)
    if (startItemValue[i] != -1)
      co_await main.moment(StartItemApplies{player.PlayerID(), i, startItemValue[i]});
  // A player without items comes here at once and is made ready and counted like the others.
  player.ReadyForPlay();
  ++main._applyStartItemCount;
}

// The order matters: the opening, the items and the themes are each waited for, and only then is
// the server told that this device is ready. The greetings are sent off without waiting.
Routine Deferred_GC_APPLY_START_ITEM(ingame_main& main, P_GC_APPLY_START_ITEM p) {
  main._isGameStart = true;
  main._applyStartItemCount = 0;
  co_await main.moment(MatchOpens{});

  std::vector<engine::Pending> applied;
  for (auto& player : main._players) {
    // Four times -1 means no items. A player whose SlotIndex lies outside the message's table
    // keeps these values, so the table is never read out of range.
    std::array values{-1, -1, -1, -1};
    if (!player->IsInfinityVey() && player->SlotIndex >= 0 &&
        player->SlotIndex < std::ssize(p.startItemValue))
      values = p.startItemValue[player->SlotIndex];
    // The values are handed over as a copy, because the routine can go on after this pass of the
    // loop has ended.
    applied.push_back(main.start(ApplyStartItem(main, *player, values), "ApplyStartItem"));
  }
  co_await engine::whenAll(std::move(applied));

  for (const auto& player : main._players)
    main.moment(Emotion{player->PlayerID(), EMOTION_TYPE::ET_HELLO, true});
  co_await main.moment(ThemesOpen{});
  NetworkProcess::Send_CG_READY_OK();
  main.IsReadOk = true;
}
const MatchHandler applyStartItem{Deferred_GC_APPLY_START_ITEM};

// --- turns

Routine Deferred_GC_AUTO_PLAY(ingame_main& main, P_GC_AUTO_PLAY p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  float& timeScale = engine::World::current().time.scale;
  if (!p.on) {
    // The wish to play again is fulfilled, so insistOnPlaying() must not repeat it with the next
    // turn.
    main._autoPlayOffCalledTurn = -1;
    timeScale = 1;
  } else if (p.byApplicationPause) {
    // What was missed in the background now runs faster, until Deferred_GC_GIVE_TURN() finds the
    // newest turn and calls endCatchingUp().
    timeScale = catchingUp;
  }
  const Player* player = main.GetPlayer(p.playerID);
  // A bankrupt player is never marked as playing automatically, even if the message says so.
  main.IsAutoPlay = p.on && !(player && player->Bankruptcy);
}
const MatchHandler autoPlay{Deferred_GC_AUTO_PLAY};

// Who has asked for the end of auto play asks again with every turn; a server that does not answer for more
// than a round has lost them. One whose match is over has nothing to answer, and its result is on the way.
Routine insistOnPlaying(ingame_main& main, int32_t remainedCycle) {
  const int32_t askedIn = main._autoPlayOffCalledTurn;
  if (!main.IsAutoPlay || askedIn == -1 || main._isGameEnd) co_return;
  // Cycles count down. Asked in cycle 20, a turn in cycle 19 gives 1 and the request is repeated;
  // one in cycle 18 gives 2, and the connection is given up.
  if (askedIn - remainedCycle <= 1) {
    NetworkProcess::Send_CG_AUTO_PLAY(remainedCycle, false);
    co_return;
  }
  main.moment(AutoPlayStopIgnored{});
  // Deferred_GC_GIVE_TURN() awaits this routine, so the rest of its work waits for these two
  // seconds as well.
  co_await engine::seconds(2);
  NetworkProcess::DoDisconnect();
  NetworkProcess::DisconnectInGame();  // a connection that is closed from here reports no loss
}

// Imprints of one's own count down when their owner's turn ends, lent goods when their holder's
// turn begins, and both stop at zero. The caller leaves this out when the same player goes on, so
// an extra turn shortens no wait.
void countDownImprints(Player& outgoing, Player& incoming) {
  for (int32_t& turns : outgoing.PlayInfo()._curGoodsRemainTurnByImprint) turns = std::max(turns - 1, 0);
  GuildRaidSupportGoods& lent = incoming.SupportGoods();
  if (IsRaidMatch() && lent.IsVaild())
    lent.curGoodsRemainTurnByImprint = std::max(lent.curGoodsRemainTurnByImprint - 1, 0);
}

// Then all that was missed in the background has been shown.
bool isNewest(const ingame_main& main, const P_GC_GIVE_TURN& p) {
  return p.remainedCycle == main._serverRemainedCycle && p.toId == main._serverCurPlayerID;
}

void handOutDice(ingame_main& main, Player& incoming, const P_GC_GIVE_TURN& p) {
  // The whole state is replaced, which also sets isThrown back to false. Without that,
  // Deferred_GC_PAUSE_TURN() would take the last turn's throw for one of this turn.
  main.state<TurnDice>() = {.count = p.diceNum,
                            .diceId = p.diceId,
                            .isFairyTurn = p.isFairyTurn && themeTrait<MapRules>(main).hasFairyTurns};
  incoming.EnableSecondDice = p.enableSecondDice;
  incoming.MicroCtrlValue = p.activeMicroDiceCtrl;
}

void passTurn(ingame_main& main, Player* outgoing, Player& incoming, const P_GC_GIVE_TURN& p) {
  // The same id goes into CurrentTurnPlayerId below; the two must change together.
  main._currentTurnUserId = p.toId;
  main._remainedCycle = p.remainedCycle;
  for (auto& player : main._players) player->_isPausedTurn = false;
  // Losing comes before getting, because both can be the same player, who would otherwise end up
  // without the turn.
  if (outgoing) outgoing->LostTurn();
  incoming.GetTurn();
  // A turn begins paused, as main._isPausedTurn does, and opens with a PAUSE_TURN whose bIs is
  // false.
  incoming.PauseTurn(true);
  if (outgoing != &incoming) handOf(main, p.toId).isCharmInUse = false;
  main.CurrentTurnPlayerId = p.toId;
}

// The new dice and the new mover are set before TurnBegan is sent, so whoever hears it finds the
// new turn in place. The outgoing player may be unknown and is tested wherever used; the incoming
// one is required.
Routine Deferred_GC_GIVE_TURN(ingame_main& main, P_GC_GIVE_TURN p) {
  Player* const outgoing = main.GetPlayer(p.playerID);
  Player& incoming = main.ExpectPlayer(p.toId);
  // This leaves the DICE_PHASE of the last throw, in which isAboutToThrow() would refuse every
  // recount.
  main.CurTurnPhase = Phase::BEFORE_SKILL_PHASE;
  main._isPausedTurn = true;
  tellStory(main, STORY_INGAME_SCRIPT_TYPE::GIVE_TURN, {GetAiUserEquipID(p.toId), p.remainedCycle});
  if (isNewest(main, p)) endCatchingUp();
  // Only a change of hands ends a run of doubles; a player who goes on after a double keeps the
  // count.
  if (outgoing != &incoming) main.DiceDoubleCount = -1;
  main.state<MiniBattleStep>().SetMultiplyValue(p.curMiniBattleMultiplyValue);
  handOutDice(main, incoming, p);
  passTurn(main, outgoing, incoming, p);
  co_await main.moment(TurnBegan{p.toId});
  // Cleared only after TurnBegan has been awaited, so its listeners can still read it.
  incoming.DoubleDiceAtFirstTurn = false;

  main.CalcBuffTurnCount(p.playerID, p.toId);
  co_await insistOnPlaying(main, p.remainedCycle);
  if (outgoing && outgoing != &incoming) countDownImprints(*outgoing, incoming);
  // Notes of the turn before must not reach into this one.
  main.notes<AutoGetBlock>() = {};
  main.notes<TrickStarOrder>() = {};
  MLog::Log(text::format("turn from{0} to{1} total{2}", p.playerID, p.toId, main._players.size()));
}
const MatchHandler giveTurn{Deferred_GC_GIVE_TURN};

Routine Deferred_GC_PAUSE_TURN(ingame_main& main, P_GC_PAUSE_TURN p) {
  main._isPausedTurn = p.bIs;
  Player* player = main.GetPlayer(p.playerID);
  // The pause of the match is taken over even when the player is unknown; the phases and the
  // player's own pause are not.
  if (!player) co_return;
  // After a pause in the skill phase only the throw is left, so the turn does not go back to the
  // phase before skills.
  if (!p.bIs && main.CurTurnPhase.get() == Phase::SKILL_PHASE) main.CurTurnPhase = Phase::BEFORE_DICE_PHASE;
  // Who has rolled during the pause rolls again if the server hasn't taken that.
  const bool isThrown = main.state<TurnDice>().isThrown || main.HasPacket(P_GC_THROW_DICE::ID);
  // Leaving DICE_PHASE makes mayStillRoll() possible again. A throw that has arrived but is not
  // handled yet counts as taken, or the player could roll a second time.
  if (!p.bIs && main.CurTurnPhase.get() == Phase::DICE_PHASE && !isThrown)
    main.CurTurnPhase = Phase::BEFORE_SKILL_PHASE;
  if (!p.bIs) player->_isPausedTurn = false;
  player->PauseTurn(p.bIs);
}
const MatchHandler pauseTurn{Deferred_GC_PAUSE_TURN};

Routine Deferred_GC_TURN_END(ingame_main& main, P_GC_TURN_END) {
  // Every playing device answers, whoever had the turn; a watcher has no turn to finish.
  if (!main.IsWatcher()) NetworkProcess::Send_CG_FINISH_TURN();
  co_return;
}
const MatchHandler turnEnd{Deferred_GC_TURN_END};

Routine Deferred_GC_TURN_OVER(ingame_main& main, P_GC_TURN_OVER) {
  main._remainedCycle = 0;
  co_return;
}
const MatchHandler turnOver{Deferred_GC_TURN_OVER};

Routine Deferred_GC_THROW_DICE(ingame_main& main, P_GC_THROW_DICE p) {
  MLog::Log(text::format("[P_GC_THROW_DICE] curControlValue: {0} abilityValue: {1}", p.curDiceCtrlValue,
                         p.diceCtrlAbilityValue));
  main.CurTurnPhase = Phase::DICE_PHASE;
  // Set before the thrower is looked up, so a throw by an unknown player also ends the time before
  // the throw, and the end of a pause does not give the roll back.
  main.state<TurnDice>().isThrown = true;
  main.OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::THROW_DICE);
  main.OnIngameEvent(Define::INGAME_EVENT::THROW_DICE);
  Player* thrower = main.GetPlayer(p.playerID);
  if (!thrower) co_return;
  MLog::Log(text::format("throw dice user({0}) {1},{2},{3}", p.playerID, p.dice1, p.dice2, p.dice3));
  thrower->_isPausedTurn = true;
  // From -1 a first double gives 1 and the next one 2; any other throw sets -1 again. Without the
  // lift to 0, the first double would give 0.
  main.DiceDoubleCount = isDouble(p) ? std::max(main.DiceDoubleCount, 0) + 1 : -1;
  // Added in 64 bits and narrowed at the end: dice of 3 and 4 with a jump of 2 give 9.
  thrower->ThrowedDice = static_cast<int32_t>(int64_t{p.dice1} + p.dice2 + p.dice3 + p.jump);
  USER_EQUIP_INFO& equipment = thrower->EquipInfo();
  const int32_t secondDice = equipment.secondDice.iteminfo_dice_ID;
  // Without the test for more than 0, a player who has no second dice would match a throwDiceId of
  // 0.
  if (PlayTypeHelper::IsPlayTypeGrade(global().RoomInfo.playType) && secondDice > 0 &&
      secondDice == p.throwDiceId)
    ++equipment.boostBonusTotalCount;
}
const MatchHandler throwDice{Deferred_GC_THROW_DICE};

Routine Deferred_GC_SKILL_STATE(ingame_main& main, P_GC_SKILL_STATE p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  applySkillState(main, p);
  main.state<MapItemRestrictions>() = {p.useGameMapItemRestriction, p.useGameMapItemRestrictionList};
  applySupportSkillState(main, p);
}
const MatchHandler skillState{Deferred_GC_SKILL_STATE};

// --- what else is told of a player

Routine Deferred_GC_ON_PRISON(ingame_main& main, P_GC_ON_PRISON p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->SetPrisonRemainedCount(p.remainedCount);
  co_return;
}
const MatchHandler onPrison{Deferred_GC_ON_PRISON};

Routine Deferred_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS(ingame_main& main,
                                                         P_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->PlayInfo()._recentArriveCitys = p.arriveCitys;
  // The cities are kept for every player, but only those of the local player announce changed card
  // values.
  if (main.IsLocalPlayer(p.playerID)) main.moment(CardValuesChanged{});
  co_return;
}
const MatchHandler recentCities{Deferred_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS};

// Some statuses carry a number after their name.
Routine Deferred_GC_SHARED_STATUS(ingame_main& main, P_GC_SHARED_STATUS p) {
  Player* player = main.GetPlayer(p.playerID);
  if (!player) co_return;
  const std::string_view status = p.status.view();
  // The name may stand anywhere in the status, and what follows it is read as the type of the
  // target field. If the name is missing or no number can be read, the field keeps its value. A
  // name at the very end leaves an empty text, which is no error.
  const auto read = [&](std::string_view name, auto& value) {
    const size_t at = status.find(name);
    if (at == status.npos) return;
    const std::string_view digits = status.substr(at + name.size());
    value = engine::toNumber<std::decay_t<decltype(value)>>(digits).value_or(value);
  };
  USER_ITEM_ADDITIONAL_VALUE& values = player->PlayInfo()._itemAdditionalValue;
  read("ENERGY_CRYSTALS_", values._gt_energy_crystals_value);
  read("GT_BIG_RED_BUTTON_", values._gt_big_red_button_value);
}
const MatchHandler sharedStatus{Deferred_GC_SHARED_STATUS};

Routine Deferred_GC_ON_MINI_BATTLE(ingame_main& main, P_GC_ON_MINI_BATTLE p) {
  // This is what ToldMatchFacts quotes to card texts; the multiple for the running step is set
  // apart from it, in Deferred_GC_GIVE_TURN().
  main.RecentlyUseMiniBattleMultiple = p.curMiniBattleMultiplyValue;
  co_return;
}
const MatchHandler miniBattle{Deferred_GC_ON_MINI_BATTLE};

}  // namespace
