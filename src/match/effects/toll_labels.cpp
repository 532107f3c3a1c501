#include "match/effects/toll_labels.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "match/aiming/card_use.h"
#include "match/aiming/target_picker.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/core/block_filters.h"
#include "match/core/leaving.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/whole_number.h"
#include "match/effects/block_highlight.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/roll_button.h"
#include "match/popups/block_info.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_board.h"
#include "net/messages/match_turn.h"
#include "rules/board/toll_multiplier.h"
#include "text/format.h"
#include "text/short_amount.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/sprite.h"

using engine::Object;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<TollLabels> registered{"TollLabels"};
const MatchView<TollLabels> matchView{ViewOrder::tollLabels};

constexpr std::string_view danger = "INGAME_ALERT_MOVABLE_TOLLS_DANGER",
                           safety = "INGAME_ALERT_MOVABLE_TOLLS_SAFETY", ruinous = "toll_ruin";
constexpr size_t numbers = 24;

// In percent of each toll. The blocks don't know of it.
double shareOf(const Player& payer) {
  return tollShareOf(payer.GetBuffInfo().buffType, payer.GetBuffInfo().value);
}

void moveAside(Object& part, float x) { part.setPosition({x, part.position().y, 0}); }

const BackKey backKey{BackKeyOrder::blockTolls, [] {
                        const auto labels = engine::World::current().findComponent<TollLabels>();
                        if (!labels || !labels->IsShowBlockTollUI()) return false;
                        labels->ShowBlockTollUI(false);
                        return true;
                      }};

// Keeps a number over its block, also when the window changes its shape.
struct StaysOverBlock : engine::Component {
  engine::Ref<const Object> region;
  void lateUpdate() override {
    if (region) util::TransToUIWorldPoint(object(), *region);
  }
};

// Whether it is a buff by which another player's dice move this one too.
bool isPuppet(int32_t buffType) {
  switch (buffType) {
    case BUFF_TYPE::BFT_DOLL:
    case BUFF_TYPE::BFT_DOLL_REVERSE:
    case BUFF_TYPE::BFT_CURSED_DOLL:
    case BUFF_TYPE::BFT_MARIONETTE:
    case BUFF_TYPE::BFT_MARIONETTE_CLEAR_TURNEND:
    case BUFF_TYPE::BFT_SLEEP_WALKING:
      return true;
    default:
      return false;
  }
}

// Whether a buff lets the dice lead that far.
bool canReach(const BUFF_INFO& buff, int32_t distance) {
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_FIX_DOUBLE_DICE_AND_JUMP:
      return distance % 4 == 0;
    case BUFF_TYPE::BFT_DICECONTROL:
      return distance == wholeNumber(buff.value);
    case BUFF_TYPE::BFT_FIX_ODD_DICE:
      return distance % 2 == 1;
    case BUFF_TYPE::BFT_FIX_DOUBLE_DICE:
    case BUFF_TYPE::BFT_FIX_EVEN_DICE:
    case BUFF_TYPE::BFT_FIX_DOUBLE_DICE_BUFF:
      return distance % 2 == 0;
    default:
      return true;
  }
}

}  // namespace

void TollLabels::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->loaded.listen(*this, [this] {
    makeNumbers();
    button_ = stage_->_uiRoot ? stage_->_uiRoot->findDeep("btn_movable_tolls") : nullptr;
    if (button_) widget::Listener::of(*button_).click.add([this](Object&) { ToggleShowBlockTollUI(); }, this);
    stage_->_diceControl->CurrentDiceCount.stream().listen(*this, [this](int32_t) { redrawReach(); });
    // A match may be shown anew while a throw is expected.
    if (!main_->_isPausedTurn && !main_->_isGameEnd) ShowBlockTollUIByDice(true);
  });
  main_->joined.listen(*this, [this](const Player& player) {
    player.wentBankrupt.listen(*this, [this](const Player&) { redrawReach(); });
    // The numbers go with the turn, also when nothing was thrown.
    player.msgLostTurn.listen(*this, [this](const Player&) {
      if (isShowBlockTollUIByDice_) ShowBlockTollUIByDice(false);
    });
    player.buffChanged.listen(*this, [this](const Player& bearer, int32_t) {
      if (&bearer == main_->Viewer())  // it may have been a discount
        for (const auto& block : main_->_blocks) refreshToll(*block);
      redrawReach();
    });
  });
  // The camera does not follow a piece while the player reads the tolls or a block's card.
  stage_->isBoardBeingRead = [this] {
    const auto info = object().get<BlockInfo>();
    return isShowBlockTollUI_ || (info && info->IsShowBlockInfoPopup());
  };
  followWalks();
  followTurns();
}

