#include "match/aiming/select_region.h"

#include "match/aiming/block_pick.h"
#include "match/aiming/region_rules.h"
#include "match/aiming/select_prompts.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/causes.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/effects/block_highlight.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "net/messages/packet_ids.h"

using namespace NetworkProcess;
using Block = BoardBlock;
using Blocks = SelectRegion::Blocks;
using TYPE = INGAME_POPUP_TYPE;

namespace {

const engine::ComponentClass<SelectRegion> registered{"SelectRegion"};
const MatchView<SelectRegion> matchView{ViewOrder::selectRegion};

constexpr int32_t mine = OwnerCode::mine, nobodyOrMySide = 6;  // the latter for blocks that are lit up

int32_t askedBlockType(int32_t selectType, int32_t blockType) {
  switch (selectType) {
    case SelectRegion::cities:
      return Block::BT_DEAL;
    case SelectRegion::resorts:
      return Block::BT_RESORT;
    case SelectRegion::ofBlockType:
      return blockType;
    default:
      return Block::BT_NONE;
  }
}

const RegionRules& rulesOf(const ingame_main& main) { return themeTrait<RegionRules>(main); }

bool asksForColor(const ingame_main& main, int32_t request) {
  if (request == Packet_GC::GC_SELECT_BLOCK || request == Packet_GC::GC_SELECT_CONCERT_BLOCK) return false;
  const RegionRules::Colors colors = rulesOf(main).colors;
  return colors == RegionRules::Colors::always ||
         (colors == RegionRules::Colors::whenAskedForRegion && request == Packet_GC::GC_SELECT_REGION);
}

struct Prompt {
  const char* text = "";  // empty: the template's own
  bool mayCancel = false;
};

// None when the map does not show this question.
std::optional<Prompt> promptFor(const ingame_main& main, int32_t causeId) {
  enum Cause : int32_t {
    paint = 1,
    newStart = 2,
    knife = cause::pirateKnife,
    mat = Define::START_8TH_IDX_FOR_CAUSE,
    dive = Define::START_DIVE_IDX_FOR_CAUSE,
    raidBoss = Define::START_GUILD_RAID_MAP_IDX_FOR_CAUSE
  };
  switch (causeId) {
    case paint:
      return Prompt{"Select_ColorPainting_Alert"};
    case newStart:
      return Prompt{"Select_Insert_Start_Alert", rulesOf(main).mayCancelStart};
    case knife:
      return Prompt{"Select_Insert_Knife_Alert"};
    case mat:
      return Prompt{"8th_select_block_for_mat"};
    case dive:
      return Prompt{"toast_sp_dive", true};
    case raidBoss:
      if (!rulesOf(main).bossPrompt) return {};
      return Prompt{rulesOf(main).bossPrompt};
    default:
      return Prompt();
  }
}

}  // namespace

Blocks citiesOfEmptyColors(const ingame_main& main) {
  Blocks cities;
  for (const auto& city : main._blocks)
    if (isCity(*city) &&
        !main.IsExistBlock([&](const Block& one) { return one.Group() == city->Group() && !one.IsEmpty(); }))
      cities.push_back(city->Id());
  return cities;
}

Blocks SelectRegion::listed(std::span<const int32_t> places) {
  Blocks blocks;
  std::ranges::remove_copy(places, std::back_inserter(blocks), -1);
  return blocks;
}

void SelectRegion::created() {
  main_ = ingame_main::of(*this);
  main_->loaded.listen(*this, [this] {
    const auto made = ingame_popup_manager::of(*main_).AddToPanel("Prefab/INGAME_UI_SELECT_REGION_TIME");
    goTimeCount_ = made ? made->findDeep("time_count") : nullptr;
    if (goTimeCount_) goTimeCount_->setActive(false);
  });
  main_->at<OpenChoicesEnd>(*this, [this](OpenChoicesEnd) { Close(); });
  // The server does not wait for the answer.
  main_->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { Close(); });
  main_->at<OverForPlayer>(*this, [this](OverForPlayer) {
    // The server does not wait for an answer any more.
    if (std::exchange(selectGCType_, std::nullopt)) takeDown();
  });
}

int32_t SelectRegion::limitTime() const { return main_->MapLogicInfo().*rulesOf(*main_).seconds; }

// --- opening

bool SelectRegion::open(int32_t selectGCType) {
  if (main_->IsAutoPlay) return false;
  // An earlier question, for which the server does not wait any more.
  if (std::exchange(selectGCType_, std::nullopt)) takeDown();
  SkillCardHud::of(*main_)->OnClick_Cancel();  // before the new choice begins, because it may close a choice
  selectGCType_ = selectGCType;
  main_->OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
  object().get<Block_Pick>()->takeBoard();
  return true;
}

void SelectRegion::Show(int32_t selectGCType, const Blocks& excludeBlockList) {
  if (!open(selectGCType)) return;
  const RegionRules& rules = rulesOf(*main_);
  if (asksForColor(*main_, selectGCType)) {
    ShowSelectRegion(rules.barredCities ? rules.barredCities(*main_) : Blocks());
  } else if (rules.choice == RegionRules::Choice::freeOrOwnCity) {
    ShowSelectDeal();
  } else if (rules.choice == RegionRules::Choice::ownBlock) {
    lightWithDark(Block::BT_NONE, mine, excludeBlockList);
    if (!showBoardBehindCharms()) promptForRegion();
  }
}

void SelectRegion::ShowCityResort(int32_t selectGCType, int32_t ownerType, const Blocks& excludeBlockList) {
  if (!open(selectGCType)) return;
  lightWithDark(Block::BT_NONE, ownerType, excludeBlockList);
  if (!showBoardBehindCharms()) promptForRegion();
  startClock();
}

