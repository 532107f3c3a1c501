// Files in the documents folder, named by their path below it. An operation that fails changes nothing.
#pragma once

#include "engine/draw.h"

namespace FileUtilEx {

std::string PathForDocumentsFile(std::string_view filename);
void CreateDir(std::string_view dirPath);
void Write(std::string_view text, std::string_view filename);
std::optional<std::string> Read(std::string_view filename);
// Writes the file on another thread.
void WritePng(const engine::Texture& texture, std::string_view filename);
engine::TexturePtr ReadPng(std::string_view filename);
void Delete(std::string_view filename);

// List and the two functions after it don't look into subfolders.
std::vector<std::string> List(std::string_view dirPath);  // the names, sorted
void DeleteAll(std::string_view dirPath);
// Deletes the files that were written before that time, in seconds since 1970.
void DeleteAllByDateLimit(std::string_view dirPath, int64_t limitTime);
// Deletes the files that were written first, until the others take no more than that.
void KeepNewest(std::string_view dirPath, int64_t mostBytes);

}  // namespace FileUtilEx

// Whether a name from outside stands for one file of a folder and for nothing else.
bool isPlainFileName(std::string_view name);
