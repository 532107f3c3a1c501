/*
 * Draws the numbers that float over blocks by switching on one ready-made digit object per place.
 * DigitGrid holds those objects; BlockMultipleToll fills it from the toll factor of its block,
 * with one decimal, while BlockNumber and the classes built on it show a whole number handed to
 * them. In both, the new value is stored first, then the digits are redrawn, and a clip chosen by
 * the count of digits moves the places. Init or findDigits must run before that, because
 * DigitGrid::show throws for a place the grid does not have.
 */
#include "match/board/toll_markers.h"

#include <cmath>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/stage_parts.h"
#include "match/core/board_block.h"
#include "match/core/causes.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Object;
using engine::Pending;
using engine::Routine;

// In the default rounding mode 12.25 becomes 122.5, then 122, and so 12.2; 1.02 becomes 1.
double shownTollFactor(const BoardBlock& block) { return std::nearbyint(block.GetMultiplyValue() * 10) / 10; }

namespace {

// Clips call the method by the name registered here, so the text must match the one in the clips.
const engine::ComponentClass<BlockMultipleToll> toll{
    "BlockMultipleToll", {{"Event_ChangeMultiplyValue", &BlockMultipleToll::Event_ChangeMultiplyValue}}};
const engine::ComponentClass<BuffBlockMultiple> buffBlock{
    "BuffBlockMultiple", {{"Event_ChangeMultiplyValue", &BuffBlockMultiple::Event_ChangeMultiplyValue}}};

// Zero and negative values count as one digit, and the count stops at `most`: 12345 with 4 gives
// 4.
int digitsOf(int64_t value, int most) {
  int count = 1;
  while (count < most && value >= 10) {
    value /= 10;
    ++count;
  }
  return count;
}

// Tells the buffs that bring up a number even at a factor of 1. A BFT_MULTIPLY_BLOCK_TOLL buff
// that is not immortal still counts if its cause is among those listed last.
bool forcesNumber(const BUFF_INFO& buff) {
  using enum BUFF_TYPE::Type;
  return (buff.buffType == BFT_MULTIPLY_BLOCK_TOLL && buff.isImmortal) ||
         cause::isAnyOf(buff.buffType,
                        {BFT_INCRESE_TOLL_BY_TRAVLER, BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN,
                         BFT_INCREASE_TOLL_AQUA_BUBBLE, BFT_INCREASE_TOLL_MAX_SIGN, BFT_SIGN,
                         BFT_INCREASE_TOLL_BY_SUMMER, BFT_LM_MULTIPLY_BLOCK_TOLL, BFT_INCREASE_TOLL_PHANTOM,
                         BFT_CHANGE_TOLL_BY_DIVE_MAP, BFT_LM_INCREASE_BLOCK_TOLL}) ||
         cause::isAnyOf(buff.causeType, {cause::winterTollUp, cause::gameTollUp, cause::gameTollUpToo,
                                         cause::desertTollUp, cause::sciFiTollUp, cause::sciFiTollUpToo});
}

// Place 0 is the last digit: for 122, place 2 gives 1. Places beyond the number give 0, so callers
// check the digit count first to avoid leading zeros.
int digit(int64_t value, int place) {
  for (; place > 0; --place) value /= 10;
  return static_cast<int>(value % 10);
}

}  // namespace

// --- digits

void DigitGrid::fill(Object& root, const std::vector<std::string>& places) {
  // A place that is not found still keeps its row, so that the indices match `places`; its empty
  // refs are skipped by show.
  digits_.assign(places.size(), {});
  for (size_t i = 0; i < places.size(); ++i) {
    const auto place = root.findDeep(places[i]);
    if (!place) continue;
    for (int digit = 0; digit < 10; ++digit)
      digits_[i][digit] = util::FindChildRecursive(*place, "number_" + std::to_string(digit));
  }
  hideAll();
}

void DigitGrid::show(size_t place, int digit) {
  auto& row = digits_.at(place);
  // No digit equals -1, so that value switches the whole place off.
  for (int i = 0; i < 10; ++i)
    if (row[i]) row[i]->setActive(i == digit);
}

void DigitGrid::hideAll() {
  for (size_t place = 0; place < digits_.size(); ++place) show(place, -1);
}

// --- over a block

