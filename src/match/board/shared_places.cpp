/*
 * Shifts the figures of pieces that stand on the same spot, in each frame and after the other
 * updates. The pieces themselves keep their places; only their render objects move sideways.
 * `asideOf` works out the goal afresh each time, so nobody has to report that a piece came or
 * left.
 */
#include "match/board/shared_places.h"

#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/core/match_views.h"
#include "match/pieces/ingame_character.h"

using engine::Vec3;

namespace {

const engine::ComponentClass<SharedPlaces> registered{"SharedPlaces"};
const MatchView<SharedPlaces> matchView{ViewOrder::sharedPlaces};

// From the place of its piece, to the right.
float leaning(const ingame_character& piece) {
  const auto figure = piece.RenderObject()->find("main");
  return figure ? figure->position().x * piece.RenderObject()->scale().x : 0;
}

}  // namespace

Vec3 placeOfFigure(const ingame_character& piece) {
  const auto figure = piece.RenderObject() ? piece.RenderObject()->find("main") : nullptr;
  return figure ? figure->worldPosition() : piece.object().worldPosition();
}

void SharedPlaces::created() { stage_ = object().get<MatchStage>(); }

// While a piece walks, its own block and its player's differ, and it neither makes room nor is
// counted.
bool SharedPlaces::stands(const ingame_character& piece) const {
  const Player* player = stage_->main().GetPlayer(piece.PlayerID);
  return player && piece.IsShown() && player->CurrentBlockId() == piece.CurrentBlock;
}

// Needs a piece with a render object, which `lateUpdate` has checked.
float SharedPlaces::asideOf(const ingame_character& piece) const {
  constexpr float samePlace = 0.1f, between = 0.62f, amongMany = 0.5f;
  if (!stands(piece)) return 0;
  int together = 0, before = 0;
  for (const auto& [id, other] : stage_->_characters) {
    if (!other || !stands(*other)) continue;
    const Vec3 away = other->object().worldPosition() - piece.object().worldPosition();
    if (std::hypot(away.x, away.y) > samePlace) continue;
    ++together;
    if (id < piece.PlayerID) ++before;
  }
  if (together < 2) return 0;
  const float step = together == 2 ? between : amongMany;
  // The row is centred on the block, in the order of the ids. Two stand at -0.31 and 0.31, four at
  // -0.75, -0.25, 0.25 and 0.75. The figure's own lean is taken off, so that the figure and not
  // its piece lands there.
  return (static_cast<float>(before) - static_cast<float>(together - 1) / 2) * step - leaning(piece);
}

void SharedPlaces::lateUpdate() {
  constexpr float haste = 10;
  // A frame of 0.05 s covers half of what is left. The cap keeps a frame longer than 0.1 s from
  // overshooting.
  const float part = std::min(haste * engine::World::current().time.frame, 1.0f);
  for (const auto& [id, piece] : stage_->_characters) {
    if (!piece || !piece->RenderObject()) continue;
    const Vec3 place = piece->RenderObject()->position();
    const float aside = asideOf(*piece);
    if (place.x != aside)
      piece->RenderObject()->setPosition(
          {std::abs(aside - place.x) < 0.001f ? aside : place.x + (aside - place.x) * part, place.y,
           place.z});
  }
}
