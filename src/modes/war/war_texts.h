// What the screens of the war and of the arena share.
#pragma once

#include <string>

#include "app/interleague_manager.h"
#include "core/saved.h"
#include "engine/routine.h"

namespace widget {
class Label;
class ProgressBar;
}  // namespace widget

// Stored once the player has closed the season's result, and forgotten when the next season begins.
inline const Saved<bool> warResultShown{"SHOW_WAR_RESULT"};

namespace war {

inline const InterleagueManager& season() { return InterleagueManager::instance(); }
inline bool isBattle() { return season().isBattle(); }

int32_t leadingSide();   // a war_group; eof in a tie, which pays both sides as losers
bool hasUnseenResult();  // of a season in which the player took part

std::string scoreText(int64_t count);  // wins, or the points of a battle
// Where a row has a name: `aboveGuild` over the middle, in which a name alone stands.
void placeName(const widget::Label& name, bool hasGuild, float aboveGuild);
// When matches are played, by the device's clock: "Wed 12:00:00 ~ Thu 13:00:00".
std::string playTimeText();
// How far the matches of the player's side lead towards its last card.
void showCardProgress(widget::ProgressBar& bar, widget::Label& percent);
// A toast, once the player has read the popup with the server's error: it would lie over it.
engine::Routine tellAfterError(std::string key);

}  // namespace war
