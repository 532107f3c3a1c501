// Who makes way for whom where signs stand close together over the board. Each makes way for all that come
// before it in `SignRank`, and among equals for those that were there first: it moves to the nearest free
// place.
#pragma once

#include "engine/object.h"

enum class SignRank { panel, face, danger, distance, toll, tail, turn, notice, speech, status, middle };
constexpr const char* valueNames(SignRank) {
  return "panel face danger distance toll tail turn notice speech status middle";
}

struct SignBox {
  engine::Vec3 middle, half;
};

// On "INGAME_UI_ROOT". All places are in its units.
class SignRoom : public engine::Component {
 public:
  static constexpr float farAway = 8;  // as bad as this much hidden, for each unit of the way

  // Each holds until the sign is hidden. A sign may take room in several ranks. `take` is for what stays
  // where it is.
  void take(const engine::Object& sign, SignRank rank, const SignBox& box);
  // Answers how far the sign stands from the wanted place: at most `reach`, which counts aside, up and down.
  // Where nothing is free it hides as little as it can.
  engine::Vec3 settle(const engine::Object& sign, SignRank rank, const SignBox& wanted, engine::Vec3 reach);
  // How much the sign would hide there, in square units; each unit of the way counts, too.
  float costOf(const engine::Object& sign, SignRank rank, const SignBox& wanted, engine::Vec3 reach) const;

  engine::Vec3 toRoom(engine::Vec3 world) const { return object().toWorld().inverse().point(world); }
  bool isOnScreen(engine::Vec3 place) const;
  engine::Vec3 intoScreen(const SignBox& sign) const;  // the nearest place for its middle

  void lateUpdate() override;

 private:
  struct Stand {
    engine::Ref<const engine::Object> sign;
    SignRank rank;
    SignBox box;
    engine::Vec3 shift;  // as it is seen, on its way to the place that it has taken
  };
  size_t indexOf(const engine::Object& sign, SignRank rank) const;  // for a new one the next place
  size_t standOf(const engine::Object& sign, SignRank rank);
  engine::Vec3 edge() const;  // the upper right corner of the screen
  struct Place {
    engine::Vec3 shift;
    float cost;
  };
  Place nearestFree(size_t own, SignRank rank, const SignBox& wanted, engine::Vec3 reach) const;

  std::vector<Stand> stands_;  // in the order in which they came
};

// A sign says itself what it belongs to: its tail ends there, wherever the sign has to stand. The tail's tip
// is at its place, and it is stretched from there to `root`, below the sign. Both share a parent.
void stretchTail(engine::Object& tail, engine::Vec3 root);

// On a part of a template that takes room over the board. With a `reach` it makes way for others.
class BoardSign : public engine::Component {
 public:
  void fields(engine::FieldVisitor& f) override;
  void created() override;
  void lateUpdate() override;
  void setRank(SignRank rank) { rank_ = rank; }

 private:
  SignRank rank_ = SignRank::panel;
  engine::Vec3 reach_, usual_, lastSeen_;
  engine::Ref<engine::Object> tail_;
  engine::Ref<SignRoom> room_;
};
