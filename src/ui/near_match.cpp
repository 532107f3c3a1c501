#include "ui/near_match.h"

#include "core/game_state.h"
#include "core/time_manager.h"
#include "engine/cause.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "ui/countdown.h"
#include "ui/find.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_root_ex.h"
#include "widgets/label.h"

namespace {

struct Risk {
  bool isTaken = false;
};

std::string warning(const util::OwnMatch& match) {
  const bool canJoin = match.begin <= now();
  const int64_t left = (canJoin ? match.joinsEnd : match.begin) - now();
  return text::of("Tournament_40") + "\n" +
         text::of(canJoin ? "tournament_call_time" : "near_match_begins",
                  Countdown::minutes(std::max<int64_t>(left, 0)));
}

engine::Routine endWithMatch(engine::Ref<POPUP_Base> question) {
  engine::setCause(engine::Cause::program);
  const auto isAsked = [=] { return question && question->isOpen(); };
  co_await engine::until([=] { return !isAsked() || !util::isOwnMatchNear(); });
  if (isAsked()) question->Cancel();
}

}  // namespace

void unlessOwnMatchIsNear(const engine::Component& asker, std::function<void()> goOn,
                          std::function<void()> giveUp) {
  gameState<Risk>().isTaken = false;
  const auto match = util::ownMatchNear();
  if (!match) return goOn();
  PopupInfo question{.popupType = PopupType::OKCANCEL,
                     .message = warning(*match),
                     .okAction =
                         [goOn = std::move(goOn)] {
                           agreeToMissMatch();
                           goOn();
                         },
                     .cancelAction = std::move(giveUp)};
  const auto screen = asker.object().inParents<UIRootEx>();
  const auto dialog =
      screen ? screen->openChild(std::move(question)) : PopupManager::ShowPopupEx(std::move(question));
  const auto popup = dialog ? dialog->get<POPUP_Base>() : nullptr;
  if (!popup) return;
  engine::startFree(endWithMatch(popup), "endWithMatch");
  if (const auto label = util::GetComponent<widget::Label>(*dialog, "Anchor/set_nick/label"))
    Countdown::on(*label, *popup, match->joinsEnd, [=](int64_t) { return warning(*match); });
}

void unlessMatchHasComeNear(const engine::Component& asker, std::function<void()> goOn,
                            std::function<void()> giveUp) {
  if (!hasMatchComeNear()) return goOn();
  unlessOwnMatchIsNear(asker, std::move(goOn), std::move(giveUp));
}

bool hasMatchComeNear() {
  bool& isTaken = gameState<Risk>().isTaken;
  const bool isNear = util::isOwnMatchNear();
  isTaken = isTaken && isNear;
  return isNear && !isTaken;
}

void agreeToMissMatch(bool agrees) { gameState<Risk>().isTaken = agrees; }
