// The built-in store: everything authored, by its path without extension. Letter case does not matter. What
// is missing gives none. What is broken is logged once, with its file; a broken picture gives a stand-in.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw.h"
#include "engine/object.h"

namespace engine {

struct TemplatePart;
class Clip;
using ClipPtr = std::shared_ptr<const Clip>;
struct Sound;
using SoundPtr = std::shared_ptr<const Sound>;

namespace assets {

// The folder with what the content build made: $PAVLEK_DATA or "data" beside the program's folder, unless one
// is set.
void setFolder(std::string folder);
const std::string& folder();

bool exists(std::string_view path, std::string_view extension);
bool exists(std::string_view path);  // of any kind
std::optional<std::vector<uint8_t>> bytes(std::string_view path, std::string_view extension = "bytes");
// The paths of the files in a folder and in those below it, without their extension. What stands below
// "Additional/" is listed only there.
std::vector<std::string> list(std::string_view folder, std::string_view extension);

TexturePtr texture(std::string_view path);
SpritePtr sprite(std::string_view path);  // a file of its own
// A sprite of an atlas. `atlas` is its name in "Atlas/", or the whole path.
SpritePtr sprite(std::string_view atlas, std::string_view name);
ClipPtr clip(std::string_view path);
SoundPtr sound(std::string_view path);

// A template as a new object under `parent`: at place 0, scale 1 and on the parent's layer, unless the
// template names others. Its name is the template's, without "(Clone)". None when there is no such template.
Ref<Object> instantiate(std::string_view path, Object* parent = nullptr);
bool hasTemplate(std::string_view path);
std::vector<std::string> check(std::string_view path);  // what is wrong with a template: "file:line: reason"
// Tells what a class looks up in its template, by the template's name. A template that nobody has drawn yet
// is laid out from that.
using Outlines = std::function<std::vector<TemplatePart>(std::string_view name)>;
Outlines setOutlines(Outlines ask);  // gives back what was set before

void freeUnused();  // textures, sounds, clips that nobody holds any more; prototypes of templates

// Every look-up that found nothing, in order and once each; kept only while switched on.
void recordMissing(bool on);
extern bool recordingMissing;
void noteMissing(std::string_view what);
const std::vector<std::string>& missing();

}  // namespace assets
}  // namespace engine
