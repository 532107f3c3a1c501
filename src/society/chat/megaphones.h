// What the chat tells everybody: who won what, who completed a mission. Each kind has a line for the chat, a
// toast over all screens, or both.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/records/item_base.h"
#include "net/web/middleware.h"

using middleware::MEGAPHONE_TYPE;

// `payload` is what this kind tells besides the player's name: a text, a string key, a mission's ToJson, or
// parts joined by "^^^". MINIGAME_PENALTY_RANKING brings its whole message. Without a chat nobody is told.
void SendMegaPhone(MEGAPHONE_TYPE::Type type, std::string_view payload = "dummy");

void On_HC_USER_MEGAPHONE(std::string_view megaphone);

// --- toasts above everything, one after another
struct PrizeNews {
  std::string winnerLine, prizeLine;  // who has won, and what
  REWARD_ITEM_INFO prize;
  bool isExtra = false;  // of an auction: the extra prize
};
void announceAuctionWin(PrizeNews news);
void announceLotteryWin(PrizeNews news);
void announceTenWins(std::string line);
void announceAchievement(const std::string& json);
