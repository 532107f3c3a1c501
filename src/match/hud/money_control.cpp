/*
 * Plays each payment as notes that fly between the places of four panels and the bank, with piles,
 * alerts, a voice and the ranks around them. Listen() ties a player's events to routines;
 * moveMoney() turns players into places through between(), and PlayMoveMoney() takes one flight
 * from the waiting for its route to the piles' going away. Flights can overlap and share the
 * objects of a place, so Side::flights counts who is using it, and disappear() leaves a pile alone
 * while that count is above zero. Init() has to come first, since it sets the stage and the HUD
 * and loads the objects.
 */
#include "match/hud/money_control.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"
#include "match/core/match_holds.h"
#include "match/core/match_pots.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/pieces/alert_control.h"
#include "match/team_colors.h"
#include "text/bitmap_money.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "ui/adjustments.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/template_parts.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const engine::ComponentClass<money_control> registered{"money_control"};

// When the pile beside a panel changes while notes leave it or arrive there, in seconds by its new size.
constexpr std::array leaving{0.18f, 0.18f, 0.18f, 0.24f, 0.30f, 0.30f, 0.42f};
// Both tables need an entry for each level from 0 to 6. leave() looks up what the payer has left,
// arrive() what the receiver then has, and neither uses the amount that flies.
constexpr std::array arriving{0.14f, 0.14f, 0.14f, 0.16f, 0.18f, 0.24f, 0.30f};

std::string twoDigits(int32_t number) { return text::format("{0:D2}", number); }

// Levels start at 0 and clip names at 01: "stand" for an amount of level 2 gives
// "ingame_object_money_hud_stand_03".
std::string pileClip(std::string_view what, int64_t money) {
  return "ingame_object_money_hud_" + std::string(what) + "_" +
         twoDigits(money_control::GetMoneyLevel(money) + 1);
}

// Notes fly. After `changeAt` seconds the pile beside a panel changes.
Routine fly(Ref<Object> notes, std::string clip, float changeAt, std::function<void()> change) {
  // Without notes there is no flight, and `change` is not called either.
  if (!notes) co_return;
  notes->setActive(true);
  const Ref<engine::ClipPlayer> player = notes->get<engine::ClipPlayer>();
  const engine::Pending flight = util::WaitAnimation(notes, clip);
  const Ref<engine::ClipState> state = player ? player->state(clip) : nullptr;
  while (!flight.done()) {
    // The clip's own time is compared, not the time since the call, so the pile keeps step with
    // the notes when the clip runs faster. Clearing `change` makes it run once.
    if (change && state && state->time >= changeAt) {
      change();
      change = nullptr;
    }
    co_await engine::endOfFrame();
  }
  // Reached with `change` still set when the clip ended before `changeAt` or had no state to read.
  // The pile must change even then. The notes are checked again because they may have been
  // destroyed during the flight.
  if (change) change();
  if (notes) notes->setActive(false);
}

}  // namespace

// --- set-up

void money_control::Init(MatchStage& stage, MatchHud& hud) {
  stage_ = stage;
  hud_ = hud;
  const auto load = [](const std::string& name) {
    const auto made = engine::assets::instantiate("Prefab/INGAME_OBJECT_MONEY_" + name);
    if (made) made->setActive(false);
    if (made) util::UpdateAnimationSpeed(made->get<engine::ClipPlayer>().get());
    return made;
  };
  for (int32_t index = 0; index < 4; ++index) {
    const std::string number = twoDigits(index + 1);
    // The order is that of Side's members: the IN object is the pile before the payment, the OUT
    // object the pile after it. They take turns, so one can go while the other comes.
    side(index) = {load("HUD_" + number + "_IN"), load("HUD_" + number + "_OUT"), load("FLY_HUD_" + number),
                   load("FLY_HUD_" + number + "_REVERSE")};
  }
  // The bank gets notes but no piles. Its `before` and `after` stay null, which makes appear() and
  // disappear() return at once for it.
  side(bank).fly = load("FLY_BANK");
  side(bank).flyReverse = load("FLY_BANK_REVERSE");
  moneyText_ = stage._uiRoot ? stage._uiRoot->find("Anchor/Panel/HUD_Money/effect_MoneyInfo") : nullptr;
  if (moneyText_) moneyText_->setActive(false);
}

// The objects were made without a parent, so they do not go away with this component and have to
// be destroyed here.
void money_control::destroyed() {
  for (const Side& side : sides_)
    for (const Place& part : {side.before, side.after, side.fly, side.flyReverse})
      if (part) part->destroy();
}

