/*
 * Keeps the camp's state and turns the server's messages into changes of it. follow fills the
 * dishes when the match has a camp map; after that each handler writes to the model first and then
 * raises a moment, from which the views learn that they should read it again. Pots belong to a
 * side, dishes are recorded for the viewer's side alone, and seasoning counts only for the local
 * player.
 */
#include "maps/camp/camp_model.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "match/team_colors.h"
#include "net/messages/map_camp.h"
#include "net/messages/match_turn.h"

using engine::Routine;

CampModel& CampModel::of(ingame_main& main) { return main.state<CampModel>(); }
const CampModel& CampModel::of(const ingame_main& main) { return main.state<CampModel>(); }

namespace {

bool playsRed(const ingame_main& main, int64_t playerID) {
  const Player* player = main.GetPlayer(playerID);
  return player &&
         (IsTeamMatch() ? player->TeamType : main.GetIngameTeamType(playerID)) == Define::TEAM_TYPE::TEAM_RED;
}

}  // namespace

// A spectator has no side of their own, so red takes the place of own and blue that of other.
CampModel::Side CampModel::sideOf(const ingame_main& main, int64_t playerID) {
  return (main.IsWatcher() ? playsRed(main, playerID) : main.IsOnMySide(playerID)) ? own : other;
}

// For a blue player own gives true == false, so not red, and other gives false == false, so red.
// For a spectator the right-hand side is true, which makes own red.
bool CampModel::isRed(const ingame_main& main, Side side) {
  return (side == own) == (main.IsWatcher() || playsRed(main, main.ViewerID()));
}

const CAMP_COOK_DATA* CampModel::rowOf(int32_t food_id) const {
  return tables().GetCampData(season, food_id);
}

const CAMP_ADDITIVE_DATA* CampModel::seasoningOf(const COOK_DATA& food) const {
  return tables().GetSeasoning(season, food.seasoning_id);
}

const CampModel::COOK_DATA* CampModel::GetCookData(int32_t food_id) const {
  const auto found = std::ranges::find(CookDatas, food_id, &COOK_DATA::food_id);
  return found == CookDatas.end() ? nullptr : &*found;
}

bool CampModel::CheckHaveFood() const { return std::ranges::any_of(CookDatas, &COOK_DATA::is_complete_food); }

// Puts the dish back to its state before cooking and uses up one seasoning if there is one, so the
// count never drops below zero here. An unknown dish is ignored.
void CampModel::RemoveEatFood(int32_t food_id) {
  COOK_DATA* food = GetCookData(food_id);
  if (!food) return;
  food->is_complete_food = false;
  food->food_status = FAIL_COOK;
  if (food->have_seasoning_count > 0) --food->have_seasoning_count;
}

// --- messages

