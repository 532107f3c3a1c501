#include "data/settings/mode_settings.h"

namespace {

const engine::ComponentClass<WorldRunSo> worldRun{"WorldRunSo"};
const engine::ComponentClass<GameMapSo> gameMap{"GameMapSo"};
const engine::ComponentClass<AnimationSkipSo> animationSkip{"AnimationSkipSo"};
const engine::ComponentClass<TournamentItemBanSo> itemBan{"TournamentItemBanSo"};

}  // namespace

void WorldRunSo::fields(engine::FieldVisitor& f) {
  f("ACTION_POINT_JUMP_POWER", ACTION_POINT_JUMP_POWER);
  f("ACTION_POINT_JUMP_EASE", ACTION_POINT_JUMP_EASE);
  f("DURATION_CARD_DISAPPEAR", DURATION_CARD_DISAPPEAR);
  f("DURATION_CARD_REMOVE", DURATION_CARD_REMOVE);
  f("DESTMARK_DEPTH", DESTMARK_DEPTH);
  f("DELAY_FOCUS_BLOCK", DELAY_FOCUS_BLOCK);
  f("DELAY_BLOCK_TORNADO", DELAY_BLOCK_TORNADO);
  f("DELAY_EFF_ROCK_BLOCK", DELAY_EFF_ROCK_BLOCK);
  f("DELAY_CARD_TELEPORT_SIDE_3", DELAY_CARD_TELEPORT_SIDE_3);
  f("DELAY_CARD_FIND_BACK_NEAREST_HELP_BOCK", DELAY_CARD_FIND_BACK_NEAREST_HELP_BOCK);
}

void GameMapSo::fields(engine::FieldVisitor& f) {
  f("BT_GOOD_GAME_BLOCK_INFO_STRING_KEY", BT_GOOD_GAME_BLOCK_INFO_STRING_KEY);
  f("BT_BAD_GAME_BLOCK_INFO_STRING_KEY", BT_BAD_GAME_BLOCK_INFO_STRING_KEY);
}

const AnimationSkipSo::AnimationInfo* AnimationSkipSo::of(std::string_view name) {
  const auto& all = util::LoadSo<AnimationSkipSo>().Animations;
  const auto found = std::ranges::find(all, name, &AnimationInfo::AnimationName);
  return found == all.end() ? nullptr : &*found;
}

void TournamentItemBanSo::fields(engine::FieldVisitor& f) {
  f("tournamentStages", tournamentStages);
  f("leagueTournamentStages", leagueTournamentStages);
  f("finalTournamentStages", finalTournamentStages);
}
