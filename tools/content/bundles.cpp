// What the content build made, packed for a content server: a bundle for each folder at the top, their list,
// and the archive of the data files. The fonts' bundle also comes with the program.
#include "core/bundles.h"

#include <boost/json.hpp>

#include "content/output.h"
#include "core/plain_text.h"
#include "platform/sdk/aes.h"

namespace content {

namespace {

using engine::Zip;
using Paths = std::vector<std::string>;

// The shipped bundle has to be a name that bundleOf gives, since makeBundles looks it up among the
// bundles.
constexpr auto listName = "patch_result.assetbundle", shippedBundle = "font_ttf";

// "sound_local_en" for the folder "Sound_en"; tables and texts are "data_...".
std::string bundleOf(const std::string& path) {
  // A file at the top, without a folder, gives its whole name here, because substr up to npos
  // takes everything.
  const std::string folder = data::lowerCase(path.substr(0, path.find('/')));
  if (folder == "data") return "data_tables";
  if (folder.ends_with("_local")) return folder + "_kr";
  // Each code has three characters, which are cut off and put back behind "_local": "sound_en"
  // becomes "sound_local_en".
  for (const char* code : {"_en", "_jp", "_cs", "_ct"})
    if (folder.ends_with(code)) return folder.substr(0, folder.size() - 3) + "_local" + code;
  return folder;
}

void pack(Output& output, const std::string& name, const Output& data, const Paths& paths,
          std::string_view root) {
  // The text names each path next to what it was made from, so a file that is added, dropped or
  // changed alters it. The files themselves are read only when make calls the function.
  std::string madeFrom;
  for (const std::string& path : paths) madeFrom += path + ' ' + data.madeFrom(path) + '\n';
  output.make({name}, madeFrom, [&] {
    std::vector<Zip::File> files;
    for (const std::string& path : paths)
      files.push_back({std::string(root) + path, readText(data.folder / path)});
    output.write(name, Zip::pack(files));
  });
}

void writeList(Output& output, const std::string& folder, const std::map<std::string, Paths>& all,
               const Output& data, int version) {
  boost::json::array list;
  for (const auto& [name, paths] : all) {
    pack(output, folder + name, data, paths, Bundles::assetRoot);
    // After a problem the bundle may not be there to be read. A path that makeBundles has
    // complained of also ends the work here, after the first bundle and without a list.
    if (!output.problems().empty()) return;
    // Read back from the folder, because make may have left the bundle of an earlier build in
    // place.
    const std::string bytes = readText(output.folder / folder / name);
    list.push_back(boost::json::object{{"bundleName", name},
                                       {"version", version},
                                       {"crc", engine::crc32Of(bytes)},
                                       {"hash", aes::toHex(aes::sha256(bytes).substr(0, 16))},
                                       {"size", bytes.size()},
                                       {"additional", 0},
                                       {"includeFiles", boost::json::array(paths.begin(), paths.end())}});
  }
  const Zip::File file{"patch_result.json", boost::json::serialize(list)};
  output.make({folder + listName}, file.bytes,
              [&] { output.write(folder + listName, Zip::pack({&file, 1})); });
}

}  // namespace

void makeBundles(Output& published, Output& shipped, const Output& data) {
  Paths paths, dataFiles;
  for (const auto& entry : fs::recursive_directory_iterator(data.folder))
    if (entry.is_regular_file())
      paths.push_back(entry.path().lexically_relative(data.folder).generic_string());
  // The order in which a directory is walked is not fixed; sorted, the same files give pack the
  // same text.
  std::ranges::sort(paths);

  std::map<std::string, Paths> all;
  std::set<std::string> dataNames;
  for (const std::string& path : paths) {
    if (path.starts_with('.') || path.find(Bundles::builtIn) != path.npos) continue;
    // Dots are counted over the whole path, so "Sound/a" and "Sound/a.b.ogg" are both refused. The
    // loop goes on, so one build names them all.
    if (path.find(' ') != path.npos || std::ranges::count(path, '.') != 1)
      published.problem(path + ": a bundle's paths have neither blanks nor a second dot");
    const std::string bundle = bundleOf(path);
    all[bundle].push_back(path);
    if (!bundle.starts_with("data_") || path.ends_with(".txt"))
      continue;  // plain texts are read from bundles
    dataFiles.push_back(path);
    // "Data/x.bytes" and "Data_String/x.bytes" would clash, though they go into different bundles.
    if (!dataNames.insert(fs::path(path).filename()).second)
      published.problem(path + ": another data file has this name, and their folders do not count");
  }
  pack(published, "Data.zip", data, dataFiles, "");
  writeList(published, "android/", all, data, 1);
  // The list has version 0, so that the first start still asks before it fetches the rest.
  writeList(shipped, "files/", {{shippedBundle, all[shippedBundle]}}, data, 0);
}

}  // namespace content
