#include "match/popups/block_info_popup.h"

#include <cmath>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_theme_map.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "match/board/board_habits.h"
#include "match/board/match_stage.h"
#include "match/board/toll_markers.h"
#include "match/board_markers.h"
#include "match/core/match_rules.h"
#include "match/core/theme_trait.h"
#include "match/popups/building_picture.h"
#include "match/popups/fill_parts.h"
#include "match/team_colors.h"
#include "rules/landmark_texts.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/grid.h"
#include "widgets/make.h"

using namespace fill;
using engine::Object;
using Block = BoardBlock;
using Buff = BUFF_TYPE;
using EnhanceKind = Define::BLOCK_ENHANCE_ABILITY_TYPE;

namespace {

const TemplateClass<popup_block_info> registered{"popup_block_info", "INGAME_POPUP_BLOCK_INFO"};

constexpr std::string_view tollIcon = "ingame_img_block_tolls";

struct BuffIcon {
  std::string_view sprite;
  std::vector<int32_t> buffTypes;
};
const BuffIcon buffIcons[] = {
    {"ingame_img_block_battingx2", {Buff::BFT_BETTING_TYPE_1, Buff::BFT_STACK_BETTING_TYPE_1}},
    {"ingame_img_block_battingx4", {Buff::BFT_BETTING_TYPE_2, Buff::BFT_STACK_BETTING_TYPE_2}},
    {"ingame_img_block_gold_cow", {Buff::BFT_GOLD_COW}},
    {"ingame_img_block_no_obtain", {Buff::BFT_LIMIT_ACQUISITION_BLOCK}},
    {"ingame_img_block_no_upgrade", {Buff::BFT_RECONSTRUCTION}},
    {"ingame_img_block_color_monopoly", {Buff::BFT_COLOR_MONOPOLY, Buff::BFT_MONOPOLY_COLORFUL}},
    {tollIcon,
     {Buff::BFT_MULTIPLY_BLOCK_TOLL, Buff::BFT_INCREASE_TOLL_UNLIMIT,
      Buff::BFT_INCREASE_TOLL_UNLIMIT_COLOR_FUL, Buff::BFT_MA_INCREASE_TOLL_UNLIMIT,
      Buff::BFT_BLOCK_TOLL_MULTIPLY_DECREASE, Buff::BFT_INCREASE_TOLL_UNLIMIT_WESTERN,
      Buff::BFT_INCREASE_TOLL_UNLIMIT_UPPER, Buff::BFT_MYSTERIOUS_SPROUT, Buff::BFT_MYSTERIOUS_SPROUT_FORCE,
      Buff::BFT_INCREASE_TOLL_UNLIMIT_BY_DIVE_TUBE}},
    {"ingame_img_block_buff_my_block", {Buff::BFT_RESERVED_GET}},
    {"ingame_img_block_buff_destroy_block", {Buff::BFT_RESERVED_DESTORY}},
    {"ingame_img_block_buff_block_change",
     {Buff::BFT_MOVE_RANDOM_AT_ARRIVE, Buff::BFT_MOVE_PRISON_AT_ARRIVE}},
    {"ingame_img_block_debuff_decrease_toll", {Buff::BFT_INCRESE_TOLL_BY_LOSE_MINIBATTLE}},
};
// One icon stands for all of these, however many there are.
constexpr int32_t tollBuffs[] = {Buff::BFT_INCREASE_BLOCK_TOLL,
                                 Buff::BFT_BETTING_RESORT,
                                 Buff::BFT_INCREASE_TOLL_BY_MAP_ABILITY,
                                 Buff::BFT_INCREASE_TOLL_BY_MOON,
                                 Buff::BFT_INCREASE_TOLL_BY_GOODS,
                                 Buff::BFT_INCREASE_TOLL_BY_SUMMER,
                                 Buff::BFT_INCREASE_TOLL_BY_BOOST,
                                 Buff::BFT_INCREASE_TOLL_BY_TELEPORT,
                                 Buff::BFT_INCREASE_TOLL_BY_POWER_UP,
                                 Buff::BFT_INCREASE_TOLL_BY_PASS_START,
                                 Buff::BFT_INCRESE_TOLL_BY_BUFF_BLOCK,
                                 Buff::BFT_INCRESE_TOLL_BY_CHARM_BLOCK,
                                 Buff::BFT_CHARM_BLOCK_GROUP,
                                 Buff::BFT_INCRESE_TOLL_BY_TAROT_BLOCK,
                                 Buff::BFT_INCRESE_TOLL_BY_BANKRUP,
                                 Buff::BFT_INCRESE_TOLL_BY_WIN_MINIBATTLE,
                                 Buff::BFT_INCRESE_TOLL_BY_TRAVLER,
                                 Buff::BFT_INCRESE_TOLL_BY_BT_BUFF_SLOT,
                                 Buff::BFT_CONCERT,
                                 Buff::BFT_INCRESE_TOLL_BY_ARRIVE_BFT_CONCERT,
                                 Buff::BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN,
                                 Buff::BFT_INCREASE_TOLL_BY_TWO_SPA,
                                 Buff::BFT_INCREASE_TOLL_FIX_DOUBLE_DICE_BUFF,
                                 Buff::BFT_INCREASE_TOLL_GTT_DOUBLE_TRAP,
                                 Buff::BFT_INCREASE_TOLL_BT_SPA_ABILITY,
                                 Buff::BFT_CANDYTIME_BUFF,
                                 Buff::BFT_INCREASE_BLOCK_TOLL_SKILL_TRANSCEND,
                                 Buff::BFT_INCREASE_TOLL_AQUA_BUBBLE,
                                 Buff::BFT_INCREASE_TOLL_BY_TRINITY_FORCE,
                                 Buff::BFT_INCREASE_BLOCK_TOLL_ICE,
                                 Buff::BFT_MAGIC_DOOR,
                                 Buff::BFT_INCREASE_TOLL_DONT_REMOVE,
                                 Buff::BFT_GUILD_RAID_INCREASE_TOLL_23CITY,
                                 Buff::BFT_INCREASE_TOLL_PHANTOM,
                                 Buff::BFT_CHANGE_TOLL_BY_DIVE_MAP,
                                 Buff::BFT_LM_INCREASE_BLOCK_TOLL};

std::string_view iconOf(int32_t buffType) {
  for (const BuffIcon& icon : buffIcons)
    if (std::ranges::find(icon.buffTypes, buffType) != icon.buffTypes.end()) return icon.sprite;
  return {};
}

// Icons are placed from the middle outwards. The count is that of all buffs, also of those without an icon.
float iconPlace(int index, bool isOdd) {
  constexpr float step = 57;
  const int pair = (index + 1) / 2;
  if (isOdd) return (index % 2 == 1 ? -step : step) * static_cast<float>(pair);
  return index % 2 == 0 ? -step * (static_cast<float>(pair) + 0.5f)
                        : step * (static_cast<float>(pair) - 0.5f);
}

int32_t builtGrade(const Block& block) { return block.IsGhost ? 0 : block.Grade(); }

engine::Ref<Object> gradeRow(const Object& board, int32_t grade) {
  return board.find(std::to_string(grade) + "x");
}

const BUFF_INFO* buffOn(const Block& block, int32_t type) {
  return block.GetBuffControl().GetBuffByType(type);
}

void showTrend(const Object& parent, double sum, engine::Color color) {
  const auto arrows = util::Find(parent, "enhance");
  if (!arrows) return;
  arrows->setActive(sum != 0);
  show(*arrows, "up", sum > 0);
  show(*arrows, "down", sum < 0);
  for (const auto& arrow : arrows->allInChildren<widget::Sprite>(true)) arrow->setColor(color);
}

std::string landmarkName(const ITEM_LANDMARK& row) {
  const std::string name = text::of(row.nameIndex.view());
  if (row.grade == ITEM_LANDMARK::rare) return "[EFAAFF]" + name + "[-]";
  return row.grade == ITEM_LANDMARK::uncommon ? "[4CBAFF]" + name + "[-]" : name;
}

std::string conditionOf(const ITEM_LANDMARK& row, int32_t reached) {
  const int32_t needed = row.activeConditionValue;
  return landmarkCondition(row) +
         (needed > 0 ? '\n' + text::of("box_gacha_remaining_count", reached, needed) : "");
}

constexpr int32_t BFT_LM_ACTIVE_RATE_BONUS = -1;  // the servers have not told its number

std::string abilityOf(const ITEM_LANDMARK& row, const Block& block, const Player& owner, int32_t level,
                      std::string_view between) {
  double addedRate = owner.GetEnhancedLandmarkActiveRate(block.Id());
  if (const BUFF_INFO* bonus = buffOn(block, BFT_LM_ACTIVE_RATE_BONUS)) addedRate += std::trunc(bonus->value);
  return landmarkAbility(row, level, between, addedRate);
}

}  // namespace

