/*
 * Plays the clips of the water, a child named "fish" below the prison's object. Nothing is
 * remembered here: which fish is there is read from the clip that plays at that moment. Where
 * there is no such child, each call ends without effect.
 */
#include "match/board/prison_fish.h"

#include "engine/clip.h"

using engine::Object;

namespace {

engine::Ref<engine::ClipPlayer> waterOf(const Object& prison) {
  const auto water = prison.find("fish");
  return water ? water->get<engine::ClipPlayer>() : nullptr;
}

std::string clipOf(std::string_view move) { return "ingame_object_prison_fish_" + std::string(move); }

// The first clip replaces what plays now and the others follow it in turn, so a list should end
// with an idle clip.
void swim(const Object& prison, std::string_view move, std::initializer_list<std::string_view> then = {}) {
  const auto water = waterOf(prison);
  if (!water) return;
  water->play(clipOf(move));
  for (const std::string_view next : then) water->queue(clipOf(next));
}

bool isFirstFishThere(const Object& prison) {
  const auto water = waterOf(prison);
  return water && water->playing(clipOf("1_idle"));
}

}  // namespace

void putFishIn(const Object& prison) { swim(prison, "1_idle"); }

void putSharkIn(const Object& prison) { swim(prison, "shark_idle"); }

void changeFish(const Object& prison) {
  if (isFirstFishThere(prison))
    swim(prison, "1_out", {"2_in", "2_idle"});
  else
    swim(prison, "2_out", {"1_in", "1_idle"});
}

void bringShark(const Object& prison) {
  swim(prison, isFirstFishThere(prison) ? "1_out" : "2_out", {"shark_in", "shark_idle"});
}

void sendSharkAway(const Object& prison) { swim(prison, "shark_out", {"1_in", "1_idle"}); }
