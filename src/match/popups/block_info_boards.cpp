// The boards of the blocks that are neither cities nor plain resorts.
#include <cmath>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/records/rows_theme_map.h"
#include "data/settings/mode_settings.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "match/ability_limit.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board_markers.h"
#include "match/core/block_filters.h"
#include "match/core/gold_cow.h"
#include "match/core/map_buff_texts.h"
#include "match/core/mini_battle.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"
#include "match/popups/block_info_popup.h"
#include "match/popups/fill_parts.h"
#include "match/popups/late_donation.h"
#include "match/popups/lotto_prize.h"
#include "match/team_colors.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/find.h"

using namespace fill;
using engine::Object;
using Block = BoardBlock;

namespace {

struct Explanation {
  Block::Type type;
  const char *key, *title = nullptr;  // without a title the block's own name
};
constexpr Explanation explanations[] = {
    {Block::BT_START, "s1486"},
    {Block::BT_PRISON, "s1488"},
    {Block::BT_GOOD_CROSS, "s1491"},
    {Block::BT_BAD_CROSS, "s1492"},
    {Block::BT_DONATE_BLOCK, "s1496"},
    {Block::BT_SELECT_TELEPORT, "champion_map_ability_1_popup"},
    {Block::BT_TAX, "s1489"},
    {Block::BT_REWARD, "s1490"},
    {Block::BT_GET_ACQUIRING, "s1493"},
    {Block::BT_GET_BLOCK, "s1494"},
    {Block::BT_GO_TAX, "s1495"},
    {Block::BT_TORNADO, "s1497"},
    {Block::BT_GO_START, "pirate_luckyroad1_popup"},
    {Block::BT_GUN_SALUTE, "mystery_LuckyRoad2_popup"},
    {Block::BT_PANDORA_BOX, "mystery_CurseRoad2_popup"},
    {Block::BT_LEVEL_UP, "Mystery_special1_popup"},
    {Block::BT_ROULETTE, "duvev_wheel_popup"},
    {Block::BT_REGION_BUFF, "summer_map_ability_1_popup"},
    {Block::BT_ROBBERY, "summer_map_ability_2_popup"},
    {Block::BT_BLIZZARD, "icecity_map_name_2_popup"},
    {Block::BT_BUFF_BLOCK, "BT_LOSTCITY_TOLL"},
    {Block::BT_CHARM, "blockinfo_charm_setup"},
    {Block::BT_TAROT, "blockinfo_Tarot"},
    {Block::BT_GO_TAROT, "go_tarot"},
    {Block::BT_RESERVE_MOVE_BLOCK, "blockinfo_Next_Turn_Move"},
    {Block::BT_BLACK_HOLE, "blockinfo_moveBoom"},
    {Block::BT_BUFF_SLOT, "blockinfo_hologram"},
    {Block::BT_GO_SPECIAL_BLOCK, "blockinfo_go_hologram"},
    {Block::BT_CONCERT, "blockinfo_concert"},
    {Block::BT_SPA, "blockinfo_spa"},
    {Block::BT_COLORFUL, "blockinfo_colorful"},
    {Block::BT_PAPER, "blockinfo_Paper"},
    {Block::BT_SUGAR_HIGH, "blockinfo_SugarHigh"},
    {Block::BT_COW_KING_MOVE, "cowking_move_popup_desc"},
    {Block::BT_AQUA_CRASH, "bubble_map_ability_desc_2"},
    {Block::BT_SIGN, "blockinfo_BT_SIGN"},
    {Block::BT_WINTER, "pop_winter_sp_block_desc"},
    {Block::BT_ALTAR, "ingame_img_special_block_altar"},
    {Block::BT_MOVE_TO_ALTAR, "ingame_img_special_block_move_altar"},
    {Block::BT_PHARAOH_CURSE, "ingame_img_special_block_sphinx"},
    {Block::BT_SF, "ingame_img_special_block_sf"},
    {Block::BT_MAGIC_CIRCLE, "magic_special_block_desc"},
    {Block::BT_SURF, "map_block_wave_desc"},
    {Block::BT_PORTAL, "rpg_map_block_info_portal"},
    {Block::BT_MAGIC_GIRL_MOVE_CITY, "magic_girl_move_city_block"},
    {Block::BT_MAGIC_GIRL_STEAL_CITY, "magic_girl_steal_city_block"},
    {Block::BT_PIRATE_KNIFE, "knife_block_desc"},
    {Block::BT_CAULDRON, "cauldron_block_desc"},
    {Block::BT_MASQUERADE, "masquerade_block_desc"},
    {Block::BT_DEFENSE_STEAL_CITY_CLEANING, "raid_block_desc_01", "raid_block_title_01"},
    {Block::BT_BAD_GIFT, "raid_block_desc_02", "raid_block_title_02"},
    {Block::BT_REWARD_VEY, "raid_block_desc_05", "raid_block_title_05"},
    {Block::BT_MASQUERADE_EX, "masquerade_ex_block_desc"},
    {Block::BT_GUILD_RAID_4, "guildraid_4_block_desc"},
    {Block::BT_MAGIC_STICK, "raid_block_desc_03", "raid_block_title_03"},
    {Block::BT_CRACKING, "cracking_block_desc_1", "cracking_block"},
    {Block::BT_CRACKING_2, "cracking_block_desc_2", "cracking_block"},
    {Block::BT_FAIRY_TALE, "fairytale_block_desc", "fairytale_block"},
    {Block::BT_FAIRY_TALE_2, "fairytale_block_desc", "fairytale_block"},
    {Block::BT_SCALES_EQUITY, "special_46_desc", "special_46"},
    {Block::BT_MAT_SHOE, "8th_block_info_desc_shoe"},
    {Block::BT_YELLOW_DRAGON, "oryu_block_desc"},
    {Block::BT_FLOWER_SHOP, "flower_shop_block_desc", "flower_shop_block_name"},
    {Block::BT_BANQUET_HALL, "banquet_hall_block_desc", "banquet_hall_block_name"},
    {Block::BT_TOY_BOX, "toy_sub_block_desc"},
    {Block::BT_WESTERN_ARMORY, "map52_1_popup_desc_angrzero"},
    {Block::BT_WESTERN_MARK, "map52_popup_desc_angrzero", "western_target_red"},
    {Block::BT_STAR_WARS_GET_CITY, "special_58_1_desc"},
    {Block::BT_CAMP_FIRE, "special_popup_desc_1"},
    {Block::BT_CAMP_CHANGE_COOK, "special_popup_desc_2"},
    {Block::BT_REST_AREA, "drx_rest_block_desc", "drx_rest_block_title"},
};

// In the order of BoardBlock::Type; the texts of a random block are named after them.
constexpr std::string_view typeNames =
    "NONE START DEAL RESORT PRISON MINI_BATTLE GOOD_CROSS BAD_CROSS TAX REWARD GET_ACQUIRING GET_BLOCK "
    "LOTTO GO_TAX DONATE_BLOCK TORNADO GOLD_COW GO_START GUN_SALUTE PANDORA_BOX GET_SKILL LEVEL_UP "
    "ROULETTE REGION_BUFF ROBBERY SELECT_TELEPORT BLIZZARD MOVE_RANDOM RANDOM BUFF_BLOCK MOVE_OWN_BLOCK "
    "CHARM TAROT GO_TAROT SECRET_BLOCK RESERVE_MOVE_BLOCK BLACK_HOLE CHANGE_BLACK_OR_RESERVE "
    "ENEMY_BLACK_HOLE BUFF_SLOT GO_SPECIAL_BLOCK CONCERT SPA COLORFUL PAPER SUGAR_HIGH COW_KING "
    "COW_KING_MOVE AQUA_CRASH SIGN GET_BLOCK_BY_COUNT WINTER GOOD_GAME BAD_GAME ALTAR MOVE_TO_ALTAR "
    "PHARAOH_CURSE SF START_ODD CENTRAL CAMP CANON_ODD CANON MUSICAL MAGIC_CIRCLE SURF CIRCUS CIRCUS_ODD "
    "PORTAL MAGIC_GIRL_MOVE_CITY MAGIC_GIRL_STEAL_CITY PIRATE_KNIFE CAULDRON MASQUERADE "
    "DEFENSE_STEAL_CITY_CLEANING BAD_GIFT REWARD_VEY MASQUERADE_EX GUILD_RAID_4 MAGIC_STICK CRACKING "
    "CRACKING_2 FAIRY_TALE_GOOD FAIRY_TALE_BAD FAIRY_TALE FAIRY_TALE_2 SCALES_EQUITY MAT MAT_TOWER "
    "MAT_SHOE MAT_SPRING_KEY YELLOW_DRAGON FLOWER_SHOP BANQUET_HALL TOY_BOX WESTERN_ARMORY WESTERN_MARK "
    "STAR_WARS_GET_CITY CAMP_FIRE CAMP_CHANGE_COOK DIVING_BOARD REST_AREA ";
static_assert(std::ranges::count(typeNames, ' ') == Block::BT_REST_AREA + 1);

const Explanation* usualOf(Block::Type type) {
  const auto found = std::ranges::find(explanations, type, &Explanation::type);
  return found == std::end(explanations) ? nullptr : found;
}

std::string explanationKey(const ingame_main& main, Block::Type type, const BlockCardFacts& facts) {
  if (!facts.explanation.empty()) return facts.explanation;
  if (type == Block::BT_START_ODD) type = Block::BT_START;
  const auto& own = themeTrait<BlockCardTexts>(main).explanations;
  if (const auto found = own.find(type); found != own.end()) return found->second;
  if (type == Block::BT_DONATE_BLOCK && donatesAtRandom(main)) return "BT_DONATE_BLOCK_RANDOM_2";
  if (type == Block::BT_MUSICAL)
    return facts.mainActorId == -1 ? text::format("block_info_musical_{0}", facts.brodWayMissionId)
                                   : "block_info_musical_final";
  return usualOf(type) ? usualOf(type)->key : "";
}

void showPicture(const Object& board, std::string_view name, std::string_view path = "img_explanation") {
  show(board, path, !name.empty());
  if (!name.empty()) picture(board, path, text::format("Sprite/ingame_block_info/{0}", name));
}

// On some maps two sides play against each other. Each is known by its start.
int32_t sideOf(const Player* player) { return player ? player->PlayInfo()._startBlockType : Block::BT_NONE; }
const char* colorOf(int32_t side) { return side == redStart ? "red" : "blue"; }
const char* whose(const ingame_main& main, int32_t side) {
  return !main.IsWatcher() && sideOf(main.Viewer()) == side ? "mine" : "enemy";
}

// The script's first argument is the kind of its buff.
std::string treasureText(const MAP_ABILITY_INFO& row) {
  if (row.scriptList.empty()) return "";
  constexpr int32_t quotesNothing = 2;
  const auto& args = row.scriptList[0].args;
  const auto kind = static_cast<int32_t>(args.empty() ? -1 : data::integer(args[0]).value_or(-1));
  return mapBuffText(kind, row).value_or(kind == quotesNothing ? text::of(row.descIndex.view()) : "");
}

}  // namespace