namespace {

Routine Deferred_GC_CAMP_COOK_DATA(ingame_main& main, P_GC_CAMP_COOK_DATA p) {
  const CampModel::Side side = CampModel::sideOf(main, p.playerID);
  const CampModel::COOK_INFO told{p.is_cooking, p.cook_id, p.temperature, p.cooking_remain_turn_count,
                                  p.fire_power};
  // The exchange stores the new pot before the moment goes out, and the old one travels along so
  // that listeners can tell what has changed.
  main.moment(PotChanges{side, std::exchange(CampModel::of(main).pots[side], told)});
  co_return;
}
const MatchHandler cookData{Deferred_GC_CAMP_COOK_DATA};

Routine Deferred_GC_CAMP_MATCH_COOK_SEASONING_LIST(ingame_main& main, P_GC_CAMP_MATCH_COOK_SEASONING_LIST p) {
  // Ids without a dish in this season are skipped.
  for (size_t i = 0; i < p.cook_id.size(); ++i)
    if (auto* food = CampModel::of(main).GetCookData(p.cook_id[i])) food->seasoning_id = p.seasoning_id[i];
  co_return;
}
const MatchHandler seasoningList{Deferred_GC_CAMP_MATCH_COOK_SEASONING_LIST};

Routine Deferred_GC_CAMP_SEASONING(ingame_main& main, P_GC_CAMP_SEASONING p) {
  auto& foods = CampModel::of(main).CookDatas;
  const auto food = std::ranges::find(foods, p.id, &CampModel::COOK_DATA::seasoning_id);
  if (!main.IsLocalPlayer(p.playerID) || food == foods.end()) co_return;
  food->mission_seasoning_count = p.mission_count;
  // The mission count is stored in any case, but the moment is raised only when the number in hand
  // differs.
  if (std::exchange(food->have_seasoning_count, p.have_count) != p.have_count)
    main.moment(SeasoningCounted{food->food_id});
}
const MatchHandler seasoning{Deferred_GC_CAMP_SEASONING};

engine::Pending heat(ingame_main& main, int64_t playerID, int32_t temperature) {
  const CampModel::Side side = CampModel::sideOf(main, playerID);
  // Stored as told, without a limit; listeners take the temperature from the pot, so it must be
  // there before the moment.
  CampModel::of(main).pots[side].temperature = temperature;
  return main.moment(PotHeats{side});
}

Routine Deferred_GC_CAMP_UPDATE_TEMPERATURE(ingame_main& main, P_GC_CAMP_UPDATE_TEMPERATURE p) {
  co_await heat(main, p.playerID, p.temperature);
}
const MatchHandler temperature{Deferred_GC_CAMP_UPDATE_TEMPERATURE};

void grade(ingame_main& main, CampModel::COOK_DATA& food, int32_t status) {
  // Raises nothing for a grade the dish already has. As dishes start with FAIL_COOK, a first
  // attempt that fails is silent too.
  if (std::exchange(food.food_status, status) != status) main.moment(DishGraded{status});
}

Routine Deferred_GC_CAMP_COMPLETE_COOK(ingame_main& main, P_GC_CAMP_COMPLETE_COOK p) {
  co_await heat(main, p.playerID, p.temperature);
  // The order is what the player sees: the gauge moves, the verdict plays, and only then does the
  // dish change. The dish is looked up after the waits, so no pointer is held across them.
  co_await main.moment(CookingEnds{CampModel::sideOf(main, p.playerID), p.cook_status});
  auto* food = CampModel::of(main).GetCookData(p.cook_id);
  // A finished dish keeps its grade: after RARE, a later OVERCOOK is shown at the pot but not
  // recorded. A spoilt one isn't complete and can be cooked again.
  if (!main.IsOnMySide(p.playerID) || !food || food->is_complete_food) co_return;
  food->is_complete_food = CampModel::isEdible(p.cook_status);
  grade(main, *food, p.cook_status);
}
const MatchHandler completeCook{Deferred_GC_CAMP_COMPLETE_COOK};

Routine Deferred_GC_CAMP_UPGRADE_COOK(ingame_main& main, P_GC_CAMP_UPGRADE_COOK p) {
  auto* food = CampModel::of(main).GetCookData(p.cook_id);
  if (main.IsLocalPlayer(p.playerID) && food && food->is_complete_food)
    grade(main, *food, CampModel::PERFECT);
  co_return;
}
const MatchHandler upgradeCook{Deferred_GC_CAMP_UPGRADE_COOK};

void eat(ingame_main& main, int32_t food_id) {
  CampModel& model = CampModel::of(main);
  // Read before RemoveEatFood lowers it: a count of 1 is 0 afterwards, yet the change has to be
  // announced.
  const bool wasSeasoned = model.GetCookData(food_id)->have_seasoning_count > 0;
  model.RemoveEatFood(food_id);
  model.is_used_eat_food = true;
  if (wasSeasoned) main.moment(SeasoningCounted{food_id});
}

void follow(ingame_main& main) {
  CampModel& model = CampModel::of(main);
  // The season comes first, because the dishes and later lookups of their rows depend on it.
  model.season = mapSeason(main);
  for (const CAMP_COOK_DATA* dish : tables().GetCampCookDatas(model.season))
    model.CookDatas.push_back({.food_id = dish->id});
  main.at<DishServed>(main, [&main](DishServed served) { eat(main, served.food_id); });
  main.before<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) {
    // A player who gets the turn again keeps the mark of having eaten; it is cleared when the turn
    // goes to another.
    if (p.playerID != p.toId) CampModel::of(main).is_used_eat_food = false;
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_CAMP, MAP_ABILITY_TYPE::MAT_CAMP_EX}, {follow}};

}  // namespace
