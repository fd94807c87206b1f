#pragma once

#include "persistence/saving/ISaveFile.h"

namespace game
{
// The signature of a save file is not that of its values: it is damaged, was changed by hand or comes from another device.
class InvalidSignatureException : public std::runtime_error
{
public:
    InvalidSignatureException(const std::filesystem::path& file, std::string expectedSignature, std::size_t signedSize);

    // As it stands in the file.
    const std::string& ExpectedSignature() const { return m_ExpectedSignature; }
    // Of the values, in bytes. The values themselves and their true signature stay here, or a log would say how to forge one.
    std::size_t SignedSize() const { return m_SignedSize; }

private:
    std::string m_ExpectedSignature;
    std::size_t m_SignedSize;
};

// Saved values that nobody can change from outside: the file carries a signature over them and this device's identifier.
class SignedSaveFile : public ISaveFile
{
public:
    explicit SignedSaveFile(std::filesystem::path filePath) : ISaveFile(std::move(filePath)) {}

    using ISaveFile::Load;
    using ISaveFile::Save;
    void Load() override;
    void Save() override;
    // Save() in two steps, so that somebody else can put the text on the disk meanwhile: what the file has to hold, and how that went.
    std::string TakeText();
    void SetWritten(bool isWritten);
    void SetSignedData(Hashtable data)
    {
        m_Data = std::move(data);
        m_IsChanged = true;
    }

    // The last attempt to write them went wrong.
    bool HasFailed() const { return m_HasFailed; }
    // The values have been read from the disk, or the last attempt to write them went well.
    bool IsTrusted() const { return m_IsTrusted; }

private:
    bool m_IsTrusted = false;
    bool m_HasFailed = false;
};
}
