// The comet frontier's view: warps, the score board, the lights of the fields, meteors, and the player's
// picks.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/map_digits.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/theme_toast.h"
#include "maps/starwars/starwars_model.h"
#include "match/aiming/select_prompts.h"
#include "match/aiming/select_region.h"
#include "match/board/block_control.h"
#include "match/board/match_stage.h"
#include "match/board/scenery_parts.h"
#include "match/board/stage_parts.h"
#include "match/core/block_filters.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/core/turn_dice.h"
#include "match/hud/hud_look.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/map_space.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using namespace NetworkProcess;
using engine::Routine;
using Place = MatchStage::Place;

namespace {

// The same name puts the lights on a block and finds them again when the field is lost.
constexpr const char* starLight = "eff_starwars_Occupation_02";

// A block that the server asks for on an arrival.
struct MapPick {
  int32_t condition;  // of the map's ability that has its script
  const char* prompt;
  void (*send)(int32_t blockId);
};
// Both picks go through PickMapBlock and answer; they differ only in the table row, the prompt and
// the request that carries the block.
constexpr MapPick Owner_City{164, "Select_Insert_OIccupy_Alert", Send_CG_STARWARS_OWNER_CITY};
constexpr MapPick Arrived_Start_Block{165, "Select_Insert_Start_Alert",
                                      Send_CG_STARWARS_REMOTE_BETTING_BLOCK};

// Draws what StarWarsModel holds and asks the player for blocks. putUp first shows the state
// already known, without any arrival effects, and then listens, so later changes are animated. The
// model's own handlers store the data; the listeners here read it back or take the message's
// values for their effects.
class StarWars : public MatchTheme {
 public:
  void created() override { main().showState.listen(*this, &StarWars::putUp); }

 private:
  const StarWarsModel& model() const { return main().state<StarWarsModel>(); }
  void putUp();
  void listenToServer();
  void ShowToastMessage(std::string_view key) const { toast_->Show({.text = text::of(key)}); }

  Place putPortalOn(int32_t blockId) const;
  Place putStarLightOn(int32_t blockId) const;
  void showWarp(int32_t blockId) const;
  void showScore(const std::string& side, int32_t score, int32_t& shown);
  Routine raiseScore(Place board, int32_t score) const;
  void PlayOwnerBattleFieldEffect(const P_GC_STARWARS_OWNER_BATTLE_FIELD& p);
  Routine PlayStarLightEffect(int32_t field) const;
  Routine ShowMeteorEffect(P_GC_STARWARS_METOR p) const;
  std::vector<ThemeOption> battleFields() const;

  void addWarpButton();
  const char* refusalOfWarp() const;
  Routine Process_StarWarsWarp();
  Routine arriveAtOwnerCity(P_GC_STARWARS_ARRIVED_OWNER_CITY p);
  void PickMapBlock(int64_t accountId, const MapPick& pick);
  Routine answer(MapPick pick);