void TollLabels::followWalks() {
  const auto setOff = [this](const PACKET_GAME_BASE& move) {
    if (!stage_->followsWalkOf(move.playerID)) return;
    walkHold_ = BoardHold(*main_);
    for (const auto& number : movableBlockNumber_) number->setActive(false);
  };
  main_->before<P_GC_MOVE_FORWARD>(*this, setOff);
  main_->before<P_GC_MOVE_BACKWARD>(*this, setOff);
  main_->before<P_GC_MOVE_TO_BLOCK>(*this, [this](const P_GC_MOVE_TO_BLOCK& move) {
    if (!ingame_main::IsStopped(move) && move.playerID == main_->_currentTurnUserId)
      ShowBlockTollUIByDice(false);
  });
  stage_->arrived.listen(*this, [this](int64_t) {
    walkHold_ = {};
    redrawReach();
  });
}

void TollLabels::followTurns() {
  main_->after<P_GC_ON_PRISON>(*this, [this](const P_GC_ON_PRISON& p) {
    if (p.remainedCount == 0 && main_->CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE)
      ShowBlockTollUIByDice(true);
  });
  ingame_popup_manager::of(*main_).opening.listen(*this, [this](int32_t) { ShowBlockTollUI(false); });
  main_->CurTurnPhase.stream().listen(*this, [this](int32_t phase) {
    if (phase == ingame_main::TURN_PHASE::BEFORE_DICE_PHASE) isCardPlayed_ = false;
  });
  // A character's skill changes no phase, so the turn's clock tells when it is over. The numbers stay away
  // while a block is being chosen.
  main_->after<P_GC_PAUSE_TURN>(*this, [this](const P_GC_PAUSE_TURN& p) {
    if (p.bIs) return;
    isCardPlayed_ = false;
    const auto aimed = object().get<TargetPicker>()->SkillPickPhase();
    if (aimed != TargetPicker::SKILL_PICK_PHASE::BLOCK_PICK) ShowBlockTollUIByDice(true);
  });
  // A turn begins without the tolls, which change with every owner.
  main_->after<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { ShowBlockTollUI(false); });
  main_->before<P_GC_THROW_DICE>(*this, [this](const P_GC_THROW_DICE&) {
    isCardPlayed_ = false;
    stepAside();
  });
  main_->askedToThrow.listen(*this, [this] { stepAside(); });
  main_->at<OverForPlayer>(*this, [this](OverForPlayer) { ShowBlockTollUIByDice(false); });
  main_->askedToUseCard.listen(*this, [this](MatchInput::CardUse) {
    isCardPlayed_ = true;
    stepAside();
  });
  main_->at<CardRefused>(*this, [this](CardRefused) { isCardPlayed_ = false; });
  main_->at<CardAnnounced>(*this, [this](const CardAnnounced&) {
    isCardPlayed_ = true;
    ShowBlockTollUI(false);
  });
}

void TollLabels::stepAside() {
  ShowBlockTollUIByDice(false);
  ShowBlockTollUI(false);
}