void popup_block_info::FillSpecialBlockInfo(const Block& block) {
  Object& board = *specialBlockBoard_;
  const Block::Type type = block.BlockType();
  open(board, block);
  const auto link = linkTo(block);
  showPicture(board, link ? link->popupSpriteName : "");
  if (type == Block::BT_CENTRAL || type == Block::BT_CAMP) return fillCrownOrCastle(block);
  if (type == Block::BT_LOTTO)
    return say(board, "text_explanation",
               text::of("s_lucky3", StringManager::GetStringFromMoney(lottoPrize(main()))));

  std::string key = explanationKey(main(), type, facts_);
  const bool isBase = (type == Block::BT_START || type == Block::BT_START_ODD) &&
                      themeTrait<BlockCardTexts>(main()).startsAreBases;
  if (isBase || isCanon(block)) {
    const int32_t side = sideOfBase(block);
    showPlates(side == redStart, side == blueStart);
    key = text::format("{0}_{1}_desc_{2}", isBase ? "base" : "cannon", colorOf(side), whose(main(), side));
  }
  if (const Explanation* usual = usualOf(type); usual && usual->title)
    say(board, "text_name", text::of(usual->title));
  say(board, "text_explanation", key.empty() ? "" : text::of(key));
}

void popup_block_info::showPlates(bool isRed, bool isBlue) {
  sidePlates_->setActive(true);
  show(*sidePlates_, "red", isRed);
  show(*sidePlates_, "blue", isBlue);
}

