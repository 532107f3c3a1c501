#include "ui/template_class.h"

#include "engine/assets.h"
#include "engine/letter_case.h"
#include "engine/template.h"
#include "engine/text_parts.h"
#include "ui/bound.h"

namespace {

std::vector<TemplateUse>& uses() {
  static std::vector<TemplateUse> uses;
  return uses;
}

std::vector<engine::TemplatePart> outlineOf(std::string_view templateName) {
  std::vector<engine::TemplatePart> parts;
  for (const TemplateUse& use : uses()) {
    if (!engine::sameButForCase(use.templateName, templateName)) continue;
    parts.push_back({".", "popup"});
    for (const DeclaredPart& part : declaredParts(*use.type)) parts.push_back({part.path, part.kind});
  }
  return parts;
}

const bool connected = [] {
  engine::assets::setOutlines(outlineOf);
  return true;
}();

}  // namespace

const std::vector<TemplateUse>& templateUses() { return uses(); }

void registerTemplateUse(const engine::ComponentType& type, std::string_view templateName) {
  uses().push_back({&type, std::string(templateName)});
}

std::vector<std::string> missingParts(const TemplateUse& use) {
  std::string path;
  for (const std::string& one : engine::assets::list("Prefab", "xml"))
    if (engine::sameButForCase(engine::lastPart(one), use.templateName)) path = one;
  if (path.empty()) return {};

  const engine::Ref<engine::Object> shown = engine::assets::instantiate(path);
  std::vector<std::string> missing;
  for (const DeclaredPart& part : declaredParts(*use.type)) {
    if (part.optional) continue;
    const engine::Ref<engine::Object> object = part.path == "." ? shown : shown->find(part.path);
    if (!object)
      missing.push_back(path + ": " + part.path + " (" + part.kind + ") is missing");
    else if (!part.fits(*object))
      missing.push_back(path + ": " + part.path + " is no " + part.kind);
  }
  shown->destroyNow();
  return missing;
}
