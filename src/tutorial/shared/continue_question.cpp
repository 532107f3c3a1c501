#include "tutorial/shared/continue_question.h"

#include "core/mlog.h"
#include "widgets/button.h"

void bindContinueQuestion(engine::Object& question, engine::Component& owner, std::function<void()> leave) {
  const auto onTap = [&](std::string_view path, std::function<void()> act) {
    if (const auto button = question.find(path))
      button->get<widget::Button>()->clicked.set(
          [question = engine::Ref<engine::Object>(question), act = std::move(act)] {
            question->setActive(false);
            act();
          },
          &owner);
  };
  onTap("Anchor/btn_continue", [] { MLog::Log("OnClick_PopupTutorialContinue"); });
  onTap("Anchor/btn_skip", std::move(leave));
  question.setActive(false);
}