struct popup_block_info::Enhancement {
  int64_t playerID;
  int32_t level;
  const BLOCK_ENHANCE_ABILITY_INFO* ability;  // null for one that no table knows
  int32_t effect;                             // its kind; NONE while it is not at work

  double value() const { return ability->GetAbilityValue(level); }
};

const ingame_main& popup_block_info::main() const { return stage_->main(); }

void popup_block_info::Init(MatchStage& stage) {
  stage_ = stage;
  for (Object* window : {&*window_, &*treasureWindow_}) {
    widget::addWidgetCollider(*window);  // nothing behind it is touched
    items::onTap(*window, *this, [this] { Ok(); });
  }
  object().setActive(false);
}

void popup_block_info::clear() {
  object().setActive(true);
  for (size_t i = 0; i < boards_->childCount(); ++i) boards_->child(i).setActive(false);
  normalBackBoard_->setActive(true);
  facts_ = {};
}

void popup_block_info::Show(const Block& block) {
  clear();
  main().moment(BlockCardOpens{block, *this, facts_});
  if (facts_.isFilled || fillBoard(block))
    popUp();
  else
    Hide();
}

void popup_block_info::Show(const BaseBlockLink& offBoard) {
  clear();
  main().moment(OffBoardCardOpens{offBoard, *this, facts_});
  if (facts_.isFilled)
    popUp();
  else
    Hide();
}

