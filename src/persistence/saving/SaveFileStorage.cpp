/*
 * Opens, repairs and writes the signed save file and a backup with the same text. LoadFile reads
 * both copies, restores the main one from the backup where needed, and then takes over values from
 * files in the older format. Writing has three steps: WhyNotNow makes sure of the identifier,
 * PutOnDisk writes, and Conclude tells the file object how it went. SaveFile does all three; after
 * BeginSaving the caller has to pass the outcome to Conclude.
 */
#include "persistence/saving/SaveFileStorage.h"

#include "core/files/PutAside.h"
#include "core/log/Depembo.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/saving/AndroidFileStorage.h"
#include "persistence/saving/EncryptedSaveFile.h"
#include "persistence/saving/SaveManagerTelemetry.h"

namespace game
{
using eEventType = SaveManagerTelemetry::eEventType;

namespace
{
constexpr std::string_view DEBUG_TAG = "SaveManager";
constexpr const char* SIGNED_FILE = "SignedSaveFile";
constexpr const char* ENCRYPTED_FILE = "EncryptedSaveFile";
constexpr const char* DIRECTORY_NAME = "SaveManager";
constexpr const char* FILE_NAME = "appSaveFile";
constexpr const char* BACKUP_EXTENSION = ".ssfbackup";

enum class eFound
{
    WHOLE,
    // Load went through, but the file doesn't count as trusted afterwards.
    NOTHING,
    DAMAGED,
    // Failed for another reason than the signature, so the content may still be good.
    UNREADABLE,
};

// Takes the path by value, so the caller's stays as it was: appSaveFile.ssf gives
// appSaveFile.ssfbackup.
std::filesystem::path BackupOf(std::filesystem::path file) { return file.replace_extension(BACKUP_EXTENSION); }

eFound Read(SignedSaveFile& file)
{
    // Handlers are tried in order, so the one for the signature has to stand before the one for
    // std::exception.
    try
    {
        file.Load();
        return file.IsTrusted() ? eFound::WHOLE : eFound::NOTHING;
    }
    catch (const InvalidSignatureException& error)
    {
        Depembo::LogWarning(DEBUG_TAG, std::string("A saved game is refused: ") + error.what());
        SaveManagerTelemetry::SendException(SIGNED_FILE, error);
        return eFound::DAMAGED;
    }
    catch (const std::exception& error)
    {
        Depembo::LogWarning(DEBUG_TAG, std::string("A saved game can't be read: ") + error.what());
        SaveManagerTelemetry::SendException(SIGNED_FILE, eEventType::SAVE_FILE_READ_EXCEPTION, error);
        return eFound::UNREADABLE;
    }
}

void Refuse(const std::filesystem::path& file)
{
    if (FileExists(file))
        Depembo::LogWarning(DEBUG_TAG, "The saved game was put aside as " + PutAside(file).string());
}

// On any thread.
SaveFileStorage::sOutcome PutOnDisk(const std::filesystem::path& file, const std::string& text)
{
    SaveFileStorage::sOutcome outcome;
    try
    {
        // The main file goes first, and m_IsWritten is set between the two writes. If only the
        // backup fails, the outcome has an error and still counts as written.
        WriteFile(file, text);
        outcome.m_IsWritten = true;
        WriteFile(BackupOf(file), text);
    }
    catch (...)
    {
        // Kept as a value, since this may run on another thread; Conclude throws it again to read
        // its text.
        outcome.m_Error = std::current_exception();
    }
    return outcome;
}

// Without the device's identifier nobody could check the signature later.
std::exception_ptr WhyNotNow()
{
    // Null means that saving can go ahead.
    try
    {
        KeepIdentifier();
        return {};
    }
    catch (const FileError&)
    {
        return std::current_exception();
    }
}

bool Write(SignedSaveFile& file)
{
    // Comes before TakeText, so no text is taken for a save that can't happen yet.
    if (const auto reason = WhyNotNow())
        return SaveFileStorage::Conclude(file, {.m_Error = reason});
    return SaveFileStorage::Conclude(file, PutOnDisk(file.FilePath(), file.TakeText()));
}

std::unique_ptr<SignedSaveFile> OpenFile()
{
    auto file = std::make_unique<SignedSaveFile>(SaveFileStorage::GetSignedSaveFilePath());
    SignedSaveFile backup(BackupOf(file->FilePath()));
    // Both are read even when the first is whole, because the state of the backup decides below
    // whether it has to be written anew.
    const eFound found = Read(*file), foundBackup = Read(backup);
    if (found != eFound::WHOLE && foundBackup != eFound::WHOLE)
    {
        // Nothing is put aside while a copy may still be good. Null tells LoadFile that there is
        // no usable file for now.
        if (found == eFound::UNREADABLE || foundBackup == eFound::UNREADABLE)
            return nullptr;
        // They may be whole, but signed with an identifier that can't be read at the moment.
        if ((found == eFound::DAMAGED || foundBackup == eFound::DAMAGED) && WhyNotNow())
            return nullptr;
        // Neither copy is of use, and there is no reason left to wait for a better moment.
        Refuse(file->FilePath());
        Refuse(backup.FilePath());
        return file;
    }
    if (found != eFound::WHOLE)
    {
        // The main file is put aside before the values of the backup are written to the same path.
        Refuse(file->FilePath());
        Depembo::LogWarning(DEBUG_TAG, "The saved game is taken from its backup");
        file->SetSignedData(backup.Data());
    }
    // The backup may be damaged, or the app ended before it was written.
    if (file->IsChanged() || foundBackup != eFound::WHOLE || backup.Data() != file->Data())
        Write(*file);
    // Returned even if the write failed: the values are in memory, and Conclude has noted the
    // failure.
    return file;
}

// Of the first versions. One may lie on a memory card.
std::vector<std::filesystem::path> FindOldFiles()
{
    std::vector<std::filesystem::path> files;
    // The internal folder comes first, and keys already taken over aren't replaced, so its values
    // win over those of the memory card.
    for (const auto& folder : {AndroidFileStorage::GetInternalFilesPath(), AndroidFileStorage::GetExternalFilesPath()})
    {
        const auto file = folder / DIRECTORY_NAME / (std::string(FILE_NAME) + EncryptedSaveFile::FILE_EXTENSION);
        if (!folder.empty() && FileExists(file))
            files.push_back(file);
    }
    return files;
}

// What the new file has already is newer. The old one goes when the values are on the disk, and else is tried again at the
// next start.
void AttemptFileFormatUpgrade(EncryptedSaveFile source, SignedSaveFile& destination)
{
    try
    {
        source.Load();
    }
    catch (const std::exception& error)
    {
        Depembo::LogWarning(DEBUG_TAG, std::string("A saved game of an older version can't be read and stays: ") + error.what());
        return SaveManagerTelemetry::SendException(ENCRYPTED_FILE, eEventType::SAVE_FILE_READ_EXCEPTION, error);
    }
    for (const auto& [key, value] : source.Data())
        if (!destination.ContainsKey(key))
            destination.Save(key, value);
    // Also true when the old file had nothing new to add. An old file that couldn't be deleted
    // last time therefore gets another try.
    if (!SaveFileStorage::SaveFile(destination))
        return SaveManagerTelemetry::SendEvent(SIGNED_FILE, eEventType::MODULE_UPDATE_FAILURE);
    // Reached only after the values are saved. If deleting fails, no value is lost; they merely
    // exist twice until a later start.
    try
    {
        source.Delete();
        SaveManagerTelemetry::SendEvent(SIGNED_FILE, eEventType::MODULE_UPDATE_SUCCESS);
    }
    catch (const FileError& error)
    {
        Depembo::LogWarning(DEBUG_TAG,
                            std::string("A saved game of an older version was taken over and can't be deleted: ") + error.what());
        SaveManagerTelemetry::SendException(SIGNED_FILE, eEventType::MODULE_UPDATE_FAILURE, error);
    }
}
}

std::filesystem::path SaveFileStorage::GetSignedSaveFilePath()
{
    // Without an internal folder this would be the relative path SaveManager/appSaveFile.ssf,
    // which is why LoadFile tests the folder before it opens anything.
    return AndroidFileStorage::GetInternalFilesPath() / DIRECTORY_NAME / (std::string(FILE_NAME) + ".ssf");
}

std::unique_ptr<SignedSaveFile> SaveFileStorage::LoadFile()
{
    // Stays null without an internal folder, when OpenFile gives up, or when a FileError is
    // thrown. That differs from a new game, which is a file object that was opened without a whole
    // copy on the disk.
    std::unique_ptr<SignedSaveFile> file;
    try
    {
        if (!AndroidFileStorage::GetInternalFilesPath().empty())
            file = OpenFile();
    }
    catch (const FileError& error)
    {
        Depembo::LogWarning(DEBUG_TAG, std::string("The saved game can't be opened now: ") + error.what());
    }
    // Without a signed file to take the values, the old files stay untouched and only the failure
    // is sent.
    for (const auto& old : FindOldFiles())
        if (file)
            AttemptFileFormatUpgrade(EncryptedSaveFile(old), *file);
        else
            SaveManagerTelemetry::SendEvent(SIGNED_FILE, eEventType::MODULE_UPDATE_FAILURE);
    return file;
}

// An unchanged file counts as saved without a write.
bool SaveFileStorage::SaveFile(SignedSaveFile& file) { return !file.IsChanged() || Write(file); }

std::future<SaveFileStorage::sOutcome> SaveFileStorage::BeginSaving(SignedSaveFile& file)
{
    // The caller gets a future in this case too. It is deferred, so the reason comes out with
    // get() or wait(), while wait_for() reports it as deferred and not as ready.
    if (const auto reason = WhyNotNow())
        return std::async(std::launch::deferred, [reason] { return sOutcome{.m_Error = reason}; });
    // std::async copies the path and takes over the text before the thread runs, so the values in
    // memory may change meanwhile. The destructor of the last future to hold this result waits
    // until the writing is done.
    return std::async(std::launch::async, PutOnDisk, file.FilePath(), file.TakeText());
}

bool SaveFileStorage::Conclude(SignedSaveFile& file, const sOutcome& outcome)
{
    // A full disk is tried again and again, and told once.
    const bool isKnown = file.HasFailed() && !outcome.m_IsWritten;
    // Comes after isKnown, which needs to know how the previous attempt ended.
    file.SetWritten(outcome.m_IsWritten);
    // Only a failed save that follows another failed save is passed over. A missing backup is told
    // each time, since m_IsWritten is true then.
    if (outcome.m_Error && !isKnown)
        try
        {
            std::rethrow_exception(outcome.m_Error);
        }
        catch (const std::exception& error)
        {
            const std::string what =
                outcome.m_IsWritten ? "The saved game has no new backup" : "The game can't be saved now and will be later";
            // Without a place for anything the log has it already.
            if (HasDataRoot())
                Depembo::LogWarning(DEBUG_TAG, what + ": " + error.what());
            SaveManagerTelemetry::SendException(SIGNED_FILE, eEventType::SAVE_FILE_WRITE_EXCEPTION, error);
        }
    return outcome.m_IsWritten;
}
}