void money_control::Listen(const Player& player) {
  player.msgReadyForPlay.listen(*this, [this](const Player& p) {
    if (const auto hud = hud_->Of(p.PlayerID())) hud->purses().OnReadyForPlay();
    RefreshIngameRankUI();
  });
  player.msgUpdateMoney.listen(*this, &money_control::updateMoney);
  // A change of vey takes the same way as one of money, with 0 for the money.
  player.msgUpdateVey.listen(
      *this, [this](const Player& p, int64_t change) { return updateMoney(p, 0, change, true); });
  player.msgMoveMoney.listen(*this, &money_control::moveMoney);
}

// Nothing flies to or from somebody without a panel.
money_control::Transfer money_control::between(const MoneyMove& move) const {
  const int32_t from = move.from ? stage_->GetHUDIndex(move.from->PlayerID()) : bank;
  const int32_t to = move.to ? stage_->GetHUDIndex(move.to->PlayerID()) : bank;
  // A negative index can mean a player without a panel, and the bank is -1 too, so the player has
  // to be checked along with the number. The empty Transfer moves an amount of 0, which
  // PlayMoveMoney() ends at once, while moveMoney() still goes on to its alerts and ranks.
  if ((move.from && from < 0) || (move.to && to < 0)) return {};
  return {from, to, move.fromBefore, move.fromAfter, move.toBefore, move.toAfter};
}

int32_t money_control::GetMoneyLevel(int64_t money) {
  constexpr std::array<int64_t, 7> percent{1, 3, 5, 15, 35, 60, 100};
  const int64_t start = global().RoomInfo.roomGameStart;
  // With a start of 1000 the bounds are 10, 30, 50, 150, 350, 600 and 1000: 9 gives level 0, 10
  // gives 1, 599 gives 5 and 600 gives 6. Anything from the last bound up stays at 6, so the
  // result always fits the tables of seven entries. A negative amount gives 0.
  for (int32_t level = 0; level < std::ssize(percent); ++level)
    if (money < start * percent.at(level) / 100) return level;
  return std::ssize(percent) - 1;
}

// --- what the players' events bring

engine::Pending money_control::updateMoney(const Player& player, int64_t money, int64_t vey, bool veyFirst) {
  const Ref<UIIngameHud> hud = hud_->Of(player.PlayerID());
  return hud ? hud->purses().ShowChange(money, vey, veyFirst) : engine::Pending();
}

namespace {

constexpr const char* tollAlert = "INGAME_STATUS_ALERT_PAY_TOLL";

// The alert stays up during the flight; moveMoney() takes it off afterwards by the same name. The
// amount shown is what the payer loses.
void showToll(alert_control& alerts, const MoneyMove& toll) {
  const Ref<Object> alert = alerts.OnShowAlert(tollAlert);
  if (!alert) return;
  if (const auto label = util::GetComponent<widget::Label>(*alert, "main/txt_money"))
    label->setText(text::bitmapMoney(toll.fromBefore - toll.fromAfter));
  if (const auto badge = alert->find("TOLL_DISCOUNT")) {
    badge->setActive(toll.discount > 0);
    if (const auto label = util::GetComponent<widget::Label>(*badge, "main/text_02", true))
      label->setText(strings().GetString("item_alert012"));
    util::WaitAnimation(badge, "ingame_item_in");
  }
}

}  // namespace

Routine money_control::moveMoney(MoneyMove move) {
  using Kind = MoneyMove::Kind;
  // Alerts appear over the payer only. The bank has no character, so its payments show none.
  const Ref<alert_control> alerts = move.from ? stage_->GetCharAlert(move.from->PlayerID()) : nullptr;
  if (alerts && move.kind == Kind::toll) showToll(*alerts, move);
  if (alerts && move.kind == Kind::prisonBreak)
    alerts->OnShowAlert("INGAME_STATUS_ALERT_JAILBREAK_PAYMENTS", 2.0f);
  // The box and the ranks wait for the notes to land. The move is held by value, so it is still
  // valid after this wait.
  co_await PlayMoveMoney(between(move));
  if (move.kind == Kind::tax || move.kind == Kind::halfTax) fillMoneyBox(move.kind == Kind::halfTax);
  if (move.kind == Kind::reward) ShowMoneyBox();  // more may have been paid in meanwhile
  if (alerts && move.kind == Kind::toll) alerts->Off(tollAlert);
  RefreshIngameRankUI();
}

