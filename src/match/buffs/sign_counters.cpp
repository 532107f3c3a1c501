#include "match/buffs/sign_counters.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Object;
using Signs = IngameAlertSignBuffCountSpriteCtrl;
using Hearts = IngameAlertHeartSignBuffCountSpriteCtrl;

namespace {

const engine::ComponentClass<Signs> signs{"IngameAlertSignBuffCountSpriteCtrl"};
const engine::ComponentClass<Hearts> hearts{"IngameAlertHeartSignBuffCountSpriteCtrl"};

template <class Counter>
void showCounter(const ingame_main& main, Object& mount, const BUFF_INFO* buff) {
  const std::string name = Counter::PREFAB_NAME;
  const auto counter = buff ? childFrom(mount, name, "Prefab/" + name) : mount.find(name);
  if (!counter) return;
  counter->setActive(buff && buff->value != 0);
  if (counter->active()) counter->template getOrAdd<Counter>().UpdateSignBuffAlert(main, *buff);
}

}  // namespace

SIGN_BUFF SIGN_BUFF::at(const Object& counter, std::string_view part) {
  const auto found = util::Find(counter, part);
  return {found ? util::GetComponent<engine::SpriteRenderer>(*found, "number") : nullptr, found};
}

void SIGN_BUFF::SetSpriteByIndex(double index) const {
  if (!numberSprite) return;
  if (!(index >= 0 && index < numberSprite->poses.size()))
    return engine::logWarning("SIGN_BUFF No Index Sprite");
  numberSprite->pose = static_cast<int>(index);
  numberSprite->fieldsChanged();
}

void SIGN_BUFF::SetActive(bool isActive) const {
  if (onOffGo) onOffGo->setActive(isActive);
}

void Signs::UpdateSignBuffAlert(const ingame_main&, const BUFF_INFO& info) const { show(info.value, false); }

void Signs::show(double count, bool isMax) const {
  const SIGN_BUFF normalSignBuff = SIGN_BUFF::at(object(), "normal"),
                  maxSignBuff = SIGN_BUFF::at(object(), "max");
  normalSignBuff.SetActive(!isMax);
  maxSignBuff.SetActive(isMax);
  (isMax ? maxSignBuff : normalSignBuff).SetSpriteByIndex(count);
}

void Hearts::UpdateSignBuffAlert(const ingame_main&, const BUFF_INFO& info) {
  if (std::exchange(heartStack_, std::trunc(info.value)) == std::trunc(info.value)) return;
  for (const char* part : {"sign", "background"}) SIGN_BUFF::at(object(), part).SetSpriteByIndex(heartStack_);
  if (effectGo_) return;
  effectGo_ = engine::assets::instantiate("Effect/Prefab/skill/eff_skill_heart_sign_buff", &object());
  util::DelayDestroyByEffectAlive(effectGo_);
}

void ShowSignBuffAlerts(const ingame_main& main, int32_t blockId, Object& region) {
  const auto mount = region.findDeep("building_mount");
  if (!mount) return;
  const blockBuff_control& buffs = main.ExpectBlock(blockId).GetBuffControl();
  showCounter<Signs>(main, *mount, buffs.GetBuffByType(BUFF_TYPE::BFT_SIGN));
  showCounter<Hearts>(main, *mount, buffs.GetBuffByType(BUFF_TYPE::BFT_HEART_SIGN));
}

engine::Pending celebrateSign(Object& region) {
  const auto counter = region.findDeep(Signs::PREFAB_NAME);
  if (!counter || !counter->active()) return {};
  return util::DelayDestroyByEffectAlive(*counter, "Effect/Prefab/skill/eff_skill_target_sign_buff");
}
