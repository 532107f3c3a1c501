// What is seen on the board when money moves, by why it does. The money's own flight is the panels' affair.
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/block_attacher.h"
#include "match/buffs/character_buff_effects.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/status_marks.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/character_buffs.h"
#include "match/core/map_rules.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/effects/cause_effects.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_money.h"
#include "text/bitmap_money.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Routine;
using Block = BoardBlock;

namespace {

constexpr double leadTime = 0.1;  // seconds by which an effect begins before its money

class MoneyEffects : public engine::Component {
 public:
  void created() override;

 private:
  Routine announce(MoneyAnnounced move);
  Routine dropBomb(int32_t blockId);
  Routine settleBossBet(MoneyAnnounced move);
  void accompany(const MoneyMoves& move);
  Routine showOnce(int64_t playerID, std::string effect);
  Routine beforeToll(P_GC_PAY_TOLL p);
  Routine callCars(P_GC_PAY_TOLL p);
  void showTax(const P_GC_PAY_TAX& p);

  Pending onPiece(int64_t playerID, std::string effect, int slot = 0, buffEffect_control::How how = {}) const;
  // Plays the effect unless it is seen already: several players may pay the same one.
  void onPieceOnce(int64_t playerID, const std::string& effect) const;
  int32_t blockUnder(int64_t playerID) const;
  int32_t buffOf(int64_t playerID) const;

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
};
const MatchView<MoneyEffects> view{ViewOrder::moneyEffects};

void MoneyEffects::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->at<MoneyAnnounced>(*this, &MoneyEffects::announce);
  main_->at<MoneyMoves>(*this, &MoneyEffects::accompany);
  main_->before<P_GC_MOVE_MONEY_SIMULTANEOUSLY>(*this, [this](const P_GC_MOVE_MONEY_SIMULTANEOUSLY& p) {
    return showCause(*stage_, dealCauses(), p.causeType, {.to = p.toIdList[0]});
  });
  main_->before<P_GC_PAY_TOLL>(*this, &MoneyEffects::beforeToll);
  main_->before<P_GC_PAY_TAX>(*this, &MoneyEffects::showTax);
  main_->after<P_GC_CHANGE_BUYOUT_COUNT>(*this, [this](const P_GC_CHANGE_BUYOUT_COUNT& p) {
    if (const auto alerts = stage_->GetCharAlert(p.playerID); alerts && p.causeType == cause::doubleBuyout)
      alerts->OnShowItemAlert("INGAME_ALERT_ITEM_STATUS_2TAKEOVER");
  });
}

Pending MoneyEffects::onPiece(int64_t playerID, std::string effect, int slot,
                              buffEffect_control::How how) const {
  const auto effects = stage_->GetCharEffect(playerID);
  return effects ? effects->StartBuffEffect(std::move(effect), slot, std::move(how)) : Pending();
}

void MoneyEffects::onPieceOnce(int64_t playerID, const std::string& effect) const {
  const auto effects = stage_->GetCharEffect(playerID);
  if (effects && !effects->IsShown(0, effect)) effects->StartBuffEffect(effect);
}

int32_t MoneyEffects::blockUnder(int64_t playerID) const {
  const Player* player = main_->GetPlayer(playerID);
  return player ? player->CurrentBlockId() : -1;
}

int32_t MoneyEffects::buffOf(int64_t playerID) const {
  const Player* player = main_->GetPlayer(playerID);
  return player ? player->GetBuffInfo().buffType : BUFF_TYPE::BFT_NONE;
}

// --- before a transfer

Routine MoneyEffects::announce(MoneyAnnounced move) {
  if (isDrawnSkill(*main_, move.causeType)) {
    const bool isFromBank = move.fromId == -1;
    onPiece(isFromBank ? move.toId : move.fromId,
            isFromBank ? "eff_skill_Draw_Get_Vey" : "eff_skill_Draw_Steal_All");
    co_return;
  }
  switch (move.causeType) {
    case SKILL_TYPE::ST_STEAL_WEALTH:
      if (main_->IsExistBlock(
              [&](const Block& one) { return one.Owner() == move.fromId && !isThemePlace(one); }))
        onPiece(move.fromId, "eff_skill_StealWealth");
      co_await engine::seconds(leadTime);
      break;
    case SKILL_TYPE::ST_BIRTH_DAY_PARTY:
      if (const auto host = stage_->GetCharEffect(move.toId);
          host && !host->IsShown(0, "eff_skill_Birthday_Party")) {
        host->StartBuffEffect("eff_skill_Birthday_Party");
        co_await engine::seconds(leadTime);
      }
      break;
    case SKILL_TYPE::ST_OLD_LOTTERY_TICKET:
      onPiece(move.toId,
              move.causeValue == 1 ? "Eff_skill_OldLotteryTicket2" : "Eff_skill_OldLotteryTicket1");
      co_await engine::seconds(leadTime);
      break;
    case SKILL_TYPE::ST_SIDE_ONE_SHOT:
      onPieceOnce(move.toId, "eff_skill_SideOneShot_1");
      onPiece(move.fromId, "eff_skill_SideOneShot_2");
      break;
    case cause::buff(BUFF_TYPE::BFT_FINAL_BLOW):
    case cause::buff(BUFF_TYPE::BFT_SLEEP_WALKING):
      // The money waits for the blow on this block.
      if (const int32_t here = blockUnder(move.toId); main_->GetBlock(here))
        co_await util::WaitParticleEffectAlive(
            BlockBuffEffectAttacher::on(*stage_, here).GetBuffEffectObject(move.causeType - cause::buff(0)));
      break;
    case cause::buff(BUFF_TYPE::BFT_SECRET_BOMB):
      co_await dropBomb(move.causeValue);
      break;
    case cause::bossBet:
    case cause::bossBetAgain:
      co_await settleBossBet(move);
      break;
    default:
      co_await showCause(
          *stage_, moneyCauses(), move.causeType,
          {.from = move.fromId, .to = move.toId, .block = move.causeValue, .start = blockUnder(move.fromId)});
  }
}

