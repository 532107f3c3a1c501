// What shows a match stands beside its controller on "MainMessage", and registers itself beside its class:
//
//   const MatchView<MatchHud> view{ViewOrder::hud};
#pragma once

#include "engine/object.h"

// In this order views are added, and so hear the match's events. Each has a place of its own.
enum class ViewOrder {
  pause,
  // the board, the players' panels and what the player can do there
  stage,
  sharedPlaces,
  boardDressing,
  hud,
  signs,
  startItems,
  hand,
  cardTable,
  emotionBalloons,
  emoticonTrays,
  observerChat,
  chat,
  story,
  quest,
  storyQuests,
  // what messages look like
  arrivalEffects,
  landmarks,
  turnEffects,
  moveEffects,
  moneyEffects,
  ownerEffects,
  blockBuffs,
  dropItems,
  blockHighlight,
  tollLabels,
  tollPlates,
  blockInfo,
  playerMarks,
  characterBuffs,
  tames,
  effectScript,
  imprintAlerts,
  buffSlot,
  goods,
  abilityAlerts,
  placement,
  sharedStatus,
  pets,  // after the hand, which their button listens to
  // offers, choices and cards
  offers,
  blockPick,
  targetPicker,
  selectRegion,
  ownCardUse,
  cardUseShow,
  cardAdvice,
  tieDraw,
  history,
  miniBattles,
  trapRemovals,
  serverNotices,
  opening,
  end,
  contestResults,
  callsToMatches,
  callsToTheTeam,
  packSize,
  // what needs all others
  reconnect,
  restoredLooks,
  cheats,
  themes,
};

void addMatchViews(engine::Object& controller);

void registerMatchView(ViewOrder order, const engine::ComponentType& type);

template <class T>
struct MatchView {
  explicit MatchView(ViewOrder order) { registerMatchView(order, engine::componentType<T>()); }
};
