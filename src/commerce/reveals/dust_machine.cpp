#include "commerce/reveals/dust_machine.h"

#include "app/late_taps.h"
#include "collection/dice/dice_growth.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "engine/world.h"
#include "items/dice_rows/dice_holes.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "widgets/texture.h"

using Machine = DiceDustGachaAnimationControl;

namespace {

const TemplateClass<Machine> registered{"DiceDustGachaAnimationControl", "DICE_DUST_GACHA"};

constexpr float flipSeconds = 0.3f;  // at speed 1
constexpr struct Stage {
  int64_t from;  // the count from which this stage begins
  float speed;
  std::string_view shout, sound;
} stages[] = {{0, 1.11f, "", "FX_dice_normal"},
              {8, 2.5f, "good", "FX_dice_good"},
              {20, 5, "great", "FX_dice_great"},
              {40, 8.5f, "fantastic", "FX_dice_Fantastic"}};

void PlayResultVoice(int64_t won) {
  using Lines = std::vector<int>;
  const Lines lines = won <= 12   ? Lines{8, 9, 10, 11, 3}
                      : won <= 25 ? Lines{4, 6}
                      : won <= 48 ? Lines{1, 7}
                                  : Lines{2, 5};
  SoundManager::PlayEffect("Voice_Dice_Talk_" +
                           std::to_string(lines[engine::random::range(0, static_cast<int>(lines.size()))]));
}

engine::ClipPlayer& clipsOf(const items::Part& part) { return part->getOrAdd<engine::ClipPlayer>(); }

}  // namespace

void Machine::Play(int32_t itemInfoID_DiceDust, int64_t updatedDiceDustCount, int64_t beforeDiceDustCount) {
  const ITEM_DICE_DUST* dust = tables()._itemDiceDustMap.find(itemInfoID_DiceDust);
  if (!dust) return engine::logError("Invalid ItemDust:" + std::to_string(itemInfoID_DiceDust));
  playing_.end();
  goalNumber_ = std::max<int64_t>(updatedDiceDustCount - beforeDiceDustCount, 0);
  PrepareUI_GachaResult(*dust, updatedDiceDustCount, beforeDiceDustCount);
  items::onTap(*skipArea_, *this, [this] { skip(); });
  items::onTap(*btnGachaClose_, *this, [this] { skip(); });
  goGachaResult_->setActive(false);
  goSkipPlay_->setActive(true);
  playing_ = start(count());
}

void Machine::PrepareUI_GachaResult(const ITEM_DICE_DUST& dust, int64_t after, int64_t before) {
  lblDiceDustName_->setText(text::of(dust.nameIndex.view()));
  lblDiceDustCount_->setText("+" + std::to_string(goalNumber_));
  txtrDiceDust_->setPath(items::pictureOf(dust));
  goDustUp_->setActive(false);
  const ITEM_DICE* kind = tables()._itemDiceMap.find(tables().GetDiceDustOwnerDiceInfoID(dust.itemInfoID));
  if (!kind) return engine::logError("no dice is made of the dust " + std::to_string(dust.itemInfoID));
  const dice::NextStep next(*kind);
  lblDustUp_->setText(text::of(next.owned ? "s2173" : "s2172"));
  goDustUp_->setActive(next.exists() && before < next.dustNeeded && after >= next.dustNeeded);
}

engine::Routine Machine::count() {
  constexpr double longest = 100;  // flips; a larger amount is counted in larger steps
  clipsOf(machine_).play("dice_piece_gacha_run");
  const Stage* next = std::begin(stages);
  float speed = 1;
  for (double counted = 0; counted < static_cast<double>(goalNumber_);) {
    if (next != std::end(stages) && counted >= static_cast<double>(next->from)) {
      speed = next->speed;
      SoundManager::StopEffect();
      SoundManager::PlayEffect(next->sound);
      for (size_t i = 0; i < shouts_->childCount(); ++i)
        shouts_->child(i).setActive(shouts_->child(i).name() == next->shout);
      clipsOf(shout_).replay("shout");
      ++next;
    }
    showCount(static_cast<int64_t>(counted));
    co_await engine::nextFrame();
    counted +=
        engine::World::current().time.frame * speed / flipSeconds * std::max(1.0, counted / longest * 4 - 3);
  }
  playing_ = {};
  OnFinish();
}

// The right field shows the last digit, the left one all others.
void Machine::showCount(int64_t count) {
  constexpr int64_t perSegment = 10, segmentWidth = 25;
  for (const auto& [field, number] : {std::pair{&digits_[0], count % 10}, {&digits_[1], count / 10}}) {
    auto& label = *(*field)->inChildren<widget::Label>();
    if (label.text() == std::to_string(number)) continue;
    label.setText(std::to_string(number));
    clipsOf(*field).play("dice_piece_gacha_number_change");
  }
  for (size_t i = 0; i < slider_.size(); ++i) {
    const int64_t filled = std::clamp<int64_t>(count - static_cast<int64_t>(i) * perSegment, 0, perSegment);
    slider_[i]->object().setActive(filled > 0);
    slider_[i]->setWidth(static_cast<int>(segmentWidth * filled / perSegment));
  }
}

bool Machine::skip() {
  if (!goSkipPlay_->active() && !goGachaResult_->active()) return false;
  playing_.end();
  if (!goGachaResult_->active()) {
    OnFinish();
    return true;
  }
  playing_ = start(HideGachaResult());
  return true;
}

void Machine::OnFinish() {
  showCount(goalNumber_);
  clipsOf(machine_).play("dice_piece_gacha_end");
  goSkipPlay_->setActive(false);
  playing_ = start(ShowGachaResult());
}

engine::Routine Machine::ShowGachaResult() {
  {
    const InputHold hold;
    co_await engine::seconds(1);
  }
  goGachaResult_->setActive(true);
  SoundManager::StopEffect();
  SoundManager::PlayEffect("FX_dice_complete");
  PlayResultVoice(goalNumber_);
  co_await clipsOf(goGachaResult_).run("dice_piece_gacha_result_popup_in");
  co_await engine::seconds(3);
  co_await HideGachaResult();
}

engine::Routine Machine::HideGachaResult() {
  co_await clipsOf(goGachaResult_).run("dice_piece_gacha_result_popup_out");
  goGachaResult_->setActive(false);
  co_await letTapsPass();  // one that was to close it would pay for the next draw
}
