#include "engine/render/PictureFiles.h"

#include "engine/base/PerRun.h"
#include "engine/data/Png.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <array>
#include <condition_variable>
#include <fstream>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace engine
{
namespace
{
// The threads rest while so many bytes wait for the card.
constexpr std::size_t MOST_WAITING = 32 << 20;

using Pixels = std::unique_ptr<std::uint32_t[]>;

Pixels Decode(const ResourceFile& file, std::size_t size)
{
    const std::string bytes = file.Bytes();
    Png png(bytes);
    if (std::size_t(png.Width()) * std::size_t(png.Height()) != size)
        throw std::runtime_error("the picture has another size than before");
    auto pixels = std::make_unique_for_overwrite<std::uint32_t[]>(size);
    png.Decode(pixels.get(), Png::eOrder::FROM_BELOW);
    return pixels;
}

struct sPictureFile
{
    enum eState
    {
        IN_FILE,
        // For the threads.
        EXPECTED,
        DECODING,
        READY,
    };

    const Texture* m_Texture;
    const ResourceFile m_File;
    // In pixels.
    const std::size_t m_Size;
    eState m_State = IN_FILE;
    Pixels m_Pixels;
};
using File = std::shared_ptr<sPictureFile>;

// Decodes what will be shown. What was expected last comes first: the next screen needs it.
class Decoder
{
public:
    void Expect(const File& file)
    {
        const std::lock_guard lock(m_Mutex);
        if (file->m_State != sPictureFile::IN_FILE)
            return;
        file->m_State = sPictureFile::EXPECTED;
        m_Expected.push_back(file);
        m_HasChanged.notify_all();
        // One core is left for the game.
        const std::size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
        if (m_Threads.size() < std::min(m_Expected.size(), most))
            m_Threads.emplace_back([this](const std::stop_token& stop) { Run(stop); });
    }

    // None when no file is decoded.
    File FirstReady()
    {
        const std::lock_guard lock(m_Mutex);
        return m_Ready.empty() ? nullptr : m_Ready.front();
    }

    // None when no thread has come to it, and none will any more.
    Pixels Take(const File& file)
    {
        std::unique_lock lock(m_Mutex);
        m_HasChanged.wait(lock, [&] { return file->m_State != sPictureFile::DECODING; });
        std::erase(m_Expected, file);
        if (std::erase(m_Ready, file) > 0)
            m_Waiting -= file->m_Size * sizeof(std::uint32_t);
        file->m_State = sPictureFile::IN_FILE;
        m_HasChanged.notify_all();
        return std::move(file->m_Pixels);
    }

private:
    void Run(const std::stop_token& stop)
    {
        std::unique_lock lock(m_Mutex);
        while (m_HasChanged.wait(lock, stop, [&] { return !m_Expected.empty() && m_Waiting < MOST_WAITING; }))
        {
            const File file = std::move(m_Expected.back());
            m_Expected.pop_back();
            file->m_State = sPictureFile::DECODING;
            lock.unlock();
            Pixels pixels;
            try
            {
                pixels = Decode(file->m_File, file->m_Size);
            }
            catch (const std::exception&)
            {
                // Whoever needs it tries again, and reports it.
            }
            lock.lock();
            file->m_State = pixels ? sPictureFile::READY : sPictureFile::IN_FILE;
            if (pixels)
            {
                m_Waiting += file->m_Size * sizeof(std::uint32_t);
                m_Ready.push_back(file);
            }
            file->m_Pixels = std::move(pixels);
            m_HasChanged.notify_all();
        }
    }

    std::mutex m_Mutex;
    std::condition_variable_any m_HasChanged;
    std::vector<File> m_Expected, m_Ready;
    // Bytes that are ready.
    std::size_t m_Waiting = 0;
    // Last, so that they end before what they use is gone.
    std::vector<std::jthread> m_Threads;
};

struct sPictures
{
    std::unordered_map<const Texture*, File> m_Files;
    Decoder m_Decoder;
    // More lies on the card than there is room for, or may.
    bool m_MayBeFull = false;
};
PerRun<sPictures> s_Pictures;

// Those that were last seen longest ago go first, but none that may still be in sight.
void MakeRoom()
{
    constexpr std::uint64_t IN_SIGHT = 120;
    std::vector<const Texture*> onCard;
    std::size_t size = 0;
    // With the smaller copies, which take a third more.
    const auto sizeOf = [](const Texture& texture) { return std::size_t(texture.Width()) * std::size_t(texture.Height()) * 16 / 3; };
    for (const auto& [texture, file] : s_Pictures->m_Files)
        if (texture->IsOnCard() && sizeOf(*texture) <= PictureFiles::LARGEST_TO_GO)
        {
            onCard.push_back(texture);
            size += sizeOf(*texture);
        }
    std::ranges::sort(onCard, {}, &Texture::LastShown);
    for (const Texture* const texture : onCard)
    {
        if (size <= PictureFiles::ROOM || texture->LastShown() + IN_SIGHT > World::Current().FrameCount())
            break;
        size -= sizeOf(*texture);
        texture->LeaveCard();
    }
    s_Pictures->m_MayBeFull = size > PictureFiles::ROOM;
}
}

bool PictureFiles::CanWait(const ResourceFile& file, int& width, int& height)
{
    // The width and height come after the name of the first part, most significant byte first.
    constexpr std::string_view BEGINNING("\x89PNG\r\n\x1A\n\0\0\0\x0DIHDR", 16), END = "IEND\xAE\x42\x60\x82";
    std::array<char, 24> first{};
    std::array<char, END.size()> last{};
    std::ifstream bytes(file.Place(), std::ios::binary);
    bytes.read(first.data(), first.size()).seekg(-int(last.size()), std::ios::end).read(last.data(), last.size());
    if (!bytes || !std::string_view(first.data(), first.size()).starts_with(BEGINNING) || std::string_view(last.data(), last.size()) != END)
        return false;
    const auto number = [&](std::size_t at)
    {
        int value = 0;
        for (std::size_t i = at; i < at + 4; ++i)
            value = value << 8 | std::uint8_t(first[i]);
        return value;
    };
    width = number(16);
    height = number(20);
    return width > 0 && height > 0 && width <= Png::LARGEST && height <= Png::LARGEST;
}

void PictureFiles::Add(const Texture& texture, const ResourceFile& file)
{
    const std::size_t size = std::size_t(texture.Width()) * std::size_t(texture.Height());
    s_Pictures->m_Files[&texture] = File(new sPictureFile{.m_Texture = &texture, .m_File = file, .m_Size = size});
}

bool PictureFiles::Has(const Texture& texture) { return s_Pictures->m_Files.contains(&texture); }

void PictureFiles::Expect(const Texture& texture)
{
    const auto found = s_Pictures->m_Files.find(&texture);
    if (found != s_Pictures->m_Files.end() && GraphicsCard::IsThere())
        s_Pictures->m_Decoder.Expect(found->second);
}

std::unique_ptr<std::uint32_t[]> PictureFiles::Decode(const Texture& texture)
{
    const File& file = s_Pictures->m_Files.at(&texture);
    s_Pictures->m_MayBeFull = true;
    Pixels pixels = s_Pictures->m_Decoder.Take(file);
    return pixels ? std::move(pixels) : engine::Decode(file->m_File, file->m_Size);
}

void PictureFiles::Remove(const Texture& texture)
{
    const auto found = s_Pictures->m_Files.find(&texture);
    if (found == s_Pictures->m_Files.end())
        return;
    s_Pictures->m_Decoder.Take(found->second);
    s_Pictures->m_Files.erase(found);
}

void PictureFiles::ShowNext()
{
    if (const File next = s_Pictures->m_Decoder.FirstReady())
    {
        next->m_Texture->OnCard();
        // In case that it was there already.
        s_Pictures->m_Decoder.Take(next);
    }
    // There may be none to make while all are in sight.
    constexpr std::uint64_t PAUSE = 30;
    if (s_Pictures->m_MayBeFull && World::Current().FrameCount() % PAUSE == 0)
        MakeRoom();
}
}
