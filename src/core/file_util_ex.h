// Files in the documents folder, by their path below it. What goes wrong leaves things as they are.
#pragma once

#include "engine/draw.h"

namespace FileUtilEx {

std::string PathForDocumentsFile(std::string_view filename);
void CreateDir(std::string_view dirPath);
void Write(std::string_view text, std::string_view filename);
std::optional<std::string> Read(std::string_view filename);
void WritePng(const engine::Texture& texture, std::string_view filename);  // soon, beside the main thread
engine::TexturePtr ReadPng(std::string_view filename);
void Delete(std::string_view filename);

// These leave subfolders alone.
std::vector<std::string> List(std::string_view dirPath);  // names, sorted
void DeleteAll(std::string_view dirPath);
void DeleteAllByDateLimit(std::string_view dirPath, int64_t limitTime);  // written before; seconds since 1970

}  // namespace FileUtilEx

// Whether a name from outside stands for one file of a folder and for nothing else.
bool isPlainFileName(std::string_view name);