Routine MoneyEffects::dropBomb(int32_t blockId) {
  MatchToasts& toasts = MatchToasts::of(*main_);
  toasts.start(toasts.ShowCommonToast("bft_secret_bomb_title", "bft_secret_bomb_desc", 2));
  const auto bomb = keptOnBlock(*stage_, blockId, "eff_applebomb");
  co_await util::WaitAnimation(bomb, "ingame_applebomb");
  if (bomb) bomb->destroyNow();
}

// A raid's boss has bet on coming to a city of its opponents. `causeValue` is 1 when it has won.
Routine MoneyEffects::settleBossBet(MoneyAnnounced move) {
  const bool isWon = move.causeValue == 1;
  const Block* here = main_->GetBlock(blockUnder(move.toId));
  for (const auto& block : main_->_blocks)
    if (isOpponentsCity(*block, move.toId) && !(isWon && block.get() == here))
      BlockBuffEffectAttacher::on(*stage_, block->Id()).ClearBuffEffect(BUFF_TYPE::BFT_BET_WINNIG_MOVE);
  if (!isWon) {
    if (const auto effects = stage_->GetCharEffect(move.toId)) effects->ClearBuffEffect(1, BetMarks::onPiece);
    co_return;
  }
  co_await onPiece(move.toId, BetMarks::onPiece);
  if (here && isOpponentsCity(*here, move.toId))
    BlockBuffEffectAttacher::on(*stage_, here->Id())
        .StartBuffEffect(BUFF_TYPE::BFT_BET_WINNIG_MOVE, BetMarks::strikesCity);
  co_await engine::seconds(leadTime);
  onPiece(move.fromId, BetMarks::strikesPiece, 1);
}

// --- while it moves

void MoneyEffects::accompany(const MoneyMoves& move) {
  start(showCause(*stage_, transferCauses(), move.causeType, {.from = move.fromId, .to = move.toId}));
  switch (move.causeType) {
    case cause::buff(BUFF_TYPE::BFT_BAN_PASS_BY):
      start(showOnce(move.fromId, "eff_skill_YourStop_2"));
      break;
    case cause::buff(BUFF_TYPE::BFT_FUNDAGE_COLLECTION):
      start(showOnce(move.toId, "eff_skill_XmarsMoney_2"));
      break;
    case cause::buff(BUFF_TYPE::BFT_NAUGHTY_CAT):
      playClips(standingOn(*stage_, blockUnder(move.toId), BUFF_TYPE::BFT_NAUGHTY_CAT), shootingCat);
      // As large, and looking the same way, as the piece.
      if (const auto effects = stage_->GetCharEffect(move.fromId); effects && effects->CurBuffEffect(1))
        effects->CurBuffEffect(1)->setScale(effects->object().scale());
      break;
    default:
      break;
  }
  if (buffOf(move.fromId) == BUFF_TYPE::BFT_UNBEATABLE) onPiece(move.fromId, "eff_goods_VEYDefence");
}

Routine MoneyEffects::showOnce(int64_t playerID, std::string effect) {
  const auto effects = stage_->GetCharEffect(playerID);
  if (!effects) co_return;
  EnlargeBuffUI(*stage_, playerID);
  effects->StartBuffEffect(effect, 0, {.bAutoClear = false});
  if (const auto& shown = effects->CurBuffEffect())
    co_await engine::seconds(util::GetParticleEffectAliveTime(*shown));
  if (effects) effects->ClearBuffEffect(0, effect);
}

// --- tolls and taxes

