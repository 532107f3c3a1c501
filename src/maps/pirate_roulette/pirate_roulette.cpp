// The barrel in the middle of the deck. Its flag shows the penalty for whoever makes it blow, and its bomb
// counts down to that.
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "engine/sprite_renderer.h"
#include "maps/shared/map_digits.h"
#include "match/board/match_stage.h"
#include "match/board/scenery_parts.h"
#include "match/board/stage_parts.h"
#include "match/buffs/status_marks.h"
#include "match/core/effect_script.h"
#include "match/core/theme.h"
#include "match/pieces/buff_effect_control.h"
#include "net/messages/match_talk.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/popup_manager.h"

using engine::Routine;

namespace {

struct Barrel {
  std::optional<int64_t> penaltyIndex, bombCount;
  int32_t swords = 0;
  bool EnableShowToast = true;  // false between a blast and the next barrel
};

// The swords that stick in the barrel. The barrel's clip calls for one more.
struct OakEventHandler : engine::Component {
  int32_t _curKnifeIndex = 0;
  void fields(engine::FieldVisitor& f) override { f("_curKnifeIndex", _curKnifeIndex); }
  void ShowKnife() {
    constexpr std::array colors{"red", "yellow", "purple", "blue"};
    if (_curKnifeIndex < 0 || _curKnifeIndex >= std::ssize(colors)) return;
    showPart(object().find("main"), text::format("win_{0}_knife", colors[_curKnifeIndex]), true);
    ++_curKnifeIndex;
  }
};
const engine::ComponentClass<OakEventHandler> knives{"OakEventHandler",
                                                     {{"ShowKnife", &OakEventHandler::ShowKnife}}};

class PirateRoulette : public MatchTheme {
 public:
  void created() override {
    main().showState.listen(*this, &PirateRoulette::Initialize);
    main().before<P_GC_EFFECT_SCRIPT>(*this, &PirateRoulette::play);
  }
  void reset(ingame_main&) override {
    barrel().EnableShowToast = true;  // the next barrel may have come meanwhile
  }

 private:
  void Initialize();
  Routine play(P_GC_EFFECT_SCRIPT p);
  Routine explode(int32_t blockId);
  Routine SetBombCount() const;
  Routine shake(std::string clip) const;
  void showBomb() const;
  void showPenalty() const;
  void ShowToastPenalty() const;
  Barrel& barrel() const { return main().notes<Barrel>(); }

  MatchStage::Place roulette_, pictogram_, bomb_;
};
const Theme<PirateRoulette> registered{MAP_ABILITY_TYPE::MAT_PIRATE_ROULETTE,
                                       MAP_ABILITY_TYPE::MAT_PIRATE_ROULETTE_EX};

void PirateRoulette::Initialize() {
  roulette_ = stage()._goMapBG->find("Roulette_Ani_Root");
  bomb_ = stage()._goMapBG->find("pirate_bombs/eff_bomb");
  if (!roulette_ || !bomb_) return engine::logWarning("the map's background has no barrel");
  pictogram_ = roulette_->findDeep("pictogram");
  pictogram_->getOrAdd<MapInfoTouch>().Init([this] {
    if (barrel().EnableShowToast) ShowToastPenalty();
  });
  playClips(roulette_, "roulette_idle");
  for (int32_t i = 0; i < barrel().swords; ++i) roulette_->get<OakEventHandler>()->ShowKnife();
  showPenalty();
  showBomb();
}

Routine PirateRoulette::play(P_GC_EFFECT_SCRIPT p) {
  using enum Define::EFFECT_SCRIPT_TYPE::Type;
  if (!pictogram_) co_return;
  if (p._effectType == PIRATE_ROULETTE_PENALTY) {
    co_await explode(numberOf(p, 0));
  } else if (p._effectType == PIRATE_ROULETTE_PENALTY_COUNT) {
    barrel().bombCount = p.addValues[0];
    restart(SetBombCount(), "count");
  } else if (p._effectType == NEXT_PIRATE_ROULETTE_PENALTY) {
    barrel().penaltyIndex = p.addValues[0];
    showPenalty();
    if (p.addValues[1] != 1) co_return;
    barrel().swords = 0;
    roulette_->get<OakEventHandler>()->_curKnifeIndex = 0;
    co_await shake("roulette_new");
    barrel().EnableShowToast = true;
  } else if (p._effectType == PIRATE_ROULETTE_PENALTY_FAIL) {
    ++barrel().swords;
    SoundManager::PlayEffect("FX_Ingame_Lock");
    co_await shake("roulette_fail");
  }
}

Routine PirateRoulette::explode(int32_t blockId) {
  barrel().EnableShowToast = false;
  barrel().bombCount.reset();
  stop("count");
  if (const auto effects = stage().GetBlockEffect(blockId)) {
    co_await effects->StartBuffEffect(BetMarks::onCity, 2);
    effects->StartBuffEffect(BetMarks::strikesCity, 2);
  }
  co_await util::WaitAnimation(bomb_, "ingame_roulette_bomb_explosion");
  showBomb();
  SoundManager::PlayEffect("FX_Ingame_Collapse");
  co_await util::WaitAnimation(roulette_, "roulette_boom 1");
  ShowToastPenalty();
  co_await engine::realSeconds(2);
}

Routine PirateRoulette::SetBombCount() const {
  co_await util::WaitAnimation(bomb_, "ingame_roulette_bomb_num_change 1");
  showBomb();
  co_await util::WaitAnimation(bomb_, "ingame_roulette_bomb_num_change 2");
}

Routine PirateRoulette::shake(std::string clip) const {
  co_await util::WaitAnimation(roulette_, clip);
  playClips(roulette_, "roulette_idle");
}

void PirateRoulette::showBomb() const {
  bomb_->setActive(barrel().bombCount.has_value());
  showDigit(*bomb_->find("num"), barrel().bombCount.value_or(0));
}

// A penalty without a picture of its own keeps the last one.
void PirateRoulette::showPenalty() const {
  constexpr std::array signs{"effects/skull", "common/ico_coins", "common/ico_lock",
                             "effects/house", "effects/boot",     "common/card_back"};
  const auto index = barrel().penaltyIndex;
  pictogram_->setActive(index.has_value());
  if (index && *index >= 0 && *index < std::ssize(signs))
    pictogram_->find("sign")->get<engine::SpriteRenderer>()->setPicture(signs[*index]);
}

void PirateRoulette::ShowToastPenalty() const {
  PopupManager::ShowToastID(text::format("pirate_roulette_penalty_{0}", barrel().penaltyIndex.value_or(0)));
}

}  // namespace
