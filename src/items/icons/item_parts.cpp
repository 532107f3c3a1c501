#include "items/icons/item_parts.h"

#include <optional>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/research_records.h"
#include "data/records/rows_event.h"
#include "data/records/user_items.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/icons/hardcore_slot_word.h"
#include "items/owned/goods.h"
#include "text/note_values.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/time_left.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/prefab_instance.h"
#include "widgets/collider.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/measure.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;
using engine::Vec3;
using widget::Widget;

namespace items {

namespace {

// The depth of what stands just before a place: beside it, or else beside the nearest object around it. What
// is farther away may lie above the place's own neighbours.
int depthBefore(const Object& place) {
  for (const Object* level = &place; level->parent() && !level->get<widget::Panel>();
       level = level->parent().get()) {
    std::optional<int> highest;
    for (size_t i = 0; i < level->siblingIndex(); ++i)
      for (const auto& one : level->parent()->child(i).allInChildren<Widget>(true))
        highest = std::max(highest.value_or(one->depth()), one->depth());
    if (highest) return *highest;
    if (const auto around = level->parent()->get<Widget>()) return around->depth();
  }
  return 0;
}

}  // namespace

Object& pieceAt(Object& place, std::string_view path) {
  if (const auto placeholder = place.get<PrefabInstance>()) {
    placeholder->Initialize();
    if (placeholder->Instance()) return *placeholder->Instance();
  }
  if (place.childCount() > 0) return place.child(0);
  const int depth = depthBefore(place);
  const auto made = widget::addTemplate(place, path);
  if (!made) return widget::addChild(place);
  made->setLayer(place.layer(), true);
  // The whole piece takes one depth: what has equal depths is drawn in the tree's order.
  for (const auto& one : made->allInChildren<Widget>(true)) one->setDepth(depth);
  return *made;
}

void onTap(Object& object, const engine::Component& owner, std::function<void()> action) {
  widget::Listener::of(object).click.set([action = std::move(action)](Object&) { action(); }, &owner);
}

void setTouchable(Object& object, bool on) {
  if (const auto collider = object.get<widget::Collider>()) collider->setEnabled(on);
}

void setAlpha(Object& object, float alpha) {
  if (const auto own = object.get<Widget>()) own->setAlpha(alpha);
}

std::string starTexture(std::string_view name) {
  return StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::GOODS_STAR_ICON, name);
}

void showStars(Object& row, int count, std::string_view texture) {
  const auto stars = row.allInChildren<widget::Texture>(true);
  for (size_t i = 0; i < stars.size(); ++i) {
    const bool isShown = std::cmp_less(i, count);
    stars[i]->object().setActive(isShown);
    if (isShown) stars[i]->setPath(texture);
  }
  if (const auto grid = row.get<widget::Grid>()) grid->reposition();
}

std::string transcendBadge(int32_t step) {
  return step < tables().SKILLCARDT_TRANSCEND_MAX_LEVEL() ? std::to_string(step) : "Max";
}

char imprintLetter(int32_t level) {
  using Range = UIDefine::IMPRINT_RAGNE;
  if (level > Range::UNCOMMON_MAX) return 'B';
  if (level > Range::COMMON_MAX) return 'Y';
  return level >= Range::COMMON_MIN ? 'G' : 0;
}

void showImprintColor(Object& effects, int32_t imprintLevel) {
  const char letter = imprintLetter(imprintLevel);
  for (size_t i = 0; i < effects.childCount(); ++i)
    effects.child(i).setActive(letter != 0 && effects.child(i).name().find(letter) != std::string::npos);
}

std::string noteLines(const Notes& notes) {
  std::string lines;
  for (const RESEARCH_NOTE* note : notes)
    lines += text::filled(note->m_desc.view(), noteValues(*note)) + '\n';
  lines.erase(lines.find_last_not_of("\r\n") + 1);
  return lines;
}

std::string timeLeftText(int64_t seconds) {
  return seconds > TimeManager::DAY_SEC ? strings().TimeToStrDay(seconds, "SKILL_EVENT_TIME")
                                        : text::timeLeftByClock(seconds);
}

std::string buffTimeText(const EVENT_GOODS_STAT_BUFF_INFO& buff) {
  const int64_t left = TimeManager::ToUTCTime(buff.end_time.view()) - now();
  return text::format("[{0}]{1}[-]", buff.color_string_key.view(), timeLeftText(left));
}

engine::Routine untilTimeTextChanges(int64_t secondsLeft) {
  co_await engine::seconds(secondsLeft > TimeManager::DAY_SEC ? 1 : 0);
}

engine::Routine playLock(Ref<Object> mark, bool isLock) {
  mark->setActive(true);
  const auto player = mark->get<engine::ClipPlayer>();
  if (!player) co_return;
  // A row that is hidden or filled anew in the middle must not keep a faint or swollen lock.
  struct Settled {
    Ref<Object> mark;
    ~Settled() {
      if (!mark) return;
      if (const auto player = mark->get<engine::ClipPlayer>()) player->stop();
      mark->setScale({1, 1, 1});
      setAlpha(*mark, 1);
    }
  } settled{mark};
  player->stop();
  co_await player->run(isLock ? "common_lock_on" : "common_lock_off");
}

bool hasMoreRoomOnTheLeft(const Object& owner, float middle) {
  constexpr float screenWidth = Define::STANDARD_SCREEN::WIDTH;
  return widget::uiPosition(owner.worldPosition(), owner).x / screenWidth > middle;
}