void TollLabels::updateButton() {
  const bool isFree = !isCardPlayed_ && !BoardHold::isAny(*main_);
  if (std::exchange(isButtonFree_, isFree) == isFree) return;
  if (const auto button = button_ ? button_->inChildren<widget::Button>(true) : nullptr)
    button->setUsable(isFree);
}

void TollLabels::redrawReach() {
  if (!isShowBlockTollUIByDice_) return;
  ShowBlockTollUIByDice(false);
  ShowBlockTollUIByDice(true);
}

int64_t TollLabels::tollOf(const Block& block) const {
  return block.IsEmpty() ? 0 : std::max<int64_t>(main_->GetBlockCurrentToll(&block), 0);
}

bool TollLabels::isLabel(const Object& alert) { return alert.name() == danger || alert.name() == safety; }

bool TollLabels::isTurnCount(const Object& alert) {
  return alert.name() == "INGAME_ALERT_SKILL_TURNCOUNT_TOLL_INCREASE" ||
         alert.name() == "INGAME_ALERT_SKILL_TURNCOUNT_TOLL_DECREASE";
}

double TollLabels::paidBy(const Player& payer, const Block& block) const {
  return static_cast<double>(tollOf(block)) * shareOf(payer) / 100;
}

bool TollLabels::ruins(const Block& block, const Player& payer) const {
  return paidBy(payer, block) > static_cast<double>(payer.PlayMoney);
}

void TollLabels::showToll(const Block& block, bool isDanger, const Player* payer) {
  const auto alert = stage_->GetBlockAlert(block.Id())->OnShowAlert(isDanger ? danger : safety, slot);
  const auto label = alert ? util::GetComponent<widget::Label>(*alert, "text_money", true) : nullptr;
  if (!label) return;
  label->setText(text::shortAmount(tollOf(block)));  // as on its plate
  const float money = label->printedSize().x;
  float more = 0;
  if (const auto discount = isDanger ? util::GetComponent<widget::Label>(*alert, "discount") : nullptr) {
    const double extra = payer ? shareOf(*payer) - 100 : 0;
    discount->setText(extra == 0 ? "" : text::format(extra > 0 ? "[FFE066]+{0}%" : "{0}%", extra));
    constexpr float gap = 5;
    const float width = discount->printedSize().x;
    if (width > 0) more = gap + width;
    moveAside(discount->object(), label->object().position().x + (money + width) / 2 + gap);
  }
  constexpr float ends = 24;  // no wider than its text needs, because others stand beside it
  const auto frame = util::GetComponent<widget::Sprite>(*alert, "bg");
  if (isDanger) frame->setName(payer && ruins(block, *payer) ? ruinous : "toll_danger");
  frame->setWidth(static_cast<int>(ends + money + more + 2 * label->object().position().x));
  moveAside(frame->object(), more / 2);
}

void TollLabels::hideToll(const Block& block, Tolls which, bool immediately) {
  const auto alerts = stage_->GetBlockAlert(block.Id());
  const auto shown = alerts->CurAlert(slot);
  if (shown && (shown->name() == danger || (which == Tolls::all && shown->name() == safety)))
    alerts->OffCurrentAlert(slot, immediately);
}

void TollLabels::refreshToll(const Block& block) {
  if (!isShowBlockTollUI_) return;
  const Player* const me = main_->Viewer();
  if (tollOf(block) > 0)
    showToll(block, !main_->IsOnMySide(block.Owner()) && !(me && paidBy(*me, block) < 1), me);
  else
    hideToll(block, Tolls::all);
}

void TollLabels::ShowBlockTollUI(bool bShow) {
  if (std::exchange(isShowBlockTollUI_, bShow) == bShow) return;
  for (const auto& block : main_->_blocks) {
    if (bShow)
      refreshToll(*block);
    else
      hideToll(*block, Tolls::all, isShowBlockTollUIByDice_);
  }
  stage_->tollsShown(bShow);
  if (!bShow && isShowBlockTollUIByDice_) ShowBlockTollUIByDice(true);
}

