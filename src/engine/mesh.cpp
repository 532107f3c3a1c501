#include "engine/mesh.h"

#include "engine/element.h"
#include "engine/object.h"

namespace engine {

namespace {

const ComponentClass<MeshRenderer> registered{"MeshRenderer"};
const ElementKind kind{"mesh", [](Element& e) { e.need<MeshRenderer>(); }};

// The face of a cube of the size 1 towards which `middle` points. Its picture stands upright along `up`.
void addFace(Mesh& mesh, Vec3 middle, Vec3 up, Rect uv) {
  // The direction "right" for somebody who looks at the face from outside.
  const Vec3 right = cross(middle, up);
  const int first = int(mesh.corners.size());
  mesh.corners.push_back({(middle - right + up) * 0.5f, {uv.x, uv.y}});
  mesh.corners.push_back({(middle + right + up) * 0.5f, {uv.right(), uv.y}});
  mesh.corners.push_back({(middle + right - up) * 0.5f, {uv.right(), uv.top()}});
  mesh.corners.push_back({(middle - right - up) * 0.5f, {uv.x, uv.top()}});
  for (const int index : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(first + index);
}

}  // namespace

MeshPtr Mesh::die() {
  static const MeshPtr made = [] {
    Mesh mesh;
    const Vec3 middles[] = {{0, 1, 0}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, -1, 0}};
    for (int eyes = 0; eyes < 6; ++eyes) {
      const Vec3 up = middles[eyes].y == 0 ? Vec3(0, 1, 0) : Vec3(0, 0, middles[eyes].y);
      addFace(mesh, middles[eyes], up, {eyes % 3 / 3.f, eyes / 3 / 2.f, 1 / 3.f, 1 / 2.f});
    }
    return std::make_shared<const Mesh>(std::move(mesh));
  }();
  return made;
}

void MeshRenderer::draw(Canvas& canvas) {
  if (!mesh || color.a <= 0) return;
  const Appearance look = this->look();
  const Vec2 offset = sharedMaterial() ? sharedMaterial()->textureOffset : Vec2();
  const Matrix& place = object().toWorld();
  const Object& eye = canvas.camera().object();
  const Vec3 ahead = eye.worldRotation() * Vec3(0, 0, 1), from = eye.worldPosition();
  const Vec3 light = eye.worldRotation() * Vec3(-0.4f, 0.7f, -0.6f);
  // A mirrored object turns its triangles inside out.
  const float outside = dot(place.right, cross(place.up, place.forward)) < 0 ? -1 : 1;

  struct Side {
    float distance;
    int first;
  };
  std::vector<Side> sides;
  Shape all;
  for (size_t i = 0; i + 2 < mesh->indices.size(); i += 3) {
    Vec3 points[3];
    for (int k = 0; k < 3; ++k) points[k] = place.point(mesh->corners[mesh->indices[i + k]].position);
    const Vec3 normal = cross(points[1] - points[0], points[2] - points[0]).direction() * outside;
    const Vec3 view = canvas.camera().orthographic ? ahead : points[0] - from;
    if (dot(normal, view) >= 0) continue;
    const float shade = lit ? 0.68f + 0.32f * std::max(0.f, dot(normal, light)) : 1;
    // The side in the shade takes the blue of the sky.
    const Color shaded = color * look.tint * Color{shade, 0.2f + 0.8f * shade, 0.35f + 0.65f * shade, 1};
    sides.push_back({dot(points[0] + points[1] + points[2] - from * 3, ahead), int(all.vertices.size())});
    for (int k = 0; k < 3; ++k) {
      const Vec2 uv = mesh->corners[mesh->indices[i + k]].uv;
      all.vertices.push_back({points[k], {uv.x + offset.x, uv.y - offset.y}, shaded});
    }
  }
  std::sort(sides.begin(), sides.end(), [](Side a, Side b) { return a.distance > b.distance; });
  for (const Side& side : sides)
    for (int k = 0; k < 3; ++k) all.indices.push_back(side.first + k);
  canvas.shape(look.paint, all);
}

void MeshRenderer::fields(FieldVisitor& f) {
  Renderer::fields(f);
  f("color", color);
  f("lit", lit);
  f("shape", shape_);
  f.shared("mesh", mesh);
}

void MeshRenderer::fieldsChanged() {
  if (!mesh && shape_ == "die") mesh = Mesh::die();
}

}  // namespace engine