void BlockMultipleToll::Init(const BoardBlock& owner) {
  // Only the address is kept, so the block must outlive this marker.
  owner_ = &owner;
  dotObj_ = object().findDeep("number_dot");
  // The order gives digitNum its meaning: 0 is the decimal, 1 the ones, 4 the thousands.
  digits_.fill(object(), {"number_position_3", "number_position_2", "number_position_1", "number_position_0",
                          "number_position"});
  object().setActive(false);
}

int BlockMultipleToll::GetCipherCount(double value) { return digitsOf(static_cast<int64_t>(value), 4); }

// A number may stand there even if the toll has not changed, or nobody owns the block.
bool BlockMultipleToll::IsEnableActive() const {
  const std::vector<BUFF_INFO>& buffs = owner_->GetBuffControl()._attachedBuffInfoList;
  // The rounded factor is compared, so an owned block at 1.02 shows nothing unless one of its
  // buffs forces the number.
  return (owner_->Owner() != -1 && shownTollFactor(*owner_) != 1) || std::ranges::any_of(buffs, forcesNumber);
}

void BlockMultipleToll::UpdateBlockMultipleToll() {
  if (isShow_) Show(IsEnableActive());
}

Pending BlockMultipleToll::Show(bool isShow) {
  if (!isShow_ && !isShow) return {};
  // exchange stores the new wish and returns the old one. Both false has already returned, so
  // equal means that the number is up and stays up, and only its change is played.
  if (std::exchange(isShow_, isShow) == isShow) return start(OnChangeMultiplyBlockToll());
  if (!isShow) return start(disappear());
  // Value and digits are set before the object is switched on, or the previous number would be
  // seen first.
  read();
  redraw();
  object().setActive(true);
  return start(appear());
}

void BlockMultipleToll::read() { curMultiplyValue_ = shownTollFactor(*owner_); }

// Above 99 there is no room for the decimal.
void BlockMultipleToll::Event_ChangeMultiplyValue(int digitNum) {
  // Rounded and not cut, because a product a hair below the whole number would lose a tenth.
  const auto tenths = std::llround(curMultiplyValue_ * 10);
  const int count = GetCipherCount(curMultiplyValue_);
  // 2.5 gives 25 tenths and a count of 1: place 0 shows 5, place 1 shows 2, the rest stay dark.
  // 120.5 has a count of 3, so its decimal and dot are hidden; so is the decimal of 2.0.
  const bool isShown = digitNum == 0 ? tenths % 10 != 0 && count < 3 : digitNum <= count;
  digits_.show(digitNum, isShown ? digit(tenths, digitNum) : -1);
  if (digitNum == 0 && dotObj_) dotObj_->setActive(isShown);
}

void BlockMultipleToll::redraw() {
  for (int place = 4; place >= 0; --place) Event_ChangeMultiplyValue(place);
}

Pending BlockMultipleToll::play(const std::string& clip) const {
  return util::WaitAnimation(object(), "ingame_effect_multiple_price_" + clip);
}

Routine BlockMultipleToll::appear() {
  // Started and not awaited, so that it runs beside the clip below.
  start(priceUp());
  const int count = GetCipherCount(curMultiplyValue_);
  // A number of three digits opens with "position_grow_1to3", which makes room for all of them.
  co_await play(count == 1 ? "appear" : "position_grow_1to" + std::to_string(count));
}

Routine BlockMultipleToll::disappear() {
  co_await play("disappear");
  // Show may have been called again while the clip ran; then the object has to stay on.
  if (!isShow_) object().setActive(false);
}

Routine BlockMultipleToll::priceUp() {
  const auto effect = object().findDeep("eff_price_up");
  return util::DelayDeactiveByAnimation(effect, "ingame_effect_multiple_price_img_txt");
}

Routine BlockMultipleToll::OnChangeMultiplyBlockToll() {
  // The old value must be saved before read replaces it, as both choose the clip: 9.5 to 12 plays
  // "position_grow_1to2", 12 to 9.5 "position_grow_less_2to1", and 2 to 2.5 "number_change_01".
  const double before = curMultiplyValue_;
  read();
  const int from = GetCipherCount(before), to = GetCipherCount(curMultiplyValue_);
  if (curMultiplyValue_ != before) {
    if (curMultiplyValue_ > before) start(priceUp());
    redraw();  // the clip makes room for the new digits at once
    if (from == to)
      co_await play(text::format("number_change_0{0}", to));
    else
      co_await play(text::format("position_grow_{0}{1}to{2}", from < to ? "" : "less_", from, to));
  }
  // The value may have changed again during the clip, so the digits are drawn from the current
  // one.
  redraw();
  play(text::format("stand_0{0}", to));
}