void popup_block_info::popUp() {
  util::WaitAnimation(object(), "common_popup_in");
  BackButtonController::Remove(backButtonEvent_);
  backButtonEvent_ = BackButtonController::AddComponentEvent(*this, &popup_block_info::Ok);
}

bool popup_block_info::fillBoard(const Block& block) {
  const Block::Type type = block.BlockType();
  const bool isIsland = themeTrait<BoardHabits>(main()).resortsHideTreasure;
  if (block.BlockOriginType() == Block::BT_RANDOM)
    FillRandomBlockInfo(block);
  else if (type == Block::BT_DEAL)
    FillBlockTollInfo(block, *cityBlockBoard_);
  else if (type == Block::BT_RESORT && isIsland)
    FillSpecialResortBlockInfo(block);
  else if (type == Block::BT_RESORT)
    FillBlockTollInfo(block, *resortBlockBoard_);
  else if (type == Block::BT_MINI_BATTLE)
    FillMiniBattleBlockInfo(block);
  else if (type == Block::BT_GOLD_COW)
    FillGoldCowBlockInfo();
  else if (type == Block::BT_COW_KING)
    FillCowkingInfo(block);
  else if (type == Block::BT_CIRCUS || type == Block::BT_CIRCUS_ODD)
    FillCircusInfo(block);
  else if (type == Block::BT_MAT_TOWER)
    return FillMatTowerInfo(block);
  else
    FillSpecialBlockInfo(block);
  return true;
}

void popup_block_info::Hide() {
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  if (object().active()) object().setActive(false);
}

void popup_block_info::Ok() { Out(); }

engine::Pending popup_block_info::Out() {
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  const auto leave = [](engine::Ref<popup_block_info> card) -> engine::Routine {
    co_await util::WaitAnimation(card->object(), "common_popup_out");
    if (card) card->Hide();
  };
  return start(leave(*this));
}

engine::Ref<BaseBlockLink> popup_block_info::linkTo(const Block& block) const {
  const auto region = stage_->GetRegion(block.Id());
  return region ? region->get<BaseBlockLink>() : nullptr;
}

void popup_block_info::open(Object& board, const Block& block) {
  board.setActive(true);
  say(board, "text_name", blockNameAt(stage_->GetRegion(block.Id())));
}

void popup_block_info::tint(Object& part, int64_t playerID) const {
  ApplyTeamColorForUI(part, stage_->GetColorIndex(playerID));
}

// --- cities and resorts

void popup_block_info::FillBlockTollInfo(const Block& block, Object& board) {
  fillTolls(block, board);
  fillBuffs(block, *board.find("icon"));
  if (&board == cityBlockBoard_.get()) {
    const std::vector<Enhancement> enhancements = enhancementsOf(block);
    fillEnhancements(enhancements);
    markTolls(block, enhancements);
    fillLandmark(block);
  }

  FillCharmInfo();
  FillConcertTicketInfo(block);
  FillSugarHighInfo(block);
  show(board, "icon", !sweets_->active());
  showTollRows(block, board, true);
  FillColorfulInfo(block, board);
  const bool isCovered =
      charm_->active() || concert_->active() || sweets_->active() || colorfulBlockInfoObj_->active();
  sayOrHide(board, "text_explanation", isCovered ? "" : text::of(BlockExplain(block)));
}

