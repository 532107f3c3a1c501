/*
 * Subscribes to the moments and messages about equipment and shows each of them on the panel of
 * the player concerned, in a list, or on the strip while that is visible. Handlers that return a
 * routine or a Pending let the sender wait until the animation has ended; the others only refresh
 * what is on screen. Counts are read from the Player and not changed here. The view keeps the two
 * displays it makes on first need, and the card that caused a recount until that card can be
 * named: right after the list, or from hideStream() when the strip was up.
 */
#include "match/goods/goods_view.h"

#include "data/records/define.h"
#include "data/records/skill_type.h"
#include "data/records/user_equip.h"
#include "engine/assets.h"
#include "items/owned/skill_card.h"
#include "match/board/match_stage.h"
#include "match/buffs/imprint_alerts.h"
#include "match/cards/card_director.h"
#include "match/core/match_views.h"
#include "match/goods/goods_lists.h"
#include "match/goods/player_goods.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_talk.h"
#include "rules/item_locks.h"
#include "text/text_of.h"

using engine::Pending;
using engine::Ref;
using engine::Routine;
using StreamType = UIUpdateGoodsCountStream::StreamType;

namespace {

const engine::ComponentClass<GoodsView> registered{"GoodsView"};
const MatchView<GoodsView> view{ViewOrder::goods};

// Both bounds belong to the range, so a cause equal to either index still counts as a mastery.
bool isMastery(int32_t causeType) {
  return causeType >= Define::START_MASTERY_IDX_FOR_CAUSE && causeType <= Define::END_MASTERY_IDX_FOR_CAUSE;
}

// The first call instantiates the template under the UI root and stores the component in the
// caller's reference; later calls find the reference set and return the same display. It must
// therefore be given the member itself and not a copy.
template <class Display>
Display& madeOnce(Ref<Display>& display, const MatchStage& stage) {
  if (!display) {
    const auto made =
        engine::assets::instantiate(Display::templatePath, stage._uiRoot->find("Anchor/Panel").get());
    display = made->template getOrAdd<Display>();
  }
  return *display;
}

}  // namespace

void GoodsView::created() {
  stage_ = object().get<MatchStage>();
  main_ = stage_->main();
  const ingame_main& main = *main_;
  // The panel is added to the HUD here. A player without a HUD gets none, so of() can return null
  // and its callers test for that.
  main.joined.listen(*this, [this](const Player& player) {
    if (const auto hud = stage_->GetHUD(player.PlayerID()))
      hud->getOrAdd<PlayerGoods>().Init(*stage_, player);
  });
  main.showState.listen(*this, &GoodsView::showState);
  stage_->tollsShown.listen(*this, [this](bool areShown) { ShowUserGoodsInfo(areShown); });
  // The moment does not say whose goods have changed, so the slots of all players are refreshed.
  main.at<GoodsChanged>(*this, [this](GoodsChanged) {
    for (const auto& player : main_->_players)
      if (const auto panel = of(player->PlayerID())) panel->HUDGoods().UpdateGoodsActiveCount();
  });

  // Holds up the sender of GoodsAboutToRun until the popup has been decided, so the goods do not
  // start to work before that.
  main.at<GoodsAboutToRun>(*this, &GoodsView::waitForDecision);
  main.at<GoodsAlert>(*this, [this](const GoodsAlert& alert) {
    const auto panel = of(alert.playerID);
    return panel ? panel->ShowGoodsAlert(alert) : Pending();
  });
  main.at<GoodsDefend>(*this, &GoodsView::announceDefence);
  main.at<GoodsRecounted>(*this, &GoodsView::showRecount);
  // An index above 0 marks a slot to show as sealed. While the strip is not visible, addToStream()
  // drops the entry.
  main.after<P_GC_UPDATE_SEAL_GOODS>(*this, [this](const P_GC_UPDATE_SEAL_GOODS& p) {
    for (int32_t slot = 0; slot < goodsSlots; ++slot)
      if (p.sealGoodsIndex[slot] > 0) UpdateSealGoodsStream(p.playerID, slot);
  });
  main.after<P_GC_CHANGE_GOODS_SLOT>(*this, [this](const P_GC_CHANGE_GOODS_SLOT& p) {
    if (const auto panel = of(p.playerID)) panel->ChangeGoodsMainToSub(p.fromGoodsSlotId, p.toGoodsSlotId);
  });
  using RateDecrease = P_GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO;
  main.after<RateDecrease>(*this, [this](const RateDecrease& p) {
    if (const auto panel = of(p.targetPlayerId); panel && isMastery(p.causeType))
      panel->Play_MasteryDecreaseRate(p.userGoodsActiveRateDecreaseInfo.goodsId);
  });
  main.after<P_GC_SHARED_STATUS>(
      *this, [this](const P_GC_SHARED_STATUS& p) { changeShield(p.playerID, p.status.view()); });
}

