#include "collection/shared/upgrade_result.h"

#include "core/sound_manager.h"
#include "data/records/define.h"
#include "engine/clip.h"
#include "text/text_of.h"
#include "ui/find.h"
#include "ui/presentation.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace collection {
namespace {

struct Look {
  const char *name, *title, *sound;
};
constexpr Look looks[] = {{"enchant_txt_good", "upgrade_success", "FX_Upgrade_Success"},
                          {"enchant_txt_great", "upgrade_great", "FX_Upgrade_Great"},
                          {"enchant_txt_excellent", "upgrade_excellent", "FX_Upgrade_Great"},
                          {"enchant_txt_fail", "upgrade_failure", "FX_Upgrade_Fail"}};

}  // namespace

Outcome outcomeOf(int32_t enchantType) {
  using Type = Define::CHARACTER_ENCHANT_TYPE;
  if (enchantType == Type::CHARACTER_ENCHANT_EXCELLENT) return Outcome::excellent;
  return enchantType == Type::CHARACTER_ENCHANT_GREAT ? Outcome::great : Outcome::success;
}

void hideOutcome(engine::Object& place) {
  for (const Look& look : looks)
    if (const auto stamp = place.find(look.name)) stamp->setActive(false);
}

engine::Object& stampOutcome(engine::Object& place, Outcome outcome, std::string_view title) {
  const Look& look = looks[static_cast<size_t>(outcome)];
  hideOutcome(place);
  engine::Ref<engine::Object> stamp = place.find(look.name);
  if (!stamp) {
    stamp = widget::addTemplate(place, std::string("Prefab/GUI/Character/") + look.name);
    const auto own = stamp->get<widget::Panel>(), below = place.inParents<widget::Panel>();
    if (below) own->setDepth(std::max(own->depth(), below->depth() + 1));  // a popup would cover it otherwise
  }
  util::GetComponent<widget::Label>(*stamp, "stamp/label")
      ->setText(title.empty() ? text::of(look.title) : std::string(title));
  stamp->setActive(true);
  stamp->get<engine::ClipPlayer>()->play("stamp");
  SoundManager::PlayEffect(look.sound);
  return *stamp;
}

engine::Task<bool> showOutcome(engine::Ref<engine::Object> place, Outcome outcome, std::string title) {
  if (!place) co_return false;
  const engine::Subscription tidy([place] {
    if (place) hideOutcome(*place);
  });
  co_return co_await playSkippable(stampOutcome(*place, outcome, title), "stamp");
}

}  // namespace collection
