// "content/text/<language>/*.txt" become the string tables "Data_String/String_<language>", once for a server and once
// to come with the program. A line is
//
//   key = text          \n is a line break; a text that begins or ends with a blank stands in double quotes
//   key [28] = text     with a font size
//
// A blank follows the key; one with blanks in it stands in double quotes.
//
// What is needed before the rest is downloaded stands in "start.txt" and goes into a table of its own as
// well.
//
// The words that chat and names are searched for stand in "content/filters/*.txt", one a line.
#include <iomanip>
#include <regex>
#include <sstream>

#include "content/output.h"

namespace content {

namespace {

void append(std::string& record, std::string_view text) {
  const auto size = static_cast<uint32_t>(text.size());
  for (int shift = 0; shift < 32; shift += 8) record += static_cast<char>(size >> shift);
  record += text;
}

std::string_view unquoted(std::string_view text) {
  const bool isQuoted = text.size() >= 2 && text.front() == '"' && text.back() == '"';
  return isQuoted ? text.substr(1, text.size() - 2) : text;
}

std::string unescaped(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    const bool escape = text[i] == '\\' && i + 1 < text.size();
    if (escape) ++i;
    plain += escape && text[i] == 'n' ? '\n' : text[i];
  }
  return plain;
}

std::string records(const Output& output, const fs::path& file, std::map<std::string, std::string>& seen) {
  static const std::regex entry(R"(("[^"]+"|\S+)\s+(?:\[(\d+)\]\s*)?=\s?(.*?)\s*)");
  std::istringstream lines(readText(file));
  std::string all, line;
  for (int number = 1; std::getline(lines, line); ++number) {
    const std::string where = output.shortName(file) + ':' + std::to_string(number);
    if (line.find_first_not_of(" \t\r") == line.npos || line.starts_with('#')) continue;
    std::smatch parts;
    if (!std::regex_match(line, parts, entry)) throw Problem(where + ": no line like \"key = text\"");
    const std::string key(unquoted(parts[1].str()));
    if (const auto [other, fresh] = seen.emplace(key, where); !fresh)
      throw Problem(where + ": \"" + key + "\" stands in " + other->second + " already");
    append(all, key);
    append(all, unescaped(unquoted(parts[3].str())));
    append(all, parts[2].str());
  }
  return all;
}

}  // namespace

// Each build asks for the keys, so only they are read here: the first word of a line, or what is quoted.
std::set<std::string, std::less<>> textKeys(const Output& output) {
  std::set<std::string, std::less<>> keys;
  for (const fs::path& file : output.sources("text/en", ".txt")) {
    std::istringstream lines(readText(file));
    for (std::string line; std::getline(lines, line);) {
      std::istringstream words(line);
      if (std::string key; words >> std::quoted(key) && !key.starts_with('#')) keys.insert(key);
    }
  }
  return keys;
}

void makeTexts(Output& output) {
  std::map<std::string, std::vector<fs::path>> languages;
  for (const fs::path& file : output.sources("text", ".txt"))
    languages[file.parent_path().filename().string()].push_back(file);
  for (const auto& [language, files] : languages) {
    const std::string full = "Data_String/String_" + language + ".bytes";
    const std::string own = "ExcludeAssetBundle/" + full;
    const std::string start = "ExcludeAssetBundle/Update_Patch/Data/String_" + language + ".bytes";
    std::string source;
    for (const fs::path& file : files) source += file.filename().string() + '\n' + readText(file);
    output.make({full, own, start}, source, [&, &files = files] {
      std::map<std::string, std::string> seen;
      std::string all, first;
      for (const fs::path& file : files) {
        const std::string part = records(output, file, seen);
        all += part;
        if (file.filename() == "start.txt") first = part;
      }
      output.write(full, all);
      output.write(own, all);
      output.write(start, first);
    });
  }
  for (const fs::path& file : output.sources("filters", ".txt"))
    output.makeAsWritten("Data/FilterData/" + file.filename().string(), readText(file));
}

}  // namespace content
