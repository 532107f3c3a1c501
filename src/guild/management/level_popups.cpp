// What a guild's level brings: told once when it is reached, and to be looked through at any time.
#include "app/guild_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "ui/kit.h"

namespace {

// Gives null for a level that the table doesn't have.
const GUILD_LEVEL_SETTING_INFO* rowOf(int32_t level) {
  return data::firstWhere(tables()._guildLevelSettingList,
                          [&](const GUILD_LEVEL_SETTING_INFO& one) { return one.level == level; });
}

// Copies the effects of a level and leaves out entries without an icon. An unknown level gives an
// empty list, so both popups then show no rows instead of failing.
std::vector<GUILD_LEVEL_ICON> effectsOf(int32_t level) {
  std::vector<GUILD_LEVEL_ICON> effects;
  if (const auto* row = rowOf(level))
    for (const GUILD_LEVEL_ICON& icon : row->guildLevelIcon)
      if (!icon.icon_Resource.empty()) effects.push_back(icon);
  return effects;
}

class LevelEffectRow : public ListRow<GUILD_LEVEL_ICON> {
 public:
  void Show(const GUILD_LEVEL_ICON& effect) override {
    icon_->setPath("Sprite" + effect.icon_Resource.str());
    label_->setText(text::of(effect.level_String));
  }

 private:
  Bound<widget::Texture> icon_{this, "icon"};
  Bound<widget::Label> label_{this, "Label"};
};
const TemplateClass<LevelEffectRow> row{"LevelEffectRow", "ITEM_GUILD_POPUP_LEVEL_UP"};
// The same row class serves both popups under two template names, so both prefabs need the
// children "icon" and "Label".
const TemplateUseOf<LevelEffectRow> otherRow{"GUILD_POPUP_BUFF_INFO_LIST"};

class POPUP_guild_popup_level_up : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "btn_ok");
    level_->setText(std::to_string(arg()));
    const auto& own = guild()._ownerGuildInfo;
    // The name stays blank if the player's guild isn't loaded.
    name_->setText(own ? own->guildname : "");
    rows_.set(effectsOf(arg()));
  }

 private:
  Bound<widget::Label> level_{this, "txt_level"}, name_{this, "txt_guild_name"};
  Rows<LevelEffectRow> rows_{this, "info/vip_benefit/ScrollView",
                             "Prefab/GUI/Guild/ITEM_GUILD_POPUP_LEVEL_UP"};
};
const Popup<POPUP_guild_popup_level_up> levelUp{"POPUP_guild_popup_level_up"};

class POPUP_guild_popup_buff_info : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    left_->clicked.set([this] { step(-1); }, this);
    right_->clicked.set([this] { step(1); }, this);
    // A step of zero draws the first page and also brings the level passed in by the caller into
    // range.
    step(0);
  }

 private:
  // Moves by the given number of levels and redraws. At level 5 of 5 a step of 1 gives 6, which is
  // clamped back to 5.
  void step(int32_t by) {
    // Keeps the upper bound at 1 or more, because std::clamp requires that it isn't below the
    // lower one, as it would be with a maximum of 0.
    const int32_t most = std::max(tables().GetMaxGuildLevel(), 1);
    const int32_t level = std::clamp(arg() + by, 1, most);
    // Writes the level back into the argument, so that the next press counts from the page on
    // display.
    arg() = level;
    // Each arrow is hidden at its end of the range; with a single level both are.
    left_->object().setActive(level > 1);
    right_->object().setActive(level < most);
    title_->setText(text::of("s_guild_level_effect", level));
    rows_.set(effectsOf(level));
  }

  Bound<widget::Label> title_{this, "title/Label"};
  Bound<widget::Button> left_{this, "btn_arrow_L"}, right_{this, "btn_arrow_R"};
  Rows<LevelEffectRow> rows_{this, "list_box/ScrollView", "Prefab/GUI/Guild/GUILD_POPUP_BUFF_INFO_LIST"};
};
const Popup<POPUP_guild_popup_buff_info> effects{"POPUP_guild_popup_buff_info"};

}  // namespace