void popup_block_info::fillCrownOrCastle(const Block& block) {
  const Object& board = *specialBlockBoard_;
  const int32_t side = sideOf(main().GetPlayer(facts_.campOwner));
  const bool isHeld = side == redStart || side == blueStart;
  showPlates(side == redStart, side == blueStart);
  const char* const color = isHeld ? colorOf(side) : "gray";
  const std::string holder = isHeld ? text::format("_{0}", whose(main(), side)) : "";
  if (block.BlockType() == Block::BT_CENTRAL) {
    say(board, "text_name", text::of(text::format("crown_{0}_title", color)));
    return say(board, "text_explanation", text::of(text::format("crown_{0}_desc{1}", color, holder)));
  }
  const int32_t ability = facts_.campAbility;
  const MAP_5TH_DATA* castle = tables()._dicMap5thData.find(ability);
  say(board, "text_explanation",
      castle ? text::of(text::format("castle_{0}_desc_{1}{2}", color, ability, holder)) : "");
  if (!castle) return;
  showPicture(board, castle->blockInfoPictoName.view());
  say(board, "text_name", text::of(castle->title.view()));
}

void popup_block_info::FillRandomBlockInfo(const Block& block) {
  open(*specialBlockBoard_, block);
  const auto link = linkTo(block);
  showPicture(*specialBlockBoard_, link ? link->popupSpriteName : "");
  const auto names = engine::filledParts(typeNames, " ");
  const auto type = static_cast<size_t>(block.BlockType());
  const std::string key = type < names.size() ? text::format("BT_{0}_RANDOM", names[type]) : "";
  if (strings().IsStringKeyValid(key)) return say(*specialBlockBoard_, "text_explanation", text::of(key));
  const std::string now = explanationKey(main(), block.BlockType(), facts_);
  say(*specialBlockBoard_, "text_explanation",
      text::of("BT_RANDOM_RANDOM") + (now.empty() ? "" : '\n' + text::of(now)));
}

