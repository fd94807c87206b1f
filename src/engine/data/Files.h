#pragma once

#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Files and folders. Whatever cannot be done throws a FileError that names the file and the reason.

namespace engine
{
class FileError : public std::runtime_error
{
public:
    // With the system's reason, taken from `errno` unless given.
    FileError(std::string_view what, const std::filesystem::path& file);
    FileError(std::string_view what, const std::filesystem::path& file, const std::error_code& reason);
};

// True for files only, not for folders.
bool FileExists(const std::filesystem::path& file);
// All bytes as they are.
std::string ReadFile(const std::filesystem::path& file);
// Without the byte-order mark that some programs put before a text.
std::string ReadText(const std::filesystem::path& file);

// Replaces the file as a whole, or leaves it as it was: also when the power fails in between. What has returned survives that.
// Missing folders are made.
void WriteFile(const std::filesystem::path& file, std::string_view data);
void AppendToFile(const std::filesystem::path& file, std::string_view data);
// Over an existing file, as a whole.
void CopyFile(const std::filesystem::path& from, const std::filesystem::path& to);
void MoveFile(const std::filesystem::path& from, const std::filesystem::path& to);

// One that is absent is no error.
void DeleteFile(const std::filesystem::path& file);
void CreateFolder(const std::filesystem::path& folder);
// With all that is in it.
void DeleteFolder(const std::filesystem::path& folder);

// The files below a folder whose name fits a pattern such as "*.json", in order of their paths. None when it is absent.
std::vector<std::filesystem::path> ListFiles(const std::filesystem::path& folder, const std::string& pattern = "*",
                                             bool withSubfolders = true);
// In bytes, where this file or folder is or would be.
std::int64_t FreeSpace(const std::filesystem::path& place);
std::int64_t TotalSpace(const std::filesystem::path& place);

// What a killed run has left of files that it was writing, below a folder that nobody else writes to.
void DeleteUnfinishedFiles(const std::filesystem::path& folder);

// Where a path from outside leads below a folder. Throws a FileError when it leads out of it, by ".." or as an absolute one.
std::filesystem::path PathWithin(const std::filesystem::path& folder, std::string_view path);

// Writes a file piece by piece. What was there before stays until `Finish`, and for good when that is never reached.
class FileWriter
{
public:
    explicit FileWriter(std::filesystem::path file);
    FileWriter(const FileWriter&) = delete;
    FileWriter& operator=(const FileWriter&) = delete;
    ~FileWriter();

    void Write(std::string_view data);
    void Finish();

private:
    std::filesystem::path m_File;
    std::string m_PartName;
    int m_Part = -1;
};
}
