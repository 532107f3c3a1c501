/*
 * Plays on one player's HUD what their equipment does: alerts, edition banners, exchanges of
 * slots, changed counts, and the shields on the piece. Init() has to come first, since it sets the
 * stage, the player and the number that ends many clip names. Alerts may overlap and share one
 * card, so each showing takes a number from cardsShown_ and lets go of the card once a newer one
 * has come. Banners and exchanges queue instead, each waiting for the one before, and an exchange
 * also waits until no alert is running.
 */
#include "match/goods/player_goods.h"

#include "core/mlog.h"
#include "data/records/rows_character.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/broker.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/effect_paths.h"
#include "match/buffs/imprint_alerts.h"
#include "match/goods/goods_items.h"
#include "match/hud/ingame_hud.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/template_class.h"

using engine::Pending;
using engine::Ref;
using engine::Routine;
using enum GOODS_ALERT_TYPE::Type;

namespace {

const TemplateClass<PlayerGoods> registered{"PlayerGoods", "HUD_01"};

constexpr int32_t forcesDouble = 3;  // a type of goods
constexpr const char* repairEffect = "eff_goods_EmergencyRepair";

// What is seen on the piece as goods of a type begin to work.
std::string startEffectOf(int32_t goodsType) {
  // The first entry that lists the type wins. A type that is not listed gives an empty string, and
  // playAlert() then starts no effect.
  static const std::pair<const char*, std::vector<int32_t>> effects[] = {
      {"eff_goods_Double", {forcesDouble}},
      {"eff_goods_Discount_Coupon", {4}},
      {"eff_goods_CityGet", {6, 9, 41, 47}},
      {"eff_goods_TollUp", {7, 11, 19, 21, 46}},
      {"eff_goods_Double2", {10}},
      {"eff_goods_OneMore", {12, 36}},
      {"eff_goods_takeover", {13, 14, 38, 53}},
      {"eff_goods_money", {15, 16, 17, 23, 26}},
      {"eff_goods_moneymove", {18}},
      {"eff_goods_CityDown", {24}},
      {"eff_goods_ResortGet", {29}},
      {"eff_goods_jail", {30}},
      {"eff_goods_DiceControl", {31, 39, 45}},
      {"eff_goods_TakeoverShield", {32}},
      {"eff_goods_ItemGet", {35}},
      {"eff_goods_Clean", {42}},
      {"eff_goods_StealBuilding", {43}},
      {"eff_goods_Skill_Get", {56}},
      {"eff_goods_Block_Clean", {57}},
      {"eff_skill_Discount_Coupon_2", {61, 91}},
  };
  for (const auto& [effect, types] : effects)
    if (std::ranges::find(types, goodsType) != types.end()) return effect;
  return {};
}

// A card comes, one of its two faces tells what the goods do, and it goes.
struct CardClips {
  std::string in, face, transcended, out;
};
// HIGHLIGHT with number "02" gives "ingame_good_bonus_highlight_in_02", the face "main_highlight",
// "ingame_good_bonus_trans_highlight" and "ingame_good_bonus_highlight_out_02". DEFENCE_DEF comes
// in with its own nullity clip but goes out with the highlight one. The remaining types use clips
// without a number.
CardClips clipsOf(int32_t type, const std::string& number) {
  const std::string stem = "ingame_good_bonus_";
  if (type != HIGHLIGHT && type != DEFENCE_DEF) return {stem + "in", "main", stem + "trans", stem + "out"};
  const std::string kind = type == HIGHLIGHT ? "highlight" : "nullity";
  return {stem + kind + "_in_" + number, "main_highlight", stem + "trans_" + kind,
          stem + "highlight_out_" + number};
}

bool usesOldShields() { return tables().GetUiDefineValue(UIDefine::USE_OLD_SHIELD_EFFECT) >= 1; }

}  // namespace

Ref<PlayerGoods> PlayerGoods::of(const MatchStage& stage, int64_t playerID) {
  // The HUD is asked for only when the match knows the player. The result is null for an unknown
  // player, a missing HUD or a HUD without this panel.
  const auto hud = stage.main().GetPlayer(playerID) ? stage.GetHUD(playerID) : nullptr;
  return hud ? hud->get<PlayerGoods>() : nullptr;
}

