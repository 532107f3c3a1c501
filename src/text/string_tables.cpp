#include "text/string_tables.h"

#include "core/resource_manager.h"
#include "data/records/codec.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/missing_assets.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"

namespace {

constexpr std::string_view defaultLanguage = "en";

// Whether the text has the placeholder: "{2}" or "{2:N0}".
bool hasPlaceholder(std::string_view text, size_t number) {
  const std::string begin = '{' + std::to_string(number);
  return text.find(begin + '}') != text.npos || text.find(begin + ':') != text.npos;
}

// Pieces of a string file: an int32 length and so many bytes, of which those before the first zero count.
class Pieces {
 public:
  explicit Pieces(std::span<const uint8_t> file)
      : rest_(reinterpret_cast<const char*>(file.data()), file.size()) {}

  bool atEnd() const { return rest_.empty(); }
  bool broken() const { return broken_; }

  std::optional<std::string_view> next() {  // none for a length of 0
    uint32_t length = 0;
    broken_ = broken_ || rest_.size() < 4;
    if (broken_) return {};
    for (int i = 3; i >= 0; --i) length = length << 8 | static_cast<uint8_t>(rest_[i]);
    rest_.remove_prefix(4);
    broken_ = length > rest_.size();
    if (broken_ || length == 0) return {};
    const std::string_view piece = rest_.substr(0, length);
    rest_.remove_prefix(length);
    return piece.substr(0, piece.find('\0'));
  }

 private:
  std::string_view rest_;
  bool broken_ = false;
};

}  // namespace

// --- loading

void StringTables::BinaryReaderToStringInfo(std::span<const uint8_t> file, bool first, bool isDefaultLang) {
  Table& table = isDefaultLang ? dicDefaultStr_ : dicStr_;
  constexpr size_t most =
      300'000;  // a small archive can unpack to millions, which take a minute and gigabytes
  Pieces pieces(file);
  for (size_t count = 0; !pieces.atEnd(); ++count) {
    if (count == most) return engine::logError("a string file goes on after 300000 texts");
    const auto key = pieces.next(), text = pieces.next(), size = pieces.next();
    if (pieces.broken()) return engine::logError("a string file ends inside a record");
    StringInfo info;
    info.index = data::repairedUtf8(engine::trimmed(key.value_or("")));
    if (text) info.text = data::repairedUtf8(*text);
    if (size) info.fontSize = engine::toNumber<int32_t>(*size).value_or(0);
    if (first && info.index.empty()) {
      engine::logError("[StringManager] null string key error : key : ");
      continue;
    }
    if (!key) continue;
    std::string index = info.index;
    if (first)
      table.insert_or_assign(std::move(index), std::move(info));
    else
      table.try_emplace(std::move(index), std::move(info));
  }
}

void StringTables::LoadFromResourceManager(std::string_view strLanguageID, bool first, bool isDefaultLang) {
  const auto read = [&](const std::string& path) {
    if (const auto bytes = ResourceManager::LoadByte(path))
      BinaryReaderToStringInfo(*bytes, first, isDefaultLang);
    else
      engine::logError("[LoadFromResourceManager] lang " + path + " : null");
  };
  for (int overlay = 1; overlay <= 7; ++overlay) {
    const std::string path = text::format("Data_String/String_dev_{0}_{1}", overlay, strLanguageID);
    if (ResourceManager::HasBytes(path)) read(path);
  }
  std::string path =
      first ? std::string(ExcludeAssetBundlePath) + "/Update_Patch/Data/String_" : "Data_String/String_";
  read(path.append(strLanguageID));
}

bool StringTables::LoadFromFile(std::string_view strLanguageID, bool isDefaultLang) {
  const auto bytes = engine::files::read(
      text::format("{0}/StringData/String_{1}.bytes", engine::files::persistentData(), strLanguageID));
  if (bytes) BinaryReaderToStringInfo(*bytes, false, isDefaultLang);
  return bytes.has_value();
}

void StringTables::LoadFirstData(std::string_view strLanguageID) {
  isLoad = false;
  dicDefaultStr_.clear();
  LoadFromResourceManager(defaultLanguage, true, true);
  dicStr_.clear();
  LoadFromResourceManager(strLanguageID, true, false);
}