Ref<PlayerGoods> GoodsView::of(int64_t playerID) const { return PlayerGoods::of(*stage_, playerID); }

void GoodsView::showState() {
  const GoodsShields& shields = main_->notes<GoodsShields>();
  for (const auto& player : main_->_players)
    if (const auto panel = of(player->PlayerID())) {
      // Puts noted shields back on the pieces. The false for isBreak keeps a shield that is merely
      // absent from playing the breaking effect.
      panel->SetLoanPowerState(shields.againstLoans.contains(player->PlayerID()));
      panel->SetItemShield(shields.againstItems.contains(player->PlayerID()), false);
    }
}

void GoodsView::ShowUserGoodsInfo(bool bShow) const {
  for (const auto& player : main_->_players)
    if (const auto panel = of(player->PlayerID())) panel->HUDGoods().UpdateGoodsActiveCount(bShow);
}

// "ACTIVE_ITEM_SHIELD" notes the player and raises the shield. "DEACTIVE_ITEM_SHIELD" does not
// begin with "ACTIVE_", so it removes the note and lowers the shield; "BREAK_ITEM_SHIELD" does the
// same with the breaking effect. A status that is not listed below changes nothing.
void GoodsView::changeShield(int64_t playerID, std::string_view status) {
  const auto panel = of(playerID);
  // The return comes before the note, so a shield is noted only for a player who has a panel.
  if (!panel) return;
  GoodsShields& shields = main_->notes<GoodsShields>();
  const bool isUp = status.starts_with("ACTIVE_");
  const auto note = [&](std::set<int64_t>& shielded) {
    if (isUp)
      shielded.insert(playerID);
    else
      shielded.erase(playerID);
  };
  if (status == "ACTIVE_LOAN_POWER" || status == "DEACTIVE_LOAN_POWER") {
    note(shields.againstLoans);
    panel->SetLoanPowerState(isUp);
  } else if (status == "ACTIVE_ITEM_SHIELD" || status == "DEACTIVE_ITEM_SHIELD" ||
             status == "BREAK_ITEM_SHIELD") {
    note(shields.againstItems);
    panel->SetItemShield(isUp, status.starts_with("BREAK_"));
  }
}

// --- goods that run

Routine GoodsView::waitForDecision(GoodsAboutToRun) { co_await ingame_popup_manager::of(*main_).decided(); }

// Plays the edition banner and then the rare imprint, each awaited, before either side's alert.
// PlayerGoods::showWorn() leaves both out for defence alerts, so they are not played twice.
Routine GoodsView::announceDefence(GoodsDefend defence) {
  const WornGoods worn = findWorn(main_->ExpectPlayer(defence.playerID), defence.goods->itemInfoID);
  if (const auto panel = of(defence.playerID); panel && worn && ExtensionDefine::IsEdition(*worn.record))
    co_await panel->PlayEditionAnimation(text::of(defence.goods->name.view()));
  if (const auto center = prepareRareImprint(*stage_, defence.imprintId, defence.imprintLevel))
    co_await center->Play(*stage_);
}

// --- counts that a card or a mastery changes

Routine GoodsView::showRecount(GoodsRecounted told) {
  const Player& target = main_->ExpectPlayer(told.cause.targetPlayerId);
  // A recount told on the panel ends here, and its cause is not stored, so no card is named for
  // it.
  if (told.isOnPanel) co_return co_await ShowGoodsListAlert_ForgetOnTargetPlayerHUD(told.goods, target);
  co_await ShowGoodsListAlert(told.goods, target);
  // Until it has been named, the first card of a player stands for those that follow it.
  if (decreaseGoodsTriggerSkillInfo_.playerId != told.cause.playerId)
    decreaseGoodsTriggerSkillInfo_ = told.cause;
  // While the strip is up the card stays stored, and hideStream() names it once the strip has
  // gone.
  if (!isStreaming()) co_await CoPlayDecreaseGoodsTriggerSkill();
}

// Sends the same moment as a charge reported by the server, so it takes the same way to the panel.
// The count is read from the player, which works because the handler writes the new counts before
// it sends GoodsRecounted.
Pending GoodsView::showCharge(const Player& player, const ITEM_GOODS& row) const {
  const WornGoods worn = findWorn(player, row.itemInfoID);
  if (!worn) return {};
  return main_->moment(GoodsAlert{.playerID = player.PlayerID(),
                                  .goods = &row,
                                  .type = GOODS_ALERT_TYPE::CHARGE,
                                  .remainTime = activeCountOf(player, worn)});
}

