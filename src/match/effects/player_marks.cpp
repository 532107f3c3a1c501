#include "match/effects/player_marks.h"

#include "data/records/rows_goods.h"
#include "engine/assets.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/effect_paths.h"
#include "match/core/match_views.h"
#include "match/goods/goods_items.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const engine::ComponentClass<PlayerMarks> registered{"PlayerMarks"};
const MatchView<PlayerMarks> matchView{ViewOrder::playerMarks};

constexpr std::string_view ofGoods(int32_t goodsType) {
  constexpr int32_t worldTour = 2000, invalidateBuyout = 2001, bettingSummon = 2002;
  if (goodsType == invalidateBuyout) return takeOverFailure;
  if (goodsType == worldTour) return "eff_char_ability_tour";
  return goodsType == bettingSummon ? "eff_char_ability_blackhole" : std::string_view();
}

Routine appearAndLoop(Ref<Object> mark, std::string clip) {
  co_await util::WaitAnimation(mark, clip + "_appear");
  util::WaitAnimation(mark, clip + "_loop");
}

}  // namespace

engine::Pending markAsTarget(MatchStage& stage, int64_t playerID) {
  lightUpPanel(stage, playerID);
  const auto effects = stage.GetCharEffect(playerID);
  return effects ? effects->StartBuffEffect("eff_skill_target_character") : engine::Pending();
}

engine::Pending playOnPiece(const ingame_character& piece, const std::string& effect) {
  return util::DelayDeactiveByEffectAlive(childFrom(piece.object(), effect, effectPath(effect)));
}

void PlayerMarks::created() {
  stage_ = object().get<MatchStage>();
  stage_->OnPassRegion.listen(
      *this, [this](int32_t blockId, int64_t playerID) { TrickStarTargetEffect(playerID, blockId); });
  stage_->arrived.listen(*this, [this](int64_t playerID) { ClearTrickStarTarget(playerID); });
}

void PlayerMarks::SetTrickStarTargets(int64_t playerID, const std::vector<int32_t>& blocks) {
  ClearTrickStarTarget(playerID);
  const int32_t here = stage_->main().ExpectPlayer(playerID).CurrentBlockId();
  for (int32_t order = 1; const int32_t block : blocks) {
    if (block == here)
      showOrder(block, order);
    else
      AddTrickStarTarget(playerID, block, order);
    ++order;
  }
}

std::vector<PlayerMarks::TrickStarTarget> PlayerMarks::GetTrickStarTarget(int64_t playerID) const {
  const auto found = listTrickStarTarget_.find(playerID);
  return found == listTrickStarTarget_.end() ? std::vector<TrickStarTarget>() : found->second;
}

void PlayerMarks::TrickStarTargetEffect(int64_t playerID, int32_t blockId) {
  for (const auto& [marked, order] : GetTrickStarTarget(playerID))
    if (marked == blockId) showOrder(blockId, order);
}

void PlayerMarks::showOrder(int32_t blockId, int32_t order) {
  const auto region = stage_->GetRegion(blockId);
  const auto place = region ? region->find("block_ani") : nullptr;
  const auto mark = place ? childFrom(*place, std::string(orderMark) + std::to_string(order),
                                      "Effect/Prefab/ingame/eff_number_order")
                          : nullptr;
  if (!mark) return;
  mark->setPosition({});
  mark->setActive(true);
  start(appearAndLoop(mark, "eff_number_order_0" + std::to_string(order)));
}

Routine PlayerMarks::StartStealBlockBuffEffect(int64_t playerID) {
  const auto effects = stage_->GetCharEffect(playerID);
  if (!effects) co_return;
  co_await effects->StartBuffEffect("eff_skill_Robbery_1");
}

Routine PlayerMarks::ShowCharSpecialAbility(int64_t playerID, const ITEM_GOODS* goods) {
  const auto hud = stage_->GetHUD(playerID);
  if (const auto banner = hud ? hud->find("CharacterSpecialAbilityAlert") : nullptr) {
    writePart(banner, "Name", text::of(goods->name.view()));
    writePart(banner, "Desc", shortTextOf(stage_->main().ExpectPlayer(playerID), *goods));
    banner->setActive(true);
    co_await util::WaitAnimation(banner, "ingame_char_skill_in");
    co_await util::WaitAnimation(banner, "ingame_char_skill_out");
    if (banner) banner->setActive(false);
  }
  const std::string effect(ofGoods(goods->type));
  const auto piece = stage_->GetIngameCharacter(playerID);
  if (!piece || effect.empty()) co_return;
  playOnPiece(*piece, effect);
}
