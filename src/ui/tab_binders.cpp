#include "ui/tab_binders.h"

#include "data/records/define.h"
#include "engine/log.h"
#include "ui/find.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/listener.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<UITab> registered{"UITab"};

void show(const Ref<Object>& object, bool shown) {
  if (object) object->setActive(shown);
}

}  // namespace

// --- sorts

void UIDefine::SortButton::Init(Object& go) {
  _Go = go;
  goOn_ = util::Find(go, "on");
  spArrow_ = util::GetComponent<widget::Sprite>(go, "arrow_updown");
}

void UIDefine::SortButton::SetEnable(bool on) const { show(goOn_, on); }

void UIDefine::SortButton::SetArrowUp(bool up) const {
  if (spArrow_) spArrow_->setName(sortArrow(up));
}

void UIDefine::SortButton2::Init(Object& go, std::function<void(int32_t)> chosen,
                                 const engine::Component& owner) {
  goBtns_ = util::Find(go, "btns");
  dicBtn_ = {{SORT_STATE::NEW_ASCENDING, util::Find(go, "btns/btn_Latest_Up")},
             {SORT_STATE::NEW_DESCENDING, util::Find(go, "btns/btn_Latest_Down")},
             {SORT_STATE::GRADE_ASCENDING, util::Find(go, "btns/btn_Rating_Up")},
             {SORT_STATE::GRADE_DESCENDING, util::Find(go, "btns/btn_Rating_Down")}};
  for (const auto& [state, button] : dicBtn_) {
    const auto tell = [chosen, state](Object&) {
      engine::log("sort: " + std::to_string(state));
      chosen(state);
    };
    if (button && chosen) widget::Listener::of(*button).click.set(tell, &owner);
  }
  if (const auto beside = util::Find(go, "btns/bg_lock"))
    widget::Listener::of(*beside).click.set([menu = goBtns_](Object&) { show(menu, false); });
}

void UIDefine::SortButton2::SetActiveBtns(bool unfolded) const { show(goBtns_, unfolded); }

void UIDefine::SortButton2::Set(int32_t marked) const {
  for (const auto& [state, button] : dicBtn_)
    if (button) show(util::Find(*button, "on"), state == marked);
  SetActiveBtns(false);
}

// --- the ladder

void UIDefine::LadderGradeImage::Initialize(Object& go) {
  using enum Define::RANK_LADDER_GROUP_GRADE::Type;
  constexpr std::pair<int32_t, const char*> pictures[] = {{RANK_LADDER_GROUP_NONE, "none"},
                                                          {RANK_LADDER_GROUP_BATCH, "placement"},
                                                          {RANK_LADDER_GROUP_BRONZE, "bronze"},
                                                          {RANK_LADDER_GROUP_SILVER, "silver"},
                                                          {RANK_LADDER_GROUP_GOLD, "gold"},
                                                          {RANK_LADDER_GROUP_PLATINUM, "platinum"},
                                                          {RANK_LADDER_GROUP_DIAMOND, "diamond"},
                                                          {RANK_LADDER_GROUP_MASTER, "master"},
                                                          {RANK_LADDER_GROUP_CHALENGER, "challenger"},
                                                          {RANK_LADDER_GROUP_GENIUS, "genius"}};
  for (const auto& [grade, name] : pictures) dicGoGrade_[grade] = util::Find(go, name);
  Set(RANK_LADDER_GROUP_END);
}

void UIDefine::LadderGradeImage::Set(int32_t shown) {
  _goPrevGrade = std::exchange(_goCurGrade, {});
  for (const auto& [grade, picture] : dicGoGrade_) {
    show(picture, grade == shown);
    if (grade == shown) _goCurGrade = picture;
  }
}

void UIDefine::LadderGradeImage::SetLabel(std::string_view path, std::string_view text) const {
  if (!_goCurGrade) return;
  if (const auto label = util::GetComponent<widget::Label>(*_goCurGrade, path)) label->setText(text);
}

void UIDefine::LadderGradeImage::UpdateActiveGradeSlot(std::string_view path, bool shown) const {
  if (_goCurGrade) show(_goCurGrade->find(path), shown);
}

// --- the width of tabs

void UITab::fields(engine::FieldVisitor& f) {
  f("_tabs", _tabs);
  f("_backgroundWidges", _backgroundWidges);
  f("_boxColliderWidges", _boxColliderWidges);
  f("_desiredTabCount", _desiredTabCount);
}

void UITab::UpdateAll() {
  const auto tab = std::ranges::find(_tabs, _desiredTabCount, &Tab::tabCount);
  const Ref<widget::Grid> grid = object().get<widget::Grid>();
  if (tab == _tabs.end() || !grid) return;
  grid->cellWidth = static_cast<float>(tab->gridCellWidth);
  for (const auto& background : _backgroundWidges)
    if (background) background->setSize(tab->gridCellWidth, background->height());
  for (const auto& collider : _boxColliderWidges)
    if (collider) collider->size.x = grid->cellWidth;
  grid->reposition();
}
