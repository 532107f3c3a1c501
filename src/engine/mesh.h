// Solid things: the dice.
#pragma once

#include "engine/renderer.h"

namespace engine {

// Triangles in the object's own space. Seen from outside, their corners go clockwise; the inside is not
// drawn.
struct Mesh {
  struct Corner {
    Vec3 position;
    Vec2 uv;
  };
  std::vector<Corner> corners;
  std::vector<int> indices;

  // 1 x 1 x 1. Its texture holds six pictures in two rows: the faces that show 1 to 6 eyes on a die, of which
  // opposite ones make 7. 1 looks up, 2 to the viewer, 3 to the right.
  static std::shared_ptr<const Mesh> die();
};
using MeshPtr = std::shared_ptr<const Mesh>;

class MeshRenderer : public Renderer {
 public:
  MeshPtr mesh;
  Color color;
  bool lit = true;  // from above the viewer's left shoulder

  void draw(Canvas& canvas) override;
  void fields(FieldVisitor& f) override;
  void fieldsChanged() override;

 private:
  std::string shape_;  // "die" in templates
};

}  // namespace engine
