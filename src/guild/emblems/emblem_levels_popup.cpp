// At which levels of the guild an emblem's effect grows.
#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/guild_texts.h"
#include "items/icons/item_parts.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

struct EmblemLevel {
  int32_t level = 0;
  const GUILD_EMBLEM_BUFF_INFO* buff = nullptr;
  bool isCurrent = false;
};

struct ITEM_guild_emblem_info_list : ListRow<EmblemLevel> {
  void Show(const EmblemLevel& one) override {
    lv->setText(text::of("guild_level", one.level));
    label->setText(emblemBuffText(one.buff));
    black->setActive(!one.isCurrent);
  }
  Bound<widget::Label> lv{this, "lv"}, label{this, "Label"};
  items::Part black{this, "black"};
};
const TemplateClass<ITEM_guild_emblem_info_list> row{"ITEM_guild_emblem_info_list",
                                                     "ITEM_GUILD_EMBLEM_INFO_LIST"};

int32_t valueOf(const GUILD_EMBLEM_BUFF_INFO* buff) {
  if (!buff) return 0;
  if (buff->abilityType >= 1) return buff->abilityValue;
  return buff->sysbuffID >= 1 ? buff->sysbuffValue : 0;
}

struct POPUP_guild_popup_emblem_info : PopupWith<GUILD_EMBLEM_INFO> {
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    subTitle->setText(text::of(arg().nameStringIndex));
    const int64_t seconds = arg().activeTime * TimeManager::MIN_SEC;
    activeTime->setText(text::of("emblem_active_time", strings().TimeToStrHMS(seconds)));

    const int32_t id = arg().emblemID;
    if (id < 1) return;
    const int32_t current = valueOf(guild().emblemBuff(id));
    std::vector<EmblemLevel> shown;
    int32_t level = 0, valueBefore = 0;
    for (const GUILD_EMBLEM_BUFF_INFO& buff : tables()._guildEmblemBuffMap.find(id)) {
      ++level;
      const int32_t value = valueOf(&buff);
      if (value == 0 || value == valueBefore) continue;
      shown.push_back({level, &buff, value == current});
      valueBefore = value;
    }
    levels.set(std::move(shown));
  }

  Bound<widget::Label> subTitle{this, "sub_title/Label"}, activeTime{this, "sub_title/Label_time"};
  Rows<ITEM_guild_emblem_info_list> levels{this, "ScrollView",
                                           "Prefab/GUI/Guild/ITEM_GUILD_EMBLEM_INFO_LIST"};
};
const Popup<POPUP_guild_popup_emblem_info> registered{"POPUP_guild_popup_emblem_info"};

}  // namespace