void TollLabels::update() {
  updateButton();
  // What would ruin the player throbs while the dice are in the hand.
  const auto& button = stage_->_diceControl ? stage_->_diceControl->GetUIMessageRollBTN() : nullptr;
  const bool isHeld = button && button->growth() > 1;
  if (std::exchange(isRollHeld_, isHeld) == isHeld) return;
  for (const auto& block : main_->_blocks) {
    const auto label = stage_->GetBlockAlert(block->Id())->CurAlert(slot);
    if (label && label->name() == danger && label->find("bg")->get<widget::Sprite>()->name() == ruinous)
      label->get<engine::ClipPlayer>()->play(isHeld ? "throb" : "ingame_alert_in");
  }
}

// --- what the dice can reach

struct TollLabels::Reach {
  int32_t steps, from;  // the longest way, the shortest one
  bool isForward;
  bool isThrown = true;  // and so subject to what buffs do to throws
  size_t firstNumber = 0;
};

void TollLabels::makeNumbers() {
  const auto mount = stage_->_uiRoot ? stage_->_uiRoot->findDeep("alert_mount") : nullptr;
  for (size_t i = 0; mount && i < numbers; ++i) {
    const auto made = engine::assets::instantiate("Prefab/INGAME_ALERT_MOVABLE_DICE_NUM", mount.get());
    if (!made) return;
    made->setActive(false);
    movableBlockNumber_.push_back(made);
  }
}

void TollLabels::ShowBlockTollUIByDice(bool bShow) {
  const bool isLeft = !bShow && isShowBlockTollUIByDice_;  // the turn may be somebody else's by now
  if (!main_->server().isOnline() || main_->IsWatcher() || !(main_->IsOwnerTurn() || isLeft)) return;
  if (bShow && isShowBlockTollUIByDice_) ShowBlockTollUIByDice(false);  // its numbers may no longer hold
  isShowBlockTollUIByDice_ = bShow;
  if (bShow && (main_->CurTurnPhase.get() == ingame_main::TURN_PHASE::DICE_PHASE || main_->_isGameEnd))
    return;
  bool isTaken = false;
  main_->moment(ReachAsked{bShow, movableBlockNumber_, isTaken});
  if (!bShow) return hideReach();
  if (isTaken) return object().get<BlockHighlight>()->ChangeAllBlockDark(true);
  const Player* me = main_->Viewer();
  if (!me || me->PrisonRemainedCount() != 0) return;
  object().get<BlockHighlight>()->ChangeAllBlockDark(true);
  Reach reach = reachOf(*me);
  drawReach(*me, reach);
  if (!reach.isThrown || me->GetBuffInfo().buffType != BUFF_TYPE::BFT_CONFUSION) return;
  reach.isForward = false;  // who is confused may go either way
  reach.firstNumber = numbers / 2;
  drawReach(*me, reach);
}

void TollLabels::hideReach() {
  object().get<BlockHighlight>()->ChangeAllBlockDark(false);
  for (const auto& number : movableBlockNumber_) number->setActive(false);
  if (isShowBlockTollUI_) return;
  for (const auto& block : main_->_blocks) hideToll(*block, Tolls::dangerous);
}

void TollLabels::showWalk(int32_t steps) {
  if (std::exchange(walk_, steps) != steps) redrawReach();
}

TollLabels::Reach TollLabels::reachOf(const Player& player) const {
  if (const int32_t steps = std::abs(walk_); steps > 0) return {steps, steps, walk_ > 0, false};
  const BUFF_INFO& buff = player.GetBuffInfo();
  const int32_t told = stage_->_diceControl->CurrentDiceCount.get(), dice = told == 1 || told == 3 ? told : 2;
  const int32_t value = wholeNumber(buff.value);
  Reach reach{.steps = 6 * dice, .from = dice, .isForward = buff.buffType != BUFF_TYPE::BFT_U_TURN};
  if (buff.buffType == BUFF_TYPE::BFT_HIGH_JUMP ||
      buff.buffType == BUFF_TYPE::BFT_SLOW_N_DECREASE_GOODS_ACTIVE_RATE)
    reach.steps += value;
  if (buff.buffType == BUFF_TYPE::BFT_SLOW || buff.buffType == BUFF_TYPE::BFT_CONFUSION) reach.steps = value;
  if (buff.buffType == BUFF_TYPE::BFT_FIX_DOUBLE_DICE_AND_JUMP) reach.steps = 24;
  reach.steps = std::min(reach.steps, longestWay);
  return reach;
}