namespace {

// Showing and taking off must use the same name, so both get it from here.
std::string_view rewardAlert(const BoardBlock& block) {
  return block.BlockType() == BoardBlock::BT_REWARD ? "INGAME_STATUS_ALERT_REWARD"
                                                    : "INGAME_STATUS_ALERT_REWARD_RAID";
}

}  // namespace

void money_control::fillMoneyBox(bool onlyPlain) {
  for (const auto& block : stage_->main()._blocks) {
    // Half a tax looks for the plain reward block alone, a full tax for the first block of either
    // kind. The coins fall on that one block, whereas ShowMoneyBox() then goes over all reward
    // blocks.
    if (onlyPlain ? block->BlockType() != BoardBlock::BT_REWARD : !isRewardBlock(*block)) continue;
    if (const auto coins = stage_->GetRegion(block->Id())->findDeep("eff_money_in_tax")) {
      // Switching off and on starts the effect again when it is still active from an earlier
      // payment.
      coins->setActive(false);
      coins->setActive(true);
    }
    break;
  }
  ShowMoneyBox();
}

void money_control::ShowMoneyBox() {
  const bool isFilled =
      stage_->main().state<MatchPots>().ChargedTax > 0;  // others may have emptied it meanwhile
  for (const auto& block : stage_->main()._blocks)
    if (isRewardBlock(*block)) showBoxAt(*block, isFilled);
}

void money_control::showBoxAt(const BoardBlock& block, bool isFilled) {
  const auto chest = stage_->GetRegion(block.Id())->find("block_ani/name00_01");  // some maps have one
  const auto pictures = chest ? chest->get<MultipleSpriteContainer>() : nullptr;
  const auto renderer = chest ? chest->get<engine::SpriteRenderer>() : nullptr;
  // Picture 0 is the empty chest and picture 1 the filled one, so a container with fewer than two
  // is left as it is.
  if (pictures && renderer && pictures->_sprites.size() >= 2)
    renderer->setPicture(pictures->_sprites[isFilled ? 1 : 0]);

  const auto alerts = stage_->GetBlockAlert(block.Id());
  if (!alerts) return;
  if (!isFilled) return alerts->Off(rewardAlert(block));
  if (const auto alert = alerts->OnShowAlert(rewardAlert(block), 1))
    if (const auto amount = util::FindChildRecursive(*alert, "txt_money"))
      amount->getOrAdd<widget::Label>().setText(
          text::bitmapMoney(stage_->main().state<MatchPots>().ChargedTax));
}

// --- flights

// Notes between which panels the flight begun last goes. The end of any flight clears that, also an end by an
// error.
class money_control::RouteTaken {
 public:
  RouteTaken(money_control& money, const Transfer& transfer) : money_(&money) {
    money.curFrom_ = transfer.from;
    money.curTo_ = transfer.to;
  }
  ~RouteTaken() {
    // The component may be destroyed while a flight still runs, hence the check.
    if (money_) money_->curFrom_ = money_->curTo_ = nobody;
  }
  RouteTaken(const RouteTaken&) = delete;
  RouteTaken& operator=(const RouteTaken&) = delete;

 private:
  Ref<money_control> money_;
};

Routine money_control::PlayMoveMoney(Transfer t) {
  // The amount is what the payer loses, so a payment by the bank needs its before and after filled
  // in as well. Nothing flies for 0 or less.
  if (t.amount() <= 0) co_return;
  // Waits while the flight begun last goes between the same panels, in either direction.
  co_await engine::until([this, t] {
    // With no flight on, both fields are `nobody`, which equals no place, so the first flight
    // passes. While 0 to 1 is on, 1 to 0 waits, but 2 to 3 may start and is then the route
    // remembered.
    const bool isTaken = (curFrom_ == t.from && curTo_ == t.to) || (curFrom_ == t.to && curTo_ == t.from);
    return !isTaken && !stage_->main().notes<MatchHolds>()._isWaitChangedCharacter;
  });
  // Holds the route until the routine ends, so the piles have gone before a waiting flight between
  // the same panels begins.
  const RouteTaken taken(*this, t);
  Side &sender = side(t.from), &receiver = side(t.to);
  // Counted before appear(), which calls the pile only for the flight that finds the count at 1.
  ++sender.flights;
  ++receiver.flights;
  showTotal(t.amount());

  // The notes wait for the payer's pile, as they leave from it. The receiver's pile comes up
  // alongside and is waited for only when the bank pays, which has none.
  if (t.from == bank) {
    co_await appear(receiver, t.toBefore);
  } else {
    if (t.to != bank) start(appear(receiver, t.toBefore));
    co_await appear(sender, t.fromBefore);
  }
  co_await leave(t);
  // The total fades out only if no other flight uses either end. Otherwise it stays up for the one
  // that follows.
  if (sender.flights == 1 && receiver.flights == 1) util::WaitAnimation(moneyText_, "ingame_money_info_out");
  speak(t);
  co_await arrive(t);

  // Lowered before disappear(), which does nothing while a flight is still counted. Both piles
  // then go at the same time, and the routine waits for the two of them.
  --sender.flights;
  --receiver.flights;
  const engine::Pending gone = start(disappear(sender, t.fromAfter));
  co_await disappear(receiver, t.toAfter);
  co_await gone;
  if (sender.flights == 0 && receiver.flights == 0 && moneyText_) moneyText_->setActive(false);
}

