// The marks over the piece that has the turn and on the block where a walk ends.
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/board/shared_places.h"
#include "match/board/sign_room.h"
#include "match/board/stage_parts.h"
#include "match/pieces/ingame_character.h"
#include "match/team_colors.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/measure.h"

using engine::Routine;

namespace {

// Keeps the mark over a piece in sight: beside the piece where panels or tolls are above it, but never over
// somebody else on the same block or the next.
class StaysInSight : public engine::Component {
 public:
  void lateUpdate() override {
    constexpr float height = 0.5f, rise = 0.12f;  // it goes up and down
    constexpr engine::Vec3 half{0.2f, (height + rise) / 2, 0}, overTip{0, half.y, 0};
    const auto mount = object().parent();
    if (!room_) room_ = engine::World::current().findComponent<SignRoom>();
    const auto piece = mount ? mount->inParents<ingame_character>() : nullptr;
    if (!piece || !room_) return;
    const auto inRoom = [&](engine::Vec3 spot) {
      return room_->toRoom(widget::seenFrom(spot, object(), room_->object()));
    };
    const engine::Vec3 place = mount->worldPosition();
    const engine::Vec3 usual{placeOfFigure(*piece).x, place.y, place.z};
    const float unit = inRoom(usual + engine::Vec3{1, 0, 0}).x - inRoom(usual).x;
    if (unit <= 0) return;

    const auto boxAt = [&](float aside) {
      return SignBox{inRoom(usual + overTip + engine::Vec3{aside, 0, 0}), half * unit};
    };
    const Sides others = othersBeside(*piece);
    engine::Vec3 reach{0.8f, 0.1f, 0.9f};
    float aside = 0;
    if (others.left || others.right) {
      constexpr float outside = 0.6f;
      reach.x = others.areOnItsBlock ? 0.1f : 0.35f;
      const float away = others.left == others.right ? 0 : others.left ? outside : -outside;
      const auto costAt = [&](float where) {
        return room_->costOf(object(), SignRank::turn, boxAt(where), reach * unit);
      };
      if (away != 0 && costAt(away) + SignRoom::farAway * outside * unit < costAt(0)) aside = away;
    }
    const engine::Vec3 moved =
        room_->settle(object(), SignRank::turn, boxAt(aside), reach * unit) * (1 / unit);
    object().setWorldPosition(usual + engine::Vec3{aside, 0, 0} + moved);
  }

 private:
  struct Sides {
    bool left = false, right = false, areOnItsBlock = false;
  };
  Sides othersBeside(const ingame_character& own) {
    constexpr engine::Vec3 near{1, 0.6f, 0};  // as on the next block
    constexpr float sameBlock = 0.3f;
    if (!stage_) stage_ = engine::World::current().findComponent<MatchStage>();
    Sides sides;
    if (!stage_) return sides;
    for (const auto& [id, other] : stage_->_characters) {
      if (!other || other.get() == &own || !other->IsShown()) continue;
      const engine::Vec3 way = placeOfFigure(*other) - placeOfFigure(own);
      if (std::abs(way.x) > near.x || std::abs(way.y) > near.y) continue;
      (way.x < 0 ? sides.left : sides.right) = true;
      sides.areOnItsBlock |= std::abs(way.y) < sameBlock;
    }
    return sides;
  }

  engine::Ref<SignRoom> room_;
  engine::Ref<MatchStage> stage_;
};

// None when one of the two templates is missing.
MatchStage::Markers makeMarkers(const std::string& turn, const std::string& arrival) {
  if (!engine::assets::hasTemplate(turn) || !engine::assets::hasTemplate(arrival)) return {};
  const MatchStage::Markers made{engine::assets::instantiate(turn), engine::assets::instantiate(arrival)};
  made.turn->add<StaysInSight>();
  made.turn->setActive(false);
  made.arrival->setActive(false);
  return made;
}

void hang(const MatchStage::Place& marker, const MatchStage::Place& mount, int32_t colorIndex) {
  marker->setParent(mount.get());
  marker->setWorldPosition(mount->worldPosition());
  marker->setScale({1, 1, 1});
  marker->setActive(true);
  ApplyTeamColor(*marker, colorIndex);
}

Routine showAndIdle(MatchStage::Place marker, std::string kind) {
  co_await util::WaitAnimation(marker, "ingame_cursor_" + kind + "_appear");
  if (const auto player = marker ? marker->get<engine::ClipPlayer>() : nullptr)
    player->play("ingame_cursor_" + kind + "_idle");
}

Routine hide(MatchStage::Place marker, std::string kind) {
  co_await util::WaitAnimation(marker, "ingame_cursor_" + kind + "_disappear");
  if (!marker) co_return;
  const auto player = marker->get<engine::ClipPlayer>();
  // The mark is shown again meanwhile.
  if (player && player->playing("ingame_cursor_" + kind + "_appear")) co_return;
  marker->setParent(nullptr);
  marker->setActive(false);
}

// Hides all marks at once. One after the other, a mark could be hidden that has been shown again meanwhile.
engine::Pending hideAll(MatchStage& stage, const std::vector<MatchStage::Place>& markers,
                        const std::string& kind) {
  std::vector<engine::Pending> going;
  for (const auto& marker : markers)
    if (marker && marker->active()) going.push_back(stage.start(hide(marker, kind)));
  return engine::whenAll(std::move(going));
}

}  // namespace

