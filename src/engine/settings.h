// What the player chose and the game remembers, by key: whole numbers, numbers and texts that outlast
// restarts and updates.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine::settings {

// A key of another kind reads as missing.
int getInt(std::string_view key, int otherwise = 0);
float getFloat(std::string_view key, float otherwise = 0);
std::string getText(std::string_view key, std::string_view otherwise = {});
void setInt(std::string_view key, int value);
void setFloat(std::string_view key, float value);
void setText(std::string_view key, std::string_view value);

bool has(std::string_view key);
void remove(std::string_view key);
void removeIf(const std::function<bool(const std::string& key)>& isMeant);

// Changes reach the disk here. The program calls it now and then, before it is sent to the background and
// when it ends; false: it did not work, and the changes wait for the next time.
bool save();
void reload();  // forgets what was not saved

}  // namespace engine::settings