Routine MoneyEffects::beforeToll(P_GC_PAY_TOLL p) {
  const int32_t buff = buffOf(p.playerID);
  if (isCurse(buff)) co_return EnlargeBuffUI(*stage_, p.playerID);
  switch (buff) {
    case BUFF_TYPE::BFT_UNBEATABLE:
      co_await onPiece(p.playerID, "eff_goods_VEYDefence");
      break;
    case BUFF_TYPE::BFT_TRINITY_FORCE:
      co_await onPiece(p.playerID, "eff_skill_trinity_force_3", 1);
      break;
    case BUFF_TYPE::BFT_MOVE_RANDOM_ON_CLEAR:
      onPiece(p.playerID, "eff_skill_RevengeOfRedizi_2");
      break;
    case BUFF_TYPE::BFT_APPLY_TOLL_DECREASE:
      EnlargeBuffUI(*stage_, p.playerID);
      onPiece(p.playerID, "eff_skill_Discount_Coupon_2");
      break;
    case BUFF_TYPE::BFT_SHIPWRECK:
      if (main_->_currentTurnUserId != p.playerID) co_return co_await callCars(p);
      EnlargeBuffUI(*stage_, p.playerID);
      onPiece(p.playerID, "eff_skill_Shipwreck");
      break;
    default:
      co_await callCars(p);
  }
}

// Transceivers on the receiver's blocks send a car to the block where the toll is paid.
Routine MoneyEffects::callCars(P_GC_PAY_TOLL p) {
  using enum BUFF_TYPE::Type;
  const bool isBetter = cause::isAnyOf(p.causeType, {cause::buff(BFT_GR4_RADIO_TRANSCEIVER),
                                                     cause::buff(BFT_GR4_RADIO_TRANSCEIVER_REINFORCE)});
  if (!isBetter && !cause::isAnyOf(p.causeType, {cause::buff(BFT_RADIO_TRANSCEIVER),
                                                 cause::buff(BFT_RADIO_TRANSCEIVER_REINFORCE)}))
    co_return;
  const auto drive = [&](int32_t blockId, std::string_view part, std::string_view other) -> Pending {
    const auto car = keptOnBlock(*stage_, blockId, "eff_skill_signal_car");
    showPart(car, other, false);
    return car ? util::DelayDeactiveByEffectAlive(car->find(part)) : Pending();
  };
  const int32_t transceiver = p.causeType - cause::buff(0);
  Pending last;
  for (const auto& block : main_->_blocks) {
    const BUFF_INFO* buff = block->GetBuffControl().GetBuffByType(transceiver);
    if (!buff || buff->triggerPlayerId != p.toId || block->Id() == p.currentBlockID) continue;
    last = drive(block->Id(), "start", "arrive");
    const auto signal = keptOnBlock(*stage_, block->Id(), lookOfBuff(transceiver)->objectName());
    if (!signal) continue;
    signal->setActive(true);
    for (size_t i = 0; !isBetter && i < signal->childCount(); ++i)
      signal->child(i).setActive(signal->child(i).name() == "start");
  }
  co_await last;
  drive(p.currentBlockID, "arrive", "start");
}

void MoneyEffects::showTax(const P_GC_PAY_TAX& p) {
  const auto alerts = stage_->GetCharAlert(p.playerID);
  if (!alerts) return;
  if (isTaxExempt(*main_, p)) {
    alerts->OnShowAlert("INGAME_STATUS_ALERT_TAX_EXEMPTION", 2.0f);
    return;
  }
  const bool isForAll = themeTrait<MapRules>(*main_).taxesWithoutBuildings;
  const auto alert = alerts->OnShowAlert(isForAll ? "INGAME_ALERT_TAX_RAID" : "INGAME_ALERT_TAX", 3.0f);
  writePart(alert, "text_money", text::bitmapMoney(p.originalAmount));
  writePart(alert, "text_money_tax", text::bitmapMoney(p.baseTax));
  writePart(alert, "text_block_num", std::to_string(p.buildingCount));
  showPart(alert, "text_money_tax", !isForAll);
  showPart(alert, "question_mark", isForAll);
  showPart(alert, "CHARACTER_BENEFIT", false);

  const bool isFree = p.curAmount <= 0;
  const bool isDefended = isFree && p.causeType == cause::buff(BUFF_TYPE::BFT_UNBEATABLE);
  const bool isReduced = isFree ? p.causeType == cause::taxDiscount : p.discountValue > 0;
  showPart(alert, "TAX_DISCOUNT", isReduced);
  if (isReduced && alert) playClips(alert->findDeep("TAX_DISCOUNT"), "ingame_item_in");
  showPart(alert, "SPECIAL_BENEFIT", isFree && !isReduced && !isDefended);
  if (!isFree && p.causeType == cause::goodsLowerTax) onPiece(p.playerID, "eff_goods_Tax", 1);
  if (isDefended) onPiece(p.playerID, "eff_goods_VEYDefence");
}

}  // namespace
