// Sets up the loadouts of a tournament, a tab for each stage. It closes with the time in which
// they may be changed.
#include "app/tournament_state.h"
#include "items/loadouts/loadout_editor.h"
#include "tournament/loadout/equip_arg.h"
#include "tournament/loadout/preset_book.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using Ban = TournamentItemBan;
using Mode = LEAGUE_TOURNAMENT_LIMIT_MODE;

// The loadouts can be changed longer than somebody can apply.
bool mayPlayCup() {
  const auto& own = cup()._tournamentPlayInfo;
  return cup().info &&
         ((own && own->isApplyed) || cup().isStillIn() || now() < cup().info->timestampForRegistrationEnd);
}

class POPUP_common_popup_tournament_equip : public PopupWith<TournamentEquipArg> {
 public:
  void OnInitialized() override;

 private:
  LoadoutEditor& editor() { return object().getOrAdd<LoadoutEditor>(); }
  void InitComponent();
  void Init_Tab();
  void Init_LimitMode();
  void SelectTab(size_t index);
  bool canBeChanged();
  engine::Routine watchTime();
  engine::Routine OnClick_Save();
  engine::Routine OnButton_btn_close();
  void saved();

  using Button = Bound<widget::Button>;
  Button goBtnOk_{this, "btn_ok"}, goBtnAuto_{this, "btn_auto"}, goBtnReset_{this, "btn_reset"},
      mine_{this, "btn_my_item"}, previous_{this, "btn_prev"}, next_{this, "btn_next"};
  BoundList<engine::Object> toggles_{this, "btn_deck/deck_{1..4}"};
  items::Part lentCards_{this, "limit/skill"}, limitedCharacter_{this, "limit/character"},
      limitedDice_{this, "limit/dice"}, noGoods_{this, "limit/goods"};
  Bound<widget::Label> label_descLabel_{this, "label_desc"};

  std::optional<PresetBook> presets_;
  size_t selectTabIndex_ = 0;
  net::Sent saving_;
};
using Equip = POPUP_common_popup_tournament_equip;
const Popup<Equip> registered{"POPUP_common_popup_tournament_equip"};

void Equip::OnInitialized() {
  POPUP_Base::OnInitialized();
  presets_.emplace(arg().content);
  if (presets_->size() == 0) return Close();
  InitComponent();
  Init_Tab();
  Init_LimitMode();
  SelectTab(0);
  start(watchTime(), "watchTime");
  const auto isTold = [content = arg().content] { return tournamentItemBan().isTold(content); };
  const auto show = [this] {
    if (presets_->isChanged()) return;
    presets_.emplace(arg().content);
    SelectTab(selectTabIndex_);
  };
  if (!isTold()) start(editor().awaitStored(isTold, show), "load");
}

void Equip::InitComponent() {
  InitBack([this] {
    if (!editor().IsItemDragging() && !editor().closeLists()) start(OnButton_btn_close(), "close");
  });
  const auto act = [this](const Button& button, std::function<void()> action) {
    button->clicked.set(
        [this, action = std::move(action)] {
          if (!editor().IsItemDragging()) action();
        },
        this);
  };
  act(goBtnOk_, [this] { start(OnClick_Save(), "save"); });
  act(goBtnAuto_, [this] {
    presets_->fillUp(selectTabIndex_);
    editor().Refresh();
  });
  act(goBtnReset_, [this] {
    presets_->reset(selectTabIndex_);
    editor().Refresh();
  });
  act(mine_, [this] {
    presets_->copyOwn(selectTabIndex_);
    editor().Refresh();
  });
  act(previous_, [this] { SelectTab(selectTabIndex_ - 1); });
  act(next_, [this] { SelectTab(selectTabIndex_ + 1); });

  editor().shown = [this] { return presets_->shown(selectTabIndex_); };
  editor().whyNot = [this](LoadoutSlot slot) { return presets_->whyNotFill(selectTabIndex_, slot); };
  editor().offer = [this](LoadoutSlot slot) { return presets_->offer(selectTabIndex_, slot); };
  editor().equip = [this](LoadoutSlot slot, const LoadoutItem& item) {
    const Refusal refusal = presets_->put(selectTabIndex_, slot, item);
    if (!refusal) PopupManager::ShowToastID("l_tournament_equip");
    return refusal;
  };
  editor().swap = [this](LoadoutSlot target, LoadoutSlot origin) {
    presets_->swap(selectTabIndex_, target, origin);
    editor().Refresh();
  };
  on<P_GC_USER_TOURNAMENT_EQUIP>(*this, [this](const P_GC_USER_TOURNAMENT_EQUIP&) { saved(); });
  on<P_GC_USER_LEAGUE_TOURNAMENT_EQUIP>(*this, [this](const P_GC_USER_LEAGUE_TOURNAMENT_EQUIP&) { saved(); });
  on<P_GC_USER_FINAL_TOURNAMENT_EQUIP>(*this, [this](const P_GC_USER_FINAL_TOURNAMENT_EQUIP&) { saved(); });
}

