#include "match/aiming/target_picker.h"

#include "core/sound_manager.h"
#include "engine/input.h"
#include "items/icons/item_parts.h"
#include "match/aiming/block_pick.h"
#include "match/aiming/select_prompts.h"
#include "match/board/match_stage.h"
#include "match/board/shared_places.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/effects/block_highlight.h"
#include "match/effects/toll_labels.h"
#include "match/goods/goods_view.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/pieces/ingame_character.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/events.h"
#include "widgets/measure.h"

using engine::Routine;
using EType = SkillCardHud::EType;
using Kind = Targets::Kind;
using enum TargetPicker::SKILL_PICK_PHASE;

namespace {

const engine::ComponentClass<TargetPicker> registered{"TargetPicker"};
const MatchView<TargetPicker> matchView{ViewOrder::targetPicker};

std::string promptFor(const ingame_main& main, const Targets& targets, EType kind) {
  if (targets.players.size() == 1)
    return strings().Format("aim_tap_player", {main.ExpectPlayer(targets.players.front()).NickName()});
  if (targets.arePlayers())
    return strings().GetString(kind == EType::GameMapItem ? "select_char_use_item" : "s2350");
  if (targets.kind == Kind::colors) return strings().GetString("aim_tap_colour");
  if (targets.blockType == BoardBlock::BT_DEAL) return strings().GetString("aim_tap_city");
  return strings().GetString(targets.blockType == BoardBlock::BT_RESORT ? "aim_tap_resort" : "aim_tap_block");
}

// Whose figure has just been tapped on the board; else nobody. Those on one block stand close together.
int64_t tappedFigure(const MatchStage& stage) {
  int64_t tapped = ingame_main::nobody;
  for (const engine::Touch& touch : engine::Input::get().touches()) {
    if (touch.phase != engine::TouchPhase::began || widget::Events::get().handling()) continue;
    float nearest = 0.5f;  // of the figure's height, from its middle
    for (const auto& player : stage.main()._players) {
      const auto piece = stage.GetIngameCharacter(player->PlayerID());
      const auto camera = piece ? engine::Camera::ofLayer(piece->object().layer()) : nullptr;
      const auto head = camera ? util::FindChildRecursive(piece->object(), "mark_mount") : nullptr;
      if (!head) continue;
      const engine::Vec2 feet(camera->worldToScreen(placeOfFigure(*piece)));
      const float height = camera->worldToScreen(head->worldPosition()).y - feet.y;
      const float distance = (touch.position - feet - engine::Vec2(0, height / 2)).length() / height;
      if (distance < nearest) {
        nearest = distance;
        tapped = player->PlayerID();
      }
    }
  }
  return tapped;
}

}  // namespace

// The choices for one script. Each pick() has its own, because a cancelled one may wait for its next frame
// while another begins.
struct TargetPicker::Round {
  Aim aim;
  bool isCancelled = false;
  PickOptions options;
  engine::Ref<popup_select_block_timer> timer;
};

PickOptions PickOptions::ofMapAbility(EType kind) {
  PickOptions options{.kind = kind, .rules = {.words = TargetRules::Words::mapAbility}};
  if (!SkillCardHud::IsActiveSkillCancelButtonMap(kind)) options.withoutCancelBar = {Kind::blocksInRange};
  return options;
}

void TargetPicker::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().loaded.listen(*this,
                               [this] { hand().cancelled.listen(*this, [this](const auto&) { drop(); }); });
}

void TargetPicker::update() {
  if (round_ && round_->options.isOver && round_->options.isOver()) hand().OnClick_Cancel();
  // Putting a quest's scroll away clears `busy` without telling `cancelled`.
  if (round_ && !hand().busy) drop();
  if (skillPickPhase_ != CHAR_PICK) return;
  if (const auto panel = object().get<MatchHud>()->Of(tappedFigure(*stage_))) panel->Onclick_PlayerHUD();
}