void popup_block_info::FillMiniBattleBlockInfo(const Block& block) {
  struct Look {
    const char *title, *picture, *explanation;
  };
  constexpr Look looks[] = {
      // In the order of MINI_BATTLE_TYPE.
      {nullptr, "mini_battle", "s1487"},
      {nullptr, "ingame_img_special_block_09", "map_minibattle_8"},
      {"blockinfo_Cup_and_Ball_name", "ingame_img_special_block_11", "blockinfo_Cup_and_Ball"},
      {"blockinfo_Penalty_name", "ingame_img_special_block_14", "blockinfo_Penalty"},
  };
  const auto* setting = main()._miniBattleSettingInfo;
  const auto type = static_cast<size_t>(setting ? setting->miniBattleType : 0);
  const Look& look = looks[type < std::size(looks) ? type : 0];
  Object& board = *miniBattleBlockBoard_;
  open(board, block);
  if (look.title) say(board, "text_name", text::of(look.title));
  show(board, "text_curt_bet_money", !look.title);
  say(board, "multiple/text_num", std::to_string(main().state<MiniBattleStep>().CurMultiplyValue));
  showPicture(board, look.picture);
  say(board, "text_explanation", text::of(look.explanation));
}

void popup_block_info::FillGoldCowBlockInfo() {
  Object& board = *goldCowBlockBoard_;
  board.setActive(true);
  const bool isCake = themeTrait<GoldCowLook>(main()).isCake;
  say(board, "text_name", text::of(isCake ? "gold_cake_name" : "block_card_cow"));
  say(board, "explanation/text_name", text::of(isCake ? "gold_cake_sub_name" : "block_card_cow_sub"));
  say(board, "explanation/text_desc", text::of(isCake ? "gold_cake_desc" : "block_card_cow_desc"));
  for (int32_t step = 0; const double reward : main().MapLogicInfo().goldCowReward) {
    ++step;
    const auto row = util::Find(board, std::to_string(step) + "x");
    if (!row) continue;
    row->setActive(reward >= 0);
    const bool hasTenths = std::fmod(std::trunc(reward * 10), 10) != 0;
    showStep(*row, step, main().state<GoldCow>().CurGoldCowStep,
             text::of(hasTenths ? "gold_cow_text2" : "gold_cow_text", reward));
    say(*row, "step",
        step == MaxCowStep(main()) ? text::of("block_card_max") : text::of("block_card_level", step));
  }
}