void MatchStage::LoadCursorPrefab(const Player& player) {
  const int32_t cursorId = player.EquippedDecoration(Define::DECO_TYPE::CURSOR_SKIN);
  const DECORATION_ITEM_DATA* row = cursorId > 0 ? tables().DecorationItems.find(cursorId) : nullptr;
  if (!row) {
    if (cursorId > 0)
      engine::logError("Game Turn Mark cursorData == null !! cursorId: " + std::to_string(cursorId));
    return LoadDefaultCursor(player.PlayerID());
  }
  if (!markItems_.contains(row->id)) {
    const std::string turn = row->resourcePaths[0].str(), arrival = row->resourcePaths[1].str();
    const Markers made = makeMarkers(turn, arrival);
    if (!made.turn) {
      engine::logError("Game Turn Mark Null !! turnMark: " + turn + ", arriveMark: " + arrival);
      return LoadDefaultCursor(player.PlayerID());
    }
    markItems_[row->id] = made;
  }
  playerMarkers_[player.PlayerID()] = row->id;
}

void MatchStage::LoadDefaultCursor(int64_t playerID) {
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems)
    if (row.type == Define::DECO_TYPE::CURSOR_SKIN) {
      if (!markItems_.contains(row.id))
        markItems_[row.id] = makeMarkers("Prefab/INGAME_CURSOR_TURN", "Prefab/INGAME_CURSOR_ARRIVAL");
      playerMarkers_[playerID] = row.id;
      return;
    }
}

MatchStage::Markers MatchStage::GetMarkerItem(int64_t playerID) const {
  const auto found = playerMarkers_.find(playerID);
  return found == playerMarkers_.end() ? Markers() : markItems_.at(found->second);
}

Routine MatchStage::AttachTurnMarkToCharacter(int64_t playerID) {
  const auto piece = GetIngameCharacter(playerID);
  const auto mount = piece ? util::FindChildRecursive(piece->object(), "mark_mount") : nullptr;
  const Place marker = GetMarkerItem(playerID).turn;
  if (!mount || !marker) co_return;
  // The last turn may have ended without a walk, which would have taken its mark away.
  std::vector<Place> others;
  for (const auto& [id, markers] : markItems_)
    if (markers.turn != marker) others.push_back(markers.turn);
  hideAll(*this, others, "turn");
  hang(marker, mount, piece->ColorIndex);
  if (piece->IsShown()) co_await showAndIdle(marker, "turn");
}

Routine MatchStage::DetachTurnMarkFromCharacter() {
  std::vector<Place> marks;
  for (const auto& [id, markers] : markItems_) marks.push_back(markers.turn);
  co_await hideAll(*this, marks, "turn");
}

Routine MatchStage::AttachDestMarkToRegion(int64_t playerID, int32_t blockId) {
  start(DetachTurnMarkFromCharacter(), "DetachTurnMarkFromCharacter");
  const Place mount = GetMount(blockId), marker = GetMarkerItem(playerID).arrival;
  if (!mount || !marker) co_return;
  hang(marker, mount, GetColorIndex(playerID));
  PlayBlackCardFx(*this, playerID, blockId);
  co_await showAndIdle(marker, "arrival");
}

Routine MatchStage::DetachDestMarkFromRegion() {
  std::vector<Place> marks;
  for (const auto& [id, markers] : markItems_) marks.push_back(markers.arrival);
  co_await hideAll(*this, marks, "arrival");
}
