#include "items/dice_rows/dice_3d.h"

#include "core/sound_manager.h"
#include "engine/log.h"
#include "engine/random.h"
#include "ui/board_sounds.h"
#include "ui/panel_depths.h"

namespace {
const engine::ComponentClass<GUI3DDice> registered{"GUI3DDice", {{"Play", &GUI3DDice::Play}}};
}  // namespace

GUI3DDice& GUI3DDice::at(engine::Object& place) {
  engine::Object& view = items::pieceAt(place, "Prefab/DICE_3D");
  auto& dice = (view.childCount() > 0 ? view.child(0) : view).getOrAdd<GUI3DDice>();
  items::onTap(view, dice, [&dice] { dice.Play(); });
  return dice;
}

void GUI3DDice::SetDice3D_Model(const ITEM_DICE& baseItemDice) {
  if (std::exchange(instantiated_, true)) return;
  const util::DicePlaces places{{&*left_, &*right_},
                                {&*leftTail_, &*rightTail_},
                                {&*leftBounce_, &*rightBounce_},
                                {&*leftBounce2_, &*rightBounce2_}};
  roll_ = util::CreateDice(baseItemDice, places, object().get<engine::ClipPlayer>().get())
              .value_or(util::DiceRoll{});
  object().setLayer(object().layer(), true);
}

void GUI3DDice::lateUpdate() { util::drawOverPanel(object()); }

void GUI3DDice::Play() {
  if (const auto player = object().get<engine::ClipPlayer>()) {
    player->replay(player->has(roll_.animation) ? roll_.animation : "dice_dust_compose_dice_3d_roll");
    player->queue("dice_dust_compose_dice_3d_idle");
  }
  if (roll_.swingSound.empty()) return;
  SoundManager::SimplePlay(roll_.swingSound, false);
  restart(PlayBounceSound_1(), "PlayBounceSound_1");
}

engine::Routine GUI3DDice::PlayBounceSound_1() {
  const auto play = [this](int number, int before) {
    const std::string sound = roll_.boundSound + std::to_string(number);
    engine::log(sound);
    playBounce(sound, before);
  };
  co_await engine::seconds(1);
  const int first = engine::random::range(0, bounceSounds);
  play(first, 0);
  co_await engine::seconds(0.4);
  play((first + 1) % bounceSounds, 1);
}