void popup_block_info::FillCowkingInfo(const Block& block) {
  Object& board = *cowkingBlockInfoObj_;
  open(board, block);
  const auto& held = facts_.cowKing;
  const bool isOwned = held && held->owner != -1;
  const COW_KING_DATA* row = held ? tables().GetCowkingData(held->ownerCount, IsTeamMatch()) : nullptr;
  const int32_t step = row ? held->cowkingStep : 0;
  // After a lost connection the step is 0.
  const bool hasValue = isOwned && step >= 1 && step <= std::ssize(row->value);
  const RUVS_DATA* needed = tables()._mapRuvsData.find(Define::RUVS_DATA_TYPE::GDT_SUMMON_COW_KING_STEP);

  std::string_view state = "none";
  if (isOwned) state = main().IsOnMySide(held->owner) ? "active" : "normal";
  const auto showGroup = [&](const std::string& group, std::string_view shown, const std::string& text) {
    for (const char* look : {"none", "normal", "active"}) show(board, group + '/' + look, look == shown);
    say(board, text::format("{0}/{1}/text_money", group, shown), text);
  };
  showGroup("level", state, text::of("block_card_level", step));
  showGroup("toll_desc", state,
            text::of("block_card_king_toll", hasValue ? row->value[step - 1] / 100.0 : 0.0));
  showGroup("effect_desc", row && needed && step >= needed->value ? state : "none",
            text::of("block_card_king_effect", needed ? needed->value : 0));
}

void popup_block_info::FillCircusInfo(const Block& block) {
  Object& board = *circusBlockInfoObj_;
  open(board, block);
  const int32_t level = facts_.circusLevel;
  say(board, "text_level", text::of("block_card_level", level));
  showPicture(board,
              text::format("ingame_img_special_block_circus_{0}{1}",
                           block.BlockType() == redCircus ? "red" : "blue", level),
              "img_circus");
  say(board, "text_money", text::bitmapMoney(facts_.circusToll));
  say(board, "text_explanation", text::of("map_block_info_circus_desc"));
}

bool popup_block_info::FillMatTowerInfo(const Block& block) {
  const std::vector<int32_t>& abilities = facts_.clockworkAbility;
  if (abilities.empty()) return false;  // the theme says why
  open(*clockworkBoard_, block);
  const auto region = stage_->GetRegion(block.Id());
  const auto mat = region ? region->get<block_mat>() : nullptr;
  for (int32_t tower = 0; const std::string name : {"nutcracker", "mouseking"}) {
    ++tower;
    const bool isThis = mat && mat->matTowerId == tower;
    show(*clockworkBoard_, name, isThis);
    if (!isThis) continue;
    const auto* ability =
        tower < std::ssize(abilities) ? tables()._clockworkAbilities.find(abilities[tower]) : nullptr;
    say(*clockworkBoard_, name + "/explanation/text_name", ability ? text::of(ability->name.view()) : "");
    say(*clockworkBoard_, name + "/explanation/text_desc",
        ability ? text::of(ability->description.view()) : "");
  }
  return true;
}

// On the treasure island the card also tells what a number of resorts brings.
void popup_block_info::FillSpecialResortBlockInfo(const Block& block) {
  normalBackBoard_->setActive(false);
  fillTolls(block, *treasureBoard_);
  const auto rows = tables().GetMapAbilityInfoList(mapAbilityOf(main()));
  const auto list = util::Find(*treasureBoard_, "effect_info");
  for (size_t i = 0; list && i < list->childCount(); ++i) {
    Object& line = list->child(i);
    line.setActive(i < rows.size());
    if (!line.active()) continue;
    const MAP_ABILITY_INFO& row = rows[i];
    say(line, "name", text::of(row.nameIndex.view()));
    picture(line, "icon", "Sprite" + row.iconName.str());
    say(line, "num",
        text::of(i + 1 == rows.size() ? "map2_special5_desc" : "map2_special4_desc", limitOf(row)));
    say(line, "desc", treasureText(row));
  }
}
