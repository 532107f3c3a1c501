// What happens when the game server has sent the player's record. Each feature registers a step that takes
// its share of the record or asks for its own data. The steps run in the order of LoginStep:
//
//   const net::AfterLogin ask{net::LoginStep::expeditionInfo, [](const P_GC_LOGIN_USER_INFO&) {
//     NetworkProcess::Send_CG_EXPEDITION_INFO();
//   }};
//
// Unlike a handler of that message, a step is left out when the login only leads back into a running match.
#pragma once

struct P_GC_LOGIN_USER_INFO;

namespace net {

// clang-format off
enum class LoginStep {
  // --- what the record holds
  worldRun, skillMixInfo, duelistInfo, clock, guideMissionGroup, owner, skillDeck, gambler, inventoryCount,
  privilege, gameRecord, limitedPackages, storeSubscriptions, miniGames, autoplayOption, timeBox, buyTickets,
  guildInfo, customEvents, selectGacha, comebackEquipment, levelUpBonus, charges, powderMall, stamps,
  duelistMissions, nicknameAccepted,

  // --- asked of the web services and the platform; nobody waits for the answers
  crashReports, imageNotices, promoReward, displayImages, skillMixHotTime, itemGetInfo, userGuidePopups,
  missionDefinitions, monthlyLimitedPackage, billingInfo, popupStore, popupStoreBuyList, smartPopupStore,
  escalationStore, escalationBuyInfo, eventCashShopBuyList, endingPopup,

  // --- mostly asked of the game server, which gets the requests in this order
  expeditionInfo, expeditionShopBuyList, gachaTickets, gachaMileage, billingInventory, membershipSchedule,
  membershipInfo, guildDispatch, ownedItems, mallPurchases, updateUserInfo, missions, guideMissionReward,
  reminders, promoUpdate, lastMatch, guildCoopBuff, verifiedEmail, updateGameRecord, weekWinningRates,
  connectKeepReward, rockPaperScissors, duelistSchedule, clearExpeditionShop, matchingCardSchedule,
  luckyDrawSchedule, steppingStoneSchedule, guildRaidUser, guildRaidSchedule, giftPointGacha, mastery, teamTagUser,
  missionBettingSchedule, enterLobbyEvent, boxGachaSchedule, pets, petEquipment, lpBurning,
  upDown, jackpot, blockEnhance, trialSchedule, tournamentBets,

  // --- last
  autoMatchOff
};
// clang-format on

struct AfterLogin {
  AfterLogin(LoginStep place, std::function<void(const P_GC_LOGIN_USER_INFO&)> step);
};

// A step that fails is logged, and the others still run.
void runLoginSteps(const P_GC_LOGIN_USER_INFO& info);

}  // namespace net
