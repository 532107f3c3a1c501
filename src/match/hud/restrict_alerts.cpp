#include "match/hud/restrict_alerts.h"

#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<RestrictAlertController> registered{"RestrictAlertController", "restrict_controller"};

}  // namespace

void RestrictAlertController::PushAlert(int32_t restrictType) {
  const auto& rows = tables().WarRestrictInfos;
  const auto found = std::ranges::find(rows, restrictType, &WAR_RESTRICT_INFO::restrictType);
  if (found == rows.end())
    return engine::logWarning("Restrict info not found for type: " + std::to_string(restrictType));
  restrictQueue_.push_back(&*found);
  if (restrictQueue_.size() == 1) start(CoUpdateAlert());
}

engine::Routine RestrictAlertController::CoUpdateAlert() {
  for (; !restrictQueue_.empty(); restrictQueue_.pop_front()) {
    const WAR_RESTRICT_INFO& row = *restrictQueue_.front();
    goAlertObj_->setActive(true);
    lblTitle_->setText(strings().GetString(row.nameIdx.str()));
    lblDesc_->setText(text::of(row.ingameDescIdx.str(), row.restrictValue));
    txIcon_->setPath(IconTexts::GetNationalWarRestrictIcon(row.resourctPath.str(), true, true));
    co_await util::WaitAnimation(*goAlertObj_, "ingame_item_in");
    co_await engine::seconds(0.5);
    co_await util::WaitAnimation(*goAlertObj_, "ingame_item_out");
    goAlertObj_->setActive(false);
  }
}