SkillCardHud& TargetPicker::hand() const { return *SkillCardHud::of(stage_->main()); }

engine::Task<std::optional<Aim>> TargetPicker::pick(std::vector<SKILL_SCRIPT> script, PickOptions asked) {
  drop();
  const auto round = std::make_shared<Round>(Round{.options = std::move(asked)});
  const PickOptions& options = round->options;
  round_ = round;
  hand().busy = options.kind;
  hand().ProcessSkillCardActive();  // the cards make room for the board

  std::erase_if(script, std::not_fn(IsPickRow));
  for (const SKILL_SCRIPT& row : script) {
    if (options.OnPickEnter) options.OnPickEnter();
    Targets targets;
    try {
      targets = targetsOf(stage_->main(), row, options.rules, round->aim);
    } catch (const std::logic_error& error) {
      engine::logError(std::string("Nothing can be aimed at: ") + error.what());
      hand().OnClick_Cancel();
      co_return std::nullopt;
    }
    const bool isChosen = targets.arePlayers() ? round->aim.playerId != -1 : round->aim.blockId != -1;
    if (isChosen || (targets.arePlayers() && targets.players.empty())) continue;
    if (std::ranges::count(options.withoutCancelBar, targets.kind) == 0)
      hand().SetActiveHudMySkillCancel(true, options.kind);
    hand().SetActiveEmptyClick(false);
    say(options, targets);
    if (targets.arePlayers())
      co_await pickPlayer(*round, targets);
    else
      co_await pickBlock(*round, targets, options.isTimed && targets.kind != Kind::blocksInRange);
    if (round->isCancelled) co_return std::nullopt;
    items::hide(hand()._goSelectTargetAlert);
  }

  round_ = nullptr;
  hand().busy.reset();
  hand().SetActiveEmptyClick(false);
  hand().SetActiveHudMySkillCancel(false);
  co_return round->aim;
}

void TargetPicker::drop() {
  const auto round = std::exchange(round_, nullptr);
  if (!round) return;
  round->isCancelled = true;
  if (round->timer) round->timer->SimpleCancel();
  items::hide(hand()._goSelectTargetAlert);
  const SKILL_PICK_PHASE phase = std::exchange(skillPickPhase_, NONE_PICK);
  if (phase == CHAR_PICK) VisibleUIPlayerSelect({});
  if (phase == BLOCK_PICK) giveBoardBack();
}

// --- what the player is told

void TargetPicker::say(const PickOptions& options, const Targets& targets) {
  const auto& banner = hand()._goSelectTargetAlert;
  if (!banner) return;
  banner->setActive(options.isPrompted);
  writePart(banner, "Label",
            options.prompt.empty() ? promptFor(stage_->main(), targets, options.kind) : options.prompt);
  showPart(banner, "eff_delay", targets.arePlayers() && options.kind != EType::GameMapItem);
  showPart(banner, "effect", !options.effect.empty());
  writePart(banner, "txt_effect", options.effect);
  placePrompt(targets.blocks);
}

// It stands inside the ring of blocks. Some maps have blocks there, too; then it stands above them.
void TargetPicker::placePrompt(const std::vector<int32_t>& blocks) const {
  constexpr float inside = 60, above = 226;
  engine::Object& banner = *hand()._goSelectTargetAlert;
  banner.setPosition({0, inside});
  const widget::Bounds box = widget::worldBounds(banner);
  const bool isInTheWay = std::ranges::any_of(blocks, [&](int32_t id) {
    const auto region = stage_->GetRegion(id);
    const engine::Vec3 spot = region ? widget::seenFrom(region->worldPosition(), *region, banner) : box.max;
    return spot.x > box.min.x && spot.x < box.max.x && spot.y > box.min.y && spot.y < box.max.y;
  });
  if (isInTheWay) banner.setPosition({0, above});
}

// --- a player

