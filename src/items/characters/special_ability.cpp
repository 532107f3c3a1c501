#include "items/characters/special_ability.h"

#include "data/records/rows_event.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "text/text_of.h"
#include "ui/countdown.h"

void showSpecialAbility(const EVENT_CHARACTER_STAT_BUFF_INFO* event, engine::Object& root,
                        widget::Label& title, widget::Label& description, Countdown& time) {
  const ITEM_GOODS* ability = event ? tables()._itemGoodsMap.find(event->charSpecialAbilityId) : nullptr;
  root.setActive(ability != nullptr);
  if (!ability) return;
  title.setText(text::of(ability->name.view()));
  description.setText(describeSpecialAbility(*ability));
  time.until(*event->end_time, items::timeLeftText,
             [root = engine::Ref<engine::Object>(root)] { root->setActive(false); });
}

std::string describeSpecialAbility(const ITEM_GOODS& ability) {
  const auto rates = engine::filledParts(ability.rate[0].view(), ",");
  return text::filled(ability.desc.view(), std::vector<text::Value>(rates.begin(), rates.end()));
}