void PlayerGoods::Init(MatchStage& stage, const Player& player) {
  stage_ = stage;
  player_ = player;
  const int32_t index = stage.GetHUDIndex(player.PlayerID());
  // HUD index 0 gives "01", the form in which the clip names carry it.
  number_ = "0" + std::to_string(index + 1);
  // The banner lies under the UI root and not under this panel. It may be missing, which
  // showEdition() tests for.
  editionHud_ = stage._uiRoot->find(
      text::format("{0}/alert_ranker_edition_hud{1}", UIIngameHud::anchorName(index), index + 1));
  HUDGoods().Initialize(stage.main(), player);
  if (const auto banner = object().find("CharacterSpecialAbilityAlert")) showPortrait(*banner, stage, player);
}

UIIngameGoodsHud& PlayerGoods::HUDGoods() const { return slots_->getOrAdd<UIIngameGoodsHud>(); }

bool PlayerGoods::isBlind(WornGoods worn) const {
  return stage_->main().IsMasteryAbilityGoodsCoverUp(worn.slot, *player_);
}

// --- alerts

Pending PlayerGoods::ShowGoodsAlert(const GoodsAlert& alert) { return start(playAlert(alert)); }

Routine PlayerGoods::playAlert(GoodsAlert alert) {
  // Counts the alerts in progress. showSwitch() waits for this to fall below 1, so each way out of
  // this routine has to reach the decrement at its end.
  ++waitShowGoodsAlert_;
  const ITEM_GOODS& row = *alert.goods;
  if (row.type == forcesDouble) co_await engine::seconds(2);  // until the dice lie
  // The effect on the piece is not awaited and runs beside the title or card.
  const auto effects = stage_->GetCharEffect(alert.playerID);
  if (const std::string effect = startEffectOf(row.type); effects && !effect.empty())
    effects->StartBuffEffect(effect);

  // Looked up only after the wait above, so the slot is the current one.
  const WornGoods worn = findWorn(*player_, row.itemInfoID);
  // Goods with a title show that title instead of a card. Goods that are neither worn nor lent
  // show nothing here.
  if (row.titleID > 0)
    co_await showTitle(row.titleID);
  else if (const auto goods = goodsOf(*player_, worn))
    co_await showWorn(alert, worn, goods);
  // Also when there was nothing to show: a change of owner waits for this.
  if (player_->IsImprintDeferredChangeBlock)
    engine::Broker::common().publish(EVENT_IMPRINT_DEFERRED_CHANGE_BLOCK{});
  --waitShowGoodsAlert_;
}

Routine PlayerGoods::showTitle(int32_t titleID) {
  const auto* title = tables().GetCharacterTitleInfo(titleID);
  if (!title) co_return;
  writePart(*titleAlert_, "Label", text::of(title->nameStrID.view()));
  writePart(*titleAlert_, "text_02", strings().GetCharacterTitleDesc(titleID));
  // A title without a background gets an empty path, which keeps the picture of an earlier title
  // from staying.
  const std::string_view ground = title->backgroundResource.view();
  util::GetComponent<widget::Texture>(*titleAlert_, "main/charcter_title")
      ->setPath(ground.empty()
                    ? ""
                    : StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::TITLE_BACKGROUND, ground));
  titleAlert_->setActive(true);
  co_await util::WaitAnimation(*titleAlert_, "ingame_character_title_bonus_in");
  co_await util::DelayDeactiveByAnimation(*titleAlert_, "ingame_character_title_bonus_out");
}

// A rare imprint is told in the middle of the screen before the card, any other by the panel after it.
Routine PlayerGoods::showWorn(GoodsAlert alert, WornGoods worn, std::shared_ptr<Goods> goods) {
  // For a defence the GoodsDefend moment has already told the edition and the rare imprint, so
  // both are left out here.
  const bool isDefence = alert.type == DEFENCE_ATTACK || alert.type == DEFENCE_DEF;
  if (!isDefence && goods->IsEdition()) co_await PlayEditionAnimation(goods->_name());
  const bool hasImprint = alert.imprintId > 0;
  const auto center = hasImprint ? prepareRareImprint(*stage_, alert.imprintId, alert.imprintLevel) : nullptr;
  if (hasImprint)
    MLog::Log(text::format("goodsId : {0} goodsAlertType : {1} imprintId : {2} imprintLevel : {3}",
                           goods->_id(), alert.type, alert.imprintId, alert.imprintLevel));
  if (center && !isDefence) co_await center->Play(*stage_);

  // A charge ends with the counter: it uses no card and tells no imprint on the panel.
  if (alert.type == CHARGE) {
    auto& counter = goodsCountItem_->getOrAdd<GoodsCountItem>();
    counter.Initialize(goods, previousCountOf(*player_, worn), alert.remainTime,
                       stage_->main().IsMasteryAbilityGoodsCoverUpCount(worn.slot, *player_));
    counter.SetBlind(isBlind(worn));
    co_return co_await counter.CoPlayAnimation();
  }
  co_await showCard(alert, goods, isBlind(worn));
  // A null center with an imprint means that it was not told in the middle, so the panel tells it
  // now, except on the side that was blocked.
  if (hasImprint && !center && alert.type != DEFENCE_ATTACK)
    co_await showImprintOnPanel(*stage_, alert.playerID, alert.imprintId);
}

