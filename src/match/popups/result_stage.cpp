/*
 * Puts the characters of a result in their places, finds words for why the match ended and starts
 * the music. showStage() makes one figure large and hands the others to numbered places, each
 * through showFigure(), and passes over places that a template lacks. reason() reads the match as
 * it stands at its end and tries the causes in a fixed order, with colorsOf() and cashOf() as its
 * helpers. Nothing is remembered between calls.
 */
#include "match/popups/result_stage.h"

#include <set>

#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "items/characters/large_portrait.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_rules.h"
#include "match/hud/match_signs.h"
#include "match/popups/fill_parts.h"
#include "rules/board/board_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/find.h"
#include "widgets/make.h"

using engine::Object;
using engine::Ref;
using Row = BATTLE_RESULT_PLAYER_INFO;

namespace {

// Counts for the whole team, and each colour once: with the buff on three blocks of group 2 and
// one of group 5, the set holds {2, 5} and the result is 2.
int64_t colorsOf(const ingame_main& main, int64_t playerID) {
  std::set<int32_t> colors;
  for (const auto& block : main._blocks)
    if (main.IsSameTeam(block->Owner(), playerID) &&
        block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_COLOR_MONOPOLY))
      colors.insert(block->Group());
  return std::ssize(colors);
}

// Cash decides: that of the winners, and the most that others have. Nothing when something else has decided.
std::string cashOf(const ingame_main& main, int64_t winner) {
  int64_t won = 0, most = 0;
  for (const auto& player : main._players) {
    int64_t cash = 0;
    for (const auto& other : main._players)
      if (main.IsSameTeam(player->PlayerID(), other->PlayerID())) cash += other->PlayMoney;
    // Each player is given the sum of the whole team, so partners arrive at the same number, and
    // the maximum keeps it from being counted twice: winners with 10M and 5M both yield 15M, and
    // `won` is 15M, not 30M. Among several losing teams the richest remains.
    int64_t& side = main.IsSameTeam(player->PlayerID(), winner) ? won : most;
    side = std::max(side, cash);
  }
  const auto inWords = [](int64_t cash) { return StringManager::GetStringFromMoney(cash, false); };
  return won > most ? "\n" + text::of("match_why_cash", inWords(won), inWords(most)) : "";
}

}  // namespace

void result::showFigure(const Ref<Object>& place, int32_t characterID, bool isHappy) {
  constexpr int overTheRays = 20;
  if (!place) return;
  const auto figure = GUICharacterLargePrefab::CreateAdd(characterID, *place, -1);
  if (!figure) return;
  figure->SetBearing(isHappy);
  widget::addDepth(figure->object(), overTheRays);
}

void result::showStage(const Object& popup, const ingame_main& main, std::span<const Row> results,
                       const Row& large, int32_t characterID) {
  const auto stage = popup.find("character");  // templates that only name winner and loser have none
  if (!stage) return;
  const auto characterOf = [&](const Row& row) {
    const Player* player = main.GetPlayer(row._playerId);
    return player ? player->EquipInfo().character.iteminfo_char_ID : -1;
  };
  fill::show(*stage, "win", large._isWin);
  fill::show(*stage, "lose", !large._isWin);
  showFigure(stage->find(large._isWin ? "win/char_pivot" : "lose/char_pivot"),
             characterID == -1 ? characterOf(large) : characterID, large._isWin);
  int32_t others = 0;
  // Only rows whose player is found use up a number, so the places fill without gaps: if the
  // second of three others is missing, the third stands at other_2.
  for (const Row& row : results) {
    const Player* player = row._playerId == large._playerId ? nullptr : main.GetPlayer(row._playerId);
    if (!player) continue;
    ++others;
    const auto place = stage->find("other_" + std::to_string(others));
    if (!place) continue;
    place->setActive(true);
    showFigure(place->find("char_pivot"), characterOf(row), row._isWin);
    fill::say(*place, "name", player->NickName());
  }
}

std::string result::reason(const ingame_main& main, std::span<const Row> results) {
  std::string winners, losers;
  // The first two start as true and one loser who is not bankrupt, or has not left, clears them:
  // they speak for the whole losing side. `haveLoans` works the other way, where one loser with a
  // loan left is enough.
  bool isBankrupt = true, isGone = true, haveLoans = false;
  int64_t winner = -1;
  for (const Row& row : results) {
    const Player* player = main.GetPlayer(row._playerId);
    if (!player) continue;
    // Where several people share the device, "you" would be unclear, so the name is used.
    const bool isMe = main.IsLocalPlayer(row._playerId) && main.LocalPlayerCount() == 1;
    std::string& names = row._isWin ? winners : losers;
    names += (names.empty() ? "" : ", ") + (isMe ? text::of("match_why_you") : player->NickName());
    if (row._isWin) {
      // Any winner will do, since the helpers compare by team.
      winner = row._playerId;
    } else {
      isBankrupt &= player->Bankruptcy;
      haveLoans |= loansLeft(main, *player) > 0;
      isGone &= player->IsExitPlayer;
    }
  }
  // Also protects the flags: without a loser they would still be true, and the text would say that
  // nobody in particular had left.
  if (winners.empty() || losers.empty()) return {};
  // From here the order decides, as several causes can hold at once. A side that has left is named
  // first, even if it was bankrupt too, and cash comes last because it counts only when nothing
  // else ended the match.
  if (isGone) return text::of("match_why_left", losers);
  if (isBankrupt) return text::of(haveLoans ? "match_why_bankrupt" : "match_why_no_loans", losers);
  if (colorsOf(main, winner) >= BoardRules::colorsToWin) return text::of("match_why_colors", winners);
  if (main.state<TieDrawn>().isDecided) return text::of("match_why_draw", winners);
  const auto signs = main.object().get<MatchSigns>();
  // Rounds remain and the time is not up, so the cause can't be read from the board. No text is
  // better than a wrong one.
  if (main._remainedCycle != 0 && !(signs && signs->isTimeUp())) return {};
  return text::of(main._remainedCycle == 0 ? "match_why_rounds" : "match_why_time", winners) +
         cashOf(main, winner);
}

void result::playMusic(bool isWin) {
  const std::string piece = isWin ? "Sound/BGM_Result_Win" : "Sound/BGM_Result_Lose";
  SoundManager::Play({.soundName = piece, .isBGM = true});
  SoundManager::Play({.soundName = piece + "_2", .isBGM = true, .isNext = true});
}
