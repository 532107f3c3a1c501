#include "items/characters/stat_line.h"

#include "core/color_texts.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/clip.h"
#include "text/display_names.h"
#include "ui/find.h"
#include "ui/parts/animators.h"
#include "ui/template_class.h"

using engine::Object;
using engine::Ref;

namespace {
const TemplateClass<CharacterStatInfo> registered{"CharacterStatInfo", "CHARACTER_STAT_LINE"};
constexpr float countSpeed = 20, countAcceleration = 180;
float partOf(float value, int32_t max) { return max > 0 ? value / float(max) : 0; }
}  // namespace

void CharacterStatInfo::SetVal(std::string_view abilityName, int32_t val, int32_t max,
                               Ref<Object> goEnchantPlus, const EVENT_CHARACTER_STAT_BUFF_INFO* eventBuffInfo,
                               int32_t masteryValue) {
  if (masteryBar()) masteryBar()->object().setActive(masteryValue > 0);
  if (proForecast_) proForecast_->object().setActive(false);
  if (goEnchantPlus) goEnchantPlus->setActive(false);
  const int32_t end = std::max(val, 0);
  const int32_t rise = std::max(end - val_, 0);
  val_ = end;
  lblStatName_->setText(abilityName);
  lblVal_->setColor(eventBuffInfo && !eventBuffInfo->color_string_key.empty()
                        ? util::GetColorFromHexStr_notAlpha(eventBuffInfo->color_string_key.view())
                        : UIDefine::CharacterStatLabelColorDefault);
  const float base = float(end - std::max(masteryValue, 0));
  object().getOrAdd<SmoothVal>().Play(
      [=, this](float x) {
        lblVal_->setText(std::to_string(int32_t(x)));
        proDefault_->setValue(partOf(std::min(x, base), max));
        if (masteryBar()) masteryBar()->setValue(x > base ? partOf(x, max) : 0);
        if (x >= float(end)) showRise(goEnchantPlus, rise);
      },
      countSpeed, 0, float(end), countAcceleration);
}

void CharacterStatInfo::SetValForecast(int32_t val, int32_t max, Ref<Object> goEnchantPlus,
                                       bool showDiffStat) {
  if (proForecast_) {
    proForecast_->object().setActive(true);
    proForecast_->setValue(partOf(float(val), max));
  }
  if (showDiffStat && val_ < val) showRise(goEnchantPlus, val - val_);
}

void CharacterStatInfo::showRise(Ref<Object> mark, int32_t amount) {
  if (!mark || !object().activeInHierarchy()) return;
  stop("CoShowEnchantPlus");
  if (amount != 0) start(CoShowEnchantPlus(mark, amount), "CoShowEnchantPlus");
}

engine::Routine CharacterStatInfo::CoShowEnchantPlus(Ref<Object> mark, int32_t amount) {
  if (const auto label = util::GetComponent<widget::Label>(*mark, "Label"))
    label->setText("+" + std::to_string(amount));
  mark->setActive(true);
  const auto player = mark->get<engine::ClipPlayer>();
  if (player) co_await player->run("common_popup_in");
  co_await engine::seconds(1);
  if (player) co_await player->run("common_popup_out");
  if (mark) mark->setActive(false);
}

void items::showStats(const BoundList<Object>& lines, const std::vector<Character::Stat>& stats,
                      bool showsRises) {
  const auto most = static_cast<int32_t>(tables().GetUiDefineValue(UIDefine::TYPE::CHARACTER_STAT_MAX));
  for (size_t i = 0; i < lines.size(); ++i) {
    lines[i]->setActive(i < stats.size());
    if (i >= stats.size()) continue;
    const auto rise = lines[i]->find("upgrade_txt");
    if (rise) rise->setActive(false);
    lines[i]->getOrAdd<CharacterStatInfo>().SetVal(util::GetCharacterAbilityName(stats[i].row, false),
                                                   stats[i].value, most, showsRises ? rise : nullptr,
                                                   stats[i].event, stats[i].mastery);
  }
}