void Equip::Init_Tab() {
  for (size_t i = 0; i < toggles_.size(); ++i) {
    toggles_[i]->setActive(i < presets_->size());
    if (i >= presets_->size()) continue;
    TabButton tab;
    tab.Init(toggles_[i].get(), [this, i] { SelectTab(i); }, this);
    tab.SetLabel(presets_->title(i));
  }
}

void Equip::Init_LimitMode() {
  const int32_t mode = presets_->limitMode();
  lentCards_->setActive(mode == Mode::LG_SKILLCARD);
  noGoods_->setActive(mode == Mode::LG_GOODS);
  limitedCharacter_->setActive(mode == Mode::LG_CHARACTER);
  limitedDice_->setActive(mode == Mode::LG_DICE);
  label_descLabel_->setText(presets_->guide());
}

void Equip::SelectTab(size_t index) {
  if (editor().IsItemDragging() || index >= presets_->size()) return;
  selectTabIndex_ = index;
  for (size_t i = 0; i < presets_->size(); ++i) TabButton(toggles_[i].get()).SetOn(i == index);
  editor().Refresh();
  previous_->object().setActive(index > 0);
  next_->object().setActive(index + 1 < presets_->size());
}

// --- its time

bool Equip::canBeChanged() {
  const Ban::EContentTiming timing = Ban::GetContentTiming(arg().content);
  if (timing == Ban::BeforeT1 || timing == Ban::BeforeT2) return arg().isShowLobby;
  return Ban::canChangeLoadouts(arg().content) && (arg().content != Ban::Tournament || mayPlayCup());
}

engine::Routine Equip::watchTime() {
  // What was sent in the last moment is still answered, also when another message has lifted its lock.
  const auto isSaving = [this] { return saving_ && saving_.state()->stage != net::Sent::Stage::failed; };
  while (canBeChanged() || editor().IsItemDragging() || isSaving()) co_await engine::nextFrame();
  const bool isLate = arg().content == Ban::Tournament && !mayPlayCup();
  PopupManager::ShowToastID(isLate                                   ? "Tournament_72"
                            : arg().content == Ban::LeagueTournament ? "preset_time_end"
                                                                     : "preset_end_alert_desc");
  Close();
}

// --- leaving

engine::Routine Equip::OnClick_Save() {
  if (!presets_->isComplete() && !co_await confirm(text::of("preset_setting_alert_desc"))) co_return;
  const Refusal refusal = presets_->fillUpAll();
  editor().Refresh();
  if (refused(refusal)) co_return;
  saving_ = presets_->save();
  // Who waits in vain is told so.
  if (arg().content == Ban::LeagueTournament)
    co_await reply<P_GC_USER_LEAGUE_TOURNAMENT_EQUIP>(saving_);
  else if (arg().content == Ban::FinalTournament)
    co_await reply<P_GC_USER_FINAL_TOURNAMENT_EQUIP>(saving_);
  else
    co_await reply<P_GC_USER_TOURNAMENT_EQUIP>(saving_);
  saving_ = {};
}

void Equip::saved() {
  tournamentItemBan().SetUserTournamentEquipInfos(arg().content, presets_->all());
  Accept();
}

engine::Routine Equip::OnButton_btn_close() {
  if (!presets_->isChanged() || co_await confirm(text::of("preset_close_guide"))) Close();
}

}  // namespace