void fitTooltipFrame(Object& side, const Object& table, float extraBelow) {
  constexpr float padding = 16;
  const auto frame = util::GetComponent<Widget>(side, "bg");
  const widget::Bounds box = widget::bounds(table, &side);
  if (!frame || box.empty) return;
  frame->setSize(int(box.size().x + 2 * padding), int(box.size().y + 2 * padding + extraBelow));
  frame->object().setPosition(box.center() - Vec3{0, extraBelow / 2, 0});
  if (const auto page = side.find("lb_page"))
    page->setPosition({box.center().x, box.min.y - extraBelow - 6, 0});
}

void placeTooltip(Object& tooltip, const Object& table, const Object& owner, bool left, engine::Vec2 margin) {
  constexpr float screenTop = 1;  // the UI root is 2 world units high
  tooltip.setWorldPosition({});
  const auto seen = [&](Vec3 point) { return widget::seenFrom(point, owner, tooltip); };
  const widget::Bounds target = widget::worldBounds(owner), own = widget::worldBounds(table);
  const Vec3 middle = seen(owner.worldPosition());
  const float halfTarget = target.empty ? 0 : (seen(target.max).x - seen(target.min).x) / 2;
  const Vec3 scale = tooltip.worldScale();
  const float shift = halfTarget + own.extents().x + margin.x * scale.x;
  const float reach = own.extents().y + margin.y * scale.y;
  const float y = std::min(std::max(middle.y, reach - screenTop), screenTop - reach);
  tooltip.setWorldPosition({middle.x + (left ? -shift : shift) - own.center().x, y - own.center().y, 0});
}

}  // namespace items

namespace util {

namespace {

void writeMark(Object& mark, const std::string& event, const std::string& time, bool showsTime) {
  if (const auto label = GetComponent<widget::Label>(mark, "event_hologram/event")) label->setText(event);
  if (const auto label = GetComponent<widget::Label>(mark, "event_hologram/time")) {
    label->setText(showsTime ? time : "");
    label->object().setActive(showsTime);
  }
}

}  // namespace

bool ShowBuffStatGoods(Object& go_buff_stat, int32_t goods_id, int32_t star, bool show_remain_time) {
  const auto* buff = tables().GetGoodsEventStatBuff(goods_id, star, now());
  go_buff_stat.setActive(buff != nullptr);
  if (buff)
    writeMark(go_buff_stat, text::of(buff->stat_string_key_2.view(), buff->activeRate),
              items::buffTimeText(*buff), show_remain_time);
  return go_buff_stat.activeInHierarchy();
}

void ShowTrialGoods(Object& goTrial, const USER_ITEM_GOODS& goods, bool showRemainTime) {
  const bool isTrial = Goods::isOnTrial(goods);
  goTrial.setActive(isTrial);
  if (isTrial)
    writeMark(goTrial, text::of("craft1765"),
              goods.trialtime == 0 ? text::of("goods_play_limit_end")
                                   : text::of("goods_play_limit", goods.trialtime),
              showRemainTime);
}

}  // namespace util

namespace {

struct SlotLook {
  std::string_view color, frame;
};
constexpr std::array<SlotLook, 6> slotLooks{{{"5b574e", "common_slot_grade_1"},
                                             {"71f071", "common_slot_grade_2"},
                                             {"71d6f0", "common_slot_grade_3"},
                                             {"cc6bff", "common_slot_grade_4"},
                                             {"ff986b", "common_slot_grade_5"},
                                             {"fffd6b", "common_slot_grade_6"}}};

SlotLook lookOf(int32_t slotLv) {
  const bool isKnown = slotLv >= 0 && slotLv < std::ssize(slotLooks);
  return isKnown ? slotLooks[slotLv] : SlotLook{"ffffff", ""};
}

std::string colored(int32_t slotLv, std::string_view text) {
  return text::format("[{0}]{1}[-]", lookOf(slotLv).color, text);
}

}  // namespace

std::string_view util::GetHardcoreSlotLvColorKey(int32_t slotLv) { return lookOf(slotLv).color; }
std::string_view util::GetHardcoreSlotLvFrameName(int32_t slotLv) { return lookOf(slotLv).frame; }

std::string util::GetHardcoreSlotLvName(int32_t slotLv) {
  return colored(slotLv, "Lv." + std::to_string(slotLv));
}

std::string util::GetHardcoreSlotLvTitleName(int32_t itemType, int32_t slotLv) {
  return colored(slotLv,
                 text::of(text::format("hardcore_slot_grade_{0}_{1}", hardcoreSlotWord(itemType), slotLv)));
}

void HARDCORE_SLOT_ENHANCE_EQUIP_INFO::SetEnhanceInfo(int32_t itemType, int32_t slotEnhanceLv) {
  constexpr engine::Color ink{0.141f, 0.204f, 0.353f}, paper{1, 0.973f, 0.91f};
  SetEquipInfo(slotEnhanceLv);
  texts_->setActive(true);
  plate_->setColor(slotEnhanceLv == 0 ? paper : ink);  // the first level is written in a dark colour
  level_->setText(util::GetHardcoreSlotLvName(slotEnhanceLv));
  title_->setText(util::GetHardcoreSlotLvTitleName(itemType, slotEnhanceLv));
}

void HARDCORE_SLOT_ENHANCE_EQUIP_INFO::SetEquipInfo(int32_t slotEnhanceLv) {
  goHardcoreSlot_->setActive(true);
  items::hide(emptySlot_, texts_);
  frame_->setName(util::GetHardcoreSlotLvFrameName(slotEnhanceLv));
  SetSelect(false);
}

void HARDCORE_SLOT_ENHANCE_EQUIP_INFO::playLevelUp() {
  goHardcoreSlotLvUpEffect_->setActive(false);
  util::DelayDeactiveByEffectAlive(goHardcoreSlotLvUpEffect_, {}, true);
}
