/*
 * Shows or hides an object by the build's region, and hands a fill amount to a picture. created()
 * and fieldsChanged() both ask for the switch, but a flag lets only the first of them start the
 * routine.
 */
#include "ui/parts/switches.h"

#include "app/player_status.h"
#include "core/build_setting.h"
#include "widgets/image.h"

namespace {

const engine::ComponentClass<ChinaOnOff> region{"ChinaOnOff"};
const engine::ComponentClass<spriteFillAmountControl> filling{"spriteFillAmountControl"};

// What a template keeps hidden stays so while Apple reviews the build.
engine::Routine executeInNextFrame(engine::Ref<ChinaOnOff> item) {
  co_await engine::nextFrame();
  if (item && (item->object().active() || !util::IsAppleReview())) item->Execute();
}

}  // namespace

void ChinaOnOff::schedule() {
  if (!std::exchange(isScheduled_, true)) engine::startFree(executeInNextFrame(*this), "ChinaOnOff");
}

void ChinaOnOff::Execute() {
  // In a Chinese build GLOBAL_ON gives false == true, so the object is hidden.
  object().setActive(_type == TYPE::ALL_ON || (_type == TYPE::CHINA_ON) == BuildSetting::_isChina);
}

void spriteFillAmountControl::lateUpdate() {
  if (const auto picture = object().get<widget::Image>()) picture->setFillAmount(FillAmount);
}