void popup_block_info::fillTolls(const Block& block, Object& board) {
  open(board, block);
  const int64_t toll = main().GetBlockCurrentToll(&block);
  say(board, "text_money", toll > 0 ? text::bitmapMoney(toll) : "-");
  say(board, "text_tolls_increase", text::of("block_tolls_increase", shownTollFactor(block)));
  for (int32_t grade = 1; const auto row = gradeRow(board, grade); ++grade) {
    row->setActive(grade <= block.MaxGrade());
    if (!row->active()) continue;
    showStep(*row, grade, builtGrade(block), text::bitmapMoney(main().GetBlockToll(block, grade)));
    util::GetComponent<widget::Sprite>(*row, "building")->setName(buildingPicture(*stage_, block, grade));
  }
}

// Under a charm or a concert there is no room for the rows of tolls.
void popup_block_info::showTollRows(const Block& block, Object& board, bool on) {
  const bool hasRoom = !charm_->active() && !buffOn(block, Buff::BFT_CONCERT);
  for (int32_t grade = 1; const auto row = gradeRow(board, grade); ++grade)
    row->setActive(on && hasRoom && grade <= block.MaxGrade());
  show(board, "line", on);
  show(board, "text_tolls_increase", on);
}

std::string popup_block_info::BlockExplain(const Block& block) const {
  if (block.BlockType() == Block::BT_RESORT && !sharesResortGrade(main()))
    return "INGAME_POPUP_BLOCK_INFO_VACATION2";
  constexpr int32_t namesDearCities = 145;
  const auto isThisBlock = [&](const std::string& argument) { return data::integer(argument) == block.Id(); };
  for (const MAP_ABILITY_INFO& row : tables().GetMapAbilityInfoList(main().MapLogicInfo().mapAbilityID))
    for (const SKILL_SCRIPT& script : row.scriptList)
      if (row.conditionType == namesDearCities && script.name == "highdeal" &&
          std::ranges::any_of(script.args, isThisBlock))
        return "8th_cheese_walnut_desc";
  return "s1823";
}

void popup_block_info::fillBuffs(const Block& block, Object& icons) {
  const auto& buffs = block.GetBuffControl()._attachedBuffInfoList;
  constexpr size_t most = 5;
  std::vector<std::string_view> sprites;
  bool isTollRaised = false;
  for (const BUFF_INFO& buff : buffs) {
    if (const std::string_view icon = iconOf(buff.buffType); !icon.empty()) sprites.push_back(icon);
    isTollRaised |= std::ranges::find(tollBuffs, buff.buffType) != std::end(tollBuffs);
  }
  if (isTollRaised) sprites.push_back(tollIcon);
  sprites.resize(std::min(sprites.size(), most));
  for (int i = 0; i < static_cast<int>(icons.childCount()); ++i) {
    Object& icon = icons.child(i);
    const bool isUsed = i < static_cast<int>(sprites.size());
    icon.setActive(isUsed);
    if (!isUsed) continue;
    icon.get<widget::Sprite>()->setName(sprites[i]);
    icon.setPosition({iconPlace(i, buffs.size() % 2 == 1), 0, 0});
  }
}

std::vector<popup_block_info::Enhancement> popup_block_info::enhancementsOf(const Block& block) const {
  std::vector<Enhancement> all;
  for (const auto& player : main()._players) {
    const USER_BLOCK_ENHANCE_INFO* own = player->BlockEnhance(block.Id());
    if (!own || own->blockAbilityId < 1) continue;
    const auto* ability = tables().GetBlockEnhanceAbilityInfo(own->blockAbilityId);
    const bool isAtWork =
        ability && main().isEnhancementAtWork(block, player->PlayerID(), ability->abilityType);
    all.push_back({player->PlayerID(), own->level, ability,
                   isAtWork ? ability->abilityType : EnhanceKind::BLOCK_ENHANCE_ABILITY_NONE});
  }
  return all;
}