void PlayerGoods::writeCard(const ITEM_GOODS& row, const GOODS_TRANSCEND_ABILITY* ability) const {
  // Both faces are written because the alert type decides later, in clipsOf(), which of them is
  // turned up.
  for (const std::string face : {"main", "main_highlight"}) {
    const auto info = card_->find(face + "/back/txt_info"), more = card_->find(face + "/back/txt_tran");
    writePart(info, "text_01", text::of(row.name.view()));
    writePart(info, "text_02", shortTextOf(*player_, row));
    // Without an ability the second text is not rewritten; turnCard() then plays the normal clip
    // instead of the transcended one.
    if (!ability) continue;
    writePart(more, "text_01", text::of(ability->ability_Name.view()));
    writePart(more, "text_02", strings().GetGoodsTranscendAbilityDesc(ability->ability_id));
  }
}

// Ends what an earlier alert may still be doing with the card.
void PlayerGoods::stopCard() {
  // showCard() starts the protection animation under this name, so an earlier one can be ended
  // before the card is used again.
  stop("protection");
  // Only the clips on the card itself and on children whose names begin with "main" are stopped;
  // other animations below the card run on.
  for (const auto& clips : card_->allInChildren<engine::ClipPlayer>(true))
    if (&clips->object() == &*card_ || clips->object().name().starts_with("main")) clips->stop();
  showPart(*slotInstance_, repairEffect, false);
}

Routine PlayerGoods::showCard(GoodsAlert alert, std::shared_ptr<Goods> goods, bool isBlind) {
  // If one alert takes 4 and a second takes 5 while the first still plays, the first wakes up,
  // sees that 4 is no longer the latest, and leaves the card alone.
  const uint32_t mine = ++cardsShown_;
  const auto* ability = tables()._goodsTranscendAbilityMap.find(alert.transcendAbilityId);
  stopCard();
  auto& square = showGoods(*goodsItem_, std::move(goods), isBlind);
  square.HideProtection();
  writeCard(*alert.goods, ability);
  card_->setActive(true);

  if (alert.type == DEFENCE_ATTACK) {
    // Not awaited, so the protection plays while the card goes out. The name lets stopCard() end
    // it.
    start(square.PlayProtectionCo(alert.isMasteryProtection, 1.166f), "protection");
    co_await util::WaitAnimation(*card_, "ingame_good_bonus_nullity_out_" + number_);
  } else {
    co_await turnCard(alert, ability);
  }
  // Hiding the card here without this test would take it away from the newer alert.
  if (mine != cardsShown_) co_return;
  square.HideProtection();
  card_->setActive(false);
}

// Ends early when a newer alert takes the card over.
Routine PlayerGoods::turnCard(GoodsAlert alert, const GOODS_TRANSCEND_ABILITY* ability) {
  constexpr int32_t emergencyRepair = 10;
  // Read before the first wait, so it is the number that showCard() has just taken. It is compared
  // again after the waits, because a newer alert can come during any of them.
  const uint32_t mine = cardsShown_;
  const CardClips clips = clipsOf(alert.type, number_);
  co_await util::WaitAnimation(*card_, clips.in);
  if (mine != cardsShown_) co_return;
  // The repair effect plays between the card's coming in and its turning. If a newer alert
  // interrupts it, stopCard() hides the part.
  if (ability && ability->ability_type == emergencyRepair)
    co_await util::DelayDeactiveByAnimation(
        childFrom(*slotInstance_, repairEffect, std::string("Effect/Prefab/ingame/") + repairEffect),
        repairEffect);
  if (mine != cardsShown_) co_return;
  co_await util::WaitAnimation(card_->find(clips.face),
                               ability ? clips.transcended : "ingame_good_bonus_normal");
  if (mine == cardsShown_) co_await util::WaitAnimation(*card_, clips.out);
}

Pending PlayerGoods::PlayEditionAnimation(std::string itemName) {
  // The routine is given the Pending of the previous banner and then takes its place, so calls in
  // quick succession play one after another.
  lastEdition_ = start(showEdition(lastEdition_, std::move(itemName)));
  return lastEdition_;
}

