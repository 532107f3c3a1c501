#include "match/hud/restrict_alerts.h"

#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<RestrictAlertController> registered{"RestrictAlertController", "restrict_controller"};

}  // namespace

void RestrictAlertController::PushAlert(int32_t restrictType) {
  const auto& rows = DataManager::get().WarRestrictInfos;
  const auto found = std::ranges::find(rows, restrictType, &WAR_RESTRICT_INFO::restrictType);
  if (found == rows.end())
    return engine::logWarning("Restrict info not found for type: " + std::to_string(restrictType));
  _restrictQueue.push_back(&*found);
  if (_restrictQueue.size() == 1) start(CoUpdateAlert());
}

engine::Routine RestrictAlertController::CoUpdateAlert() {
  const StringManager& texts = StringManager::Instance();
  for (; !_restrictQueue.empty(); _restrictQueue.pop_front()) {
    const WAR_RESTRICT_INFO& row = *_restrictQueue.front();
    _goAlertObj->setActive(true);
    _lblTitle->setText(texts.GetString(row.nameIdx.str()));
    _lblDesc->setText(texts.Format(row.ingameDescIdx.str(), {row.restrictValue}));
    _txIcon->setPath(IconTexts::GetNationalWarRestrictIcon(row.resourctPath.str(), true, true));
    co_await util::WaitAnimation(*_goAlertObj, "ingame_item_in");
    co_await engine::seconds(0.5);
    co_await util::WaitAnimation(*_goAlertObj, "ingame_item_out");
    _goAlertObj->setActive(false);
  }
}