  engine::Ref<ThemeToast> toast_;
  engine::Ref<ThemeButton> button_;
  Place scoreBoard_;
  // The scores last passed on to the board. showScore compares with these, not with the model,
  // which already has the new score by then.
  int32_t red_score_value_ = 0, blue_score_value_ = 0;
};
const Theme<StarWars> registered{MAP_ABILITY_TYPE::MAT_STARWARS, MAP_ABILITY_TYPE::MAT_STARWARS_EX};

void StarWars::putUp() {
  toast_ = ThemeToast::add(stage(), "theme/rocket");
  scoreBoard_ = childFrom(*stage()._goMapBG, "StarwarsScoreBoard", "Prefab/StarwarsScoreBoard");
  red_score_value_ = model().RedTeamScore;
  blue_score_value_ = model().BlueTeamScore;
  showTwoDigits(*scoreBoard_->find("red/score"), red_score_value_);
  showTwoDigits(*scoreBoard_->find("blue/score"), blue_score_value_);
  // This panel gets no button of its own and is opened by a touch on the score board.
  const auto info = ThemePanel::add(stage(), {},
                                    {.title = text::of("starwars_fields_title"),
                                     .items = [this] { return battleFields(); },
                                     .hint = [] { return text::of("starwars_fields_hint"); }});
  scoreBoard_->find("Touch")->get<MapInfoTouch>()->Init([this, info] {
    if (areHandsFree(main())) info->open();
  });
  // Warps and lights that were there before go straight to their idle clips.
  for (const int32_t block : model().Installed_Warp) playClips(putPortalOn(block), "portal_idle");
  for (const int32_t field : model().ownedFields)
    for (const int32_t block : StarWarsModel::blocksOf(main(), field))
      playClips(putStarLightOn(block), "light_idle");
  // The listeners come last because they use toast_, scoreBoard_ and button_ without checking
  // them.
  addWarpButton();
  listenToServer();
}

void StarWars::listenToServer() {
  // Laying, removing and dropping a warp after a lost connection all arrive as this one moment, so
  // the view needn't know the cause.
  main().at<WarpChanges>(*this, [this](const WarpChanges& changes) { showWarp(changes.blockId); });
  main().after<P_GC_STARWARS_SCORE>(*this, [this](const P_GC_STARWARS_SCORE& p) {
    showScore("red", p.red_team_score, red_score_value_);
    showScore("blue", p.blue_team_score, blue_score_value_);
  });
  main().after<P_GC_STARWARS_OWNER_BATTLE_FIELD>(*this, &StarWars::PlayOwnerBattleFieldEffect);
  main().after<P_GC_STARWARS_METOR>(*this, &StarWars::ShowMeteorEffect);
  main().after<P_GC_STARWARS_ARRIVED_OWNER_CITY>(*this, &StarWars::arriveAtOwnerCity);
  main().after<P_GC_STARWARS_ARRIVED_START_BLOCK>(*this, [this](const P_GC_STARWARS_ARRIVED_START_BLOCK& p) {
    PickMapBlock(p.playerID, Arrived_Start_Block);
  });
  main().after<P_GC_SHOW_STRINGKEY_POPUP>(*this, [this](const P_GC_SHOW_STRINGKEY_POPUP& p) {
    if (themeTrait<HudLook>(p._popupType).hasToast) ShowToastMessage(p._descIndex.view());
  });
}

// --- on the board

Place StarWars::putPortalOn(int32_t blockId) const {
  const Place portal = keptOnBlock(stage(), blockId, "eff_starwars_portal", "Prefab/");
  if (portal) portal->setActive(true);
  return portal;
}

// Only properties carry lights. For other blocks of a field the result is an empty Place.
Place StarWars::putStarLightOn(int32_t blockId) const {
  if (!isProperty(main().ExpectBlock(blockId))) return {};
  const Place light = keptOnBlock(stage(), blockId, starLight, "Prefab/");
  if (light) light->setActive(true);
  return light;
}

void StarWars::showWarp(int32_t blockId) const {
  // The model has changed before this is called, so a block missing from Installed_Warp means that
  // its warp has just gone.
  if (!model().Installed_Warp.contains(blockId))
    return playClips(putPortalOn(blockId), "eff_srarwars_portal_out");
  playClips(putPortalOn(blockId), "eff_srarwars_portal_in", {"portal_idle"});
  SoundManager::PlayEffect("FX_Ingame_Warp");
}

// From 3 to 5 the side lights up and its digits follow a little later; from 5 to 4 the digits
// change at once. An equal score returns early and leaves a raise that is under way alone.
void StarWars::showScore(const std::string& side, int32_t score, int32_t& shown) {
  const int32_t before = std::exchange(shown, score);
  if (score == before) return;
  // A raise still waiting on this side would otherwise write its older score over the new one.
  stop(side);
  if (score > before)
    start(raiseScore(scoreBoard_->find(side), score), side);
  else
    showTwoDigits(*scoreBoard_->find(side + "/score"), score);
}

// The board here is one side's part, so the digits are found without the side's name.
Routine StarWars::raiseScore(Place board, int32_t score) const {
  playClips(board, "score_light");
  co_await engine::seconds(0.13);
  showTwoDigits(*board->find("score"), score);
}

void StarWars::PlayOwnerBattleFieldEffect(const P_GC_STARWARS_OWNER_BATTLE_FIELD& p) {
  // A lost field goes dark at once, with no clip.
  if (!p.is_ownerd) {
    for (const int32_t block : StarWarsModel::blocksOf(main(), p.ownerd_field))
      showPart(stage().GetRegion(block), starLight, false);
    return;
  }
  // The star over the score board is optional and runs alongside the lights, which don't wait for
  // it.
  if (const Place star = scoreBoard_->find("FX_Occupation/field_" + std::to_string(p.ownerd_field)))
    start(util::DelayDeactiveByAnimation(star, "shooting_star"));
  start(PlayStarLightEffect(p.ownerd_field));
}

// The field may be lost again before its lights have come on.
Routine StarWars::PlayStarLightEffect(int32_t field) const {
  // The lights come on one by one. In a field of nine blocks the last follows after 0.6 + 8 * 0.03
  // = 0.84 seconds.
  co_await engine::seconds(0.6);
  for (const int32_t block : StarWarsModel::blocksOf(main(), field)) {
    // Losing the field hides its lights just once, so one put up after that would stay lit. Hence
    // the check before each block and not only at the start.
    if (!model().ownedFields.contains(field)) co_return;
    playClips(putStarLightOn(block), "light_in", {"light_idle"});
    co_await engine::seconds(0.03);
  }
}

Routine StarWars::ShowMeteorEffect(P_GC_STARWARS_METOR p) const {
  std::vector<int32_t> blocks;
  // A slot of -1 names no block and is passed over.
  for (const int32_t block : p.block_id)
    if (block != -1) blocks.push_back(main().ExpectBlock(block).Id());
  for (const int32_t block : blocks) stage().GetBlockEffect(block)->StartBuffEffect("eff_skill_target_block");
  co_await engine::seconds(0.8);
  for (const int32_t block : blocks)
    stage().GetBlockEffect(block)->StartBuffEffect("Effect/Prefab/ingame/eff_starwars_meteor", 1,
                                                   {.useFullPath = true});
  co_await engine::seconds(0.85);
  block_control& buildings = *stage()._blockControl;
  // The buildings are started, not awaited one after another, so they fall together. With the last
  // pause the whole scene takes 0.8 + 0.85 + 0.2 = 1.85 seconds.
  for (const int32_t block : blocks) buildings.start(buildings.DirectionDestroyBuilding(block));
  co_await engine::seconds(0.2);
}

std::vector<ThemeOption> StarWars::battleFields() const {
  const int32_t map = mapSeason(main()) == 1 ? 58 : 59;
  std::vector<ThemeOption> options;
  // The texts are numbered by how many options are already there: green is built while the list is
  // empty and gets 1, red comes fourth and gets 4.
  for (const std::string color : {"green", "purple", "blue", "red"})  // east, west, north, south
    options.push_back({.title = text::of("starwars_field_" + color),
                       .text = text::of(text::format("map{0}_popup_desc_{1}", map, options.size() + 1)),
                       .icon = "starwars/planet_" + color});
  return options;
}

// --- the player's picks

void StarWars::addWarpButton() {
  // Without a button nothing below is registered. refusalOfWarp and Process_StarWarsWarp use
  // button_ unchecked, which holds as long as they are reached only through the button's own
  // closures.
  if (main().IsWatcher()) return;
  button_ = ThemeButton::add(stage(), main().ViewerID(), "starwars/portal");
  if (!button_) return;
  button_->setCount(model().WarpCount(main()));
  button_->isOn = [this] { return !refusalOfWarp() && areHandsFree(main()); };
  button_->tapped = [this] {
    if (!main().IsAutoPlay) start(Process_StarWarsWarp());
  };
  // The count is read from the model and not from the message, which may be about another player.
  main().after<P_GC_CAN_INSTALL_WARP_COUNT>(
      *this, [this](const P_GC_CAN_INSTALL_WARP_COUNT&) { button_->setCount(model().WarpCount(main())); });
  main().after<P_GC_STARWARS_CHARGE_WARP>(*this, [this](const P_GC_STARWARS_CHARGE_WARP& p) {
    if (!main().IsLocalPlayer(p.playerID)) return;
    ShowToastMessage("map58_special_toast");
    button_->setCount(model().WarpCount(main()));
    button_->flash();
  });
}

// Gives the key of the toast that explains the refusal, or null if a warp may be laid now.
const char* StarWars::refusalOfWarp() const {
  if (model().WarpCount(main()) < 1) return "map_58_toast_empty";
  // Between sending the request and the server's reply the model doesn't know of the warp yet.
  // awaitsAnswer covers that gap, so a second tap can't send another request.
  const bool isSpent = model().is_used_install_warp || button_->awaitsAnswer();
  return mayStillRoll(main()) && !isSpent ? nullptr : "map_58_toast_unavailable";
}

Routine StarWars::Process_StarWarsWarp() {
  if (const char* why = refusalOfWarp()) co_return ShowToastMessage(why);
  // The barred blocks are those with a warp or a player on them when the pick begins.
  BlockPick pick{.kind = SkillCardHud::EType::StarWars,
                 .onlyOwned = false,
                 .barred = model().GetNotInstallWarp(main()),
                 .prompt = "Select_Insert_Warp_Alert"};
  const auto block = co_await pickOneBlock(main(), std::move(pick));
  // Giving up the pick sends nothing, so the player may try again.
  if (!block) co_return;
  Send_CG_STARWARS_INSTALL_WARP(*block);
  button_->awaitAnswer();
}

// The pick waits for the toast to go, so that its prompt doesn't appear along with it. The message
// is taken by value because the routine outlives the call.
Routine StarWars::arriveAtOwnerCity(P_GC_STARWARS_ARRIVED_OWNER_CITY p) {
  co_await engine::until([this] { return !toast_->IsVisible(); });
  PickMapBlock(p.playerID, Owner_City);
}

// When the server asks again, it no longer waits for the answer to its last question.
void StarWars::PickMapBlock(int64_t accountId, const MapPick& pick) {
  // In auto play nothing is asked and no answer is sent from here.
  if (main().IsAutoPlay || !main().IsLocalPlayer(accountId)) return;
  restart(answer(pick), "answer");
}

// The server gets one answer, however the pick ends.
Routine StarWars::answer(MapPick pick) {
  // These stand in for a block id in the answer: -1 if the time ran out or there is nothing to
  // pick from, -2 if the player gave up.
  constexpr int32_t tooLate = -1, givenUp = -2;
  const MAP_ABILITY_INFO* row = tables().GetMapAbilityInfo(mapAbilityOf(main()), pick.condition);
  if (!row) {
    engine::logError("the map has no ability " + std::to_string(pick.condition));
    co_return pick.send(tooLate);
  }
  // Shared with the prompt's callback, which may still be called after this routine has been
  // stopped by a restart.
  const auto isLate = std::make_shared<bool>(false);
  const engine::Ref<popup_select_block> prompt(
      ingame_popup_manager::of(main()).Show<popup_select_block>(INGAME_POPUP_TYPE::SELECT_REGION_1VS1));
  if (prompt)
    prompt->Show(object().get<SelectRegion>()->limitTime(), [isLate] { *isLate = true; }, pick.prompt, false);
  PickOptions options = PickOptions::ofMapAbility(SkillCardHud::EType::StarWars);
  // Running out of time only sets the flag; the aiming ends because it asks this condition.
  options.isOver = [this, isLate] { return *isLate || main()._isGameEnd; };
  // If the prompt couldn't be shown, the aiming is told to prompt by itself.
  options.isPrompted = !prompt;
  const auto aim = co_await aimAt(main(), *row->scriptList, std::move(options));
  if (prompt) prompt->Cancel();
  // A block that was picked is sent even if the time ran out meanwhile. Once the game has ended
  // there is no answer at all.
  if (!main()._isGameEnd) pick.send(aim ? aim->blockId : *isLate ? tooLate : givenUp);
}

}  // namespace