Routine PlayerGoods::showEdition(Pending before, std::string itemName) {
  if (!before.done()) co_await before;
  const auto banner = editionHud_ ? editionHud_->find("INGAME_ALERT_RANKER_EDITION") : nullptr;
  if (!banner) co_return;
  // The portrait is copied from this panel at the time of showing.
  util::GetComponent<widget::Texture>(*banner, "character/char")
      ->setPath(util::GetComponent<widget::Texture>(object(), "main/img_portrait")->path());
  writePart(banner, "lb_name", player_->NickName());
  writePart(banner, "lb_goods", itemName);
  editionHud_->setActive(true);
  co_await util::WaitAnimation(banner, "ani_alert_ranker");
  editionHud_->setActive(false);
}

// --- changes of slots, counts and chances

Pending PlayerGoods::ChangeGoodsMainToSub(int32_t fromSlotIdx, int32_t toSlotIdx) {
  // Queued in the same way as the edition banners, on a chain of its own.
  lastSwitch_ = start(showSwitch(lastSwitch_, fromSlotIdx, toSlotIdx));
  return lastSwitch_;
}

Routine PlayerGoods::showSwitch(Pending before, int32_t fromSlotIdx, int32_t toSlotIdx) {
  if (!before.done()) co_await before;
  // The change of slots waits for the alerts in progress, including any that began while it was
  // queued.
  co_await engine::until([this] { return waitShowGoodsAlert_ < 1; });
  goodsSwitch_->setActive(true);
  for (const bool isAfter : {false, true}) {
    // First the goods in the slot left, then those in the slot taken. An exchange reorders only
    // the positions in PlayInfo, so the slot numbers still find the same goods in EquipInfo.
    const WornGoods worn = wornInSlot(*player_, isAfter ? toSlotIdx : fromSlotIdx);
    showGoods(*switched_, goodsOf(*player_, worn), isBlind(worn), true);
    const std::string clip = "eff_goodsswitch_HUD_" + number_ + (isAfter ? "_after" : "_before");
    co_await util::WaitAnimation(*goodsSwitch_, clip);
  }
  goodsSwitch_->setActive(false);
}

// Shares its item with Play_MasteryDecreaseRate(), so the goods have to be set anew before each
// animation.
Pending PlayerGoods::ShowCountChange(WornGoods worn, bool isMasteryProtection) {
  auto& item = masteryItem_->getOrAdd<MasteryGoodsDirectionItem>();
  item.SetGoods(goodsOf(*player_, worn), isBlind(worn));
  return item.Play_UpdateACtiveCountInOut(isMasteryProtection);
}

void PlayerGoods::Play_MasteryDecreaseRate(int32_t goodsId) {
  const WornGoods worn = findWorn(*player_, goodsId);
  // Leaves out lent goods as well as goods that were not found, since both have slot -1.
  if (worn.slot < 0) return;
  auto& item = masteryItem_->getOrAdd<MasteryGoodsDirectionItem>();
  item.SetGoods(goodsOf(*player_, worn), isBlind(worn));
  item.Play_DecreaseRateInOut();
}

// --- shields

// The shield hangs on the piece itself, where it outlasts a change of characters.
void PlayerGoods::showShield(const std::string& name, const std::string& effect, bool active) const {
  const auto piece = stage_->GetIngameCharacter(player_->PlayerID());
  if (!piece) return;
  // Raising the shield may create the part, while lowering it only looks for an existing one, so
  // nothing is made just to be hidden.
  const auto shield = active ? childFrom(piece->object(), name, "Effect/Prefab/ingame/" + effect)
                             : piece->object().find(name);
  if (shield) shield->setActive(active);
}

void PlayerGoods::SetLoanPowerState(bool active) const {
  // The part keeps one name whichever effect fills it, so it can be found and lowered without
  // knowing which was used.
  showShield("eff_loan_defence", usesOldShields() ? "eff_loan_defence" : "eff_loan_defence_2", active);
}

void PlayerGoods::SetItemShield(bool active, bool isBreak) const {
  showShield("eff_item_defence", "eff_loan_defence", active);
  const std::string breaker = "eff_skill_ShieldBreaker";
  const auto piece = stage_->GetIngameCharacter(player_->PlayerID());
  // The breaking effect needs a shield that goes down by being broken, and the newer shield
  // effects. A plain lowering, or the state put back by GoodsView::showState(), plays none.
  if (piece && !active && isBreak && !usesOldShields())
    util::DelayDeactiveByEffectAlive(childFrom(piece->object(), breaker, effectPath(breaker)), {}, true);
}
