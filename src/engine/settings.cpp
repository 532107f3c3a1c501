/*
 * Keeps settings of three kinds, whole numbers, floats and texts, in memory and in one file with a
 * line for each. The file is read at the first use; changes stay in memory until `save` writes the
 * whole file anew. Lines that can't be read are skipped, and the file that held them is set aside
 * before it is replaced.
 */
#include "engine/settings.h"

#include <charconv>
#include <filesystem>
#include <variant>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/numbers.h"
#include "engine/percent_code.h"

namespace engine::settings {

namespace fs = std::filesystem;

namespace {

using Value = std::variant<int, float, std::string>;

// `changed` means that memory differs from the file, and is cleared only by a successful `save` or
// by `reload`.
struct Store {
  std::map<std::string, Value, std::less<>> values;
  bool loaded = false, changed = false;
  bool isDamaged = false;  // the file holds more than could be read
};
Store store;

std::string path() { return files::persistentData() + "/settings"; }

// Each setting is stored in one line: kind, key, value. In these, blanks and control characters become %XX,
// so that any bytes can be stored.
void appendEscaped(std::string& to, std::string_view text) {
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    // The percent sign is escaped too, or a text that holds "%20" would come back as a blank.
    // Bytes from 128 on stay as they are.
    if (byte > ' ' && byte != '%' && byte != 127)
      to += c;
    else
      to += percentCode(c);
  }
}

// None when the text is not written like that.
std::optional<std::string> unescaped(std::string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '%') {
      result += text[i];
      continue;
    }
    const std::string_view digits = text.substr(i + 1, 2);
    const auto byte = exactNumber<uint8_t>(digits, 16);
    // A "%" with fewer than two characters behind it, as at the end of "50%", makes the whole text
    // unreadable.
    if (digits.size() != 2 || !byte) return {};
    result += static_cast<char>(*byte);
    i += 2;
  }
  return result;
}

bool readLine(std::string_view line, std::map<std::string, Value, std::less<>>& values) {
  // Looks behind the kind and its blank: in "i volume 7" the second blank is at 8, the key is
  // "volume" and the value "7". Escaped keys hold no blanks, so the first one found ends the key.
  const size_t second = line.find(' ', 2);
  if (line.size() < 3 || line[1] != ' ' || second == line.npos) return false;
  const auto key = unescaped(line.substr(2, second - 2));
  const std::string_view text = line.substr(second + 1);
  const auto keep = [&](const auto& value) {
    // Nothing is stored unless both the key and the value could be read.
    if (key && value) values[*key] = *value;
    return key && value;
  };
  switch (line[0]) {
    case 'i':
      return keep(toNumber<int>(text));
    case 'f':
      return keep(toNumber<float>(text));
    case 't':
      return keep(unescaped(text));
    default:
      return false;
  }
}

Store& loadedStore() {
  if (store.loaded) return store;
  // Set before reading, so that a missing or unreadable file is tried once and not at every
  // access.
  store.loaded = true;
  const auto bytes = files::read(path());
  std::error_code none;
  // A missing file is no damage, just an empty store. The status is that of a link itself, so a
  // link that leads nowhere counts as something that can't be read.
  store.isDamaged = !bytes && fs::exists(fs::symlink_status(path(), none));
  if (store.isDamaged) logWarning("the stored settings can't be read");
  if (!bytes) return store;
  std::string_view rest(reinterpret_cast<const char*>(bytes->data()), bytes->size());
  while (!rest.empty()) {
    const std::string_view line = rest.substr(0, rest.find('\n'));
    // The last line may lack its line break; then there is no extra character to remove.
    rest.remove_prefix(std::min(rest.size(), line.size() + 1));
    if (line.empty() || readLine(line, store.values)) continue;
    logWarning("a stored setting can't be read");
    store.isDamaged = true;
  }
  return store;
}

