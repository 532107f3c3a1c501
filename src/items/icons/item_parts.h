// What the icons and rows of all kinds of items have in common.
#pragma once

#include <span>

#include "engine/routine.h"
#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

struct EVENT_GOODS_STAT_BUFF_INFO;
struct RESEARCH_NOTE;
struct USER_ITEM_GOODS;

namespace items {

using Part = Bound<engine::Object>;
using Notes = std::vector<const RESEARCH_NOTE*>;

// The part that stands at a place of a template. If the template has none there, `path` is made at the first
// call and drawn over what comes before the place.
engine::Object& pieceAt(engine::Object& place, std::string_view path);
template <class T>
T& placed(engine::Object& place, std::string_view path) {
  return pieceAt(place, path).getOrAdd<T>();
}

// The screen or popup that a row stands in, if it is such a host.
template <class Host>
Host* hostOf(const engine::Component& row) {
  for (engine::Ref<engine::Object> above = row.object().parent(); above; above = above->parent())
    for (const auto& component : above->components())
      if (auto* host = dynamic_cast<Host*>(component.get())) return host;
  return nullptr;
}

template <class... Parts>
void hide(const Parts&... parts) {
  ((parts ? parts->setActive(false) : void()), ...);
}
inline void show(const Part& part, bool on) {
  if (part) part->setActive(on);
}
void onTap(engine::Object& object, const engine::Component& owner, std::function<void()> action);
void setTouchable(engine::Object& object, bool on);
void setAlpha(engine::Object& object, float alpha);

std::string starTexture(std::string_view name);
// `texture` names the textures below the row.
void showStars(engine::Object& row, int count, std::string_view texture);
std::string transcendBadge(int32_t step);  // its number, "Max" for the last one in every language
char imprintLetter(int32_t imprintLevel);  // in the names of its colour's effects; 0: none
void showImprintColor(engine::Object& effects, int32_t imprintLevel);
std::string noteLines(const Notes& notes);
std::string timeLeftText(int64_t seconds);  // days, or a clock within the last one
std::string buffTimeText(const EVENT_GOODS_STAT_BUFF_INFO& buff);
engine::Routine playLock(engine::Ref<engine::Object> mark, bool isLock);
// Ends when `timeLeftText` may say something else.
engine::Routine untilTimeTextChanges(int64_t secondsLeft);

// Tooltips stand on the side of their owner that has more room.
bool hasMoreRoomOnTheLeft(const engine::Object& owner, float middle);
// Lays a tooltip's frame around its table and puts the tooltip beside the owner, inside the screen.
void fitTooltipFrame(engine::Object& side, const engine::Object& table, float extraBelow = 0);
void placeTooltip(engine::Object& tooltip, const engine::Object& table, const engine::Object& owner,
                  bool left, engine::Vec2 margin);

}  // namespace items

namespace util {

bool ShowBuffStatGoods(engine::Object& go_buff_stat, int32_t goods_id, int32_t star,
                       bool show_remain_time = true);
void ShowTrialGoods(engine::Object& goTrial, const USER_ITEM_GOODS& userItemGoods,
                    bool showRemainTime = true);

// How the slots of the hard-core mode show their level.
std::string_view GetHardcoreSlotLvColorKey(int32_t slotLv);
std::string_view GetHardcoreSlotLvFrameName(int32_t slotLv);
std::string GetHardcoreSlotLvName(int32_t slotLv);
std::string GetHardcoreSlotLvTitleName(int32_t itemType, int32_t slotLv);

}  // namespace util

// The level badge of a row that stands for a slot of the hard-core mode.
class HARDCORE_SLOT_ENHANCE_EQUIP_INFO {
 public:
  HARDCORE_SLOT_ENHANCE_EQUIP_INFO(engine::Component* row, const std::string& root)
      : goHardcoreSlot_{row, root},
        emptySlot_{row, root + "/empty_slot"},
        texts_{row, root + "/txt"},
        frame_{row, root + "/frame_grade/frame_lv"},
        plate_{row, root + "/txt/plate"},
        level_{row, root + "/txt/lbl_lvl"},
        title_{row, root + "/txt/lbl_title"},
        goHardcoreSlotSelect_{row, root + "/frame_select"},
        goHardcoreSlotLvUpEffect_{row, root + "/eff_slot_grade_up"} {}
  void SetEnhanceInfo(int32_t itemType, int32_t slotEnhanceLv);
  void SetEquipInfo(int32_t slotEnhanceLv);
  void SetSelect(bool isSelect) { goHardcoreSlotSelect_->setActive(isSelect); }
  void playLevelUp();

 private:
  items::Part goHardcoreSlot_, emptySlot_, texts_;
  Bound<widget::Sprite> frame_, plate_;
  Bound<widget::Label> level_, title_;
  items::Part goHardcoreSlotSelect_, goHardcoreSlotLvUpEffect_;
};