void TollLabels::drawReach(const Player& player, Reach reach) {
  const Player* mover = &player;
  for (const auto& other : main_->_players)
    if (reach.isThrown && other.get() != &player && isPuppet(other->GetBuffInfo().buffType) &&
        other->GetBuffInfo().triggerPlayerId == player.PlayerID()) {
      mover = other.get();
      if (mover->GetBuffInfo().buffType == BUFF_TYPE::BFT_DOLL_REVERSE) reach.isForward = false;
      break;
    }
  const BUFF_INFO& buff = mover->GetBuffInfo();
  const Block& start = main_->ExpectBlock(mover->CurrentBlockId());
  int32_t distance = 0;
  for (const Block* at : blocksIn({start, reach.steps, reach.isForward})) {
    ++distance;
    const bool isAvoided =
        buff.buffType == BUFF_TYPE::BFT_AVOID_ENEMY_CITY && at->IsEnemyBlock(mover->PlayerID());
    if (distance < reach.from || (reach.isThrown && (!canReach(buff, distance) || isAvoided))) continue;
    object().get<BlockHighlight>()->ChangeDark(*at, false);
    Risk risk = isDangerous(*at, *mover) ? Risk::toll : Risk::none;
    if (risk == Risk::toll && at->IsEnemyBlock(mover->PlayerID())) {
      showToll(*at, true, mover);
      if (ruins(*at, *mover)) risk = Risk::ruin;
    }

    const size_t place = reach.firstNumber + distance - 1;  // ways may be longer than there are numbers
    if (place < movableBlockNumber_.size())
      pinNumber(*movableBlockNumber_[place], *stage_->GetRegion(at->Id()), distance, risk);
  }
}

void TollLabels::pinNumber(Object& number, const Object& region, int32_t distance, Risk risk) {
  number.setActive(true);
  if (const auto label = number.findDeep("text_num"))
    label->get<widget::Label>()->setText(std::to_string(distance));
  if (const auto arrow = number.findDeep("img_danger_arrow")) {
    arrow->setActive(risk != Risk::none);
    arrow->get<widget::Sprite>()->setName(risk == Risk::ruin ? "reach_pin_ruin" : "reach_pin_red");
  }
  if (const auto arrow = number.findDeep("img_safety_arrow")) arrow->setActive(risk == Risk::none);
  number.getOrAdd<StaysOverBlock>().region = engine::Ref<const Object>(&region);
}

bool TollLabels::isDangerous(const Block& block, const Player& mover) const {
  const int32_t home = mover.PlayInfo()._startBlockType, side = sideOfBase(block);
  if ((home == redStart && side == blueStart) || (home == blueStart && side == redStart)) return true;
  if (paidBy(mover, block) < 1) return false;
  // Who holds a ticket gets in for nothing, and everybody else pays.
  bool isFree = false, isSold = false;
  for (const int32_t ticket : {BUFF_TYPE::BFT_CONCERT_TICKET, BUFF_TYPE::BFT_CIRCUS_TICKET})
    if (const BUFF_INFO* buff = block.GetBuffControl().GetBuffByType(ticket)) {
      const bool isOwn = main_->IsSameTeam(buff->triggerPlayerId, mover.PlayerID());
      isFree |= isOwn;
      isSold |= !isOwn;
    }
  return block.IsEnemyBlock(mover.PlayerID()) ? !isFree : isSold;
}
