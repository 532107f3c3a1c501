// How the run stands, for testers: shown by QA builds only.
#include "core/build_setting.h"
#include "core/debug_console.h"
#include "modes/world_run/board/run_scene.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/format.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/make.h"

namespace {

// Reads the run's data and never writes it.
struct RunQaLog : engine::Component {
  Bound<widget::Label> lines{this, "AnchorTopLeft/lines"};
  void update() override;
};
const TemplateClass<RunQaLog> registered{"RunQaLog", "RUN_QA_LOG"};

// Writes the entries without trimming the last comma: 3 and 7 under blockIndexes give
// "blockIndexes : 3,7,", and an empty list ends after the colon.
template <class List, class Write>
std::string listed(std::string_view name, const List& list, Write write) {
  std::string line = std::string(name) + " : ";
  for (const auto& one : list) line += write(one);
  return line;
}

void RunQaLog::update() {
  // Switches only the label's object and not the one that carries this component, so update()
  // keeps running and can show the lines again when the flag is set.
  lines->object().setActive(DebugConsole::WORLD_RUN_LOG);
  if (!DebugConsole::WORLD_RUN_LOG) return;
  // The text is built anew from the current data on each visible update, so no message has to
  // announce a change.
  const USER_WORLD_RUN_INFO_RX& run = worldRun().userWorldRunInfo;
  std::string text = "QA에서만 나오는 정보";
  // Puts the line break before each entry, so the heading stays first and no empty line is left at
  // the end.
  const auto add = [&](std::string_view name, int32_t value) {
    text += text::format("\n{0} : {1}", name, value);
  };
  add("stageGorupID", run.stageGorupID);
  add("mapID", run.mapID);
  add("missionID", run.missionID);
  add("turn", run.turn);
  add("currentcharacterBlockIndex", run.currentcharacterBlockIndex);
  add("powerCount", run.powerCount);
  add("stage", run.stage);
  add("missionPoint", run.missionPoint);
  add("missionEradicateDevilBlockIndex", run.missionEradicateDevilBlockIndex);
  add("missionMoveCharacterCount", run.missionMoveCharacterCount);
  add("missionEradicateDevilCount", run.missionEradicateDevilCount);
  const auto number = [](int32_t value) { return std::to_string(value) + ","; };
  text += '\n' + listed("cardRunDatas", run.cardRunDatas,
                        [&](CARD_RUN_DATA card) { return number(card.cardRunInfoID); });
  text += '\n' + listed("missionOrderNumbers", run.missionOrderNumbers, number);
  text += '\n' + listed("blockIndexes", run.blockIndexes, number);
  lines->setText(text);
}

}  // namespace

// Outside QA builds, or without a screen, nothing is created, so no update() runs there.
void showRunQaLog(const engine::Ref<engine::Object>& screen) {
  if (!BuildSetting::_isQA || !screen) return;
  // The template may already carry the component, as it is registered for it; getOrAdd then avoids
  // a second one.
  if (const auto log = widget::addTemplate(*screen, "Prefab/Run/UI/RUN_QA_LOG")) log->getOrAdd<RunQaLog>();
}