void SelectRegion::Show(int32_t selectGCType, int32_t ownerType, int32_t selectType, int32_t blockType,
                        const Blocks& excludeBlockList, int32_t causeId) {
  if (!open(selectGCType)) return;
  lightWithDark(askedBlockType(selectType, blockType), ownerType, excludeBlockList);
  if (!showBoardBehindCharms()) ShowSelectBlock(causeId);
}

void SelectRegion::ShowSelectRegion(const Blocks& exclude) {
  object().get<BlockHighlight>()->VisibleDealBlockLineWithColor(true, exclude);
  waitForTap();
  promptForRegion();
  startClock();
}

void SelectRegion::ShowSelectDeal() {
  object().get<BlockHighlight>()->VisibleBlockLineWithEffect({Block::BT_DEAL, nobodyOrMySide}, true);
  waitForTap();
  promptForRegion();
  startClock();
}

void SelectRegion::lightWithDark(int32_t blockType, int32_t ownerType, const Blocks& exclude) {
  std::vector<const Block*> darkened;
  object().get<BlockHighlight>()->VisibleBlockLineWithEffectWithDark({blockType, ownerType, -1, exclude},
                                                                     true, darkened);
  waitForTap();
}

// An open choice of a charm serves as the prompt: it stays open and only lets the board be seen.
bool SelectRegion::showBoardBehindCharms() const {
  ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  if (popups.CurPopupType() != TYPE::SELECT_CHARM) return false;
  popups.ActiveBaseUI(true);
  return true;
}

void SelectRegion::promptForRegion() {
  prompt_ = ingame_popup_manager::of(*main_).Show(TYPE::SELECT_REGION);
  if (prompt_) prompt_->Show();
}

void SelectRegion::ShowSelectBlock(int32_t causeId) {
  const bool isConcert = selectGCType_ == Packet_GC::GC_SELECT_CONCERT_BLOCK;
  if (!isConcert && rulesOf(*main_).isOfButton && rulesOf(*main_).isOfButton(causeId)) {
    main_->OnIngameEvent(Define::INGAME_EVENT::GC_SELECT_BLOCK);
    return promptForRegion();
  }
  const std::optional<Prompt> says = isConcert ? Prompt() : promptFor(*main_, causeId);
  if (!says) return;
  auto* const popup = ingame_popup_manager::of(*main_).Show<popup_select_block>(
      isConcert ? TYPE::SELECT_CONCERT_BLOCK : TYPE::SELECT_REGION_1VS1);
  if (!popup) return;
  prompt_ = popup;
  popup->Show(limitTime(), [this] { Close(); }, says->text, says->mayCancel);
}

void SelectRegion::startClock() {
  if (goTimeCount_) start(CheckTime(), "CheckTime");
}

engine::Routine SelectRegion::CheckTime() {
  goTimeCount_->setActive(true);
  co_await countDownAt(goTimeCount_, limitTime());
  Close();
}

// --- closing

void SelectRegion::waitForTap() {
  object().get<Block_Pick>()->begin([this](int32_t blockId) { picked(blockId); });
}

// A tap answers a question for a block only where the map's rules say so.
void SelectRegion::picked(int32_t blockId) {
  const Block& block = main_->ExpectBlock(blockId);
  if (!asksForColor(*main_, *selectGCType_)) {
    if (rulesOf(*main_).takesBlocks) answer(blockId);
  } else if (block.BlockType() == Block::BT_DEAL) {
    answer(selectGCType_ == Packet_GC::GC_SELECT_REGION ? block.Group() : -1);
  }
}

void SelectRegion::takeDown() {
  stop("CheckTime");
  if (goTimeCount_) goTimeCount_->setActive(false);
  if (const auto prompt = std::exchange(prompt_, nullptr)) prompt->Cancel();
  object().get<Block_Pick>()->end();
}

void SelectRegion::answer(int32_t choice) {
  const std::optional<int32_t> request = std::exchange(selectGCType_, std::nullopt);
  if (!request) return;
  const RegionRules& rules = rulesOf(*main_);
  switch (*request) {
    case Packet_GC::GC_SELECT_REGION:
      Send_CG_SELECT_REGION(asksForColor(*main_, *request) ? choice : -1);
      break;
    case Packet_GC::GC_SELECT_TELEPORT_CITY:
      Send_CG_SELECT_TELEPORT_CITY(choice);
      break;
    case Packet_GC::GC_SELECT_CHARM_BLOCK:
      Send_CG_SELECT_CHARM_BLOCK(choice);
      break;
    case Packet_GC::GC_SELECT_BLOCK_WHEN_START_TURN:
      Send_CG_SELECT_BLOCK_WHEN_START_TURN(choice);
      break;
    case Packet_GC::GC_SELECT_BLOCK:
    case Packet_GC::GC_SELECT_CONCERT_BLOCK:
      if (choice != -1 || !rules.isAskedByButton) Send_CG_SELECT_BLOCK(choice);
      if (choice != -1 && rules.isAskedByButton) main_->OnIngameEvent(Define::INGAME_EVENT::CG_SELECT_BLOCK);
      break;
    default:
      break;
  }

  ingame_popup_manager& popups = ingame_popup_manager::of(*main_);
  if (popups.CurPopupType() == TYPE::SELECT_CHARM && popups.CurPopupObject() && !rules.keepsCharmOpen)
    popups.CurPopupObject()->Cancel();
  if (rules.isAskedByButton) SkillCardHud::of(*main_)->OnClick_Cancel();
  takeDown();
}
