// Tools for those who write templates and the screens that run them. They throw std::invalid_argument with a
// text for the user.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct AppOptions;
class Object;
}  // namespace engine

namespace devtools {

// --relink OLD[,OLD2] NEW   in all files below content/ui, whatever names one of the old ones names the new
// one
// --code TEMPLATE WIDGET... prints the members with which a screen binds its widgets
// Returns the program's exit code, or none when neither was asked for.
std::optional<int> runTemplateTool(const engine::AppOptions& options);

// A template may be named without the folder: "SHOP" is "Prefab/SHOP".
std::string templatePath(const std::string& name);

// Only whole names change: "frames/row" leaves "frames/row_small" alone. Returns the files that have changed.
std::vector<std::string> relinkTemplates(const std::string& folder, const std::vector<std::string>& guidList,
                                         const std::string& targetGuid);

// One widget of a template for `Convert`.
struct InitComponent {
  std::string varName;  // without one it is left out
  std::string go;       // the object's name, or the end of its path
  std::string eComponentType = "Label";
  bool isBtnListener = false;  // with an empty handler for taps
};
// "title", "btn_ok:Sprite:tap", "icons=row/slot:Object": a variable's name, the object, its kind, and whether
// it is tapped.
InitComponent initComponentOf(std::string_view word);
std::string GetPathRecursive(const engine::Object& root, const engine::Object& go);
std::string Convert(engine::Object& root, const std::vector<InitComponent>& initComponentList);

}  // namespace devtools