// Only the bank's notes are played: no pile, no total, no route taken and no flight counted.
Routine money_control::PlayMoveMoneyToTempleSafe(int64_t moveMoneyValue) {
  if (moveMoneyValue <= 0) co_return;
  co_await fly(side(bank).fly,
               "ingame_object_money_fly_bank_income_" + twoDigits(GetMoneyLevel(moveMoneyValue) + 1), 0,
               nullptr);
}

// A second flight waits for the pile that the first one has called.
Routine money_control::appear(Side& side, int64_t money) {
  if (!side.before) co_return;
  if (side.flights == 1) {
    if (side.after) side.after->setActive(false);  // still on its way out from the flight before
    side.before->setActive(true);
    side.appearing = util::WaitAnimation(side.before, pileClip("appear", money));
  }
  co_await side.appearing;
}

Routine money_control::disappear(Side& side, int64_t money) {
  if (!side.after || side.flights > 0) co_return;
  co_await util::WaitAnimation(side.after, pileClip("disappear", money));
  // Checked again because a new flight may have begun during the clip and now owns the piles.
  if (side.flights == 0) side.after->setActive(false);
}

namespace {

// The pile as it was gives way to the pile as it is.
std::function<void()> changePile(const Ref<Object>& before, const Ref<Object>& after, int64_t was,
                                 int64_t is) {
  // Everything is copied into the function, since fly() calls it later. If the new pile is already
  // up, another flight has made the change and it must not be played twice.
  return [=] {
    if (!before || !after || after->active()) return;
    after->setActive(true);
    util::WaitAnimation(after, pileClip("change_appear", is));
    util::WaitAnimation(before, pileClip("change_disappear", was));
  };
}

// The clips are made for notes from the first and the third panel. Those from the panel beside play them in a
// mirror.
bool isMirrored(int32_t hudIndex) { return hudIndex == 1 || hudIndex == 3; }

}  // namespace

Routine money_control::leave(Transfer t) {
  Side& sender = side(t.from);
  const std::string level = twoDigits(GetMoneyLevel(t.amount()) + 1);
  if (t.from == bank) {
    co_await fly(sender.fly, "ingame_object_money_fly_bank_expense_" + level, 0, nullptr);
    co_return;
  }
  const bool mirrored = isMirrored(t.from);
  if (sender.before) sender.before->setActive(true);
  util::WaitAnimation(sender.before, pileClip("change", t.fromBefore));
  // The payer needs clip 01 or 03 alone, by whether its panel is at the top; the reverse object
  // supplies the other side. The clip's number at the end follows the amount that flies, the
  // moment of the pile's change what is left.
  co_await fly(mirrored ? sender.flyReverse : sender.fly,
               std::string("ingame_object_money_fly_hud_") + (isPanelAtTop(t.from) ? "03" : "01") +
                   "_expense_" + level,
               leaving.at(GetMoneyLevel(t.fromAfter)),
               changePile(sender.before, sender.after, t.fromBefore, t.fromAfter));
  if (sender.before) sender.before->setActive(false);
  util::WaitAnimation(sender.after, pileClip("stand", t.fromAfter));
}

