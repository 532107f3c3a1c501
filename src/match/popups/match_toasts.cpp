#include "match/popups/match_toasts.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/make.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<MatchToasts> registered{"MatchToasts"};

std::string textOf(const std::string& key) { return StringManager::Instance().GetString(key); }

}  // namespace

MatchToasts& MatchToasts::of(ingame_main& main) { return main.object().getOrAdd<MatchToasts>(); }

void MatchToasts::created() {
  _main = object().get<ingame_main>();
  ingame_popup_manager::of(*_main).opening.listen(*this, [this](int32_t) { CloseToast(); });
}

Ref<Object> MatchToasts::toast() {
  if (_goCommonToastPopup) return _goCommonToastPopup;
  const Ref<Object> root = engine::World::current().find("INGAME_UI_ROOT");
  const Ref<Object> panel = root ? root->find("popup_panel") : nullptr;
  if (panel) _goCommonToastPopup = widget::addTemplate(*panel, "Prefab/INGAME_ALERT_TREASURE_ISLAND");
  return _goCommonToastPopup;
}

engine::Routine MatchToasts::ShowCommonToast(std::string titleKey, std::string descKey, float showTime,
                                             bool ignorePopup, std::optional<engine::Color> color) {
  if (!ignorePopup && ingame_popup_manager::of(*_main).CurPopupObject()) co_return;
  co_await ShowCommonToastString(textOf(titleKey), textOf(descKey), showTime, color);
}

engine::Routine MatchToasts::ShowCommonToastString(std::string titleString, std::string descString,
                                                   float showTime, std::optional<engine::Color> color) {
  const Ref<Object> shown = toast();
  const Ref<Object> main = shown ? shown->find("main") : nullptr;
  if (!main) co_return;
  _isShowing = true;
  if (const auto title = util::GetComponent<widget::Label>(*main, "text_title")) title->setText(titleString);
  if (const auto text = util::GetComponent<widget::Label>(*main, "text_sub")) {
    text->setText(descString);
    if (color) text->setColor(*color);
  }
  if (const auto decoration = main->find("text_sub/Sprite")) decoration->setActive(false);
  shown->setActive(true);
  util::WaitAnimation(main, "ingame_alert_in");
  co_await engine::seconds(showTime);
  util::WaitAnimation(main, "ingame_alert_out");
  co_await engine::nextFrame();
  _isShowing = false;
}

void MatchToasts::WaitAndShowToast(std::string titleKey, std::string descKey, float showTime,
                                   bool ignorePopup) {
  if (!_isShowing) start(ShowCommonToast(std::move(titleKey), std::move(descKey), showTime, ignorePopup));
}

void MatchToasts::StopAndShowToast(std::string titleKey, std::string descKey, float showTime,
                                   bool ignorePopup) {
  stop("StopAndShowToast");
  start(ShowCommonToast(std::move(titleKey), std::move(descKey), showTime, ignorePopup), "StopAndShowToast");
}

void MatchToasts::CloseToast() {
  if (_goCommonToastPopup) _goCommonToastPopup->setActive(false);
}

void MatchToasts::ShowCharmActiveToast(int32_t charmId) {
  const CHARM_DATA* charm = DataManager::get().GetCharmData(charmId);
  if (charm && charm->groupID > 0)
    start(ShowCommonToast(charm->stringTitleIndex.str(), charm->stringDescIndex.str(), 2));
}

void MatchToasts::showCharmOf(int32_t cause) {
  constexpr int32_t first = 100'000, last = 100'999;
  if (cause > first && cause <= last) ShowCharmActiveToast(cause - first);
}