// --- whole numbers

engine::Ref<Object> BlockNumber::placeOn(const MatchStage& stage, int32_t blockId) {
  // The object is kept below the block by its name, so a later call for the same block finds the
  // same one.
  return keptOnBlock(stage, blockId, "minibattle_number", "Prefab/");
}

void BlockNumber::findDigits() {
  digits_.fill(object(), {"number_position_2", "number_position_1", "number_position_0"});
  object().setActive(false);
}

int BlockNumber::GetCipherCount(int32_t value) { return digitsOf(value, 3); }

bool BlockNumber::change(int32_t multiplyValue) {
  // An equal value leaves prevMultiplyValue_ alone; otherwise the old value goes there, for
  // turnDigits to compare.
  if (multiplyValue == CurMultiplyValue) return false;
  prevMultiplyValue_ = std::exchange(CurMultiplyValue, multiplyValue);
  return true;
}

void BlockNumber::Event_ChangeMultiplyValue(int digitNum) {
  const bool isShown = digitNum <= GetCipherCount(CurMultiplyValue);
  // Places count from 1 here but from 0 in the grid: with 120, place 3 asks for digit 2 and shows
  // 1.
  digits_.show(digitNum - 1, isShown ? digit(CurMultiplyValue, digitNum - 1) : -1);
}

void BlockNumber::turnDigits() {
  for (const int place : {1, 2, 3}) Event_ChangeMultiplyValue(place);
  const std::string clip = "ingame_minibattle_multiple_number_";
  if (!object().active()) {
    object().setActive(true);
    playClips(object(), clip + "apear");
  }
  // 9 to 10 plays "grow_1to2". A number that shrinks or keeps its length plays "change_" with the
  // new count, so 10 to 9 plays "change_1".
  const int from = GetCipherCount(prevMultiplyValue_), to = GetCipherCount(CurMultiplyValue);
  playClips(object(), from < to ? clip + "grow_" + std::to_string(from) + "to" + std::to_string(to)
                                : clip + "change_" + std::to_string(to));
}

void BlockNumber::glow() const {
  constexpr int32_t warm = 8, hot = 16;
  const auto holder = object().parent();  // "block_ani"
  // Up to 8 nothing is touched; 9 to 16 takes the first glow, and 17 or more the second.
  if (!holder || CurMultiplyValue <= warm) return;
  const std::string glow = CurMultiplyValue > hot ? "eff_minigame_burf_2" : "eff_minigame_burf_1";
  // Glows that exist are switched first, so that two never burn together; the wanted one is made
  // below if it is missing.
  for (const char* name : {"eff_minigame_burf_1", "eff_minigame_burf_2"})
    showPart(holder, name, name == glow);
  childFrom(*holder, glow, "Effect/Prefab/ingame/" + glow);
}

void BuffBlockMultiple::created() {
  findDigits();
  // Set directly, so a first SetMultiplyValue(2) changes nothing and the number stays hidden until
  // the update.
  CurMultiplyValue = 2;
}

void BuffBlockMultiple::UpdateMultiplyValue() {
  turnDigits();
  glow();
  const auto holder = object().parent();  // "block_ani"
  if (!holder) return;
  // The bounce belongs to the object above "block_ani", so that the whole block moves with the
  // number.
  playClips(holder->parent(), "ingame_blocks_bounce_lostcity_multyple");
  const std::string name = "eff_lostcity_burf_charge";
  util::DelayDeactiveByEffectAlive(childFrom(*holder, name, "Effect/Prefab/ingame/" + name));
}

void MiniBattleMultiple::SetMultiplyValue(int32_t multiplyValue) {
  // The number starts at 1, so setting 1 first leaves it hidden.
  if (!change(multiplyValue)) return;
  turnDigits();
  glow();
}

void StepNumber::Show(int32_t step) {
  // The result is ignored, so that step 1, equal to the starting value, still brings the number
  // up.
  change(step);
  turnDigits();
}
