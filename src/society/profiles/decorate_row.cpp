#include "society/profiles/decorate_row.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

const TemplateClass<ITEM_decorate> registered{"ITEM_decorate", "ITEM_DECORATE"};
const engine::ComponentClass<ITEM_decorate_drop_down> dropDown{"ITEM_decorate_drop_down"};

std::string ownPortrait() {
  const int32_t id = global().EquipInfo.character.iteminfo_char_ID;
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(id);
  return row ? portraitOf(*row) : "";
}

}  // namespace

void ITEM_decorate::Show(const DecorateData& entry) {
  using Deco = Define::DECO_TYPE;
  const bool showsFace =
      entry.isDefault && (entry.DecoType == Deco::BACKGROUND || entry.DecoType == Deco::CHARACTER_SKIN);
  for (const auto& [type, icon] : icons_) {
    icon->all->setActive(type == entry.DecoType);
    if (type != entry.DecoType) continue;
    icon->picture->object().setActive(!showsFace);
    icon->picture->setPath(showsFace ? "" : entry.ResourcePath);
  }
  backgroundFrame_->setActive(showsFace);
  skinFrame_->setActive(showsFace);
  if (showsFace) {
    backgroundFace_->setPath(ownPortrait());
    skinFace_->setPath(ownPortrait());
  }
  name_->setText(text::of(entry.ItemName));
}

void ITEM_decorate::setLimitTime(int64_t end) {
  stop("UpdateRemainTime");
  remainTimeObj_->setActive(end != -1);
  remainTimeEndObj_->setActive(false);
  bgBlack_->setActive(false);
  if (end != -1) restart(countDown(end), "UpdateRemainTime");
}

engine::Routine ITEM_decorate::countDown(int64_t end) {
  for (int64_t left = end - now(); left >= 0; left = end - now()) {
    remainTime_->setText(strings().TimeToStr(left, true));
    co_await engine::seconds(1);
  }
  remainTimeObj_->setActive(false);
  remainTimeEndObj_->setActive(true);
  bgBlack_->setActive(true);
}

// --- the kinds

void ITEM_decorate_drop_down::Initialize(std::function<void(int32_t)> chosen) {
  constexpr float frame = 20;
  show(false);
  sample_->setActive(false);
  for (const DECORATION_ITEM_TYPES& row : tables().DecorationTypes) {
    if (row.type == Define::DECO_TYPE::BLACK_CARD || kinds_.contains(row.type)) continue;
    engine::Object& entry = sample_->instantiate(&grid_->object());
    entry.setName(std::to_string(row.type));
    entry.setActive(true);
    TabButton& button = kinds_[row.type];
    button.Init(
        &entry,
        [this, chosen, type = row.type] {
          chosen(type);
          show(false);
        },
        this);
    button.SetLabel(text::of(row.name.view()));
  }
  grid_->reposition();
  background_->setHeight(static_cast<int>(grid_->cellHeight * float(kinds_.size()) + frame));
  button_->clicked.set([this] { show(!list_->active()); }, this);
}

void ITEM_decorate_drop_down::Refresh(int32_t decoType) {
  const DECORATION_ITEM_TYPES* row = tables().DecorationTypes.find(decoType);
  selectedLabel_->setText(row ? text::of(row->name.view()) : "");
  for (const auto& [type, button] : kinds_) button.SetOn(type == decoType);
}
