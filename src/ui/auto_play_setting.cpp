/*
 * Lets the player choose what auto play decides, and ends a series of automatic matches when the
 * membership no longer covers it. `showOver` makes or reuses the panel, `Show` loads the toggles
 * from the global and lobby state, and `OnToggle` only moves the knobs. The choices are written
 * back and sent in `disabled`, which the ok button, the close button and the back key all reach by
 * deactivating the object.
 */
#include "ui/auto_play_setting.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "data/records/define.h"
#include "net/game/handler_order.h"
#include "net/messages/membership.h"
#include "rules/match_settings.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/switch_knob.h"
#include "widgets/make.h"
#include "widgets/toggle.h"

namespace {

const TemplateClass<PopupAutoPlaySetting> registered{"PopupAutoPlaySetting", "INGAME_POPUP_AUTOSETTING"};

using Options = USER_AUTOPLAY_OPTION;
// The order is that of the toggles option0 to option4. The toggle option5 is the series of
// matches, which is stored elsewhere and has no member here.
constexpr std::array decisions{&Options::autoBuyout, &Options::autoBetting, &Options::autoLoan,
                               &Options::autoSkill, &Options::autoPrison};
constexpr float grey = 0x9d / 255.f;

const net::OnMessage seriesEnds{
    [](const P_GC_USER_MEMBERSHIP_INFO& told) {
      if (!global().IsAutoMatch() || told.info.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::AUTO_MATCHING))
        return;
      global().SetAutoMatch(false);
      tellNews({.message = text::of("automatch_membership_over")});
    },
    net::afterOthers};

}  // namespace

void PopupAutoPlaySetting::showOver(engine::Object& host, std::string_view whyNoSeries) {
  // `OnOk` only deactivates the panel, so a later call must find the hidden one instead of making
  // a second.
  auto panel = host.inChildren<PopupAutoPlaySetting>(true);
  if (!panel) {
    const auto made = widget::addTemplate(host, "Prefab/INGAME_POPUP_AUTOSETTING");
    if (!made) return;
    made->setLayer(host.layer(), true);
    panel = made->getOrAdd<PopupAutoPlaySetting>();
  }
  panel->object().setActive(true);
  panel->Show(whyNoSeries);
}

bool PopupAutoPlaySetting::IsAutoMatchEnabled() const {
  return whyNoSeries_.empty() &&
         global().UserMembershipInfo.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::AUTO_MATCHING);
}

void PopupAutoPlaySetting::Show(std::string_view whyNoSeries) {
  isOpen_ = true;
  whyNoSeries_ = whyNoSeries;
  for (size_t option = 0; option < optionToggle_.size(); ++option) {
    const bool on = option == autoMatch ? global().IsAutoMatch() && IsAutoMatchEnabled()
                                        : lobbyState().userAutoplayOption.*decisions[option];
    optionToggle_[option]->setValue(on, false);
    optionToggle_[option]->changed.set([this, option] { OnToggle(option); }, this);
    slideKnob(*knobs_[option], on);
  }
  autoMatchLabel_->setColor(IsAutoMatchEnabled() ? engine::Color{1, 1, 1} : engine::Color{grey, grey, grey});
  ok_->clicked.set([this] { OnOk(); }, this);
  close_->clicked.set([this] { OnOk(); }, this);
  // `Show` may run again while the panel is open; without this the earlier entry would stay on the
  // stack.
  BackButtonController::Remove(backKey_);
  backKey_ = BackButtonController::AddComponentEvent(*this, [this] { OnOk(); });
}

void PopupAutoPlaySetting::OnToggle(size_t option) {
  widget::Toggle& toggle = *optionToggle_[option];
  if (option == autoMatch && !IsAutoMatchEnabled()) {
    PopupManager::ShowToastID(whyNoSeries_.empty() ? "automatch_toast_non" : whyNoSeries_);
    toggle.setValue(false, false);
  }
  slideKnob(*knobs_[option], toggle.value());
}

void PopupAutoPlaySetting::disabled() {
  BackButtonController::Remove(std::exchange(backKey_, {}));
  // Before the first `Show` the toggles hold nothing that the player chose, so nothing is saved
  // then.
  if (!std::exchange(isOpen_, false)) return;
  for (size_t option = 0; option < decisions.size(); ++option)
    lobbyState().userAutoplayOption.*decisions[option] = optionToggle_[option]->value();
  // Where a series isn't possible the toggle is forced off, and saving that would overwrite the
  // choice made for other matches.
  if (IsAutoMatchEnabled()) util::SetAutoMatchOption(optionToggle_[autoMatch]->value());
  NetworkProcess::Send_CG_AUTOPLAY_OPTION();
}