// Somebody may still want them. Until the new ones are written the file also keeps its name, where the disk can do that.
void setAsideDamaged() {
  // The mark is cleared at once, so a later `save` doesn't replace the set-aside file with the
  // newly written one.
  if (!std::exchange(store.isDamaged, false)) return;
  const fs::path aside = path() + ".damaged";
  std::error_code problem;
  fs::remove_all(aside, problem);
  fs::create_hard_link(path(), aside, problem);
  // Reached where a hard link can't be made. From here until the new file is written, none has the
  // usual name.
  if (problem) fs::rename(path(), aside, problem);
  logWarning(problem ? "the damaged settings can't be set aside: " + problem.message()
                     : "the damaged settings were set aside: " + aside.string());
}

template <class T>
const T* find(std::string_view key) {
  const auto& values = loadedStore().values;
  const auto found = values.find(key);
  // A value of another kind counts as missing: asking for a float where an int is stored gives the
  // caller's default. The pointer leads into the map, so the getters copy the value right away.
  return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

void set(std::string_view key, Value value) {
  Store& own = loadedStore();
  const auto known = own.values.find(key);
  // An equal value of the same kind changes nothing, so that `save` has no need to write.
  if (known != own.values.end() && known->second == value) return;
  own.values.insert_or_assign(std::string(key), std::move(value));
  own.changed = true;
}

}  // namespace

int getInt(std::string_view key, int otherwise) {
  const int* value = find<int>(key);
  return value == nullptr ? otherwise : *value;
}
float getFloat(std::string_view key, float otherwise) {
  const float* value = find<float>(key);
  return value == nullptr ? otherwise : *value;
}
std::string getText(std::string_view key, std::string_view otherwise) {
  const std::string* value = find<std::string>(key);
  return value == nullptr ? std::string(otherwise) : *value;
}

void setInt(std::string_view key, int value) { set(key, value); }
void setFloat(std::string_view key, float value) { set(key, value); }
void setText(std::string_view key, std::string_view value) { set(key, std::string(value)); }

bool has(std::string_view key) { return loadedStore().values.contains(key); }

void remove(std::string_view key) {
  Store& own = loadedStore();
  const auto known = own.values.find(key);
  if (known == own.values.end()) return;
  own.values.erase(known);
  own.changed = true;
}

void removeIf(const std::function<bool(const std::string& key)>& isMeant) {
  std::erase_if(loadedStore().values, [&](const auto& one) { return isMeant(one.first); });
  // Set even when no key was meant, so the next `save` writes in either case.
  store.changed = true;
}

bool save() {
  // Also true when nothing has been loaded yet, as every change goes through `loadedStore` first.
  if (!store.changed) return true;
  if (files::isHomeTaken()) return false;
  std::string text;
  for (const auto& [key, value] : store.values) {
    // The letter is picked by the position in `Value`, so the order there has to match "ift" and
    // the cases in `readLine`.
    text += "ift"[value.index()];
    text += ' ';
    appendEscaped(text, key);
    text += ' ';
    if (const std::string* own = std::get_if<std::string>(&value)) {
      appendEscaped(text, *own);
    } else {
      char digits[32];
      const auto write = [&](auto number) {
        // Gives the shortest digits that read back as the same float, and doesn't depend on the
        // locale.
        return std::to_chars(digits, digits + sizeof digits, number).ptr;
      };
      text.append(digits, value.index() == 0 ? write(std::get<int>(value)) : write(std::get<float>(value)));
    }
    text += '\n';
  }
  // Has to come before the write, which puts the new settings under the same name.
  setAsideDamaged();
  std::string problem;
  const std::span<const uint8_t> bytes(reinterpret_cast<const uint8_t*>(text.data()), text.size());
  if (!files::write(path(), bytes, &problem)) {
    logErrorOnce("settings not saved: " + problem);
    // `changed` stays set, so the next `save` tries again.
    return false;
  }
  store.changed = false;
  return true;
}

// Forgets unsaved changes as well; the next access reads the file again.
void reload() { store = {}; }

}  // namespace engine::settings
