// A panel for testers at the left of a match: it asks the game server for a throw, money or a card, and lets
// the time run faster. The server decides what comes of it and answers with its usual messages.

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/debug_console.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "devtools/fixed_dice.h"
#include "engine/numbers.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "net/messages/packet_ids.h"
#include "text/format.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/make.h"
#include "widgets/progress_bar.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

using widget::Button;
using widget::TextInput;
using widget::Toggle;

namespace {

template <class Number>
std::optional<Number> numberIn(const TextInput& input) {
  const auto number = engine::toNumber<Number>(input.value());
  if (!number) MLog::LogWarning("\"" + input.value() + "\" is no number for a cheat");
  return number;
}

constexpr auto send = NetworkProcess::Send_CG_CHEAT_COMMAND;

class InGameCheatCtrl : public engine::Component {
 public:
  void Init(ingame_main& main) {
    main_ = main;
    fold_->clicked.set([this] { panel_->setActive(!panel_->active()); });
    sendDice_->clicked.set(*this, &InGameCheatCtrl::SendDice);
    resetDice_->clicked.set(*this, &InGameCheatCtrl::ResetDice);
    moneyToMe_->clicked.set([this] { moveMoney(true); });
    moneyToYou_->clicked.set([this] { moveMoney(false); });
    sendCard_->clicked.set([this] { send("ts " + skillCardIDInput_->value()); });
    sendGc_->clicked.set([] { send("gc 0"); });
    remember(*moveMoneyInput_, "_moveMoneyInput");
    remember(*skillCardIDInput_, "_skillCardIDInput");
  }

  void update() override {
    if (isThrow_ && onceToggle_->value() && main_->HasPacket(Packet_GC::GC_THROW_DICE)) ResetDice();
    const float wanted = timeScaleSlider_->value() * 10;
    timeScale_->setText(text::format("x {0:F1}", wanted));
    if (onToggle_->value())
      engine::World::current().time.scale = wanted;
    else if (isScaled_)
      engine::World::current().time.scale = 1;
    isScaled_ = onToggle_->value();
  }

  void destroyed() override {
    if (isScaled_) engine::World::current().time.scale = 1;
  }

 private:
  void remember(TextInput& input, const char* key) {
    const DeviceSaved<std::string> typed(key);
    input.setValue(typed.get());
    input.changed.add([&input, typed] { typed.set(input.value()); }, this);
  }

  // Sends the dice. Unless a double is wanted, the faces differ by one or two. For a total of 2 they can't, and
  // 12 becomes 5 and 7, which is no throw.
  void SendDice() {
    if (diceInput_->value().empty()) return;
    const auto total = numberIn<int32_t>(*diceInput_);
    if (!total) return;
    const bool avoidsDouble = !doubleToggle_->value() && *total % 2 == 0 && *total != 2;
    const int64_t first = *total / 2 - (avoidsDouble ? 1 : 0);
    devtools::fixDice(first, *total - first);
    isThrow_ = onceToggle_->value();
  }

  void ResetDice() {
    diceInput_->setValue("");
    isThrow_ = false;
    devtools::fixDice(0, 0);
  }

  void moveMoney(bool toMe) {
    const auto typed = numberIn<int64_t>(*moveMoneyInput_);
    if (!typed) return;
    const int64_t unit = mmUnit_[0]->value()   ? 10'000
                         : mmUnit_[1]->value() ? Define::ONE_HUNDRED_MILLION
                                               : Define::ONE_HUNDRED_BILLION;
    int64_t amount = 0;
    if (__builtin_mul_overflow(*typed, unit, &amount))
      return MLog::LogWarning("no server knows so much money");
    const int64_t me = global().account_Seq;
    const int32_t own = slotWhere([&](const Player& one) { return one.PlayerID() == me; });
    const int32_t other = slotWhere([&](const Player& one) {
      return one.PlayerID() != me && !one.Bankruptcy && !main_->IsSameTeam(one.PlayerID(), me);
    });
    send(text::format("mm {0} {1} {2}", toMe ? other : own, toMe ? own : other, amount));
  }

  int32_t slotWhere(const std::function<bool(const Player&)>& test) const {
    for (const auto& player : main_->_players)
      if (test(*player)) return player->SlotIndex;
    return -1;
  }

  engine::Ref<ingame_main> main_;
  bool isThrow_ = false;  // the fixed dice are for the next throw only, and that has not come yet
  bool isScaled_ = false;
  Bound<engine::Object> panel_{this, "panel"};
  Bound<TextInput> diceInput_{this, "panel/dice/input"}, moveMoneyInput_{this, "panel/money/input"},
      skillCardIDInput_{this, "panel/card/input"};
  Bound<Toggle> doubleToggle_{this, "panel/dice/double"}, onceToggle_{this, "panel/dice/once"},
      onToggle_{this, "panel/time/on"};
  BoundList<Toggle> mmUnit_{this, "panel/money/unit_{1..3}"};
  Bound<widget::Slider> timeScaleSlider_{this, "panel/time/slider"};
  Bound<widget::Label> timeScale_{this, "panel/time/scale"};
  Bound<Button> fold_{this, "btn_fold"}, sendDice_{this, "panel/dice/btn_send"},
      resetDice_{this, "panel/dice/btn_reset"}, moneyToMe_{this, "panel/money/btn_me"},
      moneyToYou_{this, "panel/money/btn_you"}, sendCard_{this, "panel/card/btn_send"},
      sendGc_{this, "panel/card/btn_gc"};
};
const TemplateClass<InGameCheatCtrl> registered{"InGameCheatCtrl", "INGAME_CHEAT"};

class Cheats : public engine::Component {
 public:
  void created() override {
    if (!DebugConsole::IsIngameCheat()) return;
    auto& main = *object().get<ingame_main>();
    main.loaded.listen(*this, [this, &main] {
      const auto& screen = object().get<MatchStage>()->_uiRoot;
      if (const auto panel = screen ? widget::addTemplate(*screen, "Prefab/INGAME_CHEAT") : nullptr)
        panel->getOrAdd<InGameCheatCtrl>().Init(main);
    });
  }
};
const engine::ComponentClass<Cheats> cheats{"Cheats"};
const MatchView<Cheats> view{ViewOrder::cheats};

}  // namespace
