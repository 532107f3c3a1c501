#include "match/local/local_match.h"

#include <charconv>

#include "app/game_global.h"
#include "engine/random.h"
#include "text/string_manager.h"

LocalMatch localMatch(LocalMatchKind kind) {
  const auto text = [](std::string_view key) { return StringManager::Instance().GetString(key); };
  const LocalMatch::Seat computer{"local_match_computer", true};
  switch (kind) {
    case LocalMatchKind::computer:
      return {{{{text("local_match_you")}, computer}}};
    case LocalMatchKind::demo:
      return {{{computer, computer}}};
    default:
      return {{{{text("local_match_player_1")}, {text("local_match_player_2")}}}};
  }
}

void beginLocalMatch(const LocalMatch& match) {
  GameGlobal::Instance().localMatch = match;
  GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_GAME, false, false, true);
}

namespace {

// The word behind an option; takes both out.
std::optional<std::string> valueOf(std::vector<std::string>& words, std::string_view option) {
  const auto found = std::ranges::find(words, option);
  if (found == words.end()) return {};
  if (found + 1 == words.end()) throw std::invalid_argument(std::string(option) + " needs a value");
  std::string value = found[1];
  words.erase(found, found + 2);
  return value;
}

}  // namespace

std::optional<LocalMatch> matchAskedFor(std::vector<std::string>& words) {
  const auto kind = valueOf(words, "--match");
  if (!kind) return {};
  static const std::map<std::string, LocalMatchKind, std::less<>> kinds{
      {"two", LocalMatchKind::two}, {"computer", LocalMatchKind::computer}, {"demo", LocalMatchKind::demo}};
  const auto found = kinds.find(*kind);
  if (found == kinds.end()) throw std::invalid_argument("--match takes two, computer or demo");
  if (const auto seed = valueOf(words, "--seed")) engine::random::seed(parseSeed(*seed));
  return localMatch(found->second);
}