Routine money_control::arrive(Transfer t) {
  Side& receiver = side(t.to);
  const std::string level = twoDigits(GetMoneyLevel(t.amount()) + 1);
  // Decided by the payer, not by the receiver, so that the notes arrive in the same mirror they
  // left in.
  const bool mirrored = isMirrored(t.from);
  if (t.to == bank) {
    co_await fly(mirrored ? receiver.flyReverse : receiver.fly,
                 "ingame_object_money_fly_bank_income_" + level, 0, nullptr);
    co_return;
  }
  // In the mirror the clip of the panel beside this one leads here.
  const int32_t beside = t.to % 2 == 0 ? t.to + 1 : t.to - 1;
  // Places 0 and 1 are beside each other, as are 2 and 3. From 0 to 2 the clip is 03, played
  // plainly. From 1 to 2 it is that of place 3, so 04, played on the reverse notes of place 2.
  const int32_t clip = (mirrored ? beside : t.to) + 1;
  start(greetNotes(receiver, t.toBefore));
  co_await fly(mirrored ? receiver.flyReverse : receiver.fly,
               "ingame_object_money_fly_hud_" + twoDigits(clip) + "_income_" + level,
               arriving.at(GetMoneyLevel(t.toAfter)),
               changePile(receiver.before, receiver.after, t.toBefore, t.toAfter));
  // With another flight counted at this place the old pile stays, because that flight still works
  // with it.
  if (receiver.before && receiver.flights == 1) receiver.before->setActive(false);
}

// The old pile moves when the first notes come near, unless the new one stands there already.
Routine money_control::greetNotes(Side& receiver, int64_t money) {
  // 0.12 seconds is below the shortest entry of `arriving`, 0.14, so the old pile stirs before it
  // is replaced.
  co_await engine::seconds(0.12f);
  if (receiver.after && !receiver.after->active())
    util::WaitAnimation(receiver.before, pileClip("change", money));
}

void money_control::showTotal(int64_t amount) {
  if (!moneyText_) return;
  const bool running = moneyText_->active();
  // An active text means that money is still under way, so the amounts add up: 4,000,000 in view
  // and 1,000,000 more read 5,000,000. Once it has been hidden, the sum starts afresh.
  curMoveMoney_ = running ? curMoveMoney_ + amount : amount;
  if (!running) {
    moneyText_->setActive(true);
    util::WaitAnimation(moneyText_, "ingame_money_info_in");
  }
  if (const auto label = util::GetComponent<widget::Label>(*moneyText_, "txt_money"))
    label->setText(text::bitmapMoney(curMoveMoney_));
}

// Glad when the own side gets it, sorry when it pays.
void money_control::speak(const Transfer& t) const {
  const bool isTeam = IsTeamMatch();
  const auto own = [isTeam](int32_t place) { return isPanelOfOwnSide(place, isTeam); };
  // The bank's paying somebody else counts as a loss as well. A payment among others, or by
  // another to the bank, sounds as a gain.
  const bool out = own(t.from) || (t.from == bank && !own(t.to));
  // Indexed by level, so neighbouring levels can share a voice: an amount of level 3 that the own
  // side pays plays "Toll_Out3", one of level 5 "Toll_Out6".
  constexpr std::array voices{1, 1, 3, 3, 5, 6, 7};
  SoundManager::Play({.soundName = std::string("Sound/Voice_Ingame_Toll_") + (out ? "Out" : "In") +
                                   std::to_string(voices.at(GetMoneyLevel(t.amount())))});
}

// --- who leads

void money_control::RefreshIngameRankUI() {
  constexpr int32_t late = 20;                         // rounds left
  const int32_t left = stage_->main()._remainedCycle;  // below 0 before the first turn
  const auto& players = stage_->main()._players;
  // Until the first turn the purses are still being filled.
  const bool doesAnybodyLead = left >= 0 && std::ranges::any_of(players, [&](const auto& player) {
                                 return player->PlayMoney != players.front()->PlayMoney;
                               });
  for (const auto& player : players) {
    // Only those strictly richer count, so equals share a rank: 10, 10 and 7 give 1, 1 and 3.
    // Players without a panel still count here.
    const auto richer = std::ranges::count_if(
        players, [&](const auto& other) { return other->PlayMoney > player->PlayMoney; });
    constexpr int32_t last = 5;  // behind four who still play
    const int32_t rank = player->Bankruptcy ? last : static_cast<int32_t>(richer) + 1;
    const auto hud = hud_->Of(player->PlayerID());
    if (!hud) continue;
    hud->showMedal(doesAnybodyLead);
    hud->RefreshRank(rank, left >= 0 && left < late);
  }
}
