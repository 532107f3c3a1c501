#include "engine/assets.h"

#include <cstdlib>
#include <filesystem>

#include "engine/asset_mount.h"
#include "engine/atlas.h"
#include "engine/clip.h"
#include "engine/decode_picture.h"
#include "engine/files.h"
#include "engine/letter_case.h"
#include "engine/log.h"
#include "engine/picture_head.h"
#include "engine/sound.h"
#include "engine/stand_in.h"
#include "engine/template.h"
#include "engine/text_error.h"
#include "engine/text_parts.h"
#include "engine/texture_parts.h"

namespace engine::assets {

bool recordingMissing = false;

namespace {

namespace fs = std::filesystem;

using AtlasPtr = std::shared_ptr<std::map<std::string, SpritePtr, std::less<>>>;

struct Store {
  using Files = std::map<std::string, std::string, std::less<>>;  // by lower-case path: as it is written
  std::string folder;
  Files stored;                                                // in the folder
  Files files;                                                 // all that can be read
  std::map<std::string, decltype(MountedFile::read)> mounted;  // by the path as it is written
  std::map<std::string, TexturePtr> textures;
  std::map<std::string, SpritePtr> sprites;
  std::map<std::string, AtlasPtr> atlases;
  std::map<std::string, ClipPtr> clips;
  std::map<std::string, SoundPtr> sounds;
  std::map<std::string, std::optional<std::string>> templates;  // as they are written
  std::map<std::string, Ref<Object>> prototypes;
  Ref<Object> holder;  // the parent of the prototypes
  std::vector<std::string> missing;
  std::set<std::string, std::less<>> noted;  // the names in `missing`, for looking them up
};

// Apart from the store: it is set before the program begins, and the first use of the store reads its folder.
Outlines& outlines() {
  static Outlines outlines;
  return outlines;
}

std::string usualFolder() {
  if (const char* given = std::getenv("PAVLEK_DATA"); given != nullptr && *given != '\0') return given;
  std::error_code none;
  return (fs::read_symlink("/proc/self/exe", none).parent_path().parent_path() / "data").string();
}

void readFolder(Store& store) {
  store.stored.clear();
  std::error_code problem;
  for (fs::recursive_directory_iterator at(store.folder, problem), end; !problem && at != end;
       at.increment(problem))
    if (at->is_regular_file(problem)) {
      std::string path = at->path().lexically_relative(store.folder).generic_string();
      store.stored.emplace(lowerCase(path), std::move(path));
    }
  if (store.stored.empty()) logError("there is no content in " + store.folder);
  store.files = store.stored;
}

void forgetAll(Store& store) {
  if (store.holder) store.holder->destroyNow();
  Store fresh;
  fresh.folder = std::move(store.folder);
  fresh.stored = std::move(store.stored);
  store = std::move(fresh);
}

Store& store() {
  static Store& all = *new Store;  // outlives every object that asks it
  if (all.folder.empty()) {
    all.folder = usualFolder();
    readFolder(all);
  }
  return all;
}

constexpr std::string_view additional = "additional/";  // what stands there is found as if it stood above

// The real path of a file in its own folder or below "Additional/".
const std::string* findFile(std::string_view path, std::string_view extension) {
  const std::string wanted = lowerCase(path) + '.' + lowerCase(extension);
  const auto& files = store().files;
  auto found = files.find(wanted);
  if (found == files.end()) found = files.find(std::string(additional) + wanted);
  return found == files.end() ? nullptr : &found->second;
}

// How to read a file, on any thread, also when the store has others by then.
std::function<std::optional<std::vector<uint8_t>>()> readerOf(const std::string& path) {
  const auto mounted = store().mounted.find(path);
  if (mounted == store().mounted.end())
    return [place = store().folder + '/' + path] { return files::read(place); };
  return [read = mounted->second]() -> std::optional<std::vector<uint8_t>> {
    const auto text = read();
    if (!text) return {};
    const auto* first = reinterpret_cast<const uint8_t*>(text->data());
    return std::vector(first, first + text->size());
  };
}

std::optional<std::vector<uint8_t>> readFile(const std::string& path) {
  auto bytes = readerOf(path)();
  if (!bytes) logErrorOnce(path + ": cannot be read");
  return bytes;
}

std::optional<std::string> text(std::string_view path, std::string_view extension) {
  const std::string* file = findFile(path, extension);
  const auto read = file == nullptr ? std::nullopt : readFile(*file);
  return read ? std::optional(std::string(read->begin(), read->end())) : std::nullopt;
}

// Takes the asset from the cache, or makes it and keeps it there. A missing file is looked for only once.
template <class T, class Make>
T cached(std::map<std::string, T>& cache, std::string_view path, Make make) {
  std::string key = lowerCase(path);
  if (const auto found = cache.find(key); found != cache.end()) return found->second;
  T made = make();
  return cache.emplace(std::move(key), std::move(made)).first->second;
}

TexturePtr loadTexture(std::string_view path) {
  for (const char* extension : {"webp", "png", "jpg"})
    if (const std::string* file = findFile(path, extension)) {
      const auto broken = [file = *file, name = std::string(lastPart(path))](const std::string& problem) {
        logErrorOnce(file + ": " + problem);
        return standInPicture(name);
      };
      // Only the head is looked at now. The file is read again when the pixels are needed, and isn't kept.
      const bool isStored = !store().mounted.contains(*file);
      const auto data =
          isStored ? files::read(store().folder + '/' + *file, pictureHeadSize) : readFile(*file);
      const auto read = [reader = readerOf(*file)] { return reader().value_or(std::vector<uint8_t>()); };
      if (TexturePtr later = data ? decodedLater(*data, read, broken) : nullptr) return later;
      std::string problem = "cannot be read";
      Picture picture = data ? decodePicture(read(), gamePictures, &problem) : Picture();
      return Texture::make(picture.empty() ? broken(problem) : std::move(picture));
    }
  return nullptr;
}

// Maps a sound's file into memory. Music is large, so it is read only when it is decoded.
std::optional<FileBytes> soundFile(const std::string& path) {
  if (store().mounted.contains(path)) return readFile(path);
  try {
    return FileBytes::map(store().folder + '/' + path);
  } catch (const std::runtime_error& problem) {
    logErrorOnce(problem.what());
    return {};
  }
}

void tellBroken(std::string_view path, const TextError& error) {
  logErrorOnce(std::string(path) + ".xml:" + std::to_string(error.line) + ": " + error.what());
}

// Leaves out sprites that couldn't be drawn.
Atlas readAtlas(const std::string& path, std::string_view list) {
  Atlas atlas = Atlas::read(list, texture(path));
  std::erase_if(atlas.sprites, [&](const auto& entry) {
    const SpriteImage& one = entry.second;
    const float sum = one.area.x + one.area.y + one.area.width + one.area.height + one.border.left +
                      one.border.bottom + one.border.right + one.border.top + one.pivot.x + one.pivot.y;
    const bool isUsable = std::isfinite(sum) && std::isfinite(one.pixelsPerUnit) && one.pixelsPerUnit > 0;
    if (!isUsable) logErrorOnce(path + ".xml: the numbers of " + entry.first + " can't be used");
    return !isUsable;
  });
  return atlas;
}

AtlasPtr loadAtlas(std::string_view name) {
  const bool named = name.find('/') != name.npos;
  const std::string path = (named ? "" : "Atlas/") + std::string(name);
  const auto list = text(path, "xml");
  if (!list) return nullptr;
  auto sprites = std::make_shared<std::map<std::string, SpritePtr, std::less<>>>();
  try {
    for (auto& [own, sprite] : readAtlas(path, *list).sprites)
      sprites->emplace(own, std::make_shared<const SpriteImage>(sprite));
  } catch (const TextError& error) {
    tellBroken(path, error);
  }
  return sprites;
}

constexpr int layerOfParent = -1;

// The parent of all prototypes. It is inactive, so that none of them comes to life.
Object& holderOfPrototypes() {
  Store& all = store();
  if (!all.holder) {
    Object& holder = Object::create("Templates");
    holder.keepAcrossScenes();
    holder.setActive(false);
    holder.setLayer(layerOfParent);
    all.holder = holder;
  }
  return *all.holder;
}

// The text of a template that nobody has drawn. "frames/blank" stands behind it, if that is there.
std::string outlineOf(std::string_view name) {
  constexpr std::string_view behind = "frames/blank";
  const bool isDrawn = findFile("Prefab/" + std::string(behind), "xml") != nullptr;
  return outline(outlines()(name), isDrawn ? behind : "");
}

Ref<Object> loadTemplate(const std::string& path, std::vector<std::string>& problems) {
  const std::string* file = findFile(path, "xml");
  std::string name = file != nullptr ? *file : path + ".xml";
  name = name.substr(name.rfind('/') + 1);
  name.resize(name.size() - 4);

  // Templates name each other by the path below "Prefab/", clips by the whole path.
  const auto load = [&](std::string_view wanted) {
    if (wanted == path && file == nullptr) return std::optional(outlineOf(name));
    const std::string inPrefab = "Prefab/" + std::string(wanted);
    const bool isOwn = wanted == path || findFile(inPrefab, "xml") == nullptr;
    const std::string_view from = isOwn ? wanted : inPrefab;
    return cached(store().templates, from, [&] { return text(from, "xml"); });
  };

  Object& prototype = Object::create(name, &holderOfPrototypes());
  TemplateReader reader(load);
  // Reading a template looks up parts that it is about to make.
  const bool recording = std::exchange(recordingMissing, false);
  reader.read(prototype, path);
  recordingMissing = recording;
  problems = reader.problems();
  return prototype;
}

bool canBeOutlined(std::string_view path) { return outlines() && !outlines()(lastPart(path)).empty(); }

}  // namespace

void setFolder(std::string folder) {
  Store& all = store();
  forgetAll(all);
  all.folder = std::move(folder);
  readFolder(all);
}

void mount(std::vector<MountedFile> files, std::string_view builtIn) {
  Store& all = store();
  auto missing = std::move(all.missing);
  auto noted = std::move(all.noted);
  forgetAll(all);
  all.missing = std::move(missing);
  all.noted = std::move(noted);
  for (const auto& file : all.stored)
    if (file.second.find(builtIn) != std::string::npos) all.files.insert(file);
  for (MountedFile& file : files)
    if (all.files.emplace(lowerCase(file.path), file.path).second)
      all.mounted[file.path] = std::move(file.read);
}

std::string streamingFolder() { return (fs::path(folder()) / "../shipped").lexically_normal(); }

const std::string& folder() { return store().folder; }

bool exists(std::string_view path, std::string_view extension) {
  return findFile(path, extension) != nullptr;
}
bool exists(std::string_view path) {
  for (const std::string_view folder : {std::string_view(), additional}) {
    const std::string start = std::string(folder) + lowerCase(path) + '.';
    const auto file = store().files.lower_bound(start);
    if (file != store().files.end() && file->first.starts_with(start)) return true;
  }
  return false;
}

std::optional<std::vector<uint8_t>> bytes(std::string_view path, std::string_view extension) {
  const std::string* file = findFile(path, extension);
  if (file == nullptr) {
    noteMissing(std::string(path) + '.' + std::string(extension));
    return {};
  }
  return readFile(*file);
}

std::vector<std::string> list(std::string_view folder, std::string_view extension) {
  std::vector<std::string> found;
  std::string start = lowerCase(folder);
  if (!start.empty() && !start.ends_with('/')) start += '/';
  const std::string end = '.' + lowerCase(extension);
  const auto& files = store().files;
  for (auto at = files.lower_bound(start); at != files.end() && at->first.starts_with(start); ++at)
    if (at->first.ends_with(end)) found.push_back(at->second.substr(0, at->second.size() - end.size()));
  return found;
}

TexturePtr texture(std::string_view path) {
  TexturePtr found = cached(store().textures, path, [&] { return loadTexture(path); });
  if (!found && !path.empty()) noteMissing(std::string(path) + ".png");
  return found;
}

SpritePtr sprite(std::string_view path) {
  SpritePtr found = cached(store().sprites, path, [&]() -> SpritePtr {
    const TexturePtr whole = texture(path);
    if (!whole) return nullptr;
    // A list beside the picture says what else there is to know: borders, pivot, scale.
    if (const auto list = text(path, "xml")) {
      try {
        const Atlas own = readAtlas(std::string(path), *list);
        if (!own.sprites.empty()) return std::make_shared<const SpriteImage>(own.sprites.begin()->second);
      } catch (const TextError& error) {
        tellBroken(path, error);
      }
    }
    return SpriteImage::whole(whole);
  });
  if (!found && !path.empty()) noteMissing(std::string(path) + ".png");
  return found;
}

SpritePtr sprite(std::string_view atlas, std::string_view name) {
  const AtlasPtr sheet = cached(store().atlases, atlas, [&] { return loadAtlas(atlas); });
  if (sheet)
    if (const auto found = sheet->find(name); found != sheet->end()) return found->second;
  if (!name.empty()) noteMissing("Atlas/" + std::string(atlas) + ": " + std::string(name));
  return nullptr;
}

ClipPtr clip(std::string_view path) {
  ClipPtr found = cached(store().clips, path, [&]() -> ClipPtr {
    const auto source = text(path, "xml");
    if (!source) return nullptr;
    try {
      return Clip::parse(*source);
    } catch (const TextError& error) {
      tellBroken(path, error);
      return nullptr;
    }
  });
  if (!found) noteMissing("clip " + std::string(path));
  return found;
}

SoundPtr sound(std::string_view path) {
  SoundPtr found = cached(store().sounds, path, [&]() -> SoundPtr {
    for (const char* extension : {"ogg", "wav"})
      if (const std::string* file = findFile(path, extension))
        if (auto data = soundFile(*file)) {
          const bool isMapped = !store().mounted.contains(*file);
          const auto held = static_cast<int64_t>(isMapped ? 0 : data->size() / 4);  // in pixels
          if (!hasMemoryFor(held)) {
            logErrorOnce(*file + ": too many large files are in use");
            return nullptr;
          }
          const auto made = std::make_shared<const Sound>(
              Sound{std::string(lastPart(path)), std::move(*data), {}, holdMemory(held)});
          if (made->length() == 0) logErrorOnce(*file + ": no sound, or an empty one");
          return made;
        }
    return nullptr;
  });
  if (!found) noteMissing("sound " + std::string(path));
  return found;
}

bool hasTemplate(std::string_view path) { return exists(path, "xml") || canBeOutlined(path); }

Ref<Object> instantiate(std::string_view path, Object* parent) {
  if (!hasTemplate(path)) {
    noteMissing("template " + std::string(path));
    return {};
  }
  if (recordingMissing && !exists(path, "xml"))
    noteMissing("template " + std::string(path));  // the template exists only as an outline
  Ref<Object>& prototype = store().prototypes[lowerCase(path)];
  if (!prototype) {
    std::vector<std::string> problems;
    prototype = loadTemplate(std::string(path), problems);
    for (const std::string& problem : problems) logErrorOnce(problem);
  }
  const int layer = parent == nullptr ? 0 : parent->layer();
  return prototype->instantiate(parent, [&](Object& copy) {
    copy.setName(prototype->name());
    const auto settle = [&](const auto& self, Object& object, int outer) -> void {
      if (object.layer() == layerOfParent) object.setLayer(outer);
      for (size_t i = 0; i < object.childCount(); ++i) self(self, object.child(i), object.layer());
    };
    settle(settle, copy, layer);
  });
}

std::vector<std::string> check(std::string_view path) {
  std::vector<std::string> problems;
  loadTemplate(std::string(path), problems)->destroyNow();
  return problems;
}

Outlines setOutlines(Outlines ask) { return std::exchange(outlines(), std::move(ask)); }

void freeUnused() {
  Store& all = store();
  if (all.holder) all.holder->destroyNow();
  all.prototypes.clear();
  all.templates.clear();
  const auto unused = [](const auto& entry) { return entry.second.use_count() <= 1; };
  std::erase_if(all.sprites, unused);
  std::erase_if(all.atlases, [](const auto& entry) {
    return entry.second == nullptr ||
           std::all_of(entry.second->begin(), entry.second->end(),
                       [](const auto& one) { return one.second.use_count() <= 1; });
  });
  std::erase_if(all.textures, unused);
  std::erase_if(all.clips, unused);
  std::erase_if(all.sounds, unused);
}

void recordMissing(bool on) {
  recordingMissing = on;
  store().missing.clear();
  store().noted.clear();
}

void noteMissing(std::string_view what) {
  if (!recordingMissing) return;
  if (store().noted.emplace(what).second) store().missing.emplace_back(what);
}

const std::vector<std::string>& missing() { return store().missing; }

}  // namespace engine::assets
