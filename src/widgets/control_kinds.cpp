// What templates call the controls, and what each brings along. The pictures are those of the atlas "common";
// any attribute of a part ("background.sprite", "label.fontSize") changes it.
#include "engine/element.h"
#include "engine/numbers.h"
#include "widgets/button.h"
#include "widgets/collider.h"
#include "widgets/drag_drop.h"
#include "widgets/event_camera.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"
#include "widgets/scroll_view.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace widget {

using engine::Element;
using engine::ElementKind;
using engine::Object;
using engine::Ref;

namespace {

constexpr const char* ink = "#24345A";  // on light pictures

// The picture for a button that can't be pressed, in place of its usual one.
const char* greyInPlaceOf(std::string_view picture) {
  // The name comes without its atlas. A button's appearance takes it like that, while the cover of
  // kind "disabled" puts "common/" before it.
  return picture.starts_with("button_round") ? "button_round_grey" : "button_grey";
}

// A text that can't be read as a number counts as 0, so a wrong size doesn't stop the template.
int wholeNumberIn(const std::string& text) { return engine::toNumber<int>(text).value_or(0); }

// A part that is as large as the whole, or smaller by a frame.
struct Inner {
  std::string name;
  // Taken off on both sides: a frame of 6 in a width of 300 leaves the part 288.
  int frame = 0;
};

// Makes a widget with a collider of the same size, and parts that follow this size.
void touchArea(Element& e, const char* width, const char* height, std::initializer_list<Inner> parts) {
  e.suggest("depth", std::to_string(e.order));
  e.suggest("width", width);
  e.suggest("height", height);
  e.suggest("colliderFollows", "1");
  // Hands the whole's size down to the parts, except where the template gives a part its own. A
  // slider of width 300 sets "background.width" to 300 and "foreground.width" to 288. If there is
  // no size to take, the parts' attributes stay as they are.
  for (const std::string side : {".width", ".height"})
    if (const auto size = e.take(side.substr(1))) {
      for (const auto& [name, frame] : parts)
        if (!e.has(name + side)) e.set(name + side, std::to_string(wholeNumberIn(*size) - 2 * frame));
      // Set again after take(), so that the widget itself still gets the size.
      e.set(side.substr(1), *size);
    }
  e.need<Collider>();
  e.need<Widget>();
}

const ElementKind button{"button", [](Element& e) {
                           // The same default as in touchArea(), but needed earlier, because the
                           // label's width is worked out from it.
                           e.suggest("width", "220");
                           if (const auto width = e.take("width")) {  // long texts shrink to fit
                             e.set("width", *width);
                             // The label leaves 14 free on each side: a width of 200 gives 172.
                             // Below a width of 48 it stays at 20, so it never becomes zero or
                             // negative.
                             if (!e.has("label.width"))
                               e.set("label.width", std::to_string(std::max(wholeNumberIn(*width) - 28, 20)));
                           }
                           touchArea(e, "220", "84", {{"background"}});
                           // The short names "sprite" and "text" are moved to the parts before the
                           // defaults are suggested, so that a picture given in the template wins
                           // over the blue one.
                           e.rename("sprite", "background.sprite");
                           e.suggest("background.sprite", "common/button_blue");
                           e.rename("text", "label.text");
                           e.suggest("label.fontSize", "30");
                           // Taken just to look at its name, and put back for the part that is
                           // made below.
                           const auto pictureName = e.take("background.sprite");
                           if (pictureName) e.set("background.sprite", *pictureName);
                           // This also fills "label.color", so the shadow meant for white letters
                           // isn't suggested for dark ones.
                           if (pictureName && pictureName->ends_with("_yellow"))
                             e.suggest("label.color", ink);
                           if (!e.has("label.color")) {  // white letters on bright pictures
                             e.suggest("label.effect", "shadow");
                             e.suggest("label.effectColor", "#1B274666");
                             e.suggest("label.effectDistance", "0,2");
                           }
                           auto& button = e.need<Button>();
                           e.need<PressScale>();
                           Object& background = e.part("background", "sprite");
                           // The button's object has a widget of its own from touchArea(), and
                           // Button would pick that one if it had no target. The tint and the
                           // sprite have to go to the background instead. A target that is already
                           // set stays.
                           if (!button.target) button.target = background.get<Widget>();
                           // Pictures with other names get no grey sprite here; Button then greys
                           // the picture itself. The empty tint replaces the 0.85 of the
                           // constructor, so that the grey picture isn't darkened as well.
                           if (const Ref<Sprite> picture = background.get<Sprite>();
                               picture && picture->name().starts_with("button_"))
                             button.appearance(Button::State::disabled) = {greyInPlaceOf(picture->name()),
                                                                           {}};
                           e.part("label", "label");
                         }};

// Lies over the picture of a button that can't be pressed now, and below what stands on it. Code shows it.
const ElementKind disabled{"disabled", [](Element& e) {
                             Ref<Sprite> picture;
                             // Climbs from the parent until an ancestor has a sprite on it or
                             // below it; in a button that is the background. On an object that
                             // isn't fresh the search is left out, and the return below keeps the
                             // cover as it was set up before.
                             for (Ref<Object> up = e.object.parent(); e.fresh && up && !picture;
                                  up = up->parent())
                               picture = up->inChildren<Sprite>(true);
                             // Added after the search, which could otherwise find the cover's own
                             // sprite.
                             auto& grey = e.need<Sprite>();
                             if (!picture) return;
                             grey.set(std::string("common/") + greyInPlaceOf(picture->name()));
                             grey.setDrawType(DrawType::sliced);
                             // The cover shares the picture's depth, and its place among the
                             // siblings puts it on top. With the background at 0 and the label at
                             // 1, the cover moves to 1 and the label to 2.
                             grey.setDepth(picture->depth());
                             grey.setSize(picture->width(), picture->height());
                             // Pieces have one depth throughout, and then the tree's order counts.
                             if (picture->object().parent() == e.object.parent())
                               e.object.setSiblingIndex(picture->object().siblingIndex() + 1);
                           }};

const ElementKind toggle{"toggle", [](Element& e) {
                           touchArea(e, "56", "56", {{"background"}, {"mark"}});
                           e.rename("sprite", "background.sprite");
                           e.suggest("background.sprite", "common/check_box");
                           e.suggest("mark.sprite", "common/check_mark");
                           auto& toggle = e.need<Toggle>();
                           e.part("background", "sprite");
                           Object& mark = e.part("mark", "sprite");
                           // The toggle shows its value through this widget, which has an alpha of
                           // 0 while the value is off. A mark that is already set stays.
                           if (!toggle.mark) toggle.mark = mark.get<Widget>();
                         }};

// How a tab looks in one of its states, "on" or "off".
const ElementKind face{"face", [](Element& e) {
                         // The object's name decides, so the parts made by a tab must be called
                         // "on" and "off".
                         const bool on = e.object.name() == "on";
                         // A tab's size arrives here in two steps: its width of 180 becomes
                         // "off.width", which is this element's "width", and then
                         // "background.width".
                         for (const char* side : {"width", "height"})
                           e.rename(side, std::string("background.") + side);
                         e.rename("sprite", "background.sprite");
                         e.rename("text", "label.text");
                         // Has to be asked before the next line suggests a picture, since
                         // afterwards there would be one in any case. A face with its own picture
                         // keeps its label where it is.
                         if (!on && !e.has("background.sprite"))
                           e.suggest("label.at", "0,-4");  // the usual picture begins lower
                         e.suggest("background.sprite", on ? "common/tab_on" : "common/tab_off");
                         e.suggest("label.fontSize", "28");
                         e.suggest("label.color", ink);
                         e.part("background", "sprite");
                         e.part("label", "label");
                         // The lock belongs to the "off" face alone. It starts hidden until
                         // something activates it.
                         if (on) return;
                         e.suggest("lock.sprite", "common/ico_lock");
                         for (const char* side : {"lock.width", "lock.height"}) e.suggest(side, "48");
                         e.suggest("lock.active", "0");
                         e.part("lock", "sprite");
                       }};

const ElementKind tab{"tab", [](Element& e) {
                        touchArea(e, "180", "64", {{"on"}, {"off"}});
                        // Both faces get the same words, so the text stays when the tab changes
                        // its state.
                        if (const auto text = e.take("text"))
                          for (const char* state : {"on.text", "off.text"}) e.set(state, *text);
                        e.need<Button>();
                        // A tab begins switched off: the "on" face is inactive while the "off"
                        // face is left visible.
                        e.suggest("on.active", "0");
                        e.part("off", "face");
                        e.part("on", "face");
                        e.suggest("new.sprite", "common/dot_new");
                        e.suggest("new.active", "0");
                        e.part("new", "sprite");
                      }};

const ElementKind grid{"grid", [](Element& e) { e.need<Grid>(); }};
const ElementKind table{"table", [](Element& e) { e.need<Table>(); }};

// Panel, scroll view and grid; `content` names another child than "Grid", and `of` another kind. What sets out the
// cells goes to that child.
const ElementKind list{"list", [](Element& e) {
                         e.suggest("depth", std::to_string(e.order));
                         e.suggest("clipping", "soft");
                         // The child's name and its kind are chosen separately. With
                         // content="Table" and of="table", spacing="0,5" on the list becomes
                         // "Table.spacing"; with neither, a child "Grid" of kind "grid" is made.
                         const std::string content = e.take("content").value_or("Grid");
                         for (const char* own : {"cellWidth", "cellHeight", "itemsPerLine", "arrangement",
                                                 "sorting", "alignment", "columns", "spacing"})
                           e.rename(own, content + '.' + own);
                         auto& panel = e.need<Panel>();
                         // On an object that isn't fresh, the present clip size is the starting
                         // point, so a template that gives just the width leaves the height alone.
                         // The clip region's centre is kept in both cases.
                         engine::Vec2 size = e.fresh ? engine::Vec2{400, 400} : panel.clipSize();
                         if (const auto width = e.take("width"))
                           size.x = engine::toNumber<float>(*width).value_or(0);
                         if (const auto height = e.take("height"))
                           size.y = engine::toNumber<float>(*height).value_or(0);
                         panel.setClipRegion(panel.clipCenter(), size);
                         e.need<ScrollView>();
                         e.part(content, e.take("of").value_or("grid"));
                       }};

// Shared by progress bar, slider and scroll bar, which differ in the component they pass and in
// their pictures. Sizes must be handed out by touchArea() before, because the parts are made here.
void bar(Element& e, ProgressBar& bar, const char* foreground) {
  const std::string part = "foreground";
  e.suggest("background.sprite", "common/bar_frame");
  e.suggest(part + ".sprite", foreground);
  e.part("background", "sprite");
  Object& filled = e.part(part, "sprite");
  // A foreground that is already set stays, so another widget can serve as the filling.
  if (!bar.foreground) bar.foreground = filled.get<Widget>();
}

const ElementKind progress{"progress", [](Element& e) {
                             // The filling lies 6 inside the frame on each side: 300 by 36 leaves
                             // 288 by 24.
                             touchArea(e, "300", "36", {{"background"}, {"foreground", 6}});
                             bar(e, e.need<ProgressBar>(), "common/bar_fill_green");
                           }};

const ElementKind slider{"slider", [](Element& e) {
                           touchArea(e, "300", "36", {{"background"}, {"foreground", 6}});
                           auto& slider = e.need<Slider>();
                           bar(e, slider, "common/bar_fill_green");
                           e.suggest("thumb.sprite", "common/slider_thumb");
                           Object& thumb = e.part("thumb", "sprite");
                           if (!slider.thumb) slider.thumb = thumb;
                         }};

const ElementKind scrollBar{"scrollBar", [](Element& e) {
                              touchArea(e, "16", "400", {{"background"}, {"foreground"}});
                              // Suggested before bar() is called, so that this picture comes ahead
                              // of the frame that bar() suggests.
                              e.suggest("background.sprite", "common/scroll_bar");
                              bar(e, e.need<ScrollBar>(), "common/scroll_thumb");
                            }};

const ElementKind input{"input", [](Element& e) {
                          // The words keep 8 from each edge, which leaves 344 by 40 of the default
                          // size; longer texts shrink to fit.
                          touchArea(e, "360", "56", {{"background"}, {"label", 8}});
                          e.suggest("background.sprite", "common/frame_inset");
                          e.suggest("label.fontSize", "28");
                          e.suggest("label.overflow", "shrink");
                          e.suggest("label.color", ink);
                          e.need<TextInput>();
                          e.part("background", "sprite");
                          e.part("label", "label");
                        }};

// Sees widgets and lets them be touched.
const ElementKind camera{"camera", [](Element& e) {
                           e.suggest("size", "1");
                           e.need<engine::Camera>();
                           e.need<EventCamera>();
                         }};

const ElementKind dragRoot{"dragRoot", [](Element& e) {
                             e.need<Panel>();
                             e.need<DragDropRoot>();
                           }};

}  // namespace
}  // namespace widget
