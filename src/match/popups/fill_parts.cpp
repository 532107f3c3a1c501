#include "match/popups/fill_parts.h"

#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/texture.h"

using engine::Object;

namespace fill {

void say(const Object& parent, std::string_view path, const std::string& text) {
  if (const auto label = util::GetComponent<widget::Label>(parent, path)) label->setText(text);
}

void show(const Object& parent, std::string_view path, bool on) {
  if (const auto part = util::Find(parent, path)) part->setActive(on);
}

void sayOrHide(const Object& parent, std::string_view path, const std::string& text) {
  say(parent, path, text);
  show(parent, path, !text.empty());
}

void picture(const Object& parent, std::string_view path, const std::string& texture) {
  if (const auto place = util::GetComponent<widget::Texture>(parent, path)) place->setPath(texture);
}

void showStep(const Object& row, int32_t step, int32_t present, const std::string& text) {
  std::string shown = "none";
  if (step == present) shown = "select";
  if (step < present) shown = "normal";
  for (const char* look : {"none", "normal", "select"}) show(row, look, look == shown);
  show(row, "select_box_color", step == present);
  say(row, shown + "/text_money", text);
}

}  // namespace fill