Routine TargetPicker::pickPlayer(Round& round, Targets targets) {
  std::vector<int64_t>& candidates = targets.players;
  VisibleUIPlayerSelect(candidates);
  skillPickPhase_ = CHAR_PICK;
  SoundManager::Play({.soundName = "Sound/Voice_Ingame_SkillCharacterSelect"});
  const auto isOut = [this](int64_t id) { return stage_->main().ExpectPlayer(id).Bankruptcy; };
  while (!round.isCancelled && round.aim.playerId == -1) {
    if (std::erase_if(candidates, isOut) > 0) {
      if (candidates.empty()) co_return hand().OnClick_Cancel();
      VisibleUIPlayerSelect(candidates);
    }
    co_await engine::nextFrame();
  }
}

void TargetPicker::SetSkillTargetPlayerId(int64_t playerID) {
  if (skillPickPhase_ != CHAR_PICK) return;
  SoundManager::Play({.soundName = "Sound/FX_Skill_Character"});
  round_->aim.playerId = playerID;
  skillPickPhase_ = NONE_PICK;
}

void TargetPicker::closePlayerChoice() {
  if (skillPickPhase_ != CHAR_PICK) VisibleUIPlayerSelect({});
}

void TargetPicker::VisibleUIPlayerSelect(const std::vector<int64_t>& candidates) {
  const ingame_main& main = stage_->main();
  if (!candidates.empty()) {
    SendOnceInTurn_CG_SHARED_STATUS(*stage_, "INGAME_STATUS_ALERT_SKILL_TARGET_PLAYER");
    stage_->object().get<GoodsView>()->ShowUserGoodsInfo(false);
  }
  for (const auto& player : main._players) {
    const auto panel = object().get<MatchHud>()->Of(player->PlayerID());
    if (!panel) continue;
    const bool isCandidate = std::ranges::count(candidates, player->PlayerID()) > 0;
    // When the time for the choice is over, the turn may already be somebody else's: that panel stays bright.
    const bool hasTurn = player->PlayerID() == main._currentTurnUserId;
    if (player.get() != main.Viewer()) panel->ChangeDark(!isCandidate && !hasTurn);
    panel->start(panel->MovePlayerHUDForSkill(isCandidate));
  }
}

// --- a block

Routine TargetPicker::pickBlock(Round& round, Targets targets, bool isTimed) {
  Block_Pick& board = *object().get<Block_Pick>();
  BlockHighlight& highlight = *object().get<BlockHighlight>();
  board.takeBoard();
  std::vector<int32_t> others;
  for (const auto& block : stage_->main()._blocks)
    if (std::ranges::count(targets.blocks, block->Id()) == 0) others.push_back(block->Id());
  if (targets.kind == Kind::blocksInRange)
    highlight.frame(targets.blocks, true);
  else if (targets.kind == Kind::colors)
    highlight.VisibleDealBlockLineWithColor(true, others);
  else
    highlight.VisibleBlockLine({.exclude = others}, true);

  const std::string& status = round.options.blockStatus;
  if (!status.empty()) SendOnceInTurn_CG_SHARED_STATUS(*stage_, status);
  skillPickPhase_ = BLOCK_PICK;
  SoundManager::Play({.soundName = "Sound/Voice_Ingame_SkillBlockSelect"});
  board.begin([this](int32_t blockId) { round_->aim.blockId = blockId; });
  if (isTimed) round.timer = popup_select_block_timer::open(stage_->main());
  co_await engine::until([&] {
    return round.isCancelled || round.aim.blockId != -1 || (round.timer && !round.timer->IsShow());
  });
  if (round.isCancelled) co_return;
  if (const auto timer = std::exchange(round.timer, nullptr)) timer->SimpleCancel();
  skillPickPhase_ = NONE_PICK;
  giveBoardBack();
}

void TargetPicker::giveBoardBack() const {
  object().get<Block_Pick>()->end();
  object().get<TollLabels>()->ShowBlockTollUIByDice(true);
}
