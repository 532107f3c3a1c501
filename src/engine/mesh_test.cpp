#include "engine/mesh.h"

#include "engine/test_view.h"

namespace engine {
namespace {

using MeshTest = ViewTest;

TEST_F(MeshTest, ADieShowsTheFaceThatIsTurnedToTheViewer) {
  object.setScale({20, 20, 20});
  auto& die = object.add<MeshRenderer>();
  die.mesh = Mesh::die();
  die.lit = false;
  Picture faces{3, 2, {}};
  for (uint32_t eyes = 1; eyes <= 6; ++eyes) faces.pixels.push_back(0xff000000 | eyes * 40);
  die.material().setTexture(Texture::make(faces));
  const std::pair<Vec3, int> cases[] = {{{0, 0, 0}, 2},   {{-90, 0, 0}, 1}, {{90, 0, 0}, 6},
                                        {{0, 90, 0}, 3},  {{0, -90, 0}, 4}, {{0, 180, 0}, 5},
                                        {{0, 0, 180}, 2}, {{180, 0, 0}, 5}};
  for (const auto& [angles, eyes] : cases) {
    object.setAngles(angles);
    EXPECT_NEAR((middle() & 255) / 40.0, eyes, 0.1) << angles.x << ' ' << angles.y << ' ' << angles.z;
  }
}

}  // namespace
}  // namespace engine