// The list is taken by value because the routine still walks through it after it has been
// suspended. The player is a reference and must outlive the routine.
Routine GoodsView::ShowGoodsListAlert(std::vector<GoodsListAlertParam> goods, const Player& player) {
  if (isStreaming())
    UpdateGoodsListCountStream(goods, player);
  else if (!goods.empty())
    co_await madeOnce(list_, *stage_).Show(*main_, player, goods);
  // Charges are shown one after the other. An id without a row is passed over, and so is a charge
  // that left the count as it was.
  for (const GoodsListAlertParam& one : goods)
    if (one.itemGoods && alertTypeOf(*one.itemGoods) == GOODS_ALERT_TYPE::CHARGE && !one.isSameActiveCount)
      co_await showCharge(player, *one.itemGoods);
}

Pending GoodsView::ShowGoodsListAlert_ForgetOnTargetPlayerHUD(const std::vector<GoodsListAlertParam>& goods,
                                                              const Player& player) const {
  // A null itemGoods counts as false here, so this finds the first entry whose id has a row.
  const auto first = std::ranges::find_if(goods, &GoodsListAlertParam::itemGoods);
  const WornGoods worn = first == goods.end() ? WornGoods{} : findWorn(player, first->itemGoods->itemInfoID);
  const auto panel = of(player.PlayerID());
  // A worn that tests true also proves that first is not the end of the list, which the
  // dereference below relies on.
  if (!worn || !panel) return {};
  return alertTypeOf(*first->itemGoods) == GOODS_ALERT_TYPE::CHARGE
             ? showCharge(player, *first->itemGoods)
             : panel->ShowCountChange(worn, first->isMasteryProtection);
}

Routine GoodsView::CoPlayDecreaseGoodsTriggerSkill() {
  // The cause is taken out before the first wait. A second call then finds playerId -1 and
  // returns, and a cause that arrives during the animation is not wiped by this one.
  const auto info = std::exchange(decreaseGoodsTriggerSkillInfo_, {});
  if (info.playerId == -1 || !HeldCard{.skillId = info.causeSkillId}.row()) co_return;
  const auto card = SkillCard::Create(info.causeSkillId, -1);
  co_await object().get<CardTable>()->ShowSmallSkillCard(card, "decrease_goods_count");
  const auto effects = stage_->GetCharEffect(info.targetPlayerId);
  if (effects && HeldCard{.skillId = info.causeSkillId}.type() == SKILL_TYPE::ST_ORCHESTRA_FALL)
    co_await effects->StartBuffEffect("eff_Skill_TheSecondMovement_2");
}

// --- the strip

bool GoodsView::isStreaming() const { return stream_ && stream_->isVisible(); }

Routine GoodsView::showStream(int64_t playerID) {
  if (const Player* player = main_->GetPlayer(playerID))
    co_await madeOnce(stream_, *stage_).ShowAsync(*main_, *player);
}

// The card is named even if no strip was ever made, provided that a cause is stored.
Routine GoodsView::hideStream() {
  if (stream_) co_await stream_->HideAsync();
  co_await CoPlayDecreaseGoodsTriggerSkill();
}

// The eight slots share the strip's four places.
void GoodsView::addToStream(const Player& player, WornGoods worn, StreamType type,
                            bool isMasteryProtection) const {
  // Slot -1 stands for lent goods as well as for goods that were not found; neither has a place on
  // the strip.
  const auto goods = worn.slot >= 0 && isStreaming() ? goodsOf(player, worn) : nullptr;
  if (!goods) return;
  // Slot 6 goes to place 2, the same one as slot 2, while the cover is still looked up by the full
  // slot number.
  stream_->AddData(
      worn.slot % shownGoodsSlots,
      {type, goods, main_->IsMasteryAbilityGoodsCoverUp(worn.slot, player), isMasteryProtection});
}

void GoodsView::UpdateGoodsListCountStream(const std::vector<GoodsListAlertParam>& goods,
                                           const Player& player) const {
  for (const GoodsListAlertParam& one : goods)
    if (one.itemGoods)
      addToStream(player, findWorn(player, one.itemGoods->itemInfoID), StreamType::DECREASE_COUNT,
                  one.isMasteryProtection);
}

// An empty or invalid slot comes back from wornInSlot() as slot -1, and addToStream() then ignores
// it.
void GoodsView::UpdateSealGoodsStream(int64_t playerId, int32_t slotIndex) const {
  if (const Player* player = main_->GetPlayer(playerId))
    addToStream(*player, wornInSlot(*player, slotIndex), StreamType::SEAL);
}