void StringTables::LoadData(std::string_view strLanguageID, bool force) {
  if (isLoad && !force) return;
  if (force) Clear();
  if (!LoadFromFile(strLanguageID, false)) LoadFromResourceManager(strLanguageID, false, false);
  LoadFilter();
  if (strLanguageID != defaultLanguage && !LoadFromFile(defaultLanguage, true))
    LoadFromResourceManager(defaultLanguage, false, true);
  // A server's texts lack what only this program asks for. Its own come last, and replace nothing.
  for (const std::string_view language : {strLanguageID, defaultLanguage})
    if (const std::string path = text::format("{0}/Data_String/String_{1}", ExcludeAssetBundlePath, language);
        ResourceManager::HasBytes(path))
      BinaryReaderToStringInfo(*ResourceManager::LoadByte(path), false, true);
  isLoad = true;
}

void StringTables::Clear() {
  dicStr_.clear();
  dicDefaultStr_.clear();
  isLoad = false;
}

// --- look-up

const StringInfo* StringTables::find(std::string_view index) const {
  for (const Table* table : {&dicStr_, &dicDefaultStr_})
    if (const auto found = table->find(index); found != table->end()) return &found->second;
  if (engine::assets::recordingMissing)
    engine::assets::noteMissing(std::string(engine::assets::missingText).append(index));
  return nullptr;
}

StringInfo StringTables::GetStringInfo(std::string_view index) const {
  const StringInfo* info = find(index);
  return info ? *info : StringInfo{{}, std::string(index), 0};
}

std::string StringTables::GetString(std::string_view index) const {
  const StringInfo* info = find(index);
  return info && info->text ? *info->text : std::string(index);
}

std::string StringTables::GetString(std::string_view index, const text::Value& arg) const {
  std::string text = GetString(index);
  if (arg.none()) return text;
  return text::fill(text, {arg}).value_or(text);
}

std::string StringTables::Format(std::string_view index, text::Values args) const {
  std::string text = GetString(index);
  if (args.empty()) return text;
  if (!hasPlaceholder(text, args.size() - 1)) return std::string(index);
  return text::fill(text, args).value_or(text);
}

std::optional<std::string> StringTables::special(std::string_view index, text::Values args) const {
  constexpr size_t mostValues = 5;
  const std::string text = GetString(index);
  size_t count = mostValues;  // of the values that the text has places for
  while (count > 0 && text.find('{' + std::to_string(count - 1)) == text.npos) --count;
  if (count == 0) return text;
  if (!hasPlaceholder(text, count - 1)) return std::string(index);
  // The values are written first, so a format such as "{0:N0}" does nothing here. It does in GetString.
  std::vector<std::string> written;
  for (size_t i = 0; i < count; ++i) {
    const bool isGiven = i < args.size() && !args[i].none();
    written.push_back(isGiven ? args[i].write().value_or("") : '{' + std::to_string(i) + '}');
  }
  return text::fill(text, std::vector<text::Value>(written.begin(), written.end()));
}

std::string StringTables::GetSpecialString(std::string_view index, const text::Value& val0,
                                           const text::Value& val1, const text::Value& val2,
                                           const text::Value& val3, const text::Value& val4) const {
  const auto filled = special(index, {val0, val1, val2, val3, val4});
  return filled ? *filled : GetString(index);
}

std::string StringTables::GetSpecialString2(std::string_view index, text::Values args) const {
  if (find(index)) return special(index, args.size() <= 5 ? args : text::Values()).value_or("");
  std::string text(index);
  for (const text::Value& arg : args) text += ',' + arg.write().value_or("");
  return text;
}

int StringTables::GetSpecialStringIndexCount(std::string_view index) const {
  const std::string text = GetString(index);
  for (int i = 0; i < 4; ++i)
    if (text.find('{' + std::to_string(i)) != text.npos) return i + 1;
  return 0;
}

bool StringTables::IsStringKeyValid(std::string_view index) const {
  const StringInfo* info = find(index);
  return info && info->text && *info->text != index;
}
