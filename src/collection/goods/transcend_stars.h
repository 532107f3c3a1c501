// The six stars of transcendence ("frames/goods_stars").
#pragma once

#include "ui/bound.h"

class TranscendStars {
 public:
  enum STAR_STATE { STAR_6, STAR_TRANSCEND, STAR_CURRENT };  // still ahead, held, at stake

  explicit TranscendStars(engine::Component* owner)
      : stars_(owner, "star/star_0{1..6}"),
        looks_{{{owner, "star/star_0{1..6}/star_6"},
                {owner, "star/star_0{1..6}/star_transcend"},
                {owner, "star/star_0{1..6}/star_current"}}} {}

  void SetStar(int index, STAR_STATE state) const {
    for (int look = 0; look < std::ssize(looks_); ++look) looks_[look][index]->setActive(look == state);
  }
  // The first `held` stars are held; those after them are at stake, up to the index `lastAtStake`.
  void show(int held, int lastAtStake) const {
    for (int i = 0; i < std::ssize(stars_); ++i) {
      const STAR_STATE notHeld = i <= lastAtStake ? STAR_CURRENT : STAR_6;
      SetStar(i, i < held ? STAR_TRANSCEND : notHeld);
    }
  }
  engine::Object& operator[](int index) const { return *stars_[index]; }

 private:
  BoundList<engine::Object> stars_;
  std::array<BoundList<engine::Object>, 3> looks_;
};
