#pragma once

#include "core/singletons/SingletonComponent.h"

#include <filesystem>

namespace game
{
// Unpacks zip archives into a folder beside them, a few pieces in each frame, so that the game goes on. Then the archive is
// deleted. Made on first use.
class PemboUnzipper : public SingletonComponent<PemboUnzipper>
{
    ENGINE_CLASS(PemboUnzipper, SingletonComponent<PemboUnzipper>)

public:
    // The folder has the name of the archive; a folder of that name inside it is not doubled. Hidden folders are left out.
    // An archive that is damaged stays, and nothing is announced. Also runs while the game is paused.
    void Unzip(const std::filesystem::path& archive, const std::string& id);
    // With the archive's path and the id that was given. Forgotten when the component is destroyed.
    static Event<std::string, std::string>& onUnzipComplete();

    int BufferSize() const { return m_DataWriteBufferSize; }
    void SetBufferSize(int bytes) { m_DataWriteBufferSize = bytes; }
    int NumTimesToWriteBeforeYielding() const { return m_NumTimesToWriteBeforeYielding; }
    void SetNumTimesToWriteBeforeYielding(int times) { m_NumTimesToWriteBeforeYielding = times; }

    // By its first letters.
    static bool IsZipFile(const std::filesystem::path& file);
    static bool ContainsHiddenFolders(const std::filesystem::path& path);

protected:
    void Initialize() override;
    void Clear() override;

private:
    Routine Extract(std::filesystem::path archive, std::string id);

    int m_DataWriteBufferSize = 4096;
    int m_NumTimesToWriteBeforeYielding = 4;
};
}
