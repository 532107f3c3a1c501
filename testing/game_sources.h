// The game's own sources by file, without its tests. Some faults lie on paths that few players take, so tests
// look for them here. Tests run in the project's folder.
#pragma once

#include <map>
#include <string>

const std::map<std::string, std::string>& gameSources();