// Those that work while the block has its present owner are marked.
void popup_block_info::fillEnhancements(const std::vector<Enhancement>& enhancements) const {
  constexpr size_t slots = 4;
  const auto list = util::Find(*cityBlockBoard_, "block_enhance/enhance_list");
  if (!list) return;
  list->setActive(!enhancements.empty());
  for (size_t i = 0; i < slots; ++i) {
    Object& slot = list->child(i);
    slot.setActive(i < enhancements.size());
    if (!slot.active()) continue;
    const auto& [playerID, level, ability, effect] = enhancements[i];
    say(slot, "Label_lv", text::format("Lv.{0}", level));
    say(slot, "Label_name", ability ? text::of(ability->abilityTitle.view()) : "");
    tint(slot, playerID);
    const bool hasPicture = ability && !ability->displayResource.empty();
    show(slot, "Texture_enhance_buff", hasPicture);
    if (hasPicture) picture(slot, "Texture_enhance_buff", "Sprite" + ability->displayResource.str());
    show(slot, "Sprite_teamtag_on", effect != EnhanceKind::BLOCK_ENHANCE_ABILITY_NONE);
  }
}

// Marks the tolls that the enhancements raise or lower.
void popup_block_info::markTolls(const Block& block, const std::vector<Enhancement>& enhancements) const {
  double sum = 0;  // of what is added to the toll's base
  bool isTollIncreased = false;
  for (const Enhancement& one : enhancements) {
    if (one.effect == EnhanceKind::BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE) sum += one.value();
    if (one.effect == EnhanceKind::BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE) sum -= one.value();
    if (one.effect == EnhanceKind::BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE) isTollIncreased = true;
  }
  const Object& board = *cityBlockBoard_;
  constexpr engine::Color green{0, 1, 0}, white{1, 1, 1};
  for (int32_t grade = 1; const auto row = gradeRow(board, grade); ++grade)
    showTrend(*row, sum, grade == builtGrade(block) ? green : white);
  showTrend(board, sum, white);
  show(board, "tolls_increase_enhance", isTollIncreased);
  if (!isTollIncreased) return;
  say(board, "text_tolls_increase", text::of("s1817"));
  say(board, "tolls_increase_enhance/up/Label", text::format("{0}", shownTollFactor(block)));
}

// Until the landmark stands, only the block's owner is told of it.
void popup_block_info::fillLandmark(const Block& block) {
  const Player* owner = main().GetPlayer(block.Owner());
  const USER_BLOCK_ENHANCE_INFO* own = owner ? owner->BlockEnhance(block.Id()) : nullptr;
  const ITEM_LANDMARK* row =
      own && own->landmarkId >= 1 ? tables().ItemLandmarks.find(own->landmarkId) : nullptr;
  const bool isBuilt = main().IsBuildEnhanceLandmark(block.Id()),
             isMine = main().IsLocalPlayer(block.Owner());
  Object& detail = *landmark_;
  detail.setActive(row && (isMine || isBuilt));
  if (!detail.active()) return;

  const int32_t ascension = row->itemInfoID % 10;
  say(detail, "Sprite_bg/text_enhance", landmarkName(*row));
  show(detail, "Sprite_bg/Sprite_ascension", ascension >= 1);
  say(detail, "Sprite_bg/Sprite_ascension/Label", std::to_string(ascension));
  say(detail, "landmark_desc/title_UniqueEffect",
      text::of(isBuilt ? "distinctive_ability" : "activation_condition"));
  say(detail, "landmark_desc/text_UniqueEffect_info",
      isBuilt ? abilityOf(*row, block, *owner, own->landmarkLevel, isMine ? "\n" : " ")
              : conditionOf(*row, owner->GetEnhancedLandmarkConditionValue(block.Id())));
  std::string gained;
  const auto steps = tables().GetBreakThroughInfo(row->type);
  for (int32_t step = 1; step <= ascension && step < std::ssize(steps); ++step)
    gained += (gained.empty() ? "" : "\n") + text::of(steps[step]->breakthroughName.view());
  show(detail, "landmark_desc/title_OverchargeEffect", !gained.empty());
  sayOrHide(detail, "landmark_desc/text_OverchargeEffect_info", gained);

  const auto unfold = [&detail](bool on) {
    for (const char* part : {"landmark_desc", "bg", "Sprite_bg/arrow"}) show(detail, part, on);
    const auto lines = util::GetComponent<widget::Table>(detail, "landmark_desc");
    if (on && lines) {
      lines->reposition();
      items::fitTooltipFrame(detail, lines->object());
    }
  };
  unfold(false);
  items::onTap(*detail.find("Sprite_bg/btn_detail"), *this,
               [&detail, unfold] { unfold(!detail.find("bg")->active()); });
}

// --- what themes lay over them

