// What templates call the widgets, and what each brings along.
#include "engine/clip.h"
#include "engine/element.h"
#include "widgets/collider.h"
#include "widgets/label.h"
#include "widgets/panel.h"
#include "widgets/root.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

namespace widget {

using engine::Clip;
using engine::Element;
using engine::ElementKind;

namespace {

void byDocumentOrder(Element& e) { e.suggest("depth", std::to_string(e.order)); }

// Gives a widget the size of its picture, unless the template says otherwise. A picture with borders keeps
// them when it is stretched.
void build(Element& e, Image& image) {
  byDocumentOrder(e);
  const bool sized = e.has("width") || e.has("height"), typed = e.has("type");
  e.apply();
  if (!e.fresh) return;
  if (!sized) return image.useNativeSize();
  const engine::SpritePtr picture = image.picture();
  if (typed || picture == nullptr) return;
  const auto& border = picture->border;
  if (border.left + border.right + border.bottom + border.top > 0) image.setDrawType(DrawType::sliced);
}

const ElementKind plain{"widget", [](Element& e) {
                          byDocumentOrder(e);
                          e.need<Widget>();
                        }};

const ElementKind sprite{"sprite", [](Element& e) {
                           // "atlas/sprite"
                           if (const auto name = e.take("sprite")) {
                             const size_t slash = name->find('/');
                             if (slash != name->npos) e.set("atlas", name->substr(0, slash));
                             e.set("sprite", name->substr(slash + 1));
                           }
                           build(e, e.need<Sprite>());
                         }};

const ElementKind texture{"texture", [](Element& e) { build(e, e.need<Texture>()); }};

const ElementKind label{"label", [](Element& e) {
                          byDocumentOrder(e);
                          // Without a width it is as large as its text; without a height it holds one line.
                          if (!e.has("width")) e.suggest("overflow", "resizeFreely");
                          if (e.fresh && !e.has("height")) {
                            const auto size =
                                e.take("fontSize").value_or(std::to_string(TextStyle().fontSize));
                            e.set("fontSize", size);
                            e.set("height", size);
                          }
                          e.need<Label>();
                        }};

const ElementKind panel{"panel", [](Element& e) {
                          byDocumentOrder(e);
                          e.need<Panel>();
                        }};

const ElementKind screen{"screen", [](Element& e) {
                           byDocumentOrder(e);
                           e.need<Panel>();
                           e.need<engine::ClipPlayer>();
                         }};

const ElementKind popup{"popup", [](Element& e) {
                          static const engine::ClipPtr in = Clip::parse(R"(<clip name="common_popup_in">
                            <move scale="0:0.85 0.12:1.03 0.2:1" alpha="0:0 0.1:1"/></clip>)");
                          // Once unseen it has its full size again: what is anchored inside finds its place by
                          // that when a kept window is shown anew.
                          static const engine::ClipPtr out = Clip::parse(R"(<clip name="common_popup_out">
                            <move scale="0:1 0.12:0.9 0.121:1" alpha="0:1 0.12:0"/></clip>)");
                          byDocumentOrder(e);
                          e.need<Panel>();
                          auto& player = e.need<engine::ClipPlayer>();
                          for (const engine::ClipPtr& clip : {in, out})
                            if (!player.has(clip->name)) player.add(clip);
                        }};

// Takes touches all over its size.
const ElementKind row{"row", [](Element& e) {
                        byDocumentOrder(e);
                        e.need<Collider>();
                        e.suggest("colliderFollows", "1");
                        e.need<Widget>();
                      }};

// "AnchorTopLeft" goes to the top left by its name.
const ElementKind anchor{
    "anchor", [](Element& e) {
      std::string side = e.object.name();
      if (side.starts_with("Anchor")) side.erase(0, 6);
      if (!side.empty()) {
        side.front() = static_cast<char>(std::tolower(side.front()));
        if ((' ' + std::string(valueNames(Side())) + ' ').find(' ' + side + ' ') != side.npos)
          e.suggest("side", side);
      }
      e.need<Anchor>();
    }};

const ElementKind root{"root", [](Element& e) {
                         e.need<Root>();
                         e.need<Panel>();
                       }};

const ElementKind viewport{"viewport", [](Element& e) {
                             e.need<engine::Camera>();
                             e.need<Viewport>();
                           }};

}  // namespace
}  // namespace widget