void popup_block_info::FillCharmInfo() {
  charm_->setActive(facts_.charm.has_value());
  if (!facts_.charm) return;
  const auto [charmId, playerId, isPaper] = *facts_.charm;
  const bool isKnown = main().GetPlayer(playerId);
  show(*charm_, "img_charm", isKnown && isPaper);
  show(*charm_, "img_charm_02", isKnown && !isPaper);
  tint(*charm_, playerId);
  const CHARM_DATA* charm = tables().GetCharmData(charmId);
  std::string description = charm ? text::of(charm->stringDescIndex.view()) : "";
  if (!main().IsOnMySide(playerId)) description = text::of("blockinfo_charm_enemy_1");
  say(*charm_, "text_charm_desc", description);
}

void popup_block_info::FillConcertTicketInfo(const Block& block) {
  const BUFF_INFO *ticket = buffOn(block, Buff::BFT_CONCERT_TICKET),
                  *concert = buffOn(block, Buff::BFT_CONCERT);
  concert_->setActive(ticket || concert);
  for (const auto& [path, buff] : {std::pair{"img_ticket", ticket}, {"img_concert", concert}}) {
    show(*concert_, path, buff);
    if (buff) tint(*concert_->find(path), buff->triggerPlayerId);
  }
  say(*concert_, "text_info/text",
      text::of(concert ? "blockinfo_concert_desc_2" : "blockinfo_concert_ticket"));
  sayOrHide(*concert_, "text_charm_desc", concert ? text::of("blockinfo_concert_desc_1") : "");
}

// The card first shows what chains of painted cities bring. A button leads to the tolls, and back.
void popup_block_info::FillColorfulInfo(const Block& block, Object& board) {
  const BUFF_INFO* paint = buffOn(block, Buff::BFT_MONOPOLY_COLORFUL);
  if (!paint) return;
  Object& overlay = *colorfulBlockInfoObj_;
  overlay.setActive(true);
  tint(overlay, paint->triggerPlayerId);
  const auto rule = [](int32_t type) {
    const MAP_COLOR_FUL_PROB* row = tables().GetMapColorfulProb(type);
    return row ? *row : MAP_COLOR_FUL_PROB{};
  };
  constexpr int32_t ofThree = 536, ofFive = 540;
  const std::string texts[] = {
      text::of("s_3chain_desc", rule(ofThree).buffValue, rule(ofThree).buffAdditionalData),
      text::of("s_4chain_desc"), text::of("s_5chain_desc", rule(ofFive).buffAdditionalData)};
  for (int32_t chain = 3; const std::string& text : texts) {
    const MAP_COLOR_FUL_PROB* needed = tables().GetMapColorfulProb(chain);
    const bool isReached = paint->value >= (needed ? needed->buffValue : chain);
    const Object& row = *gradeRow(*overlay.find("colorful_option"), chain);
    sayOrHide(row, "normal", isReached ? text : "");
    sayOrHide(row, "none", isReached ? "" : text);
    ++chain;
  }

  const auto showChains = [this, &overlay, &board, id = block.Id()](bool on) {
    if (const Block* shown = main().GetBlock(id)) showTollRows(*shown, board, !on);
    show(overlay, "colorful_option", on);
    show(overlay, "btn_color_buff", !on);
    show(overlay, "btn_block_info", on);
  };
  items::onTap(*overlay.find("btn_color_buff"), *this, [showChains] { showChains(true); });
  items::onTap(*overlay.find("btn_block_info"), *this, [showChains] { showChains(false); });
  showChains(true);
}

void popup_block_info::FillSugarHighInfo(const Block& block) {
  const BUFF_INFO *candy = buffOn(block, Buff::BFT_SUGAR_HIGH_CANDY),
                  *choco = buffOn(block, Buff::BFT_SUGAR_HIGH_CHOCO);
  Object& overlay = *sweets_;
  overlay.setActive(candy || choco);
  show(overlay, "img_candy", candy);
  show(overlay, "text_info/candy/on", candy);
  show(overlay, "text_info/candy/off", !candy);
  show(overlay, "img_choco", choco);
  show(overlay, "text_info/choco/on", choco);
  show(overlay, "text_info/choco/off", !choco);
  if (candy) tint(overlay, candy->triggerPlayerId);
  if (!choco) return;
  const bool works = std::isfinite(choco->additionalData) && choco->additionalData >= 1;
  say(overlay, "text_info/choco/on/lb_desc",
      text::of(works ? "apply_choco_block_info" : "apply_choco_block_info_none"));
}
